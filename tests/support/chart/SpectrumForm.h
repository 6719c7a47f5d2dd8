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
  // Some satellite's transponders: 96 levels from 950 MHz on.
  void Plot(int start = 950, int stop = 2150);
};
