#include "X11Keyboard.h"

#include <algorithm>

#include "Keys.h"

namespace {

struct NamedKey {
  KeySym symbol;
  std::uint8_t key;
};

constexpr NamedKey kNamedKeys[] = {
    {XK_BackSpace, VK_BACK},
    {XK_Tab, VK_TAB},
    {XK_Clear, VK_CLEAR},
    {XK_Return, VK_RETURN},
    {XK_Pause, VK_PAUSE},
    {XK_Cancel, VK_CANCEL},
    {XK_Escape, VK_ESCAPE},
    {XK_space, VK_SPACE},
    {XK_Prior, VK_PRIOR},
    {XK_Next, VK_NEXT},
    {XK_End, VK_END},
    {XK_Home, VK_HOME},
    {XK_Left, VK_LEFT},
    {XK_Up, VK_UP},
    {XK_Right, VK_RIGHT},
    {XK_Down, VK_DOWN},
    {XK_Print, VK_SNAPSHOT},
    {XK_Insert, VK_INSERT},
    {XK_Delete, VK_DELETE},
    {XK_Help, VK_HELP},
    {XK_Menu, VK_APPS},
    {XK_Super_L, VK_LWIN},
    {XK_Super_R, VK_RWIN},
    {XK_Shift_L, VK_SHIFT},
    {XK_Shift_R, VK_SHIFT},
    {XK_Control_L, VK_CONTROL},
    {XK_Control_R, VK_CONTROL},
    {XK_Alt_L, VK_MENU},
    {XK_Alt_R, VK_MENU},
    {XK_Meta_L, VK_MENU},
    {XK_Meta_R, VK_MENU},
    {XK_Caps_Lock, VK_CAPITAL},
    {XK_Num_Lock, VK_NUMLOCK},
    {XK_Scroll_Lock, VK_SCROLL},
    {XK_KP_Enter, VK_RETURN},
    {XK_KP_Add, VK_ADD},
    {XK_KP_Subtract, VK_SUBTRACT},
    {XK_KP_Multiply, VK_MULTIPLY},
    {XK_KP_Divide, VK_DIVIDE},
    {XK_KP_Decimal, VK_DECIMAL},
    {XK_KP_Separator, VK_DECIMAL},
    {XK_KP_Home, VK_HOME},
    {XK_KP_Up, VK_UP},
    {XK_KP_Prior, VK_PRIOR},
    {XK_KP_Left, VK_LEFT},
    {XK_KP_Begin, VK_CLEAR},
    {XK_KP_Right, VK_RIGHT},
    {XK_KP_End, VK_END},
    {XK_KP_Down, VK_DOWN},
    {XK_KP_Next, VK_NEXT},
    {XK_KP_Insert, VK_INSERT},
    {XK_KP_Delete, VK_DELETE},
};

// The typing keys by their scan codes, as a keyboard from the United States has them.
constexpr std::uint8_t kPlaces[] = {
    0,       0,        '1',          '2',           '3',      '4',          '5',
    '6',     '7',      '8',          '9',           '0',      VK_OEM_MINUS, VK_OEM_PLUS,  // 0
    0,       0,        'Q',          'W',           'E',      'R',          'T',
    'Y',     'U',      'I',          'O',           'P',      VK_OEM_4,     VK_OEM_6,  // 14
    0,       0,        'A',          'S',           'D',      'F',          'G',
    'H',     'J',      'K',          'L',           VK_OEM_1, VK_OEM_7,     VK_OEM_3,  // 28
    0,       VK_OEM_5, 'Z',          'X',           'C',      'V',          'B',
    'N',     'M',      VK_OEM_COMMA, VK_OEM_PERIOD,  // 42
    VK_OEM_2};                                       // 53
constexpr unsigned kExtraKey = 86;                   // beside the left Shift of European keyboards
constexpr unsigned kSpareKeys[] = {VK_OEM_1,   VK_OEM_2,    VK_OEM_3,    VK_OEM_4,
                                   VK_OEM_5,   VK_OEM_6,    VK_OEM_7,    VK_OEM_8,
                                   VK_OEM_102, VK_OEM_PLUS, VK_OEM_MINUS};

int PlaceOf(unsigned code) {
  const auto scan = static_cast<unsigned>(X11Keyboard::ScanCodeOf(code));
  if (scan == kExtraKey) return VK_OEM_102;
  return scan < std::size(kPlaces) ? kPlaces[scan] : 0;
}

bool IsDigit(int key) {
  return key >= '0' && key <= '9';
}

// Letters of the system code page whose symbols are neither Latin-1 nor wide characters.
struct OldSymbol {
  KeySym symbol;
  char16_t character;
};
constexpr OldSymbol kOldSymbols[] = {
    {XK_gbreve, 0x11F},   {XK_Gbreve, 0x11E},   {XK_idotless, 0x131},  {XK_Iabovedot, 0x130},
    {XK_scedilla, 0x15F}, {XK_Scedilla, 0x15E}, {XK_scaron, 0x161},    {XK_Scaron, 0x160},
    {XK_oe, 0x153},       {XK_OE, 0x152},       {XK_EuroSign, 0x20AC}, {XK_Ydiaeresis, 0x178},
};

char16_t CharacterOfSymbol(KeySym symbol) {
  if ((symbol >= 0x20 && symbol < 0x7F) || (symbol >= 0xA0 && symbol < 0x100)) {
    return static_cast<char16_t>(symbol);
  }
  if (symbol > 0x1000000 && symbol < 0x1010000) return static_cast<char16_t>(symbol - 0x1000000);
  const auto* const old = std::ranges::find(kOldSymbols, symbol, &OldSymbol::symbol);
  return old == std::end(kOldSymbols) ? 0 : old->character;
}

}  // namespace

