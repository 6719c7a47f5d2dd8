#include "TdxBar.h"

#include <algorithm>

#include "BarLayoutStorage.h"
#include "BarOwnerWindow.h"
#include "CopySteps.h"
#include "Guards.h"
#include "InOneUpdate.h"
#include "Published.h"
#include "Surely.h"
#include "TBitmap.h"
#include "TFont.h"
#include "TdxBarCaptionButtons.h"
#include "TdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarMergeData.h"
#include "TdxBarPainter.h"
#include "TdxDockControl.h"

std::span<const Published> TdxBar::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AllowClose).Default(true),
      PROPERTY(AllowCustomizing).Default(true),
      PROPERTY(AllowQuickCustomizing).Default(true),
      PROPERTY(AllowReset).Default(true),
      PROPERTY(AlphaBlendValue).Default(255),
      PROPERTY(BackgroundBitmap),
      PROPERTY(BorderStyle).Default(bbsSingle),
      PROPERTY(Caption),
      PROPERTY(CaptionButtons),
      PROPERTY(Color).Default(clDefault).Names(kColorNames),
      PROPERTY(DockControl),
      PROPERTY(DockedDockControl),
      PROPERTY(DockedDockingStyle).NoDefault(),
      PROPERTY(DockedLeft).NoDefault(),
      PROPERTY(DockedTop).NoDefault(),
      PROPERTY(DockingStyle).NoDefault(),
      PROPERTY(FloatLeft).NoDefault(),
      PROPERTY(FloatTop).NoDefault(),
      PROPERTY(FloatClientWidth).NoDefault(),
      PROPERTY(FloatClientHeight).NoDefault(),
      PROPERTY(Font).Stored<&TdxBar::UseOwnFont>(),
      PROPERTY(Glyph),
      PROPERTY(Hidden).Default(false),
      PROPERTY(IsMainMenu).Default(false),
      PROPERTY(ItemLinks),
      PROPERTY(KeyTip),
      PROPERTY(MultiLine).Default(false),
      PROPERTY(NotDocking).Default(TdxBarDockingStyles()),
      PROPERTY(OldName),
      PROPERTY(OneOnRow).NoDefault(),
      PROPERTY(RotateWhenVertical).Default(true),
      PROPERTY(Row).NoDefault(),
      PROPERTY(ShowMark).Default(true),
      PROPERTY(SizeGrip).Default(true),
      PROPERTY(UseOwnFont).NoDefault(),
      PROPERTY(UseRecentItems).Default(true),
      PROPERTY(UseRestSpace).Default(false),
      PROPERTY(Visible).NoDefault(),
      PROPERTY(WholeRow).NoDefault(),
  };
  return items;
}

void TdxBar::Create(TComponent* owner) {
  font_ = New<TFont>();
  font_->OnChange = TNotifyEvent::Of<&TdxBar::FontChanged>(this);
  editFont_ = New<TFont>();
  backgroundBitmap_ = New<TBitmap>();
  backgroundBitmap_->OnChange = TNotifyEvent::Of<&TdxBar::PictureChanged>(this);
  glyph_ = New<TBitmap>();
  glyph_->OnChange = TNotifyEvent::Of<&TdxBar::PictureChanged>(this);
  captionButtons_ = New<TdxBarCaptionButtons>(this);
  mergeData_ = New<TdxBarMergeData>();
  Inherited::Create(owner);
}

void TdxBar::SetParentComponent(TComponent* value) {
  Inherited::SetParentComponent(value);
  if (!BarManager() || itemLinks_) return;
  itemLinks_ = New<TdxBarControlItemLinks>(BarManager(), static_cast<IdxBarLinksOwner*>(this));
  TakeManagerFont();
  if (IsManagerLoading()) return;
  const Alive alive(this);
  Surely([this] { BarManager()->OnBarAdd(BarManager(), this); });
  if (alive) Changed();
}

void TdxBar::SetName(const std::string& value) {
  isNameLocked_ ? SetOldName(value) : Inherited::SetName(value);
}

void TdxBar::Updated() {
  Inherited::Updated();
  if (std::exchange(isPlaceStale_, false)) PlaceAgain();
}

