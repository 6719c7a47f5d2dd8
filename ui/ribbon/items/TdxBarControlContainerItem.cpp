#include "TdxBarControlContainerItem.h"

#include <algorithm>

#include "BarDrawing.h"
#include "BarLookups.h"
#include "BarStrings.h"
#include "Brushes.h"
#include "DrawText.h"
#include "EventLoop.h"
#include "Fills.h"
#include "FinishTyping.h"
#include "Guards.h"
#include "Hatches.h"
#include "Input.h"
#include "Living.h"
#include "Published.h"
#include "TCustomForm.h"
#include "TCustomdxBarControl.h"
#include "TMenuItem.h"
#include "TPanel.h"
#include "TcxCustomPopupWindow.h"
#include "TcxWindowProcController.h"
#include "TdxBarItemLink.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxBarSubMenuControl.h"
#include "TdxBarWinControl.h"
#include "TdxStream.h"
#include "WindowRoutines.h"

std::span<const Published> TdxBarControlContainerItem::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Control)};
  return items;
}

namespace {

// A bar that goes takes it along, but not the control.
class TPlacePanel : public TPanel {
  CLASS(TPlacePanel, TPanel)
 public:
  void BeforeDestruction() override {
    Inherited::BeforeDestruction();
    for (TControl* control : Living(this)) control->SetParent(nullptr);
  }
  void Dispatch(TMessage& message) override {
    if (message.Msg == CM_TAKEPLACE) return item->TakePlace(message.WParam);
    if (message.Msg == CM_HOLDSONBAR) return void(message.Result = 1);
    if (message.Msg == CM_PRESSEDBESIDE) {
      message.Result = LeaveFor(HWND{message.WParam});
      return;
    }
    if (message.Msg == CM_FOCUSCHANGED) {
      auto* const focused = reinterpret_cast<TWinControl*>(message.LParam);
      // The groups of a minimized ribbon close.
      const bool isPopup = Is<TcxCustomPopupWindow>(focused);
      if (focused && !isPopup && !BarOfWindow(focused->WindowHandle())) former_ = focused;
    }
    const Alive alive(this);
    Inherited::Dispatch(message);
    if (message.Msg == CM_EXIT && alive) item->KeyboardHasLeft();
  }
  TdxBarControlContainerItem* item = nullptr;

 private:
  // As from a field of the bar's own.
  bool LeaveFor(HWND pressed) {
    if (BarOfWindow(pressed)) return false;
    const Alive alive(this);
    FinishTypingFor({});
    if (!alive) return true;
    TCustomForm* const form = GetParentForm(this);
    if (!form)
      ReturnFocus(WindowHandle());  // the toolbar floats
    else
      form->FocusControl(former_ && former_->CanFocus() ? former_.Get() : form);
    return true;
  }
  ObjectLink<TWinControl> former_;  // who had the keyboard before it came to the bars
};

}  // namespace

void TdxBarControlContainerItem::MakePanel() {
  auto* panel = New<TPlacePanel>(nullptr);
  panel->item = this;
  panel_ = panel;
  panel_->SetBevelOuter(bvNone);
  panel_->SetParentBackground(true);
}

void TdxBarControlContainerItem::Create(TComponent* owner) {
  MakePanel();
  Inherited::Create(owner);
}

void TdxBarControlContainerItem::Destroy() {
  SetControl(nullptr);
}

void TdxBarControlContainerItem::FreeParts() {
  if (panel_) ObjectLife::End(panel_.Get());
}

void TdxBarControlContainerItem::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation == opRemove && component == control_) SetControl(nullptr);
}

// On the bar it is no child of the form, which would store it otherwise.
void TdxBarControlContainerItem::GetChildren(ChildWriter& write, TComponent* root) {
  const bool isHere = control_ && control_->Parent() && control_->Parent() == panel_.Get();
  if (isHere && control_->Owner() == root) write.Child(control_);
}

void TdxBarControlContainerItem::SetName(const std::string& value) {
  Inherited::SetName(value);
  if (!control_ && !IsLoading()) UpdateLinks();  // it shows its name
}

