#pragma once

#include <vector>

#include "ObjectLink.h"

class TdxBarItem;
class TdxBarItemLink;

// A link of a container item, and the links that the item has put beside it for as long as they are
// seen.
struct TdxBarContainerLinkData {
  ObjectLink<TdxBarItem> item;
  ObjectLink<TdxBarItemLink> link;
  int index = 0;
  std::vector<ObjectLink<TdxBarItemLink>> generated;
};
