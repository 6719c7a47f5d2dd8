#pragma once

#include "TStream.h"

// Base of the library's own errors.
EXCEPTION(EdxException, Exception);

// Six bytes may stand before a stored block that holds texts and say whether they are wide. Ours
// are single-byte.
void WriteAnsiFormatMarker(TStream* stream);
// True after the marker of wide texts. Without a marker the position stays.
bool ReadFormatMarker(TStream* stream);

void WriteStringToStream(TStream* stream, std::string_view text);
inline std::string ReadStringFromStream(TMemoryStream* stream) {
  return stream->Bytes();
}

// Another stream, and what its marker said. It does not own that stream.
class TdxStream : public TStream {
  CLASS(TdxStream, TStream)
 public:
  void Create() override { throw EInvalidOperation("A TdxStream needs a stream"); }
  virtual void CreateOnStream(TStream* stream);
  bool WideFormat() const { return wideFormat_; }

  std::int64_t Read(void* buffer, std::int64_t count) override {
    return stream_->Read(buffer, count);
  }
  std::int64_t Write(const void* buffer, std::int64_t count) override {
    return stream_->Write(buffer, count);
  }
  std::int64_t Seek(std::int64_t offset, SeekFrom origin) override {
    return stream_->Seek(offset, origin);
  }
  std::int64_t Size() override { return stream_->Size(); }

 protected:
  bool OnlyHoldsData() const override { return true; }

 private:
  TStream* stream_ = nullptr;
  bool wideFormat_ = false;
};
