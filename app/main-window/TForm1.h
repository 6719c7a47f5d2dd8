#pragma once

#include "DefaultDatabase.h"
#include "MessageBox.h"
#include "TTransfer.h"
#include "Variant.h"

class TChart;
class TLabel;
class TcxButton;
class TcxComboBox;
class TcxCustomDataController;
class TcxCustomGridRecord;
class TcxGridTableView;
struct SatelliteRecord;

class TFileName;
class TImage;
class TOpenDialog;
class TOpenPictureDialog;
class TPanel;
class TProgressBar;
class TSaveDialog;
class TTabSheet;

// A list on the database page, and the byte of a satellite that it shows and changes.
struct SatelliteSetting {
  const char* list;
  std::uint8_t SatelliteRecord::*byte;
};

// The main window. What it does is in classes of their own: TTransfer moves blocks to and from the
// meter, the images hold the data.
class TForm1 : public TForm, public TransferHost {
  PUBLISHED_CLASS(TForm1, TForm)
 public:
  void Create(TComponent* owner) override;

  // The form description binds components and handlers by these names.
  TPanel* P_Info = nullptr;
  TProgressBar* PB = nullptr;
  TPanel* P_Device = nullptr;
  TcxButton* cxButton2 = nullptr;
  TTabSheet* TabSheet1 = nullptr;  // the database
  TcxGridTableView* cxGTV_Satellites = nullptr;
  TcxGridTableView* cxGTV_Transponders = nullptr;
  TcxButton* cxB_SatUp = nullptr;
  TcxButton* cxB_SatDown = nullptr;
  TcxButton* cxB_TPUp = nullptr;
  TcxButton* cxB_TPDown = nullptr;
  TcxComboBox* cxCB_DefaultTP = nullptr;
  TcxComboBox* cxCB_DiseqC = nullptr;
  TcxComboBox* cxCB_SpectrumSlot = nullptr;
  TChart* C_Spect = nullptr;
  TLabel* Label10 = nullptr;  // span
  TLabel* Label12 = nullptr;  // power
  TLabel* Label13 = nullptr;  // DiSEqC
  TPanel* Panel18 = nullptr;
  TImage* I_Logo = nullptr;
  TcxButton* SB_Pen = nullptr;
  TcxButton* SB_Erase = nullptr;
  TOpenDialog* OD_db = nullptr;
  TSaveDialog* SD_db = nullptr;
  TOpenDialog* OD_bin = nullptr;
  TOpenPictureDialog* OPD_Logo = nullptr;
  TVX72LT_Driver* VX72LT_Driver = nullptr;

  // --- The window ---
  void FormCreate(TObject*);
  void FormShow(TObject*);
  void FormCloseQuery(TObject*, bool& canClose);
  void FormClose(TObject*, TCloseAction& action);
  void SaveTimerTimer(TObject*);
  void cxButton9Click(TObject*);               // About
  void cxButton10Click(TObject*) { Close(); }  // Exit
  void Exit1Click(TObject*) { Close(); }

  // --- Database files ---
  void cxButton1Click(TObject*);  // Load
  void cxButton7Click(TObject*);  // Save

  // --- The database page ---
  static std::span<const SatelliteSetting> Settings();
  TcxComboBox* ListOf(const SatelliteSetting& setting);
  void cxGTV_SatellitesFocusedRecordChanged(TObject*, TcxCustomGridRecord* former,
                                            TcxCustomGridRecord* focused, bool);
  void cxGTV_TranspondersFocusedRecordChanged(TObject*, TcxCustomGridRecord* former,
                                              TcxCustomGridRecord* focused, bool);
  void cxGTV_SatellitesDataControllerBeforePost(TcxCustomDataController* data);
  void cxGTV_TranspondersDataControllerBeforePost(TcxCustomDataController* data);
  void cxGTV_SatellitesColumn2PropertiesValidate(TObject*, Variant& displayValue, std::string&,
                                                 bool&);
  void cxCB_SettingPropertiesChange(TObject*);
  void cxB_SatUpClick(TObject*) { MoveSatellite(-1); }
  void cxB_SatDownClick(TObject*) { MoveSatellite(+1); }
  void cxB_TPUpClick(TObject*) { MoveTransponder(-1); }
  void cxB_TPDownClick(TObject*) { MoveTransponder(+1); }

