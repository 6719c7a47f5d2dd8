#include "TdxStream.h"

namespace {
constexpr std::string_view kAnsiMarker = "DXAFMT";
constexpr std::string_view kWideMarker = "DXUFMT";
}  // namespace

void WriteAnsiFormatMarker(TStream* stream) {
  WriteStringToStream(stream, kAnsiMarker);
}

bool ReadFormatMarker(TStream* stream) {
  const auto length = static_cast<std::int64_t>(kAnsiMarker.size());
  if (stream->BytesLeft() < length) return false;
  const std::string marker = stream->ReadBytes(length);
  if (marker != kAnsiMarker && marker != kWideMarker) stream->Seek(-length, SeekFrom::Current);
  return marker == kWideMarker;
}

void WriteStringToStream(TStream* stream, std::string_view text) {
  stream->WriteBuffer(text.data(), std::ssize(text));
}

void TdxStream::CreateOnStream(TStream* stream) {
  stream_ = stream;
  wideFormat_ = ReadFormatMarker(stream);
}
