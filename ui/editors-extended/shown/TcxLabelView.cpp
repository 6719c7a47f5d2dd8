#include "TcxLabelView.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "AccelChars.h"
#include "TcxBitmap.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxLabel.h"

// How much room a label takes and where its parts stand.

namespace {
constexpr int kLineGap = 3;
}

void TcxCustomLabelViewData::CalculateContent(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo) {
  auto& info = *static_cast<TcxCustomLabelViewInfo*>(viewInfo);
  if (info.BorderStyle == cbsNone) info.NativeStyle = false;
  info.Painter = Style()->LookAndFeel()->GetPainter();
  info.StyleShift = GetStyleShift();
  PlaceLabel(canvas, info);
}

void TcxCustomLabelViewData::EditValueToDrawValue(TcxCanvas* canvas, const Variant& value,
                                                  TcxCustomEditViewInfo* viewInfo) {
  auto& info = *static_cast<TcxCustomLabelViewInfo*>(viewInfo);
  info.Text = PreviewMode ? std::string() : DisplayTextOfValue(value);
  PlaceLabel(canvas, info);
}

std::string TcxCustomLabelViewData::EditValueToDisplayText(const Variant& value) {
  return Properties()->GetDisplayText(value, false, true);
}

bool TcxCustomLabelViewData::HasBorder() {
  return !IsInplace() && GetBorderStyle() != cbsNone;
}

int TcxCustomLabelViewData::GetStyleShift() const {
  const TcxLabelStyle style = Properties()->LabelStyle();
  if (style != cxlsRaised && style != cxlsLowered) return 0;
  return Style()->Font()->Size() >= 12 ? 2 : 1;
}

// --- Text ---

unsigned TcxCustomLabelViewData::GetTextFlags() const {
  constexpr unsigned horz[] = {ctLeft, ctRight, ctCenter};
  constexpr unsigned vert[] = {ctTop, ctBottom, ctVCenter};
  const bool wraps = Properties()->WordWrap() && Properties()->GetTurn() == 0;
  unsigned flags = horz[HorzAlignment()] | vert[VertAlignment()];
  if (wraps) flags |= ctWordBreak;
  if (Properties()->ShowAccelChar()) flags |= ctShowPrefix;
  if (!IsInplace()) return flags;
  if (PaintOptions.Has(epoEndEllipsis)) flags |= ctEndEllipsis;
  return wraps ? flags : flags | ctSingleLine;
}

TSize TcxCustomLabelViewData::MeasureText(TcxCanvas* canvas, const TRect& room, std::string text,
                                          bool breaksWords) const {
  const int turn = Properties()->GetTurn();
  unsigned flags = ctLeft | ctTop;
  if (turn != 0 && Properties()->ShowAccelChar()) text = RemoveAccelChars(text);
  if (turn == 0 && Properties()->ShowAccelChar()) flags |= ctShowPrefix;
  if (turn == 0 && Properties()->WordWrap() && room.Right > room.Left) flags |= ctWordBreak;
  if (!breaksWords) flags |= ctNoEditBreak;
  TRect rect = room;
  canvas->CalculateTextRect(text, rect, flags);
  TSize size{rect.Width(), rect.Height()};
  if (turn != 0) {
    const double angle = turn * std::numbers::pi / 180;
    const double along = std::abs(std::cos(angle));
    const double across = std::abs(std::sin(angle));
    size = {static_cast<int>(size.cx * along + size.cy * across + 0.5),
            static_cast<int>(size.cx * across + size.cy * along + 0.5)};
  }
  const TSize depth = Properties()->GetDepthExtent();
  return {size.cx + GetStyleShift() + depth.cx, size.cy + GetStyleShift() + depth.cy};
}

TRect TcxCustomLabelViewData::PlaceText(TcxCanvas* canvas, const TcxCustomLabelViewInfo& info) {
  TRect rect = info.ClientRect;
  if (IsInplace()) {
    rect = RectInsideMargins(rect, GetEditContentOffsets());
    if (Properties()->GetTurn() == 0 && !IsLineShown()) return rect;
  } else if (HasBorder()) {
    InflateRect(rect, -1, 0);
  }
  const TSize room{rect.Width(), rect.Height()};
  const TSize line = MeasureText(canvas, rect, info.Text, false);
  switch (HorzAlignment()) {
    case taLeftJustify:
      rect.Right = std::min(rect.Left + line.cx, rect.Right);
      break;
    case taRightJustify:
      rect.Left = std::max(rect.Right - line.cx, rect.Left);
      break;
    case taCenter:
      rect.Left += (room.cx - line.cx) / 2;
      rect.Right = rect.Left + line.cx;
  }
  const TSize size = MeasureText(canvas, rect, info.Text, true);
  switch (VertAlignment()) {
    case taTopJustify:
      rect.Bottom = std::min(rect.Top + size.cy, rect.Bottom);
      break;
    case taBottomJustify:
      rect.Top = std::max(rect.Bottom - size.cy, rect.Top);
      break;
    case taVCenter:
      rect.Top += (room.cy - size.cy) / 2;
      rect.Bottom = rect.Top + size.cy;
  }
  return rect;
}

