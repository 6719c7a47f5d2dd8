#include "TControl.h"

#include <algorithm>

#include "ControlMessages.h"
#include "DrawText.h"
#include "Guards.h"
#include "Input.h"
#include "Numbers.h"
#include "ObjectLink.h"
#include "Published.h"
#include "TControlActionLink.h"
#include "TCustomForm.h"
#include "TDragManager.h"
#include "TFont.h"
#include "TPopupMenu.h"
#include "TScreen.h"
#include "TWinControl.h"
#include "Text.h"

std::span<const Published> TControl::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TControl::Left, &TControl::SetLeft>("Left").NoDefault(),
      Property<&TControl::Top, &TControl::SetTop>("Top").NoDefault(),
      Property<&TControl::Width, &TControl::SetWidth>("Width").NoDefault(),
      Property<&TControl::Height, &TControl::SetHeight>("Height").NoDefault(),
      Property<&TControl::Cursor, &TControl::SetCursor>("Cursor").Default(crDefault).Names(
          kCursorNames),
      Property<&TControl::Hint, &TControl::SetHint>("Hint"),
      Property<&TControl::HelpContext, &TControl::SetHelpContext>("HelpContext").Default(0),
  };
  return items;
}

void TControl::Create(TComponent* owner) {
  windowProc_ = TWndMethod::Of<&TControl::WndProc>(this);
  controlStyle_ = {csCaptureMouse, csClickEvents, csSetCaption, csDoubleClicks};
  font_ = New<TFont>();
  font_->OnChange = TNotifyEvent::Of<&TControl::FontChanged>(this);
  constraints_ = New<TSizeConstraints>(this);
  Inherited::Create(owner);
}

void TControl::Destroy() {
  EndDrag(false);
  if (GetCaptureControl() == this) SetCaptureControl(nullptr);
  SetParent(nullptr);
  Free(actionLink_);
  Free(constraints_);
  Free(font_);
  Inherited::Destroy();
}

void TControl::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation != opRemove) return;
  if (component == popupMenu_) popupMenu_ = nullptr;
  if (actionLink_ && component == actionLink_->Action()) SetAction(nullptr);
}

void TControl::ReadState(TReader* reader) {
  Inherited::ReadState(reader);
  TakeParentValues();
}

void TControl::TakeParentValues() {
  Perform(CM_PARENTCOLORCHANGED);
  Perform(CM_PARENTFONTCHANGED);
  Perform(CM_PARENTSHOWHINTCHANGED);
  Perform(CM_PARENTBIDIMODECHANGED);
}

void TControl::Loaded() {
  Inherited::Loaded();
  if (actionLink_) ActionChange(actionLink_->Action(), true);
  UpdateAnchorRules();
}

void TControl::SetName(const std::string& value) {
  const bool follows = controlStyle_.Has(csSetCaption) && !IsIn(csLoading) && Text() == Name();
  Inherited::SetName(value);
  if (follows) SetText(value);
}

void TControl::AssignTo(TPersistent* target) {
  auto* action = Cast<TCustomAction>(target);
  if (!action) return Inherited::AssignTo(target);
  action->SetEnabled(Enabled());
  action->SetHint(Hint());
  action->SetCaption(Caption());
  action->SetVisible(Visible());
  action->OnExecute = OnClick;
}

// --- Place ---

void TControl::SetBounds(int left, int top, int width, int height) {
  if (!IsIn(csLoading) && !CanResize(width, height)) {
    width = width_;
    height = height_;
  }
  constraints_->Apply(width, height);
  width = std::max(width, 0);
  height = std::max(height, 0);
  if (left == left_ && top == top_ && width == width_ && height == height_) return;
  const bool sized = width != width_ || height != height_;
  InvalidateIn(parent_, visible_, false);
  UpdateBounds(left, top, width, height);
  UpdateAnchorRules();
  Invalidate();
  const ObjectLink alive(this);
  Perform(WM_WINDOWPOSCHANGED);
  if (alive) RequestAlign();
  if (alive && sized && !IsIn(csLoading)) Resize();
}

void TControl::UpdateBounds(int left, int top, int width, int height) {
  left_ = left;
  top_ = top;
  width_ = width;
  height_ = height;
}

