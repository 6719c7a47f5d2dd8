#pragma once

#include <string>

#include "Rect.h"

class TdxBarCustomHintViewInfo;

// What a hint of the bars is about.
class IdxBarScreenTipProvider {
 public:
  // False when there is nothing to show now.
  virtual bool PrepareHint(std::string& text, std::string& shortCut) = 0;
  // The caller frees it.
  virtual TdxBarCustomHintViewInfo* CreateHintViewInfo(const std::string& text,
                                                       const std::string& shortCut) = 0;
  virtual bool IsEnabled() = 0;
  virtual TPoint GetHintPosition(TPoint cursor, int hintHeight) = 0;

 protected:
  ~IdxBarScreenTipProvider() = default;
};
