#pragma once

#include <string>

#include "TCustomForm.h"

// What the dialogs for colours, fonts and lines of text have in common: a form with OK and Cancel
// at its bottom.
constexpr int kDialogMargin = 14;
constexpr TSize kDialogButton{82, 27};

Owned<TForm> MakeChoiceForm(const std::string& caption, TSize client);
// Adds the buttons, which are last in the tab order; False when the user cancels.
bool RunChoiceForm(TForm* form);
// Adds a control at its place.
template <class T>
T* AddControl(TForm* form, const TRect& place, TAnchors anchors = {akLeft, akTop}) {
  T* control = New<T>(form);
  control->SetParent(form);
  control->SetBoundsRect(place);
  control->SetAnchors(anchors);
  return control;
}
