#include <algorithm>

#include "Numbers.h"
#include "Store.h"
#include "SystemMetrics.h"
#include "TBitmap.h"
#include "TcxCustomEdit.h"
#include "TcxCustomEditViewData.h"
#include "ThemedPart.h"

// Where the buttons of an editor stand, how wide they are and in which state.

TcxLookAndFeelKind KindOfButtonStyle(TcxEditButtonStyle style) {
  constexpr TcxLookAndFeelKind kinds[] = {lfStandard, lfStandard,  lfFlat,    lfFlat,
                                          lfFlat,     lfUltraFlat, lfOffice11};
  return kinds[style];
}

TcxEditButtonStyle TcxCustomEditViewData::ResolveButtonStyle(const TcxCustomEditViewInfo& info) {
  if (const TcxEditButtonStyle own = style_->ButtonStyle(); own != btsDefault) return own;
  if (isInplace_ || (info.BorderStyle == cbsNone && !style_->HotTrack())) {
    constexpr TcxEditButtonStyle ofKinds[] = {btsFlat, bts3D, btsUltraFlat, btsOffice11};
    return ofKinds[style_->LookAndFeel()->Kind()];
  }
  constexpr TcxEditButtonStyle ofBorders[] = {btsSimple, btsHotFlat,   bts3D,      btsFlat,
                                              bts3D,     btsUltraFlat, btsOffice11};
  return ofBorders[style_->BorderStyle()];
}

void TcxCustomEditViewData::CalculateButtonsViewInfo(TcxCanvas* canvas, const TRect& bounds,
                                                     TPoint point, TcxCustomEditViewInfo* viewInfo,
                                                     TcxMouseButton button, TShiftState shift,
                                                     bool isMouseEvent) {
  TcxCustomEditViewInfo& info = *viewInfo;
  info.ButtonsInfo.clear();
  info.PressedButton = info.SelectedButton = -1;
  const bool isHot = info.ContainerState.Has(cxcsHot);
  const bool isActive = isHot || info.ContainerState.Has(cxcsActive);
  const TcxEditButtonTransparency transparency = style_->ButtonTransparency();
  if (transparency == ebtHideInactive && !isActive) return;
  if (transparency == ebtHideUnselected && !isHot) return;

  const TcxEditButtons* buttons = properties_->Buttons();
  for (int i = 0; i < buttons->Count(); ++i) {
    if (!buttons->Items(i)->Visible()) continue;
    info.ButtonsInfo.emplace_back().Index = i;
    InitButtonViewInfo(canvas, viewInfo, static_cast<int>(info.ButtonsInfo.size()) - 1);
  }
  if (info.ButtonsInfo.empty()) return;
  // The last one stands at the outer edge of its side.
  TRect rest = bounds;
  bool hasLeft = false;
  bool hasRight = false;
  for (int i = static_cast<int>(info.ButtonsInfo.size()); i-- > 0;) {
    TcxEditButtonViewInfo& at = info.ButtonsInfo[i];
    CalculateButtonBounds(canvas, viewInfo, rest, i);
    bool& hasOuter = at.IsLeftAligned ? hasLeft : hasRight;
    (at.IsLeftAligned ? at.IsLeftmost : at.IsRightmost) = !hasOuter;
    hasOuter = true;
  }
  if (info.ButtonsOnly && rest.Width() > 0 && !isMeasuring_) {
    StretchButtons(viewInfo, rest.Width());
    rest.Right = rest.Left;
  }
  info.ClientRect = rest;
  TakeButtonStates(info, point, button, shift, isMouseEvent);
}

void TcxCustomEditViewData::InitButtonViewInfo(TcxCanvas*, TcxCustomEditViewInfo* viewInfo,
                                               int index) {
  TcxEditButtonViewInfo& info = viewInfo->ButtonsInfo[index];
  TcxEditButton* button = properties_->Buttons()->Items(info.Index);
  info.Style = ResolveButtonStyle(*viewInfo);
  info.Kind = button->Kind();
  info.VisibleCaption = button->VisibleCaption();
  info.Hint = button->Hint();
  info.Glyph = button->HasGlyph() ? button->Glyph() : nullptr;
  info.ContentAlignment = button->ContentAlignment();
  info.TextColor = button->TextColor();
  info.BackgroundColor = viewInfo->BackgroundColor;
  info.IsComboButton = info.Kind == bkDown && properties_->Buttons()->VisibleCount() == 1;
  info.IsDefault = button->Default();
  info.IsLeftAligned = button->LeftAlignment() && !viewInfo->ButtonsOnly;
  info.IsStretchable = button->Stretchable();
  info.HasGradient = style_->GradientButtons();
  const TcxEditButtonTransparency transparency = style_->ButtonTransparency();
  const bool isActive =
      viewInfo->ContainerState.Has(cxcsActive) || viewInfo->ContainerState.Has(cxcsHot);
  info.IsTransparent = transparency == ebtAlways || (transparency == ebtInactive && !isActive);
  info.Width = button->Width();
  if (info.Width == 0) OnGetDefaultButtonWidth(this, info.Index, info.Width);
}

int TcxCustomEditViewData::NeededButtonWidth(TcxCanvas* canvas, const TcxCustomEditViewInfo& info,
                                             const TcxEditButtonViewInfo& button) {
  int frame = 4;
  if (info.NativeStyle) {
    const TRect insets = button.IsComboButton
                             ? ThemedPart(tcComboBox, CP_DROPDOWNBUTTON).InsetsOr({})
                             : ThemedPart(tcButton, BP_PUSHBUTTON).InsetsOr({});
    frame = insets.Left + insets.Right;
  }
  if (button.Width > 0) return std::max(button.Width, frame);
  if (button.Kind == bkGlyph && button.Glyph) return button.Glyph->Width() + frame;
  const int least = GetSystemMetrics(SM_CYHSCROLL);
  if (button.Kind != bkText) return least;
  canvas->SetCanvasFont(info.Font);
  return std::max(canvas->WidthOfText(button.VisibleCaption) + 3 + frame, least);
}

