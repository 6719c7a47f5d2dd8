#include "BarLookups.h"
#include "Input.h"
#include "Living.h"
#include "TCustomForm.h"
#include "TPopupMenu.h"
#include "TdxBarControl.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarMergeData.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarPopupMenuLinks.h"
#include "WindowRoutines.h"

// Which bar a key is for: the form's own bars come first, then those that it lies in, then others
// of the window and of the one that it belongs to.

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
  const HWND here = first->MainWindow();
  const auto& all = BarManagers();
  const auto start = std::ranges::find(all, first) - all.begin();
  for (std::size_t i = 0; i < all.size(); ++i) {
    TdxBarManager* manager = all[(static_cast<std::size_t>(start) + i) % all.size()];
    const HWND window = manager->MainWindow();
    const bool isMeant =
        manager->AllowCallFromAnotherForm || window == here || IsOwnerWindow(window, here);
    // A form or page that is closed, or behind a dialog, does nothing.
    const HWND owner = manager->OwnerControl()->WindowHandle();
    if (isMeant && IsWindowVisible(owner) && IsWindowChainEnabled(owner)) add(manager);
  }
  return turn;
}

// One that is merged shows within another.
TdxBarControl* ShowingControl(const TdxBar* bar) {
  const TdxBar* target = bar->MergeData().MergedWith;
  return (target ? target : bar)->Control();
}

bool HasGreyCommand(const TdxBarItemLinks* links, TShortCut shortCut) {
  for (int i = 0; links && i < links->AvailableItemCount(); ++i) {
    TdxBarItem* item = links->AvailableItem(i)->Item();
    if (!item) continue;
    if (item->ShortCut() == shortCut && !item->Enabled()) return true;
    if (HasGreyCommand(item->GetItemLinks(), shortCut)) return true;
  }
  return false;
}

// Where such a command is seen, but grey, none is meant that is out of sight or in another place.
bool ShowsGreyCommand(const TdxBarManager* manager, TShortCut shortCut) {
  return std::ranges::any_of(manager->Bars()->All(), [&](TdxBar* bar) {
    TdxBarControl* control = ShowingControl(bar);
    return ((control && control->IsShowing()) || bar == manager->MainMenuBar()) &&
           HasGreyCommand(bar->ItemLinks(), shortCut);
  });
}

// A plain one runs it itself; where it is grey, the bars have none in its place.
bool HasOwnMenuFor(TWinControl* focused, TdxBarManager* manager, TShortCut shortCut) {
  TPopupMenu* plain = focused->GetPopupMenu();
  if (plain && std::ranges::any_of(plain->FindShortCut(shortCut), &TMenuItem::Visible)) return true;
  TdxBarPopupMenuLinks* links = manager->PopupMenuLinks();
  for (int i = 0; i < links->Count(); ++i) {
    const TdxBarPopupMenuLink* link = links->Item(i);
    if (link->Control() == focused && link->PopupMenu() &&
        HasGreyCommand(link->PopupMenu()->ItemLinks(), shortCut))
      return true;
  }
  return false;
}

}  // namespace

bool TdxBarManager::HandleShortCut(TShortCut shortCut) {
  // Every key that is typed comes here.
  if (!TdxBarItem::IsShortCutOfSome(shortCut)) return false;
  const auto turn = ManagersInTurn(this);
  const ObjectLink focused(FindControlOfWindow(GetFocus()));
  if (const ObjectLink own(FindBarManagerForComponent(focused.Get())); own) {
    if (own->PopupMenuLinks()->HandleShortCut(focused.Get(), shortCut)) return true;
    if (focused && own && HasOwnMenuFor(focused.Get(), own.Get(), shortCut)) return false;
  }
  for (const auto& manager : turn) {
    if (manager && manager->HandleManagerShortCut(shortCut)) return true;
    if (manager && ShowsGreyCommand(manager.Get(), shortCut)) return false;
  }
  return false;
}

bool TdxBarManager::HandleManagerShortCut(TShortCut shortCut) {
  const Alive alive(this);
  const ObjectLink menu(mainMenuBar_);
  if (menu && menu->ItemLinks()->HandleShortCut(shortCut)) return true;
  if (!alive) return true;
  // Where each page has a command for the same key, that of the open one runs.
  for (const bool isShowing : {true, false}) {
    for (const TdxBar* bar : Living(bars_)) {
      TdxBarControl* control = ShowingControl(bar);
      const bool takesPart = bar != menu.Get() &&
                             (control ? control->HasShortCuts() : bar->WaitsToShow()) &&
                             (control && control->IsShowing()) == isShowing;
      if (takesPart && bar->ItemLinks()->HandleShortCut(shortCut)) return true;
    }
    if (!alive) return true;
    if (ShowsGreyCommand(this, shortCut)) return false;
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
