#pragma once

#include "LooksEnabled.h"
#include "TcxCustomTabControl.h"
#include "TcxLookAndFeel.h"

// What a painter knows of its control; it has no other way to it. Everything is read anew at each
// call.
class TcxPCPainterParentInfo {
 public:
  explicit TcxPCPainterParentInfo(TcxCustomTabControl* control) : control_(control) {}

  // --- Settings ---
  TcxCanvas* Canvas() const { return control_->Canvas(); }
  TFont* Font() const { return control_->Font(); }
  TColor Color() const { return control_->Color(); }
  int Width() const { return control_->Width(); }
  int Height() const { return control_->Height(); }
  bool IsEmbedded() const { return control_->IsEmbedded(); }
  bool IsEnabled() const { return LooksEnabled(control_); }
  bool IsFocused() const { return control_->Focused(); }
  bool HideTabs() const { return control_->HideTabs(); }
  int ImageBorder() const { return control_->ImageBorder(); }
  bool MultiLine() const { return control_->MultiLine(); }
  TcxPCOptions Options() const { return control_->Options(); }
  bool RaggedRight() const { return control_->RaggedRight(); }
  bool Rotate() const { return control_->Rotate(); }
  bool ShowFrame() const { return control_->ShowFrame(); }
  int TabHeight() const { return control_->TabHeight(); }
  int TabWidth() const { return control_->TabWidth(); }
  TcxTabPosition TabPosition() const { return control_->TabPosition(); }
  const TcxTabSlants* TabSlants() const { return control_->TabSlants(); }
  bool IsOwnerDraw() const { return control_->OwnerDraw() && control_->OnDrawTab; }
  TcxLookAndFeel* LookAndFeel() const { return control_->LookAndFeel(); }
  bool ParentBackground() const { return control_->ParentBackground(); }
  // Captions form a column of this width.
  bool HasCaptionColumn() const {
    return Rotate() && TabWidth() <= 0 && control_->MaxRotatedTabWidth() <= 0;
  }
  int RotatedTextWidth() const { return control_->RotatedTextWidth(); }
  TAlignment TabCaptionAlignment() const { return control_->TabCaptionAlignment(); }

  // --- Layout; level rectangles are those of TcxPCTabsAreaInfo ---
  bool IsVertical() const { return control_->IsVertical(); }
  // Tabs are below or to the right of the page.
  bool IsFar() const { return TabPosition() == tpBottom || TabPosition() == tpRight; }
  TRect ToControl(const TRect& level) const { return control_->ToControl(level); }
  // The first tab is at the row's end.
  bool IsReversed() const { return control_->IsReversed(); }
  // The control's size as the layout sees it.
  TSize LevelSize() const {
    return IsVertical() ? TSize{Height(), Width()} : TSize{Width(), Height()};
  }
  const TRect& TabsAreaBounds() const { return control_->TabsAreaBounds(); }
  const TRect& OppositeTabsAreaBounds() const { return control_->OppositeTabsAreaBounds(); }
  int RowCount() const { return control_->RowCount(); }
  int RowHeight() const { return control_->RowHeight(); }
  int TabsAreaRowCount() const { return control_->TabsAreaRowCount(); }
  bool HasOppositeRows() const {
    return IsFar() ? TabsAreaRowCount() != 0 : TabsAreaRowCount() != RowCount();
  }
  bool IsBesidePage(int row) const {
    return row == TabsAreaRowCount() - 1 || row == TabsAreaRowCount();
  }
  int VisibleCount() const { return control_->VisibleCount(); }
  int FirstPaintedTab() const { return control_->FirstPaintedTab(); }
  int LastPaintedTab() const { return control_->LastPaintedTab(); }
  int RowOfTab(int i) const { return control_->RowOfTab(i); }
  TRect TabBounds(int i) const { return control_->TabBounds(i); }
  TRect VisibleTabBounds(int i) const { return control_->VisibleTabBounds(i); }
  TRect LevelRowBounds(int row) const { return control_->LevelRowBounds(row); }
  // The side of the page on which the tab's row lies.
  TcxTabPosition SideOfTab(int i) const { return SideOfRow(RowOfTab(i)); }
  TcxTabPosition SideOfRow(int row) const {
    const bool isFirst = row < TabsAreaRowCount();
    return IsVertical() ? isFirst ? tpLeft : tpRight : isFirst ? tpTop : tpBottom;
  }

  // --- Tabs, by their visible index ---
  TcxTab* VisibleTab(int i) const { return control_->VisibleTab(i); }
  int MainTab() const { return control_->MainTabVisibleIndex(); }
  int HotTab() const { return control_->HotTab(); }
  int PressedTab() const { return control_->PressedTab(); }
  int FocusedTab() const { return control_->FocusedTab(); }
  TCustomImageList* Images() const { return control_->Images(); }
  int GetTabImageIndex(const TcxTab* tab) const { return control_->GetTabImageIndex(tab->Index()); }
  void PrepareTabFont(TcxTab* tab, TcxCanvas* canvas) const {
    control_->PrepareTabFont(tab, canvas);
  }
  // Whether tabs can have different fonts.
  bool HasFontHandler() const { return static_cast<bool>(control_->OnDrawTabEx); }
  // The tab's own, or its page's; clDefault when it has none.
  TColor TabColor(int i, bool usesPageColor) const;
  // Of the open page, or the other one when it has none.
  TColor PageColor(TColor other) const;
  // True when the program has drawn the tab itself.
  bool DrawTabByEvent(TcxTab* tab) const {
    bool isDefault = true;
    if (IsOwnerDraw()) control_->OnDrawTab(control_, tab, isDefault);
    return !isDefault;
  }
  void AfterPaintTab(TcxTab* tab, const TcxPCTabContentLayout& layout) const {
    control_->AfterPaintTab(Canvas(), tab, layout);
  }

  // --- Navigator ---
  TcxPCNavigatorButtons NavigatorButtons() const { return control_->NavigatorButtons(); }
  TcxPCNavigatorButtonState NavigatorButtonState(TcxPCNavigatorButton button) const {
    return control_->NavigatorButtonState(button);
  }
  // It lies where the rows end.
  bool IsNavigatorAtEnd() const {
    const TcxPCNavigatorPosition at = control_->NavigatorPosition();
    return IsVertical() ? at == npLeftBottom || at == npRightBottom
                        : at == npRightTop || at == npRightBottom;
  }

  void Invalidate(const TRect& rect) const { control_->InvalidateControlRect(rect); }
  void PaintParentBackground(const TRect& rect) const;

 private:
  TcxCustomTabControl* control_;
};
