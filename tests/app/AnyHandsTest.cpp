#include <algorithm>

#include "Clipboard.h"
#include "Keys.h"
#include "ProgramTest.h"
#include "Seeds.h"
#include "ShownPopups.h"
#include "TF_About.h"
#include "TPanel.h"
#include "TScreen.h"
#include "TcxComboBox.h"
#include "VariantTexts.h"
#include "cxGrid.h"
#include "uDatabase.h"

// Anything that hands can do to the program while its meter comes and goes. LOG=1 tells it at once.

namespace {

// The program is closed again and again, but stays.
class TStay : public TComponent {
  CLASS(TStay, TComponent)
 public:
  void Ask(TObject* sender, bool& canClose) {
    Form1->FormCloseQuery(sender, canClose);
    canClose = Application()->Terminated();
  }
};

class AnyHandsTest : public ProgramTest, public testing::WithParamInterface<unsigned> {
 protected:
  using ControlsTest::Press;

  void SetUp() override {
    ProgramTest::SetUp();
    std::vector<std::uint8_t> memory = SampleMemory();
    for (std::size_t i = 0; i < 32; ++i)
      std::ranges::fill(SpareBytes(memory.data() + MeterMemory::kDatabase + i * 128),
                        static_cast<std::uint8_t>(100 + i));
    const std::string bytes(memory.begin(), memory.end());
    WriteAll(folder / "meter.bin", bytes);
    const std::string database = bytes.substr(MeterMemory::kDatabase, sizeof DatabaseImage);
    for (const char* name : {"default.azd", "saved.azb"}) WriteAll(folder / name, database);
    WriteAll(folder / "firmware.bin", std::string(124928, 'f'));
    options.memoryFile = folder / "meter.bin";
    expectErrors = true;
    AnswerBoxes();
    PlugMeter();
    StartProgram();
    Form1->OnCloseQuery = TCloseQueryEvent::Of<&TStay::Ask>(New<TStay>(Form1));
    Choose(Form1->SD_db, folder / "saved.azb");
    Choose(Form1->OD_db, folder / "saved.azb");
    Choose(Form1->OD_bin, folder / "firmware.bin");
    Choose(Form1->OPD_Logo, folder / "logo.bmp");
  }

  void Note(const std::string& text) {
    log += text;
    if (std::getenv("LOG")) std::cerr << text;
  }

  // What this program has no name for; it goes with its satellite.
  static std::span<std::uint8_t> SpareBytes(std::uint8_t* record) { return {record + 24, 24}; }
  static std::vector<int> Satellites() {
    std::vector<int> marks;
    for (SatelliteRecord& satellite : DatabaseImage) {
      const auto spare = SpareBytes(reinterpret_cast<std::uint8_t*>(&satellite));
      marks.push_back(std::ranges::count(spare, spare[0]) == 24 ? spare[0] : -1);
    }
    std::ranges::sort(marks);
    return marks;
  }

  // Boxes that wait for an answer get one.
  void AnswerBoxes() {
    display().WhenIdle([this] {
      constexpr int keys[] = {VK_ESCAPE, VK_RETURN, 'Y', 'N', VK_TAB};
      // A box that comes by itself is answered only after a pause.
      const bool isBox = Screen()->ActiveForm() != Form1;
      display().Advance(isBox ? random(900) : isDone ? 25 : random(300));
      display().ReleaseButton();
      if (!isDone) display().TypeKey(keys[random(5)]);
      if (isDone && isBox) display().TypeKey(VK_RETURN);
      AnswerBoxes();
    });
  }

  TPoint AnyPlace() {
    if (!ShownPopups().empty() && random(3)) {
      TWinControl* popup = ShownPopups().back().window;
      return popup->ClientToScreen({random(popup->Width()), random(popup->Height())});
    }
    return Form1->ClientToScreen({random(Form1->Width()), random(Form1->Height())});
  }

