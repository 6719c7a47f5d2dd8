#include "TdxBarManager.h"
#include "Living.h"
#include "TCustomdxBarControl.h"
#include "TdxBarControl.h"
#include "TdxBarItemControl.h"

#include <algorithm>
#include <unordered_set>

#include "BarBrushes.h"
#include "BarHints.h"
#include "BarLayoutStorage.h"
#include "BarLookups.h"
#include "BarMdiMerging.h"
#include "BarNameDialog.h"
#include "BarOwnerWindow.h"
#include "BarPainterClasses.h"
#include "BarStrings.h"
#include "CustomizationForm.h"
#include "Desktop.h"
#include "EventLoop.h"
#include "Guards.h"
#include "Identifier.h"
#include "InOneUpdate.h"
#include "MessageLoop.h"
#include "Published.h"
#include "StoredItemNames.h"
#include "StoredList.h"
#include "SystemMetrics.h"
#include "TApplication.h"
#include "TBitmap.h"
#include "TCustomForm.h"
#include "TFont.h"
#include "TImageList.h"
#include "TcxEventHandlerCollection.h"
#include "TdxBarBackgrounds.h"
#include "TdxBarContainerItem.h"
#include "TdxBarDesignController.h"
#include "TdxBarDragInfo.h"
#include "TdxBarGroup.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManagerCategories.h"
#include "TdxBarPainter.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarPopupMenuLinks.h"
#include "TdxCachedImageOptions.h"
#include "TdxDockControl.h"
#include "TdxStream.h"

namespace {

// Older forms have the options of pictures with the manager itself.
template <auto Get, auto Set>
constexpr Published OfPictures(std::string_view name) {
  Published item = Property<Get, Set>(name);
  item.get = [](TObject& object) {
    return Property<Get, Set>({}).get(*static_cast<TdxBarManager&>(object).ImageOptions());
  };
  item.set = [](TObject& object, const PropertyValue& value) {
    Property<Get, Set>({}).set(*static_cast<TdxBarManager&>(object).ImageOptions(), value);
  };
  return item.NotStored();
}
#define OF_PICTURES(Name) \
  OfPictures<&TdxBarImageOptions::Name, &TdxBarImageOptions::Set##Name>(#Name)

}  // namespace

