#pragma once

#include "LocaleFacts.h"
#include "SystemInfo.h"

// Which system the program runs on, for what differs between them. The current formats of dates,
// numbers and money are in FormatSettings.h.
inline bool IsWinNT() {
  return System().isNt;
}
inline bool IsWin9X() {
  return !IsWinNT();
}
inline bool IsWin95() {
  return IsWin9X() && System().minorVersion == 0;
}
inline bool IsWin98() {
  return IsWin9X() && System().minorVersion == 10;
}
inline bool IsWinME() {
  return IsWin9X() && System().minorVersion == 90;
}
inline bool IsWin2KOrLater() {
  return IsWinNT() && System().majorVersion >= 5;
}
inline bool IsWin2KOrXP() {
  return IsWinNT() && System().majorVersion == 5;
}
inline bool IsWin2K() {
  return IsWin2KOrXP() && System().minorVersion == 0;
}
inline bool IsWinXP() {
  return IsWin2KOrXP() && System().minorVersion > 0;
}
inline bool IsWinXPOrLater() {
  return IsWin2KOrLater() && !IsWin2K();
}
inline bool IsWinVista() {
  return IsWinNT() && System().majorVersion == 6;
}
inline bool IsWinVistaOrLater() {
  return IsWinNT() && System().majorVersion >= 6;
}
inline bool IsWin7() {
  return IsWinVista() && System().minorVersion == 1;
}

// The user's first day of the week: 0 Sunday to 6 Saturday.
inline int EffectiveStartOfWeek() {
  return (UserLocaleFacts().firstDayOfWeek + 1) % 7;
}
