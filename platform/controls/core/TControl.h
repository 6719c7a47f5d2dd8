#pragma once

#include <string>

#include "ControlTypes.h"
#include "ObjectLink.h"
#include "Rare.h"
#include "TColor.h"
#include "TComponent.h"
#include "WindowTypes.h"

class TBasicAction;
class TControlActionLink;
class TCustomForm;
class TFont;
class TPopupMenu;
class TWinControl;
class TSizeConstraints;
class TDragDockObject;
class TDragObject;
class TDragImageList;

// Everything that a form shows: a place in a parent, a look that can follow the parent's, mouse
// input and messages. A control without a window of its own is painted by its parent.
//
// A message goes through WindowProc (which others may hook), WndProc, Dispatch (one case a number,
// the rest to Inherited::Dispatch) and at last DefaultHandler.
class TControl : public TComponent {
  PUBLISHED_CLASS(TControl, TComponent)
 public:
  void Create(TComponent* owner) override;

  // --- Place ---
  int Left() const { return left_; }
  void SetLeft(int value) { SetBounds(value, top_, width_, height_); }
  int Top() const { return top_; }
  void SetTop(int value) { SetBounds(left_, value, width_, height_); }
  int Width() const { return width_; }
  void SetWidth(int value) { SetBounds(left_, top_, value, height_); }
  int Height() const { return height_; }
  void SetHeight(int value) { SetBounds(left_, top_, width_, value); }
  TRect BoundsRect() const { return Bounds(left_, top_, width_, height_); }
  void SetBoundsRect(const TRect& r) { SetBounds(r.Left, r.Top, r.Width(), r.Height()); }
  // All four as one change with one layout.
  virtual void SetBounds(int left, int top, int width, int height);
  virtual TRect ClientRect();
  int ClientWidth() { return ClientRect().Width(); }
  int ClientHeight() { return ClientRect().Height(); }
  void SetClientWidth(int value) { SetClientSize(value, ClientHeight()); }
  void SetClientHeight(int value) { SetClientSize(ClientWidth(), value); }
  virtual TPoint ClientOrigin();
  TPoint ClientToScreen(TPoint point);
  TPoint ScreenToClient(TPoint point);

  TAlign Align() const { return align_; }
  void SetAlign(TAlign value);
  TAnchors Anchors() const { return anchors_; }
  void SetAnchors(TAnchors value);
  // Others than its Align brings along.
  bool HasOwnAnchors() const;
  TSizeConstraints* Constraints();
  bool AutoSize() const { return autoSize_; }
  virtual void SetAutoSize(bool value);

  // --- Parent ---
  TWinControl* Parent() const { return parent_; }
  virtual void SetParent(TWinControl* value);
  TComponent* GetParentComponent() override;
  void SetParentComponent(TComponent* value) override;
  void BringToFront() { SetZOrder(true); }
  void SendToBack() { SetZOrder(false); }

  // --- Look ---
  bool Visible() const { return visible_; }
  virtual void SetVisible(bool value);
  void Show();
  void Hide() { SetVisible(false); }
  bool Enabled() const { return GetEnabled(); }
  virtual bool GetEnabled() const { return enabled_; }
  virtual void SetEnabled(bool value);
  TColor Color() const { return color_; }
  void SetColor(TColor value);
  TFont* Font() const { return font_; }
  void SetFont(TFont* value);
  bool ParentColor() const { return parentColor_; }
  void SetParentColor(bool value);
  bool ParentFont() const { return parentFont_; }
  void SetParentFont(bool value);
  bool ParentShowHint() const { return parentShowHint_; }
  void SetParentShowHint(bool value);
  bool ParentBiDiMode() const { return parentBiDiMode_; }
  void SetParentBiDiMode(bool value);
  TBiDiMode BiDiMode() const { return biDiMode_; }
  void SetBiDiMode(TBiDiMode value);
  // Nothing in this program reads or aligns from right to left unless a control asks for it.
  virtual bool UseRightToLeftAlignment() const { return biDiMode_ == bdRightToLeft; }
  virtual bool UseRightToLeftReading() const { return biDiMode_ != bdLeftToRight; }
  int DrawTextBiDiModeFlags(int flags) const;
  TCursor Cursor() const { return cursor_; }
  void SetCursor(TCursor value);
  const std::string& Hint() const { return hint_.Get(); }
  void SetHint(const std::string& value) { hint_ = value; }
  bool ShowHint() const { return showHint_; }
  void SetShowHint(bool value);
  int HelpContext() const { return helpContext_; }
  void SetHelpContext(int value) { helpContext_ = value; }

