#pragma once

class TChangeLink;
class TComponent;
class TCustomImageList;

// The setter of a component's image list: the component hears of the list's end and, through its
// link if it has one, of its changes. The link also fires for the new list itself.
void AssignImageListField(TCustomImageList* value, TCustomImageList*& field, TChangeLink* link,
                          TComponent* owner);
