#include "TCustomForm.h"

#include "ClassRegistry.h"
#include "Desktop.h"
#include "FinishTyping.h"
#include "FormText.h"
#include "Guards.h"
#include "Identifier.h"
#include "Living.h"
#include "LoopMemory.h"
#include "MessageLoop.h"
#include "Store.h"
#include "Surely.h"
#include "TApplication.h"
#include "TFont.h"
#include "TIcon.h"
#include "TMainMenu.h"
#include "TPopupMenu.h"
#include "TReader.h"
#include "TScreen.h"
#include "Text.h"

namespace {

std::unordered_map<const ClassInfo*, std::string>& Descriptions() {
  static std::unordered_map<const ClassInfo*, std::string> descriptions;
  return descriptions;
}

// The class or an ancestor that has a description; nil when there is none.
const ClassInfo* FindDescribed(const ClassInfo* formClass) {
  while (formClass && !Descriptions().contains(formClass)) formClass = formClass->parent;
  return formClass;
}

// What its class lists is there by now, or a handler would meet nil.
void CheckFields(TCustomForm& form) {
  for (const ClassInfo* described = FindDescribed(form.ClassType().Info()); described;
       described = described->parent) {
    if (!described->published) continue;
    for (const Published& item : described->published())
      if (item.kind == PropertyKind::Field && !std::get<TObject*>(item.get(form)))
        throw EReadError("Error reading " + form.Name() + ": Component " + std::string(item.name) +
                         " not found");
  }
}

bool IsFormDescribed(std::string_view name) {
  return std::ranges::any_of(Descriptions(), [name](const auto& description) {
    std::string_view text = description.second;
    for (text = Trim(text); text.starts_with('#');)
      text = Trim(text.substr(std::min(text.find('\n'), text.size())));
    return SameIdentifier(Trim(text.substr(0, text.find(':'))), name);
  });
}

// By then the others that are made in the same go are there.
void CheckReferencesLater() {
  if (!TReader::AwaitsForms()) return;
  EventLoop::Instance().PostOnce(
      {nullptr, [](TObject*) { TReader::RefuseReferences(IsFormDescribed); }});
}

// Away from the corners of the other windows: their titles stay in sight. Behind `last` there is no
// room.
TPoint FreePlace(TPoint first, TPoint last) {
  constexpr int kStep = 32;
  TPoint place;
  const auto isNear = [&place](const TCustomForm* form) {
    return std::abs(form->Left() - place.X) < kStep / 2 &&
           std::abs(form->Top() - place.Y) < kStep / 2;
  };
  do {
    first = {first.X + kStep, first.Y + kStep};
    place = {std::min(first.X, last.X), std::min(first.Y, last.Y)};
  } while (place != last && std::ranges::any_of(Screen()->ShownForms(), isNear));
  return place;
}

// Where nobody can put it right, only what is valid counts.
template <class Action>
bool Attempt(Action action) {
  try {
    action();
    return true;
  } catch (const std::exception&) {
    return false;
  }
}

// All other windows of the program take no input while a modal one is open.
class [[nodiscard]] OtherWindowsDisabled {
 public:
  explicit OtherWindowsDisabled(HWND modal) {
    for (HWND window = GetTopWindow({}); window; window = GetNextWindow(window))
      if (window != modal && IsWindowVisible(window) && IsWindowEnabled(window))
        disabled_.push_back({window, FindControl(window)});
    for (const Other& other : disabled_) {
      EnableWindow(other.window, false);
      // Below one of them nobody would see what the program waits for.
      if (GetWindowExStyle(other.window) & WS_EX_TOPMOST) topmost_.push_back(other);
    }
    for (const Other& other : topmost_) other.Stack(HWND_NOTOPMOST);
  }
  ~OtherWindowsDisabled() {
    for (const Other& other : disabled_) EnableWindow(other.Present(), true);
    for (const Other& other : topmost_) other.Stack(HWND_TOPMOST);
  }

 private:
  // A form may get another window meanwhile.
  struct Other {
    HWND window;
    ObjectLink<TWinControl> form;
    HWND Present() const { return form ? form->WindowHandle() : window; }
    void Stack(HWND after) const { StackWindow(Present(), after); }
  };
  std::vector<Other> disabled_;
  std::vector<Other> topmost_;
};

}  // namespace

