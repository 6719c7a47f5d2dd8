#pragma once

#include <vector>

#include "ObjectLink.h"
#include "TCustomControl.h"

class TPageControl;

// One page of a page control; its caption stands on the tab.
class TTabSheet : public TWinControl {
  PUBLISHED_CLASS(TTabSheet, TWinControl)
 public:
  void Create(TComponent* owner) override;

  TPageControl* PageControl() const { return pageControl_; }
  void SetPageControl(TPageControl* value);
  int PageIndex() const;
  void SetPageIndex(int value);
  // Without its tab a page stays what it is, but nobody can get to it.
  bool TabVisible() const { return tabVisible_; }
  void SetTabVisible(bool value);
  TNotifyEvent OnShow;
  TNotifyEvent OnHide;

  void SetParent(TWinControl* value) override;

 protected:
  void Destroy() override;
  void Dispatch(TMessage& message) override;

 private:
  friend class TPageControl;
  TPageControl* pageControl_ = nullptr;
  int captionWidth_ = -1;  // on the tab; -1: to be measured
  bool tabVisible_ = true;
};

using TTabChangingEvent = Event<void(TObject* Sender, bool& AllowChange)>;

// Pages one above the other, with tabs along the top.
class TPageControl : public TCustomControl {
  PUBLISHED_CLASS(TPageControl, TCustomControl)
 public:
  void Create(TComponent* owner) override;

  int PageCount() const { return static_cast<int>(pages_.size()); }
  TTabSheet* Pages(int index) const { return pages_.at(static_cast<std::size_t>(index)); }
  TTabSheet* ActivePage() const { return activePage_; }
  void SetActivePage(TTabSheet* value);
  // The next page with a tab, round the end.
  TTabSheet* FindNextPage(TTabSheet* page, bool forward) const;
  void SelectNextPage(bool forward);
  bool TakesTab() override { return Inherited::TakesTab() && FindNextPage(nullptr, true); }
  // Where a page's tab lies, also out of sight; empty without one.
  TRect TabRect(const TTabSheet* page);

  // Only when the user goes to another page.
  TTabChangingEvent OnChanging;
  TNotifyEvent OnChange;

  void GetChildren(ChildWriter& write, TComponent* root) override;
  void Loaded() override;

 protected:
  void AdjustClientRect(TRect& rect) override;
  void Dispatch(TMessage& message) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void ShowControl(TControl* control) override;
  void Paint() override;

 private:
  friend class TTabSheet;
  void InsertPage(TTabSheet* page);
  // The only page that can be seen is the active one.
  void PageAppears(TTabSheet* page);
  void RemovePage(TTabSheet* page);
  void ChangeByUser(TTabSheet* page);
  void InvalidateTabs();
  void TabsChanged();
  void CaptionChanged(TTabSheet* page);
  TTabSheet* PageAt(TPoint point);
  void SetHotPage(TTabSheet* page);
  int TabHeight();
  int TabWidth(TTabSheet* page);
  // Where the tabs don't fit, they scroll between two arrows.
  int TabsWidth();
  int TabsRoom();
  TRect ArrowRect(bool forward);
  void ScrollTabs(int value);
  void ScrollToTab(const TTabSheet* page);
  bool PressArrow(TPoint point);
  void PaintArrow(bool forward);
  void PaintTab(TTabSheet* page, const TRect& tab);

  std::vector<TTabSheet*> pages_;
  TTabSheet* activePage_ = nullptr;
  TTabSheet* hotPage_ = nullptr;
  ObjectLink<TTabSheet> seenPage_;  // its tab was below the mouse as that was pressed
  int scrolled_ = 0;
  bool hasTabs_ = true;  // where no page has one, as in an assistant, the pages have all the room
};
