#pragma once

#include <vector>

#include "BarMetrics.h"
#include "BarTypes.h"
#include "MouseTracking.h"
#include "ObjectLink.h"
#include "TCustomControl.h"
#include "TcxCanvas.h"

class BarItemsLayout;
class BarSelection;
class TCustomdxBarControlViewInfo;
class TdxBarAccessibilityHelper;
class TdxBarItemControl;
class TdxBarItemLink;
class TdxBarItemLinks;
class TdxBarManager;
class TdxBarPainter;
class TdxDockControl;
class TdxFader;

// What a drop or a click at a point would mean.
struct BarHit {
  TdxBarItemLink* link = nullptr;
  bool isVertical = false;     // the links lie below each other
  bool isFirstPart = false;    // the half towards the first link
  bool isOnSeparator = false;  // that begins the link's group
};

// The window that shows links: a toolbar or a menu. Its BarItemsLayout measures them and gives them
// their places, its BarSelection follows mouse and keys; what the kinds of windows do differently
// are virtual operations here. Bodies are in files by topic: those of the selection in `input`.
class TCustomdxBarControl : public TCustomControl, public virtual IcxMouseTrackingCaller {
  CLASS(TCustomdxBarControl, TCustomControl)
 public:
  void Create(TComponent* manager) override;
  void BeforeDestruction() override;
  void FinishEditing() override;

  TdxBarManager* BarManager() const;
  virtual TdxBarKind GetKind() { return bkToolbar; }
  virtual TdxBarOptions GetOptions();
  bool HasOption(TdxBarOption option) { return GetOptions().Has(option); }

  // --- Parts ---
  BarItemsLayout& Layout() const { return *layout_; }
  BarSelection& Selection() const { return *selection_; }
  TCustomdxBarControlViewInfo* ViewInfo() const { return viewInfo_; }
  const BarMetrics& Metrics() const;

  // --- Links ---
  TdxBarItemLinks* ItemLinks() const { return itemLinks_; }
  virtual void SetItemLinks(TdxBarItemLinks* value);
  virtual TObject* GetLinksOwnerObject() { return nullptr; }
  virtual void CreateControls();
  virtual void DestroyControls();
  void RecreateControls();

  // --- The chain of menus; a parent that closes takes its child along ---
  TCustomdxBarControl* ParentBar() const { return parentBar_.Get(); }
  void SetParentBar(TCustomdxBarControl* value) { parentBar_ = value; }
  TCustomdxBarControl* ChildBar() const { return childBar_.Get(); }
  void SetChildBar(TCustomdxBarControl* value);
  // What opened it: on the screen, and the window of that.
  const TRect& OwnerBounds() const { return ownerBounds_; }
  void SetOwnerBounds(const TRect& value) { ownerBounds_ = value; }
  virtual TWinControl* GetOwnerControl();
  void SetOwnerControl(TWinControl* value) { ownerControl_ = value; }
  virtual bool IsPopupControl() { return false; }
  // A menu that stands alone: what is above it belongs to another chain.
  virtual bool IsInPopupChain() { return false; }
  virtual bool IsChildBarControl(const TCustomdxBarControl* of);
  // Once for all that is open; then the focus is where it was before.
  virtual void CloseAll();
  virtual void CloseUp();
  virtual void CloseByEscape();
  bool IsClosedByEscape() const { return isClosedByEscape_; }
  // The program leads the keyboard out of a menu to the form: open still, it would take the keys.
  bool IsLeftForForm(HWND next);
  virtual void HideControl() {}
  virtual void DoCloseUp() { OnCloseUp(this); }
  TNotifyEvent OnCloseUp;

  // --- Docking ---
  TdxDockControl* DockControl() const { return dockControl_; }
  void SetDockControl(TdxDockControl* value) { dockControl_ = value; }
  TdxBarDockingStyle DockingStyle() const { return dockingStyle_; }
  virtual void SetDockingStyle(TdxBarDockingStyle value);
  virtual void DockingStyleChanged() {}
  bool IsDocked() const { return dockingStyle_ != dsNone; }
  // Docked at a side, and with texts that run downwards.
  virtual bool IsRealVertical() { return false; }
  virtual bool IsVertical() { return false; }
  virtual bool IsVerticalLayout() { return IsRealVertical(); }

