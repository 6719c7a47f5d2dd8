#include "TcxControlScrollBar.h"

#include "FinishTyping.h"
#include "ObjectLink.h"
#include "TcxControl.h"

void TcxControlScrollBar::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetColor(clBtnFace);
  RemoveStyle(csFramed);
  AddStyle(csNoDesignVisible);
  SetVisible(false);
}

void TcxControlScrollBar::ApplyPlannedParams() {
  const Params params = PlannedParams;
  if (params.Visible) {
    SetSmallChange(params.SmallChange);
    SetLargeChange(params.LargeChange);
    SetScrollParameters(params.Min, params.Max, params.Position, params.PageSize);
  }
  if (!IsDying()) SetEnabled(params.Enabled);
  if (!IsDying()) SetVisible(params.Visible);
}

void TcxControlScrollBar::Dispatch(TMessage& message) {
  if (message.Msg == CM_DESIGNHITTEST) {
    message.Result = 1;
    return;
  }
  if (message.Msg == CM_ACTSONPRESS) return;
  if (message.Msg == WM_LBUTTONDOWN) FocusParent();
  if (!IsDying()) Inherited::Dispatch(message);
}

void TcxControlScrollBar::FocusParent() {
  TWinControl* parent = Parent();
  if (!parent) return;
  auto* control = Cast<TcxControl>(parent);
  if (control ? control->NeedsFocusOnScrollBarClick() : parent->CanFocus()) parent->SetFocus();
}
