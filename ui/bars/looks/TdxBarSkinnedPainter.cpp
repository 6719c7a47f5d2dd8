#include "TdxBarSkinnedPainter.h"

#include <algorithm>

#include "BarDrawing.h"
#include "BarSkinParts.h"
#include "DrawText.h"
#include "IdxSkin.h"
#include "Input.h"
#include "SavedClip.h"
#include "TcxLookAndFeel.h"
#include "TdxBar.h"
#include "TdxBarControl.h"
#include "TdxBarItemControl.h"
#include "TdxBarManager.h"
#include "TdxBarScreenTipRepository.h"
#include "TdxBarScreenTipViewInfo.h"
#include "TdxBarSubMenuControl.h"
#include "WindowPainting.h"

namespace {

int PartState(const TdxBarItemControlDrawParams& params, int part) {
  if (part == params.HotPartIndex && params.CanSelect) return ssHot;
  if ((params.CanSelect && params.DrawSelected) || params.HotPartIndex != kNoHotPart)
    return params.Enabled ? ssHighlighted : ssDisabledHighlighted;
  return params.Enabled ? ssNormal : ssDisabled;
}

int ButtonPartState(const TdxBarButtonLikeControlDrawParams& params, int part) {
  if (params.IsCustomizing)
    return params.Down ? ssChecked : params.DroppedDown ? ssDroppedDown : ssNormal;
  const bool isHot = part == params.HotPartIndex;
  if (part == 1) {
    if (params.DroppedDown) return ssDroppedDown;
    const bool isQuiet = params.HotPartIndex == kNoHotPart && !params.SelectedByKey;
    return params.Down && isQuiet ? ssChecked : PartState(params, part);
  }
  if (params.Pressed) return ssPressed;
  if (params.Down) {
    if (params.DroppedDown) return ssHighlighted;
    return isHot || (params.SelectedByKey && !params.IsDropDown) ? ssCheckedHot : ssChecked;
  }
  if (params.DroppedDown)
    return params.ItemControl->GetPartCount() > 1 ? ssHighlighted : ssDroppedDown;
  return PartState(params, part);
}

int EditButtonState(const TdxBarEditLikeControlDrawParams& params, int part, bool pressed = false) {
  if (params.IsCustomizing) return ssNormal;
  if (part == epSecondButton && pressed) return ssPressed;
  if (params.DroppedDown) return part == epSecondButton ? ssHot : ssDroppedDown;
  return PartState(params, part);
}

int SpinButtonState(const TdxBarSpinEditControlDrawParams& params, int part) {
  if (params.IsCustomizing) return ssNormal;
  if (params.ActiveButton == part && params.HotPartIndex == part) return ssDroppedDown;
  const int state = PartState(params, part);
  const int hot = params.HotPartIndex;
  const bool isElsewhere = hot == 1 || hot == 2 || hot == kBesideParts || hot == kNoHotPart;
  return state == ssHighlighted && isElsewhere ? ssNormal : state;
}

bool IsLarge(const TdxBarItemControlDrawParams& params) {
  return params.ViewSize() == vsLarge && !params.IsInMenu();
}

int BarState(TdxBarControl* control) {
  return control->MarkState() == msHot ? ssHot : ssNormal;
}

constexpr int EvenAbove(int value) {
  return (value + 1) & ~1;
}

}  // namespace

void TdxBarSkinnedPainter::Create(TObject* skinned) {
  skinned_ = skinned;
  Inherited::Create(skinned);
}

IdxSkin* TdxBarSkinnedPainter::Skin() const {
  return Supports<IdxSkin>(skinned_);
}
bool TdxBarSkinnedPainter::HasLookAndFeelSkin() const {
  return !Skin()->GetSkinName().empty();
}
void TdxBarSkinnedPainter::Draw(HDC dc, const TRect& rect, int part, int state) const {
  if (!rect.IsEmpty()) Skin()->DrawBackground(dc, rect, part, state);
}

void TdxBarSkinnedPainter::AssignLookAndFeel(TdxBarManager* manager, TcxLookAndFeel* target) {
  Inherited::AssignLookAndFeel(manager, target);
  target->SetNativeStyle(false);
  target->SetSkinName(Skin()->GetSkinName());
  if (!HasLookAndFeelSkin()) target->SetKind(lfOffice11);
}

// --- Bars ---