  // Through WM_GETTEXT and WM_SETTEXT of the control's own window procedure.
  std::string Text();
  void SetText(const std::string& value);
  std::string Caption() { return Text(); }
  void SetCaption(const std::string& value) { SetText(value); }

  TControlStyle ControlStyle() const { return controlStyle_; }
  void SetControlStyle(TControlStyle value) { controlStyle_ = value; }
  TControlState ControlState() const { return controlState_; }
  void SetControlState(TControlState value) { controlState_ = value; }

  virtual void Invalidate();
  virtual void Update();
  virtual void Repaint();
  void Refresh() { Repaint(); }

  // --- Messages ---
  // Runs the window procedure directly, with or without a window.
  LRESULT Perform(std::uint32_t message, WPARAM wParam = 0, LPARAM lParam = 0);
  TWndMethod WindowProc() const { return windowProc_; }
  void SetWindowProc(TWndMethod value) { windowProc_ = value; }
  virtual void DefaultHandler(TMessage& message);

  // Whether CM_MOUSEENTER or CM_MOUSELEAVE is about this control; children tell their parents too.
  bool IsOwnCrossing(const TMessage& message) const {
    return message.LParam == 0 || reinterpret_cast<const TControl*>(message.LParam) == this;
  }

  // --- Mouse, menu, action ---
  bool MouseCapture() const;
  void SetMouseCapture(bool value);
  TPopupMenu* PopupMenu() const;
  virtual TPopupMenu* GetPopupMenu() { return PopupMenu(); }
  void SetPopupMenu(TPopupMenu* value);
  TBasicAction* Action() const;
  virtual void SetAction(TBasicAction* value);
  virtual ClassRef<TControlActionLink> GetActionLinkClass();
  virtual void InitiateAction();
  virtual void Click();
  virtual void DblClick();

  TNotifyEvent OnClick;
  Rare<TNotifyEvent> OnDblClick;
  Rare<TNotifyEvent> OnResize;
  Rare<TMouseEvent> OnMouseDown;
  Rare<TMouseMoveEvent> OnMouseMove;
  Rare<TMouseEvent> OnMouseUp;
  Rare<TNotifyEvent> OnMouseEnter;
  Rare<TNotifyEvent> OnMouseLeave;
  Rare<TMouseWheelEvent> OnMouseWheel;
  Rare<TMouseWheelUpDownEvent> OnMouseWheelDown;
  Rare<TMouseWheelUpDownEvent> OnMouseWheelUp;
  Rare<TContextPopupEvent> OnContextPopup;

  // --- Dragging between controls ---
  TDragMode DragMode() const { return dragMode_; }
  virtual void SetDragMode(TDragMode value) { dragMode_ = value; }
  TDragKind DragKind() const { return dragKind_; }
  virtual void SetDragKind(TDragKind value) { dragKind_ = value; }
  TCursor DragCursor() const { return dragCursor_; }
  void SetDragCursor(TCursor value) { dragCursor_ = value; }
  bool Dragging() const;
  // Immediately, or after a move beyond the threshold (-1: the default one).
  void BeginDrag(bool immediate, int threshold = -1);
  void EndDrag(bool drop);
  virtual void DragDrop(TObject* source, int x, int y) { OnDragDrop(this, source, x, y); }
  virtual void DragOver(TObject* source, int x, int y, TDragState state, bool& accept);
  virtual void DoStartDrag(TDragObject*& dragObject) { OnStartDrag(this, dragObject); }
  virtual void DoEndDrag(TObject* target, int x, int y) { OnEndDrag(this, target, x, y); }
  virtual void DragCanceled() {}
  // The picture that follows the mouse meanwhile; nil for none.
  virtual TDragImageList* GetDragImages() { return nullptr; }
  Rare<TDragDropEvent> OnDragDrop;
  Rare<TDragOverEvent> OnDragOver;
  Rare<Event<void(TObject* Sender, TDragObject*& DragObject)>> OnStartDrag;
  Rare<TEndDragEvent> OnEndDrag;

