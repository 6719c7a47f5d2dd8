#include "TdxRibbonBarPainter.h"

#include "BarSkinParts.h"
#include "CoordinatesOf.h"
#include "DrawImageOrGlyph.h"
#include "IdxSkin.h"
#include "LargeCaption.h"
#include "SharedCanvases.h"
#include "TBitmap.h"
#include "TFont.h"
#include "TdxBar.h"
#include "TdxBarCaptionButtons.h"
#include "TdxCustomRibbon.h"
#include "TdxCustomRibbonSkin.h"
#include "TdxRibbonFonts.h"
#include "TdxRibbonGroupBarControl.h"
#include "cxGeometry.h"

void TdxRibbonBarPainter::Create(TObject* ribbon) {
  ribbon_ = static_cast<TdxCustomRibbon*>(ribbon);
  Inherited::Create(ribbon);
}

// The frame and what is behind the items are one picture.
void TdxRibbonBarPainter::DrawGroup(TdxRibbonGroupBarControl* group, HDC dc, const TRect& window) {
  if (group->FadingElementData() && group->FadingElementData()->DrawFadingFrame(dc, window)) return;
  Draw(dc, window, bspBar, group->IsHot() ? ssHot : ssNormal);
}

void TdxRibbonBarPainter::DrawBarNonClientArea(TdxBarControl* control, HDC dc) {
  auto* group = Cast<TdxRibbonGroupBarControl>(control);
  if (!group) return Inherited::DrawBarNonClientArea(control, dc);
  if (group->IsCollapsed()) return;
  {
    // The corner of the client area is the frame's width away from that of the window.
    const TRect frame = group->NonClientOffsets(group->DockingStyle());
    const MovedOrigin inClient(dc, {-frame.Left, -frame.Top});
    group->DrawBarParentBackground(dc);
  }
  DrawGroup(group, dc, {0, 0, group->Width(), group->Height()});
  DrawBarCaption(group, dc);
  group->DrawCaptionButtons(dc);
  group->DrawDesignSelector(dc);
}

void TdxRibbonBarPainter::DrawBarControlBackground(TdxBarControl* control, HDC dc) {
  if (auto* bar = Cast<TdxRibbonCustomBarControl>(control)) bar->DrawBarParentBackground(dc);
  auto* group = Cast<TdxRibbonGroupBarControl>(control);
  if (!group) return;
  const TRect frame = group->NonClientOffsets(group->DockingStyle());
  DrawGroup(group, dc, Bounds(-frame.Left, -frame.Top, group->Width(), group->Height()));
}

int TdxRibbonBarPainter::GetToolbarSeparatorSize() {
  return ribbon_->RibbonSkin()->GetMenuSeparatorSize();
}

// --- Measures of a group ---

int TdxRibbonBarPainter::GetGroupRowHeight(TFont* font) {
  constexpr int kGlyphSize = 16;
  TcxCanvas* canvas = ScreenCanvasInstance();
  const ScopedState state(canvas);
  canvas->SetCanvasFont(font);
  return GetItemHeightForImage(std::max(kGlyphSize, GetTextItemHeight(canvas)));
}

int TdxRibbonBarPainter::GetGroupCaptionHeight(TFont* font) {
  constexpr int kSmallestSize = 8;
  TcxCanvas* canvas = ScreenCanvasInstance();
  const ScopedState state(canvas);
  canvas->SetCanvasFont(font);
  if (font->Size() < kSmallestSize) canvas->CanvasFont()->SetSize(kSmallestSize);
  return canvas->HeightOfText("Qq") + 1;
}

int TdxRibbonBarPainter::GetGroupCaptionMinWidth(TdxRibbonGroupBarControl* control) {
  TcxCanvas* canvas = ScreenCanvasInstance();
  const ScopedState state(canvas);
  canvas->SetCanvasFont(ribbon_->Fonts()->GroupHeader());
  const int text =
      canvas->WidthOfText(control->GetCaption()) + 4 + 2 * control->DesignSelectorRect().Width();
  const int buttons = control->Bar()->CaptionButtons()->Count();
  if (buttons == 0) return text;
  const TRect caption = ribbon_->GetCaptionRect({0, 0, 100, 100}, bspBar);
  // On both sides: the text stands in the middle.
  return text + 2 * buttons * (caption.Height() + 1);
}

