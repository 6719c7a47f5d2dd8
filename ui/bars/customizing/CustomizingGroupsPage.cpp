#include "CustomizingGroupsPage.h"

#include "BarStrings.h"
#include "DesignList.h"
#include "GroupMembersDialog.h"
#include "RowMoves.h"
#include "TLabel.h"
#include "TdxBarDesignController.h"
#include "TdxBarGroup.h"
#include "TdxBarItem.h"
#include "TdxBarManager.h"

void CustomizingGroupsPage::AddControls() {
  SetCaption("Groups");
  groupsLabel_ = Add<TLabel>("&Groups:");
  groups_ = Add<DesignList>();
  groupsLabel_->SetFocusControl(groups_);
  editGroups_ = AddMenuButton(AddListMenu(groups_, {.add = [this] { AddGroup(); },
                                                    .remove = [this] { groups_->DeleteSelected(); },
                                                    .move = [this](bool up) { MoveGroups(up); }}));
  membersLabel_ = Add<TLabel>("&Items:");
  members_ = Add<DesignList>();
  members_->SetSharesSelection(false);
  members_->OnClick = TNotifyEvent::Of<&CustomizingGroupsPage::MembersClick>(this);
  membersLabel_->SetFocusControl(members_);
  editMembers_ =
      AddMenuButton(AddListMenu(members_, {.add = [this] { AddMembers(); },
                                           .remove = [this] { RemoveMembers(); },
                                           .move = [this](bool up) { MoveMembers(up); },
                                           .canAdd = [this] { return SelectedGroup(); }}));
}

void CustomizingGroupsPage::PlaceControls() {
  const int width = (ClientWidth() - 3 * kMargin) / 2;
  const int height = ClientHeight() - 2 * kMargin;
  PlaceList(Bounds(kMargin, kMargin, width, height), groupsLabel_, groups_, editGroups_);
  PlaceList(Bounds(2 * kMargin + width, kMargin, width, height), membersLabel_, members_,
            editMembers_);
}

void CustomizingGroupsPage::Refresh() {
  std::vector<CustomizingList::Row> rows;
  for (TdxBarGroup* group : BarManager()->Groups()) rows.push_back({group->Name(), group});
  groups_->SetRows(rows);
  RefreshMembers();
}

void CustomizingGroupsPage::SelectionChanged() {
  groups_->FollowSelection();
  RefreshMembers();
}

// Of several groups none is shown.
TdxBarGroup* CustomizingGroupsPage::SelectedGroup() const {
  const auto selected = groups_->SelectedObjects();
  return selected.size() == 1 ? static_cast<TdxBarGroup*>(selected.front()) : nullptr;
}

void CustomizingGroupsPage::RefreshMembers() {
  std::vector<CustomizingList::Row> rows;
  if (const TdxBarGroup* group = SelectedGroup())
    for (int i = 0; i < group->MemberCount(); ++i)
      rows.push_back({group->GetMember(i)->Name(), group->GetMember(i)});
  members_->SetRows(rows);
}

void CustomizingGroupsPage::AddGroup() {
  TdxBarGroup* group = BarManager()->CreateGroup();
  group->SetName(NumberedName("dxBarGroup", [this](const std::string& name) {
    return BarManager()->Owner()->FindComponent(name);
  }));
  GetBarDesignController()->SelectObject(group);
  Refresh();
}

// Keys are for them now, no longer for something on a bar.
void CustomizingGroupsPage::MembersClick(TObject*) {
  GetBarDesignController()->SelectObject(SelectedGroup());
}

void CustomizingGroupsPage::AddMembers() {
  const Alive alive(this);
  const ObjectLink group(SelectedGroup());
  const std::vector<TdxBarComponent*> added = AskGroupMembers(group.Get());
  if (!alive || !group) return;
  for (TdxBarComponent* member : added) group->AddMember(member);
  RefreshMembers();
  members_->SelectObjects({added.begin(), added.end()});
}

void CustomizingGroupsPage::RemoveMembers() {
  for (TObject* member : members_->SelectedObjects())
    SelectedGroup()->RemoveMember(static_cast<TdxBarComponent*>(member));
  RefreshMembers();
}

void CustomizingGroupsPage::MoveGroups(bool up) {
  const std::vector<TdxBarGroup*> former = BarManager()->Groups();
  int place = 0;
  for (const int row : MoveRows(groups_->Count(), groups_->SelectedRows(), up))
    BarManager()->MoveGroup(former.at(static_cast<std::size_t>(row)), place++);
  Refresh();
}

void CustomizingGroupsPage::MoveMembers(bool up) {
  TdxBarGroup* group = SelectedGroup();
  std::vector<TdxBarComponent*> former;
  for (int i = 0; i < group->MemberCount(); ++i) former.push_back(group->GetMember(i));
  const std::vector<int> order = MoveRows(members_->Count(), members_->SelectedRows(), up);
  for (TdxBarComponent* member : former) group->RemoveMember(member);
  for (const int row : order) group->AddMember(former.at(static_cast<std::size_t>(row)));
  RefreshMembers();
}
