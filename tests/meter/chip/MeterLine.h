#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <optional>

#include "EventLoop.h"
#include "ModelledChip.h"

// How a test reaches the emulated meter: straight over its socket, or as people's programs do, over
// libftdi and a chip.
enum class LineKind { Socket, Chip };

inline const auto kBothLines = testing::Values(LineKind::Socket, LineKind::Chip);
inline std::string LineName(const testing::TestParamInfo<LineKind>& info) {
  return info.param == LineKind::Chip ? "Chip" : "Socket";
}

class MeterLine {
 public:
  MeterLine(LineKind kind, const std::string& socket) {
    Bus().clock = [] { return EventLoop::Instance().Now(); };
    if (kind == LineKind::Chip)
      chip_.emplace(socket);
    else
      setenv("METER_SOCKET", socket.c_str(), 1);
  }
  ~MeterLine() {
    unsetenv("METER_SOCKET");
    Bus().clock = nullptr;
  }
  MeterLine(const MeterLine&) = delete;
  MeterLine& operator=(const MeterLine&) = delete;

  ModelledChip* Chip() { return chip_ ? &*chip_ : nullptr; }

 private:
  std::optional<ModelledChip> chip_;
};
