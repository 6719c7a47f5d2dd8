#include "TcxScrollBar.h"

#include "ControlItems.h"
#include "FinishTyping.h"
#include "Guards.h"
#include "Input.h"
#include "ObjectLink.h"
#include "Published.h"
#include "Store.h"
#include "TPopupMenu.h"
#include "TScreen.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxTimer.h"
#include "WindowRoutines.h"
#include "cxGeometry.h"

namespace {
constexpr int kFirstRepeat = 400;  // milliseconds
constexpr int kNextRepeats = 60;
// How far from the bar a dragged thumb still follows the mouse.
constexpr int kTrackingAlong = 34;
constexpr int kTrackingAcross = 136;
}  // namespace

std::span<const Published> TcxScrollBar::PublishedItems() {
  using Bar = TcxScrollBar;
  static constexpr auto items = WithWindowItems<TcxScrollBar>({
      PROPERTY(Ctl3D).Stored<&Bar::IsCtl3DStored>(),
      PROPERTY(Kind).Default(sbHorizontal),
      PROPERTY(LargeChange).Default(1),
      PROPERTY(LookAndFeel),
      PROPERTY(Max).Default(100),
      PROPERTY(Min).Default(0),
      PROPERTY(PageSize),
      PROPERTY(ParentCtl3D).Default(true),
      PROPERTY(Position).Default(0),
      PROPERTY(SmallChange).Default(1),
      PROPERTY(UnlimitedTracking).Default(false),
      MEMBER(OnChange),
      MEMBER(OnScroll),
  });
  return items;
}

void TcxScrollBar::Create(TComponent* owner) {
  // What the inherited part asks for.
  lookAndFeel_ = New<TcxLookAndFeel>(&TcxLookAndFeel::CreateOwned, this);
  lookAndFeel_->OnChanged = TcxLookAndFeelEvent::Of<&TcxScrollBar::LookAndFeelHasChanged>(this);
  viewInfo_ = GetViewInfoClass().New(this);
  Inherited::Create(owner);
  canvas_ = New<TcxCanvas>(Canvas());
  SetControlStyle({csCaptureMouse, csFramed, csOpaque});
  repeatTimer_ = NewWaitingTimer(TNotifyEvent::Of<&TcxScrollBar::RepeatScroll>(this));
  themeNotificator_ = New<TdxThemeChangedNotificator>();
  themeNotificator_->OnThemeChanged = Event<void()>::Of<&TcxScrollBar::ThemeHasChanged>(this);
  SetBounds(0, 0, 121, GetSystemScrollBarSize().cy);
}

void TcxScrollBar::Destroy() {
  pressedPart_ = spNone;  // nobody hears of the end
  Free(repeatTimer_);
  Free(themeNotificator_);
}

void TcxScrollBar::FreeParts() {
  Free(viewInfo_);
  Free(lookAndFeel_);
  Free(canvas_);
}

// --- Values ---

void TcxScrollBar::CheckRange(int min, int max, int pageSize) const {
  if (max < min || std::int64_t{max} - min < pageSize)
    throw EInvalidOperation("Scrollbar property out of range");
}

void TcxScrollBar::SetScrollParameters(int min, int max, int position, int pageSize, bool redraw) {
  // Forms give one value after the other.
  if (IsIn(csLoading)) {
    min_ = min;
    max_ = max;
    position_ = position;
    pageSize_ = pageSize;
    return;
  }
  CheckRange(min, max, pageSize);
  position = std::clamp(position, min, max);
  const bool moved = position != position_;
  // A thumb in the user's hand stays where it is while nothing else has changed.
  if (!moved && min == min_ && max == max_ && pageSize == pageSize_) return;
  min_ = min;
  max_ = max;
  pageSize_ = pageSize;
  position_ = position;
  if (moved) {
    toldPosition_ = position;
    SetEnabled(true);
  }
  viewInfo_->LayOutThumb();
  if (pressedPart_ == spThumb && !scrolling_) GrabThumb();
  // Painted together with what it scrolls.
  if (redraw) Invalidate();
  if (moved) Change();
}

void TcxScrollBar::Loaded() {
  Inherited::Loaded();
  const int min = std::exchange(min_, 0), max = std::exchange(max_, 100);
  const int position = std::exchange(position_, 0), pageSize = std::exchange(pageSize_, 0);
  CheckRange(min, max, pageSize);
  min_ = min;
  max_ = max;
  position_ = ClampPosition(position);
  pageSize_ = pageSize;
  viewInfo_->Recalculate();
}

void TcxScrollBar::MoveTo(int position) {
  position_ = position;
  viewInfo_->LayOutThumb();
  Invalidate();
  Change();
}

void TcxScrollBar::SetKind(TScrollBarKind value) {
  if (!Store(kind_, value)) return;
  if (IsIn(csLoading))
    viewInfo_->Recalculate();
  else
    SetBounds(Left(), Top(), Height(), Width());
  Invalidate();
}

