#pragma once

#include "ObjectLink.h"
#include "RunMenu.h"
#include "Theme.h"

// One open menu: draws its entries and knows which is selected. `RunMenu` leads it.
class TMenuWindow : public TCustomControl {
  CLASS(TMenuWindow, TCustomControl)
 public:
  void CreateMenu(TMenuItem* item);
  void ShowAt(const MenuPlace& place);

  TMenuItem* Root() const { return root_; }
  bool IsEmpty() const { return rows_.empty(); }
  // The entry below a point of the client area; -1 for none.
  int RowAt(TPoint client) const;
  TRect SelectedOnScreen();

  int SelectedRow() const { return selected_; }
  TMenuItem* Selected() const;  // nil also for a line
  void Select(int row);
  void Select(const TMenuItem* item);
  void Step(int direction);
  // The next entry whose letter it is: the underlined one, or the first where none is underlined.
  // True when no other has it.
  bool SelectByLetter(char letter);

  // A menu that is higher than the screen scrolls by the wheel, by keys, and while the mouse rests
  // on its upper (-1) or lower (+1) arrow.
  int ArrowAt(TPoint client) const;
  void ScrollByRows(int count);

  TNotifyEvent OnMouseTaken;

 protected:
  void CreateParams(TCreateParams& params) override;
  void Dispatch(TMessage& message) override;
  void Paint() override;

 private:
  struct Row {
    ObjectLink<TMenuItem> item;  // timers go on while a menu is open
    TRect rect;
  };
  void Layout();
  int RowsBottom() const;
  bool Selectable(int row) const;
  int ViewTop() const;
  int ViewBottom() const { return Height() - ViewTop(); }
  bool IsShown(const Row& row) const;
  void ScrollBy(int distance);
  void GoTo(int row);  // brings it into view
  TFont* FontOf(const TMenuItem* item);
  void PaintRow(HTHEME theme, const Row& row, bool isSelected);
  void PaintPicture(HTHEME theme, TMenuItem* item, const TRect& rect, int state);

  TMenuItem* root_ = nullptr;
  std::vector<Row> rows_;
  int iconColumn_ = 0;
  int selected_ = -1;
  bool scrolls_ = false;
};
