#pragma once

#include <optional>
#include <string>

// A file beside the program, which another copy of the program may write, too. What that has put
// there is never lost: it is kept under a name of its own.
class SharedFile {
 public:
  // `what` it holds, for people. What is kept takes the first free name.
  SharedFile(const char* what, const char* name, const char* keptName)
      : what_(what), name_(name), keptName_(keptName) {}

  // Both raise EInOutError.
  std::string Read() const;
  // `isNews`: it was changed here. If not, what another copy has written stays in place.
  void Write(const std::string& bytes, bool isNews = true);

  // As it was last taken over or written here. Only that is ever written over.
  const std::optional<std::string>& Known() const { return known_; }
  void TakeOver(const std::string& bytes) { known_ = bytes; }

 private:
  void Keep(const std::optional<std::string>& stored);

  std::string what_;
  std::string name_;
  std::string keptName_;
  std::optional<std::string> known_;
};
