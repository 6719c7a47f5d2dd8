#include "TdxRibbonFadingHelper.h"

#include "TdxCustomRibbon.h"
#include "TdxFader.h"
#include "TdxRibbonPainter.h"
#include "TdxRibbonViewInfo.h"

void TdxRibbonFadingHelper::Create(TdxCustomRibbon* ribbon, RibbonPart part) {
  ribbon_ = ribbon;
  part_ = part;
}

void TdxRibbonFadingHelper::Destroy() {
  if (data_ && GlobalFader()) GlobalFader()->RemoveObject(this);
}

bool TdxRibbonFadingHelper::CanFade() {
  return ribbon_->IsFadingActive() && !ribbon_->ViewInfo().GetButtonBounds(part_).IsEmpty() &&
         !(part_ == RibbonPart::ApplicationButton && ribbon_->IsApplicationMenuShown());
}

void TdxRibbonFadingHelper::FadingInvalidate() {
  if (!ribbon_->IsDestroying()) ribbon_->ViewInfo().InvalidateButton(part_);
}

void TdxRibbonFadingHelper::GetFadingImages(FadingImages& images) {
  const TRect bounds = ribbon_->ViewInfo().GetButtonBounds(part_);
  if (bounds.IsEmpty()) return;
  const auto draw = [&](RibbonButtonState state) {
    auto image = MakeOwned<TcxBitmap32>(bounds.Width(), bounds.Height());
    image->Clear();
    ribbon_->Painter().DrawButtonFace(image->CxCanvas(), {0, 0, bounds.Width(), bounds.Height()},
                                      part_, state);
    return image;
  };
  images.normal = draw(rbsNormal);
  images.hot = draw(rbsHot);
}
