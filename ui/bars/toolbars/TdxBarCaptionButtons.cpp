#include "TdxBarCaptionButtons.h"

#include "TdxBar.h"

void TdxBarCaptionButtons::Create(TdxBar* bar) {
  Create(static_cast<TPersistent*>(bar), TdxBarCaptionButton::Class());
}
