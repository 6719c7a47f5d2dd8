#pragma once

#include <array>
#include <vector>

#include "Dates.h"
#include "TTimer.h"
#include "uUSBHeader.h"

// The link to the meter: sends one request at a time, polls for its reply without ever waiting, and
// reports it through an event. A new request replaces the pending one. Handlers may send the next
// request, or free the link.
//
// Replies name no request, and one that is late looks like that to the newest. Therefore:
// - Each is put down to the oldest request that it can answer. The meter answers in order, so those
//   before that one are over. Nothing else ends them, no time-out and no new cable.
// - The newest request is answered when nothing is left but repeats of it.
// - If a reply of its kind leaves something else, it is sent again: so it gets past what was lost.
// Only a reset is told by the first reply: however often it was asked for, it has just happened.
// But its one byte may be any byte of a block, so it does not count while the rest of one may come.
class TVX72LT_Driver : public TComponent {
  PUBLISHED_CLASS(TVX72LT_Driver, TComponent)
 public:
  void Create(TComponent* owner) override;

  void RequestVersion();
  // The meter answers once somebody has reset it: up to 15 seconds.
  void RequestReset();
  void ReadBlock(std::uint32_t address);
  void WriteBlock(std::uint32_t address);

  // What WriteBlock sends and a read reply fills.
  std::array<std::uint8_t, 128> DataBlock;

  // From the last version reply.
  std::uint8_t DeviceID() const { return deviceID_; }
  std::uint8_t TunerID() const { return tunerID_; }
  std::uint8_t VersionNo() const { return versionNo_; }  // times 100
  TDate FirmDate() const { return firmDate_; }  // 0 when it was no date

  std::uint32_t Address() const { return address_; }  // of the last block request
  int LastCommand() const { return newest_.command; }
  // How the last try to reach the meter went: it may be there and not be for this program.
  FT_STATUS LinkStatus() const { return linkStatus_; }

  TNotifyEvent OnVersionOK;
  TNotifyEvent OnTimeout;
  TNotifyEvent OnReadOK;
  TNotifyEvent OnWriteOK;
  TNotifyEvent OnResetOK;

 protected:
  void Destroy() override;

 private:
  enum Command : std::uint8_t { NoCommand, Write = 2, Read = 3, Version = 4, Reset = 5 };
  struct Request {
    Command command = NoCommand;
    std::vector<std::uint8_t> frame;
    bool operator==(const Request&) const = default;
  };
  struct Reply {
    Request request;  // that it is put down to
    std::array<std::uint8_t, 131> bytes;
  };

  void Ask(Command command, std::uint32_t address = 0);
  void Send();
  bool OpenDevice();
  void CloseDevice();

  void TimerTick(TObject*);
  bool CheckReply();
  bool Receive();
  void TakeLateReplies();
  bool TakeReply(Reply& reply);
  bool IsAnswer(const Reply& reply) const;
  bool AwaitsBlock() const;
  bool MayBegin(Command command) const;
  void Drop(std::size_t count);
  void Report(const Reply& reply);
  void TakeVersion(const Reply& reply);

  TTimer* pollTimer_ = nullptr;
  FT_HANDLE ftHandle_ = 0;
  FT_STATUS linkStatus_ = FT_OK;
  bool isOpen_ = false;
  std::array<std::uint8_t, 1000> rxBuffer_;
  std::size_t rxCount_ = 0;
  int silentPolls_ = 0;        // since the last byte came
  bool mayBeInBlock_ = false;  // one whose head was lost
  Request newest_;
  std::vector<Request> awaited_;  // their replies may still come; the newest last
  int pollsLeft_ = 0;
  std::uint8_t deviceID_ = 0;
  std::uint8_t tunerID_ = 0;
  std::uint8_t versionNo_ = 0;
  TDate firmDate_ = 0;
  std::uint32_t address_ = 0;
};