namespace {
TRect WindowRectOf(TdxBarControl* control) {
  return {0, 0, control->Width(), control->Height()};
}
}  // namespace

void TdxBarSkinnedPainter::DrawBarNonClientArea(TdxBarControl* control, HDC dc) {
  Draw(dc, WindowRectOf(control), bspBar, BarState(control));
  DrawBarCaption(control, dc);
}

void TdxBarSkinnedPainter::DrawBarCaption(TdxBarControl* control, HDC dc) {
  const TRect caption = Skin()->GetCaptionRect(WindowRectOf(control), bspBar);
  if (!caption.IsEmpty())
    Skin()->DrawCaption(dc, control->GetCaption(), caption, bspBar, BarState(control));
}

void TdxBarSkinnedPainter::DrawBarControlBackground(TdxBarControl* control, HDC dc) {
  // The frame is a part of the same picture.
  const TRect offsets = control->NonClientOffsets(control->DockingStyle());
  TRect window = WindowRectOf(control);
  OffsetRect(window, -offsets.Left, -offsets.Top);
  Draw(dc, window, bspBar, BarState(control));
}

void TdxBarSkinnedPainter::DrawBarBackground(TdxBarControl* control, const BarFill& fill) {
  const SavedClip clip(fill.dc);
  IntersectClipRect(fill.dc, fill.rect);
  DrawBarControlBackground(control, fill.dc);
}
void TdxBarSkinnedPainter::FillDockedBarBackground(TdxBarControl* control, const BarFill& fill) {
  Draw(fill.dc, fill.rect, bspBar, BarState(control));
}

TRect TdxBarSkinnedPainter::GetFloatingBarCaptionRect(TdxBarControl* control) {
  return Skin()->GetCaptionRect(WindowRectOf(control), bspBar);
}
TRect TdxBarSkinnedPainter::CalcBarNonClientOffsets(TdxBar*, TdxBarDockingStyle, bool) {
  return Skin()->GetContentOffsets(bspBar);
}
int TdxBarSkinnedPainter::GetBarRowOffset() {
  return Skin()->GetPartSize(bspBar);
}

void TdxBarSkinnedPainter::SetBarWindowRegion(TCustomdxBarControl* control) {
  if (control->HandleAllocated())
    SetWindowRgn(control->WindowHandle(),
                 CreateRoundRectRgn(0, 0, control->Width() + 1, control->Height() + 1, 2, 2), true);
}

void TdxBarSkinnedPainter::DrawToolbarSeparator(TCustomdxBarControl* control, HDC dc,
                                                const TRect& rect, bool isHorizontal,
                                                HBRUSH brush) {
  control->DrawBackground(dc, rect, brush);
  Draw(dc, rect, isHorizontal ? bspSeparatorHorz : bspSeparatorVert);
}

void TdxBarSkinnedPainter::DrawMarkBackground(TdxBarControl* control, HDC dc, const TRect& rect,
                                              HBRUSH brush) {
  control->DrawBackground(dc, rect, brush);
  DrawMarkForFading(control, dc, rect, control->MarkState());
}
void TdxBarSkinnedPainter::DrawMarkForFading(TdxBarControl*, HDC dc, const TRect& rect,
                                             TdxBarMarkState state) {
  if (state != msNormal) Draw(dc, rect, bspSmallButton, state == msHot ? ssHighlighted : ssPressed);
}
void TdxBarSkinnedPainter::DrawMarkGlyphs(TdxBarControl* control, HDC dc, const TRect& rect) {
  Draw(dc, rect, control->IsTruncated() ? bspMarkWithChevron : bspMark,
       control->MarkState() == msHot       ? ssHot
       : control->MarkState() == msDropped ? ssPressed
                                           : ssNormal);
}

// --- Items ---

int TdxBarSkinnedPainter::GetTextItemHeight(TcxCanvas* canvas) {
  return canvas->HeightOfText("Wg") + 3;
}
int TdxBarSkinnedPainter::GetImageMarginX() {
  const TRect offsets = Skin()->GetContentOffsets(bspSmallButton);
  return offsets.Left + offsets.Right;
}
int TdxBarSkinnedPainter::GetImageMarginY() {
  const TRect offsets = Skin()->GetContentOffsets(bspSmallButton);
  return offsets.Top + offsets.Bottom;
}
int TdxBarSkinnedPainter::GetItemWidthForImage(int width) {
  return EvenAbove(std::max(width, 16) + GetImageMarginX());
}
int TdxBarSkinnedPainter::GetItemHeightForImage(int height) {
  return EvenAbove(std::max(height, 16) + GetImageMarginY());
}

