#pragma once

// The parts of each theme class and their states. Where nothing else stands, states are 1 normal,
// 2 hot, 3 pressed, 4 disabled.

enum ThemeState : int { TS_NORMAL = 1, TS_HOT = 2, TS_PRESSED = 3, TS_DISABLED = 4 };

enum ButtonPart : int {
  BP_PUSHBUTTON = 1,
  BP_RADIOBUTTON = 2,  // 1 to 4, checked 5 to 8
  BP_CHECKBOX = 3,     // 1 to 4, checked 5 to 8, mixed 9 to 12
  BP_GROUPBOX = 4,     // 1 enabled, 2 disabled
  BP_FOCUSRING = 100,  // over a button that has the focus and another state
  BP_ARROW = 101,      // alone; up 1 to 4, down 5 to 8, left 9 to 12, right 13 to 16
};
enum PushButtonState : int { PBS_DEFAULTED = 5 };  // the default one, or the one with the focus

enum ComboBoxPart : int {
  CP_DROPDOWNBUTTON = 1,
  CP_DROPDOWNBUTTONRIGHT = 2,  // at the end of an editor that stands alone
  CP_DROPDOWNBUTTONLEFT = 3,
  CP_FIXEDLIST = 4,  // a closed combo as one piece; 3 its list is open, 5 focused
  CP_TYPEDTEXT = 5,  // one that takes text; states as EP_EDITTEXT
};

enum EditPart : int {
  EP_FOOTER = 0,  // an edge only
  EP_EDITTEXT = 1,
  EP_BACKGROUND = 3,  // colours only
  EP_BORDERNOSCROLL = 4,
};
enum EditState : int { ETS_NORMAL = 1, ETS_HOT = 2, ETS_DISABLED = 4, ETS_FOCUSED, ETS_READONLY };

enum ExplorerBarPart : int { EBP_GROUPCOLLAPSE = 6, EBP_GROUPEXPAND = 7 };

enum HeaderPart : int {
  HP_HEADERITEM = 1,
  HP_HEADERITEMLEFT = 2,
  HP_HEADERITEMRIGHT = 3,
  HP_HEADERSORTARROW = 4,  // 1 ascending, 2 descending
  HP_ROWHEADER = 100,
};

enum ListPart : int {
  LBP_BORDER = 3,  // "ListBox": a drop-down window
  LVP_FRAME = 5,   // "ListView": a grid
};

enum PanelPart : int { PNP_LOWERED = 1, PNP_RAISED = 2 };

enum ProgressPart : int { PP_BAR = 1, PP_BARVERT = 2, PP_CHUNK = 3, PP_CHUNKVERT = 4, PP_FILL = 5 };

enum RebarPart : int { RP_BACKGROUND = 0, RP_GRIPPER = 1, RP_GRIPPERVERT = 2 };

enum ScrollBarPart : int {
  SBP_ARROWBTN = 1,  // up 1 to 4, down 5 to 8, left 9 to 12, right 13 to 16
  SBP_THUMBHORZ = 2,
  SBP_THUMBVERT = 3,
  SBP_TRACKHORZBEFORE = 4,
  SBP_TRACKHORZAFTER = 5,
  SBP_TRACKVERTBEFORE = 6,
  SBP_TRACKVERTAFTER = 7,
  SBP_GRIPPERHORZ = 8,
  SBP_GRIPPERVERT = 9,
  SBP_SIZEBOX = 10,
};

enum SpinPart : int { SPNP_UP = 1, SPNP_DOWN = 2, SPNP_UPHORZ = 3, SPNP_DOWNHORZ = 4 };

enum StatusPart : int { SP_BACKGROUND = 0, SP_PANE = 1, SP_GRIPPER = 3 };

// A tab is drawn as one on top; the caller turns it. Pressed is selected.
enum TabPart : int {
  TABP_TABITEM = 1,
  TABP_TABITEMLEFTEDGE = 2,
  TABP_TABITEMRIGHTEDGE = 3,
  TABP_TOPTABITEM = 5,
  TABP_TOPTABITEMLEFTEDGE = 6,
  TABP_TOPTABITEMRIGHTEDGE = 7,
  TABP_PANE = 9,  // its square corner, under the first tab: 1 to 4 clockwise from the top left
};

enum ToolBarPart : int {
  TP_BUTTON = 1,  // 5 checked
  TP_SPLITBUTTON = 3,
  TP_SPLITBUTTONDROPDOWN = 4,
  TP_SEPARATOR = 5,
  TP_SEPARATORVERT = 6,
};

enum TrackBarPart : int {
  TKP_TRACK = 1,
  TKP_TRACKVERT = 2,
  TKP_THUMB = 3,  // 5 disabled
  TKP_THUMBBOTTOM = 4,
  TKP_THUMBTOP = 5,
  TKP_THUMBVERT = 6,
  TKP_THUMBLEFT = 7,
  TKP_THUMBRIGHT = 8,
};

enum TreeViewPart : int { TVP_GLYPH = 2 };  // 1 collapsed, 2 expanded

enum WindowPart : int {
  WP_MDIMINBUTTON = 16,
  WP_SMALLCLOSEBUTTON = 19,
  WP_MDICLOSEBUTTON = 20,
  WP_MDIRESTOREBUTTON = 22,
};

enum MenuPart : int {
  MP_BAR = 1,
  MP_BARITEM = 2,    // 3 its menu is open
  MP_POPUP = 3,      // frame and ground
  MP_POPUPITEM = 4,  // 2 selected
  MP_SEPARATOR = 5,
  MP_CHECK = 6,
  MP_BULLET = 7,
  MP_SUBMENU = 8,
};

enum ToolTipPart : int { TTP_STANDARD = 1 };

enum ThemeColorProperty : int {
  TMT_COLOR = 204,
  TMT_BORDERCOLOR = 3801,
  TMT_FILLCOLOR = 3802,
  TMT_TEXTCOLOR = 3803,
};
