#pragma once

#include <memory>

#include "GdiObjects.h"
#include "TColor.h"
#include "TGraphic.h"

struct PixelImage;

enum TPixelFormat : std::uint8_t {
  pfDevice,  // 32 bits
  pf1bit,
  pf4bit,
  pf8bit,
  pf15bit,
  pf16bit,
  pf24bit,
  pf32bit,  // with alpha
  pfCustom
};

// A picture of pixels to draw on. Assigned ones share their pixels until one of them changes.
class TBitmap : public TGraphic {
  CLASS(TBitmap, TGraphic)
 public:
  void Create() override;
  void Assign(TPersistent* source) override;  // nil empties

  int GetWidth() override;
  int GetHeight() override;
  // The pixels that the old and the new size share stay, the others are 0.
  void SetWidth(int value) override { SetSize(value, Height()); }
  void SetHeight(int value) override { SetSize(Width(), value); }
  void SetSize(int width, int height);
  TPixelFormat PixelFormat() const;
  void SetPixelFormat(TPixelFormat value);

  // On a context of its own, which lives as long as the bitmap.
  TCanvas* Canvas();
  // No other bitmap shares it. A handle that is set belongs to the bitmap.
  HBITMAP Handle();
  void SetHandle(HBITMAP value);
  // The pixels of a row, from the top. With alpha, colours are scaled by it: half transparent red is
  // 0x80800000.
  std::uint32_t* ScanLine(int row);
  // Gives back what only drawing needs, until the next use.
  void Dormant();

  // What is left out when the bitmap is drawn transparent: the colour of the bottom left pixel,
  // unless one is set; clDefault takes it back.
  TColor TransparentColor();
  void SetTransparentColor(TColor value);

  // Of the file; 0: not told.
  int DotsPerInch() const;
  void SetDotsPerInch(int value);

  void Draw(TCanvas* canvas, const TRect& rect) override;
  void LoadFromStream(TStream* stream) override;
  void SaveToStream(TStream* stream) override;
  // Raises EResNotFound when there is none.
  void LoadFromResourceName(std::string_view name);
  // Any kind of picture file.
  void LoadFromClipboardFormat(const std::string& mimeType, const std::string& bytes) override;
  void SaveToClipboardFormat(std::string& mimeType, std::string& bytes) override;

  void SetImage(const PixelImage& image);
  PixelImage Image() const;

 protected:
  void Destroy() override;
  void ReadData(TStream* stream) override;
  void WriteData(TStream* stream) override;

 private:
  friend class TBitmapCanvas;
  struct Pixels;

  HDC MakeDC();
  void Replace(std::shared_ptr<Pixels> pixels);
  void Unshare();
  void DrawTransparent(HDC dc, const TRect& rect);

  std::shared_ptr<Pixels> pixels_;
  TCanvas* canvas_ = nullptr;
  HDC dc_;  // while there is one, nobody shares the pixels
  TColor transparentColor_ = clDefault;
};
