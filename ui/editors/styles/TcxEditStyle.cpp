#include "TcxEditStyle.h"

#include "Published.h"
#include "Store.h"
#include "TcxCustomEdit.h"

std::span<const Published> TcxEditStyle::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(BorderStyle).NoDefault().Stored<&TcxEditStyle::IsStored<csvBorderStyle>>(),
      PROPERTY(ButtonStyle).NoDefault().Stored<&TcxEditStyle::IsStored<csvButtonStyle>>(),
      PROPERTY(ButtonTransparency)
          .NoDefault()
          .Stored<&TcxEditStyle::IsStored<csvButtonTransparency>>(),
      PROPERTY(Gradient).NoDefault().Stored<&TcxEditStyle::IsStored<csvGradient>>(),
      PROPERTY(GradientDirection)
          .NoDefault()
          .Stored<&TcxEditStyle::IsStored<csvGradientDirection>>(),
      PROPERTY(PopupBorderStyle).NoDefault().Stored<&TcxEditStyle::IsStored<csvPopupBorderStyle>>(),
      PROPERTY(StyleController).Stored<&TcxEditStyle::IsRootStyle>(),
  };
  return items;
}

std::span<const std::string_view> TcxCustomEditStyle::ValueNames() const {
  static const std::vector<std::string_view> names = [this] {
    const auto inherited = TcxContainerStyle::ValueNames();
    std::vector<std::string_view> all(inherited.begin(), inherited.end());
    all.insert(all.end(), {"ButtonStyle", "ButtonTransparency", "PopupBorderStyle",
                           "GradientButtons", "Gradient", "GradientDirection"});
    return all;
  }();
  return names;
}

TcxContainerStyleValues TcxCustomEditStyle::GetUnpublishedValues() const {
  return Inherited::GetUnpublishedValues() +
         TcxContainerStyleValues{csvButtonTransparency, csvPopupBorderStyle, csvGradientButtons,
                                 csvGradient, csvGradientDirection};
}

void TcxCustomEditStyle::Assign(TPersistent* source) {
  const auto* other = Cast<TcxCustomEditStyle>(source);
  if (!other) return Inherited::Assign(source);
  ChangeTogether([&] {
    buttonStyle_ = other->buttonStyle_;
    buttonTransparency_ = other->buttonTransparency_;
    popupBorderStyle_ = other->popupBorderStyle_;
    gradientDirection_ = other->gradientDirection_;
    gradient_ = other->gradient_;
    gradientButtons_ = other->gradientButtons_;
    popupCloseButton_ = other->popupCloseButton_;
    Inherited::Assign(source);
    MarkChanged();
  });
}

TcxCustomEdit* TcxCustomEditStyle::GetEditContainer() const {
  return Cast<TcxCustomEdit>(OwnerContainer());
}

TcxStyleController* TcxCustomEditStyle::GetFallbackStyleController() const {
  const TcxCustomEdit* edit = GetEditContainer();
  return HasDirectAccess() || (edit && edit->IsInplace()) ? nullptr : DefaultEditStyleController();
}

// --- Values ---

TcxEditButtonStyle TcxCustomEditStyle::ButtonStyle() const {
  return ValueOf(csvButtonStyle, &ThisClass::buttonStyle_, &ThisClass::GetDefaultButtonStyle);
}
TcxEditButtonTransparency TcxCustomEditStyle::ButtonTransparency() const {
  return ValueOf(csvButtonTransparency, &ThisClass::buttonTransparency_,
                 &ThisClass::GetDefaultButtonTransparency);
}
bool TcxCustomEditStyle::Gradient() const {
  return ValueOf(csvGradient, &ThisClass::gradient_, &ThisClass::GetDefaultGradient);
}
bool TcxCustomEditStyle::GradientButtons() const {
  return ValueOf(csvGradientButtons, &ThisClass::gradientButtons_,
                 &ThisClass::GetDefaultGradientButtons);
}
TcxDirection TcxCustomEditStyle::GradientDirection() const {
  return ValueOf(csvGradientDirection, &ThisClass::gradientDirection_,
                 &ThisClass::GetDefaultGradientDirection);
}
TcxEditPopupBorderStyle TcxCustomEditStyle::PopupBorderStyle() const {
  return ValueOf(csvPopupBorderStyle, &ThisClass::popupBorderStyle_,
                 &ThisClass::GetDefaultPopupBorderStyle);
}

TcxEditButtonStyle TcxCustomEditStyle::GetDefaultButtonStyle() const {
  return IsRootStyle() ? btsDefault : BaseStyle()->ButtonStyle();
}
TcxEditButtonTransparency TcxCustomEditStyle::GetDefaultButtonTransparency() const {
  return IsRootStyle() ? ebtNone : BaseStyle()->ButtonTransparency();
}
bool TcxCustomEditStyle::GetDefaultGradient() const {
  return !IsRootStyle() && BaseStyle()->Gradient();
}
bool TcxCustomEditStyle::GetDefaultGradientButtons() const {
  return !IsRootStyle() && BaseStyle()->GradientButtons();
}
TcxDirection TcxCustomEditStyle::GetDefaultGradientDirection() const {
  return IsRootStyle() ? dirDown : BaseStyle()->GradientDirection();
}
TcxEditPopupBorderStyle TcxCustomEditStyle::GetDefaultPopupBorderStyle() const {
  return IsRootStyle() ? epbsDefault : BaseStyle()->PopupBorderStyle();
}

bool TcxCustomEditStyle::PopupCloseButton() const {
  return BaseStyle()->popupCloseButton_;
}
void TcxCustomEditStyle::SetPopupCloseButton(bool value) {
  if (Store(BaseStyle()->popupCloseButton_, value)) BaseStyle()->MarkChanged();
}

// --- Controllers ---

TcxEditStyleController* TcxEditStyle::StyleController() const {
  return Cast<TcxEditStyleController>(Inherited::StyleController());
}
void TcxEditStyle::SetStyleController(TcxEditStyleController* value) {
  Inherited::SetStyleController(value);
}

std::span<const Published> TcxEditStyleController::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Style),    PROPERTY(StyleDisabled), PROPERTY(StyleFocused),
      PROPERTY(StyleHot), MEMBER(OnStyleChanged),
  };
  return items;
}

namespace {
TcxEditStyleController* defaultController = nullptr;
}

TcxEditStyleController* DefaultEditStyleController() {
  return defaultController;
}

void StartDefaultEditStyles() {
  defaultController = New<TcxEditStyleController>(nullptr);
}

void StopDefaultEditStyles() {
  // Styles that still follow it look for another one as it goes.
  Free(defaultController);
}
