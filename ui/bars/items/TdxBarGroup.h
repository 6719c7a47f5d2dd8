#pragma once

#include "TdxBarComponentList.h"

// Items and other groups that are enabled and shown together.
class TdxBarGroup : public TdxBarComponent {
  PUBLISHED_CLASS(TdxBarGroup, TdxBarComponent)
 public:
  void Create(TComponent* owner) override;
  void Loaded() override;
  void DefineProperties(TFiler* filer) override;
  void SetName(const std::string& value) override;
  TComponent* GetParentComponent() override;
  void SetParentComponent(TComponent* value) override;

  // All members have the value then, whatever they had before.
  void SetEnabled(bool value) override;
  void SetVisible(TdxBarItemVisible value) override;

  // One that contains this group is refused.
  void AddMember(TdxBarComponent* component);
  void RemoveMember(TdxBarComponent* component);
  int IndexOfMember(const TdxBarComponent* component) const;
  TdxBarComponent* GetMember(int index) const { return items_->Item(index); }
  int MemberCount() const { return items_->Count(); }
  // Itself, or at any depth.
  bool ContainsGroup(const TdxBarGroup* group) const;

 protected:
  void Destroy() override;

 private:
  template <class F>
  void SetMembers(F set);
  void AddMembersByName(const std::vector<std::string>& names);
  bool HasSameItems(const TdxBarGroup* other) const;

  TdxBarComponentList* items_ = nullptr;
  std::vector<std::string> loadedNames_;
};
