#pragma once

#include <optional>
#include <string>

#include "BarTypes.h"

class TCustomIniFile;

// A section of a stored layout. What is missing in it, damaged or out of range gives the fallback.
struct BarIniPlace {
  TCustomIniFile* file = nullptr;
  std::string section;
  TdxBarStoringKind kind = skIniFile;
  // As the form was loaded; it also knows which links count as used.
  bool isSavedState = false;
  // Set by ComparedWith.
  const BarIniPlace* loaded = nullptr;
  bool* isChanged = nullptr;

  // --- What people have left as it was ---
  // The same place; it notes when something is put that `loaded` hasn't.
  BarIniPlace ComparedWith(const BarIniPlace& loaded, bool& isChanged) const {
    return {file, section, kind, isSavedState, &loaded, &isChanged};
  }
  void Compare(const std::string& name, const std::string& value) const;
  // What has this mark is read from the present form, which may be a newer one.
  const BarIniPlace& OrLoaded(const char* mark, const std::optional<BarIniPlace>& loaded) const;

  // A section below this one.
  BarIniPlace Below(const std::string& name) const {
    return {file, section + StorageSeparator(kind) + name, kind, isSavedState};
  }
  // One whose name begins with this one's.
  BarIniPlace Named(const std::string& name) const {
    return {file, section + name, kind, isSavedState};
  }

  // --- The sections of a layout: bars, and below each its links ---
  BarIniPlace Bar(int index) const { return Named("Bar" + std::to_string(index)); }
  BarIniPlace Link(int index) const { return Below("ItemLink" + std::to_string(index)); }
  void PutLinkCount(int value) const { PutNumber("ItemLinkCount", value); }
  // -1 when nothing was stored; never more than there are.
  int LinkCount() const;

  bool Exists() const;
  std::string Text(const std::string& name, const std::string& fallback = {}) const;
  void PutText(const std::string& name, const std::string& value) const;
  int Number(const std::string& name, int fallback) const;
  void PutNumber(const std::string& name, int value) const;
  bool Flag(const std::string& name, bool fallback) const;
  void PutFlag(const std::string& name, bool value) const;
  std::string Bytes(const std::string& name) const;
  void PutBytes(const std::string& name, const std::string& value) const;

  template <NamedEnum E>
  E Value(const std::string& name, E fallback) const {
    const int value = Number(name, fallback);
    return value >= 0 && value < std::ssize(EnumNames(E())) ? static_cast<E>(value) : fallback;
  }
  // One byte; `known` are the bits that mean something.
  template <class E>
  Set<E> SetOf(const std::string& name, Set<E> known, Set<E> fallback) const {
    const std::string bytes = Bytes(name);
    if (bytes.empty()) return fallback;
    return Set<E>::FromBits(static_cast<unsigned char>(bytes[0])) * known;
  }
  template <class E>
  void PutSet(const std::string& name, Set<E> value) const {
    PutBytes(name, std::string(1, static_cast<char>(value.Bits())));
  }
};
