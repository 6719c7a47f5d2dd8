#pragma once

#include <span>
#include <string_view>

#include "InOneUpdate.h"
#include "PainterTypes.h"
#include "Set.h"
#include "TFont.h"
#include "TcxLookAndFeel.h"

class TcxContainer;
class TcxStyleController;

// Editors add values of their own behind these.
enum TcxContainerStyleValue : std::uint8_t {
  csvBorderColor,
  csvBorderStyle,
  csvColor,
  csvEdges,
  csvFont,
  csvHotTrack,
  csvShadow,
  csvTextColor,
  csvTextStyle,
  csvTransparentBorder,
};
using TcxContainerStyleValues = Set<TcxContainerStyleValue>;

enum TcxStyleStateIndex : std::uint8_t { ssiNormal, ssiFocused, ssiDisabled, ssiHot };

// How a container looks in one of its states. A value that is not assigned here comes from the
// style controller's style for the same state, and then from a default, which for the other states
// mostly is what the normal style says. Edges, font, hot tracking, shadow, transparent border and
// the look-and-feel are the normal style's for all states.
//
// A style with direct access only holds values to paint with: it tells nobody and asks nobody.
class TcxContainerStyle : public TcxInterfacedPersistent {
  PUBLISHED_CLASS(TcxContainerStyle, TcxInterfacedPersistent)
 public:
  using TcxInterfacedPersistent::Create;
  virtual void CreateStyle(TPersistent* owner, bool directAccess = false,
                           TcxContainerStyle* normalStyle = nullptr,
                           TcxStyleStateIndex state = ssiNormal);
  void Assign(TPersistent* source) override;
  void DefineProperties(TFiler* filer) override;
  virtual void ResetToDefaults();

  TcxStyleStateIndex State() const { return state_; }
  bool IsRootStyle() const { return !normalStyle_; }
  bool HasDirectAccess() const { return directAccess_; }
  TcxContainerStyle* OwningBaseStyle() { return normalStyle_ ? normalStyle_ : this; }
  const TcxContainerStyle* OwningBaseStyle() const { return normalStyle_ ? normalStyle_ : this; }
  TcxContainer* OwnerContainer() const { return container_; }

  // --- Values; setting one assigns it ---
  TColor BorderColor() const;
  void SetBorderColor(TColor value) { SetValue(borderColor_, value, csvBorderColor); }
  TcxContainerBorderStyle BorderStyle() const;
  void SetBorderStyle(TcxContainerBorderStyle value) {
    SetValue(borderStyle_, value, csvBorderStyle);
  }
  TColor Color() const { return GetColor(); }
  void SetColor(TColor value) { SetValue(color_, value, csvColor); }
  TcxBorders Edges() const;
  void SetEdges(TcxBorders value) { SetOfAllStates(&ThisClass::edges_, value, csvEdges); }
  TFont* Font() const { return OwningBaseStyle()->font_; }
  void SetFont(TFont* value);
  bool HotTrack() const;
  void SetHotTrack(bool value) { SetOfAllStates(&ThisClass::hotTrack_, value, csvHotTrack); }
  bool Shadow() const;
  void SetShadow(bool value) { SetOfAllStates(&ThisClass::shadow_, value, csvShadow); }
  TColor TextColor() const { return GetTextColor(); }
  void SetTextColor(TColor value) { SetValue(textColor_, value, csvTextColor); }
  TFontStyles TextStyle() const { return GetTextStyle(); }
  void SetTextStyle(TFontStyles value) { SetValue(textStyle_, value, csvTextStyle); }
  bool TransparentBorder() const;
  void SetTransparentBorder(bool value) {
    SetOfAllStates(&ThisClass::transparentBorder_, value, csvTransparentBorder);
  }

  TcxContainerStyleValues AssignedValues() const { return assignedValues_; }
  void SetAssignedValues(TcxContainerStyleValues value);
  // Here or in the style controller's style.
  virtual bool IsValueAssigned(TcxContainerStyleValue value) const;
  // The published names of the values.
  virtual std::span<const std::string_view> ValueNames() const;
  // Those that only the normal style stores.
  virtual TcxContainerStyleValues GetUnpublishedValues() const;

  // For the container, whose colour and font follow its parent's: neither assigns the value.
  void ForgetValue(TcxContainerStyleValue value) { assignedValues_.Exclude(value); }
  void TakeFont(TFont* value);

  TcxLookAndFeel* LookAndFeel() const { return OwningBaseStyle()->lookAndFeel_; }
  void SetLookAndFeel(TcxLookAndFeel* value) { LookAndFeel()->Assign(value); }