void RegisterForm(ClassRef<TCustomForm> formClass, std::string_view description) {
  RegisterClass(formClass);
  Descriptions()[formClass.Info()] = description;
}

TCustomForm* GetParentForm(TControl* control, bool topForm) {
  TCustomForm* form = nullptr;
  for (; control; control = control->Parent()) {
    if (!Is<TCustomForm>(control)) continue;
    form = static_cast<TCustomForm*>(control);
    if (!topForm) break;
  }
  return form;
}

std::span<const Published> TCustomForm::PublishedItems() {
  // Forms are stored with plain edges, whatever the desktop's frame is, and not maximized.
  static constexpr auto place = [](TObject& object) {
    auto& form = static_cast<TCustomForm&>(object);
    if (!form.IsIn(csWriting) || form.Parent()) return form.BoundsRect();
    const TSize frame = form.FrameSize(true);
    if (!form.HandleAllocated() || form.normalClient_ == TSize())
      return Bounds(form.Left(), form.Top(), form.ClientWidth() + frame.cx,
                    form.ClientHeight() + frame.cy);
    return Bounds(form.normalCorner_.X, form.normalCorner_.Y, form.normalClient_.cx + frame.cx,
                  form.normalClient_.cy + frame.cy);
  };
  constexpr auto placed = [](Published item, PropertyValue (*get)(TObject&)) {
    item.get = get;
    return item.NoDefault();
  };
  static constexpr Published items[] = {
      placed(PROPERTY(Left), [](TObject& o) { return PropertyValue{std::int64_t{place(o).Left}}; }),
      placed(PROPERTY(Top), [](TObject& o) { return PropertyValue{std::int64_t{place(o).Top}}; }),
      placed(PROPERTY(Width),
             [](TObject& o) { return PropertyValue{std::int64_t{place(o).Width()}}; }),
      placed(PROPERTY(Height),
             [](TObject& o) { return PropertyValue{std::int64_t{place(o).Height()}}; }),
      PROPERTY(ActiveControl),
      PROPERTY(Align).Default(alNone),
      PROPERTY(AlphaBlend).Default(false),
      PROPERTY(AlphaBlendValue).Default(255),
      PROPERTY(BorderIcons).Default(TBorderIcons{biSystemMenu, biMinimize, biMaximize}),
      PROPERTY(BorderStyle).Default(bsSizeable),
      PROPERTY(BorderWidth).Default(0),
      PROPERTY(Caption),
      PROPERTY(ClientHeight).NotStored(),
      PROPERTY(ClientWidth).NotStored(),
      PROPERTY(Color).Default(clBtnFace).Names(kColorNames),
      MEMBER(Constraints),
      PROPERTY(DefaultMonitor).Default(dmActiveForm),
      PROPERTY(DockSite).Default(false),
      PROPERTY(DoubleBuffered).Default(false),
      PROPERTY(DragKind).Default(dkDrag),
      PROPERTY(DragMode).Default(dmManual),
      PROPERTY(Enabled).Default(true),
      MEMBER(Font),
      PROPERTY(FormStyle).Default(fsNormal),
      MEMBER(Icon),
      PROPERTY(KeyPreview).Default(false),
      PROPERTY(Menu),
      PROPERTY(PixelsPerInch).Default(96),
      PROPERTY(PopupMenu),
      PROPERTY(Position).Default(poDesigned),
      PROPERTY(Scaled).Default(true),
      PROPERTY(ShowHint).Default(false),
      PROPERTY(TransparentColor).Default(false),
      PROPERTY(TransparentColorValue).Default(clBlack).Names(kColorNames),
      PROPERTY(Visible).Default(false),
      PROPERTY(WindowState).Default(wsNormal),
      MEMBER(OnActivate),
      MEMBER(OnClick),
      MEMBER(OnClose),
      MEMBER(OnCloseQuery),
      MEMBER(OnContextPopup),
      MEMBER(OnCreate),
      MEMBER(OnDblClick),
      MEMBER(OnDeactivate),
      MEMBER(OnDestroy),
      MEMBER(OnDragDrop),
      MEMBER(OnDragOver),
      MEMBER(OnHide),
      MEMBER(OnKeyDown),
      MEMBER(OnKeyPress),
      MEMBER(OnKeyUp),
      MEMBER(OnMouseDown),
      MEMBER(OnMouseMove),
      MEMBER(OnMouseUp),
      MEMBER(OnMouseWheel),
      MEMBER(OnPaint),
      MEMBER(OnResize),
      MEMBER(OnShow),
  };
  return items;
}

