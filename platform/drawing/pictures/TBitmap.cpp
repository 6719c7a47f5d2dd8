#include "TBitmap.h"

#include <algorithm>
#include <cmath>

#include "BitmapDC.h"
#include "Bitmaps.h"
#include "Blits.h"
#include "Guards.h"
#include "PictureBytes.h"
#include "PictureFiles.h"
#include "Premultiply.h"
#include "Resources.h"
#include "TCanvas.h"
#include "TStream.h"

namespace {

constexpr int kDepths[] = {32, 1, 4, 8, 15, 16, 24, 32, 32};
constexpr double kInchesPerMeter = 1 / 0.0254;

TPixelFormat FormatOf(int depth) {
  const auto found = std::find(std::begin(kDepths) + 1, std::end(kDepths), depth);
  return found == std::end(kDepths) ? pf32bit
                                    : static_cast<TPixelFormat>(found - std::begin(kDepths));
}

// Rows from one buffer to another; each has its own length.
void CopyRows(const PixelBuffer& from, const PixelBuffer& to) {
  for (int y = 0; y < std::min(from.height, to.height); ++y)
    std::copy_n(from.pixels + std::ptrdiff_t{y} * from.stride, std::min(from.width, to.width),
                to.pixels + std::ptrdiff_t{y} * to.stride);
}

void Blend(HDC dc, const TRect& rect, HBITMAP bitmap) {
  const PixelBuffer buffer = GetBitmapPixels(bitmap);
  AlphaBlend(dc, rect, BitmapDC(bitmap), Bounds(0, 0, buffer.width, buffer.height), 255);
}
void Blend(HDC dc, const TRect& rect, const PixelImage& image) {
  const HBITMAP shape = CreateBitmap(image.width, image.height);
  std::ranges::copy(image.pixels, GetBitmapPixels(shape).pixels);
  Blend(dc, rect, shape);
  DeleteObject(shape);
}

void ScaleColors(PixelImage& image) {
  if (image.HasAlpha())
    std::transform(image.pixels.begin(), image.pixels.end(), image.pixels.begin(), Premultiply);
}

// Its own files hold colours as they are in memory.
PixelImage ReadBmp(const std::string& bytes) {
  PixelImage image = DecodeBmp(bytes);
  if (image.namesAlpha) ScaleColors(image);
  return image;
}

// Icons come as PNG files, too.
void LoadAsset(TBitmap* bitmap, const std::string& bytes) {
  if (bytes.starts_with("\x89PNG"))
    bitmap->LoadFromClipboardFormat({}, bytes);
  else
    bitmap->SetImage(ReadBmp(bytes));
}

}  // namespace

struct TBitmap::Pixels {
  Pixels(HBITMAP bitmap, TPixelFormat pixelFormat) : handle(bitmap), format(pixelFormat) {
    if (!handle) throw EOutOfResources("The bitmap is too large");
    if (format != pf32bit) SetAlpha(BitmapAlpha::None);
  }
  Pixels(int width, int height, TPixelFormat pixelFormat)
      : Pixels(CreateBitmap(width, height, kDepths[pixelFormat]), pixelFormat) {}
  ~Pixels() { DeleteObject(handle); }
  Pixels(const Pixels&) = delete;
  Pixels& operator=(const Pixels&) = delete;

