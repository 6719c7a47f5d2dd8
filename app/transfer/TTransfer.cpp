#include "TTransfer.h"

#include "DateText.h"
#include "Numbers.h"

namespace {

// Where in the meter's memory each kind of transfer lies.
struct Area {
  std::uint32_t base;
  int blocks;
};
constexpr Area kAreas[] = {{0, 0},       {0x1F000, 32}, {0x1F000, 32},
                           {0x1D000, 8}, {0x800, 976},  {0x20000, 8}};

constexpr int kMeter = 3;  // DeviceID of a VX72LT
constexpr int kEuropeanTuner = 1;

bool IsRead(TTransferMode mode) {
  return mode == tmReadDatabase || mode == tmReadSpectrum;
}

}  // namespace

std::string NameOf(TTransferMode written) {
  return written == tmFirmware ? "firmware" : written == tmWriteLogo ? "logo" : "database";
}

void TTransfer::Create(TVX72LT_Driver* link, TransferHost* host) {
  link_ = link;
  host_ = host;
}

void TTransfer::Detect() {
  mode_ = tmIdle;
  host_->ShowProgress(0, count_);
  link_->RequestVersion();
}

void TTransfer::Start(TTransferMode mode) {
  mode_ = mode;
  base_ = kAreas[mode].base;
  count_ = kAreas[mode].blocks;
  index_ = 0;
  isWriting_ = false;
  moved_.clear();
  host_->ShowProgress(0, count_);
  // The meter takes new firmware only after a reset.
  if (mode == tmFirmware)
    link_->RequestReset();
  else
    link_->RequestVersion();
}

// --- The link's reports; a request is always the last step ---

void TTransfer::VersionOK() {
  meetsAnother_ = link_->DeviceID() != kMeter;
  if (meetsAnother_) {
    const bool wasToRead = mode_ == tmIdle || IsRead(mode_);
    mode_ = tmIdle;
    host_->ShowDevice("Not Found");
    return host_->ShowStatus(wasToRead ? "Ready." : "Nothing was written.");
  }
  host_->ShowDevice(DeviceLine());
  if (mode_ == tmIdle) return host_->ShowStatus("Ready...");
  if (mode_ != tmFirmware) NextBlock();
}

std::string TTransfer::DeviceLine() const {
  return "VX72LT V" + FormatFloat("0.00", link_->VersionNo() / 100.0) +
         (link_->TunerID() == kEuropeanTuner ? "-E" : "") +
         (link_->FirmDate() == 0 ? "" : " " + DateToStr(link_->FirmDate()));
}

void TTransfer::ResetOK() {
  if (mode_ != tmFirmware) return;
  host_->ShowStatus("Uploading Firmware...");
  NextBlock();
}

void TTransfer::ReadOK() {
  if (!IsRead(mode_)) return;
  moved_.push_back(link_->DataBlock);
  host_->ShowProgress(++index_, count_);
  if (index_ < count_) return NextBlock();
  // The transfer is over, also when the blocks cannot be kept.
  const TTransferMode mode = mode_;
  const std::vector<MeterBlock> blocks = std::exchange(moved_, {});
  Finish();
  host_->TakeBlocks(mode, blocks);
}

void TTransfer::WriteOK() {
  if (mode_ == tmIdle || IsRead(mode_)) return;
  host_->ShowProgress(static_cast<int>(moved_.size()), count_);
  index_ = NextToWrite();
  if (index_ < count_) return NextBlock();
  const TTransferMode mode = mode_;
  Finish();
  host_->WritingIsComplete(mode);
}

int TTransfer::NextToWrite() const {
  const int sent = static_cast<int>(moved_.size());
  if (sent < count_) return sent;
  int next = 0;
  while (next < count_ && host_->BlockToWrite(mode_, next) == moved_[next]) ++next;
  return next;
}

void TTransfer::Timeout() {
  const TTransferMode failed = Writing();
  mode_ = tmIdle;
  meetsAnother_ = false;
  host_->ShowStatus("Timeout...");
  if (failed != tmIdle) return host_->WritingHasFailed(failed);
  const FT_STATUS reason = link_->LinkStatus();
  if (reason == FT_DEVICE_FORBIDDEN || reason == FT_DEVICE_NOT_OPENED) host_->MeterIsBarred(reason);
}

void TTransfer::NextBlock() {
  const std::uint32_t address = base_ + static_cast<std::uint32_t>(index_) * sizeof(MeterBlock);
  if (IsRead(mode_)) return link_->ReadBlock(address);
  isWriting_ = true;
  lacksFirmware_ |= mode_ == tmFirmware;
  if (index_ == std::ssize(moved_)) moved_.emplace_back();
  moved_[index_] = link_->DataBlock = host_->BlockToWrite(mode_, index_);
  link_->WriteBlock(address);
}

void TTransfer::Finish() {
  if (mode_ == tmFirmware) lacksFirmware_ = false;
  mode_ = tmIdle;
  host_->ShowProgress(0, count_);
  host_->ShowStatus("Ready...");
}
