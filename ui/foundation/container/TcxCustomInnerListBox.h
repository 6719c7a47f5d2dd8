#pragma once

#include "ContainerWindows.h"
#include "TListBox.h"
#include "TcxLookAndFeel.h"
#include "TcxScrollBar.h"

// The native list box inside a container: lists of editors and of their drop-down windows. It hands
// keys, mouse, clicks and focus to the container, shows the library's scroll bars in place of its
// own, and finds items by the letters that are typed.
class TcxCustomInnerListBox : public TListBox, public virtual IcxContainerInnerControl {
  CLASS(TcxCustomInnerListBox, TListBox)
 public:
  void Create(TComponent* owner) override;

  TWinControl* GetControl() override { return this; }
  TcxContainer* GetControlContainer() override { return container_.Get(); }
  void SetContainer(TcxContainer* value);

  // For drawing items.
  TcxCanvas* Canvas() const { return canvas_; }
  // Of the scroll bars; a container gives it its own for a master.
  TcxLookAndFeel* LookAndFeel() const { return lookAndFeel_; }
  TcxScrollBar* HScrollBar() const { return hScrollBar_.Get(); }
  TcxScrollBar* VScrollBar() const { return vScrollBar_.Get(); }

  void Click() override;
  void DblClick() override;
  void DragDrop(TObject* source, int x, int y) override;
  void DragOver(TObject* source, int x, int y, TDragState state, bool& accept) override;
  TPopupMenu* GetPopupMenu() override;
  void DefaultHandler(TMessage& message) override;

 protected:
  void Destroy() override;
  void DestroyWnd() override;
  void WndProc(TMessage& message) override;
  void Dispatch(TMessage& message) override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void KeyPress(char& key) override;
  void KeyUp(std::uint16_t& key, TShiftState shift) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseLeave(TControl* control) override;
  bool DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) override;
  bool UsesDefaultFocusRect() const override { return !OnDrawItem; }

  // A key that found an item is used up.
  virtual void DoAutoComplete(char& key);
  virtual void LookAndFeelChanged();
  virtual void SyncScrollBars();

 private:
  TcxScrollBar* MakeScrollBar(TScrollBarKind kind);
  void ScrollBarScrolled(TObject* sender, TScrollCode scrollCode, int& scrollPos);
  void LookAndFeelHasChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) {
    LookAndFeelChanged();
  }
  void PressForDrag(TMessage& message);
  void PaintCorner(HDC dc = {});
  int FindItem(const std::string& beginning);

  ObjectLink<TcxContainer> container_;
  // Once shown they are the container's children and may go with them.
  ObjectLink<TcxScrollBar> hScrollBar_;
  ObjectLink<TcxScrollBar> vScrollBar_;
  TcxCanvas* canvas_ = nullptr;
  TcxLookAndFeel* lookAndFeel_ = nullptr;
  std::string searchText_;
  std::uint32_t lastKeyTime_ = 0;
  TRect corner_;  // between the scroll bars
  bool redrawLocked_ = false;
  bool syncing_ = false;
};
