#include "BarHints.h"

#include "TdxBarManager.h"

void BarHints::Show(bool show, const std::string&, TObject* object) {
  object_ = show ? object : nullptr;
}
