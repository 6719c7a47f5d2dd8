#include <algorithm>
#include <random>

#include "Clipboard.h"
#include "KeptFiles.h"
#include "Keys.h"
#include "ProgramTest.h"
#include "ReferencePicture.h"
#include "Seeds.h"
#include "TF_About.h"
#include "TPageControl.h"
#include "TProgressBar.h"
#include "TcxComboBox.h"
#include "TcxTextEdit.h"
#include "cxGrid.h"
#include "uDatabase.h"

namespace {

using Bytes = std::vector<std::uint8_t>;

// The database page, held against the 4,096 bytes that it edits.
class DatabasePageTest : public ProgramTest {
 protected:
  void SetUp() override {
    ProgramTest::SetUp();
    std::string file(4096, '\0');
    std::mt19937 random(1);
    for (char& byte : file) byte = static_cast<char>(random());
    for (int i = 0; i < 32; ++i) {
      char* record = file.data() + i * 128;
      std::fill_n(record + 4, 16, '\0');
      const std::string name = "Satellite " + std::to_string(i + 1);
      std::copy(name.begin(), name.end(), record + 4);
      for (const int at : {20, 21, 22, 23}) record[at] = static_cast<char>(i % 6);
      for (int j = 0; j < 16; ++j) record[48 + 5 * j + 4] = static_cast<char>(j % 4);
    }
    WriteAll(folder / "default.azd", file);
    StartProgram();
    F_About->Hide();  // it would stand before the page
    satellites = Form1->cxGTV_Satellites;
    transponders = Form1->cxGTV_Transponders;
  }
  static Bytes Image() {
    const auto bytes = BytesOf(DatabaseImage);
    return Bytes(bytes.begin(), bytes.end());
  }
  // The bytes of the image that are others than these; empty when there are none.
  static std::string Unlike(const Bytes& expected) {
    const Bytes image = Image();
    std::string text;
    for (std::size_t i = 0; i < image.size(); ++i)
      if (image[i] != expected[i])
        text += std::to_string(i / 128) + "+" + std::to_string(i % 128) + ": " +
                std::to_string(image[i]) + " not " + std::to_string(expected[i]) + "  ";
    return text;
  }
  void ClickCell(TcxGridTableView* view, int row, int column) {
    view->ViewInfo().MakeRowVisible(row);
    const TRect cell = view->ViewInfo().CellBounds(row, column);
    ClickAt(view->Grid(), cell.Left + 12, (cell.Top + cell.Bottom) / 2);
  }
  using ControlsTest::Press;
  void Button(std::string_view name) { ProgramTest::Press(name); }

