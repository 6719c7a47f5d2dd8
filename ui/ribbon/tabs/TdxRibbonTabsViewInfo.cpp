#include "TdxRibbonTabsViewInfo.h"

#include "Store.h"
#include "TFont.h"
#include "TcxCanvas.h"
#include "TdxBarDesignController.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonContextsViewInfo.h"
#include "TdxRibbonController.h"
#include "TdxRibbonFonts.h"
#include "TdxRibbonPainter.h"
#include "TdxRibbonTab.h"
#include "TdxRibbonTabPainter.h"
#include "TdxRibbonViewInfo.h"
#include "cxGeometry.h"

// --- One tab ---

void TdxRibbonTabViewInfo::CalculateWidths(TdxCustomRibbon* ribbon) {
  constexpr int kMargins = 27;
  constexpr int kContextMargins = 29;
  constexpr int kNarrowest = 27;
  TcxCanvas* canvas = ribbon->GetActiveCanvas();
  const ScopedState state(canvas);
  canvas->SetCanvasFont(ribbon->Fonts()->TabHeader());
  const std::string& caption = tab_->Caption();
  width.text = canvas->WidthOfText(caption);
  width.optimal = width.text + (beginsContext ? kContextMargins : kMargins);
  // Alone below the context's caption, which the ribbon paints.
  if (beginsContext && endsContext && ribbon->ViewInfo().PaintsCaption())
    width.optimal =
        std::max(width.optimal,
                 ribbon->ViewInfo().Contexts().GetCaptionWidth(tab_->Context()->Caption()) + 2);
  width.limit = std::max(canvas->WidthOfText(caption.substr(0, 3)) + 10, kNarrowest);
}

void TdxRibbonTabViewInfo::Calculate(const TRect& bounds, int separatorAlpha) {
  bounds_ = bounds;
  separatorAlpha_ = separatorAlpha;
}

TRect TdxRibbonTabViewInfo::GetTextBounds() const {
  return RectInflatedBy(bounds_, -5, -4);
}

TRect TdxRibbonTabViewInfo::GetSeparatorBounds() const {
  if (!canHaveSeparator || separatorAlpha_ == 0) return {};
  return {bounds_.Right - 1, bounds_.Top, bounds_.Right, bounds_.Bottom - 1};
}

SkinTabState TdxRibbonTabViewInfo::GetState() const {
  const TdxCustomRibbon* ribbon = tab_->Ribbon();
  const bool showsGroups = ribbon->AreTabGroupsShown();
  if (tab_->IsSelectedByKey()) return showsGroups ? tsKeySelected : tsHot;
  if (showsGroups && tab_->Active())
    return tab_->IsHot() && !ribbon->IsTabGroupsPopupShown() ? tsActiveHot : tsActive;
  return tab_->IsHot() ? tsHot : tsNormal;
}

void TdxRibbonTabViewInfo::DrawBackground(TcxCanvas* canvas, TdxRibbonTabPainter* painter,
                                          const TRect& rect, SkinTabState state) {
  tab_->Context() ? painter->DrawContextBackground(canvas, rect, state, tab_->Context()->Color())
                  : painter->DrawBackground(canvas, rect, state);
}

void TdxRibbonTabViewInfo::Paint(TcxCanvas* canvas, TdxRibbonTabPainter* painter) {
  if (!tab_) return;
  IdxFadingElementData* fade = tab_->FadingElementData();
  if (!fade || !fade->DrawFadingFrame(canvas->CanvasHandle(), bounds_))
    DrawBackground(canvas, painter, bounds_, GetState());
  // One that the keyboard has chosen is as light as the active one.
  const bool isActive = tab_->Active() && tab_->Ribbon()->AreTabGroupsShown();
  const SkinTabState look = GetState();
  const int textState = isActive || look == tsKeySelected ? 3 : look != tsNormal ? 2 : 0;
  {
    const ScopedState state(canvas);
    canvas->SetCanvasFont(tab_->Ribbon()->Fonts()->GetTabHeaderFont(textState, tab_->Context()));
    painter->DrawText(canvas, GetTextBounds(), separatorAlpha_ == 255, tab_->Caption());
  }
  const TRect separator = GetSeparatorBounds();
  if (!separator.IsEmpty()) painter->DrawSeparator(canvas, separator, separatorAlpha_);
  if (beginsContext)
    painter->DrawContextBorder(canvas,
                               {bounds_.Left, bounds_.Top, bounds_.Left + 1, bounds_.Bottom});
  if (endsContext)
    painter->DrawContextBorder(canvas,
                               {bounds_.Right - 1, bounds_.Top, bounds_.Right, bounds_.Bottom});
  if (tab_->Ribbon()->IsDesigning() && GetBarDesignController()->IsSelected(tab_.Get()))
    canvas->FillBorderStrips(RectInflatedBy(bounds_, -2, -2), clWindowText, 2);
}