void TControl::UpdateAnchorRules() {
  if (!parent_) return;
  const TRect client = parent_->ClientRect();
  anchorParentSize_ = {client.Width(), client.Height()};
  anchorBounds_ = BoundsRect();
}

// The edges to which it is anchored keep their distance; without any of an axis it keeps its share.
void TControl::FollowParentSize(TSize parentSize) {
  const int dx = parentSize.cx - anchorParentSize_.cx;
  const int dy = parentSize.cy - anchorParentSize_.cy;
  const auto follow = [](int& place, int& size, int growth, bool near, bool far) {
    if (near && far)
      size += growth;
    else if (!near)
      place += far ? growth : growth / 2;
  };
  TRect bounds = anchorBounds_;
  int width = bounds.Width();
  int height = bounds.Height();
  follow(bounds.Left, width, dx, anchors_.Has(akLeft), anchors_.Has(akRight));
  follow(bounds.Top, height, dy, anchors_.Has(akTop), anchors_.Has(akBottom));
  // Kept, so that shrinking and growing leads back to the same place.
  const ScopedValue bounds0(anchorBounds_, anchorBounds_);
  const ScopedValue size0(anchorParentSize_, anchorParentSize_);
  SetBounds(bounds.Left, bounds.Top, width, height);
}

TRect TControl::ClientRect() {
  return {0, 0, width_, height_};
}

void TControl::SetClientSize(int width, int height) {
  const TRect client = ClientRect();
  SetBounds(left_, top_, width_ - client.Width() + width, height_ - client.Height() + height);
}

TPoint TControl::ClientOrigin() {
  if (!parent_) throw EInvalidOperation("Control '" + Name() + "' has no parent window");
  const TPoint origin = parent_->ClientOrigin();
  return {origin.X + left_, origin.Y + top_};
}

TPoint TControl::ClientToScreen(TPoint point) {
  const TPoint origin = ClientOrigin();
  return {point.X + origin.X, point.Y + origin.Y};
}

TPoint TControl::ScreenToClient(TPoint point) {
  const TPoint origin = ClientOrigin();
  return {point.X - origin.X, point.Y - origin.Y};
}

void TControl::SetAlign(TAlign value) {
  if (align_ == value) return;
  const TAlign old = std::exchange(align_, value);
  const auto defaultAnchors = [](TAlign align) -> TAnchors {
    switch (align) {
      case alTop:
        return {akLeft, akTop, akRight};
      case alBottom:
        return {akLeft, akRight, akBottom};
      case alLeft:
        return {akLeft, akTop, akBottom};
      case alRight:
        return {akRight, akTop, akBottom};
      case alClient:
        return {akLeft, akTop, akRight, akBottom};
      default:
        return {akLeft, akTop};
    }
  };
  if (anchors_ == defaultAnchors(old)) anchors_ = defaultAnchors(value);
  RequestAlign();
}

void TControl::SetAnchors(TAnchors value) {
  if (anchors_ == value) return;
  anchors_ = value;
  UpdateAnchorRules();
}

void TControl::SetAutoSize(bool value) {
  if (autoSize_ == value) return;
  autoSize_ = value;
  if (value) AdjustSize();
}

void TControl::AdjustSize() {
  if (!autoSize_ || IsIn(csLoading)) return;
  int width = width_;
  int height = height_;
  if (!CanAutoSize(width, height)) return;
  if (align_ == alTop || align_ == alBottom || align_ == alClient || align_ == alCustom)
    width = width_;
  if (align_ == alLeft || align_ == alRight || align_ == alClient || align_ == alCustom)
    height = height_;
  SetBounds(left_, top_, width, height);
}

void TControl::RequestAlign() {
  if (parent_) parent_->AlignControl(this);
}

void TControl::SetZOrder(bool topmost) {
  if (parent_) parent_->MoveGraphic(this, topmost);
}

void TControl::ChangeScale(int m, int d) {
  if (m == d || d == 0) return;
  SetBounds(MulDiv(left_, m, d), MulDiv(top_, m, d), MulDiv(width_, m, d), MulDiv(height_, m, d));
  if (!parentFont_) font_->SetHeight(MulDiv(font_->Height(), m, d));
}

// --- Parent ---

