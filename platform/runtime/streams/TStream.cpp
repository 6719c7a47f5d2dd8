#include "TStream.h"

#include <algorithm>
#include <cstring>

std::int64_t TStream::Read(void*, std::int64_t) {
  return 0;
}
std::int64_t TStream::Write(const void*, std::int64_t) {
  return 0;
}
std::int64_t TStream::Seek(std::int64_t, SeekFrom) {
  return 0;
}
void TStream::SetSize(std::int64_t) {}

std::int64_t TStream::Size() {
  const std::int64_t position = Position();
  const std::int64_t size = Seek(0, SeekFrom::End);
  SetPosition(position);
  return size;
}

void TStream::ReadBuffer(void* buffer, std::int64_t count) {
  if (count != 0 && Read(buffer, count) != count) throw EReadError("Stream read error");
}

void TStream::WriteBuffer(const void* buffer, std::int64_t count) {
  if (count != 0 && Write(buffer, count) != count) throw EWriteError("Stream write error");
}

std::string TStream::ReadBytes(std::int64_t count) {
  if (count < 0 || count > BytesLeft()) throw EReadError("Stream read error");
  std::string bytes(static_cast<std::size_t>(count), '\0');
  ReadBuffer(bytes.data(), count);
  return bytes;
}

std::int64_t TStream::CopyFrom(TStream* source, std::int64_t count) {
  if (!source) throw EReadError("Stream read error");
  if (count == 0) {
    source->SetPosition(0);
    count = source->Size();
  }
  char buffer[16384];
  for (std::int64_t left = count; left > 0;) {
    const std::int64_t part = std::min<std::int64_t>(left, sizeof buffer);
    source->ReadBuffer(buffer, part);
    WriteBuffer(buffer, part);
    left -= part;
  }
  return count;
}

std::int64_t TMemoryStream::Read(void* buffer, std::int64_t count) {
  const std::int64_t part =
      std::clamp<std::int64_t>(Size() - position_, 0, std::max<std::int64_t>(count, 0));
  std::memcpy(buffer, data_.data() + (part ? position_ : 0), static_cast<std::size_t>(part));
  position_ += part;
  return part;
}

std::int64_t TMemoryStream::Write(const void* buffer, std::int64_t count) {
  if (count <= 0) return 0;
  if (position_ + count > Size()) data_.resize(static_cast<std::size_t>(position_ + count));
  std::memcpy(data_.data() + position_, buffer, static_cast<std::size_t>(count));
  position_ += count;
  return count;
}

std::int64_t TMemoryStream::Seek(std::int64_t offset, SeekFrom origin) {
  const std::int64_t base = origin == SeekFrom::Beginning ? 0
                            : origin == SeekFrom::Current ? position_
                                                          : Size();
  return position_ = std::max<std::int64_t>(base + offset, 0);
}

void TMemoryStream::SetSize(std::int64_t size) {
  data_.resize(static_cast<std::size_t>(std::max<std::int64_t>(size, 0)));
  position_ = std::min(position_, Size());
}

void TMemoryStream::LoadFromStream(TStream* source) {
  source->SetPosition(0);
  data_ = source->ReadBytes(source->Size());
  position_ = 0;
}

void TMemoryStream::SaveToStream(TStream* target) {
  target->WriteBuffer(data_.data(), Size());
}
