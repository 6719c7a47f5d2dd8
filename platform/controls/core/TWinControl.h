#pragma once

#include <vector>

#include "ControlMessages.h"
#include "DeviceContexts.h"
#include "TControl.h"
#include "WindowApi.h"

// What an owner-drawn control asks for (WM_DRAWITEM, WM_MEASUREITEM and their CN_ forms).
enum TOwnerDrawFlag : std::uint8_t {
  odSelected,
  odGrayed,
  odDisabled,
  odChecked,
  odFocused,
  odDefault,
  odComboBoxEdit = 12
};
using TOwnerDrawState = Set<TOwnerDrawFlag>;
struct TDrawItem {
  HWND Window;
  HDC Dc;
  TRect Rect;
  int Item = -1;
  TOwnerDrawState State;
  bool FocusOnly = false;  // nothing but the focus has changed
};
struct TMeasureItem {
  HWND Window;
  int Item = -1;
  int Width = 0;
  int Height = 0;
};

class TBrush;

// A control with a window: it can take the focus and hold child controls. Its window is made when
// it is first shown or asked for (Handle), and may be ended and made again at any time
// (RecreateWnd).
class TWinControl : public TControl {
  PUBLISHED_CLASS(TWinControl, TControl)
 public:
  // A control that only a foreign window holds.
  virtual void CreateParented(HWND parentWindow);

  // --- Window ---
  HWND Handle();  // makes it
  HWND WindowHandle() const { return handle_; }
  bool HandleAllocated() const { return static_cast<bool>(handle_); }
  void HandleNeeded() { (void)Handle(); }
  HWND ParentWindow() const { return parentWindow_; }
  void SetParentWindow(HWND value);
  void RecreateWnd();
  // Visible, and so are all its parents.
  bool Showing() const {
    const TWinControl* control = this;
    while (control && control->showing_) control = control->Parent();
    return !control;
  }
  TBrush* Brush();
  bool DoubleBuffered() const { return doubleBuffered_; }
  void SetDoubleBuffered(bool value) { doubleBuffered_ = value; }
  bool Ctl3D() const { return ctl3D_; }
  void SetCtl3D(bool value);
  bool ParentCtl3D() const { return parentCtl3D_; }
  void SetParentCtl3D(bool value);
  virtual bool ParentBackground() const;
  virtual void SetParentBackground(bool value);

  // --- Children, in z-order: those without a window first, they lie below ---
  int ControlCount() const {
    const Children& children = children_;
    return static_cast<int>(children.graphics.size() + children.windows.size());
  }
  TControl* Controls(int index) const;
  bool ContainsControl(TControl* control) const;
  // The child that is this control or holds it; nil when none does.
  TControl* ChildHolding(TControl* control) const;
  TControl* ControlAtPos(TPoint point, bool allowDisabled, bool allowWinControls = false);
  void InsertControl(TControl* control);
  void RemoveControl(TControl* control);
  // A message to every child, in order.
  void Broadcast(TMessage& message);
  void NotifyControls(std::uint32_t message);

  // --- Layout ---
  void DisableAlign() { ++alignLevel_; }
  void EnableAlign();
  void Realign() { AlignControl(nullptr); }
  void AlignControl(TControl* control);
  int BorderWidth() const { return borderWidth_; }
  void SetBorderWidth(int value);

  // --- Focus ---
  virtual bool CanFocus();
  virtual bool Focused();
  virtual void SetFocus();
  // For the letter that leads to it. Who is here already begins a new word.
  void FocusByLetter();
  // What is typed next does not belong to the letters before it.
  virtual void EndWord() {}
  // For a press of the mouse. False when it must do no more: this has gone, or another control
  // keeps the focus, since its entry was refused.
  bool FocusByPress();
  bool TabStop() const { return tabStop_; }
  void SetTabStop(bool value);
  // Whether Tab stops here now.
  virtual bool TakesTab() { return tabStop_; }
  int TabOrder() const;
  void SetTabOrder(int value);
  virtual void GetTabOrderList(std::vector<TWinControl*>& list);
  TWinControl* FindNextControl(TWinControl* current, bool forward, bool checkTabStop,
                               bool checkParent);
  void SelectNext(TWinControl* current, bool forward, bool checkTabStop);
  void SelectFirst();
  // The keyboard goes to a part of this one, unless the program has chosen a control for it.
  void GoOnIn(TWinControl* part);
  // What is being typed counts from now on. Asked of the active control, and handed on to its
  // parents; a refused entry raises.
  virtual void FinishTyping() {
    if (Parent()) Parent()->FinishTyping();
  }
  // The same, and what was begun with it ends, as a record does.
  virtual void FinishEditing() { FinishTyping(); }
  // As Esc does.
  virtual void CancelTyping() {}
  virtual void CancelEditing() { CancelTyping(); }

