#pragma once

#include <string>
#include <vector>

#include "BarTypes.h"
#include "ControlTypes.h"
#include "Store.h"
#include "TColor.h"
#include "TcxLookAndFeel.h"
#include "TdxBarComponentList.h"
#include "TdxBarImageOptions.h"
#include "TdxBars.h"

class TWinControl;
class BarBrushes;
class BarLayoutStorage;
class BarMdiMerging;
class BarOwnerWindow;
class TCustomForm;
class TBitmap;
class TStrings;
class TCustomdxBarContainerItem;
class TcxEventHandlerCollection;
class TdxBarBackgrounds;
class TdxBarDragInfo;
class TdxBarGroup;
class TdxBarItem;
class TdxBarItemControl;
class TdxBarManagerCategories;
class TdxBarPainter;
class TdxBarPopupMenuLinks;
class TdxThemeChangedNotificator;

using TdxBarEvent = Event<void(TdxBarManager* Sender, TdxBar* ABar)>;
using TdxBarItemLinkEvent = Event<void(TdxBarManager* Sender, TdxBarItemLink* AItemLink)>;
using TdxBarClickItemEvent = Event<void(TdxBarManager* Sender, TdxBarItem* ClickedItem)>;
using TdxBarShowPopupEvent = Event<void(TdxBarManager* Sender, TdxBarItemLinks* PopupItemLinks)>;
using TdxBarMergeEvent =
    Event<void(TdxBarManager* Sender, TdxBarManager* ChildBarManager, bool AddItems)>;
using TdxBarMergeItemLinkEvent = Event<void(
    TdxBarManager* Sender, TdxBarItemLinks* ADstItemLinks, TdxBarItemLinks* ASrcItemLinks,
    TdxBarItemLink* ASrcItemLink, TdxBarItemMergeKind& AMergeKind, int& AMergeIndex)>;
using TdxBarCanDockingEvent = Event<void(TdxBar* Sender, TdxBarDockingStyle Style,
                                         TdxDockControl* DockControl, bool& CanDocking)>;

// Everything that makes up the bars and menus of one form: bars, items, categories, docks, pictures
// and look. Its parts share the work: Storage keeps what the user changes, OwnerWindow follows the
// form, DragInfo moves items.
class TdxBarManager : public TComponent {
  PUBLISHED_CLASS(TdxBarManager, TComponent)
 public:
  // For a control, as a rule a form, that has no manager yet; nil stands for the main form.
  void Create(TComponent* owner) override;
  void Destroying() override;
  void Loaded() override;
  void SetName(const std::string& value) override;
  void Notification(TComponent* component, TOperation operation) override;
  void DefineProperties(TFiler* filer) override;
  void GetChildren(ChildWriter& write, TComponent* root) override;
  TComponent* GetChildOwner() override { return Owner(); }
  void SetChildOrder(TComponent* child, int order) override;

  // --- Parts ---
  TdxBars* Bars() const { return bars_; }
  TdxBarDragInfo& DragInfo() const { return *dragInfo_; }
  BarLayoutStorage& Storage() const { return *storage_; }
  BarOwnerWindow& OwnerWindow() const { return *ownerWindow_; }
  BarMdiMerging& MdiMerging() const { return *mdiMerging_; }
  BarBrushes& Brushes() const { return *brushes_; }

  // --- Changes: measured and painted once, at the end of the outermost lock ---
  void BeginUpdate();
  void EndUpdate(bool recalculate = true);
  bool IsUpdateLocked() const { return lockCount_ > 0; }
  void UpdateBars(bool recalculate);
  // After what is being handled now, once for all bars that ask for it.
  void UpdateChangedBarsLater();
  void UpdateChangedBars();
  // Docks place them once, after the last one.
  bool AreDocksWaiting() const { return areDocksWaiting_; }
  void RecalcAllBars();
  // A menu that changed under the lock.
  void SetChangedSubMenu(TCustomdxBarControl* value);
  // A container item that has other links since.
  void AddChangedContainer(TCustomdxBarContainerItem* value);

