#include "BarLayoutStorage.h"

#include "BarDialog.h"
#include "BarStrings.h"
#include "Guards.h"
#include "Identifier.h"
#include "InOneUpdate.h"
#include "Living.h"
#include "StoredItemNames.h"
#include "Surely.h"
#include "TCustomForm.h"
#include "TMemIniFile.h"
#include "TRegistryIniFile.h"
#include "TStrings.h"
#include "TcxEventHandlerCollection.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxDockControl.h"

namespace {

constexpr int kVersion = 57;
constexpr char kOptionsAsLoaded[] = "OptionsAsLoaded";

BarIniPlace OptionsPlace(const BarIniPlace& base) {
  return base.kind == skRegistry ? base : base.Named("Main");
}

// The user's settings may hold more below the path than bars.
bool IsOwnKey(const std::string& name) {
  const bool isBar = name.starts_with("Bar") && name.size() > 3 &&
                     name.find_first_not_of("0123456789", 3) == std::string::npos;
  return isBar || name == "Items" || name.starts_with("SubItem_");
}

}  // namespace

void BarLayoutStorage::Create(TdxBarManager* manager) {
  manager_ = manager;
  savedState_ = New<TMemIniFile>();
}

void BarLayoutStorage::Destroy() {
  Free(savedState_);
}

// --- When ---

// A store that cannot be used must not keep a form from opening or closing.
void BarLayoutStorage::Loaded() {
  if (manager_->IsDesigning()) return;
  manager_->Bars()->PutIntoRows();  // else their numbers would change by themselves
  Begin();
  if (manager_->StoreInRegistry) Surely([this] { LoadFromRegistry(manager_->RegistryPath()); });
  if (manager_->StoreInIniFile) Surely([this] { LoadFromIniFile(manager_->IniFileName); });
  if (wasStored_ && !IsDying()) openedLayout_ = Layout();
}

void BarLayoutStorage::RibbonLoaded() {
  if (!openedLayout_.empty()) openedLayout_ = Layout();
}

// What there is now is the program's.
void BarLayoutStorage::Begin() {
  isLoaded_ = true;
  for (TdxBar* bar : StoredBars()) bar->SetPredefined(true);
  Save(SavedState());
}

// What nobody has changed here another window or copy of the program may have changed.
void BarLayoutStorage::OwnerDestroying() {
  const std::string opened = openedLayout_;
  if (!isLoaded_ || (!opened.empty() && Layout() == opened)) return;
  if (manager_->StoreInRegistry) Surely([this] { SaveToRegistry(manager_->RegistryPath()); });
  if (manager_->StoreInIniFile) Surely([this] { SaveToIniFile(manager_->IniFileName); });
}

// --- Where ---

std::string BarLayoutStorage::NormalizedPath(const std::string& path) {
  if (path.find_first_not_of('\\') == std::string::npos) return {};
  return (path.starts_with('\\') ? "" : "\\") + path + (path.ends_with('\\') ? "" : "\\");
}

// "MainForm.BarManager1."
std::string BarLayoutStorage::NamePath() const {
  std::string path = manager_->Name() + ".";
  for (TComponent* owner = manager_->Owner(); owner && !owner->Name().empty();
       owner = owner->Owner()) {
    path = owner->Name() + "." + path;
    if (Is<TCustomForm>(owner)) break;
  }
  return path;
}

BarIniPlace BarLayoutStorage::SavedState() const {
  return {savedState_, NamePath(), skIniFile, true};
}

std::string BarLayoutStorage::Layout() {
  const auto file = MakeOwned<TMemIniFile>();
  Save({file.get(), NamePath(), skIniFile});
  return file->Text();
}

void BarLayoutStorage::SaveToRegistry(const std::string& path) {
  const std::string base = NormalizedPath(path);
  if (base.empty()) return;
  const auto file = MakeOwned<TRegistryIniFile>(base);
  Save({file.get(), base, skRegistry});
  file->UpdateFile();
}
void BarLayoutStorage::LoadFromRegistry(const std::string& path) {
  const std::string base = NormalizedPath(path);
  if (!base.empty()) Load({MakeOwned<TRegistryIniFile>(base).get(), base, skRegistry});
}
void BarLayoutStorage::SaveToIniFile(const std::string& fileName) {
  if (fileName.empty()) return;
  const auto file = MakeOwned<TMemIniFile>(TFileName(fileName));
  Save({file.get(), NamePath(), skIniFile});
  file->UpdateFile();
}
void BarLayoutStorage::LoadFromIniFile(const std::string& fileName) {
  if (!fileName.empty())
    Load({MakeOwned<TMemIniFile>(TFileName(fileName)).get(), NamePath(), skIniFile});
}

