#pragma once

#include <deque>
#include <variant>

#include "DisplayDevice.h"

// What the display has reported and nobody has taken yet. Nothing is handled while it reports.

struct FocusNews {
  DeviceWindow window;
  bool focused;
};
struct BoundsNews {
  DeviceWindow window;
  TRect client;
};
struct StateNews {
  DeviceWindow window;
  bool minimized;
  bool maximized;
};
struct CloseNews {
  DeviceWindow window;
};
struct MouseLeftNews {
  DeviceWindow window;
};
struct GrabLostNews {};
struct MonitorNews {};
struct DesktopLostNews {};

using DeviceNews = std::variant<DeviceMouse, DeviceKey, FocusNews, BoundsNews, StateNews, CloseNews,
                                MouseLeftNews, GrabLostNews, MonitorNews, DesktopLostNews>;

class DeviceInbox final : public DeviceEvents {
 public:
  std::deque<DeviceNews> news;

  void MouseEvent(const DeviceMouse& event) override;
  void KeyEvent(const DeviceKey& event) override { news.push_back(event); }
  void FocusChanged(DeviceWindow window, bool focused) override {
    news.push_back(FocusNews{window, focused});
  }
  void BoundsChanged(DeviceWindow window, const TRect& client) override;
  void StateChanged(DeviceWindow window, bool minimized, bool maximized) override {
    news.push_back(StateNews{window, minimized, maximized});
  }
  void CloseRequested(DeviceWindow window) override { news.push_back(CloseNews{window}); }
  void MouseLeft(DeviceWindow window) override { news.push_back(MouseLeftNews{window}); }
  void GrabLost() override { news.push_back(GrabLostNews{}); }
  void MonitorsChanged() override { news.push_back(MonitorNews{}); }
  void ClipboardLost() override {}
  void DesktopLost() override { news.push_back(DesktopLostNews{}); }
};
