#include "TdxBarDropDownListBox.h"

#include "Clipping.h"
#include "MessageLoop.h"
#include "TStrings.h"
#include "TdxBarComboControl.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "WindowPainting.h"

void TdxBarDropDownListBox::Create(TdxBarCustomCombo* combo) {
  combo_ = combo;
  Create(static_cast<TComponent*>(nullptr));
  listCanvas_ = New<TcxCanvas>(Canvas());
  SetBorderStyle(bsNone);
  SetStyle(lbOwnerDrawVariable);
  SetVisible(false);
}

void TdxBarDropDownListBox::FreeParts() {
  Free(listCanvas_);
}

void TdxBarDropDownListBox::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.Style = (params.Style & ~(WS_CHILD | WS_HSCROLL)) | WS_POPUP;
  params.ExStyle = WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE;
  params.WindowClass.Style |= CS_SAVEBITS;
  params.WndParent = combo_->BarManager()->MainWindow();
}

void TdxBarDropDownListBox::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_MOUSEACTIVATE:
      message.Result = MA_NOACTIVATE;
      return;
    case WM_NCCALCSIZE: {
      Inherited::Dispatch(message);
      const int border = combo_->GetPainter()->GetDropDownListBorderSize();
      InflateRect(*reinterpret_cast<TRect*>(message.LParam), -border, -border);
      return;
    }
    case WM_NCPAINT:
      Inherited::Dispatch(message);
      return PaintBorder();
    case WM_KEYDOWN:
      return SelectByKey(message);
    case WM_MOUSEMOVE:
      return mouse_.HasMoved() ? SelectAt(ParamToPoint(message.LParam)) : void();
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
      mouse_.NextPress();
      return SelectAt(ParamToPoint(message.LParam));
    case WM_LBUTTONUP:
      return ChooseAt(ParamToPoint(message.LParam));
    default:
      Inherited::Dispatch(message);
  }
}

void TdxBarDropDownListBox::PaintBorder() {
  const HWND window = WindowHandle();
  const HDC dc = GetWindowDC(window);
  const TRect frame{0, 0, Width(), Height()};
  TdxBarPainter* painter = combo_->GetPainter();
  const int border = painter->GetDropDownListBorderSize();
  TRect inner = frame;
  InflateRect(inner, -border, -border);
  ExcludeClipRect(dc, inner);
  painter->DrawDropDownListBorder(dc, frame, Color());
  ReleaseDC(window, dc);
}

void TdxBarDropDownListBox::SelectAt(TPoint point) {
  const int index = ItemAtPos(point, true);
  if (index < 0) return;
  pointedAt_ = Items()->Get(index);
  if (index != ItemIndex()) SetItemIndex(index);
}

void TdxBarDropDownListBox::ChooseAt(TPoint point) {
  int index = ItemAtPos(point, true);
  // The program may have filled it anew while the button was down.
  if (index >= 0 && Items()->Get(index) != pointedAt_) index = Items()->IndexOf(pointedAt_);
  TdxBarComboControl* control = combo_->OpenControl();
  if (!control) return;
  if (mouse_.IsSlip(ClientToScreen(point))) return control->EndPress();
  if (index >= 0) control->Choose(index);
}

// With none selected the first one in view is.
void TdxBarDropDownListBox::SelectByKey(TMessage& message) {
  const int before = ItemIndex();
  if (before < 0 && Count() > 0)
    SetItemIndex(TopIndex());
  else
    Inherited::Dispatch(message);
  TdxBarComboControl* control = combo_->OpenControl();
  if (control && ItemIndex() >= 0 && ItemIndex() != before) control->SetLocalItemIndex(ItemIndex());
}

void TdxBarDropDownListBox::DrawItem(int index, const TRect& rect, TOwnerDrawState state) {
  combo_->DrawItem(listCanvas_, index, rect, state);
}

void TdxBarDropDownListBox::MeasureItem(int index, int& height) {
  height = combo_->MeasureItemHeight(index);
}
