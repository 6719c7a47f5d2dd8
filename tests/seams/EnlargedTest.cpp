
#include "BarUnits.h"
#include "ChartUnits.h"
#include "ControlUnits.h"
#include "Desktop.h"
#include "EnlargedDisplay.h"
#include "FoundationUnits.h"
#include "GridUnits.h"
#include "Keys.h"
#include "OffscreenDisplay.h"
#include "RibbonUnits.h"
#include "Seeds.h"
#include "TApplication.h"
#include "TSeamsForm.h"
#include "UiControlUnits.h"

namespace {

// What the same hands make of a window; at 200 % they move twice as far.
std::vector<PixelImage> Work(int factor, unsigned seed, TSeamsForm::Kind kind) {
  const int width = 1000 * factor, height = 800 * factor;
  const TRect area{0, 0, width, height};
  auto made = std::make_unique<OffscreenDisplay>(std::vector<DeviceMonitor>{{area, area, true}});
  OffscreenDisplay& device = *made;
  if (factor == 1)
    OpenDisplay(std::move(made));
  else
    OpenDisplay(std::make_unique<EnlargedDisplay>(std::move(made), factor));
  std::vector<PixelImage> pictures;
  {
    static const UnitList all({}, {&ControlUnits(), &FoundationUnits(), &RibbonUnits(),
                                   &GridUnits(), &UiControlUnits(), &ChartUnits()});
    const UnitRun units(all);
    auto* window = New<TSeamsForm>(&TSeamsForm::CreateNew, Application());
    // The desktop's frames stay as they are.
    window->SetBorderStyle(bsNone);
    window->SetBounds(40, 40, 560, 420);
    window->Fill(kind);
    window->Show();
    Dice random(seed);
    const std::function<void()> answer = [&] {
      device.TypeKey(VK_ESCAPE);
      device.WhenIdle(answer);
    };
    device.WhenIdle(answer);
    for (int step = 0; step < 10; ++step) {
      const TPoint place{(40 + random(560)) * factor,
                         (40 + random(random(2) ? 150 : 420)) * factor};
      constexpr int keys[] = {VK_ESCAPE, VK_RETURN, VK_TAB, VK_DOWN, 'V', VK_MENU};
      switch (random(4)) {
        case 0:
          device.TypeKey(keys[random(6)]);
          break;
        case 1:
          device.MoveMouse(place);
          break;
        default:
          device.Click(place);
      }
      device.Advance(1000);
      Application()->ProcessMessages();
      pictures.push_back(device.Screen());
    }
    Free(window);
  }
  CloseDisplay();
  return pictures;
}

// The same, with each pixel as a square.
class EnlargedTest : public testing::TestWithParam<unsigned> {};

TEST_P(EnlargedTest, EverythingLooksAndWorksTheSame) {
  const auto kind = static_cast<TSeamsForm::Kind>(GetParam() % 3);
  const auto usual = Work(1, GetParam(), kind);
  const auto enlarged = Work(2, GetParam(), kind);
  for (std::size_t i = 0; i < usual.size(); ++i) {
    int different = 0;
    TRect area;
    for (int y = 0; y < enlarged[i].height; ++y)
      for (int x = 0; x < enlarged[i].width; ++x)
        if (enlarged[i].Row(y)[x] != usual[i].Row(y / 2)[x / 2]) {
          ++different;
          UnionRect(area, area, Bounds(x, y, 1, 1));
        }
    ASSERT_EQ(different, 0) << "step " << i << " at " << area.Left << ", " << area.Top << " to "
                            << area.Right << ", " << area.Bottom;
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, EnlargedTest, Seeds(2));

}  // namespace