TColor TdxBarSkinnedPainter::GetItemTextColor(Params params, bool, bool) {
  const TColor color =
      Skin()->GetPartColor(params.IsInMenu() ? bscMenuText : bscItemText, PartState(params, 0));
  return color == clDefault ? clBtnText : color;
}
BarTextColors TdxBarSkinnedPainter::GetDisabledItemTextColors(Params params, bool selected,
                                                              bool flat) {
  const TColor color = GetItemTextColor(params, selected, flat);
  return {color, color};
}

TRect TdxBarSkinnedPainter::GetItemCaptionRect(Params params) {
  if (!IsLarge(params)) return Inherited::GetItemCaptionRect(params);
  const TSize size = LargeCaptionOf(params).Size();
  return {0, 0, size.cx, size.cy};
}

LargeCaption TdxBarSkinnedPainter::LargeCaptionOf(Params params) {
  return {params.Canvas, params.Caption, params.IsDropDown ? GetSmallGlyphMargins() : TSize(), true};
}

void TdxBarSkinnedPainter::DrawItemCaptionText(Params params, const TRect& rect, unsigned format,
                                               TAlignment alignment) {
  if (!IsLarge(params)) return Inherited::DrawItemCaptionText(params, rect, format, alignment);
  const LargeCaption caption = LargeCaptionOf(params);
  caption.PlaceLines(rect, [&](const std::string& line, const TRect& place) {
    DrawItemText(params,
                 {.text = line, .rect = place, .format = DT_SINGLELINE, .enabled = params.Enabled});
  });
  if (params.IsDropDown)
    Draw(params.Dc(), caption.ArrowRect(rect), bspDropDownArrow, PartState(params, 1));
}

void TdxBarSkinnedPainter::DrawItemGlyphAt(Params params, const BarGlyphState& state,
                                           const TcxImageSource& image, const TRect& glyph,
                                           const TRect& area) {
  if (state.down && params.IsInMenu()) {
    const int side = std::min(area.Width(), area.Height()) - 2;
    Draw(params.Dc(), RectCenteredBoxOfSize(area, {side, side}),
         state.isCheck ? bspCheck : bspCheckGround, params.Enabled ? ssNormal : ssDisabled);
  }
  if (!state.isCheck) Inherited::DrawItemGlyphAt(params, state, image, glyph, area);
}

TRect TdxBarSkinnedPainter::CalcLargeGlyphRect(Params params, TSize image, const TRect& area) {
  TRect room = area;
  if (params.HasText()) room.Bottom -= GetItemCaptionRect(params).Height();
  return RectCenteredBoxOfSize(room, image);
}

// --- Buttons ---

void TdxBarSkinnedPainter::DrawButtonControl(ButtonParams params, const TRect& rect) {
  if (params.IsInMenu()) return Inherited::DrawButtonControl(params, rect);
  FillBarBackground(params, rect);
  IdxFadingElementData* fade = params.ItemControl->FadingElementData();
  // A press is seen at once.
  const bool isSoft = fade && !params.Pressed && !params.DroppedDown;
  if (!isSoft || !fade->DrawFadingFrame(params.Dc(), rect)) DrawButtonForFading(params, rect);
  TRect area = rect;
  if (params.HasText() && !IsLarge(params))
    params.PaintType == ptVertical ? area.Bottom = area.Top + params.ImageSize.cy
                                   : area.Right = area.Left + params.ImageSize.cx;
  TRect glyph = Bounds(rect.Left, rect.Top, 0, 0);
  if (params.HasIcon())
    glyph = DrawItemGlyph(params,
                          {.hot = params.DrawSelected,
                           .down = params.Down,
                           .pressed = params.Pressed,
                           .enabled = params.ItemControl->DrawsImageEnabled()},
                          area);
  if (params.HasText()) {
    TAlignment alignment = taLeftJustify;
    const TRect caption = CalcButtonCaptionRect(params, rect, glyph, alignment);
    DrawButtonCaption(params, caption, alignment);
  }
  if (params.IsDropDown && !params.ArrowHidden) DrawButtonArrow(params, rect);
}