void TdxBar::Destroy() {
  Surely([this] { OnDestroy(this); });
  Surely([this] {
    if (BarManager() && !BarManager()->IsDestroying())
      BarManager()->OnBarDelete(BarManager(), this);
  });
  if (BarManager()) {
    Surely([this] {
      if (TdxBar* target = mergeData_->MergedWith) target->Unmerge(this);
    });
    Surely([this] { Unmerge(); });
  }
  Surely([this] { SetVisible(false); });
  LeaveRow();
  if (BarManager() && BarManager()->MainMenuBar() == this) BarManager()->SetMainMenuBar(nullptr);
  // Who hears of its links' end finds it among the others no more.
  MoveToCollection(nullptr);
  Free(itemLinks_);
  Free(captionButtons_);
  Free(mergeData_);
}

void TdxBar::FreeParts() {
  Free(glyph_);
  Free(backgroundBitmap_);
  Free(editFont_);
  Free(font_);
}

void TdxBar::Assign(TPersistent* source) {
  auto* bar = Cast<TdxBar>(source);
  if (!bar) return Inherited::Assign(source);
  const CopySteps copy(this, bar);
  copy(&TdxBar::AllowClose, &TdxBar::SetAllowClose);
  copy(&TdxBar::AllowCustomizing, &TdxBar::SetAllowCustomizing);
  copy(&TdxBar::AllowQuickCustomizing, &TdxBar::SetAllowQuickCustomizing);
  copy(&TdxBar::AllowReset, &TdxBar::SetAllowReset);
  copy(&TdxBar::BorderStyle, &TdxBar::SetBorderStyle);
  copy(&TdxBar::Caption, &TdxBar::SetCaption);
  copy(&TdxBar::CaptionButtons, &TdxBar::SetCaptionButtons);
  copy(&TdxBar::DockedDockControl, &TdxBar::SetDockedDockControl);
  copy(&TdxBar::DockedDockingStyle, &TdxBar::SetDockedDockingStyle);
  copy(&TdxBar::DockedLeft, &TdxBar::SetDockedLeft);
  copy(&TdxBar::DockedTop, &TdxBar::SetDockedTop);
  copy(&TdxBar::FloatLeft, &TdxBar::SetFloatLeft);
  copy(&TdxBar::FloatTop, &TdxBar::SetFloatTop);
  copy(&TdxBar::FloatClientWidth, &TdxBar::SetFloatClientWidth);
  copy(&TdxBar::FloatClientHeight, &TdxBar::SetFloatClientHeight);
  copy(&TdxBar::Hidden, &TdxBar::SetHidden);
  copy(&TdxBar::IsMainMenu, &TdxBar::SetIsMainMenu);
  copy(&TdxBar::ItemLinks, &TdxBar::SetItemLinks);
  copy(&TdxBar::NotDocking, &TdxBar::SetNotDocking);
  copy(&TdxBar::OldName, &TdxBar::SetOldName);
  copy(&TdxBar::OneOnRow, &TdxBar::SetOneOnRow);
  copy(&TdxBar::RotateWhenVertical, &TdxBar::SetRotateWhenVertical);
  copy(&TdxBar::Row, &TdxBar::SetRow);
  copy(&TdxBar::ShowMark, &TdxBar::SetShowMark);
  copy(&TdxBar::SizeGrip, &TdxBar::SetSizeGrip);
  copy(&TdxBar::WholeRow, &TdxBar::SetWholeRow);
  if (copy.IsOver()) return;
  ApplyDocking(bar->DockingStyle(), bar->DockControl());
  copy(&TdxBar::UseRecentItems, &TdxBar::SetUseRecentItems);
  copy(&TdxBar::UseRestSpace, &TdxBar::SetUseRestSpace);
  copy(&TdxBar::Color, &TdxBar::SetColor);
  if (!copy.IsOver() && bar->UseOwnFont()) SetFont(bar->Font());
  copy(&TdxBar::UseOwnFont, &TdxBar::SetUseOwnFont);
  copy(&TdxBar::Visible, &TdxBar::SetVisible);
}

TdxBarManager* TdxBar::BarManager() const {
  return Collection() ? Bars()->BarManager() : nullptr;
}
TdxBars* TdxBar::Bars() const {
  return static_cast<TdxBars*>(Collection());
}
TcxComponentCollection* TdxBar::CollectionOfParent(TComponent* parent) {
  return As<TdxBarManager>(parent)->Bars();
}
bool TdxBar::IsManagerLoading() const {
  return BarManager() && BarManager()->IsLoading();
}
TdxBarControl* TdxBar::Control() const {
  return itemLinks_ ? static_cast<TdxBarControl*>(itemLinks_->BarControl()) : nullptr;
}
ClassRef<TdxBarControl> TdxBar::BarControlClass() {
  TdxDockControl* dock = EffectiveDockControl();
  return dock ? dock->BarControlClass() : TdxBarControl::Class();
}
TdxBarPainter* TdxBar::Painter() const {
  TdxDockControl* dock = EffectiveDockControl();
  return dock ? dock->GetPainter() : BarManager()->DefaultPainter();
}
TdxBar* TdxBar::NextBar() const {
  TdxBar* next = Bars()->Item((PositionInCollection() + 1) % Bars()->ItemCount());
  return next == this ? nullptr : next;
}

