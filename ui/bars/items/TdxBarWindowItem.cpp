#include "TdxBarWindowItem.h"

#include "BarItemRegistry.h"
#include "FinishTyping.h"
#include "Input.h"
#include "Living.h"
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
  NoteSet();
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
  NoteSet();
  IdxBarFieldControl* field = ActiveField();
  field ? field->SetFieldText(value) : SetText(value);
}

TdxBarItemLink* TdxBarWindowItem::GetFocusedLink() {
  IdxBarFieldControl* field = ActiveField();
  return field && field->HasFieldFocus() ? GetActiveLink() : nullptr;
}

TdxBarItemLink* TdxBarWindowItem::FindField(bool visibleOnly) {
  for (TdxBarItemLink* link : Links())
    if (Supports<IdxBarFieldControl>(link->Control()) &&
        (!visibleOnly || IsWindowVisible(link->BarControl()->WindowHandle())))
      return link;
  return nullptr;
}

TdxBarItemLink* TdxBarWindowItem::OpenTabWithField() {
  const Alive alive(this);
  for (TdxBarItemLink* link : Living(Links())) {
    TakePlace(link->BarControl());
    if (!alive) return nullptr;
    if (TdxBarItemLink* seen = FindField(true)) return seen;
  }
  return FindField(false);  // its form may be on its way
}

void TdxBarWindowItem::FocusControl(bool visibleOnly) {
  if (!Enabled()) return;
  TdxBarItemLink* link = GetFocusedLink();
  if (!link) link = FindField(true);
  if (!link && !visibleOnly) link = OpenTabWithField();
  if (link) link = link->ShowBehindMark();
  TdxBarItemControl* control = link ? link->Control() : nullptr;
  if (!control) return;
  KeepKeyboard(control->Parent()->WindowHandle());  // though it has it already
  const ObjectLink field(control);
  if (control->IsInMenu()) control->Parent()->SetSelectedControl(control);
  if (field) control->Click(false);
}

// There is no room for a field in a bar at the side.
TdxBarItemControlClass TdxBarWindowItem::GetItemControlClass(bool vertical) {
  return vertical ? BarItemControlClassOf(TdxBarWindowItem::Class())
                  : Inherited::GetItemControlClass(vertical);
}