std::span<const Published> TdxBarManager::PublishedItems() {
  static constexpr Published items[] = {
      MEMBER(AllowCallFromAnotherForm).Default(false),
      MEMBER(AllowReset).Default(true),
      MEMBER(AlwaysMerge).Default(false),
      MEMBER(AlwaysSaveText).Default(false),
      PROPERTY(AutoAlignBars).Default(false),
      PROPERTY(AutoDockColor).Default(true),
      PROPERTY(AutoHideEmptyBars).Default(false),
      PROPERTY(Backgrounds),
      PROPERTY(ButtonArrowWidth).Default(11),
      MEMBER(CanCustomize).Default(true),
      PROPERTY(Categories),
      PROPERTY(DockColor).Names(kColorNames).Stored<&TdxBarManager::IsDockColorStored>(),
      PROPERTY(FlatCloseButton).Default(false),
      PROPERTY(Font),
      PROPERTY(HelpButtonGlyph),
      MEMBER(HelpContext).Default(0),
      PROPERTY(HideFloatingBarsWhenInactive).Default(true),
      PROPERTY(ImageOptions),
      MEMBER(IniFileName),
      PROPERTY(LargeButtonArrowWidth).Default(13),
      PROPERTY(LookAndFeel),
      PROPERTY(MenuAnimations).Default(maNone),
      PROPERTY(MenusShowRecentItemsFirst).Default(true),
      PROPERTY(MostRecentItemsPercents).Default(95),
      PROPERTY(NotDocking).Default(TdxBarDockingStyles()),
      PROPERTY(PopupMenuLinks),
      PROPERTY(RegistryPath),
      PROPERTY(Scaled).Default(true),
      PROPERTY(ShowCloseButton).Default(false),
      PROPERTY(ShowFullMenusAfterDelay).Default(true),
      PROPERTY(ShowHelpButton).Default(false),
      PROPERTY(ShowHint).Default(true),
      MEMBER(ShowHintForDisabledItems).Default(true),
      PROPERTY(ShowShortCutInHint).Default(false),
      MEMBER(StoreInIniFile).Default(false),
      MEMBER(StoreInRegistry).Default(false),
      PROPERTY(Style).Default(bmsEnhanced),
      PROPERTY(SunkenBorder).Default(false),
      MEMBER(UseF10ForMenu).Default(true),
      MEMBER(UseFullReset).Default(false),
      PROPERTY(UseSystemFont).NoDefault(),
      PROPERTY(WaitForDockingTime).Default(21),
      OF_PICTURES(DisabledImages),
      OF_PICTURES(DisabledLargeImages),
      OF_PICTURES(HotImages),
      OF_PICTURES(ImageListBkColor).Names(kColorNames),
      OF_PICTURES(Images),
      OF_PICTURES(LargeIcons),
      OF_PICTURES(LargeImages),
      OF_PICTURES(MakeDisabledImagesFaded),
      OF_PICTURES(StretchGlyphs),
      OF_PICTURES(UseLargeImagesForLargeIcons),
      MEMBER(OnBarAdd),
      MEMBER(OnBarAfterReset),
      MEMBER(OnBarBeforeReset),
      MEMBER(OnBarClose),
      MEMBER(OnBarDelete),
      MEMBER(OnBarDockingStyleChange),
      MEMBER(OnBarVisibleChange),
      MEMBER(OnClickItem),
      MEMBER(OnCloseButtonClick),
      MEMBER(OnDocking),
      MEMBER(OnHelpButtonClick),
      MEMBER(OnHideCustomizingForm),
      MEMBER(OnItemLinkAdd),
      MEMBER(OnItemLinkChange),
      MEMBER(OnItemLinkDelete),
      MEMBER(OnMenuMerge),
      MEMBER(OnMerge),
      MEMBER(OnMergeItemLink),
      MEMBER(OnShowCustomizingForm),
      MEMBER(OnShowCustomizingPopup),
      MEMBER(OnShowToolbarsPopup),
  };
  return items;
}

void TdxBarManager::SetSelectedItem(TdxBarItemControl* value) {
  selectedItem_ = value;
}

void TdxBarManager::SetFocusedBarControl(TCustomdxBarControl* value) {
  focusedBarControl_ = value;
}

TCustomdxBarControl* TdxBarManager::FocusedBarControl() const {
  return focusedBarControl_.Get();
}

TdxBarItemControl* TdxBarManager::SelectedItem() const {
  return selectedItem_.Get();
}

void TdxBarManager::Create(TComponent* owner) {
  if (!owner) owner = Application()->MainForm();
  if (!Is<TWinControl>(owner)) throw EdxException(ResourceStringText(dxSBAR_BARMANAGERBADOWNER));
  if (BarManagerOf(owner)) throw EdxException(ResourceStringText(dxSBAR_BARMANAGERMORETHANONE));
  Inherited::Create(owner);
  RegisterBarManager(this);

  brushes_ = New<BarBrushes>();
  backgrounds_ = New<TdxBarBackgrounds>(this);
  lookAndFeel_ = New<TcxLookAndFeel>(&TcxLookAndFeel::CreateOwned, this);
  lookAndFeel_->OnChanged = TcxLookAndFeelEvent::Of<&TdxBarManager::LookAndFeelChanged>(this);
  themeNotificator_ = New<TdxThemeChangedNotificator>();
  themeNotificator_->OnThemeChanged = Event<void()>::Of<&TdxBarManager::ThemeChanged>(this);
  readIniFileHandlers_ = New<TcxEventHandlerCollection>();
  writeIniFileHandlers_ = New<TcxEventHandlerCollection>();
  mdiStateHandlers_ = New<TcxEventHandlerCollection>();
  systemFontHandlers_ = New<TcxEventHandlerCollection>();
  categories_ = New<TdxBarManagerCategories>(this);
  popupMenuLinks_ = New<TdxBarPopupMenuLinks>(this);
  imageOptions_ = New<TdxBarImageOptions>(this);
  dragInfo_ = New<TdxBarDragInfo>(this);
  storage_ = New<BarLayoutStorage>(this);
  ownerWindow_ = New<BarOwnerWindow>(this);
  mdiMerging_ = New<BarMdiMerging>(this);
  helpButtonGlyph_ = New<TBitmap>();
  helpButtonGlyph_->OnChange = TNotifyEvent::Of<&TdxBarManager::HelpButtonGlyphChanged>(this);
  editFont_ = New<TFont>();
  font_ = New<TFont>();
  font_->OnChange = TNotifyEvent::Of<&TdxBarManager::FontChanged>(this);
  ReadSystemFont();
  ChangeStyle();
  bars_ = New<TdxBars>(this);
  const TCustomForm* form = GetMainForm();
  mainFormActive_ = form && form->Active();
}

