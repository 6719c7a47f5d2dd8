#include "TdxBarItemLink.h"
#include "TReader.h"
#include "TWriter.h"

#include "BarKeys.h"
#include "Input.h"
#include "Published.h"
#include "StoredItemNames.h"
#include "Surely.h"
#include "TBitmap.h"
#include "TCustomdxBarControl.h"
#include "TFiler.h"
#include "TdxBar.h"
#include "TdxBarContainerItem.h"
#include "TdxBarDesignController.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxCachedImageOptions.h"
#include "TdxStream.h"

std::span<const Published> TdxBarItemLink::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(BeginGroup).Default(false),
      PROPERTY(ButtonGroup).Default(bgpNone),
      PROPERTY(Distributed).Default(true),
      PROPERTY(Item).NotStored(),
      PROPERTY(MostRecentlyUsed).Default(true),
      PROPERTY(Position).Default(ipBeginsNewRow),
      PROPERTY(UserCaption),
      PROPERTY(UserDefine).Default(TdxBarUserDefines()),
      PROPERTY(UserGlyph),
      PROPERTY(UserPaintStyle).Default(psStandard),
      PROPERTY(UserWidth).Default(0),
      PROPERTY(ViewLevels).Default(kRealViewLevels),
      PROPERTY(Visible).NoDefault(),
  };
  return items;
}

void TdxBarItemLink::Create(TCollection* collection) {
  userGlyph_ = New<TBitmap>();
  userGlyph_->OnChange = TNotifyEvent::Of<&TdxBarItemLink::UserGlyphChanged>(this);
  Inherited::Create(collection);
  if (!BarManager()) return;
  useCount_ = BarManager()->RecentUseCount();
  // A handler that ends the link and raises must not end its making, too.
  if (!BarManager()->IsLoading() && !Owner()->IsInternal())
    Surely([this] { BarManager()->OnItemLinkAdd(BarManager(), this); });
}

void TdxBarItemLink::Destroy() {
  Surely([this] {
    if (BarManager() && !BarManager()->IsDestroying() && !Owner()->IsInternal())
      BarManager()->OnItemLinkDelete(BarManager(), this);
  });
  ForgetItem();
  DestroyWindow(WaitingField);
}

void TdxBarItemLink::FreeParts() {
  Free(userGlyph_);
}

void TdxBarItemLink::ForgetItem() {
  TakeControlAway();
  if (item_) item_->RemoveLink(this);
  item_ = nullptr;
}

void TdxBarItemLink::SetCollection(TCollection* value) {
  FreeControl();
  Inherited::SetCollection(value);
}

TdxBarItemLinks* TdxBarItemLink::Owner() const {
  return static_cast<TdxBarItemLinks*>(Collection());
}
TdxBarManager* TdxBarItemLink::BarManager() const {
  return Owner() ? Owner()->BarManager() : nullptr;
}
TCustomdxBarControl* TdxBarItemLink::BarControl() const {
  return Owner() ? Owner()->BarControl() : nullptr;
}

void TdxBarItemLink::Assign(TPersistent* source) {
  auto* link = Cast<TdxBarItemLink>(source);
  if (!link) return Inherited::Assign(source);
  UserData = link->UserData;
  userCaption_ = link->userCaption_;
  userGlyph_->Assign(link->userGlyph_);
  userPaintStyle_ = link->userPaintStyle_;
  userWidth_ = link->userWidth_;
  const Alive alive(this);
  SetItem(link->Item());
  if (!alive) return;
  SetUserDefine(link->UserDefine());
  SetBeginGroup(link->BeginGroup());
  SetButtonGroup(link->ButtonGroup());
  SetDistributed(link->Distributed());
  SetPosition(link->Position());
  SetViewLevels(link->ViewLevels());
  SetVisible(link->Visible());
  SetMostRecentlyUsed(link->MostRecentlyUsed());
}

void TdxBarItemLink::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineProperty(
      "ItemName", [this](TReader& reader) { loadedItemName_ = reader.ReadString(); },
      [this](TWriter& writer) { writer.WriteString(StoredItemName(item_)); }, item_);
}

