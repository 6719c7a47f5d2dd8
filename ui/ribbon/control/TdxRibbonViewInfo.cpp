#include "TdxRibbonViewInfo.h"

#include "RibbonAccessibility.h"
#include "SharedCanvases.h"
#include "TFont.h"
#include "TdxBar.h"
#include "TdxCustomRibbon.h"
#include "TdxCustomRibbonSkin.h"
#include "TdxRibbonApplicationButton.h"
#include "TdxRibbonBarPainter.h"
#include "TdxRibbonContextsViewInfo.h"
#include "TdxRibbonController.h"
#include "TdxRibbonFonts.h"
#include "TdxRibbonFormCaptionHelper.h"
#include "TdxRibbonGroupsDockControlSite.h"
#include "TdxRibbonPainter.h"
#include "TdxRibbonQuickAccessBarControl.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonTab.h"
#include "TdxRibbonTabsViewInfo.h"
#include "cxGeometry.h"

void TdxRibbonViewInfo::Create(TdxCustomRibbon* ribbon) {
  ribbon_ = ribbon;
  tabs_ = New<TdxRibbonTabsViewInfo>(ribbon);
  contexts_ = New<TdxRibbonContextsViewInfo>(ribbon);
}

void TdxRibbonViewInfo::Destroy() {
  Free(contexts_);
  Free(tabs_);
}

// --- Layout ---

void TdxRibbonViewInfo::Calculate() {
  ribbon_->SetHidden(ShouldHideRibbon());
  bounds_ = GetRibbonBounds();
  paintsCaption_ = ribbon_->FormCaptionHelper() && ribbon_->FormCaptionHelper()->IsActive();
  if (ribbon_->FormCaptionHelper()) ribbon_->FormCaptionHelper()->RefreshCaption();
  const int top = GetTopOffset();
  CalculateApplicationButton();
  tabs_->RebuildTabs();
  CalculateGroupsDockControlSite();
  if (ribbon_->IsDying()) return;
  CalculateButtons();
  CalculateTabs();
  CalculateContexts();
  CalculateQuickAccessToolbar();
  if (ribbon_->IsDying()) return;
  CalculateFormCaption();
  const int height = GetRibbonHeight();
  isPlaceholder_ = ribbon_->IsDesigning() && height == kPlaceholderHeight;
  ribbon_->UpdateHeight();
  if (ribbon_->IsDying()) return;
  bounds_ = GetRibbonBounds();
  // The toolbar above the tabs has another height now.
  if (GetTopOffset() != top) ribbon_->Changed();
}

TRect TdxRibbonViewInfo::GetRibbonBounds() const {
  return ribbon_->ClientRect();
}

void TdxRibbonViewInfo::CalculateApplicationButton() {
  applicationButton_ = applicationButtonImage_ = {};
  if (!IsApplicationButtonVisible()) return;
  const TSize image = ribbon_->RibbonSkin()->GetApplicationButtonSize();
  constexpr int kSide = 4;
  constexpr int kTop = 10;
  applicationButton_ = {0, 0, image.cx + 2 * kSide, image.cy + kTop};
  applicationButtonImage_ = ::Bounds(kSide, kTop / 2, image.cx, image.cy);
}

TRect TdxRibbonViewInfo::GetApplicationButtonGlyphBounds() const {
  return RectInsideMargins(applicationButtonImage_,
                           ribbon_->RibbonSkin()->GetPartContentOffsets(rspApplicationButtonGlyph));
}

void TdxRibbonViewInfo::CalculateGroupsDockControlSite() {
  groupsSite_ = {};
  if (ribbon_->IsTabGroupsPopupShown()) return;
  if (HasGroupsBelowTabs()) {
    groupsSite_ = GetTabsRowBounds();
    groupsSite_.Top = groupsSite_.Bottom - (AreTabsVisible() ? GetTabsOverlap() : 0);
    groupsSite_.Bottom = groupsSite_.Top + GetGroupsHeight();
  }
  ribbon_->GroupsSite()->SetBoundsRect(groupsSite_);
  if (TdxRibbonTab* tab = ribbon_->ActiveTab()) tab->UpdateDockControlLayout();
}

