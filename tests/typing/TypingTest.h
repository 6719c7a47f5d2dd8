#pragma once

#include <optional>

#include "BarsTest.h"
#include "SystemInfo.h"
#include "TypingWindow.h"

// Tries very many ways to type. A seed stands for a share of them; JOBS=8 works in so many copies
// of the program side by side, ONLY=… tries those whose name has this text.
class TypingTest : public BarsTest {
 protected:
  const UnitList& Units() override;
  void SetUp() override;
  void TearDown() override;

  void GoTo(const Country& country);
  // All that the seeds stand for.
  void TryAll();
  virtual void TryShare(unsigned seed) = 0;
  static bool IsWanted(const std::string& name);
  // Says what is tried now, for the case that it ends the program.
  void Begin(const std::string& name);
  void Fail(const std::string& what);

  std::optional<TypingWindow> window;
  int tried = 0;

 private:
  void Show();

  std::optional<ScopedSystem> locale_;
  std::vector<std::string> failures_;
  bool isCopy_ = false;
};
