#include "Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <fstream>

#include "Format.h"

namespace {

// Names the file where nobody else may know which one it was.
[[noreturn]] void FailWith(int error, const std::string& name = {}) {
  const std::string which =
      name.empty() ? name : ExtractFileName(TFileName::FromBytes(name)).Text() + ": ";
  switch (error) {
    case ENOENT:
    case ENOTDIR:
      throw EInOutError(which + "File not found", FileNotFound);
    case EACCES:
    case EPERM:
    case EROFS:
    case EISDIR:
    case ENXIO:  // a socket
    case ETXTBSY:
      throw EInOutError(which + "File access denied", FileAccessDenied);
    case ENOSPC:
    case EDQUOT:
      throw EInOutError(which + "Disk full", DiskFull);
    default:
      throw EInOutError(which + Format("I/O error %d", error), error);
  }
}

template <class Call>
auto Checked(Call call, const std::string& name = {}) {
  decltype(call()) result;
  do result = call();
  while (result < 0 && errno == EINTR);
  if (result < 0) FailWith(errno, name);
  return result;
}

int OpenForReading(const std::string& name) {
  // A pipe that nobody writes to would hold the program for ever.
  const int file =
      Checked([&] { return ::open(name.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK); }, name);
  struct stat info{};
  const bool known = ::fstat(file, &info) == 0;
  if (known && (S_ISREG(info.st_mode) || S_ISCHR(info.st_mode) || S_ISBLK(info.st_mode))) {
    ::fcntl(file, F_SETFL, O_RDONLY);
    return file;
  }
  ::close(file);
  FailWith(EACCES, name);
}

// Empties and locks a file, also one that a killed program has left. Negative when it is somebody
// else's: the lock lasts until its writer has put it in place.
int TryTake(const std::string& name) {
  const int flags = O_RDWR | O_CREAT | O_NOFOLLOW | O_NONBLOCK | O_CLOEXEC;
  const int file = ::open(name.c_str(), flags, 0600);
  if (file < 0) return file;
  struct stat info{};
  struct stat named{};
  const bool isOurs = ::flock(file, LOCK_EX | LOCK_NB) == 0 && ::fstat(file, &info) == 0 &&
                      ::lstat(name.c_str(), &named) == 0 && info.st_ino == named.st_ino &&
                      info.st_dev == named.st_dev && S_ISREG(info.st_mode) && info.st_nlink == 1 &&
                      info.st_uid == ::geteuid() && ::ftruncate(file, 0) == 0;
  if (isOurs) return file;
  ::close(file);
  return -1;
}

// umask() tells it only to who changes it, and another thread's new file would be everybody's then.
mode_t ModeOfNewFiles() {
  constexpr std::string_view kMask = "Umask:";
  std::ifstream facts("/proc/self/status");
  for (std::string line; std::getline(facts, line);)
    if (line.starts_with(kMask))
      return 0666 & ~static_cast<mode_t>(std::stoul(line.substr(kMask.size()), nullptr, 8));
  return 0600;
}

// A link stays a link: the file that it leads to is replaced, or made.
std::string WhereLinksLead(std::filesystem::path path) {
  constexpr int kMostLinks = 40;
  std::error_code error;
  for (int i = 0; i < kMostLinks; ++i) {
    const std::filesystem::path next = std::filesystem::read_symlink(path, error);
    if (error) return path;
    path = path.parent_path() / next;
  }
  return path;
}

}  // namespace

FileHandle::~FileHandle() {
  if (file_ >= 0) ::close(file_);
}

FileHandle FileHandle::OpenForReading(const TFileName& name) {
  FileHandle file;
  file.file_ = ::OpenForReading(name.Bytes());
  return file;
}

FileHandle FileHandle::Create(const TFileName& name) {
  constexpr int kFlags = O_RDWR | O_CREAT | O_TRUNC | O_CLOEXEC | O_NONBLOCK;
  FileHandle file;
  file.file_ = Checked([&] { return ::open(name.Bytes().c_str(), kFlags, 0666); }, name.Bytes());
  return file;
}

std::int64_t FileHandle::Read(void* buffer, std::int64_t count) {
  auto* bytes = static_cast<char*>(buffer);
  std::int64_t done = 0;
  while (done < count) {
    const auto part = Checked(
        [&] { return ::read(file_, bytes + done, static_cast<std::size_t>(count - done)); });
    if (part == 0) break;
    done += part;
  }
  return done;
}

