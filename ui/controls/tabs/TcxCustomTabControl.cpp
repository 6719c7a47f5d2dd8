#include "TcxCustomTabControl.h"

#include "ControlItems.h"
#include "Format.h"
#include "Guards.h"
#include "ImageListField.h"
#include "Numbers.h"
#include "Published.h"
#include "Store.h"
#include "TChangeLink.h"
#include "TImageList.h"
#include "TReader.h"
#include "TScreen.h"
#include "TWriter.h"
#include "TabStrings.h"
#include "TcxPCGoDialog.h"
#include "TcxPCPaintersFactory.h"
#include "TcxTimer.h"
#include "TdxStream.h"

std::span<const Published> TcxCustomTabControl::PublishedItems() {
  using T = TcxCustomTabControl;
  static constexpr auto items = WithWindowItems<TcxCustomTabControl>({
      PROPERTY(BiDiMode).Stored<&T::IsBiDiModeStored>(),
      PROPERTY(Color).Names(kColorNames).Stored<&T::IsColorStored>(),
      PROPERTY(DockSite).Default(false),
      PROPERTY(Focusable).Default(true),
      MEMBER(Font).Stored<&T::IsFontStored>(),
      PROPERTY(HideTabs).Default(false),
      PROPERTY(HotTrack).Default(false),
      PROPERTY(ImageBorder).Default(0),
      PROPERTY(Images),
      PROPERTY(LookAndFeel),
      PROPERTY(MaxRotatedTabWidth).Default(0),
      PROPERTY(MultiLine).Default(false),
      PROPERTY(NavigatorPosition).Default(npRightTop),
      PROPERTY(Options).Default(TcxPCOptions{pcoAlwaysShowGoDialogButton, pcoGradient,
                                             pcoGradientClientArea, pcoRedrawOnResize}),
      PROPERTY(OwnerDraw).Default(false),
      PROPERTY(ParentBackground).Default(true),
      PROPERTY(ParentBiDiMode).Default(true),
      PROPERTY(ParentColor).Default(true),
      PROPERTY(RaggedRight).Default(false),
      PROPERTY(Rotate).Default(false),
      PROPERTY(ScrollOpposite).Default(false),
      PROPERTY(ShowFrame).Default(false),
      PROPERTY(Style).Default(0),
      PROPERTY(TabHeight).Default(0),
      PROPERTY(TabPosition).Default(tpTop),
      PROPERTY(TabSlants),
      PROPERTY(TabStop).Default(true),
      PROPERTY(TabWidth).Default(0),
      MEMBER(OnCanClose),
      MEMBER(OnChange),
      MEMBER(OnDockDrop),
      MEMBER(OnDockOver),
      MEMBER(OnDrawTab),
      MEMBER(OnDrawTabEx),
      MEMBER(OnGetImageIndex),
      MEMBER(OnGetSiteInfo),
      MEMBER(OnResize),
      MEMBER(OnUnDock),
  });
  return items;
}

std::span<const Published> TcxTabControl::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(MultiSelect).Default(false),
      PROPERTY(TabIndex).NoDefault(),
      PROPERTY(Tabs),
      MEMBER(OnChanging),
  };
  return items;
}

void TcxCustomTabControl::Create(TComponent* owner) {
  tabs_ = New<TcxTabs>(this);
  tabSlants_ = New<TcxTabSlants>(this);
  tabSlants_->OnChange = Event<void()>::Of<&TcxCustomTabControl::RequestLayout>(this);
  imagesLink_ = New<TChangeLink>();
  imagesLink_->OnChange = TNotifyEvent::Of<&TcxCustomTabControl::ImageListChanged>(this);
  Inherited::Create(owner);
  SetControlStyle(ControlStyle() + TControlStyle{csAcceptsControls, csCaptureMouse, csClickEvents,
                                                 csOpaque, csDoubleClicks, csParentBackground});
  SetBounds(0, 0, 289, 193);
  SetTabStop(true);
  SetKeys({wkArrows});
  goDialog_ = New<TcxPCGoDialog>(nullptr);
  goDialog_->OnSelect = Event<void(int)>::Of<&TcxCustomTabControl::SelectTabFromGoDialog>(this);
  ChoosePainter();
}

void TcxCustomTabControl::Destroy() {
  Free(scrollTimer_);
  Free(goDialog_);
}

void TcxCustomTabControl::FreeParts() {
  Free(imagesLink_);
  Free(painter_);
  Free(tabs_);
  Free(tabSlants_);
}

void TcxCustomTabControl::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation == opRemove && component == images_) SetImages(nullptr);
}

void TcxCustomTabControl::Loaded() {
  Inherited::Loaded();
  if (tabIndex_ >= tabs_->Count()) tabIndex_ = -1;
  keepsMainInView_ = true;
  RequestLayout();
}

// The first tab is open from the start, unless it is said which one is.
void TcxTabControl::Loaded() {
  if ((!hasStoredTabIndex_ || TabIndex() >= Tabs()->Count()) && Tabs()->Count() > 0) SetTabIndex(0);
  Inherited::Loaded();
}

