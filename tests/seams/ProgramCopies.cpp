#include "ProgramCopies.h"

#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <stdexcept>

namespace {

// Seconds of work, not of waiting.
constexpr rlimit kLongest{20, 30};

std::string ReadAll(int file) {
  std::string text(static_cast<std::size_t>(lseek(file, 0, SEEK_END)), ' ');
  text.resize(
      static_cast<std::size_t>(std::max<ssize_t>(pread(file, text.data(), text.size(), 0), 0)));
  return text;
}

}  // namespace

ProgramCopies::ProgramCopies(int sideBySide, Report report)
    : sideBySide_(static_cast<std::size_t>(std::max(sideBySide, 1))), report_(std::move(report)) {}

ProgramCopies::~ProgramCopies() {
  while (!running_.empty()) WaitForOne();
}

bool ProgramCopies::Start(const std::string& name) {
  while (running_.size() >= sideBySide_) WaitForOne();
  std::fflush(nullptr);
  const int output = memfd_create("output", MFD_CLOEXEC);
  // There is one thread, so nothing has to be locked; with sanitizers that costs more than the
  // rest.
  const auto copy = static_cast<pid_t>(syscall(SYS_fork));
  if (copy < 0 || output < 0) throw std::runtime_error("The program cannot be copied");
  if (copy > 0) {
    running_[copy] = {name, output};
    return false;
  }
  running_.clear();
  dup2(output, STDOUT_FILENO);
  dup2(output, STDERR_FILENO);
  setrlimit(RLIMIT_CPU, &kLongest);
  return true;
}

void ProgramCopies::End(bool well) {
  std::fflush(nullptr);
  _exit(well ? 0 : 1);
}

void ProgramCopies::WaitForOne() {
  int status = 0;
  const auto found = running_.find(wait(&status));
  if (found == running_.end()) return;
  const Copy copy = found->second;
  running_.erase(found);
  std::string text = status == 0 ? "" : ReadAll(copy.output);
  close(copy.output);
  if (WIFSIGNALED(status) && WTERMSIG(status) == SIGXCPU) text += "It does not end.\n";
  if (status != 0) report_(copy.name, text);
}