  // --- Layout (BarItemsLayout) ---
  // Everything anew, unless it cannot be seen or the manager is locked.
  virtual void RecalcAll() { Recalculate(true); }
  void Recalculate(bool recreateControls);
  virtual void PostRecalc() {}
  virtual bool IsUpdateLocked();
  virtual void CalcFontMetrics();
  virtual int CalcTextSize();
  virtual void InitItemsRect();
  virtual void CalcItemsRect();
  virtual void PlaceItems() {}
  virtual void AdjustItemsTop() {}
  virtual void AdjustItemsBottom() {}
  virtual void RecalcViewInfo();
  const TRect& ItemsRect() const;
  const TRect& VisibleItemsRect() const;
  virtual int GetBorderWidth() { return 0; }  // of the line between groups
  virtual int GetGroupGap(TdxBarItemLink* link);
  virtual int GetItemHeight(TdxBarItemControl* control);
  virtual TRect GetItemRect(TdxBarItemControl* control);
  // Where a drop means it: with the line before its group.
  virtual TRect GetControlRect(TdxBarItemControl* control) { return GetItemRect(control); }
  virtual TcxRegion GetControlRegion(TdxBarItemControl* control);
  virtual TdxBarItemViewLevel GetItemControlViewLevel(TdxBarItemControl* control) {
    return ivlDefault;
  }
  virtual bool IsRectInScrollArea(const TRect& rect) { return false; }
  // Where the menus of this one have to open.
  virtual bool GetChildMenuArea(TRect& area) { return false; }
  virtual void MakeControlVisible(TdxBarItemControl* control) {}

  // --- Selection (BarSelection; bodies in input) ---
  TdxBarItemLink* SelectedLink() const;
  TdxBarItemControl* GetSelectedControl() const;
  virtual void SetSelectedControl(TdxBarItemControl* control);
  virtual void SetSelectedLink(TdxBarItemControl* control);
  // As the mouse passes; an editor with the focus keeps the selection.
  virtual void HotSelectControl(TdxBarItemControl* control);
  // Also takes keyboard and mouse.
  virtual void SelectItemControl(TdxBarItemControl* control);
  virtual void DeselectAll();
  virtual void SelectAndExecute(TdxBarItemControl* control, bool noExecute);
  virtual void SelectOrClose(TdxBarItemControl* control);
  virtual void ItemControlSelected(TdxBarItemControl* control) { MakeControlVisible(control); }
  bool IsActive() const;
  void SetActive(bool value);
  virtual void SetIsActive(bool value);
  virtual bool CanActivate();
  virtual bool IsInActiveChain();
  virtual void ActiveChanged(bool recreateControls);
  virtual bool IsModalState() { return false; }
  // A press on a button that stays down, so that menus open as the mouse passes.
  bool IsDowned() const;
  void SetDowned(bool value);

  // --- Mouse and keys (bodies in input) ---
  TdxBarItemControl* ItemControlAtPos(TPoint point);
  virtual BarHit ItemAtPos(TPoint point);
  virtual void BeginHotTracking(TShiftState shift, TPoint point, TdxBarItemControl* control);
  virtual void TrackMousePos(TShiftState shift, TPoint point);
  bool IsMouseOutside();
  bool IsMove(TPoint point);
  virtual bool IgnoresMouseLeave() { return false; }
  virtual TRect GetMouseTrackingRect() { return {0, 0, Width(), Height()}; }
  void TrackedMouseLeave() override;
  virtual void DoMouseDown(TMouseButton button, TShiftState shift, TPoint point,
                           TdxBarItemControl* control);
  virtual void DoMouseMove(TShiftState shift, TPoint point, TdxBarItemControl* control);
  virtual void DoMouseUp(TMouseButton button, TShiftState shift, TPoint point,
                         TdxBarItemControl* control);
  virtual void DoMouseLeave();
  // Tells the item there, and the one that the mouse has left. A press does it, too: the move to it
  // may have been another window's.
  void FindItemUnder(TShiftState shift, TPoint point, TdxBarItemControl* control);
  virtual void ControlActivateByMouse(TdxBarItemControl* control);
  virtual bool TakesClickFor(TdxBarItemControl* control);
  // A press in a window that it only owns.
  virtual void HandleOutsideMouseDown(HWND window) {}
  virtual void HandleKeyPress(char& key);
  // For the selected item or what opened its menu, else for the one under the mouse.
  void ShowHelp(TPoint mouse);
  // True when it opens something by it.
  bool PassKeyToSelectedControl(int key);
  // The keyboard goes back to who had it before. False when it has not.
  bool LeaveField();
  // From a field, or a control of the form that stands here, to the next one; in a menu to any
  // entry, round its ends; the only one leads out of it. False where none is left. It may have been
  // hidden meanwhile.
  bool StepByTab(TdxBarItemLink* from, TShiftState shift);
  virtual TdxBarItemLink* FindLinkByShortCut(int key, TShiftState shift, TdxBarItemLink* start);
  virtual TdxBarItemLink* FindLinkByAccel(int key, TShiftState shift, TdxBarItemLink* start,
                                          bool& isAmbiguous);
  TdxBarAccessibilityHelper* AccessibilityHelper();
  virtual ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass();

