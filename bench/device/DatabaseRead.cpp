#include <sys/socket.h>
#include <unistd.h>

#include <cstdlib>

#include "Compare.h"
#include "SimulatedClock.h"
#include "TEmulatedMeter.h"
#include "TVX72LT_Driver.h"

// Reading the whole database: 32 blocks.

namespace {

constexpr std::uint32_t kDatabase = 0x1F000;
constexpr int kBlocks = 32;

// The same frames over a socket and nothing else.
class PlainLine {
 public:
  PlainLine() { socketpair(AF_UNIX, SOCK_STREAM, 0, ends_); }
  ~PlainLine() {
    close(ends_[0]);
    close(ends_[1]);
  }
  void ReadDatabase() {
    for (int i = 0; i < kBlocks; ++i) {
      Pass(ends_[0], ends_[1], 6);
      Pass(ends_[1], ends_[0], 131);
    }
    benchmark::DoNotOptimize(frame_);
  }

 private:
  void Pass(int from, int to, std::size_t size) {
    if (send(from, frame_, size, 0) < 0 || recv(to, frame_, size, 0) < 0) std::abort();
  }
  int ends_[2];
  char frame_[131] = {};
};

// The program's way: the link, its timer, the socket, and the emulated meter in the same loop.
class TDatabaseReader : public TObject {
  CLASS(TDatabaseReader, TObject)
 public:
  void Create() override {
    MeterOptions options;
    options.socket = "/tmp/meter-bench-" + std::to_string(getpid());
    options.quiet = true;
    setenv("METER_SOCKET", options.socket.c_str(), 1);
    meter_ = New<TEmulatedMeter>(options);
    link_ = New<TVX72LT_Driver>(nullptr);
    link_->OnReadOK = TNotifyEvent::Of<&TDatabaseReader::ReadOK>(this);
  }
  void ReadDatabase() {
    next_ = 0;
    ReadNext();
    while (next_ <= kBlocks) EventLoop::Instance().RunOnce();
  }

 protected:
  void Destroy() override {
    Free(link_);
    Free(meter_);
  }

 private:
  void ReadOK(TObject*) { ReadNext(); }
  void ReadNext() {
    const int block = next_++;
    if (block < kBlocks) link_->ReadBlock(kDatabase + 128 * static_cast<std::uint32_t>(block));
  }
  TEmulatedMeter* meter_ = nullptr;
  TVX72LT_Driver* link_ = nullptr;
  int next_ = 0;
};

void Read(benchmark::State& state, LoopClock* clock) {
  EventLoop::Instance().SetClock(clock);
  PlainLine line;
  const auto reader = MakeOwned<TDatabaseReader>();
  Compare(
      state, [&] { reader->ReadDatabase(); }, [&] { line.ReadDatabase(); });
  EventLoop::Instance().SetClock(nullptr);
}

void DatabaseAsPeopleWait(benchmark::State& state) {
  Read(state, nullptr);
}
BENCHMARK(DatabaseAsPeopleWait)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(3);

void DatabaseWithoutTheWaiting(benchmark::State& state) {
  SimulatedClock clock;
  Read(state, &clock);
}
BENCHMARK(DatabaseWithoutTheWaiting)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