void TControl::SetParent(TWinControl* value) {
  if (parent_ == value) return;
  if (value == this) throw EInvalidOperation("A control cannot have itself as its parent");
  if (parent_) parent_->RemoveControl(this);
  if (value) value->InsertControl(this);
  UpdateAnchorRules();
  if (hostDockSite_ && !hostDockSite_->ContainsControl(value)) LeaveDockSite();
}

TComponent* TControl::GetParentComponent() {
  return parent_;
}

void TControl::SetParentComponent(TComponent* value) {
  if (auto* parent = Cast<TWinControl>(value)) SetParent(parent);
}

// --- Look ---

void TControl::Show() {
  const ObjectLink alive(this);
  if (parent_) parent_->ShowControl(this);
  if (alive) SetVisible(true);
}

void TControl::SetVisible(bool value) {
  if (visible_ == value) return;
  VisibleChanging();
  visible_ = value;
  const ObjectLink alive(this);
  Perform(CM_VISIBLECHANGED, value);
  if (alive && hostDockSite_) hostDockSite_->DockClientChanged(this, CM_VISIBLECHANGED);
  if (alive) RequestAlign();
}

void TControl::SetEnabled(bool value) {
  if (enabled_ == value) return;
  enabled_ = value;
  Perform(CM_ENABLEDCHANGED);
}

void TControl::SetColor(TColor value) {
  if (color_ == value) return;
  color_ = value;
  if (!takingParentValue_) parentColor_ = false;
  Perform(CM_COLORCHANGED);
}

void TControl::SetFont(TFont* value) {
  font_->Assign(value);
}

void TControl::FontChanged(TObject*) {
  if (!takingParentValue_) parentFont_ = false;
  Perform(CM_FONTCHANGED);
}

void TControl::SetParentColor(bool value) {
  if (parentColor_ == value) return;
  parentColor_ = value;
  if (parent_ && !IsIn(csReading)) Perform(CM_PARENTCOLORCHANGED);
}

void TControl::SetParentFont(bool value) {
  if (parentFont_ == value) return;
  parentFont_ = value;
  if (parent_ && !IsIn(csReading)) Perform(CM_PARENTFONTCHANGED);
}

void TControl::SetParentShowHint(bool value) {
  if (parentShowHint_ == value) return;
  parentShowHint_ = value;
  if (parent_ && !IsIn(csReading)) Perform(CM_PARENTSHOWHINTCHANGED);
}

void TControl::SetParentBiDiMode(bool value) {
  if (parentBiDiMode_ == value) return;
  parentBiDiMode_ = value;
  if (parent_ && !IsIn(csReading)) Perform(CM_PARENTBIDIMODECHANGED);
}

void TControl::SetBiDiMode(TBiDiMode value) {
  if (biDiMode_ == value) return;
  biDiMode_ = value;
  if (!takingParentValue_) parentBiDiMode_ = false;
  Perform(CM_BIDIMODECHANGED);
}

int TControl::DrawTextBiDiModeFlags(int flags) const {
  if (UseRightToLeftAlignment()) {
    if ((flags & (DT_RIGHT | DT_CENTER)) == 0)
      flags |= DT_RIGHT;
    else if (flags & DT_RIGHT)
      flags &= ~DT_RIGHT;
  }
  return UseRightToLeftReading() ? flags | DT_RTLREADING : flags;
}

void TControl::SetCursor(TCursor value) {
  if (cursor_ == value) return;
  cursor_ = value;
  Perform(CM_CURSORCHANGED);
}

void TControl::SetShowHint(bool value) {
  if (showHint_ == value) return;
  showHint_ = value;
  if (!takingParentValue_) parentShowHint_ = false;
  Perform(CM_SHOWHINTCHANGED);
}

std::string TControl::Text() {
  const LRESULT length = Perform(WM_GETTEXTLENGTH);
  if (length <= 0) return {};
  std::string text(static_cast<std::size_t>(length) + 1, '\0');
  const LRESULT copied = Perform(WM_GETTEXT, text.size(), reinterpret_cast<LPARAM>(text.data()));
  text.resize(static_cast<std::size_t>(std::clamp<LRESULT>(copied, 0, length)));
  return text;
}

void TControl::SetText(const std::string& value) {
  if (Text() == value) return;
  Perform(WM_SETTEXT, 0, reinterpret_cast<LPARAM>(value.c_str()));
  const ObjectLink alive(this);
  Perform(CM_TEXTCHANGED);
  if (alive && hostDockSite_) hostDockSite_->DockClientChanged(this, CM_TEXTCHANGED);
}

