#include <algorithm>

#include "Numbers.h"
#include "TForm1.h"
#include "TStrings.h"
#include "TcxButton.h"
#include "TcxComboBox.h"
#include "VariantTexts.h"
#include "cxGrid.h"
#include "uDatabase.h"

// The main window's database page. The lists show copies; what is edited goes straight into the
// image, byte by byte: nothing else in it changes.

namespace {

enum SatelliteColumn { scNumber, scName };
enum TransponderColumn { tcNumber, tcFrequency, tcPolarity, tcSymbolRate };

constexpr std::string_view kPolarities = "VHLR";
constexpr std::size_t kLongestName = 15;

int FocusedRecord(const TcxGridTableView* view) {
  return view->DataController()->GetFocusedRecordIndex();
}

// Nil when no satellite has the focus.
SatelliteRecord* SatelliteAt(int index) {
  return index >= 0 && index < std::ssize(DatabaseImage) ? &DatabaseImage[index] : nullptr;
}

TransponderEntry* TransponderAt(SatelliteRecord* satellite, int index) {
  return satellite && index >= 0 && index < std::ssize(satellite->transponders)
             ? &satellite->transponders[index]
             : nullptr;
}

Variant PolarityText(std::uint8_t polarity) {
  return polarity < kPolarities.size() ? Variant(std::string(1, kPolarities[polarity]))
                                       : Variant::Null();
}

std::uint16_t ToMeterWord(const Variant& value) {
  int number = -1;
  if (!TryStrToInt(VariantToAnsiString(value), number) || number < 0 || number > 0xFFFF)
    throw Exception("Please enter a number from 0 to 65535.");
  return static_cast<std::uint16_t>(number);
}

}  // namespace

std::span<const SatelliteSetting> TForm1::Settings() {
  static constexpr SatelliteSetting settings[] = {
      {"cxCB_LNB", &SatelliteRecord::lnbType},
      {"cxCB_DefaultTP", &SatelliteRecord::defaultTransponder},
      {"cxCB_DiseqC", &SatelliteRecord::diseqc},
      {"cxCB_Power", &SatelliteRecord::lnbPower},
  };
  return settings;
}

TcxComboBox* TForm1::ListOf(const SatelliteSetting& setting) {
  return As<TcxComboBox>(FindComponent(setting.list));
}

void TForm1::FillSettings() {
  TStrings* transponders = cxCB_DefaultTP->Properties()->Items();
  for (int i = 1; i <= 16; ++i) transponders->Add("TP " + std::to_string(i));
  TStrings* diseqc = cxCB_DiseqC->Properties()->Items();
  const auto add = [&](const std::string& prefix, int first, int last) {
    for (int i = first; i <= last; ++i) diseqc->Add(prefix + std::to_string(i));
  };
  for (const char* name : {"NONE", "1.0 PA", "1.0 PB", "1.0 PC", "1.0 PD"}) diseqc->Add(name);
  add("1.1 P", 1, 16);
  add("2.0 P", 1, 16);
  diseqc->Add("22 KHz");
  add("UNI.", 0, 7);
}

// --- From the image to the page ---

void TForm1::FillSatellites() {
  cxGTV_Satellites->CancelEditing();
  cxGTV_Transponders->CancelEditing();
  TcxGridDataController* data = cxGTV_Satellites->DataController();
  data->Updating([&] {
    data->SetRecordCount(std::ssize(DatabaseImage));
    for (int i = 0; i < std::ssize(DatabaseImage); ++i) {
      data->SetValue(i, scNumber, Variant(i + 1));
      data->SetValue(i, scName, Variant(NameToString(DatabaseImage[i].name)));
    }
  });
}

void TForm1::RefreshSatellites() {
  FillSatellites();
  const int before = FocusedRecord(cxGTV_Satellites);
  cxGTV_Satellites->DataController()->GotoFirst();
  // The rest of the page follows the focus where it moves.
  if (FocusedRecord(cxGTV_Satellites) == before) ShowSatellite(before);
}

void TForm1::FillTransponders(const SatelliteRecord& satellite) {
  TcxGridDataController* data = cxGTV_Transponders->DataController();
  data->Updating([&] {
    data->SetRecordCount(std::ssize(satellite.transponders));
    for (int i = 0; i < std::ssize(satellite.transponders); ++i) {
      const TransponderEntry& entry = satellite.transponders[i];
      data->SetValue(i, tcNumber, Variant(i + 1));
      data->SetValue(i, tcFrequency, Variant(int{entry.frequency}));
      data->SetValue(i, tcPolarity, PolarityText(entry.polarity));
      data->SetValue(i, tcSymbolRate, Variant(int{entry.symbolRate}));
    }
  });
}

void TForm1::cxGTV_SatellitesFocusedRecordChanged(TObject*, TcxCustomGridRecord*,
                                                  TcxCustomGridRecord* focused, bool) {
  if (focused) ShowSatellite(focused->RecordIndex);
}

