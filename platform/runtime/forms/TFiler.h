#pragma once

#include <functional>
#include <string_view>

#include "TPersistent.h"

class TComponent;
class TReader;
class TWriter;
class TStream;

// Deeper than any real form; a damaged one must not exhaust the stack.
constexpr int kDeepestObject = 100;

// The types of values in a stored form.
enum class ValueType : std::uint8_t {
  End,  // closes a list, a property list, a row of children
  List,
  Collection,
  Integer,
  Float,
  String,
  WideString,
  Ident,  // a name: an enumeration value, a component, a method, True and False
  Set,
  Binary,
  Nil,
  Empty,  // the remaining ones are Variants
  Null,
  Double,
  Currency,
  Date,
  Component,
};

// What reading and writing a stored form have in common. DefineProperties serves both ways.
class TFiler : public TObject {
  CLASS(TFiler, TObject)
 public:
  using ReadFunction = std::function<void(TReader& reader)>;
  using WriteFunction = std::function<void(TWriter& writer)>;
  using StreamFunction = std::function<void(TStream& stream)>;

  // An entry that is no published property. Without data nothing is written; without a writer an
  // old entry is only read.
  virtual void DefineProperty(std::string_view name, const ReadFunction& read,
                              const WriteFunction& write, bool hasData) {}
  // The same with a stream that holds exactly the stored bytes.
  virtual void DefineBinaryProperty(std::string_view name, const StreamFunction& read,
                                    const StreamFunction& write, bool hasData) {}

  // While writing: the same object of the inherited form, to compare with.
  TPersistent* Ancestor() const { return ancestor_; }
  void SetAncestor(TPersistent* value) { ancestor_ = value; }
  TComponent* Root() const { return root_; }
  void SetRoot(TComponent* value) { root_ = value; }

 protected:
  TPersistent* ancestor_ = nullptr;
  TComponent* root_ = nullptr;
};
