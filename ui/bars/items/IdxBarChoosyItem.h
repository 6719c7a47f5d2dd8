#pragma once

#include <string>

class TdxBarItemLinks;

// An item that not every bar of a kind can have.
class IdxBarChoosyItem {
 public:
  // With the reason when it may not.
  virtual bool CanStandAmong(TdxBarItemLinks* links, std::string& errorText) = 0;

 protected:
  ~IdxBarChoosyItem() = default;
};
