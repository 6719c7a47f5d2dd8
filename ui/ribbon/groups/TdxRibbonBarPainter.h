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
  // Fields beside and below each other don't touch. Their rows are as high as others.
  TRect GetFieldMargins(Params params) override {
    return params.IsInMenu() ? Inherited::GetFieldMargins(params) : TRect{0, 1, 2, 1};
  }
  int AdjustEditLikeHeight(int height) override {
    return Inherited::AdjustEditLikeHeight(height) - 2;
  }

  // --- Measures of a group ---
  int GetGroupRowHeight(TFont* font);
  virtual int GetGroupCaptionHeight(TFont* font);
  virtual int GetGroupCaptionMinWidth(TdxRibbonGroupBarControl* control);

  // --- A collapsed group: a button with the group's picture in a frame ---
  virtual int GetCollapsedGroupWidth(TdxRibbonGroupBarControl* control);
  void DrawCollapsedGroup(TdxRibbonGroupBarControl* control, TcxCanvas* canvas);

 protected:
  TdxCustomRibbon* Ribbon() const { return ribbon_; }

 private:
  void DrawGroup(TdxRibbonGroupBarControl* group, HDC dc, const TRect& window);
  TRect GetCollapsedGroupTextRect(const TRect& rect) const;
  int GetCollapsedGroupFrameSize(int height) const;

  TdxCustomRibbon* ribbon_ = nullptr;
};
