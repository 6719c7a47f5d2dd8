#include "TcxStyleRepository.h"

#include "ClassRegistry.h"
#include "Numbers.h"
#include "Published.h"
#include "TReader.h"
#include "TScreen.h"
#include "TWriter.h"
#include "TcxStyleSheet.h"

void TcxStyleRepositoryItem::Destroy() {
  MoveToRepository(nullptr);
}

void TcxStyleRepositoryItem::MoveToRepository(TcxStyleRepository* value) {
  if (repository_ == value) return;
  if (repository_) std::erase(repository_->items_, this);
  repository_ = value;
  if (repository_) repository_->items_.push_back(this);
}

TComponent* TcxStyleRepositoryItem::GetParentComponent() {
  return repository_;
}

void TcxStyleRepositoryItem::SetParentComponent(TComponent* value) {
  if (!IsIn(csLoading)) MoveToRepository(As<TcxStyleRepository>(value));
}

void TcxStyleRepositoryItem::ReadState(TReader* reader) {
  Inherited::ReadState(reader);
  if (auto* repository = Cast<TcxStyleRepository>(reader->Parent())) MoveToRepository(repository);
}

std::span<const Published> TcxStyleRepository::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Scalable).Default(false),
  };
  return items;
}

void TcxStyleRepository::Destroy() {
  while (!items_.empty()) {
    TcxStyleRepositoryItem* last = items_.back();
    // A handler of its end may be what frees the repository.
    if (last->IsDying())
      last->MoveToRepository(nullptr);
    else
      Free(last);  // which takes itself out
  }
}

void TcxStyleRepository::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineProperty(
      "PixelsPerInch",
      [this](TReader& reader) { storedPixelsPerInch_ = static_cast<int>(reader.ReadInteger()); },
      [](TWriter& writer) { writer.WriteInteger(TScreen::PixelsPerInch()); }, !filer->Ancestor());
}

void TcxStyleRepository::GetChildren(ChildWriter& write, TComponent* root) {
  // Sheets refer to styles.
  for (const bool sheets : {false, true})
    for (TcxStyleRepositoryItem* item : items_)
      if (item->Owner() == root && Is<TcxCustomStyleSheet>(item) == sheets) write.Child(item);
}

template <class T>
T* TcxStyleRepository::NewItem(ClassRef<T> itemClass, TComponent* owner) {
  T* item = itemClass.New(owner ? owner : this);
  item->MoveToRepository(this);
  return item;
}

TcxCustomStyle* TcxStyleRepository::NewStyle(ClassRef<TcxCustomStyle> styleClass,
                                             TComponent* owner) {
  return NewItem(styleClass, owner);
}

TcxCustomStyleSheet* TcxStyleRepository::NewStyleSheet(ClassRef<TcxCustomStyleSheet> sheetClass,
                                                       TComponent* owner) {
  return NewItem(sheetClass, owner);
}

int TcxStyleRepository::ScaleFontHeight(int height) const {
  if (!scalable_ || storedPixelsPerInch_ == 0) return height;
  return MulDiv(height, TScreen::PixelsPerInch(), storedPixelsPerInch_);
}

void StartStyles() {
  RegisterClasses({TcxStyle::Class(), TcxStyleRepository::Class()});
}

void StopStyles() {
  UnRegisterClasses({TcxStyle::Class(), TcxStyleRepository::Class()});
}
