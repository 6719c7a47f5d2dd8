#include "TF_About.h"

#include "Input.h"
#include "Published.h"
#include "Resources.h"
#include "TImage.h"
#include "TJPEGImage.h"
#include "TLabel.h"
#include "TPicture.h"
#include "TStream.h"
#include "TTimer.h"
#include "WindowApi.h"

TF_About* F_About = nullptr;

std::span<const Published> TF_About::PublishedItems() {
  static constexpr Published items[] = {
      FIELD(I_3000),      FIELD(Label1),       FIELD(Label4),       FIELD(Timer1),
      METHOD(FormCreate), METHOD(I_2000Click), METHOD(Timer1Timer),
  };
  return items;
}

void TF_About::FormCreate(TObject*) {
  const auto splash = MakeOwned<TJPEGImage>();
  const auto file = MakeOwned<TStringStream>(LoadResource("Splash"));
  splash->LoadFromStream(file.get());
  I_3000->Picture()->SetGraphic(splash.get());
  Label4->SetCaption("VX72LT");
  SetCaption("VX72LT");
  Label1->SetCaption("V 1.4");
}

void TF_About::CloseSplash() {
  Timer1->SetEnabled(false);
  Close();
}

void TF_About::KeyDown(std::uint16_t& key, TShiftState shift) {
  if (key == VK_ESCAPE || key == VK_RETURN) return CloseSplash();
  Inherited::KeyDown(key, shift);
}

void TF_About::StandBefore(TCustomForm* form) {
  if (!Visible()) return;
  // As a dialog does; another frameless window would be a popup.
  SetWindowExStyle(Handle(), GetWindowExStyle(Handle()) | WS_EX_DLGMODALFRAME);
  SetOwner(Handle(), form->Handle());
}

void TF_About::ShowAbout() {
  CloseSplash();
  SetFormStyle(fsNormal);  // only the splash stands before other programs
  ShowModal();
}