void TControl::Invalidate() {
  InvalidateIn(parent_, visible_, controlStyle_.Has(csOpaque));
}

void TControl::InvalidateIn(TWinControl* parent, bool isVisible, bool isOpaque) {
  if (!isVisible || !parent || !parent->HandleAllocated()) return;
  const TRect bounds = BoundsRect();
  parent->InvalidateArea(bounds, !isOpaque);
}

void TControl::Update() {
  if (parent_) parent_->Update();
}

void TControl::Repaint() {
  Invalidate();
  Update();
}

// --- Messages ---

LRESULT TControl::Perform(std::uint32_t message, WPARAM wParam, LPARAM lParam) {
  if (IsDying() && !windowProc_) return 0;
  TMessage record{message, wParam, lParam, 0};
  windowProc_(record);
  return record.Result;
}

void TControl::WndProc(TMessage& message) {
  switch (message.Msg) {
    case WM_MOUSEMOVE:
    case WM_MOUSELEAVE:
      break;
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
      if (message.Msg == WM_LBUTTONDBLCLK && !controlStyle_.Has(csDoubleClicks))
        message.Msg = WM_LBUTTONDOWN;
      if (dragMode_ == dmAutomatic && message.Msg == WM_LBUTTONDOWN) return BeginAutoDrag();
      controlState_.Include(csLButtonDown);
      break;
    case WM_RBUTTONDBLCLK:
    case WM_MBUTTONDBLCLK:
      if (!controlStyle_.Has(csDoubleClicks)) message.Msg -= WM_LBUTTONDBLCLK - WM_LBUTTONDOWN;
      break;
    case WM_LBUTTONUP:
      controlState_.Exclude(csLButtonDown);
      break;
    default:
      break;
  }
  Dispatch(message);
}

void TControl::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_LBUTTONDOWN:
      return MouseDownMessage(message, mbLeft, {});
    case WM_RBUTTONDOWN:
      return MouseDownMessage(message, mbRight, {});
    case WM_MBUTTONDOWN:
      return MouseDownMessage(message, mbMiddle, {});
    case WM_LBUTTONDBLCLK:
      return MouseDownMessage(message, mbLeft, {ssDouble});
    case WM_RBUTTONDBLCLK:
      return MouseDownMessage(message, mbRight, {ssDouble});
    case WM_MBUTTONDBLCLK:
      return MouseDownMessage(message, mbMiddle, {ssDouble});
    case WM_LBUTTONUP:
      return MouseUpMessage(message, mbLeft);
    case WM_RBUTTONUP:
      return MouseUpMessage(message, mbRight);
    case WM_MBUTTONUP:
      return MouseUpMessage(message, mbMiddle);
    case WM_MOUSEMOVE: {
      const TPoint point = ParamToPoint(message.LParam);
      DefaultHandler(message);
      return MouseMove(KeysToShiftState(message.WParam), point.X, point.Y);
    }
    case WM_MOUSEWHEEL:
      return MouseWheelMessage(message);
    case WM_CONTEXTMENU:
      return ContextMenuMessage(message);
    case WM_CANCELMODE:
      if (MouseCapture()) {
        SetMouseCapture(false);
        if (controlState_.Has(csLButtonDown)) Perform(WM_LBUTTONUP, 0, PointToParam({-1, -1}));
      }
      controlState_ = controlState_ - TControlState{csLButtonDown, csClicked};
      return DefaultHandler(message);
    case WM_GETTEXT:
    case WM_GETTEXTLENGTH:
    case WM_SETTEXT:
      return DefaultHandler(message);
    case WM_WINDOWPOSCHANGED:
      return;

    case CM_MOUSEENTER:
      return MouseCrossed(message, true);
    case CM_MOUSELEAVE:
      return MouseCrossed(message, false);
    case CM_VISIBLECHANGED:
      if (!IsIn(csDestroying)) InvalidateIn(parent_, true, visible_ && controlStyle_.Has(csOpaque));
      return;
    case CM_ENABLEDCHANGED:
    case CM_COLORCHANGED:
    case CM_FONTCHANGED:
    case CM_BIDIMODECHANGED:
    case CM_TEXTCHANGED:
      return Invalidate();
    case CM_CURSORCHANGED:
      return UpdateMouseCursor();
    case CM_INVALIDATE:
      return message.WParam == 0 ? Invalidate() : void();

    case CM_PARENTFONTCHANGED:
      if (parentFont_ && parent_) {
        const ScopedValue taking(takingParentValue_, true);
        font_->Assign(parent_->Font());
      }
      return;
    case CM_PARENTCOLORCHANGED:
      if (parentColor_ && parent_) {
        const ScopedValue taking(takingParentValue_, true);
        SetColor(parent_->Color());
      }
      return;
    case CM_PARENTSHOWHINTCHANGED:
      if (parentShowHint_ && parent_) {
        const ScopedValue taking(takingParentValue_, true);
        SetShowHint(parent_->ShowHint());
      }
      return;
    case CM_PARENTBIDIMODECHANGED:
      if (parentBiDiMode_ && parent_) {
        const ScopedValue taking(takingParentValue_, true);
        SetBiDiMode(parent_->BiDiMode());
      }
      return;
    case CM_HITTEST:
      message.Result = HTCLIENT;
      return;
    default:
      return DefaultHandler(message);
  }
}

