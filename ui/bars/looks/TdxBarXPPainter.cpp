#include "TdxBarXPPainter.h"

#include <algorithm>

#include "BarBrushes.h"
#include "BarDrawing.h"
#include "Fills.h"
#include "SavedClip.h"
#include "TdxBarBackgrounds.h"
#include "TdxBarControl.h"
#include "TdxBarItemControl.h"
#include "TdxBarManager.h"
#include "TdxBarSubMenuControl.h"
#include "TdxDockControl.h"
#include "ThemeManager.h"
#include "Tones.h"

namespace {

void Draw(TdxThemeClass themeClass, HDC dc, int part, int state, const TRect& rect,
          const TRect* clip = nullptr) {
  DrawThemeBackground(CachedThemeHandle(themeClass), dc, part, state, rect, clip);
}

TColor ColorOf(TdxThemeClass themeClass, int part, int state, ThemeColorProperty property,
               TColor fallback) {
  COLORREF color = ColorToRGB(fallback);
  GetThemeColor(CachedThemeHandle(themeClass), part, state, property, color);
  return static_cast<TColor>(color);
}

TColor FieldBorderColor() {
  return ColorOf(tcComboBox, CP_DROPDOWNBUTTON, 1, TMT_BORDERCOLOR, clBtnShadow);
}

constexpr int kChecked = 5;   // a state of TP_BUTTON
constexpr int kFarAway = 12;  // beyond a part's rounded corners

// Down, or to the right.
void DrawArrowTo(bool down, HDC dc, const TRect& rect, bool isEnabled = true) {
  const int state = isEnabled ? TS_NORMAL : TS_DISABLED;
  down ? Draw(tcToolBar, dc, TP_SPLITBUTTONDROPDOWN, state, rect)
       : Draw(tcMenu, dc, MP_SUBMENU, state, rect);
}

// The mark's arrow: a line tells it from that of a drop-down button beside it.
void DrawLinedArrow(HDC dc, const TRect& rect, bool pointsDown) {
  constexpr int kLine = 7;
  constexpr int kBeside = 3;
  DrawArrowTo(pointsDown, dc, RectOffsetBy(rect, pointsDown ? 0 : 2, pointsDown ? 2 : 0));
  const TRect box = RectCenteredBox(rect, kLine, kLine);
  const TPoint middle = RectCenterPoint(rect);
  FillRectInColor(dc,
                  pointsDown ? Bounds(box.Left, middle.Y - kBeside, kLine, 1)
                             : Bounds(middle.X - kBeside, box.Top, 1, kLine),
                  static_cast<TColor>(ToneColor(Tones::kMark)));
}

constexpr int ThemeStateOf(BarButtonState state) {
  return state == bbHot        ? TS_HOT
         : state == bbPressed  ? TS_PRESSED
         : state == bbDisabled ? TS_DISABLED
                               : TS_NORMAL;
}
constexpr int ThemeStateOf(TdxBarMarkState state) {
  return state == msHot ? TS_HOT : state == msDropped ? TS_PRESSED : TS_NORMAL;
}

}  // namespace

// --- Bars ---

HBRUSH TdxBarXPPainter::GetToolbarBackgroundBrush(TCustomdxBarControl* control) {
  return control->BarManager()->Brushes().Get(bbrThemeToolbar);
}

void TdxBarXPPainter::FillDockBackground(TdxDockControl* dock, const BarFill& fill) {
  // All of it is one surface, whatever part of it is painted.
  TRect surface = dock->ClientRect();
  OffsetRect(surface, fill.origin.Left, fill.origin.Top);
  Draw(tcRebar, fill.dc, RP_BACKGROUND, 1, surface, &fill.rect);
}

void TdxBarXPPainter::FillFloatingBarBackground(TdxBarControl* control, const BarFill& fill) {
  TBitmap* picture = control->BarManager()->Backgrounds()->Bar();
  if (HasNonEmptyGlyph(picture)) return PaintBackgroundRect(fill, picture);
  Draw(tcRebar, fill.dc, RP_BACKGROUND, 1, fill.rect);
}

int TdxBarXPPainter::GetGripBandSize() {
  TSize size;
  GetThemePartSize(CachedThemeHandle(tcRebar), RP_GRIPPER, 1, size);
  return size.cx + 2;
}

