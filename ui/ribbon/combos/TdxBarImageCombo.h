#pragma once

#include "TdxBarComboControl.h"

class TChangeLink;
class TCustomImageList;

// Chooses from entries with pictures.
class TdxBarImageCombo : public TdxBarCustomCombo {
  PUBLISHED_CLASS(TdxBarImageCombo, TdxBarCustomCombo)
 public:
  void Create(TComponent* owner) override;
  void DefineProperties(TFiler* filer) override;
  void Notification(TComponent* component, TOperation operation) override;

  TCustomImageList* Images() const { return images_; }
  void SetImages(TCustomImageList* value);
  bool ShowText() const { return showText_; }
  void SetShowText(bool value);
  // The picture of an entry; -1 for none.
  int ImageIndexes(int entry) const;
  void SetImageIndexes(int entry, int value);

  TBitmap* GetDefaultGlyph() override;
  void ShowDialog() override;
  void DrawItem(TcxCanvas* canvas, int index, const TRect& rect, TOwnerDrawState state) override;
  int MeasureItemHeight(int index) override;
  int MeasureItemWidth(int index) override;

 protected:
  void Destroy() override;
  void FreeParts() override;
  virtual void ImagesChanged() { UpdateLinks(); }

 private:
  void ImageListChanged(TObject* sender);

  TCustomImageList* images_ = nullptr;
  TChangeLink* changeLink_ = nullptr;
  bool showText_ = true;
};

class TdxBarImageComboControl : public TdxBarComboControl {
  CLASS(TdxBarImageComboControl, TdxBarComboControl)
 public:
  int GetHeight() override;
};