void TControl::DefaultHandler(TMessage& message) {
  switch (message.Msg) {
    case WM_GETTEXTLENGTH:
      message.Result = static_cast<LRESULT>(text_.size());
      return;
    case WM_GETTEXT: {
      if (message.WParam == 0) return;
      const std::size_t count = std::min<std::size_t>(text_.size(), message.WParam - 1);
      auto* buffer = reinterpret_cast<char*>(message.LParam);
      std::copy_n(text_.data(), count, buffer);
      buffer[count] = '\0';
      message.Result = static_cast<LRESULT>(count);
      return;
    }
    case WM_SETTEXT:
      text_ = message.LParam ? reinterpret_cast<const char*>(message.LParam) : "";
      message.Result = 1;
      return;
    // Without a window of its own, nobody else turns the one into the other or asks the parent.
    case WM_RBUTTONUP:
      if (parent_)
        Perform(WM_CONTEXTMENU, 0, PointToParam(ClientToScreen(ParamToPoint(message.LParam))));
      return;
    case WM_CONTEXTMENU:
      if (parent_)
        message.Result = parent_->Perform(WM_CONTEXTMENU, message.WParam, message.LParam);
      return;
    default:
      return;
  }
}

void TControl::MouseCrossed(const TMessage& message, bool entered) {
  const ObjectLink alive(this);
  const ObjectLink control(message.LParam ? reinterpret_cast<TControl*>(message.LParam) : this);
  if (parent_) parent_->Perform(message.Msg, 0, reinterpret_cast<LPARAM>(control.Get()));
  if (alive && control) entered ? MouseEnter(control.Get()) : MouseLeave(control.Get());
}

void TControl::MouseDownMessage(TMessage& message, TMouseButton button, TShiftState extra) {
  const ObjectLink alive(this);
  DefaultHandler(message);
  if (!alive) return;
  const TPoint point = ParamToPoint(message.LParam);
  const TShiftState shift = KeysToShiftState(message.WParam) + extra;
  if (button == mbLeft) {
    if (controlStyle_.Has(csCaptureMouse)) SetMouseCapture(true);
    if (controlStyle_.Has(csClickEvents)) {
      controlState_.Include(csClicked);
      if (extra.Has(ssDouble)) DblClick();
    }
  }
  if (alive) MouseDown(button, shift, point.X, point.Y);
}

void TControl::MouseUpMessage(TMessage& message, TMouseButton button) {
  const ObjectLink alive(this);
  DefaultHandler(message);
  if (!alive) return;
  const TPoint point = ParamToPoint(message.LParam);
  if (button == mbLeft) {
    if (controlStyle_.Has(csCaptureMouse)) SetMouseCapture(false);
    if (alive && controlState_.Has(csClicked)) {
      controlState_.Exclude(csClicked);
      if (PtInRect(ClientRect(), point)) Click();
    }
  }
  if (alive) MouseUp(button, KeysToShiftState(message.WParam), point.X, point.Y);
}

