#include <cmath>
#include <numbers>

#include "AccelChars.h"
#include "ColorArithmetic.h"
#include "PaintUnderControl.h"
#include "Paths.h"
#include "TcxBitmap.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxLabel.h"
#include "cxGeometry.h"

// A label is drawn in layers: its depth from the far end to the text, the text, the line.

namespace {

class LabelPainter {
 public:
  LabelPainter(TcxCanvas* canvas, const TcxCustomLabelViewInfo& info)
      : canvas_(canvas),
        info_(info),
        properties_(*static_cast<TcxCustomLabelProperties*>(info.EditProperties)),
        turn_(properties_.GetTurn()),
        depth_(properties_.Depth() > 0 ? properties_.GetDepthExtent() : TSize()) {
    canvas->SetCanvasFont(info.Font);
    if (turn_ != 0) canvas->SetFontAngle(turn_);
  }

  void Paint() {
    const TPoint place = PaintDepth(GetOrigin());
    PaintLetters(place);
  }

 private:
  std::string PlainText() const {
    return properties_.ShowAccelChar() ? RemoveAccelChars(info_.Text) : info_.Text;
  }

  // Turned letters start where their middle comes to the middle of their room.
  TPoint GetOrigin() const {
    if (turn_ == 0) return {};
    TRect size{0, 0, 0, 0};
    canvas_->CalculateTextRect(PlainText(), size, ctLeft | ctTop);
    const double angle = turn_ * std::numbers::pi / 180;
    const double along = size.Width() / 2.0;
    const double across = size.Height() / 2.0;
    const TRect& room = info_.TextRect;
    const double x = (room.Left + room.Right - depth_.cx - info_.StyleShift) / 2.0;
    const double y = (room.Top + room.Bottom - depth_.cy - info_.StyleShift) / 2.0;
    return {static_cast<int>(std::lrint(x - along * std::cos(angle) - across * std::sin(angle))),
            static_cast<int>(std::lrint(y + along * std::sin(angle) - across * std::cos(angle)))};
  }

  // Answers where the text itself comes.
  TPoint PaintDepth(TPoint place) {
    if (depth_ == TSize{}) return place;
    const TcxLabelOrientation to = properties_.Orientation();
    const bool goesRight = to == cxoRight || to == cxoRightTop || to == cxoRightBottom;
    const bool goesDown = to == cxoBottom || to == cxoLeftBottom || to == cxoRightBottom;
    const bool isOne = properties_.LabelEffect() == cxleCool;
    TPoint step{isOne ? depth_.cx : depth_.cx > 0, isOne ? depth_.cy : depth_.cy > 0};
    if (goesRight) place.X += depth_.cx + info_.StyleShift, step.X = -step.X;
    if (goesDown) place.Y += depth_.cy + info_.StyleShift, step.Y = -step.Y;
    const int count = isOne ? 1 : properties_.Depth();
    for (int i = 1; i <= count; ++i) {
      DrawText(canvas_, place, ColorOfCopy(i, count));
      place = place + step;
    }
    if (goesRight) place.X -= info_.StyleShift;
    if (goesDown) place.Y -= info_.StyleShift;
    return place;
  }

  TColor ColorOfCopy(int i, int count) const {
    const TColor color = properties_.ShadowedColor();
    if (properties_.LabelEffect() != cxleFun) return color;
    return CombineColors([&](int to, int from) { return from + i * (to - from) / count; }, color,
                         info_.BackgroundColor);
  }

  void PaintLetters(TPoint place) {
    const TPoint inner{place.X + 1, place.Y + 1};
    const TPoint outer{place.X + 2, place.Y + 2};
    const bool isLarge = info_.StyleShift > 1;
    switch (properties_.LabelStyle()) {
      case cxlsNormal:
        return PaintMain(place);
      case cxlsRaised:
        DrawText(canvas_, place, clBtnHighlight);
        if (isLarge) DrawText(canvas_, outer, clBtnShadow);
        return PaintMain(inner);
      case cxlsLowered:
        if (isLarge) DrawText(canvas_, place, clBtnShadow);
        DrawText(canvas_, outer, clBtnHighlight);
        return PaintMain(inner);
      case cxlsOutLine:
        if (properties_.HasGlyph()) FillLetters(place);
        return PaintOutline(place);
    }
  }

  void PaintMain(TPoint place) {
    properties_.HasGlyph() ? FillLetters(place) : DrawText(canvas_, place, info_.TextColor);
  }

  void PaintOutline(TPoint place) {
    canvas_->CanvasPen()->SetColor(info_.TextColor);
    canvas_->CanvasPen()->SetWidth(properties_.PenWidth());
    canvas_->BeginPath();
    DrawText(canvas_, place, info_.TextColor);
    canvas_->EndPath();
    StrokePath(canvas_->CanvasHandle());
    canvas_->CanvasPen()->SetWidth(1);
  }

