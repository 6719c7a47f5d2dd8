#include "TdxCustomRibbon.h"

#include "BarLayoutStorage.h"
#include "BarStrings.h"
#include "FinishTyping.h"
#include "Format.h"
#include "InOneUpdate.h"
#include "Input.h"
#include "Living.h"
#include "PendingMessages.h"
#include "Published.h"
#include "RibbonAccessibility.h"
#include "RibbonLayout.h"
#include "RibbonServices.h"
#include "Store.h"
#include "Surely.h"
#include "TMenuItem.h"
#include "TcxEventHandlerCollection.h"
#include "TdxBarApplicationMenu.h"
#include "TdxBarScreenTip.h"
#include "TdxRibbonApplicationButton.h"
#include "TdxRibbonBarPainter.h"
#include "TdxRibbonController.h"
#include "TdxRibbonFonts.h"
#include "TdxRibbonFormCaptionHelper.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonGroupsDockControlSite.h"
#include "TdxRibbonPainter.h"
#include "TdxRibbonQuickAccessBarControl.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonTab.h"
#include "TdxRibbonTabGroupsPopupWindow.h"
#include "TdxRibbonTabsViewInfo.h"
#include "TdxRibbonViewInfo.h"
#include "TdxStream.h"
#include "WindowPainting.h"
#include "WindowRoutines.h"

namespace {
constexpr int kAboveAll = -32000;
}

std::span<const Published> TdxCustomRibbon::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(BarManager),
      PROPERTY(RibbonSkinName),
      PROPERTY(ApplicationButton),
      PROPERTY(Contexts),
      PROPERTY(Fading).Default(true),
      PROPERTY(Fonts),
      PROPERTY(HelpButtonScreenTip),
      PROPERTY(PopupMenuItems)
          .Default(TdxRibbonPopupMenuItems{rpmiItems, rpmiMoreCommands, rpmiQATPosition,
                                           rpmiQATAddRemoveItem, rpmiMinimizeRibbon}),
      PROPERTY(QuickAccessToolbar),
      PROPERTY(ShowTabGroups).Default(true),
      PROPERTY(SupportNonClientDrawing).Default(false),
      MEMBER(OnApplicationButtonClick),
      PROPERTY(OnHelpButtonClick),
      MEMBER(OnMoreCommands),
      MEMBER(OnTabChanged),
      MEMBER(OnTabChanging),
      MEMBER(OnTabGroupCollapsed),
      MEMBER(OnTabGroupExpanded),
      MEMBER(OnTabGroupsPopupClickOutside),
  };
  return items;
}

// --- Life ---

void TdxCustomRibbon::Create(TComponent* owner) {
  CheckRibbonOwner(owner, ClassType());
  TakeFirstSkin();
  painter_ = New<TdxRibbonPainter>(this);
  groupsPainter_ = New<TdxRibbonBarPainter>(this);
  fonts_ = New<TdxRibbonFonts>(this);
  viewInfo_ = New<TdxRibbonViewInfo>(this);
  controller_ = New<TdxRibbonController>(this);
  skinChangeHandlers_ = New<TcxEventHandlerCollection>();
  Inherited::Create(owner);
  groupsSite_ =
      New<TdxRibbonGroupsDockControlSite>(&TdxRibbonGroupsDockControlSite::CreateForRibbon, this);
  contexts_ = New<TdxRibbonContexts>(this);
  tabs_ = New<TdxRibbonTabCollection>(this);
  applicationButton_ = New<TdxRibbonApplicationButton>(this);
  quickAccessToolbar_ = New<TdxRibbonQuickAccessToolbar>(this);
  SetAlign(alTop);
  isReady_ = true;
  fonts_->Derive();
  if (IsDesigning()) BeginDesigning();
}

void TdxCustomRibbon::Destroy() {
  if (isReady_) {
    // Gives the groups back first.
    Surely([this] { CloseTabGroupsPopup(); });
    Surely([this] { SetBarManager(nullptr); });
  }
  Free(captionHelper_);
  Free(popup_);
  activeTab_ = nullptr;
  Free(controller_);
  Free(quickAccessToolbar_);
  Free(applicationButton_);
  Free(tabs_);
  Free(contexts_);
}

void TdxCustomRibbon::FreeParts() {
  Free(helper_);
  Free(skinChangeHandlers_);
  Free(viewInfo_);
  Free(fonts_);
  Free(groupsPainter_);
  Free(painter_);
}

