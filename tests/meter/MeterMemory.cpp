#include "MeterMemory.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>

#include "Exception.h"

namespace {

[[noreturn]] void Fail(const std::string& file, const char* reason, int code) {
  throw EInOutError(file + ": " + reason, code);
}

}  // namespace

MeterMemory::MeterMemory(const std::string& file) : bytes_(SampleMemory()) {
  if (file.empty()) return;
  file_ = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
  if (file_ < 0) Fail(file, std::strerror(errno), errno);
  const off_t size = lseek(file_, 0, SEEK_END);
  if (size == 0) {
    Save(0, kSize);
    return;
  }
  if (size != kSize || pread(file_, bytes_.data(), kSize, 0) != kSize) {
    close(file_);
    Fail(file, "not a memory file of the emulated meter", EINVAL);
  }
}

MeterMemory::~MeterMemory() {
  if (file_ >= 0) close(file_);
}

std::vector<std::uint8_t> MeterMemory::Read(std::uint32_t address) const {
  std::vector<std::uint8_t> block(kBlock, 0xFF);
  if (address <= kSize - kBlock) std::copy_n(bytes_.begin() + address, kBlock, block.begin());
  return block;
}

void MeterMemory::Write(std::uint32_t address, std::span<const std::uint8_t> block) {
  if (address > kSize - kBlock) return;
  std::ranges::copy(block, bytes_.begin() + address);
  Save(address, block.size());
}

void MeterMemory::Save(std::size_t offset, std::size_t size) {
  if (file_ < 0) return;
  const ssize_t written = pwrite(file_, bytes_.data() + offset, size, static_cast<off_t>(offset));
  if (written != static_cast<ssize_t>(size)) Fail("memory file", std::strerror(errno), errno);
}