void TdxBarXPPainter::DrawGrip(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH) {
  if (!control->HasGrip()) return;
  const int size = GetGripBandSize();
  TRect grip = Inside(rect, 2);
  control->IsRealVertical() ? grip.Bottom = grip.Top + size : grip.Right = grip.Left + size;
  Draw(tcRebar, dc, control->IsRealVertical() ? RP_GRIPPERVERT : RP_GRIPPER, 1, grip);
}

void TdxBarXPPainter::DrawToolbarSeparator(TCustomdxBarControl* control, HDC dc, const TRect& rect,
                                           bool isHorizontal, HBRUSH brush) {
  control->DrawBackground(dc, rect, brush);
  Draw(tcToolBar, dc, isHorizontal ? TP_SEPARATORVERT : TP_SEPARATOR, 1,
       RectInflatedBy(rect, isHorizontal ? -3 : 0, isHorizontal ? 0 : -3));
}

void TdxBarXPPainter::DrawMarkBackground(TdxBarControl* control, HDC dc, const TRect& rect,
                                         HBRUSH brush) {
  control->DrawBackground(dc, rect, brush);
  Draw(tcToolBar, dc, TP_BUTTON, ThemeStateOf(control->MarkState()), rect);
}

void TdxBarXPPainter::DrawMarkGlyphs(TdxBarControl* control, HDC dc, const TRect& rect) {
  const bool isVertical = control->IsRealVertical();
  if (!control->IsTruncated()) return DrawLinedArrow(dc, rect, !isVertical);
  // Two arrows to what did not fit, and beside them the one that opens the menu.
  const TPoint middle = RectCenterPoint(rect);
  for (const int shift : {-2, 2})
    DrawArrowTo(isVertical, dc,
                isVertical
                    ? TRect{rect.Left + 1, rect.Top + shift, middle.X + 1, rect.Bottom + shift}
                    : TRect{rect.Left + shift, rect.Top + 1, rect.Right + shift, middle.Y + 1});
  DrawArrowTo(!isVertical, dc,
              isVertical ? TRect{middle.X, rect.Top, rect.Right - 1, rect.Bottom}
                         : TRect{rect.Left, middle.Y, rect.Right, rect.Bottom - 1});
}

void TdxBarXPPainter::DrawMDIButton(TdxBarControl* control, HDC dc, const TRect& rect,
                                    BarMdiButton button, BarButtonState state) {
  constexpr int kParts[] = {WP_MDIMINBUTTON, WP_MDIRESTOREBUTTON, WP_MDICLOSEBUTTON};
  control->DrawBackground(dc, rect, control->GetBackgroundBrush());
  Draw(tcWindow, dc, kParts[button], ThemeStateOf(state), rect);
}

// --- Floating bars ---

TColor TdxBarXPPainter::GetFloatingBarCaptionTextColor(TdxBarControl* control) {
  return control->BarManager()->MainFormActive() ? clBtnText : clGrayText;
}

// As the mark of a docked bar.
void TdxBarXPPainter::DrawCustomizeButton(TdxBarControl* control, HDC dc, const TRect& rect) {
  const TRect button = Inside(rect);
  Draw(tcToolBar, dc, TP_BUTTON, ThemeStateOf(control->MarkState()), button);
  DrawLinedArrow(dc, button, true);
}

TSize TdxBarXPPainter::GetCaptionButtonSize() {
  TSize size;
  const int room = GetFloatingBarCaptionHeight();
  if (!GetThemePartSize(CachedThemeHandle(tcWindow), WP_SMALLCLOSEBUTTON, 1, size))
    return {room, room};
  return {std::min(size.cx, room), std::min(size.cy, room)};
}

void TdxBarXPPainter::DrawFloatingBarBorder(TdxBarControl* control, HDC dc, const TRect& window,
                                            const TRect&, HBRUSH brush) {
  control->DrawBackground(dc, window, brush);
  FrameRectInColor(dc, window, FieldBorderColor());
}

void TdxBarXPPainter::DrawCaptionButtonBackground(TdxBarControl* control, HDC dc, const TRect& rect,
                                                  BarButtonState state) {
  control->DrawBackground(dc, rect, control->GetBackgroundBrush());
  Draw(tcToolBar, dc, TP_BUTTON, ThemeStateOf(state), rect);
}

void TdxBarXPPainter::DrawCloseButton(TdxBarControl* control, HDC dc, const TRect& rect) {
  Draw(tcWindow, dc, WP_SMALLCLOSEBUTTON, ThemeStateOf(control->CloseButtonState()), rect);
}

// --- Buttons ---

