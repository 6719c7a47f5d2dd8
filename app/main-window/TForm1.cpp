#include "TForm1.h"

#include "LogoImage.h"
#include "MessageBox.h"
#include "MessageLoop.h"
#include "ProgramFolder.h"
#include "Published.h"
#include "TApplication.h"
#include "TF_About.h"
#include "TImage.h"
#include "TOpenPictureDialog.h"
#include "TPanel.h"
#include "TPicture.h"
#include "TProgressBar.h"
#include "TcxButton.h"
#include "uDatabase.h"

TForm1* Form1 = nullptr;

namespace {

// Loads a file from beside the program. One that cannot be read is reported, and the start goes on.
template <class Load>
void TakeFile(const char* name, Load load) {
  try {
    load(ProgramFolder() + name);
  } catch (const Exception& error) {
    Application()->ShowException(Exception(std::string(name) + ": " + error.Message()));
  }
}

}  // namespace

std::span<const Published> TForm1::PublishedItems() {
  static constexpr Published items[] = {
      Field<&TForm1::P_Info>("P_Info"),
      Field<&TForm1::PB>("PB"),
      Field<&TForm1::P_Device>("P_Device"),
      Field<&TForm1::cxButton2>("cxButton2"),
      Field<&TForm1::Panel18>("Panel18"),
      Field<&TForm1::I_Logo>("I_Logo"),
      Field<&TForm1::SB_Pen>("SB_Pen"),
      Field<&TForm1::SB_Erase>("SB_Erase"),
      Field<&TForm1::OD_db>("OD_db"),
      Field<&TForm1::SD_db>("SD_db"),
      Field<&TForm1::OD_bin>("OD_bin"),
      Field<&TForm1::OPD_Logo>("OPD_Logo"),
      Field<&TForm1::VX72LT_Driver>("VX72LT_Driver"),
      Method<&TForm1::FormCreate>("FormCreate"),
      Method<&TForm1::FormShow>("FormShow"),
      Method<&TForm1::FormCloseQuery>("FormCloseQuery"),
      Method<&TForm1::FormClose>("FormClose"),
      Method<&TForm1::cxButton1Click>("cxButton1Click"),
      Method<&TForm1::cxButton2Click>("cxButton2Click"),
      Method<&TForm1::cxButton3Click>("cxButton3Click"),
      Method<&TForm1::cxButton4Click>("cxButton4Click"),
      Method<&TForm1::cxButton6Click>("cxButton6Click"),
      Method<&TForm1::cxButton7Click>("cxButton7Click"),
      Method<&TForm1::cxButton8Click>("cxButton8Click"),
      Method<&TForm1::cxButton9Click>("cxButton9Click"),
      Method<&TForm1::cxButton10Click>("cxButton10Click"),
      Method<&TForm1::cxButton11Click>("cxButton11Click"),
      Method<&TForm1::cxButton12Click>("cxButton12Click"),
      Method<&TForm1::cxButton13Click>("cxButton13Click"),
      Method<&TForm1::Exit1Click>("Exit1Click"),
      Method<&TForm1::VX72LT_DriverVersionOK>("VX72LT_DriverVersionOK"),
      Method<&TForm1::VX72LT_DriverReadOK>("VX72LT_DriverReadOK"),
      Method<&TForm1::VX72LT_DriverWriteOK>("VX72LT_DriverWriteOK"),
      Method<&TForm1::VX72LT_DriverResetOK>("VX72LT_DriverResetOK"),
      Method<&TForm1::VX72LT_DriverTimeout>("VX72LT_DriverTimeout"),
      Method<&TForm1::I_LogoMouseDown>("I_LogoMouseDown"),
      Method<&TForm1::I_LogoMouseMove>("I_LogoMouseMove"),
      Method<&TForm1::I_LogoMouseUp>("I_LogoMouseUp"),
      Method<&TForm1::Panel18Resize>("Panel18Resize"),
  };
  return items;
}

void TForm1::Create(TComponent* owner) {
  Inherited::Create(owner);
  transfer_ = New<TTransfer>(VX72LT_Driver, this);
}

void TForm1::Destroy() {
  Inherited::Destroy();
  Free(transfer_);
}

void TForm1::FormCreate(TObject*) {
  SetDoubleBuffered(true);
  SetCaption("VX72LT - Upload / Download Software");
  // White until there is a better one.
  MakeWhiteLogo(I_Logo->Picture()->Bitmap());
  TakeFile("logo.bmp", [this](const TFileName& name) { I_Logo->Picture()->LoadFromFile(name); });
  if (FileExists(ProgramFolder() + "spect.azs")) TakeFile("spect.azs", LoadSpectrumFile);
}

void TForm1::FormShow(TObject*) {
  defaultDatabase_.Load();
  // Once the window is on the screen, before anybody can act.
  PostMessage(cxButton2->Handle(), BM_CLICK);
}

void TForm1::FormCloseQuery(TObject*, bool& canClose) {
  if (!transfer_->IsWritingFirmware()) return;
  canClose = MessageDlg(
                 "The firmware is being written. If you close now, the meter may not start any "
                 "more.\r\n\r\nDo you want to close?",
                 mtWarning, mbYesNo, 0) == mrYes;
}

void TForm1::FormClose(TObject*, TCloseAction& action) {
  try {
    defaultDatabase_.Save();
  } catch (const EInOutError& error) {
    const std::string text = "The database could not be saved to default.azd: " + error.Message() +
                             ".\r\n\r\nDo you want to close without saving it?";
    if (MessageDlg(text, mtWarning, mbYesNo, 0) != mrYes) action = caNone;
  }
}

void TForm1::cxButton9Click(TObject*) {
  F_About->ShowAbout();
}

// --- Database files ---

void TForm1::cxButton1Click(TObject*) {
  if (OD_db->Execute()) LoadDatabaseFile(OD_db->FileName());
}

void TForm1::cxButton7Click(TObject*) {
  if (SD_db->Execute()) SaveDatabaseFile(SD_db->FileName());
}