  // --- Bars ---
  TdxBar* BarByName(const std::string& name) const;
  TdxBar* BarByCaption(const std::string& caption) const;
  TdxBar* MainMenuBar() const { return mainMenuBar_; }
  void SetMainMenuBar(TdxBar* value) { mainMenuBar_ = value; }
  TdxBarControl* MainMenuControl() const;
  // Nil when the user gives it no name.
  TdxBar* AddToolBar(bool isMainMenu = false, bool askName = false);
  // The user gives it another caption, or not.
  void EditToolBarName(TdxBar* bar);
  // Each bar has only its own links until merging is resumed. `of` is whose bars go; nil: all.
  void SuspendMerging(TdxBarManager* of = nullptr);
  void ResumeMerging();
  std::string GetUniqueBarName(const std::string& prefix) const;
  std::string GetUniqueBarCaption(const std::string& prefix) const;
  virtual bool CanDocking(TdxBar* bar, TdxBarDockingStyle style, TdxDockControl* dock);
  bool HideFloatingBarsWhenInactive() const { return hideFloatingBarsWhenInactive_; }
  void SetHideFloatingBarsWhenInactive(bool value);
  // Bars go and come with the items of a category.
  bool AutoHideEmptyBars() const { return autoHideEmptyBars_; }
  void SetAutoHideEmptyBars(bool value);
  // ms that a floating bar waits before it docks
  int WaitForDockingTime() const { return waitForDockingTime_; }
  void SetWaitForDockingTime(int value);
  const std::vector<TdxDockControl*>& DockControls() const { return dockControls_; }
  void RegisterDockControl(TdxDockControl* dock);
  void UnregisterDockControl(TdxDockControl* dock);

  // --- Items, in the order of their categories ---
  int ItemCount() const { return static_cast<int>(items_.size()); }
  TdxBarItem* Item(int index) const;  // nil outside
  const std::vector<TdxBarItem*>& Items() const { return items_; }
  TdxBarItem* ItemByName(const std::string& name) const;
  TdxBarItem* AddItem(ClassRef<TdxBarItem> itemClass);
  void RegisterItem(TdxBarItem* item);
  void UnregisterItem(TdxBarItem* item);
  void MoveItem(int from, int to);
  // Behind the others of its category.
  void PlaceInCategory(TdxBarItem* item);
  std::string GetUniqueItemName(ClassRef<TdxBarItem> itemClass) const;
  TdxBarManagerCategories* Categories() const { return categories_; }
  void SetCategories(TStrings* value);
  std::vector<TdxBarItem*> GetItemsByCategory(int category) const;
  // For who customizes: only the items that he may see.
  std::vector<TdxBarItem*> GetVisibleItemsByCategory(int category) const;
  // Sets the items that have been as their category was. With AutoHideEmptyBars bars go and come
  // with their items.
  TdxBarItemVisible CategoryItemsVisible(int category) const;
  void SetCategoryItemsVisible(int category, TdxBarItemVisible value);
  // In the lists of who customizes.
  bool CategoryVisible(int category) const;
  void SetCategoryVisible(int category, bool value);
  // The one that new items go to.
  int DefaultCategory() const;
  const std::vector<TdxBarGroup*>& Groups() const { return groups_; }
  TdxBarGroup* CreateGroup();
  void MoveGroup(TdxBarGroup* group, int index);
  void RegisterGroup(TdxBarGroup* group) { groups_.push_back(group); }
  void UnregisterGroup(TdxBarGroup* group) { std::erase(groups_, group); }
  const std::vector<TdxBarComponent*>& PopupMenus() const { return popupMenus_; }
  void RegisterPopupMenu(TdxBarComponent* menu) { popupMenus_.push_back(menu); }
  void UnregisterPopupMenu(TdxBarComponent* menu) { std::erase(popupMenus_, menu); }

