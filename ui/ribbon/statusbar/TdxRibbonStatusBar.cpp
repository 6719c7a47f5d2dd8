#include "TdxRibbonStatusBar.h"

#include <algorithm>

#include "ControlItems.h"
#include "Living.h"
#include "RibbonServices.h"
#include "SkinColors.h"
#include "Store.h"
#include "TCustomForm.h"
#include "TFont.h"
#include "TImageList.h"
#include "TcxEventHandlerCollection.h"
#include "TdxBar.h"
#include "TdxCustomRibbon.h"
#include "TdxCustomRibbonSkin.h"
#include "TdxRibbonStatusBarBarPainter.h"
#include "TdxRibbonStatusBarPainter.h"
#include "TdxStatusBarToolbarPanelStyle.h"
#include "TdxStatusBarViewInfo.h"
#include "WindowPainting.h"
#include "WindowRoutines.h"

std::span<const Published> TdxRibbonStatusBar::PublishedItems() {
  static constexpr auto items = WithControlItems<TdxRibbonStatusBar>(std::array{
      PROPERTY(Align).Default(alBottom),
      PROPERTY(BiDiMode).Stored<&TdxRibbonStatusBar::IsBiDiModeStored>(),
      PROPERTY(BorderWidth).Default(0),
      PROPERTY(Color).Names(kColorNames).Default(clDefault),
      PROPERTY(Font).Stored<[](TObject& bar) {
        return !static_cast<TdxRibbonStatusBar&>(bar).ParentFont();
      }>(),
      PROPERTY(Images),
      PROPERTY(LookAndFeel),
      PROPERTY(Panels),
      PROPERTY(ParentBiDiMode).Default(true),
      PROPERTY(ParentFont).Default(false),
      PROPERTY(Ribbon),
      PROPERTY(SizeGrip).Default(true),
      MEMBER(OnHint),
      MEMBER(OnResize),
  });
  return items;
}

void TdxRibbonStatusBar::Create(TComponent* owner) {
  CheckRibbonOwner(owner, ClassType());
  barPainter_ = New<TdxDefaultRibbonStatusBarBarPainter>();
  Inherited::Create(owner);
  Font()->SetColor(clDefault);
  isReady_ = true;
  SetHeight(23);
  if (IsDesigning()) SetRibbon(RibbonOfForm(owner));
}

void TdxRibbonStatusBar::Destroy() {
  SetRibbon(nullptr);
  isReady_ = false;
}

void TdxRibbonStatusBar::FreeParts() {
  Free(barPainter_);
}

// --- The ribbon ---

void TdxRibbonStatusBar::SetRibbon(TdxCustomRibbon* value) {
  if (value == ribbon_) return;
  const MessageScope memory;
  const auto onChange = TcxEventHandler::Of<&TdxRibbonStatusBar::RibbonChanged>(this);
  TdxCustomRibbon* former = std::exchange(ribbon_, value);
  if (former && !former->IsDying()) {
    former->RemoveFreeNotification(this);
    former->SkinChangeHandlers()->RemoveHandler(onChange);
    former->RemoveFormPart(this);
  }
  if (value) {
    value->FreeNotification(this);
    value->SkinChangeHandlers()->AddHandler(onChange);
    value->AddFormPart(this);
  }
  if (IsDestroying()) return;
  SetBoundsRect(BoundsRect());
  if (!IsDying()) PainterChanged();
}

TdxCustomRibbonSkin* TdxRibbonStatusBar::RibbonSkin() const {
  return ribbon_ && !ribbon_->IsDestroying() ? ribbon_->RibbonSkin() : nullptr;
}

void TdxRibbonStatusBar::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation != opRemove || IsDying()) return;
  if (component == ribbon_) SetRibbon(nullptr);
  if (!Is<TdxBar>(component)) return;
  for (TdxStatusBarToolbarPanelStyle* style : Living(Toolbars()))
    if (style->Toolbar() == component) style->SetToolbar(nullptr);
}

// --- Look ---

ClassRef<TdxStatusBarPainter> TdxRibbonStatusBar::GetPainterClass() {
  return TdxRibbonStatusBarPainter::Class();
}

void TdxRibbonStatusBar::SetColor(TColor value) {
  if (!Store(ownColor_, value)) return;
  if (value != clDefault) Inherited::SetColor(value);
  PainterChanged();
}

void TdxRibbonStatusBar::PainterChanged() {
  const TdxCustomRibbonSkin* skin = RibbonSkin();
  if (ownColor_ == clDefault)
    Inherited::SetColor(skin ? skin->GetPartColor(scStatusBar) : TColor(clBtnFace));
  Inherited::PainterChanged();
}

