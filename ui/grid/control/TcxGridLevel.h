#pragma once

#include "TcxControlChildComponent.h"

class TcxGridTableView;

// Names the view that a grid shows.
class TcxGridLevel : public TcxControlChildComponent {
  PUBLISHED_CLASS(TcxGridLevel, TcxControlChildComponent)
 public:
  TcxGridTableView* GridView() const { return gridView_; }
  void SetGridView(TcxGridTableView* value);
  void SetControl(TcxControl* value) override;
  void Notification(TComponent* component, TOperation operation) override;

 protected:
  void Destroy() override;

 private:
  void TellGrid();
  TcxGridTableView* gridView_ = nullptr;
};
