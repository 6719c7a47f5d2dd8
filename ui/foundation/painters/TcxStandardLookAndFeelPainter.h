#pragma once

#include "TcxCustomLookAndFeelPainter.h"

class TcxStandardLookAndFeelPainter : public TcxCustomLookAndFeelPainter {
  CLASS(TcxStandardLookAndFeelPainter, TcxCustomLookAndFeelPainter)
 public:
  int StyleIndex() override { return 1; }
};
