#pragma once

#include <optional>

#include "TcxControl.h"
#include "TcxTabSlants.h"
#include "TcxTabs.h"

class TChangeLink;
class TCustomImageList;
class TcxCustomTabControl;
class TcxPCCustomPainter;
class TcxPCGoDialog;
class TcxTimer;

using TcxPCCanCloseEvent = Event<void(TObject* Sender, bool& ACanClose)>;
using TcxTabChangingEvent = Event<void(TObject* Sender, bool& AllowChange)>;
using TcxDrawTabEvent = Event<void(TcxCustomTabControl* AControl, TcxTab* ATab, bool& DefaultDraw)>;
// May change the font in which a tab is measured and drawn.
using TcxDrawTabExEvent = Event<void(TcxCustomTabControl* AControl, TcxTab* ATab, TFont* Font)>;
using TcxGetTabImageEvent = Event<void(TObject* Sender, int TabIndex, int& ImageIndex)>;

// Tabs on one side of a page: in one row that scrolls, or in several. How large they are and what
// they look like is the painter's, which the style or the look-and-feel chooses.
//
// TabRows.cpp lays the tabs out, TabPlaces.cpp tells where each is, TabInput.cpp has mouse and
// keys. Tabs are known by their visible index there; -1 is none.
class TcxCustomTabControl : public TcxControl {
  PUBLISHED_CLASS(TcxCustomTabControl, TcxControl)
 public:
  void Create(TComponent* owner) override;
  void Loaded() override;
  void Notification(TComponent* component, TOperation operation) override;
  void DefineProperties(TFiler* filer) override;

  // --- Tabs ---
  TcxTabs* Tabs() const { return tabs_; }
  void SetTabs(TcxTabs* value) { tabs_->Assign(value); }
  int TabIndex() const { return tabIndex_; }
  virtual void SetTabIndex(int value);
  bool MultiSelect() const { return multiSelect_; }
  void SetMultiSelect(bool value) { multiSelect_ = value; }
  int IndexOfTabAt(int x, int y);
  // The page's place.
  TRect GetDisplayRect();
  // The width, or height, at which no tab is hidden.
  int GetSizeForAllTabs();
  // Shows other tabs of a single row.
  void ScrollBy(int count);

  // --- Look ---
  TcxPCStyleID Style() const { return style_; }
  void SetStyle(TcxPCStyleID value);
  TcxPCCustomPainter* Painter() const { return painter_; }
  bool Focusable() const { return focusable_; }
  void SetFocusable(bool value) { focusable_ = value; }
  bool HideTabs() const { return hideTabs_; }
  void SetHideTabs(bool value);
  bool HotTrack() const { return hotTrack_; }
  void SetHotTrack(bool value);
  int ImageBorder() const { return imageBorder_; }
  void SetImageBorder(int value) { Put(imageBorder_, value < 0 ? imageBorder_ : value); }
  TCustomImageList* Images() const { return images_; }
  void SetImages(TCustomImageList* value);
  int MaxRotatedTabWidth() const { return maxRotatedTabWidth_; }
  void SetMaxRotatedTabWidth(int value);
  bool MultiLine() const { return multiLine_; }
  void SetMultiLine(bool value) { Put(multiLine_, value); }
  TcxPCNavigatorPosition NavigatorPosition() const { return navigatorPosition_; }
  void SetNavigatorPosition(TcxPCNavigatorPosition value) { Put(navigatorPosition_, value); }
  TcxPCOptions Options() const { return options_; }
  void SetOptions(TcxPCOptions value) { Put(options_, value); }
  bool OwnerDraw() const { return ownerDraw_; }
  void SetOwnerDraw(bool value);
  bool RaggedRight() const { return raggedRight_; }
  void SetRaggedRight(bool value) { Put(raggedRight_, value); }
  // Turns the tabs across their row.
  bool Rotate() const { return rotate_; }
  void SetRotate(bool value);
  // Of several rows, those after the selected tab's go to the other side of the page.
  bool ScrollOpposite() const { return scrollOpposite_; }
  void SetScrollOpposite(bool value) { Put(scrollOpposite_, value); }
  bool ShowFrame() const { return showFrame_; }
  void SetShowFrame(bool value) { Put(showFrame_, value); }
  // All tabs get this size when it is above 0.
  std::int16_t TabHeight() const { return tabHeight_; }
  void SetTabHeight(std::int16_t value) { Put(tabHeight_, value); }
  std::int16_t TabWidth() const { return tabWidth_; }
  void SetTabWidth(std::int16_t value) { Put(tabWidth_, value); }
  TcxTabPosition TabPosition() const { return tabPosition_; }
  void SetTabPosition(TcxTabPosition value) { Put(tabPosition_, value); }
  TcxTabSlants* TabSlants() const { return tabSlants_; }
  void SetTabSlants(TcxTabSlants* value) { tabSlants_->Assign(value); }

