#include "FakeUsb.h"

#include <ftdi.h>
#include <libusb.h>

#include <algorithm>
#include <cstring>
#include <utility>

FakeBus bus;

namespace {

struct Pending {
  libusb_transfer* transfer;
  bool cancelled = false;
};
std::deque<Pending> pending;

FakeChip* ChipOf(libusb_device* device) {
  return reinterpret_cast<FakeChip*>(device);
}
FakeChip* ChipOf(const ftdi_context* ftdi) {
  return reinterpret_cast<FakeChip*>(ftdi->usb_dev);
}
bool IsPlugged(const FakeChip* chip) {
  return std::ranges::find(bus.chips, chip) != bus.chips.end();
}
int Answer(const ftdi_context* ftdi) {
  return IsPlugged(ChipOf(ftdi)) ? 0 : -1;
}

void Finish(libusb_transfer_status status, const std::string& packets) {
  libusb_transfer* const transfer = pending.front().transfer;
  pending.pop_front();
  transfer->status = status;
  transfer->actual_length = static_cast<int>(packets.size());
  std::memcpy(transfer->buffer, packets.data(), packets.size());
  transfer->callback(transfer);
}

}  // namespace

extern "C" {

ftdi_context* ftdi_new() {
  auto* const ftdi = new ftdi_context{};
  ftdi->max_packet_size = 64;
  return ftdi;
}
void ftdi_free(ftdi_context* ftdi) {
  delete ftdi;
}

int ftdi_usb_find_all(ftdi_context*, ftdi_device_list** list, int, int) {
  *list = nullptr;
  for (auto chip = bus.chips.rbegin(); chip != bus.chips.rend(); ++chip)
    *list = new ftdi_device_list{*list, reinterpret_cast<libusb_device*>(*chip)};
  return static_cast<int>(bus.chips.size());
}
void ftdi_list_free(ftdi_device_list** list) {
  while (*list) delete std::exchange(*list, (*list)->next);
}
int ftdi_usb_get_strings2(ftdi_context*, libusb_device* device, char*, int, char* description,
                          int length, char*, int) {
  if (!ChipOf(device)->readable) return -4;
  std::strncpy(description, ChipOf(device)->description.c_str(), static_cast<std::size_t>(length));
  return 0;
}
int ftdi_usb_open_dev(ftdi_context* ftdi, libusb_device* device) {
  if (ChipOf(device)->inUse) return -5;
  ftdi->usb_dev = reinterpret_cast<libusb_device_handle*>(device);
  ++ChipOf(device)->opened;
  if (ftdi->module_detach_mode == AUTO_DETACH_REATACH_SIO_MODULE) ++bus.kernelDriverAway;
  return 0;
}
int ftdi_usb_close(ftdi_context* ftdi) {
  --bus.kernelDriverAway;
  return Answer(ftdi);
}

int ftdi_usb_reset(ftdi_context* ftdi) {
  return Answer(ftdi);
}
int ftdi_set_latency_timer(ftdi_context* ftdi, unsigned char latency) {
  ChipOf(ftdi)->latency = latency;
  return Answer(ftdi);
}
int ftdi_set_baudrate(ftdi_context* ftdi, int rate) {
  ChipOf(ftdi)->baudRate = rate;
  return Answer(ftdi);
}
int ftdi_set_line_property(ftdi_context* ftdi, ftdi_bits_type, ftdi_stopbits_type,
                           ftdi_parity_type) {
  return Answer(ftdi);
}
int ftdi_setflowctrl(ftdi_context* ftdi, int) {
  return Answer(ftdi);
}
int ftdi_setflowctrl_xonxoff(ftdi_context* ftdi, unsigned char, unsigned char) {
  return Answer(ftdi);
}
int ftdi_tciflush(ftdi_context* ftdi) {
  ChipOf(ftdi)->packets.clear();
  return Answer(ftdi);
}
int ftdi_tcoflush(ftdi_context* ftdi) {
  return Answer(ftdi);
}
int ftdi_write_data(ftdi_context* ftdi, const unsigned char* data, int size) {
  if (!IsPlugged(ChipOf(ftdi))) return -1;
  ChipOf(ftdi)->written.append(reinterpret_cast<const char*>(data), static_cast<std::size_t>(size));
  return size;
}

libusb_transfer* libusb_alloc_transfer(int) {
  ++bus.openTransfers;
  return new libusb_transfer{};
}
void libusb_free_transfer(libusb_transfer* transfer) {
  --bus.openTransfers;
  delete transfer;
}
int libusb_submit_transfer(libusb_transfer* transfer) {
  if (!IsPlugged(reinterpret_cast<FakeChip*>(transfer->dev_handle))) return LIBUSB_ERROR_NO_DEVICE;
  pending.push_back({transfer});
  return 0;
}
int libusb_cancel_transfer(libusb_transfer* transfer) {
  std::ranges::find(pending, transfer, &Pending::transfer)->cancelled = true;
  return 0;
}
int libusb_handle_events_timeout_completed(libusb_context*, timeval*, int*) {
  while (!pending.empty()) {
    auto* const chip = reinterpret_cast<FakeChip*>(pending.front().transfer->dev_handle);
    if (pending.front().cancelled) {
      Finish(LIBUSB_TRANSFER_CANCELLED, "");
    } else if (!IsPlugged(chip)) {
      Finish(LIBUSB_TRANSFER_NO_DEVICE, "");
    } else if (!chip->packets.empty()) {
      const std::string packets = chip->packets.front();
      chip->packets.pop_front();
      Finish(LIBUSB_TRANSFER_COMPLETED, packets);
    } else {
      break;
    }
  }
  return 0;
}
int libusb_handle_events(libusb_context* context) {
  return libusb_handle_events_timeout_completed(context, nullptr, nullptr);
}

}  // extern "C"
