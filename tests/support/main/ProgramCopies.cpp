#include "ProgramCopies.h"

#include <sys/mman.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <cstdio>
#include <map>
#include <stdexcept>

namespace {

std::string ReadAll(int file) {
  std::string text(static_cast<std::size_t>(lseek(file, 0, SEEK_END)), ' ');
  text.resize(
      static_cast<std::size_t>(std::max<ssize_t>(pread(file, text.data(), text.size(), 0), 0)));
  return text;
}

// Answers the copy's number.
pid_t Start(int output, const std::function<void()>& work) {
  std::fflush(nullptr);
  // There is one thread, so nothing has to be locked; with sanitizers that costs more than the
  // rest.
  const auto copy = static_cast<pid_t>(syscall(SYS_fork));
  if (copy < 0 || output < 0) throw std::runtime_error("The program cannot be copied");
  if (copy > 0) return copy;
  dup2(output, STDOUT_FILENO);
  dup2(output, STDERR_FILENO);
  work();
  _exit(0);
}

constexpr std::size_t kPlaces = 1 << 20;

}  // namespace

void WorkInCopies(int sideBySide, const std::function<void()>& work,
                  const std::function<bool(const std::string& text)>& report) {
  std::map<pid_t, int> outputs;
  const auto start = [&] {
    const int output = memfd_create("output", MFD_CLOEXEC);
    outputs[Start(output, work)] = output;
  };
  for (int i = 0; i < sideBySide; ++i) start();
  while (!outputs.empty()) {
    int status = 0;
    const auto ended = outputs.find(wait(&status));
    if (ended == outputs.end()) continue;
    const int output = ended->second;
    outputs.erase(ended);
    const bool isToGoOn = status != 0 && report(ReadAll(output));
    close(output);
    if (isToGoOn) start();
  }
}

void ForgetOutput() {
  std::fflush(nullptr);
  lseek(STDOUT_FILENO, 0, SEEK_SET);
  if (ftruncate(STDOUT_FILENO, 0) != 0) std::perror("Output");
}

SharedNumbers::SharedNumbers()
    : places_(static_cast<std::size_t*>(mmap(nullptr, kPlaces * sizeof(std::size_t),
                                             PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1,
                                             0))) {}

SharedNumbers::~SharedNumbers() {
  munmap(places_, kPlaces * sizeof(std::size_t));
}

bool SharedNumbers::Note(std::size_t number) {
  for (std::size_t at = number;; ++at) {
    std::size_t found = 0;
    std::atomic_ref<std::size_t> place(places_[at % kPlaces]);
    if (place.compare_exchange_strong(found, number)) return true;
    if (found == number) return false;
  }
}