void TdxRibbonViewInfo::CalculateButtons() {
  mdiButtons_ = {};
  helpButton_ = {};
  const int side = GetTabsHeight() - 2;
  const int top = bounds_.Top + GetTopOffset();
  int right = bounds_.Right;
  const auto place = [&](TRect& button) {
    button = ::Bounds(right - side, top, side, side);
    right -= side;
  };
  if (AreMDIButtonsVisible())
    for (std::size_t i = mdiButtons_.size(); i-- > 0;) place(mdiButtons_[i]);
  if (IsHelpButtonVisible()) place(helpButton_);
}

void TdxRibbonViewInfo::CalculateTabs() {
  if (AreTabsVisible()) tabs_->Calculate(GetTabsBounds());
}

// --- What is shown ---

bool TdxRibbonViewInfo::ShouldHideRibbon() const {
  constexpr TSize kSmallestForm{300, 250};
  const TCustomForm* form = GetParentForm(ribbon_);
  return form && !ribbon_->IsDesigning() &&
         (form->Width() < kSmallestForm.cx || form->Height() < kSmallestForm.cy);
}
bool TdxRibbonViewInfo::IsRibbonVisible(bool always) const {
  return ribbon_->HasUsableBarManager() && (always || !ribbon_->IsHidden());
}
bool TdxRibbonViewInfo::AreTabsVisible(bool always) const {
  return always || !ribbon_->IsHidden();
}
bool TdxRibbonViewInfo::AreGroupsVisible(bool always) const {
  return IsRibbonVisible(always) &&
         (ribbon_->ShowTabGroups() || ribbon_->IsTabGroupsPopupShown()) && tabs_->Count() > 0;
}
bool TdxRibbonViewInfo::HasGroupsBelowTabs() const {
  return AreGroupsVisible() && !ribbon_->IsTabGroupsPopupShown();
}
bool TdxRibbonViewInfo::IsQuickAccessToolbarVisible(bool always) const {
  const TdxRibbonQuickAccessToolbar* toolbar = ribbon_->QuickAccessToolbar();
  return IsRibbonVisible(always) && toolbar && toolbar->Visible() && toolbar->Toolbar() &&
         toolbar->Toolbar()->Visible();
}
bool TdxRibbonViewInfo::IsApplicationButtonVisible(bool always) const {
  return ribbon_->ApplicationButton()->Visible() && AreTabsVisible(always) &&
         (paintsCaption_ || (IsQuickAccessToolbarVisible(always) && !IsQuickAccessToolbarBelow()));
}
bool TdxRibbonViewInfo::IsQuickAccessToolbarBelow() const {
  return ribbon_->QuickAccessToolbar()->Position() == qtpBelowRibbon;
}
bool TdxRibbonViewInfo::IsQuickAccessToolbarInCaption() const {
  return paintsCaption_ && !IsQuickAccessToolbarBelow() && IsQuickAccessToolbarVisible();
}
// A ribbon that is about to end has given it back.
bool TdxRibbonViewInfo::PaintsCaption() const {
  return paintsCaption_ && ribbon_->FormCaptionHelper();
}
bool TdxRibbonViewInfo::IsHelpButtonVisible() const {
  return AreTabsVisible() && ribbon_->OnHelpButtonClick();
}
bool TdxRibbonViewInfo::AreMDIButtonsVisible() const {
  return AreTabsVisible() && ribbon_->HasUsableBarManager() &&
         ribbon_->BarManager()->IsMDIMaximized();
}

// --- Sizes ---

int TdxRibbonViewInfo::GetRibbonHeight() {
  const int bottom = IsQuickAccessToolbarVisible() && IsQuickAccessToolbarBelow() ? toolbar_.Bottom
                     : HasGroupsBelowTabs() ? groupsSite_.Bottom
                                            : GetTopOffset() + GetTabsHeight();
  return ribbon_->IsDesigning() && bottom < 8 ? kPlaceholderHeight : bottom;
}
int TdxRibbonViewInfo::GetCaptionHeight() const {
  return paintsCaption_ ? ribbon_->GetFormCaptionHeight() : 0;
}
int TdxRibbonViewInfo::GetTabsHeight() const {
  return AreTabsVisible() ? 2 * std::abs(ribbon_->Fonts()->TabHeader()->Height()) + 2 : 0;
}
int TdxRibbonViewInfo::GetGroupsHeight(bool force) const {
  if (!force && !AreGroupsVisible()) return 0;
  const TRect offsets = GetGroupsDockControlOffsets();
  return ribbon_->GetGroupHeight() + offsets.Top + offsets.Bottom;
}
TRect TdxRibbonViewInfo::GetGroupsDockControlOffsets() const {
  const TdxRibbonTab* tab = ribbon_->ActiveTab();
  return ribbon_->RibbonSkin()->GetPartContentOffsets(tab && tab->Context() ? rspContextGroupsArea
                                                                            : rspGroupsArea);
}
int TdxRibbonViewInfo::GetTabsOverlap() const {
  return ribbon_->RibbonSkin()->GetPartSize(rspTabsOverlap);
}
int TdxRibbonViewInfo::GetScrollButtonWidth() const {
  return std::abs(ribbon_->Fonts()->TabHeader()->Height()) + 2;
}
int TdxRibbonViewInfo::GetTopOffset() const {
  if (paintsCaption_) return GetCaptionHeight();
  return IsQuickAccessToolbarVisible() && !IsQuickAccessToolbarBelow() ? toolbar_.Bottom : 0;
}

