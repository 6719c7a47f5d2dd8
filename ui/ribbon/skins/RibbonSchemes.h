#pragma once

#include "TdxCustomRibbonSkin.h"

// The colour schemes of a ribbon.

class TdxBlueRibbonSkin : public TdxCustomRibbonSkin {
  CLASS(TdxBlueRibbonSkin, TdxCustomRibbonSkin)
 public:
  std::string GetSchemeName() const override { return "Blue"; }
  void DrawRibbonBottomEdge(HDC dc, const TRect& rect) override;
  TColor GetPartColor(int key, int state = ssNormal) const override;

 protected:
  std::string_view RibbonSheet() const override { return "RIBBONBLUE"; }
  std::string_view FormSheet() const override { return "FORMBLUE"; }
};

class TdxBlackRibbonSkin : public TdxCustomRibbonSkin {
  CLASS(TdxBlackRibbonSkin, TdxCustomRibbonSkin)
 public:
  std::string GetSchemeName() const override { return "Black"; }
  void DrawRibbonBottomEdge(HDC dc, const TRect& rect) override;
  TColor GetPartColor(int key, int state = ssNormal) const override;

 protected:
  std::string_view RibbonSheet() const override { return "RIBBONBLACK"; }
  std::string_view FormSheet() const override { return "FORMBLACK"; }
};

class TdxSilverRibbonSkin : public TdxBlackRibbonSkin {
  CLASS(TdxSilverRibbonSkin, TdxBlackRibbonSkin)
 public:
  std::string GetSchemeName() const override { return "Silver"; }
  void DrawRibbonBottomEdge(HDC dc, const TRect& rect) override;
  TColor GetPartColor(int key, int state = ssNormal) const override;

 protected:
  std::string_view RibbonSheet() const override { return "RIBBONSILVER"; }
  std::string_view FormSheet() const override { return "FORMSILVER"; }
};

void StartRibbonSkins();
void StopRibbonSkins();
