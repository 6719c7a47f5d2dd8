#include "Compare.h"
#include "ControlUnits.h"
#include "Desk.h"
#include "Desktop.h"
#include "TApplication.h"
#include "TCustomForm.h"
#include "TcxPageControl.h"
#include "Theme.h"
#include "UiControlUnits.h"

// A page control with 100 tabs, from the call to pixels on the screen. Beside it plain canvas calls
// bring the same ground, page and captions to another window.

namespace {

constexpr int kWidth = 1000;
constexpr int kHeight = 500;
constexpr int kCount = 100;

TForm* MakeWindow() {
  auto* form = New<TForm>(Application());
  form->SetBorderStyle(bsNone);
  form->SetBounds(0, 0, kWidth, kHeight);
  form->Show();
  Application()->ProcessMessages();
  return form;
}

class Book {
 public:
  explicit Book(bool multiLine) {
    control_ = New<TcxPageControl>(MakeWindow());
    control_->LookAndFeel()->SetNativeStyle(true);
    control_->SetMultiLine(multiLine);
    control_->SetAlign(alClient);
    for (int i = 1; i <= kCount; ++i) {
      auto* page = New<TcxTabSheet>(control_);
      page->SetCaption("Page " + std::to_string(i));
      page->SetPageControl(control_);
    }
    control_->SetParent(static_cast<TForm*>(control_->Owner()));
    Application()->ProcessMessages();
    plain_ = MakeWindow();
    plain_->Canvas()->Font()->Assign(control_->Font());
  }
  ~Book() { Application()->DestroyComponents(); }

  TcxPageControl* operator->() const { return control_; }

  void DrawPlain() {
    TCanvas* canvas = plain_->Canvas();
    canvas->Brush()->SetColor(clBtnFace);
    canvas->FillRect({0, 0, kWidth, kHeight});
    const HTHEME theme = OpenThemeData("Tab");
    TRect page = control_->GetDisplayRect();
    InflateRect(page, 2, 2);
    DrawThemeBackground(theme, canvas->Handle(), TABP_PANE, 1, page);
    canvas->Brush()->SetStyle(bsClear);
    for (int i = control_->FirstPaintedTab(); i <= control_->LastPaintedTab(); ++i) {
      const TRect tab = control_->TabBounds(i);
      const std::string caption = control_->VisibleTab(i)->Caption();
      const TSize size = canvas->TextExtent(caption);
      canvas->TextOut((tab.Left + tab.Right - size.cx) / 2, (tab.Top + tab.Bottom - size.cy) / 2,
                      caption);
    }
    Application()->ProcessMessages();
  }

 private:
  const Desk desk_;
  const UnitRun units_{UiControlUnits()};
  TcxPageControl* control_ = nullptr;
  TForm* plain_ = nullptr;
};

void PaintedInRows(benchmark::State& state) {
  Book book(true);
  Compare(
      state,
      [&] {
        book->Invalidate();
        book->ActivePage()->Invalidate();
        Application()->ProcessMessages();
      },
      [&] { book.DrawPlain(); });
}
BENCHMARK(PaintedInRows)->UseManualTime();

void ScrolledByATab(benchmark::State& state) {
  Book book(false);
  int step = 1;
  Compare(
      state,
      [&] {
        if (book->FirstShownTab() == 0) step = 1;
        if (book->NavigatorButtonState(nbBottomRight) == nbsDisabled) step = -1;
        book->ScrollBy(step);
        Application()->ProcessMessages();
      },
      [&] { book.DrawPlain(); });
}
BENCHMARK(ScrolledByATab)->UseManualTime();

// One by one, as programs do it. Twice as many take about twice as long.
template <class Control, class Add>
void AddOneByOne(benchmark::State& state, Add add) {
  const Desk desk;
  const UnitRun units(UiControlUnits());
  for (auto _ : state) {
    TForm* form = MakeWindow();
    auto* control = New<Control>(form);
    control->LookAndFeel()->SetNativeStyle(true);
    control->SetAlign(alClient);
    control->SetParent(form);
    for (int i = 1; i <= state.range(0); ++i) add(control, "Tab " + std::to_string(i));
    Application()->ProcessMessages();
    state.PauseTiming();
    Free(form);
    state.ResumeTiming();
  }
}

void AddingTabs(benchmark::State& state) {
  AddOneByOne<TcxTabControl>(
      state, [](auto* control, const std::string& caption) { control->Tabs()->Add(caption); });
}
BENCHMARK(AddingTabs)->Arg(1000)->Arg(2000)->Unit(benchmark::kMillisecond);

void AddingPages(benchmark::State& state) {
  AddOneByOne<TcxPageControl>(state, [](auto* control, const std::string& caption) {
    auto* page = New<TcxTabSheet>(control);
    page->SetCaption(caption);
    page->SetPageControl(control);
  });
}
BENCHMARK(AddingPages)->Arg(1000)->Arg(2000)->Unit(benchmark::kMillisecond);

}  // namespace
