#include <algorithm>
#include <vector>

#include "Compare.h"
#include "ControlUnits.h"
#include "Desktop.h"
#include "OffscreenDisplay.h"
#include "RoundPath.h"
#include "TApplication.h"
#include "TButton.h"
#include "TCheckBox.h"
#include "TCustomEdit.h"
#include "TFont.h"
#include "TLabel.h"
#include "WindowPainting.h"

// A window with 200 controls is painted anew, beside a plain program that draws the same shapes and
// texts with Cairo and brings them to the same screen.

namespace {

constexpr int kWidth = 1000;
constexpr int kHeight = 700;
constexpr int kCount = 200;

TRect CellOf(int i) {
  const int x = i % 10 * 100;
  const int y = i / 10 * 35;
  return {x + 4, y + 6, x + 96, y + 31};
}
std::string TextOf(int i) {
  return "Control " + std::to_string(i);
}

template <class T>
void Add(TForm* form, int i) {
  auto* control = New<T>(form);
  control->SetBoundsRect(CellOf(i));
  control->SetCaption(TextOf(i));
  control->SetParent(form);
}

TForm* MakeForm() {
  auto* form = New<TForm>(Application());
  form->SetBorderStyle(bsNone);
  form->SetBounds(0, 0, kWidth, kHeight);
  form->Font()->SetName("Calibri");
  form->Font()->SetHeight(-13);
  for (int i = 0; i < kCount; i += 4) {
    Add<TButton>(form, i);
    Add<TEdit>(form, i + 1);
    Add<TCheckBox>(form, i + 2);
    Add<TLabel>(form, i + 3);
  }
  form->Show();
  Application()->ProcessMessages();
  return form;
}

class PlainProgram {
 public:
  PlainProgram() : shown_(static_cast<std::size_t>(kWidth * kHeight)) {
    surface_ = cairo_image_surface_create(CAIRO_FORMAT_RGB24, kWidth, kHeight);
    cairo_ = cairo_create(surface_);
    cairo_select_font_face(cairo_, "Carlito", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(cairo_, 13);
  }
  ~PlainProgram() {
    cairo_destroy(cairo_);
    cairo_surface_destroy(surface_);
  }

  void Paint() {
    SetColor(0xF3F4F6);
    cairo_paint(cairo_);
    for (int i = 0; i < kCount; ++i) {
      TRect cell = CellOf(i);
      switch (i % 4) {
        case 0:
          Box(cell, 0xC9CED6, 0xFFFFFF, 0xF5F6F8, 5);
          Text(i, cell.Left + 18, cell.Top + 17);
          break;
        case 1:
          Box(cell, 0xC9CED6, 0xFFFFFF, 0xFFFFFF, 5);
          Text(i, cell.Left + 5, cell.Top + 17);
          break;
        case 2:
          Box(Bounds(cell.Left + 1, cell.Top + 6, 13, 13), 0x8A939F, 0xFFFFFF, 0xFFFFFF, 3);
          Text(i, cell.Left + 22, cell.Top + 17);
          break;
        default:
          Text(i, cell.Left, cell.Top + 12);
      }
    }
    cairo_surface_flush(surface_);
    const auto* pixels = reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(surface_));
    std::copy_n(pixels, shown_.size(), shown_.begin());
    benchmark::ClobberMemory();
  }

 private:
  void SetColor(std::uint32_t color) {
    cairo_set_source_rgb(cairo_, (color >> 16) / 255.0, (color >> 8 & 255) / 255.0,
                         (color & 255) / 255.0);
  }
  void Box(const TRect& rect, std::uint32_t border, std::uint32_t top, std::uint32_t bottom,
           int radius) {
    SetColor(border);
    RoundPath(cairo_, rect, 0, radius);
    cairo_fill(cairo_);
    RoundPath(cairo_, rect, 1, radius - 1);
    if (top == bottom) {
      SetColor(top);
      cairo_fill(cairo_);
      return;
    }
    cairo_pattern_t* gradient = cairo_pattern_create_linear(0, rect.Top, 0, rect.Bottom);
    cairo_pattern_add_color_stop_rgb(gradient, 0, 1, 1, 1);
    cairo_pattern_add_color_stop_rgb(gradient, 1, 0.96, 0.96, 0.97);
    cairo_set_source(cairo_, gradient);
    cairo_fill(cairo_);
    cairo_pattern_destroy(gradient);
  }
  void Text(int i, int x, int y) {
    SetColor(0x1F2328);
    cairo_move_to(cairo_, x, y);
    cairo_show_text(cairo_, TextOf(i).c_str());
  }

  cairo_surface_t* surface_;
  cairo_t* cairo_;
  std::vector<std::uint32_t> shown_;
};

void RepaintingAForm(benchmark::State& state) {
  OpenDisplay(std::make_unique<OffscreenDisplay>());
  {
    const UnitRun units(ControlUnits());
    const HWND form = MakeForm()->Handle();
    PlainProgram plain;
    Compare(
        state,
        [&] {
          RedrawWindow(form, nullptr, {}, RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
          Application()->ProcessMessages();
        },
        [&] { plain.Paint(); });
  }
  CloseDisplay();
}
BENCHMARK(RepaintingAForm)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
