#include "TcxEditPopupWindowViewInfo.h"

#include <algorithm>

#include "ContainerBorders.h"
#include "SystemMetrics.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "ThemedPart.h"

// --- Layout ---

int TcxCustomEditPopupWindowViewInfo::GetPopupBorderWidth() const {
  constexpr int widths[] = {0, 1, 4, 2};
  return NativeStyle ? 1 : widths[PopupBorderStyle];
}

int TcxCustomEditPopupWindowViewInfo::GetClientEdgeWidth() const {
  constexpr int widths[] = {0, 2, 2, 1};
  if (!HasClientEdge) return 0;
  return NativeStyle ? 2 : widths[PopupBorderStyle];
}

int TcxCustomEditPopupWindowViewInfo::GetSysPanelHeight() const {
  int height =
      std::max({GetSystemMetrics(SM_CYHSCROLL), GetSystemMetrics(SM_CYSIZE), MinSysPanelHeight});
  if (NativeStyle)
    height = std::max({height, ThemedPart(tcWindow, WP_SMALLCLOSEBUTTON).SizeOr({}).cy,
                       ThemedPart(tcScrollBar, SBP_SIZEBOX).SizeOr({}).cy});
  return height;
}

TRect TcxCustomEditPopupWindowViewInfo::GetBorderExtent() {
  const int width = GetPopupBorderWidth() + GetClientEdgeWidth();
  const int shadow = Shadow ? kContainerShadowWidth : 0;
  TRect extent{width, width, width + shadow, width + shadow};
  if (HasSysPanel) (GrowsUp() ? extent.Top : extent.Bottom) += GetSysPanelHeight() + HasSeparator();
  return extent;
}

void TcxCustomEditPopupWindowViewInfo::Calculate(int width, int height) {
  Bounds = {0, 0, width, height};
  ClientRect = RectInsideMargins(Bounds, GetBorderExtent());
  SysPanelRect = CloseButtonRect = GripRect = GripArea = {};
  if (!HasSysPanel) return;
  const int border = GetPopupBorderWidth();
  const int shadow = Shadow ? kContainerShadowWidth : 0;
  TRect& panel = SysPanelRect;
  panel = {border, border, width - border - shadow, height - border - shadow};
  const int panelHeight = GetSysPanelHeight();
  (GrowsUp() ? panel.Bottom : panel.Top) =
      GrowsUp() ? panel.Top + panelHeight : panel.Bottom - panelHeight;

  if (IsSizeable) {
    int side = panelHeight - 2;
    if (NativeStyle) side = std::max(side, ThemedPart(tcScrollBar, SBP_SIZEBOX).SizeOr({}).cx + 2);
    const int left = GrowsLeft() ? panel.Left : panel.Right - side;
    const int top = GrowsUp() ? panel.Top : panel.Bottom - side;
    GripArea = GripRect = {left, top, left + side, top + side};
    OffsetRect(GripRect, GrowsLeft() ? 2 : -2, GrowsUp() ? 2 : -2);
  }
  if (!HasCloseButton) return;
  TSize size{panelHeight - 4, panelHeight - 4};
  if (NativeStyle) size = ThemedPart(tcWindow, WP_SMALLCLOSEBUTTON).SizeOr(size);
  const int left = GrowsLeft() ? panel.Right - 3 - size.cx : panel.Left + 3;
  const int top = (panel.Top + panel.Bottom - size.cy) / 2;
  CloseButtonRect = {left, top, left + size.cx, top + size.cy};
}

// --- Painting ---

void TcxCustomEditPopupWindowViewInfo::PaintBackground(TcxCanvas* canvas) {
  TRect rect = Bounds;
  if (Shadow) {
    rect.Right -= kContainerShadowWidth;
    rect.Bottom -= kContainerShadowWidth;
    PaintContainerShadow(canvas, rect);
  }
  DrawPopupBorder(canvas, rect);
  if (HasSysPanel) PaintSysPanel(canvas);
  if (HasClientEdge) {
    TRect edge = ClientRect;
    const int width = GetClientEdgeWidth();
    InflateRect(edge, width, width);
    canvas->Draw3DEdge(edge, true, true);
    InflateRect(edge, -1, -1);
    if (width > 1) canvas->Draw3DEdge(edge, true, false);
  }
  canvas->FillRectWithColor(ClientRect, clBtnFace);
}

TColor TcxCustomEditPopupWindowViewInfo::SingleBorderColor() const {
  const TColor ofSkin = SkinPainter ? SkinPainter->EditorBorderColor(true) : TColor{clDefault};
  return ofSkin == clDefault ? TColor{clBtnText} : ofSkin;
}

void TcxCustomEditPopupWindowViewInfo::DrawPopupBorder(TcxCanvas* canvas, TRect& rect) {
  const auto strip = [&](TColor color) {
    canvas->FillBorderStrips(rect, color);
    InflateRect(rect, -1, -1);
  };
  const auto edge = [&](bool sunken, bool outer) {
    canvas->Draw3DEdge(rect, sunken, outer);
    InflateRect(rect, -1, -1);
  };
  if (NativeStyle) {
    ThemedPart(tcListBox, LBP_BORDER).Draw(canvas, rect);
    return InflateRect(rect, -1, -1);
  }
  if (PopupBorderStyle == epbsDefault) return;
  if (PopupBorderStyle == epbsSingle) return strip(SingleBorderColor());
  edge(false, true);
  edge(false, false);
  if (PopupBorderStyle == epbsFlat) return;
  if (HasClientEdge) {
    strip(clInactiveBorder);
    return strip(clBtnFace);
  }
  strip(clBtnFace);
  edge(true, true);
}

void TcxCustomEditPopupWindowViewInfo::PaintSysPanel(TcxCanvas* canvas) {
  canvas->FillRectWithColor(SysPanelRect, clBtnFace);
  if (HasSeparator()) {
    const int y = GrowsUp() ? SysPanelRect.Bottom : SysPanelRect.Top - 1;
    const TColor color =
        NativeStyle ? ThemedPart(tcListBox, LBP_BORDER).ColorOr(TMT_BORDERCOLOR, clBtnShadow)
                    : SingleBorderColor();
    canvas->FillRectWithColor({SysPanelRect.Left, y, SysPanelRect.Right, y + 1}, color);
  }
  if (!GripRect.IsEmpty()) Painter->PaintSizeGrip(canvas, GripRect, GripCorner);
  if (!CloseButtonRect.IsEmpty())
    Painter->PaintSmallCloseButton(canvas, CloseButtonRect, CloseButtonState);
}
