#include "FocusChoices.h"

#include <algorithm>
#include <ranges>

#include "Input.h"

namespace {

struct Choice {
  HWND window;  // may have gone: another one may take its place
  HWND top;
  HWND seat;
};
std::vector<Choice> choices;  // the present one last

HWND TopOf(const Choice& choice) {
  GuiWindow* const window = WindowOf(choice.window);
  return window ? window->TopLevel()->handle : choice.top;
}

// With all that followed it from the same seat.
void EraseFrom(std::vector<Choice>::iterator first) {
  if (first == choices.end()) return;
  const HWND seat = first->seat;
  choices.erase(std::remove_if(first, choices.end(),
                               [seat](const Choice& choice) { return choice.seat == seat; }),
                choices.end());
}

}  // namespace

GuiWindow* SeatOf(GuiWindow& window) {
  GuiWindow* top = window.TopLevel();
  if (top->Has(WS_CHILD)) {
    const auto chosen = std::ranges::find(choices, window.handle, &Choice::window);
    return WindowOf(chosen == choices.end() ? GetActiveWindow() : chosen->seat);
  }
  while (top->exStyle & WS_EX_NOACTIVATE && top->owner) top = top->owner;
  return top;
}

bool CanHaveFocus(const GuiWindow* window) {
  for (; window && !window->IsDesktop(); window = window->parent)
    if (!window->Has(WS_VISIBLE) || window->Has(WS_DISABLED) || window->Has(WS_MINIMIZE))
      return false;
  return window;
}

void Choose(GuiWindow& window) {
  const GuiWindow* const seat = SeatOf(window);
  if (!seat) return;
  std::erase_if(choices, [&](const Choice& choice) {
    const bool isUndocked = choice.window == window.handle && choice.seat != seat->handle;
    return isUndocked || (!WindowOf(choice.window) && !WindowOf(choice.seat));
  });
  const HWND top = window.TopLevel()->handle;
  EraseFrom(std::ranges::find_if(choices, [&](const Choice& choice) {
    return choice.seat == seat->handle && (TopOf(choice) == top || seat == &window);
  }));
  if (seat != &window) choices.push_back({window.handle, top, seat->handle});
}

void LetStandIn(GuiWindow& window) {
  const GuiWindow* const seat = SeatOf(window);
  const bool isKnown = std::ranges::count(choices, window.handle, &Choice::window) > 0;
  if (!seat || seat == &window || isKnown) return;
  choices.insert(choices.begin(), {window.handle, window.TopLevel()->handle, seat->handle});
}

void ForgetChoice(const GuiWindow& window) {
  EraseFrom(std::ranges::find_if(choices, [&](const Choice& choice) {
    const GuiWindow* const chosen = WindowOf(choice.window);
    return chosen ? chosen->IsInside(&window) : choice.top == window.handle;
  }));
}

void ReplaceChoice(HWND former, HWND next) {
  for (Choice& choice : choices)
    for (HWND* window : {&choice.window, &choice.top, &choice.seat})
      if (*window == former) *window = next;
}

bool IsFocusMeantFor(HWND window) {
  const auto chosen = std::ranges::find(choices, window, &Choice::window);
  return chosen != choices.end() &&
         std::none_of(chosen + 1, choices.end(),
                      [chosen](const Choice& later) { return later.seat == chosen->seat; });
}

HWND ChosenIn(const GuiWindow& seat, const GuiWindow* showing) {
  for (const Choice& choice : std::views::reverse(choices)) {
    GuiWindow* const window = WindowOf(choice.window);
    if (choice.seat != seat.handle || !CanHaveFocus(window)) continue;
    if (SeatOf(*window) == &seat || (showing && window->IsInside(showing))) return choice.window;
  }
  return seat.handle;
}
