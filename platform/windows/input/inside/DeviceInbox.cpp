#include "DeviceInbox.h"

void DeviceInbox::MouseEvent(const DeviceMouse& event) {
  // Only the latest of several moves in a row matters.
  if (event.action == MouseAction::Move && !news.empty()) {
    auto* last = std::get_if<DeviceMouse>(&news.back());
    if (last && last->action == MouseAction::Move) {
      *last = event;
      return;
    }
  }
  news.push_back(event);
}

void DeviceInbox::BoundsChanged(DeviceWindow window, const TRect& client) {
  if (!news.empty()) {
    auto* last = std::get_if<BoundsNews>(&news.back());
    if (last && last->window == window && last->client.Width() == client.Width() &&
        last->client.Height() == client.Height()) {
      last->client = client;
      return;
    }
  }
  news.push_back(BoundsNews{window, client});
}