void TCustomForm::Create(TComponent* owner) {
  CreateNew(owner);
  const ClassInfo* described = FindDescribed(ClassType().Info());
  if (!described) return;
  const ScopedValue reading(reading_, true);
  try {
    ReadForm(Descriptions()[described], this);
  } catch (...) {
    OnDestroy = {};  // OnCreate doesn't come either
    throw;
  }
  isRead_ = true;
  CheckReferencesLater();
}

void TCustomForm::CreateNew(TComponent* owner) {
  Inherited::Create(owner);
  SetControlStyle({csAcceptsControls, csCaptureMouse, csClickEvents, csSetCaption, csDoubleClicks});
  icon_ = New<TIcon>();
  Constraints()->OnChange = TNotifyEvent::Of<&TCustomForm::LimitsChanged>(this);
  SetColor(clBtnFace);
  SetParentColor(false);
  SetParentFont(false);
  Inherited::SetVisible(false);
  SetBounds(0, 0, 320, 240);
  Screen()->AddForm(this);
}

void TCustomForm::AfterConstruction() {
  Inherited::AfterConstruction();
  DoCreate();
  if (IsDying()) return;
  isCreated_ = true;
  if (isRead_) CheckFields(*this);  // code may have made some
  if (showWhenCreated_ && !Application()->Terminated()) SetVisible(true);
}

namespace {

bool IsEndingForm(HWND window) {
  const auto* form = Cast<TCustomForm>(FindControl(window));
  return form && form->IsIn(csDestroying);
}

}  // namespace

void TCustomForm::BeforeDestruction() {
  // A part that holds the mouse still needs the others to let it go.
  const HWND holder = GetCapture();
  if (holder && IsChild(WindowHandle(), holder)) SendMessage(holder, WM_CANCELMODE);
  Inherited::BeforeDestruction();
  // Its OnDeactivate, and that of its tool windows, reads fields that must still be there. The
  // active one hides last: none of them becomes active. OnHide would use windows that have gone
  // before as the program ends.
  std::vector<HWND> ending = {WindowHandle()};  // it may stand in another one
  for (HWND window = GetTopWindow({}); window; window = GetNextWindow(window))
    if (IsEndingForm(window))
      ending.insert(window == GetActiveWindow() ? ending.end() : ending.begin(), window);
  for (const HWND window : ending) ShowWindow(window, SW_HIDE);
  DoDestroy();
}

void TCustomForm::DoCreate() {
  if (!OnCreate) return;
  // The form stands as it was built so far.
  Surely([&] { OnCreate(this); });
}

void TCustomForm::DoDestroy() {
  if (!OnDestroy) return;
  Surely([&] { OnDestroy(this); });
}

void TCustomForm::Destroy() {
  if (Screen()) Screen()->RemoveForm(this);
  SetMenu(nullptr);
}

void TCustomForm::FreeParts() {
  Free(icon_);
}

void TCustomForm::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation == opRemove && component == menu_) SetMenu(nullptr);
}

void TCustomForm::GetChildren(ChildWriter& write, TComponent* root) {
  Inherited::GetChildren(write, root);
  if (root != this) return;
  // Its other windows are described by themselves.
  for (int i = 0; i < ComponentCount(); ++i)
    if (!Components(i)->HasParent() && !Is<TCustomForm>(Components(i))) write.Child(Components(i));
}

void TCustomForm::Loaded() {
  Inherited::Loaded();
  if (std::exchange(hasPlainEdges_, false) && !Parent()) {
    // From now on its size is its window's.
    const TSize plain = FrameSize(true);
    const TSize frame = FrameSize(false);
    TSize client = std::exchange(normalClient_, {});
    if (client == TSize()) client = {Width() - plain.cx, Height() - plain.cy};
    UpdateBounds(Left(), Top(), client.cx + frame.cx, client.cy + frame.cy);
  }
  if (activeControl_ && !CanBeActive(activeControl_.Get())) activeControl_ = nullptr;
}

// --- Window ---

