#include "TypingTest.h"

#include <unistd.h>

#include <iostream>
#include <map>
#include <sstream>

#include "ClassRegistry.h"
#include "GridUnits.h"
#include "Messages.h"
#include "ProgramCopies.h"
#include "RibbonUnits.h"
#include "Seeds.h"
#include "TcxFormatController.h"
#include "TcxScrollBar.h"
#include "UiControlUnits.h"

namespace {

// What a copy says of itself begins so.
constexpr std::string_view kBegins = "Now: ";
constexpr std::string_view kFound = "Found: ";
constexpr const char* kEnd = "Tried: %d\n";

}  // namespace

const UnitList& TypingTest::Units() {
  static const UnitList list({}, {&RibbonUnits(), &GridUnits(), &UiControlUnits()});
  return list;
}

void TypingTest::SetUp() {
  BarsTest::SetUp();
  Free(form);
  RegisterClass(TcxScrollBar::Class());
  expectErrors = true;
}

void TypingTest::TearDown() {
  window.reset();
  locale_.reset();
  UnRegisterClass(TcxScrollBar::Class());
  BarsTest::TearDown();
}

void TypingTest::GoTo(const Country& country) {
  locale_.reset();
  locale_.emplace(country.locale);
  SendMessage(GetFormatController()->HiddenWindow(), WM_SETTINGCHANGE, 0,
              reinterpret_cast<LPARAM>("intl"));
}

bool TypingTest::IsWanted(const std::string& name) {
  const char* only = std::getenv("ONLY");
  return !only || name.find(only) != name.npos;
}

void TypingTest::Begin(const std::string& name) {
  ++tried;
  if (isCopy_ || std::getenv("LOG")) std::cout << kBegins << name << std::endl;
}

void TypingTest::Fail(const std::string& what) {
  isCopy_ ? void(std::cout << kFound << what << std::endl) : failures_.push_back(what);
}

void TypingTest::TryAll() {
  const auto [first, end] = SeedRange(4);
  SharedNumbers begun;
  const auto work = [&] {
    for (unsigned seed = first; seed < end; ++seed)
      if (begun.Note(seed)) TryShare(seed);
  };
  // The last line of a copy that has come to its end is how much it has tried.
  const auto workAndTell = [&] {
    isCopy_ = true;
    work();
    std::printf(kEnd, tried);
    std::fflush(stdout);
    _exit(1);
  };
  const auto hear = [this](const std::string& output) {
    std::istringstream lines(output);
    std::string last;
    int begun = 0;
    for (std::string line; std::getline(lines, line); last = line) {
      if (line.starts_with(kFound)) Fail(line.substr(kFound.size()));
      begun += line.starts_with(kBegins);
    }
    const bool isDone = std::sscanf(last.c_str(), kEnd, &begun) == 1;
    if (!isDone) {
      const std::size_t end = output.rfind(kBegins);
      ADD_FAILURE() << output.substr(end == output.npos ? 0 : end, 5000);
    }
    tried += begun;
    return !isDone;
  };
  const char* jobs = std::getenv("JOBS");
  jobs ? WorkInCopies(std::atoi(jobs), workAndTell, hear) : work();
  std::cout << tried << " combinations\n";
  Show();
}

// Of each kind of field the first ones.
void TypingTest::Show() {
  std::map<std::string, std::vector<std::string>> kinds;
  for (const std::string& failure : failures_)
    kinds[failure.substr(0, failure.find("} "))].push_back(failure);
  for (const auto& [kind, all] : kinds)
    for (std::size_t i = 0; i < all.size() && i < 20; ++i)
      ADD_FAILURE() << all[i] << "\n" << i + 1 << " of " << all.size();
}
