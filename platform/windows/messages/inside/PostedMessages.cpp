#include "PostedMessages.h"

#include <algorithm>

#include "EventLoop.h"
#include "GuiWindow.h"
#include "Input.h"
#include "Messages.h"

bool MessageFilter::Accepts(HWND target, std::uint32_t message) const {
  if (!Accepts(message)) return false;
  if (!window || window == target) return true;
  const GuiWindow* wanted = WindowOf(window);
  const GuiWindow* asked = WindowOf(target);
  return wanted && asked && asked->IsInside(wanted);
}

namespace {

bool IsLetter(const TMsg& one) {
  return one.Message == WM_CHAR || one.Message == WM_SYSCHAR;
}

bool IsWaiting(const TMsg& one) {
  GuiWindow* const window = IsLetter(one) ? WindowOf(one.Window) : nullptr;
  return window && window->TopLevel()->Has(WS_DISABLED);
}

}  // namespace

PostedMessages& PostedMessages::Instance() {
  static PostedMessages messages;
  return messages;
}

bool PostedMessages::Take(TMsg& message, const MessageFilter& filter, bool remove) {
  const auto found = std::ranges::find_if(messages_, [&](const TMsg& one) {
    return filter.Accepts(one.Window, one.Message) && !IsWaiting(one);
  });
  if (found == messages_.end()) return false;
  message = *found;
  if (remove) messages_.erase(found);
  return true;
}

void PostedMessages::Forget(HWND window) {
  std::erase_if(messages_, [&](const TMsg& one) { return one.Window == window; });
}

void PostedMessages::ForgetLetters() {
  std::erase_if(messages_, [](const TMsg& one) { return IsLetter(one) && !IsWaiting(one); });
}

void UseKeyUp() {
  PostedMessages::Instance().ForgetLetters();
}

bool PostMessage(HWND window, std::uint32_t message, WPARAM wParam, LPARAM lParam) {
  if (window && !WindowOf(window)) return false;
  PostedMessages::Instance().Add({window,
                                  message,
                                  wParam,
                                  lParam,
                                  static_cast<std::uint32_t>(EventLoop::Instance().Now()),
                                  {},
                                  PresentCause()});
  return true;
}
