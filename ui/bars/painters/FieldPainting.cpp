#include "TdxBarPainter.h"

// Edits, combos and other fields, and small items beside them.

int TdxBarPainter::CalcEditTextSize(int textHeight) {
  const TRect border = GetEditBorderOffsets();
  const TRect content = GetEditContentOffsets();
  return textHeight + border.Top + border.Bottom + content.Top + content.Bottom;
}
