#pragma once

#include <concepts>
#include <initializer_list>
#include <span>
#include <vector>

// A unit that has work to do before first use and at the end. A stopped one can start again.
struct Unit {
  const char* name;
  void (*start)();
  void (*stop)();
};

// The units of a folder in starting order, and the folders that they stand on:
//
//   const UnitList& GridUnits() {
//     static constexpr Unit units[] = {{"cxGrid", &StartGrid, &StopGrid}};
//     static const UnitList list(units, {&EditorUnits()});
//     return list;
//   }
class UnitList {
 public:
  UnitList(std::span<const Unit> units, std::initializer_list<const UnitList*> needed = {})
      : units_(units), needed_(needed) {}
  UnitList(const UnitList&) = delete;
  UnitList& operator=(const UnitList&) = delete;

 private:
  friend class UnitRun;
  void Start() const {
    for (const UnitList* list : needed_) list->Start();
    if (users_++ > 0) return;
    for (const Unit& unit : units_)
      if (unit.start) unit.start();
  }
  void Stop() const {
    if (--users_ == 0)
      for (std::size_t i = units_.size(); i-- > 0;)
        if (units_[i].stop) units_[i].stop();
    for (std::size_t i = needed_.size(); i-- > 0;) needed_[i]->Stop();
  }

  std::span<const Unit> units_;
  std::vector<const UnitList*> needed_;
  mutable int users_ = 0;
};

// While there is one, the units run, and those that they need.
class UnitRun {
 public:
  template <std::same_as<UnitList>... Lists>
  explicit UnitRun(const Lists&... lists) : units_({}, {&lists...}) {
    units_.Start();
  }
  ~UnitRun() { units_.Stop(); }
  UnitRun(const UnitRun&) = delete;
  UnitRun& operator=(const UnitRun&) = delete;

 private:
  const UnitList units_;
};