// All bars are still as the user left them.
void TdxBarManager::Destroying() {
  const bool diesWithOwner = Owner() && Owner()->IsIn(csDestroying) && !IsIn(csDestroying);
  if (storage_ && diesWithOwner) storage_->OwnerDestroying();
  Inherited::Destroying();
}

void TdxBarManager::SetRegistryPath(const std::string& value) {
  registryPath_ = BarLayoutStorage::NormalizedPath(value);
}

namespace {

// A handler of one's end may free others.
template <class T>
void FreeAll(std::vector<T*>& list) {
  for (T* each : Living(std::exchange(list, {}))) ObjectLife::End(each);
}

}  // namespace

void TdxBarManager::Destroy() {
  UnregisterBarManager(this);
  // Popup menus, items and groups of the form go with it, or live on without a manager.
  FreeAll(popupMenus_);
  // Their handlers may end the form, whose docks leave them then.
  ObjectLife::End(bars_);
  bars_ = nullptr;
  FreeAll(items_);
  FreeAll(groups_);
}

void TdxBarManager::FreeParts() {
  Free(mdiMerging_);
  Free(ownerWindow_);
  Free(storage_);
  Free(dragInfo_);
  Free(painter_);
  Free(font_);
  Free(editFont_);
  Free(helpButtonGlyph_);
  Free(imageOptions_);
  Free(popupMenuLinks_);
  Free(categories_);
  Free(systemFontHandlers_);
  Free(mdiStateHandlers_);
  Free(writeIniFileHandlers_);
  Free(readIniFileHandlers_);
  Free(themeNotificator_);
  Free(lookAndFeel_);
  Free(backgrounds_);
  Free(brushes_);
}

bool TdxBarManager::IsRestoringBars() const {
  return storage_ && storage_->IsReading();
}
TWinControl* TdxBarManager::OwnerControl() const {
  return static_cast<TWinControl*>(Owner());
}
TCustomForm* TdxBarManager::GetMainForm() const {
  return GetControlFormOfKind(OwnerControl(), fkOutermost);
}
HWND TdxBarManager::MainWindow() const {
  const TCustomForm* form = GetMainForm();
  return form ? form->WindowHandle() : HWND();
}

// --- Stored forms ---

void TdxBarManager::Loaded() {
  Inherited::Loaded();
  if (scaled_ && !useSystemFont_) TakeSystemFontHeight();
  const KeptItemNames names;
  InOneUpdate(this, [&] {
    // Handlers hear of it already, and may end any of them.
    for (TdxBar* bar : Living(bars_)) bar->ApplyLoaded();
    for (int i = 0; !IsDying() && i < categories_->Count(); ++i)
      if (const TdxBarCategoryData* data = categories_->Data(i))
        SetCategoryItemsVisible(i, data->LoadedItemsVisible);
    // Menus are read later than their manager; their links are stored with the others.
    for (TdxBarItem* item : Living(items_))
      if (TdxBarItemLinks* links = item->GetItemLinks()) links->ResolveLoadedItems();
    if (!IsDying()) storage_->Loaded();
    if (!IsDying()) bars_->ShowWaiting();
  });
}

