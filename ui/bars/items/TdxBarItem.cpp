#include "TdxBarItem.h"

#include "AccelChars.h"
#include "BarItemRegistry.h"
#include "BarLookups.h"
#include "BarStrings.h"
#include "CopyPublished.h"
#include "CopySteps.h"
#include "Guards.h"
#include "InOneUpdate.h"
#include "Living.h"
#include "Published.h"
#include "Store.h"
#include "StoredItemNames.h"
#include "Surely.h"
#include "TApplication.h"
#include "TBitmap.h"
#include "TReader.h"
#include "TcxStyle.h"
#include "TdxBarButton.h"
#include "TdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarItemActionLink.h"
#include "TdxBarItemLink.h"
#include "TdxBarItemLinks.h"
#include "TdxBarItemStylesData.h"
#include "TdxBarManager.h"
#include "TdxBarManagerCategories.h"
#include "TdxBarScreenTip.h"
#include "TdxCachedImageOptions.h"

bool TdxBarItem::IsFromAction(bool (TActionLink::*isLinked)()) {
  return actionLink_ && (actionLink_->*isLinked)();
}

void TdxBarItem::SetClickedLink(TdxBarItemLink* value) {
  clickedLink_ = value;
}
TdxBarItemLink* TdxBarItem::ClickedLink() const {
  return clickedLink_.Get();
}

std::span<const Published> TdxBarItem::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Action),
      PROPERTY(Align).Default(TdxBarItemAlign::iaLeft),
      PROPERTY(Caption).Stored<&TdxBarItem::IsOwn<&TActionLink::IsCaptionLinked>>(),
      PROPERTY(Category).NoDefault(),
      PROPERTY(Description),
      PROPERTY(Enabled).Default(true).Stored<&TdxBarItem::IsOwn<&TActionLink::IsEnabledLinked>>(),
      PROPERTY(HelpContext).Stored<&TdxBarItem::IsOwn<&TActionLink::IsHelpContextLinked>>(),
      PROPERTY(Hint).Stored<&TdxBarItem::IsOwn<&TActionLink::IsHintLinked>>(),
      PROPERTY(KeyTip),
      PROPERTY(MergeKind).Default(mkAdd),
      PROPERTY(MergeOrder).Default(0),
      PROPERTY(ScreenTip),
      PROPERTY(Style),
      PROPERTY(Visible).NoDefault().Stored<&TdxBarItem::IsOwn<&TActionLink::IsVisibleLinked>>(),
      MEMBER(OnDestroy),
  };
  return items;
}

void TdxBarItem::Create(TComponent* owner) {
  Inherited::Create(owner);
  TdxBarManager* manager = BarManagerOf(owner);
  if (!manager && !BarManagers().empty()) manager = BarManagers().front();
  PutBarManager(manager);
  if (manager) manager->RegisterItem(this);
  styles_ = New<TdxBarItemStylesData>(GetStylesCount());
  styles_->OnChange = TdxBarItemStylesData::ChangeEvent::Of<&TdxBarItem::StylesChanged>(this);
  glyph_ = New<TBitmap>();
  glyph_->OnChange = TNotifyEvent::Of<&TdxBarItem::GlyphOfOwnChanged>(this);
  largeGlyph_ = New<TBitmap>();
  largeGlyph_->OnChange = TNotifyEvent::Of<&TdxBarItem::LargeGlyphOfOwnChanged>(this);
}

void TdxBarItem::BeforeDestruction() {
  Surely([this] { OnDestroy(this); });
  RemoveAllLinks();
  Inherited::BeforeDestruction();
}

void TdxBarItem::Destroy() {
  if (BarManager()) BarManager()->UnregisterItem(this);
  PutShortCut(0);
  Free(styles_);
  Free(actionLink_);
  Free(largeGlyph_);
  Free(glyph_);
}

void TdxBarItem::Assign(TPersistent* source) {
  const MessageScope memory;
  auto* item = CopyPublished(this, source);
  if (!item) return Inherited::Assign(source);
  const CopySteps copy(this, item);
  copy(&TdxBarItem::StoredEnabled, &TdxBarItem::SetEnabled);
  copy(&TdxBarItem::Visible, &TdxBarItem::SetVisible);
  copy(&TdxBarItem::Glyph, &TdxBarItem::SetGlyph);
  copy(&TdxBarItem::ImageIndex, &TdxBarItem::SetImageIndex);
  copy(&TdxBarItem::LargeGlyph, &TdxBarItem::SetLargeGlyph);
  copy(&TdxBarItem::LargeImageIndex, &TdxBarItem::SetLargeImageIndex);
  copy(&TdxBarItem::ShortCut, &TdxBarItem::SetShortCut);
  UserData = item->UserData;
  OnClick = item->OnClick;
}

