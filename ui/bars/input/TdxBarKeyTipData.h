#pragma once

#include <string>

#include "Event.h"
#include "ObjectLink.h"
#include "Rect.h"
#include "TObject.h"

class TdxBarAccessibilityHelper;

// The letters by which an element can be reached, and where they are shown.
struct TdxBarKeyTipInfo {
  std::string text{};
  TPoint anchor{};  // on the screen
  int horizontalAlignment = 0;
  int verticalAlignment = 0;
  bool isShown = false;
  bool isEnabled = true;
};

// Shows key tips; ribbons have one.
class IdxBarKeyTipWindowsManager {
 public:
  virtual TObject* AddKeyTipWindow(const TdxBarKeyTipInfo& info) = 0;
  virtual void DeleteKeyTipWindow(TObject* window) = 0;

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
