#include <algorithm>

#include "FirmwareImage.h"
#include "LogoImage.h"
#include "NamingFile.h"
#include "Numbers.h"
#include "ProgramFolder.h"
#include "TApplication.h"
#include "TForm1.h"
#include "TImage.h"
#include "TOpenDialog.h"
#include "TPanel.h"
#include "TPicture.h"
#include "TProgressBar.h"
#include "TcxComboBox.h"
#include "Text.h"
#include "uDatabase.h"

// The main window's commands to the meter.

namespace {

template <class Image>
MeterBlock BlockOf(const Image& image, int index) {
  MeterBlock block;
  std::copy_n(reinterpret_cast<const std::uint8_t*>(&image) + index * std::ssize(block),
              block.size(), block.begin());
  return block;
}

template <class Image>
void Replace(Image& image, const std::vector<MeterBlock>& blocks) {
  static_assert(sizeof(Image) % sizeof(MeterBlock) == 0);
  assert(blocks.size() * sizeof(MeterBlock) == sizeof image);
  auto* to = reinterpret_cast<std::uint8_t*>(&image);
  for (const MeterBlock& block : blocks) to = std::copy(block.begin(), block.end(), to);
}

}  // namespace

// Another command would leave the meter with a part of it, or with nothing and without a word.
bool TForm1::RefuseWhileWriting() {
  if (transfer_->Sending() == tmIdle) return false;
  TellToWait();
  return true;
}

void TForm1::TellToWait() {
  ShowMessage("The " + NameOf(transfer_->Sending()) +
              " is being written. Please wait until it is complete.");
}

std::string TForm1::ReasonToStay() const {
  const TTransferMode written = transfer_->Sending();
  if (written == tmFirmware)
    return "The firmware is being written. If you close now, the meter may not start any more.";
  if (transfer_->LacksFirmware())
    return "The firmware was not written completely. The meter may not start any more until you "
           "upload it again.";
  if (written == tmIdle) return {};
  return "The " + NameOf(written) +
         " is being written. If you close now, the meter keeps a part of it only.";
}

// False when the meter must not be disturbed, also by then, or when it was taken back.
bool TForm1::AskForMainMenu(const char* status, TMsgDlgButtons buttons) {
  if (Application()->Terminated() || RefuseWhileWriting()) return false;
  const std::string before = P_Info->Caption();
  ShowStatus(status);
  const int answer = MessageDlg(Tr("Please check your device is on main menu. (Ana Menüye Dön)"),
                                mtCustom, buttons, 0);
  if (Application()->Terminated()) return false;
  // What began before still runs, and says how it goes.
  if (P_Info->Caption() == status) ShowStatus(before);
  if (buttons.Has(mbCancel) && answer != mrOk) {
    if (transfer_->IsIdle()) ShowStatus("Nothing was written.");
    return false;
  }
  if (RefuseWhileWriting()) return false;
  ShowStatus(status);
  return true;
}

void TForm1::cxButton2Click(TObject*) {
  if (AskForMainMenu("Detecting Device...")) transfer_->Detect();
}

void TForm1::cxButton3Click(TObject*) {
  if (AskForMainMenu("Reading DB...")) transfer_->Start(tmReadDatabase);
}

void TForm1::cxButton4Click(TObject*) {
  FinishEditors();
  if (IsDatabaseEmpty())
    return ShowMessage("There is no database yet. Please read or load one first.");
  // It replaces the meter's list: this one can be taken back.
  if (AskForMainMenu("Writing DB...", mbOKCancel)) transfer_->Start(tmWriteDatabase);
}

void TForm1::cxButton13Click(TObject*) {
  if (AskForMainMenu("Reading Spectrum...")) transfer_->Start(tmReadSpectrum);
}

void TForm1::cxButton6Click(TObject*) {
  if (RefuseWhileWriting()) return;
  VX72LT_Driver->RequestReset();
  ShowStatus("Reset Device");
}

