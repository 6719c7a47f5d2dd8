#include <ftdi.h>
#include <libusb.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <vector>

#include "Files.h"
#include "Guards.h"
#include "UsbPort.h"

namespace {

// The chip sends what it has after this many milliseconds; its own 16 would delay every reply.
constexpr unsigned char kLatency = 2;
// How long a call waits for a chip that does not answer.
constexpr int kPatience = 200;

// Waiting reads. The system fills them while the program does something else. A chip with nothing
// to say still ends one after each latency time, so they cover twice the time between two polls,
// and an idle program is not woken at all.
constexpr int kReads = 32;
constexpr int kReadSize = 512;
constexpr int kStatusBytes = 2;  // modem status at the head of every packet
// So many in a row that fail are more than a spark or a loose contact: about half a second. When
// all have failed, the next ones wait for a moment.
constexpr int kMostFailures = 20 * kReads;
constexpr int kPause = 25;

struct FtdiDeleter {
  void operator()(ftdi_context* ftdi) const { ftdi_free(ftdi); }
};
using Ftdi = std::unique_ptr<ftdi_context, FtdiDeleter>;

class ChipPort : public UsbPort {
 public:
  explicit ChipPort(Ftdi ftdi) : ftdi_(std::move(ftdi)) {
    ftdi_set_latency_timer(ftdi_.get(), kLatency);
    for (PendingRead& read : reads_) {
      read.port = this;
      read.transfer = libusb_alloc_transfer(0);
    }
  }
  ~ChipPort() override {
    for (PendingRead& read : reads_)
      if (read.running) libusb_cancel_transfer(read.transfer);
    while (std::ranges::any_of(reads_, &PendingRead::running)) libusb_handle_events(ftdi_->usb_ctx);
    for (PendingRead& read : reads_) libusb_free_transfer(read.transfer);
    // The kernel's serial driver takes the chip back, and would wait for one that does not answer.
    if (lost_) libusb_set_auto_detach_kernel_driver(ftdi_->usb_dev, 0);
    ftdi_usb_close(ftdi_.get());
  }

  bool Reset() override { return ftdi_usb_reset(ftdi_.get()) == 0; }
  bool SetBaudRate(int rate) override { return ftdi_set_baudrate(ftdi_.get(), rate) == 0; }
  bool SetDataCharacteristics(int wordLength, int stopBits, int parity) override {
    return ftdi_set_line_property(ftdi_.get(), static_cast<ftdi_bits_type>(wordLength),
                                  static_cast<ftdi_stopbits_type>(stopBits),
                                  static_cast<ftdi_parity_type>(parity)) == 0;
  }
  bool SetFlowControl(int flow, std::uint8_t xon, std::uint8_t xoff) override {
    if (flow == SIO_XON_XOFF_HS) return ftdi_setflowctrl_xonxoff(ftdi_.get(), xon, xoff) == 0;
    return ftdi_setflowctrl(ftdi_.get(), flow) == 0;
  }
  bool PurgeSent() override { return ftdi_tcoflush(ftdi_.get()) == 0; }
  bool PurgeReceived() override {
    const bool flushed = ftdi_tciflush(ftdi_.get()) == 0;
    TakeFinishedReads(0);
    received_.clear();
    return flushed;
  }

  std::size_t Write(std::span<const std::uint8_t> data, int timeout) override {
    if (!Listen()) return 0;
    ftdi_->usb_write_timeout = timeout;
    const int written = ftdi_write_data(ftdi_.get(), data.data(), static_cast<int>(data.size()));
    lost_ |= written < 0;
    return static_cast<std::size_t>(std::max(written, 0));
  }
  std::optional<std::size_t> Waiting() override {
    const bool listening = Listen();
    if (!listening && received_.empty()) return std::nullopt;
    return received_.size();
  }
  std::size_t Read(std::span<std::uint8_t> data) override {
    const std::size_t count = std::min(data.size(), received_.size());
    std::copy_n(received_.begin(), count, data.begin());
    received_.erase(received_.begin(), received_.begin() + static_cast<std::ptrdiff_t>(count));
    return count;
  }

 private:
  struct PendingRead {
    ChipPort* port = nullptr;
    libusb_transfer* transfer = nullptr;
    bool running = false;
    std::array<std::uint8_t, kReadSize> buffer;
  };

