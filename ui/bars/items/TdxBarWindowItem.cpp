#include "TdxBarWindowItem.h"

#include <algorithm>

#include "BarItemRegistry.h"
#include "BarLookups.h"
#include "FinishTyping.h"
#include "Input.h"
#include "Living.h"
#include "Published.h"
#include "TCustomdxBarControl.h"
#include "TdxBarItemLink.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarSubMenuControl.h"

std::span<const Published> TdxBarWindowItem::PublishedItems() {
  static constexpr Published items[] = {
      MEMBER(OnChange),  MEMBER(OnCurChange), MEMBER(OnEnter), MEMBER(OnExit),
      MEMBER(OnKeyDown), MEMBER(OnKeyPress),  MEMBER(OnKeyUp),
  };
  return items;
}

void TdxBarWindowItem::SetText(const std::string& value) {
  NoteSet();
  wasReplaced_ = true;
  if (value == text_) return;
  text_ = value;
  const Alive alive(this);
  if (IdxBarFieldControl* field = ActiveField()) field->ItemTextChanged();
  if (!alive) return;
  RepaintLinks();
  Change();
  if (alive) RepaintLinks();
}

void TdxBarWindowItem::RewriteText(const std::string& value, const std::string& typed) {
  const bool isTyped = CurText() != Text();
  RenameText(value);
  const Alive alive(this);
  if (IdxBarFieldControl* field = ActiveField()) {
    if (isTyped && typed != CurText())
      field->SetFieldText(typed);
    else
      field->ItemTextChanged();
  }
  if (alive) WidthChanged();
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
  if (field && field->HasFieldFocus()) {
    wasReplaced_ = false;
    return field->SetFieldText(value);
  }
  const std::string former = Text();
  const Alive alive(this);
  SetText(value);
  // Who follows what stands there hears of it wherever the keyboard is.
  if (alive && !IsLoading() && Text() != former) CurChange();
}

TdxBarItemLink* TdxBarWindowItem::GetFocusedLink() {
  IdxBarFieldControl* field = ActiveField();
  return field && field->HasFieldFocus() ? GetActiveLink() : nullptr;
}

namespace {

// With its form, whose OnShow may lead here, or, where it floats, as that becomes active.
bool IsComing(const TCustomdxBarControl* bar) {
  return bar->Showing() || !bar->IsDocked() || !IsWindowVisible(bar->BarManager()->MainWindow());
}

}  // namespace

TdxBarItemLink* TdxBarWindowItem::FindField(bool visibleOnly) {
  for (TdxBarItemLink* link : Links()) {
    const TCustomdxBarControl* bar = link->BarControl();  // none while it is made anew
    if (!bar || !Supports<IdxBarFieldControl>(link->Control())) continue;
    if (IsWindowVisible(bar->WindowHandle()) || (!visibleOnly && IsComing(bar))) return link;
  }
  return nullptr;
}

TdxBarItemLink* TdxBarWindowItem::OpenTabWithField() {
  const Alive alive(this);
  for (TdxBarItemLink* link : Living(Links())) {
    TakePlace(link->BarControl());
    if (!alive) return nullptr;
    if (TdxBarItemLink* seen = FindField(true)) return seen;
  }
  return FindField(false);
}

namespace {

// Beside a button at the side of the window. Esc leaves it with the field.
class TFieldMenu : public TdxBarInternalSubMenuControl {
  CLASS(TFieldMenu, TdxBarInternalSubMenuControl)
 public:
  TdxBarOptions GetOptions() override {
    return Inherited::GetOptions() - TdxBarOptions{boSelectsOnEscape};
  }
};

// What its handlers show comes first: it would close the menu.
void LeaveToolbarField() {
  auto* const bar = Cast<TCustomdxBarControl>(FindControlOfWindow(GetFocus()));
  if (bar && !bar->IsPopupControl()) bar->LeaveField();
}

bool IsOnBar(const TdxBarItemLink* link) {
  return link->Control() && IsWindowVisible(link->BarControl()->WindowHandle());
}

// One without room is where the bar ends.
TRect ButtonPlace(TdxBarItemLink* button) {
  if (!button->ItemRect().IsEmpty()) return ItemControlScreenRect(button->Control());
  TRect end = GetWindowRect(button->BarControl()->WindowHandle());
  end.Top = end.Bottom - button->BarControl()->Metrics().textSize;
  return end;
}

TdxBarItemLink* OpenBesideButton(TdxBarWindowItem* item) {
  const auto found = std::ranges::find_if(item->Links(), IsOnBar);
  if (found == item->Links().end()) return nullptr;
  const ObjectLink button(*found);
  CloseActiveBarControl();  // another field that leads on would stay open
  LeaveToolbarField();
  if (!button || !IsOnBar(button.Get())) return nullptr;
  if (TdxBarItemLink* const open = item->GetFocusedLink()) return open;  // its handler led here
  const TRect place = ButtonPlace(button.Get());
  auto* menu = New<TFieldMenu>(static_cast<TComponent*>(item->BarManager()));
  const ObjectLink link(menu->ItemLinks()->AddItem(item));
  menu->SetBounds(place.Right, place.Top, menu->Width(), menu->Height());
  menu->SetOwnerExtent({place.Width(), 0});
  menu->Show();
  return link.Get();
}

}  // namespace

void TdxBarWindowItem::FocusControl(bool visibleOnly) {
  if (!Enabled()) return;
  TdxBarItemLink* link = GetFocusedLink();
  if (!link) link = FindField(true);
  if (!link && !visibleOnly) link = OpenTabWithField();
  if (!link && !visibleOnly) link = OpenBesideButton(this);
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