// Those that merging has made come and go by themselves. What the program has made later without a
// name could not be found again.
std::vector<TdxBar*> BarLayoutStorage::StoredBars() const {
  std::vector<TdxBar*> bars = manager_->Bars()->All();
  std::erase_if(bars, [this](const TdxBar* bar) {
    const bool isNamed = !isLoaded_ || !bar->StoredName().empty();
    return bar->IsCreatedByMerging() || !(isNamed || bar->IsPredefined());
  });
  return bars;
}

// --- Writing ---

void BarLayoutStorage::Erase(const BarIniPlace& base) const {
  const auto sections = MakeOwned<TStringList>();
  base.file->ReadSections(sections.get());
  for (int i = 0; i < sections->Count(); ++i) {
    const std::string name = sections->Get(i);
    if (base.kind == skRegistry && IsOwnKey(name))
      base.file->EraseSection(base.section + name);
    else if (base.kind != skRegistry && name.starts_with(base.section))
      base.file->EraseSection(name);
  }
}

void BarLayoutStorage::Save(const BarIniPlace& base) {
  openedLayout_.clear();
  const KeptItemNames names;
  Erase(base);
  WriteOptions(OptionsPlace(base));
  const BarIniPlace items = base.Named("Items");
  items.PutNumber("ItemCount", manager_->ItemCount());
  for (TdxBarItem* item : manager_->Items()) items.PutFlag(StoredItemName(item), true);
  int count = 0;
  for (TdxBar* bar : StoredBars()) bar->WriteLayout(base.Bar(count++));
  for (TdxBarItem* item : manager_->Items()) item->WriteLayout(base);
  manager_->WriteIniFileHandlers()->InvokeAll(manager_, &base);
}

void BarLayoutStorage::WriteOptions(const BarIniPlace& place) const {
  place.PutNumber("Version", kVersion);
  const BarIniPlace loaded = OptionsPlace(SavedState());
  bool isChanged = place.isSavedState;
  const BarIniPlace options = place.ComparedWith(loaded, isChanged);
  if (manager_->IsRecentItemsStyle()) {
    options.PutFlag("MenusShowRecentItemsFirst", manager_->MenusShowRecentItemsFirst());
    options.PutFlag("ShowFullMenusAfterDelay", manager_->ShowFullMenusAfterDelay());
  }
  options.PutFlag("LargeIcons", manager_->ImageOptions()->LargeIcons());
  options.PutNumber("MenuAnimations", manager_->MenuAnimations());
  options.PutFlag("ShowHint", manager_->ShowHint());
  options.PutFlag("ShowShortCutInHint", manager_->ShowShortCutInHint());
  place.PutFlag(kOptionsAsLoaded, !isChanged);
  place.PutNumber("BarCount", static_cast<int>(StoredBars().size()));
}

// --- Reading ---

void BarLayoutStorage::Load(const BarIniPlace& base) {
  openedLayout_.clear();
  const KeptItemNames names;
  if (!isLoaded_ && !manager_->IsDesigning() && !manager_->IsLoading()) Begin();
  InOneUpdate(manager_, [&] {
    const ScopedValue reading(isReading_, true);
    const bool isMerging = !manager_->IsCustomizing();  // else they are apart already
    if (isMerging) manager_->SuspendMerging();
    if (IsDying()) return;
    const BarIniPlace options = OptionsPlace(base);
    ReadOptions(options.OrLoaded(kOptionsAsLoaded, OptionsPlace(SavedState())));
    const int stored = options.Number("BarCount", 0);
    wasStored_ = stored > 0;
    ReadBarsAndItems(base, stored);
    if (!IsDying() && isMerging) manager_->ResumeMerging();
    if (!IsDying()) manager_->ReadIniFileHandlers()->InvokeAll(manager_, &base);
  });
}

void BarLayoutStorage::ReadOptions(const BarIniPlace& place) {
  if (manager_->IsRecentItemsStyle()) {
    manager_->SetMenusShowRecentItemsFirst(
        place.Flag("MenusShowRecentItemsFirst", manager_->MenusShowRecentItemsFirst()));
    manager_->SetShowFullMenusAfterDelay(
        place.Flag("ShowFullMenusAfterDelay", manager_->ShowFullMenusAfterDelay()));
  }
  TdxBarImageOptions* images = manager_->ImageOptions();
  images->SetLargeIcons(place.Flag("LargeIcons", images->LargeIcons()));
  manager_->SetMenuAnimations(place.Value("MenuAnimations", manager_->MenuAnimations()));
  manager_->SetShowHint(place.Flag("ShowHint", manager_->ShowHint()));
  manager_->SetShowShortCutInHint(place.Flag("ShowShortCutInHint", manager_->ShowShortCutInHint()));
}

