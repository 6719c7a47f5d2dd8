#pragma once

#include <cstdint>

class TdxRibbonContext;
class TdxRibbonTab;

// What can be under the mouse. The help button and the buttons of a child window come last.
enum class RibbonPart : std::uint8_t {
  None,
  Tab,
  ApplicationButton,
  Context,
  TabScrollLeft,
  TabScrollRight,
  GroupsScrollLeft,
  GroupsScrollRight,
  HelpButton,
  MDIMinimize,
  MDIRestore,
  MDIClose,
};
constexpr bool IsTabScrollButton(RibbonPart part) {
  return part == RibbonPart::TabScrollLeft || part == RibbonPart::TabScrollRight;
}
constexpr bool IsGroupsScrollButton(RibbonPart part) {
  return part == RibbonPart::GroupsScrollLeft || part == RibbonPart::GroupsScrollRight;
}
constexpr bool IsScrollButton(RibbonPart part) {
  return IsTabScrollButton(part) || IsGroupsScrollButton(part);
}

struct RibbonHit {
  RibbonPart part = RibbonPart::None;
  TdxRibbonTab* tab = nullptr;
  TdxRibbonContext* context = nullptr;
};

// How the application button, the help button and the buttons of a child window look.
enum RibbonButtonState : int { rbsNormal, rbsHot, rbsPressed };
