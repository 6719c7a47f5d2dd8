#include "TForm1.h"

#include "KeptFiles.h"
#include "LastWork.h"
#include "LogoImage.h"
#include "MessageLoop.h"
#include "NamingFile.h"
#include "ProgramFolder.h"
#include "Published.h"
#include "TApplication.h"
#include "TChart.h"
#include "TF_About.h"
#include "TImage.h"
#include "TLabel.h"
#include "TOpenPictureDialog.h"
#include "TPageControl.h"
#include "TPanel.h"
#include "TPicture.h"
#include "TProgressBar.h"
#include "TcxButton.h"
#include "TcxComboBox.h"
#include "cxGrid.h"
#include "uDatabase.h"

TForm1* Form1 = nullptr;

namespace {

// Loads a file from beside the program. One that cannot be read is reported, and the start goes on.
template <class Load>
void TakeFile(const char* name, Load load) {
  try {
    NamingFile(ProgramFolder() + name, load);
  } catch (const Exception& error) {
    Application()->ShowException(error);
  }
}

}  // namespace

std::span<const Published> TForm1::PublishedItems() {
  static constexpr Published items[] = {
      FIELD(P_Info),
      FIELD(PB),
      FIELD(P_Device),
      FIELD(cxButton2),
      FIELD(TabSheet1),
      FIELD(cxGTV_Satellites),
      FIELD(cxGTV_Transponders),
      FIELD(cxB_SatUp),
      FIELD(cxB_SatDown),
      FIELD(cxB_TPUp),
      FIELD(cxB_TPDown),
      FIELD(cxCB_DefaultTP),
      FIELD(cxCB_DiseqC),
      FIELD(cxCB_SpectrumSlot),
      FIELD(C_Spect),
      FIELD(Label10),
      FIELD(Label12),
      FIELD(Label13),
      FIELD(Panel18),
      FIELD(I_Logo),
      FIELD(SB_Pen),
      FIELD(SB_Erase),
      FIELD(OD_db),
      FIELD(SD_db),
      FIELD(OD_bin),
      FIELD(OPD_Logo),
      FIELD(VX72LT_Driver),
      METHOD(FormCreate),
      METHOD(FormShow),
      METHOD(FormCloseQuery),
      METHOD(FormClose),
      METHOD(SaveTimerTimer),
      METHOD(cxGTV_SatellitesFocusedRecordChanged),
      METHOD(cxGTV_TranspondersFocusedRecordChanged),
      METHOD(cxGTV_SatellitesDataControllerBeforePost),
      METHOD(cxGTV_TranspondersDataControllerBeforePost),
      METHOD(cxGTV_SatellitesColumn2PropertiesValidate),
      METHOD(cxCB_SettingPropertiesChange),
      METHOD(cxB_SatUpClick),
      METHOD(cxB_SatDownClick),
      METHOD(cxB_TPUpClick),
      METHOD(cxB_TPDownClick),
      METHOD(cxCB_SpectrumSlotPropertiesChange),
      METHOD(cxButton1Click),
      METHOD(cxButton2Click),
      METHOD(cxButton3Click),
      METHOD(cxButton4Click),
      METHOD(cxButton6Click),
      METHOD(cxButton7Click),
      METHOD(cxButton8Click),
      METHOD(cxButton9Click),
      METHOD(cxButton10Click),
      METHOD(cxButton11Click),
      METHOD(cxButton12Click),
      METHOD(cxButton13Click),
      METHOD(Exit1Click),
      METHOD(VX72LT_DriverVersionOK),
      METHOD(VX72LT_DriverReadOK),
      METHOD(VX72LT_DriverWriteOK),
      METHOD(VX72LT_DriverResetOK),
      METHOD(VX72LT_DriverTimeout),
      METHOD(I_LogoMouseDown),
      METHOD(I_LogoMouseMove),
      METHOD(I_LogoMouseUp),
      METHOD(Panel18Resize),
  };
  return items;
}

void TForm1::Create(TComponent* owner) {
  Inherited::Create(owner);
  transfer_ = New<TTransfer>(VX72LT_Driver, this);
}

void TForm1::FreeParts() {
  Free(transfer_);
}

void TForm1::FormCreate(TObject*) {
  SetDoubleBuffered(true);
  SetCaption("VX72LT - Upload / Download Software");
  FillSettings();
  // White until there is a better one.
  MakeWhiteLogo(I_Logo->Picture()->Bitmap());
  TakeFile("logo.bmp", [this](const TFileName&) { LoadLogo(); });
  if (FileExists(ProgramFolder() + "spect.azs")) TakeFile("spect.azs", LoadSpectrumFile);
  cxCB_SpectrumSlot->SetItemIndex(0);
  cxCB_SpectrumSlotPropertiesChange(nullptr);
}