void TcxScrollBar::SetBounds(int left, int top, int width, int height) {
  Inherited::SetBounds(left, top, width, height);
  if (IsDying()) return;
  viewInfo_->Recalculate();
  if (pressedPart_ == spThumb) GrabThumb();  // it lies elsewhere now
}

// --- Scrolling ---

void TcxScrollBar::ScrollByCode(TScrollCode scrollCode) {
  std::int64_t wanted = position_;
  switch (scrollCode) {
    case scLineUp:
      wanted -= smallChange_;
      break;
    case scLineDown:
      wanted += smallChange_;
      break;
    case scPageUp:
      wanted -= largeChange_;
      break;
    case scPageDown:
      wanted += largeChange_;
      break;
    case scTop:
      wanted = min_;
      break;
    case scBottom:
      wanted = max_;
      break;
    default:
      break;
  }
  int position = ClampPosition(wanted);
  {
    const ScopedValue scrolling(scrolling_, true);
    DoScroll(scrollCode, position);
  }
  if (IsDying()) return;
  position = ClampPosition(position);
  if (position == position_) return;
  if (scrollCode != scTrack) return MoveTo(position);
  position_ = position;
  Invalidate();
}

void TcxScrollBar::ScrollByPart(TcxScrollBarPart part) {
  constexpr TScrollCode codes[] = {scEndScroll, scLineUp, scLineDown,
                                   scTrack,     scPageUp, scPageDown};
  if (part != spNone) ScrollByCode(codes[part]);
}

void TcxScrollBar::RepeatScroll(TObject*) {
  if (!MouseCapture() || !IsRepeatingPartPressed()) return CancelScroll();
  repeatTimer_->SetInterval(kNextRepeats);
  ScrollByPart(pressedPart_);
  if (IsDying() || !IsRepeatingPartPressed()) return;
  // The thumb may have come to the mouse.
  const TPoint mouse = ScreenToClient(GetMouseCursorPosition());
  repeatTimer_->SetEnabled(GetPartAt(mouse) == pressedPart_);
}

int TcxScrollBar::PositionOfThumb() const {
  // The pixel of a long list's thumb stands for many positions; the one it came from is exact.
  if (viewInfo_->ThumbStart() == grabThumbStart_) return ClampPosition(grabPosition_);
  return viewInfo_->PositionOfThumb(position_);
}

void TcxScrollBar::CancelScroll() {
  if (pressedPart_ == spNone) return;
  const TcxScrollBarPart part = std::exchange(pressedPart_, spNone);
  hotPart_ = spNone;
  repeatTimer_->SetEnabled(false);
  Finally(
      [&] {
        if (part == spThumb) DropThumb();
        if (!IsDying()) ScrollByCode(scEndScroll);
      },
      [&] {
        if (IsDying()) return;
        viewInfo_->LayOutThumb();
        Invalidate();
      });
}

void TcxScrollBar::DropThumb() {
  int position = position_ = PositionOfThumb();
  DoScroll(scPosition, position);
  if (IsDying()) return;
  position_ = ClampPosition(position);
  if (position_ != toldPosition_) Change();
}

// --- Mouse ---

TcxScrollBarPart TcxScrollBar::GetPartAt(TPoint point) {
  return PtInRect(ClientRect(), point) ? viewInfo_->PartAt(point) : spNone;
}

void TcxScrollBar::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseDown(button, shift, x, y);
  if (IsDying() || button != mbLeft) return;
  const TcxScrollBarPart part = GetPartAt({x, y});
  if (part == spNone) return;
  pressedPart_ = hotPart_ = part;
  if (part == spThumb) {
    mouse_ = {x, y};
    toldPosition_ = position_;
    GrabThumb();
  } else {
    repeatTimer_->SetInterval(kFirstRepeat);
    repeatTimer_->SetEnabled(true);
  }
  Invalidate();
  ScrollByPart(part);
}

void TcxScrollBar::GrabThumb() {
  grabPoint_ = mouse_;
  grabPosition_ = position_;
  grabThumbStart_ = viewInfo_->ThumbStart();
}

void TcxScrollBar::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (IsDying()) return;
  if (pressedPart_ == spThumb) return DragThumb({x, y});
  const TcxScrollBarPart part = GetPartAt({x, y});
  if (IsRepeatingPartPressed()) repeatTimer_->SetEnabled(part == pressedPart_);
  if (part == hotPart_) return;
  hotPart_ = part;
  if (ShowsHotParts()) Invalidate();
}

