#pragma once

#include <optional>

#include "ResourceStrings.h"
#include "TdxBarComboControl.h"

// Chooses a colour: one of the usual sixteen, an automatic one before them, or any by a dialog.
class TdxBarColorCombo : public TdxBarCustomCombo, public virtual IResourceStringsListener {
  PUBLISHED_CLASS(TdxBarColorCombo, TdxBarCustomCombo)
 public:
  void Create(TComponent* owner) override;

  TColor Color() const { return color_; }
  void SetColor(TColor value);
  bool ShowAutoColor() const { return showAutoColor_; }
  void SetShowAutoColor(bool value);
  TColor AutoColor() const { return autoColor_; }
  void SetAutoColor(TColor value);
  std::string AutoColorText() const;
  void SetAutoColorText(const std::string& value);
  // What the field says of a colour that is not in the list.
  std::string CustomColorText() const;
  void SetCustomColorText(const std::string& value);
  // A button beside the field opens the dialog.
  bool ShowCustomColorButton() const { return showCustomColorButton_; }
  void SetShowCustomColorButton(bool value);

  // Of an entry; of none, the present one.
  TColor ColorOfIndex(int index) const;
  int ColorIndexOf(TColor color) const;
  // As a click does it, from another colour than the present one.
  void ClickWithColor(TColor color);

  void TranslationChanged() override;
  TBitmap* GetDefaultGlyph() override;
  void ShowDialog() override;
  void Change() override;
  void DrawItem(TcxCanvas* canvas, int index, const TRect& rect, TOwnerDrawState state) override;
  int MeasureItemHeight(int index) override;
  int MeasureItemWidth(int index) override;

 protected:
  void Destroy() override;

 private:
  bool HasOwnAutoColorText() { return autoColorText_.has_value(); }
  bool HasOwnCustomColorText() { return customColorText_.has_value(); }
  bool HasOwnDropDownCount() { return DropDownCount != ColorCount(); }
  int ColorCount() const;
  void FillColorNames();
  void SelectColor();

  std::optional<std::string> autoColorText_;
  std::optional<std::string> customColorText_;
  std::optional<TColor> dialogColor_;
  TColor color_ = clBlack;
  TColor autoColor_ = clWindowText;
  bool showAutoColor_ = false;
  bool showCustomColorButton_ = false;
  bool isSettingColor_ = false;  // the list follows the colour
  bool isTranslating_ = false;
};

class TdxBarColorComboControl : public TdxBarComboControl {
  CLASS(TdxBarColorComboControl, TdxBarComboControl)
 public:
  void CalcDrawParams(bool full = true) override;
  void CalcParts() override;
  int GetPartCount() override { return Inherited::GetPartCount() + 1; }
  bool IsSelected() override { return Inherited::IsSelected() || IsPressed(); }

 protected:
  void CalcDrawingParts(TRect& frame) override;
  void DrawEdit() override;
  void InPlaceWindowProc(TMessage& message) override;

 private:
  TdxBarColorCombo* ColorCombo() const { return static_cast<TdxBarColorCombo*>(Item()); }
  void ClickCustomButton();
};
