#include <algorithm>

#include "Brushes.h"
#include "Compare.h"
#include "Desk.h"
#include "Fills.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "WindowApi.h"
#include "WindowPainting.h"

namespace {

void Paint(TObject*, HWND window, TMessage& message) {
  if (message.Msg == WM_USER) {
    benchmark::DoNotOptimize(message.Result = static_cast<LRESULT>(message.WParam) + 1);
    return;
  }
  if (message.Msg != WM_PAINT) return DefaultWindowProc(window, message);
  TPaintStruct paint;
  BeginPaint(window, paint);
  FillRect(paint.Dc, paint.Rect, WhiteBrush());
  EndPaint(window, paint);
}

HWND Make(const TRect& rect, HWND parent = {}) {
  TCreateParams params{.Style = WS_VISIBLE | WS_CLIPCHILDREN | (parent ? WS_CHILD : WS_POPUP),
                       .X = rect.Left,
                       .Y = rect.Top,
                       .Width = rect.Width(),
                       .Height = rect.Height(),
                       .WndParent = parent};
  params.WindowClass.Procedure = WindowProcedure(nullptr, &Paint);
  return CreateWindowEx(params);
}

void HandleAll() {
  TMsg message;
  while (PeekMessage(message, {}, 0, 0, PM_REMOVE)) DispatchMessage(message);
}

void SendingAMessage(benchmark::State& state) {
  const Desk desk;
  const HWND window = Make({0, 0, 10, 10});
  const WindowProcedure procedure(nullptr, &Paint);
  const auto times = [](auto call) {
    for (int i = 0; i < 10'000; ++i) call();
  };
  Compare(
      state, [&] { times([&] { benchmark::DoNotOptimize(SendMessage(window, WM_USER, 1)); }); },
      [&] {
        times([&] {
          TMessage message{WM_USER, 1, 0, 0};
          procedure({}, message);
          benchmark::DoNotOptimize(message);
        });
      });
}
BENCHMARK(SendingAMessage)->UseManualTime()->Unit(benchmark::kMicrosecond);

constexpr int kWidth = 1000;
constexpr int kHeight = 700;

HWND MakeForm() {
  const HWND form = Make({0, 0, kWidth, kHeight});
  for (int i = 0; i < 200; ++i) {
    const int x = i % 10 * 100;
    const int y = i / 10 * 35;
    Make({x + 4, y + 4, x + 96, y + 31}, form);
  }
  return form;
}

// 200 controls, beside one fill of the same pixels and their copy to the screen.
void RepaintingAForm(benchmark::State& state) {
  const Desk desk;
  const HWND form = MakeForm();
  std::vector<std::uint32_t> pixels(kWidth * kHeight), shown(kWidth * kHeight);
  Compare(
      state,
      [&] {
        RedrawWindow(form, nullptr, {}, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
        HandleAll();
      },
      [&] {
        std::ranges::fill(pixels, 0xFFFFFFu);
        std::ranges::copy(pixels, shown.begin());
        benchmark::ClobberMemory();
      });
}
BENCHMARK(RepaintingAForm)->UseManualTime()->Unit(benchmark::kMicrosecond);

// A control of 300 x 200 over those, beside a form that paints itself anew.
void MovingAControl(benchmark::State& state) {
  const Desk desk;
  const HWND form = MakeForm();
  const HWND control = Make({0, 0, 300, 200}, form);
  HandleAll();
  int x = 0;
  Compare(
      state,
      [&] {
        x = (x + 7) % 600;
        MoveWindow(control, x, x / 2, 300, 200);
        HandleAll();
      },
      [&] {
        RedrawWindow(form, nullptr, {}, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
        HandleAll();
      });
}
BENCHMARK(MovingAControl)->UseManualTime()->Unit(benchmark::kMicrosecond);

// Made, painted and ended, beside plain objects of their size.
void MakingWindows(benchmark::State& state) {
  struct Plain {
    char fields[400];
  };
  const Desk desk;
  const HWND form = Make({0, 0, kWidth, kHeight});
  const auto count = static_cast<int>(state.range(0));
  Compare(
      state,
      [&] {
        std::vector<HWND> windows;
        for (int i = 0; i < count; ++i) {
          const int x = i % 100 * 10;
          const int y = i / 100 * 7;
          windows.push_back(Make({x, y, x + 10, y + 7}, form));
        }
        HandleAll();
        for (const HWND window : windows) DestroyWindow(window);
        HandleAll();
      },
      [&] {
        std::vector<std::unique_ptr<Plain>> objects;
        for (int i = 0; i < count; ++i) objects.push_back(std::make_unique<Plain>());
        benchmark::ClobberMemory();
      });
}
BENCHMARK(MakingWindows)
    ->Arg(100)
    ->Arg(1000)
    ->Arg(10'000)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace
