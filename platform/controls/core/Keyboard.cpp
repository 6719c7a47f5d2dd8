#include <algorithm>
#include <string_view>

#include "AccessLetters.h"
#include "EditMessages.h"
#include "FinishTyping.h"
#include "Guards.h"
#include "Input.h"
#include "KeysInOrder.h"
#include "MessageLoop.h"
#include "ObjectLink.h"
#include "Store.h"
#include "TCustomForm.h"
#include "TPopupMenu.h"
#include "TWinControl.h"
#include "Text.h"

// Keys on their way through a window control, and the order in which Tab walks.

namespace {

// One that no field has a use for, as F5 or Ctrl+S.
bool IsCommandKey(int key, TShiftState shift) {
  const bool isOne = (key >= VK_F1 && key <= VK_F12 && key != VK_F2 && key != VK_F4) ||
                     (shift.Has(ssCtrl) && IsCharacterKey(key));
  return isOne && !IsTextKey(key, shift);
}

}  // namespace

void TWinControl::KeyDown(std::uint16_t& key, TShiftState shift) {
  // A cell's editor always has a handler, its table's: Esc could take nothing back.
  const bool isForms = OnKeyDown && Is<TCustomForm>(this);
  if (isForms && IsCommandKey(key, shift)) FinishTypingFor({});
  const ScopedValue cancelled(
      cancelledForm, isForms && key == VK_ESCAPE ? Cast<TCustomForm>(this) : cancelledForm);
  if (!IsDying()) OnKeyDown(this, key, shift);
  if (key == 0) UseKeyUp();
  if (IsDying()) key = 0;
}
void TWinControl::KeyPress(char& key) {
  OnKeyPress(this, key);
  if (IsDying()) key = '\0';
}
void TWinControl::KeyUp(std::uint16_t& key, TShiftState shift) {
  OnKeyUp(this, key, shift);
  if (IsDying()) key = 0;
}

// The outermost form hears it first, then those that stand on it.
bool TWinControl::IsTakenByForm(TMessage& key, bool (TWinControl::*take)(TMessage&)) {
  TCustomForm* form = GetParentForm(Parent(), false);
  while (form && !form->KeyPreview()) form = GetParentForm(form->Parent(), false);
  return form && ((form->*take)(key) || IsDying());
}

bool TWinControl::DoKeyDown(TMessage& message) {
  auto key = static_cast<std::uint16_t>(message.WParam);
  const bool leadsOn = (key >= VK_PRIOR && key <= VK_DOWN) || key == VK_RETURN;
  ObjectLink field(this);
  bool isUsed = IsTakenByForm(message, &TWinControl::DoKeyDown);
  if (!isUsed) {
    KeyDown(key, KeyboardShiftState());
    message.WParam = key;
    isUsed = key == 0;
  }
  // Also where a handler has used it, to show the next record.
  for (; leadsOn && field; field = field->Parent()) field->EndWord();
  return isUsed;
}

bool TWinControl::DoKeyUp(TMessage& message) {
  if (IsTakenByForm(message, &TWinControl::DoKeyUp)) return true;
  auto key = static_cast<std::uint16_t>(message.WParam);
  KeyUp(key, KeyboardShiftState());
  message.WParam = key;
  return key == 0;
}

bool TWinControl::DoKeyPress(TMessage& message) {
  // This one is yet to be written.
  const auto typedOn = KeysWait(Perform(WM_GETDLGCODE) & DLGC_HASSETSEL);
  if (IsTakenByForm(message, &TWinControl::DoKeyPress)) return true;
  char key = static_cast<char>(message.WParam);
  KeyPress(key);
  message.WParam = static_cast<unsigned char>(key);
  return key == '\0';
}

bool TWinControl::IsMenuKey(TMessage& message) {
  if (IsTextKey(static_cast<int>(message.WParam), KeyboardShiftState())) return false;
  const auto key = ::ShortCut(static_cast<std::uint16_t>(message.WParam), KeyboardShiftState());
  for (TControl* control = this; control; control = control->Parent()) {
    TPopupMenu* const menu = control->GetPopupMenu();
    if (menu && !menu->FindShortCut(key).empty()) {
      menu->SetPopupComponent(control);
      if (menu->IsShortCut(message)) return true;
      // Grey here, it means nothing farther away.
      if (std::ranges::any_of(menu->FindShortCut(key), &TMenuItem::Visible)) return false;
    }
    if (auto* form = Cast<TCustomForm>(control); form && form->IsShortCut(message)) return true;
  }
  return false;
}

