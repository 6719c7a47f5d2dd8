#pragma once

#include "BarControlAccessibility.h"
#include "TdxBarButtonLikeControl.h"
#include "TdxBarSubMenuControl.h"

class TdxBarCustomApplicationMenu;

// The window of an application menu. Pane and buttons are links of their own, whose controls lie in
// the same window; keys walk all three.
class TdxBarApplicationMenuControl : public TdxBarSubMenuControl {
  CLASS(TdxBarApplicationMenuControl, TdxBarSubMenuControl)
 public:
  TdxBarItemLinks* ExtraPaneLinks() const { return paneLinks_; }
  TdxBarItemLinks* ButtonLinks() const { return buttonLinks_; }
  const TRect& ExtraPaneRect() const { return paneRect_; }

  void SetItemLinks(TdxBarItemLinks* value) override;
  void DoPopup() override;
  TdxBarOptions GetOptions() override;
  TSize GetClientSize() override;
  TRect CalcItemsRectOffset() override;
  void InitItemsRect() override;
  void PlaceItems() override;
  bool GetChildMenuArea(TRect& area) override;
  void MakeControlVisible(TdxBarItemControl* control) override;
  bool TakesClickFor(TdxBarItemControl* control) override;
  TdxBarPaintType GetPaintTypeOf(TdxBarItemControl* control) override;
  void DrawMenuBorder(HDC dc) override;
  void PaintContent() override;
  void DrawBackground(HDC dc, const TRect& rect, HBRUSH brush, TColor color = clNone) override;
  TdxBarItemLink* FindLinkByAccel(int key, TShiftState shift, TdxBarItemLink* start,
                                  bool& isAmbiguous) override;
  // Where an arrow, Home or End leads to.
  TdxBarItemLink* FindNeighbour(int key);
  ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass() override;

 protected:
  void FreeParts() override;
  void CreateItemControls() override;
  void DestroyItemControls() override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  ClassRef<TCustomdxBarControlViewInfo> ViewInfoClass() override;

 private:
  TdxBarCustomApplicationMenu* Menu();
  void FillLinks();
  int CalcPaneHeight();
  void PlacePaneItems();
  void PlaceButtons();
  // Those that keys reach, part by part.
  std::vector<TdxBarItemLink*> SelectableLinks() const;

  TdxBarItemLinks* paneLinks_ = nullptr;
  TdxBarItemLinks* buttonLinks_ = nullptr;
  TRect paneRect_;
  TRect buttonsRect_;
  int paneWidth_ = 0;
};

class TdxBarApplicationMenuControlAccessibilityHelper
    : public TdxBarSubMenuControlAccessibilityHelper {
  CLASS(TdxBarApplicationMenuControlAccessibilityHelper, TdxBarSubMenuControlAccessibilityHelper)
 public:
  bool ProcessNavigationKey(int key) override;
  void PlaceKeyTip(TdxBarItemControl* control, TdxBarKeyTipInfo& info) override;
};

class TdxBarApplicationMenuControlViewInfo : public TdxBarSubMenuControlViewInfo {
  CLASS(TdxBarApplicationMenuControlViewInfo, TdxBarSubMenuControlViewInfo)
 public:
  void Calculate() override;
};

// One of the buttons below.
class TdxBarApplicationMenuButtonControl : public TdxBarButtonLikeControl {
  CLASS(TdxBarApplicationMenuButtonControl, TdxBarButtonLikeControl)
 public:
  void CalcDrawParams(bool full = true) override;
  TdxBarViewStructure GetFullViewStructure() override;
  TdxBarPaintType GetPaintType() override { return ptHorizontal; }
  int GetBarWidth() override;
  void CaptionChanged() override { Repaint(); }
  void GlyphChanged() override { Repaint(); }
  void SizeChanged() override { Repaint(); }
  void WidthChanged() override { Repaint(); }

 protected:
  ClassRef<TdxBarItemControlDrawParams> DrawParamsClass() override {
    return TdxBarApplicationMenuButtonControlDrawParams::Class();
  }
  void DrawInterior(const TRect& rect, TdxBarPaintType type) override;
};
