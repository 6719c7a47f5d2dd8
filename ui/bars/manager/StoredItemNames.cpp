#include "StoredItemNames.h"

#include <algorithm>
#include <map>
#include <unordered_map>

#include "Identifier.h"
#include "TdxBarItem.h"
#include "TdxBarManager.h"

namespace {

// No component's name begins with it.
constexpr char kByCaption = '*';

struct IdentifierLess {
  bool operator()(const std::string& a, const std::string& b) const {
    return CompareIdentifiers(a, b) < 0;
  }
};

struct ItemNames {
  const TdxBarManager* manager = nullptr;
  std::map<std::string, TdxBarItem*, IdentifierLess> named;
  std::unordered_map<std::string, TdxBarItem*> unnamed;
  std::unordered_map<const TdxBarItem*, std::string> ofUnnamed;
} kept;
int keepers = 0;

// What every store takes as a key.
std::string LettersOfCaption(TdxBarItem* item) {
  std::string letters = item->FirstCaption().empty() ? item->Caption() : item->FirstCaption();
  std::erase_if(letters, [](unsigned char c) { return c < 0x80 && !std::isalnum(c); });
  return letters;
}

ItemNames FindNames(const TdxBarManager* manager) {
  ItemNames names;
  names.manager = manager;
  std::unordered_map<std::string, int> counts;
  for (TdxBarItem* item : manager->Items()) {
    if (!item->Name().empty()) {
      names.named.emplace(item->Name(), item);
      continue;
    }
    std::string name = kByCaption + LettersOfCaption(item);
    if (const int number = ++counts[name]; number > 1) name += "." + std::to_string(number);
    names.unnamed.emplace(name, item);
    names.ofUnnamed.emplace(item, name);
  }
  return names;
}

const ItemNames& NamesIn(const TdxBarManager* manager) {
  if (keepers == 0 || kept.manager != manager) kept = FindNames(manager);
  return kept;
}

template <class Map>
typename Map::mapped_type Find(const Map& map, const typename Map::key_type& key) {
  const auto found = map.find(key);
  return found == map.end() ? typename Map::mapped_type() : found->second;
}

}  // namespace

std::string StoredItemName(TdxBarItem* item) {
  if (!item->Name().empty()) return item->Name();
  return Find(NamesIn(item->BarManager()).ofUnnamed, item);
}

TdxBarItem* FindStoredItem(const TdxBarManager* manager, const std::string& name) {
  if (name.empty()) return nullptr;
  const ItemNames& names = NamesIn(manager);
  return name[0] == kByCaption ? Find(names.unnamed, name) : Find(names.named, name);
}

KeptItemNames::KeptItemNames() {
  if (keepers++ == 0) Forget();
}
KeptItemNames::~KeptItemNames() {
  if (--keepers == 0) Forget();
}

void KeptItemNames::Forget() {
  if (kept.manager) kept = {};
}