// A meter without firmware says nothing. One that has just called itself something else must not
// get it by mistake.
bool TForm1::MayUploadToThisDevice() {
  if (!transfer_->MeetsAnother()) return true;
  const bool isMeant = IsMeant(
      "The connected device says that it is no VX72LT. With this firmware it may not start any "
      "more.\r\n\r\nDo you want to upload it all the same?");
  if (!isMeant && transfer_->IsIdle()) ShowStatus("Ready.");
  return isMeant && !RefuseWhileWriting();
}

void TForm1::cxButton8Click(TObject*) {
  if (RefuseWhileWriting() || !OD_bin->Execute()) return;
  const std::unique_ptr<Firmware> firmware = NamingFile(OD_bin->FileName(), ReadFirmwareFile);
  const std::string version = FormatFloat("0.00", FirmwareVersion(*firmware) / 100.0);
  const std::string question = Tr("Please plug-in 12V adapter before Upgrade. \r\r"
                                  "(Yüklemeden önce 12V şarj adaptörünü bağlayın !!!) \r\n\r\n"
                                  "Do you want to upgrade to V") +
                               version + " ? \r\n(V" + version +
                               Tr(" Yükseltmek istiyor musnuz?) ");
  // Nothing but a plain Yes starts it.
  if (MessageDlg(question, mtConfirmation, mbYesNo, 0) != mrYes) {
    // What began before still runs. After an earlier Yes nobody may unplug the meter now.
    if (transfer_->IsIdle()) ShowStatus("Ready.");
    return;
  }
  // An upload that waited for its reset may have begun meanwhile.
  if (RefuseWhileWriting() || !MayUploadToThisDevice()) return;
  FirmwareImage = *firmware;
  ShowStatus("RESET YOUR DEVICE !");
  transfer_->Start(tmFirmware);
}

// --- What a transfer needs ---

void TForm1::ShowStatus(const std::string& text) {
  P_Info->SetCaption(text);
}

void TForm1::ShowDevice(const std::string& text) {
  P_Device->SetCaption(text);
}

void TForm1::ShowProgress(int position, int maximum) {
  PB->SetMax(maximum);
  PB->SetPosition(position);
}

void TForm1::WritingHasFailed(TTransferMode mode) {
  MessageDlg("The " + NameOf(mode) + " was not written completely. " +
                 (mode == tmFirmware ? "The meter may not start any more.\r\n\r\n"
                                       "Please check its cable and upload the firmware again."
                                     : "The meter has a part of it only.\r\n\r\n"
                                       "Please write it again."),
             mtError, {mbOK}, 0);
}

void TForm1::WritingIsComplete(TTransferMode mode) {
  if (mode == tmWriteDatabase) defaultDatabase_.IsStored();
}

void TForm1::MeterIsBarred(FT_STATUS reason) {
  if (reason == FT_DEVICE_NOT_OPENED)
    return ShowMessage(
        "The meter is in use by another program, maybe by a second copy of this one.\r\n\r\n"
        "Please close that first.");
  const std::string rules = (ProgramFolder() + "60-vx72lt.rules").Text();
  ShowMessage(
      "The meter is there, but you may not use it yet. This command lets you "
      "(Ctrl+C copies this text):\r\n\r\n"
      "sudo cp \"" +
      rules +
      "\" /etc/udev/rules.d/\r\n\r\n"
      "Then please unplug the meter and plug it in again.");
}

MeterBlock TForm1::BlockToWrite(TTransferMode mode, int index) {
  if (mode == tmWriteLogo) return PackLogoPage(I_Logo->Picture()->Bitmap(), index);
  return mode == tmFirmware ? BlockOf(FirmwareImage, index) : BlockOf(DatabaseImage, index);
}

void TForm1::TakeBlocks(TTransferMode mode, const std::vector<MeterBlock>& blocks) {
  if (mode == tmReadDatabase) return ReplaceDatabase({}, [&] { Replace(DatabaseImage, blocks); });
  Replace(SpectrumImage, blocks);
  cxCB_SpectrumSlot->SetItemIndex(0);
  cxCB_SpectrumSlotPropertiesChange(nullptr);
  SavingBesideProgram("The spectra", "spect.azs",
                      [] { SaveSpectrumFile(ProgramFolder() + "spect.azs"); });
}
