#include "ImageListField.h"

#include "TChangeLink.h"
#include "TImageList.h"

void AssignImageListField(TCustomImageList* value, TCustomImageList*& field, TChangeLink* link,
                          TComponent* owner) {
  if (value == field) return;
  if (field) {
    field->RemoveFreeNotification(owner);
    if (link) field->UnRegisterChanges(link);
  }
  field = value;
  if (value) {
    if (link) value->RegisterChanges(link);
    value->FreeNotification(owner);
  }
  if (link) link->Change();
}