  // The chosen row, or the caret: a menu that the keyboard asks for opens there. Empty for none.
  virtual TRect ActiveArea();

  // --- Docking: a site takes controls that are dragged onto it ---
  bool DockSite() const { return dockSite_; }
  void SetDockSite(bool value) { dockSite_ = value; }
  int DockClientCount() const { return static_cast<int>(dockClients_.Get().size()); }
  TControl* DockClients(int index) const;
  bool CanDock(TControl* client, TPoint screen);
  // May propose another place (source->SetDockRect) or refuse.
  virtual void DockOver(TDragDockObject* source, int x, int y, TDragState state, bool& accept) {
    OnDockOver(this, source, x, y, state, accept);
  }
  virtual void DockDrop(TDragDockObject* source, int x, int y);
  Rare<Event<void(TObject* Sender, TDragDockObject* Source, int X, int Y, TDragState State,
                  bool& Accept)>>
      OnDockOver;
  Rare<Event<void(TObject* Sender, TDragDockObject* Source, int X, int Y)>> OnDockDrop;
  Rare<Event<void(TObject* Sender, TControl* Client, TRect& InfluenceRect, TPoint MousePos,
                  bool& CanDock)>>
      OnGetSiteInfo;
  Rare<Event<void(TObject* Sender, TControl* Client, TWinControl* NewTarget, bool& Allow)>>
      OnUnDock;

  // Frame, client area and children into a foreign device context.
  void PaintTo(HDC dc, int x, int y);

  void SetBounds(int left, int top, int width, int height) override;
  TRect ClientRect() override;
  TPoint ClientOrigin() override;
  void Invalidate() override;
  void Update() override;
  void Repaint() override;
  void SetParent(TWinControl* value) override;
  void DefaultHandler(TMessage& message) override;
  void GetChildren(ChildWriter& write, TComponent* root) override;
  void Loaded() override;

  Rare<TNotifyEvent> OnEnter;
  Rare<TNotifyEvent> OnExit;
  Rare<TKeyEvent> OnKeyDown;
  Rare<TKeyPressEvent> OnKeyPress;
  Rare<TKeyEvent> OnKeyUp;

 protected:
  friend class TControl;
  friend class TCustomForm;
  friend class TApplication;

  void Destroy() override;
  void FreeParts() override;

  virtual void CreateHandle();
  // May free this control: ask IsDying() after the inherited call.
  virtual void CreateWnd();
  virtual void CreateParams(TCreateParams& params);
  virtual void CreateWindowHandle(const TCreateParams& params);
  // Takes style and procedure of a native window class ("EDIT").
  void CreateSubClass(TCreateParams& params, const std::string& className);
  virtual void DestroyWindowHandle();
  virtual void DestroyWnd();
  void DestroyHandle();

  void WndProc(TMessage& message) override;
  void Dispatch(TMessage& message) override;
  virtual void PaintHandler(TMessage& message);
  virtual void PaintWindow(HDC dc);
  void PaintControls(HDC dc, TControl* first);

  virtual void AlignControls(TControl* control, TRect& rect);
  virtual void AdjustClientRect(TRect& rect) {}
  // Brings a control inside into view.
  virtual void ShowControl(TControl* control) {
    if (Parent()) Parent()->ShowControl(control);
  }
  void UpdateShowing();
  void ShowChildren();
  void TakePlaceAmongSiblings();
  void UpdateControlState();

