#include <ftdi.h>
#include <libusb.h>

#include <algorithm>
#include <array>
#include <vector>

#include "Guards.h"
#include "UsbPort.h"

namespace {

// The chip sends what it has after this many milliseconds; its own 16 would delay every reply.
constexpr unsigned char kLatency = 2;

// Waiting reads. The system fills them while the program does something else. A chip with nothing
// to say still ends one after each latency time, so they cover twice the time between two polls,
// and an idle program is not woken at all. What comes when they are used up waits in the chip,
// whose buffer holds any reply.
constexpr int kReads = 32;
constexpr int kReadSize = 512;
constexpr int kStatusBytes = 2;  // modem status at the head of every packet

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
    ftdi_usb_close(ftdi_.get());  // the kernel's serial driver takes the chip back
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
    TakeFinishedReads();
    received_.clear();
    return flushed;
  }

  std::size_t Write(std::span<const std::uint8_t> data, int timeout) override {
    if (!Listen()) return 0;
    ftdi_->usb_write_timeout = timeout;
    const int written = ftdi_write_data(ftdi_.get(), data.data(), static_cast<int>(data.size()));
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
    TakeFinishedReads();
    for (PendingRead& read : reads_) {
      if (lost_) break;
      if (!read.running) Start(read);
    }
    return !lost_;
  }
  void TakeFinishedReads() {
    timeval now{};
    libusb_handle_events_timeout_completed(ftdi_->usb_ctx, &now, nullptr);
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
    if (transfer->status == LIBUSB_TRANSFER_COMPLETED)
      read.port->Take(
          std::span(read.buffer).first(static_cast<std::size_t>(transfer->actual_length)));
    else
      read.port->lost_ = true;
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
  bool lost_ = false;
};

// Asks each chip for its description, which disturbs nobody who uses it; one that can't be asked is
// not ours.
bool HasDescription(ftdi_context* ftdi, libusb_device* device, std::string_view description) {
  char text[256] = "";
  return ftdi_usb_get_strings2(ftdi, device, nullptr, 0, text, sizeof text, nullptr, 0) == 0 &&
         text == description;
}

bool OpenDevice(ftdi_context* ftdi, const char* description) {
  ftdi_device_list* devices = nullptr;
  if (ftdi_usb_find_all(ftdi, &devices, 0, 0) <= 0) return false;
  const ScopeExit freeList([&] { ftdi_list_free(&devices); });
  for (const ftdi_device_list* item = devices; item; item = item->next)
    if (HasDescription(ftdi, item->dev, description) && ftdi_usb_open_dev(ftdi, item->dev) == 0)
      return true;
  return false;
}

}  // namespace

std::unique_ptr<UsbPort> OpenChipPort(const char* description) {
  Ftdi ftdi(ftdi_new());
  if (!ftdi) return nullptr;
  ftdi->module_detach_mode = AUTO_DETACH_REATACH_SIO_MODULE;
  if (!OpenDevice(ftdi.get(), description)) return nullptr;
  return std::make_unique<ChipPort>(std::move(ftdi));
}
