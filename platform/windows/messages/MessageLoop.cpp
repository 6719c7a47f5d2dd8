#include "MessageLoop.h"

#include <optional>

#include "Delivery.h"
#include "Desktop.h"
#include "Guards.h"
#include "InputRouter.h"
#include "Keyboard.h"
#include "KeysInOrder.h"
#include "Messages.h"
#include "PostedMessages.h"
#include "Updates.h"

namespace {

std::optional<int> quitCode;
std::uint32_t messageTime = 0;

// Something was handled that is no message: a timer, a file, a key that a hook has kept. It may
// have ended what a loop waits for, so the loop has its turn before the program sleeps.
bool hasNewsForLoops = false;

bool TakePaint(TMsg& message, const MessageFilter& filter) {
  if (!filter.Accepts(WM_PAINT)) return false;
  GuiWindow* const within = filter.window ? WindowOf(filter.window) : &DesktopWindow();
  const GuiWindow* const next = within ? NextToPaint(*within) : nullptr;
  if (next) message = {.Window = next->handle, .Message = WM_PAINT};
  return next != nullptr;
}

// A quick mouse can bring moves faster than they are handled. After some of them paint has its
// turn, or a dragged thing would stand still until the mouse does.
class MoveLimit {
 public:
  void Count(const TMsg& message) {
    if (message.Message == WM_MOUSEMOVE || message.Message == WM_NCMOUSEMOVE) ++moves_;
  }
  bool PaintIsDue() const { return moves_ >= 4; }
  void AllIsPainted() { moves_ = 0; }

 private:
  int moves_ = 0;
} moveLimit;

// Asking the desktop for news takes as long as painting a small control, so between paints it is
// done at most once a millisecond.
class NewsReader {
 public:
  // False when it is put off.
  bool Read() {
    DisplayDevice* const display = GetDisplay();
    if (!display) return true;
    const std::int64_t now = EventLoop::Instance().Now();
    if (std::exchange(painting_, false) && now == readAt_) return false;
    readAt_ = now;
    display->Dispatch();
    return true;
  }
  void PaintIsTaken() { painting_ = true; }

 private:
  std::int64_t readAt_ = 0;
  bool painting_ = false;
} newsReader;

// What is painted goes to the screen once nothing more is to be painted.
bool TakePaintOrPresent(TMsg& message, const MessageFilter& filter) {
  if (TakePaint(message, filter)) {
    newsReader.PaintIsTaken();
    return true;
  }
  if (!filter.IsOpen()) return false;
  moveLimit.AllIsPainted();
  PresentAll();
  return false;
}

// One look at everything that can bring a message, in the order of their rank. Who asks for some
// messages only does not run the loop's other events.
Step Look(TMsg& message, const MessageFilter& filter, bool remove) {
  EventLoop& loop = EventLoop::Instance();
  const bool all = filter.IsOpen();
  const bool hasRead = newsReader.Read();
  bool worked = all && loop.RunFiles();
  worked |= all && loop.RunPosted();

  if (PostedMessages::Instance().Take(message, filter, remove)) return Step::Taken;
  if (quitCode) {
    message = {.Message = WM_QUIT, .WParam = static_cast<WPARAM>(*quitCode)};
    if (remove) quitCode.reset();
    return Step::Taken;
  }
  if (all && HandleNews(filter)) return Step::Worked;
  if (all && moveLimit.PaintIsDue() && TakePaintOrPresent(message, filter)) return Step::Taken;
  if (all) NoticeMissedMove();
  if (const Step input = TakeInput(message, filter, remove); input != Step::Nothing) {
    if (remove && input == Step::Taken) moveLimit.Count(message);
    return input;
  }
  if (TakePaintOrPresent(message, filter)) return Step::Taken;
  if (!hasRead) return worked ? Step::Worked : Look(message, filter, remove);
  if (filter.Accepts(WM_TIMER)) {
    if (TakeTimer(message, filter.window, remove)) return Step::Taken;
    worked |= (all || remove) && loop.RunTimer();
  }
  return worked ? Step::Worked : Step::Nothing;
}

Step Next(TMsg& message, const MessageFilter& filter, bool remove) {
  const Step step = Look(message, filter, remove);
  if (step != Step::Nothing) hasNewsForLoops = step == Step::Worked;
  return step;
}

void Taken(TMsg& message) {
  if (message.Time == 0) message.Time = static_cast<std::uint32_t>(EventLoop::Instance().Now());
  messageTime = message.Time;
  if (!HasHooks(WH_GETMESSAGE)) return;
  const auto causing = CausedBy(message.By);
  HookCall call{.Kind = WH_GETMESSAGE,
                .Window = message.Window,
                .Message = message.Message,
                .WParam = message.WParam,
                .LParam = message.LParam,
                .Point = message.Point};
  if (AskHooks(call)) call.Message = WM_NULL;
  message.Message = call.Message;
  message.WParam = call.WParam;
  message.LParam = call.LParam;
}

}  // namespace

int GetMessage(TMsg& message, HWND window, std::uint32_t first, std::uint32_t last) {
  if (window && !WindowOf(window)) return -1;
  const MessageFilter filter{window, first, last};
  for (;;) {
    const Step step = Next(message, filter, true);
    if (step == Step::Taken) break;
    if (step == Step::Worked) continue;
    if (filter.IsOpen() && std::exchange(hasNewsForLoops, false)) {
      message = {};
      break;
    }
    EventLoop::Instance().Wait();
  }
  Taken(message);
  return message.Message != WM_QUIT;
}

bool PeekMessage(TMsg& message, HWND window, std::uint32_t first, std::uint32_t last,
                 std::uint32_t remove) {
  const bool taking = remove & PM_REMOVE;
  Step step;
  do {
    step = Next(message, {window, first, last, (remove & PM_LEAVEKEYS) != 0}, taking);
  } while (step == Step::Worked);
  if (step == Step::Taken && taking) Taken(message);
  return step == Step::Taken;
}

void WaitMessage() {
  TMsg message;
  if (PeekMessage(message, {}, 0, 0, PM_NOREMOVE)) return;
  // In front of the rest; who takes messages never meets it.
  if (DropDeadInput() || std::exchange(hasNewsForLoops, false)) return;
  PresentAll();
  EventLoop::Instance().Wait();
}

void PostQuitMessage(int exitCode) {
  quitCode = exitCode;
}

std::uint32_t GetMessageTime() {
  return messageTime;
}

LRESULT DispatchMessage(const TMsg& message) {
  const auto causing = CausedBy(message.By);
  if (message.Message == WM_TIMER && RunTimerProcedure(message)) return 0;
  GuiWindow* const window = WindowOf(message.Window);
  if (!window) return 0;
  if (message.Message == WM_PAINT && message.WParam == 0) {
    PaintNow(*window);
    return 0;
  }
  if (message.Message == WM_KEYDOWN) KeyArrives(message);
  return SendMessage(message.Window, message.Message, message.WParam, message.LParam);
}
