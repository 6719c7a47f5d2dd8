#pragma once

#include <optional>
#include <unordered_set>
#include <vector>

#include "BarIniPlace.h"
#include "TObject.h"

class TMemIniFile;
class TdxBar;
class TdxBarItem;
class TdxBarManager;

// Keeps what the user has changed: in the registry, in an ini file, and, to go back to it, as it
// was when the form was loaded.
class BarLayoutStorage : public TObject {
  CLASS(BarLayoutStorage, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarManager* manager);

  // Once the form has been read and before its bars show. Who makes bars by code loads their layout
  // himself; from then on they are kept as others are.
  void Loaded();
  // A ribbon, which may be read later, has its part of that layout only now.
  void RibbonLoaded();
  // Before anything of a dying form goes. Errors go to the application.
  void OwnerDestroying();

  // Nothing happens without a path or name.
  void SaveToRegistry(const std::string& path);
  void LoadFromRegistry(const std::string& path);
  void SaveToIniFile(const std::string& fileName);
  void LoadFromIniFile(const std::string& fileName);
  // There is a state to go back to.
  bool IsLoaded() const { return isLoaded_; }
  // Any store; the names of all sections begin with the one that is given.
  void Save(const BarIniPlace& base);
  void Load(const BarIniPlace& base);
  bool IsReading() const { return isReading_; }
  // Was not there when the layout that is being read was stored.
  bool IsNewItem(const TdxBarItem* item) const { return newItems_.contains(item); }

  // Where a layout has this bar.
  std::optional<BarIniPlace> PlaceOf(const TdxBar* bar, const BarIniPlace& base) const;

  // --- Back to the loaded form ---
  BarIniPlace SavedState() const;
  // Forgets what was used in the menus.
  void ResetUsageData();
  void ResetUsageDataWithConfirmation();

  // "\Software\Tool\Bars\"; empty when nothing but the root is named.
  static std::string NormalizedPath(const std::string& path);

 protected:
  void Destroy() override;

 private:
  using ItemSet = std::unordered_set<const TdxBarItem*>;

  std::string NamePath() const;
  std::string Layout();
  std::vector<TdxBar*> StoredBars() const;
  void Erase(const BarIniPlace& base) const;
  void WriteOptions(const BarIniPlace& place) const;
  void ReadOptions(const BarIniPlace& place);
  void ReadBarsAndItems(const BarIniPlace& base, int stored);
  ItemSet FindNewItems(const BarIniPlace& place) const;
  void Begin();
  void ReadBars(const BarIniPlace& base, int count);

  TdxBarManager* manager_ = nullptr;
  TMemIniFile* savedState_ = nullptr;
  // Empty when none was stored, and once the program stores or loads one by itself.
  std::string openedLayout_;
  ItemSet newItems_;
  bool isLoaded_ = false;
  bool isReading_ = false;
  bool wasStored_ = false;
};