void TdxBarItem::AssignTo(TPersistent* target) {
  auto* action = Cast<TCustomAction>(target);
  if (!action) return Inherited::AssignTo(target);
  action->SetCaption(Caption());
  if (const auto* button = Cast<TdxBarButton>(this)) action->SetChecked(button->Down());
  action->SetEnabled(Enabled());
  action->SetHelpContext(HelpContext());
  action->SetHint(Hint());
  action->SetImageIndex(GetDisplayImageIndex());
  action->SetShortCut(ShortCut());
  if (Visible() != ivInCustomizing) action->SetVisible(Visible() == ivAlways);
  action->OnExecute = OnClick;
}

// --- Stored forms ---

void TdxBarItem::ReadState(TReader* reader) {
  Inherited::ReadState(reader);
  BarManagerChanged();
}

TComponent* TdxBarItem::GetParentComponent() {
  return category_ >= 0 ? BarManager() : nullptr;
}

void TdxBarItem::SetParentComponent(TComponent* value) {
  // One without a category is stored beside its manager.
  if (IsIn(csLoading) && !Is<TdxBarManager>(value)) return;
  auto* manager = As<TdxBarManager>(value);
  if (manager == BarManager()) return;
  if (BarManager()) BarManager()->UnregisterItem(this);
  PutBarManager(manager);
  if (manager) manager->RegisterItem(this);
  BarManagerChanged();
}

void TdxBarItem::Loaded() {
  Inherited::Loaded();
  if (Action()) ActionChange(Action(), true);
  OnLoaded(this);
}

void TdxBarItem::SetName(const std::string& value) {
  Inherited::SetName(value);
  KeptItemNames::Forget();
  NotifyListsChanged(false);
}

void TdxBarItem::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation != opRemove) return;
  if (component == Action()) SetAction(nullptr);
  if (screenTip_ == component) SetScreenTip(nullptr);
}

// --- What it says ---

std::string TdxBarItem::GetPlainCaption() {
  std::string text = Caption();
  for (const std::string_view mark : {"&", "..."})
    if (const auto at = text.find(mark); at != std::string::npos) text.erase(at, mark.size());
  return text;
}

bool TdxBarItem::IsHintFromCaption() {
  return hint_.empty() || hint_.substr(0, hint_.find('|')) == GetPlainCaption();
}

void TdxBarItem::SetCaption(const std::string& value) {
  if (value == caption_) return;
  const bool hintFollows = !applyingActionDefaults_ && !GetItemLinks() && IsHintFromCaption();
  caption_ = value;
  if (firstCaption_.empty()) firstCaption_ = value;
  if (IsLoading()) return;
  if (hintFollows) {
    const auto bar = hint_.find('|');
    hint_ = GetPlainCaption() + (bar == std::string::npos ? "" : hint_.substr(bar));
  }
  CaptionChanged();
}

void TdxBarItem::SetHint(const std::string& value) {
  if (Store(hint_, value) && !IsLoading()) HintChanged();
}
void TdxBarItem::SetDescription(const std::string& value) {
  if (Store(description_, value)) NotifyListsChanged(false);
}
namespace {
int itemsWithShortCut[0x10000];  // how many have each
}  // namespace

bool TdxBarItem::IsShortCutOfSome(TShortCut value) {
  return value != 0 && itemsWithShortCut[value] > 0;
}

void TdxBarItem::PutShortCut(TShortCut value) {
  --itemsWithShortCut[std::exchange(shortCut_, value)];
  ++itemsWithShortCut[value];
}

void TdxBarItem::SetShortCut(TShortCut value) {
  if (value == shortCut_) return;
  PutShortCut(value);
  if (!IsLoading()) ShortCutChanged();
}

TdxBarScreenTip* TdxBarItem::GetScreenTip() {
  return static_cast<TdxBarScreenTip*>(screenTip_.Get());
}
void TdxBarItem::SetScreenTip(TdxBarScreenTip* value) {
  screenTip_ = value;
}

