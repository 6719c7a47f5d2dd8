#include "ToolbarFading.h"

#include "DeviceContexts.h"
#include "MenuButtons.h"
#include "TdxBarControl.h"
#include "TdxBarPainter.h"

bool TdxBarControlMarkFadingHelper::CanFade() {
  return control_->IsFadingAllowed() && control_->HasMark() && control_->MarkState() != msDropped;
}

void TdxBarControlMarkFadingHelper::FadingInvalidate() {
  if (!control_->IsDying()) control_->GetPainter()->InvalidateBarMark(control_);
}

void TdxBarControlMarkFadingHelper::GetFadingImages(FadingImages& images) {
  auto* painter = Supports<IdxBarFadingPainter>(control_->GetPainter());
  const TRect mark = control_->GetMarkRect();
  if (!painter || mark.IsEmpty()) return;
  const auto draw = [&](TdxBarMarkState state) {
    auto image = MakeOwned<TcxBitmap32>(mark.Width(), mark.Height());
    image->Clear();
    painter->DrawMarkForFading(control_, image->CxCanvas()->CanvasHandle(),
                               {0, 0, mark.Width(), mark.Height()}, state);
    if (painter->IsFadeOpaque()) image->MakeOpaque();
    return image;
  };
  images.normal = draw(msNormal);
  images.hot = draw(msHot);
}

bool TdxBarControlMDIButtonFadingHelper::CanFade() {
  return control_->IsFadingAllowed() && !control_->Buttons().RectOf(button_).IsEmpty();
}

void TdxBarControlMDIButtonFadingHelper::FadingInvalidate() {
  if (!control_->IsDying()) control_->Buttons().Invalidate(button_);
}

void TdxBarControlMDIButtonFadingHelper::GetFadingImages(FadingImages& images) {
  const TRect button = control_->Buttons().RectOf(button_);
  const auto draw = [&](BarButtonState state) {
    auto image = MakeOwned<TcxBitmap32>(button.Width(), button.Height());
    const HDC dc = image->CxCanvas()->CanvasHandle();
    SetWindowOrgEx(dc, {button.Left, button.Top});
    control_->GetPainter()->DrawMDIButton(control_, dc, button, button_, state);
    SetWindowOrgEx(dc, {});
    image->MakeOpaque();  // with the ground below it
    return image;
  };
  images.normal = draw(bbNormal);
  images.hot = draw(bbHot);
}
