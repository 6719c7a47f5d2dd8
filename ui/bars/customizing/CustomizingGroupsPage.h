#pragma once

#include "CustomizingPage.h"

class CustomizingList;
class TdxBarGroup;

// For designers: groups, and what belongs to the one that is selected.
class CustomizingGroupsPage : public CustomizingPage {
  CLASS(CustomizingGroupsPage, CustomizingPage)
 public:
  void Refresh() override;
  void SelectionChanged() override;

 protected:
  void AddControls() override;
  void PlaceControls() override;

 private:
  TdxBarGroup* SelectedGroup() const;
  void RefreshMembers();
  void MembersClick(TObject* sender);
  void AddGroup();
  void AddMembers();
  void RemoveMembers();
  void MoveGroups(bool up);
  void MoveMembers(bool up);

  TLabel* groupsLabel_ = nullptr;
  TLabel* membersLabel_ = nullptr;
  CustomizingList* groups_ = nullptr;
  CustomizingList* members_ = nullptr;
  DesignMenuButton* editGroups_ = nullptr;
  DesignMenuButton* editMembers_ = nullptr;
};
