#pragma once

#include "ObjectLink.h"
#include "TWinControl.h"
#include "TdxBarPainter.h"

// The corner by which a window that has dropped down is sized: the one that lies away from what
// opened it.
enum DropDownCorner : int { dcTopLeft, dcTopRight, dcBottomLeft, dcBottomRight };
constexpr bool IsBottomCorner(DropDownCorner corner) {
  return corner >= dcBottomLeft;
}
constexpr bool IsRightCorner(DropDownCorner corner) {
  return corner % 2 == 1;
}
DropDownCorner GetSizeGripCorner(const TRect& owner, const TRect& dropDown);
int SizeGripHitTest(DropDownCorner corner);

// The frame of such a window: a line around it, and a band with a grip and a button that closes.
// The window shows it its messages before and after its own handling.
class DropDownFrame : public TObject {
  CLASS(DropDownFrame, TObject)
 public:
  using TObject::Create;
  void Create(TWinControl* window) { window_ = window; }
  // Measures and draws it.
  void SetPainter(TdxBarPainter* value) { painter_ = value; }

  // Without it there is only the line.
  bool IsResizable() const { return isResizable_; }
  void SetResizable(bool value) { isResizable_ = value; }
  // What the window has dropped down from, on the screen.
  void SetOwnerRect(const TRect& value) { ownerRect_ = value; }
  TNotifyEvent OnClose;

  // True for what is the frame's alone.
  bool TakesMessage(TMessage& message);
  void AfterMessage(TMessage& message);

  DropDownCorner Corner() const { return corner_; }
  // Of the theme.
  int CloseButtonState() const;
  // In the window.
  TRect WindowRect() const { return {0, 0, window_->Width(), window_->Height()}; }
  TRect BandRect() const;
  TRect GripRect() const;
  TRect CloseButtonRect() const;

 private:
  TPoint ToWindow(TPoint screen) const;
  bool IsMouseOnClose() const;
  void Paint() const;
  void SetCloseState(bool isHot, bool isPressed);

  TWinControl* window_ = nullptr;
  ObjectLink<TdxBarPainter> painter_;
  TRect ownerRect_;
  DropDownCorner corner_ = dcBottomRight;
  bool isResizable_ = false;
  bool isCloseHot_ = false;
  bool isClosePressed_ = false;
};