int TdxBarXPPainter::GetTextItemHeight(TcxCanvas* canvas) {
  constexpr int kLeast = 24;
  return std::max(canvas->HeightOfText("Wg") + 8, kLeast);
}
int TdxBarXPPainter::GetDropDownArrowWidth(TdxBarManager* manager) {
  return Inherited::GetDropDownArrowWidth(manager) + 3;
}
int TdxBarXPPainter::GetLargeButtonArrowWidth(TdxBarManager* manager) {
  return Inherited::GetLargeButtonArrowWidth(manager) + 3;
}

void TdxBarXPPainter::DrawButtonFace(ButtonParams params, const BarGlyphState& state,
                                     const TRect& rect) {
  if (params.IsInMenu()) {
    if (!state.down || state.isCheck) return;
    // A picture that is checked lies on a small button.
    const int side = std::min(rect.Width(), rect.Height()) - 2;
    return Draw(tcToolBar, params.Dc(), TP_BUTTON, kChecked, RectCenteredBox(rect, side, side));
  }
  if (const HBRUSH own = params.ItemControl->BackgroundBrush()) FillRect(params.Dc(), rect, own);
  if (params.IsOnMainMenu)
    return Draw(tcMenu, params.Dc(), MP_BARITEM,
                state.droppedDown ? TS_PRESSED
                : state.hot       ? TS_HOT
                                  : TS_NORMAL,
                rect);
  const bool isOpen = state.droppedDown && !state.hasArrowPart;
  const int look = !params.Enabled                  ? TS_DISABLED
                   : state.pressed || isOpen        ? TS_PRESSED
                   : state.down                     ? kChecked
                   : state.hot || state.droppedDown ? TS_HOT
                                                    : TS_NORMAL;
  // With an arrow part both are halves of one button.
  TRect whole = rect;
  if (state.hasArrowPart) whole.Right += kFarAway;
  Draw(tcToolBar, params.Dc(), TP_SPLITBUTTON, look, whole, &rect);
}

void TdxBarXPPainter::DrawArrowPartBackground(ButtonParams params, const TRect& rect, HBRUSH) {
  if (params.IsInMenu()) return;
  const bool isEnabled = params.Enabled && params.DropDownEnabled;
  const bool isHot = params.DrawSelected || params.Pressed || params.Down;
  const int look = !isEnabled           ? TS_DISABLED
                   : params.DroppedDown ? TS_PRESSED
                   : isHot              ? TS_HOT
                                        : TS_NORMAL;
  TRect whole = rect;
  whole.Left -= kFarAway;
  Draw(tcToolBar, params.Dc(), TP_BUTTON, look, whole, &rect);
  // The line between the halves: the left border of a button that is higher than this one.
  whole = RectInflatedBySides(rect, 0, kFarAway, kFarAway, kFarAway);
  const TRect line{rect.Left, rect.Top + 1, rect.Left + 1, rect.Bottom - 1};
  Draw(tcToolBar, params.Dc(), TP_BUTTON, look, whole, &line);
}

void TdxBarXPPainter::DrawButtonArrow(ButtonParams params, const TRect& rect) {
  DrawArrowTo(!params.IsInMenu(), params.Dc(), rect, params.Enabled && params.DropDownEnabled);
}

void TdxBarXPPainter::DrawSubItemArrow(ButtonParams params, const TRect& rect) {
  constexpr int kRoom = 20;
  TRect arrow = rect;
  params.PaintType == ptVertical ? arrow.Top = arrow.Bottom - kRoom
                                 : arrow.Left = arrow.Right - kRoom;
  DrawArrowTo(params.PaintType == ptHorizontal, params.Dc(), arrow, params.Enabled);
}

void TdxBarXPPainter::DrawArrow(const BarArrowArgs& args) {
  DrawArrowTo(args.pointsDown, args.dc, args.rect, args.enabled);
}

void TdxBarXPPainter::DrawCornerCheck(Params params, const BarGlyphState& state,
                                      const TRect& area) {
  if (state.down)
    Draw(tcMenu, params.Dc(), MP_CHECK, params.Enabled ? TS_NORMAL : TS_DISABLED, area);
}

// --- Menus ---

namespace {
constexpr int kIconColumn = 26;
constexpr int kIconGap = 4;
}  // namespace

int TdxBarXPPainter::GetIconColumnWidth(TCustomdxBarControl* control) {
  return std::max(Inherited::GetIconColumnWidth(control), control->Metrics().Scaled(kIconColumn));
}
int TdxBarXPPainter::GetSubMenuItemCaptionIndent(TCustomdxBarControl* control) {
  return GetSubMenuIconAreaSize(control) + kIconGap;
}