void TControl::MouseWheelMessage(TMessage& message) {
  const int delta = static_cast<std::int16_t>(HiWord(message.WParam));
  const ObjectLink alive(this);
  const TPoint screen = ParamToPoint(message.LParam);
  message.Result = DoMouseWheel(KeysToShiftState(LoWord(message.WParam)), delta, screen);
  if (message.Result != 0 || !alive) return;
  // A window's own procedure may use it, or hands it to the parent.
  auto* window = Cast<TWinControl>(this);
  if (window && window->HandleAllocated())
    DefaultHandler(message);
  else if (parent_)
    message.Result = parent_->Perform(WM_MOUSEWHEEL, message.WParam, message.LParam);
}

bool TControl::DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) {
  const ObjectLink alive(this);
  bool handled = false;
  OnMouseWheel(this, shift, wheelDelta, ScreenToClient(mousePos), handled);
  if (handled || !alive || wheelDelta == 0) return handled;
  return wheelDelta < 0 ? DoMouseWheelDown(shift, mousePos) : DoMouseWheelUp(shift, mousePos);
}

bool TControl::DoMouseWheelDown(TShiftState shift, TPoint mousePos) {
  bool handled = false;
  OnMouseWheelDown(this, shift, ScreenToClient(mousePos), handled);
  return handled;
}

bool TControl::DoMouseWheelUp(TShiftState shift, TPoint mousePos) {
  bool handled = false;
  OnMouseWheelUp(this, shift, ScreenToClient(mousePos), handled);
  return handled;
}

void TControl::ContextMenuMessage(TMessage& message) {
  if (message.Result != 0) return;
  const TPoint screen = ParamToPoint(message.LParam);
  const bool byKeyboard = screen == TPoint{-1, -1};
  const TPoint client = byKeyboard ? screen : ScreenToClient(screen);
  if (!byKeyboard && !PtInRect(ClientRect(), client)) return DefaultHandler(message);
  const ObjectLink alive(this);
  bool handled = false;
  DoContextPopup(client, handled);
  message.Result = handled;
  if (handled || !alive) return;
  TPopupMenu* menu = GetPopupMenu();
  if (!menu || !menu->AutoPopup()) return DefaultHandler(message);
  SendCancelMode(nullptr);
  const TPoint place = byKeyboard ? ClientToScreen({0, 0}) : screen;
  menu->SetPopupComponent(this);
  menu->Popup(place.X, place.Y);
  message.Result = 1;
}

void TControl::SendCancelMode(TControl* sender) {
  for (TControl* control = this; control; control = control->Parent())
    if (auto* form = Cast<TCustomForm>(control))
      form->Perform(CM_CANCELMODE, 0, reinterpret_cast<LPARAM>(sender));
}

void TControl::UpdateMouseCursor() {
  if (!IsIn(csDestroying) && parent_) Screen()->RefreshCursor();
}

// --- Mouse, menu, action ---

bool TControl::MouseCapture() const {
  return GetCaptureControl() == this;
}

void TControl::SetMouseCapture(bool value) {
  if (MouseCapture() != value) SetCaptureControl(value ? this : nullptr);
}

void TControl::SetPopupMenu(TPopupMenu* value) {
  if (popupMenu_ == value) return;
  popupMenu_ = value;
  if (value) value->FreeNotification(this);
}

TBasicAction* TControl::Action() const {
  return actionLink_ ? actionLink_->Action() : nullptr;
}

void TControl::SetAction(TBasicAction* value) {
  if (value == Action()) return;
  if (!value) {
    Free(actionLink_);
    return;
  }
  if (!actionLink_) actionLink_ = GetActionLinkClass().New(this);
  actionLink_->SetAction(value);
  actionLink_->OnChange = TNotifyEvent::Of<&TControl::ActionChanged>(this);
  ActionChange(value, value->IsIn(csLoading));
  value->FreeNotification(this);
}

ClassRef<TControlActionLink> TControl::GetActionLinkClass() {
  return TControlActionLink::Class();
}

void TControl::InitiateAction() {
  if (actionLink_) actionLink_->Update();
}

void TControl::ActionChanged(TObject* sender) {
  if (sender == Action()) ActionChange(sender, false);
}

