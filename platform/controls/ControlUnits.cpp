#include "ControlUnits.h"

#include "ClassRegistry.h"
#include "NativeEdit.h"
#include "NativeList.h"
#include "Resources.h"
#include "TAction.h"
#include "TApplication.h"
#include "TBevel.h"
#include "TButton.h"
#include "TCheckBox.h"
#include "TColorDialog.h"
#include "TComboBox.h"
#include "TCustomTreeView.h"
#include "TFontDialog.h"
#include "TGroupBox.h"
#include "THintWindow.h"
#include "TImage.h"
#include "TImageList.h"
#include "TLabel.h"
#include "TListBox.h"
#include "TMainMenu.h"
#include "TMemo.h"
#include "TOpenPictureDialog.h"
#include "TPageControl.h"
#include "TPanel.h"
#include "TPopupMenu.h"
#include "TProgressBar.h"
#include "TRadioButton.h"
#include "TScreen.h"
#include "TScrollBox.h"
#include "TSplitter.h"
#include "TTimer.h"

std::span<const Resource> ControlAssets();

namespace {
TScreen* screen = nullptr;
TApplication* application = nullptr;

void StartControls() {
  RegisterResources(ControlAssets());
  RegisterEditClass();
  RegisterListClass();
  RegisterClasses({TMenuItem::Class(),
                   TMainMenu::Class(),
                   TPopupMenu::Class(),
                   TAction::Class(),
                   TActionList::Class(),
                   TButton::Class(),
                   TCheckBox::Class(),
                   TRadioButton::Class(),
                   TGroupBox::Class(),
                   TScrollBox::Class(),
                   TEdit::Class(),
                   TMemo::Class(),
                   TListBox::Class(),
                   TTreeView::Class(),
                   TComboBox::Class(),
                   TTimer::Class(),
                   TImageList::Class(),
                   TColorDialog::Class(),
                   TFontDialog::Class(),
                   TOpenDialog::Class(),
                   TSaveDialog::Class(),
                   TOpenPictureDialog::Class(),
                   TSavePictureDialog::Class(),
                   TPanel::Class(),
                   TLabel::Class(),
                   TImage::Class(),
                   TBevel::Class(),
                   TSplitter::Class(),
                   TProgressBar::Class(),
                   TPageControl::Class(),
                   TTabSheet::Class()});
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
const UnitList& ControlUnits() {
  static const UnitList list(kUnits);
  return list;
}
