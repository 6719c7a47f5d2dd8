#pragma once

#include "TPageControl.h"

class TLabel;
class TPopupMenu;
class TRecordsControl;
class TcxButton;

// Styled buttons of all kinds, and a list with a navigator.
class TCommandsPage : public TTabSheet {
  CLASS(TCommandsPage, TTabSheet)
 public:
  void Create(TComponent* owner) override;

  TcxButton* Save = nullptr;   // with a menu beside it
  TcxButton* Share = nullptr;  // nothing but a menu
  TcxButton* Pen = nullptr;    // one of the two is down, or none
  TcxButton* Eraser = nullptr;
  TRecordsControl* Records = nullptr;
  TLabel* Done = nullptr;  // what was clicked last

 private:
  TcxButton* AddButton(const char* caption, int left, int image);
  TPopupMenu* MakeMenu(std::initializer_list<const char*> captions);
  void ButtonClick(TObject* sender);
  void ItemClick(TObject* sender);
};