// In a form designer items that are called after their manager follow it.
void TdxBarManager::SetName(const std::string& value) {
  const std::string former = Name();
  Inherited::SetName(value);
  if (!IsDesigning() || former.empty() || former == Name()) return;
  for (TdxBarItem* item : items_) {
    const std::string name = item->Name();
    const bool follows = item->Owner() == Owner() && name.size() > former.size() &&
                         SameIdentifier(name.substr(0, former.size()), former);
    const std::string renamed = follows ? Name() + name.substr(former.size()) : name;
    if (follows && !Owner()->FindComponent(renamed)) item->SetName(renamed);
  }
}
void TdxBarManager::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation == opRemove && popupMenuLinks_) popupMenuLinks_->ComponentRemoved(component);
}
void TdxBarManager::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  if (!bars_ || bars_->IsDying()) return;  // its form is stored while it goes
  filer->DefineProperty(
      "Bars", [this](TReader& reader) { ReadOlderBars(reader); }, {}, false);
  // So that a form has its layout before its bars are there.
  constexpr TdxBarDockingStyle edges[] = {dsLeft, dsRight, dsTop, dsBottom};
  std::vector<int> sizes;
  for (const TdxBarDockingStyle edge : edges) {
    const TdxDockControl* dock = bars_->EdgeDock(edge);
    sizes.push_back(!dock ? 0 : IsVerticalDocking(edge) ? dock->Width() : dock->Height());
  }
  DefineList(filer, "DockControlHeights", sizes, [&](const std::vector<int>& values) {
    for (std::size_t i = 0; i < std::min(values.size(), std::size(edges)); ++i) {
      const int size = std::clamp(values[i], 0, 0x7FFF);
      TdxDockControl* dock = bars_->EdgeDock(edges[i]);
      if (dock) IsVerticalDocking(edges[i]) ? dock->SetWidth(size) : dock->SetHeight(size);
    }
  });
}

// Older forms have them in a list. Their names may be others' by now.
void TdxBarManager::ReadOlderBars(TReader& reader) {
  std::vector<ObjectLink<TdxBar>> locked;
  const ScopeExit unlock([&] {
    for (const auto& bar : locked)
      if (bar) bar->NameLock() = false;
  });
  reader.ReadItems([&](int index) {
    TdxBar* bar = index < bars_->ItemCount() ? bars_->Item(index) : bars_->Add();
    bar->NameLock() = true;
    locked.emplace_back(bar);
    return bar;
  });
}

void TdxBarManager::GetChildren(ChildWriter& write, TComponent* root) {
  if (!bars_ || bars_->IsDying()) return;
  for (TdxBar* bar : bars_->All())
    if (bar->Owner() == root) write.Child(bar);
  // Those that AddItem has made are the manager's own.
  for (TdxBarItem* item : items_)
    if ((item->Owner() == root || item->Owner() == this) && item->Category() >= 0)
      write.Child(item);
  for (TdxBarGroup* group : groups_)
    if (group->Owner() == root) write.Child(group);
}

// Bars come first, then items, then groups.
void TdxBarManager::SetChildOrder(TComponent* child, int order) {
  Inherited::SetChildOrder(child, order);
  order -= bars_->ItemCount();
  if (auto* item = Cast<TdxBarItem>(child); item && order >= 0 && order < ItemCount())
    MoveItem(static_cast<int>(std::ranges::find(items_, item) - items_.begin()), order);
  if (auto* group = Cast<TdxBarGroup>(child)) MoveGroup(group, order - ItemCount());
}

// --- Changes ---

void TdxBarManager::BeginUpdate() {
  ++lockCount_;
}

void TdxBarManager::EndUpdate(bool recalculate) {
  if (--lockCount_ == 0 && !IsDestroying()) UpdateBars(recalculate);
}

