#include "TdxRibbonPainter.h"

#include "BarDrawing.h"
#include "DrawImageOrGlyph.h"
#include "Fills.h"
#include "SystemMetrics.h"
#include "TApplication.h"
#include "TBitmap.h"
#include "TFont.h"
#include "TIcon.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TdxCustomRibbon.h"
#include "TdxCustomRibbonSkin.h"
#include "TdxRibbonApplicationButton.h"
#include "TdxRibbonContextsViewInfo.h"
#include "TdxRibbonController.h"
#include "TdxRibbonFonts.h"
#include "TdxRibbonFormCaptionHelper.h"
#include "TdxRibbonTab.h"
#include "TdxRibbonViewInfo.h"
#include "cxGeometry.h"

TdxCustomRibbonSkin& TdxRibbonPainter::Skin() const {
  return *ribbon_->RibbonSkin();
}

// --- Grounds ---

void TdxRibbonPainter::DrawBackground(HDC dc, const TRect& rect) {
  const TdxRibbonViewInfo& view = ribbon_->ViewInfo();
  TRect below = rect;
  if (view.PaintsCaption()) {
    const TdxRibbonFormCaptionHelper* helper = ribbon_->FormCaptionHelper();
    Skin().DrawFormCaption(dc, helper->CaptionBounds(), helper->FormData());
    below.Top = view.GetCaptionHeight();
  }
  if (!view.PaintsCaption() && view.IsQuickAccessToolbarVisible() &&
      !view.IsQuickAccessToolbarBelow()) {
    below.Top = view.QuickAccessToolbarBounds().Bottom;
    Skin().DrawRibbonTopArea(dc, {rect.Left, rect.Top, rect.Right, below.Top});
  }
  Skin().DrawRibbonBackground(dc, below);
}

// Nothing else is drawn there.
void TdxRibbonPainter::DrawEdgeBelowTabs(TcxCanvas* canvas, int bottom) {
  constexpr int kWidth = 2;
  TRect line = ribbon_->ViewInfo().Bounds();
  line.Bottom = bottom;
  line.Top = line.Bottom - kWidth;
  Skin().DrawRibbonBottomEdge(canvas->CanvasHandle(), line);
  canvas->ExcludeRectFromClip(line);
}

void TdxRibbonPainter::DrawGroupsArea(HDC dc, const TRect& rect, bool allowsContext) {
  const TdxRibbonTab* tab = ribbon_->ActiveTab();
  if (!allowsContext || !tab || !tab->Context()) return Skin().DrawTabGroupsArea(dc, rect);
  // Its corners are round.
  TRect inside = rect;
  InflateRect(inside, -1, -1);
  FillRectInColor(dc, inside, tab->Context()->Color());
  Skin().DrawContextTabGroupsArea(dc, rect);
}

void TdxRibbonPainter::DrawQuickAccessToolbar(HDC dc, const TRect& rect, bool active) {
  const TdxRibbonViewInfo& view = ribbon_->ViewInfo();
  Skin().DrawQuickAccessToolbar(
      dc, rect,
      {.active =
           active && (!view.PaintsCaption() || ribbon_->FormCaptionHelper()->FormData().active),
       .hasApplicationButton = view.IsApplicationButtonVisible(),
       .inCaption = view.PaintsCaption(),
       .belowRibbon = view.IsQuickAccessToolbarBelow()});
}

void TdxRibbonPainter::DrawEmptyRibbon(TcxCanvas* canvas) {
  const ScopedState state(canvas);
  canvas->FillRectWithColor(ribbon_->ClientRect(), clSilver);
  canvas->CanvasBrush()->SetColor(clBlack);
  canvas->CanvasBrush()->SetStyle(bsBDiagonal);
  FillRect(canvas->CanvasHandle(), ribbon_->ClientRect(), canvas->CanvasBrush()->Handle());
}

// --- The form's caption ---

void TdxRibbonPainter::DrawFormCaption(TcxCanvas* canvas, const TRect& bounds,
                                       const TdxRibbonFormCaptionData& form) {
  const TdxRibbonViewInfo& view = ribbon_->ViewInfo();
  const HDC dc = canvas->CanvasHandle();
  Skin().DrawFormCaption(dc, bounds, form);
  if (view.IsQuickAccessToolbarInCaption())
    DrawQuickAccessToolbar(dc, view.QuickAccessToolbarBounds(), true);
  if (view.IsApplicationButtonVisible())
    DrawButton(canvas, view.ApplicationButtonImageBounds(), RibbonPart::ApplicationButton);
  else
    DrawFormIcon(canvas, ribbon_->FormCaptionHelper()->IconBounds(), true);
  view.Contexts().Paint(canvas);
  DrawFormCaptionText(canvas, form.active);
}

// The document's name has a colour of its own.
void TdxRibbonPainter::DrawFormCaptionText(TcxCanvas* canvas, bool active) {
  TRect place = ribbon_->ViewInfo().FormCaptionBounds();
  const ScopedState state(canvas);
  canvas->SetCanvasFont(ribbon_->Fonts()->GetFormCaptionFont(active));
  canvas->CanvasBrush()->SetStyle(bsClear);
  const auto draw = [&](const std::string& text) {
    if (!place.IsEmpty())
      canvas->DrawTextInRect(text, place, ctSingleLine | ctVCenter | ctLeft | ctEndEllipsis);
    place.Left += canvas->WidthOfText(text);
  };
  const TColor textColor = canvas->CanvasFont()->Color();
  const std::string text = ribbon_->GetFormCaptionText();
  const std::string document =
      text.starts_with(ribbon_->MDIChildCaption()) ? ribbon_->MDIChildCaption() : std::string();
  if (!document.empty()) {
    const TColor own = ribbon_->Fonts()->DocumentNameColor();
    canvas->CanvasFont()->SetColor(own != clDefault ? own
                                                    : Skin().GetPartColor(scDocumentName, !active));
    draw(document);
    canvas->CanvasFont()->SetColor(textColor);
  }
  draw(text.substr(document.size()));
}

