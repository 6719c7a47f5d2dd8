#pragma once

#include "TObject.h"

class TdxBarCustomCustomizationForm;
class TdxBarManager;

// The one "Customize" window of the program, as bar managers see it.

// What is opened.
ClassRef<TdxBarCustomCustomizationForm>& CustomizationFormClass();
// Nil while no bars are customized.
TdxBarCustomCustomizationForm* ActiveCustomizationForm();
void ShowCustomizationForm(TdxBarManager* manager);
void HideCustomizationForm(TdxBarManager* manager);

// It follows what becomes of the manager that it is open for.
void CustomizedBarsChanged(const TdxBarManager* manager);
void CustomizedStyleChanged(const TdxBarManager* manager);
// The keyboard goes to the window, not to the form whose bars are customized, nor to another with
// bars.
void FormWithBarsActivated();
void CustomizedFormShown(const TdxBarManager* manager, bool isShown);
// On a bar or in a menu.
void CustomizedSelectionChanged();
