#pragma once

#include <string>

#include "TCustomForm.h"

// Message boxes. Lines break at carriage returns and line feeds; Ctrl+C copies the text.

enum : int {
  MB_OK = 0x00,
  MB_OKCANCEL = 0x01,
  MB_YESNOCANCEL = 0x03,
  MB_YESNO = 0x04,
  MB_ICONSTOP = 0x10,
  MB_ICONQUESTION = 0x20,
  MB_ICONWARNING = 0x30,
  MB_ICONINFORMATION = 0x40,
  MB_DEFBUTTON2 = 0x100,
  MB_TASKMODAL = 0x2000
};
// Answers the button's result (mrOk …); one that is closed otherwise answers mrCancel.
int MessageBox(HWND owner, const std::string& text, const std::string& caption, int flags);

enum TMsgDlgType : std::uint8_t { mtWarning, mtError, mtInformation, mtConfirmation, mtCustom };
enum TMsgDlgBtn : std::uint8_t {
  mbYes,
  mbNo,
  mbOK,
  mbCancel,
  mbAbort,
  mbRetry,
  mbIgnore,
  mbAll,
  mbHelp
};
using TMsgDlgButtons = Set<TMsgDlgBtn>;
inline constexpr TMsgDlgButtons mbOKCancel{mbOK, mbCancel};
inline constexpr TMsgDlgButtons mbYesNo{mbYes, mbNo};
inline constexpr TMsgDlgButtons mbYesNoCancel{mbYes, mbNo, mbCancel};

// The same box as a form.
TForm* CreateMessageDialog(const std::string& message, TMsgDlgType type, TMsgDlgButtons buttons);
// Enter chooses `defaultButton`, or the first one if that is not there.
int MessageDlg(const std::string& message, TMsgDlgType type, TMsgDlgButtons buttons,
               int helpContext, TMsgDlgBtn defaultButton = mbYes);
// A plain box with OK and the application's title.
void ShowMessage(const std::string& message);