void FileHandle::Write(const void* buffer, std::int64_t count) {
  const auto* bytes = static_cast<const char*>(buffer);
  for (std::int64_t done = 0; done < count;)
    done += Checked(
        [&] { return ::write(file_, bytes + done, static_cast<std::size_t>(count - done)); });
}

std::int64_t FileHandle::Seek(std::int64_t offset, int origin) {
  return Checked([&] { return ::lseek(file_, offset, origin); });
}

void FileHandle::SetSize(std::int64_t size) {
  Checked([&] { return ::ftruncate(file_, size); });
}

void FileHandle::Flush() {
  if (file_ < 0) return;
  // Some file systems know no fsync; that is no failure.
  if (::fsync(file_) != 0 && errno != EINVAL) FailWith(errno);
  // Others tell a failure only here. The file itself stays open, and so locked.
  if (::close(::dup(file_)) != 0 && errno != EINTR) FailWith(errno);
}

void FileReader::Read(void* buffer, std::int64_t count) {
  if (file_.Read(buffer, count) < count)
    throw EInOutError("Read beyond end of file", ReadBeyondEnd);
}

FileWriter::FileWriter(const TFileName& name) : target_(WhereLinksLead(name.Bytes())) {
  struct stat old{};
  const bool exists = ::stat(target_.c_str(), &old) == 0;
  if (exists && !S_ISREG(old.st_mode)) FailWith(EACCES, target_);
  // The folder would let a protected file be replaced.
  if (exists && ::access(target_.c_str(), W_OK) != 0) FailWith(errno, target_);
  const std::filesystem::path path = target_;
  const std::filesystem::path folder = path.parent_path();
  if (!folder.empty() && ::access(folder.c_str(), F_OK) != 0) FailWith(errno, folder);
  std::string temporary = folder / ("." + path.filename().native() + ".unfinished");
  file_.file_ = TryTake(temporary);
  if (file_.file_ < 0) {
    temporary = folder / ".unfinished.XXXXXX";  // shorter than any name
    file_.file_ = Checked([&] { return ::mkostemp(temporary.data(), O_CLOEXEC); }, target_);
  }
  temporary_ = temporary;
  // A colleague's file stays his, or at least their group's, as far as one may give it away.
  [[maybe_unused]] const bool isKept =
      exists && (::fchown(file_.file_, old.st_uid, old.st_gid) == 0 ||
                 ::fchown(file_.file_, static_cast<uid_t>(-1), old.st_gid) == 0);
  ::fchmod(file_.file_, exists ? old.st_mode & 07777 : ModeOfNewFiles());
}

FileWriter::~FileWriter() {
  if (!temporary_.empty()) ::unlink(temporary_.c_str());
}

void FileWriter::Close() {
  file_.Flush();  // it stays locked until it is in place
  Checked([&] { return ::rename(temporary_.c_str(), target_.c_str()); });
  temporary_.clear();
  file_ = {};
  // The new name itself lasts once the folder is on the disk.
  const std::string folder = std::filesystem::path(target_).parent_path().native();
  const int handle = ::open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY);
  if (handle < 0) return;
  ::fsync(handle);
  ::close(handle);
}

FolderLock::FolderLock(const TFileName& folder)
    : folder_(::open(folder.Bytes().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
  // Who has it for seconds has been stopped, and some file systems know no locks.
  for (int tries = 0; tries < 200 && ::flock(folder_, LOCK_EX | LOCK_NB) != 0; ++tries) {
    if (errno != EWOULDBLOCK && errno != EINTR) return;
    ::usleep(10'000);
  }
}

FolderLock::~FolderLock() {
  if (folder_ >= 0) ::close(folder_);
}

std::string ReadFile(const TFileName& name) {
  FileHandle file = FileHandle::OpenForReading(name);
  std::string bytes;
  char buffer[65536];
  while (const std::int64_t part = file.Read(buffer, sizeof buffer))
    bytes.append(buffer, static_cast<std::size_t>(part));
  return bytes;
}

void WriteFile(const TFileName& name, std::string_view bytes) {
  FileWriter file(name);
  file.Write(bytes.data(), static_cast<std::int64_t>(bytes.size()));
  file.Close();
}