void TCustomForm::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  if (Parent() || ParentWindow()) return;
  params.Style = WS_CLIPCHILDREN | WS_CLIPSIBLINGS;
  params.WndParent = Owner() && Is<TCustomForm>(Owner())
                         ? static_cast<TCustomForm*>(Owner())->WindowHandle()
                         : HWND{};
  PutFrameStyle(params);
  if (modal_) params.ExStyle |= ModalStyle();
  if (windowState_ == wsMaximized) params.Style |= WS_MAXIMIZE;
  if (windowState_ == wsMinimized) params.Style |= WS_MINIMIZE;
  if (estate_.disabled || !Enabled()) params.Style |= WS_DISABLED;
  if (IsWindow(estate_.owner)) params.WndParent = estate_.owner;
}

void TCustomForm::PutFrameStyle(TCreateParams& params) const {
  params.ExStyle = formStyle_ == fsStayOnTop ? WS_EX_TOPMOST : 0u;
  switch (borderStyle_) {
    case bsNone:
      params.Style |= WS_POPUP;
      break;
    case bsDialog:
      params.Style |= WS_POPUP | WS_CAPTION;
      params.ExStyle |= WS_EX_DLGMODALFRAME;
      break;
    case bsSizeable:
    case bsSizeToolWin:
      params.Style |= WS_CAPTION | WS_THICKFRAME;
      break;
    default:
      params.Style |= WS_CAPTION;
  }
  if (borderStyle_ == bsToolWindow || borderStyle_ == bsSizeToolWin)
    params.ExStyle |= WS_EX_TOOLWINDOW;
  if (borderStyle_ == bsNone) return;
  if (borderIcons_.Has(biSystemMenu)) params.Style |= WS_SYSMENU;
  if (borderStyle_ == bsDialog) return;
  if (borderIcons_.Has(biMinimize)) params.Style |= WS_MINIMIZEBOX;
  if (borderIcons_.Has(biMaximize)) params.Style |= WS_MAXIMIZEBOX;
}

// Before there is a window: what its frame and menu will leave.
TRect TCustomForm::ClientRect() {
  if (HandleAllocated() || Parent()) return Inherited::ClientRect();
  if (hasPlainEdges_ && normalClient_ != TSize()) return {0, 0, normalClient_.cx, normalClient_.cy};
  const TSize frame = FrameSize(hasPlainEdges_);
  return {0, 0, std::max(Width() - frame.cx, 0), std::max(Height() - frame.cy, 0)};
}

void TCustomForm::SetBounds(int left, int top, int width, int height) {
  const bool isStored = IsIn(csLoading);
  const bool isResized = width != Width() || height != Height();
  if (!HandleAllocated() && (isStored || isResized)) {
    hasPlainEdges_ = keepsClient_ = isStored;
    if (isResized) normalClient_ = {};
  }
  Inherited::SetBounds(left, top, width, height);
}

void TCustomForm::SetClientSize(int width, int height) {
  const Alive alive(this);
  Inherited::SetClientSize(width, height);
  if (!alive) return;
  keepsClient_ = true;
  // Its edges may be described after its size.
  if (IsIn(csLoading) && !HandleAllocated()) normalClient_ = {width, height};
}

// What a screen lacks room for would be out of reach: there the least size is the screen's.
void TCustomForm::ApplyConstraints(int& width, int& height) {
  const TSize wanted{width, height};
  Inherited::ApplyConstraints(width, height);
  if (Parent() || (width <= wanted.cx && height <= wanted.cy)) return;
  const TRect work = MonitorFromRect(BoundsRect()).WorkArea;
  width = std::min(width, std::max(wanted.cx, work.Width()));
  height = std::min(height, std::max(wanted.cy, work.Height()));
}

TSize TCustomForm::FrameSize(bool plain) const {
  TCreateParams params{.Style = plain ? WS_CHILD : 0u};
  PutFrameStyle(params);
  TRect frame;
  AdjustWindowRectEx(frame, params.Style, params.ExStyle);
  const int menu = menu_ ? menu_->BarHeight() : 0;
  return {frame.Width() + 2 * BorderWidth(), frame.Height() + menu + 2 * BorderWidth()};
}

