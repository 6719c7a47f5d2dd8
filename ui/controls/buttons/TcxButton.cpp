#include "TcxButton.h"

#include "AccelChars.h"
#include "Numbers.h"
#include "Published.h"
#include "Store.h"
#include "TAction.h"
#include "TcxButtonGlyph.h"
#include "TcxStandardLookAndFeelPainter.h"
#include "TcxWinXPLookAndFeelPainter.h"
#include "TextMeasuring.h"

// The action's image is the button's picture.
class TcxButtonActionLink : public TButtonActionLink {
  CLASS(TcxButtonActionLink, TButtonActionLink)
 public:
  void SetImageIndex(int value) override { Button()->TakeActionImage(value); }

 protected:
  void Destroy() override {
    if (!Button()->IsDying()) Button()->glyph_->SetImage(nullptr, -1);
  }

 private:
  TcxCustomButton* Button() const { return static_cast<TcxCustomButton*>(client_); }
};

std::span<const Published> TcxButton::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Align).Default(alNone),
      PROPERTY(AllowAllUp).NotStored(),
      PROPERTY(BiDiMode).Stored<&TcxButton::IsBiDiModeStored>(),
      PROPERTY(CanBeFocused).NotStored(),
      PROPERTY(Colors),
      PROPERTY(DropDownMenu),
      PROPERTY(Glyph),
      PROPERTY(GroupIndex).NotStored(),
      PROPERTY(Kind).Default(cxbkStandard),
      PROPERTY(Layout).Default(blGlyphLeft),
      PROPERTY(LookAndFeel),
      PROPERTY(Margin).Default(-1),
      PROPERTY(NumGlyphs).Stored<&TcxButton::HasGlyph>(),
      PROPERTY(PaintStyle).Default(bpsDefault),
      PROPERTY(ParentBiDiMode).Default(true),
      PROPERTY(PopupAlignment).Default(paLeft),
      PROPERTY(PopupMenu),
      PROPERTY(Spacing).Default(4),
      PROPERTY(SpeedButtonOptions),
      PROPERTY(Down).NotStored(),  // only in a group
      PROPERTY(UseSystemPaint).Default(false),
      MEMBER(OnDropDownMenuPopup),
      MEMBER(OnGetDrawParams),
      MEMBER(OnMouseEnter),
      MEMBER(OnMouseLeave),
  };
  return items;
}

void TcxCustomButton::Create(TComponent* owner) {
  glyph_ = New<TcxButtonGlyph>();
  glyph_->OnChange = Event<void()>::Of<&TcxCustomButton::GlyphChanged>(this);
  colors_ = New<TcxButtonColors>(this);
  speedButtonOptions_ = New<TcxSpeedButtonOptions>(this);
  lookAndFeel_ = New<TcxLookAndFeel>(&TcxLookAndFeel::CreateOwned, this);
  lookAndFeel_->OnChanged = TcxLookAndFeelEvent::Of<&TcxCustomButton::LookAndFeelChanged>(this);
  Inherited::Create(owner);
}

void TcxCustomButton::Destroy() {
  StopMouseTracking(this);
}

void TcxCustomButton::FreeParts() {
  Free(lookAndFeel_);
  Free(speedButtonOptions_);
  Free(colors_);
  Free(glyph_);
}

void TcxCustomButton::SetKind(TcxButtonKind value) {
  if (Store(kind_, value)) RecreateWnd();
}

TBitmap* TcxCustomButton::Glyph() const {
  return glyph_->Bitmap();
}
void TcxCustomButton::SetGlyph(TBitmap* value) {
  glyph_->SetBitmap(value);
}
bool TcxCustomButton::HasGlyph() const {
  return !Glyph()->IsEmpty();
}
int TcxCustomButton::NumGlyphs() const {
  return glyph_->NumGlyphs();
}
void TcxCustomButton::SetNumGlyphs(int value) {
  glyph_->SetNumGlyphs(value);
}

// --- Look ---

TcxPainterClass TcxCustomButton::GetPainter() {
  if (lookAndFeel_->SkinPainter()) return lookAndFeel_->SkinPainter();
  const TcxPainterClass painter = lookAndFeel_->GetPainter();
  // That look has no buttons of its own.
  if (painter->StyleIndex() != 4) return painter;
  return ThemeAvailable(tcButton) ? TcxPainterClass(TcxWinXPLookAndFeelPainter::Class())
                                  : TcxPainterClass(TcxStandardLookAndFeelPainter::Class());
}

void TcxCustomButton::LookAndFeelChanged(TcxLookAndFeel*, TcxLookAndFeelValues) {
  if (IsIn(csDestroying)) return;
  useSystemPaint_ ? RecreateWnd() : Invalidate();
}

TSize TcxCustomButton::GetPreferredSize() {
  const std::string caption = RemoveAccelChars(Caption());
  return {TextWidthWithFont(Font(), caption.empty() ? " " : caption) +
              3 * TextWidthWithFont(Font(), "R"),
          MulDiv(TextHeightWithFont(Font(), "Wg"), 14, 8)};
}

// --- Click and action ---

bool TcxCustomButton::CanFocus() {
  return CanBeFocused() && Inherited::CanFocus();
}

void TcxCustomButton::Click() {
  const Alive alive(this);
  if (CanBeFocused() && pressedPart_ != Part::Arrow && !acceleratorClick_) SetDown(!Down());
  if (!alive) return;
  if (kind_ == cxbkDropDown) return RequestDropDownMenu();
  Inherited::Click();
}

ClassRef<TControlActionLink> TcxCustomButton::GetActionLinkClass() {
  return TcxButtonActionLink::Class();
}

void TcxCustomButton::ActionChange(TObject* sender, bool checkDefaults) {
  const Alive alive(this);
  Inherited::ActionChange(sender, checkDefaults);
  if (alive) TakeActionImage();
}

void TcxCustomButton::InitiateAction() {
  Inherited::InitiateAction();
  if (!IsDying()) TakeActionImage();
}

void TcxCustomButton::TakeActionImage() {
  const auto* action = Cast<TCustomAction>(Action());
  TakeActionImage(action ? action->ImageIndex() : -1);
}

void TcxCustomButton::TakeActionImage(int index) {
  const auto* action = Cast<TCustomAction>(Action());
  const TCustomActionList* list = action ? action->ActionList() : nullptr;
  TCustomImageList* images = list ? list->Images() : nullptr;
  // They go, and their list of actions has not heard of it yet.
  if (images && images->IsDying()) images = nullptr;
  if (images) images->FreeNotification(this);
  glyph_->SetImage(images, index);
}

void TcxCustomButton::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  // Its picture may have gone.
  if (operation == opRemove && Is<TCustomImageList>(component)) Invalidate();
}