// --- How it looks ---

void TdxBarItem::SetGlyph(TBitmap* value) {
  glyph_->Assign(value);
}
void TdxBarItem::SetLargeGlyph(TBitmap* value) {
  largeGlyph_->Assign(value);
}
void TdxBarItem::SetImageIndex(int value) {
  if (Store(imageIndex_, value)) GlyphChanged();
}
void TdxBarItem::SetLargeImageIndex(int value) {
  if (Store(largeImageIndex_, value)) LargeGlyphChanged();
}
TCustomImageList* TdxBarItem::GetImages() {
  return BarManager() ? BarManager()->ImageOptions()->Images() : nullptr;
}
void TdxBarItem::SetAlign(TdxBarItemAlign value) {
  if (Store(align_, value)) UpdateLinks();
}
void TdxBarItem::SetPaintStyle(TdxBarPaintStyle value) {
  if (Store(paintStyle_, value) && !IsLoading()) PaintStyleChanged();
}
void TdxBarItem::SetGlyphLayout(TdxBarGlyphLayout value) {
  if (Store(glyphLayout_, value) && !IsLoading()) UpdateLinks();
}
void TdxBarItem::SetShowCaption(bool value) {
  if (Store(showCaption_, value) && !IsLoading()) UpdateLinks();
}
void TdxBarItem::SetWidth(int value) {
  if (value >= 0 && Store(width_, value)) WidthChanged();
}

TcxStyle* TdxBarItem::StyleAt(int slot) const {
  return styles_->GetStyle(slot);
}
void TdxBarItem::SetStyleAt(int slot, TcxStyle* value) {
  styles_->SetStyle(slot, value);
}

BarStyleValues TdxBarItem::GetStyleValues(int slot) const {
  BarStyleValues values;
  const TcxStyle* style = StyleAt(slot);
  if (IsStyleValueAssigned(style, svBitmap)) values.bitmap = style->Bitmap();
  if (IsStyleValueAssigned(style, svColor)) values.color = style->Color();
  if (IsStyleValueAssigned(style, svFont)) values.font = style->Font();
  if (IsStyleValueAssigned(style, svTextColor)) values.textColor = style->TextColor();
  return values;
}

void TdxBarItem::StylesChanged(BarStyleChange change) {
  if (IsDying()) return;
  if (change == BarStyleChange::Fonts) {
    const Alive alive(this);
    for (TdxBarItemLink* link : Living(links_)) link->RecreateControl();
    if (alive) UpdateLinks();
  } else {
    TellControls([](TdxBarItemControl* control) { control->CalcFontDependentData(); });
    RepaintLinks();
  }
}

// --- Where it belongs ---

void TdxBarItem::SetCategory(int value) {
  if (IsLoading()) {
    category_ = value;
    return;
  }
  if (value == category_ || !BarManager()) return;
  if (value < -1 || value >= BarManager()->Categories()->Count()) return;
  category_ = value;
  BarManager()->PlaceInCategory(this);
  NotifyListsChanged(true);
}

bool TdxBarItem::CanBePlacedOn(TdxBarKind, std::string& errorText) {
  errorText.clear();
  return true;
}

// --- State ---

bool TdxBarItem::GetEnabled() {
  const bool isCustomized =
      BarManager() && BarManager()->IsCustomizing() && !BarManager()->IsDesigning();
  return (isCustomized && category_ >= 0) || StoredEnabled();
}

void TdxBarItem::SetEnabled(bool value) {
  if (value == StoredEnabled()) return;
  Inherited::SetEnabled(value);
  if (!IsLoading()) EnabledChanged();
}

void TdxBarItem::SetVisible(TdxBarItemVisible value) {
  if (value == GetVisible()) return;
  Inherited::SetVisible(value);
  if (!IsIn(csDesigning) && !IsLoading()) VisibleChanged();
}

bool TdxBarItem::IsShowable() {
  const bool isEdited = BarManager() && BarManager()->IsCustomizingOrDesigning();
  if (Visible() == ivAlways) return isEdited || HasVisibleData();
  return Visible() == ivInCustomizing && isEdited;
}

// --- Click ---

bool TdxBarItem::HandleShortCut(TShortCut shortCut) {
  if (!Enabled()) return false;
  if (CanClick() && shortCut == ShortCut()) {
    const Alive alive(this);
    if (IsTypingHeard() && alive) Click();
    return true;
  }
  return GetItemLinks() && GetItemLinks()->HandleShortCut(shortCut);
}

