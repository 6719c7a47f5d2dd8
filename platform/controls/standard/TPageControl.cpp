#include "TPageControl.h"

#include <algorithm>

#include "Clipping.h"
#include "ControlItems.h"
#include "DrawText.h"
#include "FinishTyping.h"
#include "Input.h"
#include "LooksEnabled.h"
#include "MousePress.h"
#include "ObjectLink.h"
#include "Published.h"
#include "SavedDC.h"
#include "Store.h"
#include "TCanvas.h"
#include "TCustomForm.h"
#include "TMenuItem.h"
#include "Theme.h"
#include "WindowPainting.h"

namespace {
constexpr int kTabPadding = 14;  // beside its text
constexpr int kTabMargin = 4;    // above and below it
constexpr int kPaneOverlap = 1;  // the selected tab opens the pane's border
constexpr int kPaneBorder = 2;
constexpr int kArrowWidth = 20;
}  // namespace

std::span<const Published> TPageControl::PublishedItems() {
  using T = TPageControl;
  static constexpr auto items = WithWindowItems<TPageControl>({
      PROPERTY(ActivePage),
      MEMBER(Font).Stored<&T::IsFontStored>(),
      PROPERTY(TabStop).Default(true),
      MEMBER(OnChange),
      MEMBER(OnChanging),
      MEMBER(OnResize),
  });
  return items;
}

void TPageControl::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetControlStyle({csAcceptsControls, csDoubleClicks});
  SetTabStop(true);
  SetBounds(0, 0, 289, 193);
}

// Pages in the order of their tabs.
void TPageControl::GetChildren(ChildWriter& write, TComponent* root) {
  for (TTabSheet* page : pages_)
    if (page->Owner() == root) write.Child(page);
  for (int i = 0; i < ControlCount(); ++i)
    if (Controls(i)->Owner() == root && !Is<TTabSheet>(Controls(i))) write.Child(Controls(i));
}

void TPageControl::Loaded() {
  Inherited::Loaded();
  if (!activePage_) SetActivePage(FindNextPage(nullptr, true));
}

// --- Pages ---

void TPageControl::InsertPage(TTabSheet* page) {
  pages_.push_back(page);
  TabsChanged();
  PageAppears(page);
}

void TPageControl::PageAppears(TTabSheet* page) {
  if (!activePage_ && page->TabVisible() && !IsIn(csLoading)) SetActivePage(page);
}

void TPageControl::RemovePage(TTabSheet* page) {
  if (hotPage_ == page) hotPage_ = nullptr;
  TTabSheet* next = FindNextPage(page, true);
  std::erase(pages_, page);
  if (activePage_ == page) {
    activePage_ = nullptr;
    if (!IsIn(csDestroying)) SetActivePage(next == page ? nullptr : next);
  }
  TabsChanged();
}

TTabSheet* TPageControl::FindNextPage(TTabSheet* page, bool forward) const {
  const int count = PageCount();
  int index = page ? page->PageIndex() : forward ? -1 : count;
  for (int i = 0; i < count; ++i) {
    index = (index + (forward ? 1 : count - 1)) % count;
    if (Pages(index)->TabVisible()) return Pages(index);
  }
  return nullptr;
}

namespace {

bool HasFocus(TTabSheet* page) {
  const TCustomForm* const form = page ? GetParentForm(page) : nullptr;
  return form && page->ContainsControl(form->ActiveControl());
}

}  // namespace

void TPageControl::SetActivePage(TTabSheet* value) {
  if (activePage_ == value || (value && value->PageControl() != this)) return;
  const Alive alive(this);
  const ObjectLink page(value);
  const bool hadFocus = HasFocus(activePage_);
  if (hadFocus) {
    TakeKeyboardFrom(activePage_, this);
    if (!alive || (value && !page) || HasFocus(activePage_)) return;
  }
  if (TTabSheet* old = std::exchange(activePage_, value)) old->SetVisible(false);
  // A handler may have gone on to another page.
  if (alive && value && activePage_ == value) {
    value->BringToFront();
    value->SetVisible(true);
  }
  if (alive && hadFocus && activePage_) GoOnIn(activePage_);
  if (alive) TabsChanged();
}

void TPageControl::ChangeByUser(TTabSheet* page) {
  if (!page || page == activePage_) return;
  const Alive alive(this);
  const ObjectLink target(page);
  bool allowed = true;
  OnChanging(this, allowed);
  if (!alive || !target || !allowed) return;
  const bool hadFocus = HasFocus(activePage_);
  SetActivePage(page);
  if (!alive || activePage_ != page) return;
  // On a page that is filled only now the keyboard finds its place afterwards.
  const bool isWaiting = hadFocus && Focused();
  OnChange(this);
  if (alive && isWaiting && activePage_) GoOnIn(activePage_);
}