void TdxBarSkinnedPainter::DrawButtonForFading(ButtonParams params, const TRect& rect) {
  const HDC dc = params.Dc();
  const bool isSplit =
      params.IsDropDown && !params.ArrowHidden && params.ItemControl->GetPartCount() > 1;
  TRect face = rect;
  TRect arrow = rect;
  if (isSplit) CalcButtonControlLayout(params, face, arrow);
  const int faceState = ButtonPartState(params, 0);
  const int arrowState = ButtonPartState(params, 1);
  if (params.PlaceInGroup == bgplNone) {
    const bool isLarge = params.ViewSize() != vsSmall;
    if (!isSplit) return Draw(dc, rect, isLarge ? bspLargeButton : bspSmallButton, faceState);
    Draw(dc, face, isLarge ? bspLargeButtonFace : bspSmallButtonFace, faceState);
    return Draw(dc, arrow, isLarge ? bspLargeButtonArrow : bspSmallButtonArrow, arrowState);
  }
  // Buttons of a group stand in one frame.
  const bool isFirst = BeginsButtonGroup(params.PlaceInGroup);
  const bool isLast = EndsButtonGroup(params.PlaceInGroup);
  const auto shrunk = [&](TRect part, bool left, bool right) {
    return TRect{part.Left + left, part.Top, part.Right - right, part.Bottom};
  };
  Draw(dc, shrunk(face, isFirst, isLast && !isSplit), bspGroupButton, faceState);
  if (isSplit) {
    Draw(dc, shrunk(arrow, false, isLast), bspGroupButton, arrowState);
    Draw(dc, {arrow.Left - 1, rect.Top, arrow.Left + 1, rect.Bottom}, bspGroupSplitSeparator,
         arrowState);
  }
  if (isFirst) Draw(dc, {rect.Left, rect.Top, rect.Left + 2, rect.Bottom}, bspGroupLeft);
  isLast ? Draw(dc, {rect.Right - 2, rect.Top, rect.Right, rect.Bottom}, bspGroupRight)
         : Draw(dc, {rect.Right - 1, rect.Top, rect.Right, rect.Bottom}, bspGroupSeparator,
                isSplit ? arrowState : faceState);
}

void TdxBarSkinnedPainter::CalcButtonControlLayout(ButtonParams params, TRect& face, TRect& arrow) {
  if (!params.IsDropDown) return;
  if (!IsLarge(params)) return Inherited::CalcButtonControlLayout(params, face, arrow);
  face.Bottom -= GetItemCaptionRect(params).Height() + 2;
  arrow.Top = face.Bottom;
}

TRect TdxBarSkinnedPainter::CalcButtonCaptionRect(ButtonParams params, const TRect& face,
                                                  const TRect& glyph, TAlignment& alignment) {
  TRect caption = face;
  if (IsLarge(params)) {
    alignment = taCenter;
    const int height = GetItemCaptionRect(params).Height();
    // Without a picture above it, it stands in the middle.
    const bool isAlone = !params.HasIcon() && params.ItemControl->GetPartCount() == 1;
    caption.Bottom -= isAlone ? (face.Height() - height) / 2 : 1;
    caption.Top = caption.Bottom - height;
    return caption;
  }
  alignment = taLeftJustify;
  const int gap = GetArrowPartOffsets().Left;
  const int indent = params.ItemControl->GetTextOffset();
  params.PaintType == ptVertical
      ? caption.Top = params.HasIcon() ? glyph.Bottom + gap : face.Top + indent
      : caption.Left = params.HasIcon() ? glyph.Right + gap : face.Left + indent;
  return caption;
}

int TdxBarSkinnedPainter::AddArrowPartWidth(ButtonParams params, int width) {
  return params.IsDropDown && !params.ArrowHidden && !params.IsInMenu() && !IsLarge(params)
             ? width + params.ArrowSize.cx + GetArrowPartOffsets().Right
             : width;
}

void TdxBarSkinnedPainter::DrawButtonArrow(ButtonParams params, const TRect& rect) {
  TRect room = rect;
  // A sub-item's arrow follows its text, also downwards.
  if (params.PaintType == ptVertical && params.ItemControl->GetPartCount() == 1)
    room.Top = std::max(room.Bottom - params.ArrowSize.cx, room.Top);
  else
    room.Left = std::max(room.Right - params.ArrowSize.cx, room.Left);
  if (params.IsInMenu())
    return Draw(params.Dc(), RectCenteredBoxOfSize(room, {4, 7}), bspArrowRight);
  if (IsLarge(params)) return;  // the caption has it
  Draw(params.Dc(), RectCenteredBoxOfSize(room, GetSmallGlyphMargins()), bspDropDownArrow,
       ButtonPartState(params, 1));
}

