#pragma once

#include <string>
#include <vector>

#include "TPersistent.h"

// Classes that a user can choose from, each with a description.
class TcxRegisteredClasses : public TObject {
  CLASS(TcxRegisteredClasses, TObject)
 public:
  // With registerClasses, stored forms may name them too.
  void Create() override { CreateRegistry(false); }
  virtual void CreateRegistry(bool registerClasses) { registerClasses_ = registerClasses; }

  void RegisterWithDescription(ClassRef<TPersistent> registeredClass,
                               const std::string& description);
  void RemoveClass(TClass registeredClass);
  void ClearClasses() { classes_.clear(); }

  int ClassCount() const { return static_cast<int>(classes_.size()); }
  ClassRef<TPersistent> ClassAt(int index) const { return classes_.at(index).registeredClass; }
  // What stands before the first "|".
  std::string DescriptionAt(int index) const;
  int IndexOfClass(TClass registeredClass) const;
  // Exactly this name; nil when there is none.
  ClassRef<TPersistent> FindByClassName(std::string_view name) const;

  bool Sorted() const { return sorted_; }
  void SetSorted(bool value);

 protected:
  virtual int CompareDescriptions(const std::string& a, const std::string& b);
  virtual void SortByDescription();

 private:
  struct Entry {
    std::string description;
    ClassRef<TPersistent> registeredClass;
  };
  std::vector<Entry> classes_;
  bool registerClasses_ = false;
  bool sorted_ = false;
};