void TdxBarControlContainerItem::SetEnabled(bool value) {
  if (value == StoredEnabled()) return;
  const Alive alive(this);
  Inherited::SetEnabled(value);
  if (alive && control_) control_->SetEnabled(value);
}

void TdxBarControlContainerItem::SetControl(TControl* value) {
  if (value == control_) return;
  if (value && BarManager())
    for (TdxBarItem* item : BarManager()->Items()) {
      const auto* other = Cast<TdxBarControlContainerItem>(item);
      if (other && other->control_ == value)
        throw EdxException(ResourceStringText(dxSBAR_CANTASSIGNCONTROL));
    }
  // That of another manager: they would take it from each other with every painting.
  if (value && value->Parent() != panel_.Get() && Is<TPlacePanel>(value->Parent()))
    throw EdxException(ResourceStringText(dxSBAR_CANTASSIGNCONTROL));
  const Alive alive(this);
  LetGo();
  if (!alive) return;
  control_ = value;
  if (value) {
    value->FreeNotification(this);
    controlSize_ = {value->Width(), value->Height()};
    hook_ = GetWindowProcController()->AddWindowProcForControl(
        value, TWndMethod::Of<&TdxBarControlContainerItem::ControlMessage>(this));
    TakeFromForm();
    if (alive && control_ && !StoredEnabled()) control_->SetEnabled(false);
    if (!alive) return;
  }
  if (!IsDying()) UpdateLinks();
}

// It waits unseen for its place: that may be on a tab or in a menu that nobody has opened yet.
void TdxBarControlContainerItem::TakeFromForm() {
  if (IsIn(csDesigning)) return;
  const ScopedValue placing(isPlacing_, true);
  PutPanelOn(nullptr);
  if (!control_ || !panel_) return;
  panel_->SetFont(control_->Font());
  control_->SetParent(panel_.Get());
}

void TdxBarControlContainerItem::LetGo() {
  if (!control_) return;
  if (GetWindowProcController()) GetWindowProcController()->RemoveWindowProc(hook_);
  TControl* former = std::exchange(control_, nullptr);
  place_ = nullptr;
  if (panel_ && former->Parent() == panel_.Get()) former->SetParent(nullptr);
  PutPanelOn(nullptr);
}

void TdxBarControlContainerItem::ControlMessage(TMessage& message) {
  CallPreviousWindowProc(hook_, message);
  if (message.Msg != WM_SIZE && message.Msg != WM_WINDOWPOSCHANGED) return;
  if (!isPlacing_ && control_) FollowSize();
}

// A control that has become larger needs more room on its bars. Where it is as the bar has
// stretched it, it has asked for nothing.
void TdxBarControlContainerItem::FollowSize() {
  TSize size{control_->Width(), control_->Height()};
  if (size.cx == placedSize_.cx) size.cx = controlSize_.cx;
  if (size.cy == placedSize_.cy) size.cy = controlSize_.cy;
  if (size == controlSize_) return;
  controlSize_ = size;
  if (!IsLoading()) UpdateLinks();
}

// --- Its place ---

// Without a bar it is hidden on the form, where the program can still fill a list in it.
void TdxBarControlContainerItem::HidePanel() {
  panel_->SetVisible(false);
  if (panel_) panel_->SetParentFont(false);  // with that of its last bar the control keeps its size
  TCustomForm* form = BarManager() && !IsDying() ? BarManager()->GetMainForm() : nullptr;
  if (panel_) panel_->SetParentWindow({});
  if (panel_) panel_->SetParent(form && !form->IsIn(csDestroying) ? form : nullptr);
}

// On a toolbar with a window of its own the panel stands alone, too: nothing above would show it.
void TdxBarControlContainerItem::PutPanelOn(TCustomdxBarControl* bar) {
  if (!panel_ && !IsDying()) MakePanel();
  if (!panel_) return;
  if (!bar) return HidePanel();
  if (bar->Parent() || Is<TdxBarSubMenuControl>(bar)) {
    panel_->SetParentWindow({});
    if (panel_) panel_->SetParent(bar);
  } else {
    panel_->SetParent(nullptr);
    if (panel_) panel_->SetParentWindow(bar->WindowHandle());
  }
  if (panel_) panel_->SetParentFont(true);
}

