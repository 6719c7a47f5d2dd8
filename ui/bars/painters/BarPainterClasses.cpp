#include "BarPainterClasses.h"

#include "TdxBarOffice11Painter.h"
#include "TdxBarStandardPainter.h"
#include "TdxBarXPPainter.h"

ClassRef<TdxBarPainter> BarPainterClass(int kind) {
  switch (kind) {
    case 1:
      return TdxBarEnhancedPainter::Class();
    case 2:
      return TdxBarFlatPainter::Class();
    case 3:
      return TdxBarXPPainter::Class();
    case 4:
      return TdxBarOffice11Painter::Class();
    default:
      return TdxBarStandardPainter::Class();
  }
}
