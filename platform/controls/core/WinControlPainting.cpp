#include "TWinControl.h"

#include <algorithm>

#include "Clipping.h"
#include "Fills.h"
#include "Guards.h"
#include "Living.h"
#include "MessageLoop.h"
#include "SavedDC.h"
#include "TBrush.h"
#include "TCustomForm.h"
#include "TFont.h"
#include "TScreen.h"
#include "Theme.h"
#include "WindowPainting.h"

// Painting a window control and the controls without a window in it.

namespace {

// A handler may end what is being painted. Who has called it then ends the painting by Abort().
template <class F>
void PaintAlive(const TControl* control, F paint) {
  const MessageScope memory;
  try {
    paint();
  } catch (const EAbort&) {
    if (!control->IsDying()) throw;
  }
}

}  // namespace

void TWinControl::InvalidateArea(const TRect& area, bool erase) {
  InvalidateRect(handle_, &area, erase);
}

void TWinControl::Invalidate() {
  Perform(CM_INVALIDATE);
}

void TWinControl::Update() {
  if (handle_) UpdateWindow(handle_);
}

void TWinControl::Repaint() {
  Invalidate();
  Update();
}

void TWinControl::PaintWindow(HDC dc) {
  TMessage paint{WM_PAINT, HandleToParam(dc), 0, 0};
  if (defWndProc_) DefaultHandler(paint);
}

void TWinControl::PaintHandler(TMessage& message) {
  // A native control without children paints what is invalid by itself.
  if (defWndProc_ && ControlCount() == 0 && !ControlState().Has(csCustomPaint))
    return DefaultHandler(message);
  PaintOn(message, handle_, [this](HDC dc, const TRect&) {
    PaintAlive(this, [&] {
      if (!IsDying()) PaintWindow(dc);
      PaintControls(dc, nullptr);
    });
  });
}

void TWinControl::PaintControls(HDC dc, TControl* first) {
  const std::vector<TControl*>& graphics = Graphics();
  if (graphics.empty()) return;
  TRect box;
  GetClipBox(dc, box);
  std::vector<TControl*> controls;
  const auto start = first ? std::find(graphics.begin(), graphics.end(), first) : graphics.begin();
  // Most lie elsewhere: each window inside lets its ground be painted by this one.
  std::copy_if(start, graphics.end(), std::back_inserter(controls), [&](const TControl* control) {
    return control->Top() < box.Bottom && control->Left() < box.Right &&
           control->Top() + control->Height() > box.Top &&
           control->Left() + control->Width() > box.Left && control->Visible();
  });
  for (TControl* control : LivingObjects(std::move(controls))) {
    if (!RectVisible(dc, control->BoundsRect())) continue;
    const SavedDC saved(dc);
    OffsetViewportOrgEx(dc, {control->Left(), control->Top()});
    IntersectClipRect(dc, {0, 0, control->Width(), control->Height()});
    PaintAlive(control, [&] { control->Perform(WM_PAINT, HandleToParam(dc)); });
  }
}

void TWinControl::PaintTo(HDC dc, int x, int y) {
  const Alive alive(this);
  HandleNeeded();
  if (alive && !showing_) ShowChildren();  // nobody may have seen them yet
  if (!alive) return;
  PutState(csPaintCopy, true);
  const ScopeExit painted([this] { PutState(csPaintCopy, false); });
  const SavedDC saved(dc);
  OffsetViewportOrgEx(dc, {x, y});
  IntersectClipRect(dc, {0, 0, Width(), Height()});
  SendMessage(Handle(), WM_PRINT, HandleToParam(dc),
              PRF_NONCLIENT | PRF_CLIENT | PRF_ERASEBKGND | PRF_CHILDREN);
}

TBrush* TWinControl::Brush() {
  if (!brush_) {
    brush_ = New<TBrush>();
    brush_->SetColor(Color());
  }
  return brush_;
}

void TWinControl::EraseMessage(TMessage& message) {
  if (defWndProc_) return DefaultHandler(message);
  const HDC dc{message.WParam};
  if (!ParentBackground() || !DrawThemeParentBackground(handle_, dc, ClientRect()))
    FillRect(dc, ClientRect(), Brush()->Handle());
  message.Result = 1;
}

void TWinControl::ColorMessage(TMessage& message) {
  const HDC dc{message.WParam};
  SetTextColor(dc, ColorToRGB(Font()->Color()));
  SetBkColor(dc, ColorToRGB(Color()));
  message.Result = Brush()->Handle().Value();
}

void TWinControl::CursorMessage(TMessage& message) {
  if (LoWord(static_cast<std::uintptr_t>(message.LParam)) != HTCLIENT)
    return DefaultHandler(message);
  TControl* control = GetCaptureControl();
  if (!control) control = ControlAtPos(ScreenToClient(GetCursorPos()), false);
  if (!control) control = this;
  TCursor cursor = Screen()->Cursor();
  for (; control && cursor == crDefault; control = control->Parent()) cursor = control->Cursor();
  // Nobody wants another one than the window's own.
  if (cursor == crDefault && defWndProc_) return DefaultHandler(message);
  ::SetCursor(Screen()->Cursors(cursor));
  message.Result = 1;
}
