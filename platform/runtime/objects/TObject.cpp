#include "TObject.h"

#include <vector>

#include "Guards.h"
#include "ObjectLink.h"

namespace {

std::vector<TObject*> buried;

}  // namespace

TObject::~TObject() {
  ObjectLinkBase::ClearAll(this);
}

void ObjectLife::End(TObject* object) {
  if (!object) return;
  assert(!object->dying_ && "freed twice");
  if (object->dying_) return;
  // Its helpers may go first, and messages still pass through them.
  const MessageScope scope;
  struct Memory {
    TObject* object;
    ~Memory() { Bury(object); }
  } memory{object};
  object->dying_ = true;
  ObjectLinkBase::ClearAll(object);
  Finally([&] { object->BeforeDestruction(); }, [&] { object->Destroy(); });
}

void ObjectLife::Bury(TObject* object) {
  if (MessageScope::open_ == 0 || object->OnlyHoldsData()) {
    delete object;
  } else {
    buried.push_back(object);
    MessageScope::hasBuried_ = true;
  }
}

void MessageScope::GiveBack() {
  hasBuried_ = false;
  // Deleting only gives memory back; everything that can call a handler ran in Destroy.
  for (TObject* object : std::exchange(buried, {})) delete object;
}