  TcxGridTableView* satellites = nullptr;
  TcxGridTableView* transponders = nullptr;
};

TEST_F(DatabasePageTest, LooksAsItShould) {
  EXPECT_TRUE(MatchesPicture(Picture(Form1), "app/satellites.png"));
}

TEST_F(DatabasePageTest, TheSatelliteThatShowsIsTheOneThatIsEdited) {
  satellites->DataController()->ChangeSorting(0, soDescending);
  ClickCell(satellites, 1, 1);
  TcxGridDataController* data = transponders->DataController();
  TransponderEntry& entry = DatabaseImage[30].transponders[0];
  EXPECT_EQ(data->GetValue(0, 1).ToInteger(), entry.frequency);
  ClickCell(transponders, 0, 1);
  Press("10714<enter>");
  EXPECT_EQ(entry.frequency, 10714);
}

// What is edited, and the bytes that may change by it.
TEST_F(DatabasePageTest, EachEditChangesItsBytesAlone) {
  Bytes expected = Image();
  ClickCell(satellites, 2, 1);
  Press("A name of more than fifteen<enter>");
  const std::string name = "A name of more ";
  std::fill_n(expected.begin() + 2 * 128 + 4, 16, 0);
  std::copy(name.begin(), name.end(), expected.begin() + 2 * 128 + 4);
  EXPECT_EQ(Unlike(expected), "");

  ClickCell(transponders, 1, 1);
  Press("10958<enter>H<enter>4800<enter>");
  std::uint8_t* entry = expected.data() + 3 * 128 + 48 + 5;  // the focus went on to the next one
  const std::uint8_t edited[] = {10958 & 0xFF, 10958 >> 8, 4800 & 0xFF, 4800 >> 8, 1};
  std::copy_n(edited, 5, entry);
  EXPECT_EQ(Unlike(expected), "");

  // A number that is none, or too large, changes nothing.
  expectErrors = true;
  ClickCell(transponders, 4, 1);
  Press("70000<enter>");
  EXPECT_EQ(errors.size(), 1u);
  EXPECT_EQ(Unlike(expected), "");
  Press("<esc>");
  EXPECT_EQ(Unlike(expected), "");
}

TEST_F(DatabasePageTest, AFullNameDoesNotLoseItsEndToWhatIsTypedBefore) {
  ClickCell(satellites, 2, 1);
  Press("TURKSAT 42.0E W<enter>");
  ClickCell(satellites, 2, 1);
  Press("<f2><home>X<enter>");
  EXPECT_EQ(NameToString(DatabaseImage[2].name), "TURKSAT 42.0E W");
}

// A transponder that is still being edited belongs to the satellite that was left.
TEST_F(DatabasePageTest, AnotherSatelliteIsChosenWhileATransponderIsEdited) {
  Bytes expected = Image();
  ClickCell(satellites, 3, 1);
  ClickCell(transponders, 1, 1);
  Press("10958<enter>");
  ClickCell(satellites, 5, 1);
  expected[3 * 128 + 48 + 5] = 10958 & 0xFF;
  expected[3 * 128 + 48 + 6] = 10958 >> 8;
  EXPECT_EQ(Unlike(expected), "");

  expectErrors = true;
  ClickCell(transponders, 2, 1);
  Press("70000<enter>");
  ClickCell(satellites, 6, 1);
  Press("<esc><esc>");
  ClickCell(transponders, 0, 3);
  Press("<^A>4800<enter>");
  transponders->FinishEditing();
  const int chosen = satellites->DataController()->GetFocusedRecordIndex();
  expected[chosen * 128 + 48 + 2] = 4800 & 0xFF;
  expected[chosen * 128 + 48 + 3] = 4800 >> 8;
  EXPECT_EQ(Unlike(expected), "");
  ClickCell(satellites, 7, 1);
  EXPECT_FALSE(satellites->IsLocked());
  EXPECT_EQ(satellites->DataController()->GetFocusedRecordIndex(), 7);
  EXPECT_EQ(Unlike(expected), "");
}

TEST_F(DatabasePageTest, KeysGoToTheListThatWasPressed) {
  // However busy the program is meanwhile, and however quick the hand.
  for (int variant = 0; variant < 256; ++variant) {
    SCOPED_TRACE(variant);
    int bits = variant;
    const auto maybeWork = [&] {
      if (bits % 2) Application()->ProcessMessages();
      bits /= 2;
    };
    const auto click = [&](TcxGridTableView* view, int row) {
      const TRect cell = view->ViewInfo().CellBounds(row, 1);
      display().MoveMouse(view->Grid()->ClientToScreen({cell.Left + 12, cell.Top + 5}));
      maybeWork();
      display().PressButton();
      maybeWork();
      display().ReleaseButton();
      maybeWork();
    };
    ClickCell(satellites, 2, 1);
    Press("Astra 3<enter>");
    display().Advance(variant % 4 * 150);
    click(satellites, 2);
    click(transponders, 1);
    Press("10958<enter>");
    ASSERT_EQ(NameToString(DatabaseImage[2].name), "Astra 3");
    display().Advance(1000);
  }
}

TEST_F(DatabasePageTest, SettingsAreChosen) {
  Bytes expected = Image();
  ClickCell(satellites, 7, 1);
  List("cxCB_LNB")->SetFocus();
  Press("<end>");
  ClickCell(satellites, 8, 1);
  expected[7 * 128 + 20] = 30;
  EXPECT_EQ(Unlike(expected), "");
  // A byte that no item stands for stays as it is.
  DatabaseImage[9].lnbPower = 200;
  expected[9 * 128 + 22] = 200;
  ClickCell(satellites, 9, 1);
  EXPECT_EQ(List("cxCB_Power")->ItemIndex(), -1);
  Form1->cxCB_DefaultTP->SetFocus();
  Press("<home>");
  Button("cxB_SatUp");
  expected[9 * 128 + 21] = 0;
  std::swap_ranges(expected.begin() + 8 * 128, expected.begin() + 9 * 128,
                   expected.begin() + 9 * 128);
  EXPECT_EQ(Unlike(expected), "");
  EXPECT_EQ(satellites->DataController()->GetFocusedRecordIndex(), 8);
}

TEST_F(DatabasePageTest, ASettingIsStoredWhileItsListKeepsTheKeyboard) {
  Bytes expected = Image();
  List("cxCB_LNB")->SetFocus();
  const std::uint8_t before = expected[20];
  const std::pair<const char*, int> steps[] = {{"<down>", before + 1},
                                               {"<down>", before + 2},
                                               {"<esc>", before},
                                               {"<f4><down><enter>", before + 1}};
  for (const auto& [keys, item] : steps) {
    Press(keys);
    expected[20] = static_cast<std::uint8_t>(item);
    EXPECT_EQ(Unlike(expected), "") << keys;
  }
}

TEST_F(DatabasePageTest, TabTakesWhatIsLitInAnOpenList) {
  Bytes expected = Image();
  List("cxCB_DiseqC")->SetFocus();
  Press("<f4><down><tab>");
  ++expected[23];
  ClickCell(transponders, 0, 2);
  Press("<%down><down><tab>4800<enter>");
  const std::uint8_t edited[] = {4800 & 0xFF, 4800 >> 8, 1};
  std::copy_n(edited, 3, expected.begin() + 48 + 2);
  EXPECT_EQ(Unlike(expected), "");
}

TEST_F(DatabasePageTest, WhatIsPastedIsStoredAsItStandsOrRefused) {
  Bytes expected = Image();
  ClickCell(satellites, 0, 1);
  SetClipboardText("As\x01tra\t1");
  Press("<f2><^a><^v><enter>");
  const std::string name("Astra 1\0\0\0\0\0\0\0\0\0", 16);
  std::copy(name.begin(), name.end(), expected.begin() + 4);
  EXPECT_EQ(Unlike(expected), "");
  expectErrors = true;
  for (const char* text : {"11.727", "11,72", "1e4", "0.5"}) {
    errors.clear();
    SetClipboardText(text);
    ClickCell(transponders, 0, 1);
    Press("<f2><^a><^v><enter>");
    EXPECT_EQ(errors.size(), 1u) << text;
    Press("<esc><esc>");
    EXPECT_EQ(Unlike(expected), "") << text;
  }
}

// The hands are quicker than the eyes.
TEST_F(DatabasePageTest, WhatIsTypedWhileADatabaseArrivesDoesNotChangeIt) {
  options.delay = 20;
  PlugMeter();
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"a name", [&] { ClickCell(satellites, 0, 1), Press("Ast"); }},
      {"a frequency", [&] { ClickCell(transponders, 0, 1), Press("<f2>1"); }},
      {"a list of a cell", [&] { ClickCell(transponders, 0, 2), Press("<f2><f4>"); }},
      {"between two cells", [&] { ClickCell(transponders, 0, 1), Press("10958<enter>"); }},
      {"an open list", [&] { List("cxCB_LNB")->SetFocus(), Press("<f4><down>"); }},
      {"a list", [&] { List("cxCB_Power")->SetFocus(), Press("<down>"); }},
      {"a button", [&] { As<TWinControl>(Form1->FindComponent("cxB_SatDown"))->SetFocus(); }},
  };
  for (const auto& [what, begin] : cases) {
    display().WhenIdle([this] {
      display().Advance(500);  // he reads it first
      display().TypeKey(VK_RETURN);
    });
    Button("cxButton3");
    ASSERT_TRUE(WaitFor([] { return Form1->PB->Position() >= 30; }));
    begin();
    ASSERT_TRUE(WaitForStatus("Ready..."));
    EXPECT_FALSE(List("cxCB_LNB")->DroppedDown());
    Press("ra<enter>1 <down><enter>V<enter>");
    satellites->FinishEditing();
    transponders->FinishEditing();
    const auto arrived = MeterBytes(MeterMemory::kDatabase, sizeof DatabaseImage);
    EXPECT_EQ(Unlike(Bytes(arrived.begin(), arrived.end())), "") << what;
    TakeNews();
  }
}