  // --- The spectrum page ---
  void cxCB_SpectrumSlotPropertiesChange(TObject*);

  // --- The meter ---
  void cxButton2Click(TObject*);   // Detect
  void cxButton3Click(TObject*);   // Read DB
  void cxButton4Click(TObject*);   // Write DB
  void cxButton6Click(TObject*);   // Reset, hidden
  void cxButton8Click(TObject*);   // Firmware
  void cxButton13Click(TObject*);  // Spectrum
  void VX72LT_DriverVersionOK(TObject*) { transfer_->VersionOK(); }
  void VX72LT_DriverReadOK(TObject*) { transfer_->ReadOK(); }
  void VX72LT_DriverWriteOK(TObject*) { transfer_->WriteOK(); }
  void VX72LT_DriverResetOK(TObject*) { transfer_->ResetOK(); }
  void VX72LT_DriverTimeout(TObject*) { transfer_->Timeout(); }

  // --- The logo page ---
  void cxButton12Click(TObject*);  // Load From File
  void cxButton11Click(TObject*);  // Send to Device
  void I_LogoMouseDown(TObject*, TMouseButton, TShiftState shift, int x, int y);
  void I_LogoMouseMove(TObject*, TShiftState shift, int x, int y);
  void I_LogoMouseUp(TObject*, TMouseButton, TShiftState, int, int);
  void Panel18Resize(TObject*);

 protected:
  void FreeParts() override;

 private:
  void ShowStatus(const std::string& text) override;
  void ShowProgress(int position, int maximum) override;
  void ShowDevice(const std::string& text) override;
  MeterBlock BlockToWrite(TTransferMode mode, int index) override;
  void WritingIsComplete(TTransferMode mode) override;
  void WritingHasFailed(TTransferMode mode) override;
  void MeterIsBarred(FT_STATUS reason) override;
  void TakeBlocks(TTransferMode mode, const std::vector<MeterBlock>& blocks) override;

  // Why it would do harm to close now; empty if it would not.
  std::string ReasonToStay() const;
  // Lets `take` put another database into the image, and shows it. It lies in `file`, if in any.
  void ReplaceDatabase(const TFileName& file, const std::function<void()>& take);
  bool MayLose(const std::string& what, const std::string& reason);
  // Whoever only presses Enter says No.
  static bool IsMeant(const std::string& question);
  // Shows the image as it is now, from its first satellite on.
  void RefreshSatellites();
  void FillSatellites();
  // Its transponders and settings.
  void ShowSatellite(int index);
  void ShowSettings(const SatelliteRecord& satellite);
  void FillTransponders(const SatelliteRecord& satellite);
  void FillSettings();
  // Takes over what is still being typed or chosen; raises when it is refused.
  void FinishEditors();
  void KeepWhatIsValid();
  void FinishWriting();
  void SaveDatabase();
  void LoadLogo();
  void SaveLogo();
  void SaveUnsentLogo();
  void SaveStrokes();
  std::string LogoBytes();
  bool KeepLogo();
  // Where the work is that something else has taken the place of.
  void TellWhatWasKept();
  void MoveSatellite(int distance);
  void MoveTransponder(int distance);

  bool RefuseWhileWriting();
  void TellToWait();
  bool AskForMainMenu(const char* status, TMsgDlgButtons buttons = {mbOK});
  bool MayUploadToThisDevice();

  TTransfer* transfer_ = nullptr;
  DefaultDatabase defaultDatabase_;
  SharedFile logoFile_{"logo", "logo.bmp", "other.bmp"};
  std::optional<std::string> sentLogo_;  // as the meter has it, as far as is known
  bool isShowingSettings_ = false;
  TPoint logoPoint_;  // where the last stroke has come to
  bool penActive_ = false;
  bool eraserActive_ = false;
  bool isLogoUnsent_ = false;  // drawn or loaded since it was last sent
  bool isLogoDrawn_ = false;   // since it was last loaded or sent
};

extern TForm1* Form1;
