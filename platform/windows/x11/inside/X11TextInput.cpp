#include "X11TextInput.h"

#include <algorithm>
#include <clocale>

#include "Text.h"

namespace {

constexpr ::XIMStyle kAtCaret = XIMPreeditPosition | XIMStatusNothing;
constexpr ::XIMStyle kPlain = XIMPreeditNothing | XIMStatusNothing;

// Compose sequences belong to a locale; the one without a name has none.
void ChooseLocale() {
  if (std::string_view(std::setlocale(LC_CTYPE, nullptr)) == "C") std::setlocale(LC_CTYPE, "");
  const std::string_view chosen = std::setlocale(LC_CTYPE, nullptr);
  if (chosen == "C" || chosen == "POSIX") std::setlocale(LC_CTYPE, "C.UTF-8");
}

}  // namespace

X11TextInput::X11TextInput(X11Connection& connection) : connection_(connection) {
  ChooseLocale();
}

void X11TextInput::Prepare() {
  if (isPrepared_) return;
  isPrepared_ = true;
  if (!XSupportsLocale()) std::setlocale(LC_CTYPE, "C.UTF-8");
  XSetLocaleModifiers("");
  Open();
  if (focused_) SetFocus(focused_, true);
}

X11TextInput::~X11TextInput() {
  Close();
}

void X11TextInput::Open() {
  ::Display* const display = connection_.Get();
  method_ = XOpenIM(display, nullptr, nullptr, nullptr);
  if (!method_) {
    // The user's input method does not run; dead keys work without it.
    XSetLocaleModifiers("@im=none");
    method_ = XOpenIM(display, nullptr, nullptr, nullptr);
  }
  if (!method_) return;
  XIMCallback lost = {reinterpret_cast<XPointer>(this), MethodLost};
  XSetIMValues(method_, XNDestroyCallback, &lost, nullptr);

  style_ = kPlain;
  XIMStyles* styles = nullptr;
  XGetIMValues(method_, XNQueryInputStyle, &styles, nullptr);
  if (!styles) return;
  const std::span offered(styles->supported_styles, styles->count_styles);
  if (std::ranges::count(offered, kAtCaret) > 0) style_ = kAtCaret;
  XFree(styles);
}

void X11TextInput::Close() {
  if (!method_ || connection_.IsLost()) return;
  for (const auto& [window, context] : contexts_) {
    if (context) XDestroyIC(context);
  }
  contexts_.clear();
  XCloseIM(method_);
  if (fonts_) XFreeFontSet(connection_.Get(), fonts_);
}

void X11TextInput::MethodLost(::XIM, XPointer self, XPointer) {
  auto* const input = reinterpret_cast<X11TextInput*>(self);
  // It has taken its contexts along.
  input->contexts_.clear();
  input->method_ = nullptr;
  XSetLocaleModifiers("@im=none");
  input->Open();
}

::XIC X11TextInput::MakeContext(::Window window) const {
  if (style_ != kAtCaret || !fonts_) {
    return XCreateIC(method_, XNInputStyle, kPlain, XNClientWindow, window, nullptr);
  }
  XPoint spot = {};
  XVaNestedList const place =
      XVaCreateNestedList(0, XNSpotLocation, &spot, XNFontSet, fonts_, nullptr);
  ::XIC const context = XCreateIC(method_, XNInputStyle, style_, XNClientWindow, window,
                                  XNPreeditAttributes, place, nullptr);
  XFree(place);
  return context;
}

::XIC X11TextInput::ContextOf(::Window window) {
  if (!method_) return nullptr;
  const auto [place, isNew] = contexts_.try_emplace(window, nullptr);
  if (!isNew) return place->second;
  if (style_ == kAtCaret && !fonts_) {
    // Required with a caret position, though input methods bring fonts of their own.
    char** missing = nullptr;
    int missingCount = 0;
    char* unused = nullptr;
    fonts_ =
        XCreateFontSet(connection_.Get(), "fixed,-misc-fixed-*", &missing, &missingCount, &unused);
    if (missing) XFreeStringList(missing);
  }
  ::XIC const context = MakeContext(window);
  contexts_[window] = context;
  return context;
}

void X11TextInput::SetFocus(::Window window, bool focused) {
  if (focused)
    focused_ = window;
  else if (focused_ == window)
    focused_ = 0;
  ::XIC const context = ContextOf(window);
  if (!context) return;
  if (focused) {
    XSetICFocus(context);
  } else {
    XUnsetICFocus(context);
  }
}

void X11TextInput::SetCaret(::Window window, TPoint position) {
  Prepare();
  ::XIC const context = ContextOf(window);
  if (!context || style_ != kAtCaret) return;
  XPoint spot = {static_cast<short>(position.X), static_cast<short>(position.Y)};
  XVaNestedList const place = XVaCreateNestedList(0, XNSpotLocation, &spot, nullptr);
  XSetICValues(context, XNPreeditAttributes, place, nullptr);
  XFree(place);
}

void X11TextInput::Forget(::Window window) {
  if (focused_ == window) focused_ = 0;
  const auto place = contexts_.find(window);
  if (place == contexts_.end()) return;
  if (place->second && !connection_.IsLost()) XDestroyIC(place->second);
  contexts_.erase(place);
}

std::u16string X11TextInput::TextOf(XKeyEvent& event) {
  std::string text(64, '\0');
  KeySym symbol = NoSymbol;
  ::XIC const context = ContextOf(event.window);
  if (!context) {
    text.resize(
        XLookupString(&event, text.data(), static_cast<int>(text.size()), &symbol, nullptr));
    std::u16string wide;
    for (const char c : text) wide += static_cast<unsigned char>(c);
    return wide;
  }
  int state = 0;
  int length = Xutf8LookupString(context, &event, text.data(), static_cast<int>(text.size()),
                                 &symbol, &state);
  if (state == XBufferOverflow) {
    text.resize(length);
    length = Xutf8LookupString(context, &event, text.data(), length, &symbol, &state);
  }
  text.resize(state == XLookupChars || state == XLookupBoth ? length : 0);
  return Utf8ToWide(text);
}
