#include "TVX72LT_Driver.h"

#include <algorithm>

#include "Published.h"

namespace {

constexpr int kPollInterval = 25;
constexpr int kReplyPolls = 40;
constexpr int kResetPolls = 600;
constexpr int kLongestGap = 20;  // between two bytes of a reply

constexpr std::uint8_t kFrameStart = 0xFA;
constexpr std::uint8_t kFrameEnd = 0xFE;
constexpr std::uint8_t kResetReply = 0xBB;

// A request's code is also that of its reply; the reset's reply has none.
struct Form {
  std::uint8_t code;
  std::size_t replySize;
};
constexpr Form kForms[] = {{}, {}, {0xB1, 3}, {0xB2, 131}, {0xB3, 9}, {0xB4, 1}};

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
}

void TVX72LT_Driver::RequestVersion() {
  Ask(Version);
}

void TVX72LT_Driver::RequestReset() {
  Ask(Reset);
}

void TVX72LT_Driver::ReadBlock(std::uint32_t address) {
  address_ = address;
  Ask(Read, address);
}

void TVX72LT_Driver::WriteBlock(std::uint32_t address) {
  address_ = address;
  Ask(Write, address);
}

void TVX72LT_Driver::Ask(Command command, std::uint32_t address) {
  std::vector<std::uint8_t> frame{
      kFrameStart, kForms[command].code, static_cast<std::uint8_t>(address >> 16),
      static_cast<std::uint8_t>(address >> 8), static_cast<std::uint8_t>(address)};
  if (command == Write) frame.insert(frame.end(), DataBlock.begin(), DataBlock.end());
  frame.push_back(kFrameEnd);
  newest_ = {command, std::move(frame)};
  Send();
}

void TVX72LT_Driver::Send() {
  // A meter that was plugged in again takes the second one. It may be another, which must not get
  // the rest of a transfer: the blocks after the first go where that went.
  for (int attempt = 0; attempt < 2 && (isOpen_ || OpenDevice()); ++attempt) {
    TakeLateReplies();
    awaited_.push_back(newest_);  // a failed write may still have reached the meter
    const auto size = static_cast<std::uint32_t>(newest_.frame.size());
    std::uint32_t written = 0;
    FT_Write(ftHandle_, newest_.frame.data(), size, &written);
    if (written == size) break;
    CloseDevice();
    if (newest_.command == Read || newest_.command == Write) break;
  }
  // Also when nothing was sent: the request then ends in OnTimeout. Nobody need reset a meter that
  // has not heard of it.
  pollsLeft_ = newest_.command == Reset && isOpen_ ? kResetPolls : kReplyPolls;
  pollTimer_->SetEnabled(true);
}

bool TVX72LT_Driver::OpenDevice() {
  linkStatus_ = FT_OpenEx("VX72LT", FT_OPEN_BY_DESCRIPTION, &ftHandle_);
  if (linkStatus_ != FT_OK) return false;
  isOpen_ = true;
  silentPolls_ = 0;
  mayBeInBlock_ = AwaitsBlock();
  // Each of them would wait for a chip that does not answer.
  const bool isReady =
      FT_ResetDevice(ftHandle_) == FT_OK && FT_SetTimeouts(ftHandle_, 200, 200) == FT_OK &&
      FT_SetBaudRate(ftHandle_, 125000) == FT_OK &&
      FT_SetDataCharacteristics(ftHandle_, 8, 0, 0) == FT_OK &&
      FT_SetFlowControl(ftHandle_, 0, 0x11, 0x13) == FT_OK &&
      FT_Purge(ftHandle_, FT_PURGE_RX) == FT_OK && FT_Purge(ftHandle_, FT_PURGE_TX) == FT_OK;
  if (!isReady) CloseDevice();
  return isReady;
}

void TVX72LT_Driver::CloseDevice() {
  FT_Close(ftHandle_);
  isOpen_ = false;
  rxCount_ = 0;
}

void TVX72LT_Driver::TimerTick(TObject*) {
  pollTimer_->SetEnabled(false);
  // The handler has decided about the timer, or has freed this link.
  if (CheckReply()) return;
  if (pollsLeft_ > 0) {
    --pollsLeft_;
    pollTimer_->SetEnabled(true);
  } else {
    // The chip may have lost its settings while the computer slept. The next request brings them.
    if (isOpen_ && silentPolls_ > kLongestGap) CloseDevice();
    OnTimeout(this);
  }
}

