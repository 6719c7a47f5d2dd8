#include "ImageListField.h"

#include "TChangeLink.h"
#include "TImageList.h"

void AssignImageListField(TCustomImageList* value, TCustomImageList*& field, TChangeLink* link,
                          TComponent* owner) {
  if (value == field) return;
  // The owner goes on hearing of the old list's end: another of its settings may hold it.
  if (field && link) field->UnRegisterChanges(link);
  field = value;
  if (value) {
    if (link) value->RegisterChanges(link);
    value->FreeNotification(owner);
  }
  if (link) link->Change();
}