void TdxRibbonStatusBar::AdjustTextColor(TColor& color, bool active) {
  const TdxCustomRibbonSkin* skin = RibbonSkin();
  color = skin ? skin->GetPartColor(scStatusBarText, active ? 0 : 1) : Font()->Color();
}

// --- Place ---

void TdxRibbonStatusBar::SetParent(TWinControl* value) {
  const Alive alive(this);
  Inherited::SetParent(value ? GetParentForm(value) : nullptr);
  constexpr int kBelowAll = 32000;
  if (alive && value) SetTop(kBelowAll);
}

void TdxRibbonStatusBar::SetBounds(int left, int top, int width, int height) {
  Inherited::SetBounds(left, top, width, isReady_ ? std::max(height, GetMinHeight()) : height);
}

int TdxRibbonStatusBar::GetMinHeight() {
  int height = 0;
  if (!HandleAllocated() || IsIn(csLoading) || IsDestroying()) return height;
  for (TdxStatusBarToolbarPanelStyle* style : Toolbars())
    height = std::max(height, style->GetToolbarHeight());
  return height;
}

// Before its form places it: below it there is no room.
void TdxRibbonStatusBar::MakeRoomForToolbars() {
  if (const int height = GetMinHeight(); height > Height()) SetHeight(height);
}

void TdxRibbonStatusBar::VisibleChanged() {
  Inherited::VisibleChanged();
  RefreshFormFrame();
}

// It goes around the bar.
void TdxRibbonStatusBar::RefreshFormFrame() {
  TCustomForm* form = ribbon_ ? GetParentForm(this) : nullptr;
  if (!form || !IsControlWindowVisible(form)) return;
  RefreshFrame(form->WindowHandle());
  RedrawWindow(form->WindowHandle(), nullptr, {}, RDW_FRAME | RDW_INVALIDATE | RDW_NOCHILDREN);
}

bool TdxRibbonStatusBar::IsFormStatusBar(const TCustomForm* form) const {
  return Visible() && Owner() == form;
}
bool TdxRibbonStatusBar::IsFirstPanelRaised() const {
  const auto& panels = ViewInfo()->Panels();
  return !panels.empty() && panels.front().panel && panels.front().panel->Bevel() == dxpbRaised;
}
bool TdxRibbonStatusBar::IsLastPanelRaised() const {
  const auto& panels = ViewInfo()->Panels();
  return !panels.empty() && panels.back().panel && panels.back().panel->Bevel() == dxpbRaised;
}
bool TdxRibbonStatusBar::IsSizeGripShown() const {
  return const_cast<TdxRibbonStatusBar*>(this)->IsSizeGripVisible();
}

// --- Toolbars ---

std::vector<TdxStatusBarToolbarPanelStyle*> TdxRibbonStatusBar::Toolbars() const {
  std::vector<TdxStatusBarToolbarPanelStyle*> styles;
  if (!Panels()) return styles;
  for (TdxStatusBarPanelStyle* each : Panels()->Styles())
    if (auto* style = Cast<TdxStatusBarToolbarPanelStyle>(each)) styles.push_back(style);
  return styles;
}

TdxStatusBarToolbarPanelStyle* TdxRibbonStatusBar::FindPanelOf(const TdxBar* toolbar) const {
  if (IsDestroying()) return nullptr;
  const auto styles = Toolbars();
  const auto found = std::ranges::find(styles, toolbar, &TdxStatusBarToolbarPanelStyle::Toolbar);
  return found == styles.end() ? nullptr : *found;
}

void TdxRibbonStatusBar::UpdateToolbars() {
  if (!HandleAllocated() || IsDestroying()) return;
  for (TdxStatusBarToolbarPanelStyle* style : Toolbars()) style->UpdateToolbar();
}

void TdxRibbonStatusBar::Recalculate() {
  const Alive alive(this);
  Inherited::Recalculate();
  if (!alive || !isReady_) return;
  // The form's frame beside the bar goes on as its ends are.
  if (Store(ends_, std::pair(IsFirstPanelRaised(), IsSizeGripShown()))) RefreshFormFrame();
  if (alive) UpdateToolbars();
}

// What lies below the toolbars goes with the bar.
void TdxRibbonStatusBar::Dispatch(TMessage& message) {
  Inherited::Dispatch(message);
  if (message.Msg == WM_WINDOWPOSCHANGED) UpdateToolbars();
}
