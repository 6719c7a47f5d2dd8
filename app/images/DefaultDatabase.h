#pragma once

#include <functional>
#include <string>

#include "SharedFile.h"

// "default.azd": the database of the last run, beside the program.
class DefaultDatabase {
 public:
  // A missing or damaged file leaves the image as it is.
  bool Load();
  // Nothing until Load has been tried. Raises EInOutError when the image lies nowhere else.
  void Save();
  // From time to time, so that a crash loses little. People are told that it fails: once, and again
  // when they go on after IsStored. False when nothing was edited since.
  bool SaveEdits();
  // Lets `take` put another database into the image. Unless the old one came the same way and was
  // not edited, it is kept as "replaced.azb", "replaced 2.azb" …; if it lies nowhere else, people
  // are told. Where it cannot be kept, `mayLose` is asked, and gets the reason; at its False the
  // old one stays, and so says the result.
  bool Replace(const std::function<void()>& take,
               const std::function<bool(const std::string&)>& mayLose);
  // The image as it is now also lies in a file of the user's, or in a meter.
  void IsStored();

 private:
  SharedFile file_{"database", "default.azd", "other.azb"};
  bool wasTried_ = false;
  std::string seen_;   // the image as it was last read or written
  std::string tried_;  // as SaveEdits last tried to write it
  bool isFailureTold_ = false;
  std::string taken_;   // as it last came from a file or a meter
  std::string stored_;  // as it last went there
};

// Whether there is nothing to send to a meter: no database was read, loaded or typed in.
bool IsDatabaseEmpty();