  std::shared_ptr<Pixels> Copy() const {
    auto copy = std::make_shared<Pixels>(CopyBitmap(handle), format);
    copy->TakeSettings(*this);
    return copy;
  }
  void TakeSettings(const Pixels& other) {
    pixelsPerMeter = other.pixelsPerMeter;
    hasOpenRows = other.hasOpenRows;
    isWritten = other.isWritten;
    isPhoto = other.isPhoto;
    SetAlpha(other.alpha);
  }
  void SetAlpha(BitmapAlpha value) {
    alpha = value;
    SetBitmapAlpha(handle, value);
  }
  // A picture with transparency. Drawing leaves alpha 0 under its colours, and some alpha where a
  // logo was put on a photo.
  bool IsSeenThrough() const {
    if (alpha == BitmapAlpha::Picture) return true;
    if (format != pf32bit) return false;
    const auto hasAlpha = [](std::uint32_t pixel) { return pixel >> 24 != 0; };
    return std::ranges::any_of(All(), hasAlpha) && std::ranges::all_of(All(), IsPremultiplied);
  }
  void FindAlpha() {
    if (alpha == BitmapAlpha::Picture || !IsSeenThrough()) return;
    SetAlpha(BitmapAlpha::Picture);
    isPhoto = std::ranges::all_of(All(), [](std::uint32_t pixel) { return pixel >> 24 == 255; });
  }
  // Rows are often written without alpha: such a colour is seen all the same.
  bool LacksAlpha() const { return isWritten && !std::ranges::all_of(All(), IsPremultiplied); }
  void AddAlpha(PixelImage& image) const {
    if (!LacksAlpha()) return;
    const bool hasHoles = alpha == BitmapAlpha::Picture;
    for (std::uint32_t& pixel : image.pixels)
      if (isPhoto || !IsPremultiplied(pixel) || (!hasHoles && pixel >> 24 == 0))
        pixel |= 0xFF000000;
  }
  PixelBuffer Buffer() const { return GetBitmapPixels(handle); }
  std::span<std::uint32_t> All() const {
    const PixelBuffer buffer = Buffer();
    return {buffer.pixels, std::size_t(buffer.width) * std::size_t(buffer.height)};
  }

  HBITMAP handle;
  TPixelFormat format;
  BitmapAlpha alpha = BitmapAlpha::Any;
  int pixelsPerMeter = 0;
  bool isPhoto = false;      // a picture that had no holes
  bool isWritten = false;    // by rows: the alpha it has is meant
  bool hasOpenRows = false;  // the same, on a bitmap that no canvas had drawn on
};

// Reports what is drawn to its bitmap.
class TBitmapCanvas : public TCanvas {
  CLASS(TBitmapCanvas, TCanvas)
 public:
  using TCanvas::Create;
  virtual void Create(TBitmap* bitmap) {
    Inherited::Create();
    bitmap_ = bitmap;
  }

 protected:
  void CreateHandle() override { SetHandle(bitmap_->MakeDC()); }
  void Changed() override {
    Inherited::Changed();
    bitmap_->Changed(bitmap_);
  }

 private:
  TBitmap* bitmap_ = nullptr;
};

void TBitmap::Create() {
  Inherited::Create();
  pixels_ = std::make_shared<Pixels>(0, 0, pfDevice);
}

void TBitmap::Destroy() {
  Free(canvas_);
  if (dc_) DeleteDC(dc_);
  pixels_ = nullptr;
}

void TBitmap::Assign(TPersistent* source) {
  if (source == this) return;
  if (!source) {
    Replace(std::make_shared<Pixels>(0, 0, PixelFormat()));
    return Changed(this);
  }
  auto* bitmap = Cast<TBitmap>(source);
  if (!bitmap) return Inherited::Assign(source);
  Replace(bitmap->dc_ || dc_ ? bitmap->pixels_->Copy() : bitmap->pixels_);
  transparentColor_ = bitmap->transparentColor_;
  TakeTransparent(bitmap);
  Changed(this);
}

int TBitmap::GetWidth() {
  return pixels_->Buffer().width;
}

int TBitmap::GetHeight() {
  return pixels_->Buffer().height;
}

void TBitmap::SetSize(int width, int height) {
  if (width == Width() && height == Height()) return;
  auto resized = std::make_shared<Pixels>(width, height, PixelFormat());
  resized->TakeSettings(*pixels_);
  CopyRows(pixels_->Buffer(), resized->Buffer());
  Replace(std::move(resized));
  Changed(this);
}

TPixelFormat TBitmap::PixelFormat() const {
  return pixels_->format;
}