  // --- Docking, for those of DragKind dkDock ---
  // Whose guest it is, if any.
  TWinControl* HostDockSite() const { return hostDockSite_; }
  // Puts it on a site, at this place on the screen.
  void Dock(TWinControl* site, const TRect& screen);
  // The same, and a window of its own, if the present site lets it go.
  bool ManualDock(TWinControl* site);
  bool ManualFloat(const TRect& screen);
  bool MayLeaveDockSite(TWinControl* next);
  virtual void DoStartDock(TDragDockObject*& dragObject) { OnStartDock(this, dragObject); }
  virtual void DoEndDock(TObject* target, int x, int y) { OnEndDock(this, target, x, y); }
  Rare<Event<void(TObject* Sender, TDragDockObject*& DragObject)>> OnStartDock;
  Rare<TEndDragEvent> OnEndDock;

  void ReadState(TReader* reader) override;
  void Loaded() override;
  void SetName(const std::string& value) override;

 protected:
  friend class TWinControl;
  friend class TSizeConstraints;

  void Destroy() override;
  void AssignTo(TPersistent* target) override;

  // Setting it changes nothing then.
  virtual bool HasText(const std::string& value) { return Text() == value; }

  virtual void WndProc(TMessage& message);
  virtual void Dispatch(TMessage& message);

  virtual void MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
    OnMouseDown(this, button, shift, x, y);
  }
  virtual void MouseMove(TShiftState shift, int x, int y) { OnMouseMove(this, shift, x, y); }
  virtual void MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
    OnMouseUp(this, button, shift, x, y);
  }
  virtual bool DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos);
  virtual bool DoMouseWheelDown(TShiftState shift, TPoint mousePos);
  virtual bool DoMouseWheelUp(TShiftState shift, TPoint mousePos);
  // The mouse has come to or left this control or, if `control` is another, one of its children.
  virtual void MouseEnter(TControl* control) {
    if (control == this) OnMouseEnter(this);
  }
  virtual void MouseLeave(TControl* control) {
    if (control == this) OnMouseLeave(this);
  }
  virtual void DoContextPopup(TPoint mousePos, bool& handled) {
    OnContextPopup(this, mousePos, handled);
  }

  // The wanted size, to be corrected; False refuses the change.
  virtual bool CanResize(int& width, int& height) { return true; }
  virtual void ApplyConstraints(int& width, int& height);
  virtual bool CanAutoSize(int& width, int& height) { return true; }
  virtual void AdjustSize();
  virtual void Resize() { OnResize(this); }
  virtual void RequestAlign();
  virtual void SetZOrder(bool topmost);
  virtual void SetClientSize(int width, int height);
  virtual void ChangeScale(int m, int d);
  virtual void ActionChange(TObject* sender, bool checkDefaults);
  virtual void BeginAutoDrag();
  virtual void VisibleChanging() {}
  void SendCancelMode(TControl* sender);
  // A description that is being read has given it one.
  bool HasStoredHeight() const { return hasStoredHeight_; }
  // Notes bounds that the window has already.
  void UpdateBounds(int left, int top, int width, int height);

  bool IsColorStored() const { return !parentColor_; }
  bool IsFontStored() const { return !parentFont_; }
  bool IsShowHintStored() const { return !parentShowHint_; }
  bool IsBiDiModeStored() const { return !parentBiDiMode_; }
  void AddStyle(TControlStyleFlag flag) { controlStyle_.Include(flag); }
  void RemoveStyle(TControlStyleFlag flag) { controlStyle_.Exclude(flag); }
  void PutState(TControlStateFlag flag, bool on) { controlState_.Put(flag, on); }

  // The stored text of a control without a window.
  Rare<std::string> text_;

 private:
  void MouseCrossed(const TMessage& message, bool entered);
  void FontChanged(TObject* sender);
  // What becomes of wanted bounds; False when they are the present ones.
  bool FindBounds(int& left, int& top, int& width, int& height);
  void RefuseRing(const TControl* parent) const;
  bool IsPlacedByParent() const;
  void UpdateAnchorRules();
  void FollowParentSize();
  void AnchorToClient();
  void TakeParentValues();
  void FollowParent(bool& follows, bool value, std::uint32_t message);
  template <class Take>
  void TakeFromParent(bool follows, Take take);
  void UpdateMouseCursor();
  void StayAt(TWinControl* site);
  void LeaveDockSite();
  void InvalidateIn(TWinControl* parent, bool isVisible, bool isOpaque);
  void MouseDownMessage(TMessage& message, TMouseButton button, TShiftState extra);
  void MouseUpMessage(TMessage& message, TMouseButton button);
  void MouseWheelMessage(TMessage& message);
  void ContextMenuMessage(TMessage& message);
  void ActionChanged(TObject* sender);

  TWinControl* parent_ = nullptr;
  TWinControl* hostDockSite_ = nullptr;
  TWndMethod windowProc_;
  TFont* font_ = nullptr;
  TSizeConstraints* constraints_ = nullptr;  // none until somebody asks for them
  Rare<ObjectLink<TPopupMenu>> popupMenu_;
  TControlActionLink* actionLink_ = nullptr;
  Rare<std::string> hint_;
  int left_ = 0;
  int top_ = 0;
  int width_ = 0;
  int height_ = 0;
  TSize anchorRoom_;  // the parent's size when the bounds were last set, 0 until it has a real one
  TRect anchorBounds_;
  int helpContext_ = 0;
  TColor color_ = clWindow;
  TControlStyle controlStyle_;
  TControlState controlState_;
  TCursor cursor_ = crDefault;
  TCursor dragCursor_ = crDrag;
  TAnchors anchors_{akLeft, akTop};
  TAlign align_ = alNone;
  TBiDiMode biDiMode_ = bdLeftToRight;
  TDragMode dragMode_ = dmManual;
  TDragKind dragKind_ = dkDrag;
  bool visible_ = true;
  bool enabled_ = true;
  bool showHint_ = false;
  bool autoSize_ = false;
  bool parentColor_ = true;
  bool parentFont_ = true;
  bool parentShowHint_ = true;
  bool parentBiDiMode_ = true;
  bool takingParentValue_ = false;
  bool anchorsToWhole_ = false;  // anchorRoom_ has the frame and bars of the parent's window in it
  bool hasStoredWidth_ = false;  // in the description that is being read
  bool hasStoredHeight_ = false;
};