void TForm1::ShowSatellite(int index) {
  SatelliteRecord* satellite = SatelliteAt(index);
  if (!satellite) return;
  FillTransponders(*satellite);
  cxGTV_Transponders->DataController()->GotoFirst();
  ShowSettings(*satellite);
  cxB_SatUp->SetEnabled(index > 0);
  cxB_SatDown->SetEnabled(index < cxGTV_Satellites->DataController()->GetRecordCount() - 1);
}

void TForm1::ShowSettings(const SatelliteRecord& satellite) {
  const ScopedValue showing(isShowingSettings_, true);
  for (const SatelliteSetting& setting : Settings()) {
    TcxComboBox* const list = ListOf(setting);
    const int item = satellite.*setting.byte;
    // A byte that no item stands for shows none.
    list->SetItemIndex(item < list->Properties()->Items()->Count() ? item : -1);
  }
}

void TForm1::cxGTV_TranspondersFocusedRecordChanged(TObject*, TcxCustomGridRecord*,
                                                    TcxCustomGridRecord* focused, bool) {
  if (!focused) return;
  const int last = cxGTV_Transponders->DataController()->GetRecordCount() - 1;
  cxB_TPUp->SetEnabled(focused->RecordIndex > 0);
  cxB_TPDown->SetEnabled(focused->RecordIndex < last);
}

// --- From the page to the image ---

void TForm1::FinishEditors() {
  cxGTV_Satellites->FinishEditing();
  cxGTV_Transponders->FinishEditing();
  FinishActiveEditor();
}

void TForm1::cxGTV_SatellitesColumn2PropertiesValidate(TObject*, Variant& displayValue,
                                                       std::string&, bool&) {
  std::string text = VariantToAnsiString(displayValue);
  // They can be pasted; a tab stands between two words.
  std::ranges::replace(text, '\t', ' ');
  std::erase_if(text, [](char c) { return c < ' ' || c == 127; });
  displayValue = Variant(text.substr(0, kLongestName));
}

void TForm1::cxGTV_SatellitesDataControllerBeforePost(TcxCustomDataController* data) {
  const int record = data->GetFocusedRecordIndex();
  if (SatelliteRecord* satellite = SatelliteAt(record))
    StringToName(VariantToAnsiString(data->GetValue(record, scName)), satellite->name);
}

void TForm1::cxGTV_TranspondersDataControllerBeforePost(TcxCustomDataController* data) {
  const int record = data->GetFocusedRecordIndex();
  TransponderEntry* entry = TransponderAt(SatelliteAt(FocusedRecord(cxGTV_Satellites)), record);
  if (!entry) return;
  // Both or neither.
  const std::uint16_t frequency = ToMeterWord(data->GetValue(record, tcFrequency));
  const std::uint16_t symbolRate = ToMeterWord(data->GetValue(record, tcSymbolRate));
  entry->frequency = frequency;
  entry->symbolRate = symbolRate;
  const std::string polarity = VariantToAnsiString(data->GetValue(record, tcPolarity));
  if (const auto at = kPolarities.find(polarity); polarity.size() == 1 && at != kPolarities.npos)
    entry->polarity = static_cast<std::uint8_t>(at);
}

// At once, not when the list is left: it may keep the keyboard for long.
void TForm1::cxCB_SettingPropertiesChange(TObject*) {
  if (isShowingSettings_) return;
  SatelliteRecord* satellite = SatelliteAt(FocusedRecord(cxGTV_Satellites));
  if (!satellite) return;
  for (const SatelliteSetting& setting : Settings())
    if (const int item = ListOf(setting)->ItemIndex(); item >= 0)
      satellite->*setting.byte = static_cast<std::uint8_t>(item);
}

// --- Reordering ---

// The focus goes straight to the new place: a button that was disabled on the way would lose the
// keyboard.
void TForm1::MoveSatellite(int distance) {
  FinishEditors();
  const int from = FocusedRecord(cxGTV_Satellites);
  const int to = from + distance;
  if (!SatelliteAt(from) || !SatelliteAt(to)) return;
  std::swap(DatabaseImage[from], DatabaseImage[to]);
  FillSatellites();
  cxGTV_Satellites->DataController()->SetFocusedRecordIndex(to);
}

void TForm1::MoveTransponder(int distance) {
  FinishEditors();
  SatelliteRecord* satellite = SatelliteAt(FocusedRecord(cxGTV_Satellites));
  const int from = FocusedRecord(cxGTV_Transponders);
  const int to = from + distance;
  TransponderEntry* entry = TransponderAt(satellite, from);
  TransponderEntry* other = TransponderAt(satellite, to);
  if (!entry || !other) return;
  std::swap(*entry, *other);
  FillTransponders(*satellite);
  cxGTV_Transponders->DataController()->SetFocusedRecordIndex(to);
}
