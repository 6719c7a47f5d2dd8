#include "TDragDockObject.h"

#include "DragPicture.h"
#include "Guards.h"

// A tinted sheet over the place that the control would take.
class DockFrame : public DragSheet {
  CLASS(DockFrame, DragSheet)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    SetColor(clHighlight);
  }
  void ShowAt(const TRect& rect) {
    SetWindowPos(Handle(), HWND_TOPMOST, rect.Left, rect.Top, rect.Width(), rect.Height(),
                 SWP_NOACTIVATE | SWP_SHOWWINDOW);
  }

 protected:
  std::uint8_t Opacity() override { return 80; }
};

void TDragDockObject::Create(TControl* control) {
  Inherited::Create(control);
  const TPoint mouse = TDragManager::Start();
  const TPoint corner = control->Parent()
                            ? control->Parent()->ClientToScreen({control->Left(), control->Top()})
                            : TPoint{control->Left(), control->Top()};
  floating_ = dockRect_ = Bounds(corner.X, corner.Y, control->Width(), control->Height());
  grip_ = mouse - corner;
}

void TDragDockObject::Destroy() {
  Free(frame_);
}

// The innermost site that would have it, but none inside the control itself.
TControl* TDragDockObject::FindTarget(TPoint screen) {
  OffsetRect(floating_, screen.X - grip_.X - floating_.Left, screen.Y - grip_.Y - floating_.Top);
  dockRect_ = floating_;
  for (TControl* at = FindDragTarget(screen, false); at; at = at->Parent()) {
    auto* site = Cast<TWinControl>(at);
    if (!site || !site->DockSite()) continue;
    auto* control = Cast<TWinControl>(Control());
    if (control && control->ContainsControl(site)) return nullptr;
    if (site->CanDock(Control(), screen)) return site;
  }
  return nullptr;
}

bool TDragDockObject::Over(TControl* target, TPoint screen, TDragState state) {
  auto* site = static_cast<TWinControl*>(target);
  const TPoint point = site->ScreenToClient(screen);
  const TRect proposed = dockRect_;
  bool accept = true;
  site->DockOver(this, point.X, point.Y, state, accept);
  if (!accept || state == dsDragLeave) dockRect_ = proposed;
  return accept;
}

void TDragDockObject::Follow(TPoint) {
  if (!frame_) frame_ = New<DockFrame>(static_cast<TComponent*>(nullptr));
  frame_->ShowAt(dockRect_);
}

void TDragDockObject::Drop(TControl* target, TPoint screen) {
  auto* site = static_cast<TWinControl*>(target);
  TControl* control = Control();
  if (!control || !control->MayLeaveDockSite(site)) return;
  const TPoint point = site->ScreenToClient(screen);
  site->DockDrop(this, point.X, point.Y);
}

void TDragDockObject::DropOutside(TPoint) {
  if (Control()) Control()->ManualFloat(floating_);
}

void TDragDockObject::Finished(TObject* target, int x, int y, bool accepted) {
  Finally(
      [&] {
        if (Control()) Control()->DoEndDock(accepted ? target : nullptr, x, y);
      },
      [&] { ObjectLife::End(this); });
}
