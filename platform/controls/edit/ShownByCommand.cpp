#include "ShownByCommand.h"

#include <utility>

#include "EditMessages.h"
#include "Input.h"
#include "LetterKey.h"
#include "MessageLoop.h"
#include "Store.h"
#include "TCustomForm.h"

void ShownByCommand(TWinControl* field, HWND edit, bool isOtherText) {
  TCustomForm* const form = GetParentForm(field);
  if (!form || !IsChild(form->WindowHandle(), GetFocus())) return;
  static std::uint32_t command = 0;
  static bool isOtherRecord = false;
  static HWND entered;
  // Who types a letter has given no command: each field speaks for itself alone.
  if (Store(command, HandledNumber()) || IsLetterKeyTold()) {
    isOtherRecord = false;
    entered = {};
  }
  isOtherRecord |= isOtherText;
  if (edit && edit == GetFocus()) entered = edit;
  if (isOtherRecord && entered && entered == GetFocus())
    SendMessage(std::exchange(entered, {}), EM_SETSEL, 0, -1);
}
