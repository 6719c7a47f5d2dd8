#pragma once

#include "TdxBarSkinnedPainter.h"

class TdxCustomRibbon;
class TdxRibbonGroupBarControl;

// Draws the groups of a ribbon, and its menus.
class TdxRibbonBarPainter : public TdxBarSkinnedPainter {
  CLASS(TdxRibbonBarPainter, TdxBarSkinnedPainter)
 public:
  using TdxBarSkinnedPainter::Create;
  void Create(TObject* ribbon) override;

  void DrawBarNonClientArea(TdxBarControl* control, HDC dc) override;
  void DrawBarControlBackground(TdxBarControl* control, HDC dc) override;
  int GetToolbarSeparatorSize() override;

  // --- Measures of a group ---
  int GetGroupRowHeight(TFont* font);
  virtual int GetGroupCaptionHeight(TFont* font);
  virtual int GetGroupCaptionMinWidth(TdxRibbonGroupBarControl* control);
  virtual int GetCollapsedGroupWidth(TdxRibbonGroupBarControl* control);

 protected:
  TdxCustomRibbon* Ribbon() const { return ribbon_; }

 private:
  TdxCustomRibbon* ribbon_ = nullptr;
};