void TdxBarSkinnedPainter::DrawSplitArrowPart(ButtonParams params, const TRect& rect) {
  DrawButtonArrow(params, rect);
  if (!params.IsInMenu() || params.DrawSelected || params.ViewSize() == vsLarge) return;
  const int height = params.ItemControl->Parent()->Metrics().Scaled(14);
  FillRectInColor(
      params.Dc(),
      Bounds(rect.Right - params.ArrowSize.cx, (rect.Top + rect.Bottom - height) / 2, 1, height),
      Skin()->GetPartColor(bscMenuSplitLine));
}
void TdxBarSkinnedPainter::DrawSubItemArrow(ButtonParams params, const TRect& rect) {
  DrawButtonArrow(params, rect);
}

// --- Menus ---

int TdxBarSkinnedPainter::GetIconColumnWidth(TCustomdxBarControl* control) {
  return Inherited::GetIconColumnWidth(control) + (control->GetKind() == bkSubMenu ? 2 : 0);
}

void TdxBarSkinnedPainter::FillSubMenuBackground(TdxBarSubMenuControl* menu, const BarFill& fill) {
  const SavedClip clip(fill.dc);
  IntersectClipRect(fill.dc, fill.rect);
  const TRect client = menu->ClientRect();
  const int column = menu->ItemsRect().Left + menu->Metrics().iconAreaSize;
  Draw(fill.dc, {client.Left, client.Top, column, client.Bottom}, bspMenuColumn);
  Draw(fill.dc, {column, client.Top, column + 2, client.Bottom}, bspMenuColumnEdge);
  Draw(fill.dc, {column + 2, client.Top, client.Right, client.Bottom}, bspMenuGround);
}

void TdxBarSkinnedPainter::DrawSubMenuBorder(TdxBarSubMenuControl* menu, HDC dc,
                                             const TRect& rect) {
  {
    const SavedClip clip(dc);
    ExcludeClipRect(dc, Inside(rect, GetSubMenuBorderWidth()));
    Draw(dc, rect, bspDropDownBorder);
  }
  if (!menu->IsDetachable()) return;
  const TRect band = menu->DetachCaptionRect();
  FillRectInColor(dc, band, Skin()->GetPartColor(bscMenuDetachArea));
  DrawDetachCaption(menu, dc, band);
}

void TdxBarSkinnedPainter::DrawSubMenuItemBackground(Params params, const TRect& rect) {
  if (!params.DrawSelected) return;
  const bool isSplit = params.IsDropDown && params.ItemControl->GetPartCount() > 1;
  const bool isOpen = params.ItemControl->IsDroppedDown();
  if (!isSplit)
    return Draw(params.Dc(), rect, bspSmallButton, params.Enabled ? ssHot : ssDisabledHighlighted);
  Draw(params.Dc(), params.ItemControl->Part(0), bspSmallButtonFace, ssHot);
  Draw(params.Dc(), params.ItemControl->Part(1), bspSmallButtonArrow,
       isOpen ? ssHot : PartState(params, 1));
}

void TdxBarSkinnedPainter::DrawSubMenuSeparator(TdxBarSubMenuControl* menu, TdxBarItemControl*,
                                                TcxCanvas* canvas, const TRect& rect) {
  DrawSubMenuSeparatorLine(canvas,
                           {rect.Left + menu->Metrics().iconAreaSize + 7,
                            rect.Bottom - GetSubMenuSeparatorSize(), rect.Right, rect.Bottom});
}
void TdxBarSkinnedPainter::DrawSubMenuSeparatorLine(TcxCanvas* canvas, const TRect& rect) {
  Draw(canvas->CanvasHandle(), rect, bspMenuSeparator);
}

int TdxBarSkinnedPainter::GetDetachCaptionHeight(TdxBarSubMenuControl* menu) {
  return TdxBarPainter::GetDetachCaptionHeight(menu);
}
void TdxBarSkinnedPainter::DrawDetachCaption(TdxBarSubMenuControl* menu, HDC dc,
                                             const TRect& rect) {
  Draw(dc, rect, bspDetachBand, menu->IsDetachCaptionSelected() ? ssHot : ssNormal);
}

