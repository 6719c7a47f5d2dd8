#include "SweepTest.h"

#include <execinfo.h>

#include <regex>

#include "Guards.h"
#include "Input.h"

// The program's own code, without its libraries: the test.
extern "C" const char __executable_start, etext;

namespace {

int Setting(const char* name, int usual) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : usual;
}

// What happened, and where in the system's code.
std::string FaultIn(const std::string& report) {
  static const std::regex kind(
      R"(AddressSanitizer: [\w-]+|runtime error: [^\n]+|Assertion[^\n]+|It does not end|Failure\n[^\n]*)");
  static const std::regex frame(
      R"(#\d+ \S+ in ([^(\n]+)[^\n]*?((?:platform|ui|chart)/[\w./-]+:\d+))");
  std::smatch found;
  const std::string what = std::regex_search(report, found, kind) ? found.str() : "It has ended";
  if (!std::regex_search(report, found, frame)) return what;
  return what + " in " + found.str(1) + " (" + found.str(2) + ")";
}

}  // namespace

void SweepTest::SetUp() {
  SeamsTest::SetUp();
  expectErrors = true;
  TSeamsForm::hearsAll = true;
  TSeamsForm::onEvent = [this](TObject* sender) { Hear(sender); };
  wanted_ = Setting("DEED", -1);
  triesAll_ = std::getenv("JOBS") != nullptr;
  copies_.emplace(Setting("JOBS", 1),
                  [this](const auto& name, const auto& text) { Report(name, text); });
  LeaveLoops();
}

void SweepTest::TearDown() {
  copies_.reset();
  if (std::getenv("LOG")) std::cerr << deeds_ << " deeds\n";
  // Only now: copies look at failures of their own.
  for (const auto& [fault, seen] : faults_)
    ADD_FAILURE() << fault << "\n" << seen.count << " times; " << seen.first;
  SeamsTest::TearDown();
}

void SweepTest::LeaveLoops() {
  display().WhenIdle([this] {
    LeaveLoops();  // first, for the loops that begin here
    display().ReleaseButton();
    display().TypeKey(VK_ESCAPE);
    if (isCopy_) display().Click({1270, 10});  // a menu whose form is hidden gets no keys
  });
}

void SweepTest::Do(const std::function<void()>& action) {
  if (!window) OpenWindow();
  const ScopedValue used(isUsed_, true);
  try {
    action();
  } catch (const Exception& error) {
    errors.push_back(error.Message());
  }
  display().ReleaseButton();
  Application()->ProcessMessages();
  if (isCopy_) EndCopy();
}

void SweepTest::Hear(TObject* sender) {
  if (!isUsed_ || isCopy_ || !window) return;
  const Place place = PlaceOf(sender);
  if (!places_.insert(place).second) return;
  std::set<TObject*> freed{nullptr};
  for (const HandlerDeed& deed : HandlerDeeds()) {
    TObject* victim = deed.freed ? deed.freed(window.Get(), sender) : nullptr;
    if (deed.freed && (!freed.insert(victim).second || victim->IsDying())) continue;
    const int number = deeds_++;
    if (!IsWanted(number, place, deed)) continue;
    isCopy_ = wanted_ >= 0 || copies_->Start(std::to_string(number) + " # a handler " + deed.name);
    if (isCopy_) return deed.freed ? Free(victim) : deed.act(window.Get(), sender);
  }
}

bool SweepTest::IsWanted(int number, const Place& place, const HandlerDeed& deed) {
  if (wanted_ >= 0) return number == wanted_;
  if (!triesAll_ && static_cast<unsigned>(number) % kShares != share) return false;
  // Other steps of this run may have been there.
  static std::set<std::pair<Place, const HandlerDeed*>> tried;
  return tried.emplace(place, &deed).second;
}

SweepTest::Place SweepTest::PlaceOf(TObject* sender) {
  Place calls(200);
  calls.resize(static_cast<std::size_t>(backtrace(calls.data(), static_cast<int>(calls.size()))));
  std::erase_if(calls, [](void* at) { return at >= &__executable_start && at < &etext; });
  if (sender) calls.push_back(const_cast<ClassInfo*>(sender->ClassType().Info()));
  return calls;
}

void SweepTest::EndCopy() {
  TSeamsForm::onEvent = nullptr;
  display().Advance(1000);
  Application()->ProcessMessages();
  if (window) ClickAt(window.Get(), 200, 200);
  while (Screen()->FormCount() > 0) Free(Screen()->Forms(0));
  ExpectHandsAreFree();
  for (const std::string& error : errors)
    EXPECT_EQ(error.find("out of bounds"), error.npos) << error;
  ProgramCopies::End(!HasFailure());
}

void SweepTest::Report(const std::string& name, const std::string& text) {
  const std::string fault = FaultIn(text);
  Seen& seen = faults_[fault];
  if (++seen.count > 1) return;
  const std::string seed = std::to_string(GetParam());
  seen.first = "SEEDS=" + seed + "-" + seed + " DEED=" + name + "\n" + text;
}
