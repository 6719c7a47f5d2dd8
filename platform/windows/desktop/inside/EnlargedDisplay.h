#pragma once

#include <unordered_map>

#include "DisplayDevice.h"

// A display with more pixels than people can tell apart: each of the program's is shown as a square
// of that many, and nothing else knows of it.
class EnlargedDisplay final : public DisplayDevice, private DeviceEvents {
 public:
  EnlargedDisplay(std::unique_ptr<DisplayDevice> device, int factor);

  std::int64_t Now() override { return device_->Now(); }
  std::int64_t CalendarTime() override { return device_->CalendarTime(); }
  void Wait(std::int64_t until, std::span<const int> files) override {
    device_->Wait(until, files);
  }
  void SetEvents(DeviceEvents* events) override {
    events_ = events;
    device_->SetEvents(events ? this : nullptr);
  }
  void Dispatch() override { device_->Dispatch(); }
  bool HasEvents() override { return device_->HasEvents(); }

  DeviceWindow MakeWindow(const DeviceWindowKind& kind, const TRect& client) override;
  void EndWindow(DeviceWindow window) override;
  void SetKind(DeviceWindow window, const DeviceWindowKind& kind) override {
    device_->SetKind(window, kind);
  }
  void SetBounds(DeviceWindow window, const TRect& client) override;
  void SetSizeLimits(DeviceWindow window, TSize least, TSize greatest) override;
  void SetTitle(DeviceWindow window, const std::u16string& title) override {
    device_->SetTitle(window, title);
  }
  void SetIcon(DeviceWindow window, std::span<const PixelBuffer> sizes) override {
    device_->SetIcon(window, sizes);
  }
  void Show(DeviceWindow window, bool activate) override { device_->Show(window, activate); }
  void Hide(DeviceWindow window) override { device_->Hide(window); }
  void SetState(DeviceWindow window, bool minimized, bool maximized) override {
    device_->SetState(window, minimized, maximized);
  }
  bool DragFrame(DeviceWindow window, TPoint edges, TPoint mouse) override {
    return device_->DragFrame(window, edges, {mouse.X * factor_, mouse.Y * factor_});
  }
  void Activate(DeviceWindow window) override { device_->Activate(window); }
  void Raise(DeviceWindow window) override { device_->Raise(window); }
  void Lower(DeviceWindow window) override { device_->Lower(window); }
  bool BlendsWindows() override { return device_->BlendsWindows(); }
  void SetOpacity(DeviceWindow window, std::uint8_t alpha) override {
    device_->SetOpacity(window, alpha);
  }
  void SetShape(DeviceWindow window, std::span<const TRect> rects, bool whole) override;
  bool WasThere(DeviceWindow window, const DeviceMouse& event) override {
    return device_->WasThere(window, event);
  }
  PixelBuffer Pixels(DeviceWindow window) override;
  void Present(DeviceWindow window, std::span<const TRect> areas) override;
  TRect FrameWidths(DeviceWindow window) override;
  TRect UsualFrame(DeviceWindowKind::Frame frame) override;

  void SetCursor(DeviceWindow window, DeviceCursor cursor,
                 const DeviceCursorPicture* picture) override;
  void GrabMouse(DeviceWindow window) override { device_->GrabMouse(window); }
  void ReleaseMouse() override { device_->ReleaseMouse(); }
  TPoint MousePosition() override { return Reduced(device_->MousePosition()); }
  bool IsKeyDown(int key) override { return device_->IsKeyDown(key); }
  bool IsKeyToggled(int key) override { return device_->IsKeyToggled(key); }
  char16_t KeyCharacter(int key) override { return device_->KeyCharacter(key); }
  int CharacterKey(char16_t character) override { return device_->CharacterKey(character); }

  std::vector<DeviceMonitor> Monitors() override;
  void SetClipboard(std::vector<ClipboardItem> items) override {
    device_->SetClipboard(std::move(items));
  }
  std::vector<std::string> ClipboardTypes() override { return device_->ClipboardTypes(); }
  std::string ClipboardData(const std::string& type) override {
    return device_->ClipboardData(type);
  }
  void SetSelectedText(const std::string& text) override { device_->SetSelectedText(text); }
  std::string SelectedText() override { return device_->SelectedText(); }
  void Beep() override { device_->Beep(); }
  void SetCaret(DeviceWindow window, TPoint position) override;

 private:
  struct Window {
    TRect client;
    TRect shown;  // the device's; a size that the user gave it can have a rest
    std::vector<std::uint32_t> pixels;

    void Resize(const TRect& next);
  };

  TPoint Reduced(TPoint point) const;
  TRect Reduced(const TRect& rect) const;
  TRect Enlarged(const TRect& rect) const;
  TRect ReducedFrame(const TRect& frame) const;
  void Enlarge(const Window& window, const TRect& area, const PixelBuffer& target) const;
  void PresentEdges(DeviceWindow window, TSize size);

  void MouseEvent(const DeviceMouse& event) override;
  void KeyEvent(const DeviceKey& event) override { events_->KeyEvent(event); }
  void FocusChanged(DeviceWindow window, bool focused) override {
    events_->FocusChanged(window, focused);
  }
  void BoundsChanged(DeviceWindow window, const TRect& client) override;
  void StateChanged(DeviceWindow window, bool minimized, bool maximized) override {
    events_->StateChanged(window, minimized, maximized);
  }
  void CloseRequested(DeviceWindow window) override { events_->CloseRequested(window); }
  void MouseLeft(DeviceWindow window) override { events_->MouseLeft(window); }
  void GrabLost() override { events_->GrabLost(); }
  void MonitorsChanged() override { events_->MonitorsChanged(); }
  void ClipboardLost() override { events_->ClipboardLost(); }
  void DesktopLost() override { events_->DesktopLost(); }

  std::unique_ptr<DisplayDevice> device_;
  const int factor_;
  DeviceEvents* events_ = nullptr;
  std::unordered_map<DeviceWindow, Window> windows_;
};
