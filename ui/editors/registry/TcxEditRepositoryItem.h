#pragma once

#include <vector>

#include "Listeners.h"
#include "TComponent.h"
#include "TcxCustomEditProperties.h"

class TcxEditRepository;
class TcxEditRepositoryItem;

// Who follows a shared editor definition.
class IcxRepositoryItemObserver {
 public:
  virtual void ItemRemoved(TcxEditRepositoryItem* sender) = 0;
  virtual void PropertiesChanged(TcxEditRepositoryItem* sender) = 0;

 protected:
  ~IcxRepositoryItemObserver() = default;
};

// The settings of an editor, shared: any number of editors and grid columns follow them.
class TcxEditRepositoryItem : public TComponent {
  PUBLISHED_CLASS(TcxEditRepositoryItem, TComponent)
 public:
  void Create(TComponent* owner) override;
  virtual ClassRef<TcxCustomEditProperties> GetPropertiesClass() {
    return TcxCustomEditProperties::Class();
  }
  TcxCustomEditProperties* Properties() const { return properties_; }
  void SetProperties(TcxCustomEditProperties* value) { properties_->Assign(value); }

  TcxEditRepository* Repository() const { return repository_; }
  void SetRepository(TcxEditRepository* value);
  // For naming new items in a form.
  virtual std::string GetDefaultNameBase() const;

  virtual void AddListener(IcxRepositoryItemObserver* listener);
  virtual void RemoveListener(IcxRepositoryItemObserver* listener);

  TComponent* GetParentComponent() override;

  TNotifyEvent PropertiesEvents;  // groups the events of the properties; nobody calls it

 protected:
  void BeforeDestruction() override;
  void Destroy() override;
  void ReadState(TReader* reader) override;
  void SetParentComponent(TComponent* value) override;
  virtual void NotifyPropertiesChanged(TObject* sender);

 private:
  TcxCustomEditProperties* properties_ = nullptr;
  TcxEditRepository* repository_ = nullptr;
  Listeners<IcxRepositoryItemObserver*> listeners_;
};
