#pragma once

#include <functional>
#include <string>
#include <vector>

#include "ObjectLink.h"
#include "Published.h"
#include "TFiler.h"

class TStream;

// Reads a stored form. What is wrong in it raises EReadError with the place ("Form1.Panel1.Width"),
// and what was built until then is freed.
class TReader : public TFiler {
  CLASS(TReader, TFiler)
 public:
  void Create() override {}
  virtual void Create(TStream* stream) { stream_ = stream; }

  // Fills `root`, or makes one of the stored class when it is nil.
  TComponent* ReadRootComponent(TComponent* root);
  // Whether something that was read refers to forms that are still to come.
  static bool AwaitsForms() { return !awaited_.empty(); }
  // Raises for the first reference to a form that will not, and drops them all.
  static void RefuseReferences(const std::function<bool(std::string_view form)>& willCome);
  // The component into which children are read at the moment.
  TComponent* Parent() const { return parent_; }
  TComponent* Owner() const { return owner_; }
  void SetOwner(TComponent* value) { owner_ = value; }

  ValueType NextValue();
  void SkipValue();
  bool EndOfList();
  void ReadListBegin() { Expect(ValueType::List); }
  // Passes over what the caller has left.
  void ReadListEnd();
  std::int64_t ReadInteger();
  long double ReadFloat();
  bool ReadBoolean();
  std::string ReadString();
  std::u16string ReadWideString();
  std::string ReadIdent();
  std::string ReadBinary();
  Variant ReadVariant();
  // A whole collection; its start marker may have been read already.
  void ReadCollection(TCollection* collection);
  // One whose items are no collection items: `next` answers where each goes.
  void ReadItems(const std::function<TPersistent*(int index)>& next);
  // What is left of a list of properties, into an object. They count in the order in which its
  // class stores them, wherever they stand.
  void ReadProperties(TPersistent* object);

  // The properties and children of a component; TComponent::ReadState calls it.
  void ReadData(TComponent* component);

  void DefineProperty(std::string_view name, const ReadFunction& read, const WriteFunction& write,
                      bool hasData) override;
  void DefineBinaryProperty(std::string_view name, const StreamFunction& read,
                            const StreamFunction& write, bool hasData) override;

 private:
  struct Entry {
    std::string_view First() const { return std::string_view(name).substr(0, name.find('.')); }

    std::string name;        // below the object that it belongs to
    std::int64_t place = 0;  // of its value
  };
  struct Reference {
    [[noreturn]] void Refuse(const std::string& why) const;

    ObjectLink<TPersistent> object;
    const Published* property;
    std::string name;
    std::string place;
  };

  ValueType ReadType();
  void Expect(ValueType type);
  std::string ReadShort();
  void ReadComponent();
  TComponent* MakeComponent(const std::string& className, const std::string& name);
  void ReadInOrder(TPersistent* object, std::vector<Entry> entries);
  void ReadEntry(TPersistent* object, const Entry& entry);
  void ReadPropertyValue(TPersistent* object, const Published& property);
  void ReadDefined(TPersistent* object, const std::string& name);
  std::int64_t ReadOrdinal(const Published& property);
  std::int64_t ReadSet(const Published& property);
  void BindEvent(TPersistent* object, const Published& property);
  void ResolveReferences();
  static bool Resolve(const Reference& reference, TComponent* root);
  void FreeLoaded();
  template <class F>
  void TellPlace(F body);
  [[noreturn]] void Fail(const std::string& message) const;
  std::string Place() const;

  TStream* stream_ = nullptr;
  TComponent* owner_ = nullptr;
  TComponent* parent_ = nullptr;
  std::vector<ObjectLink<TComponent>> loaded_;
  std::vector<Reference> references_;
  static std::vector<Reference> awaited_;  // to forms that are still to be read
  std::vector<std::string> path_;  // of the component and property being read
  std::string definedName_;        // the entry that DefineProperties is asked for
  int depth_ = 0;
};
