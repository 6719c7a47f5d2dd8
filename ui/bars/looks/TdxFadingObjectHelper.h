#pragma once

#include "TdxFader.h"

// For what can fade but is no object of its own, like a button that its window draws.
class TdxFadingObjectHelper : public TObject, public virtual IdxFadingObject {
  CLASS(TdxFadingObjectHelper, TObject)
 public:
  void Create() override {}

  bool CanFade() override { return false; }
  void FadingInvalidate() override {}
  void SetFadingElementData(IdxFadingElementData* data) override { data_ = data; }
  void ClearFadingElementData() override { data_ = nullptr; }
  void GetFadingImages(FadingImages& images) override {}

  void FadeTo(bool hot) {
    if (TdxFader* fader = GlobalFader()) hot ? fader->FadeIn(this) : fader->FadeOut(this);
  }
  void Stop() {
    if (data_ && GlobalFader()) GlobalFader()->RemoveObject(this);
  }
  bool IsFading() const { return data_; }
  void DrawFrame(HDC dc, const TRect& rect) const { data_->DrawFadingFrame(dc, rect); }

 protected:
  void Destroy() override {
    Stop();
  }

 private:
  IdxFadingElementData* data_ = nullptr;
};