void TCustomForm::CreateWnd() {
  const TRect client = ClientRect();
  hasPlainEdges_ = false;
  if (!Parent()) {
    normalCorner_ = {Left(), Top()};
    normalClient_ = {client.Width(), client.Height()};
  }
  Inherited::CreateWnd();
  if (IsDying()) return;
  for (const HWND window : std::exchange(estate_, {}).owned) SetOwner(window, WindowHandle());
  if (Parent()) return;
  const TRect place = GetWindowRect(WindowHandle());  // no larger than can be
  UpdateBounds(place.Left, place.Top, place.Width(), place.Height());
  // The frame may be another than was reckoned with.
  if (keepsClient_) SetClientSize(client.Width(), client.Height());
  ApplyLayer();
  ShowIcon();
}

void TCustomForm::DestroyWnd() {
  const HWND window = WindowHandle();
  const bool comesBack = !IsIn(csDestroying) && !Parent();
  if (comesBack) {
    NotePlace(false);  // a handler of its new size may be asking
    estate_ = {::GetOwner(window), {}, !IsWindowEnabled(window)};
  }
  // What it owns would go with it: a dialog that is open, a tool window whose OnDestroy is yet to
  // come and reads its fields.
  for (HWND other = GetTopWindow({}); other; other = GetNextWindow(other))
    if (::GetOwner(other) == window && (comesBack || IsEndingForm(other)))
      estate_.owned.push_back(other);
  for (const HWND other : estate_.owned) SetOwner(other, {});
  Inherited::DestroyWnd();
  if (!comesBack) return;
  const TSize frame = FrameSize(false);
  UpdateBounds(normalCorner_.X, normalCorner_.Y, normalClient_.cx + frame.cx,
               normalClient_.cy + frame.cy);
  keepsClient_ = true;
}

// Where it stands while it is neither minimized nor maximized.
void TCustomForm::NotePlace(bool moved) {
  if (!HandleAllocated() || Parent()) return;
  if (IsZoomed(WindowHandle()) && (!moved || IsWindowVisible(WindowHandle()))) return;
  normalCorner_ = {Left(), Top()};
  normalClient_ = {ClientWidth(), ClientHeight()};
}

void TCustomForm::ApplyLayer() {
  if (!HandleAllocated() || (!alphaBlend_ && !transparentColor_)) return;
  SetWindowExStyle(WindowHandle(), GetWindowExStyle(WindowHandle()) | WS_EX_LAYERED);
  SetLayeredWindowAttributes(WindowHandle(), ColorToRGB(transparentColorValue_),
                             static_cast<std::uint8_t>(alphaBlend_ ? alphaBlendValue_ : 255),
                             (transparentColor_ ? LWA_COLORKEY : 0) | LWA_ALPHA);
}

// The desktop asks for them when the frame has changed.
void TCustomForm::LimitsChanged(TObject*) {
  if (HandleAllocated() && !Parent()) RefreshFrame(WindowHandle());
}

void TCustomForm::SetBorderStyle(TBorderStyle value) {
  if (Store(borderStyle_, value)) RecreateWnd();
}
void TCustomForm::SetBorderIcons(TBorderIcons value) {
  if (Store(borderIcons_, value)) RecreateWnd();
}
void TCustomForm::SetFormStyle(TFormStyle value) {
  if (Store(formStyle_, value)) RecreateWnd();
}
void TCustomForm::SetAlphaBlend(bool value) {
  if (Store(alphaBlend_, value)) ApplyLayer();
}
void TCustomForm::SetAlphaBlendValue(int value) {
  if (Store(alphaBlendValue_, std::clamp(value, 0, 255))) ApplyLayer();
}
void TCustomForm::SetTransparentColor(bool value) {
  if (Store(transparentColor_, value)) ApplyLayer();
}
void TCustomForm::SetTransparentColorValue(TColor value) {
  if (Store(transparentColorValue_, value)) ApplyLayer();
}

void TCustomForm::SetWindowState(TWindowState value) {
  if (!Store(windowState_, value) || !Showing()) return;
  constexpr ShowCommand commands[] = {SW_RESTORE, SW_MINIMIZE, SW_SHOWMAXIMIZED};
  ShowWindow(WindowHandle(), commands[value]);
}

void TCustomForm::ShowIcon() {
  if (!HandleAllocated()) return;
  TIcon* icon = icon_->IsEmpty() ? Application()->Icon() : icon_;
  if (icon->IsEmpty()) return;
  std::vector<PixelBuffer> sizes;
  for (const IconImage& size : icon->Images())
    sizes.push_back({const_cast<std::uint32_t*>(size.image.pixels.data()), size.image.width,
                     size.image.height, size.image.width});
  SetWindowIcon(WindowHandle(), sizes);
}