  // --- For controls that have tabs as a part ---
  TAlignment TabCaptionAlignment() const { return tabCaptionAlignment_; }
  void SetTabCaptionAlignment(TAlignment value) { Put(tabCaptionAlignment_, value); }
  bool IsEmbedded() const { return isEmbedded_; }
  void SetExtendedFrameMode(bool value) { Put(isEmbedded_, value); }

  // --- The layout ---
  int VisibleCount() const { return tabs_->VisibleTabs().Count(); }
  TcxTab* VisibleTab(int i) const { return tabs_->VisibleTab(i); }
  int MainTabVisibleIndex() const { return mainTab_; }
  int HotTab() const { return PlaceOf(hotTab_); }
  int PressedTab() const { return PlaceOf(pressedTab_); }
  int FocusedTab() const { return PlaceOf(focusedTab_); }
  int RowCount() const { return rowCount_; }
  int TabsAreaRowCount() const { return tabsAreaRowCount_; }
  int RowHeight() const { return rowHeight_; }
  int RotatedTextWidth() const { return rotatedTextWidth_; }
  int FirstShownTab() const { return firstShownTab_; }
  // Those that may be seen; the second one is below the first when there are none.
  int FirstPaintedTab() const { return multiLine_ ? 0 : std::max(firstShownTab_, 0); }
  int LastPaintedTab() const;
  int RowOfTab(int i) const { return VisibleTab(i)->row_; }
  bool IsVertical() const { return tabPosition_ == tpLeft || tabPosition_ == tpRight; }
  // The first tab is at the row's end.
  bool IsReversed() const;
  // A level rectangle of the layout in the control, and back.
  TRect ToControl(const TRect& level) const;
  // The rows that come first from the top or left, and the others.
  const TRect& TabsAreaBounds() const { return tabsAreaBounds_; }
  const TRect& OppositeTabsAreaBounds() const { return oppositeTabsAreaBounds_; }
  TRect LevelRowBounds(int row) const;
  TRect TabBounds(int i) const;  // as it is painted, also where that is beyond the row's end
  TRect VisibleTabBounds(int i) const;
  int TabAt(TPoint point) const;
  TcxPCNavigatorButtons NavigatorButtons() const { return navigatorButtons_; }
  TcxPCNavigatorButtonState NavigatorButtonState(TcxPCNavigatorButton button) const;

  void RequestLayout() { RequestLayoutFrom(0); }
  // The tabs before this one are as large as they were.
  void RequestLayoutFrom(int index);
  void RepaintTab(int i);
  // The tab's image as it is drawn now; -1: none.
  virtual int GetTabImageIndex(int index);
  virtual void PrepareTabFont(TcxTab* tab, TcxCanvas* canvas);
  virtual void AfterPaintTab(TcxCanvas* canvas, TcxTab* tab, const TcxPCTabContentLayout& layout) {}
  virtual bool CanSelectTab(int index);
  // Its background is asked for, or nil.
  virtual TWinControl* GetActivePage() { return nullptr; }
  virtual TWinControl* GetPageByTabIndex(int index) { return nullptr; }