// --- A collapsed group ---

namespace {

// Of a group of 82 pixels, the frame of the picture takes 38; larger groups are in proportion.
constexpr int kPictureShare = 38;
constexpr int kWholeShare = 82;
constexpr int kPictureSize = 16;
constexpr TSize kArrow{5, 4};

// Larger pictures are made as small.
TSize PictureSizeOf(TBitmap* picture) {
  if (!HasNonEmptyGlyph(picture)) return {kPictureSize, kPictureSize};
  const TSize size{picture->Width(), picture->Height()};
  const int larger = std::max({size.cx, size.cy, kPictureSize});
  return {size.cx * kPictureSize / larger, size.cy * kPictureSize / larger};
}

}  // namespace

int TdxRibbonBarPainter::GetCollapsedGroupFrameSize(int height) const {
  const TRect button = Skin()->GetContentOffsets(rspCollapsedGroup);
  const TRect frame = Skin()->GetContentOffsets(rspCollapsedGroupImage);
  return (kPictureSize + frame.Top + frame.Bottom) * (height - button.Top - button.Bottom) /
         kWholeShare;
}

TRect TdxRibbonBarPainter::GetCollapsedGroupTextRect(const TRect& rect) const {
  TRect text = RectInsideMargins(rect, Skin()->GetContentOffsets(rspCollapsedGroup));
  InflateRect(text, -1, 0);
  text.Top += text.Height() * kPictureShare / kWholeShare;
  return text;
}

int TdxRibbonBarPainter::GetCollapsedGroupWidth(TdxRibbonGroupBarControl* control) {
  constexpr int kTextMargins = 4;
  constexpr int kFrameMargins = 6;
  TcxCanvas* canvas = ScreenCanvasInstance();
  const ScopedState state(canvas);
  canvas->SetCanvasFont(ribbon_->Fonts()->Group());
  const int text = LargeCaption(canvas, control->GetCaption(), kArrow).Size().cx + kTextMargins;
  const TRect button = Skin()->GetContentOffsets(rspCollapsedGroup);
  return button.Left + button.Right +
         std::max(text + 2, GetCollapsedGroupFrameSize(ribbon_->GetGroupHeight()) + kFrameMargins);
}

void TdxRibbonBarPainter::DrawCollapsedGroup(TdxRibbonGroupBarControl* control, TcxCanvas* canvas) {
  const HDC dc = canvas->CanvasHandle();
  const TRect rect = control->ClientRect();
  const int state = control->MarkState() == msDropped ? ssPressed
                    : control->MarkState() == msHot   ? ssHot
                                                      : ssNormal;
  control->DrawBarParentBackground(dc);
  Draw(dc, rect, rspCollapsedGroup, state);

  const TRect text = GetCollapsedGroupTextRect(rect);
  {
    const ScopedState saved(canvas);
    canvas->SetCanvasFont(ribbon_->Fonts()->Group());
    canvas->CanvasBrush()->SetStyle(bsClear);
    const LargeCaption caption(canvas, control->GetCaption(), kArrow);
    caption.PlaceLines(text, [&](const std::string& line, const TRect& place) {
      canvas->DrawTextInRect(line, place, ctSingleLine | ctVCenter | ctLeft | ctNoClip);
    });
    Draw(dc, caption.ArrowRect(text), bspDropDownArrow, ssNormal);
  }
  TRect room = RectInsideMargins(rect, Skin()->GetContentOffsets(rspCollapsedGroup));
  room = {room.Left, room.Top + 3, room.Right, text.Top - 4};
  const int side = GetCollapsedGroupFrameSize(rect.Height());
  const TRect frame = RectCenteredBox(room, side, side);
  Draw(dc, frame, rspCollapsedGroupImage, state);
  TBitmap* picture = control->Bar()->Glyph();
  if (!HasNonEmptyGlyph(picture)) return;
  TRect inner = frame;
  const TRect offsets = Skin()->GetContentOffsets(rspCollapsedGroupImage);
  inner.Top += offsets.Top;
  inner.Bottom -= offsets.Bottom;
  const TRect place = RectCenteredBoxOfSize(inner, PictureSizeOf(picture));
  DrawImageOrGlyph(dc, place, place, {.glyph = picture}, imsNormal, {.smooth = true});
}
