#include "TdxRibbonTab.h"

#include "ComponentNames.h"
#include "Format.h"
#include "InOneUpdate.h"
#include "Living.h"
#include "Published.h"
#include "RibbonServices.h"
#include "Store.h"
#include "TReader.h"
#include "TWriter.h"
#include "TdxBar.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarNavigationController.h"
#include "TdxCustomRibbon.h"
#include "TdxFader.h"
#include "TdxRibbonController.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonGroupsDockControlSite.h"
#include "TdxRibbonGroupsDockControlViewInfo.h"
#include "TdxRibbonTabsViewInfo.h"
#include "TdxRibbonViewInfo.h"

std::span<const Published> TdxRibbonTab::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Active).Default(false),
      PROPERTY(Caption),
      PROPERTY(Context).NotStored(),
      PROPERTY(Groups),
      PROPERTY(KeyTip),
      PROPERTY(Visible).Default(true),
  };
  return items;
}

void TdxRibbonTab::Create(TComponent* owner) {
  groups_ = New<TdxRibbonTabGroups>(this);
  dockControl_ = New<TdxRibbonGroupsDockControl>(&TdxRibbonGroupsDockControl::CreateForTab, this);
  Inherited::Create(owner);
}

// The ribbon goes to another tab while this one is still whole.
void TdxRibbonTab::BeforeDestruction() {
  Inherited::BeforeDestruction();
  if (fading_) GlobalFader()->RemoveObject(this);
  MoveToCollection(nullptr);
}

void TdxRibbonTab::Destroy() {
  Free(helper_);
  Free(groups_);
  Free(dockControl_);
}

void TdxRibbonTab::Assign(TPersistent* source) {
  auto* tab = Cast<TdxRibbonTab>(source);
  if (!tab) return Inherited::Assign(source);
  const auto take = [&] {
    SetCaption(tab->Caption());
    SetGroups(tab->Groups());
    SetKeyTip(tab->KeyTip());
    SetVisible(tab->Visible());
    SetActive(tab->Active());
  };
  ribbon_ ? InOneUpdate(ribbon_, take) : take();
}

// Toolbars of a tab without a ribbon stand alone.
void TdxRibbonTab::SetRibbon(TdxCustomRibbon* value) {
  const bool wasDying = IsDying();
  if (!value)
    for (TdxRibbonTabGroup* group : Living(groups_)) group->LeaveDock();
  if (IsDying() != wasDying) return;  // by a handler
  ribbon_ = value;
  dockControl_->SetBarManager(value ? value->BarManager() : nullptr);
  dockControl_->SetParent(value ? value->GroupsSite() : nullptr);
  if (value) DockToolBars();
}

TcxComponentCollection* TdxRibbonTab::CollectionOfParent(TComponent* parent) {
  return As<TdxCustomRibbon>(parent)->Tabs();
}

std::string TdxRibbonTab::DisplayText() {
  return Format("%s - '%s'", Name(), caption_);
}

// A caption that nobody has changed is the name.
void TdxRibbonTab::SetName(const std::string& value) {
  const bool follows = !IsIn(csLoading) && caption_ == Name();
  Inherited::SetName(value);
  if (follows) SetCaption(value);
}

void TdxRibbonTab::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation != opRemove || IsDying() || (ribbon_ && ribbon_->IsDestroying())) return;
  for (TdxRibbonTabGroup* group : Living(groups_))
    if (group->ToolBar() == component) group->SetToolBar(nullptr);
}

// --- Settings ---

bool TdxRibbonTab::Active() const {
  return ribbon_ && ribbon_->ActiveTab() == this;
}
void TdxRibbonTab::SetActive(bool value) {
  if (value && ribbon_) ribbon_->SetActiveTab(this);
}

void TdxRibbonTab::Open() {
  const Alive alive(this);
  SetActive(true);
  if (alive && Active() && !ribbon_->AreTabGroupsShown()) ribbon_->ShowTabGroupsPopup();
}