  void Use() {
    static constexpr const char* kKeys[] = {
        "V",       "7",      "12000",   "<f2>",    "<enter>", "<esc>",    "<tab>",
        "<+tab>",  "<f4>",   "<down>",  "<up>",    "<left>",  "<end>",    "<home>",
        "<space>", "<%d>",   "<del>",   "<back>",  "<^v>",    "<^a><^x>", "<^z>",
        "99999",   "<pgdn>", "<%down>", "<enter>", "Astra",   "<+f10>"};
    static constexpr const char* kTexts[] = {"", "11054", "a\tb\r\nc", "Türksat 42.0E uzun bir ad"};
    display().Advance(random(2) ? 700 : 10);
    const int what = random(14);
    const TPoint place = AnyPlace();
    Note(std::to_string(what) + "@" + std::to_string(place.X) + "," + std::to_string(place.Y) +
         " ");
    switch (what) {
      case 0:
      case 1:
      case 2:
      case 3:
        return ClickAt(place);
      case 4:
        display().Click(place, 2);
        break;
      case 5:
        display().DoubleClick(place);
        break;
      case 6:
        return Drag(place, AnyPlace());
      case 7:
        display().MoveMouse(place);
        display().Wheel(random(2) ? 120 : -120);
        break;
      case 8:
        SetClipboardText(kTexts[random(4)]);
        break;
      case 9:
        if (random(3) == 0) PlugMeter();
        meter->Options().delay = random(3) * 20;
        break;
      default: {
        const char* keys = kKeys[random(std::size(kKeys))];
        Note(std::string(keys) + " ");
        return Press(keys);
      }
    }
    Application()->ProcessMessages();
  }

  static std::string Cell(TcxGridTableView* view, int row, int column) {
    return VariantToAnsiString(view->DataController()->GetValue(row, column));
  }

  void ExpectPageShowsImage() {
    Form1->cxGTV_Satellites->CancelEditing();
    Form1->cxGTV_Transponders->CancelEditing();
    TcxGridTableView* satellites = Form1->cxGTV_Satellites;
    ASSERT_EQ(satellites->DataController()->GetRecordCount(), 32);
    for (int i = 0; i < 32; ++i)
      ASSERT_EQ(Cell(satellites, i, 1), NameToString(DatabaseImage[i].name)) << i;
    const SatelliteRecord& satellite =
        DatabaseImage[satellites->DataController()->GetFocusedRecordIndex()];
    for (int i = 0; i < 16; ++i) {
      const TransponderEntry& entry = satellite.transponders[i];
      ASSERT_EQ(Cell(Form1->cxGTV_Transponders, i, 1), std::to_string(entry.frequency)) << i;
      ASSERT_EQ(Cell(Form1->cxGTV_Transponders, i, 2), std::string(1, "VHLR"[entry.polarity])) << i;
      ASSERT_EQ(Cell(Form1->cxGTV_Transponders, i, 3), std::to_string(entry.symbolRate)) << i;
    }
    if (!ShownPopups().empty()) return;
    for (const SatelliteSetting& setting : Form1->Settings())
      ASSERT_EQ(Form1->ListOf(setting)->ItemIndex(), satellite.*setting.byte) << setting.list;
  }

  Dice random{GetParam()};
  std::string log = "\n";
  bool isDone = false;
};

TEST_P(AnyHandsTest, LoseNothing) {
  const std::vector<int> marks = Satellites();
  ASSERT_EQ(marks.front(), 100);
  for (int step = 1; step <= 300; ++step) {
    Use();
    ASSERT_EQ(Satellites(), marks) << log;
    if (step % 10 == 0) ExpectPageShowsImage();
    ASSERT_FALSE(HasFatalFailure()) << log;
  }
  // The meter gets what is shown.
  Press("<esc><esc><esc>");
  isDone = true;
  meter->Options().delay = 0;
  // What is being written has to arrive first: firmware takes some minutes.
  const auto isIdle = [this] {
    const std::string status = Status();
    return status != "RESET YOUR DEVICE !" && !status.starts_with("Uploading") &&
           !status.starts_with("Writing");
  };
  for (int minute = 0; minute < 10 && !isIdle(); ++minute) WaitFor(isIdle);
  ASSERT_TRUE(isIdle()) << log << Status();
  Form1->cxButton4Click(nullptr);
  ASSERT_TRUE(WaitForStatus("Ready...")) << log << Status();
  EXPECT_TRUE(std::ranges::equal(BytesOf(DatabaseImage),
                                 MeterBytes(MeterMemory::kDatabase, sizeof DatabaseImage)))
      << log;
  Application()->EndSession();
  Application()->ProcessMessages();
  const auto image = BytesOf(DatabaseImage);
  EXPECT_TRUE(std::ranges::equal(image, ReadAll(folder / "default.azd"), {}, {}, [](char c) {
    return static_cast<std::uint8_t>(c);
  })) << log;
}
INSTANTIATE_TEST_SUITE_P(Seeds, AnyHandsTest, Seeds(4));

}  // namespace
