#pragma once

#include <string>
#include <string_view>

// The meter's end of the line in the hands of a test: it reads the requests, and decides what comes
// and when.
class LineEnd {
 public:
  explicit LineEnd(const std::string& socket);
  ~LineEnd();
  LineEnd(const LineEnd&) = delete;
  LineEnd& operator=(const LineEnd&) = delete;

  // What has come since the last call. A program that has connected anew takes the old one's place.
  std::string Received();
  void Send(std::string_view bytes);
  void Unplug();

 private:
  int server_;
  int line_ = -1;
};