void TBitmap::SetPixelFormat(TPixelFormat value) {
  if (value == PixelFormat() || value >= pfCustom) return;
  PixelImage image = Image();
  const int depth = kDepths[value];
  // Transparency that is lost shows white.
  if (pixels_->alpha == BitmapAlpha::Picture) {
    pixels_->AddAlpha(image);
    for (std::uint32_t& pixel : image.pixels) pixel += (255 - (pixel >> 24)) * 0x010101;
  }
  if (depth <= 8) ReduceColors(image, depth);
  auto converted = std::make_shared<Pixels>(image.width, image.height, value);
  converted->pixelsPerMeter = pixels_->pixelsPerMeter;
  const std::uint32_t kept = depth == 32 ? 0xFFFFFFFF : 0x00FFFFFF;
  std::transform(image.pixels.begin(), image.pixels.end(), converted->Buffer().pixels,
                 [kept](std::uint32_t pixel) { return pixel & kept; });
  Replace(std::move(converted));
  Changed(this);
}

TCanvas* TBitmap::Canvas() {
  if (!canvas_) canvas_ = New<TBitmapCanvas>(this);
  return canvas_;
}

HDC TBitmap::MakeDC() {
  if (dc_) return dc_;
  Unshare();
  dc_ = CreateCompatibleDC(nullptr);
  SelectObject(dc_, pixels_->handle);
  return dc_;
}

// A context that exists goes on with the new pixels: somebody may hold it.
void TBitmap::Replace(std::shared_ptr<Pixels> pixels) {
  pixels_ = std::move(pixels);
  if (dc_) SelectObject(dc_, pixels_->handle);
}

void TBitmap::Unshare() {
  if (pixels_.use_count() > 1) Replace(pixels_->Copy());
}

HBITMAP TBitmap::Handle() {
  Unshare();
  return pixels_->handle;
}

void TBitmap::SetHandle(HBITMAP value) {
  if (value == pixels_->handle) return;
  const auto pixels = value ? std::make_shared<Pixels>(value, FormatOf(GetBitmapDepth(value)))
                            : std::make_shared<Pixels>(0, 0, PixelFormat());
  pixels->FindAlpha();
  Replace(pixels);
  Changed(this);
}

std::uint32_t* TBitmap::ScanLine(int row) {
  if (row < 0 || row >= Height()) throw EInvalidGraphic("Scan line index out of range");
  Unshare();
  pixels_->isWritten = true;
  // What a canvas has drawn before has none, and isn't seen through.
  if (!canvas_) pixels_->hasOpenRows = true;
  const PixelBuffer buffer = pixels_->Buffer();
  return buffer.pixels + std::ptrdiff_t{row} * buffer.stride;
}

void TBitmap::Dormant() {
  if (!dc_ || canvas_->LockCount() > 0) return;
  canvas_->SetHandle(nullptr);
  DeleteDC(std::exchange(dc_, nullptr));
}

TColor TBitmap::TransparentColor() {
  if (transparentColor_ != clDefault) return transparentColor_;
  const PixelBuffer buffer = pixels_->Buffer();
  if (IsEmpty()) return clNone;
  const std::uint32_t pixel = buffer.pixels[std::ptrdiff_t{buffer.height - 1} * buffer.stride];
  return static_cast<TColor>(RGB(pixel >> 16 & 255, pixel >> 8 & 255, pixel & 255));
}

void TBitmap::SetTransparentColor(TColor value) {
  if (value == transparentColor_) return;
  transparentColor_ = value;
  Changed(this);
}

int TBitmap::DotsPerInch() const {
  return static_cast<int>(std::lround(pixels_->pixelsPerMeter / kInchesPerMeter));
}

void TBitmap::SetDotsPerInch(int value) {
  if (value == DotsPerInch()) return;
  Unshare();
  pixels_->pixelsPerMeter = static_cast<int>(std::lround(value * kInchesPerMeter));
}

