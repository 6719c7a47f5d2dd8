#pragma once

#include "ObjectLink.h"
#include "TPersistent.h"

class TBitmap;
class TdxBarApplicationMenu;
class TdxBarScreenTip;
class TdxCustomRibbon;

// The large button at the left end of a ribbon, which opens the application's menu.
class TdxRibbonApplicationButton : public TPersistent {
  PUBLISHED_CLASS(TdxRibbonApplicationButton, TPersistent)
 public:
  void Create() override {}
  virtual void Create(TdxCustomRibbon* ribbon);
  void Assign(TPersistent* source) override;

  TBitmap* Glyph() const { return glyph_; }
  void SetGlyph(TBitmap* value);
  const std::string& KeyTip() const { return keyTip_; }
  void SetKeyTip(const std::string& value) { keyTip_ = value; }
  TdxBarApplicationMenu* Menu() const;
  void SetMenu(TdxBarApplicationMenu* value);
  TdxBarScreenTip* ScreenTip() const;
  void SetScreenTip(TdxBarScreenTip* value);
  bool StretchGlyph() const { return stretchGlyph_; }
  void SetStretchGlyph(bool value);
  bool Visible() const { return visible_; }
  void SetVisible(bool value);

 protected:
  void Destroy() override;

 private:
  void GlyphChanged(TObject* sender);

  TdxCustomRibbon* ribbon_ = nullptr;
  TBitmap* glyph_ = nullptr;
  ObjectLink<TObject> menu_;
  ObjectLink<TObject> screenTip_;
  std::string keyTip_;
  bool stretchGlyph_ = true;
  bool visible_ = true;
};
