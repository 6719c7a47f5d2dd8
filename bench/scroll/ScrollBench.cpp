#include <cairo.h>

#include "Compare.h"
#include "Desk.h"
#include "FoundationUnits.h"
#include "TApplication.h"
#include "TCustomForm.h"
#include "TRowsControl.h"
#include "Units.h"

// A list of 100,000 rows scrolls by a page: input to pixels on the screen, with both scroll bars.
// Beside it the same rows are drawn onto the screen by plain calls.

namespace {

constexpr int kWidth = 1000;
constexpr int kHeight = 700;

class ScrollingList {
 public:
  ScrollingList() {
    auto* form = New<TForm>(Application());
    form->SetBounds(0, 0, kWidth + 40, kHeight + 60);
    form->Show();
    rows_ = New<TRowsControl>(form);
    rows_->rowWidth = 1600;
    rows_->SetBounds(10, 10, kWidth, kHeight);
    rows_->SetParent(form);
    Application()->ProcessMessages();
  }
  ~ScrollingList() { Application()->DestroyComponents(); }

  TRowsControl* operator->() const { return rows_; }
  void NextPage() {
    const int next = rows_->topRow + rows_->VisibleRows();
    rows_->SetTopRow(next < rows_->rowCount - 100 ? next : 0);
    Application()->ProcessMessages();
  }

 private:
  const Desk desk_;
  const UnitRun units_{FoundationUnits()};
  TRowsControl* rows_ = nullptr;
};

TCanvas* PlainWindow() {
  auto* form = New<TForm>(Application());
  form->SetBounds(0, 0, kWidth + 40, kHeight + 60);
  form->Show();
  Application()->ProcessMessages();
  return form->Canvas();
}

template <class DrawRow>
void DrawPage(const ScrollingList& list, DrawRow drawRow) {
  const int last = list->topRow + list->VisibleRows();
  for (int row = list->topRow; row <= last; ++row)
    drawRow("Row " + std::to_string(row + 1), list->RowBounds(row));
}

void APageBesidePlainCalls(benchmark::State& state) {
  ScrollingList list;
  TCanvas* canvas = PlainWindow();
  canvas->Font()->Assign(list->Font());
  Compare(
      state, [&] { list.NextPage(); },
      [&] {
        DrawPage(list, [&](const std::string& text, const TRect& rect) {
          canvas->Brush()->SetColor(clWindow);
          canvas->FillRect(rect);
          canvas->Brush()->SetStyle(bsClear);
          for (int column = 0; column < list->rowWidth; column += 200)
            canvas->TextOut(rect.Left + column + 4, rect.Top + 2, text);
        });
        Application()->ProcessMessages();
      });
}
BENCHMARK(APageBesidePlainCalls)->UseManualTime();

void APageBesideCairo(benchmark::State& state) {
  ScrollingList list;
  cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_RGB24, kWidth, kHeight);
  cairo_t* cairo = cairo_create(surface);
  cairo_select_font_face(cairo, "DejaVu Sans Condensed", CAIRO_FONT_SLANT_NORMAL,
                         CAIRO_FONT_WEIGHT_NORMAL);
  cairo_set_font_size(cairo, 11);
  Compare(
      state, [&] { list.NextPage(); },
      [&] {
        DrawPage(list, [&](const std::string& text, const TRect& rect) {
          cairo_set_source_rgb(cairo, 1, 1, 1);
          cairo_rectangle(cairo, rect.Left, rect.Top, rect.Width(), rect.Height());
          cairo_fill(cairo);
          cairo_set_source_rgb(cairo, 0, 0, 0);
          for (int column = 0; column < list->rowWidth; column += 200) {
            cairo_move_to(cairo, rect.Left + column + 4, rect.Top + 13);
            cairo_show_text(cairo, text.c_str());
          }
        });
      });
  cairo_destroy(cairo);
  cairo_surface_destroy(surface);
}
BENCHMARK(APageBesideCairo)->UseManualTime();

// By one row, as the wheel and the arrows do.
void ALineBesidePlainCalls(benchmark::State& state) {
  ScrollingList list;
  TCanvas* canvas = PlainWindow();
  const int height = list->RowHeight();
  Compare(
      state,
      [&] {
        list->SetTopRow(list->topRow < 90'000 ? list->topRow + 1 : 0);
        Application()->ProcessMessages();
      },
      [&] {
        canvas->CopyRect({0, 0, kWidth, kHeight - height}, canvas, {0, height, kWidth, kHeight});
        Application()->ProcessMessages();
      });
}
BENCHMARK(ALineBesidePlainCalls)->UseManualTime();

}  // namespace
