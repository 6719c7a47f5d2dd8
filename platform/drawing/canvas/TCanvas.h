#pragma once

#include <span>

#include "Blits.h"
#include "TBrush.h"
#include "TFont.h"
#include "TPen.h"

class TGraphic;

enum TCanvasStates : std::uint8_t { csHandleValid, csFontValid, csPenValid, csBrushValid };
using TCanvasState = Set<TCanvasStates>;

// A device context with a font, a brush and a pen of its own. The context is made when it is first
// needed, or given from outside.
class TCanvas : public TPersistent {
  CLASS(TCanvas, TPersistent)
 public:
  void Create() override;

  // With the font, brush and pen selected.
  HDC Handle();
  // Takes the canvas's objects out of the old context. The canvas does not own the new one; nil
  // detaches.
  void SetHandle(HDC value);
  bool HandleAllocated() const { return static_cast<bool>(handle_); }
  // Selects what has changed since it was last selected, before calls that go to the context.
  void RequiredState(TCanvasState state);
  // Selects everything anew: after the context got back an earlier state.
  void ForgetSelected();

  // They nest. While locked, the canvas keeps its context.
  void Lock() { ++lockCount_; }
  virtual void Unlock() { --lockCount_; }
  int LockCount() const { return lockCount_; }

  TFont* Font() const { return font_; }
  void SetFont(TFont* value) { font_->Assign(value); }
  TBrush* Brush() const { return brush_; }
  void SetBrush(TBrush* value) { brush_->Assign(value); }
  TPen* Pen() const { return pen_; }
  void SetPen(TPen* value) { pen_->Assign(value); }
  // How CopyRect and Draw combine.
  std::uint32_t CopyMode() const { return copyMode_; }
  void SetCopyMode(std::uint32_t value) { copyMode_ = value; }

  // Before and after each drawing call.
  TNotifyEvent OnChanging;
  TNotifyEvent OnChange;

  void MoveTo(int x, int y);
  void LineTo(int x, int y);
  void Polyline(std::span<const TPoint> points);
  void Polygon(std::span<const TPoint> points);
  void Rectangle(const TRect& rect);
  void Rectangle(int left, int top, int right, int bottom);
  void RoundRect(int left, int top, int right, int bottom, int ellipseWidth, int ellipseHeight);
  void Ellipse(int left, int top, int right, int bottom);
  void Arc(int left, int top, int right, int bottom, int startX, int startY, int endX, int endY);
  void Pie(int left, int top, int right, int bottom, int startX, int startY, int endX, int endY);
  void FillRect(const TRect& rect);
  void FrameRect(const TRect& rect);
  void DrawFocusRect(const TRect& rect);

  // -1 outside of what can be seen.
  TColor Pixels(int x, int y);
  void SetPixels(int x, int y, TColor value);

  void TextOut(int x, int y, std::string_view text);
  void TextRect(const TRect& rect, int x, int y, std::string_view text);
  TSize TextExtent(std::string_view text);
  int TextWidth(std::string_view text) { return TextExtent(text).cx; }
  int TextHeight(std::string_view text) { return TextExtent(text).cy; }

  // Stretches when the sizes differ.
  void CopyRect(const TRect& to, TCanvas* canvas, const TRect& from);
  // Nothing for nil or an empty picture.
  void Draw(int x, int y, TGraphic* graphic);
  void StretchDraw(const TRect& rect, TGraphic* graphic);
  TRect ClipRect();

 protected:
  void Destroy() override;
  // Calls SetHandle with a context; an empty canvas cannot draw and says so.
  virtual void CreateHandle() {}
  virtual void Changing() { OnChanging(this); }
  virtual void Changed() { OnChange(this); }

 private:
  template <class Call>
  void Paint(Call draw);
  void SelectFont();
  void SelectBrush();
  void SelectPen();

  // What was last selected, and in which version.
  template <class H>
  struct Selected {
    H handle;
    unsigned version = 0;
    COLORREF color = 0;
    bool Take(H newHandle, unsigned newVersion, COLORREF newColor) {
      if (handle == newHandle && version == newVersion && color == newColor) return false;
      *this = {newHandle, newVersion, newColor};
      return true;
    }
  };

  HDC handle_;
  TFont* font_ = nullptr;
  TBrush* brush_ = nullptr;
  TPen* pen_ = nullptr;
  Selected<HFONT> selectedFont_;
  Selected<HBRUSH> selectedBrush_;
  Selected<HPEN> selectedPen_;
  TPoint position_;
  std::uint32_t copyMode_ = SRCCOPY;
  int lockCount_ = 0;
};
