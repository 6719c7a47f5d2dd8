#include <unordered_map>
#include <unordered_set>

#include "BarIniPlace.h"
#include "BarLayoutStorage.h"
#include "InOneUpdate.h"
#include "Living.h"
#include "PutItem.h"
#include "StoredItemNames.h"
#include "Surely.h"
#include "TBitmap.h"
#include "TStream.h"
#include "TdxBar.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarSubItem.h"
#include "TdxStream.h"

// The links of bars and menus in stored layouts: one section each below their owner's.

namespace {

constexpr char kLinksAsLoaded[] = "LinksAsLoaded";
constexpr char kKnown[] = "Known";  // what the form had there
constexpr TdxBarUserDefines kAllUserDefines{udCaption, udGlyph, udPaintStyle, udWidth};

// Old layouts have it as one digit.
TdxBarUserDefines ReadUserDefine(const BarIniPlace& place) {
  const std::string text = place.kind == skRegistry ? "" : place.Text("UserDefine");
  if (text.size() == 1 && text[0] >= '0' && text[0] <= '9')
    return TdxBarUserDefines::FromBits(static_cast<std::uint64_t>(text[0] - '0')) * kAllUserDefines;
  return place.SetOf("UserDefine", kAllUserDefines, {});
}

// False when there is none that can be drawn.
bool ReadGlyph(const std::string& bytes, TBitmap* glyph) {
  try {
    if (!bytes.empty())
      glyph->LoadFromStream(MakeOwned<TStringStream>(std::string_view(bytes)).get());
  } catch (const Exception&) {
    glyph->Assign(nullptr);
  }
  return !glyph->IsEmpty();
}

}  // namespace

void TdxBarItemLink::ReadFrom(const BarIniPlace& place) {
  beginGroup_ = place.Flag("BeginGroup", false);
  userDefine_ = ReadUserDefine(place);
  if (userDefine_.Has(udCaption)) userCaption_ = place.Text("UserCaption");
  if (userDefine_.Has(udPaintStyle)) userPaintStyle_ = place.Value("UserPaintStyle", psStandard);
  if (userDefine_.Has(udWidth)) userWidth_ = std::max(place.Number("UserWidth", 100), 0);
  if (userDefine_.Has(udGlyph) && !ReadGlyph(place.Bytes("UserGlyph"), userGlyph_))
    userDefine_.Exclude(udGlyph);
  if (!Owner()->IsMenuLinks()) {
    buttonGroup_ = place.Value("ButtonGroup", bgpNone);
    position_ = place.Value("Position", ipBeginsNewRow);
    viewLevels_ = place.SetOf("ViewLevels", kRealViewLevels, viewLevels_);
    loadedVisible_ = place.Flag("Visible", true);
  }
  ReadUseCount(place);
}

void TdxBarItemLink::ReadUseCount(const BarIniPlace& place) {
  if (!BarManager()->IsRecentItemsStyle() || !Owner()->UseRecentItems()) return;
  loadedUseCount_ = std::max(place.Number("UseCount", 0), 0);
  loadedRecentIndex_ = place.Number("RecentIndex", -1);
}

void TdxBarItemLink::WriteTo(const BarIniPlace& place) const {
  place.PutText("ItemName", StoredItemName(item_));
  place.PutFlag("BeginGroup", beginGroup_);
  place.PutSet("UserDefine", userDefine_);
  if (userDefine_.Has(udCaption)) place.PutText("UserCaption", userCaption_);
  if (userDefine_.Has(udPaintStyle)) place.PutNumber("UserPaintStyle", userPaintStyle_);
  if (userDefine_.Has(udWidth)) place.PutNumber("UserWidth", userWidth_);
  if (userDefine_.Has(udGlyph)) {
    const auto stream = MakeOwned<TMemoryStream>();
    userGlyph_->SaveToStream(stream.get());
    place.PutBytes("UserGlyph", stream->Bytes());
  }
  if (!Owner()->IsMenuLinks()) {
    place.PutNumber("ButtonGroup", buttonGroup_);
    place.PutNumber("Position", position_);
    place.PutSet("ViewLevels", viewLevels_);
    place.PutFlag("Visible", visible_);
  }
}

void TdxBarItemLink::WriteUseCount(const BarIniPlace& place) const {
  if (BarManager()->IsRecentItemsStyle() && Owner()->UseRecentItems()) {
    place.PutNumber("UseCount", useCount_);
    place.PutNumber("RecentIndex", RecentIndex());
  }
  if (place.isSavedState) place.PutFlag("MostRecentlyUsed", mostRecentlyUsed_);
}

