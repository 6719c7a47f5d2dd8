#include "TcxGroupBox.h"

#include "LooksEnabled.h"
#include "Published.h"
#include "Store.h"
#include "cxGeometry.h"

// --- Panel style ---

std::span<const Published> TcxPanelStyle::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Active).Default(false),    PROPERTY(BorderWidth).Default(0),
      PROPERTY(CaptionIndent).Default(2), PROPERTY(OfficeBackgroundKind).Default(pobkOffice11Color),
      PROPERTY(WordWrap).Default(false),
  };
  return items;
}

TPersistent* TcxPanelStyle::GetOwner() {
  return group_;
}

void TcxPanelStyle::Changed() {
  if (active_ && group_) group_->LayoutChanged();
}

void TcxPanelStyle::SetActive(bool value) {
  if (Store(active_, value) && group_) group_->LayoutChanged();
}

// --- Group box ---

USES_CLASS(TcxCustomGroupBoxProperties, GetContainerClass, TcxCustomGroupBox)

void TcxCustomGroupBox::Initialize() {
  panelStyle_ = New<TcxPanelStyle>(this);
  Inherited::Initialize();
  SetControlStyle(ControlStyle() + TControlStyle{csAcceptsControls, csCaptureMouse, csClickEvents});
  SetParentBackground(true);
  SetBounds(Left(), Top(), 185, 105);
  SetTabStop(false);
}

void TcxCustomGroupBox::FreeParts() {
  Free(panelStyle_);
}

void TcxCustomGroupBox::SetAlignment(TcxCaptionAlignment value) {
  if (Store(alignment_, value)) LayoutChanged();
}

void TcxCustomGroupBox::LayoutChanged() {
  if (IsDestroying() || !HandleAllocated()) return;
  const Alive alive(this);
  RefreshAtCursor();
  if (!alive) return;
  Invalidate();
  Realign();
}

bool TcxCustomGroupBox::CanHaveShadow() const {
  const TcxCaptionSide side = CaptionSideOf(alignment_);
  return panelStyle_->Active() || side == csdTop || side == csdLeft;
}

// Neither the mouse nor the focus changes a frame.
TcxContainerStyle* TcxCustomGroupBox::GetActiveStyle() const {
  return LooksEnabled(this) ? Style() : StyleDisabled();
}

bool TcxCustomGroupBox::UsesParentBackground() const {
  return IsNativeStyle() && ParentBackground() && !IsInplace() && !Transparent();
}

TcxContainerStyleValues TcxCustomGroupBox::GetUnpublishedStyleValues() const {
  return Inherited::GetUnpublishedStyleValues() + TcxContainerStyleValues{csvHotTrack};
}

void TcxCustomGroupBox::AdjustClientRect(TRect& rect) {
  if (IsDestroying() || !panelStyle_) return;
  const Owned<TcxCustomEditViewData> viewData(CreateViewData());
  const TRect margins = static_cast<TcxGroupBoxViewData*>(viewData.get())->GetChildMargins();
  rect = RectInsideMargins({0, 0, Width(), Height()}, margins);
}

// --- Painted by the program ---

void TcxCustomGroupBox::Paint() {
  bool done = false;
  OnCustomPaint(this, done);
  if (!IsDying() && !done) Inherited::Paint();
}

bool TcxCustomGroupBox::IsPaintedByProgram() const {
  return OnCustomPaint || OnCustomPaintBackground || ViewInfo()->OnDrawBackground;
}

bool TcxCustomGroupBox::DoCustomPaintCaption(TcxCanvas* canvas, const TRect& bounds,
                                             TcxPainterClass painter) {
  bool done = false;
  OnCustomPaintCaption(this, canvas, bounds, painter, done);
  return done;
}

bool TcxCustomGroupBox::DoCustomPaintBackground(TcxCanvas* canvas, const TRect& bounds,
                                                TcxPainterClass painter) {
  bool done = false;
  OnCustomPaintBackground(this, canvas, bounds, painter, done);
  return done;
}

// --- Input ---

void TcxCustomGroupBox::FocusFirstChild() {
  SelectFirst();
}

void TcxCustomGroupBox::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_DIALOGCHAR:
      if (!IsAccel(static_cast<int>(message.WParam), Caption()) || !CanFocus()) break;
      message.Result = 1;
      return FocusFirstChild();
    case CM_TEXTCHANGED:
    case CM_FONTCHANGED:
      Inherited::Dispatch(message);
      LayoutChanged();
      return;
    default:
      break;
  }
  Inherited::Dispatch(message);
}