TEST_F(DatabasePageTest, SaveTakesWhatIsStillBeingTyped) {
  ClickCell(satellites, 0, 1);
  Press("Typed");
  Choose(Form1->SD_db, folder / "saved.azb");
  Form1->cxButton7Click(nullptr);
  EXPECT_EQ(ReadAll(folder / "saved.azb").substr(4, 6), std::string("Typed\0", 6));
}

// The value stays with the record that it was typed for.
TEST_F(DatabasePageTest, ARefusedNumberHoldsThePage) {
  Bytes expected = Image();
  ClickCell(satellites, 2, 1);
  ClickCell(transponders, 3, 1);
  Press("99999");
  expectErrors = true;
  ClickCell(satellites, 5, 1);
  EXPECT_EQ(errors.size(), 1u);
  ClickCell(transponders, 7, 1);
  EXPECT_EQ(errors.size(), 2u);
  Press("<^a>11000<enter>");
  expected[2 * 128 + 48 + 5 * 3] = 11000 & 0xFF;
  expected[2 * 128 + 48 + 5 * 3 + 1] = 11000 >> 8;
  EXPECT_EQ(Unlike(expected), "");
  EXPECT_EQ(satellites->DataController()->GetFocusedRecordIndex(), 2);
}

TEST_F(DatabasePageTest, ARefusedNumberIsToldOnceAndHoldsCommandsBack) {
  ClickCell(transponders, 3, 1);
  Press("99999");
  expectErrors = true;
  for (const char* button : {"cxButton3", "cxButton7", "cxButton10", "cxB_TPDown"}) {
    errors.clear();
    Button(button);
    EXPECT_EQ(errors.size(), 1u) << button;
  }
  EXPECT_FALSE(Application()->Terminated());
}