// A form stores where its page was; until the control is laid out, its children keep to that.
void TcxCustomTabControl::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  const auto* ancestor = Cast<TcxCustomTabControl>(filer->Ancestor());
  const auto rectOf = [](const TcxCustomTabControl* control) {
    return const_cast<TcxCustomTabControl*>(control)->GetDisplayRect();
  };
  const TRect now = rectOf(this);
  const TRect former = ancestor ? rectOf(ancestor) : TRect();
  constexpr std::pair<const char*, int TRect::*> sides[] = {{"ClientRectBottom", &TRect::Bottom},
                                                            {"ClientRectLeft", &TRect::Left},
                                                            {"ClientRectRight", &TRect::Right},
                                                            {"ClientRectTop", &TRect::Top}};
  for (const auto& [name, side] : sides)
    filer->DefineProperty(
        name,
        [this, side](TReader& reader) {
          storedDisplayRect_.*side = static_cast<int>(reader.ReadInteger());
          if (side == &TRect::Top) hasStoredDisplayRect_ = true;
        },
        [value = now.*side](TWriter& writer) { writer.WriteInteger(value); },
        now.*side != former.*side);
}

// --- Look ---

void TcxCustomTabControl::ChoosePainter() {
  const TcxPCPaintersFactory* factory = PCPaintersFactory();
  TcxPCStyleID id = style_;
  if (id == 0) id = factory->GetStyleIDByLookAndFeel(LookAndFeel());
  if (id == -1) id = factory->GetDefaultStyleID(LookAndFeel());
  const TcxPCPainterClass painter = factory->GetPainterClassByStyleID(id);
  if (painter_ && painter_->ClassType() == painter) return;
  if (!painter->AllowRotate()) rotate_ = false;
  TcxPCCustomPainter* former = std::exchange(painter_, factory->GetPainterInstance(painter, this));
  Free(former);
  // Other tabs are marked otherwise.
  for (TabMark* mark : {&hotTab_, &pressedTab_, &downTab_, &focusedTab_}) *mark = nullptr;
}

void TcxCustomTabControl::SetStyle(TcxPCStyleID value) {
  if (style_ == value || (value != 0 && !PCPaintersFactory()->GetPainterClassByStyleID(value)))
    return;
  const MessageScope scope;  // it may be the old painter that asks for another one
  style_ = value;
  ChoosePainter();
  RequestLayout();
}

void TcxCustomTabControl::LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) {
  Inherited::LookAndFeelChanged(sender, changed);
  if (!painter_) return;
  ChoosePainter();
  RequestLayout();
}

void TcxCustomTabControl::SetRotate(bool value) {
  if (rotate_ == value) return;
  if (value && !painter_->AllowRotate())
    throw EdxException(Format(ResourceStringText(scxPCAllowRotateError), painter_->GetStyleName()));
  Put(rotate_, value);
}

void TcxCustomTabControl::SetMaxRotatedTabWidth(int value) {
  Put(maxRotatedTabWidth_, value <= 0 ? 0 : std::max(value, painter_->GetTabMinWidth(nullptr)));
}

void TcxCustomTabControl::SetHideTabs(bool value) {
  Put(hideTabs_, value);
}

void TcxCustomTabControl::SetHotTrack(bool value) {
  if (Store(hotTrack_, value)) RefreshHotTracking();
}

void TcxCustomTabControl::SetOwnerDraw(bool value) {
  if (Store(ownerDraw_, value)) Invalidate();
}

void TcxCustomTabControl::SetImages(TCustomImageList* value) {
  AssignImageListField(value, images_, imagesLink_, this);
}

int TcxCustomTabControl::GetTabImageIndex(int index) {
  if (index < 0 || index >= tabs_->Count()) return -1;
  int image = tabs_->Tabs(index)->ImageIndex();
  OnGetImageIndex(this, index, image);
  // Nobody measures or paints it any more.
  if (IsDying()) Abort();
  const bool isThere = images_ && images_->Width() > 0 && images_->Height() > 0;
  return isThere && image >= 0 && image < images_->Count() ? image : -1;
}

void TcxCustomTabControl::PrepareTabFont(TcxTab* tab, TcxCanvas* canvas) {
  canvas->SetCanvasFont(Font());
  const int i = tab->VisibleIndex();
  if (i >= 0) canvas->CanvasFont()->SetColor(painter_->GetTabTextColor(i));
  OnDrawTabEx(this, tab, canvas->CanvasFont());
}

void TcxCustomTabControl::FontChanged() {
  Inherited::FontChanged();
  RequestLayout();
}

bool TcxCustomTabControl::NeedsRedrawOnResize() {
  return painter_ && options_.Has(pcoRedrawOnResize) &&
         (painter_->NeedsRedrawOnResize() || ThemesAvailableFor());
}

void TcxCustomTabControl::Paint() {
  Inherited::Paint();
  if (!IsDestroying()) painter_->Paint();
}

void TcxCustomTabControl::RepaintTab(int i) {
  if (painter_ && tabs_->VisibleTabs().Has(i)) painter_->RepaintTab(i);
}

