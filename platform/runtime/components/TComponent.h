#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "Rare.h"
#include "Set.h"
#include "TPersistent.h"

class TBasicAction;
class TReader;

enum TComponentStateFlag : std::uint8_t {
  csLoading,
  csReading,
  csWriting,
  csDestroying,
  csDesigning,
  csAncestor,
  csUpdating,
  csFreeNotification,
  csInline,
};
using TComponentState = Set<TComponentStateFlag>;

enum TOperation : std::uint8_t { opInsert, opRemove };

// A persistent object with a name and an owner that frees it; what forms are made of.
class TComponent : public TPersistent {
  PUBLISHED_CLASS(TComponent, TPersistent)
 public:
  using NotifiedBase = TComponent;
  void Create() override { Create(nullptr); }
  virtual void Create(TComponent* owner);
  void BeforeDestruction() override;
  TPersistent* GetOwner() override { return owner_; }
  std::string GetNamePath() override { return Name(); }

  TComponent* Owner() const { return owner_; }
  const std::string& Name() const { return name_; }
  virtual void SetName(const std::string& value);
  std::intptr_t Tag() const { return tag_; }
  void SetTag(std::intptr_t value) { tag_ = value; }

  int ComponentCount() const {
    return owned_ ? static_cast<int>(owned_->all.size()) - owned_->gaps : 0;
  }
  TComponent* Components(int index) const;
  int ComponentIndex() const;
  TComponent* FindComponent(std::string_view name) const;
  void InsertComponent(TComponent* component);
  void RemoveComponent(TComponent* component);
  void DestroyComponents();

  TComponentState ComponentState() const { return state_; }
  bool IsIn(TComponentStateFlag flag) const { return state_.Has(flag); }
  // Marks this component and all it owns as dying; all of it is still there.
  virtual void Destroying();

  // Asks to hear of another component's death, whoever owns it.
  void FreeNotification(TComponent* component);
  void RemoveFreeNotification(TComponent* component);
  // A component of the same owner, or a watched one, has come or goes. Clear references to it here.
  // Only classes that override this are called.
  virtual void Notification(TComponent* component, TOperation operation);

  // Its parent in the stored form, which need not be a control.
  bool HasParent() { return GetParentComponent() != nullptr; }
  virtual TComponent* GetParentComponent() { return nullptr; }
  virtual void SetParentComponent(TComponent* value) {}
  // Calls `write` with each component that is stored inside this one.
  class ChildWriter {
   public:
    virtual void Child(TComponent* child) = 0;

   protected:
    ~ChildWriter() = default;
  };
  virtual void GetChildren(ChildWriter& write, TComponent* root) {}
  virtual TComponent* GetChildOwner() { return nullptr; }
  virtual void SetChildOrder(TComponent* child, int order) {}

  // Reads properties and children; work may stand before and after the inherited call.
  virtual void ReadState(TReader* reader);
  // Follows once the whole form is read.
  virtual void Loaded() { state_.Exclude(csLoading); }
  virtual void Updating() { state_.Include(csUpdating); }
  virtual void Updated() { state_.Exclude(csUpdating); }

  virtual bool ExecuteAction(TBasicAction* action) { return false; }
  virtual bool UpdateAction(TBasicAction* action) { return false; }

  std::int32_t DesignInfo() const { return designInfo_; }
  void SetDesignInfo(std::int32_t value) { designInfo_ = value; }

 protected:
  void Destroy() override;
  virtual void ValidateRename(TComponent* component, const std::string& oldName,
                              const std::string& newName);
  void SetDesigning(bool value);
  void ChangeName(const std::string& value) { name_ = value; }

 private:
  friend class TReader;
  friend class TWriter;
  // The field of the owner that is published under this component's name.
  void SetReference(bool enable);
  void Detach(TComponent* component);
  void AddListener(TComponent* component);

  // In the order of coming.
  struct OwnedComponents {
    void Add(TComponent* component);
    void Remove(const TComponent* component);
    void CloseGaps();
    std::deque<TComponent*>::const_iterator PlaceOfListener(const TComponent* component) const;

    std::deque<TComponent*> all;  // nil where one has gone, until somebody asks for an index
    int gaps = 0;                 // never at the ends
    std::uint32_t first = 0;      // the order_ of the first place
    // Those that hear of the others: their class overrides Notification, or that of one inside.
    std::deque<TComponent*> listeners;
  };

  TComponent* owner_ = nullptr;
  Rare<std::string> name_;
  std::unique_ptr<OwnedComponents> owned_;   // none until there is one
  Rare<std::vector<TComponent*>> watchers_;  // mutual: both sides list each other
  std::intptr_t tag_ = 0;
  std::int32_t designInfo_ = 0;
  std::uint32_t order_ = 0;  // among the owner's components
  bool isListener_ = false;  // stands among the owner's listeners
  TComponentState state_;
};

// A form by its name, and a component by its path below a root: "Form1.Panel1.Edit1".
TComponent* FindGlobalComponent(std::string_view name);
TComponent* FindNestedComponent(TComponent* root, std::string_view path);
// Who knows the forms puts itself here.
using GlobalComponentFinder = TComponent* (*)(std::string_view name);
void SetGlobalComponentFinder(GlobalComponentFinder finder);