  // --- Mark: the button at a bar's end, or the one that shows all of a menu ---
  virtual bool HasMark() { return false; }
  virtual TRect GetMarkRect() { return {}; }
  virtual int GetMarkSize();
  TdxBarMarkState MarkState() const { return markState_; }
  virtual void SetMarkState(TdxBarMarkState value) { markState_ = value; }

  // --- Painting ---
  TcxCanvas* BarCanvas();
  virtual TdxBarPainter* GetPainter();
  // Its own; it frees it.
  void SetPainter(TdxBarPainter* value);
  virtual TdxBarPaintType GetPaintType() { return IsVertical() ? ptVertical : ptHorizontal; }
  virtual TdxBarPaintType GetPaintTypeOf(TdxBarItemControl* control) { return GetPaintType(); }
  virtual void DrawItems();
  virtual bool CanDrawItem(TdxBarItemControl* control);
  virtual void PaintItem(TcxCanvas* canvas, TdxBarItemControl* control);
  virtual void DrawItem(TdxBarItemControl* control, TcxCanvas* canvas, const TRect& rect);
  virtual void RepaintItemControl(TdxBarItemControl* control);
  // Its own ground, or what its painter makes of the brush and the colour; `origin` is where the
  // whole ground lies.
  virtual void DrawBackground(HDC dc, const TRect& rect, HBRUSH brush, TColor color = clNone) {}
  virtual TBitmap* GetBackgroundBitmap() { return nullptr; }
  virtual bool HasDockBackground();
  virtual bool HasDockBackgroundBitmap();
  // The client area in the window, whose ground is one.
  virtual TPoint GetBackgroundOffset() { return {}; }
  virtual void ResetBackgroundCache() {}
  virtual void PaintNonClientParts(HDC dc) {}
  void RepaintNonClient();
  virtual HBRUSH GetBackgroundBrush();
  virtual HBRUSH GetGroundOf(TdxBarItemControl* control) { return GetBackgroundBrush(); }
  virtual HBRUSH GetDownBrush();
  virtual HBRUSH GetNormalBrush();
  virtual HBRUSH GetSelectedBrush();
  // The ground of the item that is being painted.
  HBRUSH ItemBackgroundBrush() const { return itemBackgroundBrush_; }
  virtual TFont* GetEditFont();
  virtual void UpdateFont() {}
  virtual TBitmap* GetDefaultGlyph() { return nullptr; }
  virtual void PainterChanged();
  virtual TdxFader* GetFader();
  virtual bool IsFadingAllowed() { return false; }

  // --- What it is ---
  virtual bool IsMainMenu() { return false; }
  virtual bool IsStatusBarStyle() { return false; }
  virtual bool IsQuickCustomizationControl() { return false; }
  // A popup, which is there as long as its window.
  virtual bool OwnsBar() { return false; }

  // --- Hints ---
  virtual bool AreHintsShown() { return !IsActive(); }
  virtual TPoint CalcHintPosition(TPoint cursor, int hintHeight);

