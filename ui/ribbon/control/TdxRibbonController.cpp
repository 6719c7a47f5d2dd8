#include "TdxRibbonController.h"

#include "BarLookups.h"
#include "BarMdiMerging.h"
#include "BarStrings.h"
#include "Input.h"
#include "RibbonDesignMenu.h"
#include "TMenuItem.h"
#include "TcxTimer.h"
#include "TdxCustomRibbon.h"
#include "TdxFader.h"
#include "TdxRibbonApplicationButton.h"
#include "TdxRibbonBarPainter.h"
#include "TdxRibbonContextsViewInfo.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonGroupsDockControlSite.h"
#include "TdxRibbonGroupsDockControlViewInfo.h"
#include "TdxRibbonTabGroupsPopupWindow.h"
#include "TdxRibbonTabsViewInfo.h"
#include "TdxRibbonViewInfo.h"
#include "WindowRoutines.h"

namespace {

// The buttons of a child window that fills its form.
const struct {
  RibbonPart part;
  BarMdiButton command;
  const ResString& hint;
} kChildButtons[] = {{RibbonPart::MDIMinimize, mbMinimize, dxSBAR_MDIMINIMIZE},
                     {RibbonPart::MDIRestore, mbRestore, dxSBAR_MDIRESTORE},
                     {RibbonPart::MDIClose, mbClose, dxSBAR_MDICLOSE}};

}  // namespace

void TdxRibbonController::Create(TdxCustomRibbon* ribbon) {
  ribbon_ = ribbon;
  scrollTimer_ = NewWaitingTimer(TNotifyEvent::Of<&TdxRibbonController::ScrollTick>(this));
  for (std::size_t i = 0; i < fading_.size(); ++i)
    fading_[i] = New<TdxRibbonFadingHelper>(ribbon, static_cast<RibbonPart>(i));
}

void TdxRibbonController::Destroy() {
  for (TdxRibbonFadingHelper*& helper : fading_) Free(helper);
  Free(scrollTimer_);
}

// --- Presses and clicks ---

void TdxRibbonController::MouseDown(TMouseButton button, TShiftState shift, TPoint point) {
  HideHint();
  if (ribbon_->IsLocked()) return;
  const RibbonHit hit = ribbon_->ViewInfo().HitTest(point);
  const ObjectLink context(hit.context);
  if (hit.part == RibbonPart::Tab) return PressTab(hit, button, shift);
  if (button == mbRight) return PressBesideTabs(point);
  if (button != mbLeft) return;
  SetPressedPart(hit.part);
  pressedContext_ = hit.context;
  if (hit.part == RibbonPart::ApplicationButton) return PressApplicationButton(shift);
  if (IsScrollButton(hit.part)) return BeginScrolling(hit.part);
  if (context) PressContext(shift);
}

void TdxRibbonController::PressTab(const RibbonHit& hit, TMouseButton button, TShiftState shift) {
  if (ribbon_->IsDesigning()) return PressDesignedTab(hit.tab, button == mbRight);
  if (button == mbRight) return ribbon_->ShowRibbonPopupMenu();
  if (button != mbLeft) return;
  const bool isDouble = shift.Has(ssDouble);
  if (isDouble && CanMinimizeByDoubleClick(hit))
    return ribbon_->SetShowTabGroups(!ribbon_->ShowTabGroups());
  const TdxRibbonTab* former = ribbon_->ActiveTab();
  ribbon_->SetActiveTab(hit.tab);
  if (IsDying()) return;
  lastPressChangedTab_ = ribbon_->ActiveTab() != former;
  // The press that has just closed them does not open them again.
  const bool hasClosed = ribbon_->TabGroupsPopup() && ribbon_->TabGroupsPopup()->TakeCloseFlag();
  if (!isDouble && !hasClosed) ribbon_->ShowTabGroupsPopup();
}

bool TdxRibbonController::CanMinimizeByDoubleClick(const RibbonHit& hit) {
  if (ribbon_->IsDesigning()) return false;
  return !ribbon_->ShowTabGroups() || (!lastPressChangedTab_ && hit.tab->Active());
}

void TdxRibbonController::PressApplicationButton(TShiftState shift) {
  if (!shift.Has(ssDouble)) {
    ribbon_->ClickApplicationButton();
    if (!IsDying()) SetPressedPart(RibbonPart::None);
    return;
  }
  if (TCustomForm* form = GetParentForm(ribbon_)) form->Close();
}

void TdxRibbonController::PressBesideTabs(TPoint point) {
  const TdxRibbonViewInfo& view = ribbon_->ViewInfo();
  if (PtInRect(view.GetTabsRowBounds(), point) ||
      (view.IsQuickAccessToolbarBelow() && PtInRect(view.QuickAccessToolbarBounds(), point)))
    ribbon_->ShowRibbonPopupMenu();
}

