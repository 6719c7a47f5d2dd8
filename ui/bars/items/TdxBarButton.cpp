#include "TdxBarButton.h"

#include "BarStrings.h"
#include "Published.h"
#include "Store.h"
#include "TdxBarButtonLikeControl.h"
#include "TdxBarItemActionLink.h"
#include "TdxBarItemControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPopupMenu.h"
#include "TdxStream.h"

std::span<const Published> TdxBarButton::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AllowAllUp).Default(false),
      PROPERTY(ButtonStyle).Default(bsDefault),
      PROPERTY(CloseSubMenuOnClick).Default(true),
      PROPERTY(DropDownEnabled).Default(true),
      PROPERTY(DropDownMenu),
      PROPERTY(GroupIndex).Default(0),
      PROPERTY(Down).Default(false).Stored<&TdxBarButton::IsOwn<&TActionLink::IsCheckedLinked>>(),
      PROPERTY(Glyph),
      PROPERTY(ImageIndex)
          .Default(-1)
          .Stored<&TdxBarButton::IsOwn<&TActionLink::IsImageIndexLinked>>(),
      PROPERTY(LargeGlyph),
      PROPERTY(LargeImageIndex).Default(-1),
      PROPERTY(Lowered).Default(false),
      PROPERTY(PaintStyle).Default(psStandard),
      PROPERTY(ShortCut).Default(0).Stored<&TdxBarButton::IsOwn<&TActionLink::IsShortCutLinked>>(),
      PROPERTY(UnclickAfterDoing).Default(true),
      MEMBER(OnClick).Stored<&TdxBarButton::IsOwn<&TActionLink::IsOnExecuteLinked>>(),
  };
  return items;
}

void TdxBarButton::SetButtonStyle(TdxBarButtonStyle value) {
  if (!Store(buttonStyle_, value)) return;
  SetDown(false);
  if (const auto* action = Cast<TCustomAction>(Action())) SetDown(action->Checked());
  if (!IsLoading()) UpdateLinks();
  NotifyListsChanged(false);
}

TdxBarButton* TdxBarButton::DownInGroup() const {
  if (groupIndex_ == 0 || !BarManager()) return nullptr;
  for (TdxBarItem* item : BarManager()->Items())
    if (auto* button = Cast<TdxBarButton>(item);
        button && button != this && button->down_ && button->groupIndex_ == groupIndex_)
      return button;
  return nullptr;
}

void TdxBarButton::SetDown(bool value) {
  if (value == down_ || (value && !IsChecked())) return;
  TdxBarButton* other = IsLoading() ? nullptr : DownInGroup();
  if (!value && IsChecked() && groupIndex_ != 0 && !allowAllUp_ && !other && !IsLoading()) return;
  down_ = value;
  if (!IsLoading()) UpdateLinkControls();
  if (!value || !other) return;
  const ObjectLink released(other);
  if (auto* action = Cast<TCustomAction>(other->Action())) action->SetChecked(false);
  if (released) other->SetDown(false);
}

void TdxBarButton::SetGroupIndex(int value) {
  groupIndex_ = IsChecked() ? value : 0;
  SetDown(false);
}
void TdxBarButton::SetAllowAllUp(bool value) {
  allowAllUp_ = value;
  if (groupIndex_ == 0 || !BarManager()) return;
  for (TdxBarItem* item : BarManager()->Items())
    if (auto* button = Cast<TdxBarButton>(item); button && button->groupIndex_ == groupIndex_)
      button->allowAllUp_ = value;
}
void TdxBarButton::SetDropDownEnabled(bool value) {
  if (Store(dropDownEnabled_, value)) UpdateLinkControls();
}
void TdxBarButton::SetLowered(bool value) {
  if (Store(lowered_, value)) UpdateLinks();
}

TdxBarPopupMenu* TdxBarButton::DropDownMenu() const {
  return static_cast<TdxBarPopupMenu*>(dropDownMenu_.Get());
}
void TdxBarButton::SetDropDownMenu(TdxBarPopupMenu* value) {
  if (value && value->ItemLinks()->ContainsItem(this))
    throw EdxException(ResourceStringText(dxSBAR_RECURSIVEMENUS));
  dropDownMenu_ = value;
}

bool TdxBarButton::IsLinkEnabled(TdxBarItemLink* link) {
  if (!Inherited::IsLinkEnabled(link)) return false;
  return link->Owner()->IsMenuLinks() || link->Control()->GetViewStructure().Has(vpText);
}

TdxBarItemLinks* TdxBarButton::GetItemLinks() {
  return DropDownMenu() ? DropDownMenu()->ItemLinks() : nullptr;
}

void TdxBarButton::DropDown(bool byKey) {
  OpenMenuOf(this, byKey);
}
void TdxBarButton::DoDropDown(TdxBarItemControl* control, TPoint point, bool byKey) {
  if (DropDownMenu()) DropDownMenu()->PopupFor(control, point);
}

void TdxBarButton::Click() {
  const Alive alive(this);
  if (Enabled() && IsChecked()) SetDown(!Down());
  if (alive) Inherited::Click();
}

TdxBarDesignActions TdxBarButton::GetAllowedActions() {
  TdxBarDesignActions actions = Inherited::GetAllowedActions();
  if (BarManager() && BarManager()->IsDesigning()) actions.Include(daButtonGroup);
  return actions;
}

std::string TdxBarButton::GetNewItemCaption() {
  return ResourceStringText(dxSBAR_NEWBUTTONCAPTION);
}
