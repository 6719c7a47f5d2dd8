#include "TPanel.h"

#include <algorithm>

#include "ControlItems.h"
#include "DrawText.h"
#include "Edges.h"
#include "LooksEnabled.h"
#include "Published.h"
#include "Store.h"
#include "TCanvas.h"
#include "TPopupMenu.h"
#include "Theme.h"

namespace {

constexpr int kTextMargin = 4;  // inside a bevel

// A wider bevel leaves no more room than one that fills the panel.
int WithinPanel(int bevelWidth, const TRect& rect) {
  return std::min(bevelWidth, std::max({rect.Width(), rect.Height(), 0}));
}

// What is lowered has a ground of its own, unless the panel has a colour.
void DrawBevel(HDC dc, TRect& rect, TBevelCut cut, int width, bool hasColor) {
  if (cut == bvNone) return;
  const int part = cut == bvLowered && !hasColor ? PNP_LOWERED : PNP_RAISED;
  TRect edge = rect;
  if (cut != bvSpace && !DrawThemeBackground(OpenThemeData("Panel"), dc, part, TS_NORMAL, rect))
    DrawEdge(dc, edge, cut == bvLowered ? BDR_SUNKENOUTER : BDR_RAISEDINNER, BF_RECT);
  width = WithinPanel(width, rect);
  InflateRect(rect, -width, -width);
}

}  // namespace

std::span<const Published> TPanel::PublishedItems() {
  static constexpr auto items = WithWindowItems<TPanel>({
      PROPERTY(Alignment).Default(taCenter),
      PROPERTY(BevelInner).Default(bvNone),
      PROPERTY(BevelOuter).Default(bvRaised),
      PROPERTY(BevelWidth).Default(1),
      PROPERTY(BorderWidth).Default(0),
      PROPERTY(BorderStyle).Default(bsNone),
      PROPERTY(Caption),
      PROPERTY(Color).Names(kColorNames).Stored<&TPanel::IsColorStored>(),
      PROPERTY(DockSite).Default(false),
      MEMBER(Font).Stored<&TPanel::IsFontStored>(),
      MEMBER(Locked).Default(false),
      PROPERTY(ParentBackground).Default(false),
      PROPERTY(ParentColor).Default(true),
      PROPERTY(TabStop).Default(false),
      MEMBER(UseDockManager).Default(true),
      MEMBER(OnDockDrop),
      MEMBER(OnDockOver),
      MEMBER(OnGetSiteInfo),
      MEMBER(OnResize),
      MEMBER(OnUnDock),
  });
  return items;
}

void TCustomPanel::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetControlStyle({csAcceptsControls, csCaptureMouse, csClickEvents, csSetCaption, csDoubleClicks,
                   csReplicatable});
  SetBounds(0, 0, 185, 41);
}

void TCustomPanel::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  if (borderStyle_ == bsSingle) params.Style |= WS_BORDER;
}

void TCustomPanel::SetAlignment(TAlignment value) {
  if (Store(alignment_, value)) Invalidate();
}

void TCustomPanel::BevelsChanged() {
  Realign();
  Invalidate();
}

void TCustomPanel::SetBevelInner(TBevelCut value) {
  if (Store(bevelInner_, value)) BevelsChanged();
}

void TCustomPanel::SetBevelOuter(TBevelCut value) {
  if (Store(bevelOuter_, value)) BevelsChanged();
}

void TCustomPanel::SetBevelWidth(TBevelWidth value) {
  value = std::max(value, 1);
  if (Store(bevelWidth_, value)) BevelsChanged();
}

void TCustomPanel::SetBorderStyle(TBorderStyle value) {
  if (Store(borderStyle_, value)) RecreateWnd();
}

void TCustomPanel::AdjustClientRect(TRect& rect) {
  Inherited::AdjustClientRect(rect);
  const int bevels = (bevelInner_ != bvNone) + (bevelOuter_ != bvNone);
  const int width = bevels * WithinPanel(bevelWidth_, rect);
  InflateRect(rect, -width, -width);
}

void TCustomPanel::Dispatch(TMessage& message) {
  Inherited::Dispatch(message);
  if (message.Msg == CM_TEXTCHANGED) Invalidate();
}

void TCustomPanel::Paint() {
  TRect rect = ClientRect();
  const HDC dc = Canvas()->Handle();
  const bool hasColor = !ParentColor() && Color() != clBtnFace;
  DrawBevel(dc, rect, bevelOuter_, bevelWidth_, hasColor);
  DrawBevel(dc, rect, bevelInner_, bevelWidth_, hasColor);
  const std::string caption = Caption();
  if (caption.empty()) return;
  if (bevelInner_ != bvNone || bevelOuter_ != bvNone) InflateRect(rect, -kTextMargin, 0);
  SetBkMode(dc, TRANSPARENT);
  if (!LooksEnabled(this)) SetTextColor(dc, ColorToRGB(clGrayText));
  constexpr int kFormats[] = {DT_LEFT, DT_RIGHT, DT_CENTER};
  DrawText(dc, caption, rect,
           static_cast<unsigned>(DrawTextBiDiModeFlags(kFormats[alignment_] | DT_VCENTER |
                                                       DT_SINGLELINE | DT_END_ELLIPSIS)));
}