// --- Places ---

TRect TdxRibbonViewInfo::GetTabsRowBounds() const {
  return {bounds_.Left, bounds_.Top + GetTopOffset(), bounds_.Right,
          bounds_.Top + GetTopOffset() + GetTabsHeight()};
}

TRect TdxRibbonViewInfo::GetTabsBounds() const {
  constexpr int kMargin = 6;
  TRect row = GetTabsRowBounds();
  row.Left = std::max(applicationButton_.Right, 8);
  row.Right = IsHelpButtonVisible()    ? helpButton_.Left - 1
              : AreMDIButtonsVisible() ? mdiButtons_[0].Left - 1
                                       : row.Right - kMargin;
  return row;
}

TRect TdxRibbonViewInfo::GetGroupsDockControlBounds() const {
  return RectInsideMargins(ribbon_->GroupsSite()->ClientRect(), GetGroupsDockControlOffsets());
}

TRect TdxRibbonViewInfo::GetButtonBounds(RibbonPart part) const {
  switch (part) {
    case RibbonPart::ApplicationButton:
      return applicationButtonImage_;
    case RibbonPart::TabScrollLeft:
      return tabs_->LeftScrollButton();
    case RibbonPart::TabScrollRight:
      return tabs_->RightScrollButton();
    case RibbonPart::HelpButton:
      return helpButton_;
    case RibbonPart::MDIMinimize:
    case RibbonPart::MDIRestore:
    case RibbonPart::MDIClose:
      return mdiButtons_[static_cast<std::size_t>(part) -
                         static_cast<std::size_t>(RibbonPart::MDIMinimize)];
    case RibbonPart::GroupsScrollLeft:
    case RibbonPart::GroupsScrollRight:
      return ribbon_->GroupsSite()->GetScrollButtonBounds(part);
    default:
      return {};
  }
}

RibbonButtonState TdxRibbonViewInfo::GetButtonState(RibbonPart part) const {
  const TdxRibbonController& controller = ribbon_->Controller();
  if (part == RibbonPart::ApplicationButton && ribbon_->IsApplicationMenuShown()) return rbsPressed;
  if (controller.PressedPart() == part || controller.ScrollingPart() == part) return rbsPressed;
  return controller.HotPart() == part || IsRibbonButtonSelected(ribbon_, part) ? rbsHot : rbsNormal;
}

void TdxRibbonViewInfo::InvalidateButton(RibbonPart part) {
  const TRect rect = GetButtonBounds(part);
  if (rect.IsEmpty()) return;
  IsGroupsScrollButton(part) ? ribbon_->GroupsSite()->InvalidateControlRect(rect)
                             : ribbon_->InvalidateControlRect(rect);
}

RibbonHit TdxRibbonViewInfo::HitTest(TPoint point) const {
  RibbonHit hit;
  for (const RibbonPart part : {RibbonPart::MDIMinimize, RibbonPart::MDIRestore,
                                RibbonPart::MDIClose, RibbonPart::HelpButton})
    if (PtInRect(GetButtonBounds(part), point)) return {.part = part};
  if (AreTabsVisible() && (tabs_->HitTest(point, hit) || contexts_->HitTest(point, hit)))
    return hit;
  TPoint site = point;
  MapWindowPoints(ribbon_->WindowHandle(), ribbon_->GroupsSite()->WindowHandle(), site);
  hit.part = ribbon_->GroupsSite()->GetScrollButtonAt(site);
  if (hit.part == RibbonPart::None && PtInRect(applicationButtonImage_, point))
    hit.part = RibbonPart::ApplicationButton;
  return hit;
}

