#pragma once

#include "BitmapPixels.h"
#include "Blits.h"
#include "TcxCanvas.h"

// A bitmap with a TcxCanvas. Changes between BeginUpdate and EndUpdate are reported once.
class TcxBitmap : public TBitmap {
  CLASS(TcxBitmap, TBitmap)
 public:
  void Create() override { Create(0, 0); }
  virtual void Create(int width, int height) { Create(width, height, pf24bit); }
  void Create(int width, int height, TPixelFormat format);

  TcxCanvas* CxCanvas() const { return cxCanvas_; }
  // Stored forms then hold the pixels packed.
  bool CompressData() const { return compressData_; }
  void SetCompressData(bool value) { compressData_ = value; }

  void BeginUpdate() { ++updateCount_; }
  // `force` reports also when nothing has changed.
  void EndUpdate(bool force = false);
  bool IsUpdateLocked() const { return updateCount_ > 0; }

  virtual void Resize(int width, int height);
  TRect FullRect() { return {0, 0, Width(), Height()}; }
  void CopyBitmap(TBitmap* bitmap, std::uint32_t operation = SRCCOPY) {
    CopyBitmapRect(bitmap, FullRect(), operation, {});
  }
  void CopyBitmapRect(TBitmap* bitmap, const TRect& to, std::uint32_t operation, TPoint from);
  void Rotate(TcxRotation rotation, bool mirror = false) { RotateBitmap(this, rotation, mirror); }

 protected:
  void Destroy() override;
  void Changed(TObject* sender) override;
  // Before each report.
  virtual void ValidateAfterChange() {}
  void ReadData(TStream* stream) override;
  void WriteData(TStream* stream) override;

 private:
  TcxCanvas* cxCanvas_ = nullptr;
  int updateCount_ = 0;
  bool isModified_ = false;
  bool compressData_ = false;
};