int TdxBarSkinnedPainter::GetSubMenuScrollButtonHeight(TdxBarSubMenuControl* menu) {
  return (Inherited::GetSubMenuScrollButtonHeight(menu) * 3 - 18) / 4;
}
void TdxBarSkinnedPainter::DrawSubMenuScrollButtonFrame(TdxBarSubMenuControl* menu,
                                                        TcxCanvas* canvas, const TRect& rect,
                                                        bool) {
  Draw(canvas->CanvasHandle(), rect, bspScrollArea,
       PtInRect(rect, menu->ScreenToClient(GetCursorPos())) ? ssHot : ssNormal);
}
void TdxBarSkinnedPainter::DrawSubMenuScrollArrow(TdxBarSubMenuControl* menu, TcxCanvas* canvas,
                                                  const TRect& rect, bool bottom, TColor) {
  Inherited::DrawSubMenuScrollArrow(menu, canvas, rect, bottom, Skin()->GetPartColor(bscMenuText));
}
void TdxBarSkinnedPainter::DrawSubMenuMarkSelection(TdxBarSubMenuControl*, HDC dc,
                                                    const TRect& rect) {
  Draw(dc, rect, bspSmallButton, ssHot);
}
void TdxBarSkinnedPainter::DrawSubMenuMarkGlyph(TdxBarSubMenuControl*, HDC dc, const TRect& rect,
                                                bool) {
  const int side = rect.Height() - 2;
  Draw(dc, RectCenteredBoxOfSize(rect, {side, side}), bspMenuMark);
}

// --- The application menu ---

void TdxBarSkinnedPainter::DrawApplicationMenuBorder(TdxBarSubMenuControl*, HDC dc,
                                                     const TRect& rect) {
  const SavedClip clip(dc);
  ExcludeClipRect(dc, Inside(rect, 2));
  Draw(dc, rect, bspApplicationMenuBorder);
}

void TdxBarSkinnedPainter::FillApplicationMenuRect(TdxBarSubMenuControl*, TcxCanvas* canvas,
                                                   const TRect& content, const TRect& area) {
  const HDC dc = canvas->CanvasHandle();
  const TRect frame = Inside(content, -2);
  Draw(dc, {area.Left, area.Top, area.Right, frame.Top}, bspApplicationMenuHeader);
  Draw(dc, {area.Left, frame.Bottom, area.Right, area.Bottom}, bspApplicationMenuFooter);
  const TColor side = Skin()->GetPartColor(bscApplicationMenuSide);
  FillRectInColor(dc, {area.Left, frame.Top, frame.Left, frame.Bottom}, side);
  FillRectInColor(dc, {frame.Right, frame.Top, area.Right, frame.Bottom}, side);
  FrameRectInColor(dc, frame, Skin()->GetPartColor(bscApplicationMenuOuterFrame));
  FrameRectInColor(dc, Inside(frame), Skin()->GetPartColor(bscApplicationMenuInnerFrame));
}

void TdxBarSkinnedPainter::DrawApplicationMenuButton(ButtonParams params, const TRect& rect) {
  FillBarBackground(params, rect);
  Draw(params.Dc(), rect, bspApplicationMenuButton, params.DrawSelected ? ssHot : ssNormal);
  const int icon = params.HasIcon() ? params.ImageSize.cx : 0;
  const int width = icon + TdxBarPainter::GetItemCaptionRect(params).Width();
  TRect content = rect;
  content.Left += std::max((rect.Width() - width) / 2, 0);
  if (icon)
    DrawItemGlyph(params,
                  {.hot = params.DrawSelected, .enabled = params.ItemControl->DrawsImageEnabled()},
                  {content.Left, rect.Top, content.Left + icon, rect.Bottom});
  content.Left += icon;
  Inherited::DrawItemCaptionText(params, content, DT_SINGLELINE, taLeftJustify);
}

void TdxBarSkinnedPainter::FillExtraPaneBackground(TCustomdxBarControl*, const BarFill& fill) {
  FillRectInColor(fill.dc, fill.rect, Skin()->GetPartColor(bscMenuExtraPane));
  Draw(fill.dc, RectWithWidth(fill.rect, 2), bspMenuColumnEdge);
}
void TdxBarSkinnedPainter::DrawExtraPaneSeparator(TcxCanvas* canvas, const TRect& rect,
                                                  bool isHorizontal) {
  Draw(canvas->CanvasHandle(), rect, isHorizontal ? bspExtraPaneLineHorz : bspExtraPaneLineVert);
}

