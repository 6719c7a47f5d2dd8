#include "TFileStream.h"

#include <unistd.h>

void TFileStream::Create(const TFileName& name, TFileMode mode) {
  if (mode == fmCreate)
    writer_.emplace(name);
  else
    file_ = FileHandle::OpenForReading(name);
}

FileHandle& TFileStream::File() {
  return writer_ ? writer_->File() : file_;
}

std::int64_t TFileStream::Read(void* buffer, std::int64_t count) {
  return File().Read(buffer, count);
}

std::int64_t TFileStream::Write(const void* buffer, std::int64_t count) {
  File().Write(buffer, count);
  return count;
}

std::int64_t TFileStream::Seek(std::int64_t offset, SeekFrom origin) {
  constexpr int origins[] = {SEEK_SET, SEEK_CUR, SEEK_END};
  return File().Seek(offset, origins[static_cast<int>(origin)]);
}

void TFileStream::SetSize(std::int64_t size) {
  File().SetSize(size);
}

void TFileStream::Close() {
  if (writer_) writer_->Close();
  Destroy();
}

void TFileStream::Destroy() {
  writer_.reset();
  file_ = {};
}
