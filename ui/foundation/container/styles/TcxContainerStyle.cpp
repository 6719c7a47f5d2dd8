#include "TcxContainerStyle.h"

#include "Published.h"
#include "TReader.h"
#include "TWriter.h"
#include "TcxContainer.h"
#include "TcxStyleController.h"

namespace {

constexpr TcxContainerStyleValues kWholeControl{csvEdges, csvFont, csvHotTrack, csvShadow,
                                                csvTransparentBorder};

}  // namespace

std::span<const Published> TcxContainerStyle::PublishedItems() {
  using Style = TcxContainerStyle;
  static constexpr Published items[] = {
      Property<&Style::AssignedBits, &Style::SetAssignedBits>("AssignedValues").Default(0),
      PROPERTY(BorderColor)
          .Names(kColorNames)
          .NoDefault()
          .Stored<&Style::IsStored<csvBorderColor>>(),
      PROPERTY(BorderStyle).NoDefault().Stored<&Style::IsStored<csvBorderStyle>>(),
      PROPERTY(Color).Names(kColorNames).NoDefault().Stored<&Style::IsStored<csvColor>>(),
      PROPERTY(Edges).NoDefault().Stored<&Style::IsStored<csvEdges>>(),
      PROPERTY(Font).Stored<&Style::IsStored<csvFont>>(),
      PROPERTY(HotTrack).NoDefault().Stored<&Style::IsStored<csvHotTrack>>(),
      PROPERTY(LookAndFeel).Stored<&Style::IsRootStyle>(),
      PROPERTY(Shadow).NoDefault().Stored<&Style::IsStored<csvShadow>>(),
      PROPERTY(StyleController).Stored<&Style::IsRootStyle>(),
      PROPERTY(TextColor).Names(kColorNames).NoDefault().Stored<&Style::IsStored<csvTextColor>>(),
      PROPERTY(TextStyle).NoDefault().Stored<&Style::IsStored<csvTextStyle>>(),
      PROPERTY(TransparentBorder).NoDefault().Stored<&Style::IsStored<csvTransparentBorder>>(),
  };
  return items;
}

std::span<const std::string_view> TcxContainerStyle::ValueNames() const {
  static constexpr std::string_view names[] = {
      "BorderColor", "BorderStyle", "Color",     "Edges",     "Font",
      "HotTrack",    "Shadow",      "TextColor", "TextStyle", "TransparentBorder"};
  return names;
}

TcxContainerStyleValues TcxContainerStyle::GetUnpublishedValues() const {
  return kWholeControl;
}

void TcxContainerStyle::CreateStyle(TPersistent* owner, bool directAccess,
                                    TcxContainerStyle* normalStyle, TcxStyleStateIndex state) {
  Inherited::CreateOwned(owner);
  container_ = Cast<TcxContainer>(owner);
  directAccess_ = directAccess;
  state_ = state;
  if (state != ssiNormal) normalStyle_ = normalStyle;
  if (directAccess) assignedValues_ = {csvColor, csvFont, csvTextColor, csvTextStyle};
  paintFont_ = New<TFont>();
  if (!IsRootStyle()) return;
  if (!directAccess) {
    font_ = New<TFont>();
    font_->OnChange = TNotifyEvent::Of<&TcxContainerStyle::StyleFontChanged>(this);
  }
  lookAndFeel_ = New<TcxLookAndFeel>(&TcxLookAndFeel::CreateOwned, this);
  lookAndFeel_->OnChanged =
      TcxLookAndFeelEvent::Of<&TcxContainerStyle::LookAndFeelHasChanged>(this);
  SetStyleController(nullptr);
}

void TcxContainerStyle::Destroy() {
  if (controller_) controller_->RemoveListener(this);
  Free(lookAndFeel_);
  Free(paintFont_);
  if (!directAccess_) Free(font_);
}

void TcxContainerStyle::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  // A font with the values of a new one stores nothing else that says it is assigned.
  filer->DefineProperty(
      "IsFontAssigned",
      [this](TReader& reader) {
        reader.ReadBoolean();
        assignedValues_.Include(csvFont);
      },
      [](TWriter& writer) { writer.WriteBoolean(true); }, IsValueStored(csvFont));
}

bool TcxContainerStyle::IsValueStored(TcxContainerStyleValue value) const {
  if (!assignedValues_.Has(value)) return false;
  return container_ ? container_->IsStyleValuePublished(value, !IsRootStyle())
                    : IsRootStyle() || !GetUnpublishedValues().Has(value);
}

// --- Values ---

const TcxContainerStyle* TcxContainerStyle::FindSource(TcxContainerStyleValue value) const {
  const TcxContainerStyle* style = this;
  while (style && !style->assignedValues_.Has(value)) {
    const TcxStyleController* controller = style->EffectiveStyleController();
    style = controller ? controller->StyleOfState(state_) : nullptr;
  }
  return style;
}