  // The picture shows as much as white letters on black are bright, so that their edges are smooth.
  void FillLetters(TPoint place) {
    const TRect& area = info_.ClientRect;
    const auto make = [&] {
      auto bitmap = MakeOwned<TcxBitmap>(area.Width(), area.Height());
      bitmap->CxCanvas()->SetDCWindowOrigin({area.Left, area.Top});
      return bitmap;
    };
    const auto picture = make();
    picture->CxCanvas()->FillOrTileRect(area, properties_.Glyph());
    const auto letters = make();
    letters->CxCanvas()->FillRectWithColor(area, clBlack);
    letters->CxCanvas()->SetCanvasFont(canvas_->CanvasFont());
    DrawText(letters->CxCanvas(), place, clWhite);
    const auto ground = make();
    ground->CxCanvas()->CopyRectFrom(area, canvas_->Canvas(), area);
    for (int y = 0; y < area.Height(); ++y) {
      std::uint32_t* const to = ground->ScanLine(y);
      const std::uint32_t* const from = picture->ScanLine(y);
      const std::uint32_t* const mask = letters->ScanLine(y);
      for (int x = 0; x < area.Width(); ++x) {
        const int part = mask[x] >> 8 & 255;
        std::uint32_t mixed = 0;
        for (const int shift : {0, 8, 16}) {
          const int below = to[x] >> shift & 255;
          const int above = from[x] >> shift & 255;
          mixed |= static_cast<std::uint32_t>(below + (above - below) * part / 255) << shift;
        }
        to[x] = mixed;
      }
    }
    canvas_->CopyRectFrom(area, ground->Canvas(), area);
  }

  void DrawText(TcxCanvas* canvas, TPoint place, TColor color) const {
    canvas->CanvasFont()->SetColor(color);
    canvas->CanvasBrush()->SetStyle(bsClear);
    if (turn_ == 0) {
      TRect rect = info_.TextRect;
      rect.Right -= depth_.cx;
      rect.Bottom -= depth_.cy;
      OffsetRect(rect, place);
      return canvas->DrawTextInRect(info_.Text, rect, info_.LabelTextFlags);
    }
    DrawTurnedLines(canvas, place);
  }

  void DrawTurnedLines(TcxCanvas* canvas, TPoint place) const {
    const std::string text = PlainText();
    const double angle = turn_ * std::numbers::pi / 180;
    const int height = info_.Font ? canvas->HeightOfText("Wg") : 0;
    int line = 0;
    for (std::size_t from = 0; from <= text.size(); ++line) {
      const std::size_t end = std::min(text.find('\n', from), text.size());
      std::string part = text.substr(from, end - from);
      if (part.ends_with('\r')) part.pop_back();
      const double down = line * height;
      canvas->Canvas()->TextOut(place.X + static_cast<int>(std::lrint(down * std::sin(angle))),
                                place.Y + static_cast<int>(std::lrint(down * std::cos(angle))),
                                part);
      from = end + 1;
    }
  }

  TcxCanvas* canvas_;
  const TcxCustomLabelViewInfo& info_;
  TcxCustomLabelProperties& properties_;
  const int turn_;
  const TSize depth_;
};

}  // namespace

// --- The view info ---

void TcxCustomLabelViewInfo::Destroy() {
  Free(picture_);
}

void TcxCustomLabelViewInfo::AssignBackgroundColor(TColor value) {
  if (value != BackgroundColor) MarkChanged();
  Inherited::AssignBackgroundColor(value);
}

void TcxCustomLabelViewInfo::ShiftBy(int dx, int dy) {
  Inherited::ShiftBy(dx, dy);
  OffsetRect(LineRect, dx, dy);
}

bool TcxCustomLabelViewInfo::GetHintAt(TPoint point, TRect& rect, std::string& text) {
  return IsInplace && Inherited::GetHintAt(point, rect, text);
}

void TcxCustomLabelViewInfo::PaintBackground(TcxCanvas* canvas) {
  if (!IsInplace && Transparent && !OnDrawBackground) {
    Edit->Transparent() ? PaintParentUnderControl(Edit, canvas, Bounds)
                        : cxDrawThemeParentBackground(Edit, canvas, Bounds);
    if (BorderStyle != cbsNone)
      DrawBorder(canvas, RectInflatedBy(BorderRect, BorderWidth, BorderWidth));
    return DrawLabel(canvas);
  }
  DrawEditBackground(canvas, Bounds, BackgroundColor);
  if (IsDying()) return;
  if (IsInplace || OnDrawBackground || ClientRect.IsEmpty()) return DrawLabel(canvas);
  if (!picture_) picture_ = New<TcxBitmap>();
  if (std::exchange(isPictureOld_, false)) {
    picture_->SetSize(ClientRect.Width(), ClientRect.Height());
    TcxCanvas* const inner = picture_->CxCanvas();
    const ScopedDC saved(inner);
    inner->SetDCWindowOrigin({ClientRect.Left, ClientRect.Top});
    inner->FillRectWithColor(ClientRect, BackgroundColor);
    DrawLabel(inner);
  }
  canvas->DrawGraphic(ClientRect.Left, ClientRect.Top, picture_);
}

void TcxCustomLabelViewInfo::DrawLabel(TcxCanvas* canvas) {
  if (ClientRect.IsEmpty()) return;
  if (!Text.empty()) {
    const ScopedState state(canvas);
    const ScopedClip clip(canvas);
    canvas->IntersectClipWithRect(ClientRect);
    LabelPainter(canvas, *this).Paint();
  }
  if (LineRect.IsEmpty()) return;
  const ScopedClip clip(canvas);
  TRect text = TextRect;
  InflateRect(text, IsLineVertical ? 0 : 3, IsLineVertical ? 3 : 0);
  if (!Text.empty()) canvas->ExcludeRectFromClip(text);
  const auto* line = static_cast<TcxCustomLabelProperties*>(EditProperties)->LineOptions();
  Painter->PaintEtchedLine(canvas, LineRect, IsLineVertical, line->OuterColor(),
                           line->InnerColor());
}
