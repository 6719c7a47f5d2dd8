#pragma once

// "default.azd": the database of the last run, beside the program.
class DefaultDatabase {
 public:
  // A missing or damaged file leaves the image as it is.
  bool Load();
  // What could not be loaded is kept as "default.azd.bak". Raises EInOutError.
  void Save();

 private:
  bool isDamaged_ = false;
};

// Whether there is nothing to send to a meter: no database was read, loaded or typed in.
bool IsDatabaseEmpty();
