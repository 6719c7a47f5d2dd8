#include "GroupMarks.h"

#include "Living.h"
#include "TdxBarItemLinks.h"

void MarkGroup(TdxBarItemLink* link, bool begins) {
  if (begins == link->BeginGroup()) return;
  std::vector<TdxBarItemLink*> marks{link};
  // Hidden links before it hand their marks on to it.
  TdxBarItemLinks* links = link->Owner();
  for (int i = link->Index() - 1; !begins && i >= 0 && links->Item(i)->VisibleIndex() < 0; --i)
    marks.push_back(links->Item(i));
  for (TdxBarItemLink* mark : Living(marks)) mark->SetBeginGroup(begins);
}
