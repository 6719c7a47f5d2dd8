#pragma once

#include <functional>
#include <map>

#include "HandlerDeeds.h"
#include "ProgramCopies.h"
#include "SeamsTest.h"

// Uses a window again and again. Wherever a handler is called from a new place in the code, it does
// there, one after the other, what handlers do; the program goes on, and makes the window anew.
//
// A seed stands for one step of the scenario. JOBS=4 tries all deeds, in so many copies of the
// program side by side, without it there are a few. A failure says how to see it again in one
// piece.
class SweepTest : public SeamsTest, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override;

  virtual void OpenWindow() = 0;
  void Sweep(const std::function<void()>& scenario);
  // One thing that a user or a program does with the window.
  void Do(const std::function<void()>& action);
  // Now, and when it has to be made anew.
  void Prepare(std::function<void()> preparation);

  ObjectLink<TSeamsForm> window;

 private:
  static std::size_t PlaceOf(TObject* sender);
  void Hear(TObject* sender);
  bool IsWanted(std::size_t deed);
  void EndDeed();
  void LeaveLoops();
  void KeepWindow();
  bool Report(const std::string& text);

  std::function<void()> preparation_;
  SharedNumbers tried_;
  std::size_t wanted_ = 0;  // the only deed
  bool triesAll_ = false;
  bool isNative_ = false;
  bool isHeard_ = false;           // handlers may do something
  bool isDone_ = false;            // one has done it
  const TObject* gone_ = nullptr;  // freed by the deed
  int deeds_ = 0;
  int steps_ = 0;
  int round_ = 0;
  struct Seen {
    int count = 0;
    std::string first;
  };
  std::map<std::string, Seen> faults_;
};
