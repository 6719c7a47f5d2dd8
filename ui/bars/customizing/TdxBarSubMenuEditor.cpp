#include "TdxBarSubMenuEditor.h"

#include "BarStrings.h"
#include "CustomizationForm.h"
#include "TdxBarCustomCustomizationForm.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarSubMenuControl.h"
#include "WindowRoutines.h"

namespace {

ObjectLink<TdxBarSubMenuEditor> instance;

// To the left of the window with the commands, or to its right.
void PlaceBeside(TdxBarSubMenuEditor* editor, TCustomForm* window) {
  constexpr int kGap = 12;
  const TPoint corner{window->Left(), window->Top()};
  const int left = corner.X - kGap - editor->Width();
  const bool hasRoom = left >= GetDesktopWorkArea(corner).Left;
  TRect place = Bounds(hasRoom ? left : corner.X + window->Width() + kGap, corner.Y,
                       editor->Width(), editor->Height());
  MakeRectVisibleOnDesktop(place, corner);
  editor->SetBoundsRect(place);
}

}  // namespace

void TdxBarSubMenuEditor::CreateNew(TComponent* owner) {
  Inherited::CreateNew(owner);
  SetCaption(ResourceStringText(dxSBAR_SUBMENUEDITORCAPTION));
  SetBorderStyle(bsDialog);
}

void TdxBarSubMenuEditor::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.WndParent = static_cast<TCustomForm*>(Owner())->WindowHandle();
}

void TdxBarSubMenuEditor::Edit(TdxBarItemLinks* links) {
  const Alive alive(this);
  HandleNeeded();  // which knows its frame
  if (menu_) ObjectLife::End(menu_.Get());
  // It may be open on its bar.
  links->FreeBarControl();
  menuOwner_ = Cast<TComponent>(links->OwnerObject());
  if (menuOwner_) menuOwner_->FreeNotification(this);
  menu_ = Cast<TdxBarSubMenuControl>(links->CreateBarControl());
  if (menu_) menu_->OnResize = TNotifyEvent::Of<&TdxBarSubMenuEditor::FitMenu>(this);
  if (menu_) menu_->SetParent(this);
  if (alive && menu_) menu_->SetVisible(true);
  if (alive && menu_) menu_->HandleNeeded();
  if (alive) FitMenu(nullptr);
}

void TdxBarSubMenuEditor::FitMenu(TObject*) {
  if (!menu_) return;
  SetClientWidth(menu_->Width());
  SetClientHeight(menu_->Height());
}

void TdxBarSubMenuEditor::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation != opRemove || component != menuOwner_) return;
  menuOwner_ = nullptr;
  Release();
}

void TdxBarSubMenuEditor::DoClose(TCloseAction& action) {
  action = caFree;
  Inherited::DoClose(action);
}

TdxBarSubMenuEditor* SubMenuEditorInstance() {
  return instance.Get();
}

void ShowSubMenuEditor(TdxBarItemLinks* edited) {
  if (!edited->IsMenuLinks()) return;
  const ObjectLink links(edited);
  const ObjectLink manager(edited->BarManager());
  manager->Customizing(true);
  const ObjectLink window(ActiveCustomizationForm());
  if (!links || !manager || !window || window->BarManager() != manager.Get()) return;
  window->ShowCommandsPage();
  const bool isNew = !instance;
  if (isNew) instance = New<TdxBarSubMenuEditor>(&TdxBarSubMenuEditor::CreateNew, window.Get());
  instance->Edit(links.Get());
  if (isNew && instance && window) PlaceBeside(instance.Get(), window.Get());
  if (instance) instance->Show();
}
