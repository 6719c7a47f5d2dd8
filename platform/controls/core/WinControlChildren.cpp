#include "TWinControl.h"

#include <algorithm>

#include "At.h"
#include "Living.h"
#include "SideOrder.h"
#include "TCustomForm.h"

// The controls inside a control, and their order.

TControl* TWinControl::Controls(int index) const {
  const int graphics = static_cast<int>(Graphics().size());
  if (index >= graphics && index < ControlCount()) return Windows()[index - graphics];
  return At(Graphics(), index);
}

bool TWinControl::ContainsControl(TControl* control) const {
  while (control && control != this) control = control->Parent();
  return control != nullptr;
}

TControl* TWinControl::ChildHolding(TControl* control) const {
  while (control && control->Parent() != this) control = control->Parent();
  return control;
}

TControl* TWinControl::ControlAtPos(TPoint point, bool allowDisabled, bool allowWinControls) {
  std::vector<TControl*> found;
  for (int i = ControlCount() - 1; i >= 0; --i) {
    TControl* control = Controls(i);
    if (!allowWinControls && Is<TWinControl>(control)) continue;
    if (!control->Visible() || (!allowDisabled && !control->Enabled())) continue;
    if (PtInRect(control->BoundsRect(), point)) found.push_back(control);
  }
  for (TControl* control : LivingObjects(std::move(found))) {
    const TPoint inner{point.X - control->Left(), point.Y - control->Top()};
    if (control->Perform(CM_HITTEST, 0, PointToParam(inner)) != 0) return control;
  }
  return nullptr;
}

namespace {

// Most leave from one of the ends.
template <class T>
void Remove(std::vector<T*>& list, const T* item) {
  if (!list.empty() && list.front() == item) {
    list.erase(list.begin());
    return;
  }
  const auto at = std::find(list.rbegin(), list.rend(), item);
  if (at != list.rend()) list.erase(std::next(at).base());
}

}  // namespace

void TWinControl::InsertControl(TControl* control) {
  auto* window = Cast<TWinControl>(control);
  Children& children = children_.Make();
  if (window) {
    children.windows.push_back(window);
    children.tabList.push_back(window);
  } else {
    children.graphics.push_back(control);
  }
  control->parent_ = this;
  hasNewChild_ = true;
  control->UpdateAnchorRules();
  NotePlacing(control);
  // What was read without a size has it before the parent's font makes its fields higher.
  const auto waits = [](const TWinControl* child) { return WaitsForRoom(child->anchorRoom_); };
  if (window && std::ranges::any_of(window->Windows(), waits)) {
    AlignControl(control);
    window->Realign();  // it has no window yet that would
    if (control->parent_ != this) return;
  }
  control->TakeParentValues();
  if (window) {
    if (!window->IsIn(csReading))
      window->UpdateTabOrder(std::exchange(window->wantedTabOrder_, -1));
    window->Perform(CM_PARENTCTL3DCHANGED);
    window->UpdateControlState();
  } else {
    control->Invalidate();
  }
  // Others get their place when they show.
  if (control->Visible() || control->Align() == alClient) AlignControl(control);
}

void TWinControl::RemoveControl(TControl* control) {
  if (auto* window = Cast<TWinControl>(control)) {
    if (TCustomForm* form = GetParentForm(this))
      form->DefocusControl(window, window->IsIn(csDestroying));
    if (window->parent_ != this) return;
    // One that goes keeps its window to the end: who stores what is typed there reads it.
    if (window->IsDying())
      ShowWindow(window->handle_, SW_HIDE);
    else
      window->DestroyHandle();
    if (window->parent_ != this) return;  // a handler has moved it elsewhere
    window->showing_ = false;
    Remove(children_.Make().windows, window);
    Remove(children_.Make().tabList, window);
  } else {
    control->InvalidateIn(this, control->Visible(), false);
    Remove(children_.Make().graphics, control);
  }
  control->parent_ = nullptr;
  control->anchorRoom_ = {};
  Realign();
}

void TWinControl::MoveGraphic(TControl* control, bool topmost) {
  std::vector<TControl*>& graphics = children_.Make().graphics;
  if (std::erase(graphics, control) == 0) return;
  graphics.insert(topmost ? graphics.end() : graphics.begin(), control);
  control->Invalidate();
}

void TWinControl::SetZOrder(bool topmost) {
  if (!Parent()) {
    // Only who comes up gets the keyboard.
    SetWindowPos(handle_, topmost ? HWND_TOP : HWND_BOTTOM, 0, 0, 0, 0,
                 SWP_NOMOVE | SWP_NOSIZE | (topmost ? 0u : SWP_NOACTIVATE));
    return;
  }
  auto& siblings = Parent()->children_.Make().windows;
  std::erase(siblings, this);
  siblings.insert(topmost ? siblings.end() : siblings.begin(), this);
  StackWindow(handle_, topmost ? HWND_TOP : HWND_BOTTOM);
}

void TWinControl::Broadcast(TMessage& message) {
  for (TControl* child : Living(this)) {
    child->WindowProc()(message);
    if (message.Result != 0) return;
  }
}

void TWinControl::NotifyControls(std::uint32_t number) {
  TMessage message{number, 0, 0, 0};
  Broadcast(message);
}

void TWinControl::GetChildren(ChildWriter& write, TComponent* root) {
  for (int i = 0; i < ControlCount(); ++i)
    if (Controls(i)->Owner() == root) write.Child(Controls(i));
}
