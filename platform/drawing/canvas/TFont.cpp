#include "TFont.h"

#include "CharsetNames.h"
#include "DeviceContexts.h"
#include "Numbers.h"
#include "Published.h"
#include "Store.h"

namespace {

constexpr NamedNumber kCharsets[] = {
    {"ANSI_CHARSET", ANSI_CHARSET}, {"DEFAULT_CHARSET", DEFAULT_CHARSET}, {"SYMBOL_CHARSET", 2},
    {"GREEK_CHARSET", 161},         {"TURKISH_CHARSET", TURKISH_CHARSET}, {"RUSSIAN_CHARSET", 204},
    {"EASTEUROPE_CHARSET", 238},
};

constexpr int kPointsPerInch = 72;

}  // namespace

constexpr Identifiers kCharsetNames{kCharsets};

std::span<const Published> TFont::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Charset).Names(kCharsetNames).NoDefault(),
      PROPERTY(Color).Names(kColorNames).NoDefault(),
      PROPERTY(Height).NoDefault(),
      PROPERTY(Name).NoDefault(),
      PROPERTY(Pitch).Default(fpDefault),
      PROPERTY(Size).NotStored(),
      PROPERTY(Style).NoDefault(),
  };
  return items;
}

const TFont::SharedValues& TFont::InitialValues() {
  static const auto* const initial = [] {
    LOGFONT record;
    record.lfFaceName = "Tahoma";
    record.lfHeight = -11;
    return new SharedValues(std::make_shared<Values>(record));
  }();
  return *initial;
}

void TFont::Take(LOGFONT record) {
  values_ = std::make_shared<Values>(std::move(record));
  Changed();
}

void TFont::Assign(TPersistent* source) {
  const auto* font = Cast<TFont>(source);
  if (!font) return Inherited::Assign(source);
  const bool sameValues = values_ == font->values_ || values_->record == font->values_->record;
  if (sameValues && color_ == font->color_) return;
  // The handle stays with the values.
  if (!sameValues) values_ = font->values_;
  color_ = font->color_;
  Changed();
}

int TFont::Size() const {
  return -MulDiv(Height(), kPointsPerInch, kPixelsPerInch);
}

void TFont::SetSize(int value) {
  SetHeight(-MulDiv(value, kPixelsPerInch, kPointsPerInch));
}

void TFont::SetColor(TColor value) {
  if (Store(color_, value)) Changed();
}

TFontStyles TFont::Style() const {
  const LOGFONT& record = values_->record;
  TFontStyles style;
  style.Put(fsBold, record.lfWeight >= FW_BOLD);
  style.Put(fsItalic, record.lfItalic);
  style.Put(fsUnderline, record.lfUnderline);
  style.Put(fsStrikeOut, record.lfStrikeOut);
  return style;
}

void TFont::SetStyle(TFontStyles value) {
  if (value == Style()) return;
  LOGFONT record = values_->record;
  record.lfWeight = value.Has(fsBold) ? FW_BOLD : FW_NORMAL;
  record.lfItalic = value.Has(fsItalic);
  record.lfUnderline = value.Has(fsUnderline);
  record.lfStrikeOut = value.Has(fsStrikeOut);
  Take(std::move(record));
}

TFontPitch TFont::Pitch() const {
  const int pitch = values_->record.lfPitchAndFamily & 3;
  return pitch == 2 ? fpVariable : pitch == 1 ? fpFixed : fpDefault;
}

void TFont::SetPitch(TFontPitch value) {
  const int pitch = value == fpVariable ? 2 : value == fpFixed ? 1 : 0;
  Change(&LOGFONT::lfPitchAndFamily,
         static_cast<std::uint8_t>((values_->record.lfPitchAndFamily & ~3) | pitch));
}

HFONT TFont::Handle() {
  if (!values_->handle) values_->handle = CreateFontIndirect(values_->record);
  return values_->handle;
}

void TFont::SetHandle(HFONT value) {
  LOGFONT record;
  if (value == values_->handle || !GetObject(value, record)) return;
  auto values = std::make_shared<Values>(std::move(record));
  values->handle = value;
  values_ = std::move(values);
  Changed();
}