void TdxBarManager::UpdateBars(bool recalculate) {
  const Alive alive(this);
  for (TCustomdxBarContainerItem* container : Living(std::exchange(changedContainers_, {})))
    container->ContentChanged();
  if (!alive) return;
  if (TCustomdxBarControl* menu = changedSubMenu_.Get()) {
    changedSubMenu_ = nullptr;
    menu->RecalcAll();
  }
  {
    const ScopedValue waiting(areDocksWaiting_, true);
    for (TdxBar* bar : Living(bars_)) {
      const bool isChanged = bar->IsChanged();
      bar->SetChanged(false);
      if (isChanged && recalculate && bar->Control()) bar->Control()->RecalcAll();
    }
  }
  if (!alive) return;
  for (TdxDockControl* dock : Living(dockControls_)) {
    dock->DeleteEmptyRows();
    dock->UpdateDock();
  }
}

void TdxBarManager::UpdateChangedBarsLater() {
  EventLoop::Instance().PostOnce(EventLoop::Callback::Of<&TdxBarManager::UpdateChangedBars>(this));
}

void TdxBarManager::UpdateChangedBars() {
  InOneUpdate(this, [] {});
}

void TdxBarManager::RecalcAllBars() {
  InOneUpdate(this, [this] {
    for (TdxBar* bar : Living(bars_)) bar->SetChanged(true);
  });
}

void TdxBarManager::AddChangedContainer(TCustomdxBarContainerItem* value) {
  if (std::ranges::find(changedContainers_, value, &ObjectLink<TCustomdxBarContainerItem>::Get) ==
      changedContainers_.end())
    changedContainers_.emplace_back(value);
}

void TdxBarManager::SetChangedSubMenu(TCustomdxBarControl* value) {
  // With a menu those that belong to it are measured, too.
  if (!changedSubMenu_ || changedSubMenu_->IsChildBarControl(value)) changedSubMenu_ = value;
}

// --- Bars ---

TdxBar* TdxBarManager::BarByName(const std::string& name) const {
  for (TdxBar* bar : bars_->All())
    if (bar->Name() == name) return bar;
  return nullptr;
}
TdxBar* TdxBarManager::BarByCaption(const std::string& caption) const {
  for (TdxBar* bar : bars_->All())
    if (bar->Caption() == caption) return bar;
  return nullptr;
}
TdxBarControl* TdxBarManager::MainMenuControl() const {
  return mainMenuBar_ ? mainMenuBar_->Control() : nullptr;
}

namespace {

template <class Text>
std::string FirstFree(const std::string& prefix, const std::vector<TdxBar*>& bars, Text text,
                      const TComponent* form = nullptr) {
  std::unordered_set<std::string> taken;
  for (const TdxBar* bar : bars) taken.insert(std::invoke(text, bar));
  return NumberedName(prefix, [&](const std::string& name) {
    return taken.contains(name) || (form && form->FindComponent(name));
  });
}

}  // namespace

std::string TdxBarManager::GetUniqueBarName(const std::string& prefix) const {
  // A toolbar that is just ending has left the others, but still has its name.
  return FirstFree(prefix, bars_->All(), &TdxBar::Name, Owner());
}
std::string TdxBarManager::GetUniqueBarCaption(const std::string& prefix) const {
  return FirstFree(prefix, bars_->All(), &TdxBar::Caption);
}

TdxBar* TdxBarManager::AddToolBar(bool isMainMenu, bool askName) {
  std::string caption = GetUniqueBarCaption(ResourceStringText(dxSBAR_TOOLBARNEWNAME));
  if (askName && !AskBarName(BarNameUse::AddToolbar, caption, this)) return nullptr;
  ObjectLink<TdxBar> bar;
  InOneUpdate(this, [&] {
    bar = bars_->Add();
    if (!bar) return;  // a handler has taken it away again
    bar->SetUsersOwn(askName);
    bar->SetCaption(caption);
    // Where it floats once it leaves its dock: beside the form.
    const TWinControl* owner = OwnerControl();
    const TPoint corner{owner->Left(), owner->Top()};
    const TRect area = MonitorFromPoint(corner).WorkArea;
    const int beside = corner.X - 50;
    bar->SetFloatLeft(beside < area.Left ? corner.X + owner->Width() + 10 : beside);
    bar->SetFloatTop(corner.Y < area.Top ? area.Top + 10 : corner.Y);
    bar->SetDockingStyle(dsTop);
    if (bar) bar->SetRow(isMainMenu ? 0 : bars_->EdgeDock(dsTop)->RowCount());
    if (bar) bar->SetIsMainMenu(isMainMenu);
    if (bar) bar->SetVisible(true);
  });
  if (bar) GetBarDesignController()->SelectObject(bar.Get());
  return bar.Get();
}

