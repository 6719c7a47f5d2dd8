#include "TcxSizeGrip.h"

#include "TcxCustomLookAndFeelPainter.h"

void TcxSizeGrip::Create(TComponent* owner) {
  lookAndFeel_ = New<TcxLookAndFeel>(&TcxLookAndFeel::CreateOwned, this);
  lookAndFeel_->OnChanged = TcxLookAndFeelEvent::Of<&TcxSizeGrip::LookAndFeelHasChanged>(this);
  Inherited::Create(owner);
  SetColor(clBtnFace);
  AddStyle(csNoDesignVisible);
}

void TcxSizeGrip::FreeParts() {
  Free(lookAndFeel_);
}

void TcxSizeGrip::LookAndFeelHasChanged(TcxLookAndFeel*, TcxLookAndFeelValues) {
  Invalidate();
}

void TcxSizeGrip::Dispatch(TMessage& message) {
  if (message.Msg != WM_ERASEBKGND) return Inherited::Dispatch(message);
  message.Result = 1;
}

void TcxSizeGrip::Paint() {
  Canvas()->Brush()->SetColor(lookAndFeel_->GetPainter()->DefaultSizeGripAreaColor());
  Canvas()->FillRect(ClientRect());
}
