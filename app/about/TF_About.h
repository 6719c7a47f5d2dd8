#pragma once

#include "TCustomForm.h"

class TLabel;
class TImage;
class TTimer;

// The splash window. It closes by itself, or by a click; later it tells about the program.
class TF_About : public TForm {
  PUBLISHED_CLASS(TF_About, TForm)
 public:
  // Modal, also while it is still the splash.
  void ShowAbout();
  // The splash stands before this window from now on, also while a question is open.
  void StandBefore(TCustomForm* form);

  TImage* I_3000 = nullptr;
  TLabel* Label1 = nullptr;
  TLabel* Label4 = nullptr;
  TTimer* Timer1 = nullptr;

  void FormCreate(TObject*);
  void I_2000Click(TObject*) { CloseSplash(); }
  void Timer1Timer(TObject*) { CloseSplash(); }

 protected:
  void KeyDown(std::uint16_t& key, TShiftState shift) override;

 private:
  void CloseSplash();
};

extern TF_About* F_About;
