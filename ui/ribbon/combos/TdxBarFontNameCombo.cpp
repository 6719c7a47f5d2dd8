#include "TdxBarFontNameCombo.h"

#include "BarDrawing.h"
#include "ComboGlyphs.h"
#include "DrawText.h"
#include "Fonts.h"
#include "Published.h"
#include "TBitmap.h"
#include "TFontDialog.h"
#include "TcxAlphaBitmap.h"
#include "Text.h"

std::span<const Published> TdxBarFontNameCombo::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(ShowEditor).Default(false)};
  return items;
}

void TdxBarFontNameCombo::Create(TComponent* owner) {
  Inherited::Create(owner);
  DropDownCount = 12;
  SetShowEditor(false);
  for (const std::string& name : FontFamilies()) Items()->Add(name);
  SetSorted(true);
  SetWidth(160);
}

TBitmap* TdxBarFontNameCombo::GetDefaultGlyph() {
  return ComboGlyph("DXBARFONTNAMECOMBO");
}

std::string TdxBarFontNameCombo::Completed(const std::string& typed) {
  const int index = typed.empty() ? -1 : FindItemByPrefix(typed);
  if (index < 0) return typed.empty() ? typed : Text();
  const std::string& name = Items()->Get(index);
  return AnsiSimilarText(name.substr(0, typed.size()), typed) ? name : Text();
}

void TdxBarFontNameCombo::ShowDialog() {
  const auto dialog = MakeOwned<TFontDialog>(nullptr);
  dialog->Font()->SetName(Text());
  if (dialog->Execute() && !IsDying()) SetText(dialog->Font()->Name());
}

namespace {
constexpr int kMarkIndent = 2;
}

int TdxBarFontNameCombo::MeasureItemWidth(int index) {
  return Inherited::MeasureItemWidth(index) + kMarkIndent +
         ComboGlyph("DXBARTRUETYPEFONT")->Width() + 1;
}

namespace {

// Its own colours are those of the selected row.
Owned<TcxAlphaBitmap> InOneColor(TBitmap* glyph, TColor color) {
  Owned<TcxAlphaBitmap> result = CloneAsAlphaBitmap(glyph);
  const auto rgb = static_cast<std::uint32_t>(ColorToRGB(color));
  result->ForPixels([rgb](std::uint32_t& pixel) {
    const std::uint32_t alpha = pixel >> 24;
    const auto part = [&](int shift) { return (rgb >> shift & 0xFF) * alpha / 255; };
    pixel = alpha << 24 | part(0) << 16 | part(8) << 8 | part(16);
  });
  return result;
}

}  // namespace

void TdxBarFontNameCombo::DrawItem(TcxCanvas* canvas, int index, const TRect& rect,
                                   TOwnerDrawState state) {
  if (OnDrawItem || index < 0) return Inherited::DrawItem(canvas, index, rect, state);
  canvas->FillRectWithColor(rect, clDefault);
  TBitmap* mark = ComboGlyph("DXBARTRUETYPEFONT");
  const Owned<TcxAlphaBitmap> selectedMark =
      state.Has(odSelected) ? InOneColor(mark, clHighlightText) : nullptr;
  if (selectedMark) mark = selectedMark.get();
  const TRect place = Bounds(rect.Left + kMarkIndent, (rect.Top + rect.Bottom - mark->Height()) / 2,
                             mark->Width(), mark->Height());
  DrawBarGlyph(
      nullptr,
      {.dc = canvas->CanvasHandle(), .glyph = place, .area = place, .image = {mark, nullptr, -1}});
  TRect text = rect;
  text.Left = place.Right + 2;
  DrawText(canvas->CanvasHandle(), Items()->Get(index), text,
           DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
  if (state.Has(odFocused)) canvas->Canvas()->DrawFocusRect(rect);
}
