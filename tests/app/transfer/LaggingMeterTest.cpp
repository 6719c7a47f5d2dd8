#include <fstream>

#include "LinkFixture.h"
#include "Seeds.h"
#include "TEmulatedMeter.h"
#include "TTransfer.h"

namespace {

// Starts transfers and keeps their data, as the main window does.
class TWindow : public TObject, public TransferHost {
  CLASS(TWindow, TObject)
 public:
  std::string status;
  int position = 0;
  std::vector<MeterBlock> taken;
  std::vector<MeterBlock> sent;
  std::function<void()> uploadStarts;
  Owned<TTransfer> transfer;

  void Listen(TVX72LT_Driver* link) {
    transfer = MakeOwned<TTransfer>(link, this);
    link->OnVersionOK = TNotifyEvent::Of<&TWindow::VersionOK>(this);
    link->OnReadOK = TNotifyEvent::Of<&TWindow::ReadOK>(this);
    link->OnWriteOK = TNotifyEvent::Of<&TWindow::WriteOK>(this);
    link->OnResetOK = TNotifyEvent::Of<&TWindow::ResetOK>(this);
    link->OnTimeout = TNotifyEvent::Of<&TWindow::Timeout>(this);
  }
  void VersionOK(TObject*) { transfer->VersionOK(); }
  void ReadOK(TObject*) { transfer->ReadOK(); }
  void WriteOK(TObject*) { transfer->WriteOK(); }
  void ResetOK(TObject*) { transfer->ResetOK(); }
  void Timeout(TObject*) { transfer->Timeout(); }

  void ShowStatus(const std::string& text) override {
    status = text;
    if (text == "Uploading Firmware...") uploadStarts();
  }
  void ShowProgress(int now, int) override { position = now; }
  void ShowDevice(const std::string& text) override { EXPECT_TRUE(text.starts_with("VX72LT V")); }
  MeterBlock BlockToWrite(TTransferMode, int index) override {
    return sent[static_cast<std::size_t>(index)];
  }
  void WritingIsComplete(TTransferMode) override {}
  void WritingHasFailed(TTransferMode) override {}
  void MeterIsBarred(FT_STATUS) override {}
  void TakeBlocks(TTransferMode, const std::vector<MeterBlock>& blocks) override { taken = blocks; }
};

struct Area {
  std::uint32_t start;
  std::size_t blocks;
};
constexpr Area kAreas[] = {{},           {0x1F000, 32}, {0x1F000, 32},
                           {0x1D000, 8}, {0x800, 976},  {0x20000, 8}};

// Whatever the meter's delay, and however it changes while commands run; whatever goes wrong in the
// chip: data arrive whole and in place, or the program says that they did not. METER_RUNS sets
// another number of commands.
class LaggingMeterTest : public LinkFixture, public testing::WithParamInterface<unsigned> {
 protected:
  LaggingMeterTest() : LinkFixture(GetParam() % 2 ? LineKind::Socket : LineKind::Chip) {
    PlugOther();
    window->Listen(link);
    window->uploadStarts = [this] {
      EXPECT_GE(meter->LastReset(), resetSince_) << "an upload to a running meter, run " << run;
    };
  }
  ~LaggingMeterTest() override { Free(meter); }

