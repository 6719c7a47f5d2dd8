#include "GroupMarks.h"

#include <vector>

#include "ObjectLink.h"
#include "TdxBarItemLinks.h"

void MarkGroup(TdxBarItemLink* link, bool begins) {
  if (begins == link->BeginGroup()) return;
  std::vector<ObjectLink<TdxBarItemLink>> marks{ObjectLink(link)};
  // Hidden links before it hand their marks on to it.
  TdxBarItemLinks* links = link->Owner();
  for (int i = link->Index() - 1; !begins && i >= 0 && links->Item(i)->VisibleIndex() < 0; --i)
    marks.emplace_back(links->Item(i));
  for (const auto& mark : marks)
    if (mark) mark->SetBeginGroup(begins);
}