  // Nil stands for the one that the class falls back to. One that takes its values from this style
  // is refused.
  TcxStyleController* StyleController() const;
  void SetStyleController(TcxStyleController* value);
  TcxStyleController* EffectiveStyleController() const { return OwningBaseStyle()->controller_; }
  virtual TcxStyleController* GetFallbackStyleController() const { return nullptr; }

  // --- For painting ---
  // An assigned colour goes before the parent's.
  virtual TColor GetVisibleColor() const;
  // The font with the text's colour and style.
  TFont* GetPaintFont();
  virtual bool IsBorderDrawn() const { return IsRootStyle() || OwningBaseStyle()->IsBorderDrawn(); }

  // --- Changes ---
  TNotifyEvent OnChanged;
  virtual void MarkChanged();
  // Between them changes are collected and told once.
  void BeginUpdate() { ++updateCount_; }
  void EndUpdate();
  template <class F>
  void ChangeTogether(F change) {
    InOneUpdate(this, change);
  }
  // Unless the normal style has a font of its own.
  void RefreshFontFromController();
  virtual void ControllerChanged(TcxStyleController* controller);
  virtual void ControllerFreed(TcxStyleController* controller);

 protected:
  void Destroy() override;

  virtual TColor GetColor() const;
  virtual TColor GetTextColor() const;
  virtual TFontStyles GetTextStyle() const;

  virtual TColor GetDefaultBorderColor() const;
  virtual TcxContainerBorderStyle GetDefaultBorderStyle() const;
  virtual TColor GetDefaultColor() const;
  virtual TcxBorders GetDefaultEdges() const { return cxBordersAll; }
  virtual bool GetDefaultHotTrack() const { return true; }
  virtual bool GetDefaultShadow() const { return false; }
  virtual TColor GetDefaultTextColor() const;
  virtual TFontStyles GetDefaultTextStyle() const;
  virtual bool GetDefaultTransparentBorder() const { return true; }

  // The style that says what the value is: this one or a controller's for the same state; nil when
  // none does.
  const TcxContainerStyle* FindSource(TcxContainerStyleValue value) const;
  template <class Style, class T>
  T ValueOf(TcxContainerStyleValue value, T Style::*field, T (Style::*standard)() const) const {
    const auto* source = Cast<Style>(FindSource(value));
    return source ? source->*field : (static_cast<const Style*>(this)->*standard)();
  }
  template <class T>
  void SetValue(T& field, const T& value, TcxContainerStyleValue flag) {
    if (assignedValues_.Has(flag) && field == value) return;
    field = value;
    assignedValues_.Include(flag);
    MarkChanged();
  }
  template <class Style, class T>
  void SetOfAllStates(T Style::*field, const T& value, TcxContainerStyleValue flag) {
    auto* normal = static_cast<Style*>(OwningBaseStyle());
    normal->SetValue(normal->*field, value, flag);
  }
  // Assigned here, and its container publishes it.
  bool IsValueStored(TcxContainerStyleValue value) const;
  template <TcxContainerStyleValue Value>
  bool IsStored() const {
    return IsValueStored(Value);
  }

  virtual void StyleFontChanged(TObject* sender);

 private:
  std::uint32_t AssignedBits() const { return static_cast<std::uint32_t>(assignedValues_.Bits()); }
  void SetAssignedBits(std::uint32_t value) {
    SetAssignedValues(TcxContainerStyleValues::FromBits(value));
  }
  bool TakesParentColor() const;
  void TellPendingChange();
  void LookAndFeelHasChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) {
    MarkChanged();
  }

  TcxContainer* container_ = nullptr;
  TcxContainerStyle* normalStyle_ = nullptr;
  // Of the normal style. With direct access the font is somebody else's.
  TcxStyleController* controller_ = nullptr;
  TcxLookAndFeel* lookAndFeel_ = nullptr;
  TFont* font_ = nullptr;

  TFont* paintFont_ = nullptr;
  TColor borderColor_ = clBlack;
  TColor color_ = clBlack;
  TColor textColor_ = clBlack;
  TFontStyles textStyle_;
  TcxBorders edges_;
  TcxContainerStyleValues assignedValues_;
  int updateCount_ = 0;
  int takingFont_ = 0;  // from elsewhere: that does not assign it
  TcxContainerBorderStyle borderStyle_ = cbsNone;
  TcxStyleStateIndex state_ = ssiNormal;
  bool hotTrack_ = false;
  bool shadow_ = false;
  bool transparentBorder_ = false;
  bool directAccess_ = false;
  bool modified_ = false;
};
