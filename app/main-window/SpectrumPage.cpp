#include "TChart.h"
#include "TChartSeries.h"
#include "TForm1.h"
#include "TLabel.h"
#include "TStrings.h"
#include "TcxComboBox.h"
#include "uDatabase.h"

// The main window's spectrum page: one of the eight measurements that the meter keeps.

void TForm1::cxCB_SpectrumSlotPropertiesChange(TObject*) {
  const int position = cxCB_SpectrumSlot->ItemIndex();
  if (position < 0 || position >= std::ssize(SpectrumImage)) return;
  C_Spect->UndoZoom();
  TChartSeries* series = C_Spect->GetSeries(0);
  series->Clear();
  const SpectrumRecord& spectrum = SpectrumImage[position];
  const bool isMeasured = spectrum.mark == SpectrumRecord::kValid;
  C_Spect->SetAxisVisible(isMeasured);
  if (!isMeasured) {
    for (TLabel* label : {Label10, Label12, Label13}) label->SetCaption("N/A");
    return;
  }
  const int start = spectrum.startFrequency;
  const int stop = spectrum.stopFrequency;
  Label10->SetCaption(std::to_string(start) + "-" + std::to_string(stop) + " MHz");
  static constexpr const char* kPowers[] = {"0V", "13V", "18V", "13V/22KHz", "18V/22KHz"};
  Label12->SetCaption(spectrum.power < std::size(kPowers) ? kPowers[spectrum.power] : "N/A");
  TStrings* settings = cxCB_DiseqC->Properties()->Items();
  Label13->SetCaption(spectrum.diseqc < settings->Count() ? settings->Get(spectrum.diseqc) : "N/A");
  const auto count = static_cast<int>(spectrum.levels.size());
  for (int i = 0; i < count; ++i)
    series->AddXY(start + (stop - start) * i / double(count), spectrum.levels[i] * 5 / 10.0);
}