bool TcxContainerStyle::IsValueAssigned(TcxContainerStyleValue value) const {
  return (directAccess_ && value <= csvTransparentBorder) || FindSource(value);
}

TColor TcxContainerStyle::BorderColor() const {
  if (directAccess_) return clDefault;
  return ValueOf(csvBorderColor, &ThisClass::borderColor_, &ThisClass::GetDefaultBorderColor);
}

TcxContainerBorderStyle TcxContainerStyle::BorderStyle() const {
  return ValueOf(csvBorderStyle, &ThisClass::borderStyle_, &ThisClass::GetDefaultBorderStyle);
}

bool TcxContainerStyle::TakesParentColor() const {
  return IsRootStyle() && container_ && container_->ParentColor() && container_->Parent();
}

TColor TcxContainerStyle::GetColor() const {
  if (directAccess_) return color_;
  if (TakesParentColor()) return container_->Parent()->Color();
  return ValueOf(csvColor, &ThisClass::color_, &ThisClass::GetDefaultColor);
}

TColor TcxContainerStyle::GetVisibleColor() const {
  if (directAccess_) return color_;
  if (const TcxContainerStyle* source = FindSource(csvColor)) return source->color_;
  if (TakesParentColor() && !container_->IsInplace()) return container_->Parent()->Color();
  return GetDefaultColor();
}

TcxBorders TcxContainerStyle::Edges() const {
  if (directAccess_) return {};
  return OwningBaseStyle()->ValueOf(csvEdges, &ThisClass::edges_, &ThisClass::GetDefaultEdges);
}

bool TcxContainerStyle::HotTrack() const {
  return OwningBaseStyle()->ValueOf(csvHotTrack, &ThisClass::hotTrack_,
                                    &ThisClass::GetDefaultHotTrack);
}

bool TcxContainerStyle::Shadow() const {
  if (directAccess_) return false;
  return OwningBaseStyle()->ValueOf(csvShadow, &ThisClass::shadow_, &ThisClass::GetDefaultShadow);
}

bool TcxContainerStyle::TransparentBorder() const {
  if (directAccess_) return true;
  return OwningBaseStyle()->ValueOf(csvTransparentBorder, &ThisClass::transparentBorder_,
                                    &ThisClass::GetDefaultTransparentBorder);
}

TColor TcxContainerStyle::GetTextColor() const {
  if (directAccess_) return textColor_;
  return ValueOf(csvTextColor, &ThisClass::textColor_, &ThisClass::GetDefaultTextColor);
}

TFontStyles TcxContainerStyle::GetTextStyle() const {
  if (directAccess_) return font_ ? font_->Style() : TFontStyles();
  return ValueOf(csvTextStyle, &ThisClass::textStyle_, &ThisClass::GetDefaultTextStyle);
}

void TcxContainerStyle::SetAssignedValues(TcxContainerStyleValues value) {
  if (assignedValues_ == value) return;
  ChangeTogether([&] {
    assignedValues_ = value;
    RefreshFontFromController();
    MarkChanged();
  });
}

// --- Defaults ---

TColor TcxContainerStyle::GetDefaultBorderColor() const {
  if (state_ == ssiDisabled) return clBtnShadow;
  return IsRootStyle() ? clWindowFrame : OwningBaseStyle()->BorderColor();
}

TcxContainerBorderStyle TcxContainerStyle::GetDefaultBorderStyle() const {
  if (IsRootStyle()) {
    constexpr TcxContainerBorderStyle ofKinds[] = {cbsFlat, cbs3D, cbsUltraFlat, cbsOffice11};
    return ofKinds[lookAndFeel_->Kind()];
  }
  const TcxContainerBorderStyle style = OwningBaseStyle()->BorderStyle();
  if (state_ == ssiDisabled || !HotTrack()) return style;
  constexpr TcxContainerBorderStyle raised[] = {cbsFlat, cbsThick,     cbsThick,   cbs3D,
                                                cbs3D,   cbsUltraFlat, cbsOffice11};
  return raised[style];
}

TColor TcxContainerStyle::GetDefaultColor() const {
  const bool ofParent = !container_ || container_->DefaultParentColor();
  if (IsRootStyle()) return ofParent ? clBtnFace : clWindow;
  if (state_ == ssiDisabled && !ofParent) return clBtnFace;
  return OwningBaseStyle()->Color();
}

TColor TcxContainerStyle::GetDefaultTextColor() const {
  if (state_ == ssiDisabled) return clBtnShadow;
  return IsRootStyle() ? font_->Color() : OwningBaseStyle()->TextColor();
}

TFontStyles TcxContainerStyle::GetDefaultTextStyle() const {
  return IsRootStyle() ? font_->Style() : OwningBaseStyle()->TextStyle();
}

// --- Font ---

