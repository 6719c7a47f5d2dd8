#pragma once

#include <string>

#include "SideView.h"
#include "TabContent.h"
#include "TcxPCPainterParentInfo.h"
#include "TurnPixels.h"

class ThemedPart;

// Measures and draws the tabs of one control in one style. The control lays them out; it asks here
// for every size that depends on the look.
class TcxPCCustomPainter : public TObject {
  CLASS(TcxPCCustomPainter, TObject)
 public:
  void Create() override {}
  virtual void Create(TcxCustomTabControl* control);

  // --- Asked of the class, too ---
  virtual TcxPCStyleID GetStyleID() { return -1; }
  virtual std::string GetStyleName() { return {}; }
  // The look-and-feel is drawn in this style.
  virtual bool IsLookAndFeelStyle(const TcxLookAndFeel* lookAndFeel) { return false; }
  virtual bool IsDefaultForLookAndFeel(const TcxLookAndFeel* lookAndFeel) { return false; }
  virtual bool AllowRotate() { return true; }
  // Of several rows, the selected tab's comes next to the page.
  virtual bool MovesSelectedRowToPage() { return true; }
  virtual bool AllowMultiSelection() { return false; }
  // Tabs are pressed, and opened by the release.
  virtual bool IsButtonStyle() { return false; }

  // --- For the layout; margins and rectangles are level ---
  virtual void LayoutChanged() {}  // the row's height is known
  virtual int CalculateRowHeight();
  virtual int CalculateTabLength(TcxTab* tab, int textWidth);
  // Nil asks for that of any tab.
  virtual int GetTabMinWidth(const TcxTab* tab);
  int MeasureTabText(TcxTab* tab);
  // Between neighbours in a row, and between rows.
  struct Spacing {
    int tabs = 0;
    int rows = 0;
  };
  virtual Spacing GetTabsSpacing() { return {}; }
  virtual TcxPCTabsAreaInfo CalculateTabsArea(TcxPCNavigatorButtons buttons);
  // How far a tab is painted beyond its place, as on top of the page.
  virtual TRect GetTabAdjustment(int i) { return {}; }
  virtual bool IsPointInTab(int i, TPoint point) { return true; }
  TRect GetDisplayRect();

  virtual bool IsNativePainting() { return false; }
  virtual bool IsHotTrackVisible() { return IsNativePainting(); }
  virtual bool NeedsRedrawOnResize() { return IsNativePainting(); }
  virtual TColor GetTabTextColor(int i);

  // --- Navigator ---
  virtual TRect GetNavigatorButtonBounds(TcxPCNavigatorButton button) { return {}; }

  // --- Painting ---
  virtual void Paint() {}
  // The page with its frame, in the control's coordinates, also for the pages themselves.
  virtual void PaintPage(TcxCanvas* canvas);
  virtual void RepaintTab(int i);

 protected:
  const TcxPCPainterParentInfo& Info() const { return *info_; }

  // --- Sizes ---
  virtual TabPadding GetTabPadding(int i) { return {}; }
  virtual int GetTabMinHeight() { return 0; }
  virtual int GetTabContentHeight() { return 0; }
  virtual TRect GetTabsAreaInsets();  // to the page's frame
  virtual TRect GetDisplayRectInsets();
  virtual int GetFrameWidth() { return 0; }
  virtual bool HasFrame() { return Info().ShowFrame(); }
  TRect GetFrameRect();
  TSize ImageSize() const;  // with its border; none without images
  int MaxTextHeight();

  // --- Drawing ---
  virtual TColor GetTabColor(int i);
  virtual TColor GetPlainTabColor(int i) {
    return clBtnFace;
  }  // of one without a colour of its own
  virtual bool UsesPageColorForTab() { return false; }
  virtual TColor GetClientColor() { return Info().PageColor(GetDefaultClientColor()); }
  virtual TColor GetDefaultClientColor() { return Info().Color(); }
  ThemedPart ThemedTab(int i) const;
  virtual void FillClientArea(TcxCanvas* canvas);
  virtual void PaintFrame(TcxCanvas* canvas) {}
  virtual bool IsTabPressed(int i) { return i == Info().MainTab(); }
  // Image and caption. They may free anything on the way; False then.
  bool DrawTabContent(TcxTab* tab, int i);
  const TcxPCTabContentLayout& TabContentLayout() const { return contentLayout_; }
  SideView ViewOfTab(int i) const { return {Info().TabBounds(i), Info().SideOfTab(i)}; }
  // The same margins as the layout sees them.
  TRect Level(const TRect& margins) const;

  TcxRotation TextRotation() const;

 private:
  bool TextFacesPage(int i) const;
  TabContent ContentOf(TcxTab* tab, int i, int image);
  void DrawCaption(TcxCanvas* canvas, const TcxTab* tab, const TRect& rect, bool isCut);

  std::optional<TcxPCPainterParentInfo> info_;
  TcxPCTabContentLayout contentLayout_;
};
using TcxPCPainterClass = ClassRef<TcxPCCustomPainter>;