void TdxBarItemLinks::SaveToIni(const BarIniPlace& place,
                                const std::optional<BarIniPlace>& loaded) {
  const KeptItemNames names;
  int count = 0;
  bool isChanged = !loaded;
  for (int i = 0; i < Count(); ++i) {
    const TdxBarItemLink* link = Item(i);
    if (!link->Item() || link->IsGenerated() || link->IsMerged()) continue;
    if (StoredItemName(link->Item()).empty()) continue;
    const BarIniPlace linkPlace = place.Link(count);
    if (loaded)
      link->WriteTo(linkPlace.ComparedWith(loaded->Link(count), isChanged));
    else
      link->WriteTo(linkPlace);
    link->WriteUseCount(linkPlace);
    ++count;
  }
  place.PutLinkCount(count);
  if (!loaded) return;
  const int loadedCount = loaded->LinkCount();
  if (!isChanged && count == loadedCount) place.PutFlag(kLinksAsLoaded, true);
  const BarIniPlace known = place.Below(kKnown);
  known.PutNumber("ItemCount", loadedCount);  // the section is there without any, too
  for (int i = 0; i < loadedCount; ++i) known.PutFlag(loaded->Link(i).Text("ItemName"), true);
}

namespace {

// By their items' names.
std::unordered_map<std::string, BarIniPlace> StoredLinks(const BarIniPlace& place) {
  std::unordered_map<std::string, BarIniPlace> links;
  const int count = place.LinkCount();
  for (int i = 0; i < count; ++i) links.emplace(place.Link(i).Text("ItemName"), place.Link(i));
  return links;
}

// Commands that a newer form has here, whether they are new to the program or not.
std::unordered_set<std::string> FindNewLinks(const BarIniPlace& place,
                                             const std::optional<BarIniPlace>& loaded) {
  std::unordered_set<std::string> names;
  const BarIniPlace known = place.Below(kKnown);
  if (!loaded || !known.Exists()) return names;
  const auto stored = StoredLinks(place);
  for (const auto& [name, link] : StoredLinks(*loaded))
    if (!known.Flag(name, false) && !stored.contains(name)) names.insert(name);
  return names;
}

}  // namespace

void TdxBarItemLinks::LoadFromIni(const BarIniPlace& place,
                                  const std::optional<BarIniPlace>& loaded) {
  const Alive alive(this);
  CollapseContainers();
  InOneUpdate(this, [&] {
    const BarIniPlace& links = place.OrLoaded(kLinksAsLoaded, loaded);
    ReadLinks(links, FindNewLinks(links, loaded));
    if (alive && &links != &place) ReadUseCounts(place);
  });
  if (alive) ApplyLoadedRecentData(true);
}

void TdxBarItemLinks::ReadLinks(const BarIniPlace& place, const ItemNames& newLinks) {
  const KeptItemNames names;
  // Commands that a newer program has brought keep their place behind what stood before them.
  std::vector<std::pair<ObjectLink<TdxBarItemLink>, std::string>> added;
  std::vector<TdxBarItemLink*> former;
  const auto stored = StoredLinks(place);
  for (int i = 0; i < Count(); ++i) {
    TdxBarItemLink* link = Item(i);
    const std::string name = link->Item() ? StoredItemName(link->Item()) : std::string();
    // The loaded form has its new ones, too, but none that code has added since.
    const bool isNew = link->Item() && !stored.contains(name) &&
                       (manager_->Storage().IsNewItem(link->Item()) || newLinks.contains(name));
    if (!isNew) {
      former.push_back(link);
      continue;
    }
    TdxBarItem* before = i > 0 ? Item(i - 1)->Item() : nullptr;
    link->SetMergedFrom(nullptr);
    added.emplace_back(link, before ? StoredItemName(before) : std::string());
  }
  for (TdxBarItemLink* link : Living(former)) ObjectLife::End(link);
  const int count = place.LinkCount();
  int next = 0;
  for (int i = 0; !IsDying() && i < count; ++i) {
    const BarIniPlace linkPlace = place.Link(i);
    const ObjectLink item(FindStoredItem(manager_, linkPlace.Text("ItemName")));
    std::string refusal;
    if (!item || !CanContainItem(item.Get(), refusal)) continue;
    // Handlers hear of each link; one that they spoil is left out.
    Surely([&] {
      const ObjectLink link(InsertLink(std::min(next, Count())));
      PutItem(link, item);
      if (!link) return;
      ++next;
      link->ReadFrom(linkPlace);
    });
  }
  PlaceNewLinks(added);
}