// --- Buttons ---

void TdxRibbonPainter::DrawButton(TcxCanvas* canvas, const TRect& rect, RibbonPart part) {
  if (rect.IsEmpty()) return;
  const RibbonButtonState state = ribbon_->ViewInfo().GetButtonState(part);
  TdxRibbonFadingHelper* fading = ribbon_->Controller().Fading(part);
  // On the application button's menu, which is painted once, a frame of the fade would stay.
  IdxFadingElementData* fade = fading->CanFade() ? fading->Data() : nullptr;
  if (!fade || !fade->DrawFadingFrame(canvas->CanvasHandle(), rect))
    DrawButtonFace(canvas, rect, part, state);
  DrawButtonGlyph(canvas, rect, part, state);
  if (part != RibbonPart::ApplicationButton) canvas->ExcludeRectFromClip(rect);
}

void TdxRibbonPainter::DrawButtonFace(TcxCanvas* canvas, const TRect& rect, RibbonPart part,
                                      RibbonButtonState state) {
  const HDC dc = canvas->CanvasHandle();
  const int skinState = state == rbsPressed ? ssPressed : state == rbsHot ? ssHot : ssNormal;
  const auto side = [part](RibbonPart left) { return part == left ? 1 : 0; };
  if (part == RibbonPart::ApplicationButton)
    Skin().DrawApplicationButton(dc, rect, state);
  else if (IsTabScrollButton(part))
    Skin().DrawGalleryScrollButton(dc, rect, skinState, side(RibbonPart::TabScrollLeft));
  else if (IsGroupsScrollButton(part))
    Skin().DrawInRibbonGalleryScrollBar(dc, rect, skinState, side(RibbonPart::GroupsScrollLeft));
  else if (part == RibbonPart::HelpButton)
    Skin().DrawButtonOrBackground(dc, rect, state);
  else
    Skin().DrawToolButtonOrBackground(dc, rect, state);
}

void TdxRibbonPainter::DrawButtonGlyph(TcxCanvas* canvas, const TRect& rect, RibbonPart part,
                                       RibbonButtonState state) {
  const HDC dc = canvas->CanvasHandle();
  const auto arrow = [&](bool isLeft, int bottom) {
    const TRect room{rect.Left + 2, rect.Top, rect.Right - 2, rect.Bottom - bottom};
    ribbon_->GetPainter()->FillArrow(canvas, room, clBlack, isLeft ? adLeft : adRight);
  };
  switch (part) {
    case RibbonPart::ApplicationButton:
      return DrawApplicationButtonGlyph(
          canvas, ribbon_->ViewInfo().GetApplicationButtonGlyphBounds(),
          ribbon_->ApplicationButton()->StretchGlyph(), ribbon_->ApplicationButton()->Glyph());
    case RibbonPart::TabScrollLeft:
    case RibbonPart::TabScrollRight:
      return arrow(part == RibbonPart::TabScrollLeft, 4);
    case RibbonPart::GroupsScrollLeft:
    case RibbonPart::GroupsScrollRight:
      return Skin().UsesPainterScrollArrows() ? arrow(part == RibbonPart::GroupsScrollLeft, 2)
                                              : void();
    case RibbonPart::HelpButton:
      return Skin().DrawHelpButton(dc, rect);
    case RibbonPart::MDIMinimize:
      return Skin().DrawMDIButton(dc, rect, state, CaptionGlyph::Minimize);
    case RibbonPart::MDIRestore:
      return Skin().DrawMDIButton(dc, rect, state, CaptionGlyph::Restore);
    case RibbonPart::MDIClose:
      return Skin().DrawMDIButton(dc, rect, state, CaptionGlyph::Close);
    default:
      return;
  }
}

void TdxRibbonPainter::DrawApplicationButtonGlyph(TcxCanvas* canvas, const TRect& rect,
                                                  bool stretches, TBitmap* glyph) {
  if (!HasNonEmptyGlyph(glyph)) return DrawFormIcon(canvas, rect, stretches);
  const TRect place = stretches ? rect : RectCenteredBox(rect, glyph->Width(), glyph->Height());
  DrawImageOrGlyph(canvas->CanvasHandle(), place, place, {.glyph = glyph}, imsNormal,
                   {.smooth = true});
}

void TdxRibbonPainter::DrawFormIcon(TcxCanvas* canvas, const TRect& rect, bool stretches) {
  TIcon* icon = GetFormIcon();
  if (!icon || !icon->Handle()) return;
  icon->Draw(canvas->Canvas(), stretches ? rect
                                         : RectCenteredBox(rect, GetSystemMetrics(SM_CXSMICON),
                                                           GetSystemMetrics(SM_CYSMICON)));
}

TIcon* TdxRibbonPainter::GetFormIcon() const {
  auto* form = Cast<TForm>(GetParentForm(ribbon_));
  return form && form->Icon()->Handle() ? form->Icon() : Application()->Icon();
}
