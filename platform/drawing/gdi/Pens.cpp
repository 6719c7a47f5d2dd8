#include "Pens.h"

#include "Ink.h"

HPEN CreatePenIndirect(const LOGPEN& record) {
  auto* pen = new GdiPen;
  pen->record = record;
  pen->record.lopnColor &= 0xFFFFFF;
  // Wide pens have no dashes.
  if (record.lopnWidth > 1 && record.lopnStyle != PS_NULL) pen->record.lopnStyle = PS_SOLID;
  return AddObject(pen);
}

HPEN CreatePen(PenStyle style, int width, COLORREF color) {
  return CreatePenIndirect({style, width, color});
}

HPEN ExtCreatePen(const LOGPEN& record, PenCap cap, PenJoin join) {
  auto* pen = new GdiPen;
  pen->record = record;
  pen->record.lopnColor &= 0xFFFFFF;
  pen->cap = cap;
  pen->join = join;
  pen->geometric = true;
  return AddObject(pen);
}

bool GetObject(HGDIOBJ handle, LOGPEN& result) {
  const GdiPen* pen = FindObject(HPEN(handle.Value()));
  if (pen) result = pen->record;
  return pen != nullptr;
}

HPEN BlackPen() {
  static const HPEN pen = SystemObject(CreatePen(PS_SOLID, 1, 0)).ToHandle();
  return pen;
}
