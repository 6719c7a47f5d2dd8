#pragma once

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

  const std::string& Name() const { return record_.lfFaceName; }
  void SetName(const std::string& value) { Change(record_.lfFaceName, value); }
  // In points; -Height seen at the screen's resolution.
  int Size() const;
  void SetSize(int value);
  // In pixels: negative for the characters alone, positive for the whole row.
  int Height() const { return record_.lfHeight; }
  void SetHeight(int value) { Change(record_.lfHeight, value); }
  TColor Color() const { return color_; }
  void SetColor(TColor value);
  TFontStyles Style() const;
  void SetStyle(TFontStyles value);
  TFontCharset Charset() const { return record_.lfCharSet; }
  void SetCharset(TFontCharset value) { Change(record_.lfCharSet, value); }
  TFontPitch Pitch() const;
  void SetPitch(TFontPitch value);

  // Made when it is first asked for; the font owns it. All values follow a handle that is assigned.
  HFONT Handle();
  void SetHandle(HFONT value);

 private:
  static LOGFONT InitialRecord();

  LOGFONT record_ = InitialRecord();
  TColor color_ = clWindowText;
};