void TCustomForm::SetIcon(TIcon* value) {
  icon_->Assign(value);
  ShowIcon();
}

void TCustomForm::SetMenu(TMainMenu* value) {
  if (menu_ == value) return;
  if (menu_) menu_->SetForm(nullptr);
  menu_ = value;
  if (!value) return;
  value->FreeNotification(this);
  value->SetForm(this);
}

// --- Showing ---

void TCustomForm::SetVisible(bool value) {
  // One that is stored as visible shows after its OnCreate.
  if (reading_) return void(showWhenCreated_ = value);
  // Who hears that it has closed may need it once more.
  if (value && !Visible()) isClosing_ = false;
  Inherited::SetVisible(value);
}

void TCustomForm::Show() {
  const Alive alive(this);
  SetVisible(true);
  if (alive) BringToFront();
  if (alive) ActivateAhead();
}

// One that stands over a field of its owner.
static bool IsDropDown(HWND window) {
  const auto* form = Cast<TCustomForm>(FindControl(window));
  return form && form->BorderStyle() == bsNone && !form->IsModal() && ::GetOwner(window);
}

// The window that it opens over; none for the middle of the screen.
HWND TCustomForm::CenterWindow() const {
  HWND window;
  if (position_ == poOwnerFormCenter) {
    auto* owner = Cast<TCustomForm>(Owner());
    window = owner ? owner->WindowHandle() : ::GetOwner(WindowHandle());
    while (IsDropDown(window)) window = ::GetOwner(window);
  }
  const bool overMain = position_ == poMainFormCenter || position_ == poOwnerFormCenter;
  if (!window && overMain && Application()->MainForm())
    window = Application()->MainForm()->WindowHandle();
  return window != WindowHandle() && IsWindowVisible(window) && !IsIconic(window) ? window : HWND();
}

// Its place may have been stored on a larger screen, or on one that is gone.
bool TCustomForm::IsInReach() const {
  if (borderStyle_ == bsNone) return true;
  TRect screens, part;  // it may have been drawn over several
  for (const TMonitorInfo& monitor : GetMonitors())
    if (IntersectRect(part, monitor.Monitor, BoundsRect()))
      UnionRect(screens, screens, monitor.Monitor);
  // One that is shown again is where people have left it.
  if (wasShown_) return !screens.IsEmpty();
  if (borderStyle_ == bsSizeable && (Width() > screens.Width() || Height() > screens.Height()))
    return false;
  const auto isSeen = [this](int x) {
    const TPoint title{Left() + x, Top() + GetSystemMetrics(SM_CYCAPTION) / 2};
    return PtInRect(MonitorFromPoint(title).Monitor, title);
  };
  return isSeen(Width() / 4) || isSeen(Width() * 3 / 4);
}

void TCustomForm::PlaceOnScreen() {
  if (Parent()) return;
  const TPoint corner{Left(), Top()};
  const bool isMoved = position_ == poDefault || (centeredAt_ && corner != *centeredAt_);
  const bool hasPlace = position_ == poDesigned || (isMoved && corner != TPoint{});
  if (hasPlace && IsInReach()) return;
  const HWND center = hasPlace ? HWND() : CenterWindow();
  const TRect area = hasPlace ? BoundsRect()
                     : center ? GetWindowRect(center)
                              : MonitorFromPoint(Mouse.CursorPos()).WorkArea;
  const TRect work = MonitorFromRect(area).WorkArea;
  if (borderStyle_ == bsSizeable) {
    SetWidth(std::min(Width(), work.Width()));
    SetHeight(std::min(Height(), work.Height()));
  }
  const auto fit = [](int place, int low, int high) {
    return std::max(low, std::min(place, high));
  };
  const TPoint place =
      hasPlace ? corner
      : position_ == poDefault
          ? FreePlace({work.Left, work.Top}, {work.Right - Width(), work.Bottom - Height()})
          : TPoint{area.Left + (area.Width() - Width()) / 2,
                   area.Top + (area.Height() - Height()) / 2};
  SetBounds(fit(place.X, work.Left, work.Right - Width()),
            fit(place.Y, work.Top, work.Bottom - Height()), Width(), Height());
  if (!hasPlace && position_ != poDefault) centeredAt_ = {Left(), Top()};
}