void TdxCustomRibbon::SetParent(TWinControl* value) {
  if (value && !GetParentForm(value))
    throw EdxException(Format(ResourceStringText(dxSBAR_RIBBONBADPARENT), ClassName()));
  const Alive alive(this);
  Inherited::SetParent(value);
  if (!alive) return;
  if (value && !IsIn(csLoading)) SetTop(kAboveAll);
  if (isReady_) AttachToForm();
}

void TdxCustomRibbon::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation != opRemove || IsDying()) return;
  if (component == manager_) SetBarManager(nullptr);
  if (component == helpButtonScreenTip_) helpButtonScreenTip_ = nullptr;
  if (quickAccessToolbar_ && component == quickAccessToolbar_->Toolbar())
    quickAccessToolbar_->ForgetToolbar();
}

void TdxCustomRibbon::GetChildren(ChildWriter& write, TComponent* root) {
  Inherited::GetChildren(write, root);
  for (int i = 0; i < TabCount(); ++i)
    if (tabs_->Item(i)->Owner() == root) write.Child(tabs_->Item(i));
}

void TdxCustomRibbon::ReadState(TReader* reader) {
  if (designedTab_) ObjectLife::End(designedTab_.Get());
  Inherited::ReadState(reader);
}

void TdxCustomRibbon::Loaded() {
  const Alive isThere(this);
  InOneUpdate(this, [this] {
    loadedHeight_ = Height();
    Inherited::Loaded();
    GoAboveDocks();
    for (int i = 0; i < TabCount(); ++i)
      for (int j = i; j < TabCount(); ++j)
        if (tabs_->Item(j)->LoadedIndex() == i) {
          tabs_->Item(j)->MoveToIndex(i);
          break;
        }
    for (TdxRibbonTab* tab : Living(tabs_)) tab->ResolveLoadedContext();
    for (TdxRibbonTab* tab : Living(tabs_)) tab->ResolveLoadedToolBars();
    if (activeTab_) activeTab_->DockToolBars();
    const auto layout = std::move(loadedLayout_);
    if (!layout) return;
    const Alive alive(this);
    layout->ApplyTo(this);
    if (alive && HasUsableBarManager()) manager_->Storage().RibbonLoaded();
  });
  // The form's OnCreate finds the room that is left.
  if (isThere && !HandleAllocated()) Calculate();
}

// They came before it, but what the form has above its ribbon stays there, unless that paints the
// form's caption.
void TdxCustomRibbon::GoAboveDocks() {
  const auto place = [](TControl* control) {
    return std::pair(control->Top(), control->ComponentIndex());
  };
  std::vector<TControl*> above;
  for (int i = 0; !supportNonClientDrawing_ && Parent() && i < Parent()->ControlCount(); ++i) {
    TControl* other = Parent()->Controls(i);
    if (other != this && other->Align() == alTop && !Is<TdxDockControl>(other) &&
        place(other) < place(this))
      above.push_back(other);
  }
  std::ranges::sort(above, std::greater(), place);
  int top = kAboveAll;
  SetTop(top);
  for (TControl* other : LivingObjects(std::move(above))) other->SetTop(--top);
}

// --- Changes ---

void TdxCustomRibbon::EndUpdate() {
  if (--lockCount_ == 0) Changed();
}

bool TdxCustomRibbon::IsLocked() const {
  return !isReady_ || lockCount_ > 0 || !HandleAllocated() || IsIn(csLoading) || IsDestroying();
}

// What changes meanwhile counts, too; but nobody keeps it here for ever.
void TdxCustomRibbon::Calculate() {
  constexpr int kMostPasses = 3;
  const Alive alive(this);
  const ScopedValue calculating(isCalculating_, true);
  needsCalculation_ = true;
  for (int i = 0; i < kMostPasses && std::exchange(needsCalculation_, false) && alive; ++i)
    viewInfo_->Calculate();
}

void TdxCustomRibbon::Changed() {
  needsCalculation_ = true;
  if (isCalculating_ || IsLocked()) return;
  const Alive alive(this);
  Calculate();
  if (!alive) return;
  // The frame goes on beside the caption. On a toolbar that floats it has no form.
  const TCustomForm* const form = captionHelper_ ? GetParentForm(this) : nullptr;
  if (form && Store(frameCaptionHeight_, GetFormCaptionHeight()))
    RedrawWindow(form->WindowHandle(), nullptr, {}, RDW_FRAME | RDW_INVALIDATE);
  if (std::exchange(scrollsToActiveTab_, false)) viewInfo_->Tabs().MakeTabVisible(activeTab_);
  if (activeTab_) activeTab_->DockControl()->ReportCollapsedGroups();
  if (!alive) return;
  controller_->ResetHint();
  // The mouse has not left the commands that went.
  if (manager_ && !AreTabGroupsShown()) manager_->HideHint();
  if (helper_) static_cast<TdxRibbonAccessibilityHelper*>(helper_)->LayoutChanged();
  const TdxRibbonContext* context = activeTab_ ? activeTab_->Context() : nullptr;
  if (Store(groupsColor_, context ? context->Color() : clNone) && activeTab_)
    activeTab_->DockControl()->RepaintAll();
  Invalidate();
  groupsSite_->Invalidate();
}

