#pragma once

class TdxBarAccessibilityHelper;

// A control that opens menus, and itself is walked by the keyboard: the key tips of its menus
// belong to its own.
class IdxBarNavigationOwner {
 public:
  virtual TdxBarAccessibilityHelper* MenuOpenerHelper() = 0;

 protected:
  ~IdxBarNavigationOwner() = default;
};