void TdxRibbonController::PressContext(TShiftState shift) {
  if (shift.Has(ssDouble)) {
    pressedContext_ = nullptr;
    TCustomForm* form = GetParentForm(ribbon_);
    if (form->WindowState() != wsMinimized)
      form->SetWindowState(form->WindowState() == wsNormal ? wsMaximized : wsNormal);
  } else if (!ribbon_->ShowTabGroups() && !ribbon_->TabGroupsPopup()) {
    ribbon_->SetShowTabGroups(true);
  }
}

void TdxRibbonController::MouseUp(TMouseButton button, TShiftState, TPoint point) {
  EndScrolling();
  if (button != mbLeft) return;
  const ObjectLink context(pressedContext_);
  pressedContext_ = nullptr;
  const RibbonPart pressed = pressedPart_;
  SetPressedPart(RibbonPart::None);
  if (ribbon_->IsLocked()) return;
  const RibbonHit hit = ribbon_->ViewInfo().HitTest(point);
  if (hit.part == pressed) Click(pressed);
  if (context && hit.context == context.Get()) context->Activate(true);
}

void TdxRibbonController::Click(RibbonPart part) {
  if (part == RibbonPart::HelpButton) return ribbon_->OnHelpButtonClick()(ribbon_);
  if (!ribbon_->HasUsableBarManager()) return;
  for (const auto& button : kChildButtons)
    if (button.part == part) return ribbon_->BarManager()->MdiMerging().Command(button.command);
}

bool TdxRibbonController::MouseWheel(bool down) {
  if (!ribbon_->CanChangeTabByWheel()) return false;
  const TdxRibbonTabsViewInfo& tabs = ribbon_->ViewInfo().Tabs();
  const int active = tabs.IndexOf(ribbon_->ActiveTab());
  const int next = active < 0 ? (down ? 0 : tabs.Count() - 1) : active + (down ? 1 : -1);
  if (next < 0 || next >= tabs.Count()) return false;
  ChangeTab(tabs.Item(next)->Tab());
  return true;
}

void TdxRibbonController::ChangeTab(TdxRibbonTab* tab) {
  const ObjectLink target(tab);
  if (!tab->Active()) FinishTypingFor({});
  if (target) target->Ribbon()->SetActiveTab(target.Get());
}

// --- What is hot ---

void TdxRibbonController::MouseMove(TShiftState, TPoint point) {
  if (ribbon_->IsLocked() || IgnoresMouseMove()) return;
  const RibbonHit hit = ribbon_->ViewInfo().HitTest(point);
  SetHotTab(hit.tab);
  SetHotPart(hit.part);
  UpdateHint(hit);
}

// Nothing gets hot in a window that is not active.
bool TdxRibbonController::IgnoresMouseMove() {
  if (!ribbon_->HasUsableBarManager() || ribbon_->IsDesigning() || scrollTimer_->Enabled())
    return true;
  const TCustomForm* form = GetParentForm(ribbon_);
  const bool isActive = form && (form->Active() || ribbon_->IsTabGroupsPopupShown());
  return !isActive || IsBarMenuActive(nullptr, false);
}

void TdxRibbonController::MouseLeave() {
  ResetHint();
  SetHotTab(nullptr);
  SetHotPart(RibbonPart::None);
}

void TdxRibbonController::CancelMode() {
  EndScrolling();
  SetPressedPart(RibbonPart::None);
  MouseLeave();
}

void TdxRibbonController::SetHotTab(TdxRibbonTab* value) {
  if (hotTab_ == value) return;
  const ObjectLink former(hotTab_);
  hotTab_ = value;
  for (TdxRibbonTab* tab : {former.Get(), value}) {
    if (!tab) continue;
    if (tab->CanFade()) tab == value ? GlobalFader()->FadeIn(tab) : GlobalFader()->FadeOut(tab);
    tab->FadingInvalidate();
  }
}

void TdxRibbonController::SetHotPart(RibbonPart value) {
  if (value == hotPart_) return;
  const RibbonPart former = std::exchange(hotPart_, value);
  for (const RibbonPart part : {former, value}) {
    TdxRibbonFadingHelper* fading = Fading(part);
    if (fading->CanFade())
      part == value ? GlobalFader()->FadeIn(fading) : GlobalFader()->FadeOut(fading);
    ribbon_->ViewInfo().InvalidateButton(part);
  }
}

void TdxRibbonController::SetPressedPart(RibbonPart value) {
  if (value == pressedPart_) return;
  const RibbonPart former = std::exchange(pressedPart_, value);
  for (const RibbonPart part : {former, value}) ribbon_->ViewInfo().InvalidateButton(part);
}