namespace {

// What a key starts has used it up, also where that raises.
template <class Start>
void StartByKey(TMessage& message, Start start) {
  message.Result = 1;
  message.Result = start();
}

}  // namespace

void TWinControl::DialogKey(TMessage& message) {
  // Also where it presses a button.
  if (message.WParam == VK_RETURN) EndWord();
  StartByKey(message, [&] { return IsMenuKey(message); });
  if (message.Result) return;
  if (Perform(CM_CHILDKEY, message.WParam, reinterpret_cast<LPARAM>(this)) != 0) {
    message.Result = 1;
    return;
  }
  int wanted = 0;
  switch (message.WParam) {
    case VK_TAB:
      wanted = DLGC_WANTTAB;
      break;
    case VK_LEFT:
    case VK_RIGHT:
    case VK_UP:
    case VK_DOWN:
      wanted = DLGC_WANTARROWS;
      break;
    case VK_RETURN:
    case VK_ESCAPE:
    case VK_CANCEL:
      wanted = DLGC_WANTALLKEYS;
      break;
    default:
      return;
  }
  if (Perform(CM_WANTSPECIALKEY, message.WParam) != 0) return;
  if (Perform(WM_GETDLGCODE) & wanted) return;
  if (TCustomForm* form = GetParentForm(this))
    StartByKey(message, [&] {
      // Ctrl+Tab opens another page, perhaps around the field.
      if (message.WParam == VK_TAB && GetKeyState(VK_CONTROL) < 0) FinishTypingFor({});
      return form->Perform(CM_DIALOGKEY, message.WParam, message.LParam);
    });
}

namespace {

// While it stands, IsAccel counts who has the letter and leads nowhere.
struct LetterCount {
  bool (*same)(std::string_view, std::string_view);
  int count = 0;
};
LetterCount* counting = nullptr;

// Looks for the controls that a letter leads to.
class LetterSearch {
 public:
  LetterSearch(int letter, decltype(LetterCount::same) same, TCustomForm* form)
      : letter_(letter), same_(same) {
    Collect(form);
  }
  const std::vector<TControl*>& Found() const { return found_; }
  // One that compares the letter by itself: it has done what it does.
  bool IsAnswered() const { return isAnswered_; }

 private:
  int CountIn(TControl* control) {
    LetterCount letters{same_};
    const ScopedValue scope(counting, &letters);
    isAnswered_ = control->Perform(CM_DIALOGCHAR, static_cast<WPARAM>(letter_)) != 0;
    return letters.count;
  }

  // Answers how many have the letter; those that can be reached are found.
  int Collect(TWinControl* parent) {
    int inside = 0;
    for (int i = 0; i < parent->ControlCount(); ++i) {
      TControl* const control = parent->Controls(i);
      auto* const window = Cast<TWinControl>(control);
      const int inner = window ? Collect(window) : 0;
      const int all = isAnswered_ ? 0 : CountIn(control);
      if (isAnswered_) return 0;
      if (all > inner && control->Visible() && control->Enabled() && parent->CanFocus())
        found_.push_back(control);
      inside += all;
    }
    return inside;
  }