// --- Its window ---

void TdxBar::RecalcControl() {
  if (Control()) Control()->RecalcAll();
}
void TdxBar::RefreshControl() {
  const ObjectLink control(Control());
  // A ribbon shows caption and glyph in other places, too.
  if (control) control->UpdateCaption();
  if (!control) return;
  control->RepaintNonClient();
  control->Invalidate();
}

void TdxBar::SetVisible(bool value) {
  if (value && (IsDying() || (BarManager() && BarManager()->IsDestroying()))) return;
  waitsToShow_ = isHiddenAsEmpty_ = false;
  if (!Store(visible_, value) || IsManagerLoading() || !itemLinks_) return;
  const Alive alive(this);
  if (value) {
    itemLinks_->RebuildLists();
    itemLinks_->CreateBarControl();
    if (alive) PlaceControl();
  } else {
    itemLinks_->FreeBarControl();
  }
  // A field that loses the keyboard may have ended the bar.
  if (!alive || !BarManager() || BarManager()->IsDestroying()) return;
  Bars()->UpdateCloseButtons();
  BarManager()->OnBarVisibleChange(BarManager(), this);
  if (alive) Changed();
}

void TdxBar::ApplyLoaded() {
  itemLinks_->ResolveLoadedItems();
  waitsToShow_ = std::exchange(visible_, false);
}

void TdxBar::PlaceControl() {
  TdxBarControl* control = Control();
  if (!control) return;
  lostDock_.clear();
  control->BeginPlacing();
  const ScopeExit placed([control] { control->EndPlacing(); });
  TdxDockControl* dock = EffectiveDockControl();
  if (dock) {
    const ObjectLink there(dock);
    control->SetDockControl(dock);
    dock->DockBarControl(control, {docked_.X, docked_.Y}, false);
    if (there && Control() == control) control->PlaceIn(dock, dock->DockingStyle());
    if (there) dock->UpdateDock();
    if (!there || Control() != control) return;  // a handler has ended it
    wasDocked_ = true;
    // Where a double click on its caption brings it back.
    dockedDockingStyle_ = dock->DockingStyle();
    dockedDockControl_ = Bars()->IsEdgeDock(dock) ? nullptr : dock;
    return;
  }
  control->PlaceIn(nullptr, dsNone);
  if (Control() == control) control->HandleNeeded();
  if (Control() != control) return;
  const TSize size = control->CalcSizeForStyle(dsNone);
  control->SetBounds(float_.X, float_.Y, size.cx, size.cy);
  if (Control() == control && BarManager()->OwnerWindow().ShowsFloatingBars())
    ShowWindow(control->WindowHandle(), SW_SHOWNA);
}

void TdxBar::PutPlace(int& field, int value) {
  if (!Store(field, value) || IsManagerLoading()) return;
  IsIn(csUpdating) ? void(isPlaceStale_ = true) : PlaceAgain();
}

void TdxBar::PlaceAgain() {
  if (!Control() || Control()->IsPlacedByCode()) return;
  if (!IsDocked()) return PlaceControl();
  if (dockRow_) dockRow_->PlaceColumn(Control(), docked_);
  EffectiveDockControl()->UpdateDock();
}

TCustomdxBarControl* TdxBar::CreateBarControl() {
  return BarControlClass().New(&TdxBarControl::CreateForBar, static_cast<TComponent*>(BarManager()),
                               this);
}
bool TdxBar::CanContainItem(TdxBarItem* item, std::string& errorText) {
  return item->CanBePlacedOn(bkToolbar, errorText);
}
void TdxBar::ItemLinksChanged(TdxBarItemLink*) {
  if (BarManager()) BarManager()->DesignerModified();
}

// --- Place ---