// --- The row ---

void TdxRibbonTabsViewInfo::Create(TdxCustomRibbon* ribbon) {
  ribbon_ = ribbon;
  painter_ = New<TdxRibbonTabPainter>(ribbon);
}

void TdxRibbonTabsViewInfo::Destroy() {
  tabs_.clear();
  Free(painter_);
}

void TdxRibbonTabsViewInfo::RebuildTabs() {
  tabs_.clear();
  const auto add = [this](const TdxRibbonContext* context) {
    const std::size_t first = tabs_.size();
    for (int i = 0; i < ribbon_->TabCount(); ++i) {
      TdxRibbonTab* tab = ribbon_->Tabs()->Item(i);
      if (tab->Visible() && tab->Context() == context)
        tabs_.emplace_back(GetTabViewInfoClass().New(tab));
    }
    if (!context || tabs_.size() == first) return;
    tabs_[first]->beginsContext = true;
    tabs_.back()->endsContext = true;
  };
  add(nullptr);
  for (int i = 0; i < ribbon_->Contexts()->Count(); ++i)
    if (ribbon_->Contexts()->Item(i)->Visible()) add(ribbon_->Contexts()->Item(i));
}

void TdxRibbonTabsViewInfo::Calculate(const TRect& bounds) {
  bounds_ = bounds;
  scrollButtons_ = {};
  // Placing the groups may have ended a tab.
  std::erase_if(tabs_, [](const auto& tab) { return !tab->Tab(); });
  const TdxRibbonViewInfo& view = ribbon_->ViewInfo();
  const bool hasButtonOnRight = view.IsHelpButtonVisible() || view.AreMDIButtonsVisible();
  std::vector<TabWidth> widths;
  for (const auto& tab : tabs_) {
    const bool isLast = tab == tabs_.back();
    tab->CalculateWidths(ribbon_);
    tab->width.limit += !isLast;  // its separator
    tab->canHaveSeparator = !isLast || hasButtonOnRight;
    widths.push_back(tab->width);
  }
  const TabRowFit fit = FitTabWidths(widths, bounds.Width());
  needsHints_ = false;
  int total = 0;
  for (std::size_t i = 0; i < tabs_.size(); ++i) {
    tabs_[i]->width = widths[i];
    total += widths[i].width;
    needsHints_ |= widths[i].width < widths[i].text + 10;
  }
  scrollWidth_ = fit.fits ? 0 : total - bounds.Width();
  scrollPosition_ = std::clamp(scrollPosition_, 0, scrollWidth_);
  PlaceTabs(bounds.Left - scrollPosition_, fit.separatorAlpha);
  if (!fit.fits) PlaceScrollButtons();
}

void TdxRibbonTabsViewInfo::PlaceTabs(int left, int separatorAlpha) {
  for (const auto& tab : tabs_) {
    const int right = left + tab->width.width;
    const int gap = tab->beginsContext && separatorAlpha == 0 ? 2 : 0;
    tab->Calculate({left + gap, bounds_.Top, right, bounds_.Bottom}, separatorAlpha);
    left = right;
  }
}

void TdxRibbonTabsViewInfo::PlaceScrollButtons() {
  const int width = ribbon_->ViewInfo().GetScrollButtonWidth();
  if (scrollPosition_ > 0)
    scrollButtons_[0] = {bounds_.Left, bounds_.Top, bounds_.Left + width, bounds_.Bottom};
  if (scrollPosition_ < scrollWidth_)
    scrollButtons_[1] = {bounds_.Right - width, bounds_.Top, bounds_.Right, bounds_.Bottom};
}

