#include "TObject.h"

#include <sys/mman.h>
#include <unistd.h>

#include <exception>
#include <utility>

#include "LoopMemory.h"
#include "ObjectLink.h"
#include "Surely.h"

namespace {

// Objects whose memory waits, in the order in which their ends began: a smart pointer in a form may
// lead to what the form frees as its owner, and one in a part to what was made before it.
TObject* firstBuried = nullptr;
TObject* lastBuried = nullptr;

template <class Run>
void RunEndSteps(TObject* object, const ClassInfo* info, Run run) {
  while (info && !info->destroy && !info->freeParts) info = info->parent;
  if (!info) return;
  if (info->destroy) run([&] { info->destroy(object); });
  RunEndSteps(object, info->parent, run);
  if (info->freeParts) run([&] { info->freeParts(object); });
}

// The system hands memory over page by page, as each is touched, which may cost more than all that
// is done with an object there. So what the heap has grown by is taken in one go.
void TakeGrownHeap() {
  static char* end = static_cast<char*>(sbrk(0));
  char* const now = static_cast<char*>(sbrk(0));
  if (now > end) madvise(end, static_cast<std::size_t>(now - end), MADV_POPULATE_WRITE);
  end = now;
}

}  // namespace

void* TObject::operator new(std::size_t size) {
  void* const memory = ::operator new(size);
  TakeGrownHeap();
  if (LoopMemory::innermost_) LoopMemory::innermost_->made_.insert(memory);
  return memory;
}

// Of one whose fields have raised. Not in the header, where GCC takes it for a wrong partner of new.
void TObject::operator delete(void* memory) {
  ::operator delete(memory);
}

void TObject::operator delete(TObject* object, std::destroying_delete_t) {
  ObjectLife::End(object);
}

TObject::~TObject() {
  ObjectLinkBase::ClearAll(this);
}

void ObjectLife::End(TObject* object) {
  // Whose end has led here by way of a handler goes on by itself.
  if (!object || object->dying_) return;
  // Outside of all messages nobody up the stack needs it any more.
  struct Outermost {
    ~Outermost() { MessageScope::GiveBack(); }
  } const outermost;
  // Its helpers may go first, and messages still pass through them.
  const MessageScope scope;
  object->dying_ = true;
  ObjectLinkBase::ClearAll(object);
  const bool onlyHoldsData = object->OnlyHoldsData();
  if (!onlyHoldsData) Bury(object);
  // Nothing is left out because something else has raised; that is shown when all is over.
  std::exception_ptr error;
  const auto run = [&error](auto step) {
    try {
      step();
    } catch (...) {
      if (!error) error = std::current_exception();
    }
  };
  run([&] { object->BeforeDestruction(); });
  RunEndSteps(object, object->ClassType().Info(), run);
  if (onlyHoldsData) GiveMemoryBack(object);
  if (error) Surely([&] { std::rethrow_exception(error); });
}

void ObjectLife::GiveMemoryBack(TObject* object) {
  void* const memory = dynamic_cast<void*>(object);
  object->~TObject();
  ::operator delete(memory);
}

void ObjectLife::Bury(TObject* object) {
  if (LoopMemory* const maker = LoopMemory::MakerOf(object)) {
    maker->buried_.push_back(object);
  } else {
    (firstBuried ? lastBuried->nextBuried_ : firstBuried) = object;
    lastBuried = object;
    MessageScope::hasBuried_ = true;
  }
}

void MessageScope::DeleteBuried() {
  // Deleting only gives memory back; everything that can call a handler ran in Destroy. What the
  // objects own ends meanwhile and joins the others.
  ++open_;
  while (TObject* const object = firstBuried) {
    firstBuried = std::exchange(object->nextBuried_, nullptr);
    ObjectLife::GiveMemoryBack(object);
  }
  hasBuried_ = false;
  --open_;
}
