#pragma once

#include <string>

#include "EnumNames.h"
#include "Event.h"
#include "IdxBarNavigationOwner.h"
#include "IdxSkin.h"
#include "RibbonFormTypes.h"
#include "RibbonTypes.h"
#include "Set.h"
#include "TcxControl.h"
#include "TdxBarManager.h"
#include "TdxCustomBarSkin.h"

class RibbonLayout;
class TcxEventHandlerCollection;
class TdxBarAccessibilityHelper;
class TdxBarScreenTip;
class TdxCustomRibbon;
class TdxCustomRibbonSkin;
class TdxRibbonApplicationButton;
class TdxRibbonBarPainter;
class TdxRibbonContexts;
class TdxRibbonController;
class TdxRibbonFonts;
class TdxRibbonFormCaptionHelper;
class TdxRibbonGroupsDockControlSite;
class TdxRibbonPainter;
class TdxRibbonQuickAccessToolbar;
class TdxRibbonTab;
class TdxRibbonTabCollection;
class TdxRibbonTabGroup;
class TdxRibbonTabGroupsPopupWindow;
class TdxRibbonViewInfo;

// The entries of the menu that a right click on the ribbon opens.
// With rpmiItems, what is in the menu already stays.
NAMED_ENUM(TdxRibbonPopupMenuItem, rpmiItems, rpmiMoreCommands, rpmiQATPosition,
           rpmiQATAddRemoveItem, rpmiMinimizeRibbon)
using TdxRibbonPopupMenuItems = Set<TdxRibbonPopupMenuItem>;

using TdxRibbonApplicationButtonClickEvent = Event<void(TdxCustomRibbon* Sender, bool& Handled)>;
using TdxRibbonEvent = Event<void(TdxCustomRibbon* Sender)>;
using TdxRibbonTabChangingEvent =
    Event<void(TdxCustomRibbon* Sender, TdxRibbonTab* NewTab, bool& Allow)>;
using TdxRibbonTabGroupNotifyEvent =
    Event<void(TdxCustomRibbon* Sender, TdxRibbonTab* Tab, TdxRibbonTabGroup* Group)>;
using TdxRibbonClickOutsideEvent =
    Event<void(TdxCustomRibbon* Sender, HWND Window, TShiftState Shift, TPoint Point, bool& Allow)>;