void TdxRibbonTab::SetCaption(const std::string& value) {
  if (Store(caption_, value) && ribbon_) ribbon_->Changed();
}

void TdxRibbonTab::SetGroups(TdxRibbonTabGroups* value) {
  groups_->Assign(value);
}

void TdxRibbonTab::SetContext(TdxRibbonContext* value) {
  if (Store(context_, value)) ComeOrGo(!IsShown());
}

void TdxRibbonTab::SetVisible(bool value) {
  if (Store(visible_, value)) ComeOrGo(!value);
}

// A handler may take it away from the ribbon.
void TdxRibbonTab::ComeOrGo(bool hasGone) {
  const MessageScope memory;
  if (hasGone && Active()) ribbon_->LeaveActiveTab(PositionInCollection());
  if (ribbon_) ribbon_->TabShown();
  if (ribbon_) ribbon_->Changed();
}

int TdxRibbonTab::VisibleIndex() const {
  if (!visible_ || !ribbon_) return -1;
  int index = 0;
  for (int i = 0; ribbon_->Tabs()->Item(i) != this; ++i)
    index += ribbon_->Tabs()->Item(i)->Visible();
  return index;
}

bool TdxRibbonTab::IsHot() const {
  return ribbon_ && ribbon_->Controller().HotTab() == this;
}

TObject* TdxRibbonTab::GetDesignParent() {
  return ribbon_;
}
IdxBarSelectableItem* TdxRibbonTab::GetNextSelectable() {
  const int place = PositionInCollection();
  const int next = place + 1 < ribbon_->TabCount() ? place + 1 : place - 1;
  return next >= 0 ? ribbon_->Tabs()->Item(next) : nullptr;
}

bool TdxRibbonTab::IsSelectedByKey() {
  return helper_ && GetBarNavigationController()->SelectedObject() == helper_;
}

// --- Groups ---

void TdxRibbonTab::Activate() {
  SetVisible(true);
  if (context_) context_->SetVisible(true);
  DockToolBars();
}

void TdxRibbonTab::Deactivate() {
  if (!IsDying()) dockControl_->SetVisible(false);
}

void TdxRibbonTab::DockToolBars() {
  for (TdxRibbonTabGroup* group : Living(groups_))
    if (TdxBar* bar = group->ToolBar()) group->DockToolbar(bar);
}

void TdxRibbonTab::UpdateDockControlLayout() {
  if (!ribbon_ || !ribbon_->HandleAllocated() || ribbon_->IsDestroying()) return;
  const bool isShown = visible_ && Active() && ribbon_->AreTabGroupsShown();
  if (isShown) dockControl_->LayOut(GetDockControlBounds());
  if (!IsDying()) dockControl_->SetVisible(isShown);
}

void TdxRibbonTab::RealignDockControl() {
  dockControl_->ViewInfo().Reset();
  if (!ribbon_ || ribbon_->IsLocked() || !Active()) return;
  UpdateDockControlLayout();
  if (!IsDying()) dockControl_->ReportCollapsedGroupsLater();
}

TRect TdxRibbonTab::GetDockControlBounds() {
  return ribbon_->ViewInfo().GetGroupsDockControlBounds();
}

// --- Stored forms ---

void TdxRibbonTab::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineProperty(
      "Index", [this](TReader& reader) { loadedIndex_ = static_cast<int>(reader.ReadInteger()); },
      [this](TWriter& writer) { writer.WriteInteger(PositionInCollection()); }, true);
  filer->DefineProperty(
      "ContextIndex",
      [this](TReader& reader) { loadedContextIndex_ = static_cast<int>(reader.ReadInteger()); },
      [this](TWriter& writer) { writer.WriteInteger(context_->Index()); },
      static_cast<bool>(context_));
}

void TdxRibbonTab::Loaded() {
  Inherited::Loaded();
  ResolveLoadedToolBars();
}

