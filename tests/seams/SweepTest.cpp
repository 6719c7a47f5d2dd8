#include "SweepTest.h"

#include <dlfcn.h>
#include <execinfo.h>
#include <sanitizer/common_interface_defs.h>
#include <sys/time.h>
#include <unistd.h>

#include <csignal>
#include <regex>
#include <unordered_map>

#include "Input.h"
#include "TcxLookAndFeel.h"

namespace {

// So many steps pass between two that handlers disturb: some faults need them.
constexpr int kPeriod = 4;
// Without JOBS, one of so many deeds is tried.
constexpr std::size_t kShares = 499;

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

void Mix(std::size_t& sum, std::size_t value) {
  sum = (sum ^ value) * 0x9E3779B97F4A7C15;
  sum ^= sum >> 29;
}

// A place in the code, the same in each run; 0 in the test itself.
std::size_t NumberOf(void* address) {
  static std::unordered_map<void*, std::size_t> known;
  const auto [at, isNew] = known.try_emplace(address);
  if (!isNew) return at->second;
  Dl_info test, found;
  dladdr(reinterpret_cast<void*>(&NumberOf), &test);
  if (dladdr(address, &found) == 0 || found.dli_fbase == test.dli_fbase) return 0;
  at->second = std::hash<std::string_view>()(found.dli_fname);
  Mix(at->second,
      static_cast<std::size_t>(static_cast<char*>(address) - static_cast<char*>(found.dli_fbase)));
  return at->second;
}

void SayThatItDoesNotEnd(int) {
  std::fputs("It does not end\n", stderr);
  __sanitizer_print_stack_trace();
  _exit(1);
}

// Seconds of work, not of waiting; 0 is no limit.
void LimitWork(int seconds) {
  signal(SIGVTALRM, &SayThatItDoesNotEnd);
  const itimerval limit{{}, {seconds, 0}};
  setitimer(ITIMER_VIRTUAL, &limit, nullptr);
}

}  // namespace

void SweepTest::SetUp() {
  SeamsTest::SetUp();
  expectErrors = true;
  isNative_ = RootLookAndFeelInstance()->NativeStyle();
  TSeamsForm::hearsAll = true;
  TSeamsForm::onEvent = [this](TObject* sender) { Hear(sender); };
  LeaveLoops();
}

void SweepTest::LeaveLoops() {
  display().WhenIdle([this] {
    LeaveLoops();  // first, for the loops that begin here
    display().ReleaseButton();
    display().TypeKey(VK_ESCAPE);
    if (isDone_) display().Click({1270, 10});  // a menu whose form is hidden gets no keys
  });
}

void SweepTest::Sweep(const std::function<void()>& scenario) {
  const char* const jobs = std::getenv("JOBS");
  const char* const deed = std::getenv("DEED");
  triesAll_ = jobs != nullptr;
  if (deed) wanted_ = std::strtoull(deed, nullptr, 16);
  const auto work = [&] {
    // Until nothing new has been found for a while.
    for (int quiet = 0; quiet < (triesAll_ ? kPeriod : 1); ++round_) {
      const int before = deeds_;
      steps_ = 0;
      preparation_ = nullptr;
      KeepWindow();
      scenario();
      quiet = deeds_ == before || !triesAll_ ? quiet + 1 : 0;
    }
  };
  if (deed) return work();
  WorkInCopies(jobs ? std::atoi(jobs) : 1, work, [this](const auto& text) { return Report(text); });
  for (const auto& [fault, seen] : faults_)
    ADD_FAILURE() << fault << "\n" << seen.count << " times; " << seen.first;
}

void SweepTest::KeepWindow() {
  if (window) return;
  OpenWindow();
  if (preparation_) preparation_();
}

void SweepTest::Prepare(std::function<void()> preparation) {
  preparation_ = std::move(preparation);
  preparation_();
}

void SweepTest::Do(const std::function<void()>& action) {
  KeepWindow();
  isDone_ = false;
  // No guard here: it would keep the memory of what handlers free.
  isHeard_ = !triesAll_ || (steps_++ + round_) % kPeriod == 0;
  try {
    action();
  } catch (const Exception& error) {
    errors.push_back(error.Message());
  }
  display().ReleaseButton();
  Application()->ProcessMessages();
  isHeard_ = false;
  if (isDone_) EndDeed();
  errors.clear();
  KeepWindow();
}

void SweepTest::Hear(TObject* sender) {
  if (sender && sender == gone_) ADD_FAILURE() << "What has gone calls a handler";
  if (!isHeard_ || isDone_ || !window) return;
  const std::size_t place = PlaceOf(sender);
  std::set<TObject*> freed{nullptr};
  std::size_t index = 0;
  for (const HandlerDeed& deed : HandlerDeeds()) {
    TObject* victim = deed.freed ? deed.freed(window.Get(), sender) : nullptr;
    std::size_t number = place;
    Mix(number, ++index);
    if (deed.freed && (!freed.insert(victim).second || victim->IsDying())) continue;
    if (!IsWanted(number)) continue;
    isDone_ = true;
    ++deeds_;
    if (wanted_ == 0) ForgetOutput();
    std::cerr << "DEED=" << std::hex << number << std::dec << " # a handler " << deed.name << "\n";
    LimitWork(20);
    if (!deed.freed) return deed.act(window.Get(), sender);
    ObjectLife::End(victim);
    gone_ = victim;
    return;
  }
}

bool SweepTest::IsWanted(std::size_t deed) {
  if (wanted_ != 0) return deed == wanted_ && deeds_ == 0;
  return (triesAll_ || deed % kShares == GetParam() % kShares) && tried_.Note(deed);
}

// The calls that lead there, and the sender's class.
std::size_t SweepTest::PlaceOf(TObject* sender) {
  void* calls[200];
  const int count = backtrace(calls, 200);
  std::size_t place = 0;
  for (int i = 0; i < count; ++i)
    if (const std::size_t number = NumberOf(calls[i])) Mix(place, number);
  if (sender) Mix(place, std::hash<std::string_view>()(sender->ClassName()));
  return place;
}

// The program still works.
void SweepTest::EndDeed() {
  gone_ = nullptr;  // another one may have its place
  display().Advance(1000);
  Application()->ProcessMessages();
  if (window) ClickAt(window.Get(), 200, 200);
  while (Screen()->FormCount() > 0) Free(Screen()->Forms(0));
  ExpectHandsAreFree();
  for (const std::string& error : errors)
    EXPECT_EQ(error.find("out of bounds"), error.npos) << error;
  LimitWork(0);
  RootLookAndFeelInstance()->SetNativeStyle(isNative_);
  if (HasFailure() && wanted_ == 0) {
    std::fflush(nullptr);
    _exit(1);
  }
}

// Something else than a deed would only fail again.
bool SweepTest::Report(const std::string& text) {
  const std::string fault = FaultIn(text);
  Seen& seen = faults_[fault];
  const std::string seed = std::to_string(GetParam());
  if (++seen.count == 1) {
    seen.first = "SEEDS=" + seed + "-" + seed + " " + text;
    std::cerr << fault << "\n";  // at once: the whole takes minutes
  }
  return text.starts_with("DEED=");
}
