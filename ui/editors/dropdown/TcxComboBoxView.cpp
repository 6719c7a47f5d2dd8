#include "TcxComboBoxView.h"

#include "TStrings.h"
#include "TcxComboBox.h"

void TcxCustomComboBoxViewData::CalculateContent(TcxCanvas* canvas,
                                                 TcxCustomEditViewInfo* viewInfo) {
  Inherited::CalculateContent(canvas, viewInfo);
  auto* info = static_cast<TcxCustomComboBoxViewInfo*>(viewInfo);
  auto* properties = static_cast<TcxCustomComboBoxProperties*>(Properties());
  auto* edit = static_cast<TcxCustomComboBox*>(Edit);
  const bool isDrawnByOwner =
      properties->GetEditingStyle() == esFixedList &&
      (edit ? edit->HasDrawItemHandler() : static_cast<bool>(properties->OnDrawItem));
  info->OnOwnerDraw = {};
  if (isDrawnByOwner)
    info->OnOwnerDraw =
        Event<void(TcxCanvas*, TRect&)>::Of<&TcxCustomComboBoxViewInfo::DrawItemInText>(info);
}

void TcxCustomComboBoxViewInfo::DrawItemInText(TcxCanvas* canvas, TRect& rect) {
  const ScopedState state(canvas);
  canvas->SetCanvasFont(Font);
  canvas->CanvasFont()->SetColor(HasSelectionBar ? TColor{clHighlightText} : TextColor);
  canvas->CanvasBrush()->SetColor(HasSelectionBar ? TColor{clHighlight} : BackgroundColor);
  TOwnerDrawState drawn{odComboBoxEdit};
  if (Focused) drawn = drawn + TOwnerDrawState{odSelected, odFocused};
  auto* properties = static_cast<TcxCustomComboBoxProperties*>(EditProperties);
  if (auto* edit = static_cast<TcxCustomComboBox*>(Edit))
    edit->DoDrawItem(canvas, edit->ItemIndex(), rect, drawn);
  else
    properties->OnDrawItem(nullptr, canvas, properties->Items()->IndexOf(Text), rect, drawn);
}