// The least and greatest size of a control; 0 is no limit.
class TSizeConstraints : public TPersistent {
  PUBLISHED_CLASS(TSizeConstraints, TPersistent)
 public:
  void Create() override {}
  virtual void Create(TControl* control) { control_ = control; }
  void Assign(TPersistent* source) override;
  int MinWidth() const { return minWidth_; }
  void SetMinWidth(int value) { SetLimit(minWidth_, value); }
  int MinHeight() const { return minHeight_; }
  void SetMinHeight(int value) { SetLimit(minHeight_, value); }
  int MaxWidth() const { return maxWidth_; }
  void SetMaxWidth(int value) { SetLimit(maxWidth_, value); }
  int MaxHeight() const { return maxHeight_; }
  void SetMaxHeight(int value) { SetLimit(maxHeight_, value); }
  void Apply(int& width, int& height) const;
  TNotifyEvent OnChange;

 private:
  void SetLimit(int& limit, int value);
  TControl* control_ = nullptr;
  int minWidth_ = 0;
  int minHeight_ = 0;
  int maxWidth_ = 0;
  int maxHeight_ = 0;
};

// The topmost form above a control, or nil.
TCustomForm* GetParentForm(TControl* control, bool topForm = true);
// The control that has the mouse: a control without a window can hold it too.
TControl* GetCaptureControl();
void SetCaptureControl(TControl* control);

// Modifiers of a mouse message, and of now.
TShiftState KeysToShiftState(WPARAM keys);
TShiftState KeyboardShiftState();
// It types something that can be a letter of a command.
bool IsCharacterKey(int key);
// It is typed, or moves in a text, where the keyboard is: no command takes it.
bool IsTextKey(int key, TShiftState shift);

// The letter after a single "&", in capitals; 0 for none. "&&" is a literal ampersand.
char GetAccelerator(const std::string& caption);
bool IsAccel(int character, const std::string& caption);