void TControl::ActionChange(TObject* sender, bool checkDefaults) {
  auto* action = Cast<TCustomAction>(sender);
  if (!action) return;
  if (!checkDefaults || Caption().empty() || Caption() == Name()) SetCaption(action->Caption());
  if (!checkDefaults || Enabled()) SetEnabled(action->Enabled());
  if (!checkDefaults || Hint().empty()) SetHint(action->Hint());
  if (!checkDefaults || HelpContext() == 0) SetHelpContext(action->HelpContext());
  if (!checkDefaults || Visible()) SetVisible(action->Visible());
  if (!checkDefaults || !OnClick) OnClick = action->OnExecute;
}

void TControl::Click() {
  // The action goes first, unless somebody has put another handler in its place.
  auto* action = Cast<TCustomAction>(Action());
  if (action && (!OnClick || OnClick == action->OnExecute))
    actionLink_->Execute(this);
  else
    OnClick(this);
}

void TControl::DblClick() {
  OnDblClick(this);
}

// --- Dragging ---

bool TControl::Dragging() const {
  return TDragManager::Control() == this;
}
void TControl::BeginDrag(bool immediate, int threshold) {
  TDragManager::Begin(this, immediate, threshold);
}
void TControl::EndDrag(bool drop) {
  if (Dragging()) TDragManager::End(drop);
}
void TControl::BeginAutoDrag() {
  BeginDrag(false, -1);
}

void TControl::DragOver(TObject* source, int x, int y, TDragState state, bool& accept) {
  accept = static_cast<bool>(OnDragOver);
  if (accept) OnDragOver(this, source, x, y, state, accept);
}

// --- Size limits ---

std::span<const Published> TSizeConstraints::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TSizeConstraints::MaxHeight, &TSizeConstraints::SetMaxHeight>("MaxHeight")
          .Default(0),
      Property<&TSizeConstraints::MaxWidth, &TSizeConstraints::SetMaxWidth>("MaxWidth").Default(0),
      Property<&TSizeConstraints::MinHeight, &TSizeConstraints::SetMinHeight>("MinHeight")
          .Default(0),
      Property<&TSizeConstraints::MinWidth, &TSizeConstraints::SetMinWidth>("MinWidth").Default(0),
  };
  return items;
}

void TSizeConstraints::Assign(TPersistent* source) {
  auto* other = Cast<TSizeConstraints>(source);
  if (!other) return Inherited::Assign(source);
  minWidth_ = other->minWidth_;
  minHeight_ = other->minHeight_;
  maxWidth_ = other->maxWidth_;
  maxHeight_ = other->maxHeight_;
  SetLimit(minWidth_, -1);
}

void TSizeConstraints::SetLimit(int& limit, int value) {
  if (limit == value) return;
  if (value >= 0) limit = value;
  OnChange(this);
  control_->SetBounds(control_->Left(), control_->Top(), control_->Width(), control_->Height());
}

void TSizeConstraints::Apply(int& width, int& height) const {
  if (maxWidth_ > 0) width = std::min(width, maxWidth_);
  if (minWidth_ > 0) width = std::max(width, minWidth_);
  if (maxHeight_ > 0) height = std::min(height, maxHeight_);
  if (minHeight_ > 0) height = std::max(height, minHeight_);
}

// --- Shared ---

TShiftState KeysToShiftState(WPARAM keys) {
  TShiftState shift;
  shift.Put(ssShift, keys & MK_SHIFT);
  shift.Put(ssCtrl, keys & MK_CONTROL);
  shift.Put(ssLeft, keys & MK_LBUTTON);
  shift.Put(ssRight, keys & MK_RBUTTON);
  shift.Put(ssMiddle, keys & MK_MBUTTON);
  shift.Put(ssAlt, GetKeyState(VK_MENU) < 0);
  return shift;
}

TShiftState KeyboardShiftState() {
  TShiftState shift;
  shift.Put(ssShift, GetKeyState(VK_SHIFT) < 0);
  shift.Put(ssCtrl, GetKeyState(VK_CONTROL) < 0);
  shift.Put(ssAlt, GetKeyState(VK_MENU) < 0);
  return shift;
}

char GetAccelerator(const std::string& caption) {
  for (std::size_t i = 0; i + 1 < caption.size(); ++i) {
    if (caption[i] != '&') continue;
    if (caption[i + 1] != '&') return AnsiUpperCase(caption[i + 1]);
    ++i;
  }
  return '\0';
}

bool IsAccel(int character, const std::string& caption) {
  const char letter = GetAccelerator(caption);
  return letter && letter == AnsiUpperCase(static_cast<char>(character));
}
