#include <algorithm>

#include "KeptFiles.h"
#include "LogoImage.h"
#include "NamingFile.h"
#include "TBitmap.h"
#include "TForm1.h"
#include "TImage.h"
#include "TOpenPictureDialog.h"
#include "TPanel.h"
#include "TPicture.h"
#include "TStream.h"
#include "TcxButton.h"

// The main window's logo page.

namespace {

TPoint PixelAt(const TImage* logo, int x, int y) {
  const int zoom = logo->Width() / kLogoSize.cx;
  return {x / zoom, y / zoom};
}

}  // namespace

void TForm1::cxButton12Click(TObject*) {
  ShowMessage("Please select a 128x64 pixels BMP file.");
  if (!OPD_Logo->Execute()) return;
  if (transfer_->Sending() == tmWriteLogo) return TellToWait();
  const auto picture = MakeOwned<TPicture>();
  NamingFile(OPD_Logo->FileName(), [&](const TFileName& name) {
    picture->LoadFromFile(name);
    if (picture->Bitmap()->IsEmpty()) throw Exception("There is no picture in it");
  });
  const bool isFromFile = isLogoUnsent_ && !isLogoDrawn_;
  if (!isFromFile && !KeepLogo()) return;
  I_Logo->Picture()->Assign(picture.get());
  isLogoUnsent_ = true;
  isLogoDrawn_ = false;
  TellWhatWasKept();
}

// False when it could not be kept, and somebody wants to have it still.
bool TForm1::KeepLogo() {
  const std::string drawn = "The logo that you have drawn";
  try {
    const FolderLock lock(ProgramFolder());
    const TFileName kept = KeepBytes("replaced.bmp", LogoBytes());
    if (isLogoDrawn_) AddNews(drawn + " is kept as \"" + kept.Text() + "\".");
    return true;
  } catch (const EInOutError& error) {
    return !isLogoDrawn_ || MayLose(drawn, error.Message());
  }
}

void TForm1::cxButton11Click(TObject*) {
  if (RefuseWhileWriting()) return;
  SavingBesideProgram("The logo is not sent: it", "logo.bmp", [this] { SaveLogo(); });
  ShowStatus("Writing Logo...");
  transfer_->Start(tmWriteLogo);
  TellWhatWasKept();
}

void TForm1::LoadLogo() {
  const std::string bytes = logoFile_.Read();
  I_Logo->Picture()->Bitmap()->LoadFromStream(MakeOwned<TStringStream>(bytes).get());
  logoFile_.TakeOver(bytes);
  sentLogo_ = bytes;
}

std::string TForm1::LogoBytes() {
  const auto stream = MakeOwned<TStringStream>();
  I_Logo->Picture()->Bitmap()->SaveToStream(stream.get());
  return stream->DataString();
}

void TForm1::SaveLogo() {
  const std::string bytes = LogoBytes();
  logoFile_.Write(bytes);
  sentLogo_ = bytes;
  isLogoUnsent_ = isLogoDrawn_ = false;
}

// What was drawn is not lost, nor is the logo that the meter has.
void TForm1::SaveUnsentLogo() {
  if (!isLogoUnsent_) return;
  SavingBesideProgram("The logo", "logo.bmp", [this] {
    if (sentLogo_) {
      const FolderLock lock(ProgramFolder());
      KeepBytes("replaced.bmp", *sentLogo_);
    }
    logoFile_.Write(LogoBytes());
  });
}

// From time to time, so that a crash loses little. That it fails is told when the program closes.
void TForm1::SaveStrokes() {
  if (!isLogoUnsent_ || penActive_ || eraserActive_ || LogoBytes() == logoFile_.Known()) return;
  try {
    SaveUnsentLogo();
  } catch (const Exception&) {
  }
}

void TForm1::I_LogoMouseDown(TObject* sender, TMouseButton, TShiftState shift, int x, int y) {
  if (SB_Pen->Down()) penActive_ = true;
  if (SB_Erase->Down()) eraserActive_ = true;
  logoPoint_ = PixelAt(I_Logo, x, y);
  I_LogoMouseMove(sender, shift, x, y);
}

void TForm1::I_LogoMouseMove(TObject* sender, TShiftState shift, int x, int y) {
  // A box that opened meanwhile has taken the release.
  if (!shift.Has(ssLeft) && !shift.Has(ssRight) && !shift.Has(ssMiddle))
    I_LogoMouseUp(sender, mbLeft, shift, x, y);
  I_Logo->SetCursor(SB_Pen->Down() || SB_Erase->Down() ? crCross : crArrow);
  const TPoint from = std::exchange(logoPoint_, PixelAt(I_Logo, x, y));
  TBitmap* logo = I_Logo->Picture()->Bitmap();
  isLogoDrawn_ |= penActive_ || eraserActive_;
  isLogoUnsent_ |= isLogoDrawn_;
  if (penActive_) DrawLogoLine(logo, from, logoPoint_, clBlack);
  if (eraserActive_) DrawLogoLine(logo, from, logoPoint_, clWhite);
}

void TForm1::I_LogoMouseUp(TObject*, TMouseButton, TShiftState, int, int) {
  penActive_ = false;
  eraserActive_ = false;
}

// All of the logo can be drawn on, also on a small screen.
void TForm1::Panel18Resize(TObject*) {
  const int zoom = std::clamp(Panel18->ClientHeight() / kLogoSize.cy, 1, 4);
  const int width = zoom * kLogoSize.cx;
  const int height = zoom * kLogoSize.cy;
  I_Logo->SetBounds((Panel18->Width() - width) / 2, (Panel18->Height() - height) / 2, width,
                    height);
}
