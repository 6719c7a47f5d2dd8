#pragma once

#include "DisplayDevice.h"
#include "PixelRegion.h"

// The pixels of a top-level window, its children's among them, on the display.
class Surface final : public DrawTarget {
 public:
  Surface(DisplayDevice& display, const DeviceWindowKind& kind, const TRect& area);
  ~Surface();
  Surface(const Surface&) = delete;
  Surface& operator=(const Surface&) = delete;

  DeviceWindow Id() const { return id_; }
  const DeviceWindowKind& Kind() const { return kind_; }
  void SetKind(const DeviceWindowKind& kind);
  // What it covers of the screen, without the desktop's frame.
  const TRect& Area() const { return area_; }
  TPoint Corner() const { return {area_.Left, area_.Top}; }
  void SetArea(const TRect& area);
  // The display has moved or sized it.
  void AreaChanged(const TRect& area) { area_ = area; }

  PixelBuffer Pixels() override { return display_.Pixels(id_); }
  bool KeepsAlpha() const override { return kind_.blended; }
  void Changed(const TRect& area) override;
  void Changed(const PixelRegion& screenArea);

  // What of it other windows cover though the display would not see to it; in its own pixels.
  const PixelRegion& Covered() const { return covered_; }
  void SetCovered(PixelRegion value) { covered_ = std::move(value); }

  // Moves the pixels that end up in an area of the screen.
  void MovePixels(const PixelRegion& destination, TPoint by);

  bool HasChanges() const { return !recent_.IsEmpty() || !changed_.IsEmpty(); }
  // Sends to the screen what has changed and waits for no paint (both on the screen).
  void Present(const PixelRegion& unpainted);

 private:
  DisplayDevice& display_;
  DeviceWindowKind kind_;
  TRect area_;
  DeviceWindow id_;
  PixelRegion covered_;
  PixelRegion changed_;  // in its own pixels
  TRect recent_;         // the latest changes, together; most drawing stays near
};