  // --- Look ---
  TdxBarManagerStyle Style() const { return style_; }
  void SetStyle(TdxBarManagerStyle value);
  TcxLookAndFeel* LookAndFeel() const { return lookAndFeel_; }
  void SetLookAndFeel(TcxLookAndFeel* value) { lookAndFeel_->Assign(value); }
  // What is painted now: 0 standard, 1 enhanced, 2 flat, 3 native, 4 Office 11, 5 a skin.
  int PainterKind() const;
  virtual ClassRef<TdxBarPainter> GetPainterClass();
  TdxBarPainter* DefaultPainter() const { return painter_; }
  void ChangeStyle();
  void AssignLookAndFeel(TcxLookAndFeel* target);
  bool ThemeAvailable() const { return themeAvailable_; }
  TdxBarImageOptions* ImageOptions() const { return imageOptions_; }
  void SetImageOptions(TdxBarImageOptions* value) { imageOptions_->Assign(value); }
  TdxBarBackgrounds* Backgrounds() const { return backgrounds_; }
  void SetBackgrounds(TdxBarBackgrounds* value);
  TFont* Font() const { return font_; }
  void SetFont(TFont* value);
  TFont* EditFont() const { return editFont_; }
  bool UseSystemFont() const { return useSystemFont_; }
  void SetUseSystemFont(bool value);
  // A font of the program's own is as large as the system's menus.
  bool Scaled() const { return scaled_; }
  void SetScaled(bool value);
  int ButtonArrowWidth() const { return buttonArrowWidth_; }
  void SetButtonArrowWidth(int value);
  int LargeButtonArrowWidth() const { return largeButtonArrowWidth_; }
  void SetLargeButtonArrowWidth(int value);
  bool AutoDockColor() const { return autoDockColor_; }
  void SetAutoDockColor(bool value);
  TColor DockColor() const;
  void SetDockColor(TColor value);
  bool SunkenBorder() const { return sunkenBorder_; }
  void SetSunkenBorder(bool value);
  bool AutoAlignBars() const { return autoAlignBars_; }
  void SetAutoAlignBars(bool value) { Put(autoAlignBars_, value); }
  TdxBarDockingStyles NotDocking() const { return notDocking_; }
  void SetNotDocking(TdxBarDockingStyles value);
  // At the end of the main menu; it calls OnCloseButtonClick.
  bool ShowCloseButton() const { return showCloseButton_; }
  void SetShowCloseButton(bool value) { Put(showCloseButton_, value); }
  bool FlatCloseButton() const { return flatCloseButton_; }
  void SetFlatCloseButton(bool value) { Put(flatCloseButton_, value); }

  // --- Menus ---
  TdxBarMenuAnimations MenuAnimations() const { return menuAnimations_; }
  void SetMenuAnimations(TdxBarMenuAnimations value) { PutOption(menuAnimations_, value); }
  bool MenusShowRecentItemsFirst() const { return menusShowRecentItemsFirst_; }
  void SetMenusShowRecentItemsFirst(bool value) { PutOption(menusShowRecentItemsFirst_, value); }
  bool IsRecentItemsStyle() const;
  bool ShowRecentItemsFirst() const { return IsRecentItemsStyle() && menusShowRecentItemsFirst_; }
  bool ShowFullMenusAfterDelay() const { return showFullMenusAfterDelay_; }
  void SetShowFullMenusAfterDelay(bool value) { PutOption(showFullMenusAfterDelay_, value); }
  int MostRecentItemsPercents() const { return mostRecentItemsPercents_; }
  void SetMostRecentItemsPercents(int value);
  // How often something new counts as used.
  int RecentUseCount() const;
  TdxBarPopupMenuLinks* PopupMenuLinks() const { return popupMenuLinks_; }
  void SetPopupMenuLinks(TdxBarPopupMenuLinks* value);

  // --- Keys: of this form's bars, then of those around it, then of others ---
  bool HandleShortCut(TShortCut shortCut);
  bool HandleManagerShortCut(TShortCut shortCut);  // only of its own bars and menus
  TdxBarItemLink* FindLinkByAccelerator(int key, TShiftState shift);

  // --- Hints ---
  bool ShowHint() const { return showHint_; }
  void SetShowHint(bool value) { PutOption(showHint_, value); }
  bool ShowShortCutInHint() const { return showShortCutInHint_; }
  void SetShowShortCutInHint(bool value) { PutOption(showShortCutInHint_, value); }
  // In the Customize window; it calls OnHelpButtonClick, then shows HelpContext.
  bool ShowHelpButton() const { return showHelpButton_; }
  void SetShowHelpButton(bool value) { PutOption(showHelpButton_, value); }
  TBitmap* HelpButtonGlyph() const { return helpButtonGlyph_; }
  void SetHelpButtonGlyph(TBitmap* value);
  void ShowCustomizingHelp();
  // For an object that tells what to show; nothing while customizing.
  void ShowItemHint(bool show, const std::string& text, TObject* object);
  void HideHint() { ShowItemHint(false, {}, nullptr); }