void TPageControl::SelectNextPage(bool forward) {
  ChangeByUser(FindNextPage(activePage_, forward));
}

void TPageControl::ShowControl(TControl* control) {
  const Alive alive(this);
  if (auto* page = Cast<TTabSheet>(ChildHolding(control))) SetActivePage(page);
  if (alive) Inherited::ShowControl(control);
}

// --- Tabs ---

int TPageControl::TabHeight() {
  if (!hasTabs_) return kPaneOverlap;
  Canvas()->Font()->Assign(Font());
  return Canvas()->TextHeight("Ag") + 2 * kTabMargin;
}

int TPageControl::TabWidth(TTabSheet* page) {
  if (page->captionWidth_ < 0) page->captionWidth_ = Canvas()->TextWidth(page->Caption());
  return page->captionWidth_ + 2 * kTabPadding;
}

TRect TPageControl::TabRect(const TTabSheet* page) {
  int left = -scrolled_;
  const int height = TabHeight();
  for (TTabSheet* at : pages_) {
    if (!at->TabVisible()) continue;
    const int width = TabWidth(at);
    if (at == page) return Bounds(left, 0, width, height);
    left += width;
  }
  return {};
}

int TPageControl::TabsWidth() {
  const auto last = std::find_if(pages_.rbegin(), pages_.rend(),
                                 [](const TTabSheet* page) { return page->TabVisible(); });
  return last == pages_.rend() ? 0 : TabRect(*last).Right + scrolled_;
}

int TPageControl::TabsRoom() {
  const int width = ClientWidth();
  return TabsWidth() > width ? std::max(width - 2 * kArrowWidth, 0) : width;
}

TRect TPageControl::ArrowRect(bool forward) {
  return Bounds(TabsRoom() + (forward ? kArrowWidth : 0), 0, kArrowWidth, TabHeight());
}

void TPageControl::ScrollTabs(int value) {
  if (Store(scrolled_, std::clamp(value, 0, std::max(TabsWidth() - TabsRoom(), 0))))
    InvalidateTabs();
}

void TPageControl::ScrollToTab(const TTabSheet* page) {
  if (!page || !HandleAllocated()) return;
  const TRect tab = TabRect(page);
  ScrollTabs(scrolled_ + std::min(tab.Left, std::max(tab.Right - TabsRoom(), 0)));
}

// Brings the next tab that is cut off into view.
bool TPageControl::PressArrow(TPoint point) {
  if (point.X < TabsRoom() || point.Y >= TabHeight()) return false;
  const bool forward = PtInRect(ArrowRect(true), point);
  const TTabSheet* cut = nullptr;
  for (const TTabSheet* page : pages_) {
    const TRect tab = TabRect(page);
    if (forward ? !cut && tab.Right > TabsRoom() : tab.Left < 0) cut = page;
  }
  ScrollToTab(cut);
  return true;
}

TTabSheet* TPageControl::PageAt(TPoint point) {
  if (point.X >= TabsRoom()) return nullptr;
  for (TTabSheet* page : pages_)
    if (PtInRect(TabRect(page), point)) return page;
  return nullptr;
}

void TPageControl::InvalidateTabs() {
  if (!HandleAllocated()) return;
  const TRect tabs{0, 0, ClientWidth(), TabHeight() + kPaneBorder};
  InvalidateRect(WindowHandle(), &tabs, true);
}

// They have other widths; the active one stays in view.
void TPageControl::TabsChanged() {
  const bool hadTabs = std::exchange(hasTabs_, pages_.empty() || FindNextPage(nullptr, true));
  ScrollToTab(activePage_);
  InvalidateTabs();
  if (hadTabs == hasTabs_) return;
  Invalidate();
  Realign();
}

// A caption may count something while people look at other tabs.
void TPageControl::CaptionChanged(TTabSheet* page) {
  const TRect active = HandleAllocated() ? TabRect(activePage_) : TRect();
  const bool isInView = active.Left >= 0 && active.Right <= ClientWidth();
  page->captionWidth_ = -1;
  if (isInView) return TabsChanged();
  ScrollTabs(scrolled_);
  InvalidateTabs();
}

void TPageControl::SetHotPage(TTabSheet* page) {
  if (Store(hotPage_, page)) InvalidateTabs();
}

void TPageControl::AdjustClientRect(TRect& rect) {
  Inherited::AdjustClientRect(rect);
  rect.Top += TabHeight() - kPaneOverlap;
  InflateRect(rect, -kPaneBorder, -kPaneBorder);
}

// --- Input ---

void TPageControl::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseDown(button, shift, x, y);
  if (IsDying() || button != mbLeft || PressArrow({x, y})) return;
  // What the field that one comes from has told may have given the tabs other widths.
  const ObjectLink seen = std::exchange(seenPage_, nullptr);
  const ObjectLink page(seen ? seen.Get() : PageAt({x, y}));
  if (!page) return;
  if (page == activePage_ && CanFocus()) return SetFocus();
  ChangeByUser(page.Get());
}

