#pragma once

#include <vector>

#include "EnumNames.h"
#include "Event.h"
#include "ImageLists.h"
#include "TColor.h"
#include "TComponent.h"

class TBitmap;
class TCanvas;
class TChangeLink;

NAMED_ENUM(TDrawingStyle, dsFocus, dsSelected, dsNormal, dsTransparent)
NAMED_ENUM(TImageType, itImage, itMask)

// Pictures of one size that controls show by their index.
class TCustomImageList : public TComponent {
  CLASS(TCustomImageList, TComponent)
 public:
  void Create(TComponent* owner) override;
  virtual void CreateSize(int width, int height);
  void Assign(TPersistent* source) override;  // nil empties
  void DefineProperties(TFiler* filer) override;

  // A new size empties the list.
  int Width() const { return width_; }
  void SetWidth(int value) { SetSize(value, height_); }
  int Height() const { return height_; }
  void SetHeight(int value) { SetSize(width_, value); }
  int Count() const { return ImageList_GetImageCount(handle_); }
  int AllocBy() const { return allocBy_; }
  void SetAllocBy(int value) { allocBy_ = value; }

  // Made when it is first asked for. The list frees it, also one that is set, unless ShareImages.
  HIMAGELIST Handle();
  void SetHandle(HIMAGELIST value);
  bool HandleAllocated() const { return static_cast<bool>(handle_); }
  bool ShareImages() const { return shareImages_; }
  void SetShareImages(bool value) { shareImages_ = value; }

  // Behind the images when they are drawn; clNone: what is there.
  TColor BkColor() const { return bkColor_; }
  void SetBkColor(TColor value);
  TColor BlendColor() const { return blendColor_; }
  void SetBlendColor(TColor value);
  TDrawingStyle DrawingStyle() const { return drawingStyle_; }
  void SetDrawingStyle(TDrawingStyle value);
  TImageType ImageType() const { return imageType_; }
  void SetImageType(TImageType value);

  // They answer the index of the first new image, or -1. clNone masks nothing, clDefault the
  // bitmap's own transparent colour.
  int Add(TBitmap* image, TBitmap* mask);
  int AddMasked(TBitmap* image, TColor maskColor);
  void Replace(int index, TBitmap* image, TBitmap* mask);
  void Delete(int index);  // -1: all
  void Clear() { Delete(-1); }
  // False for a missing index. Either may be nil.
  bool GetImages(int index, TBitmap* image, TBitmap* mask);

  void Draw(TCanvas* canvas, int x, int y, int index, bool enabled = true) {
    Draw(canvas, x, y, index, drawingStyle_, enabled);
  }
  void Draw(TCanvas* canvas, int x, int y, int index, TDrawingStyle style, bool enabled);

  void RegisterChanges(TChangeLink* link);
  void UnRegisterChanges(TChangeLink* link);
  TNotifyEvent OnChange;

 protected:
  void Destroy() override;
  virtual void Initialize() {}
  virtual void DoDraw(int index, TCanvas* canvas, int x, int y, TDrawingStyle style, bool enabled);
  // Tells all links, then OnChange.
  virtual void Change();

 private:
  void SetSize(int width, int height);
  void ReleaseHandle();
  template <class T>
  void SetLook(T& field, T value);

  HIMAGELIST handle_;
  std::vector<TChangeLink*> links_;
  int width_ = 16;
  int height_ = 16;
  int allocBy_ = 4;
  TColor bkColor_ = clNone;
  TColor blendColor_ = clNone;
  TDrawingStyle drawingStyle_ = dsNormal;
  TImageType imageType_ = itImage;
  bool shareImages_ = false;
};

// One whose pictures can be dragged.
class TDragImageList : public TCustomImageList {
  CLASS(TDragImageList, TCustomImageList)
};

class TImageList : public TDragImageList {
  PUBLISHED_CLASS(TImageList, TDragImageList)
};
