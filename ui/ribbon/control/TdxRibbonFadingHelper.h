#pragma once

#include "IdxFadingObject.h"
#include "RibbonTypes.h"

class TdxCustomRibbon;

// Lets a button of the ribbon change softly between its normal and its hot look.
class TdxRibbonFadingHelper : public TObject, public virtual IdxFadingObject {
  CLASS(TdxRibbonFadingHelper, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxCustomRibbon* ribbon, RibbonPart part);

  bool CanFade() override;
  void FadingInvalidate() override;
  void SetFadingElementData(IdxFadingElementData* data) override { data_ = data; }
  void ClearFadingElementData() override { data_ = nullptr; }
  void GetFadingImages(FadingImages& images) override;
  // While it fades.
  IdxFadingElementData* Data() const { return data_; }

 protected:
  void Destroy() override;

 private:
  TdxCustomRibbon* ribbon_ = nullptr;
  IdxFadingElementData* data_ = nullptr;
  RibbonPart part_ = RibbonPart::None;
};
