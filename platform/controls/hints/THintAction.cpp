#include "THintAction.h"

#include "Living.h"
#include "TApplication.h"
#include "TScreen.h"

namespace {

bool OfferTo(TWinControl* parent, TBasicAction* action) {
  const MessageScope memory;
  if (parent->ExecuteAction(action)) return true;
  for (TControl* control : Living(parent)) {
    if (!control->Visible()) continue;
    auto* window = Cast<TWinControl>(control);
    if (window ? OfferTo(window, action) : control->ExecuteAction(action)) return true;
  }
  return false;
}

}  // namespace

void OfferHint(const std::string& hint) {
  const auto action = MakeOwned<THintAction>(nullptr);
  action->SetHint(hint);
  const ObjectLink active(Screen()->ActiveForm());
  if (active && OfferTo(active.Get(), action.get())) return;
  TCustomForm* main = Application()->MainForm();
  if (main && main != active.Get() && main->Showing()) OfferTo(main, action.get());
}
