#pragma once

#include <vector>

#include "TcxDragAndDropObject.h"

class TcxGridTableView;

// Drags the right border of a column. Esc gives it its width back.
class TcxGridColumnSizing : public TcxDragAndDropObject {
  CLASS(TcxGridColumnSizing, TcxDragAndDropObject)
 protected:
  void BeginDragAndDrop() override;
  void DragAndDrop(TPoint point, bool& accepted) override;
  void EndDragAndDrop(bool accepted) override;
  TCursor GetDragAndDropCursor(bool accepted) override;

 private:
  TcxGridTableView* View() const;
  void SetWidths(const std::vector<int>& widths);
  void ShareRest(std::vector<int>& widths) const;

  int column_ = -1;
  int startX_ = 0;
  std::vector<int> before_;  // as shown
  std::vector<int> widths_;  // as set
};
