#include "ChartEngine.h"

#include "MessageBox.h"

void ShowChartError(const std::string& text) {
  MessageBox(nullptr, text, "", MB_ICONSTOP | MB_TASKMODAL);
}
