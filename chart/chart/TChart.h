#pragma once

#include "TCustomChart.h"

using TCanResizeEvent = Event<void(TObject* Sender, int& NewWidth, int& NewHeight, bool& Resize)>;
using TConstrainedResizeEvent =
    Event<void(TObject* Sender, int& MinWidth, int& MinHeight, int& MaxWidth, int& MaxHeight)>;

// The chart that forms have.
class TChart : public TCustomChart {
  PUBLISHED_CLASS(TChart, TCustomChart)
 public:
  void SetBounds(int left, int top, int width, int height) override;

  // Another size, or none.
  TCanResizeEvent OnCanResize;
  // Limits for this one time, instead of the constraints'; 0: none.
  TConstrainedResizeEvent OnConstrainedResize;

 private:
  void AskForSize(int& width, int& height);
};