  // --- What the user changes is kept there ---
  const std::string& RegistryPath() const { return registryPath_; }
  void SetRegistryPath(const std::string& value);

  // --- State ---
  bool IsLoading() const { return IsIn(csLoading); }
  // From a stored layout.
  bool IsRestoringBars() const;
  bool IsDestroying() const { return IsIn(csDestroying); }
  bool IsDesigning() const { return IsIn(csDesigning); }
  bool IsCustomizing() const { return isCustomizing_; }
  bool IsCustomizingOrDesigning() const { return isCustomizing_ || IsDesigning(); }
  // Opens the Customize window, or closes it.
  void Customizing(bool value);
  bool CanReset() const;
  // The selected or hot item of all its bars.
  TdxBarItemControl* SelectedItem() const;
  void SetSelectedItem(TdxBarItemControl* value);
  TCustomdxBarControl* FocusedBarControl() const;
  void SetFocusedBarControl(TCustomdxBarControl* value);
  bool MainFormActive() const { return mainFormActive_; }
  void SetMainFormActive(bool value) { mainFormActive_ = value; }
  // A window inside the form fills it.
  bool IsMDIMaximized() const { return isMDIMaximized_; }
  void SetMDIMaximized(bool value) { isMDIMaximized_ = value; }
  TWinControl* OwnerControl() const;
  TCustomForm* GetMainForm() const;
  HWND MainWindow() const;

  // --- For a form designer: nothing happens without one ---
  void DesignerModified();
  bool IsModified() const { return isModified_; }

  bool AllowCallFromAnotherForm = false;
  bool AllowReset = true;
  bool AlwaysMerge = false;
  bool AlwaysSaveText = false;
  bool CanCustomize = true;
  bool ShowHintForDisabledItems = true;
  bool StoreInIniFile = false;
  bool StoreInRegistry = false;
  bool UseF10ForMenu = true;
  bool UseFullReset = false;
  int HelpContext = 0;
  std::string IniFileName;

  TdxBarEvent OnBarAdd;
  TdxBarEvent OnBarAfterReset;
  TdxBarEvent OnBarBeforeReset;
  TdxBarEvent OnBarClose;
  TdxBarEvent OnBarDelete;
  TdxBarEvent OnBarDockingStyleChange;
  TdxBarEvent OnBarVisibleChange;
  TdxBarItemLinkEvent OnItemLinkAdd;
  TdxBarItemLinkEvent OnItemLinkChange;
  TdxBarItemLinkEvent OnItemLinkDelete;
  TdxBarMergeItemLinkEvent OnMergeItemLink;
  TdxBarMergeEvent OnMenuMerge;
  TdxBarMergeEvent OnMerge;
  TdxBarCanDockingEvent OnDocking;
  TdxBarClickItemEvent OnClickItem;
  TdxBarShowPopupEvent OnShowCustomizingPopup;
  TdxBarShowPopupEvent OnShowToolbarsPopup;
  TNotifyEvent OnShowCustomizingForm;
  TNotifyEvent OnHideCustomizingForm;
  TNotifyEvent OnCloseButtonClick;
  TNotifyEvent OnHelpButtonClick;

  virtual void DoClickItem(TdxBarItem* item) { OnClickItem(this, item); }

  // Who stores something beside the layout hears of it (args: a BarIniPlace).
  TcxEventHandlerCollection* ReadIniFileHandlers() const { return readIniFileHandlers_; }
  TcxEventHandlerCollection* WriteIniFileHandlers() const { return writeIniFileHandlers_; }
  TcxEventHandlerCollection* MDIStateHandlers() const { return mdiStateHandlers_; }
  TcxEventHandlerCollection* SystemFontHandlers() const { return systemFontHandlers_; }

 protected:
  void Destroy() override;
  void FreeParts() override;

