#pragma once

#include "TCustomControl.h"
#include "TcxLookAndFeel.h"
#include "TcxScrollBarViewInfo.h"

class TcxTimer;

using TScrollBarInc = std::int16_t;  // 1 to 32767
using TScrollEvent = Event<void(TObject* Sender, TScrollCode ScrollCode, int& ScrollPos)>;

// A scroll bar that the painter of its look-and-feel draws. Arrows and pages repeat while they are
// held; a thumb that is dragged too far away goes back.
class TcxScrollBar : public TCustomControl, public virtual IcxSkinnableControl {
  PUBLISHED_CLASS(TcxScrollBar, TCustomControl)
 public:
  void Create(TComponent* owner) override;
  void Loaded() override;
  void SetBounds(int left, int top, int width, int height) override;

  TScrollBarKind Kind() const { return kind_; }
  void SetKind(TScrollBarKind value);
  int Min() const { return min_; }
  void SetMin(int value) { SetScrollParameters(value, max_, position_, pageSize_); }
  int Max() const { return max_; }
  void SetMax(int value) { SetScrollParameters(min_, value, position_, pageSize_); }
  int Position() const { return position_; }
  void SetPosition(int value) { SetScrollParameters(min_, max_, value, pageSize_); }
  // 0: a thumb of fixed size.
  int PageSize() const { return pageSize_; }
  void SetPageSize(int value) { SetScrollParameters(min_, max_, position_, value); }
  TScrollBarInc SmallChange() const { return smallChange_; }
  void SetSmallChange(TScrollBarInc value) { smallChange_ = value; }
  TScrollBarInc LargeChange() const { return largeChange_; }
  void SetLargeChange(TScrollBarInc value) { largeChange_ = value; }
  // The position is brought into the range; a new one enables the bar.
  void SetScrollParameters(int min, int max, int position, int pageSize, bool redraw = true);

  TcxLookAndFeel* LookAndFeel() const { return lookAndFeel_; }
  void SetLookAndFeel(TcxLookAndFeel* value) { lookAndFeel_->Assign(value); }
  TcxPainterClass GetPainter() const;
  // The thumb follows the mouse however far it is.
  bool UnlimitedTracking() const { return unlimitedTracking_; }
  void SetUnlimitedTracking(bool value) { unlimitedTracking_ = value; }

  virtual int GetMinThumbnailSize();
  TcxScrollBarPart GetPartAt(TPoint point);
  TcxButtonState GetPartState(TcxScrollBarPart part);
  TcxScrollBarPart PressedPart() const { return pressedPart_; }
  TcxScrollBarViewInfo* ViewInfo() const { return viewInfo_; }

  TNotifyEvent OnChange;
  TScrollEvent OnScroll;

 protected:
  void Destroy() override;
  void FreeParts() override;
  void Dispatch(TMessage& message) override;
  void Paint() override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseEnter(TControl* control) override;
  void MouseLeave(TControl* control) override;

  virtual void Change() { OnChange(this); }
  virtual void DoScroll(TScrollCode scrollCode, int& scrollPos) {
    OnScroll(this, scrollCode, scrollPos);
  }
  virtual ClassRef<TcxScrollBarViewInfo> GetViewInfoClass();
  virtual void DrawScrollBar(TcxCanvas* canvas);
  virtual void DrawScrollBarBackground(TcxCanvas* canvas, const TRect& rect);
  virtual void DrawScrollBarPart(TcxCanvas* canvas, const TRect& rect, TcxScrollBarPart part) {
    DoDrawScrollBarPart(canvas, rect, part, GetPartState(part));
  }
  virtual void DoDrawScrollBarPart(TcxCanvas* canvas, const TRect& rect, TcxScrollBarPart part,
                                   TcxButtonState state);
  virtual bool IsHotTrackSupported();

 private:
  bool IsRepeatingPartPressed() const { return pressedPart_ != spNone && pressedPart_ != spThumb; }
  bool ShowsHotParts() { return IsHotTrackSupported() || IsRepeatingPartPressed(); }
  bool IsCtl3DStored() const { return !ParentCtl3D(); }
  int ClampPosition(std::int64_t value) const {
    return static_cast<int>(std::clamp<std::int64_t>(value, min_, max_));
  }
  int PositionOfThumb() const;
  void CheckRange(int min, int max, int pageSize) const;
  void MoveTo(int position);
  void GrabThumb();
  void DropThumb();
  void ScrollByCode(TScrollCode scrollCode);
  void ScrollByPart(TcxScrollBarPart part);
  void DragThumb(TPoint point);
  void CancelScroll();
  void RepeatScroll(TObject* sender);
  void LookAndFeelHasChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed);
  void LookChanged();
  void ThemeHasChanged();

  TcxCanvas* canvas_ = nullptr;
  TcxLookAndFeel* lookAndFeel_ = nullptr;
  TcxScrollBarViewInfo* viewInfo_ = nullptr;
  TcxTimer* repeatTimer_ = nullptr;
  TdxThemeChangedNotificator* themeNotificator_ = nullptr;
  int min_ = 0;
  int max_ = 100;
  int position_ = 0;
  int pageSize_ = 0;
  TScrollBarInc smallChange_ = 1;
  TScrollBarInc largeChange_ = 1;
  // Where the thumb was taken, or has come to in the hand when others scrolled.
  TPoint grabPoint_;
  int grabPosition_ = 0;
  int grabThumbStart_ = 0;
  TPoint mouse_;
  int toldPosition_ = 0;  // while the thumb is dragged, OnChange waits
  TScrollBarKind kind_ = sbHorizontal;
  TcxScrollBarPart pressedPart_ = spNone;
  TcxScrollBarPart hotPart_ = spNone;
  bool unlimitedTracking_ = false;
  bool scrolling_ = false;  // by itself
};
