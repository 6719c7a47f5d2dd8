#include <algorithm>
#include <limits>

#include "BarDialog.h"
#include "BarIniPlace.h"
#include "BarLayoutStorage.h"
#include "BarStrings.h"
#include "Format.h"
#include "InOneUpdate.h"
#include "Living.h"
#include "Surely.h"
#include "TCustomForm.h"
#include "TdxBar.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarMergeData.h"
#include "TdxDockControl.h"

// A toolbar in stored layouts.

namespace {

constexpr char kPlaceAsLoaded[] = "PlaceAsLoaded";

// A damaged number must not put a bar where nobody finds it, or make it endless.
int ReadPlace(const BarIniPlace& place, const char* name, int fallback) {
  constexpr int kFarthest = std::numeric_limits<std::int16_t>::max();
  const int value = place.Number(name, fallback);
  return value < -kFarthest || value > kFarthest ? fallback : value;
}

std::string PathOfDock(const TdxDockControl* dock, const TComponent* barOwner) {
  if (!dock || dock->Name().empty()) return {};
  std::string path = dock->Name();
  if (dock->Owner() == barOwner) return path;
  for (TComponent* owner = dock->Owner(); owner && !owner->Name().empty(); owner = owner->Owner()) {
    path = owner->Name() + "." + path;
    if (Is<TCustomForm>(owner)) break;
  }
  return path;
}

void PutPath(const BarIniPlace& place, const char* name, const std::string& path) {
  path.empty() ? place.Compare(name, path) : place.PutText(name, path);
}

TdxDockControl* FindDock(const std::string& path, TComponent* barOwner) {
  const std::size_t dot = path.find('.');
  TComponent* found =
      dot == std::string::npos
          ? barOwner->FindComponent(path)
          : FindNestedComponent(FindGlobalComponent(path.substr(0, dot)), path.substr(dot + 1));
  return Cast<TdxBarDockControl>(found);
}

// As the form has the bar; nothing when `place` is that.
std::optional<BarIniPlace> LoadedPlace(const TdxBar* bar, const BarIniPlace& place) {
  const BarLayoutStorage& storage = bar->BarManager()->Storage();
  return place.isSavedState ? std::nullopt : storage.PlaceOf(bar, storage.SavedState());
}

}  // namespace

std::string TdxBar::StoredName() const {
  // Nobody has told yet which ones are the program's.
  if (!BarManager()->Storage().IsLoaded()) return {};
  if (isUsersOwn_) return kUsersOwn;
  return oldName_.empty() ? Name() : oldName_;
}

void TdxBar::LoseDock(const TdxDockControl* dock) {
  const TdxBarDockingStyle edge = dock->DockingStyle();
  const std::string path = PathOfDock(dock, BarManager()->Owner());
  Withdraw();
  LeaveRow();
  dockControl_ = nullptr;
  dockingStyle_ = edge;
  lostDock_ = path;
}

void TdxBar::WriteLayout(const BarIniPlace& place) {
  TComponent* owner = BarManager()->Owner();
  place.PutText("Name", StoredName());
  place.PutText("Caption", caption_);
  const auto loaded = LoadedPlace(this, place);
  if (loaded) place.PutText("LoadedCaption", loaded->Text("Caption"));
  bool isChanged = !loaded;
  const BarIniPlace settings = loaded ? place.ComparedWith(*loaded, isChanged) : place;
  // A docked one comes to know its home by itself.
  const BarIniPlace& home = IsDocked() ? place : settings;
  PutPath(settings, "DockControl", dockControl_ ? PathOfDock(DockControl(), owner) : lostDock_);
  PutPath(home, "DockedDockControl", PathOfDock(DockedDockControl(), owner));
  home.PutNumber("DockedDockingStyle", DockedDockingStyle());
  settings.PutNumber("DockedLeft", docked_.X);
  settings.PutNumber("DockedTop", docked_.Y);
  settings.PutNumber("DockingStyle", DockingStyle());
  settings.PutNumber("FloatClientHeight", floatClient_.cy);
  settings.PutNumber("FloatClientWidth", floatClient_.cx);
  settings.PutNumber("FloatLeft", float_.X);
  settings.PutNumber("FloatTop", float_.Y);
  settings.PutFlag("OneOnRow", oneOnRow_);
  settings.PutNumber("Row", Row());
  settings.PutFlag("Visible", mergeData_->MergedWith
                                  ? mergeData_->VisibleBefore
                                  : visible_ || waitsToShow_ || isHiddenAsEmpty_);
  if (!isChanged) place.PutFlag(kPlaceAsLoaded, true);
  itemLinks_->SaveToIni(place, loaded);
}

void TdxBar::ReadLayout(const BarIniPlace& place, bool withSettings) {
  if (place.LinkCount() >= 0) itemLinks_->LoadFromIni(place, LoadedPlace(this, place));
  if (!withSettings) return;
  try {
    ReadSettings(place);
  } catch (const Exception&) {
    waitsToShow_ = true;  // better seen than lost
  }
}