  const int letter_;
  const decltype(LetterCount::same) same_;
  std::vector<TControl*> found_;
  bool isAnswered_ = false;
};

void Reach(TControl* control, int letter) {
  control->Perform(CM_DIALOGCHAR, static_cast<WPARAM>(letter));
}

// Of several with the same letter none is meant: it leads from one to the next.
void GoToNextOf(const std::vector<TControl*>& found, int letter, const TCustomForm* form) {
  static ObjectLink<TControl> last;
  if (found.size() == 1) return Reach(found.front(), letter);
  const auto isCurrent = [form](TControl* control) { return control == form->ActiveControl(); };
  auto at = std::ranges::find_if(found, isCurrent);
  // The one that a label leads to has no letter itself.
  if (at == found.end()) at = std::ranges::find(found, last.Get());
  TControl* const next = at == found.end() || at + 1 == found.end() ? found.front() : *(at + 1);
  last = next;
  auto* const window = Cast<TWinControl>(next);
  if (window && window->TabStop() && window->ControlCount() == 0)
    window->FocusByLetter();
  else
    Reach(next, letter);
}

bool LeadByLetter(const TMessage& message, TCustomForm* form) {
  const int letter = static_cast<int>(message.WParam);
  const ScopedValue leading(counting, nullptr);
  const LetterSearch search(letter, &AnsiSimilarText, form);
  if (search.IsAnswered()) return true;
  // A toolbar's field can't keep the keyboard from whom it leads to.
  if (!FindControl(GetFocus()) && !search.Found().empty() &&
      search.Found().front()->Perform(CM_ACTSONPRESS, true))
    FinishTypingIn(form);
  if (search.Found().size() < 2)
    return form->Perform(CM_DIALOGCHAR, message.WParam, message.LParam) != 0;
  // Who has the very letter comes before those that it is taken for.
  const LetterSearch exact(letter, &AnsiSameText, form);
  GoToNextOf(exact.Found().empty() ? search.Found() : exact.Found(), letter, form);
  return true;
}

}  // namespace

bool HasAccessLetter(TControl* control, int letter) {
  LetterCount letters{&AnsiSimilarText};
  const ScopedValue scope(counting, &letters);
  control->Perform(CM_DIALOGCHAR, static_cast<WPARAM>(letter));
  return letters.count > 0;
}

// Without Alt a letter is typed: where nobody takes it, it runs nothing either.
void TWinControl::DialogChar(TMessage& message) {
  if (message.WParam <= VK_SPACE || GetKeyState(VK_MENU) >= 0) return;
  if (TCustomForm* const form = GetParentForm(this))
    StartByKey(message, [&] { return LeadByLetter(message, form); });
}

// --- Focus ---

bool TWinControl::CanFocus() {
  for (TWinControl* control = this; control; control = control->Parent()) {
    if (!control->Visible() || !control->Enabled() || control->IsDying()) return false;
    if (Is<TCustomForm>(control) && !control->Parent()) return true;
  }
  return true;
}

bool TWinControl::Focused() {
  return handle_ && GetFocus() == handle_;
}

void TWinControl::SetFocus() {
  const Alive alive(this);
  TakePlace(this);
  if (!alive) return;
  TCustomForm* form = GetParentForm(this);
  form ? form->FocusControl(this) : void(::SetFocus(Handle()));
}

void TWinControl::FocusByLetter() {
  EndWord();
  if (!IsDying()) SetFocus();
}

bool TWinControl::FocusByPress() {
  if (CanFocus() && !Focused()) SetFocus();
  if (IsDying()) return false;
  const TCustomForm* form = CanFocus() ? GetParentForm(this) : nullptr;
  return !form || (form->ActiveControl() == this && !IsTypedOnBar());
}

// --- Tab order ---

void TWinControl::SetTabStop(bool value) {
  if (!Store(tabStop_, value)) return;
  if (!handle_) return;
  const std::uint32_t style = GetWindowStyle(handle_);
  SetWindowStyle(handle_, value ? style | WS_TABSTOP : style & ~std::uint32_t{WS_TABSTOP});
}

int TWinControl::TabOrder() const {
  if (!Parent()) return wantedTabOrder_;
  const auto& list = Parent()->children_.Get().tabList;
  return static_cast<int>(std::find(list.begin(), list.end(), this) - list.begin());
}

void TWinControl::SetTabOrder(int value) {
  if (IsIn(csReading) || !Parent())
    wantedTabOrder_ = value;
  else
    UpdateTabOrder(value);
}

void TWinControl::UpdateTabOrder(int value) {
  if (value < 0) return;
  auto& list = Parent()->children_.Make().tabList;
  std::erase(list, this);
  list.insert(list.begin() + std::min<std::ptrdiff_t>(value, std::ssize(list)), this);
}

