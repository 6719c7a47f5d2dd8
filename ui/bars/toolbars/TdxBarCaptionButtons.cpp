#include "TdxBarCaptionButtons.h"

#include "CopyPublished.h"
#include "Published.h"
#include "TBitmap.h"
#include "TMenuItem.h"
#include "TdxBar.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarControl.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxBarScreenTip.h"

std::span<const Published> TdxBarCaptionButton::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Enabled).Default(true), PROPERTY(Hint),
                                        MEMBER(KeyTip), PROPERTY(ScreenTip), PROPERTY(OnClick)};
  return items;
}

void TdxBarCaptionButton::Create(TCollection* collection) {
  glyph_ = New<TBitmap>();
  glyph_->OnChange = TNotifyEvent::Of<&TdxBarCaptionButton::GlyphChanged>(this);
  Inherited::Create(collection);
}

void TdxBarCaptionButton::Destroy() {
  Free(helper_);
}

void TdxBarCaptionButton::FreeParts() {
  Free(glyph_);
}

void TdxBarCaptionButton::Assign(TPersistent* source) {
  auto* button = CopyPublished(this, source);
  if (!button) return Inherited::Assign(source);
  CopyEvents(this, button);
  SetGlyph(button->Glyph());
  Rect = button->Rect;
}

TdxBar* TdxBarCaptionButton::Bar() const {
  return Collection() ? static_cast<TdxBarCaptionButtons*>(Collection())->Bar() : nullptr;
}

void TdxBarCaptionButton::SetEnabled(bool value) {
  if (value != Enabled()) SetState(value ? bbNormal : bbDisabled);
}
void TdxBarCaptionButton::SetGlyph(TBitmap* value) {
  glyph_->Assign(value);
}
TdxBarScreenTip* TdxBarCaptionButton::ScreenTip() const {
  return static_cast<TdxBarScreenTip*>(screenTip_.Get());
}
void TdxBarCaptionButton::SetScreenTip(TdxBarScreenTip* value) {
  screenTip_ = value;
}
void TdxBarCaptionButton::SetOnClick(TNotifyEvent value) {
  onClick_ = value;
  Changed(true);
}

void TdxBarCaptionButton::SetState(BarButtonState value) {
  if (value == state_) return;
  state_ = value;
  if (Bar() && Bar()->Control()) Bar()->BarManager()->ShowItemHint(value == bbHot, {}, this);
  Changed(false);
}

void TdxBarCaptionButton::ClickByUser() {
  const Alive alive(this);
  FinishTypingFor({});
  if (alive) Click();
}

// --- Hint ---

bool TdxBarCaptionButton::PrepareHint(std::string& text, std::string&) {
  text = hint_;
  return state_ == bbHot;
}

TdxBarCustomHintViewInfo* TdxBarCaptionButton::CreateHintViewInfo(const std::string& text,
                                                                  const std::string& shortCut) {
  TdxBarControl* control = Bar() ? Bar()->Control() : nullptr;
  return control ? control->GetPainter()->CreateHintViewInfo(Bar()->BarManager(), text, shortCut,
                                                             ScreenTip())
                 : nullptr;
}

TPoint TdxBarCaptionButton::GetHintPosition(TPoint cursor, int hintHeight) {
  TdxBarControl* control = Bar() ? Bar()->Control() : nullptr;
  return control ? control->GetPainter()->CalcHintPosition(control, Rect, cursor, hintHeight)
                 : cursor;
}

// --- All of a bar ---

void TdxBarCaptionButtons::Create(TdxBar* bar) {
  bar_ = bar;
  Create(static_cast<TPersistent*>(bar), TdxBarCaptionButton::Class());
}

void TdxBarCaptionButtons::Destroy() {
  Free(helper_);
}

void TdxBarCaptionButtons::Update(TCollectionItem* item) {
  bar_->UpdateCaptionButton(static_cast<TdxBarCaptionButton*>(item));
}

void TdxBarCaptionButtons::UpdateStates(TPoint point, bool pressed) {
  for (int i = 0; i < Count(); ++i) {
    if (!Item(i)->Enabled()) continue;
    const bool isUnderMouse =
        PtInRect(Item(i)->Rect, point) || Item(i)->AccessibilityHelper()->IsSelected();
    Item(i)->SetState(!isUnderMouse ? bbNormal : pressed ? bbPressed : bbHot);
  }
}

int TdxBarCaptionButtons::HitTest(TPoint point) const {
  for (int i = 0; i < Count(); ++i)
    if (Item(i)->Enabled() && PtInRect(Item(i)->Rect, point)) return i;
  return -1;
}

TRect TdxBarCaptionButtons::CaptionButtonsBounds() const {
  TRect all;
  for (int i = 0; i < Count(); ++i) UnionRect(all, all, Item(i)->Rect);
  return all;
}
