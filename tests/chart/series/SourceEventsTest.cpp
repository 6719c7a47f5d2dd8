#include "ChartTest.h"
#include "TTeeFunction.h"
#include "TTeeSeriesSource.h"

namespace {

class TThreePoints : public TTeeSeriesSource {
  CLASS(TThreePoints, TTeeSeriesSource)
 public:
  void LoadPoints() override {
    TChartSeries* series = Series();
    series->Update([series] {
      series->Clear();
      for (double value : {7.0, 8.0, 9.0}) series->AddPoint(value);
    });
  }
};

class TSumFunction : public TTeeFunction {
  CLASS(TSumFunction, TTeeFunction)
 protected:
  double CalculateValues(const std::vector<double>& values) override {
    return static_cast<double>(values.size());
  }
};

enum class Deed {
  FreesSource,
  FreesCopy,
  FreesSecondCopy,
  FreesComponent,
  FreesFunction,
  FreesChart,
  FreesForm,
  ClearsSource,
  DropsSources,
  Raises,
  Count
};

// Hears of what happens to the copies of a series, and answers once.
class TMeddler : public TObject {
  CLASS(TMeddler, TObject)
 public:
  ObjectLink<TForm> form;
  ObjectLink<TChart> chart;
  ObjectLink<TAreaSeries> source;
  ObjectLink<TAreaSeries> copy;
  ObjectLink<TAreaSeries> secondCopy;
  ObjectLink<TTeeSeriesSource> component;
  ObjectLink<TTeeFunction> function;
  Deed deed = Deed::Count;
  int wait = 0;  // so many calls pass before

  void Cleared(TChartSeries*) { Do(); }
  void Added(TChartSeries*, int) { Do(); }
  void Asked(TChartSeries*, bool&) { Do(); }
  void Validated(TCustomAxisPanel*, TChartSeries*, TComponent*, bool&) { Do(); }

 private:
  template <class T>
  void End(const ObjectLink<T>& link) {
    T* object = link.Get();
    Free(object);
  }
  void Do() {
    if (wait-- != 0) return;
    switch (deed) {
      case Deed::FreesSource:
        return End(source);
      case Deed::FreesCopy:
        return End(copy);
      case Deed::FreesSecondCopy:
        return End(secondCopy);
      case Deed::FreesComponent:
        return End(component);
      case Deed::FreesFunction:
        return End(function);
      case Deed::FreesChart:
        return End(chart);
      case Deed::FreesForm:
        return End(form);
      case Deed::ClearsSource:
        return source ? source->Clear() : void();
      case Deed::DropsSources:
        return copy ? copy->SetDataSource(nullptr) : void();
      default:
        throw Exception("raised");
    }
  }
};

class SourceEventsTest : public ChartTest, public testing::WithParamInterface<int> {
 protected:
  template <class Body>
  void Step(Body body) {
    if (!meddler->chart || !meddler->source || !meddler->copy || !meddler->secondCopy) return;
    try {
      body();
    } catch (const EAbort&) {
    } catch (const Exception& error) {
      EXPECT_EQ(meddler->deed, Deed::Raises) << error.Message();
    }
  }

  void Try(int event, int wait, Deed deed) {
    SCOPED_TRACE(testing::Message() << "after " << wait << ", deed " << static_cast<int>(deed));
    TForm* form = MakeForm(400, 250);
    TChart* chart = MakeChart(form);
    TMeddler* m = meddler.get();
    m->form = form;
    m->chart = chart;
    m->source = AddSeries(chart, {1, 2, 3});
    m->copy = AddSeries(chart);
    m->secondCopy = AddSeries(chart);
    m->component = New<TThreePoints>(form);
    m->function = New<TSumFunction>(form);
    m->deed = deed;
    m->wait = wait;
    for (TAreaSeries* series : {m->copy.Get(), m->secondCopy.Get()}) {
      series->SetStyle({fcAdditions, fcDeletions, fcModifications, fcClears});
      if (event == 0) series->OnClearValues = TSeriesOnClear::Of<&TMeddler::Cleared>(m);
      if (event == 1) series->OnAfterAdd = TSeriesOnAfterAdd::Of<&TMeddler::Added>(m);
      if (event == 2) series->OnBeforeAdd = TSeriesOnBeforeAdd::Of<&TMeddler::Asked>(m);
    }
    if (event == 3) chart->OnValidDataSource = TValidDataSourceEvent::Of<&TMeddler::Validated>(m);
    if (event == 4) chart->OnRemoveSeries = TSeriesNotifyEvent::Of<&TMeddler::Cleared>(m);
    if (event == 5) chart->OnAddSeries = TSeriesNotifyEvent::Of<&TMeddler::Cleared>(m);

    Step([&] { m->copy->SetDataSource(m->source.Get()); });
    Step([&] { m->secondCopy->SetDataSource(m->source.Get()); });
    Step([&] { m->source->AddPoint(4); });
    Step([&] { m->source->AddPoint(5); });
    Step([&] { m->source->DeletePoints(0, 2); });
    Step([&] { m->source->Update([&] { m->source->AddPoint(6); }); });
    Step([&] {
      if (m->function) m->copy->AttachFunction(m->function.Get());
    });
    Step([&] {
      if (m->function) m->function->SetPeriod(1);
    });
    Step([&] {
      if (m->component) m->component->SetSeries(m->secondCopy.Get());
    });
    Step([&] {
      if (m->component) m->component->SetActive(true);
    });
    Step([&] {
      if (m->component) m->component->SetSeries(m->copy.Get());
    });
    Step([&] {
      if (m->component) m->component->SetActive(false);
    });
    Step([&] { m->copy->FillSampleValues(3); });
    Step([&] { m->source->Clear(); });
    Step([&] { m->copy->SetParentChart(nullptr); });
    Step([&] { m->copy->SetParentChart(m->chart.Get()); });
    if (m->chart) Show(m->chart.Get());
    if (m->form) Free(form);
  }

  Owned<TMeddler> meddler = MakeOwned<TMeddler>();
};

}  // namespace

TEST_P(SourceEventsTest, MayDoAnything) {
  for (int wait = 0; wait < 12; ++wait)
    for (int deed = 0; deed < static_cast<int>(Deed::Count); ++deed)
      Try(GetParam(), wait, static_cast<Deed>(deed));
}
INSTANTIATE_TEST_SUITE_P(Events, SourceEventsTest, testing::Range(0, 6));
