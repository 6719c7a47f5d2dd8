#include "TF_About.h"

#include "Published.h"
#include "Resources.h"
#include "TImage.h"
#include "TJPEGImage.h"
#include "TLabel.h"
#include "TPicture.h"
#include "TStream.h"
#include "TTimer.h"

TF_About* F_About = nullptr;

std::span<const Published> TF_About::PublishedItems() {
  static constexpr Published items[] = {
      Field<&TF_About::I_3000>("I_3000"),
      Field<&TF_About::Label1>("Label1"),
      Field<&TF_About::Label4>("Label4"),
      Field<&TF_About::Timer1>("Timer1"),
      Method<&TF_About::FormCreate>("FormCreate"),
      Method<&TF_About::I_2000Click>("I_2000Click"),
      Method<&TF_About::Timer1Timer>("Timer1Timer"),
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

void TF_About::ShowAbout() {
  CloseSplash();
  ShowModal();
}
