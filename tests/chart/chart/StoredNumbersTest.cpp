#include <random>

#include "ChartTest.h"
#include "Published.h"
#include "TSeriesMarks.h"

namespace {

// Stored forms can hold any number in any place.
class StoredNumbersTest : public ChartTest, public testing::WithParamInterface<int> {
 protected:
  std::mt19937 random{static_cast<unsigned>(GetParam())};
  std::size_t Below(std::size_t n) {
    return std::uniform_int_distribution<std::size_t>(0, n - 1)(random);
  }

  // Into a property of the object, or of one of its parts.
  void PutAnywhere(TObject& object) {
    const auto& items = PublishedProperties(object.ClassType());
    if (items.empty()) return;
    const Published& item = *items[Below(items.size())];
    // Where the control lies is not the chart's affair.
    if (!item.set || (Is<TControl>(&object) && IsPublished(TControl::Class(), item.name))) return;
    if (item.kind == PropertyKind::Object) {
      if (auto* part = std::get<TObject*>(item.get(object))) PutAnywhere(*part);
      return;
    }
    SCOPED_TRACE(std::string(object.ClassName()) + "." + std::string(item.name));
    try {
      Put(object, item);
    } catch (const Exception&) {  // refused
    }
  }
  void Put(TObject& object, const Published& item) {
    static constexpr double kReals[] = {0, 1, -1, 100, 1e300, -1e300, 1e-300, 1e9, 3e9};
    const std::int64_t integers[] = {0, 1, -1, 50, 40000, item.low, item.high};
    if (item.kind == PropertyKind::Float)
      item.set(object, static_cast<long double>(kReals[Below(std::size(kReals))]));
    else if (item.kind == PropertyKind::Integer && !item.identifiers)
      item.set(object, std::clamp(integers[Below(std::size(integers))], item.low, item.high));
    else if (item.kind == PropertyKind::Enumeration)
      item.set(object, static_cast<std::int64_t>(Below(item.enumNames().size())));
  }
};

}  // namespace

TEST_P(StoredNumbersTest, AreDrawn) {
  TForm* form = MakeForm(400, 250);
  TChart* chart = MakeChart(form);
  TAreaSeries* series = AddSeries(chart, {10, 30, 20, 40});
  AddSeries(chart, {5, 6, 7})->SetDrawArea(false);
  chart->SetView3D(Below(2));
  chart->Legend()->Show();
  chart->Title()->Text()->Add("title");
  chart->BottomAxis()->Title()->SetCaption("axis");
  series->Marks()->SetVisible(true);
  series->Pointer()->SetVisible(true);
  for (int round = 0; round < 60; ++round) {
    TObject* const targets[] = {chart, chart->Axes()[Below(6)], series};
    PutAnywhere(*targets[Below(3)]);
    chart->SetVisible(true);
    chart->SetBounds(0, 0, 400, 250);
    Show(chart);
    chart->PartAt({200, 100});
  }
}
INSTANTIATE_TEST_SUITE_P(Seeds, StoredNumbersTest, testing::Range(0, 40));