// The ribbon: a row of tabs above the toolbars of the active tab. It has no commands of its own:
// each group is a toolbar of its bar manager.
//
// Its parts share the work: the tabs are the model (tabs), the view info knows where everything
// lies, the painter draws by the skin, the controller follows the mouse, and the docks make the
// groups fit (groups).
class TdxCustomRibbon : public TcxControl,
                        public virtual IdxSkin,
                        public virtual IdxBarNavigationOwner,
                        public virtual IdxRibbonFormNonClientPainter {
  PUBLISHED_CLASS(TdxCustomRibbon, TcxControl)
 public:
  // For a form that has none yet; nil stands for the main form.
  void Create(TComponent* owner) override;

  // --- Parts ---
  TdxRibbonTabCollection* Tabs() const { return tabs_; }
  TdxRibbonContexts* Contexts() const { return contexts_; }
  void SetContexts(TdxRibbonContexts* value);
  TdxRibbonApplicationButton* ApplicationButton() const { return applicationButton_; }
  void SetApplicationButton(TdxRibbonApplicationButton* value);
  TdxRibbonQuickAccessToolbar* QuickAccessToolbar() const { return quickAccessToolbar_; }
  void SetQuickAccessToolbar(TdxRibbonQuickAccessToolbar* value);
  TdxRibbonFonts* Fonts() const { return fonts_; }
  void SetFonts(TdxRibbonFonts* value);
  TdxRibbonViewInfo& ViewInfo() const { return *viewInfo_; }
  TdxRibbonController& Controller() const { return *controller_; }
  TdxRibbonPainter& Painter() const { return *painter_; }
  // Draws the groups and the menus.
  TdxRibbonBarPainter* GroupsPainter() const { return groupsPainter_; }
  TdxRibbonGroupsDockControlSite* GroupsSite() const { return groupsSite_; }

  // --- Changes: laid out and painted once, at the end of the outermost lock ---
  void BeginUpdate() { ++lockCount_; }
  void EndUpdate();
  // Nothing has changed after all.
  void CancelUpdate() { --lockCount_; }
  // There is no window yet, or no peace.
  bool IsLocked() const;
  void Changed();

  // --- Tabs ---
  TdxRibbonTab* ActiveTab() const { return activeTab_; }
  void SetActiveTab(TdxRibbonTab* value);
  int TabCount() const;
  TdxRibbonTab* VisibleTab(int index) const;  // nil outside
  // The nearest one with a header, first from this place to the right.
  TdxRibbonTab* FindVisibleTab(int from) const;
  TdxRibbonTab* FindVisibleTab(const TdxRibbonTab* from) const;
  // The active tab has no header any longer.
  void LeaveActiveTab(int index);
  // A tab has a header now; it is the active one if there was none.
  void TabShown();
  void TabAdded(TdxRibbonTab* tab);
  void TabRemoved(TdxRibbonTab* tab, int index);
  bool CanChangeTabByWheel() const;

  // --- Minimized: the groups show only on demand ---
  bool ShowTabGroups() const { return showTabGroups_; }
  void SetShowTabGroups(bool value);
  bool AreTabGroupsShown() const;
  bool IsTabGroupsPopupShown() const;
  void ShowTabGroupsPopup();
  void CloseTabGroupsPopup();
  TdxRibbonTabGroupsPopupWindow* TabGroupsPopup() const { return popup_; }
  // The form is too small for a ribbon.
  bool IsHidden() const { return isHidden_; }
  void SetHidden(bool value) { isHidden_ = value; }

  // --- Bars ---
  TdxBarManager* BarManager() const { return manager_; }
  void SetBarManager(TdxBarManager* value);
  bool HasUsableBarManager() const { return manager_ && !manager_->IsDestroying(); }
  TdxRibbonPopupMenuItems PopupMenuItems() const { return popupMenuItems_; }
  void SetPopupMenuItems(TdxRibbonPopupMenuItems value);
  virtual TdxRibbonPopupMenuItems GetPopupMenuItems();
  virtual void ShowRibbonPopupMenu();
  // False when there is none, or the program did something else.
  bool ShowApplicationMenu();
  void ClickApplicationButton();
  bool IsApplicationMenuShown() const { return isApplicationMenuShown_; }

  // What the keyboard walks; key tips begin there.
  TdxBarAccessibilityHelper* AccessibilityHelper();
  TdxBarAccessibilityHelper* MenuOpenerHelper() override;

  // --- Look ---
  TdxCustomRibbonSkin* RibbonSkin() const;
  std::string RibbonSkinName() const;
  void SetRibbonSkinName(const std::string& value);
  bool Fading() const { return fading_; }
  void SetFading(bool value);
  bool IsFadingActive() const;
  TdxBarScreenTip* HelpButtonScreenTip() const { return helpButtonScreenTip_; }
  void SetHelpButtonScreenTip(TdxBarScreenTip* value);
  // With a handler there is a help button.
  const TdxRibbonEvent& OnHelpButtonClick() const { return onHelpButtonClick_; }
  void SetOnHelpButtonClick(TdxRibbonEvent value);
  // The settings of fonts or skin are others.
  void RefreshLook();
  // Who looks like the ribbon hears of another skin.
  TcxEventHandlerCollection* SkinChangeHandlers() const { return skinChangeHandlers_; }

  // --- Sizes of groups ---
  int GetGroupRowHeight() const;
  int GetGroupContentHeight() const { return 3 * GetGroupRowHeight(); }
  int GetGroupCaptionHeight() const;
  // With its frame and caption.
  int GetGroupHeight();
  void UpdateHeight();

  // --- The form's caption: painted by the ribbon in a TdxRibbonHostForm that wants it ---
  bool SupportNonClientDrawing() const { return supportNonClientDrawing_; }
  void SetSupportNonClientDrawing(bool value);
  // Nil while the desktop paints it.
  TdxRibbonFormCaptionHelper* FormCaptionHelper() const { return captionHelper_; }
  // A child window's, or a document's name: it stands before the form's own text.
  const std::string& MDIChildCaption() const { return mdiChildCaption_; }
  void SetMDIChildCaption(const std::string& value);
  // A status bar that the frame goes around (IdxRibbonFormBorderPart).
  void AddFormPart(TObject* part);
  void RemoveFormPart(TObject* part);

  // --- IdxRibbonFormNonClientPainter ---
  void DrawRibbonFormCaption(TcxCanvas* canvas, const TRect& bounds,
                             const TdxRibbonFormCaptionData& form,
                             const std::string& caption) override;
  void DrawRibbonFormBorders(TcxCanvas* canvas, const TdxRibbonFormCaptionData& form,
                             const TRect& widths) override;
  void DrawRibbonFormCaptionButton(TcxCanvas* canvas, const TRect& bounds, CaptionButtonState state,
                                   CaptionGlyph glyph) override;
  HRGN CreateApplicationButtonRegion() override;
  HRGN CreateContextsRegion() override;
  int GetFormCaptionHeight() override;
  TColor GetStatusBarColor() override;
  int GetLoadedHeight() override { return loadedHeight_; }
  std::string GetFormCaptionText() override;
  TRect GetFormBorders() override;
  bool HasStatusBar() override { return FormStatusBar() != nullptr; }
  void UpdateFormCaption() override { Changed(); }
  void UpdateHiddenState() override;
  void RepaintNonClientArea() override;

  // --- IdxSkin: how bars draw their parts ---
  void DrawBackground(HDC dc, const TRect& rect, int part, int state) override;
  void DrawCaption(HDC dc, const std::string& text, const TRect& rect, int part,
                   int state) override;
  TRect GetCaptionRect(const TRect& rect, int part) override;
  TRect GetContentOffsets(int part) override;
  std::string GetSkinName() override;
  TColor GetPartColor(int part, int state = 0) override;
  int GetPartSize(int part) override;

  TdxRibbonApplicationButtonClickEvent OnApplicationButtonClick;
  TdxRibbonEvent OnMoreCommands;
  TdxRibbonEvent OnTabChanged;
  TdxRibbonTabChangingEvent OnTabChanging;
  TdxRibbonTabGroupNotifyEvent OnTabGroupCollapsed;
  TdxRibbonTabGroupNotifyEvent OnTabGroupExpanded;
  TdxRibbonClickOutsideEvent OnTabGroupsPopupClickOutside;

  void ReadState(TReader* reader) override;
  void Loaded() override;
  void Notification(TComponent* component, TOperation operation) override;
  void GetChildren(ChildWriter& write, TComponent* root) override;
  void SetName(const std::string& value) override;
  void SetParent(TWinControl* value) override;
  void SetBounds(int left, int top, int width, int height) override;
  bool CanFocus() override { return false; }
  bool CanFocusOnClick() override { return false; }

 protected:
  void Destroy() override;
  void FreeParts() override;
  void CreateWnd() override;
  bool CanResize(int& width, int& height) override;
  void Paint() override;
  void Dispatch(TMessage& message) override;
  bool NeedsScrollBars() override { return false; }
  void BoundsChanged() override;
  void FontChanged() override;
  void LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) override;
  void VisibleChanged() override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseLeave(TControl* control) override;
  void CancelMouseOperations() override;
  bool DoMouseWheelDown(TShiftState shift, TPoint mousePos) override;
  bool DoMouseWheelUp(TShiftState shift, TPoint mousePos) override;

 private:
  void Calculate();
  void TakeFirstSkin();
  void GoAboveDocks();
  void BeginDesigning();
  void RefreshBars();
  void RefreshFormFrame();
  void AttachToForm();
  const IdxRibbonFormBorderPart* FormStatusBar();
  void ChangeTab(TdxRibbonTab* value, bool canRefuse);
  void SystemFontChanged(TObject* sender, const void* args);
  // With the layout of its bars (RibbonLayout.cpp).
  void LoadRibbonLayout(TObject* sender, const void* args);
  void SaveRibbonLayout(TObject* sender, const void* args);
  void MDIStateChanged(TObject* sender, const void* args);

  TdxRibbonTabCollection* tabs_ = nullptr;
  TdxRibbonContexts* contexts_ = nullptr;
  TdxRibbonApplicationButton* applicationButton_ = nullptr;
  TdxRibbonQuickAccessToolbar* quickAccessToolbar_ = nullptr;
  TdxRibbonFonts* fonts_ = nullptr;
  TdxRibbonViewInfo* viewInfo_ = nullptr;
  TdxRibbonController* controller_ = nullptr;
  TdxRibbonPainter* painter_ = nullptr;
  TdxRibbonBarPainter* groupsPainter_ = nullptr;
  TdxRibbonGroupsDockControlSite* groupsSite_ = nullptr;
  TdxRibbonTabGroupsPopupWindow* popup_ = nullptr;
  TcxEventHandlerCollection* skinChangeHandlers_ = nullptr;
  TdxBarManager* manager_ = nullptr;
  TdxBarAccessibilityHelper* helper_ = nullptr;
  TdxBarScreenTip* helpButtonScreenTip_ = nullptr;
  TdxRibbonTab* activeTab_ = nullptr;
  ObjectLink<TdxRibbonTab> designedTab_;  // the first one of a form that is being designed
  TdxRibbonFormCaptionHelper* captionHelper_ = nullptr;
  std::vector<ObjectLink<TObject>> formParts_;
  std::string mdiChildCaption_;
  std::shared_ptr<const RibbonLayout> loadedLayout_;  // waits for the tabs to be read
  TColor groupsColor_ = clNone;                       // of the context behind the groups
  int loadedHeight_ = 0;
  int frameCaptionHeight_ = 0;  // as the form's frame is painted
  TdxRibbonEvent onHelpButtonClick_;
  SkinUse skin_;
  int lockCount_ = 0;
  TdxRibbonPopupMenuItems popupMenuItems_{rpmiItems, rpmiMoreCommands, rpmiQATPosition,
                                          rpmiQATAddRemoveItem, rpmiMinimizeRibbon};
  bool isReady_ = false;
  bool isCalculating_ = false;
  bool needsCalculation_ = false;
  bool scrollsToActiveTab_ = false;  // as soon as the row of tabs is laid out
  bool isHidden_ = false;
  bool showTabGroups_ = true;
  bool fading_ = true;
  bool supportNonClientDrawing_ = false;
  bool isApplicationMenuShown_ = false;
};
