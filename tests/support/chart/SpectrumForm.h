#pragma once

#include "ControlsTest.h"
#include "TAreaSeries.h"
#include "TChart.h"

// The chart of stored spectra, as the program's form has it, with a measurement.
class TSpectrumForm : public TForm {
  PUBLISHED_CLASS(TSpectrumForm, TForm)
 public:
  void Create(TComponent* owner) override;

  TChart* C_Spect = nullptr;
  TAreaSeries* Series1 = nullptr;
  // What the emulated meter has measured.
  void Plot(int position = 0);
};
