#include "TcxExtendedStylePainters.h"

#include <algorithm>

#include "Identifier.h"

namespace {
TcxExtendedStylePainters* painters = nullptr;
}

TcxExtendedStylePainters* ExtendedStylePainters() {
  return painters;
}

void StartExtendedStylePainters() {
  painters = New<TcxExtendedStylePainters>();
}

void StopExtendedStylePainters() {
  Free(painters);
}

void TcxExtendedStylePainters::AddPainter(const std::string& name, TcxPainterClass painter) {
  items_.push_back({name, painter});
  TellListeners();
}

void TcxExtendedStylePainters::RemovePainter(const std::string& name) {
  std::erase_if(items_, [&](const Item& item) { return SameIdentifier(item.name, name); });
  TellListeners();
}

TcxPainterClass TcxExtendedStylePainters::FindPainter(std::string_view name) const {
  for (const Item& item : items_)
    if (SameIdentifier(item.name, name)) return item.painter;
  return nullptr;
}

void TcxExtendedStylePainters::AddListener(IcxSkinPainterListener* listener) {
  listeners_.Add(listener);
}

void TcxExtendedStylePainters::RemoveListener(IcxSkinPainterListener* listener) {
  listeners_.Remove(listener);
}

void TcxExtendedStylePainters::TellListeners() {
  listeners_.TellLastFirst([](auto* listener) { listener->SkinPaintersChanged(); });
}
