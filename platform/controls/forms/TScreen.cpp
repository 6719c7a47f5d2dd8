#include "TScreen.h"

#include <algorithm>
#include <array>

#include "At.h"
#include "DeviceContexts.h"
#include "Identifier.h"
#include "MessageLoop.h"
#include "Store.h"
#include "TCustomForm.h"
#include "TFont.h"

namespace {

struct NamedCursor {
  std::string_view name;
  TCursor id;
  SystemCursor shape;
};
constexpr NamedCursor kCursors[] = {
    {"crDefault", crDefault, IDC_ARROW},
    {"crArrow", crArrow, IDC_ARROW},
    {"crCross", crCross, IDC_CROSS},
    {"crIBeam", crIBeam, IDC_IBEAM},
    {"crSizeNESW", crSizeNESW, IDC_SIZENESW},
    {"crSizeNS", crSizeNS, IDC_SIZENS},
    {"crSizeNWSE", crSizeNWSE, IDC_SIZENWSE},
    {"crSizeWE", crSizeWE, IDC_SIZEWE},
    {"crUpArrow", crUpArrow, IDC_UPARROW},
    {"crHourGlass", crHourGlass, IDC_WAIT},
    {"crDrag", crDrag, IDC_ARROW},
    {"crNoDrop", crNoDrop, IDC_NO},
    {"crHSplit", crHSplit, IDC_HSPLIT},
    {"crVSplit", crVSplit, IDC_VSPLIT},
    {"crMultiDrag", crMultiDrag, IDC_ARROW},
    {"crNo", crNo, IDC_NO},
    {"crAppStart", crAppStart, IDC_APPSTARTING},
    {"crHelp", crHelp, IDC_HELP},
    {"crHandPoint", crHandPoint, IDC_HAND},
    {"crSizeAll", crSizeAll, IDC_SIZEALL},
};

constexpr auto kNamedCursors = [] {
  std::array<NamedNumber, std::size(kCursors)> named;
  std::ranges::transform(kCursors, named.begin(), [](const NamedCursor& cursor) {
    return NamedNumber{cursor.name, cursor.id};
  });
  return named;
}();

// What a stored form means by a component of another form.
TComponent* FindForm(std::string_view name) {
  for (int i = 0; Screen() && i < Screen()->FormCount(); ++i)
    if (SameIdentifier(Screen()->Forms(i)->Name(), name)) return Screen()->Forms(i);
  return nullptr;
}

}  // namespace

const Identifiers kCursorNames{kNamedCursors};

void TScreen::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetGlobalComponentFinder(FindForm);
  for (const NamedCursor& cursor : kCursors) cursors_[cursor.id] = LoadCursor(cursor.shape);
  cursors_[crNone] = {};
  const TNonClientMetrics metrics = GetNonClientMetrics();
  const auto makeFont = [](const LOGFONT& font) {
    TFont* made = New<TFont>();
    made->SetHandle(CreateFontIndirect(font));
    return made;
  };
  menuFont_ = makeFont(metrics.MenuFont);
  hintFont_ = makeFont(metrics.StatusFont);
}

void TScreen::Destroy() {
  SetGlobalComponentFinder(nullptr);
  Free(menuFont_);
  Free(hintFont_);
}

void TScreen::SetCursor(TCursor value) {
  if (Store(cursor_, value)) RefreshCursor();
}

HCURSOR TScreen::Cursors(TCursor id) const {
  const auto found = cursors_.find(id);
  return found == cursors_.end() ? cursors_.at(crArrow) : found->second;
}

void TScreen::SetCursors(TCursor id, HCURSOR value) {
  if (value)
    cursors_[id] = value;
  else
    cursors_.erase(id);
}

void TScreen::RefreshCursor() {
  const TPoint point = GetCursorPos();
  const HWND capture = GetCapture();
  const HWND window = capture ? capture : WindowFromPoint(point);
  if (!window) return;
  const LRESULT hit =
      capture ? LRESULT{HTCLIENT} : SendMessage(window, WM_NCHITTEST, 0, PointToParam(point));
  SendMessage(window, WM_SETCURSOR, HandleToParam(window),
              static_cast<LPARAM>(MakeLong(static_cast<int>(hit), WM_MOUSEMOVE)));
}

TCustomForm* TScreen::Forms(int index) const {
  return At(forms_, index);
}

std::vector<TCustomForm*> TScreen::ShownForms() const {
  std::vector<TCustomForm*> shown = forms_;
  std::erase_if(shown, [](const TCustomForm* form) { return !form->Showing(); });
  return shown;
}

TCustomForm* TScreen::ActiveForm() const {
  return Cast<TCustomForm>(static_cast<TObject*>(FindControl(GetNextActiveWindow())));
}

TWinControl* TScreen::ActiveControl() const {
  TCustomForm* form = ActiveForm();
  return form ? form->ActiveControl() : nullptr;
}

int TScreen::Width() const {
  return GetSystemMetrics(SM_CXSCREEN);
}
int TScreen::Height() const {
  return GetSystemMetrics(SM_CYSCREEN);
}
int TScreen::PixelsPerInch() {
  return GetDeviceCaps(MeasuringDC(), LOGPIXELSY);
}

int TMouse::DragThreshold() const {
  return GetSystemMetrics(SM_CXDRAG);
}

TPoint TMouse::CursorPos() const {
  return GetCursorPos();
}
