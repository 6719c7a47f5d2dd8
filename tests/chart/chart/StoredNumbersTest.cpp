#include "AnyProperties.h"
#include "FormText.h"
#include "Numbers.h"
#include "Seeds.h"
#include "TSeriesMarks.h"

namespace {

class StoredNumbersTest : public ChartTest, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    ChartTest::SetUp();
    form = MakeForm(400, 250);
    form->SetName("Form");
    chart = MakeChart(form);
    chart->SetName("Chart");
    first = AddSeries(chart, {10, 30, 20, 40});
    first->SetName("First");
    AddSeries(chart, {5, 6, 7})->SetName("Second");
    chart->SetView3D(any.Below(2));
    chart->Legend()->Show();
    chart->Title()->Text()->Add("title");
    chart->BottomAxis()->Title()->SetCaption("axis");
    first->Marks()->SetVisible(true);
    first->Pointer()->SetVisible(true);
  }
  void PutAnywhere() {
    TObject* const targets[] = {chart, chart->Axes()[any.Below(6)], first};
    any.PutInto(*targets[any.Below(3)]);
  }

  static std::string TextOf(const PropertyValue& value) {
    if (auto* number = std::get_if<std::int64_t>(&value)) return std::to_string(*number);
    if (auto* real = std::get_if<long double>(&value))
      return FloatToStr(static_cast<double>(*real));
    return std::get<std::string>(value);
  }
  // Automatic values of the last pass are no settings.
  static bool IsSetting(const Published& item, TObject& a, TObject& b) {
    return item.isStored && (!item.storedTest || item.storedTest(a) || item.storedTest(b));
  }
  // All that people and programs have set.
  void ExpectSame(TObject& a, TObject& b, const std::string& path) {
    for (const Published* item : PublishedProperties(a.ClassType())) {
      if (!IsSetting(*item, a, b)) continue;
      const std::string name = path + "." + std::string(item->name);
      if (item->kind == PropertyKind::Object) {
        auto* partA = std::get<TObject*>(item->get(a));
        auto* partB = std::get<TObject*>(item->get(b));
        if (partA && partB) ExpectSame(*partA, *partB, name);
      } else if (item->kind <= PropertyKind::String) {
        EXPECT_EQ(TextOf(item->get(a)), TextOf(item->get(b))) << name;
      }
    }
  }

  AnyProperties any{GetParam()};
  TForm* form = nullptr;
  TChart* chart = nullptr;
  TAreaSeries* first = nullptr;
};

}  // namespace

TEST_P(StoredNumbersTest, AreDrawn) {
  static_cast<TAreaSeries*>(chart->GetSeries(1))->SetDrawArea(false);
  for (int round = 0; round < 60; ++round) {
    PutAnywhere();
    chart->SetVisible(true);
    chart->SetBounds(0, 0, 400, 250);
    Show(chart);
    chart->PartAt({200, 100});
  }
}

TEST_P(StoredNumbersTest, AreReadAsTheyWere) {
  for (int round = 0; round < 30; ++round) PutAnywhere();
  chart->SetAlign(alNone);
  chart->SetAnchors({akLeft, akTop});
  const std::string text = DescribeForm(chart);
  const std::string whole = DescribeForm(form);
  form->SetName("Original");
  auto* copy = New<TForm>(Application());
  ReadForm(whole, copy);
  auto* chart2 = static_cast<TChart*>(copy->FindComponent("Chart"));
  EXPECT_EQ(DescribeForm(chart2), text);
  ExpectSame(*chart, *chart2, "Chart");
  ExpectSame(*first, *copy->FindComponent("First"), "First");
  for (std::size_t i = 0; i < 6; ++i)
    ExpectSame(*chart->Axes()[i], *chart2->Axes()[i], "Axis" + std::to_string(i));
}
INSTANTIATE_TEST_SUITE_P(Seeds, StoredNumbersTest, Seeds(40));
