#pragma once

#include "OnDemand.h"
#include "Rect.h"
#include "TCollection.h"
#include "TPicture.h"

// A change of a picture before it is drawn.
class TTeeFilter : public TCollectionItem {
  PUBLISHED_CLASS(TTeeFilter, TCollectionItem)
 public:
  bool Enabled() const { return enabled_; }
  void SetEnabled(bool value);
  void Assign(TPersistent* source) override;
  void Apply(TBitmap* bitmap) { Apply(bitmap, {0, 0, bitmap->Width(), bitmap->Height()}); }
  virtual void Apply(TBitmap* bitmap, const TRect& rect) {}

 private:
  bool enabled_ = true;
};

// Each pixel becomes the mean of the 3 × 3 around it, several times.
class TBlurFilter : public TTeeFilter {
  PUBLISHED_CLASS(TBlurFilter, TTeeFilter)
 public:
  int Steps() const { return steps_; }
  void SetSteps(int value);
  void Assign(TPersistent* source) override;
  using TTeeFilter::Apply;
  void Apply(TBitmap* bitmap, const TRect& rect) override { Blur(bitmap, rect, steps_); }

  static void Blur(TBitmap* bitmap, const TRect& rect, int steps);

 private:
  int steps_ = 1;
};

class TFilterItems : public TOwnedCollection {
  CLASS(TFilterItems, TOwnedCollection)
 public:
  void Create(TPersistent* owner, TNotifyEvent onChange);
  void ApplyTo(TBitmap* bitmap);

 protected:
  void Update(TCollectionItem* item) override { onChange_(this); }

 private:
  TNotifyEvent onChange_;
};

// A picture with filters. What is drawn is the filtered one; the picture itself stays.
class TTeePicture : public TPicture {
  PUBLISHED_CLASS(TTeePicture, TPicture)
 public:
  void Create() override { Create(TNotifyEvent()); }
  virtual void Create(TNotifyEvent onChange) { OnChange = onChange; }
  void Assign(TPersistent* source) override;

  TFilterItems* Filters();
  void SetFilters(TFilterItems* value);
  bool HasFilters() const { return filters_ && filters_.Existing()->Count() > 0; }
  bool HasGraphic() const { return Graphic() && !Graphic()->IsEmpty(); }
  // Nil when there is none.
  TGraphic* FilteredGraphic();

 protected:
  void Destroy() override;
  void Changed(TObject* sender) override;

 private:
  OnDemand<TFilterItems> filters_;
  Owned<TBitmap> filtered_;
};