  // Takes what has arrived and lets all reads wait again.
  bool Listen() {
    TakeFinishedReads(0);
    // What came while no read was waiting is still in the chip.
    isChipEmpty_ = IsReading();
    StartReads();
    for (EmptyChip(); !isChipEmpty_ && !lost_; EmptyChip()) {
      TakeFinishedReads(kPause);
      StartReads();
    }
    return !lost_;
  }
  void StartReads() {
    for (PendingRead& read : reads_) {
      if (lost_) break;
      if (!read.running) Start(read);
    }
  }
  void EmptyChip() {
    for (int waited = 0; !isChipEmpty_ && IsReading(); waited += kLatency) {
      if (waited >= kPatience) lost_ = true;
      if (lost_) return;
      TakeFinishedReads(kLatency);
    }
  }
  bool IsReading() const { return std::ranges::any_of(reads_, &PendingRead::running); }
  // Waits so many milliseconds for one.
  void TakeFinishedReads(int timeout) {
    timeval time{0, timeout * 1000};
    libusb_handle_events_timeout_completed(ftdi_->usb_ctx, &time, nullptr);
  }
  void Start(PendingRead& read) {
    // libftdi names the endpoints from the chip's side.
    libusb_fill_bulk_transfer(read.transfer, ftdi_->usb_dev,
                              static_cast<unsigned char>(ftdi_->out_ep), read.buffer.data(),
                              kReadSize, &ChipPort::Finished, &read, 0);
    read.running = libusb_submit_transfer(read.transfer) == 0;
    if (!read.running) lost_ = true;
  }
  static void LIBUSB_CALL Finished(libusb_transfer* transfer) noexcept {
    PendingRead& read = *static_cast<PendingRead*>(transfer->user_data);
    read.running = false;
    read.port->End(read);
  }
  void End(const PendingRead& read) {
    // One that fails half way has brought something, and the next one brings the rest.
    const int size = read.transfer->actual_length;
    Take(std::span(read.buffer).first(static_cast<std::size_t>(size)));
    if (read.transfer->status == LIBUSB_TRANSFER_COMPLETED) {
      failures_ = 0;
      isChipEmpty_ |= size < kReadSize;
    } else if (read.transfer->status == LIBUSB_TRANSFER_NO_DEVICE || ++failures_ == kMostFailures) {
      lost_ = true;
    }
  }
  void Take(std::span<const std::uint8_t> packets) {
    while (packets.size() > kStatusBytes) {
      const auto packet =
          packets.first(std::min<std::size_t>(packets.size(), ftdi_->max_packet_size));
      received_.insert(received_.end(), packet.begin() + kStatusBytes, packet.end());
      packets = packets.subspan(packet.size());
    }
  }

  Ftdi ftdi_;
  std::array<PendingRead, kReads> reads_;
  std::vector<std::uint8_t> received_;
  int failures_ = 0;  // in a row
  bool isChipEmpty_ = false;
  bool lost_ = false;
};

// The system knows it also of chips that may not be opened, and disturbs nobody who uses them.
std::string DescriptionOf(libusb_device* device) {
  const char* const mounted = std::getenv("SYSFS_PATH");
  std::string file = mounted ? mounted : "/sys";
  file += "/bus/usb/devices/" + std::to_string(libusb_get_bus_number(device));
  std::uint8_t ports[7];
  const int count = libusb_get_port_numbers(device, ports, std::size(ports));
  for (int i = 0; i < count; ++i) file += (i == 0 ? "-" : ".") + std::to_string(ports[i]);
  try {
    const std::string line = ReadFile(TFileName::FromBytes(file + "/product"));
    return line.substr(0, line.find('\n'));
  } catch (const EInOutError&) {
    return {};
  }
}

bool IsForbidden(libusb_device* device) {
  libusb_device_handle* handle = nullptr;
  const int result = libusb_open(device, &handle);
  if (result == 0) libusb_close(handle);
  return result == LIBUSB_ERROR_ACCESS;
}

FT_STATUS OpenDevice(ftdi_context* ftdi, libusb_device* device) {
  constexpr int kCannotClaim = -5;
  if (IsForbidden(device)) return FT_DEVICE_FORBIDDEN;
  const int result = ftdi_usb_open_dev(ftdi, device);
  if (result == kCannotClaim) return FT_DEVICE_NOT_OPENED;
  return result == 0 ? FT_OK : FT_IO_ERROR;
}

}  // namespace

FT_STATUS OpenChipPort(const char* description, std::unique_ptr<UsbPort>& port) {
  Ftdi ftdi(ftdi_new());
  if (!ftdi) return FT_DEVICE_NOT_FOUND;
  ftdi->usb_read_timeout = ftdi->usb_write_timeout = kPatience;
  ftdi->module_detach_mode = AUTO_DETACH_REATACH_SIO_MODULE;
  ftdi_device_list* devices = nullptr;
  if (ftdi_usb_find_all(ftdi.get(), &devices, 0, 0) <= 0) return FT_DEVICE_NOT_FOUND;
  const ScopeExit freeList([&] { ftdi_list_free(&devices); });
  FT_STATUS status = FT_DEVICE_NOT_FOUND;
  for (const ftdi_device_list* item = devices; item && status != FT_OK; item = item->next)
    if (DescriptionOf(item->dev) == description) status = OpenDevice(ftdi.get(), item->dev);
  if (status == FT_OK) port = std::make_unique<ChipPort>(std::move(ftdi));
  return status;
}
