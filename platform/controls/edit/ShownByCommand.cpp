#include "ShownByCommand.h"

#include <utility>

#include "EditMessages.h"
#include "Input.h"
#include "MessageLoop.h"
#include "Store.h"

void ShownByCommand(HWND edit, bool isOtherText) {
  static std::uint32_t command = 0;
  static bool isOtherRecord = false;
  static HWND entered;
  if (Store(command, HandledNumber())) {
    isOtherRecord = false;
    entered = {};
  }
  isOtherRecord |= isOtherText;
  if (edit && edit == GetFocus()) entered = edit;
  if (isOtherRecord && entered) SendMessage(std::exchange(entered, {}), EM_SETSEL, 0, -1);
}