namespace {

// Among the controls of the form that stand on the same bar.
int TabOrderOf(TdxBarItemControl* place) {
  const auto& all = place->Parent()->ViewInfo()->ItemControls();
  const auto isHost = [](TdxBarItemControl* control) { return control->GetHostedControl(); };
  return static_cast<int>(std::count_if(all.begin(), std::ranges::find(all, place), isHost));
}

bool HasPlace(const TdxBarItemLink* link) {
  return link->Control() && !link->ItemRect().IsEmpty();
}
// Not on a ribbon's tab that is closed, or has closed over it.
bool HasOpenPlace(const TdxBarItemLink* link) {
  return HasPlace(link) && IsWindowVisible(link->BarControl()->WindowHandle());
}

}  // namespace

void TdxBarControlContainerItem::ShowIn(TdxBarItemControl* place) {
  if (!control_ || isPlacing_ || place->IsDying() || place->Parent()->IsDying()) return;
  // Its window is being made where it stood; it comes when the bar is painted.
  if (control_->ControlState().Has(csCreating)) return;
  const TRect rect = place->ItemLink()->ItemRect();
  if (rect.IsEmpty()) {
    // It may get another place in the same layout, and somebody may be typing in it.
    if (place_ == place) HideLater();
    return;
  }
  // Two places of one kind would take it from each other with every painting.
  const bool isTaken = place_ && place_ != place && HasOpenPlace(place_->ItemLink());
  if (isTaken && (place_->Parent()->IsPopupControl() || !place->Parent()->IsPopupControl())) return;
  const ScopedValue placing(isPlacing_, true);
  place_ = place;
  PutPanelOn(place->Parent());
  if (!control_) return;
  // Its place has gone meanwhile, and would take it along.
  if (place_ != place) return PutPanelOn(nullptr);
  if (!panel_) return;
  panel_->SetTabOrder(TabOrderOf(place));
  panel_->SetBoundsRect(rect);
  if (panel_) panel_->SetVisible(true);
  if (!panel_ || !control_) return;
  placedSize_ = {rect.Width(), rect.Height()};
  control_->SetParent(panel_.Get());
  if (!control_) return;
  control_->SetBounds(0, 0, rect.Width(), rect.Height());
  if (control_) control_->SetVisible(true);
  // With the toolbar's font a field may have another height.
  if (control_) FollowSize();
}

void TdxBarControlContainerItem::TakePlace(bool opensTabs) {
  const Alive alive(this);
  if (BarManager()) BarManager()->UpdateChangedBars();  // a form that is coming waits with it
  if (!alive) return;
  for (const TdxBarItemLink* link : Living(Links())) {
    if (opensTabs && std::ranges::none_of(Links(), HasOpenPlace)) ::TakePlace(link->BarControl());
    if (!alive) return;
  }
  auto link = std::ranges::find_if(Links(), HasOpenPlace);
  if (link == Links().end()) link = std::ranges::find_if(Links(), HasPlace);  // the form is coming
  if (link != Links().end()) return ShowIn((*link)->Control());
  if (!opensTabs) return;
  for (TdxBarItemLink* hidden : Living(Links())) {
    if (!hidden->Control()) continue;
    const TdxBarItemLink* shown = hidden->ShowBehindMark();
    if (!alive) return;
    if (shown && HasPlace(shown)) return ShowIn(shown->Control());
  }
}

void TdxBarControlContainerItem::KeyboardHasLeft() {
  TCustomdxBarControl* bar = place_ ? place_->Parent() : nullptr;
  if (bar && bar->IsLeftForForm(GetFocus())) bar->CloseAll();
}

void TdxBarControlContainerItem::HideLater() {
  EventLoop::Instance().PostOnce(
      EventLoop::Callback::Of<&TdxBarControlContainerItem::HideWithoutRoom>(this));
}

