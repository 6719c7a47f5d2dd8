#pragma once

#include "CopyPublished.h"
#include "TdxStatusBarPanelStyle.h"

class TBitmap;

NAMED_ENUM(TdxStatusBarStateIndicatorType, sitOff, sitYellow, sitBlue, sitGreen, sitRed, sitTeal,
           sitPurple)

// A small lamp.
class TdxStatusBarStateIndicatorItem : public TCollectionItem {
  SETTINGS_CLASS(TdxStatusBarStateIndicatorItem, TCollectionItem)
 public:
  void Create(TCollection* collection) override;

  TdxStatusBarStateIndicatorType IndicatorType() const { return type_; }
  void SetIndicatorType(TdxStatusBarStateIndicatorType value);
  bool Visible() const { return visible_; }
  void SetVisible(bool value);
  TBitmap* Bitmap() const { return bitmap_; }

 protected:
  void FreeParts() override;

 private:
  void LoadBitmap();
  TBitmap* bitmap_ = nullptr;
  TdxStatusBarStateIndicatorType type_ = sitOff;
  bool visible_ = true;
};

class TdxStatusBarStateIndicators : public TOwnedCollection {
  CLASS(TdxStatusBarStateIndicators, TOwnedCollection)
 public:
  TdxStatusBarStateIndicatorItem* Indicator(int index) const {
    return static_cast<TdxStatusBarStateIndicatorItem*>(Item(index));
  }
  TdxStatusBarStateIndicatorItem* Add() {
    return static_cast<TdxStatusBarStateIndicatorItem*>(Inherited::Add());
  }
  TNotifyEvent OnChange;

 protected:
  void Update(TCollectionItem* item) override { OnChange(this); }
};

// A row of lamps.
class TdxStatusBarStateIndicatorPanelStyle : public TdxStatusBarPanelStyle {
  PUBLISHED_CLASS(TdxStatusBarStateIndicatorPanelStyle, TdxStatusBarPanelStyle)
 public:
  void Create(TdxStatusBarPanel* panel) override;
  TdxStatusBarStateIndicators* Indicators() const { return indicators_; }
  void SetIndicators(TdxStatusBarStateIndicators* value) { indicators_->Assign(value); }
  int Spacing() const { return spacing_; }
  void SetSpacing(int value) { Put(spacing_, value); }

  bool IsSizable() override { return false; }
  int GetContentMinWidth() override;
  void DrawContent(TcxCanvas* canvas, TRect rect, ClassRef<TdxStatusBarPainter> painter) override;

 protected:
  void Destroy() override;
  void AssignFrom(TdxStatusBarPanelStyle* source) override;
  void RestoreDefaults() override;

 private:
  template <class F>
  void ForEachShown(F call) const;
  void IndicatorsChanged(TObject* sender) { StyleChanged(); }

  TdxStatusBarStateIndicators* indicators_ = nullptr;
  int spacing_ = 4;
};
