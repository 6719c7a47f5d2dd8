#include <algorithm>
#include <ranges>

#include "Brushes.h"
#include "DesktopTest.h"
#include "Fills.h"
#include "Messages.h"
#include "Regions.h"
#include "Seeds.h"
#include "TestWindow.h"
#include "WindowPainting.h"

namespace {

class PaintTest : public DesktopTest {};

TEST_F(PaintTest, ChildrenPaintInsideTheirParentAndAboveEachOther) {
  const auto form = MakeOwned<TestWindow>(TRect{100, 100, 300, 200}, RGB(10, 0, 0));
  const auto low = MakeOwned<TestWindow>(TRect{10, 10, 60, 60}, RGB(20, 0, 0), form.get());
  const auto high = MakeOwned<TestWindow>(TRect{40, 40, 500, 500}, RGB(30, 0, 0), form.get());
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({105, 105}), 0x0A0000u);
  EXPECT_EQ(display().PixelAt({115, 115}), 0x140000u);
  EXPECT_EQ(display().PixelAt({145, 145}), 0x1E0000u);
  EXPECT_EQ(display().PixelAt({299, 199}), 0x1E0000u);
}

// Such as an animation: each paint asks for the next.
TEST_F(PaintTest, AWindowThatNeverHasEnoughLetsTheOthersGoOn) {
  const auto form = MakeOwned<TestWindow>(TRect{100, 100, 300, 200}, RGB(10, 0, 0));
  ProcessMessages();
  int paints = 0;
  form->onMessage = [&](TMessage& message) {
    if (message.Msg != WM_PAINT) return false;
    ++paints;
    TPaintStruct paint;
    BeginPaint(*form, paint);
    EndPaint(*form, paint);
    InvalidateRect(*form, nullptr, false);
    return true;
  };
  InvalidateRect(*form, nullptr, false);
  UpdateWindow(*form);
  EXPECT_GT(paints, 0);
  EXPECT_LT(paints, 10);
  form->onMessage = nullptr;
}

// --- Whatever is done to windows, the screen shows what painting everything anew would show ---

constexpr int kCell = 4;

std::uint32_t ToPixel(COLORREF colour) {
  return static_cast<std::uint32_t>(GetRValue(colour) << 16 | GetGValue(colour) << 8 |
                                    GetBValue(colour));
}

// Each window has a pattern of its own, fixed to its client area, so that moved pixels show.
COLORREF PatternAt(int seed, int x, int y) {
  return RGB(seed, (x / kCell * 37) & 0xFF, (y / kCell * 53) & 0xFF);
}

class PatternWindow : public TestWindow {
  CLASS(PatternWindow, TestWindow)
 public:
  using TestWindow::Create;
  virtual void CreatePattern(TestWindow* parent, const TRect& rect, int seed, std::uint32_t style,
                             std::uint32_t classStyle) {
    seed_ = seed;
    onMessage = [this](TMessage& message) {
      if (message.Msg != WM_PAINT) return false;
      Paint();
      return true;
    };
    TCreateParams params{.Style = style | WS_VISIBLE,
                         .ExStyle = seed % 4 == 3 ? WS_EX_TRANSPARENT : 0u,
                         .X = rect.Left,
                         .Y = rect.Top,
                         .Width = rect.Width(),
                         .Height = rect.Height()};
    if (parent) params.WndParent = *parent;
    params.WindowClass.Style = classStyle;
    CreateFrom(params, 0);
  }
  int Seed() const { return seed_; }

 private:
  void Paint() {
    TPaintStruct paint;
    BeginPaint(window, paint);
    for (int y = paint.Rect.Top / kCell * kCell; y < paint.Rect.Bottom; y += kCell)
      for (int x = paint.Rect.Left / kCell * kCell; x < paint.Rect.Right; x += kCell) {
        const HBRUSH brush = CreateSolidBrush(PatternAt(seed_, x, y));
        FillRect(paint.Dc, {x, y, x + kCell, y + kCell}, brush);
        DeleteObject(brush);
      }
    EndPaint(window, paint);
  }
  int seed_;
};

class RearrangementTest : public PaintTest, public testing::WithParamInterface<unsigned> {
 protected:
  static constexpr TRect kForm{10, 10, 170, 130};

  void SetUp() override {
    PaintTest::SetUp();
    Add(nullptr, kForm, WS_POPUP | WS_CLIPCHILDREN);
    for (int i = 0; i < 4; ++i) Add(windows[0].get(), Rect(), Child());
    for (int i = 0; i < 4; ++i)
      Add(windows[static_cast<std::size_t>(1 + i % 2)].get(), Rect(), Child());
  }
  void TearDown() override {
    while (!windows.empty()) windows.pop_back();
    PaintTest::TearDown();
  }

  TRect Rect() {
    return Bounds(random(140) - 20, random(100) - 20, 10 + random(90), 10 + random(70));
  }
  std::uint32_t Child() {
    return WS_CHILD | (random(3) ? WS_CLIPCHILDREN : 0u) | (random(3) ? 0u : WS_BORDER);
  }
  void Add(TestWindow* parent, const TRect& rect, std::uint32_t style) {
    const auto seed = static_cast<int>(windows.size()) + 1;
    const std::uint32_t classStyle = random(2) ? CS_HREDRAW | CS_VREDRAW : 0;
    windows.push_back(MakeOwned<PatternWindow>(&PatternWindow::CreatePattern, parent, rect, seed,
                                               style, classStyle));
  }

