#include "BarFrame.h"

#include "Clipping.h"
#include "Messages.h"
#include "TdxBarControl.h"
#include "TdxBarPainter.h"

int BarFrame::HitTest(TPoint screen, int inherited) const {
  if (!control_->HasGrip()) return inherited;
  const TPoint client = control_->ScreenToClient(screen);
  return (control_->IsRealVertical() ? client.Y : client.X) < 0 ? HTCAPTION : inherited;
}

void BarFrame::Paint(HDC dc) const {
  const HWND window = control_->WindowHandle();
  TRect frame = GetWindowRect(window);
  OffsetRect(frame, -frame.Left, -frame.Top);
  TRect client = GetClientRect(window);
  const TRect offsets = control_->NonClientOffsets(control_->DockingStyle());
  OffsetRect(client, offsets.Left, offsets.Top);
  ExcludeClipRect(dc, client);
  TdxBarPainter* painter = control_->GetPainter();
  if (painter->DrawsWholeBarFrame()) return painter->DrawBarNonClientArea(control_, dc);
  painter->DrawBarBackground(control_, {.dc = dc,
                                        .rect = frame,
                                        .origin = frame,
                                        .brush = painter->GetBarBackgroundBrush(control_)});
  if (control_->IsDocked())
    painter->DrawGrip(control_, dc, frame, painter->GetBarBackgroundBrush(control_));
  else
    painter->DrawFloatingBarBorder(control_, dc, frame, client,
                                   painter->GetBarBackgroundBrush(control_));
}