void TcxContainerStyle::SetFont(TFont* value) {
  if (!IsRootStyle()) return normalStyle_->SetFont(value);
  if (directAccess_) {
    font_ = value;
    assignedValues_.Include(csvFont);
    return;
  }
  font_->Assign(value);
  if (assignedValues_.Has(csvFont)) return;
  assignedValues_.Include(csvFont);
  MarkChanged();
}

void TcxContainerStyle::TakeFont(TFont* value) {
  const ScopedCount taking(takingFont_);
  font_->Assign(value);
}

void TcxContainerStyle::StyleFontChanged(TObject*) {
  if (takingFont_ == 0) assignedValues_.Include(csvFont);
  MarkChanged();
}

void TcxContainerStyle::RefreshFontFromController() {
  if (!IsRootStyle() || directAccess_ || assignedValues_.Has(csvFont)) return;
  if (const TcxContainerStyle* source = FindSource(csvFont))
    TakeFont(source->font_);
  else if (!container_)
    TakeFont(MakeOwned<TFont>().get());
}

TFont* TcxContainerStyle::GetPaintFont() {
  // Made ready beside it: a font that changes loses its handle.
  const auto font = MakeOwned<TFont>();
  if (Font()) font->Assign(Font());
  font->SetColor(TextColor());
  font->SetStyle(TextStyle());
  paintFont_->Assign(font.get());
  return paintFont_;
}

// --- Style controller ---

TcxStyleController* TcxContainerStyle::StyleController() const {
  TcxStyleController* controller = EffectiveStyleController();
  return controller == GetFallbackStyleController() ? nullptr : controller;
}

void TcxContainerStyle::SetStyleController(TcxStyleController* value) {
  if (!IsRootStyle()) return normalStyle_->SetStyleController(value);
  TcxStyleController* const fallback = GetFallbackStyleController();
  if (fallback && GetOwner() == fallback) return;
  if (!value) value = fallback;
  for (const TcxStyleController* at = value; at; at = at->NormalStyle()->EffectiveStyleController())
    if (at->NormalStyle() == this) return;
  if (controller_ == value) return;
  const bool hadFont = FindSource(csvFont);
  ChangeTogether([&] {
    if (controller_) controller_->RemoveListener(this);
    controller_ = value;
    if (controller_) controller_->AddListener(this);
    // The font of the one before does not outlive it.
    if (hadFont && container_ && !FindSource(csvFont)) container_->SetParentFont(true);
    ControllerChanged(controller_);
  });
}

void TcxContainerStyle::ControllerChanged(TcxStyleController*) {
  ChangeTogether([this] {
    RefreshFontFromController();
    MarkChanged();
  });
}

void TcxContainerStyle::ControllerFreed(TcxStyleController* controller) {
  if (EffectiveStyleController() == controller) SetStyleController(nullptr);
}

// --- Changes ---

void TcxContainerStyle::MarkChanged() {
  modified_ = true;
  TellPendingChange();
}

void TcxContainerStyle::EndUpdate() {
  if (updateCount_ > 0) --updateCount_;
  TellPendingChange();
}

void TcxContainerStyle::TellPendingChange() {
  if (updateCount_ > 0 || !modified_) return;
  modified_ = false;
  if (!IsDying() && !directAccess_) OnChanged(this);
}

void TcxContainerStyle::Assign(TPersistent* source) {
  auto* other = Cast<TcxContainerStyle>(source);
  if (!other) return Inherited::Assign(source);
  if (other == this) return;
  ChangeTogether([&] {
    if (IsRootStyle()) {
      SetStyleController(other->StyleController());
      lookAndFeel_->Assign(other->LookAndFeel());
    }
    borderColor_ = other->borderColor_;
    borderStyle_ = other->borderStyle_;
    edges_ = other->edges_;
    hotTrack_ = other->hotTrack_;
    shadow_ = other->shadow_;
    transparentBorder_ = other->transparentBorder_;
    color_ = other->color_;
    textColor_ = other->TextColor();
    if (directAccess_) {
      font_ = other->Font();
    } else {
      textStyle_ = other->TextStyle();
      if (font_ && other->Font()) font_->Assign(other->Font());
      if (font_ && other->directAccess_) font_->SetColor(textColor_);
    }
    assignedValues_ = other->assignedValues_;
    MarkChanged();
  });
}

void TcxContainerStyle::ResetToDefaults() {
  ChangeTogether([this] {
    SetAssignedValues({});
    if (!IsRootStyle()) return;
    lookAndFeel_->ResetAssignedValues();
    if (!container_) return;
    container_->SetParentColor(false);
    container_->SetParentFont(true);
    const bool isColorShared =
        controller_ && controller_->NormalStyle()->AssignedValues().Has(csvColor);
    if (container_->DefaultParentColor() && !isColorShared) container_->SetParentColor(true);
  });
}