TdxRibbonTab* TdxRibbonViewInfo::GetTabAtPos(TPoint point) const {
  RibbonHit hit;
  return AreTabsVisible() && tabs_->HitTest(point, hit) ? hit.tab : nullptr;
}

// --- Quick-access toolbar ---

void TdxRibbonViewInfo::CalculateQuickAccessToolbar() {
  TdxRibbonQuickAccessToolbar* toolbar = ribbon_->QuickAccessToolbar();
  if (!IsQuickAccessToolbarVisible()) {
    toolbar_ = {};
    return toolbar->DockControl()->SetVisible(false);
  }
  const TSize content = MeasureToolbar();
  toolbar_ = PlaceToolbar(content);
  const TRect offsets = GetQuickAccessToolbarOffsets(content);
  TdxRibbonQuickAccessDockControl* dock = toolbar->DockControl();
  const TRect place =
      ::Bounds(toolbar_.Left + offsets.Left, toolbar_.Top + offsets.Top, content.cx, content.cy);
  // What lies below it differs from place to place.
  if (place != dock->BoundsRect()) dock->RepaintAll();
  dock->SetBoundsRect(place);
  dock->SetVisible(true);
}

TSize TdxRibbonViewInfo::MeasureToolbar() {
  TdxRibbonQuickAccessBarControl* bar = ribbon_->QuickAccessToolbar()->BarControl();
  if (!bar) return {};
  const TRect offsets = GetQuickAccessToolbarOffsets({});
  return bar->ComputeSize(GetQuickAccessToolbarAvailableWidth() - offsets.Left - offsets.Right);
}

int TdxRibbonViewInfo::GetQuickAccessToolbarAvailableWidth() const {
  constexpr int kLeastCaption = 50;
  if (IsQuickAccessToolbarBelow()) return bounds_.Right;
  int right = bounds_.Right;
  if (paintsCaption_) {
    const int captionEnd = ribbon_->FormCaptionHelper()->TextBounds().Right;
    const TRect contexts = contexts_->Bounds();
    const bool isCaptionRight = captionEnd - contexts.Right >= GetFormCaptionWidth();
    right = captionEnd - kLeastCaption;
    if (!contexts.IsEmpty())
      right = std::min(right, contexts.Left - (isCaptionRight ? 0 : kLeastCaption));
  }
  return std::max(right - GetQuickAccessToolbarLeft(), 0);
}

int TdxRibbonViewInfo::GetQuickAccessToolbarLeft() const {
  const TdxCustomRibbonSkin& skin = *ribbon_->RibbonSkin();
  if (IsQuickAccessToolbarBelow()) return bounds_.Left;
  const int left = IsApplicationButtonVisible()
                       ? applicationButton_.Right - skin.GetQATExtraWidth(true)
                   : paintsCaption_ ? ribbon_->FormCaptionHelper()->TextBounds().Left + 4
                                    : bounds_.Left + 2;
  return left + skin.GetQATLeftIndentValue();
}

TRect TdxRibbonViewInfo::GetQuickAccessToolbarOffsets(TSize content) const {
  const TdxCustomRibbonSkin& skin = *ribbon_->RibbonSkin();
  if (IsQuickAccessToolbarBelow()) return skin.GetPartContentOffsets(rspToolbarBelow);
  TRect offsets{skin.GetQATExtraWidth(IsApplicationButtonVisible()) + 1, 4, 0, 5};
  if (paintsCaption_) {
    const int rest = std::max(GetCaptionHeight() - content.cy, 0);
    offsets.Top = rest - rest / 2;
    offsets.Bottom = rest / 2;
  }
  // Where the customize button would be, the end of the band shows.
  if (content.cx > 0 && ribbon_->GetPopupMenuItems().IsEmpty())
    offsets.Right = ((content.cy + 2) / 2 | 1) + 12;
  return offsets;
}

TRect TdxRibbonViewInfo::PlaceToolbar(TSize content) const {
  const TRect offsets = GetQuickAccessToolbarOffsets(content);
  const int height = content.cy + offsets.Top + offsets.Bottom;
  if (!IsQuickAccessToolbarBelow())
    return ::Bounds(GetQuickAccessToolbarLeft(), 0, content.cx + offsets.Left + offsets.Right,
                    height);
  const int top = HasGroupsBelowTabs() ? groupsSite_.Bottom : GetTabsRowBounds().Bottom;
  return {bounds_.Left, top, bounds_.Right, top + height};
}