// --- Screen tips ---

TdxBarCustomHintViewInfo* TdxBarSkinnedPainter::CreateHintViewInfo(TdxBarManager* manager,
                                                                   const std::string& text,
                                                                   const std::string& shortCut,
                                                                   TdxBarScreenTip* screenTip) {
  const TdxBarScreenTipRepository* repository = screenTip ? screenTip->Repository() : nullptr;
  if (repository && repository->ShowDescription)
    return New<TdxBarScreenTipViewInfo>(static_cast<TdxBarPainter*>(this), manager, screenTip, text,
                                        shortCut);
  const bool hasTitle =
      screenTip && !screenTip->UseHintAsHeader() && !screenTip->Header()->Text().empty();
  const std::string title = hasTitle ? screenTip->Header()->Text() : text;
  return New<TdxBarLikeHintScreenTipViewInfo>(static_cast<TdxBarPainter*>(this), manager,
                                              title.empty() ? title : title + shortCut);
}

TColor TdxBarSkinnedPainter::GetScreenTipTitleTextColor() {
  return Skin()->GetPartColor(bscTipTitle);
}
TColor TdxBarSkinnedPainter::GetScreenTipDescriptionTextColor() {
  return Skin()->GetPartColor(bscTipDescription);
}
void TdxBarSkinnedPainter::DrawScreenTipBackground(TcxCanvas* canvas, const TRect& rect) {
  Draw(canvas->CanvasHandle(), rect, bspScreenTip);
}
void TdxBarSkinnedPainter::DrawScreenTipFooterSeparator(TcxCanvas* canvas, const TRect& rect) {
  FillRectInColor(canvas->CanvasHandle(), Bounds(rect.Left, rect.Top, rect.Width(), 1),
                  Skin()->GetPartColor(bscTipLine));
  FillRectInColor(canvas->CanvasHandle(), Bounds(rect.Left, rect.Top + 1, rect.Width(), 1),
                  clWhite);
}

// --- Fields ---

int TdxBarSkinnedPainter::CalcComboBoxArrowWidth(int digitWidth) {
  constexpr int kOfSkin = 19;
  return HasLookAndFeelSkin() ? kOfSkin : digitWidth + 8;
}

TColor TdxBarSkinnedPainter::GetEditControlBackgroundColor(Params params) {
  const TColor color = Skin()->GetPartColor(bscEditFace, PartState(params, epField));
  return color == clDefault ? Inherited::GetEditControlBackgroundColor(params) : color;
}
TColor TdxBarSkinnedPainter::GetEditTextColor() {
  return Skin()->GetPartColor(bscEditText, ssNormal);
}
TColor TdxBarSkinnedPainter::GetDisabledEditTextColor() {
  return Skin()->GetPartColor(bscEditText, ssDisabled);
}

void TdxBarSkinnedPainter::DrawEditLikeSelection(EditParams params, const TRect& rect) {
  const int state = params.Enabled ? ssHighlighted : ssDisabledHighlighted;
  Draw(params.Dc(), rect, bspSmallButton, state);
  const TColor frame = Skin()->GetPartColor(bscEditSelectionFrame, state);
  if (frame != clDefault) FrameRectInColor(params.Dc(), RectInflatedBy(rect, 0, -1), frame);
}

TRect TdxBarSkinnedPainter::DrawEditItemFrame(EditParams params, const TRect& rect) {
  FrameRectInColor(params.Dc(), rect,
                   Skin()->GetPartColor(bscEditFrame, EditButtonState(params, epField)));
  return Inside(rect);
}

void TdxBarSkinnedPainter::FillEditLikeBackground(Params params, const TRect& rect, int state) {
  HasLookAndFeelSkin() ? FillRectInColor(params.Dc(), rect, GetEditControlBackgroundColor(params))
                       : Draw(params.Dc(), rect, bspEditButton, state);
}

TRect TdxBarSkinnedPainter::DrawEditLikeButtonArea(Params params, const TRect& rect, int state) {
  if (HasLookAndFeelSkin() || state < ssHot || state > ssCheckedHot) return rect;
  FrameRectInColor(params.Dc(), rect, Skin()->GetPartColor(bscEditHotFrame, state));
  return Inside(rect);
}

