#pragma once

#include "TcxUltraFlatLookAndFeelPainter.h"

class TcxOffice11LookAndFeelPainter : public TcxUltraFlatLookAndFeelPainter {
  CLASS(TcxOffice11LookAndFeelPainter, TcxUltraFlatLookAndFeelPainter)
 public:
  int StyleIndex() override { return 4; }
};
