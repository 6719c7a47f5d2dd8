#pragma once

#include <string>

class TdxBarItem;
class TdxBarManager;

// What a stored layout calls a command. Programs make some without a name; people expect those back
// as well, so they are found by the captions that they began with.
std::string StoredItemName(TdxBarItem* item);
// Nil when there is none.
TdxBarItem* FindStoredItem(const TdxBarManager* manager, const std::string& name);

// All names are found at once, and again for each question unless one of these stands.
class [[nodiscard]] KeptItemNames {
 public:
  KeptItemNames();
  ~KeptItemNames();
  KeptItemNames(const KeptItemNames&) = delete;
  KeptItemNames& operator=(const KeptItemNames&) = delete;

  // Items have come, gone, moved or got other names.
  static void Forget();
};