  // Where, on the screen, and whether this site would take the control.
  virtual void GetSiteInfo(TControl* client, TRect& influence, TPoint mousePos, bool& canDock) {
    OnGetSiteInfo(this, client, influence, mousePos, canDock);
  }
  virtual bool DoUnDock(TWinControl* newTarget, TControl* client);
  // Makes the client a child; afterwards it has gone to another parent.
  virtual void DoAddDockClient(TControl* client, const TRect& screen);
  virtual void DoRemoveDockClient(TControl* client) {}
  // A client's caption (CM_TEXTCHANGED) or visibility (CM_VISIBLECHANGED) is another.
  virtual void DockClientChanged(TControl* client, std::uint32_t message) {}

  virtual void DoEnter() { OnEnter(this); }
  virtual void DoExit() { OnExit(this); }
  // 0 is a key that is used up, also by a handler that has ended the control.
  virtual void KeyDown(std::uint16_t& key, TShiftState shift);
  virtual void KeyPress(char& key);
  virtual void KeyUp(std::uint16_t& key, TShiftState shift);
  // True when the key is used up; the form sees it first if its KeyPreview is on.
  bool DoKeyDown(TMessage& message);
  bool DoKeyPress(TMessage& message);
  bool DoKeyUp(TMessage& message);
  virtual bool IsMenuKey(TMessage& message);

  void AdjustSize() override;
  void SetZOrder(bool topmost) override;
  void ChangeScale(int m, int d) override;
  // The native procedure of the window's class, below DefaultHandler.
  WindowProcedure DefWndProc() const { return defWndProc_; }
  void SetHandle(HWND value) { handle_ = value; }
  void MainWndProc(HWND window, TMessage& message);

 private:
  struct Children {
    std::vector<TControl*> graphics;
    std::vector<TWinControl*> windows;
    std::vector<TWinControl*> tabList;
    bool operator==(const Children&) const = default;
  };
  const std::vector<TControl*>& Graphics() const { return children_.Get().graphics; }
  const std::vector<TWinControl*>& Windows() const { return children_.Get().windows; }

  void InvalidateArea(const TRect& area, bool erase);
  void MoveGraphic(TControl* control, bool topmost);
  bool ForwardMouseToChild(TMessage& message);
  bool IsTakenByForm(TMessage& key, bool (TWinControl::*take)(TMessage&));
  void DialogKey(TMessage& message);
  void DialogChar(TMessage& message);
  void ColorMessage(TMessage& message);
  void EraseMessage(TMessage& message);
  void CursorMessage(TMessage& message);
  void PosChangedMessage(TMessage& message);
  void UpdateTabOrder(int value);
  void TakeWantedTabOrders();
  void AlignSide(TAlign side, TRect& rect, TControl* moved);
  using SidePlace = std::pair<const TControl*, TAlign>;
  std::vector<SidePlace> SidePlaces() const;  // of the visible controls that have a side
  std::vector<TControl*> ControlsAt(TAlign side) const;
  void FollowAnchors();
  TSize AnchorRoom(bool whole);
  void NotePlacing(const TControl* child) { placesChildren_ |= child->IsPlacedByParent(); }
  void ReflectItem(TMessage& message);
  void PaintBorder();
  void Recreate();

  HWND handle_;
  HWND formerHandle_;  // until the next one takes its place
  HWND parentWindow_;
  WindowProcedure defWndProc_;
  TBrush* brush_ = nullptr;  // none until somebody asks for it
  Rare<Children> children_;
  Rare<std::vector<TControl*>> dockClients_;
  int alignLevel_ = 0;
  int borderWidth_ = 0;
  int wantedTabOrder_ = -1;  // until it has its parent, and the siblings have been read
  bool alignNeeded_ = false;
  bool hasNewChild_ = false;  // since the last placing began
  bool placesChildren_ = false;  // some child may have a side or follow other edges than usual
  bool showing_ = false;
  const TWinControl* newTopmost_ = nullptr;  // the child that gets a window above all that have one
  bool tabStop_ = false;
  bool dockSite_ = false;
  bool doubleBuffered_ = false;
  bool ctl3D_ = true;
  bool parentCtl3D_ = true;
  bool recreating_ = false;
  bool paintingFailed_ = false;
};

// The control of a window, or nil for a foreign one.
TWinControl* FindControl(HWND window);
// Where a control's menu opens that the keyboard asks for, on the screen.
TPoint KeyMenuPlace(TControl* control);
// The control at a screen point.
TControl* FindDragTarget(TPoint screen, bool allowDisabled);
