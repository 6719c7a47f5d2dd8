#include "EditKeyboard.h"

#include "Input.h"
#include "MessageLoop.h"
#include "Messages.h"

// A password tells nothing of its words.
int EditKeyboard::WordBefore(int position) const {
  return field_.Password() ? 0 : field_.Text().PreviousWord(position);
}
int EditKeyboard::WordAfter(int position) const {
  return field_.Password() ? field_.Text().Length() : field_.Text().NextWord(position);
}

void EditKeyboard::MoveLines(int count, bool extend) {
  const EditLayout& layout = field_.Layout();
  const TPoint point = layout.PointAt(field_.Caret());
  const int column = field_.Column() >= 0 ? field_.Column() : point.X + layout.ScrolledX();
  const int line = layout.LineOf(field_.Caret()) + count;
  // Beyond the first and last line the caret goes to the text's ends.
  if (line < 0)
    field_.MoveCaret(0, extend);
  else if (line >= layout.LineCount())
    field_.MoveCaret(field_.Text().Length(), extend);
  else
    field_.MoveCaret(
        layout.PlaceAt({column - layout.ScrolledX(), point.Y + count * layout.LineHeight()}),
        extend);
  field_.KeepColumn(column);
}

bool EditKeyboard::KeyDown(int key) {
  const bool shift = GetKeyState(VK_SHIFT) < 0;
  const bool control = GetKeyState(VK_CONTROL) < 0;
  const EditText& text = field_.Text();
  const EditLayout& layout = field_.Layout();
  const int caret = field_.Caret();
  const TextRange selection = field_.Selection();
  const bool collapses = !shift && !control && !selection.IsEmpty();
  const auto send = [this](std::uint32_t message) { SendMessage(field_.Window(), message); };
  switch (key) {
    case VK_LEFT:
      field_.MoveCaret(collapses ? selection.start
                       : control ? WordBefore(caret)
                                 : layout.Before(caret),
                       shift);
      return true;
    case VK_RIGHT:
      field_.MoveCaret(collapses ? selection.end
                       : control ? WordAfter(caret)
                                 : layout.After(caret),
                       shift);
      return true;
    case VK_HOME:
      field_.MoveCaret(control ? 0 : layout.LineStart(layout.LineOf(caret)), shift);
      return true;
    case VK_END:
      field_.MoveCaret(control ? text.Length() : layout.LastPlace(layout.LineOf(caret)), shift);
      return true;
    case VK_DELETE:
      if (shift && !selection.IsEmpty())
        send(WM_CUT);
      else if (!shift)
        field_.Delete(!selection.IsEmpty()
                          ? selection
                          : TextRange{caret, control ? WordAfter(caret) : layout.After(caret)});
      return true;
    case VK_INSERT:
      if (control) send(WM_COPY);
      if (shift) send(WM_PASTE);
      return control || shift;
    default:
      break;
  }
  if (!field_.Has(ES_MULTILINE)) return false;
  switch (key) {
    case VK_UP:
      MoveLines(-1, shift);
      return true;
    case VK_DOWN:
      MoveLines(+1, shift);
      return true;
    case VK_PRIOR:
      MoveLines(-layout.VisibleLines(), shift);
      return true;
    case VK_NEXT:
      MoveLines(+layout.VisibleLines(), shift);
      return true;
    default:
      return false;
  }
}

void EditKeyboard::Char(char c) {
  enum : char {
    CtrlC = 3,
    Backspace = 8,
    Tab = 9,
    CtrlEnter = 10,
    Enter = 13,
    CtrlV = 22,
    CtrlX = 24,
    CtrlZ = 26,
    Esc = 27,
    CtrlBackspace = 127
  };
  // With Ctrl the letters H, I, J and M type the same: whoever presses them means a command.
  const bool mayBeLetter = c == Backspace || c == Tab || c == CtrlEnter || c == Enter;
  if (mayBeLetter && GetKeyState(VK_CONTROL) < 0 && GetKeyState('A' + c - 1) < 0) return;
  const HWND window = field_.Window();
  const TextRange selection = field_.Selection();
  const int caret = field_.Caret();
  switch (c) {
    case CtrlA:
      SendMessage(window, EM_SETSEL, 0, -1);
      return;
    case CtrlC:
      SendMessage(window, WM_COPY);
      return;
    case CtrlV:
      SendMessage(window, WM_PASTE);
      return;
    case CtrlX:
      SendMessage(window, WM_CUT);
      return;
    case CtrlZ:
      SendMessage(window, WM_UNDO);
      return;
    case Backspace:
      return field_.Delete(!selection.IsEmpty() ? selection
                                                : TextRange{field_.Layout().Before(caret), caret});
    case CtrlBackspace:
      return field_.Delete(!selection.IsEmpty() ? selection : TextRange{WordBefore(caret), caret});
    case Enter:
    case CtrlEnter:
      if (field_.Has(ES_MULTILINE)) return field_.Insert("\r\n");
      return Beep();
    case Esc:
      if (!field_.Has(ES_MULTILINE)) Beep();
      return;
    case Tab:
      if (field_.Has(ES_MULTILINE)) field_.Insert("\t");
      return;
    default:
      if (static_cast<unsigned char>(c) >= ' ') field_.Insert(std::string(1, c));
  }
}