void TdxBarItemLink::SetItem(TdxBarItem* value) {
  if (value == item_ || IsDying()) return;
  if (!value) return ObjectLife::End(this);
  std::string errorText;
  if (Owner() && !Owner()->CanContainItem(value, errorText)) {
    ObjectLife::End(this);
    throw EdxException(errorText);
  }
  FreeControl();
  if (item_) item_->RemoveLink(this);
  item_ = value;
  item_->AddLink(this);
  // On a toolbar, what a program adds takes no place from what was there; what people add does.
  if (Owner() && !BarManager()->IsLoading() &&
      (Owner()->IsMenuLinks() || BarManager()->IsCustomizing()))
    ResetRecentData();
  const Alive alive(this);
  Changed(true);
  if (!alive || !Owner() || Owner()->UpdateCount() > 0 || Owner()->IsInternal()) return;
  if (BarManager() && !BarManager()->IsLoading())
    BarManager()->OnItemLinkChange(BarManager(), this);
}

// --- Its control ---

void TdxBarItemLink::CreateControl() {
  if (control_ || !item_ || IsDying()) return;
  TCustomdxBarControl* bar = BarControl();
  if (!bar || bar->IsDying()) return;
  if (const TdxBarItemControlClass controlClass = item_->GetItemControlClass(bar->IsVertical()))
    control_ = controlClass.New(this);
}

void TdxBarItemLink::FreeControl() {
  const MessageScope memory;
  if (control_) Surely([this] { control_->ReleaseHostedWindow(); });
  Free(control_);
}

void TdxBarItemLink::TakeControlAway() {
  TCustomdxBarControl* bar = control_ ? BarControl() : nullptr;
  const bool isToolbarInUse = bar && bar->IsActive() && !bar->IsPopupControl();
  const ObjectLink used(isToolbarInUse ? bar : nullptr);
  FreeControl();
  if (used && !used->GetSelectedControl()) used->DeselectAll();
}

void TdxBarItemLink::RecreateControl() {
  if (!control_) return;
  FreeControl();
  CreateControl();
}

void TdxBarItemLink::SetItemRect(const TRect& value) {
  itemRect_ = value;
  if (control_) control_->CalcParts();
}

TdxBarItemLink* TdxBarItemLink::ShowBehindMark() {
  TCustomdxBarControl* bar = BarControl();
  const bool isHere = !itemRect_.IsEmpty() || !IsWindowVisible(bar->WindowHandle());
  if (isHere || bar->IsPopupControl() || !bar->HasMark()) return this;
  const ObjectLink link(this);
  bar->SetMarkState(msDropped);
  if (!link) return nullptr;
  for (TdxBarItemLink* copy : item_->Links())
    if (copy != this && copy->OriginalLink() == this && copy->Control()) return copy;
  return this;
}

// --- What shows ---

std::string TdxBarItemLink::Caption() const {
  return userDefine_.Has(udCaption) || !item_ ? userCaption_ : item_->Caption();
}
TBitmap* TdxBarItemLink::Glyph() const {
  return userDefine_.Has(udGlyph) || !item_ ? userGlyph_ : item_->Glyph();
}
TdxBarPaintStyle TdxBarItemLink::PaintStyle() const {
  return userDefine_.Has(udPaintStyle) || !item_ ? userPaintStyle_ : item_->PaintStyle();
}
int TdxBarItemLink::Width() const {
  return userDefine_.Has(udWidth) || !item_ ? userWidth_ : item_->Width();
}

void TdxBarItemLink::SetUserDefine(TdxBarUserDefines value) {
  const TdxBarUserDefines changed = (userDefine_ - value) + (value - userDefine_);
  if (changed.IsEmpty()) return;
  userDefine_ = value;
  if (!value.Has(udCaption)) userCaption_.clear();
  if (!value.Has(udGlyph) && !userGlyph_->IsEmpty()) userGlyph_->Assign(nullptr);
  if (!value.Has(udPaintStyle)) userPaintStyle_ = psStandard;
  if (!value.Has(udWidth)) userWidth_ = 0;
  using Reaction = void (TdxBarItemControl::*)();
  constexpr std::pair<TdxBarUserDefine, Reaction> reactions[] = {
      {udCaption, &TdxBarItemControl::CaptionChanged},
      {udGlyph, &TdxBarItemControl::GlyphChanged},
      {udPaintStyle, &TdxBarItemControl::ButtonLayoutChanged},
      {udWidth, &TdxBarItemControl::WidthChanged}};
  for (const auto& [flag, reaction] : reactions)
    if (changed.Has(flag) && control_) (control_->*reaction)();
  Changed(false);
}

