#include "TcxBitmap.h"

#include <algorithm>
#include <cstring>

#include "Blending.h"
#include "InOneUpdate.h"
#include "PackedBlocks.h"
#include "TStream.h"

namespace {

// Before packed pixels; `length` bytes follow it.
struct PackedHeader {
  std::uint32_t length;
  char signature[4];
  std::uint16_t version;
};
constexpr std::int64_t kHeaderSize = 10;
constexpr char kSignature[4] = {'X', 'D', 'B', 'M'};
constexpr std::uint16_t kVersion = 2;

PackedHeader ReadHeader(TStream* stream) {
  PackedHeader header;
  stream->ReadBuffer(&header.length, sizeof header.length);
  stream->ReadBuffer(header.signature, sizeof header.signature);
  stream->ReadBuffer(&header.version, sizeof header.version);
  return header;
}

// Version 2 tells the size of its blocks, and has bytes that fill none before them.
std::string Unpack(std::string_view bytes, std::uint16_t version) {
  if (version == 1) return UnpackBlocks(bytes, 1);
  if (version != kVersion || bytes.size() < 2 || bytes[0] == 0)
    throw EInvalidGraphic("Bitmap image is not valid");
  const auto blockSize = static_cast<unsigned char>(bytes[0]);
  const auto rest = static_cast<unsigned char>(bytes[1]);
  bytes.remove_prefix(2);
  std::string data(bytes.substr(0, rest));
  bytes.remove_prefix(data.size());
  return data + UnpackBlocks(bytes, blockSize);
}

}  // namespace

void TcxBitmap::Create(int width, int height, TPixelFormat format) {
  Inherited::Create();
  cxCanvas_ = New<TcxCanvas>(Canvas());
  InOneUpdate(
      this,
      [&] {
        SetPixelFormat(format);
        Resize(width, height);
      },
      true);
}

void TcxBitmap::Destroy() {
  Free(cxCanvas_);
}

void TcxBitmap::EndUpdate(bool force) {
  if (updateCount_ == 0 || --updateCount_ > 0) return;
  if (force || isModified_) Changed(this);
}

void TcxBitmap::Changed(TObject* sender) {
  if (IsUpdateLocked()) {
    isModified_ = true;
    return;
  }
  isModified_ = false;
  ValidateAfterChange();
  Inherited::Changed(sender);
}

void TcxBitmap::Resize(int width, int height) {
  SetSize(std::max(width, 0), std::max(height, 0));
}

void TcxBitmap::CopyBitmapRect(TBitmap* bitmap, const TRect& to, std::uint32_t operation,
                               TPoint from) {
  BlitRect(Canvas()->Handle(), bitmap->Canvas()->Handle(), to, from, operation);
}

void TcxBitmap::ReadData(TStream* stream) {
  const std::int64_t start = stream->Position();
  if (stream->BytesLeft() >= kHeaderSize) {
    const PackedHeader header = ReadHeader(stream);
    if (std::memcmp(header.signature, kSignature, sizeof kSignature) == 0) {
      const std::string packed =
          stream->ReadBytes(std::min<std::int64_t>(header.length, stream->BytesLeft()));
      return Inherited::ReadData(MakeOwned<TStringStream>(Unpack(packed, header.version)).get());
    }
    stream->SetPosition(start);
  }
  Inherited::ReadData(stream);
}

void TcxBitmap::WriteData(TStream* stream) {
  if (!compressData_) return Inherited::WriteData(stream);
  const auto plain = MakeOwned<TMemoryStream>();
  Inherited::WriteData(plain.get());
  const std::string_view data = plain->Bytes();
  const std::size_t blockSize = std::max(BitmapBitsPerPixel(this) / 8, 1);
  const std::size_t rest = data.size() % blockSize;

  std::string body{static_cast<char>(blockSize), static_cast<char>(rest)};
  body += data.substr(0, rest);
  body += PackBlocks(data.substr(rest), blockSize);
  stream->WriteValue(static_cast<std::uint32_t>(body.size()));
  stream->WriteBuffer(kSignature, sizeof kSignature);
  stream->WriteValue(kVersion);
  stream->WriteBuffer(body.data(), std::ssize(body));
}
