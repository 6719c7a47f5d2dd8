#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>

#include "HandlerDeeds.h"
#include "ProgramCopies.h"
#include "SeamsTest.h"

// Uses a window once. Wherever a handler is called from a new place in the code, copies of the
// program do there what handlers do, and go on.
//
// A seed stands for one step of the scenario and a share of the deeds; with JOBS=8 there are all
// deeds, and so many copies side by side. A failure says how to see it again, without copies.
class SweepTest : public SeamsTest, public testing::WithParamInterface<unsigned> {
 protected:
  static constexpr unsigned kShares = 499;  // a prime: each share has every deed

  void SetUp() override;
  void TearDown() override;

  virtual void OpenWindow() = 0;
  // One thing that a user or a program does with the window, which is made anew if it has ended.
  void Do(const std::function<void()>& action);

  ObjectLink<TSeamsForm> window;
  unsigned share = 0;

 private:
  using Place = std::vector<void*>;  // the calls that lead there, and the sender's class
  static Place PlaceOf(TObject* sender);
  void Hear(TObject* sender);
  bool IsWanted(int number, const Place& place, const HandlerDeed& deed);
  // Does nothing more but see that the program still works.
  [[noreturn]] void EndCopy();
  void LeaveLoops();
  void Report(const std::string& name, const std::string& text);

  std::optional<ProgramCopies> copies_;
  std::set<Place> places_;
  struct Seen {
    int count = 0;
    std::string first;
  };
  std::map<std::string, Seen> faults_;
  int wanted_ = -1;  // the only deed
  int deeds_ = 0;
  bool triesAll_ = false;
  bool isUsed_ = false;
  bool isCopy_ = false;
};
