#pragma once

#include <string>

#include "Published.h"
#include "TComponent.h"
#include "TFiler.h"

class TStream;

// Writes the stored form that TReader reads.
class TWriter : public TFiler, private TComponent::ChildWriter {
  CLASS(TWriter, TFiler)
 public:
  void Create() override {}
  virtual void Create(TStream* stream) { stream_ = stream; }

  void WriteRootComponent(TComponent* root);

  void WriteListBegin() { WriteType(ValueType::List); }
  void WriteListEnd() { WriteType(ValueType::End); }
  void WriteInteger(std::int64_t value);
  void WriteFloat(long double value);
  void WriteBoolean(bool value) { WriteIdent(value ? "True" : "False"); }
  void WriteString(std::string_view value);
  void WriteWideString(std::u16string_view value);
  void WriteIdent(std::string_view value);
  void WriteBinary(std::string_view bytes);
  void WriteVariant(const Variant& value);
  void WriteCollection(TCollection* collection);
  // All published and defined entries of an object as a property list.
  void WriteProperties(TPersistent* object);

  void DefineProperty(std::string_view name, const ReadFunction& read, const WriteFunction& write,
                      bool hasData) override;
  void DefineBinaryProperty(std::string_view name, const StreamFunction& read,
                            const StreamFunction& write, bool hasData) override;

 private:
  void Child(TComponent* child) override { WriteComponent(child); }
  void WriteComponent(TComponent* component);
  void WriteType(ValueType type);
  void WriteShort(std::string_view text);
  void WriteLong(ValueType type, std::string_view bytes);
  void WriteName(std::string_view name) { WriteShort(prefix_ + std::string(name)); }
  void WriteProperty(TPersistent* object, const Published& property);
  void WriteObject(const Published& property, TPersistent* value);
  void WriteOrdinal(const Published& property, std::int64_t value);
  std::string ReferenceName(const TComponent* component) const;

  TStream* stream_ = nullptr;
  std::string prefix_;  // "Font." inside an object of an object
};
