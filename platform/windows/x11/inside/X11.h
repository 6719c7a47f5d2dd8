#pragma once

// The one way in for X11's headers, for this folder's sources alone.

#include <X11/XKBlib.h>
#include <X11/Xatom.h>
#include <X11/Xcursor/Xcursor.h>
#include <X11/Xlib.h>
#include <X11/Xutil.h>
#include <X11/extensions/XShm.h>
#include <X11/extensions/Xfixes.h>
#include <X11/extensions/Xrandr.h>
#include <X11/extensions/shape.h>
#include <X11/extensions/sync.h>
#include <X11/keysym.h>

// Everyday words that those headers make macros of.
#undef None
#undef Bool
#undef Status
#undef Success
#undef Always
#undef True
#undef False

inline constexpr XID kNoId = 0;
inline constexpr unsigned kMouseButtons = Button1Mask | Button2Mask | Button3Mask;
