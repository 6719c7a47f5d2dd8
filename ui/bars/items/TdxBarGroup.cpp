#include "TdxBarGroup.h"

#include "BarLookups.h"
#include "BarStrings.h"
#include "InOneUpdate.h"
#include "Living.h"
#include "Published.h"
#include "StoredList.h"
#include "TdxBarManager.h"
#include "TdxStream.h"

std::span<const Published> TdxBarGroup::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Enabled).Default(true),
                                        PROPERTY(Visible).Default(ivAlways)};
  return items;
}

void TdxBarGroup::Create(TComponent* owner) {
  items_ = New<TdxBarComponentList>();
  Inherited::Create(owner);
  if (TdxBarManager* manager = BarManagerOf(owner)) SetParentComponent(manager);
}

void TdxBarGroup::Destroy() {
  if (BarManager()) BarManager()->UnregisterGroup(this);
  Free(items_);
}

TComponent* TdxBarGroup::GetParentComponent() {
  return BarManager();
}
void TdxBarGroup::SetParentComponent(TComponent* value) {
  auto* manager = Cast<TdxBarManager>(value);
  if (!manager || manager == BarManager()) return;
  if (BarManager()) BarManager()->UnregisterGroup(this);
  PutBarManager(manager);
  manager->RegisterGroup(this);
}

void TdxBarGroup::SetName(const std::string& value) {
  Inherited::SetName(value);
  NotifyListsChanged(false);
}

// --- Members ---

bool TdxBarGroup::ContainsGroup(const TdxBarGroup* group) const {
  if (group == this) return true;
  for (int i = 0; i < MemberCount(); ++i)
    if (const auto* member = Cast<TdxBarGroup>(GetMember(i));
        member && member->ContainsGroup(group))
      return true;
  return false;
}

void TdxBarGroup::AddMember(TdxBarComponent* component) {
  if (!component || IndexOfMember(component) >= 0) return;
  if (const auto* group = Cast<TdxBarGroup>(component); group && group->ContainsGroup(this))
    throw EdxException(ResourceStringText(dxSBAR_RECURSIVEGROUPS));
  items_->Add(component);
}
void TdxBarGroup::RemoveMember(TdxBarComponent* component) {
  items_->Remove(component);
}
int TdxBarGroup::IndexOfMember(const TdxBarComponent* component) const {
  for (int i = 0; i < MemberCount(); ++i)
    if (GetMember(i) == component) return i;
  return -1;
}

template <class F>
void TdxBarGroup::SetMembers(F set) {
  std::vector<TdxBarComponent*> members;
  for (int i = 0; i < MemberCount(); ++i) members.push_back(GetMember(i));
  const auto setAll = [&] {
    for (TdxBarComponent* member : Living(members)) set(member);
  };
  const bool locks = BarManager() && !IsIn(csLoading) && !IsIn(csDestroying);
  locks ? InOneUpdate(BarManager(), setAll) : setAll();
}

void TdxBarGroup::SetEnabled(bool value) {
  Inherited::SetEnabled(value);
  SetMembers([value](TdxBarComponent* member) { member->SetEnabled(value); });
}
void TdxBarGroup::SetVisible(TdxBarItemVisible value) {
  Inherited::SetVisible(value);
  SetMembers([value](TdxBarComponent* member) { member->SetVisible(value); });
}

// --- Stored forms ---

bool TdxBarGroup::HasSameItems(const TdxBarGroup* other) const {
  if (MemberCount() != other->MemberCount()) return false;
  for (int i = 0; i < MemberCount(); ++i)
    if (GetMember(i)->Name() != other->GetMember(i)->Name()) return false;
  return true;
}

void TdxBarGroup::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  const auto* ancestor = Cast<TdxBarGroup>(filer->Ancestor());
  std::vector<std::string> members;
  for (int i = 0; i < MemberCount(); ++i) members.push_back(GetMember(i)->Name());
  const auto take = [this](std::vector<std::string> names) {
    if (IsIn(csLoading)) {
      loadedNames_ = std::move(names);
      return;
    }
    while (MemberCount() > 0) RemoveMember(GetMember(0));
    AddMembersByName(names);
  };
  DefineList(filer, "Items", members, take, ancestor ? !HasSameItems(ancestor) : MemberCount() > 0);
}

void TdxBarGroup::AddMembersByName(const std::vector<std::string>& names) {
  for (const std::string& name : names)
    AddMember(Cast<TdxBarComponent>(BarManager()->Owner()->FindComponent(name)));
}

void TdxBarGroup::Loaded() {
  Inherited::Loaded();
  if (BarManager()) AddMembersByName(std::exchange(loadedNames_, {}));
}