X11Keyboard::X11Keyboard(X11Connection& connection) : connection_(connection) {
  ::Display* const display = connection.Get();
  // A held key then repeats its press without releases in between.
  XkbSetDetectableAutoRepeat(display, 1, nullptr);
  altMask_ = XkbKeysymToModifiers(display, XK_Alt_L);
  XkbStateRec state = {};
  if (XkbGetState(display, XkbUseCoreKbd, &state) == 0) group_ = state.group;
}

void X11Keyboard::Reload(XMappingEvent& event) {
  XRefreshKeyboardMapping(&event);
  altMask_ = XkbKeysymToModifiers(connection_.Get(), XK_Alt_L);
  for (auto& table : tables_) table.reset();
}

KeySym X11Keyboard::SymbolOf(unsigned code, unsigned state) const {
  KeySym symbol = NoSymbol;
  unsigned used = 0;
  XkbLookupKeySym(connection_.Get(), static_cast<KeyCode>(code), state, &used, &symbol);
  return symbol;
}

// The capital of the letter that the key types; 0 when it isn't one of A to Z. A layout of another
// script takes them from the one that the user can switch to, or from the keys' places.
int X11Keyboard::LetterOf(unsigned code) const {
  for (unsigned i = 0; i < XkbNumKbdGroups; ++i) {
    const unsigned group = (group_ + i) % XkbNumKbdGroups;
    const KeySym symbol = SymbolOf(code, XkbBuildCoreState(0, group));
    if (symbol == XK_idotless) return 'I';
    if (symbol >= XK_a && symbol <= XK_z) return static_cast<int>(symbol - XK_a + 'A');
    if (symbol < 0x100 || CharacterOfSymbol(symbol)) return 0;
  }
  return 0;
}

X11Keyboard::Table X11Keyboard::MakeTable() const {
  Table table = {};
  std::array<bool, 256> isTaken = {};
  const auto take = [&](unsigned code, unsigned key) {
    if (table[code] || !key || isTaken[key]) return;
    table[code] = static_cast<std::uint8_t>(key);
    isTaken[key] = true;
  };
  const unsigned state = XkbBuildCoreState(0, group_);
  for (unsigned code = kFirstCode; code < kCodes; ++code) {
    const KeySym symbol = SymbolOf(code, state);
    const auto* const named = std::ranges::find(kNamedKeys, symbol, &NamedKey::symbol);
    if (named != std::end(kNamedKeys)) table[code] = named->key;
    if (symbol >= XK_F1 && symbol <= XK_F24) {
      table[code] = static_cast<std::uint8_t>(VK_F1 + (symbol - XK_F1));
    }
    if (IsDigit(PlaceOf(code))) take(code, PlaceOf(code));
  }
  // Turkish has an i with and one without a dot; the latter is the letter I of shortcuts.
  const auto hasDotless = [&](unsigned code) { return SymbolOf(code, state) == XK_idotless; };
  for (unsigned code = kFirstCode; code < kCodes; ++code) {
    if (hasDotless(code)) take(code, 'I');
  }
  for (unsigned code = kFirstCode; code < kCodes; ++code) take(code, LetterOf(code));
  for (unsigned code = kFirstCode; code < kCodes; ++code) {
    const KeySym symbol = SymbolOf(code, state);
    if (symbol == XK_comma) take(code, VK_OEM_COMMA);
    if (symbol == XK_period) take(code, VK_OEM_PERIOD);
    if (symbol == XK_minus) take(code, VK_OEM_MINUS);
    if (symbol == XK_plus || symbol == XK_equal) take(code, VK_OEM_PLUS);
  }
  for (unsigned code = kFirstCode; code < kCodes; ++code) take(code, PlaceOf(code));
  for (unsigned code = kFirstCode; code < kCodes; ++code) {
    if (!PlaceOf(code)) continue;
    for (const unsigned key : kSpareKeys) take(code, key);
  }
  return table;
}

