#include "ControlUnits.h"

#include "ClassRegistry.h"
#include "TAction.h"
#include "TApplication.h"
#include "TButton.h"
#include "THintWindow.h"
#include "TImageList.h"
#include "TMainMenu.h"
#include "TOpenPictureDialog.h"
#include "TPopupMenu.h"
#include "TScreen.h"
#include "TTimer.h"

namespace {
TScreen* screen = nullptr;
TApplication* application = nullptr;

void StartControls() {
  RegisterClasses({TMenuItem::Class(), TMainMenu::Class(), TPopupMenu::Class(), TAction::Class(),
                   TActionList::Class(), TButton::Class(), TTimer::Class(), TImageList::Class(),
                   TOpenDialog::Class(), TSaveDialog::Class(), TOpenPictureDialog::Class(),
                   TSavePictureDialog::Class()});
  HintWindowClass = THintWindow::Class();
  screen = New<TScreen>(nullptr);
  application = New<TApplication>(nullptr);
}

void StopControls() {
  // The forms go first; they still ask for both.
  application->DestroyComponents();
  Free(application);
  Free(screen);
}

constexpr Unit kUnits[] = {{"controls", StartControls, StopControls}};
}  // namespace

TScreen* Screen() {
  return screen;
}
TApplication* Application() {
  return application;
}
std::span<const Unit> ControlUnits() {
  return kUnits;
}