void TdxCustomRibbon::CreateWnd() {
  Inherited::CreateWnd();
  Changed();
}

void TdxCustomRibbon::BoundsChanged() {
  const Alive alive(this);
  Inherited::BoundsChanged();
  // The layout gives it another height, whereupon its form may give it another width.
  if (alive && (!isCalculating_ || Width() != viewInfo_->Bounds().Width())) Changed();
}

// The form may have become too small for a ribbon, or large enough, without another width.
void TdxCustomRibbon::SetBounds(int left, int top, int width, int height) {
  const Alive alive(this);
  Inherited::SetBounds(left, top, width, height);
  if (alive && !isCalculating_ && !IsLocked() && viewInfo_->ShouldHideRibbon() != isHidden_)
    Changed();
}

bool TdxCustomRibbon::CanResize(int&, int& height) {
  if (isReady_ && !IsIn(csLoading)) height = viewInfo_->GetRibbonHeight();
  return true;
}

void TdxCustomRibbon::UpdateHeight() {
  if (!IsIn(csLoading)) SetHeight(viewInfo_->GetRibbonHeight());
}

void TdxCustomRibbon::VisibleChanged() {
  Inherited::VisibleChanged();
  Changed();
}

// --- Parts ---

void TdxCustomRibbon::SetContexts(TdxRibbonContexts* value) {
  contexts_->Assign(value);
}
void TdxCustomRibbon::SetApplicationButton(TdxRibbonApplicationButton* value) {
  applicationButton_->Assign(value);
}
void TdxCustomRibbon::SetQuickAccessToolbar(TdxRibbonQuickAccessToolbar* value) {
  quickAccessToolbar_->Assign(value);
}
void TdxCustomRibbon::SetFonts(TdxRibbonFonts* value) {
  fonts_->Assign(value);
}
void TdxCustomRibbon::SetHelpButtonScreenTip(TdxBarScreenTip* value) {
  if (!Store(helpButtonScreenTip_, value) || !value) return;
  value->FreeNotification(this);
}
void TdxCustomRibbon::SetOnHelpButtonClick(TdxRibbonEvent value) {
  onHelpButtonClick_ = value;
  Changed();
}

// --- Bars ---

void TdxCustomRibbon::SetBarManager(TdxBarManager* value) {
  if (value == manager_) return;
  const MessageScope memory;
  CloseTabGroupsPopup();
  if (value && IsDying()) return;
  using Events = TcxEventHandlerCollection* (TdxBarManager::*)() const;
  const std::pair<Events, TcxEventHandler> followed[] = {
      {&TdxBarManager::SystemFontHandlers,
       TcxEventHandler::Of<&TdxCustomRibbon::SystemFontChanged>(this)},
      {&TdxBarManager::MDIStateHandlers,
       TcxEventHandler::Of<&TdxCustomRibbon::MDIStateChanged>(this)},
      {&TdxBarManager::ReadIniFileHandlers,
       TcxEventHandler::Of<&TdxCustomRibbon::LoadRibbonLayout>(this)},
      {&TdxBarManager::WriteIniFileHandlers,
       TcxEventHandler::Of<&TdxCustomRibbon::SaveRibbonLayout>(this)},
  };
  TdxBarManager* former = std::exchange(manager_, value);
  if (former && !former->IsDying()) {
    for (const auto& [events, handler] : followed) (former->*events)()->RemoveHandler(handler);
    former->RemoveFreeNotification(this);
  }
  if (value) {
    for (const auto& [events, handler] : followed) (value->*events)()->AddHandler(handler);
    value->FreeNotification(this);
  }
  if (IsDestroying()) return;
  fonts_->Derive();
  for (TdxRibbonTab* tab : Living(tabs_)) {
    tab->DockControl()->SetBarManager(value);
    tab->DockToolBars();
  }
  if (IsDying()) return;
  quickAccessToolbar_->DockControl()->SetBarManager(value);
  MoveBarToDockControl(quickAccessToolbar_->Toolbar(), quickAccessToolbar_->DockControl());
  Changed();
}

