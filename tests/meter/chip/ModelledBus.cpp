#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <memory>

#include "ModelledChip.h"

ModelledBus& Bus() {
  static ModelledBus& bus = *new ModelledBus;  // chips may outlive all else
  return bus;
}

std::int64_t ModelledBus::Now() const {
  using namespace std::chrono;
  if (clock) return clock() + waited;
  return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
}

void ModelledBus::Wait(std::int64_t milliseconds) {
  waited += milliseconds;
  if (!clock) usleep(static_cast<useconds_t>(milliseconds * 1000));
}

namespace {

// A program that was started with this library has its chip from the start.
__attribute__((constructor)) void PlugNamedChip() {
  static std::unique_ptr<ModelledChip> chip;
  if (const char* const socket = std::getenv("METER_CHIP"))
    chip = std::make_unique<ModelledChip>(socket);
}

// A handle stands for its device: one program opens a chip once.
ModelledChip& ChipOf(const void* device) {
  return *static_cast<ModelledChip*>(const_cast<void*>(device));
}

void RunChips() {
  for (ModelledChip* const chip : std::vector(Bus().chips)) chip->Run();
}

}  // namespace

extern "C" {

int libusb_init(libusb_context** context) {
  *context = nullptr;
  return 0;
}
void libusb_exit(libusb_context*) {}

ssize_t libusb_get_device_list(libusb_context*, libusb_device*** list) {
  *list = new libusb_device*[Bus().chips.size() + 1]{};
  ssize_t count = 0;
  for (ModelledChip* const chip : Bus().chips)
    if (chip->IsPlugged()) (*list)[count++] = reinterpret_cast<libusb_device*>(chip);
  return count;
}
void libusb_free_device_list(libusb_device** list, int) {
  delete[] list;
}
libusb_device* libusb_ref_device(libusb_device* device) {
  return device;
}
void libusb_unref_device(libusb_device*) {}

std::uint8_t libusb_get_bus_number(libusb_device*) {
  return 1;
}
int libusb_get_port_numbers(libusb_device* device, std::uint8_t* ports, int) {
  ports[0] = static_cast<std::uint8_t>(ChipOf(device).Port());
  return 1;
}
int libusb_get_device_descriptor(libusb_device*, libusb_device_descriptor* descriptor) {
  *descriptor = {};
  descriptor->idVendor = 0x0403;
  descriptor->idProduct = 0x6001;
  descriptor->bcdDevice = 0x0600;
  return 0;
}
int libusb_get_config_descriptor(libusb_device*, std::uint8_t, libusb_config_descriptor** result) {
  static libusb_config_descriptor descriptor{};
  *result = &descriptor;
  return 0;
}
void libusb_free_config_descriptor(libusb_config_descriptor*) {}

int libusb_open(libusb_device* device, libusb_device_handle** handle) {
  *handle = reinterpret_cast<libusb_device_handle*>(device);
  return ChipOf(device).Open();
}
void libusb_close(libusb_device_handle* handle) {
  ChipOf(handle).Release();
  ChipOf(handle).Close();
}
int libusb_get_configuration(libusb_device_handle*, int* configuration) {
  *configuration = 0;
  return 0;
}
int libusb_set_configuration(libusb_device_handle*, int) {
  return 0;
}
int libusb_set_auto_detach_kernel_driver(libusb_device_handle* handle, int enable) {
  ChipOf(handle).isTakenBack = enable != 0;
  return 0;
}
int libusb_claim_interface(libusb_device_handle* handle, int) {
  return ChipOf(handle).Claim();
}
int libusb_release_interface(libusb_device_handle* handle, int) {
  ChipOf(handle).Release();
  // The kernel's driver asks it for its settings.
  if (ChipOf(handle).isTakenBack && ChipOf(handle).isDeaf) Bus().Wait(5000);
  return 0;
}

int libusb_control_transfer(libusb_device_handle* handle, std::uint8_t, std::uint8_t request,
                            std::uint16_t value, std::uint16_t, unsigned char*, std::uint16_t,
                            unsigned timeout) {
  return ChipOf(handle).Control(request, value, timeout);
}
int libusb_bulk_transfer(libusb_device_handle* handle, unsigned char, unsigned char* data,
                         int length, int* transferred, unsigned timeout) {
  return ChipOf(handle).Write({data, static_cast<std::size_t>(length)}, *transferred, timeout);
}

libusb_transfer* libusb_alloc_transfer(int) {
  ++Bus().openTransfers;
  return new libusb_transfer{};
}
void libusb_free_transfer(libusb_transfer* transfer) {
  --Bus().openTransfers;
  delete transfer;
}
int libusb_submit_transfer(libusb_transfer* transfer) {
  return ChipOf(transfer->dev_handle).Submit(transfer);
}
int libusb_cancel_transfer(libusb_transfer* transfer) {
  ChipOf(transfer->dev_handle).Cancel(transfer);
  return 0;
}
int libusb_handle_events_timeout_completed(libusb_context*, timeval* time, int*) {
  // The real one ends as soon as something has happened; here that takes a tick.
  const std::int64_t milliseconds = time->tv_sec * 1000 + time->tv_usec / 1000;
  Bus().Wait(std::min<std::int64_t>(milliseconds, 2));
  RunChips();
  return 0;
}
int libusb_handle_events(libusb_context*) {
  RunChips();
  return 0;
}

}  // extern "C"