void TdxBarItemLink::Define(TdxBarUserDefine value) {
  userDefine_.Exclude(value);  // so that the control hears of it each time
  SetUserDefine(userDefine_ + TdxBarUserDefines{value});
}
void TdxBarItemLink::SetUserCaption(const std::string& value) {
  if (value == Caption()) return;
  userCaption_ = value;
  Define(udCaption);
}
void TdxBarItemLink::SetUserGlyph(TBitmap* value) {
  if (value == Glyph()) return;
  userGlyph_->Assign(value);
  Define(udGlyph);
}
void TdxBarItemLink::SetUserPaintStyle(TdxBarPaintStyle value) {
  if (value == PaintStyle()) return;
  userPaintStyle_ = value;
  Define(udPaintStyle);
}
void TdxBarItemLink::SetUserWidth(int value) {
  if (value == Width()) return;
  userWidth_ = value;
  Define(udWidth);
}
void TdxBarItemLink::UserGlyphChanged(TObject*) {
  TdxCachedImageOptions::ForgetAll();
  if (control_ && userDefine_.Has(udGlyph)) control_->GlyphChanged();
}

// --- Place ---

namespace {

// Links that a container has put there, which others may have to stand apart from.
bool EndsGroup(TdxBarItemLink* link) {
  if (!link->IsGenerated()) return false;
  auto* container = Cast<TCustomdxBarContainerItem>(link->OriginalLink()->Item());
  return container && container->NextLinkBeginsGroup();
}

}  // namespace

bool TdxBarItemLink::BeginGroup() const {
  const TdxBarItemLinks* links = Owner();
  const int index = VisibleIndex();
  if (!links || index == 0) return false;
  if (beginGroup_) return index < 0 || !Is<TdxBarSeparator>(links->VisibleItem(index - 1)->Item());
  if (index < 0) return false;
  if (!isGenerated_ && EndsGroup(links->VisibleItem(index - 1))) return !StandsApart();
  for (int i = Index() - 1; i > links->VisibleItem(index - 1)->Index(); --i)
    if (links->Item(i)->beginGroup_) return !StandsApart();
  return false;
}

// At the end of a bar it is away from the others already.
bool TdxBarItemLink::StandsApart() const {
  if (!control_ || !BarControl()->HasOption(boStretches)) return false;
  const TdxBarItemAlign align = control_->EffectiveAlign();
  return align == TdxBarItemAlign::iaCenter || align == TdxBarItemAlign::iaRight;
}

void TdxBarItemLink::SetBeginGroup(bool value) {
  if (!Store(beginGroup_, value)) return;
  if (control_)
    control_->RecalcBarControl();
  else if (!isGenerated_ && BarControl())
    BarControl()->RecalcAll();  // the line of a hidden one stands before the next
  Changed(false);
}
void TdxBarItemLink::SetDistributed(bool value) {
  if (!Store(distributed_, value)) return;
  isDistributedAssigned_ = true;
  Changed(true);
}
void TdxBarItemLink::TakeDistributed(bool value) {
  distributed_ = value;
  isDistributedAssigned_ = false;
}

void TdxBarItemLink::SetVisible(bool value) {
  loadedVisible_ = value;
  if (!Store(visible_, value)) return;
  if (BarManager() && !BarManager()->IsLoading()) UpdateVisibility();
  Changed(false);
}

bool TdxBarItemLink::CanBeVisible() const {
  return item_ && item_->IsShowable() && visible_;
}

void TdxBarItemLink::UpdateVisibility() {
  const bool appears = CanBeVisible() && CanVisibleIndex() < 0 && !isExpanded_;
  Owner()->RebuildLists();
  // It is not to appear where nobody sees it.
  if (appears) RegisterUse(false);
  const Alive alive(this);
  CanBeVisible() ? CreateControl() : TakeControlAway();
  if (alive && BarControl()) BarControl()->RecalcAll();
  if (alive && Owner()) Owner()->OnChange(Owner());
}

void TdxBarItemLink::TransferGroupToNext() {
  TdxBarItemLinks* links = Owner();
  const int index = CanVisibleIndex();
  if (!item_ || index < 0 || index + 1 >= links->CanVisibleItemCount()) return;
  TdxBarItemLink* next = links->CanVisibleItem(index + 1);
  if (index == 0 && next->beginGroup_)
    next->SetBeginGroup(false);
  else if (beginGroup_)
    next->SetBeginGroup(true);
}

