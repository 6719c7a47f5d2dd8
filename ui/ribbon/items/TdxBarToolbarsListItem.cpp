#include "TdxBarToolbarsListItem.h"

#include "TdxBarItemLinks.h"
#include "ToolbarEntries.h"

void TdxBarToolbarsListItem::Create(TComponent* owner) {
  Inherited::Create(owner);
  ItemLinks()->SetInternal(true);
}

void TdxBarToolbarsListItem::DoPopup() {
  FillWithToolbars(ItemLinks());
  Inherited::DoPopup();
}
