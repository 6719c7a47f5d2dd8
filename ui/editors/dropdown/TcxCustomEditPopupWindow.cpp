#include "TcxCustomEditPopupWindow.h"

#include <algorithm>

#include "ContainerBorders.h"
#include "Keys.h"
#include "LibraryMessages.h"
#include "MessageLoop.h"
#include "Surely.h"
#include "TcxCustomDropDownEdit.h"
#include "TcxEditPopupControlLookAndFeel.h"
#include "WindowRegions.h"
#include "WindowRoutines.h"

// Size and place of the window, and its ways to close. The user's resizing is in PopupResizing.cpp.

void TcxCustomEditPopupWindow::CreateForOwner(TControl* owner) {
  Inherited::CreateForOwner(owner);
  AnchorControl = owner;
  AdjustToControls = false;
}

TcxCustomDropDownEdit* TcxCustomEditPopupWindow::Edit() const {
  return static_cast<TcxCustomDropDownEdit*>(OwnerControl());
}

void TcxCustomEditPopupWindow::PopupFocused(TWinControl* focusControl) {
  // Handlers may have hidden or disabled the editor meanwhile.
  if (Edit() && (!IsControlWindowVisible(Edit()) || !Edit()->CanFocus()))
    return Edit()->DoFinalizePopup();
  // What is entered here is the editor's, also where a program has opened it from elsewhere.
  const Alive alive(this);
  if (Edit() && !Edit()->Focused())
    Finally([&] { Edit()->SetFocus(); },
            [&] {
              if (alive && !Edit()->Focused()) Edit()->DoFinalizePopup();
            });
  if (!alive || (Edit() && !Edit()->Focused())) return;
  Inherited::PopupFocused(focusControl);
}

// --- Layout ---

void TcxCustomEditPopupWindow::Arrange() {
  const ScopedValue arranging(isArranging_, true);
  CalculateSize();
  if (IsDying()) return;
  TPoint place = CalculatePosition();
  CorrectBoundsToDesktop(place);
  SetBounds(place.X, place.Y, Width(), Height());
  ArrangeContent();
  if (IsDying()) return;
  if (const TCustomForm* form = GetParentForm(Edit())) {
    SetAlphaBlend(form->AlphaBlend());
    SetAlphaBlendValue(form->AlphaBlendValue());
    SetTransparentColor(form->TransparentColor());
    SetTransparentColorValue(form->TransparentColorValue());
  }
}

void TcxCustomEditPopupWindow::ArrangeContent() {
  TcxCustomEditPopupWindowViewInfo& info = *ViewInfo();
  info.Painter = Edit()->PopupLookAndFeel()->GetPainter();
  info.Calculate(Width(), Height());
  Edit()->SetPopupContentBounds(info.ClientRect);
  if (!HandleAllocated()) return;
  TRect visible = info.Bounds;
  visible.Right -= kContainerShadowWidth;
  visible.Bottom -= kContainerShadowWidth;
  ApplyWindowRegion(Handle(), CreateShadowWindowRegion(visible, {}, {}, info.Shadow, false));
  Invalidate();
}

TSize TcxCustomEditPopupWindow::CalculateMinSize() {
  TcxCustomEditPopupWindowViewInfo& info = *ViewInfo();
  const TRect border = info.GetBorderExtent();
  TSize size{border.Left + border.Right, border.Top + border.Bottom};
  if (Settings.Sizeable && info.HasSysPanel) {
    info.Calculate(Width(), Height());
    size.cx += info.CloseButtonRect.Width() + info.GripArea.Width() + 10;
  }
  return size;
}

void TcxCustomEditPopupWindow::CalculateSize() {
  const ScopedValue arranging(isArranging_, true);
  ViewInfo()->GripCorner = coBottomRight;
  AnchorBounds = Edit()->GetPopupOwnerBounds();
  const TSize content = Edit()->AdjustPopupWidth();
  if (IsDying()) return;
  TSize size = GetWantedSize(content);
  if (Settings.Sizeable) {
    size.cx = std::max(size.cx, Settings.MinWidth);
    size.cy = std::max(size.cy, Settings.MinHeight);
  }
  const TSize least = CalculateMinSize();
  SetBounds(Left(), Top(), std::max(size.cx, least.cx), std::max(size.cy, least.cy));
}