// --- Scroll buttons ---

void TdxRibbonController::BeginScrolling(RibbonPart part) {
  constexpr int kFirstDelay = 400;
  scrollingPart_ = part;
  scrollTimer_->SetInterval(kFirstDelay);
  scrollTimer_->SetEnabled(true);
  Scroll(true);
}

void TdxRibbonController::EndScrolling() {
  const RibbonPart former = std::exchange(scrollingPart_, RibbonPart::None);
  scrollTimer_->SetEnabled(false);
  if (former != RibbonPart::None) ribbon_->ViewInfo().InvalidateButton(former);
}

void TdxRibbonController::ScrollTick(TObject*) {
  constexpr int kNextDelay = 20;
  scrollTimer_->SetInterval(kNextDelay);
  const TPoint mouse = ribbon_->ScreenToClient(GetMouseCursorPosition());
  if (ribbon_->ViewInfo().HitTest(mouse).part == scrollingPart_) Scroll(false);
}

void TdxRibbonController::Scroll(bool isFirstStep) {
  ResetHint();
  const bool isLeft =
      scrollingPart_ == RibbonPart::TabScrollLeft || scrollingPart_ == RibbonPart::GroupsScrollLeft;
  if (IsTabScrollButton(scrollingPart_)) {
    const int step = isFirstStep ? 14 : 3;
    TdxRibbonTabsViewInfo& tabs = ribbon_->ViewInfo().Tabs();
    tabs.SetScrollPosition(tabs.ScrollPosition() + (isLeft ? -step : step));
  } else if (TdxRibbonTab* tab = ribbon_->ActiveTab()) {
    constexpr int kStep = 10;
    tab->DockControl()->ScrollBy(isLeft ? kStep : -kStep);
  }
}

// --- Hints ---

void TdxRibbonController::UpdateHint(const RibbonHit& hit) {
  if (hit.part == hintPart_ && hintTab_ == hit.tab && hintContext_ == hit.context) return;
  hintPart_ = hit.part;
  hintTab_ = hit.tab;
  hintContext_ = hit.context;
  std::string text, shortCut;
  PrepareHint(text, shortCut) ? ribbon_->BarManager()->ShowItemHint(true, text, this) : HideHint();
}

void TdxRibbonController::HideHint() {
  if (ribbon_->HasUsableBarManager()) ribbon_->BarManager()->HideHint();
}

void TdxRibbonController::ResetHint() {
  if (std::exchange(hintPart_, RibbonPart::None) != RibbonPart::None) HideHint();
  hintTab_ = nullptr;
}

TdxBarScreenTip* TdxRibbonController::HintScreenTip() const {
  if (hintPart_ == RibbonPart::HelpButton) return ribbon_->HelpButtonScreenTip();
  return hintPart_ == RibbonPart::ApplicationButton ? ribbon_->ApplicationButton()->ScreenTip()
                                                    : nullptr;
}

bool TdxRibbonController::PrepareHint(std::string& text, std::string&) {
  switch (hintPart_) {
    case RibbonPart::Tab:
      if (!hintTab_ || !ribbon_->ViewInfo().Tabs().NeedsHints()) return false;
      text = hintTab_->Caption();
      return true;
    case RibbonPart::Context:
      if (!hintContext_ || !ribbon_->ViewInfo().Contexts().IsContextCaptionCut(hintContext_.Get()))
        return false;
      text = hintContext_->Caption();
      return true;
    default:
      for (const auto& button : kChildButtons)
        if (button.part == hintPart_) {
          text = ResourceStringText(button.hint);
          return true;
        }
      return HintScreenTip() && !ribbon_->IsApplicationMenuShown();
  }
}

TdxBarCustomHintViewInfo* TdxRibbonController::CreateHintViewInfo(const std::string& text,
                                                                  const std::string& shortCut) {
  return ribbon_->GroupsPainter()->CreateHintViewInfo(ribbon_->BarManager(), text, shortCut,
                                                      HintScreenTip());
}

// Below the mouse; that of the application button below it, or above the ribbon.
TPoint TdxRibbonController::GetHintPosition(TPoint cursor, int hintHeight) {
  constexpr int kBelowMouse = 20;
  if (hintPart_ != RibbonPart::ApplicationButton) return {cursor.X, cursor.Y + kBelowMouse};
  const TRect button = ribbon_->ViewInfo().ApplicationButtonBounds();
  const TPoint below = ribbon_->ClientToScreen({button.Left, button.Bottom});
  if (below.Y + hintHeight <= GetDesktopWorkArea(below).Bottom) return below;
  return {below.X, ribbon_->ClientToScreen({0, 0}).Y - hintHeight};
}
