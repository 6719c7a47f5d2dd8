#pragma once

#include <deque>
#include <string>
#include <vector>

// Takes the place of libftdi and libusb in this test program: chips on a bus that can be plugged,
// pulled out, and told what to send.
struct FakeChip {
  std::string description;
  bool readable = true;  // others may be in use, broken or forbidden
  bool inUse = false;
  int opened = 0;
  int latency = 16;
  int baudRate = 0;
  std::deque<std::string> packets = {};  // what it sends, each with its two status bytes
  std::string written = {};
};

struct FakeBus {
  std::vector<FakeChip*> chips;
  int openTransfers = 0;  // made and not freed
  int kernelDriverAway = 0;
};
extern FakeBus bus;
