#include "TcxContainer.h"

#include "Numbers.h"
#include "Published.h"
#include "TcxStyleController.h"

// Life of a container, and how its styles and its own colour and font follow each other.

std::span<const Published> TcxContainer::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(FakeStyleController).NotStored(),
      PROPERTY(TabStop).Default(true),
  };
  return items;
}

void TcxContainer::Create(TComponent* owner) {
  const ScopedValue creating(creating_, true);
  styles_ = New<TcxContainerStyles>(&TcxContainerStyles::CreateStates, this, GetStyleClass());
  styles_->SetChangeHandler(TNotifyEvent::Of<&TcxContainer::ContainerStyleChanged>(this));
  viewInfo_ = GetViewInfoClass().New();
  Inherited::Create(owner);
  LookAndFeel()->SetMasterLookAndFeel(Style()->LookAndFeel());
  SetTabStop(true);
  SetParentColor(DefaultParentColor() && !IsInplace() && !Style()->IsValueAssigned(csvColor));
  if (!ParentColor()) SetColor(clWindow);
}

void TcxContainer::Destroy() {
  StopMouseTracking(this);
}

void TcxContainer::FreeParts() {
  // Messages that came while the window went still found the styles.
  Free(viewInfo_);
  Free(styles_);
}

void TcxContainer::Loaded() {
  Inherited::Loaded();
  PlaceInnerControl();
  ContainerStyleChanged(Style());
}

// --- Styles ---

TcxContainerStyle* TcxContainer::GetActiveStyle() const {
  const TcxContainerState state = viewInfo_->ContainerState;
  if (state.Has(cxcsDisabled)) return StyleDisabled();
  if (state.Has(cxcsActive)) return StyleFocused();
  return state.Has(cxcsHot) && Style()->HotTrack() ? StyleHot() : Style();
}

bool TcxContainer::IsStyleValueAssigned(TcxContainerStyleValue value) const {
  return Style()->IsValueAssigned(value) || GetActiveStyle()->IsValueAssigned(value);
}

bool TcxContainer::IsStyleValuePublished(TcxContainerStyleValue value, bool isStateStyle) const {
  return !(isStateStyle && Style()->GetUnpublishedValues().Has(value)) &&
         !GetUnpublishedStyleValues().Has(value);
}

TFont* TcxContainer::GetPaintFont() {
  TFont* font = GetActiveStyle()->GetPaintFont();
  if (const TColor color = GetPainterColors().text; color != clDefault) font->SetColor(color);
  return font;
}

void TcxContainer::ContainerStyleChanged(TObject*) {
  if (creating_ || IsDestroying()) return;
  if (IsIn(csLoading)) {
    // What its description gives to it alone stays when the parent's is taken over.
    if (Style()->AssignedValues().Has(csvColor)) SetParentColor(false);
    if (Style()->AssignedValues().Has(csvFont)) SetParentFont(false);
    return;
  }
  const Alive alive(this);
  RefreshAtCursor();
  if (!alive) return;
  Invalidate();  // edges and text styles change no place or colour
  const bool hasFont = Style()->IsValueAssigned(csvFont);
  {
    const ScopedValue taking(takingFromStyle_, true);
    if (!ParentColor() || Style()->AssignedValues().Has(csvColor))
      SetColor(Style()->GetVisibleColor());
    if (alive) SetFont(Style()->Font());
  }
  if (alive && hasFont) SetParentFont(false);
}

// --- The control's own colour and font ---

void TcxContainer::HandleColorChange() {
  if (creating_) return;
  if (takingFromStyle_)
    RefreshAtCursor();
  else
    Style()->SetColor(Color());
}

void TcxContainer::ParentColorMessage(TMessage& message) {
  {
    const ScopedValue taking(takingFromStyle_, true);
    Inherited::Dispatch(message);
  }
  if (IsDying()) return;
  if (ParentColor()) Style()->ForgetValue(csvColor);
  if (Style()->Color() != Color()) ContainerStyleChanged(Style());
  if (!IsDying() && IsTransparent() && !ParentColor()) Invalidate();
}

void TcxContainer::FontChangedMessage(TMessage& message) {
  // A font from outside does not make the style's an assigned one.
  if (!takingFromStyle_) Style()->TakeFont(Font());
  if (!IsDying()) Inherited::Dispatch(message);
  if (IsDying() || !takingFromStyle_) return;
  PlaceInnerControl();
  AdjustScrollBars();
  RefreshAtCursor();
}

void TcxContainer::ParentFontMessage(TMessage& message) {
  Inherited::Dispatch(message);
  if (IsDying()) return;
  if (ParentFont())
    Style()->ForgetValue(csvFont);
  else
    Style()->RefreshFontFromController();
}

void TcxContainer::ChangeScale(int m, int d) {
  const bool hasFont = m != d && Style()->AssignedValues().Has(csvFont) && !IsIn(csLoading);
  {
    const ScopedValue taking(takingFromStyle_, !ParentFont());
    Inherited::ChangeScale(m, d);
  }
  if (hasFont) Style()->Font()->SetSize(MulDiv(Style()->Font()->Size(), m, d));
}