TEST_F(DatabasePageTest, RecordsAreMovedByKeyboardAlone) {
  const auto focus = [](const char* name) {
    As<TWinControl>(Form1->FindComponent(name))->SetFocus();
  };
  ClickCell(satellites, 10, 1);
  focus("cxB_SatDown");
  Press("   ");
  EXPECT_EQ(satellites->DataController()->GetFocusedRecordIndex(), 13);
  ClickCell(transponders, 10, 1);
  focus("cxB_TPUp");
  Press("   ");
  EXPECT_EQ(transponders->DataController()->GetFocusedRecordIndex(), 7);
}

TEST_F(DatabasePageTest, KeysGoToTheSatellitesWhenThePageIsOpenedAgain) {
  ClickCell(satellites, 3, 1);
  TPageControl* pages = Form1->TabSheet1->PageControl();
  pages->SetActivePage(As<TTabSheet>(Form1->FindComponent("TabSheet2")));
  pages->SetActivePage(Form1->TabSheet1);
  EXPECT_EQ(Form1->ActiveControl()->Name(), "cxGrid1");
}

// A button at the end of its list is disabled under the keyboard.
TEST_F(DatabasePageTest, TabGoesOnFromAButtonThatHasDoneItsWork) {
  ClickCell(satellites, 1, 1);
  As<TWinControl>(Form1->FindComponent("cxB_SatUp"))->SetFocus();
  Press(" <tab>");
  EXPECT_EQ(Form1->ActiveControl()->Name(), "cxB_SatDown");
  // The page comes before the bottom line.
  List("cxCB_Power")->SetFocus();
  Press("<tab>");
  EXPECT_EQ(Form1->ActiveControl()->Name(), "cxButton2");
}