void TdxRibbonTab::ResolveLoadedToolBars() {
  for (TdxRibbonTabGroup* group : Living(groups_)) group->ResolveLoadedToolBar();
}

void TdxRibbonTab::ResolveLoadedContext() {
  const int index = std::exchange(loadedContextIndex_, -1);
  if (index >= 0) SetContext(ribbon_->Contexts()->Item(index));
}

// --- Fading ---

bool TdxRibbonTab::CanFade() {
  return ribbon_ && ribbon_->IsFadingActive() && ribbon_->ViewInfo().Tabs().Find(this);
}

void TdxRibbonTab::FadingInvalidate() {
  TdxRibbonTabViewInfo* info = ribbon_ ? ribbon_->ViewInfo().Tabs().Find(this) : nullptr;
  if (!info) return;
  ribbon_->InvalidateControlRect(info->Bounds());
  if (Active()) ribbon_->GroupsSite()->Invalidate();
}

void TdxRibbonTab::GetFadingImages(FadingImages& images) {
  TdxRibbonTabsViewInfo& tabs = ribbon_->ViewInfo().Tabs();
  const TdxRibbonTabViewInfo* info = tabs.Find(this);
  if (!info || info->Bounds().IsEmpty()) return;
  const TSize size{info->Bounds().Width(), info->Bounds().Height()};
  const bool isActive = Active() && ribbon_->AreTabGroupsShown();
  const auto draw = [&](SkinTabState state) {
    auto image = MakeOwned<TcxBitmap32>(size.cx, size.cy);
    image->Clear();
    tabs.DrawTabBackground(image->CxCanvas(), this, {0, 0, size.cx, size.cy}, state);
    if (Context()) image->MakeOpaque();
    return image;
  };
  const bool staysActive = isActive && ribbon_->IsTabGroupsPopupShown();
  images.normal = draw(isActive ? tsActive : tsNormal);
  images.hot = draw(staysActive ? tsActive : isActive ? tsActiveHot : tsHot);
}

// --- Keyboard navigation ---

TdxBarAccessibilityHelper* TdxRibbonTab::AccessibilityHelper() {
  if (!helper_) helper_ = AccessibilityHelperClass().New(static_cast<TObject*>(this));
  return helper_;
}

// --- All tabs ---

void TdxRibbonTabCollection::Create(TdxCustomRibbon* ribbon) {
  ribbon_ = ribbon;
  CreateForParent(ribbon, TdxRibbonTab::Class());
}

void TdxRibbonTabCollection::FreeParts() {
  Free(helper_);
}

void TdxRibbonTabCollection::NotifyItem(TcxComponentCollectionItem* item,
                                        TcxComponentCollectionNotification action) {
  auto* tab = static_cast<TdxRibbonTab*>(item);
  switch (action) {
    case TcxComponentCollectionNotification::Added:
      return ribbon_->TabAdded(tab);
    case TcxComponentCollectionNotification::Removing:
      removedIndex_ = tab->PositionInCollection();
      return;
    case TcxComponentCollectionNotification::Removed: {
      const bool wasDying = tab->IsDying();
      ribbon_->TabRemoved(tab, removedIndex_);
      if (tab->IsDying() == wasDying) tab->SetRibbon(nullptr);
      return;
    }
    default:
      return;
  }
}

void TdxRibbonTabCollection::AssignItemName(TcxComponentCollectionItem* item) {
  item->SetName(GenerateUniqueComponentName(ribbon_->Owner(), ribbon_, item, "TdxRibbon", {}));
}

void TdxRibbonTabCollection::FireChange(TcxComponentCollectionItem* item,
                                        TcxComponentCollectionNotification action) {
  const Alive alive(this);
  Inherited::FireChange(item, action);
  if (alive) ribbon_->Changed();
}

TdxBarAccessibilityHelper* TdxRibbonTabCollection::AccessibilityHelper() {
  if (!helper_) helper_ = AccessibilityHelperClass().New(static_cast<TObject*>(this));
  return helper_;
}