  // Mostly what the protocol is made of: a block in the wrong place looks like any reply.
  MeterBlock RandomBlock() {
    static constexpr std::uint8_t kBytes[] = {0xBB, 0xFA, 0xB1, 0xB2, 0xB3, 0xFE};
    MeterBlock block;
    for (std::uint8_t& byte : block)
      byte = random(2) ? kBytes[random(6)] : static_cast<std::uint8_t>(random(256));
    return block;
  }
  void ChangeMeter() {
    MeterOptions& options = meter->Options();
    options.delay = random(4) ? random(30) : random(3000);
    options.pieces = random(4) ? 0 : 1 + random(140);
    options.silentAfter = random(30) ? -1 : 0;
    ModelledChip* const chip = line->Chip();
    if (!chip) return;
    chip->badReads = random(3) ? 0 : random(100);
    chip->badWrites = random(30) == 0;
    if (random(30) == 0) chip->ForgetSettings();
  }
  // At once, as if both had been plugged in.
  void PlugOther() {
    if (meter) {
      const auto bytes = meter->Memory().Bytes();
      former.assign(bytes.begin(), bytes.end());
    }
    Free(meter);
    MeterOptions options;
    options.socket = socket;
    options.quiet = true;
    options.resetDelay = 700;
    options.memoryFile = folder / "memory";
    std::string bytes(MeterMemory::kSize, '\0');
    for (char& byte : bytes) byte = static_cast<char>(random(256));
    std::ofstream(options.memoryFile, std::ios::binary) << bytes;
    meter = New<TEmulatedMeter>(options);
    resetSince_ = TEmulatedMeter::kNever;
  }
  void Start(TTransferMode mode) {
    former.clear();
    window->taken.clear();
    window->sent.clear();
    if (mode == tmWriteDatabase || mode == tmWriteLogo || mode == tmFirmware)
      for (std::size_t i = 0; i < kAreas[mode].blocks; ++i) window->sent.push_back(RandomBlock());
    // An earlier upload may have asked for it, and its reply be on the way.
    resetSince_ = clock.Now() - 500;
    window->status = "busy";
    window->transfer->Start(mode);
  }
  bool IsOver() const { return window->status == "Ready..." || window->status == "Timeout..."; }
  void Pass(int milliseconds) {
    const std::int64_t end = clock.Now() + milliseconds;
    const auto timer = loop.StartTimer(milliseconds, {});
    while (clock.Now() < end) loop.RunOnce();
    loop.StopTimer(timer);
  }
  // What one meter has there now; it takes requests in order, so nothing can change it later.
  bool MeterHas(TTransferMode mode, const std::vector<MeterBlock>& blocks) {
    std::vector<std::uint8_t> bytes;
    for (const MeterBlock& block : blocks) bytes.insert(bytes.end(), block.begin(), block.end());
    const Area& area = kAreas[mode];
    const auto has = [&](std::span<const std::uint8_t> memory) {
      return !memory.empty() &&
             std::ranges::equal(bytes, memory.subspan(area.start, area.blocks * 128));
    };
    return has(meter->Memory().Bytes()) || has(former);
  }
  // So many may go unanswered though all is well: only silence tells that the chip has forgotten
  // its settings, and who has half of a write takes what follows for the rest.
  int RequestsToLose() {
    constexpr int kWrite = 134, kShortest = 6;
    const bool isTuned = !line->Chip() || line->Chip()->IsTuned();
    return !isTuned + (meter->AwaitsRest() ? kWrite / kShortest : 0);
  }

  int run = 0;
  TEmulatedMeter* meter = nullptr;
  std::vector<std::uint8_t> former;  // the memory of the one that came off during this command
  Owned<TWindow> window = MakeOwned<TWindow>();

  Dice random{GetParam()};

 private:
  std::int64_t resetSince_ = 0;
};

TEST_P(LaggingMeterTest, DataArriveInPlaceOrNotAtAll) {
  const char* const wanted = std::getenv("METER_RUNS");
  const int runs = wanted ? std::atoi(wanted) : 1000;
  int arrived[6] = {};
  int failed = 0;
  int replaced = 0;
  for (run = 0; run < runs; ++run) {
    ChangeMeter();
    // Of uploads, which are long, only some go to their end.
    const auto mode = static_cast<TTransferMode>(1 + random(5));
    const bool isLong = mode == tmFirmware;
    const int patience = isLong && random(5) ? random(40) : random(10) ? 1'000'000 : random(40);
    Start(mode);
    for (int step = 0; !IsOver() && step < patience; ++step) {
      loop.RunOnce();
      if (random(isLong ? 5000 : 100) == 0) ChangeMeter();
      if (former.empty() && random(isLong ? 5000 : 200) == 0) PlugOther();
    }
    if (!IsOver()) {
      ++replaced;  // by the next command
      continue;
    }
    if (window->status == "Timeout...") {
      ++failed;
      EXPECT_TRUE(window->taken.empty());
    } else {
      ++arrived[mode];
      const bool isRead = mode == tmReadDatabase || mode == tmReadSpectrum;
      ASSERT_TRUE(MeterHas(mode, isRead ? window->taken : window->sent)) << mode << ", run " << run;
    }
    if (random(2)) Pass(random(4000));
  }
  // Of long uploads, luck may have ended each.
  for (const int mode : {tmReadDatabase, tmWriteDatabase, tmReadSpectrum, tmWriteLogo})
    EXPECT_GT(arrived[mode], 0) << mode;
  EXPECT_GT(failed, 0);
  RecordProperty("failed", failed);
  RecordProperty("replaced", replaced);

  // A meter that is well again answers at once, whatever was lost.
  meter->Options() = {};
  if (line->Chip()) line->Chip()->badReads = line->Chip()->badWrites = 0;
  Pass(60'000);
  for (const TTransferMode mode : {tmReadDatabase, tmFirmware}) {
    for (int tries = 1 + RequestsToLose(); tries > 0; --tries) {
      Start(mode);
      while (!IsOver()) loop.RunOnce();
      if (window->status == "Ready...") break;
    }
    EXPECT_EQ(window->status, "Ready...") << mode;
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, LaggingMeterTest, Seeds(2));

}  // namespace
