#include "RibbonServices.h"

#include "BarLookups.h"
#include "BarStrings.h"
#include "Format.h"
#include "GdiPlusAccess.h"
#include "TApplication.h"
#include "TdxBar.h"
#include "TdxCustomRibbon.h"
#include "TdxDockControl.h"
#include "TdxStream.h"
#include "WindowRoutines.h"

TdxCustomRibbon* RibbonOfForm(const TComponent* form) {
  for (int i = 0; form && i < form->ComponentCount(); ++i)
    if (auto* ribbon = Cast<TdxCustomRibbon>(form->Components(i))) return ribbon;
  return nullptr;
}

namespace {

bool OwnsOneOf(const TComponent* owner, TClass componentClass) {
  for (int i = 0; i < owner->ComponentCount(); ++i)
    if (owner->Components(i)->ClassType().InheritsFrom(componentClass)) return true;
  return false;
}

}  // namespace

void CheckRibbonOwner(TComponent*& owner, TClass controlClass) {
  const auto refuse = [&](const ResString& text) {
    throw EdxException(Format(ResourceStringText(text), controlClass.Name()));
  };
  if (!GdiPlusAvailable()) refuse(dxSBAR_GDIPLUSNEEDED);
  if (!owner && Application()) owner = Application()->MainForm();
  if (!Is<TCustomForm>(owner)) refuse(dxSBAR_RIBBONBADOWNER);
  if (OwnsOneOf(owner, controlClass)) refuse(dxSBAR_RIBBONMORETHANONE);
}

TdxCustomRibbon* FindRibbonForWindow(HWND window, bool searchForm) {
  TWinControl* control = FindControlOfWindow(window);
  TdxCustomRibbon* ribbon = nullptr;
  if (auto* form = searchForm ? Cast<TCustomForm>(control) : nullptr) {
    ribbon = RibbonOfForm(form);
  } else {
    while (control && !Is<TdxCustomRibbon>(control))
      control = FindParentControlOfWindow(control->WindowHandle());
    ribbon = static_cast<TdxCustomRibbon*>(control);
  }
  return ribbon && !ribbon->IsHidden() ? ribbon : nullptr;
}

void MoveBarToDockControl(TdxBar* bar, TdxDockControl* dock) {
  if (!bar || bar->IsDying()) return;
  // Its tab has come from a ribbon with another manager, or the ribbon has another one now.
  const TdxBarManager* manager = dock ? dock->BarManager() : nullptr;
  manager&& manager != bar->BarManager() ? UndockBar(bar) : bar->SetDockControl(dock);
}

void UndockBar(TdxBar* bar) {
  if (!bar || bar->IsDying()) return;
  const Alive alive(bar);
  const bool wasVisible = bar->Visible();
  bar->SetVisible(false);
  if (!alive) return;
  bar->SetDockControl(nullptr);
  bar->SetDockedDockControl(nullptr);
  bar->SetDockedDockingStyle(dsNone);
  if (alive) bar->SetDockingStyle(dsNone);
  if (alive) bar->SetVisible(wasVisible);
}
