#include "NativeEdit.h"

#include <algorithm>
#include <utility>

#include "Clipboard.h"
#include "EditKeyboard.h"
#include "EditMouse.h"
#include "EditPainter.h"
#include "FieldFrame.h"
#include "Input.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "MousePress.h"
#include "NativeWindow.h"
#include "RunMenu.h"
#include "SystemInfo.h"
#include "ThemeMeasures.h"
#include "ThemeParts.h"
#include "WindowPainting.h"

namespace {

constexpr int kFramedMargin = ThemeMeasures::kFieldText - ThemeMeasures::kFieldFrame;
constexpr char kBullet = '\x95';

// One edit window: sorts its messages to the field, the keyboard and the mouse.
class NativeEdit : public NativeWindow {
  CLASS(NativeEdit, NativeWindow)
 public:
  void Attach(HWND window) override {
    Inherited::Attach(window);
    field_.Attach(window);
  }

  void Handle(TMessage& message) override {
    if (LookMessage(message) || TextMessage(message) || SelectionMessage(message) ||
        LayoutMessage(message) || InputMessage(message) || WindowMessage(message))
      return;
    Default(message);
  }

 protected:
  void PaintClient(HDC dc, const TRect& update) override { PaintEditText(dc, field_, update); }
  std::uint32_t ColorMessage() const override {
    return IsEnabled() && !field_.IsReadOnly() ? WM_CTLCOLOREDIT : WM_CTLCOLORSTATIC;
  }
  int FrameState() const override {
    const int state = Inherited::FrameState();
    return state == ETS_NORMAL && field_.IsReadOnly() ? int{ETS_READONLY} : state;
  }

 private:
  bool TextMessage(TMessage& message);
  bool SelectionMessage(TMessage& message);
  bool LayoutMessage(TMessage& message);
  bool InputMessage(TMessage& message);
  bool WindowMessage(TMessage& message);

  void Begin(const TCreateParams& params);
  void GetSelection(TMessage& message) const;
  void SetSelection(int start, int end);
  void Copy() const;
  void ShareSelection();
  void PasteAt(TPoint point);
  void Scroll(TMessage& message);
  void Wheel(TMessage& message);
  void OpenMenu(TPoint screen);