TdxBarDockingStyle TdxBar::DockingStyle() const {
  return dockControl_ ? dockControl_->DockingStyle() : dockingStyle_;
}
TdxDockControl* TdxBar::DockControl() const {
  return dockControl_.Get();
}
TdxDockControl* TdxBar::DockedDockControl() const {
  return dockedDockControl_.Get();
}
TdxDockControl* TdxBar::EffectiveDockControl() const {
  if (dockControl_) return dockControl_.Get();
  return dockingStyle_ == dsNone || !Collection() ? nullptr : Bars()->EdgeDock(dockingStyle_);
}

template <class F>
void TdxBar::ChangePlace(F change) {
  const Alive alive(this);
  TdxBarControl* control = Control();
  LeaveRow();
  if (control && control->DockControl()) control->DockControl()->RemoveBarControl(control, true);
  // A field that loses the keyboard tells its handler.
  if (!alive) return;
  change();
  if (!alive) return;
  control = Control();
  // Some docks show bars in windows of their own kind.
  if (control && BarControlClass() != control->ClassType()) {
    itemLinks_->FreeBarControl();
    if (!alive) return;
    itemLinks_->CreateBarControl();
  }
  if (alive) PlaceControl();
}

template <class F>
void TdxBar::ChangeDocking(F change) {
  const Alive alive(this);
  ChangePlace(change);
  if (alive && BarManager() && !IsManagerLoading() && !BarManager()->IsRestoringBars())
    BarManager()->OnBarDockingStyleChange(BarManager(), this);
}

void TdxBar::SetDockingStyle(TdxBarDockingStyle value) {
  if (value == DockingStyle()) return;
  // It comes back to a row of its own.
  if (value == dsNone) oneOnRow_ = HasOwnRow();
  ChangeDocking([&] {
    dockControl_ = nullptr;
    dockingStyle_ = value;
  });
}
void TdxBar::SetDockControl(TdxDockControl* value) {
  if (dockControl_ == value || !IsOfSameManager(value)) return;
  // Without a dock it stays at that edge of its form.
  const TdxBarDockingStyle style = value ? value->DockingStyle() : DockingStyle();
  ChangeDocking([&] {
    dockControl_ = value;
    dockingStyle_ = style;
  });
}
void TdxBar::ApplyDocking(TdxBarDockingStyle style, TdxDockControl* dock) {
  if (dock && Bars()->IsEdgeDock(dock)) dock = nullptr;
  dock || style == DockingStyle() ? SetDockControl(dock) : SetDockingStyle(style);
}
int TdxBar::DockedLeft() const {
  return dockRow_ && Control() ? Control()->Left() : docked_.X;
}
int TdxBar::DockedTop() const {
  return dockRow_ && Control() ? Control()->Top() : docked_.Y;
}
TdxBarDockingStyle TdxBar::DockedDockingStyle() const {
  return dockedDockControl_ ? dockedDockControl_->DockingStyle() : dockedDockingStyle_;
}
void TdxBar::SetDockedDockControl(TdxDockControl* value) {
  if (IsOfSameManager(value)) dockedDockControl_ = value;
}
bool TdxBar::IsOfSameManager(const TdxDockControl* dock) const {
  return !dock || !dock->BarManager() || dock->BarManager() == BarManager();
}
bool TdxBar::IsNewToDocks() const {
  return !wasDocked_ && !dockedDockControl_ && row_ == 0 && docked_ == TPoint{};
}
void TdxBar::ForgetDock(const TdxDockControl* dock) {
  if (dockControl_ == dock) dockControl_ = nullptr;
  if (dockedDockControl_ == dock) dockedDockControl_ = nullptr;
}

TdxBar::Home TdxBar::GetHome() const {
  return {dockedDockControl_, dockedDockingStyle_, docked_, Row(), HasOwnRow(), wasDocked_};
}
void TdxBar::SetHome(const Home& value) {
  dockedDockControl_ = value.dock;
  dockedDockingStyle_ = value.dockingStyle;
  docked_ = value.place;
  row_ = value.row;
  oneOnRow_ = value.isOneOnRow;
  wasDocked_ = value.wasDocked;
}

int TdxBar::Row() const {
  return dockRow_ ? dockRow_->DockControl()->IndexOfRow(dockRow_) : row_;
}
bool TdxBar::HasOwnRow() const {
  return dockRow_ ? dockRow_->Bars().size() == 1 : oneOnRow_;
}
void TdxBar::LeaveRow() {
  if (!dockRow_) return;
  TdxDockControl* dock = dockRow_->DockControl();
  dockRow_->RemoveBar(this);
  dock->DeleteEmptyRows();
}
void TdxBar::SetDockRow(TdxDockRow* value) {
  if (dockRow_ && !value) row_ = Row();
  dockRow_ = value;
}
void TdxBar::SetRow(int value) {
  value = value < 0 ? 0 : value;
  if (value == Row()) return;
  if (Control()) oneOnRow_ = false;  // it goes to the bars that are there
  ChangePlace([&] { row_ = value; });
}
void TdxBar::SetWholeRow(bool value) {
  if (value != wholeRow_) ChangePlace([&] { wholeRow_ = value; });
}

