#include "TdxStatusBarPanel.h"

#include "Guards.h"
#include "InOneUpdate.h"
#include "Published.h"
#include "TdxCustomStatusBar.h"
#include "TdxStatusBarPainter.h"
#include "TdxStatusBarPanelStyle.h"

std::span<const Published> TdxStatusBarPanel::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(PanelStyleClassName).NoDefault(),  // empty is none
      PROPERTY(PanelStyle),
      MEMBER(PanelStyleEvents),
      PROPERTY(Bevel).Default(dxpbLowered),
      PROPERTY(BiDiMode).Stored<&ThisClass::HasOwnBiDiMode>(),
      PROPERTY(Fixed).Default(true),
      PROPERTY(MinWidth).NoDefault().Stored<&ThisClass::HasOwnMinWidth>(),
      PROPERTY(ParentBiDiMode).Default(true),
      PROPERTY(Text),
      PROPERTY(Visible).Default(true),
      PROPERTY(Width).NoDefault().Stored<&ThisClass::HasOwnWidth>(),
      MEMBER(OnClick),
      MEMBER(OnDblClick),
      MEMBER(OnDrawPanel),
  };
  return items;
}

void TdxStatusBarPanel::Create(TCollection* collection) {
  Inherited::Create(collection);
  TdxCustomStatusBar* bar = StatusBar();
  if (!bar) return;
  FollowBiDiMode();
  SetPanelStyleClass(bar->GetDefaultPanelStyleClass());
}

void TdxStatusBarPanel::Destroy() {
  DestroyPanelStyle();
}

void TdxStatusBarPanel::Assign(TPersistent* source) {
  auto* other = Cast<TdxStatusBarPanel>(source);
  if (!other) return Inherited::Assign(source);
  if (other == this) return;
  if (!Collection()) return Take(other);
  InOneUpdate(Collection(), [&] { Take(other); });
}

void TdxStatusBarPanel::Take(TdxStatusBarPanel* other) {
  RestoreDefaults();
  SetPanelStyleClass(other->styleClass_);
  SetPanelStyle(other->style_);
  SetVisible(other->visible_);
  SetBevel(other->bevel_);
  SetBiDiMode(other->biDiMode_);
  SetFixed(other->fixed_);
  if (other->minWidthAssigned_) SetMinWidth(other->minWidth_);
  SetParentBiDiMode(other->parentBiDiMode_);
  SetText(other->text_);
  if (other->widthAssigned_) SetWidth(other->width_);
  OnClick = other->OnClick;
  OnDblClick = other->OnDblClick;
  OnDrawPanel = other->OnDrawPanel;
}

void TdxStatusBarPanel::RestoreDefaults() {
  SetVisible(true);
  minWidth_ = 20;
  width_ = 50;
  minWidthAssigned_ = widthAssigned_ = false;
  fixed_ = true;
  parentBiDiMode_ = true;
  bevel_ = dxpbLowered;
  Changed(true);
}

std::string TdxStatusBarPanel::GetDisplayName() {
  return text_.empty() ? Inherited::GetDisplayName() : text_;
}

TdxCustomStatusBar* TdxStatusBarPanel::StatusBar() const {
  auto* panels = Cast<TdxStatusBarPanels>(Collection());
  return panels ? panels->StatusBar() : nullptr;
}

bool TdxStatusBarPanel::IsLast() const {
  return Collection() && Index() == Collection()->Count() - 1;
}

// --- Style ---

std::string TdxStatusBarPanel::PanelStyleClassName() const {
  return style_ ? std::string(style_->ClassName()) : std::string();
}

void TdxStatusBarPanel::SetPanelStyleClassName(const std::string& value) {
  SetPanelStyleClass(FindStatusBarPanelStyle(value));
}

void TdxStatusBarPanel::SetPanelStyleClass(ClassRef<TdxStatusBarPanelStyle> value) {
  TdxCustomStatusBar* bar = StatusBar();
  if (value == styleClass_ || !bar || !bar->CanAcceptPanelStyle(value)) return;
  const Alive alive(this);
  styleClass_ = value;
  DestroyPanelStyle();
  // The controls that go with it can have handlers.
  if (alive && styleClass_ == value && !style_) CreatePanelStyle();
}

void TdxStatusBarPanel::CreatePanelStyle() {
  if (styleClass_) style_ = styleClass_.New(this);
  Changed(false);
}

void TdxStatusBarPanel::DestroyPanelStyle() {
  Free(style_);
}

void TdxStatusBarPanel::SetPanelStyle(TdxStatusBarPanelStyle* value) {
  if (style_ && value) style_->Assign(value);
}

bool TdxStatusBarPanel::IsSizable() const {
  return !style_ || style_->IsSizable();
}

// --- Width ---

int TdxStatusBarPanel::Width() {
  if (!IsSizable()) return GetDefaultWidth();
  // Both may have been chosen while another style left them aside.
  return std::max(widthAssigned_ ? width_ : GetDefaultWidth(), MinWidth());
}

void TdxStatusBarPanel::SetWidth(int value) {
  width_ = std::max(value, minWidth_);
  widthAssigned_ = true;
  Changed(false);
}

void TdxStatusBarPanel::SetMinWidth(int value) {
  const int width = Width();
  minWidth_ = std::max(value, 0);
  minWidthAssigned_ = true;
  if (width < minWidth_) return SetWidth(minWidth_);
  Changed(false);
}

int TdxStatusBarPanel::GetDefaultMinWidth() {
  return style_ ? style_->GetContentMinWidth() : 20;
}

int TdxStatusBarPanel::GetDefaultWidth() {
  return IsSizable() ? 50 : GetDefaultMinWidth();
}

int TdxStatusBarPanel::AdjustLayoutWidth(int width) {
  if (!style_) return width;
  if (!style_->DrawsOwnBorders()) width += 2;
  if (IsLast() && StatusBar()->IsSizeGripVisible())
    width += StatusBar()->Painter()->GetSizeGripSize().cx;
  return width;
}

// --- Look ---

void TdxStatusBarPanel::SetVisible(bool value) {
  if (!Store(visible_, value)) return;
  const MessageScope memory;
  if (style_) style_->UpdateSubControls();
  Changed(false);
}

void TdxStatusBarPanel::SetBiDiMode(TBiDiMode value) {
  if (biDiMode_ == value) return;
  parentBiDiMode_ = false;
  Put(biDiMode_, value);
}

void TdxStatusBarPanel::SetParentBiDiMode(bool value) {
  if (!Store(parentBiDiMode_, value)) return;
  FollowBiDiMode();
  Changed(false);
}

void TdxStatusBarPanel::FollowBiDiMode() {
  if (parentBiDiMode_ && StatusBar()) biDiMode_ = StatusBar()->BiDiMode();
}

// --- The panels ---

void TdxStatusBarPanels::Create(TdxCustomStatusBar* statusBar) {
  statusBar_ = statusBar;
  Inherited::Create(statusBar->GetPanelClass());
}

TPersistent* TdxStatusBarPanels::GetOwner() {
  return statusBar_;
}

std::vector<TdxStatusBarPanelStyle*> TdxStatusBarPanels::Styles() const {
  std::vector<TdxStatusBarPanelStyle*> styles;
  for (int i = 0; i < Count(); ++i)
    if (TdxStatusBarPanelStyle* style = Panel(i)->PanelStyle()) styles.push_back(style);
  return styles;
}

void TdxStatusBarPanels::Update(TCollectionItem*) {
  if (statusBar_) statusBar_->Recalculate();
}
