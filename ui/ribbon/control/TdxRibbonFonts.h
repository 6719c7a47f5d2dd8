#pragma once

#include <array>

#include "EnumNames.h"
#include "Set.h"
#include "TColor.h"
#include "TPersistent.h"

class TFont;
class TdxCustomRibbon;

NAMED_ENUM(TdxRibbonAssignedFont, afTabHeader, afGroup, afGroupHeader)
using TdxRibbonAssignedFonts = Set<TdxRibbonAssignedFont>;

// The fonts of a ribbon. Those that nobody has set follow the ribbon and its bars; their colours
// are the skin's.
class TdxRibbonFonts : public TPersistent {
  PUBLISHED_CLASS(TdxRibbonFonts, TPersistent)
 public:
  void Create() override {}
  virtual void Create(TdxCustomRibbon* ribbon);
  void Assign(TPersistent* source) override;
  // The settings that they follow are others.
  void Derive();

  TdxRibbonAssignedFonts AssignedFonts() const { return assigned_; }
  void SetAssignedFonts(TdxRibbonAssignedFonts value);
  TColor DocumentNameColor() const { return documentNameColor_; }
  void SetDocumentNameColor(TColor value);
  TFont* TabHeader() const { return fonts_[afTabHeader]; }
  void SetTabHeader(TFont* value);
  TFont* Group() const { return fonts_[afGroup]; }
  void SetGroup(TFont* value);
  TFont* GroupHeader() const { return fonts_[afGroupHeader]; }
  void SetGroupHeader(TFont* value);

  // Each answers the same object: valid until the next call.
  virtual TFont* GetContextFont();
  virtual TFont* GetFormCaptionFont(bool isActive);
  virtual TFont* GetGroupFont();
  virtual TFont* GetGroupHeaderFont();
  TFont* GetTabHeaderFont(int state, bool isContextual);

 protected:
  void Destroy() override;

 private:
  template <TdxRibbonAssignedFont Font>
  bool IsAssigned() const {
    return assigned_.Has(Font);
  }
  void FontChanged(TObject* sender);
  TFont* Prepare(TFont* font, int colorKey, int state = 0);

  TdxCustomRibbon* ribbon_ = nullptr;
  std::array<TFont*, 3> fonts_{};
  TFont* captionFont_ = nullptr;
  TFont* workFont_ = nullptr;
  TdxRibbonAssignedFonts assigned_;
  TColor documentNameColor_ = clDefault;
  bool isDeriving_ = false;
};
