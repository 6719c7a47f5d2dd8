#include "TObject.h"

#include <vector>

#include "Guards.h"
#include "ObjectLink.h"

namespace {

int openScopes = 0;
std::vector<TObject*> buried;

}  // namespace

TObject::~TObject() {
  ObjectLinkBase::ClearAll(this);
}

void ObjectLife::End(TObject* object) {
  if (!object) return;
  assert(!object->dying_ && "freed twice");
  if (object->dying_) return;
  struct Memory {
    TObject* object;
    ~Memory() { Bury(object); }
  } memory{object};
  object->dying_ = true;
  ObjectLinkBase::ClearAll(object);
  Finally([&] { object->BeforeDestruction(); }, [&] { object->Destroy(); });
}

void ObjectLife::Bury(TObject* object) {
  if (openScopes > 0 && !object->OnlyHoldsData())
    buried.push_back(object);
  else
    delete object;
}

MessageScope::MessageScope() {
  ++openScopes;
}

MessageScope::~MessageScope() {
  if (--openScopes > 0) return;
  // Deleting only gives memory back; everything that can call a handler ran in Destroy.
  for (TObject* object : std::exchange(buried, {})) delete object;
}