// The program takes it away from who types there: what is valid counts.
void TCustomForm::FinishHidden() {
  const bool isCancelled = modal_ && (modalResult_ == mrNone || modalResult_ == mrCancel);
  // Or who opens it again would go on in what was given up.
  if (isCancelled) return ForEachIn(this, [](TWinControl* control) { control->CancelTyping(); });
  if (Parent() || IsDropDown(WindowHandle())) return;
  Attempt([this] { FinishActiveEditor(); });
}

void TCustomForm::ShowingChanged() {
  const bool shows = showing_;
  shows ? PlaceOnScreen() : FinishHidden();
  // Its page may have opened only after the form was read.
  const bool isNew = !std::exchange(wasShown_, true);
  if (isNew && !activeControl_ && firstControl_ && CanBeActive(firstControl_.Get()))
    activeControl_ = firstControl_.Get();
  Surely([&] { shows ? DoShow() : DoHide(); });
  if (showing_ != shows) return;
  if (shows && centeredAt_) PlaceOnScreen();  // OnShow may have given it another size
  constexpr ShowCommand commands[] = {SW_SHOWNORMAL, SW_SHOWMINIMIZED, SW_SHOWMAXIMIZED};
  ShowWindow(WindowHandle(), !shows ? SW_HIDE : Parent() ? SW_SHOWNA : commands[windowState_]);
  // A ribbon's groups that open are a part of another window.
  const bool isPart = GetWindowStyle(WindowHandle()) & WS_CHILD;
  if (!shows && !showing_ && !isPart && this != Application()->MainForm()) BeginAnew();
  if (shows) ActivateAhead();
}

bool TCustomForm::Active() const {
  return HandleAllocated() && GetActiveWindow() == WindowHandle();
}

bool TCustomForm::CloseQuery() {
  bool canClose = true;
  OnCloseQuery(this, canClose);
  return canClose;
}

namespace {

class EFieldOnBar : public Exception, public RefusedEntry {
 public:
  using Exception::Exception;
};

}  // namespace

void TCustomForm::FinishActiveEditor() {
  const ScopedValue asks(asking_, this);
  const Alive alive(this);
  std::string refusal;
  if (Active() &&
      SendMessage(GetFocus(), CM_FINISHTYPING, 0, reinterpret_cast<LPARAM>(&refusal)) != 0)
    refusal.empty() ? Abort() : throw EFieldOnBar(refusal);
  // One on a floating toolbar, or in what has opened, has the keyboard of the form.
  TWinControl* const other = alive && Active() ? FindControl(GetFocus()) : nullptr;
  if (other && GetParentForm(other) != this) other->FinishTyping();
  if (alive && activeControl_) activeControl_->FinishTyping();
}

void TCustomForm::TakeWhatIsRight() {
  // Who is asked may close the window, or open another one.
  if (asking_ == this) return;
  Surely([this] {
    try {
      FinishActiveEditor();
    } catch (const RefusedEntry&) {
      // It stands there still, and is refused again when the field is left.
    }
  });
}

namespace {

void FinishAllEditors(TCustomForm* form) {
  const Alive alive(form);
  FinishTypingIn(form);
  if (alive) FinishEditorsIn(form);
}

// The rest of a table's row counts, or people hear why it can't.
void FinishWithoutRefused(TCustomForm* form) {
  ForEachIn(form, [](TWinControl* control) {
    try {
      control->CancelTyping();
      if (!control->IsDying()) control->FinishEditing();
    } catch (const RefusedEntry&) {
      // That is given up.
    }
  });
}

// The other windows end with the main one. Where an entry is refused, people see which.
void FinishOthers(const TCustomForm* main) {
  for (TCustomForm* form : Living(Screen()->ShownForms())) try {
      if (form != main) FinishAllEditors(form);
    } catch (...) {
      if (form->IsDying()) throw;
      if (IsIconic(form->WindowHandle())) ShowWindow(form->WindowHandle(), SW_RESTORE);
      form->Show();
      throw;
    }
}

}  // namespace

