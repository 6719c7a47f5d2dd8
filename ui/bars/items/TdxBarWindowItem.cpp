#include "TdxBarWindowItem.h"

#include "BarItemRegistry.h"
#include "Input.h"
#include "Published.h"
#include "TCustomdxBarControl.h"
#include "TdxBarItemLink.h"

std::span<const Published> TdxBarWindowItem::PublishedItems() {
  static constexpr Published items[] = {
      MEMBER(OnChange),  MEMBER(OnCurChange), MEMBER(OnEnter), MEMBER(OnExit),
      MEMBER(OnKeyDown), MEMBER(OnKeyPress),  MEMBER(OnKeyUp),
  };
  return items;
}

void TdxBarWindowItem::SetText(const std::string& value) {
  if (value == text_) return;
  text_ = value;
  const Alive alive(this);
  if (IdxBarFieldControl* field = ActiveField()) field->ItemTextChanged();
  if (!alive) return;
  RepaintLinks();
  Change();
  if (alive) RepaintLinks();
}

void TdxBarWindowItem::Change() {
  if (!IsLoading()) OnChange(this);
}

IdxBarFieldControl* TdxBarWindowItem::ActiveField() {
  return Supports<IdxBarFieldControl>(ActiveControl());
}

std::string TdxBarWindowItem::CurText() {
  IdxBarFieldControl* field = ActiveField();
  return field ? field->GetFieldText() : Text();
}
void TdxBarWindowItem::SetCurText(const std::string& value) {
  IdxBarFieldControl* field = ActiveField();
  field ? field->SetFieldText(value) : SetText(value);
}

TdxBarItemLink* TdxBarWindowItem::GetFocusedLink() {
  IdxBarFieldControl* field = ActiveField();
  return field && field->HasFieldFocus() ? GetActiveLink() : nullptr;
}

void TdxBarWindowItem::FocusControl(bool visibleOnly) {
  for (TdxBarItemLink* link : Links()) {
    TdxBarItemControl* control = link->Control();
    if (!Supports<IdxBarFieldControl>(control)) continue;
    if (visibleOnly && !IsWindowVisible(control->Parent()->WindowHandle())) continue;
    KeepKeyboard(control->Parent()->WindowHandle());  // though it has it already
    if (control->IsInMenu()) control->Parent()->SetSelectedControl(control);
    if (link->Control()) link->Control()->Click(false);
    return;
  }
}

// There is no room for a field in a bar at the side.
TdxBarItemControlClass TdxBarWindowItem::GetItemControlClass(bool vertical) {
  return vertical ? BarItemControlClassOf(TdxBarWindowItem::Class())
                  : Inherited::GetItemControlClass(vertical);
}