void BarLayoutStorage::ReadBarsAndItems(const BarIniPlace& base, int stored) {
  const ScopedValue newItems(newItems_, FindNewItems(base.Named("Items")));
  int count = 0;
  while (count < stored && base.Bar(count).Exists()) ++count;
  if (count > 0) ReadBars(base, count);
  for (TdxBarItem* item : Living(manager_->Items())) item->ReadLayout(base);
}

BarLayoutStorage::ItemSet BarLayoutStorage::FindNewItems(const BarIniPlace& place) const {
  ItemSet found;
  if (place.Number("ItemCount", -1) < 0) return found;
  for (TdxBarItem* item : manager_->Items())
    if (!place.Flag(StoredItemName(item), false)) found.insert(item);
  return found;
}

namespace {

// Older layouts have no names: there the order counts.
auto FindStoredBar(std::vector<ObjectLink<TdxBar>>& bars, int index, const std::string& name) {
  if (name.empty()) return bars.begin() + std::min<std::ptrdiff_t>(index, std::ssize(bars));
  return std::ranges::find_if(
      bars, [&](const auto& bar) { return bar && SameIdentifier(bar->StoredName(), name); });
}

}  // namespace

void BarLayoutStorage::ReadBars(const BarIniPlace& base, int count) {
  TdxBars* bars = manager_->Bars();
  // Handlers hear of every change, and may take bars away or raise: the others come back.
  const std::vector<TdxBar*> all = StoredBars();
  std::vector<ObjectLink<TdxBar>> present(all.begin(), all.end());
  for (TdxBar* bar : Living(all)) Surely([&] { bar->Withdraw(); });
  std::vector<ObjectLink<TdxBar>> wereSeen(all.begin(), all.end());
  std::erase_if(wereSeen, [](const auto& bar) { return !bar || !bar->WaitsToShow(); });
  for (TdxBar* bar : Living(present))
    if (bar->DockRow()) bar->DockRow()->RemoveBar(bar);
  if (IsDying()) return;
  for (TdxDockControl* dock : manager_->DockControls()) dock->DeleteEmptyRows();
  bool wasAnySeen = false;  // else the program had hidden them
  for (int i = 0; !IsDying() && i < count; ++i)
    Surely([&] {
      const BarIniPlace place = base.Bar(i);
      wasAnySeen |= place.Flag("Visible", true);
      const std::string name = place.Text("Name");
      const auto found = FindStoredBar(present, i, name);
      const bool isNew = found == present.end();
      // What the program has no longer stays away; the user's own is made again.
      if (isNew && !name.empty() && name != TdxBar::kUsersOwn) return;
      const ObjectLink bar(isNew ? bars->Add() : std::exchange(*found, nullptr).Get());
      if (bar && isNew) bar->SetUsersOwn(true);
      if (bar) bar->ReadLayout(place, true);
    });
  // What a newer program has brought shows as it was made.
  for (TdxBar* bar : Living(present))
    if (bar->IsUsersOwn()) bar->SetWaitsToShow(false);
  if (IsDying()) return;
  // With none that is seen nobody could bring back any.
  if (wasAnySeen && std::ranges::none_of(bars->All(), &TdxBar::WaitsToShow))
    for (TdxBar* bar : Living(wereSeen)) bar->SetWaitsToShow(true);
  bars->ShowWaiting();
}

std::optional<BarIniPlace> BarLayoutStorage::PlaceOf(const TdxBar* bar,
                                                     const BarIniPlace& base) const {
  const std::string name = bar->StoredName();
  int number = 0;
  int namesakes = 0;  // before it: the user's own have one name
  for (const TdxBar* other : StoredBars()) {
    if (other == bar) break;
    ++number;
    namesakes += SameIdentifier(other->StoredName(), name);
  }
  for (int i = 0; base.Bar(i).Exists(); ++i) {
    const std::string stored = base.Bar(i).Text("Name");
    if (stored.empty() ? i == number : SameIdentifier(stored, name) && namesakes-- == 0)
      return base.Bar(i);
  }
  return {};
}

// --- Back to the loaded form ---

void BarLayoutStorage::ResetUsageData() {
  const BarIniPlace base = SavedState();
  InOneUpdate(manager_, [&] {
    for (TdxBarItem* item : Living(manager_->Items())) item->ReadUsage(base);
    for (TdxBar* bar : Living(manager_->Bars()))
      if (const auto place = PlaceOf(bar, base)) bar->ItemLinks()->LoadMostRecentlyUsed(*place);
  });
}

void BarLayoutStorage::ResetUsageDataWithConfirmation() {
  const std::string question = ResourceStringText(dxSBAR_WANTTORESETUSAGEDATA);
  if (IsConfirmed(this, question, MB_YESNO | MB_DEFBUTTON2)) ResetUsageData();
}