// All children have been read. Those that want no place fill what the others leave.
void TWinControl::TakeWantedTabOrders() {
  std::vector<TWinControl*> wanting = children_.Get().tabList;
  std::erase_if(wanting, [](const TWinControl* child) { return child->wantedTabOrder_ < 0; });
  if (wanting.empty()) return;
  std::ranges::stable_sort(wanting, {}, &TWinControl::wantedTabOrder_);
  auto& list = children_.Make().tabList;
  std::erase_if(list, [](const TWinControl* child) { return child->wantedTabOrder_ >= 0; });
  std::ptrdiff_t place = 0;
  for (TWinControl* child : wanting) {
    place = std::min<std::ptrdiff_t>(std::max<std::ptrdiff_t>(place, child->wantedTabOrder_),
                                     std::ssize(list));
    list.insert(list.begin() + place++, child);
    child->wantedTabOrder_ = -1;
  }
}

void TWinControl::GetTabOrderList(std::vector<TWinControl*>& list) {
  for (TWinControl* control : children_.Get().tabList) {
    list.push_back(control);
    control->GetTabOrderList(list);
  }
}

static bool IsOnBar(const TWinControl* control) {
  TWinControl* holder = control->Parent();
  while (holder && !holder->Perform(CM_HOLDSONBAR)) holder = holder->Parent();
  return holder;
}

TWinControl* TWinControl::FindNextControl(TWinControl* current, bool forward, bool checkTabStop,
                                          bool checkParent) {
  std::vector<TWinControl*> list;
  GetTabOrderList(list);
  if (list.empty()) return nullptr;
  // Who comes to a window begins in its own fields, from either end.
  if (!current)
    std::ranges::stable_partition(
        list, [forward](const TWinControl* control) { return IsOnBar(control) != forward; });
  const int count = static_cast<int>(list.size());
  // A field and the window inside it stand for each other.
  const TCustomForm* const form = current ? nullptr : GetParentForm(this);
  const auto isStop = [form](TWinControl* control) {
    return control->TakesTab() ||
           (form && control == form->ActiveControl() && control->Parent()->TabStop());
  };
  auto found = list.end();
  for (; found == list.end() && current && current != this; current = current->Parent())
    found = std::ranges::find_if(list, [current](const TWinControl* stop) {
      return stop == current || stop->Parent() == current;
    });
  int start = static_cast<int>(found - list.begin());
  if (found == list.end()) start = forward ? -1 : count;
  for (int step = 1; step <= count; ++step) {
    const int i = ((start + (forward ? step : -step)) % count + count) % count;
    TWinControl* control = list[static_cast<std::size_t>(i)];
    if (control->CanFocus() && (!checkTabStop || isStop(control)) &&
        (!checkParent || control->Parent() == this))
      return control;
  }
  return nullptr;
}

void TWinControl::SelectNext(TWinControl* current, bool forward, bool checkTabStop) {
  const Alive alive(this);
  TCustomForm* const form = GetParentForm(this);
  const ObjectLink from(current);
  // It may also enable the next one.
  const auto tell = [&] { current->FinishTyping(); };
  if (current && (form ? form->IsLedBy(tell) : (tell(), false))) return;
  if (!alive) return;
  const ObjectLink next(FindNextControl(from.Get(), forward, checkTabStop, !checkTabStop));
  if (next) next->SetFocus();
  // Who was left may have switched it off.
  if (alive && next && form && !form->ActiveControl() && !next->CanFocus())
    SelectNext(next.Get(), forward, checkTabStop);
}

namespace {

TWinControl* FirstIn(TWinControl* part) {
  TWinControl* const stop = part->FindNextControl(nullptr, true, true, false);
  return stop ? stop : part->FindNextControl(nullptr, true, false, false);
}

}  // namespace

void TWinControl::SelectFirst() {
  TCustomForm* const form = GetParentForm(this);
  TWinControl* const first = form ? FirstIn(this) : nullptr;
  if (first) form->SetActiveControl(first);
}

void TWinControl::GoOnIn(TWinControl* part) {
  TCustomForm* const form = GetParentForm(this);
  if (!form || (form->ActiveControl() && form->ActiveControl() != this)) return;
  // A search there may lead from page to page.
  if (form->ActiveControl() && IsTypedOnBar())
    form->ReplaceActiveControl(this, FirstIn(part));
  else
    part->SelectFirst();
}

// --- Modifiers and accelerators ---