TSize TcxCustomEditPopupWindow::GetWantedSize(TSize content) {
  const TRect border = ViewInfo()->GetBorderExtent();
  if (Settings.AutoSize)
    return {content.cx + border.Left + border.Right, content.cy + border.Top + border.Bottom};
  return {Settings.Width > 0 ? Settings.Width : AnchorBounds.Width(),
          Settings.Height > 0 ? Settings.Height : Settings.MinHeight};
}

TSize TcxCustomEditPopupWindow::GetMaxClientSize() {
  AnchorBounds = Edit()->GetPopupOwnerBounds();
  const TRect owner = GetOwnerScreenBounds();
  const TRect work = GetDesktopWorkArea({owner.Left, owner.Top});
  const TRect border = ViewInfo()->GetBorderExtent();
  const int shadow = ViewInfo()->Shadow ? kContainerShadowWidth : 0;
  TSize room{work.Width(), work.Height()};
  if (PopupDirection == popdVertical)
    room.cy = std::min(std::max(work.Bottom - owner.Bottom, owner.Top + shadow - work.Top),
                       work.Height());
  else
    room.cx = std::max(work.Right - owner.Right, owner.Left + shadow - work.Left) + 1;
  return {room.cx - border.Left - border.Right, room.cy - border.Top - border.Bottom};
}

bool TcxCustomEditPopupWindow::CanAdjustSizeToDesktop() const {
  return Edit()->ActiveProperties()->CanFitPopupToDesktop();
}

void TcxCustomEditPopupWindow::CorrectBoundsToDesktop(TPoint& place) {
  const ScopedValue arranging(isArranging_, true);
  Inherited::CorrectBoundsToDesktop(place);
}

bool TcxCustomEditPopupWindow::StaysWhenOwnerMoves() const {
  return Edit() && Edit()->IsInplace();
}

TPoint TcxCustomEditPopupWindow::CalculatePosition() {
  AnchorBounds = Edit()->GetPopupOwnerBounds();
  TPoint place = Inherited::CalculatePosition();
  UpdateGripCorner(place);
  if (ViewInfo()->Shadow && ViewInfo()->GrowsUp()) place.Y += kContainerShadowWidth;
  return place;
}

// The corner that is away from the editor moves; it grows backwards where it hangs on a later edge.
void TcxCustomEditPopupWindow::UpdateGripCorner(TPoint place) {
  const TRect owner = GetOwnerScreenBounds();
  const TRect work = GetDesktopWorkArea({owner.Left, owner.Top});
  const auto growsBack = [](bool alignedEnd, int start, int end, int ownerStart, int ownerEnd,
                            int workStart, int workEnd) {
    return (alignedEnd && end == ownerEnd && start > workStart) || end == ownerStart ||
           (end == workEnd && start < ownerEnd);
  };
  const bool left = growsBack(HorzAlignment == phaRight, place.X, place.X + Width(), owner.Left,
                              owner.Right, work.Left, work.Right);
  const bool up = growsBack(PopupDirection == popdHorizontal && VertAlignment == pvaBottom, place.Y,
                            place.Y + Height(), owner.Top, owner.Bottom, work.Top, work.Bottom);
  ViewInfo()->GripCorner = up     ? (left ? coTopLeft : coTopRight)
                           : left ? coBottomLeft
                                  : coBottomRight;
}

// --- Closing ---

void TcxCustomEditPopupWindow::CloseUpOnModalResult() {
  const TModalResult result = ModalResult();
  SetModalResult(mrNone);
  // A refused choice leaves it open, and its loop running.
  Surely([&] {
    Edit()->CloseUp(result == mrOk ? curEnter : result == mrCancel ? curCancel : curNone);
  });
}

void TcxCustomEditPopupWindow::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CXM_PASSCHAR:
      // If it did not open, the editor itself would get it, and pass it on again.
      if (const HWND focused = GetFocus(); IsOpen() && ::IsChild(Handle(), focused))
        SendMessage(focused, WM_CHAR, message.WParam);
      return;
    case CM_DIALOGKEY:
      // Esc that nobody in the window wants.
      if (message.WParam != VK_ESCAPE || !CaptureFocus() || isResizing_) break;
      message.Result = 1;
      return Edit()->CloseUp(curCancel);
    default:
      break;
  }
  Inherited::Dispatch(message);
}
