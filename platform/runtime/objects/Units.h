#pragma once

#include <initializer_list>
#include <span>
#include <vector>

// A unit that has work to do before first use and at the end. Each folder exports its list in
// order; a stopped unit can start again.
struct Unit {
  const char* name;
  void (*start)();
  void (*stop)();
};

// Starts units in order and stops them in reverse when it goes.
class UnitRun {
 public:
  explicit UnitRun(std::initializer_list<std::span<const Unit>> lists) {
    for (auto list : lists)
      for (const Unit& unit : list) {
        if (unit.start) unit.start();
        started_.push_back(&unit);
      }
  }
  ~UnitRun() {
    while (!started_.empty()) {
      const Unit* unit = started_.back();
      started_.pop_back();
      if (unit->stop) unit->stop();
    }
  }
  UnitRun(const UnitRun&) = delete;
  UnitRun& operator=(const UnitRun&) = delete;

 private:
  std::vector<const Unit*> started_;
};
