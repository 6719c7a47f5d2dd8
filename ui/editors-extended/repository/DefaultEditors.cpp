#include "DefaultEditors.h"

#include "EditRegistry.h"
#include "TcxEditRepositoryItems.h"
#include "ValueTypes.h"

namespace {

constexpr int kVersion = -1;  // anybody's later item goes before these

struct DefaultEditor {
  TcxValueTypeClass valueType;  // nil: all others
  ClassRef<TcxEditRepositoryItem> item;
};

std::span<const DefaultEditor> DefaultEditors() {
  static const DefaultEditor editors[] = {
      {nullptr, TcxEditRepositoryTextItem::Class()},
      {TcxBooleanValueType::Class(), TcxEditRepositoryCheckBoxItem::Class()},
      {TcxDateTimeValueType::Class(), TcxEditRepositoryDateItem::Class()},
      {TcxSQLTimeStampValueType::Class(), TcxEditRepositoryDateItem::Class()},
      {TcxCurrencyValueType::Class(), TcxEditRepositoryCurrencyItem::Class()},
      {TcxFMTBcdValueType::Class(), TcxEditRepositoryCurrencyItem::Class()},
  };
  return editors;
}

TcxEditDataRegisteredRepositoryItems* instance = nullptr;

}  // namespace

TcxEditDataRegisteredRepositoryItems* EditDataRegisteredRepositoryItemsInstance() {
  return instance;
}

void StartDefaultEditors() {
  instance = New<TcxEditDataRegisteredRepositoryItems>();
  for (const DefaultEditor& editor : DefaultEditors()) {
    TcxEditRepositoryItem* const item = DefaultEditRepository()->CreateItem(editor.item);
    if (editor.valueType)
      instance->AddValueTypeItem(editor.valueType, kVersion, item);
    else
      instance->AddFallbackItem(kVersion, item);
  }
}

void StopDefaultEditors() {
  Free(instance);
}