bool TdxRibbonTabsViewInfo::HasScrollButtons() const {
  return !scrollButtons_[0].IsEmpty() || !scrollButtons_[1].IsEmpty();
}

TRect TdxRibbonTabsViewInfo::GetClientBounds() const {
  return {bounds_.Left + scrollButtons_[0].Width(), bounds_.Top,
          bounds_.Right - scrollButtons_[1].Width(), bounds_.Bottom};
}

int TdxRibbonTabsViewInfo::IndexOf(const TdxRibbonTab* tab) const {
  for (int i = 0; i < Count(); ++i)
    if (Item(i)->Tab() == tab) return i;
  return -1;
}
TdxRibbonTabViewInfo* TdxRibbonTabsViewInfo::Find(const TdxRibbonTab* tab) const {
  const int index = tab ? IndexOf(tab) : -1;
  return index < 0 ? nullptr : Item(index);
}

void TdxRibbonTabsViewInfo::SetScrollPosition(int value) {
  value = std::clamp(value, 0, scrollWidth_);
  if (Store(scrollPosition_, value)) ribbon_->Changed();  // the captions of contexts follow
}

void TdxRibbonTabsViewInfo::MakeTabVisible(const TdxRibbonTab* tab) {
  const TdxRibbonTabViewInfo* info = Find(tab);
  if (!info || !HasScrollButtons()) return;
  const int button = ribbon_->ViewInfo().GetScrollButtonWidth();
  const TRect& place = info->Bounds();
  const bool isFirst = info == tabs_.front().get();
  const bool isLast = info == tabs_.back().get();
  const int left = bounds_.Left + (isFirst ? 0 : button);
  const int right = bounds_.Right - (isLast ? 0 : button);
  if (place.Left < left)
    SetScrollPosition(scrollPosition_ + place.Left - left);
  else if (place.Right > right)
    SetScrollPosition(scrollPosition_ + place.Right - right);
}

bool TdxRibbonTabsViewInfo::HitTest(TPoint point, RibbonHit& hit) const {
  if (PtInRect(scrollButtons_[0], point)) {
    hit.part = RibbonPart::TabScrollLeft;
  } else if (PtInRect(scrollButtons_[1], point)) {
    hit.part = RibbonPart::TabScrollRight;
  } else if (PtInRect(bounds_, point)) {
    for (const auto& tab : tabs_)
      if (tab->Tab() && PtInRect(tab->Bounds(), point)) {
        hit = {.part = RibbonPart::Tab, .tab = tab->Tab()};
        break;
      }
  }
  return hit.part != RibbonPart::None;
}

// --- Painting ---

void TdxRibbonTabsViewInfo::Paint(TcxCanvas* canvas) {
  for (const RibbonPart part : {RibbonPart::TabScrollLeft, RibbonPart::TabScrollRight})
    ribbon_->Painter().DrawButton(canvas, ribbon_->ViewInfo().GetButtonBounds(part), part);
  const ScopedClip clip(canvas);
  canvas->IntersectClipWithRect(GetClientBounds());
  for (const auto& tab : tabs_)
    if (canvas->IsRectVisible(tab->Bounds())) tab->Paint(canvas, painter_);
}

void TdxRibbonTabsViewInfo::PaintTab(TcxCanvas* canvas, const TdxRibbonTab* tab) {
  TdxRibbonTabViewInfo* info = Find(tab);
  if (!info) return;
  const ScopedClip clip(canvas);
  canvas->IntersectClipWithRect(GetClientBounds());
  info->Paint(canvas, painter_);
}

void TdxRibbonTabsViewInfo::DrawTabBackground(TcxCanvas* canvas, const TdxRibbonTab* tab,
                                              const TRect& rect, SkinTabState state) {
  if (TdxRibbonTabViewInfo* info = Find(tab)) info->DrawBackground(canvas, painter_, rect, state);
}
