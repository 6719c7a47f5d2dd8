#include <algorithm>

#include "Guards.h"
#include "ObjectLink.h"
#include "Published.h"
#include "Store.h"
#include "Surely.h"
#include "TCustomForm.h"
#include "TFont.h"
#include "TPageControl.h"
#include "Theme.h"

std::span<const Published> TTabSheet::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(BorderWidth).Default(0),
      PROPERTY(Caption),
      PROPERTY(Enabled).Default(true),
      MEMBER(Font).Stored<&TTabSheet::IsFontStored>(),
      PROPERTY(PageIndex).NotStored(),
      PROPERTY(ParentFont).Default(true),
      PROPERTY(TabVisible).Default(true),
      MEMBER(OnHide),
      MEMBER(OnResize),
      MEMBER(OnShow),
  };
  return items;
}

void TTabSheet::Create(TComponent* owner) {
  Inherited::Create(owner);
  AddStyle(csAcceptsControls);
  SetParentColor(false);
  COLORREF ground = 0;
  const bool themed =
      GetThemeColor(OpenThemeData("Tab"), TABP_PANE, TS_NORMAL, TMT_FILLCOLOR, ground);
  SetColor(themed ? static_cast<TColor>(ground) : clBtnFace);
  SetAlign(alClient);
  SetVisible(false);
}

// Before its controls do.
void TTabSheet::Destroy() {
  if (pageControl_ && !pageControl_->IsIn(csDestroying)) Surely([this] { SetParent(nullptr); });
}

void TTabSheet::SetPageControl(TPageControl* value) {
  SetParent(value);
}

void TTabSheet::SetParent(TWinControl* value) {
  if (value == Parent()) return;
  const Alive alive(this);
  const ObjectLink control(As<TPageControl>(value));
  const ObjectLink former(pageControl_);
  const TCustomForm* const form = GetParentForm(this);
  const bool hadFocus = form && ContainsControl(form->ActiveControl());
  Finally(
      [&] {
        if (pageControl_) pageControl_->RemovePage(this);
      },
      [&] {
        pageControl_ = nullptr;
        // There is an open page already, or it becomes the one.
        if (control) SetVisible(false);
        Inherited::SetParent(control.Get());
      });
  if (alive && control) {
    pageControl_ = control.Get();
    captionWidth_ = -1;
    control->InsertPage(this);
  }
  // Who closes the page in which he works goes on in the next one.
  if (hadFocus && former && former->ActivePage()) former->GoOnIn(former->ActivePage());
}

int TTabSheet::PageIndex() const {
  if (!pageControl_) return -1;
  const auto& pages = pageControl_->pages_;
  return static_cast<int>(std::find(pages.begin(), pages.end(), this) - pages.begin());
}

void TTabSheet::SetPageIndex(int value) {
  if (!pageControl_) return;
  auto& pages = pageControl_->pages_;
  std::erase(pages, this);
  pages.insert(pages.begin() + std::clamp(value, 0, static_cast<int>(pages.size())), this);
  pageControl_->TabsChanged();
}

void TTabSheet::SetTabVisible(bool value) {
  if (!Store(tabVisible_, value)) return;
  if (!pageControl_) return;
  const ObjectLink control(pageControl_);
  if (value)
    control->PageAppears(this);
  else if (control->ActivePage() == this)
    control->SetActivePage(control->FindNextPage(this, true));
  if (control) control->TabsChanged();
}

void TTabSheet::Dispatch(TMessage& message) {
  Inherited::Dispatch(message);
  if (message.Msg == CM_TEXTCHANGED && pageControl_) pageControl_->CaptionChanged(this);
  if (message.Msg != CM_SHOWINGCHANGED) return;
  // Those that show together with it still have to.
  Surely([&] { Visible() ? OnShow(this) : OnHide(this); });
}
