#include "TCanvas.h"

#include "Clipping.h"
#include "Edges.h"
#include "Figures.h"
#include "Fills.h"
#include "TGraphic.h"
#include "TextOutput.h"

namespace {

constexpr TCanvasState kAll{csHandleValid, csFontValid, csPenValid, csBrushValid};

}  // namespace

void TCanvas::Create() {
  Inherited::Create();
  font_ = New<TFont>();
  brush_ = New<TBrush>();
  pen_ = New<TPen>();
}

void TCanvas::Destroy() {
  SetHandle(nullptr);
  Free(font_);
  Free(brush_);
  Free(pen_);
}

HDC TCanvas::Handle() {
  Changing();
  RequiredState(kAll);
  return handle_;
}

void TCanvas::SetHandle(HDC value) {
  if (handle_ == value) return;
  if (handle_) {
    position_ = MoveToEx(handle_, 0, 0);
    MoveToEx(handle_, position_.X, position_.Y);
    SelectObject(handle_, SystemFont());
    SelectObject(handle_, WhiteBrush());
    SelectObject(handle_, BlackPen());
  }
  handle_ = value;
  ForgetSelected();
  if (handle_) MoveToEx(handle_, position_.X, position_.Y);
}

void TCanvas::ForgetSelected() {
  selectedFont_ = {};
  selectedBrush_ = {};
  selectedPen_ = {};
}

void TCanvas::RequiredState(TCanvasState state) {
  if (!handle_) {
    CreateHandle();
    if (!handle_) throw Exception("Canvas does not allow drawing");
  }
  // Others measure with this one, too, each with its own font.
  if (handle_ == MeasuringDC()) ForgetSelected();
  if (state.Has(csFontValid)) SelectFont();
  if (state.Has(csPenValid)) SelectPen();
  if (state.Has(csBrushValid)) SelectBrush();
}

void TCanvas::SelectFont() {
  const COLORREF color = ColorToRGB(font_->Color());
  if (!selectedFont_.Take(font_->Handle(), font_->Version(), color)) return;
  SelectObject(handle_, font_->Handle());
  SetTextColor(handle_, color);
}

void TCanvas::SelectBrush() {
  const COLORREF color = ColorToRGB(brush_->Color());
  if (!selectedBrush_.Take(brush_->Handle(), brush_->Version(), color)) return;
  SelectObject(handle_, brush_->Handle());
  const bool solid = brush_->Style() == bsSolid;
  // The gaps of a hatch show what is there.
  SetBkColor(handle_, solid ? color : ~color & 0xFFFFFF);
  SetBkMode(handle_, solid ? OPAQUE : TRANSPARENT);
}

void TCanvas::SelectPen() {
  if (!selectedPen_.Take(pen_->Handle(), pen_->Version(), ColorToRGB(pen_->Color()))) return;
  SelectObject(handle_, pen_->Handle());
  SetROP2(handle_, RasterModeOf(pen_->Mode()));
}

template <class Call>
void TCanvas::Paint(Call draw) {
  Changing();
  RequiredState(kAll);
  draw();
  Changed();
}

void TCanvas::MoveTo(int x, int y) {
  RequiredState({csHandleValid});
  MoveToEx(handle_, x, y);
}

void TCanvas::LineTo(int x, int y) {
  Paint([&] { ::LineTo(handle_, x, y); });
}

void TCanvas::Polyline(std::span<const TPoint> points) {
  Paint([&] { ::Polyline(handle_, points); });
}

void TCanvas::Polygon(std::span<const TPoint> points) {
  Paint([&] { ::Polygon(handle_, points); });
}

void TCanvas::Rectangle(const TRect& r) {
  Rectangle(r.Left, r.Top, r.Right, r.Bottom);
}

void TCanvas::Rectangle(int left, int top, int right, int bottom) {
  Paint([&] { ::Rectangle(handle_, left, top, right, bottom); });
}

void TCanvas::RoundRect(int left, int top, int right, int bottom, int ellipseWidth,
                        int ellipseHeight) {
  Paint([&] { ::RoundRect(handle_, left, top, right, bottom, ellipseWidth, ellipseHeight); });
}

void TCanvas::Ellipse(int left, int top, int right, int bottom) {
  Paint([&] { ::Ellipse(handle_, left, top, right, bottom); });
}

void TCanvas::Arc(int left, int top, int right, int bottom, int startX, int startY, int endX,
                  int endY) {
  Paint([&] { ::Arc(handle_, {left, top, right, bottom}, {startX, startY}, {endX, endY}); });
}

void TCanvas::Pie(int left, int top, int right, int bottom, int startX, int startY, int endX,
                  int endY) {
  Paint([&] { ::Pie(handle_, {left, top, right, bottom}, {startX, startY}, {endX, endY}); });
}

void TCanvas::FillRect(const TRect& rect) {
  Paint([&] { ::FillRect(handle_, rect, brush_->Handle()); });
}

void TCanvas::FrameRect(const TRect& rect) {
  Paint([&] { ::FrameRect(handle_, rect, brush_->Handle()); });
}

void TCanvas::DrawFocusRect(const TRect& rect) {
  Paint([&] { ::DrawFocusRect(handle_, rect); });
}

TColor TCanvas::Pixels(int x, int y) {
  RequiredState({csHandleValid});
  return static_cast<TColor>(GetPixel(handle_, x, y));
}

void TCanvas::SetPixels(int x, int y, TColor value) {
  Paint([&] { SetPixel(handle_, x, y, ColorToRGB(value)); });
}

void TCanvas::TextOut(int x, int y, std::string_view text) {
  Paint([&] { ::TextOut(handle_, x, y, text); });
  MoveTo(x + TextWidth(text), y);
}

void TCanvas::TextRect(const TRect& rect, int x, int y, std::string_view text) {
  Paint([&] {
    const unsigned fill = brush_->Style() == bsClear ? 0u : unsigned{ETO_OPAQUE};
    ExtTextOut(handle_, x, y, ETO_CLIPPED | fill, rect, text);
  });
}

TSize TCanvas::TextExtent(std::string_view text) {
  RequiredState({csHandleValid, csFontValid});
  return GetTextExtentPoint32(handle_, text);
}

void TCanvas::CopyRect(const TRect& to, TCanvas* canvas, const TRect& from) {
  Paint([&] {
    canvas->RequiredState({csHandleValid, csBrushValid});
    StretchBlt(handle_, to.Left, to.Top, to.Width(), to.Height(), canvas->handle_, from.Left,
               from.Top, from.Width(), from.Height(), copyMode_);
  });
}

void TCanvas::Draw(int x, int y, TGraphic* graphic) {
  if (graphic) StretchDraw(Bounds(x, y, graphic->Width(), graphic->Height()), graphic);
}

void TCanvas::StretchDraw(const TRect& rect, TGraphic* graphic) {
  if (!graphic || graphic->IsEmpty()) return;
  Paint([&] { graphic->Draw(this, rect); });
}

TRect TCanvas::ClipRect() {
  RequiredState({csHandleValid});
  TRect box;
  GetClipBox(handle_, box);
  return box;
}