class RandomDatabaseTest : public DatabasePageTest, public testing::WithParamInterface<unsigned> {};

// Whatever is done, and whatever the bytes are: none changes but those that were edited.
TEST_P(RandomDatabaseTest, RandomEditingKeepsAllOtherBytes) {
  Dice random(GetParam());
  for (std::uint8_t& byte : std::span(reinterpret_cast<std::uint8_t*>(&DatabaseImage), 4096))
    byte = static_cast<std::uint8_t>(random());
  ClickCell(satellites, 1, 1);
  Button("cxB_SatUp");
  Bytes expected = Image();
  int satellite = 0;
  const std::span<const SatelliteSetting> settings = Form1->Settings();
  for (int step = 0; step < 400; ++step) {
    SCOPED_TRACE(step);
    const int row = random(16);
    std::uint8_t* record = expected.data() + satellite * 128;
    std::uint8_t* entry = record + 48 + 5 * row;
    switch (random(9)) {
      case 0:
        satellite = random(32);
        ClickCell(satellites, satellite, 1);
        break;
      case 1: {
        ClickCell(satellites, satellite, 1);
        const std::string name = "N" + std::to_string(random(1000));
        Press("<f2><^a>" + name);
        satellites->FinishEditing();
        std::fill_n(record + 4, 16, 0);
        std::copy(name.begin(), name.end(), record + 4);
        break;
      }
      case 2: {
        const int value = random(65536);
        const bool isFrequency = random(2);
        ClickCell(transponders, row, isFrequency ? 1 : 3);
        Press("<f2><^a>" + std::to_string(value));
        transponders->FinishEditing();
        std::uint8_t* word = entry + (isFrequency ? 0 : 2);
        word[0] = static_cast<std::uint8_t>(value);
        word[1] = static_cast<std::uint8_t>(value >> 8);
        break;
      }
      case 3:
        entry[4] = static_cast<std::uint8_t>(random(4));
        ClickCell(transponders, row, 2);
        Press(std::string(1, "VHLR"[entry[4]]) + "<enter>");
        break;
      case 4:
        ClickCell(transponders, row, 1);
        Press("123<esc>");
        break;
      case 5:
      case 6: {
        const SatelliteSetting& setting = settings[random(static_cast<int>(settings.size()))];
        const int item = random(6);
        Form1->ListOf(setting)->SetFocus();
        Press("<home>");
        for (int i = 0; i < item; ++i) Press("<down>");
        ClickCell(satellites, satellite, 1);
        reinterpret_cast<SatelliteRecord*>(record)->*setting.byte = static_cast<std::uint8_t>(item);
        break;
      }
      case 7: {
        const int to = row + (random(2) ? 1 : -1);
        ClickCell(transponders, row, 1);
        Button(to > row ? "cxB_TPDown" : "cxB_TPUp");
        if (to >= 0 && to < 16) std::swap_ranges(entry, entry + 5, record + 48 + 5 * to);
        break;
      }
      case 8: {
        const int to = satellite + (random(2) ? 1 : -1);
        Button(to > satellite ? "cxB_SatDown" : "cxB_SatUp");
        if (to < 0 || to > 31) break;
        std::swap_ranges(record, record + 128, expected.data() + to * 128);
        satellite = to;
        break;
      }
    }
    ASSERT_EQ(Unlike(expected), "");
    ASSERT_EQ(satellites->DataController()->GetFocusedRecordIndex(), satellite);
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomDatabaseTest, Seeds(1));

}  // namespace