 private:
  friend class TdxBarImageOptions;
  void ThemeChanged() { ChangeStyle(); }
  void HelpButtonGlyphChanged(TObject* sender);
  void ReadOlderBars(TReader& reader);
  void LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) { ChangeStyle(); }
  void FontChanged(TObject* sender);
  void ReadSystemFont();
  void TakeSystemFontHeight();
  void ImagesChanged(bool hotOnes);
  bool IsDockColorStored() const { return !autoDockColor_; }
  // Refreshes the bars if the option is another now.
  template <class T>
  void Put(T& field, T value) {
    if (Store(field, value)) RecalcAllBars();
  }
  // Only the form has changed by it.
  template <class T>
  void PutOption(T& field, T value) {
    if (Store(field, value)) DesignerModified();
  }
  void HideEmptyBars(const std::vector<TdxBar*>& filledBefore);
  void ShowFilledBars();

  TdxBars* bars_ = nullptr;
  TdxBar* mainMenuBar_ = nullptr;
  TdxBarDragInfo* dragInfo_ = nullptr;
  BarLayoutStorage* storage_ = nullptr;
  BarOwnerWindow* ownerWindow_ = nullptr;
  BarMdiMerging* mdiMerging_ = nullptr;
  BarBrushes* brushes_ = nullptr;
  TdxBarPainter* painter_ = nullptr;
  TcxLookAndFeel* lookAndFeel_ = nullptr;
  TdxThemeChangedNotificator* themeNotificator_ = nullptr;
  TdxBarImageOptions* imageOptions_ = nullptr;
  TdxBarBackgrounds* backgrounds_ = nullptr;
  TdxBarManagerCategories* categories_ = nullptr;
  TdxBarPopupMenuLinks* popupMenuLinks_ = nullptr;
  TcxEventHandlerCollection* readIniFileHandlers_ = nullptr;
  TcxEventHandlerCollection* writeIniFileHandlers_ = nullptr;
  TcxEventHandlerCollection* mdiStateHandlers_ = nullptr;
  TcxEventHandlerCollection* systemFontHandlers_ = nullptr;
  TFont* font_ = nullptr;
  TFont* editFont_ = nullptr;
  TBitmap* helpButtonGlyph_ = nullptr;
  std::vector<TdxBarItem*> items_;
  std::vector<TdxBarGroup*> groups_;
  std::vector<TdxBarComponent*> popupMenus_;
  std::vector<TdxDockControl*> dockControls_;
  ObjectLink<TdxBarItemControl> selectedItem_;
  ObjectLink<TCustomdxBarControl> focusedBarControl_;
  ObjectLink<TCustomdxBarControl> changedSubMenu_;
  std::vector<ObjectLink<TCustomdxBarContainerItem>> changedContainers_;
  std::string registryPath_;
  int lockCount_ = 0;
  int buttonArrowWidth_ = 11;
  int largeButtonArrowWidth_ = 13;
  int mostRecentItemsPercents_ = 95;
  int waitForDockingTime_ = 21;
  TColor dockColor_ = clBtnFace;
  TdxBarDockingStyles notDocking_;
  TdxBarManagerStyle style_ = bmsEnhanced;
  TdxBarMenuAnimations menuAnimations_ = maNone;
  bool themeAvailable_ = false;
  bool useSystemFont_ = true;
  bool takingFont_ = false;
  bool autoDockColor_ = true;
  bool autoAlignBars_ = false;
  bool sunkenBorder_ = false;
  bool showCloseButton_ = false;
  bool flatCloseButton_ = false;
  bool scaled_ = true;
  bool hideFloatingBarsWhenInactive_ = true;
  bool autoHideEmptyBars_ = false;
  bool menusShowRecentItemsFirst_ = true;
  bool showFullMenusAfterDelay_ = true;
  bool showHint_ = true;
  bool showShortCutInHint_ = false;
  bool showHelpButton_ = false;
  bool areDocksWaiting_ = false;
  bool isCustomizing_ = false;
  bool isChangingStyle_ = false;
  bool mainFormActive_ = false;
  bool isMDIMaximized_ = false;
  bool isModified_ = false;
};
