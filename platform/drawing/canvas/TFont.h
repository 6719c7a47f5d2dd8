#pragma once

#include <memory>

#include "EnumNames.h"
#include "Fonts.h"
#include "Set.h"
#include "TColor.h"
#include "TGraphicsObject.h"

NAMED_ENUM(TFontStyle, fsBold, fsItalic, fsUnderline, fsStrikeOut)
using TFontStyles = Set<TFontStyle>;
NAMED_ENUM(TFontPitch, fpDefault, fpVariable, fpFixed)
using TFontCharset = std::uint8_t;

class TFont : public TGraphicsObject {
  PUBLISHED_CLASS(TFont, TGraphicsObject)
 public:
  void Assign(TPersistent* source) override;

  const std::string& Name() const { return values_->record.lfFaceName; }
  void SetName(const std::string& value) { Change(&LOGFONT::lfFaceName, value); }
  // In points; -Height seen at the screen's resolution.
  int Size() const;
  void SetSize(int value);
  // In pixels: negative for the characters alone, positive for the whole row.
  int Height() const { return values_->record.lfHeight; }
  void SetHeight(int value) { Change(&LOGFONT::lfHeight, value); }
  TColor Color() const { return color_; }
  void SetColor(TColor value);
  TFontStyles Style() const;
  void SetStyle(TFontStyles value);
  TFontCharset Charset() const { return values_->record.lfCharSet; }
  void SetCharset(TFontCharset value) { Change(&LOGFONT::lfCharSet, value); }
  TFontPitch Pitch() const;
  void SetPitch(TFontPitch value);

  // Made when it is first asked for; the font owns it. All values follow a handle that is assigned.
  HFONT Handle();
  void SetHandle(HFONT value);

 private:
  // All but the colour. Fonts that were assigned from each other share them until one is changed.
  struct Values {
    explicit Values(LOGFONT values) : record(std::move(values)) {}
    ~Values() { DeleteObject(handle); }
    const LOGFONT record;
    HFONT handle;
  };
  using SharedValues = std::shared_ptr<Values>;
  static const SharedValues& InitialValues();
  void Take(LOGFONT record);
  template <class T, class V>
  void Change(T LOGFONT::*field, const V& value) {
    if (values_->record.*field == value) return;
    LOGFONT record = values_->record;
    record.*field = value;
    Take(std::move(record));
  }

  SharedValues values_ = InitialValues();
  TColor color_ = clWindowText;
};
