#include "TColorFields.h"

#include <algorithm>

#include "Fills.h"
#include "Input.h"
#include "PictureFiles.h"
#include "SolidBrush.h"
#include "Store.h"
#include "SystemColors.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "Theme.h"
#include "Tones.h"

// --- The usual colours ---

void TColorGrid::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetControlStyle({csCaptureMouse, csClickEvents, csDoubleClicks});
  SetBounds(0, 0, kColumns * kCell, kRows * kCell);
  SetTabStop(true);
}

// Greys in the first row, then seven hues and a brown from light to dark.
COLORREF TColorGrid::ColorAt(int cell) {
  const int row = cell / kColumns;
  const int column = cell % kColumns;
  if (row == 0) return ColorOf({0, 0, column / (kColumns - 1.0)});
  constexpr double lightness[] = {0.85, 0.7, 0.5, 0.35, 0.2};
  constexpr double hues[] = {0, 30, 55, 120, 180, 220, 275, 320};
  return ColorOf({hues[column] / 360, row == 3 ? 1.0 : 0.75, lightness[row - 1]});
}

// The keyboard starts at the nearest one.
void TColorGrid::ShowColor(COLORREF color) {
  const auto distance = [color](int cell) {
    int sum = 0;
    for (int shift = 0; shift < 24; shift += 8) {
      const int step =
          static_cast<int>(color >> shift & 255) - static_cast<int>(ColorAt(cell) >> shift & 255);
      sum += step * step;
    }
    return sum;
  };
  cell_ = 0;
  for (int cell = 1; cell < kColumns * kRows; ++cell)
    if (distance(cell) < distance(cell_)) cell_ = cell;
  marked_ = distance(cell_) == 0;
  Invalidate();
}

void TColorGrid::Choose(int cell) {
  cell_ = std::clamp(cell, 0, kColumns * kRows - 1);
  marked_ = true;
  Invalidate();
  OnChoose(this);
}

void TColorGrid::Paint() {
  const HDC dc = Canvas()->Handle();
  for (int cell = 0; cell < kColumns * kRows; ++cell) {
    const TRect room = Bounds(cell % kColumns * kCell, cell / kColumns * kCell, kCell, kCell);
    TRect inside = room;
    InflateRect(inside, -3, -3);
    FillRect(dc, inside, SolidBrush(ColorAt(cell)));
    FrameRect(dc, inside, SolidBrush(ToneColor(Tones::kMarkBorder)));
    if (cell != cell_ || (!marked_ && !Focused())) continue;
    if (!Focused())
      FrameRect(dc, room, SolidBrush(ToneColor(Tones::kMark)));
    else if (!DrawThemeFocus(dc, room))
      FrameRect(dc, room, GetSysColorBrush(COLOR_HIGHLIGHT));
  }
}

void TColorGrid::Dispatch(TMessage& message) {
  if (message.Msg == WM_GETDLGCODE) {
    message.Result = DLGC_WANTARROWS;
    return;
  }
  Inherited::Dispatch(message);
  if (message.Msg == WM_SETFOCUS || message.Msg == WM_KILLFOCUS) Invalidate();
}

void TColorGrid::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  const int column = cell_ % kColumns;
  if (key == VK_LEFT && column > 0) Choose(cell_ - 1);
  if (key == VK_RIGHT && column < kColumns - 1) Choose(cell_ + 1);
  if (key == VK_UP && cell_ >= kColumns) Choose(cell_ - kColumns);
  if (key == VK_DOWN && cell_ < kColumns * (kRows - 1)) Choose(cell_ + kColumns);
  if (key == VK_SPACE) Choose(cell_);
}

void TColorGrid::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseDown(button, shift, x, y);
  if (button != mbLeft) return;
  SetFocus();
  Choose(std::clamp(y / kCell, 0, kRows - 1) * kColumns + std::clamp(x / kCell, 0, kColumns - 1));
}

// --- All colours ---

void TColorPlane::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetControlStyle({csCaptureMouse, csClickEvents});
  SetBounds(0, 0, 206, 144);
}

void TColorPlane::Destroy() {
  Free(field_);
}

void TColorPlane::ShowTone(const ColorTone& tone) {
  tone_ = tone;
  Invalidate();
}

void TColorPlane::DrawField() {
  const TRect field = FieldRect();
  field_ = New<TBitmap>();
  PixelImage image(field.Width(), field.Height());
  for (int y = 0; y < image.height; ++y)
    for (int x = 0; x < image.width; ++x)
      image.Row(y)[x] =
          0xFF000000 | ToneColor(ColorOf({static_cast<double>(x) / image.width,
                                          1 - static_cast<double>(y) / (image.height - 1), 0.5}));
  field_->SetImage(image);
}

void TColorPlane::Paint() {
  if (!field_) DrawField();
  const HDC dc = Canvas()->Handle();
  const TRect field = FieldRect();
  Canvas()->Draw(0, 0, field_);
  FrameRect(dc, field, SolidBrush(ToneColor(Tones::kMarkBorder)));
  // A ring that is seen on every colour.
  const int x = static_cast<int>(tone_.hue * (field.Width() - 1));
  const int y = static_cast<int>((1 - tone_.saturation) * (field.Height() - 1));
  FrameRect(dc, {x - 4, y - 4, x + 5, y + 5}, SolidBrush(0xFFFFFF));
  FrameRect(dc, {x - 5, y - 5, x + 6, y + 6}, SolidBrush(0));

  const TRect strip = StripRect();
  for (int line = strip.Top; line < strip.Bottom; ++line)
    FillRect(dc, {strip.Left, line, strip.Right, line + 1},
             SolidBrush(ColorOf({tone_.hue, tone_.saturation, 1 - line / (strip.Height() - 1.0)})));
  FrameRect(dc, strip, SolidBrush(ToneColor(Tones::kMarkBorder)));
  const int at = static_cast<int>((1 - tone_.lightness) * (strip.Height() - 1));
  FrameRect(dc, {strip.Left, at - 2, strip.Right, at + 3}, SolidBrush(0));
  FrameRect(dc, {strip.Left + 1, at - 1, strip.Right - 1, at + 2}, SolidBrush(0xFFFFFF));
}

void TColorPlane::Follow(int x, int y) {
  const TRect field = FieldRect();
  const double down = std::clamp(y / (field.Height() - 1.0), 0.0, 1.0);
  if (dragged_ == Part::Strip) {
    tone_.lightness = 1 - down;
  } else {
    tone_.hue = std::clamp(static_cast<double>(x) / field.Width(), 0.0, 0.999);
    tone_.saturation = 1 - down;
    // Black and white have no hue to be seen.
    if (tone_.lightness <= 0 || tone_.lightness >= 1) tone_.lightness = 0.5;
  }
  Invalidate();
  OnChoose(this);
}

void TColorPlane::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseDown(button, shift, x, y);
  if (button != mbLeft) return;
  dragged_ = x >= StripRect().Left - 5 ? Part::Strip : Part::Field;
  Follow(x, y);
}

void TColorPlane::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (dragged_ != Part::None && shift.Has(ssLeft)) Follow(x, y);
}

void TColorPlane::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  dragged_ = Part::None;
  Inherited::MouseUp(button, shift, x, y);
}