const X11Keyboard::Table& X11Keyboard::Keys() {
  std::unique_ptr<Table>& table = tables_[group_];
  if (!table) table = std::make_unique<Table>(MakeTable());
  return *table;
}

int X11Keyboard::KeyOf(unsigned code, unsigned state) {
  if (code >= kCodes) return 0;
  group_ = XkbGroupForCoreState(state);
  const KeySym symbol = SymbolOf(code, state);
  if (symbol >= XK_KP_0 && symbol <= XK_KP_9) {
    return static_cast<int>(VK_NUMPAD0 + (symbol - XK_KP_0));
  }
  if (symbol == XK_KP_Decimal || symbol == XK_KP_Separator) return VK_DECIMAL;
  return Keys()[code];
}

bool X11Keyboard::IsDown(int key) {
  const unsigned state = connection_.QueryPointer(connection_.Root()).state;
  switch (key) {
    case VK_LBUTTON:
      return (state & Button1Mask) != 0;
    case VK_MBUTTON:
      return (state & Button2Mask) != 0;
    case VK_RBUTTON:
      return (state & Button3Mask) != 0;
    case VK_SHIFT:
      return (state & ShiftMask) != 0;
    case VK_CONTROL:
      return (state & ControlMask) != 0;
    case VK_MENU:
      return ModifiersOf(state).alt;
  }
  char down[kCodes / 8] = {};
  XQueryKeymap(connection_.Get(), down);
  for (unsigned code = kFirstCode; code < kCodes; ++code) {
    if ((down[code / 8] >> (code % 8) & 1) != 0 && KeyOf(code, state) == key) return true;
  }
  return false;
}

bool X11Keyboard::IsToggled(int key) {
  const char* const light = key == VK_CAPITAL   ? "Caps Lock"
                            : key == VK_NUMLOCK ? "Num Lock"
                            : key == VK_SCROLL  ? "Scroll Lock"
                                                : nullptr;
  if (!light) return false;
  int isOn = 0;
  XkbGetNamedIndicator(connection_.Get(), connection_.AtomOf(light), nullptr, &isOn, nullptr,
                       nullptr);
  return isOn != 0;
}

char16_t X11Keyboard::CharacterOf(int key) {
  if (key >= VK_NUMPAD0 && key <= VK_NUMPAD9) return static_cast<char16_t>(key - VK_NUMPAD0 + '0');
  if (key >= VK_MULTIPLY && key <= VK_DIVIDE) return static_cast<char16_t>(key - VK_MULTIPLY + '*');
  const Table& keys = Keys();
  const auto place = std::ranges::find(keys, key);
  if (!key || place == keys.end()) return 0;
  const auto code = static_cast<unsigned>(place - keys.begin());
  return CharacterOfSymbol(SymbolOf(code, XkbBuildCoreState(0, group_)));
}

int X11Keyboard::KeyOfCharacter(char16_t character) {
  constexpr int kWithShift = 0x100;
  const Table& keys = Keys();
  for (const unsigned modifier : {0, ShiftMask}) {
    for (unsigned code = kFirstCode; code < kCodes; ++code) {
      const KeySym symbol = SymbolOf(code, XkbBuildCoreState(modifier, group_));
      if (!keys[code] || !character || CharacterOfSymbol(symbol) != character) continue;
      return keys[code] | (modifier ? kWithShift : 0);
    }
  }
  return 0;
}