  EditField field_;
  EditKeyboard keyboard_{field_};
  EditMouse mouse_{field_};
  WheelLines wheel_;
  bool selects_ = false;  // by mouse or Shift: then other programs can paste it
};

// --- Text ---

void NativeEdit::Copy() const {
  if (!field_.Selection().IsEmpty() && !field_.Password())
    SetClipboardText(std::string(field_.SelectedText()));
}

// For the middle button. What the program selects, as in a field that somebody enters, isn't.
void NativeEdit::ShareSelection() {
  if (std::exchange(selects_, false) && !field_.Selection().IsEmpty() && !field_.Password())
    SetSelectedText(std::string(field_.SelectedText()));
}

void NativeEdit::PasteAt(TPoint point) {
  if (field_.IsReadOnly()) return;
  const int place = field_.Layout().PlaceAt(point);
  field_.Select(place, place);
  const SelectionPasting pasting;
  SendMessage(field_.Window(), WM_PASTE);
}

bool NativeEdit::TextMessage(TMessage& message) {
  switch (message.Msg) {
    case WM_GETTEXTLENGTH:
      message.Result = field_.Text().Length();
      return true;
    case WM_GETTEXT:
      AnswerText(message, field_.Text().Text());
      return true;
    case WM_SETTEXT: {
      const auto* text = reinterpret_cast<const char*>(message.LParam);
      field_.SetText(text ? text : "");
      message.Result = 1;
      return true;
    }
    case EM_REPLACESEL: {
      const auto* text = reinterpret_cast<const char*>(message.LParam);
      field_.ReplaceSelection(text ? text : "", static_cast<EditUndo>(message.WParam));
      return true;
    }
    case EM_SETTARGET:
      field_.SetTarget({static_cast<int>(message.WParam), static_cast<int>(message.LParam)});
      return true;
    case WM_COPY:
      Copy();
      return true;
    case WM_CUT:
      if (field_.Password()) return true;
      Copy();
      field_.Delete(field_.Selection());
      return true;
    case WM_CLEAR:
      field_.Clear();
      return true;
    case WM_PASTE:
      field_.EndChange();  // a letter that is pasted is none that was typed
      if (const std::string text =
              field_.Has(ES_MULTILINE) ? GetClipboardText() : GetClipboardLine();
          !text.empty())
        field_.Insert(text);
      return true;
    case WM_UNDO:
    case EM_UNDO:
      message.Result = field_.Text().CanUndo();
      field_.Undo();
      return true;
    case EM_CANUNDO:
      message.Result = field_.Text().CanUndo();
      return true;
    case EM_EMPTYUNDOBUFFER:
      field_.ForgetUndo();
      return true;
    case EM_LIMITTEXT:
      field_.limit = static_cast<int>(message.WParam);
      return true;
    case EM_GETMODIFY:
      message.Result = field_.modified;
      return true;
    case EM_SETMODIFY:
      field_.modified = message.WParam != 0;
      return true;
    default:
      return false;
  }
}

// --- Selection ---

void NativeEdit::GetSelection(TMessage& message) const {
  const TextRange selection = field_.Selection();
  if (auto* start = reinterpret_cast<int*>(message.WParam)) *start = selection.start;
  if (auto* end = reinterpret_cast<int*>(message.LParam)) *end = selection.end;
  message.Result = MakeLong(selection.start, selection.end);
}

void NativeEdit::SetSelection(int start, int end) {
  if (start < 0) return field_.Select(field_.Caret(), field_.Caret());
  if (end < 0) end = field_.Text().Length();
  field_.Select(std::min(start, end), std::max(start, end));
}

bool NativeEdit::SelectionMessage(TMessage& message) {
  const EditLayout& layout = field_.Layout();
  switch (message.Msg) {
    case EM_GETSEL:
      GetSelection(message);
      return true;
    case EM_SETSEL:
      SetSelection(static_cast<int>(message.WParam), static_cast<int>(message.LParam));
      // All text is selected to be replaced: its beginning stays in view.
      if (message.LParam >= 0) field_.ShowCaretPlace();
      return true;
    case EM_GETCARETINDEX:
      message.Result = field_.Caret();
      return true;
    case EM_SCROLLCARET:
      field_.ShowCaretPlace();
      return true;
    case EM_GETLINECOUNT:
      message.Result = layout.LineCount();
      return true;
    case EM_LINEINDEX: {
      const int line = static_cast<int>(message.WParam);
      message.Result = line < 0 ? layout.LineStart(layout.LineOf(field_.Caret()))
                       : line >= layout.LineCount() ? -1
                                                    : layout.LineStart(line);
      return true;
    }
    case EM_LINEFROMCHAR: {
      const int position = static_cast<int>(message.WParam);
      message.Result = layout.LineOf(position < 0 ? field_.Selection().start : position);
      return true;
    }
    case EM_POSFROMCHAR: {
      const int position = static_cast<int>(message.WParam);
      const bool inside = position >= 0 && position < field_.Text().Length();
      message.Result = inside ? PointToParam(layout.PointAt(position)) : -1;
      return true;
    }
    case EM_CHARFROMPOS: {
      const int position = layout.CharAt(ParamToPoint(message.LParam));
      message.Result = MakeLong(position, layout.LineOf(position));
      return true;
    }
    default:
      return false;
  }
}

// --- Layout ---

bool NativeEdit::LayoutMessage(TMessage& message) {
  const HWND window = field_.Window();
  switch (message.Msg) {
    case WM_STYLECHANGED:
      field_.TakeFormat();
      return true;
    case WM_SETFONT:
      font_ = HFONT(message.WParam);
      field_.SetFont(font_);
      return true;
    case WM_GETFONT:
      message.Result = font_.Value();
      return true;
    case EM_SETMARGINS:
      field_.SetMargins(static_cast<int>(message.WParam),
                        LoWord(static_cast<std::uintptr_t>(message.LParam)),
                        HiWord(static_cast<std::uintptr_t>(message.LParam)));
      return true;
    case EM_GETMARGINS:
      message.Result = MakeLong(field_.LeftMargin(), field_.RightMargin());
      return true;
    case EM_SETRECTNP:
      if (field_.Has(ES_MULTILINE))
        field_.SetTextRect(reinterpret_cast<const TRect*>(message.LParam));
      ValidateRect(window, nullptr);
      return true;
    case EM_SETPASSWORDCHAR:
      field_.SetPassword(static_cast<char>(message.WParam));
      return true;
    case EM_SETREADONLY: {
      const std::uint32_t style = GetWindowStyle(window);
      SetWindowStyle(window, message.WParam ? style | ES_READONLY : style & ~ES_READONLY);
      InvalidateRect(window, nullptr, false);
      PaintFrame();
      message.Result = 1;
      return true;
    }
    case EM_GETFIRSTVISIBLELINE:
      message.Result = field_.Layout().FirstLine();
      return true;
    case EM_LINESCROLL:
      field_.ScrollTo(field_.Layout().ScrolledX() +
                          static_cast<int>(message.WParam) * field_.Layout().AverageWidth(),
                      field_.Layout().FirstLine() + static_cast<int>(message.LParam));
      message.Result = 1;
      return true;
    case WM_HSCROLL:
    case WM_VSCROLL:
      Scroll(message);
      return true;
    default:
      return false;
  }
}

void NativeEdit::Scroll(TMessage& message) {
  const EditLayout& layout = field_.Layout();
  const bool upright = message.Msg == WM_VSCROLL;
  const int step = upright ? 1 : 4 * layout.AverageWidth();
  const int page = upright ? layout.VisibleLines() : layout.Area().Width() * 2 / 3;
  const int place = ScrolledPlace(message, upright ? layout.FirstLine() : layout.ScrolledX(),
                                  {step, page, upright ? layout.LineCount() : layout.TextWidth()});
  if (upright)
    field_.ScrollTo(layout.ScrolledX(), place, false);
  else
    field_.ScrollTo(place, layout.FirstLine(), false);
}

void NativeEdit::Wheel(TMessage& message) {
  const EditLayout& layout = field_.Layout();
  if (layout.LineCount() <= layout.VisibleLines()) return Default(message);
  const int lines = wheel_.Take(message);
  message.Result = 1;
  field_.ScrollTo(layout.ScrolledX(), layout.FirstLine() - lines);
}

// --- Input ---

bool NativeEdit::InputMessage(TMessage& message) {
  const HWND window = field_.Window();
  const TPoint point = ParamToPoint(message.LParam);
  switch (message.Msg) {
    case WM_GETDLGCODE:
      message.Result = DLGC_WANTARROWS | DLGC_WANTCHARS | DLGC_HASSETSEL;
      return true;
    case WM_KEYDOWN: {
      const TextRange selection = field_.Selection();
      const bool done = keyboard_.KeyDown(static_cast<int>(message.WParam));
      if (field_.Selection() != selection) selects_ = GetKeyState(VK_SHIFT) < 0;
      return done;
    }
    case WM_KEYUP:
      // What grows step by step is a copy each time: once it has grown is enough.
      if (message.WParam == VK_SHIFT) ShareSelection();
      return false;
    case WM_CHAR:
      selects_ = message.WParam == EditKeyboard::CtrlA;
      keyboard_.Char(static_cast<char>(message.WParam));
      ShareSelection();
      return true;
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK: {
      const LeftPress press;
      if (GetFocus() != window) SetFocus(window);
      // Somebody may have refused it.
      if (GetFocus() != window && !field_.IsFocused()) return true;
      selects_ = true;
      if (message.Msg == WM_LBUTTONDBLCLK)
        mouse_.PressAgain(point);
      else
        mouse_.Press(point, message.WParam & MK_SHIFT);
      if (press.IsOver()) mouse_.Release();
      return true;
    }
    case WM_RBUTTONDOWN:
    case WM_MBUTTONDOWN:
      if (GetFocus() != window) SetFocus(window);
      if (message.Msg == WM_MBUTTONDOWN && GetFocus() == window) PasteAt(point);
      return true;
    case WM_MOUSEMOVE:
      mouse_.Move(point);
      return false;
    case WM_LBUTTONUP:
    case WM_CAPTURECHANGED:
    case WM_CANCELMODE:
      mouse_.Release();
      ShareSelection();
      return true;
    case WM_TIMER:
      if (message.WParam != EditMouse::kTimer) return false;
      mouse_.Tick();
      return true;
    case WM_MOUSEWHEEL:
      Wheel(message);
      return true;
    case WM_CONTEXTMENU:
      OpenMenu(ParamToPoint(message.LParam));
      message.Result = 1;
      return true;
    case WM_SETCURSOR:
      if (LoWord(static_cast<std::uintptr_t>(message.LParam)) != HTCLIENT) return false;
      SetCursor(LoadCursor(IDC_IBEAM));
      message.Result = 1;
      return true;
    default:
      return false;
  }
}

// Everything in it is done by a message to the window, so that an editor can take it over.
void NativeEdit::OpenMenu(TPoint screen) {
  const HWND window = field_.Window();
  // Its form may have been hidden by the same key.
  if (!IsWindowVisible(window)) return;
  if (screen == TPoint{-1, -1}) {
    const EditLayout& layout = field_.Layout();
    const TRect& area = layout.Area();
    const int lastLine = std::max(area.Bottom - layout.LineHeight(), area.Top);
    // The caret may be scrolled out of sight; what has the keyboard must not be.
    screen = layout.PointAt(field_.Caret());
    screen.X = std::clamp(screen.X, area.Left, area.Right);
    screen.Y = std::clamp(screen.Y, area.Top, lastLine) + layout.LineHeight();
    ClientToScreen(window, screen);
  }
  const bool writes = !field_.IsReadOnly();
  const bool selected = !field_.Selection().IsEmpty();
  const bool copies = selected && !field_.Password();
  const struct {
    const char* caption;
    std::uint32_t message;
    bool enabled;
  } entries[] = {
      {"&Undo", WM_UNDO, writes && field_.Text().CanUndo()},
      {"-", 0, true},
      {"Cu&t", WM_CUT, writes && copies},
      {"&Copy", WM_COPY, copies},
      {"&Paste", WM_PASTE, writes && ClipboardHasText()},
      {"&Delete", WM_CLEAR, writes && selected},
      {"-", 0, true},
      {"Select &All", EM_SETSEL, field_.Selection().Length() < field_.Text().Length()},
  };
  const auto menu = MakeOwned<TMenuItem>(nullptr);
  for (const auto& entry : entries) {
    auto* item = New<TMenuItem>(menu.get());
    item->SetCaption(entry.caption);
    item->SetEnabled(entry.enabled);
    menu->Add(item);
  }
  const TMenuItem* chosen = RunMenu(menu.get(), {{screen.X, screen.Y, screen.X, screen.Y}});
  if (!chosen) return;
  const auto& entry = entries[menu->IndexOf(chosen)];
  SendMessage(window, entry.message, 0, entry.message == EM_SETSEL ? -1 : 0);
}

// --- Window ---

void NativeEdit::Begin(const TCreateParams& params) {
  const HWND window = field_.Window();
  field_.SetUsesBars(params.Style & (WS_HSCROLL | WS_VSCROLL));
  if (params.Style & ES_PASSWORD) field_.SetPassword(System().hasThemes ? kBullet : '*');
  if (HasFieldFrame(window))
    field_.SetMargins(EC_LEFTMARGIN | EC_RIGHTMARGIN, kFramedMargin, kFramedMargin);
  field_.TakeFormat();
  field_.SetText(params.Caption, false);
}

bool NativeEdit::WindowMessage(TMessage& message) {
  switch (message.Msg) {
    case WM_CREATE:
      Begin(*reinterpret_cast<const TCreateParams*>(message.LParam));
      return true;
    case WM_SIZE:
      field_.Resize();
      return true;
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
      field_.SetFocused(message.Msg == WM_SETFOCUS);
      return true;
    case WM_NCHITTEST:
      Default(message);
      // Who hits the frame means the field.
      if (message.Result == HTBORDER) message.Result = HTCLIENT;
      return true;
    default:
      return false;
  }
}

}  // namespace

void RegisterEditClass() {
  RegisterWindowClass("EDIT", {CS_DBLCLKS, {nullptr, &NativeProcedure<NativeEdit>}});
}