void TdxCustomRibbon::SystemFontChanged(TObject*, const void*) {
  FontChanged();
}

// The quick-access toolbar has a mark while there are some.
void TdxCustomRibbon::SetPopupMenuItems(TdxRibbonPopupMenuItems value) {
  if (!Store(popupMenuItems_, value)) return;
  const Alive alive(this);
  if (auto* toolbar = quickAccessToolbar_->BarControl()) toolbar->RecalcAll();
  if (alive) Changed();
}

TdxRibbonPopupMenuItems TdxCustomRibbon::GetPopupMenuItems() {
  TdxRibbonPopupMenuItems items = popupMenuItems_;
  if (viewInfo_->IsQuickAccessToolbarVisible()) return items;
  items.Exclude(rpmiQATPosition);
  items.Exclude(rpmiQATAddRemoveItem);
  return items;
}

// Who only opens the menu may go on typing.
void TdxCustomRibbon::ClickApplicationButton() {
  const Alive alive(this);
  if (OnApplicationButtonClick) FinishTypingFor({});
  if (alive) ShowApplicationMenu();
}

bool TdxCustomRibbon::ShowApplicationMenu() {
  if (isApplicationMenuShown_) return false;
  const ScopedValue shown(isApplicationMenuShown_, true);
  const ScopeExit closed([&] {
    if (!IsDying()) viewInfo_->InvalidateButton(RibbonPart::ApplicationButton);
  });
  viewInfo_->InvalidateButton(RibbonPart::ApplicationButton);
  bool isHandled = false;
  OnApplicationButtonClick(this, isHandled);
  if (isHandled || IsDying() || !applicationButton_->Menu()) return false;
  TRect image = viewInfo_->ApplicationButtonImageBounds();
  OffsetRect(image, ClientToScreen({}).X, ClientToScreen({}).Y);
  const int tabs = ClientToScreen({0, viewInfo_->GetTabsRowBounds().Top}).Y;
  applicationButton_->Menu()->PopupEx({.point = {image.Left, tabs},
                                       .ownerExtent = {0, tabs - image.Top},
                                       .ownerBounds = image,
                                       .ownerControl = this,
                                       .showAnimation = false});
  // The press that has just closed it does not open it again.
  if (HandleAllocated() && PtInRect(image, GetMouseCursorPosition()))
    RemovePendingMessages(WindowHandle(), WM_LBUTTONDOWN, 0, false);
  return true;
}

// --- Messages ---

void TdxCustomRibbon::Paint() {
  if (IsLocked()) return;
  if (captionHelper_) captionHelper_->DrawCaption(Canvas());
  viewInfo_->Paint(Canvas());
}

void TdxCustomRibbon::Dispatch(TMessage& message) {
  if (message.Msg == CM_ACTSONPRESS) {
    const RibbonHit hit = ViewInfo().HitTest(ParamToPoint(message.LParam));
    message.Result =
        hit.part == RibbonPart::Tab ? !hit.tab->Active() : hit.part >= RibbonPart::HelpButton;
    return;
  }
  if (message.Msg == WM_ERASEBKGND) {
    message.Result = 1;
    return;
  }
  Inherited::Dispatch(message);
}

void TdxCustomRibbon::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseDown(button, shift, x, y);
  if (!IsDying()) controller_->MouseDown(button, shift, {x, y});
}
void TdxCustomRibbon::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (!IsDying()) controller_->MouseMove(shift, {x, y});
}
void TdxCustomRibbon::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseUp(button, shift, x, y);
  if (!IsDying()) controller_->MouseUp(button, shift, {x, y});
}
void TdxCustomRibbon::MouseLeave(TControl* control) {
  Inherited::MouseLeave(control);
  if (!IsDying() && control == this) controller_->MouseLeave();
}
void TdxCustomRibbon::CancelMouseOperations() {
  Inherited::CancelMouseOperations();
  if (!IsDying()) controller_->CancelMode();
}
bool TdxCustomRibbon::DoMouseWheelDown(TShiftState shift, TPoint mousePos) {
  return Inherited::DoMouseWheelDown(shift, mousePos) || controller_->MouseWheel(true);
}
bool TdxCustomRibbon::DoMouseWheelUp(TShiftState shift, TPoint mousePos) {
  return Inherited::DoMouseWheelUp(shift, mousePos) || controller_->MouseWheel(false);
}
