#include "StoredItemNames.h"

#include <algorithm>
#include <map>

#include "TdxBarItem.h"
#include "TdxBarManager.h"

namespace {

// No component's name begins with it.
constexpr char kByCaption = '*';

// What every store takes as a key.
std::string LettersOfCaption(TdxBarItem* item) {
  std::string letters = item->FirstCaption().empty() ? item->Caption() : item->FirstCaption();
  std::erase_if(letters, [](unsigned char c) { return c < 0x80 && !std::isalnum(c); });
  return letters;
}

// The first one without a name that `isIt(item, its name in the store)`.
template <class F>
std::pair<TdxBarItem*, std::string> FindUnnamed(const TdxBarManager* manager, F isIt) {
  std::map<std::string, int> counts;
  for (TdxBarItem* item : manager->Items()) {
    if (!item->Name().empty()) continue;
    std::string name = kByCaption + LettersOfCaption(item);
    if (const int number = ++counts[name]; number > 1) name += "." + std::to_string(number);
    if (isIt(item, name)) return {item, name};
  }
  return {};
}

}  // namespace

std::string StoredItemName(TdxBarItem* item) {
  if (!item->Name().empty()) return item->Name();
  return FindUnnamed(item->BarManager(),
                     [item](const TdxBarItem* other, const std::string&) { return other == item; })
      .second;
}

TdxBarItem* FindStoredItem(const TdxBarManager* manager, const std::string& name) {
  if (name.empty()) return nullptr;
  if (name[0] != kByCaption) return manager->ItemByName(name);
  return FindUnnamed(manager,
                     [&name](const TdxBarItem*, const std::string& other) { return other == name; })
      .first;
}
