#include "BarKeys.h"

#include "Input.h"
#include "TMenuItem.h"

char KeyCharacter(int key) {
  return static_cast<char>(MapVirtualKey(key, MAPVK_VK_TO_CHAR));
}

TShortCut MakeShortCutFromKey(int key, std::intptr_t keyData) {
  if (key == 0) return 0;
  TShiftState shift;
  shift.Put(ssShift, GetKeyState(VK_SHIFT) < 0);
  shift.Put(ssCtrl, GetKeyState(VK_CONTROL) < 0);
  shift.Put(ssAlt, keyData >> 29 & 1);
  return ShortCut(static_cast<std::uint16_t>(key), shift);
}

std::string AppendShortCutText(TShortCut shortCut) {
  const std::string text = shortCut ? ShortCutToText(shortCut) : std::string();
  return text.empty() ? text : " (" + text + ")";
}

int FindAccelCharPos(std::string& caption, bool remove) {
  std::size_t found = 0;
  for (std::size_t i = 0; i + 1 < caption.size(); ++i) {
    if (caption[i] != '&') continue;
    remove ? void(caption.erase(i, 1)) : void(++i);
    if (caption[i] != '&') found = i + 1;
  }
  return static_cast<int>(found);
}

int FindAccelCharPos(const std::string& caption) {
  std::string text = caption;
  return FindAccelCharPos(text, false);
}
