#pragma once

#include "ColorTones.h"
#include "TCustomControl.h"

class TBitmap;

// The usual colours, to be chosen by mouse and arrows.
class TColorGrid : public TCustomControl {
  CLASS(TColorGrid, TCustomControl)
 public:
  static constexpr int kColumns = 8;
  static constexpr int kRows = 6;
  static constexpr int kCell = 24;
  void Create(TComponent* owner) override;
  // The cell with this colour, if there is one, is marked.
  void ShowColor(COLORREF color);
  COLORREF Color() const { return ColorAt(cell_); }
  static COLORREF ColorAt(int cell);
  TNotifyEvent OnChoose;

 protected:
  void Paint() override;
  void Dispatch(TMessage& message) override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;

 private:
  void Choose(int cell);
  int cell_ = 0;
  bool marked_ = false;
};

// All colours: a field of hues and saturations, and beside it a strip from dark to light.
class TColorPlane : public TCustomControl {
  CLASS(TColorPlane, TCustomControl)
 public:
  void Create(TComponent* owner) override;
  const ColorTone& Tone() const { return tone_; }
  void ShowTone(const ColorTone& tone);
  TNotifyEvent OnChoose;

 protected:
  void Destroy() override;
  void Paint() override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;

 private:
  enum class Part : std::uint8_t { None, Field, Strip };
  TRect FieldRect() { return {0, 0, ClientWidth() - 26, ClientHeight()}; }
  TRect StripRect() { return {ClientWidth() - 16, 0, ClientWidth(), ClientHeight()}; }
  void Follow(int x, int y);
  void DrawField();

  ColorTone tone_;
  TBitmap* field_ = nullptr;  // it never changes
  Part dragged_ = Part::None;
};