TShiftState KeysToShiftState(WPARAM keys) {
  TShiftState shift;
  shift.Put(ssShift, keys & MK_SHIFT);
  shift.Put(ssCtrl, keys & MK_CONTROL);
  shift.Put(ssLeft, keys & MK_LBUTTON);
  shift.Put(ssRight, keys & MK_RBUTTON);
  shift.Put(ssMiddle, keys & MK_MBUTTON);
  shift.Put(ssAlt, GetKeyState(VK_MENU) < 0);
  return shift;
}

TShiftState KeyboardShiftState() {
  TShiftState shift;
  shift.Put(ssShift, GetKeyState(VK_SHIFT) < 0);
  shift.Put(ssCtrl, GetKeyState(VK_CONTROL) < 0);
  shift.Put(ssAlt, GetKeyState(VK_MENU) < 0);
  return shift;
}

TRect TWinControl::ActiveArea() {
  return GetCaretRect(handle_);
}

TPoint KeyMenuPlace(TControl* control) {
  TWinControl* const focused = FindControl(GetFocus());
  auto* const window = Cast<TWinControl>(control);
  TRect seen;
  const bool isInside =
      focused && window && (focused == window || window->ContainsControl(focused));
  if (!isInside || !IntersectRect(seen, focused->ActiveArea(), focused->ClientRect()))
    return control->ClientToScreen({0, 0});
  return focused->ClientToScreen({seen.Left, seen.Bottom});
}

bool IsCharacterKey(int key) {
  return MapVirtualKey(key, MAPVK_VK_TO_CHAR) > ' ';
}

bool IsTextKey(int key, TShiftState shift) {
  const HWND focus = GetFocus();
  const LRESULT wants = SendMessage(focus, WM_GETDLGCODE, static_cast<WPARAM>(key));
  if (shift.Has(ssAlt) || (key >= VK_F1 && key <= VK_F12)) return false;
  // Letters lead through lists, and begin a cell's new text.
  if (!(wants & DLGC_HASSETSEL))
    return wants & DLGC_WANTCHARS && !shift.Has(ssCtrl) && IsCharacterKey(key);
  if (key == VK_RETURN && shift.Has(ssCtrl) && !(GetWindowStyle(focus) & ES_MULTILINE))
    return false;
  // A memo's new line.
  if (key == VK_RETURN && shift.IsEmpty() &&
      SendMessage(focus, CM_WANTSPECIALKEY, static_cast<WPARAM>(key)) != 0)
    return true;
  if (key == VK_RETURN || key == VK_ESCAPE) return wants & DLGC_WANTALLKEYS;
  if (key == VK_TAB) return wants & DLGC_WANTTAB;
  if (key == VK_INSERT && shift.IsEmpty()) return false;
  if (key >= VK_PRIOR && key <= VK_DOWN) {
    const bool isPage = key <= VK_NEXT;
    const bool isOverLines = isPage || key == VK_UP || key == VK_DOWN;
    if (!isOverLines || GetWindowStyle(focus) & ES_MULTILINE) return true;
    // One line has no pages, but a table around it has, or a list that is open below it.
    return !shift.Has(ssCtrl) && (!isPage || wants & DLGC_WANTALLKEYS);
  }
  const bool isCommand = shift.Has(ssCtrl) && (IsCharacterKey(key) || key == VK_SPACE);
  if (isCommand && shift.Has(ssShift)) return false;
  if (isCommand && (key == 'A' || key == 'C')) return true;
  if (isCommand && std::string_view("VXYZ").find(static_cast<char>(key)) == std::string_view::npos)
    return false;
  return !(GetWindowStyle(focus) & ES_READONLY);
}

char GetAccelerator(const std::string& caption) {
  for (std::size_t i = 0; i + 1 < caption.size(); ++i) {
    if (caption[i] != '&') continue;
    if (caption[i + 1] != '&') return AnsiUpperCase(caption[i + 1]);
    ++i;
  }
  return '\0';
}

// In a Turkish session the key of "i" also means an "I" of an English caption.
bool IsAccel(int character, const std::string& caption) {
  const char letter = GetAccelerator(caption);
  const char typed = static_cast<char>(character);
  const auto same = counting ? counting->same : &AnsiSimilarText;
  if (!letter || !same({&letter, 1}, {&typed, 1})) return false;
  if (counting) ++counting->count;
  return !counting;
}
