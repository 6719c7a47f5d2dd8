#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "Exception.h"
#include "TFileName.h"

// What EInOutError::ErrorCode tells apart. Every other code is the system's own error number.
inline constexpr int FileNotFound = 2;
inline constexpr int FileAccessDenied = 5;
inline constexpr int ReadBeyondEnd = 100;
inline constexpr int DiskFull = 101;

// An open file; closes itself. Everything raises EInOutError.
class FileHandle {
 public:
  FileHandle() = default;
  FileHandle(FileHandle&& other) noexcept : file_(std::exchange(other.file_, -1)) {}
  FileHandle& operator=(FileHandle&& other) noexcept {
    std::swap(file_, other.file_);
    return *this;
  }
  ~FileHandle();

  static FileHandle OpenForReading(const TFileName& name);
  static FileHandle Create(const TFileName& name);  // or empties it

  std::int64_t Read(void* buffer, std::int64_t count);  // what there is, at most `count`
  void Write(const void* buffer, std::int64_t count);
  std::int64_t Seek(std::int64_t offset, int origin);
  void SetSize(std::int64_t size);
  void Flush();  // onto the disk; raises what was not written

 private:
  friend class FileWriter;
  int file_ = -1;
};

// Reads exactly so many bytes from the front of a file on. A shorter file raises ReadBeyondEnd; the
// bytes that are there are stored by then.
class FileReader {
 public:
  explicit FileReader(const TFileName& name) : file_(FileHandle::OpenForReading(name)) {}
  void Read(void* buffer, std::int64_t count);

 private:
  FileHandle file_;
};

// Writes a file whole or not at all: beside the old one until Close, which brings it to the disk
// and puts it in the old one's place. Without Close the old one stays as it was. What a killed
// program has left beside it is taken for the next one.
class FileWriter {
 public:
  explicit FileWriter(const TFileName& name);
  ~FileWriter();
  FileWriter(const FileWriter&) = delete;
  FileWriter& operator=(const FileWriter&) = delete;

  void Write(const void* buffer, std::int64_t count) { file_.Write(buffer, count); }
  void Close();

 private:
  std::string target_;
  std::string temporary_;  // empty once it is in place
  FileHandle file_;
};

// While it stands, other programs that ask for it wait to change the files of this folder.
class [[nodiscard]] FolderLock {
 public:
  explicit FolderLock(const TFileName& folder);
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;

 private:
  int folder_;
};

std::string ReadFile(const TFileName& name);
void WriteFile(const TFileName& name, std::string_view bytes);