bool TVX72LT_Driver::CheckReply() {
  if (!isOpen_) return false;
  ++silentPolls_;
  Receive();
  if (silentPolls_ > kLongestGap) {
    rxCount_ = 0;  // the rest of a frame was lost
    mayBeInBlock_ = false;
  }
  Reply reply;
  while (TakeReply(reply)) {
    if (reply.request.command != newest_.command) continue;
    if (IsAnswer(reply)) {
      Report(reply);
      return true;
    }
    Send();
  }
  return false;
}

bool TVX72LT_Driver::IsAnswer(const Reply& reply) const {
  if (newest_.command == Reset) return true;
  return reply.request == newest_ &&
         std::ranges::all_of(awaited_, [&](const Request& left) { return left == newest_; });
}

// What came before a request is sent does not answer it.
void TVX72LT_Driver::TakeLateReplies() {
  Reply reply;
  do {
    while (TakeReply(reply)) {
    }
  } while (Receive());
}

// Takes the next whole reply out of the buffer and puts it down to its request.
bool TVX72LT_Driver::TakeReply(Reply& reply) {
  while (rxCount_ > 0) {
    const auto found =
        std::ranges::find_if(awaited_, [&](const Request& r) { return MayBegin(r.command); });
    if (found == awaited_.end()) {
      Drop(1);
      continue;
    }
    const std::size_t size = kForms[found->command].replySize;
    if (rxCount_ < size) return false;
    if (found->command != Reset && rxBuffer_[size - 1] != kFrameEnd) {
      mayBeInBlock_ |= found->command == Read;
      Drop(1);
      continue;
    }
    reply.request = std::move(*found);
    std::copy_n(rxBuffer_.begin(), size, reply.bytes.begin());
    Drop(size);
    awaited_.erase(awaited_.begin(), found + 1);
    mayBeInBlock_ &= AwaitsBlock();
    return true;
  }
  return false;
}

bool TVX72LT_Driver::AwaitsBlock() const {
  return std::ranges::find(awaited_, Read, &Request::command) != awaited_.end();
}

// Whether the buffer can be the head of the reply to this request.
bool TVX72LT_Driver::MayBegin(Command command) const {
  if (command == Reset) return rxBuffer_[0] == kResetReply && !mayBeInBlock_;
  return rxBuffer_[0] == kFrameStart && (rxCount_ < 2 || rxBuffer_[1] == kForms[command].code);
}

void TVX72LT_Driver::Drop(std::size_t count) {
  std::copy(rxBuffer_.begin() + count, rxBuffer_.begin() + rxCount_, rxBuffer_.begin());
  rxCount_ -= count;
}

// False when nothing has come.
bool TVX72LT_Driver::Receive() {
  std::uint32_t waiting = 0;
  if (FT_GetQueueStatus(ftHandle_, &waiting) != FT_OK || waiting == 0) return false;
  const std::size_t room = rxBuffer_.size() - rxCount_;
  const auto wanted = static_cast<std::uint32_t>(std::min<std::size_t>(waiting, room));
  std::uint32_t read = 0;
  if (FT_Read(ftHandle_, rxBuffer_.data() + rxCount_, wanted, &read) != FT_OK || read == 0)
    return false;
  rxCount_ += read;
  silentPolls_ = 0;
  return true;
}

void TVX72LT_Driver::Report(const Reply& reply) {
  switch (reply.request.command) {
    case Read:
      std::copy_n(reply.bytes.begin() + 2, DataBlock.size(), DataBlock.begin());
      return OnReadOK(this);
    case Write:
      return OnWriteOK(this);
    case Version:
      TakeVersion(reply);
      return OnVersionOK(this);
    default:
      return OnResetOK(this);
  }
}

void TVX72LT_Driver::TakeVersion(const Reply& reply) {
  deviceID_ = reply.bytes[2];
  tunerID_ = reply.bytes[3];
  versionNo_ = reply.bytes[4];
  // It is only shown: a meter whose date is none works all the same.
  if (!TryEncodeDate(2000 + reply.bytes[7], reply.bytes[6], reply.bytes[5], firmDate_))
    firmDate_ = 0;
}