void TcxCustomLabelViewData::PlaceLabel(TcxCanvas* canvas, TcxCustomLabelViewInfo& info) {
  {
    const ScopedState state(canvas);
    canvas->SetCanvasFont(info.Font);
    info.TextRect = PlaceText(canvas, info);
  }
  info.LabelTextFlags = GetTextFlags();
  info.DrawTextFlags = info.LabelTextFlags & ctWordBreak ? unsigned{txWordBreak} : txSingleLine;
  PlaceLine(info);
  info.MarkChanged();
}

// --- Line ---

bool TcxCustomLabelViewData::IsLineShown() const {
  const int turn = Properties()->GetTurn();
  return Properties()->LineOptions()->Visible() && (turn == 0 || turn == 90);
}

int TcxCustomLabelViewData::GetLineThickness() const {
  return Style()->LookAndFeel()->GetPainter()->EtchedLineWidth();
}

void TcxCustomLabelViewData::PlaceLine(TcxCustomLabelViewInfo& info) const {
  info.LineRect = {};
  if (!IsLineShown()) return;
  info.IsLineVertical = Properties()->GetTurn() != 0;
  const int thickness = GetLineThickness();
  TRect line = info.ClientRect;
  TRect& text = info.TextRect;
  // The same along both directions.
  const bool isUpright = info.IsLineVertical;
  int& near = isUpright ? line.Left : line.Top;
  int& far = isUpright ? line.Right : line.Bottom;
  int aside = 0;
  switch (Properties()->LineOptions()->Alignment()) {
    case cxllaTop:
      far = near + thickness;
      aside = thickness;
      break;
    case cxllaBottom:
      near = far - thickness;
      aside = -thickness;
      break;
    case cxllaCenter:
      near += (far - near - thickness) / 2;
      far = near + thickness;
      if (!isUpright && HorzAlignment() == taLeftJustify) line.Left = text.Right + kLineGap;
      if (!isUpright && HorzAlignment() == taRightJustify) line.Right = text.Left - kLineGap;
      if (isUpright && VertAlignment() == taTopJustify) line.Top = text.Bottom + kLineGap;
      if (isUpright && VertAlignment() == taBottomJustify) line.Bottom = text.Top - kLineGap;
  }
  TRect common;
  if (IntersectRect(common, line, text))
    OffsetRect(text, isUpright ? aside : 0, isUpright ? 0 : aside);
  info.LineRect = line;
}

// --- Size ---

TSize TcxCustomLabelViewData::MeasureContentSize(TcxCanvas* canvas, const Variant& value,
                                                 const TcxEditSizeProperties& sizeProperties) {
  const TRect margins = IsInplace()   ? GetContentMargins()
                        : HasBorder() ? TRect{1, 0, 1, 0}
                                      : TRect{};
  const int horz = margins.Left + margins.Right;
  const ScopedState state(canvas);
  canvas->SetCanvasFont(PaintFont());
  std::string text = Edit && !IsInplace() ? static_cast<TcxCustomLabel*>(Edit)->ViewInfo()->Text
                                          : DisplayTextOfValue(value);
  if (text.empty()) text = ' ';
  const int taken = horz + GetStyleShift() + Properties()->GetDepthExtent().cx;
  const TSize size =
      MeasureText(canvas, {0, 0, std::max(sizeProperties.Width - taken, 0), 1 << 24}, text, false);
  const bool hasRoomForLine =
      IsLineShown() && Properties()->LineOptions()->Alignment() != cxllaCenter;
  const int line = hasRoomForLine ? GetLineThickness() : 0;
  const bool isUpright = Properties()->GetTurn() != 0;
  return {size.cx + horz + (isUpright ? line : 0),
          size.cy + margins.Top + margins.Bottom + (isUpright ? 0 : line)};
}
