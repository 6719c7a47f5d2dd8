#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Listeners.h"
#include "Resources.h"

// Every message, caption and hint of the library is a ResString. This is the one way to its text,
// in the system code page; a replacement, if there is one, goes before the text of the source.
std::string ResourceStringText(const ResString& record);

// The strings of a group stand in one list, which declares them and has them listed:
//   #define MENU_STRINGS(S) S(cxSMenuOpen, "Open") S(cxSMenuClose, "Close")
//   MENU_STRINGS(RESOURCE_STRING)                                    in the group's header
//   STRINGS_UNIT("cxMenuConsts", "Menu strings", MENU_STRINGS)       among the folder's units
#define RESOURCE_STRING(Name, Text) inline constexpr ResString Name{#Name, Text};
#define LISTED_STRING(Name, Text) &Name,
#define STRINGS_UNIT(UnitName, Title, STRINGS)                                                     \
  Unit {                                                                                           \
    UnitName,                                                                                      \
        [] {                                                                                       \
          RegisterStrings(Title,                                                                   \
                          [](auto& product) { product.AddResStrings({STRINGS(LISTED_STRING)}); }); \
        },                                                                                         \
        [] { UnregisterStrings(Title); }                                                           \
  }

// Replacement texts, found by the original text or by the record itself. The two lists run in
// parallel.
struct ResourceStringOverrides {
  enum class Key { Text, Record, None };
  Key key = Key::None;
  std::vector<std::string> originals;
  std::vector<const ResString*> records;
  std::vector<std::string> replacements;
};
ResourceStringOverrides& CurrentResourceStringOverrides();
void FreeResourceStringOverrides();

// Who has to read its texts anew when the language changes.
class IResourceStringsListener {
 public:
  virtual void TranslationChanged() = 0;

 protected:
  ~IResourceStringsListener() = default;
};

// The strings of one unit, by their identifiers.
class TdxProductResourceStrings {
 public:
  using InitRoutine = void (*)(TdxProductResourceStrings& product);

  TdxProductResourceStrings(std::string name, InitRoutine init);
  const std::string& Name() const { return name_; }
  // Only the first string of a name counts.
  void AddResString(const ResString& record);
  void AddResStrings(std::initializer_list<const ResString*> records) {
    for (const ResString* record : records) AddResString(*record);
  }
  const std::vector<const ResString*>& Strings() const { return strings_; }  // sorted by name

 private:
  std::string name_;
  std::vector<const ResString*> strings_;
};

// All strings of the library, for tools that list or translate them.
class TdxResourceStringsRepository {
 public:
  void RegisterProduct(const std::string& name, TdxProductResourceStrings::InitRoutine init);
  void UnregisterProduct(std::string_view name);
  int ProductCount() const { return static_cast<int>(products_.size()); }
  const TdxProductResourceStrings& ProductAt(int index) const { return products_.at(index); }

  void AddListener(IResourceStringsListener* listener);
  void RemoveListener(IResourceStringsListener* listener);
  // After other texts were put into CurrentResourceStringOverrides: what shows takes them.
  void TellTranslationChanged();

 private:
  std::vector<TdxProductResourceStrings> products_;
  Listeners<IResourceStringsListener*> listeners_;
};

// Made at the first call; nil once the unit has stopped.
TdxResourceStringsRepository* ResourceStringsRepositoryInstance();
void StartResourceStrings();
void StopResourceStrings();

void RegisterStrings(const std::string& name, TdxProductResourceStrings::InitRoutine init);
void UnregisterStrings(std::string_view name);  // the repository may be gone already
