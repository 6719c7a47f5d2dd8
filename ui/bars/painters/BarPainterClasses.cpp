#include "BarPainterClasses.h"

#include "TdxBarXPPainter.h"

ClassRef<TdxBarPainter> BarPainterClass(int kind) {
  switch (kind) {
    case 3:
      return TdxBarXPPainter::Class();
    default:
      return TdxBarPainter::Class();
  }
}