void TBitmap::Draw(TCanvas* canvas, const TRect& rect) {
  if (IsEmpty()) return;
  if (pixels_->hasOpenRows && !Transparent()) pixels_->FindAlpha();
  const HDC dc = canvas->Handle();
  const bool isCopy = canvas->CopyMode() == SRCCOPY;
  const StretchMode mode = SetStretchBltMode(dc, HALFTONE);
  const ScopeExit end([&] { SetStretchBltMode(dc, mode); });
  // Made smaller, it keeps its thin lines.
  if (!isCopy || (rect.Width() >= Width() && rect.Height() >= Height()))
    SetStretchBltMode(dc, mode);
  if (isCopy && pixels_->alpha == BitmapAlpha::Picture) {
    if (!pixels_->LacksAlpha()) return Blend(dc, rect, pixels_->handle);
    PixelImage image = Image();
    pixels_->AddAlpha(image);
    return Blend(dc, rect, image);
  }
  if (Transparent()) return DrawTransparent(dc, rect);
  // Black and white stay what they are, whatever the canvas's colours.
  const COLORREF text = SetTextColor(dc, 0), back = SetBkColor(dc, 0xFFFFFF);
  const auto copy = [&](HDC source) {
    StretchBlt(dc, rect.Left, rect.Top, rect.Width(), rect.Height(), source, 0, 0, Width(),
               Height(), canvas->CopyMode());
  };
  copy(dc_ ? dc_ : HDC(BitmapDC(pixels_->handle)));
  SetTextColor(dc, text);
  SetBkColor(dc, back);
}

void TBitmap::DrawTransparent(HDC dc, const TRect& rect) {
  const COLORREF color = ColorToRGB(TransparentColor());
  const std::uint32_t left = std::uint32_t{GetRValue(color)} << 16 |
                             std::uint32_t{GetGValue(color)} << 8 | GetBValue(color);
  PixelImage image = Image();
  for (std::uint32_t& pixel : image.pixels)
    pixel = (pixel & 0xFFFFFF) == left ? 0 : pixel | 0xFF000000;
  Blend(dc, rect, image);
}

void TBitmap::SetImage(const PixelImage& image) {
  auto pixels = std::make_shared<Pixels>(image.width, image.height, FormatOf(image.bitsPerPixel));
  pixels->pixelsPerMeter = image.pixelsPerMeter;
  std::copy(image.pixels.begin(), image.pixels.end(), pixels->Buffer().pixels);
  pixels->FindAlpha();
  Replace(std::move(pixels));
  Changed(this);
}

PixelImage TBitmap::Image() const {
  const PixelBuffer buffer = pixels_->Buffer();
  PixelImage image(buffer.width, buffer.height, kDepths[PixelFormat()]);
  image.pixelsPerMeter = pixels_->pixelsPerMeter;
  CopyRows(buffer, image.Buffer());
  // What was drawn into it may have left some alpha behind.
  if (PixelFormat() != pf32bit)
    for (std::uint32_t& pixel : image.pixels) pixel &= 0xFFFFFF;
  return image;
}

void TBitmap::LoadFromStream(TStream* stream) {
  const std::int64_t start = stream->Position();
  const std::string bytes = ReadRest(stream);
  SetImage(ReadBmp(bytes));
  // Other data may follow; the file tells its own length.
  const std::int64_t length = FieldAt<std::uint32_t>(bytes, 2);
  if (length > 14 && length < std::ssize(bytes)) stream->SetPosition(start + length);
}

void TBitmap::SaveToStream(TStream* stream) {
  const std::string bytes = EncodeBmp(Image());
  stream->WriteBuffer(bytes.data(), std::ssize(bytes));
}

void TBitmap::ReadData(TStream* stream) {
  if (stream->BytesLeft() == 0) return Assign(nullptr);
  LoadAsset(this, ReadRest(stream));
}

void TBitmap::WriteData(TStream* stream) {
  if (!IsEmpty()) SaveToStream(stream);
}

void TBitmap::LoadFromResourceName(std::string_view name) {
  LoadAsset(this, std::string(LoadResource(name)));
}

void TBitmap::LoadFromClipboardFormat(const std::string&, const std::string& bytes) {
  PixelImage image = DecodePicture(bytes);
  ScaleColors(image);
  SetImage(image);
}

void TBitmap::SaveToClipboardFormat(std::string& mimeType, std::string& bytes) {
  PixelImage image = Image();
  pixels_->AddAlpha(image);
  if (pixels_->isWritten ? image.HasAlpha() : pixels_->IsSeenThrough())
    std::transform(image.pixels.begin(), image.pixels.end(), image.pixels.begin(), Unpremultiply);
  else
    image.bitsPerPixel = 24;
  mimeType = "image/png";
  bytes = EncodePng(image);
}
