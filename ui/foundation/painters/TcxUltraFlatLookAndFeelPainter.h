#pragma once

#include "TcxCustomLookAndFeelPainter.h"

class TcxUltraFlatLookAndFeelPainter : public TcxCustomLookAndFeelPainter {
  CLASS(TcxUltraFlatLookAndFeelPainter, TcxCustomLookAndFeelPainter)
 public:
  int StyleIndex() override { return 2; }
};
