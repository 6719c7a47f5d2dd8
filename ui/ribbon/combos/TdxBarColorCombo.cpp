#include "TdxBarColorCombo.h"

#include <algorithm>

#include "BarDrawing.h"
#include "BarStrings.h"
#include "ComboGlyphs.h"
#include "DrawText.h"
#include "Guards.h"
#include "Input.h"
#include "MessageLoop.h"
#include "Published.h"
#include "Store.h"
#include "TColorDialog.h"
#include "TCustomdxBarControl.h"
#include "TdxBarItemLink.h"
#include "TdxBarPainter.h"

namespace {

struct NamedColor {
  const ResString& name;
  TColor color;
};
const NamedColor kColors[] = {
    {dxSBAR_COLOR_STR_0, 0x000000},  {dxSBAR_COLOR_STR_1, 0x000080},
    {dxSBAR_COLOR_STR_2, 0x008000},  {dxSBAR_COLOR_STR_3, 0x008080},
    {dxSBAR_COLOR_STR_4, 0x800000},  {dxSBAR_COLOR_STR_5, 0x800080},
    {dxSBAR_COLOR_STR_6, 0x808000},  {dxSBAR_COLOR_STR_7, 0x808080},
    {dxSBAR_COLOR_STR_8, 0xC0C0C0},  {dxSBAR_COLOR_STR_9, 0x0000FF},
    {dxSBAR_COLOR_STR_10, 0x00FF00}, {dxSBAR_COLOR_STR_11, 0x00FFFF},
    {dxSBAR_COLOR_STR_12, 0xFF0000}, {dxSBAR_COLOR_STR_13, 0xFF00FF},
    {dxSBAR_COLOR_STR_14, 0xFFFF00}, {dxSBAR_COLOR_STR_15, 0xFFFFFF},
};
constexpr int kBoxWidth = 30;

}  // namespace

std::span<const Published> TdxBarColorCombo::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AutoColor).Names(kColorNames).Default(clWindowText),
      PROPERTY(AutoColorText).Stored<&TdxBarColorCombo::HasOwnAutoColorText>(),
      PROPERTY(Color).Names(kColorNames).NoDefault(),
      PROPERTY(CustomColorText).Stored<&TdxBarColorCombo::HasOwnCustomColorText>(),
      MEMBER(DropDownCount).Stored<&TdxBarColorCombo::HasOwnDropDownCount>(),
      PROPERTY(ShowAutoColor).Default(false),
      PROPERTY(ShowCustomColorButton).Default(false),
      PROPERTY(ShowEditor).Default(false),
      PROPERTY(Text).NotStored(),
  };
  return items;
}

void TdxBarColorCombo::Create(TComponent* owner) {
  Inherited::Create(owner);
  DropDownCount = ColorCount();
  SetShowEditor(false);
  FillColorNames();
  SetItemIndex(0);
  ResourceStringsRepositoryInstance()->AddListener(this);
}

void TdxBarColorCombo::Destroy() {
  if (auto* strings = ResourceStringsRepositoryInstance()) strings->RemoveListener(this);
}

TBitmap* TdxBarColorCombo::GetDefaultGlyph() {
  return ComboGlyph("DXBARCOLORCOMBO");
}

// --- Colours and their names ---

int TdxBarColorCombo::ColorCount() const {
  return static_cast<int>(std::size(kColors)) + showAutoColor_;
}

TColor TdxBarColorCombo::ColorOfIndex(int index) const {
  if (index < 0 || index >= ColorCount()) return color_;
  if (showAutoColor_ && index == 0) return autoColor_;
  return kColors[index - showAutoColor_].color;
}

int TdxBarColorCombo::ColorIndexOf(TColor color) const {
  if (showAutoColor_ && color == autoColor_) return 0;
  const auto* found = std::ranges::find(kColors, ColorToRGB(color),
                                        [](const NamedColor& known) { return known.color; });
  return found == std::end(kColors) ? -1 : static_cast<int>(found - kColors) + showAutoColor_;
}

void TdxBarColorCombo::FillColorNames() {
  Items()->BeginUpdate();
  Items()->Clear();
  if (showAutoColor_) Items()->Add(AutoColorText());
  for (const NamedColor& known : kColors) Items()->Add(ResourceStringText(known.name));
  Items()->EndUpdate();
}

void TdxBarColorCombo::TranslationChanged() {
  const ScopedValue translating(isTranslating_, true);
  const ScopedValue setting(isSettingColor_, true);
  const int index = ItemIndex();
  FillColorNames();
  SetItemIndex(index);
}

std::string TdxBarColorCombo::AutoColorText() const {
  return autoColorText_.value_or(ResourceStringText(dxSBAR_COLORAUTOTEXT));
}
std::string TdxBarColorCombo::CustomColorText() const {
  return customColorText_.value_or(ResourceStringText(dxSBAR_COLORCUSTOMTEXT));
}

void TdxBarColorCombo::SetAutoColorText(const std::string& value) {
  if (value == AutoColorText()) return;
  autoColorText_ = value;
  if (value == ResourceStringText(dxSBAR_COLORAUTOTEXT)) autoColorText_.reset();
  if (showAutoColor_) TranslationChanged();
}
void TdxBarColorCombo::SetCustomColorText(const std::string& value) {
  if (value == CustomColorText()) return;
  customColorText_ = value;
  if (value == ResourceStringText(dxSBAR_COLORCUSTOMTEXT)) customColorText_.reset();
  RepaintLinks();
}

// --- The colour ---