void TdxBarXPPainter::FillSubMenuBackground(TdxBarSubMenuControl* menu, const BarFill& fill) {
  TBitmap* picture = menu->GetBackgroundBitmap();
  if (HasNonEmptyGlyph(picture)) return PaintBackgroundRect(fill, picture);
  Draw(tcMenu, fill.dc, MP_POPUP, 1, menu->ClientRect(), &fill.rect);
}

void TdxBarXPPainter::DrawSubMenuBorder(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) {
  // The border is a part of the ground, which a picture covers.
  if (HasNonEmptyGlyph(menu->GetBackgroundBitmap())) {
    const SavedClip clip(dc);
    ExcludeClipRect(dc, Inside(rect));
    Draw(tcMenu, dc, MP_POPUP, 1, rect);
  }
  if (menu->IsDetachable()) DrawDetachCaption(menu, dc, menu->DetachCaptionRect());
}

void TdxBarXPPainter::DrawSubMenuItemBackground(Params params, const TRect& rect) {
  if (params.ItemControl->IsNonRecent()) FillRectInColor(params.Dc(), rect, clBtnFace);
  if (params.DrawSelected) Draw(tcMenu, params.Dc(), MP_POPUPITEM, TS_HOT, rect);
}

TRect TdxBarXPPainter::CalcSubMenuSeparatorRect(TdxBarSubMenuControl* menu, TdxBarItemControl*,
                                                const TRect& item) {
  return {item.Left, item.Top - menu->GetBorderWidth(), item.Right, item.Top};
}
void TdxBarXPPainter::DrawSubMenuSeparator(TdxBarSubMenuControl*, TdxBarItemControl*,
                                           TcxCanvas* canvas, const TRect& rect) {
  DrawSubMenuSeparatorLine(canvas, rect);
}
void TdxBarXPPainter::DrawSubMenuSeparatorLine(TcxCanvas* canvas, const TRect& rect) {
  Draw(tcMenu, canvas->CanvasHandle(), MP_SEPARATOR, 1, rect);
}

void TdxBarXPPainter::DrawDetachCaption(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) {
  if (menu->IsDetachCaptionSelected()) Draw(tcMenu, dc, MP_POPUPITEM, TS_HOT, rect);
  constexpr int kDots = 33;
  Draw(tcRebar, dc, RP_GRIPPERVERT, 1, RectCenteredBox(rect, kDots, rect.Height()));
}

void TdxBarXPPainter::DrawSubMenuScrollArrow(TdxBarSubMenuControl*, TcxCanvas* canvas,
                                             const TRect& rect, bool bottom, TColor) {
  Draw(tcSpin, canvas->CanvasHandle(), bottom ? SPNP_DOWN : SPNP_UP, TS_NORMAL, rect);
}

void TdxBarXPPainter::DrawSubMenuMarkSelection(TdxBarSubMenuControl*, HDC dc, const TRect& rect) {
  Draw(tcMenu, dc, MP_POPUPITEM, TS_HOT, rect);
}
void TdxBarXPPainter::DrawSubMenuMarkGlyph(TdxBarSubMenuControl*, HDC dc, const TRect& rect, bool) {
  DrawArrowTo(true, dc, rect);
}

// --- Fields ---

TColor TdxBarXPPainter::GetEditBackgroundColor() {
  return ColorOf(tcEdit, EP_EDITTEXT, ETS_NORMAL, TMT_FILLCOLOR, clWindow);
}
TColor TdxBarXPPainter::GetDisabledEditBackgroundColor(TCustomdxBarControl*) {
  return ColorOf(tcEdit, EP_EDITTEXT, ETS_DISABLED, TMT_FILLCOLOR, clBtnFace);
}
TColor TdxBarXPPainter::GetEditTextColor() {
  return ColorOf(tcEdit, EP_EDITTEXT, ETS_NORMAL, TMT_TEXTCOLOR, clWindowText);
}
TColor TdxBarXPPainter::GetDisabledEditTextColor() {
  return ColorOf(tcEdit, EP_EDITTEXT, ETS_DISABLED, TMT_TEXTCOLOR, clGrayText);
}

void TdxBarXPPainter::DrawEditLikeSelection(EditParams params, const TRect& rect) {
  DrawSubMenuItemBackground(params, rect);
}

