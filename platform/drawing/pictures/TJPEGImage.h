#pragma once

#include <string>

#include "TBitmapGraphic.h"

// A photograph. It keeps the bytes of its file until its picture changes.
class TJPEGImage : public TBitmapGraphic {
  CLASS(TJPEGImage, TBitmapGraphic)
 public:
  int CompressionQuality() const { return quality_; }
  void SetCompressionQuality(int value) { quality_ = value; }
  void Assign(TPersistent* source) override;
  // Makes the file's bytes; saving does it when there are none.
  void Compress();

  void LoadFromStream(TStream* stream) override;
  void SaveToStream(TStream* stream) override;

 protected:
  void Changed(TObject* sender) override;

 private:
  std::string file_;
  int quality_ = 90;
};
