#include "TFileStream.h"

#include <unistd.h>

void TFileStream::Create(const TFileName& name, TFileMode mode) {
  file_ = mode == fmCreate ? FileHandle::Create(name) : FileHandle::OpenForReading(name);
}

std::int64_t TFileStream::Read(void* buffer, std::int64_t count) {
  return file_.Read(buffer, count);
}

std::int64_t TFileStream::Write(const void* buffer, std::int64_t count) {
  file_.Write(buffer, count);
  return count;
}

std::int64_t TFileStream::Seek(std::int64_t offset, SeekFrom origin) {
  constexpr int origins[] = {SEEK_SET, SEEK_CUR, SEEK_END};
  return file_.Seek(offset, origins[static_cast<int>(origin)]);
}

void TFileStream::SetSize(std::int64_t size) {
  file_.SetSize(size);
}

void TFileStream::Close() {
  file_.Flush();
  Destroy();
}
