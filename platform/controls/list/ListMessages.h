#pragma once

#include <cstdint>

// The window class "LISTBOX": its styles, messages and notices.

enum : std::uint32_t {
  LBS_NOTIFY = 0x0001,
  LBS_SORT = 0x0002,
  LBS_MULTIPLESEL = 0x0008,  // every click puts one item in or out
  LBS_OWNERDRAWFIXED = 0x0010,
  LBS_OWNERDRAWVARIABLE = 0x0020,
  LBS_HASSTRINGS = 0x0040,
  LBS_USETABSTOPS = 0x0080,
  LBS_MULTICOLUMN = 0x0200,
  LBS_EXTENDEDSEL = 0x0800,  // several with Shift and Ctrl
  LBS_NODATA = 0x2000,       // only their number is known; always owner-drawn
};

enum : std::uint32_t {
  LB_ADDSTRING = 0x0180,
  LB_INSERTSTRING = 0x0181,
  LB_DELETESTRING = 0x0182,
  LB_SETTEXT = 0x0183,
  LB_RESETCONTENT = 0x0184,
  LB_SETSEL = 0x0185,  // WParam: in or out; LParam: the item, -1 for all
  LB_SETCURSEL = 0x0186,
  LB_GETSEL = 0x0187,
  LB_GETCURSEL = 0x0188,
  LB_GETCOUNT = 0x018B,
  LB_GETTOPINDEX = 0x018E,
  LB_FINDSTRING = 0x018F,  // the next item that begins so, after WParam
  LB_GETSELCOUNT = 0x0190,
  LB_SETTABSTOPS = 0x0192,  // LParam: one width in quarters of a character
  LB_SETHORIZONTALEXTENT = 0x0194,
  LB_SETCOLUMNWIDTH = 0x0195,
  LB_SETTOPINDEX = 0x0197,
  LB_GETITEMRECT = 0x0198,
  LB_SELITEMRANGE = 0x019B,  // WParam: in or out; LParam: first and last item
  LB_SETCARETINDEX = 0x019E,
  LB_GETCARETINDEX = 0x019F,
  LB_SETITEMHEIGHT = 0x01A0,
  LB_GETITEMHEIGHT = 0x01A1,
  LB_FINDSTRINGEXACT = 0x01A2,
  LB_SETCOUNT = 0x01A7,
  LB_ITEMFROMPOINT = 0x01A9,  // -1 where there is none
};
inline constexpr int LB_ERR = -1;

// High word of WM_COMMAND's WParam; only what the user does is told.
enum : int { LBN_SELCHANGE = 1, LBN_DBLCLK = 2 };