void TcxScrollBar::DragThumb(TPoint point) {
  mouse_ = point;
  const bool vertical = kind_ == sbVertical;
  const TRect tracking = RectInflatedBy(ClientRect(), vertical ? kTrackingAcross : kTrackingAlong,
                                        vertical ? kTrackingAlong : kTrackingAcross);
  const bool follows = unlimitedTracking_ || PtInRect(tracking, point);
  const int distance = vertical ? point.Y - grabPoint_.Y : point.X - grabPoint_.X;
  const int former = viewInfo_->ThumbStart();
  viewInfo_->MoveThumbTo(grabThumbStart_ + (follows ? distance : 0));
  if (viewInfo_->ThumbStart() == former) return;
  Invalidate();
  const int position = PositionOfThumb();
  if (position == position_) return;
  position_ = position;
  ScrollByCode(scTrack);
}

void TcxScrollBar::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseUp(button, shift, x, y);
  if (!IsDying()) CancelScroll();
  if (!IsDying()) hotPart_ = GetPartAt({x, y});
}

void TcxScrollBar::MouseEnter(TControl* control) {
  Inherited::MouseEnter(control);
  if (!IsDying() && ShowsHotParts()) Invalidate();
}

void TcxScrollBar::MouseLeave(TControl* control) {
  Inherited::MouseLeave(control);
  if (IsDying()) return;
  if (pressedPart_ != spThumb) hotPart_ = spNone;
  if (ShowsHotParts()) Invalidate();
}

// --- Messages ---

void TcxScrollBar::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_ACTSONPRESS:
      message.Result = OnChange || OnScroll;
      return;
    case CM_ENABLEDCHANGED:
      Inherited::Dispatch(message);
      // While the thumb still tells the position.
      if (!IsDying() && !Enabled()) CancelScroll();
      if (!IsDying()) viewInfo_->Recalculate();
      Invalidate();
      return;
    case CM_VISIBLECHANGED:
      if (!Visible()) CancelScroll();
      if (!IsDying()) Inherited::Dispatch(message);
      return;
    case CM_CTL3DCHANGED:
      Inherited::Dispatch(message);
      return LookChanged();
    case CN_HSCROLL:
    case CN_VSCROLL:
      if (LoWord(message.WParam) <= scEndScroll)
        ScrollByCode(static_cast<TScrollCode>(LoWord(message.WParam)));
      return;
    case WM_ERASEBKGND:
      message.Result = 1;
      return;
    case WM_CANCELMODE:
      CancelScroll();
      if (!IsDying()) Inherited::Dispatch(message);
      return;
    default:
      Inherited::Dispatch(message);
  }
}

// --- Look ---

TcxPainterClass TcxScrollBar::GetPainter() const {
  return lookAndFeel_->GetPainterForThemedObject(tcScrollBar);
}

ClassRef<TcxScrollBarViewInfo> TcxScrollBar::GetViewInfoClass() {
  return TcxScrollBarViewInfo::Class();
}

int TcxScrollBar::GetMinThumbnailSize() {
  return GetPainter()->ScrollBarMinThumbSize(kind_ == sbVertical);
}

bool TcxScrollBar::IsHotTrackSupported() {
  return GetPainter()->IsButtonHotTracked();
}

void TcxScrollBar::LookAndFeelHasChanged(TcxLookAndFeel*, TcxLookAndFeelValues) {
  LookChanged();
}

void TcxScrollBar::LookChanged() {
  viewInfo_->Recalculate();
  Invalidate();
}

void TcxScrollBar::ThemeHasChanged() {
  LookChanged();
  if (Parent()) Parent()->Realign();
}

TcxButtonState TcxScrollBar::GetPartState(TcxScrollBarPart part) {
  if (!Enabled()) return cxbsDisabled;
  if (part != hotPart_ || (part == spThumb && !IsHotTrackSupported())) return cxbsNormal;
  if (pressedPart_ == spNone) return IsIn(csDesigning) ? cxbsNormal : cxbsHot;
  return part == pressedPart_ ? cxbsPressed : cxbsNormal;
}

void TcxScrollBar::Paint() {
  DrawScrollBar(canvas_);
}

void TcxScrollBar::DrawScrollBar(TcxCanvas* canvas) {
  DrawScrollBarBackground(canvas, ClientRect());
  for (TcxScrollBarPart part : {spArrowBefore, spArrowAfter, spThumb, spPageBefore, spPageAfter})
    if (const TRect& rect = viewInfo_->PartBounds(part); !rect.IsEmpty())
      DrawScrollBarPart(canvas, rect, part);
}

void TcxScrollBar::DrawScrollBarBackground(TcxCanvas* canvas, const TRect& rect) {
  GetPainter()->PaintScrollBarTrack(canvas, rect, kind_ == sbHorizontal);
}

void TcxScrollBar::DoDrawScrollBarPart(TcxCanvas* canvas, const TRect& rect, TcxScrollBarPart part,
                                       TcxButtonState state) {
  GetPainter()->PaintScrollBarPart(canvas, rect, kind_ == sbHorizontal, state, part);
}