void TdxBarManager::EditToolBarName(TdxBar* bar) {
  const ObjectLink renamed(bar);
  std::string caption = bar->Caption();
  if (AskBarName(BarNameUse::RenameToolbar, caption, this, bar) && renamed)
    renamed->SetCaption(caption);
}

bool TdxBarManager::CanDocking(TdxBar* bar, TdxBarDockingStyle style, TdxDockControl* dock) {
  const bool isPlaced = dock && !bars_->IsEdgeDock(dock);
  bool can = !bar->NotDocking().Has(style) &&
             (isPlaced ? dock->CanDockBar(bar->Control()) : !notDocking_.Has(style));
  OnDocking(bar, style, dock, can);
  return can;
}

void TdxBarManager::RegisterDockControl(TdxDockControl* dock) {
  dockControls_.push_back(dock);
}
void TdxBarManager::UnregisterDockControl(TdxDockControl* dock) {
  std::erase(dockControls_, dock);
  if (bars_) bars_->ForgetDock(dock);
}

// --- Items ---

TdxBarItem* TdxBarManager::Item(int index) const {
  return index >= 0 && index < ItemCount() ? items_[static_cast<std::size_t>(index)] : nullptr;
}
TdxBarItem* TdxBarManager::ItemByName(const std::string& name) const {
  for (TdxBarItem* item : items_)
    if (SameIdentifier(item->Name(), name)) return item;
  return nullptr;
}

TdxBarItem* TdxBarManager::AddItem(ClassRef<TdxBarItem> itemClass) {
  TdxBarItem* item = itemClass.New(static_cast<TComponent*>(this));
  item->SetCategory(DefaultCategory());
  return item;
}

void TdxBarManager::RegisterItem(TdxBarItem* item) {
  items_.push_back(item);
  KeptItemNames::Forget();
  CustomizedBarsChanged(this);
}
void TdxBarManager::UnregisterItem(TdxBarItem* item) {
  std::erase(items_, item);
  KeptItemNames::Forget();
  CustomizedBarsChanged(this);
}
void TdxBarManager::MoveItem(int from, int to) {
  TdxBarItem* item = items_.at(static_cast<std::size_t>(from));
  items_.erase(items_.begin() + from);
  items_.insert(items_.begin() + to, item);
  KeptItemNames::Forget();
  DesignerModified();
}
void TdxBarManager::PlaceInCategory(TdxBarItem* item) {
  KeptItemNames::Forget();
  const auto last = std::find_if(items_.rbegin(), items_.rend(), [item](const TdxBarItem* other) {
    return other != item && other->Category() == item->Category();
  });
  const auto place = std::ranges::find(items_, item);
  if (last != items_.rend() && place != items_.end()) {
    const auto after = last.base();
    place < after ? std::rotate(place, place + 1, after) : std::rotate(after, place, place + 1);
  }
  DesignerModified();
}

std::string TdxBarManager::GetUniqueItemName(ClassRef<TdxBarItem> itemClass) const {
  return NumberedName(std::string(itemClass.Name().substr(1)),
                      [this](const std::string& name) { return ItemByName(name); });
}

void TdxBarManager::SetCategories(TStrings* value) {
  categories_->Assign(value);
}
TdxBarGroup* TdxBarManager::CreateGroup() {
  return New<TdxBarGroup>(Owner());
}
void TdxBarManager::MoveGroup(TdxBarGroup* group, int index) {
  std::erase(groups_, group);
  groups_.insert(groups_.begin() + std::clamp(index, 0, static_cast<int>(groups_.size())), group);
}
int TdxBarManager::DefaultCategory() const {
  return std::max(categories_->IndexOf(ResourceStringText(dxSBAR_DEFAULTCATEGORYNAME)), 0);
}