void TPageControl::MouseMove(TShiftState shift, int x, int y) {
  SetHotPage(PageAt({x, y}));
  Inherited::MouseMove(shift, x, y);
}

void TPageControl::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  if (key == VK_LEFT || key == VK_RIGHT) SelectNextPage(key == VK_RIGHT);
}

void TPageControl::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_ACTSONPRESS: {
      const TTabSheet* const page = PageAt(ParamToPoint(message.LParam));
      message.Result = page && page != activePage_;
      return;
    }
    case WM_MOUSEACTIVATE:
      seenPage_ = PageAt(ScreenToClient(GetMessagePos()));
      return Inherited::Dispatch(message);
    case WM_GETDLGCODE:
      message.Result = DLGC_WANTARROWS;
      return;
    case CM_DIALOGKEY: {
      // Ctrl+Tab from anywhere on the page, unless there are pages on it that turn.
      Inherited::Dispatch(message);
      const TCustomForm* form = GetParentForm(this);
      if (message.Result != 0 || message.WParam != VK_TAB || GetKeyState(VK_CONTROL) >= 0) return;
      if (!form || !ContainsControl(form->ActiveControl())) return;
      SelectNextPage(GetKeyState(VK_SHIFT) >= 0);
      message.Result = 1;
      return;
    }
    case CM_DIALOGCHAR:
      for (TTabSheet* page : pages_) {
        if (!page->TabVisible() || !CanFocus() ||
            !IsAccel(static_cast<int>(message.WParam), page->Caption()))
          continue;
        message.Result = 1;
        const ObjectLink target(page);
        FinishTypingFor({});
        return ChangeByUser(target.Get());
      }
      return Inherited::Dispatch(message);
    case CM_MOUSELEAVE:
      // A page tells its own leaving here as well, after the mouse has come to a tab.
      if (IsOwnCrossing(message)) SetHotPage(nullptr);
      return Inherited::Dispatch(message);
    case WM_SIZE:
      Inherited::Dispatch(message);
      return ScrollToTab(activePage_);
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
    case CM_FONTCHANGED:
      Inherited::Dispatch(message);
      if (message.Msg != CM_FONTCHANGED) return InvalidateTabs();
      for (TTabSheet* page : pages_) page->captionWidth_ = -1;
      Realign();
      return TabsChanged();
    default:
      Inherited::Dispatch(message);
  }
}

// --- Painting ---

void TPageControl::PaintTab(TTabSheet* page, const TRect& tab) {
  const HDC dc = Canvas()->Handle();
  const HTHEME theme = OpenThemeData("Tab");
  const int state = !LooksEnabled(this)   ? TS_DISABLED
                    : page == activePage_ ? TS_PRESSED
                    : page == hotPage_    ? TS_HOT
                                          : TS_NORMAL;
  DrawThemeBackground(theme, dc, TABP_TABITEM, state, tab);
  COLORREF color = ColorToRGB(Font()->Color());
  GetThemeColor(theme, TABP_TABITEM, state, TMT_TEXTCOLOR, color);
  SetTextColor(dc, color);
  SetBkMode(dc, TRANSPARENT);
  TRect text = tab;
  DrawText(dc, page->Caption(), text, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
  if (page != activePage_ || !Focused()) return;
  // Two pixels of accent say where the keyboard is.
  Canvas()->Brush()->SetColor(clHighlight);
  InflateRect(text, -kTabPadding + 2, 0);
  Canvas()->FillRect({text.Left, tab.Bottom - 4, text.Right, tab.Bottom - 2});
}

void TPageControl::Paint() {
  TRect pane = ClientRect();
  pane.Top = TabHeight() - kPaneOverlap;
  DrawThemeBackground(OpenThemeData("Tab"), Canvas()->Handle(), TABP_PANE, TS_NORMAL, pane);
  {
    const SavedDC saved(Canvas()->Handle());
    IntersectClipRect(Canvas()->Handle(), {0, 0, TabsRoom(), ClientHeight()});
    for (TTabSheet* page : pages_)
      if (page->TabVisible()) PaintTab(page, TabRect(page));
  }
  if (TabsRoom() == ClientWidth()) return;
  PaintArrow(false);
  PaintArrow(true);
}

void TPageControl::PaintArrow(bool forward) {
  const bool hasMore = forward ? scrolled_ < TabsWidth() - TabsRoom() : scrolled_ > 0;
  TRect rect = ArrowRect(forward);
  InflateRect(rect, -1, -2);
  DrawThemeBackground(OpenThemeData("Spin"), Canvas()->Handle(),
                      forward ? SPNP_UPHORZ : SPNP_DOWNHORZ, hasMore ? TS_NORMAL : TS_DISABLED,
                      rect);
}