// Handlers hear of the changes and may take the bar away.
void TdxBar::ReadSettings(const BarIniPlace& stored) {
  Withdraw();
  if (IsDying()) return;
  TComponent* owner = BarManager()->Owner();
  // What the form alone has called it may have another name in a new version.
  const std::string caption = stored.Text("Caption", caption_);
  const auto loaded = LoadedPlace(this, stored);
  SetCaption(loaded && caption == stored.Text("LoadedCaption") ? loaded->Text("Caption") : caption);
  const BarIniPlace& place = stored.OrLoaded(kPlaceAsLoaded, loaded);
  SetDockedDockControl(FindDock(place.Text("DockedDockControl"), owner));
  dockedDockingStyle_ = place.Value("DockedDockingStyle", dockedDockingStyle_);
  SetDockedLeft(ReadPlace(place, "DockedLeft", docked_.X));
  SetDockedTop(ReadPlace(place, "DockedTop", docked_.Y));
  SetOneOnRow(place.Flag("OneOnRow", oneOnRow_));
  SetFloatLeft(ReadPlace(place, "FloatLeft", float_.X));
  SetFloatTop(ReadPlace(place, "FloatTop", float_.Y));
  SetFloatClientWidth(std::max(ReadPlace(place, "FloatClientWidth", floatClient_.cx), 0));
  SetFloatClientHeight(std::max(ReadPlace(place, "FloatClientHeight", floatClient_.cy), 0));
  TdxDockControl* dock = FindDock(place.Text("DockControl"), owner);
  // Where nobody can dock bars, the program has put them.
  if (dockControl_ && !dockControl_->AllowDocking()) dock = DockControl();
  ApplyDocking(place.Value("DockingStyle", DockingStyle()), dock);
  SetRow(ReadPlace(place, "Row", Row()));
  bool& shows = mergeData_->MergedWith ? mergeData_->VisibleBefore : waitsToShow_;
  // Whom people can't hide, they can't bring back either.
  if (IsClosable() || place.isSavedState) shows = place.Flag("Visible", false);
}

// --- Waiting for the others ---

void TdxBar::Withdraw() {
  const bool wasVisible = visible_ || waitsToShow_ || isHiddenAsEmpty_;
  SetVisible(false);
  waitsToShow_ = wasVisible;
}

std::vector<TdxBar*> TdxBars::InRows() const {
  std::vector<TdxBar*> bars = All();
  std::ranges::stable_sort(bars, {}, [](const TdxBar* bar) {
    const bool isVertical = IsVerticalDocking(bar->DockingStyle());
    return std::tuple(bar->EffectiveDockControl(), bar->Row(),
                      isVertical ? bar->DockedTop() : bar->DockedLeft());
  });
  return bars;
}

void TdxBars::PutIntoRows() {
  std::vector<TdxBar*> bars = InRows();
  std::erase_if(bars, [](const TdxBar* bar) { return bar->Visible() || bar->DockRow(); });
  // Hidden ones have their rows among the others; numbers that nobody has leave no gap.
  TdxDockRow* row = nullptr;
  int number = -1;
  for (TdxBar* bar : bars) {
    // A floating one keeps the number of the row that it goes back to.
    TdxDockControl* dock = bar->EffectiveDockControl();
    if (!dock) continue;
    const bool sharesRow = row && row->DockControl() == dock && bar->Row() == number &&
                           !bar->OneOnRow() && !bar->WholeRow() && !row->IsTakenWhole();
    number = bar->Row();
    if (!sharesRow) row = dock->InsertRow(dock->RowCount());
    row->AddBar(bar);
  }
}

void TdxBars::ShowWaiting() {
  PutIntoRows();
  for (TdxBar* bar : Living(InRows())) {
    if (!bar->WaitsToShow()) continue;
    bar->SetWaitsToShow(false);
    bar->ItemLinks()->RebuildLists();
    const bool isEmptied =
        bar->ItemLinks()->Count() > 0 && bar->ItemLinks()->AvailableItemCount() == 0;
    if (isEmptied && manager_->AutoHideEmptyBars())
      bar->SetHiddenAsEmpty(true);
    else
      Surely([&] { bar->SetVisible(true); });
  }
}

// --- Back to the loaded form ---

void TdxBar::Reset() {
  TdxBarManager* manager = BarManager();
  const BarIniPlace base = manager->Storage().SavedState();
  const auto place = manager->Storage().PlaceOf(this, base);
  if (!place) return;
  const Alive alive(this);
  manager->OnBarBeforeReset(manager, this);
  if (!alive) return;
  const bool mustShow = IsLastSeen();
  InOneUpdate(manager, [&] {
    const auto merged = Living(mergeData_->Merged);
    Unmerge();
    if (!alive) return;
    ReadLayout(*place, manager->UseFullReset);
    if (!alive) return;
    itemLinks_->LoadMostRecentlyUsed(*place);
    itemLinks_->ResetItemLayouts(base);
    if (alive && (std::exchange(waitsToShow_, false) || mustShow)) SetVisible(true);
    for (TdxBar* bar : merged)
      if (alive) Merge(bar);
  });
  if (alive) manager->OnBarAfterReset(manager, this);
}

void TdxBar::ResetWithConfirmation() {
  const std::string question = Format(ResourceStringText(dxSBAR_WANTTORESETTOOLBAR), caption_);
  if (IsConfirmed(this, question, MB_OKCANCEL)) Reset();
}