  bool CanFocus() override { return focusable_ && Inherited::CanFocus(); }
  // Without tabs there is nothing to do for the keyboard.
  bool TakesTab() override { return Inherited::TakesTab() && !hideTabs_ && VisibleCount() > 0; }
  void GetTabOrderList(std::vector<TWinControl*>& list) override;
  bool NeedsFocusOnClickAt(int x, int y) override;
  void CancelMouseOperations() override;

  TcxPCCanCloseEvent OnCanClose;
  TNotifyEvent OnChange;
  TcxTabChangingEvent OnChanging;
  TcxDrawTabEvent OnDrawTab;
  TcxDrawTabExEvent OnDrawTabEx;
  TcxGetTabImageEvent OnGetImageIndex;

 protected:
  void Destroy() override;
  void FreeParts() override;
  void CreateHandle() override;
  void CreateParams(TCreateParams& params) override;
  void AdjustClientRect(TRect& rect) override;
  void AlignControls(TControl* control, TRect& rect) override;
  void ChangeScale(int m, int d) override;
  void Resize() override;
  // Paint covers all of it, so it needs no bitmap in between.
  void PaintHandler(TMessage& message) override { TCustomControl::PaintHandler(message); }
  void Paint() override;
  void Dispatch(TMessage& message) override;
  void LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) override;
  void FontChanged() override;
  void FocusChanged() override;
  bool NeedsRedrawOnResize() override;
  bool NeedsScrollBars() override { return false; }
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseLeave(TControl* control) override;
  bool DoMouseWheelDown(TShiftState shift, TPoint mousePos) override;
  bool DoMouseWheelUp(TShiftState shift, TPoint mousePos) override;

  // After a click on a tab.
  virtual void TabClick(int i, TShiftState shift) {}
  virtual bool DoCanClose();
  virtual void CloseActiveTab();
  virtual bool SelectTabByAccelerator(char character);
  virtual void ShowGoDialog();
  virtual void SelectTabFromGoDialog(int index);
  virtual void ImagesChanged() { RequestLayout(); }
  virtual bool HandleNavigationKey(std::uint16_t key, TShiftState shift);
  virtual bool DoChanging();
  virtual void DoChange();

  bool AreChangesLocked() const { return changeLock_ > 0 || IsIn(csLoading); }
  // While it is above 0 no change is told.
  int changeLock_ = 0;
  // Shows another tab as the open one, without an event.
  void OpenTab(int index);
  // The open tab has been hidden; it had this place among the visible ones.
  virtual void OpenTabHidden(int formerPlace) {}

  bool hasStoredTabIndex_ = false;  // in the description that is being read

 private:
  friend class TcxTab;
  friend class TcxTabs;

  template <class T>
  void Put(T& field, T value) {
    if (Store(field, value)) RequestLayout();
  }

  // --- From the tabs ---
  void TabInserted(int index);
  void TabDeleted(int index);
  void TabMoved(int from, int to);
  void TabTextChanged(TcxTab* tab);
  bool AllowSelected(TcxTab* tab, bool value);

  void ChoosePainter();
  void ImageListChanged(TObject* sender) { ImagesChanged(); }

  // --- Layout ---
  template <class Work>
  bool Guarded(Work work);
  void MeasureTabs();
  TcxTab::Measures Measure(TcxTab* tab);
  void PlaceAgain();
  void PlaceTabs();
  bool CalculateTabsArea(bool allFit);
  void PlaceSingleRow();
  void PlaceRows();
  void PlaceRow(int first, int last, bool all);
  void StretchRow(int first, int last);
  void OrderRows();
  int RowLengthOf(int first, int last) const;
  int LengthOf(const TcxTab* tab) const { return rotate_ ? rowHeight_ : tab->length_; }
  int RowThickness() const;
  int TabSpacing() const;
  int RowSpacing() const;
  void CalculateAreas();
  void MeasureRotated();
  int FirstToShow(int last) const;
  void BringIntoView(int i);
  void UpdateMainTab();
  TRect LevelTabBounds(int i) const;

  // --- Mouse and keys ---
  struct Hit {
    std::optional<TcxPCNavigatorButton> button{};
    int tab = -1;
  };
  Hit HitAt(TPoint point) const;
  bool IsButtonEnabled(TcxPCNavigatorButton button) const;
  // A mark stays with its tab when others come and go.
  using TabMark = ObjectLink<TcxTab>;
  static int PlaceOf(const TabMark& mark) { return mark ? mark->VisibleIndex() : -1; }
  void SetTabMark(TabMark& mark, int i);
  void SetFocusedTab(int i);
  using ButtonMark = std::optional<TcxPCNavigatorButton>;
  void SetButtonMark(ButtonMark& mark, ButtonMark value);
  void RefreshHotTracking();
  void PressButton(TcxPCNavigatorButton button);
  void ReleaseButton(TcxPCNavigatorButton button);
  void ScrollByArrow(TcxPCNavigatorButton button);
  void RepeatScrolling(TObject* sender);
  void StopScrolling();
  void Select(int i, bool withCtrl);
  void GoDialogClosed();
  int NextTab(int from, bool forward, bool wrap);
  bool WheelScrolls(TPoint mousePos, int count);

  TcxTabs* tabs_ = nullptr;
  TcxTabSlants* tabSlants_ = nullptr;
  TcxPCCustomPainter* painter_ = nullptr;
  TcxPCGoDialog* goDialog_ = nullptr;
  TcxTimer* scrollTimer_ = nullptr;
  TCustomImageList* images_ = nullptr;
  TChangeLink* imagesLink_ = nullptr;

  int tabIndex_ = -1;
  int imageBorder_ = 0;
  int maxRotatedTabWidth_ = 0;
  TcxPCStyleID style_ = pcsLookAndFeel;
  TcxPCOptions options_{pcoAlwaysShowGoDialogButton, pcoGradient, pcoGradientClientArea,
                        pcoRedrawOnResize};
  std::int16_t tabHeight_ = 0;
  std::int16_t tabWidth_ = 0;
  TcxPCNavigatorPosition navigatorPosition_ = npRightTop;
  TcxTabPosition tabPosition_ = tpTop;
  TAlignment tabCaptionAlignment_ = taCenter;
  bool focusable_ = true;
  bool hideTabs_ = false;
  bool hotTrack_ = false;
  bool multiLine_ = false;
  bool multiSelect_ = false;
  bool ownerDraw_ = false;
  bool raggedRight_ = false;
  bool rotate_ = false;
  bool scrollOpposite_ = false;
  bool showFrame_ = false;
  bool isEmbedded_ = false;

  // --- What the layout has found ---
  TcxPCTabsAreaInfo area_;
  TRect tabsAreaBounds_;
  TRect oppositeTabsAreaBounds_;
  TcxPCNavigatorButtons navigatorButtons_;
  int rowCount_ = 0;
  int tabsAreaRowCount_ = 0;
  int rowHeight_ = 0;
  int rotatedTextWidth_ = 0;
  int rotatedThickness_ = 0;
  int firstShownTab_ = -1;
  int lastShownTab_ = -1;
  bool allTabsShown_ = false;
  int measureFrom_ = 0;  // the first tab whose size is not known
  TRect alignedRect_;    // the page, when the children were put there
  bool isLayingOut_ = false;
  bool layoutAgain_ = false;      // asked for by a handler meanwhile
  bool keepsMainInView_ = false;  // until the user scrolls it away

  int mainTab_ = -1;
  TabMark hotTab_;
  TabMark pressedTab_;
  TabMark downTab_;     // where the button went down
  TabMark focusedTab_;  // the keyboard's mark among tabs that look like buttons
  ButtonMark hotButton_;
  ButtonMark pressedButton_;
  bool goDialogShowing_ = false;
  bool goDialogJustClosed_ = false;  // by a press that must not open it again

  // As a form has stored it, until the control is loaded.
  TRect storedDisplayRect_;
  bool hasStoredDisplayRect_ = false;
};

// Tabs alone; what lies on the page is the program's.
class TcxTabControl : public TcxCustomTabControl {
  PUBLISHED_CLASS(TcxTabControl, TcxCustomTabControl)
 public:
  void Loaded() override;
};