// They are people's own where nothing else is.
void TdxBarItemLinks::ReadUseCounts(const BarIniPlace& place) {
  const KeptItemNames names;
  const auto stored = StoredLinks(place);
  for (int i = 0; i < Count(); ++i) {
    if (!Item(i)->Item()) continue;
    const auto found = stored.find(StoredItemName(Item(i)->Item()));
    if (found != stored.end()) Item(i)->ReadUseCount(found->second);
  }
}

void TdxBarItemLinks::PlaceNewLinks(
    const std::vector<std::pair<ObjectLink<TdxBarItemLink>, std::string>>& links) {
  for (const auto& [link, before] : links) {
    if (!link) continue;
    const int neighbour = before.empty() ? -1 : IndexOfItemName(before);
    if (!before.empty() && neighbour < 0) continue;
    MoveLink(link->Index(), neighbour + (neighbour < link->Index() ? 1 : 0));
  }
}

void TdxBarItemLinks::LoadMostRecentlyUsed(const BarIniPlace& place) {
  const int count = std::min(Count(), place.LinkCount());
  for (int i = 0; i < count; ++i)
    Item(i)->mostRecentlyUsed_ = place.Link(i).Flag("MostRecentlyUsed", true);
  ApplyLoadedRecentData(false);
  CompactRecentList();
}

void TdxBarItemLinks::ResetItemLayouts(const BarIniPlace& base) {
  for (TdxBarItemLink* link : Living(this))
    if (link->Item()) link->Item()->ResetLayout(base);
}

// --- Stored forms ---

void TdxBarItemLinks::ResolveLoadedItems() {
  std::string missing;
  std::vector<TdxBarItemLink*> links;     // from the last on: so an item's own list has them
  std::vector<TdxBarItemLink*> nameless;  // entries of lists, which make new ones
  for (int i = Count() - 1; i >= 0; --i)
    (Item(i)->Item() || !Item(i)->loadedItemName_.empty() ? links : nameless).push_back(Item(i));
  for (TdxBarItemLink* link : LivingObjects(std::move(nameless))) ObjectLife::End(link);
  for (TdxBarItemLink* link : LivingObjects(std::move(links))) {
    const std::string name = std::exchange(link->loadedItemName_, {});
    if (link->Item()) continue;
    TdxBarItem* item = FindStoredItem(manager_, name);
    if (!item) missing = name;
    item ? link->SetItem(item) : ObjectLife::End(link);
  }
  RebuildLists();
  if (missing.empty()) return;
  const auto* owner = Cast<TComponent>(GetOwner());
  throw EReadError("Error reading " + (owner ? owner->Name() : std::string()) +
                   ".ItemLinks: Component " + missing + " not found");
}

// --- Sub-items ---

namespace {
BarIniPlace SubItemPlace(const BarIniPlace& base, const TdxBarItem* item) {
  return base.Named("SubItem_" + item->Name());
}

// As the form has it; nothing when `base` is that.
std::optional<BarIniPlace> LoadedPlace(const TdxBarItem* item, const BarIniPlace& base) {
  const BarIniPlace place = SubItemPlace(item->BarManager()->Storage().SavedState(), item);
  return base.isSavedState || !place.Exists() ? std::nullopt : std::optional(place);
}
}  // namespace

void TCustomdxBarSubItem::WriteLayout(const BarIniPlace& base) {
  if (!Name().empty()) itemLinks_->SaveToIni(SubItemPlace(base, this), LoadedPlace(this, base));
}

void TCustomdxBarSubItem::ReadLayout(const BarIniPlace& base) {
  const BarIniPlace place = SubItemPlace(base, this);
  if (!Name().empty() && place.LinkCount() >= 0)
    itemLinks_->LoadFromIni(place, LoadedPlace(this, base));
}

void TCustomdxBarSubItem::ReadUsage(const BarIniPlace& base) {
  if (!Name().empty()) itemLinks_->LoadMostRecentlyUsed(SubItemPlace(base, this));
}

void TCustomdxBarSubItem::ResetLayout(const BarIniPlace& base) {
  const Alive alive(this);
  ReadLayout(base);
  if (alive) ReadUsage(base);
  if (alive) itemLinks_->ResetItemLayouts(base);
}
