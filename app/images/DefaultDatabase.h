#pragma once

#include <optional>
#include <string>

// "default.azd": the database of the last run, beside the program. Another program may use it too.
class DefaultDatabase {
 public:
  // A missing or damaged file leaves the image as it is.
  bool Load();
  // Nothing until Load has been tried. A file that is not the one that was last read or written
  // here is kept as "default.azd.bak". Raises EInOutError.
  void Save();

 private:
  bool IsKnown() const;
  void KeepOther();

  bool wasTried_ = false;
  std::optional<std::string> known_;  // the file as it was last read or written
};

// Whether there is nothing to send to a meter: no database was read, loaded or typed in.
bool IsDatabaseEmpty();