int TdxBarItemLink::CanVisibleIndex() const {
  return Owner()->CanVisibleIndexOf(this);
}
int TdxBarItemLink::VisibleIndex() const {
  return Owner() ? Owner()->VisibleIndexOf(this) : -1;
}

void TdxBarItemLink::BecomeGenerated(TdxBarItemLink* container) {
  isGenerated_ = true;
  originalLink_ = container;
  buttonGroup_ = container->buttonGroup_;
  distributed_ = container->distributed_;
  position_ = container->position_;
  viewLevels_ = container->viewLevels_;
  if (container->userDefine_.Has(udPaintStyle)) SetUserPaintStyle(container->userPaintStyle_);
}

// --- Keys ---

bool TdxBarItemLink::MatchesAccelerator(int key, TShiftState shift) const {
  const std::string caption = Caption();
  const int place = FindAccelCharPos(caption);
  if (place == 0 || shift.Has(ssCtrl)) return false;
  const char letter = caption[static_cast<std::size_t>(place - 1)];
  if (letter >= '0' && letter <= '9')
    return (key == letter || key == VK_NUMPAD0 + letter - '0') && shift.IsEmpty();
  return key == (VkKeyScan(letter) & 0xFF);
}

void TdxBarItemLink::UpdateAction() {
  if (item_ && item_->Action()) item_->Action()->Update();
}

// --- Copies of links ---

TdxBarItemLink* TdxBarItemLink::OriginalLink() {
  return originalLink_ ? originalLink_.Get() : this;
}
TdxBar* TdxBarItemLink::MergedFrom() const {
  return static_cast<TdxBar*>(mergedFrom_.Get());
}
void TdxBarItemLink::SetMergedFrom(TdxBar* value) {
  mergedFrom_ = value;
  isMerged_ = value;
}

// --- Customizing ---

void TdxBarItemLink::DeleteObject(bool) {
  const Alive alive(this);
  TransferGroupToNext();
  if (alive) ObjectLife::End(this);
}
void TdxBarItemLink::DoDesignAction(TdxBarDesignAction action) {
  TdxBarItemLink* changed = GetBarDesignController()->CustomizingLink();
  if (!changed) return;
  switch (action) {
    case daReset:
      return SetUserDefine({});
    case daCaption:  // users change it for the one link alone
      if (item_ && BarManager()->IsDesigning()) item_->SetCaption(changed->Caption());
      return;
    case daPaintStyle:
      return SetUserPaintStyle(changed->PaintStyle());
    case daPosition:
      return SetPosition(changed->Position());
    case daViewLevels:
      return SetViewLevels(changed->ViewLevels());
    case daButtonGroup:
      return SetButtonGroup(changed->ButtonGroup());
    case daDistributed:
      return SetDistributed(changed->Distributed());
    case daBeginGroup:
      return SetBeginGroup(changed->BeginGroup());
    case daVisible:
      return SetVisible(changed->Visible());
    case daMostRecentlyUsed:
      return SetMostRecentlyUsed(changed->MostRecentlyUsed());
    default:
      return;
  }
}
void TdxBarItemLink::AddDesignOwners(std::vector<TObject*>& list) {
  if (item_) list.push_back(item_);
}
// The nearest one of another command, rather behind it.
IdxBarSelectableItem* TdxBarItemLink::GetNextSelectable() {
  const auto isOther = [this](int i) { return Owner()->Item(i)->Item() != item_; };
  for (int i = Index() + 1; i < Owner()->Count(); ++i)
    if (isOther(i)) return Owner()->Item(i);
  for (int i = Index(); i-- > 0;)
    if (isOther(i)) return Owner()->Item(i);
  return nullptr;
}
TObject* TdxBarItemLink::GetDesignParent() {
  return Owner()->OwnerObject();
}
TdxBarDesignActions TdxBarItemLink::GetAllowedActions() {
  return item_ ? item_->GetAllowedActions() : TdxBarDesignActions();
}
void TdxBarItemLink::RepaintSelection() {
  if (control_) control_->Repaint();
}
bool TdxBarItemLink::SelectDesignParent() {
  GetBarDesignController()->SelectObject(GetDesignParent());
  return true;
}