void TdxBarItem::Click() {
  if (!Enabled()) return;
  const Alive alive(this);
  try {
    if (BarManager()) BarManager()->DoClickItem(this);
    if (alive) ExecuteClick();
  } catch (...) {
    Application()->HandleException(alive ? this : nullptr);
  }
}

bool TdxBarItem::IsTypingHeard() {
  // Who only opens a menu may go on typing.
  return !Enabled() || !CanClick() || ::IsTypingHeard(ShortCut());
}

void TdxBarItem::ExecuteClick() {
  if (!actionLink_ || !actionLink_->RunsAction(OnClick))
    OnClick(this);
  else if (!IsIn(csDesigning))
    actionLink_->Execute(this);
}

TBasicAction* TdxBarItem::Action() const {
  return actionLink_ ? actionLink_->Action() : nullptr;
}

ClassRef<TdxBarItemActionLink> TdxBarItem::GetActionLinkClass() {
  return TdxBarItemActionLink::Class();
}

void TdxBarItem::SetAction(TBasicAction* value) {
  if (value == Action()) return;
  if (!value) return Free(actionLink_);
  if (!actionLink_) actionLink_ = GetActionLinkClass().New(static_cast<TObject*>(this));
  actionLink_->SetAction(value);
  actionLink_->OnChange = TNotifyEvent::Of<&TdxBarItem::ActionChanged>(this);
  ActionChange(value, value->IsIn(csLoading));
  value->FreeNotification(this);
}

void TdxBarItem::ActionChange(TObject* sender, bool checkDefaults) {
  auto* action = Cast<TCustomAction>(sender);
  if (!action) return;
  const ScopedValue applying(applyingActionDefaults_, checkDefaults);
  const auto takes = [checkDefaults](bool isDefault) { return !checkDefaults || isDefault; };
  if (takes(!OnClick)) OnClick = actionLink_->TakeOnExecute();
  if (takes(Caption().empty())) SetCaption(action->Caption());
  if (auto* button = Cast<TdxBarButton>(this); button && takes(!button->Down()))
    button->SetDown(action->Checked());
  if (takes(StoredEnabled())) SetEnabled(action->Enabled());
  if (takes(helpContext_ == 0)) SetHelpContext(action->HelpContext());
  if (takes(hint_.empty())) hint_ = action->Hint();
  if (takes(GetDisplayImageIndex() == -1)) SetDisplayImageIndex(action->ImageIndex());
  if (takes(shortCut_ == 0)) SetShortCut(action->ShortCut());
  if (takes(Visible() == ivAlways)) SetVisible(VisibleToBarVisible(action->Visible()));
}

// --- Links ---

TdxBarItemLink* TdxBarItem::GetLink(int index) const {
  return index >= 0 && index < LinkCount() ? links_[static_cast<std::size_t>(index)] : nullptr;
}

// The mouse may rest on one while another is typed in or has its menu open.
TdxBarItemLink* TdxBarItem::GetActiveLink() const {
  TdxBarItemLink* active = nullptr;
  for (TdxBarItemLink* link : links_) {
    const TdxBarItemControl* control = link->Control();
    if (!control || !control->IsActive()) continue;
    if (control->Parent()->IsActive()) return link;
    if (!active) active = link;
  }
  return active;
}
TdxBarItemControl* TdxBarItem::ActiveControl() const {
  const TdxBarItemLink* link = GetActiveLink();
  return link ? link->Control() : nullptr;
}

void TdxBarItem::RemoveAllLinks() {
  if (links_.empty()) return;
  const auto removeAll = [this] {
    while (!links_.empty()) {
      TdxBarItemLink* link = links_.back();
      // A handler of its end frees the item.
      link->IsDying() ? link->ForgetItem() : ObjectLife::End(link);
    }
  };
  BarManager() ? InOneUpdate(BarManager(), removeAll) : removeAll();
}

TdxBarItemControlClass TdxBarItem::GetItemControlClass(bool vertical) {
  return BarItemControlClassOf(ClassRef<TdxBarItem>(ClassType().Info()));
}

template <class F>
void TdxBarItem::TellControls(F tell, TdxBarUserDefines own) {
  // What it hears may let a control go, and its link.
  for (TdxBarItemLink* link : Living(links_))
    if (link->Control() && (link->UserDefine() * own).IsEmpty()) tell(link->Control());
}