void TForm1::FormShow(TObject*) {
  F_About->StandBefore(this);
  if (defaultDatabase_.Load()) RefreshSatellites();
  // Once the window is on the screen, before anybody can act.
  PostMessage(cxButton2->Handle(), BM_CLICK);
}

void TForm1::SaveTimerTimer(TObject*) {
  SaveStrokes();
  const bool isAtWork = defaultDatabase_.SaveEdits() ||
                        cxGTV_Satellites->DataController()->IsEditing() ||
                        cxGTV_Transponders->DataController()->IsEditing();
  if (Active() && !isAtWork) TellWhatWasKept();
}

void TForm1::TellWhatWasKept() {
  std::string text;
  for (const std::string& sentence : TakeNews())
    text += (text.empty() ? "" : "\r\n\r\n") + sentence;
  if (!text.empty()) ShowMessage(text);
}

void TForm1::FormCloseQuery(TObject*, bool& canClose) {
  FinishEditors();
  const std::string reason = ReasonToStay();
  if (!reason.empty()) canClose = IsMeant(reason + "\r\n\r\nDo you want to close?");
}

// Before the page or its database goes: nobody can put a refused value right any more.
void TForm1::KeepWhatIsValid() {
  try {
    FinishEditors();
  } catch (const Exception&) {
    cxGTV_Satellites->CancelEditing();
    cxGTV_Transponders->CancelEditing();
  }
}

void TForm1::FormClose(TObject*, TCloseAction& action) {
  if (Application()->Terminated()) KeepWhatIsValid();
  std::string unsaved;
  for (const auto save : {&TForm1::SaveDatabase, &TForm1::SaveUnsentLogo}) {
    try {
      (this->*save)();
    } catch (const Exception& error) {
      unsaved += (unsaved.empty() ? "" : "\r\n") + error.Message() + ".";
    }
  }
  // Ended from outside, it has nobody to ask.
  if (Application()->Terminated()) {
    if (!unsaved.empty()) Application()->ShowException(Exception(unsaved));
    return FinishWriting();
  }
  if (unsaved.empty()) return TellWhatWasKept();
  if (!IsMeant(unsaved + "\r\n\r\nDo you want to close without saving?")) action = caNone;
}

// As long as the meter answers: it would be left with a part.
void TForm1::FinishWriting() {
  if (transfer_->Sending() == tmIdle) return;
  Application()->ShowException(Exception(
      "The " + NameOf(transfer_->Sending()) +
      " is being written. The program ends when it is complete: please leave the meter connected"));
  const LastWork work;
  EnableWindow(Handle(), false);
  while (transfer_->Sending() != tmIdle) {
    Application()->ProcessMessages();
    if (transfer_->Sending() != tmIdle) WaitMessage();
  }
}

void TForm1::SaveDatabase() {
  SavingBesideProgram("The database", "default.azd", [this] { defaultDatabase_.Save(); });
}

void TForm1::cxButton9Click(TObject*) {
  F_About->ShowAbout();
}

// --- Database files ---

void TForm1::ReplaceDatabase(const TFileName& file, const std::function<void()>& take) {
  KeepWhatIsValid();
  // What is typed or chosen from now on was not meant for the new one.
  const bool isAtWork = TabSheet1->ContainsControl(ActiveControl());
  if (isAtWork) SetActiveControl(nullptr);
  const bool isTaken = defaultDatabase_.Replace(take, [this](const std::string& reason) {
    return MayLose("The database that you have here", reason);
  });
  // "Save" would offer the file that another database lies in.
  if (isTaken) SD_db->SetFileName(file);
  RefreshSatellites();
  // Who is typing, here or in another window, would close a box unread: it comes later.
  if (!isAtWork && Active()) TellWhatWasKept();
}

// `what` would be gone, since it cannot be kept.
bool TForm1::MayLose(const std::string& what, const std::string& reason) {
  return IsMeant(what + " cannot be kept beside the program: " + reason +
                 ".\r\n\r\nDo you want to replace it?");
}

bool TForm1::IsMeant(const std::string& question) {
  return MessageDlg(question, mtWarning, mbYesNo, 0, mbNo) == mrYes;
}

void TForm1::cxButton1Click(TObject*) {
  if (!OD_db->Execute()) return;
  // The meter would get the loaded one.
  if (transfer_->Sending() == tmWriteDatabase) return TellToWait();
  ReplaceDatabase(OD_db->FileName(), [this] { NamingFile(OD_db->FileName(), LoadDatabaseFile); });
  TellWhatWasKept();
}

void TForm1::cxButton7Click(TObject*) {
  FinishEditors();
  // The meter's would come while the file for the present one is being chosen.
  if (transfer_->IsReadingDatabase())
    return ShowMessage("The database is being read. Please wait until it is complete.");
  if (!SD_db->Execute()) return;
  NamingFile(SD_db->FileName(), SaveDatabaseFile);
  defaultDatabase_.IsStored();
}