void TcxCustomEditViewData::CalculateButtonBounds(TcxCanvas* canvas,
                                                  TcxCustomEditViewInfo* viewInfo, TRect& rect,
                                                  int index) {
  TcxEditButtonViewInfo& button = viewInfo->ButtonsInfo[index];
  const int width = NeededButtonWidth(canvas, *viewInfo, button);
  const int taken = std::clamp(width, 0, std::max(rect.Width(), 0));
  button.Bounds = button.VisibleBounds = {};
  if (taken == 0) return;
  button.VisibleBounds = rect;
  if (button.IsLeftAligned)
    rect.Left = button.VisibleBounds.Right = rect.Left + taken;
  else
    rect.Right = button.VisibleBounds.Left = rect.Right - taken;
  button.Bounds = button.VisibleBounds;
  if (button.IsLeftAligned)
    button.Bounds.Right = button.Bounds.Left + width;
  else
    button.Bounds.Left = button.Bounds.Right - width;
}

// By their widths, so that they keep their proportions.
void TcxCustomEditViewData::StretchButtons(TcxCustomEditViewInfo* viewInfo, int extraWidth) {
  auto& buttons = viewInfo->ButtonsInfo;
  const auto canStretch = [&](const TcxEditButtonViewInfo& button) {
    return button.IsStretchable && !IsButtonNotStretched(button.Index);
  };
  const bool all = std::ranges::none_of(buttons, canStretch);
  int total = 0;
  for (const auto& button : buttons)
    if (all || canStretch(button)) total += button.Bounds.Width();
  int left = viewInfo->BorderRect.Left;
  for (auto& button : buttons) {
    int width = button.Bounds.Width();
    if (all || canStretch(button)) {
      // What rounding leaves goes to the last one.
      const int share = total > 0 ? MulDiv(extraWidth, width, total) : extraWidth;
      total -= width;
      extraWidth -= share;
      width += share;
    }
    button.Bounds.Left = left;
    button.Bounds.Right = left += width;
    button.VisibleBounds = button.Bounds;
  }
}

void TcxCustomEditViewData::TakeButtonStates(TcxCustomEditViewInfo& info, TPoint point,
                                             TcxMouseButton button, TShiftState shift, bool) {
  const int held = Edit ? Edit->PressedButton() : -1;
  const bool isPress = shift.Has(ssLeft) && (button == cmbLeft || held >= 0);
  for (std::size_t i = 0; i < info.ButtonsInfo.size(); ++i) {
    TcxEditButtonViewInfo& at = info.ButtonsInfo[i];
    const bool isOver = !IsDesigning && PtInRect(at.VisibleBounds, point);
    const bool isPressed =
        isOver && isPress && (held < 0 || held == at.Index) && CanPressButton(&info, at.Index);
    if (!Enabled || !properties_->Buttons()->Items(at.Index)->Enabled())
      at.State = cxbsDisabled;
    else if (isPressed || IsButtonShownPressed(&info, at.Index))
      at.State = cxbsPressed;
    else if (isOver && !shift.Has(ssLeft) && held < 0)
      at.State = cxbsHot;
    if (isPressed && at.State == cxbsPressed) info.PressedButton = at.Index;
    if (isOver && at.State != cxbsDisabled) info.SelectedButton = at.Index;
    CalculateButtonNativeInfo(&info, at);
  }
}

void TcxCustomEditViewData::AskForButtonStates(TcxCustomEditViewInfo* viewInfo, TPoint point) {
  if (!viewInfo->OnGetButtonState) return;
  const Alive alive(viewInfo);
  for (std::size_t i = 0; i < viewInfo->ButtonsInfo.size(); ++i) {
    TcxButtonState state = viewInfo->ButtonsInfo[i].State;
    viewInfo->OnGetButtonState(viewInfo, viewInfo->ButtonsInfo[i].Index, state);
    // The editor may have gone, or have other buttons.
    if (!alive || i >= viewInfo->ButtonsInfo.size()) return;
    TcxEditButtonViewInfo& button = viewInfo->ButtonsInfo[i];
    if (!Store(button.State, state)) continue;
    if (viewInfo->PressedButton == button.Index && state != cxbsPressed)
      viewInfo->PressedButton = -1;
    if (!IsDesigning && PtInRect(button.VisibleBounds, point))
      viewInfo->SelectedButton = state == cxbsDisabled ? -1 : button.Index;
    CalculateButtonNativeInfo(viewInfo, button);
  }
}

void TcxCustomEditViewData::CalculateButtonNativeInfo(TcxCustomEditViewInfo* viewInfo,
                                                      TcxEditButtonViewInfo& button) {
  button.NativePart = 0;
  if (!viewInfo->NativeStyle) return;
  if (!button.IsComboButton)
    button.NativePart = BP_PUSHBUTTON;
  else if (isInplace_)
    button.NativePart = CP_DROPDOWNBUTTON;
  else
    button.NativePart = button.IsLeftAligned ? CP_DROPDOWNBUTTONLEFT : CP_DROPDOWNBUTTONRIGHT;
  constexpr int states[] = {1, 1, 2, 3, 4};
  button.NativeState = states[button.State];
}