void TdxBarControlContainerItem::HideWithoutRoom() {
  if (!panel_ || !place_ || !place_->ItemLink()->ItemRect().IsEmpty()) return;
  const TCustomForm* form = GetParentForm(panel_.Get());
  // Who types in a field of the toolbar's own keeps the room for that, or each would take it again.
  const auto isTakenBy = [](const TdxBarItemControl* control) {
    const auto* field = Cast<TdxBarWinControl>(control);
    return field && field->IsTypedIn();
  };
  const bool isTypedIn =
      form && panel_->ContainsControl(form->ActiveControl()) &&
      std::ranges::none_of(place_->Parent()->ViewInfo()->ItemControls(), isTakenBy);
  // A command from behind the mark has taken its room, but this is in use.
  if (isTypedIn && place_->ItemLink()->VisibleIndex() < 0)
    return place_->ItemLink()->RegisterUse(false);
  panel_->SetVisible(false);
}

void TdxBarControlContainerItem::HideHostedWindow(TdxBarItemControl* place) {
  if (place_ && place_ != place) return;  // it is nil already when that control goes
  place_ = nullptr;
  PutPanelOn(nullptr);
  if (IsDying()) return;
  // A toolbar has it again when the menu closes.
  for (const TdxBarItemLink* link : Links())
    if (link->Control() && link->Control() != place && !link->ItemRect().IsEmpty())
      return ShowIn(link->Control());
}

// --- On a bar ---

namespace {

void FillPlaceholder(HDC dc, const TRect& rect) {
  const HBRUSH hatch = CreateHatchBrush(HS_BDIAGONAL, ColorToRGB(clBtnShadow));
  SetBkMode(dc, TRANSPARENT);
  FillRect(dc, rect, hatch);
  DeleteObject(hatch);
  FrameRectInColor(dc, rect, clBtnShadow);
}

}  // namespace

void TdxBarControlContainerControl::Destroy() {
  Item()->HideHostedWindow(this);
}

// Handlers hear of its new size and of the keyboard that it loses: not amid a layout or a painting.
void TdxBarControlContainerControl::PlaceLater() {
  EventLoop::Instance().PostOnce(
      EventLoop::Callback::Of<&TdxBarControlContainerControl::PlaceControl>(this));
}

void TdxBarControlContainerControl::PlaceControl() {
  if (HasControl()) Container()->ShowIn(this);
}

bool TdxBarControlContainerControl::HasControl() {
  return Container()->Control() && !BarManager()->IsDesigning();
}
bool TdxBarControlContainerControl::CanSelect() {
  return BarManager()->IsDesigning();
}

void TdxBarControlContainerControl::SetShownInView(bool) {
  if (HasControl()) PlaceLater();
}

std::string TdxBarControlContainerControl::PlaceholderText() {
  const TControl* control = Container()->Control();
  return ResourceStringText(dxSBAR_PLACEFORCONTROL) +
         (control ? control->Name() : Container()->Name());
}

int TdxBarControlContainerControl::GetWidth() {
  if (HasControl()) return Container()->ControlSize().cx;
  const int text = TextWidth(PlaceholderText());
  if (Parent()->GetKind() != bkSubMenu) return text + 2 * GetTextOffset();
  return text + 2 * Parent()->Metrics().textSize + GetPainter()->GetContainerItemIndent() + 6;
}

int TdxBarControlContainerControl::GetHeight() {
  return HasControl() ? Container()->ControlSize().cy : EffectiveTextSize();
}

void TdxBarControlContainerControl::DrawInterior(const TRect& rect, TdxBarPaintType) {
  GetPainter()->FillBarBackground(DrawParams(), rect);
  // Its window may be newer than the layout.
  if (HasControl()) return PlaceLater();
  FillPlaceholder(DrawParams().Dc(), rect);
  GetPainter()->DrawItemText(
      DrawParams(),
      {.text = PlaceholderText(), .rect = rect, .format = DT_SINGLELINE, .enabled = true});
}
