#pragma once

#include <optional>

#include "Files.h"
#include "TStream.h"

enum TFileMode : std::uint8_t {
  fmOpenRead,
  fmCreate,  // a new file; the old one stays until Close
};

// A file as a stream. Errors of the file raise EInOutError.
class TFileStream : public TStream {
  CLASS(TFileStream, TStream)
 public:
  using TStream::Create;
  virtual void Create(const TFileName& name, TFileMode mode);

  std::int64_t Read(void* buffer, std::int64_t count) override;
  std::int64_t Write(const void* buffer, std::int64_t count) override;
  std::int64_t Seek(std::int64_t offset, SeekFrom origin) override;
  void SetSize(std::int64_t size) override;

  // Puts a created file in its place. One that is freed without it was never there, so a failure
  // half-way costs nobody the old file.
  void Close();

 protected:
  void Destroy() override;

 private:
  FileHandle& File();
  FileHandle file_;
  std::optional<FileWriter> writer_;
};
