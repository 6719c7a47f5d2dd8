#pragma once

#include <string>
#include <vector>

#include "TVX72LT_Driver.h"

enum TTransferMode {
  tmIdle,
  tmReadDatabase,
  tmWriteDatabase,
  tmWriteLogo,
  tmFirmware,
  tmReadSpectrum,
};

// What is written, for people: "firmware".
std::string NameOf(TTransferMode written);

using MeterBlock = std::array<std::uint8_t, 128>;

// Who starts transfers: shows how they go, and has the data.
class TransferHost {
 public:
  virtual void ShowStatus(const std::string& text) = 0;
  virtual void ShowProgress(int position, int maximum) = 0;
  virtual void ShowDevice(const std::string& text) = 0;
  // The block as it is now. One that changes after it was sent goes once more.
  virtual MeterBlock BlockToWrite(TTransferMode mode, int index) = 0;
  // The meter has all of it.
  virtual void WritingIsComplete(TTransferMode mode) = 0;
  // The link broke off: the meter has a part of the new data only.
  virtual void WritingHasFailed(TTransferMode mode) = 0;
  // It is there, but this program may not use it: FT_DEVICE_FORBIDDEN, FT_DEVICE_NOT_OPENED.
  virtual void MeterIsBarred(FT_STATUS reason) = 0;
  // All blocks have come.
  virtual void TakeBlocks(TTransferMode mode, const std::vector<MeterBlock>& blocks) = 0;

 protected:
  ~TransferHost() = default;
};

// Moves a run of blocks between the program and the meter. A new transfer takes the place of the
// one that runs, which then leaves no trace here.
class TTransfer : public TObject {
  CLASS(TTransfer, TObject)
 public:
  virtual void Create(TVX72LT_Driver* link, TransferHost* host);

  // Only asks the meter who it is.
  void Detect();
  void Start(TTransferMode mode);
  // Nothing is being moved, or waits for the meter's reset.
  bool IsIdle() const { return mode_ == tmIdle; }
  bool IsReadingDatabase() const { return mode_ == tmReadDatabase; }
  // What the meter has a part of now, from the first block to the last; tmIdle if nothing.
  TTransferMode Writing() const { return isWriting_ ? mode_ : tmIdle; }
  // The same from the command on. Firmware counts from its first block: the reset may never come.
  TTransferMode Sending() const {
    return mode_ == tmWriteDatabase || mode_ == tmWriteLogo ? mode_ : Writing();
  }
  // The same for firmware, until an upload has gone through: such a meter will not start any more.
  bool LacksFirmware() const { return lacksFirmware_; }
  // What is on the line has just said that it is no VX72LT.
  bool MeetsAnother() const { return meetsAnother_; }

  // What the link reports.
  void VersionOK();
  void ReadOK();
  void WriteOK();
  void ResetOK();
  void Timeout();

 private:
  void NextBlock();
  int NextToWrite() const;  // count_: the meter has all of it, as it is now
  void Finish();
  std::string DeviceLine() const;

  TVX72LT_Driver* link_ = nullptr;
  TransferHost* host_ = nullptr;
  std::vector<MeterBlock> moved_;  // as they came or went
  TTransferMode mode_ = tmIdle;
  std::uint32_t base_ = 0;
  int count_ = 0;
  int index_ = 0;               // of the block in flight
  bool isWriting_ = false;      // its first block is on the way, or has come
  bool lacksFirmware_ = false;  // the meter has a part of it only
  bool meetsAnother_ = false;
};