  // --- Customizing (bodies in input) ---
  virtual bool IsCustomizing();
  virtual bool AllowsCustomizing();
  virtual bool CanShowCustomizingPopup(bool rightButton);
  virtual void ShowCustomizingPopupFor(TdxBarItemControl* control);
  virtual void DesignSelectControl(TdxBarItemControl* control, TMouseButton button,
                                   TShiftState shift);
  virtual void BeginDragItem(TPoint point, bool sameSelection);
  // What means nothing to a link of this bar; designers are not offered it.
  virtual TdxBarDesignActions ForbiddenDesignActions();
  // What designers can add behind a link only here.
  virtual void AddOwnNewItems(TdxBarItemLinks* entries, TdxBarItemLink* link) {}
  // Its items become smaller step by step.
  virtual bool HasViewLevels() { return false; }

  // --- Asked by no bar here: for descendants that paint on glass, give the last item the rest of
  // the bar, or have windows of other managers on them ---
  virtual bool CanPaintBuffered() { return false; }
  virtual bool IsLinkStretched(TdxBarItemLink* link) { return false; }
  virtual bool IsNormalState() { return true; }
  virtual bool IsCustomizingFor(TdxBarManager* manager, HWND window);

 protected:
  void Destroy() override;
  void FreeParts() override;
  virtual ClassRef<TCustomdxBarControlViewInfo> ViewInfoClass();
  virtual void CreateItemControls();
  virtual void DestroyItemControls();
  void CreateWindowHandle(const TCreateParams& params) override;
  void CreateWnd() override;
  void DestroyWindowHandle() override;
  void Dispatch(TMessage& message) override;
  void WndProc(TMessage& message) override;
  bool IsMenuKey(TMessage& message) override;
  void AdjustSize() override {}
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void Paint() override;
  void PutClosedByEscape(bool value) { isClosedByEscape_ = value; }

 private:
  bool HandleSelectingKey(int key, TShiftState shift);
  bool SecondPress(TdxBarItemControl* control);
  bool LeaveSelected(TdxBarItemControl* next, bool immediately);
  void RememberRemade();
  void SelectRemade();

  TdxBarItemLinks* itemLinks_ = nullptr;
  BarItemsLayout* layout_ = nullptr;
  BarSelection* selection_ = nullptr;
  TCustomdxBarControlViewInfo* viewInfo_ = nullptr;
  TdxBarAccessibilityHelper* helper_ = nullptr;
  TdxBarPainter* painter_ = nullptr;
  TcxCanvas* canvas_ = nullptr;
  TcxCanvas* screenCanvas_ = nullptr;  // while it has no window
  ObjectLink<TCustomdxBarControl> parentBar_;
  ObjectLink<TCustomdxBarControl> childBar_;
  ObjectLink<TWinControl> ownerControl_;
  TdxDockControl* dockControl_ = nullptr;
  HBRUSH itemBackgroundBrush_;
  TRect ownerBounds_;
  TdxBarDockingStyle dockingStyle_ = dsNone;
  TdxBarMarkState markState_ = msNormal;
  bool isChangingControls_ = false;
  bool isRecalculating_ = false;
  bool isClosing_ = false;
  bool isClosedByEscape_ = false;
  bool isPaintingItem_ = false;
};

// Where the items of a bar window were laid, in the order of their links, and the lines between
// their groups.
class TCustomdxBarControlViewInfo : public TObject {
  CLASS(TCustomdxBarControlViewInfo, TObject)
 public:
  struct Separator {
    TdxBarItemControl* control;
    TRect rect;
    bool isHorizontal;
  };
  void Create() override {}
  virtual void Create(TCustomdxBarControl* control) { control_ = control; }
  virtual void Clear();
  virtual void Calculate() { Clear(); }

  void AddItemControl(TdxBarItemControl* control) { items_.push_back(control); }
  void RemoveItemControl(TdxBarItemControl* control);
  const std::vector<TdxBarItemControl*>& ItemControls() const { return items_; }
  bool Contains(const TdxBarItemControl* control) const;
  void AddSeparator(const Separator& separator) { separators_.push_back(separator); }
  void ClearSeparators() { separators_.clear(); }
  const std::vector<Separator>& Separators() const { return separators_; }
  const Separator* FindSeparator(const TdxBarItemControl* control) const;

 protected:
  TCustomdxBarControl* Control() const { return control_; }

 private:
  TCustomdxBarControl* control_ = nullptr;
  std::vector<TdxBarItemControl*> items_;
  std::vector<Separator> separators_;
};
