#pragma once

#include "TdxGPImage.h"

// A picture with transparency, kept in PNG files. The class exists for files and stored forms only
// while GDI+ is there.
class TdxPNGImage : public TGraphic {
  CLASS(TdxPNGImage, TGraphic)
 public:
  void Assign(TPersistent* source) override;

  int GetWidth() override { return image_.ImageWidth(); }
  int GetHeight() override { return image_.ImageHeight(); }
  void SetWidth(int) override {}
  void SetHeight(int) override {}
  bool GetTransparent() override { return true; }

  void LoadFromStream(TStream* stream) override;
  void SaveToStream(TStream* stream) override;
  void LoadFromClipboardFormat(const std::string& mimeType, const std::string& bytes) override;

  void Draw(TCanvas* canvas, const TRect& rect) override;
  void DrawOnDC(HDC dc, const TRect& to, const TRect& from);

  const TdxGPImage& Image() const { return image_; }
  void SetImage(TdxGPImage value);
  Owned<TBitmap> ToBitmap() const { return image_.MakeBitmap(); }
  // Every pixel, alpha included.
  bool SameImageAs(const TdxPNGImage* other) const;

 protected:
  void Destroy() override;
  // A bitmap gets the alpha, too.
  void AssignTo(TPersistent* target) override;

 private:
  TdxGPImage image_;
};

void StartPNGImages();
void StopPNGImages();
