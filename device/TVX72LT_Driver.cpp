#include "TVX72LT_Driver.h"

#include <algorithm>

#include "Published.h"

namespace {

constexpr int kPollInterval = 25;
constexpr int kReplyPolls = 40;
constexpr int kResetPolls = 600;

constexpr std::uint8_t kFrameStart = 0xFA;
constexpr std::uint8_t kFrameEnd = 0xFE;
constexpr std::uint8_t kResetReply = 0xBB;

// A request's code is also that of its reply; the reset's reply has none.
struct Frame {
  std::uint8_t code;
  std::size_t replySize;
};
constexpr Frame kFrames[] = {{}, {}, {0xB1, 3}, {0xB2, 131}, {0xB3, 9}, {0xB4, 1}};

}  // namespace

std::span<const Published> TVX72LT_Driver::PublishedItems() {
  static constexpr Published items[] = {
      ReadOnlyProperty<&TVX72LT_Driver::LastCommand>("LastCommand"),
      ReadOnlyProperty<&TVX72LT_Driver::Address>("Address"),
      ReadOnlyProperty<&TVX72LT_Driver::DeviceID>("DeviceID"),
      ReadOnlyProperty<&TVX72LT_Driver::TunerID>("TunerID"),
      ReadOnlyProperty<&TVX72LT_Driver::VersionNo>("VersionNo"),
      ReadOnlyProperty<&TVX72LT_Driver::FirmDate>("FirmDate"),
      MEMBER(OnVersionOK),
      MEMBER(OnTimeout),
      MEMBER(OnReadOK),
      MEMBER(OnWriteOK),
      MEMBER(OnResetOK),
  };
  return items;
}

void TVX72LT_Driver::Create(TComponent* owner) {
  Inherited::Create(owner);
  pollTimer_ = New<TTimer>(this);
  pollTimer_->SetEnabled(false);
  pollTimer_->SetInterval(kPollInterval);
  pollTimer_->OnTimer = TNotifyEvent::Of<&TVX72LT_Driver::TimerTick>(this);
}

void TVX72LT_Driver::Destroy() {
  if (isOpen_) CloseDevice();
  Inherited::Destroy();
}

void TVX72LT_Driver::RequestVersion() {
  Request(Version, 0, kReplyPolls);
}

void TVX72LT_Driver::RequestReset() {
  Request(Reset, 0, kResetPolls);
}

void TVX72LT_Driver::ReadBlock(std::uint32_t address) {
  address_ = address;
  Request(Read, address, kReplyPolls);
}

void TVX72LT_Driver::WriteBlock(std::uint32_t address) {
  address_ = address;
  Request(Write, address, kReplyPolls);
}

void TVX72LT_Driver::Request(Command command, std::uint32_t address, int polls) {
  std::array<std::uint8_t, 6 + sizeof DataBlock> frame{
      kFrameStart, kFrames[command].code, static_cast<std::uint8_t>(address >> 16),
      static_cast<std::uint8_t>(address >> 8), static_cast<std::uint8_t>(address)};
  auto end = frame.begin() + 5;
  if (command == Write) end = std::ranges::copy(DataBlock, end).out;
  *end++ = kFrameEnd;
  if (SendFrame({frame.begin(), end})) {
    // A meter is reset once, however often it was asked for.
    if (command == Reset) std::erase(awaited_, Reset);
    awaited_.push_back(command);
  }
  // Also when nothing was sent: the request then ends in OnTimeout.
  lastCommand_ = command;
  pollsLeft_ = polls;
  pollTimer_->SetEnabled(true);
}

bool TVX72LT_Driver::SendFrame(std::span<const std::uint8_t> frame) {
  // A meter that was plugged in again takes the second one.
  for (int attempt = 0; attempt < 2 && (isOpen_ || OpenDevice()); ++attempt) {
    std::uint32_t written = 0;
    FT_Write(ftHandle_, frame.data(), static_cast<std::uint32_t>(frame.size()), &written);
    if (awaited_.empty()) rxCount_ = 0;
    if (written == frame.size()) return true;
    CloseDevice();
  }
  return false;
}

