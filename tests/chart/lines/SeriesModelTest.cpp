#include <cmath>

#include "ChartTest.h"
#include "Seeds.h"

namespace {

struct Point {
  double x;
  double y;
  std::string label;
  bool isMarkedNull;

  bool IsNull() const { return isMarkedNull || !std::isfinite(x) || !std::isfinite(y); }
};

// What a series should know, kept in the plainest way.
struct Model {
  TAreaSeries* series;
  std::vector<Point> points = {};
  int group = 0;
  bool isActive = true;
  bool isSorted = true;
};

// Random changes of series, compared with their models after each.
class SeriesModelTest : public ChartTest, public testing::WithParamInterface<unsigned> {
 protected:
  Dice random{GetParam()};
  TChart* chart = nullptr;
  std::vector<Model> all;
  TMultiArea stacking = TMultiArea::maNone;

  double AnyNumber() {
    constexpr double kOthers[] = {NAN, INFINITY, -INFINITY};
    return random(15) ? random(4000) / 8.0 - 100 : kOthers[random(3)];
  }

  void AddOne() {
    all.push_back({AddSeries(chart)});
    all.back().series->SetMultiArea(stacking);
  }
  void AddPoint(Model& model) {
    const Point point{AnyNumber(), AnyNumber(), std::to_string(random(1000)), random(10) == 0};
    auto place = model.points.end();
    // Behind its equals; what is no number comes last.
    if (model.isSorted && !std::isnan(point.x))
      place = std::find_if(model.points.begin(), place,
                           [&](const Point& p) { return std::isnan(p.x) || p.x > point.x; });
    model.points.insert(place, point);
    model.series->AddXY(point.x, point.y, point.label, point.isMarkedNull ? clNone : clDefault);
  }
  void Sort(Model& model) {
    model.isSorted = true;
    model.series->XValues()->SetOrder(loAscending);
    model.series->SortPoints();
    std::ranges::stable_sort(model.points, [](const Point& a, const Point& b) {
      return !std::isnan(a.x) && (std::isnan(b.x) || a.x < b.x);
    });
  }

  void Change() {
    Model& model = all[static_cast<std::size_t>(random(static_cast<int>(all.size())))];
    const int count = static_cast<int>(model.points.size());
    switch (random(14)) {
      case 0:
        if (all.size() < 6) AddOne();
        return;
      case 1:
        if (all.size() < 3) return;
        Free(model.series);
        std::erase_if(all, [](const Model& other) { return !other.series; });
        return;
      case 2: {
        if (count == 0) return;
        const int start = random(count);
        const int quantity = std::min(1 + random(3), count - start);
        model.series->DeletePoints(start, quantity);
        model.points.erase(model.points.begin() + start, model.points.begin() + start + quantity);
        return;
      }
      case 3:
        model.isActive = !model.isActive;
        return model.series->SetActive(model.isActive);
      case 4:
        model.group = random(2);
        return model.series->SetStackGroup(model.group);
      case 5: {
        const int other = random(static_cast<int>(all.size()));
        std::swap(model, all[static_cast<std::size_t>(other)]);
        return chart->ExchangeSeries(static_cast<int>(&model - all.data()), other);
      }
      case 6:
        stacking = static_cast<TMultiArea>(random(3));
        for (Model& each : all) each.series->SetMultiArea(stacking);
        return;
      case 7:
        if (random(2)) return Sort(model);
        model.isSorted = false;
        return model.series->XValues()->SetOrder(loNone);
      case 8:
        return Show(chart);
      default:
        return AddPoint(model);
    }
  }

  double Stacked(const Model& model, std::size_t index) const {
    const double own = model.points[index].y;
    if (stacking == TMultiArea::maNone) return own;
    double sum = own, total = 0;
    bool isBelow = true;
    for (const Model& other : all) {
      if (&other == &model) isBelow = false;
      if (!other.isActive || other.group != model.group || index >= other.points.size()) continue;
      const double value = other.points[index].y;
      if (!std::isfinite(value)) continue;
      if (isBelow) sum += value;
      total += std::abs(value);
    }
    if (stacking == TMultiArea::maStacked) return sum;
    return total == 0 ? 0 : sum * 100 / total;
  }

  void Compare() {
    const bool is100 = stacking == TMultiArea::maStacked100;
    std::vector<double> shown;
    const bool isAnyActive =
        std::ranges::any_of(all, [](const Model& model) { return model.isActive; });
    for (std::size_t s = 0; s < all.size(); ++s) {
      const Model& model = all[s];
      ASSERT_EQ(model.series->SeriesIndex(), static_cast<int>(s));
      ASSERT_EQ(model.series->PointCount(), static_cast<int>(model.points.size()));
      const bool counts = !model.points.empty() && (model.isActive || !isAnyActive);
      const std::size_t before = shown.size();
      if (counts && is100) shown.insert(shown.end(), {0, 100});
      for (std::size_t i = 0; i < model.points.size(); ++i) {
        const Point& point = model.points[i];
        const int index = static_cast<int>(i);
        ASSERT_EQ(model.series->PointLabel(index), point.label);
        ASSERT_EQ(model.series->IsNull(index), point.IsNull());
        if (!std::isfinite(point.y)) continue;
        ASSERT_EQ(model.series->PointY(index), point.y);
        ASSERT_EQ(model.series->StackedValue(index, point.y), Stacked(model, i)) << s << " " << i;
        if (counts && !point.IsNull()) shown.push_back(Stacked(model, i));
      }
      if (counts && shown.size() == before) shown.push_back(0);
    }
    if (shown.empty()) shown.push_back(0);
    ASSERT_EQ(chart->LowestValueOf(chart->LeftAxis()), std::ranges::min(shown));
    ASSERT_EQ(chart->HighestValueOf(chart->LeftAxis()),
              is100 && std::ranges::max(shown) > 0 ? 100 : std::ranges::max(shown));
  }
};

}  // namespace

TEST_P(SeriesModelTest, KnowsTheSameAsTheChart) {
  chart = MakeChart();
  AddOne();
  AddOne();
  for (int step = 0; step < 400; ++step) {
    Change();
    Compare();
    if (HasFatalFailure()) FAIL() << "step " << step;
  }
}
INSTANTIATE_TEST_SUITE_P(Seeds, SeriesModelTest, Seeds(20));
