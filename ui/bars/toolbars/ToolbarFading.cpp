#include "ToolbarFading.h"

#include "DeviceContexts.h"
#include "MenuButtons.h"
#include "TdxBarControl.h"
#include "TdxBarPainter.h"

bool TdxBarControlMarkFadingHelper::CanFade() {
  return control_->IsFadingAllowed() && control_->HasMark() && control_->MarkState() != msDropped;
}

void TdxBarControlMarkFadingHelper::FadingInvalidate() {
  control_->GetPainter()->InvalidateBarMark(control_);
}

void TdxBarControlMarkFadingHelper::GetFadingImages(FadingImages& images) {
  auto* painter = Supports<IdxBarFadingPainter>(control_->GetPainter());
  const TRect mark = control_->GetMarkRect();
  if (!painter || mark.IsEmpty()) return;
  images.Draw({mark.Width(), mark.Height()}, [&](TcxBitmap32* image, bool isHot) {
    painter->DrawMarkForFading(control_, image->CxCanvas()->CanvasHandle(),
                               {0, 0, mark.Width(), mark.Height()}, isHot ? msHot : msNormal);
    if (painter->IsFadeOpaque()) image->MakeOpaque();
  });
}

bool TdxBarControlMDIButtonFadingHelper::CanFade() {
  return control_->IsFadingAllowed() && !control_->Buttons().RectOf(button_).IsEmpty();
}

void TdxBarControlMDIButtonFadingHelper::FadingInvalidate() {
  control_->Buttons().Invalidate(button_);
}

void TdxBarControlMDIButtonFadingHelper::GetFadingImages(FadingImages& images) {
  const TRect button = control_->Buttons().RectOf(button_);
  images.Draw({button.Width(), button.Height()}, [&](TcxBitmap32* image, bool isHot) {
    const HDC dc = image->CxCanvas()->CanvasHandle();
    SetWindowOrgEx(dc, {button.Left, button.Top});
    control_->GetPainter()->DrawMDIButton(control_, dc, button, button_, isHot ? bbHot : bbNormal);
    SetWindowOrgEx(dc, {});
    image->MakeOpaque();  // with the ground below it
  });
}
