#pragma once

#include <string>

#include "TBitmapGraphic.h"

// A photograph. It keeps the bytes of its file until its picture changes.
class TJPEGImage : public TBitmapGraphic {
  CLASS(TJPEGImage, TBitmapGraphic)
 public:
  void Assign(TPersistent* source) override;
  // Makes the file's bytes; saving does it when there are none.
  void Compress();

  void LoadFromStream(TStream* stream) override;
  void SaveToStream(TStream* stream) override;

 protected:
  void Destroy() override { file_ = {}; }
  void Changed(TObject* sender) override;

 private:
  std::string file_;
};
