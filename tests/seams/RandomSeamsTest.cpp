#include "SeamsHandsTest.h"
#include "Seeds.h"

namespace {

TEST_P(SeamsHandsTest, HarmNothing) {
  expectErrors = true;
  AnswerInLoop();
  for (int round = 0; round < 3; ++round) {
    log = "\n";
    TSeamsForm::hearsAll = random(2);
    calm = TSeamsForm::hearsAll ? 40 : 12;
    OpenBoth();
    Work(60);
    EndBoth();
  }
}

// A stored window in which something is wrong is refused or read, as far as it goes.
TEST_P(SeamsHandsTest, ReadsWrongForms) {
  expectErrors = true;
  AnswerInLoop();
  window = Open(random(3));
  const std::string text = window->Describe();
  std::vector<std::string> lines = Split(text);
  Free(window.Get());
  for (int round = 0; round < 20; ++round) {
    std::vector<std::string> wrong = lines;
    for (int i = 1 + random(3); i > 0; --i) Spoil(wrong);
    std::string all;
    for (const std::string& line : wrong) all += line + "\n";
    try {
      window = Read(all);
      window->Follow();
      SetMeddling(true);
      Work(5);
    } catch (const Exception& error) {
      Note("{" + std::string(error.Message()) + "} ");
    }
    EndBoth();
  }
}
INSTANTIATE_TEST_SUITE_P(Seeds, SeamsHandsTest, Seeds(3));

}  // namespace
