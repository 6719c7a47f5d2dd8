#pragma once

#include "TcxContainerStyle.h"
#include "TcxStyleController.h"

class TcxCustomEdit;
class TcxEditStyleController;

NAMED_ENUM(TcxEditButtonStyle, btsDefault, bts3D, btsFlat, btsSimple, btsHotFlat, btsUltraFlat,
           btsOffice11)

NAMED_ENUM(TcxEditButtonTransparency, ebtNone, ebtInactive, ebtAlways,
           ebtHideInactive,    // only while the editor is focused or hot
           ebtHideUnselected)  // only while it is hot

// The borders of containers, as forms with editors name them.
NAMED_ENUM(TcxEditBorderStyle, ebsNone, ebsSingle, ebsThick, ebsFlat, ebs3D, ebsUltraFlat,
           ebsOffice11)

// Behind those of the container's style.
constexpr auto csvButtonStyle = TcxContainerStyleValue{10};
constexpr auto csvButtonTransparency = TcxContainerStyleValue{11};
constexpr auto csvPopupBorderStyle = TcxContainerStyleValue{12};
constexpr auto csvGradientButtons = TcxContainerStyleValue{13};
constexpr auto csvGradient = TcxContainerStyleValue{14};
constexpr auto csvGradientDirection = TcxContainerStyleValue{15};

// How an editor looks in one of its states. All but the button style are the normal style's.
class TcxCustomEditStyle : public TcxContainerStyle {
  CLASS(TcxCustomEditStyle, TcxContainerStyle)
 public:
  void Assign(TPersistent* source) override;

  TcxEditButtonStyle ButtonStyle() const;
  void SetButtonStyle(TcxEditButtonStyle value) { SetValue(buttonStyle_, value, csvButtonStyle); }
  TcxEditButtonTransparency ButtonTransparency() const;
  void SetButtonTransparency(TcxEditButtonTransparency value) {
    SetOfAllStates(&ThisClass::buttonTransparency_, value, csvButtonTransparency);
  }
  bool Gradient() const;
  void SetGradient(bool value) { SetOfAllStates(&ThisClass::gradient_, value, csvGradient); }
  bool GradientButtons() const;
  TcxDirection GradientDirection() const;
  void SetGradientDirection(TcxDirection value) {
    SetOfAllStates(&ThisClass::gradientDirection_, value, csvGradientDirection);
  }
  TcxEditPopupBorderStyle PopupBorderStyle() const;
  void SetPopupBorderStyle(TcxEditPopupBorderStyle value) {
    SetOfAllStates(&ThisClass::popupBorderStyle_, value, csvPopupBorderStyle);
  }
  bool PopupCloseButton() const;
  void SetPopupCloseButton(bool value);

  TcxCustomEdit* GetEditContainer() const;
  TcxStyleController* GetFallbackStyleController() const override;
  std::span<const std::string_view> ValueNames() const override;
  TcxContainerStyleValues GetUnpublishedValues() const override;

 protected:
  virtual TcxEditButtonStyle GetDefaultButtonStyle() const;
  virtual TcxEditButtonTransparency GetDefaultButtonTransparency() const;
  virtual bool GetDefaultGradient() const;
  virtual bool GetDefaultGradientButtons() const;
  virtual TcxDirection GetDefaultGradientDirection() const;
  virtual TcxEditPopupBorderStyle GetDefaultPopupBorderStyle() const;

 private:
  TcxCustomEditStyle* BaseStyle() { return static_cast<TcxCustomEditStyle*>(OwningBaseStyle()); }
  const TcxCustomEditStyle* BaseStyle() const {
    return static_cast<const TcxCustomEditStyle*>(OwningBaseStyle());
  }

  TcxEditButtonStyle buttonStyle_ = btsDefault;
  TcxEditButtonTransparency buttonTransparency_ = ebtNone;
  TcxEditPopupBorderStyle popupBorderStyle_ = epbsDefault;
  TcxDirection gradientDirection_ = dirNone;
  bool gradient_ = false;
  bool gradientButtons_ = false;
  bool popupCloseButton_ = true;
};

class TcxEditStyle : public TcxCustomEditStyle {
  PUBLISHED_CLASS(TcxEditStyle, TcxCustomEditStyle)
 public:
  TcxEditBorderStyle BorderStyle() const {
    return static_cast<TcxEditBorderStyle>(Inherited::BorderStyle());
  }
  void SetBorderStyle(TcxEditBorderStyle value) {
    Inherited::SetBorderStyle(static_cast<TcxContainerBorderStyle>(value));
  }
  TcxEditStyleController* StyleController() const;
  void SetStyleController(TcxEditStyleController* value);
};

// Styles that many editors share.
class TcxEditStyleController : public TcxStyleController {
  PUBLISHED_CLASS(TcxEditStyleController, TcxStyleController)
 public:
  TcxEditStyle* Style() const { return Of(ssiNormal); }
  void SetStyle(TcxEditStyle* value) { AssignStyle(ssiNormal, value); }
  TcxEditStyle* StyleFocused() const { return Of(ssiFocused); }
  void SetStyleFocused(TcxEditStyle* value) { AssignStyle(ssiFocused, value); }
  TcxEditStyle* StyleDisabled() const { return Of(ssiDisabled); }
  void SetStyleDisabled(TcxEditStyle* value) { AssignStyle(ssiDisabled, value); }
  TcxEditStyle* StyleHot() const { return Of(ssiHot); }
  void SetStyleHot(TcxEditStyle* value) { AssignStyle(ssiHot, value); }

 protected:
  ClassRef<TcxContainerStyle> GetControllerStyleClass() override { return TcxEditStyle::Class(); }

 private:
  TcxEditStyle* Of(TcxStyleStateIndex state) const {
    return static_cast<TcxEditStyle*>(StyleOfState(state));
  }
};

// Whom the editors on forms follow that name no other; nil once the units have stopped.
TcxEditStyleController* DefaultEditStyleController();
void StartDefaultEditStyles();
void StopDefaultEditStyles();