  std::string Change() {
    PatternWindow& window = *windows[static_cast<std::size_t>(1 + random(8))];
    const std::string who = std::to_string(window.Seed());
    switch (random(7)) {
      case 0:
      case 1: {
        const TRect now = GetWindowRect(window);
        TPoint at{now.Left + random(21) - 10, now.Top + random(21) - 10};
        ScreenToClient(GetParent(window), at);
        SetWindowPos(window, {}, at.X, at.Y, 0, 0, SWP_NOSIZE | SWP_NOZORDER);
        return "moves " + who;
      }
      case 2: {
        const TRect rect = Rect();
        MoveWindow(window, rect.Left, rect.Top, rect.Width(), rect.Height());
        return "places " + who;
      }
      case 3:
        SetWindowPos(window, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE);
        return "raises " + who;
      case 4:
        ShowWindow(window, IsWindowVisible(window) ? SW_HIDE : SW_SHOW);
        return "shows or hides " + who;
      case 5:
        SetWindowRgn(window,
                     random(2) ? CreateEllipticRgn(0, 0, 20 + random(60), 20 + random(40)) : HRGN(),
                     true);
        return "shapes " + who;
      default: {
        const TRect client = GetClientRect(window);
        const TRect part{0, 0, client.Right, client.Bottom / 2};
        ScrollWindowEx(window, random(9) - 4, random(9) - 4, &part, &part,
                       SW_INVALIDATE | SW_ERASE);
        InvalidateRect(window, nullptr, true);  // the pattern does not scroll
        return "scrolls " + who;
      }
    }
  }

  // Paints a window and its children where they show, the topmost last.
  void PaintExpected(HWND handle, const TRect& visible) {
    if (!IsWindowVisible(handle)) return;
    const TRect rect = GetWindowRect(handle);
    TRect area;
    if (!IntersectRect(area, rect, visible)) return;
    const HRGN region = CreateRectRgn(0, 0, 0, 0);
    const bool shaped = GetWindowRgn(handle, region) != REGION_ERROR;
    TRect client = GetClientRect(handle);
    MapWindowPoints(handle, {}, client);
    const auto owner = std::ranges::find(windows, handle, &PatternWindow::window);
    std::vector<std::uint32_t> below = screen;
    for (int y = area.Top; y < area.Bottom; ++y)
      for (int x = area.Left; x < area.Right; ++x)
        At(screen, x, y) =
            PtInRect(client, {x, y})
                ? ToPixel(PatternAt((*owner)->Seed(), x - client.Left, y - client.Top))
                : 0xC9CED6;  // the border
    IntersectRect(client, client, area);
    std::vector<HWND> children;
    for (HWND child = GetTopWindow(handle); child; child = GetNextWindow(child))
      children.push_back(child);
    for (const HWND child : std::views::reverse(children)) PaintExpected(child, client);
    if (shaped)
      for (int y = area.Top; y < area.Bottom; ++y)
        for (int x = area.Left; x < area.Right; ++x)
          if (!PtInRegion(region, x - rect.Left, y - rect.Top)) At(screen, x, y) = At(below, x, y);
    DeleteObject(region);
  }
  static std::uint32_t& At(std::vector<std::uint32_t>& pixels, int x, int y) {
    return pixels[static_cast<std::size_t>((y - kForm.Top) * kForm.Width() + x - kForm.Left)];
  }

  std::vector<std::uint32_t> screen =
      std::vector<std::uint32_t>(static_cast<std::size_t>(kForm.Width() * kForm.Height()));
  Dice random{GetParam()};
  std::vector<Owned<PatternWindow>> windows;
};

TEST_P(RearrangementTest, LooksAsIfPaintedAnew) {
  std::string done;
  for (int step = 0; step < 60; ++step) {
    done += Change() + ", ";
    if (random(3) == 0) continue;  // several changes before the next paint
    ProcessMessages();
    PaintExpected(*windows[0], kForm);
    for (int y = kForm.Top; y < kForm.Bottom; ++y)
      for (int x = kForm.Left; x < kForm.Right; ++x)
        ASSERT_EQ(display().PixelAt({x, y}), At(screen, x, y))
            << x << ", " << y << " after: " << done;
  }
}

// Its pixels come along, to where its parent is still to paint.
TEST_F(PaintTest, AMovedChildIsNotPaintedOver) {
  const auto parent = MakeOwned<PatternWindow>(
      &PatternWindow::CreatePattern, static_cast<TestWindow*>(nullptr), TRect{10, 10, 110, 110}, 1,
      std::uint32_t{WS_POPUP}, std::uint32_t{0});
  const auto child =
      MakeOwned<PatternWindow>(&PatternWindow::CreatePattern, parent.get(), TRect{10, 10, 40, 40},
                               2, std::uint32_t{WS_CHILD}, std::uint32_t{0});
  ProcessMessages();
  const TRect right{50, 0, 100, 100};
  InvalidateRect(*parent, &right, true);
  SetWindowPos(*child, {}, 60, 10, 0, 0, SWP_NOSIZE | SWP_NOZORDER);
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({80, 30}), ToPixel(PatternAt(2, 10, 10)));
}

INSTANTIATE_TEST_SUITE_P(Seeds, RearrangementTest, Seeds(12));

}  // namespace
