#pragma once

#include <random>

#include "ChartTest.h"
#include "Published.h"

// Stored forms can hold any number in any place: puts one into a property of an object, or of one
// of its parts.
class AnyProperties {
 public:
  explicit AnyProperties(unsigned seed) : random_(seed) {}

  std::size_t Below(std::size_t n) {
    return std::uniform_int_distribution<std::size_t>(0, n - 1)(random_);
  }

  void PutInto(TObject& object) {
    const auto& items = PublishedProperties(object.ClassType());
    if (items.empty()) return;
    const Published& item = *items[Below(items.size())];
    // Where the control lies is not the chart's affair, and the standard axes have their sides.
    if (!item.set || item.name == "OtherSide" ||
        (Is<TControl>(&object) && IsPublished(TControl::Class(), item.name)))
      return;
    if (item.kind == PropertyKind::Object) {
      if (auto* part = std::get<TObject*>(item.get(object))) PutInto(*part);
      return;
    }
    SCOPED_TRACE(std::string(object.ClassName()) + "." + std::string(item.name));
    try {
      Put(object, item);
    } catch (const Exception&) {  // refused
    }
  }

 private:
  void Put(TObject& object, const Published& item) {
    static constexpr double kReals[] = {0, 1, -1, 100, 1e300, -1e300, 1e-300, 1e9, 3e9};
    const std::int64_t integers[] = {0, 1, -1, 50, 40000, item.low, item.high};
    if (item.kind == PropertyKind::Float)
      item.set(object, static_cast<long double>(kReals[Below(std::size(kReals))]));
    else if (item.kind == PropertyKind::Integer && !item.identifiers)
      item.set(object, std::clamp(integers[Below(std::size(integers))], item.low, item.high));
    else if (item.kind == PropertyKind::Integer)
      item.set(object, std::int64_t{0xFF} << 8 * Below(3));  // a colour
    else if (item.kind == PropertyKind::Enumeration)
      item.set(object, static_cast<std::int64_t>(Below(item.enumNames().size())));
  }

  std::mt19937 random_;
};
