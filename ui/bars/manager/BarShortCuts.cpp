#include "BarLookups.h"
#include "Input.h"
#include "Living.h"
#include "TCustomForm.h"
#include "TdxBarControl.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarPopupMenuLinks.h"
#include "WindowRoutines.h"

// Which bar a key is for: the form's own bars come first, then those that it lies in, then others.

namespace {

std::vector<ObjectLink<TdxBarManager>> ManagersInTurn(TdxBarManager* first) {
  std::vector<ObjectLink<TdxBarManager>> turn;
  const auto add = [&turn](TdxBarManager* manager) {
    for (const auto& other : turn)
      if (other.Get() == manager) return;
    turn.emplace_back(manager);
  };
  for (TWinControl* at = first->OwnerControl(); at; at = at->Parent())
    if (TdxBarManager* manager = BarManagerOf(at)) add(manager);
  const auto& all = BarManagers();
  const auto start = std::ranges::find(all, first) - all.begin();
  for (std::size_t i = 0; i < all.size(); ++i) {
    TdxBarManager* manager = all[(static_cast<std::size_t>(start) + i) % all.size()];
    // A form that is closed, or behind a dialog, does nothing.
    const TCustomForm* form = manager->GetMainForm();
    const bool isShown = form && form->Showing();
    if (isShown && IsWindowChainEnabled(manager->OwnerControl()->WindowHandle())) add(manager);
  }
  return turn;
}

}  // namespace

bool TdxBarManager::HandleShortCut(TShortCut shortCut) {
  // Every key that is typed comes here.
  if (!TdxBarItem::IsShortCutOfSome(shortCut)) return false;
  const auto turn = ManagersInTurn(this);
  if (TWinControl* focused = FindControlOfWindow(GetFocus()))
    if (TdxBarManager* own = FindBarManagerForComponent(focused))
      if (own->PopupMenuLinks()->HandleShortCut(focused, shortCut)) return true;
  return std::ranges::any_of(turn, [shortCut](const auto& manager) {
    return manager && manager->HandleManagerShortCut(shortCut);
  });
}

bool TdxBarManager::HandleManagerShortCut(TShortCut shortCut) {
  const Alive alive(this);
  const ObjectLink menu(mainMenuBar_);
  if (menu && menu->ItemLinks()->HandleShortCut(shortCut)) return true;
  if (!alive) return true;
  // Where each page has a command for the same key, that of the open one runs.
  for (const bool isShowing : {true, false}) {
    for (const TdxBar* bar : Living(bars_)) {
      const bool takesPart = bar != menu.Get() && (bar->Control() || bar->WaitsToShow()) &&
                             (bar->Control() && bar->Control()->IsShowing()) == isShowing;
      if (takesPart && bar->ItemLinks()->HandleShortCut(shortCut)) return true;
    }
    if (!alive) return true;
  }
  for (TdxBarComponent* component : Living(popupMenus_))
    if (static_cast<TdxBarCustomPopupMenu*>(component)->HandlesShortCut(shortCut)) return true;
  return false;
}

TdxBarItemLink* TdxBarManager::FindLinkByAccelerator(int key, TShiftState shift) {
  for (const auto& manager : ManagersInTurn(this)) {
    if (!manager) continue;
    // One on a page that is not open has a control, too.
    const auto find = [&](TdxBar* bar) {
      const bool isShown = bar && bar->Control() && bar->Control()->IsShowing();
      return isShown ? bar->ItemLinks()->FindLinkForKey(key, shift, nullptr) : nullptr;
    };
    TdxBar* menu = manager->MainMenuBar();
    if (TdxBarItemLink* link = find(menu)) return link;
    for (TdxBar* bar : manager->Bars()->All())
      if (TdxBarItemLink* link = find(bar)) return link;
  }
  return nullptr;
}
