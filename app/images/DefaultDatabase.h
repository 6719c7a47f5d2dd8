#pragma once

#include <functional>
#include <optional>
#include <string>

// "default.azd": the database of the last run, beside the program. Another program may use it too.
class DefaultDatabase {
 public:
  // A missing or damaged file leaves the image as it is.
  bool Load();
  // Nothing until Load has been tried. A file that is not the one that was last read or written
  // here is kept as "other.azb", or left in place when nothing was edited here. Raises
  // EInOutError.
  void Save();
  // From time to time, so that a crash loses little. Errors wait for Save.
  void SaveEdits();
  // Lets `take` put another database into the image. The old one is kept as "replaced.azb" unless
  // it came the same way and was not edited.
  void Replace(const std::function<void()>& take);

 private:
  bool wasTried_ = false;
  std::string seen_;                  // the image as it was last read or written
  std::string taken_;                 // as it last came from a file or a meter
  std::optional<std::string> known_;  // the file as it was last read or written
};

// Whether there is nothing to send to a meter: no database was read, loaded or typed in.
bool IsDatabaseEmpty();