void TdxBarItem::UpdateLinkControls() {
  TellControls([](TdxBarItemControl* control) { control->UpdateState(); });
}
void TdxBarItem::RepaintLinks() {
  TellControls([](TdxBarItemControl* control) { control->Repaint(); });
}
void TdxBarItem::UpdateLinks(TdxBarKinds kinds) {
  TellControls([kinds](TdxBarItemControl* control) {
    if (kinds.Has(control->Parent()->GetKind())) control->RecalcBarControl();
  });
}

void TdxBarItem::CaptionChanged() {
  NotifyListsChanged(false);
  TellControls([](TdxBarItemControl* control) { control->CaptionChanged(); }, {udCaption});
}
void TdxBarItem::EnabledChanged() {
  TellControls([](TdxBarItemControl* control) { control->EnabledChanged(); });
}
void TdxBarItem::GlyphChanged() {
  NotifyListsChanged(false);
  TdxCachedImageOptions::ForgetAll();
  TellControls([](TdxBarItemControl* control) { control->ResetViewLevelSizes(); }, {udGlyph});
  TellControls([](TdxBarItemControl* control) { control->GlyphChanged(); }, {udGlyph});
}
void TdxBarItem::HintChanged() {
  TellControls([](TdxBarItemControl* control) { control->HintChanged(); });
}
void TdxBarItem::LargeGlyphChanged() {
  NotifyListsChanged(false);
  TdxCachedImageOptions::ForgetAll();
  TellControls([](TdxBarItemControl* control) { control->ResetViewLevelSizes(); });
  TellControls([](TdxBarItemControl* control) { control->LargeGlyphChanged(); });
}
void TdxBarItem::ShortCutChanged() {
  NotifyListsChanged(false);
  UpdateLinks({bkSubMenu});
}
void TdxBarItem::WidthChanged() {
  TellControls([](TdxBarItemControl* control) { control->WidthChanged(); }, {udWidth});
}

void TdxBarItem::VisibleChanged() {
  TdxBarManager* manager = BarManager();
  if (!manager) return;
  NotifyListsChanged(false);
  InOneUpdate(manager, [&] {
    for (TdxBarItemLink* link : Living(links_)) link->UpdateVisibility();
  });
}

// --- Customizing ---

std::string TdxBarItem::GetNewItemCaption() {
  return ResourceStringText(dxSBAR_NEWITEMCAPTION);
}
bool TdxBarItem::CanDeleteObject(bool force) {
  return (LinkCount() > 0 && !force) || Inherited::CanDeleteObject(force);
}
void TdxBarItem::DeleteObject(bool force) {
  force || LinkCount() == 0 ? Inherited::DeleteObject(force) : RemoveAllLinks();
}
void TdxBarItem::DoDesignAction(TdxBarDesignAction action) {
  if (LinkCount() == 1 && GetBarDesignController()->LastSelectedObject() != GetLink(0))
    GetLink(0)->DoDesignAction(action);
}
void TdxBarItem::AddDesignOwners(std::vector<TObject*>& list) {
  if (BarManager()) list.push_back(BarManager()->Owner());
}
TdxBarDesignActions TdxBarItem::GetAllowedActions() {
  TdxBarDesignActions actions{daReset, daDeleteLink, daCaption, daBeginGroup};
  if (HasPaintStyle()) actions.Include(daPaintStyle);
  if (!BarManager() || !BarManager()->IsDesigning()) return actions;
  return actions + TdxBarDesignActions{daDelete,      daDeleteItem, daPosition,        daViewLevels,
                                       daDistributed, daVisible,    daMostRecentlyUsed};
}

// --- Small items ---

void TdxBarLabel::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetShowCaption(true);
}

std::span<const Published> TdxBarSeparator::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(ShowCaption).Default(true)};
  return items;
}

bool TdxBarSeparator::CanBePlacedOn(TdxBarKind kind, std::string& errorText) {
  if (kind == bkSubMenu) return Inherited::CanBePlacedOn(kind, errorText);
  errorText = ResourceStringText(dxSBAR_CANTPLACESEPARATOR);
  return false;
}

std::string TdxBarSeparator::GetNewItemCaption() {
  return ResourceStringText(dxSBAR_NEWSEPARATORCAPTION);
}
