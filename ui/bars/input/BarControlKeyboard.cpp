#include "BarKeys.h"
#include "BarSelection.h"
#include "Input.h"
#include "TCustomdxBarControl.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"

// Keys that the hooks send to the active bar window.

void TCustomdxBarControl::HandleKeyPress(char& key) {
  TdxBarItemControl* selected = GetSelectedControl();
  if (key == VK_RETURN && selected) selected->Click(false);
}

TdxBarItemLink* TCustomdxBarControl::FindLinkByShortCut(int key, TShiftState shift,
                                                        TdxBarItemLink* start) {
  return itemLinks_->FindLinkForKey(key, shift, start);
}

TdxBarItemLink* TCustomdxBarControl::FindLinkByAccel(int key, TShiftState shift,
                                                     TdxBarItemLink* start, bool& isAmbiguous) {
  TdxBarItemLink* link = FindLinkByShortCut(key, shift, start);
  isAmbiguous = false;
  if (!link || !link->Item()->Enabled()) return nullptr;
  isAmbiguous = FindLinkByShortCut(key, shift, link) != link;
  return link;
}

// Answers whether the key was one for walking.
bool TCustomdxBarControl::HandleNavigationKey(int key) {
  const bool isMenu = GetKind() == bkSubMenu;
  const auto select = [this](TdxBarItemLink* link) {
    if (link && link->Control()) SetSelectedControl(link->Control());
    return true;
  };
  if (IsRealVertical() || isMenu) {
    if (key == VK_UP) return select(itemLinks_->PrevLink(SelectedLink()));
    if (key == VK_DOWN) return select(itemLinks_->NextLink(SelectedLink()));
  } else {
    if (key == VK_LEFT) return select(itemLinks_->PrevLink(SelectedLink()));
    if (key == VK_RIGHT) return select(itemLinks_->NextLink(SelectedLink()));
  }
  if (key == VK_HOME) return select(itemLinks_->FirstSelectableLink());
  if (key == VK_END) return select(itemLinks_->LastSelectableLink());
  if (!IsCharacterKey(key)) return false;
  bool isAmbiguous = false;
  TdxBarItemLink* link = FindLinkByAccel(key, {}, SelectedLink(), isAmbiguous);
  if (link && link->Control()) SelectAndExecute(link->Control(), isAmbiguous);
  return true;
}

void TCustomdxBarControl::KeyDown(std::uint16_t& key, TShiftState shift) {
  const Alive alive(this);
  if (TdxBarItemControl* selected = GetSelectedControl();
      selected && selected->IsEnabled() && selected->IsOpenKey(key))
    return selected->KeyDown(key, shift);
  if (HandleNavigationKey(key) || !alive) return;
  if (key == VK_MENU || key == VK_F10) return CloseAll();
  char character = static_cast<char>(key);
  HandleKeyPress(character);
}
