#pragma once

#include "TcxPCStandardPainter.h"

// Tabs that look like buttons.
class TcxPCButtonedPainter : public TcxPCStandardPainter {
  CLASS(TcxPCButtonedPainter, TcxPCStandardPainter)
 protected:
  TabPadding GetTabPadding(int i) override;
  TRect GetTabsAreaInsets() override;
  TRect GetEmbeddedInsets() override { return Info().IsEmbedded() ? TRect{2, 2, 2, 0} : TRect(); }
  int GetNavigatorEdgeOffset() override { return Info().IsEmbedded() ? 2 : 0; }
  int GetNavigatorEndOffset() override { return Info().IsEmbedded() ? 2 : 0; }
  TColor GetPlainTabColor(int i) override;
  bool IsTabPressed(int i) override;
};

class TcxPCButtonsPainter : public TcxPCButtonedPainter {
  CLASS(TcxPCButtonsPainter, TcxPCButtonedPainter)
 public:
  TcxPCStyleID GetStyleID() override { return pcsButtons; }
  std::string GetStyleName() override { return "Buttons"; }
  TTabStyle GetStandardStyle() override { return tsButtons; }

 protected:
  bool IsTabPressed(int i) override {
    return i == Info().FocusedTab() || Inherited::IsTabPressed(i);
  }
  void DrawTab(int i) override;
};

class TcxPCFlatButtonsPainter : public TcxPCButtonedPainter {
  CLASS(TcxPCFlatButtonsPainter, TcxPCButtonedPainter)
 public:
  TcxPCStyleID GetStyleID() override { return pcsFlatButtons; }
  std::string GetStyleName() override { return "FlatButtons"; }
  TTabStyle GetStandardStyle() override { return tsFlatButtons; }

 protected:
  void PaintTabs() override;
  void DrawTab(int i) override;

 private:
  void DrawSeparators();
  void DrawSeparator(const TRect& a, const TRect& b);
};
