#pragma once

#include <string>

#include "ObjectLink.h"
#include "Rect.h"
#include "TObject.h"

class TdxBarAccessibilityHelper;

// Where a key tip lies from its anchor.
enum TdxBarKeyTipAlignment : std::uint8_t { ktaBefore, ktaBehind, ktaCenter };

// The letters by which an element can be reached, and where they are shown.
struct TdxBarKeyTipInfo {
  std::string text{};
  TPoint anchor{};  // on the screen
  TdxBarKeyTipAlignment horizontalAlignment = ktaBefore;
  TdxBarKeyTipAlignment verticalAlignment = ktaBefore;
  bool isShown = false;
  bool isEnabled = true;
  bool operator==(const TdxBarKeyTipInfo&) const = default;
};

// An object that shows key tips; ribbons have one.
class IdxBarKeyTipWindowsManager {
 public:
  virtual TObject* AddKeyTipWindow(const TdxBarKeyTipInfo& info) = 0;
  virtual void DeleteKeyTipWindow(TObject* window) = 0;
  // All that were added, at once.
  virtual void ShowKeyTipWindows() = 0;

 protected:
  ~IdxBarKeyTipWindowsManager() = default;
};

class TdxBarKeyTipData : public TObject {
  CLASS(TdxBarKeyTipData, TObject)
 public:
  TdxBarKeyTipInfo info;
  ObjectLink<TdxBarAccessibilityHelper> element;  // does it
  ObjectLink<TObject> window;
};