bool TVX72LT_Driver::OpenDevice() {
  if (FT_OpenEx("VX72LT", FT_OPEN_BY_DESCRIPTION, &ftHandle_) != FT_OK) return false;
  FT_ResetDevice(ftHandle_);
  FT_SetTimeouts(ftHandle_, 200, 200);
  FT_SetBaudRate(ftHandle_, 125000);
  FT_SetDataCharacteristics(ftHandle_, 8, 0, 0);
  FT_SetFlowControl(ftHandle_, 0, 0x11, 0x13);
  FT_Purge(ftHandle_, FT_PURGE_RX);
  FT_Purge(ftHandle_, FT_PURGE_TX);
  isOpen_ = true;
  return true;
}

void TVX72LT_Driver::CloseDevice() {
  FT_Close(ftHandle_);
  isOpen_ = false;
  awaited_.clear();
}

void TVX72LT_Driver::TimerTick(TObject*) {
  pollTimer_->SetEnabled(false);
  // The handler has decided about the timer, or has freed this link.
  if (CheckReply()) return;
  if (pollsLeft_ > 0) {
    --pollsLeft_;
    pollTimer_->SetEnabled(true);
  } else {
    awaited_.clear();
    OnTimeout(this);
  }
}

bool TVX72LT_Driver::CheckReply() {
  if (!isOpen_) return false;
  Receive();
  while (rxCount_ > 0) {
    const auto found = std::ranges::find_if(awaited_, [&](Command c) { return MayBegin(c); });
    if (found == awaited_.end()) {
      Drop(1);
      continue;
    }
    const Frame& frame = kFrames[*found];
    if (rxCount_ < frame.replySize) return false;
    if (*found != Reset && rxBuffer_[frame.replySize - 1] != kFrameEnd) {
      Drop(1);
      continue;
    }
    // Replies come in the order of the requests: those before it have none.
    awaited_.erase(awaited_.begin(), found + 1);
    if (awaited_.empty()) {
      TakeReply();
      return true;
    }
    Drop(frame.replySize);
  }
  return false;
}

void TVX72LT_Driver::Drop(std::size_t count) {
  std::copy(rxBuffer_.begin() + count, rxBuffer_.begin() + rxCount_, rxBuffer_.begin());
  rxCount_ -= count;
}

void TVX72LT_Driver::Receive() {
  std::uint32_t waiting = 0;
  if (FT_GetQueueStatus(ftHandle_, &waiting) != FT_OK || waiting == 0) return;
  const std::size_t room = rxBuffer_.size() - rxCount_;
  const auto wanted = static_cast<std::uint32_t>(std::min<std::size_t>(waiting, room));
  std::uint32_t read = 0;
  if (FT_Read(ftHandle_, rxBuffer_.data() + rxCount_, wanted, &read) == FT_OK) rxCount_ += read;
}

// Whether the buffer can be the head of the reply to this request.
bool TVX72LT_Driver::MayBegin(Command command) const {
  if (command == Reset) return rxBuffer_[0] == kResetReply;
  return rxBuffer_[0] == kFrameStart && (rxCount_ < 2 || rxBuffer_[1] == kFrames[command].code);
}

void TVX72LT_Driver::TakeReply() {
  switch (lastCommand_) {
    case Read:
      std::copy_n(rxBuffer_.begin() + 2, DataBlock.size(), DataBlock.begin());
      return OnReadOK(this);
    case Write:
      return OnWriteOK(this);
    case Version:
      TakeVersion();
      return OnVersionOK(this);
    default:
      return OnResetOK(this);
  }
}

void TVX72LT_Driver::TakeVersion() {
  deviceID_ = rxBuffer_[2];
  tunerID_ = rxBuffer_[3];
  versionNo_ = rxBuffer_[4];
  firmDate_ = EncodeDate(2000 + rxBuffer_[7], rxBuffer_[6], rxBuffer_[5]);
}
