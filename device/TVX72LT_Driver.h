#pragma once

#include <array>
#include <vector>

#include "Dates.h"
#include "TTimer.h"
#include "uUSBHeader.h"

// The link to the meter: sends one request at a time, polls for its reply without ever waiting, and
// reports it through an event. A new request replaces the pending one. Handlers may send the next
// request, or free the link.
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
  TDate FirmDate() const { return firmDate_; }

  std::uint32_t Address() const { return address_; }  // of the last block request
  int LastCommand() const { return lastCommand_; }

  TNotifyEvent OnVersionOK;
  TNotifyEvent OnTimeout;
  TNotifyEvent OnReadOK;
  TNotifyEvent OnWriteOK;
  TNotifyEvent OnResetOK;

 protected:
  void Destroy() override;

 private:
  enum Command : std::uint8_t { NoCommand, Write = 2, Read = 3, Version = 4, Reset = 5 };

  void Request(Command command, std::uint32_t address, int polls);
  bool SendFrame(std::span<const std::uint8_t> frame);
  bool OpenDevice();
  void CloseDevice();

  void TimerTick(TObject*);
  bool CheckReply();
  void Receive();
  bool MayBegin(Command command) const;
  void Drop(std::size_t count);
  void TakeReply();
  void TakeVersion();

  TTimer* pollTimer_ = nullptr;
  FT_HANDLE ftHandle_ = 0;
  bool isOpen_ = false;
  std::array<std::uint8_t, 1000> rxBuffer_;
  std::size_t rxCount_ = 0;
  // Requests whose replies may still come, the newest last. A reply to an earlier one looks the
  // same as that to the newest: blocks would end in the wrong place.
  std::vector<Command> awaited_;
  int pollsLeft_ = 0;
  Command lastCommand_ = NoCommand;
  std::uint8_t deviceID_ = 0;
  std::uint8_t tunerID_ = 0;
  std::uint8_t versionNo_ = 0;
  TDate firmDate_ = 0;
  std::uint32_t address_ = 0;
};
