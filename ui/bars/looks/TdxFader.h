#pragma once

#include <vector>

#include "IdxFadingObject.h"
#include "TObject.h"

class TcxTimer;
class TdxFadingElement;

// Changes elements softly between their normal and their hot look, all by one timer, which runs
// only while something fades.
class TdxFader : public TObject {
  CLASS(TdxFader, TObject)
 public:
  void Create() override;

  // Objects that cannot fade are left alone. A fade that runs turns round from where it is.
  void FadeIn(TObject* object) { Fade(object, true); }
  void FadeOut(TObject* object) { Fade(object, false); }
  // For one that ends: nothing of it is called any more but ClearFadingElementData.
  void RemoveObject(TObject* object);
  void Clear();
  bool IsFading() const { return !elements_.empty(); }
  bool CanFadeNow() const;

 protected:
  void Destroy() override;

 private:
  void Fade(TObject* object, bool in);
  void Remove(TdxFadingElement* element, bool repaint);
  void Tick(TObject* sender);

  std::vector<TdxFadingElement*> elements_;  // the oldest first
  TcxTimer* timer_ = nullptr;
};

// Nil when the unit has stopped.
TdxFader* GlobalFader();
void StartFading();
void StopFading();
