#pragma once

#include "ListContent.h"
#include "ListLayout.h"
#include "ListMessages.h"
#include "MessageLoop.h"
#include "NativeWindow.h"
#include "PressedEntry.h"

// One list box window: sorts its messages to its items, their places and the selection.
class ListWindow : public NativeWindow {
  CLASS(ListWindow, NativeWindow)
 public:
  void Handle(TMessage& message) override {
    if (LookMessage(message) || ContentMessage(message) || LayoutMessage(message) ||
        InputMessage(message) || WindowMessage(message))
      return;
    Default(message);
  }

 protected:
  void PaintClient(HDC dc, const TRect& update) override;
  std::uint32_t ColorMessage() const override { return WM_CTLCOLORLISTBOX; }

 private:
  bool ContentMessage(TMessage& message);
  bool LayoutMessage(TMessage& message);
  bool InputMessage(TMessage& message);
  bool WindowMessage(TMessage& message);

  bool Has(std::uint32_t styles) const { return (GetWindowStyle(window_) & styles) == styles; }
  bool IsOwnerDrawn() const {
    return GetWindowStyle(window_) & (LBS_OWNERDRAWFIXED | LBS_OWNERDRAWVARIABLE | LBS_NODATA);
  }
  void Begin(const TCreateParams& params);
  int AskHeight(int index);
  void Measure(int index);
  void TakeFont(HFONT font);
  void Resize();
  void ContentChanged();
  void UpdateScrollBars();
  void Scroll(TMessage& message);
  void Wheel(TMessage& message);
  void SetTop(int index);
  void Show(int index);

  bool TakeFocus();
  void NotePress(bool isSecond);
  void See(int index, TPoint point);
  PressedEntry::Entries Shown() const;
  int PressedItem() const;  // -1: it has gone
  void FollowPress(TMessage& message);
  void Press(TPoint point, ListSelection::Keys keys);
  void PressForMenu(TMessage& message);
  void Drag(TPoint point);
  bool ChoosePressed();
  void EndDrag();
  bool KeyDown(int key);
  int KeyTarget(int key) const;
  void Tell(int notice) { NotifyParent(window_, notice); }

  void PaintItem(HDC dc, int index);

  ListItems& Items() const { return content_->items; }
  ListSelection& Selection() const { return content_->selection; }

  ListContent own_;
  ListContent* content_ = &own_;  // or that of a control
  ListLayout layout_{&own_.items};
  std::uint32_t bars_ = 0;
  TPoint pressed_;  // and where the mouse was since
  // What one has seen there, and how far it has moved since.
  struct Seen {
    TPoint point{-1, -1};
    PressedEntry entry;
    bool isSelected = false;
    std::uint64_t changes = 0;  // of the items until then
  };
  Seen seen_;
  TPoint seenMoved_;
  int tabCharacters_ = 8;
  WheelLines wheel_;
  bool dragging_ = false;
  bool updatingBars_ = false;
  bool isFilling_ = false;  // in one update: what is in view then stays there
};
