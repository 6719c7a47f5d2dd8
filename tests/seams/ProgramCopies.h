#pragma once

#include <sys/types.h>

#include <functional>
#include <map>
#include <string>

// Copies of the running program, in which something is tried. Whatever becomes of one does no harm
// here.
class ProgramCopies {
 public:
  // Hears what a copy that did not end well was to try, and what it said.
  using Report = std::function<void(const std::string& name, const std::string& text)>;
  ProgramCopies(int sideBySide, Report report);
  ~ProgramCopies();
  ProgramCopies(const ProgramCopies&) = delete;
  ProgramCopies& operator=(const ProgramCopies&) = delete;

  // Both go on from here. True in the copy, which leaves by `End`.
  bool Start(const std::string& name);
  [[noreturn]] static void End(bool well);

 private:
  struct Copy {
    std::string name;
    int output;
  };
  void WaitForOne();

  const std::size_t sideBySide_;
  const Report report_;
  std::map<pid_t, Copy> running_;
};