// --- Window ---

void TcxCustomTabControl::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.WindowClass.Style &= ~(CS_VREDRAW | CS_HREDRAW);
}

void TcxCustomTabControl::CreateHandle() {
  Inherited::CreateHandle();
  alignedRect_ = {};
  RequestLayout();
}

TRect TcxCustomTabControl::GetDisplayRect() {
  return painter_->GetDisplayRect();
}

void TcxCustomTabControl::AdjustClientRect(TRect& rect) {
  if (!painter_) return;
  if (!IsIn(csLoading))
    rect = GetDisplayRect();
  else if (hasStoredDisplayRect_)
    rect = storedDisplayRect_;
}

void TcxCustomTabControl::AlignControls(TControl* control, TRect& rect) {
  if (painter_) alignedRect_ = GetDisplayRect();
  Inherited::AlignControls(control, rect);
}

void TcxCustomTabControl::ChangeScale(int m, int d) {
  for (int TRect::*side : {&TRect::Left, &TRect::Top, &TRect::Right, &TRect::Bottom})
    storedDisplayRect_.*side = MulDiv(storedDisplayRect_.*side, m, d);
  Inherited::ChangeScale(m, d);
}

void TcxCustomTabControl::Resize() {
  alignedRect_ = {};
  PlaceAgain();
  if (!IsDying()) Inherited::Resize();
}

// --- Which tab is open ---

void TcxCustomTabControl::SetTabIndex(int value) {
  if (IsIn(csLoading)) {
    tabIndex_ = value;
    hasStoredTabIndex_ = true;
    return;
  }
  if (value < -1 || value >= tabs_->Count()) return;
  if (value == tabIndex_) return;
  const Alive alive(this);
  const ObjectLink tab(value < 0 ? nullptr : tabs_->Tabs(value));
  // The handler may take the tab away, or others before it.
  if (!DoChanging() || !alive || (value >= 0 && !tab)) return;
  OpenTab(value < 0 ? -1 : tab->Index());
  if (alive) DoChange();
}

void TcxCustomTabControl::OpenTab(int index) {
  tabIndex_ = index;
  for (int i = 0; i < tabs_->Count(); ++i) tabs_->Tabs(i)->selected_ = false;
  focusedTab_ = nullptr;
  keepsMainInView_ = true;
  PlaceAgain();
}

bool TcxCustomTabControl::DoChanging() {
  bool allowed = true;
  if (!AreChangesLocked()) OnChanging(this, allowed);
  return allowed;
}

void TcxCustomTabControl::DoChange() {
  if (!AreChangesLocked()) OnChange(this);
}

bool TcxCustomTabControl::CanSelectTab(int index) {
  const TcxTab* tab = tabs_->Tabs(index);
  return tab->Visible() && tab->Enabled() && Enabled();
}

bool TcxCustomTabControl::DoCanClose() {
  bool canClose = true;
  OnCanClose(this, canClose);
  return canClose;
}

void TcxCustomTabControl::CloseActiveTab() {
  tabs_->Delete(tabIndex_);
  if (!IsDying()) DoChange();
}

// --- The tabs have changed ---

// The open tab stays open when others come or go before it. An index that names no tab yet waits
// for it.
void TcxCustomTabControl::TabInserted(int index) {
  if (IsIn(csLoading)) return;
  if (tabIndex_ == -1 && tabs_->Count() == 1)
    tabIndex_ = 0;
  else if (index <= tabIndex_ && tabIndex_ < tabs_->Count() - 1)
    ++tabIndex_;
}

void TcxCustomTabControl::TabDeleted(int index) {
  const int count = tabs_->Count();
  if (tabIndex_ == count || (index < tabIndex_ && tabIndex_ < count)) --tabIndex_;
}

void TcxCustomTabControl::TabMoved(int from, int to) {
  if (tabIndex_ == from)
    tabIndex_ = to;
  else if (from < tabIndex_ && tabIndex_ <= to)
    --tabIndex_;
  else if (to <= tabIndex_ && tabIndex_ < from)
    ++tabIndex_;
}

void TcxCustomTabControl::TabTextChanged(TcxTab* tab) {
  if (IsIn(csLoading) || tabs_->UpdateCount() > 0 || isLayingOut_ || rotate_)
    return RequestLayoutFrom(tab->Index());
  if (IsDestroying()) return;
  const Alive alive(this);
  const ObjectLink tabAlive(tab);
  const TcxTab::Measures now = Measure(tab);
  if (!alive || !tabAlive) return;
  if (now.length != tab->measures_.length) return RequestLayoutFrom(tab->Index());
  tab->measures_ = now;
  tab->Repaint();
}

// Whether a tab may be marked or not.
bool TcxCustomTabControl::AllowSelected(TcxTab* tab, bool value) {
  if (!value || IsIn(csLoading)) return true;
  if (!painter_->AllowMultiSelection()) return tab->Index() == tabIndex_;
  for (int i = 0; i < tabs_->Count(); ++i) multiSelect_ |= tabs_->Tabs(i)->Selected();
  return true;
}
