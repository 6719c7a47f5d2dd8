#include "TdxBarStaticControl.h"

#include <algorithm>

#include "Numbers.h"
#include "TCustomdxBarControl.h"
#include "TcxCanvas.h"
#include "TdxBarItemLink.h"
#include "TdxBarPainter.h"
#include "TdxBarStatic.h"
#include "WindowPainting.h"

TdxBarStatic* TdxBarStaticControl::Static() const {
  return static_cast<TdxBarStatic*>(Item());
}

void TdxBarStaticControl::CalcDrawParams(bool full) {
  Inherited::CalcDrawParams(full);
  if (!full) return;
  TdxBarStaticLikeControlDrawParams& params = StaticParams();
  params.Alignment = Static()->Alignment();
  params.BorderStyle = Static()->BorderStyle();
  params.BorderWidths = GetPainter()->GetStaticItemBorderWidths(params.BorderStyle);
  params.LeftIndent = Static()->LeftIndent();
  params.RightIndent = Static()->RightIndent();
}

void TdxBarStaticControl::CaptionChanged() {
  Static()->Width() != 0 ? Repaint() : Inherited::CaptionChanged();
}

bool TdxBarStaticControl::FiresItemClick() {
  return Static()->AllowClick;
}
bool TdxBarStaticControl::CanSelectByMouse() {
  return !Parent()->IsCustomizing() || IsInCustomizedManager();
}

void TdxBarStaticControl::DrawInterior(const TRect& rect, TdxBarPaintType) {
  GetPainter()->DrawStaticItem(StaticParams(), rect);
}

// --- Size ---

int TdxBarStaticControl::GetBarWidth() {
  return Static()->Width() != 0 ? Static()->Width() : GetContentWidth();
}

int TdxBarStaticControl::GetContentWidth() {
  const TdxBarStaticLikeControlDrawParams& params = StaticParams();
  int width = IsVertical() ? params.ImageSize.cy : params.ImageSize.cx;
  if (params.HasText() && !params.HasIcon())
    width = GetCaptionWidth() + Parent()->Metrics().textSize / 2;
  else if (params.HasText())
    width = (params.IsInMenu() ? GetPainter()->GetSubMenuItemCaptionIndent(Parent()) : width) +
            GetCaptionWidth() + 4;
  else if (!params.HasIcon() && HasNonTextContent())
    width = 0;
  return width + params.LeftIndent + params.RightIndent + params.BorderWidths.Left +
         params.BorderWidths.Right;
}

int TdxBarStaticControl::GetBarHeight() {
  if (Static()->Height() != 0) return Static()->Height();
  const TdxBarStaticLikeControlDrawParams& params = StaticParams();
  const int image = IsVertical() ? params.ImageSize.cx : params.ImageSize.cy;
  const int text = EffectiveTextSize() - 3;
  int height = image;
  if (Parent()->GetKind() == bkSubMenu)
    height = EffectiveTextSize();
  else if (params.HasText())
    height = params.HasIcon() ? std::max(text, image) : text;
  else if (!params.HasIcon() && HasNonTextContent())
    height = text;
  return height + params.BorderWidths.Top + params.BorderWidths.Bottom;
}

// --- Progress ---

namespace {
constexpr int kDefaultBarLength = 150;
}

TdxBarProgressItem* TdxBarProgressControl::Progress() const {
  return static_cast<TdxBarProgressItem*>(Item());
}

void TdxBarProgressControl::CalcDrawParams(bool full) {
  Inherited::CalcDrawParams(full);
  if (!full) return;
  TdxBarProgressControlDrawParams& params = ProgressParams();
  params.Min = Progress()->Min();
  params.Max = Progress()->Max();
  params.Position = Progress()->Position();
  params.Smooth = Progress()->Smooth();
}

TdxBarItemViewLevels TdxBarProgressControl::GetPossibleViewLevels() {
  return Inherited::GetPossibleViewLevels() + TdxBarItemViewLevels{ivlControlOnly};
}

int TdxBarProgressControl::GetBarWidth() {
  const int bar = Static()->Width() == 0 ? kDefaultBarLength + BarGap() : 0;
  return Inherited::GetBarWidth() + bar + Indent();
}

int TdxBarProgressControl::GetBarHeight() {
  const TRect& borders = StaticParams().BorderWidths;
  return std::max(Inherited::GetBarHeight(),
                  GetPainter()->GetProgressBarHeight() + borders.Top + borders.Bottom + 2);
}

int TdxBarProgressControl::Indent() {
  return GetPainter()->GetProgressBarIndent(DrawParams());
}

TRect TdxBarProgressControl::GetProgressRect() {
  const bool isVertical = IsVertical();
  const TRect item = ItemLink()->ItemRect();
  const TRect& borders = StaticParams().BorderWidths;
  const bool fills = EffectiveAlign() == TdxBarItemAlign::iaClient;
  int length = kDefaultBarLength;
  if (Static()->Width() != 0 || fills) {
    const bool takesAll = fills || Parent()->GetKind() == bkSubMenu;
    const int room = takesAll ? (isVertical ? item.Height() : item.Width()) : Static()->Width();
    length = std::max(room - Indent() - GetContentWidth() - BarGap(), 0);
  }
  const int full = (isVertical ? item.Width() : item.Height()) - borders.Top - borders.Bottom;
  int thickness = MulDiv(full, 2, 3);
  thickness += (full - thickness) % 2;  // in the very middle
  const int start = borders.Top + (full - thickness) / 2;
  const int end = borders.Right + Static()->RightIndent() + 2;
  return isVertical ? ::Bounds(item.Left + start, item.Bottom - end - length, thickness, length)
                    : ::Bounds(item.Right - end - length, item.Top + start, length, thickness);
}

TColor TdxBarProgressControl::GetBarColor() {
  const TColor color = Progress()->Color();
  return color == clDefault ? GetPainter()->GetHighlightColor() : color;
}

int TdxBarProgressControl::GetFilledLength(const TRect& bar) {
  const int range = Progress()->Max() - Progress()->Min();
  const int length = IsVertical() ? bar.Height() : bar.Width();
  return range > 0 ? MulDiv(length, Progress()->Position() - Progress()->Min(), range) : 0;
}

void TdxBarProgressControl::DrawContent(TcxCanvas* canvas, const TRect& rect) {
  const TRect bar = GetProgressRect();
  TRect content = rect;
  content.Left += Indent();
  GetPainter()->DrawStaticItemBackground(StaticParams(), content);
  (IsVertical() ? content.Bottom : content.Right) = IsVertical() ? bar.Top : bar.Left;
  GetPainter()->DrawStaticItemContent(StaticParams(), content);
  if (!bar.IsEmpty()) GetPainter()->DrawProgressBar(ProgressParams(), bar, GetBarColor());
  drawnLength_ = GetFilledLength(bar);
}

// Only what is filled or emptied now, where the look allows it.
void TdxBarProgressControl::ValueChanged() {
  if (!Parent()->HandleAllocated()) return;
  TRect changed = GetProgressRect();
  if (GetPainter()->AllowsPartialProgressRepaint()) {
    const int length = GetFilledLength(changed);
    if (length == drawnLength_) return;
    const auto [from, to] = std::minmax(length, drawnLength_);
    int& start = IsVertical() ? changed.Top : changed.Left;
    (IsVertical() ? changed.Bottom : changed.Right) = start + to;
    start += from;
  }
  InvalidateRect(Parent()->WindowHandle(), &changed, false);
  Parent()->Update();  // also while a handler works
}
