#include "BarFrame.h"

#include "Clipping.h"
#include "FollowMouse.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "TdxBar.h"
#include "TdxBarControl.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "cxGeometry.h"

TPoint BarFrame::InWindow(TPoint screen) const {
  const TRect window = GetWindowRect(control_->WindowHandle());
  return {screen.X - window.Left, screen.Y - window.Top};
}

// --- Mouse ---

int BarFrame::HitTest(TPoint screen, int inherited) const {
  if (inherited == HTCLIENT) return inherited;
  if (control_->IsPopupControl()) return HTBORDER;
  if (!control_->IsDocked()) return HitTestFloating(InWindow(screen));
  const TPoint client = control_->ScreenToClient(screen);
  if (control_->HasSizeGrip() && client.X >= control_->ClientWidth()) return HTBOTTOMRIGHT;
  if (!control_->HasGrip()) return inherited;
  return (control_->IsRealVertical() ? client.Y : client.X) < 0 ? HTCAPTION : inherited;
}

int BarFrame::HitTestFloating(TPoint point) const {
  TdxBarPainter* painter = control_->GetPainter();
  const int width = painter->GetFloatingBarBorderWidth();
  const int height = painter->GetFloatingBarBorderHeight();
  if (point.Y < height) return HTTOP;
  if (point.X >= control_->Width() - width) return HTRIGHT;
  if (point.Y >= control_->Height() - height) return HTBOTTOM;
  if (point.X < width) return HTLEFT;
  if (control_->HasCloseButton() && PtInRect(painter->GetCloseButtonRect(control_), point))
    return HTCLOSE;
  return HTCAPTION;
}

bool BarFrame::IsOnCloseButton(TPoint screen) const {
  return control_->HasCloseButton() &&
         PtInRect(control_->GetPainter()->GetCloseButtonRect(control_), InWindow(screen));
}

void BarFrame::MouseMoved(TPoint screen) {
  if (control_->IsDocked() || control_->IsPopupControl()) return;
  control_->BeginHotTracking({}, control_->ScreenToClient(screen), nullptr);
  control_->SetCloseButtonState(IsOnCloseButton(screen) ? bbHot : bbNormal);
}

void BarFrame::PressCloseButton() {
  bool isOn = true;
  const bool isReleased = FollowMouseUntilReleased(control_->WindowHandle(), [&](TPoint mouse) {
    if (IsDying()) return false;
    isOn = IsOnCloseButton(mouse);
    control_->SetCloseButtonState(isOn ? bbPressed : bbNormal);
    return true;
  });
  if (IsDying()) return;
  control_->SetCloseButtonState(bbNormal);
  if (!isReleased || !isOn) return;
  const ObjectLink bar(control_->Bar());
  const ObjectLink manager(control_->BarManager());
  bar->SetVisible(false);
  if (manager) manager->DesignerModified();
  if (manager && bar) manager->OnBarClose(manager.Get(), bar.Get());
}

// --- Painting ---

void BarFrame::Paint(HDC dc) const {
  const HWND window = control_->WindowHandle();
  const TRect frame{0, 0, control_->Width(), control_->Height()};
  TRect client = GetClientRect(window);
  const TPoint offset = control_->GetBackgroundOffset();
  OffsetRect(client, offset);
  ExcludeClipRect(dc, client);
  TdxBarPainter* painter = control_->GetPainter();
  if (painter->DrawsWholeBarFrame()) return painter->DrawBarNonClientArea(control_, dc);
  painter->DrawBarBackground(control_, {.dc = dc,
                                        .rect = frame,
                                        .origin = frame,
                                        .brush = painter->GetBarBackgroundBrush(control_)});
  control_->IsDocked() ? PaintDocked(dc, frame) : PaintFloating(dc, frame);
}

void BarFrame::PaintDocked(HDC dc, const TRect& frame) const {
  TdxBarPainter* painter = control_->GetPainter();
  const HBRUSH brush = painter->GetBarBackgroundBrush(control_);
  if (control_->Bar()->BorderStyle() == bbsSingle)
    return painter->DrawGrip(control_, dc, frame, brush);
  if (!control_->IsStatusBarStyle()) return;
  painter->FillStatusBarTopBand(control_, dc, frame, brush);
  if (control_->HasSizeGrip()) painter->DrawStatusBarSizeGrip(control_, dc, frame, brush);
}

void BarFrame::PaintFloating(HDC dc, const TRect& frame) const {
  TdxBarPainter* painter = control_->GetPainter();
  const HBRUSH brush = painter->GetBarBackgroundBrush(control_);
  const TRect inner = RectInflatedBy(frame, -painter->GetFloatingBarBorderWidth(),
                                     -painter->GetFloatingBarBorderHeight());
  painter->DrawFloatingBarBorder(control_, dc, frame, inner, brush);
  if (!control_->HasCaption()) return;
  const TRect caption = painter->GetFloatingBarCaptionRect(control_);
  painter->DrawFloatingBarCaption(control_, dc, caption, caption, brush);
}
