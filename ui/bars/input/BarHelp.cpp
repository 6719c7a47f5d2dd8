#include "BarLookups.h"
#include "TApplication.h"
#include "TdxBarItem.h"
#include "TdxBarManager.h"
#include "TdxBarSubMenuControl.h"

// F1 in a bar or menu.

namespace {

// The nearest one that has a topic, up the open menus.
TdxBarItemControl* FindTopic(TCustomdxBarControl* bar, TdxBarItemControl* control) {
  while (bar && !(control && control->Item()->HelpContext())) {
    auto* menu = Cast<TdxBarSubMenuControl>(bar);
    control = menu ? menu->OwnerItemControl() : nullptr;
    bar = bar->ParentBar();
  }
  return bar ? control : nullptr;
}

}  // namespace

void TCustomdxBarControl::ShowHelp(TPoint mouse) {
  TdxBarItemControl* control =
      IsActive() ? GetSelectedControl() : ItemControlAtPos(ScreenToClient(mouse));
  const TdxBarItemControl* topic = FindTopic(this, control);
  TCustomForm* form = BarManager()->GetMainForm();
  THelpRequest request{.Context = topic ? topic->Item()->HelpContext() : form->HelpContext()};
  if (topic && form->BorderIcons().Has(biHelp)) {
    const TRect rect = ItemControlScreenRect(const_cast<TdxBarItemControl*>(topic));
    request.IsPopup = true;
    request.Place = {(rect.Left + rect.Right) / 2, rect.Bottom};
  }
  CloseActiveBarControl();
  if (request.Context) Application()->OnHelp(request);
}
