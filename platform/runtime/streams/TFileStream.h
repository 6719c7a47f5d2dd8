#pragma once

#include "Files.h"
#include "TStream.h"

enum TFileMode : std::uint8_t {
  fmOpenRead,
  fmCreate,  // a new or emptied file; WriteFile keeps the old one until the new one is whole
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

  // Raises if something could not be written.
  void Close();

 protected:
  void Destroy() override { file_ = {}; }

 private:
  FileHandle file_;
};
