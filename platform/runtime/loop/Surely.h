#pragma once

// Inside a catch: shows what was raised, as EventLoop::OnException has it; with nobody to show it,
// it is raised again.
void ShowRaised();

// For steps that call handlers in code that must come to its end: what they raise is shown.
template <class F>
void Surely(F&& step) {
  try {
    step();
  } catch (...) {
    ShowRaised();
  }
}