TRect TdxBarXPPainter::DrawEditItemFrame(EditParams params, const TRect& rect) {
  const int state = !params.Enabled                        ? ETS_DISABLED
                    : params.Focused || params.DroppedDown ? ETS_FOCUSED
                    : IsEditLikeSelected(params)           ? ETS_HOT
                                                           : ETS_NORMAL;
  DrawThemeField(params.Dc(), state, rect, ColorToRGB(GetEditControlBackgroundColor(params)));
  return RectInsideMargins(rect, GetEditBorderOffsets());
}

void TdxBarXPPainter::DrawComboButton(EditParams params, const TRect& rect) {
  const int state = !params.Enabled                                          ? TS_DISABLED
                    : params.DroppedDown                                     ? TS_PRESSED
                    : params.DrawSelected && params.HotPartIndex == epButton ? TS_HOT
                                                                             : TS_NORMAL;
  FillRectInColor(params.Dc(), rect, GetEditControlBackgroundColor(params));
  Draw(tcComboBox, params.Dc(), CP_DROPDOWNBUTTONRIGHT, state, rect);
}

void TdxBarXPPainter::DrawEditButtonFrame(Params params, TRect& rect, const BarGlyphState& state) {
  Draw(tcToolBar, params.Dc(), TP_BUTTON,
       !state.enabled  ? TS_DISABLED
       : state.pressed ? TS_PRESSED
       : state.hot     ? TS_HOT
                       : TS_NORMAL,
       rect);
}

void TdxBarXPPainter::FillSpinEditBackground(SpinParams params, const TRect& rect) {
  FillRectInColor(params.Dc(), rect, GetEditControlBackgroundColor(params));
}

void TdxBarXPPainter::DrawSpinButton(SpinParams params, const TRect& rect, TdxBarEditPart button) {
  FillRectInColor(params.Dc(), rect, GetEditControlBackgroundColor(params));
  Draw(tcSpin, params.Dc(), button == epButton ? SPNP_UP : SPNP_DOWN,
       ThemeStateOf(GetSpinButtonState(params, button)), rect);
}

// --- Other items ---

TColor TdxBarXPPainter::GetHighlightColor() {
  return ColorOf(tcProgress, PP_CHUNK, 1, TMT_FILLCOLOR, clHighlight);
}

void TdxBarXPPainter::FillProgressBarBackground(const TdxBarProgressControlDrawParams& params,
                                                TRect& rect) {
  FillBarBackground(params, rect);
  const int part = params.PaintType == ptVertical ? PP_BARVERT : PP_BAR;
  const TRect bar = rect;
  Draw(tcProgress, params.Dc(), part, 1, bar);
  GetThemeBackgroundContentRect(CachedThemeHandle(tcProgress), part, 1, bar, rect);
}

void TdxBarXPPainter::DrawProgressBlocks(const TdxBarProgressControlDrawParams& params,
                                         const TRect& rect, HBRUSH) {
  Draw(tcProgress, params.Dc(), params.PaintType == ptVertical ? PP_CHUNKVERT : PP_CHUNK, 1, rect);
}
void TdxBarXPPainter::FillItemRect(Params params, const TRect& rect, HBRUSH) {
  Draw(tcProgress, params.Dc(), params.PaintType == ptVertical ? PP_CHUNKVERT : PP_CHUNK, 1, rect);
}

void TdxBarXPPainter::DrawDropDownListBorder(HDC dc, const TRect& rect, TColor color) {
  Inherited::DrawDropDownListBorder(dc, rect, color);
  FrameRectInColor(dc, rect, FieldBorderColor());
}

void TdxBarXPPainter::DrawStaticItemBorder(StaticParams params, TRect& rect) {
  if (params.BorderStyle == sbsNone) return;
  FrameRectInColor(params.Dc(), rect, FieldBorderColor());
  rect = RectInsideMargins(rect, GetStaticItemBorderWidths(params.BorderStyle));
}

void TdxBarXPPainter::DrawInPlaceSubItemBackground(SubItemParams params, const TRect& rect) {
  FillBarBackground(params, rect);
  if (params.DrawSelected) return Draw(tcMenu, params.Dc(), MP_POPUPITEM, TS_HOT, rect);
  Draw(tcRebar, params.Dc(), RP_BACKGROUND, 1, rect);
}

void TdxBarXPPainter::DrawDateNavigatorButton(HDC dc, const TRect& rect, const std::string& caption,
                                              bool pressed) {
  FillRectInColor(dc, rect, clWindow);
  Draw(tcToolBar, dc, TP_BUTTON, pressed ? TS_PRESSED : TS_HOT, rect);
  DrawCenteredText(dc, rect, caption, false);
}