// --- Look ---

void TdxBar::SetCaption(const std::string& value) {
  if (value == caption_) return;
  const bool isRead = IsManagerLoading() || (BarManager() && BarManager()->Storage().IsReading());
  if (BarManager() && !isRead && BarManager()->BarByCaption(value)) return;
  caption_ = value;
  const Alive alive(this);
  RefreshControl();
  if (alive) Changed();
}
void TdxBar::SetHidden(bool value) {
  if (Store(hidden_, value)) Changed();
}
void TdxBar::SetBackgroundBitmap(TBitmap* value) {
  backgroundBitmap_->Assign(value);
}
void TdxBar::SetGlyph(TBitmap* value) {
  glyph_->Assign(value);
}
void TdxBar::SetAlphaBlendValue(int value) {
  if (Store(alphaBlendValue_, std::clamp(value, 0, 255)) && Control())
    Control()->DockingStyleChanged();
}
void TdxBar::SetMultiLine(bool value) {
  if ((value || !isMainMenu_) && Store(multiLine_, value)) RecalcControl();
}
void TdxBar::SetCaptionButtons(TdxBarCaptionButtons* value) {
  captionButtons_->Assign(value);
}
void TdxBar::UpdateCaptionButton(TdxBarCaptionButton*) {
  if (Control()) Control()->CalcCaptionButtons();
}

void TdxBar::SetFont(TFont* value) {
  font_->Assign(value);
}
void TdxBar::TakeManagerFont() {
  if (useOwnFont_) return;
  const ScopedValue taking(takingFont_, true);
  font_->Assign(BarManager()->Font());
}
void TdxBar::SetUseOwnFont(bool value) {
  if (Store(useOwnFont_, value)) value ? FontChanged(nullptr) : TakeManagerFont();
}
void TdxBar::FontChanged(TObject*) {
  if (!takingFont_) useOwnFont_ = true;
  editFont_->Assign(font_);
  if (!Control()) return;
  Control()->UpdateFont();
  Control()->CalcFontMetrics();
  RecalcControl();
}

void TdxBar::SetItemLinks(TdxBarItemLinks* value) {
  if (itemLinks_) itemLinks_->Assign(value);
}
bool TdxBar::UseRecentItems() const {
  return !itemLinks_ || itemLinks_->UseRecentItems();
}
void TdxBar::SetUseRecentItems(bool value) {
  if (itemLinks_) itemLinks_->SetUseRecentItems(value);
}

// --- What the user may do ---

void TdxBar::SetIsMainMenu(bool value) {
  if (value == isMainMenu_) return;
  InOneUpdate(BarManager(), [&] {
    TdxBar* former = BarManager()->MainMenuBar();
    if (value && former) former->SetIsMainMenu(false);
    isMainMenu_ = value;
    BarManager()->SetMainMenuBar(value ? this : nullptr);
    SetWholeRow(value);
    SetMultiLine(value);
    RecalcControl();
    Changed();
  });
}
bool TdxBar::IsLastSeen() const {
  return visible_ && std::ranges::count_if(Bars()->All(), &TdxBar::Visible) == 1;
}
bool TdxBar::IsClosable() const {
  return allowClose_ && !isMainMenu_ && (!Control() || Control()->AllowsClose());
}
bool TdxBar::CanDock() const {
  return notDocking_ != kAllDockingStyles && BarManager()->NotDocking() != kAllDockingStyles;
}
bool TdxBar::CanReset() const {
  return isPredefined_ && allowReset_;
}
// The program uses those that people haven't made.
bool TdxBar::CanDelete() const {
  return BarManager()->IsDesigning() || (isUsersOwn_ && CanClose());
}
void TdxBar::Delete() {
  if (CanDelete()) ObjectLife::End(this);
}

// --- Customizing ---

void TdxBar::AddDesignOwners(std::vector<TObject*>& list) {
  list.push_back(BarManager()->Owner());
}
TObject* TdxBar::GetDesignParent() {
  return BarManager()->Owner();
}
void TdxBar::RepaintSelection() {
  RefreshControl();
}
