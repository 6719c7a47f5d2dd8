#pragma once

#include "TcxStandardLookAndFeelPainter.h"

class TcxWinXPLookAndFeelPainter : public TcxStandardLookAndFeelPainter {
  CLASS(TcxWinXPLookAndFeelPainter, TcxStandardLookAndFeelPainter)
 public:
  int StyleIndex() override { return 3; }
};
