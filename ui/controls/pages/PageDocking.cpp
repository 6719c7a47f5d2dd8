#include <algorithm>

#include "Guards.h"
#include "ObjectLink.h"
#include "TCustomForm.h"
#include "TDragDockObject.h"
#include "TScreen.h"
#include "TcxPageControl.h"
#include "WindowApi.h"

// Controls that are docked on a page control get a page of their own, which goes with them.

TcxTabSheet* TcxPageControl::PageOfGuest(const TControl* client) const {
  for (TcxTabSheet* page : pages_)
    if (page->guest_ == client) return page;
  return nullptr;
}

void TcxPageControl::GetSiteInfo(TControl* client, TRect& influence, TPoint mousePos,
                                 bool& canDock) {
  canDock = !PageOfGuest(client);
  Inherited::GetSiteInfo(client, influence, mousePos, canDock);
}

void TcxPageControl::DockOver(TDragDockObject* source, int x, int y, TDragState state,
                              bool& accept) {
  source->SetDockRect(GetWindowRect(Handle()));
  Inherited::DockOver(source, x, y, state, accept);
}

void TcxPageControl::DockDrop(TDragDockObject* source, int x, int y) {
  if (TcxTabSheet* page = PageOfGuest(source->Control())) return MovePage(page, PageCount() - 1);
  Inherited::DockDrop(source, x, y);
}

void TcxPageControl::DoAddDockClient(TControl* client, const TRect&) {
  // It stays where it is.
  if (PageOfGuest(client)) return client->SetAlign(alClient);
  const Alive alive(this);
  const ObjectLink guest(client);
  const ObjectLink page(New<TcxTabSheet>(this));
  try {
    page->SetGuest(client);
    if (Is<TCustomForm>(client)) page->SetCaption(client->Caption());
    page->tabVisible_ = client->Visible();
    page->SetPageControl(this);
    if (page && guest) {
      client->SetAlign(alNone);
      client->SetParent(page.Get());
    }
    if (page && guest) client->SetAlign(alClient);
  } catch (...) {
    // With the page its guest would go, too.
    if (page && !(guest && guest->Parent() == page.Get())) ObjectLife::End(page.Get());
    throw;
  }
  if (alive && page && guest && client->Visible()) SetActivePage(page.Get());
}

bool TcxPageControl::DoUnDock(TWinControl* newTarget, TControl* client) {
  const ObjectLink guest(client);
  if (!Inherited::DoUnDock(newTarget, client) || !guest) return false;
  client->SetAlign(alNone);
  return true;
}

void TcxPageControl::DoRemoveDockClient(TControl* client) {
  if (IsDestroying()) return;
  // Of one that has been freed, only its page is known.
  const auto pageLeft = [&]() -> TcxTabSheet* {
    if (TcxTabSheet* page = PageOfGuest(client)) return page;
    const auto at = std::ranges::find_if(
        pages_, [](const TcxTabSheet* page) { return page->hasGuest_ && !page->guest_; });
    return at == pages_.end() ? nullptr : *at;
  };
  const ObjectLink page(pageLeft());
  if (!page) return;
  const Alive alive(this);
  Finally(
      [&] {
        if (page.Get() == activePage_) SetActivePage(FindNextPage(activePage_, true, true, true));
      },
      [&] {
        // When a handler has freed another guest, this page may have gone for that one's.
        if (alive) ObjectLife::End(page ? page.Get() : pageLeft());
      });
}

void TcxPageControl::DockClientChanged(TControl* client, std::uint32_t message) {
  TcxTabSheet* page = PageOfGuest(client);
  if (!page) return;
  if (message == CM_VISIBLECHANGED) return page->SetTabVisible(client->Visible());
  const std::string caption = client->Caption();
  page->SetCaption(caption.substr(0, caption.find_first_of("\r\n")));
}

// --- A guest is taken away by its tab ---

void TcxPageControl::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  // The press may open its page, and its row moves.
  const int index = button == mbLeft && DockSite() ? IndexOfTabAt(x, y) : -1;
  const ObjectLink guest(index < 0 ? nullptr : Pages(index)->guest_.Get());
  Inherited::MouseDown(button, shift, x, y);
  if (!guest) return;
  pressedGuest_ = guest;
  pressedAt_ = {x, y};
  isDoublePress_ = shift.Has(ssDouble);
}

// A double click gives it a window of its own. A second press that moves is a drag.
void TcxPageControl::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseUp(button, shift, x, y);
  if (IsDying() || button != mbLeft) return;
  const ObjectLink guest = std::exchange(pressedGuest_, nullptr);
  if (!guest || !isDoublePress_) return;
  const TPoint corner = ClientOrigin();
  guest->ManualFloat(Bounds(corner.X, corner.Y, guest->Width(), guest->Height()));
}

// A hand that trembles on a tab, or slides along the row, takes nothing away.
bool TcxPageControl::IsBesideTabs(TPoint point) const {
  const int reach = 2 * Mouse.DragThreshold();
  const auto isNear = [&](const TRect& level) {
    TRect area = ToControl(level);
    if (!area.IsEmpty()) InflateRect(area, reach, reach);
    return PtInRect(area, point);
  };
  return !isNear(TabsAreaBounds()) && !isNear(OppositeTabsAreaBounds());
}

void TcxPageControl::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (IsDying() || !pressedGuest_) return;
  if (!shift.Has(ssLeft)) {
    pressedGuest_ = nullptr;
    return;
  }
  if (IsBesideTabs({x, y}))
    TDragManager::Begin(std::exchange(pressedGuest_, nullptr).Get(), true, -1,
                        ClientToScreen(pressedAt_));
}

void TcxPageControl::CancelMouseOperations() {
  pressedGuest_ = nullptr;
  Inherited::CancelMouseOperations();
}
