#pragma once

#include <span>
#include <vector>

#include "RecordsAndRows.h"
#include "Set.h"
#include "Variant.h"

class TcxCustomDataController;
enum TcxDataEditState : std::uint8_t;

// The focused record as it was before it went, or before more or fewer records were all written
// over. In a table that is filled anew it is known again, and who fills it in goes on.
struct TcxFormerRecord {
  struct Match {
    TcxRecordIndex record{};  // -1: it has gone, or nobody knows which
    bool isSame = false;      // but for its row's number
    bool isCertain = isSame;  // for what is being entered
  };
  // What another one held is that one's; of the rest it is the most alike. The program may know
  // better, unless it has chosen another one.
  Match Find(TcxCustomDataController& data, TcxRecordIndex chosen = {}) const;
  // As a job that goes on: it has its name still, whatever else is new, and is none of the others.
  bool IsNamed(TcxCustomDataController& data, TcxRecordIndex chosen) const;
  void RememberOthers(TcxCustomDataController& data, TcxRecordIndex self);

  TcxRecordIndex record{};
  int count = 0;  // of all records
  int level = 0;
  bool wasTold = false;  // that it is chosen; else somebody was on his way to it
  bool isSelected = false;
  bool isTold = false;        // a handler is just hearing of it
  bool isPressed = false;     // before somebody has got there
  bool staysInSight = false;  // whatever a filter says
  Set<TcxDataEditState> editState{};
  std::vector<Variant> values{};
  std::vector<Variant> before{};  // somebody has entered some that the program doesn't know yet
  std::vector<std::vector<Variant>> others{};  // what all others held
  int named = 0;  // records that have got a name since, from the first on
  bool areAllGone = false;
  bool isReadAgain = false;  // emptied in an update, where others may follow
  bool isNone = false;       // the program has said that

  static std::vector<std::vector<Variant>> TableOf(TcxCustomDataController& data);

 private:
  bool IsSame(std::span<const std::vector<Variant>> table) const;
  static std::vector<Variant> ValuesOf(TcxCustomDataController& data, TcxRecordIndex record);
};
