#include "At.h"
#include "FloatingForm.h"
#include "Guards.h"
#include "Input.h"
#include "ObjectLink.h"
#include "TDragDockObject.h"
#include "WindowApi.h"

// Controls that leave their place for a site or a window of their own.

namespace {

// Who types in the control goes on there.
template <class F>
void MoveWithKeyboard(TControl* control, F move) {
  const ObjectLink focused(FindControl(GetFocus()));
  const auto* window = Cast<TWinControl>(control);
  const bool isInside = window && window->ContainsControl(focused.Get());
  move();
  if (isInside && focused && focused->HandleAllocated() && focused->CanFocus())
    BringFocusBack(focused->Handle());
}

}  // namespace

void TControl::Dock(TWinControl* site, const TRect& screen) {
  const Alive alive(this);  // handlers may free it on the way
  const ObjectLink old(hostDockSite_);
  if (old) std::erase(old->dockClients_.Make(), this);
  hostDockSite_ = site;
  site->dockClients_.Make().push_back(this);
  const ObjectLink target(site);
  Finally([&] { MoveWithKeyboard(this, [&] { site->DoAddDockClient(this, screen); }); },
          [&] {
            if (alive && target && hostDockSite_ == site && !site->ContainsControl(parent_))
              StayAt(old.Get());
            // The old site may end what held the control, so it hears of it last.
            if (old && (!alive || old != hostDockSite_)) old->DoRemoveDockClient(this);
          });
}

// A site that failed to take it in has nothing of it.
void TControl::StayAt(TWinControl* site) {
  std::erase(hostDockSite_->dockClients_.Make(), this);
  hostDockSite_ = site && site->ContainsControl(parent_) ? site : nullptr;
  if (hostDockSite_) hostDockSite_->dockClients_.Make().push_back(this);
}

void TControl::LeaveDockSite() {
  TWinControl* site = std::exchange(hostDockSite_, nullptr);
  std::erase(site->dockClients_.Make(), this);
  site->DoRemoveDockClient(this);
}

bool TControl::MayLeaveDockSite(TWinControl* next) {
  return !hostDockSite_ || hostDockSite_->DoUnDock(next, this);
}

bool TControl::ManualDock(TWinControl* site) {
  const Alive alive(this);
  const ObjectLink target(site);
  if (!site || !MayLeaveDockSite(site) || !alive || !target) return false;
  const TPoint corner = site->ClientOrigin();  // may make its window
  if (!alive || !target) return false;
  Dock(site, Bounds(corner.X, corner.Y, width_, height_));
  return true;
}

bool TControl::ManualFloat(const TRect& screen) {
  const Alive alive(this);
  if (!MayLeaveDockSite(nullptr) || !alive) return false;
  MoveWithKeyboard(this, [&] {
    if (auto* form = Cast<TCustomForm>(this)) {
      form->SetAlign(alNone);
      form->SetParent(nullptr);
      if (alive) form->SetBoundsRect(screen);
      if (alive) form->UpdateControlState();
    } else if (auto* host = Cast<FloatingForm>(parent_)) {
      host->SetBounds(screen.Left, screen.Top, host->Width(), host->Height());
    } else {
      New<FloatingForm>(Application())->Host(this, screen);
    }
  });
  return true;
}

TControl* TWinControl::DockClients(int index) const {
  return At(dockClients_.Get(), index);
}

bool TWinControl::CanDock(TControl* client, TPoint screen) {
  TRect influence = GetWindowRect(Handle());
  bool canDock = true;
  GetSiteInfo(client, influence, screen, canDock);
  return canDock && PtInRect(influence, screen);
}

void TWinControl::DockDrop(TDragDockObject* source, int x, int y) {
  if (source->Control()) source->Control()->Dock(this, source->DockRect());
  if (!IsDying()) OnDockDrop(this, source, x, y);
}

bool TWinControl::DoUnDock(TWinControl* newTarget, TControl* client) {
  bool allow = true;
  OnUnDock(this, client, newTarget, allow);
  return allow;
}

void TWinControl::DoAddDockClient(TControl* client, const TRect& screen) {
  client->SetAlign(alNone);
  client->SetParent(this);
  const TPoint corner = ScreenToClient({screen.Left, screen.Top});
  client->SetBounds(corner.X, corner.Y, screen.Width(), screen.Height());
}
