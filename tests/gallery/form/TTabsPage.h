#pragma once

#include "TPageControl.h"

class TcxButton;
class TcxPageControl;

// Pages behind tabs on any side and in any style, with buttons that change all about them.
class TTabsPage : public TTabSheet {
  CLASS(TTabsPage, TTabSheet)
 public:
  void Create(TComponent* owner) override;

  TcxPageControl* Book = nullptr;
  TcxButton* Side = nullptr;
  TcxButton* Style = nullptr;
  TcxButton* Rows = nullptr;
  TcxButton* Turn = nullptr;
  TcxButton* Add = nullptr;
  TcxButton* Move = nullptr;
  TcxButton* Hide = nullptr;

 private:
  TcxButton* AddButton(const char* caption, int place, TNotifyEvent click);
  void AddPage(const char* caption);
  void AddStrip(int side);
  void SideClick(TObject*);
  void StyleClick(TObject*);
  void RowsClick(TObject*);
  void TurnClick(TObject*);
  void AddClick(TObject*);
  void MoveClick(TObject*);
  void HideClick(TObject*);
};
