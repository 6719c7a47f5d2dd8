#pragma once

#include "TAction.h"

// A changed hint of the program, for whoever shows it: a status bar takes it in ExecuteAction.
class THintAction : public TCustomAction {
  CLASS(THintAction, TCustomAction)
};

// To the controls of the active form, then to those of the main form, until one has taken it.
void OfferHint(const std::string& hint);
