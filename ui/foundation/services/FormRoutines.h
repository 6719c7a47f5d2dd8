#pragma once

#include "MessageBox.h"

inline bool IsMDIChildForm(const TCustomForm* form) {
  return form && !form->IsIn(csDesigning) && form->FormStyle() == fsMDIChild;
}
inline bool IsMDIForm(const TCustomForm* form) {
  return form && !form->IsIn(csDesigning) && form->FormStyle() == fsMDIForm;
}

// Gives a form another font, and its controls and client area the size that goes with it.
void ScaleFormToFont(TCustomForm* form, TFont* font);

// Answers the button's result. An empty caption leaves the usual one.
TModalResult ShowMessageDialog(const std::string& message, const std::string& caption,
                               TMsgDlgType type, TMsgDlgButtons buttons, int helpContext = 0);