void TdxBarColorCombo::SetColor(TColor value) {
  if (Store(color_, value)) SelectColor();
}

void TdxBarColorCombo::SelectColor() {
  const ScopedValue setting(isSettingColor_, true);
  const int index = ColorIndexOf(color_);
  if (index != ItemIndex()) return SetItemIndex(index);
  // One that isn't in the list after another.
  RepaintLinks();
  Change();
}

void TdxBarColorCombo::Change() {
  if (!isSettingColor_) color_ = ColorOfIndex(ItemIndex());
  if (!isTranslating_) Inherited::Change();
}

void TdxBarColorCombo::SetAutoColor(TColor value) {
  if (Store(autoColor_, value) && showAutoColor_) SelectColor();
}

void TdxBarColorCombo::SetShowAutoColor(bool value) {
  if (value == showAutoColor_) return;
  const bool showsAll = DropDownCount == ColorCount();
  showAutoColor_ = value;
  if (showsAll) DropDownCount = ColorCount();
  const ScopedValue setting(isSettingColor_, true);
  const ScopedValue translating(isTranslating_, true);
  FillColorNames();
  SetItemIndex(ColorIndexOf(color_));
}

void TdxBarColorCombo::SetShowCustomColorButton(bool value) {
  if (Store(showCustomColorButton_, value)) UpdateLinkControls();
}

// --- The dialog ---

void TdxBarColorCombo::ClickWithColor(TColor color) {
  const ScopedValue shown(dialogColor_, color);
  Click();
}

void TdxBarColorCombo::ShowDialog() {
  const auto dialog = MakeOwned<TColorDialog>(nullptr);
  dialog->SetColor(dialogColor_.value_or(color_));
  if (dialog->Execute() && !IsDying()) SetColor(dialog->Color());
}

// --- Entries: a box in the colour, then its name ---

int TdxBarColorCombo::MeasureItemHeight(int index) {
  const int height = Inherited::MeasureItemHeight(index);
  return OnMeasureItem ? height : height + 4;
}
int TdxBarColorCombo::MeasureItemWidth(int index) {
  return Inherited::MeasureItemWidth(index) + kBoxWidth;
}

void TdxBarColorCombo::DrawItem(TcxCanvas* canvas, int index, const TRect& rect,
                                TOwnerDrawState state) {
  if (OnDrawItem) return Inherited::DrawItem(canvas, index, rect, state);
  canvas->FillRectWithColor(rect, clDefault);
  TRect text = rect;
  const TColor color = ColorOfIndex(index);
  if (color != clNone && color != clDefault) {
    TRect box{rect.Left, rect.Top, rect.Left + kBoxWidth, rect.Bottom};
    InflateRect(box, -2, -2);
    FillRectInColor(canvas->CanvasHandle(), box, color);
    FrameRectInColor(canvas->CanvasHandle(), box, clBtnShadow);
    text.Left += kBoxWidth;
  }
  ++text.Left;
  DrawText(canvas->CanvasHandle(), index < 0 ? CustomColorText() : Items()->Get(index), text,
           DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
  if (state.Has(odFocused)) canvas->Canvas()->DrawFocusRect(rect);
}

// --- On a bar ---

void TdxBarColorComboControl::CalcDrawParams(bool full) {
  Inherited::CalcDrawParams(full);
  EditParams().HasCustomButton = ColorCombo()->ShowCustomColorButton();
  if (full) EditParams().Pressed = IsPressed();
}

void TdxBarColorComboControl::CalcParts() {
  Inherited::CalcParts();
  GetPainter()->CalcColorComboControlLayout(EditParams());
}

void TdxBarColorComboControl::CalcDrawingParts(TRect& frame) {
  Inherited::CalcDrawingParts(frame);
  if (GetPainter()->JoinsCustomButton())
    frame = GetPainter()->CalcColorComboEditRect(EditParams(), frame);
  else if (GetPainter()->HasCustomButton(EditParams()))
    frame.Right = Part(epSecondButton).Left - GetPainter()->GetCustomButtonOffsets().Left;
}

void TdxBarColorComboControl::DrawEdit() {
  Inherited::DrawEdit();
  if (!GetPainter()->HasCustomButton(EditParams())) return;
  const TRect button = Part(epSecondButton);
  GetPainter()->FillCustomButtonBackground(EditParams(), button);
  GetPainter()->DrawCustomButton(
      EditParams(), button,
      {.hot = DrawParams().DrawSelected, .pressed = IsPressed(), .enabled = DrawParams().Enabled});
}

void TdxBarColorComboControl::InPlaceWindowProc(TMessage& message) {
  const bool isPress = (message.Msg == WM_LBUTTONDOWN || message.Msg == WM_LBUTTONDBLCLK) &&
                       HotPart() == epSecondButton;
  const bool isKey = message.Msg == WM_KEYDOWN && message.WParam == VK_RETURN &&
                     KeyboardShiftState() == TShiftState{ssCtrl};
  isPress || isKey ? ClickCustomButton() : Inherited::InPlaceWindowProc(message);
}

void TdxBarColorComboControl::ClickCustomButton() {
  const Alive alive(this);
  const ObjectLink item(ColorCombo());
  const TColor color = ColorCombo()->ColorOfIndex(LocalItemIndex());
  const bool staysShown = !Parent()->IsPopupControl();
  CloseForChoice();
  if (alive && staysShown) SetPressed(true);
  if (item) item->ClickWithColor(color);
  if (alive && staysShown) SetPressed(false);
}
