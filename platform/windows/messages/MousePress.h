#pragma once

#include "Messages.h"

// Whether a message is a press of any button, in the client area or the frame; second presses
// count.
constexpr bool IsMousePress(std::uint32_t message) {
  const std::uint32_t client =
      message < WM_MOUSEFIRST ? message + (WM_LBUTTONDOWN - WM_NCLBUTTONDOWN) : message;
  return client >= WM_LBUTTONDOWN && client <= WM_MBUTTONDBLCLK &&
         (client - WM_LBUTTONDOWN) % 3 != 1;
}
