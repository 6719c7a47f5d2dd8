#pragma once

#include "TImageList.h"
#include "TcxImageInfo.h"

// An image list whose pictures can be moved about, drawn at any size, and stored in forms one by
// one with all their colours and transparency.
class TcxImageList : public TDragImageList {
  PUBLISHED_CLASS(TcxImageList, TDragImageList)
 public:
  void DefineProperties(TFiler* filer) override;

  // Changes in between are reported once at the end, or not at all.
  void BeginUpdate() { ++updateCount_; }
  void EndUpdate(bool notify = true);

  // The images in between make room.
  void MoveImage(int from, int to);
  // All images of the bitmap, before the one at the index; outside of the list nothing happens.
  void InsertImages(int index, TBitmap* image, TBitmap* mask);
  void ReplaceImages(int index, TBitmap* image, TBitmap* mask);
  // Those from `first` to `last` of another list.
  void AppendImages(TCustomImageList* source, int first, int last);

  // In the middle of the rectangle, or as large as it.
  void DrawImage(int index, TCanvas* canvas, const TRect& rect, bool stretch = false,
                 bool smooth = false, bool enabled = true);

  // Stored pictures are packed.
  bool CompressData() const { return compressData_; }
  void SetCompressData(bool value) { compressData_ = value; }

 protected:
  void DoDraw(int index, TCanvas* canvas, int x, int y, TDrawingStyle style, bool enabled) override;
  void Change() override;

 private:
  Owned<TcxImageInfoCollection> MakeImageInfo();
  void TakeImageInfo(const TcxImageInfoCollection& info);

  int updateCount_ = 0;
  bool compressData_ = false;
};

bool ImageListsHaveSameContent(TCustomImageList* a, TCustomImageList* b);
