#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "TObject.h"

enum class SeekFrom : std::uint8_t { Beginning, Current, End };

// Bytes that are read and written in order. Read and Write answer how many they moved; the exact
// forms raise EReadError and EWriteError instead of moving fewer.
class TStream : public TObject {
  CLASS(TStream, TObject)
 public:
  virtual std::int64_t Read(void* buffer, std::int64_t count);
  virtual std::int64_t Write(const void* buffer, std::int64_t count);
  virtual std::int64_t Seek(std::int64_t offset, SeekFrom origin);
  virtual std::int64_t Size();
  virtual void SetSize(std::int64_t size);

  std::int64_t Position() { return Seek(0, SeekFrom::Current); }
  void SetPosition(std::int64_t position) { Seek(position, SeekFrom::Beginning); }
  // What a length read from the stream may be at most.
  std::int64_t BytesLeft() { return Size() - Position(); }

  void ReadBuffer(void* buffer, std::int64_t count);
  void WriteBuffer(const void* buffer, std::int64_t count);
  // Numbers and plain records, little-endian as in memory.
  template <class T>
  T ReadValue() {
    static_assert(std::is_trivially_copyable_v<T>);
    T value;
    ReadBuffer(&value, sizeof value);
    return value;
  }
  template <class T>
  void WriteValue(const T& value) {
    static_assert(std::is_trivially_copyable_v<T>);
    WriteBuffer(&value, sizeof value);
  }
  std::string ReadBytes(std::int64_t count);

  // Count 0 copies the whole source from its start.
  std::int64_t CopyFrom(TStream* source, std::int64_t count);
};

// A stream over memory that grows when it is written.
class TMemoryStream : public TStream {
  CLASS(TMemoryStream, TStream)
 public:
  std::int64_t Read(void* buffer, std::int64_t count) override;
  std::int64_t Write(const void* buffer, std::int64_t count) override;
  std::int64_t Seek(std::int64_t offset, SeekFrom origin) override;
  std::int64_t Size() override { return static_cast<std::int64_t>(data_.size()); }
  void SetSize(std::int64_t size) override;

  char* Memory() { return data_.data(); }
  const std::string& Bytes() const { return data_; }
  void Clear() { SetSize(0); }
  void LoadFromStream(TStream* source);
  void SaveToStream(TStream* target);

 protected:
  void Destroy() override { data_ = {}; }
  std::string data_;
  std::int64_t position_ = 0;
};

// A text as a stream.
class TStringStream : public TMemoryStream {
  CLASS(TStringStream, TMemoryStream)
 public:
  void Create() override {}
  virtual void Create(std::string_view text) { data_ = text; }
  const std::string& DataString() const { return data_; }
};
