#include "ToolbarsList.h"

#include "BarDrawing.h"
#include "DrawText.h"
#include "Input.h"
#include "TcxCanvas.h"
#include "TcxWinXPLookAndFeelPainter.h"
#include "TdxBar.h"

void ToolbarsList::Create(TComponent* owner) {
  Inherited::Create(owner);
  constexpr int kRowHeight = 20;
  SetItemHeight(kRowHeight);
}

void ToolbarsList::Toggle(int row) {
  auto* bar = static_cast<TdxBar*>(ObjectAt(row));
  if (!bar) return;
  if (!bar->CanClose()) return Beep();
  bar->SetVisible(!bar->Visible());
  Invalidate();
}

void ToolbarsList::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseDown(button, shift, x, y);
  // The second press of a double click counts beside the box.
  if (!IsDying() && button == mbLeft && (x < ItemHeight()) != shift.Has(ssDouble))
    Toggle(ItemAtPos({x, y}, true));
}

void ToolbarsList::KeyPress(char& key) {
  if (key != ' ') return Inherited::KeyPress(key);
  key = 0;
  Toggle(ItemIndex());
}

void ToolbarsList::DrawRow(TcxCanvas* canvas, TObject* object, const TRect& rect, bool) {
  auto* bar = static_cast<TdxBar*>(object);
  canvas->Canvas()->FillRect(rect);
  const TRect box = Inside(RectWithWidth(rect, rect.Height()), 3);
  TcxWinXPLookAndFeelPainter::Class()->PaintCheckBox(canvas, box,
                                                     bar->CanClose() ? cxbsNormal : cxbsDisabled,
                                                     bar->Visible() ? cbsChecked : cbsUnchecked);
  TRect text = rect;
  text.Left = box.Right + 6;
  canvas->CanvasBrush()->SetStyle(bsClear);
  DrawText(canvas->CanvasHandle(), bar->Caption(), text, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
}
