#pragma once

#include <functional>

#include "ControlsTest.h"
#include "Published.h"

class TForm;

// What a form looks like and how it is described, or the error that came of it.
struct Outcome {
  std::string error;
  std::string text;
  PixelImage picture;
};

// Forms with one part of any class that a form can hold: another control has the focus, then comes
// the part, where it lives and can be seen.
class PartsTest : public ControlsTest {
 protected:
  void SetUp() override;
  void TearDown() override;

  static std::vector<ClassRef<TPersistent>> PartClasses();
  // Properties that make it show something.
  static std::vector<std::string> ContentOf(TClass part);
  static std::string FormWith(TClass part, const std::vector<std::string>& lines);
  static TForm* Read(const std::string& text);
  static TComponent* PartOf(TForm* form);
  static void FreeForms();

  // Shows the form and frees it.
  Outcome Try(const std::function<TForm*()>& make);
  static testing::AssertionResult LookSame(const Outcome& a, const Outcome& b);

 private:
  std::optional<UnitRun> grid_, controls_, chart_, ribbon_;
};
