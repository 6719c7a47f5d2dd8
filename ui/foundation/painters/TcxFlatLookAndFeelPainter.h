#pragma once

#include "TcxCustomLookAndFeelPainter.h"

class TcxFlatLookAndFeelPainter : public TcxCustomLookAndFeelPainter {
  CLASS(TcxFlatLookAndFeelPainter, TcxCustomLookAndFeelPainter)
 public:
  int StyleIndex() override { return 0; }
};
