#pragma once

#include <string>

#include "CopyPublished.h"
#include "EnumNames.h"
#include "Event.h"
#include "Set.h"
#include "TPersistent.h"

class TBitmap;
class TFont;
class TdxBarScreenTip;
class TdxBarScreenTipRepository;

NAMED_ENUM(TdxBarScreenTipBandType, stbHeader, stbDescription, stbFooter)
NAMED_ENUM(TdxBarScreenTipBandTextAlign, stbtaLeft, stbtaRight)
using TdxScreenTipRepositoryFonts = Set<TdxBarScreenTipBandType>;

// A text with a picture: one of the three parts of a screen tip.
class TdxBarCustomScreenTipBand : public TPersistent {
  SETTINGS_CLASS(TdxBarCustomScreenTipBand, TPersistent)
 public:
  void Create() override { Create(stbHeader); }
  virtual void Create(TdxBarScreenTipBandType type);

  TdxBarScreenTipBandType BandType() const { return type_; }
  TBitmap* Glyph() const { return glyph_; }
  void SetGlyph(TBitmap* value);
  const std::string& Text() const { return text_; }
  void SetText(const std::string& value);
  // At which side of the picture.
  TdxBarScreenTipBandTextAlign TextAlign() const { return textAlign_; }
  void SetTextAlign(TdxBarScreenTipBandTextAlign value);

  TFont* GetFont() const;
  // The painter may take a colour of its own.
  bool IsDefaultFontColor() const;
  // A header takes the hint when it has no text.
  bool HasContent(const std::string& hint) const;

  TNotifyEvent OnChange;

 protected:
  void FreeParts() override;
  // Has the fonts; nil while the band belongs to none.
  virtual TdxBarScreenTipRepository* Repository() const { return nullptr; }

 private:
  void Changed() { OnChange(this); }

  TBitmap* glyph_ = nullptr;
  std::string text_;
  TdxBarScreenTipBandType type_ = stbHeader;
  TdxBarScreenTipBandTextAlign textAlign_ = stbtaRight;
};

class TdxBarScreenTipBand : public TdxBarCustomScreenTipBand {
  CLASS(TdxBarScreenTipBand, TdxBarCustomScreenTipBand)
 public:
  using TdxBarCustomScreenTipBand::Create;
  virtual void Create(TdxBarScreenTip* tip, TdxBarScreenTipBandType type) {
    tip_ = tip;
    Create(type);
  }

 protected:
  TdxBarScreenTipRepository* Repository() const override;

 private:
  TdxBarScreenTip* tip_ = nullptr;
};

// The footer that all tips of a repository may share.
class TdxBarScreenTipFooterBand : public TdxBarCustomScreenTipBand {
  CLASS(TdxBarScreenTipFooterBand, TdxBarCustomScreenTipBand)
 public:
  using TdxBarCustomScreenTipBand::Create;
  virtual void Create(TdxBarScreenTipRepository* repository) {
    repository_ = repository;
    Create(stbFooter);
  }

 protected:
  TdxBarScreenTipRepository* Repository() const override { return repository_; }

 private:
  TdxBarScreenTipRepository* repository_ = nullptr;
};
