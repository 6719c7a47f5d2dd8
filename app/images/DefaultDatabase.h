#pragma once

#include <functional>
#include <string>

#include "SharedFile.h"

// "default.azd": the database of the last run, beside the program.
class DefaultDatabase {
 public:
  // A missing or damaged file leaves the image as it is.
  bool Load();
  // Nothing until Load has been tried. Raises EInOutError.
  void Save();
  // From time to time, so that a crash loses little. Errors wait for Save. False when nothing was
  // edited since.
  bool SaveEdits();
  // Lets `take` put another database into the image. The old one is kept as "replaced.azb" unless
  // it came the same way and was not edited.
  void Replace(const std::function<void()>& take);

 private:
  SharedFile file_{"database", "default.azd", "other.azb"};
  SharedFile replaced_{"database", "replaced.azb", "replaced.azb"};
  bool wasTried_ = false;
  std::string seen_;   // the image as it was last read or written
  std::string taken_;  // as it last came from a file or a meter
};

// Whether there is nothing to send to a meter: no database was read, loaded or typed in.
bool IsDatabaseEmpty();