void TCustomForm::Close() {
  const Alive alive(this);
  if (modal_) {
    // Many a window has no other way out.
    if (modalResult_ == mrNone) TakeWhatIsRight();
    if (alive && modalResult_ == mrNone) modalResult_ = mrCancel;
    return;
  }
  // Who hears of it meanwhile may close it, too, as one that closes when it is left.
  if (isClosing_) return;
  const ScopedValue closes(isClosing_, true);
  const bool isMain = Application()->MainForm() == this;
  try {
    FinishAllEditors(this);
  } catch (const RefusedEntry&) {
    if (!alive || cancelledForm != this) throw;
    FinishWithoutRefused(this);
  }
  if (alive && isMain) FinishOthers(this);
  if (!alive || !CloseQuery() || !alive) return;
  // A log-in that was given up, or a × while it loads: OnClose would save what isn't there yet.
  if (isMain && !isCreated_) return Application()->Terminate();
  TCloseAction action = caHide;
  DoClose(action);
  if (action == caNone || !alive) return;
  if (Application()->MainForm() == this) return Application()->Terminate();
  if (action == caMinimize) return SetWindowState(wsMinimized);
  Hide();
  if (alive && action == caFree) Release();
}

void TCustomForm::KeepTyped() {
  const Alive alive(this);
  Attempt([&] {
    FinishActiveEditor();
    if (activeControl_) activeControl_->Perform(CM_EXIT);
  });
  if (alive)
    ForEachIn(this, [](TWinControl* control) {
      const auto finish = [&] { control->FinishEditing(); };
      if (Attempt(finish) || control->IsDying()) return;
      // Or the program could not store the rest.
      control->CancelTyping();
      if (!control->IsDying() && !Attempt(finish)) control->CancelEditing();
    });
}

void TCustomForm::EndSession() {
  // OnCreate may ask something before it loads what OnClose would save.
  if (!isCreated_) return;
  const Alive alive(this);
  KeepTyped();
  TCloseAction action = caHide;
  if (alive) DoClose(action);
}

void TCustomForm::Release() {
  PostMessage(Handle(), CM_RELEASE);
}

void TCustomForm::CloseModal() {
  const MessageScope scope;
  try {
    if (modalResult_ != mrCancel) FinishAllEditors(this);
    if (IsDying()) return;
    if (!CloseQuery()) {
      modalResult_ = mrNone;
      return;
    }
    TCloseAction action = caHide;
    DoClose(action);
    if (action == caNone) modalResult_ = mrNone;
    if (action == caFree) Release();
  } catch (...) {
    modalResult_ = mrNone;
    Application()->HandleException(this);
  }
}

bool TCustomForm::HasResult() {
  // Its window goes with the one that it belongs to.
  if (Application()->Terminated() || !HandleAllocated())
    modalResult_ = mrCancel;
  else if (Visible() && modalResult_ != mrNone)
    CloseModal();
  else if (!Visible() && modalResult_ == mrNone)
    modalResult_ = mrCancel;
  return modalResult_ != mrNone;
}

std::uint32_t TCustomForm::ModalStyle() const {
  // A frameless one would be a popup otherwise, which the desktop gives no keyboard.
  return borderStyle_ == bsNone ? WS_EX_MODAL | WS_EX_DLGMODALFRAME : WS_EX_MODAL;
}

int TCustomForm::ShowModal() {
  if (Visible() || !Enabled() || modal_)
    throw EInvalidOperation("Cannot make a visible window modal");
  if (const HWND capture = GetCapture()) SendMessage(capture, WM_CANCELMODE);
  ReleaseCapture();
  const HWND active = GetNextActiveWindow();
  const Alive alive(this);
  int result = mrCancel;
  Finally(
      [&] {
        modal_ = true;
        modalResult_ = mrNone;
        const HWND window = Handle();
        SetWindowExStyle(window, GetWindowExStyle(window) | ModalStyle());
        if (active && active != window) SetOwner(window, active);
        const OtherWindowsDisabled others(window);
        Show();
        LoopMemory memory;
        while (alive && !HasResult()) {
          memory.GiveBack();
          Application()->HandleMessage();
        }
        if (alive) result = modalResult_;
      },
      [&] {
        // Hidden while it still knows its result and that it is modal: an editor that loses the
        // focus now reads both.
        if (alive) Hide();
        if (alive) modal_ = false;
        if (alive && HandleAllocated())
          SetWindowExStyle(WindowHandle(), GetWindowExStyle(WindowHandle()) & ~WS_EX_MODAL);
      });
  return result;
}