// --- The form's caption ---

void TdxRibbonViewInfo::CalculateContexts() {
  constexpr int kMargin = 5;
  contexts_->Clear();
  if (!paintsCaption_ || !AreTabsVisible() || tabs_->Count() == 0) return;
  TRect room = ribbon_->FormCaptionHelper()->TextBounds();
  room.Left = std::max(room.Left, applicationButton_.Right);
  room.Right -= kMargin;
  contexts_->Calculate(room);
}

int TdxRibbonViewInfo::GetFormCaptionWidth() const {
  TcxCanvas* canvas = ribbon_->GetActiveCanvas();
  const ScopedState state(canvas);
  canvas->SetCanvasFont(ribbon_->Fonts()->GetFormCaptionFont(true));
  return canvas->WidthOfText(ribbon_->GetFormCaptionText());
}

TRect TdxRibbonViewInfo::GetFormCaptionRoom() const {
  constexpr int kMargin = 4;
  TRect room = ribbon_->FormCaptionHelper()->TextBounds();
  if (IsQuickAccessToolbarInCaption())
    room.Left = toolbar_.Right + ribbon_->RibbonSkin()->GetQATRightIndentValue();
  else if (IsApplicationButtonVisible())
    room.Left = applicationButton_.Right;
  room.Left += kMargin;
  room.Right = std::max(room.Right - kMargin, room.Left);
  return room;
}

// In the middle of the ribbon if it can be there, else in the middle of the larger room.
void TdxRibbonViewInfo::CalculateFormCaption() {
  formCaption_ = {};
  if (!paintsCaption_) return;
  const int width = GetFormCaptionWidth();
  TRect room = GetFormCaptionRoom();
  TRect contexts = contexts_->Bounds();
  const auto centre = [width](const TRect& in) {
    const int left = in.Left + std::max(in.Width() - width, 0) / 2;
    return TRect{left, in.Top, std::min(left + width, in.Right), in.Bottom};
  };
  formCaption_ = centre({bounds_.Left, room.Top, bounds_.Right, room.Bottom});
  if (!contexts.IsEmpty()) {
    constexpr int kGap = 8;
    InflateRect(contexts, kGap, 0);
    const TRect left{room.Left, room.Top, std::max(contexts.Left, room.Left), room.Bottom};
    const TRect right{std::min(contexts.Right, room.Right), room.Top, room.Right, room.Bottom};
    const bool isRightOfThem = formCaption_.Left >= right.Left && formCaption_.Right <= right.Right;
    const bool fitsLeftOfThem = left.Width() >= std::min(width, right.Width() + 1);
    room = fitsLeftOfThem && !isRightOfThem ? left : right;
  }
  if (formCaption_.Left < room.Left || formCaption_.Right > room.Right) formCaption_ = centre(room);
}

// --- Painting ---

void TdxRibbonViewInfo::Paint(TcxCanvas* canvas) {
  TdxRibbonPainter& painter = ribbon_->Painter();
  if (isPlaceholder_) return painter.DrawEmptyRibbon(canvas);
  const ScopedClip clip(canvas);
  canvas->IntersectClipWithRect(bounds_);
  const HDC dc = canvas->CanvasHandle();
  painter.DrawBackground(dc, bounds_);
  for (const RibbonPart part : {RibbonPart::MDIMinimize, RibbonPart::MDIRestore,
                                RibbonPart::MDIClose, RibbonPart::HelpButton})
    painter.DrawButton(canvas, GetButtonBounds(part), part);
  if (IsQuickAccessToolbarVisible() && !IsQuickAccessToolbarInCaption())
    painter.DrawQuickAccessToolbar(dc, toolbar_, true);
  // The window with the groups has an edge of its own.
  if (AreTabsVisible() && !AreGroupsVisible()) {
    const bool isToolbarBelow = IsQuickAccessToolbarVisible() && IsQuickAccessToolbarBelow();
    painter.DrawEdgeBelowTabs(canvas, isToolbarBelow ? GetTabsBounds().Bottom : bounds_.Bottom);
  }
  if (AreTabsVisible()) tabs_->Paint(canvas);
  painter.DrawButton(canvas, applicationButtonImage_, RibbonPart::ApplicationButton);
}
