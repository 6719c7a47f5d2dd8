#pragma once

#include <string>
#include <vector>

// What reaches the application's handler from now on is kept here instead of failing the test.
class ExpectedExceptions {
 public:
  ExpectedExceptions();
  ~ExpectedExceptions();
  ExpectedExceptions(const ExpectedExceptions&) = delete;
  ExpectedExceptions& operator=(const ExpectedExceptions&) = delete;

  std::vector<std::string> messages;
};