void TdxBarSkinnedPainter::DrawComboButton(EditParams params, const TRect& rect) {
  const int state = EditButtonState(params, epButton);
  const TRect inner = DrawEditLikeButtonArea(params, rect, state);
  FillEditLikeBackground(params, inner, state);
  HasLookAndFeelSkin() ? Draw(params.Dc(), inner, bspComboButtonOfSkin, state)
                       : Draw(params.Dc(), RectCenteredBoxOfSize(rect, GetSmallGlyphMargins()),
                              bspDropDownArrow, state);
}

int TdxBarSkinnedPainter::GetCustomButtonWidth(const TRect& rect) {
  constexpr int kOfSkin = 19;
  return HasLookAndFeelSkin() ? kOfSkin : Inherited::GetCustomButtonWidth(rect);
}
void TdxBarSkinnedPainter::DrawCustomButton(EditParams params, const TRect& rect,
                                            const BarGlyphState& glyph) {
  const int state = EditButtonState(params, epSecondButton, glyph.pressed);
  const TRect inner = DrawEditLikeButtonArea(params, rect, state);
  FillEditLikeBackground(params, inner, state);
  HasLookAndFeelSkin() ? Draw(params.Dc(), inner, bspCustomButtonOfSkin, state)
                       : DrawEllipsisGlyph(params, rect, glyph);
}

int TdxBarSkinnedPainter::GetSpinButtonsWidth(const TRect& rect) {
  constexpr int kOfSkin = 17;
  return HasLookAndFeelSkin() ? kOfSkin : rect.Height() / 2 * 8 / 5 + 1;
}
void TdxBarSkinnedPainter::DrawSpinButton(SpinParams params, const TRect& rect,
                                          TdxBarEditPart button) {
  const int state = SpinButtonState(params, button);
  if (HasLookAndFeelSkin())
    return Draw(params.Dc(), rect, button == epButton ? bspSpinUpOfSkin : bspSpinDownOfSkin, state);
  const TRect inner = DrawEditLikeButtonArea(params, rect, state);
  FillEditLikeBackground(params, inner, state);
  DrawSpinArrow(params, CalcSpinArrowPosition(params, rect, button), button);
}

// --- Other items ---

void TdxBarSkinnedPainter::FillProgressBarBackground(const TdxBarProgressControlDrawParams& params,
                                                     TRect& rect) {
  Inherited::FillProgressBarBackground(params, rect);
  Draw(params.Dc(), rect, bspProgressGround);
  InflateRect(rect, -2, -2);
}
void TdxBarSkinnedPainter::FillItemRect(Params params, const TRect& rect, HBRUSH) {
  Draw(params.Dc(), rect, bspProgressFill);
}
void TdxBarSkinnedPainter::DrawProgressBlock(Params params, const TRect& rect, HBRUSH) {
  Draw(params.Dc(), rect, bspProgressBlock);
}

void TdxBarSkinnedPainter::DrawStaticItemBorder(StaticParams params, TRect& rect) {
  if (params.BorderStyle == sbsNone) return;
  FrameRectInColor(params.Dc(), rect, Skin()->GetPartColor(bscEditFrame));
  InflateRect(rect, -1, -1);
}

void TdxBarSkinnedPainter::DrawSeparatorCaption(const TdxBarSeparatorControlDrawParams& params,
                                                const TRect& rect) {
  Draw(params.Dc(), rect, bspSeparatorCaption);
  Inherited::DrawItemCaptionText(params, RectInsideMargins(rect, GetSeparatorCaptionOffsets()),
                                 DT_SINGLELINE, params.Alignment);
}

void TdxBarSkinnedPainter::DrawInPlaceSubItemBackground(SubItemParams params, const TRect& rect) {
  Draw(params.Dc(), rect, bspMenuColumn);
  if (params.DrawSelected) DrawSubMenuItemBackground(params, rect);
}
void TdxBarSkinnedPainter::DrawInPlaceSubItemArrow(SubItemParams params, const TRect& rect) {
  const BarMetrics& metrics = params.ItemControl->Parent()->Metrics();
  const TSize size{metrics.Scaled(4), metrics.Scaled(7)};
  params.Expanded ? Draw(params.Dc(), RectCenteredBoxOfSize(rect, {size.cy, size.cx}), bspArrowDown)
                  : Draw(params.Dc(), RectCenteredBoxOfSize(rect, size), bspArrowRight);
}
TColor TdxBarSkinnedPainter::GetDateNavigatorHeaderColor() {
  return Skin()->GetPartColor(bscDateHeader);
}
