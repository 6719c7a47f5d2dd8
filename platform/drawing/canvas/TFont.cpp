#include "TFont.h"

#include "CharsetNames.h"
#include "DeviceContexts.h"
#include "Identifier.h"
#include "Numbers.h"
#include "Published.h"
#include "Store.h"

namespace {

constexpr struct {
  std::string_view name;
  int value;
} kCharsets[] = {
    {"ANSI_CHARSET", ANSI_CHARSET}, {"DEFAULT_CHARSET", DEFAULT_CHARSET}, {"SYMBOL_CHARSET", 2},
    {"GREEK_CHARSET", 161},         {"TURKISH_CHARSET", TURKISH_CHARSET}, {"RUSSIAN_CHARSET", 204},
    {"EASTEUROPE_CHARSET", 238},
};

constexpr int kPointsPerInch = 72;

}  // namespace

constexpr Identifiers kCharsetNames{[](std::int64_t value, std::string& name) {
                                      for (const auto& charset : kCharsets)
                                        if (charset.value == value) {
                                          name = charset.name;
                                          return true;
                                        }
                                      return false;
                                    },
                                    [](std::string_view name, std::int64_t& value) {
                                      for (const auto& charset : kCharsets)
                                        if (SameIdentifier(charset.name, name)) {
                                          value = charset.value;
                                          return true;
                                        }
                                      return false;
                                    }};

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

LOGFONT TFont::InitialRecord() {
  LOGFONT record;
  record.lfFaceName = "Tahoma";
  record.lfHeight = -11;
  return record;
}

void TFont::Assign(TPersistent* source) {
  const auto* font = Cast<TFont>(source);
  if (!font) return Inherited::Assign(source);
  if (record_ == font->record_ && color_ == font->color_) return;
  if (record_ != font->record_) DropHandle();
  record_ = font->record_;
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
  TFontStyles style;
  style.Put(fsBold, record_.lfWeight >= FW_BOLD);
  style.Put(fsItalic, record_.lfItalic);
  style.Put(fsUnderline, record_.lfUnderline);
  style.Put(fsStrikeOut, record_.lfStrikeOut);
  return style;
}

void TFont::SetStyle(TFontStyles value) {
  if (value == Style()) return;
  record_.lfWeight = value.Has(fsBold) ? FW_BOLD : FW_NORMAL;
  record_.lfItalic = value.Has(fsItalic);
  record_.lfUnderline = value.Has(fsUnderline);
  record_.lfStrikeOut = value.Has(fsStrikeOut);
  DropHandle();
  Changed();
}

TFontPitch TFont::Pitch() const {
  const int pitch = record_.lfPitchAndFamily & 3;
  return pitch == 2 ? fpVariable : pitch == 1 ? fpFixed : fpDefault;
}

void TFont::SetPitch(TFontPitch value) {
  const int pitch = value == fpVariable ? 2 : value == fpFixed ? 1 : 0;
  Change(record_.lfPitchAndFamily,
         static_cast<std::uint8_t>((record_.lfPitchAndFamily & ~3) | pitch));
}

HFONT TFont::Handle() {
  if (!handle_) handle_ = CreateFontIndirect(record_);
  return HFONT(handle_.Value());
}

void TFont::SetHandle(HFONT value) {
  LOGFONT record;
  if (HGDIOBJ(value) == handle_ || !GetObject(value, record)) return;
  DropHandle();
  handle_ = value;
  record_ = record;
  Changed();
}