// --- Look ---

int TdxBarManager::PainterKind() const {
  if (style_ == bmsXP) return themeAvailable_ ? 3 : 1;
  if (style_ != bmsUseLookAndFeel) return style_;
  if (lookAndFeel_->NativeStyle() && themeAvailable_) return 3;
  if (lookAndFeel_->SkinPainter()) return 5;
  constexpr int kinds[] = {1, 0, 2, 4};  // by TcxLookAndFeelKind
  return kinds[lookAndFeel_->Kind()];
}

ClassRef<TdxBarPainter> TdxBarManager::GetPainterClass() {
  return BarPainterClass(PainterKind());
}

void TdxBarManager::ChangeStyle() {
  if (isChangingStyle_ || IsDestroying()) return;
  const ScopedValue changing(isChangingStyle_, true);
  themeAvailable_ = ThemesAvailableFor({tcToolBar, tcMenu});
  brushes_->Update();
  TdxCachedImageOptions::ForgetAll();  // disabled ones have system colours
  Free(painter_);
  painter_ = GetPainterClass().New();
  if (!bars_) return;  // it is being made
  InOneUpdate(this, [&] {
    for (const TdxBar* bar : Living(bars_))
      if (TdxBarControl* control = bar->Control()) control->PainterChanged();
    RecalcAllBars();
  });
  for (ObjectLink open(GetActiveBarControl()); open; open = open->ParentBar())
    if (open->GetKind() == bkSubMenu && open->BarManager() == this) open->PainterChanged();
  for (TdxDockControl* dock : Living(dockControls_)) dock->BackgroundChanged();
  CustomizedStyleChanged(this);
}

void TdxBarManager::AssignLookAndFeel(TcxLookAndFeel* target) {
  painter_->AssignLookAndFeel(this, target);
}

void TdxBarManager::SetStyle(TdxBarManagerStyle value) {
  if (Store(style_, value)) ChangeStyle();
}
void TdxBarManager::SetBackgrounds(TdxBarBackgrounds* value) {
  backgrounds_->Assign(value);
}

void TdxBarManager::ReadSystemFont() {
  const ScopedValue taking(takingFont_, true);
  font_->SetHandle(CreateFontIndirect(GetNonClientMetrics().MenuFont));
}

void TdxBarManager::SetFont(TFont* value) {
  font_->Assign(value);
}
void TdxBarManager::SetUseSystemFont(bool value) {
  if (Store(useSystemFont_, value) && value) ReadSystemFont();
}

void TdxBarManager::SetScaled(bool value) {
  if (Store(scaled_, value) && value && !useSystemFont_) TakeSystemFontHeight();
}
void TdxBarManager::TakeSystemFontHeight() {
  const ScopedValue taking(takingFont_, true);
  font_->SetHeight(GetNonClientMetrics().MenuFont.lfHeight);
}

void TdxBarManager::FontChanged(TObject*) {
  if (!takingFont_) {
    useSystemFont_ = false;
    if (scaled_ && !IsIn(csLoading)) TakeSystemFontHeight();  // it may be told later not to be
  }
  if (IsDying()) return;
  editFont_->Assign(font_);
  systemFontHandlers_->InvokeAll(this, nullptr);
  for (TdxBar* bar : Living(bars_)) bar->TakeManagerFont();
  for (TdxBarComponent* menu : Living(popupMenus_))
    if (auto* popup = Cast<TdxBarCustomPopupMenu>(menu)) popup->TakeManagerFont();
}

