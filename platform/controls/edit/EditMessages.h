#pragma once

#include <cstdint>

// The window class "EDIT": its styles, messages and notices. Positions count bytes of the text.

enum : std::uint32_t {
  ES_LEFT = 0x0000,
  ES_CENTER = 0x0001,
  ES_RIGHT = 0x0002,
  ES_MULTILINE = 0x0004,
  ES_UPPERCASE = 0x0008,  // typed and pasted text is converted
  ES_LOWERCASE = 0x0010,
  ES_PASSWORD = 0x0020,
  ES_AUTOVSCROLL = 0x0040,
  ES_AUTOHSCROLL = 0x0080,  // of several lines: without it they wrap
  ES_NOHIDESEL = 0x0100,    // the selection also shows without the focus
  ES_KEEPCARET = 0x0200,    // what code puts in place of the text is not selected
  ES_OEMCONVERT = 0x0400,
  ES_READONLY = 0x0800,
};

enum : std::uint32_t {
  EM_GETSEL = 0x00B0,  // start and end also into the two int pointers, if there are any
  EM_SETSEL = 0x00B1,  // 0 and -1 are the whole text; the caret goes to the end
  EM_SETRECTNP = 0x00B4,  // where text may stand; of several lines only
  EM_LINESCROLL = 0x00B6,  // characters to the right, lines down
  EM_SCROLLCARET = 0x00B7,
  EM_GETMODIFY = 0x00B8,
  EM_SETMODIFY = 0x00B9,
  EM_GETLINECOUNT = 0x00BA,
  EM_LINEINDEX = 0x00BB,  // the first position of a line; of line -1: of the caret's
  // WParam is an EditUndo. Typed and pasted text comes this way too, as a change; what is None
  // comes from the program, and can be taken back as well.
  EM_REPLACESEL = 0x00C2,
  // The part that the next EM_REPLACESEL replaces, in place of what is selected: both, and what is
  // in view, stay with their text.
  EM_SETTARGET = 0x1513,
  EM_LIMITTEXT = 0x00C5,  // for typing and pasting; 0 is none
  EM_CANUNDO = 0x00C6,
  EM_UNDO = 0x00C7,
  EM_LINEFROMCHAR = 0x00C9,
  EM_SETPASSWORDCHAR = 0x00CC,
  EM_EMPTYUNDOBUFFER = 0x00CD,
  EM_GETFIRSTVISIBLELINE = 0x00CE,
  EM_SETREADONLY = 0x00CF,
  EM_SETMARGINS = 0x00D3,  // WParam EC_…; LParam left in the low, right in the high word
  EM_GETMARGINS = 0x00D4,
  EM_POSFROMCHAR = 0x00D6,    // the left edge of a character; -1 behind the last one
  EM_CHARFROMPOS = 0x00D7,    // the character in the low, its line in the high word
  EM_GETCARETINDEX = 0x1512,  // the end of the selection that moves
};
// What Undo does about a change.
enum class EditUndo {
  None,    // neither this one nor those before can be taken back
  Change,  // it is taken back alone
  Joined,  // together with the one before
};

enum : int { EC_LEFTMARGIN = 1, EC_RIGHTMARGIN = 2 };

// High word of WM_COMMAND's WParam.
enum : int { EN_CHANGE = 0x0300, EN_HSCROLL = 0x0601, EN_VSCROLL = 0x0602 };
