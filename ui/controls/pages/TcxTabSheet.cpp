#include "TcxTabSheet.h"

#include "Clipping.h"
#include "Guards.h"
#include "ObjectLink.h"
#include "Published.h"
#include "SharedCanvases.h"
#include "Surely.h"
#include "TPopupMenu.h"
#include "TcxPCCustomPainter.h"
#include "TcxPageControl.h"
#include "WindowPainting.h"

std::span<const Published> TcxTabSheet::PublishedItems() {
  using T = TcxTabSheet;
  static constexpr Published items[] = {
      PROPERTY(BorderWidth).Default(0),
      PROPERTY(Caption),
      PROPERTY(Color).Default(clBtnFace).Names(kColorNames).Stored<&T::IsColorStored>(),
      MEMBER(Constraints),
      PROPERTY(DragMode).Default(dmManual),
      PROPERTY(Enabled).Default(true),
      MEMBER(Font).Stored<&T::IsFontStored>(),
      PROPERTY(Highlighted).Default(false),
      PROPERTY(ImageIndex).Default(-1),
      PROPERTY(PageIndex).NotStored(),
      PROPERTY(ParentColor).Default(true),
      PROPERTY(ParentFont).Default(true),
      PROPERTY(ParentShowHint).Default(true),
      PROPERTY(PopupMenu),
      PROPERTY(ShowHint).Stored<&T::IsShowHintStored>(),
      PROPERTY(TabVisible).Default(true),
      PROPERTY(Visible).NotStored(),
      MEMBER(OnContextPopup),
      MEMBER(OnDragDrop),
      MEMBER(OnDragOver),
      MEMBER(OnEndDrag),
      MEMBER(OnEnter),
      MEMBER(OnExit),
      MEMBER(OnHide),
      MEMBER(OnMouseDown),
      MEMBER(OnMouseMove),
      MEMBER(OnMouseUp),
      MEMBER(OnResize),
      MEMBER(OnShow),
      MEMBER(OnStartDrag),
  };
  return items;
}

void TcxTabSheet::Create(TComponent* owner) {
  Inherited::Create(owner);
  AddStyle(csAcceptsControls);
  AddStyle(csParentBackground);
  SetAlign(alClient);
  SetVisible(false);
  SetTabStop(false);
}

void TcxTabSheet::Destroy() {
  // A page that goes does so whatever handlers say.
  Surely([&] { SetParent(nullptr); });
}

void TcxTabSheet::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.WindowClass.Style &= ~(CS_VREDRAW | CS_HREDRAW);
}

// --- Its page control ---

void TcxTabSheet::SetPageControl(TcxPageControl* value) {
  SetParent(value);
}

void TcxTabSheet::SetParent(TWinControl* value) {
  // While a page is put in, its tab comes first.
  if (value == (pageControl_ ? pageControl_ : Parent())) return;
  if (value && !Is<TcxPageControl>(value)) Abort();
  const Alive alive(this);
  const ObjectLink target(value);
  const bool moves = pageControl_;
  const auto leave = [&] {
    if (pageControl_) pageControl_->RemovePage(this);
  };
  const auto enter = [&] {
    if (!value) return Inherited::SetParent(nullptr);
    // Handlers have run.
    if (alive && target) static_cast<TcxPageControl*>(value)->InsertPage(this);
  };
  const auto bringGuest = [&] {
    if (alive && moves && hasGuest_) BringGuest();
  };
  // A handler that fails must not leave it between the two.
  Finally(leave, [&] { Finally(enter, bringGuest); });
}

// What is docked here comes along to another page control, or has left on the way.
void TcxTabSheet::BringGuest() {
  if (!pageControl_) return SetGuest(nullptr);
  if (!guest_ || guest_->Parent() != this) return ObjectLife::End(this);
  if (guest_->HostDockSite() != pageControl_) guest_->Dock(pageControl_, {});
}

void TcxTabSheet::SetGuest(TControl* value) {
  guest_ = value;
  hasGuest_ = value != nullptr;
}

void TcxTabSheet::SetVisible(bool value) {
  const Alive alive(this);
  if (pageControl_ && value && !pageControl_->IsIn(csLoading)) pageControl_->SetActivePage(this);
  if (alive) Inherited::SetVisible(pageControl_ ? pageControl_->ActivePage() == this : value);
}

int TcxTabSheet::PageIndex() const {
  return tab_ ? tab_->Index() : -1;
}

void TcxTabSheet::SetPageIndex(int value) {
  if (pageControl_) pageControl_->MovePage(this, value);
}

void TcxTabSheet::SetTabVisible(bool value) {
  if (tabVisible_ == value) return;
  const Alive alive(this);
  Put(tabVisible_, value);
  // The only one that can be got to opens.
  if (alive && value && pageControl_ && pageControl_->VisibleCount() == 1 &&
      !pageControl_->ActivePage() && !pageControl_->IsIn(csLoading))
    pageControl_->SetActivePage(this);
}

void TcxTabSheet::UpdateTab() {
  if (pageControl_) pageControl_->UpdateTab(this);
}

// --- Messages ---

void TcxTabSheet::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_ERASEBKGND:
      if (!pageControl_) return Inherited::Dispatch(message);
      PaintGround(HDC{message.WParam}, ClientOrigin());
      message.Result = 1;
      return;
    case WM_NCPAINT:
      return pageControl_ ? PaintBorder() : Inherited::Dispatch(message);
    default:
      break;
  }
  Inherited::Dispatch(message);
  if (IsDying()) return;
  switch (message.Msg) {
    case CM_TEXTCHANGED:
    case CM_ENABLEDCHANGED:
      return UpdateTab();
    case CM_SHOWINGCHANGED:
      // Those that show together with it still have to.
      return Surely([this] { Visible() ? OnShow(this) : OnHide(this); });
    case CM_COLORCHANGED:
    case CM_PARENTCOLORCHANGED:
      Invalidate();
      // The tab may have the page's colour.
      if (pageControl_) pageControl_->Invalidate();
      return;
    default:
      return;
  }
}

void TcxTabSheet::PaintBorder() {
  const int width = BorderWidth();
  if (width == 0) return;
  const HDC dc = GetWindowDC(WindowHandle());
  const ScopeExit painted([&] { ReleaseDC(WindowHandle(), dc); });
  const TRect place = GetWindowRect(WindowHandle());
  ExcludeClipRect(dc, {width, width, place.Width() - width, place.Height() - width});
  PaintGround(dc, {place.Left, place.Top});
}

// The page control's own ground shows through. The context begins at this point of the screen.
void TcxTabSheet::PaintGround(HDC dc, TPoint screen) {
  if (pageControl_->IsDestroying()) return;
  DrawOn(dc, [&](TcxCanvas* canvas) {
    canvas->SetDCWindowOrigin(canvas->DCWindowOrigin() + pageControl_->ScreenToClient(screen));
    pageControl_->Painter()->PaintPage(canvas);
  });
}