void TdxBarManager::SetButtonArrowWidth(int value) {
  if (value > 1) Put(buttonArrowWidth_, value);
}
void TdxBarManager::SetLargeButtonArrowWidth(int value) {
  if (value > 1) Put(largeButtonArrowWidth_, value);
}
void TdxBarManager::SetSunkenBorder(bool value) {
  if (!Store(sunkenBorder_, value)) return;
  for (TdxDockControl* dock : Living(dockControls_)) dock->UpdateFrames();
}
void TdxBarManager::SetHideFloatingBarsWhenInactive(bool value) {
  if (Store(hideFloatingBarsWhenInactive_, value) && !IsLoading())
    ownerWindow_->UpdateFloatingBars();
}
void TdxBarManager::SetWaitForDockingTime(int value) {
  if (value >= 0) waitForDockingTime_ = value;
}
void TdxBarManager::SetNotDocking(TdxBarDockingStyles value) {
  if (Store(notDocking_, value)) ChangeStyle();
}

TColor TdxBarManager::DockColor() const {
  return autoDockColor_ ? OwnerControl()->Color() : dockColor_;
}
void TdxBarManager::SetDockColor(TColor value) {
  dockColor_ = value;
  autoDockColor_ = false;
  for (TdxDockControl* dock : dockControls_) dock->UpdateDockColor();
}
void TdxBarManager::SetAutoDockColor(bool value) {
  if (!Store(autoDockColor_, value)) return;
  for (TdxDockControl* dock : dockControls_) dock->UpdateDockColor();
}

// --- Menus and hints ---

void TdxBarManager::SetHelpButtonGlyph(TBitmap* value) {
  helpButtonGlyph_->Assign(value);
}
void TdxBarManager::HelpButtonGlyphChanged(TObject*) {
  DesignerModified();
}

void TdxBarManager::ShowCustomizingHelp() {
  if (IsDesigning()) return;
  const Alive alive(this);
  OnHelpButtonClick(this);
  if (alive && HelpContext) Application()->OnHelp({.Context = HelpContext});
}

bool TdxBarManager::IsRecentItemsStyle() const {
  return style_ == bmsUseLookAndFeel ? PainterKind() != 0 : style_ != bmsStandard;
}
void TdxBarManager::SetMostRecentItemsPercents(int value) {
  mostRecentItemsPercents_ = std::clamp(value, 0, 100);
}
int TdxBarManager::RecentUseCount() const {
  if (mostRecentItemsPercents_ == 100) return 0;
  int count = 1;
  while (count * (100 - mostRecentItemsPercents_) / 100 == 0) ++count;
  return count;
}
bool TdxBarManager::CanReset() const {
  return storage_->IsLoaded() && AllowReset;
}
void TdxBarManager::SetPopupMenuLinks(TdxBarPopupMenuLinks* value) {
  popupMenuLinks_->Assign(value);
}

void TdxBarManager::ShowItemHint(bool show, const std::string& text, TObject* object) {
  BarHints* hints = GetBarHints();
  if (!hints || IsCustomizingOrDesigning()) return;
  show&& showHint_ ? hints->Show(this, text, object) : hints->Hide();
}

void TdxBarManager::Customizing(bool value) {
  if (value == isCustomizing_ || (value && ActiveCustomizationForm())) return;
  const Alive alive(this);
  CloseActiveBarControl();
  for (const TdxBar* bar : Living(bars_))
    if (TdxBarControl* control = bar->Control()) control->HotSelectControl(nullptr);
  if (!alive) return;
  isCustomizing_ = value;
  GetBarDesignController()->ClearDesignSelection();
  InOneUpdate(this, [this] {
    for (TdxBar* bar : Living(bars_)) bar->ItemLinks()->RebuildLists();
    for (TdxBarItem* item : Living(items_))
      if (TdxBarItemLinks* links = item->GetItemLinks()) links->RebuildLists();
    RecalcAllBars();
  });
  if (alive) value ? ShowCustomizationForm(this) : HideCustomizationForm(this);
}

void TdxBarManager::ImagesChanged(bool hotOnes) {
  if (IsLoading() || IsDestroying()) return;
  if (!hotOnes) return RecalcAllBars();
  for (TdxBarItem* item : Living(Items()))
    if (item->HasHotImage()) item->UpdateLinkControls();
}

void TdxBarManager::DesignerModified() {
  CustomizedBarsChanged(this);
  if (!IsLoading() && !IsUpdateLocked() && !IsDestroying()) isModified_ = true;
}
