#include "TScrollBox.h"

#include <algorithm>

#include "ControlItems.h"
#include "FieldFrame.h"
#include "Guards.h"
#include "Input.h"
#include "Living.h"
#include "MousePress.h"
#include "Published.h"
#include "ScrollBars.h"
#include "Store.h"
#include "StoredList.h"
#include "TFont.h"
#include "TPopupMenu.h"
#include "Theme.h"

namespace {
constexpr int kStep = 16;
}  // namespace

void TScrollBox::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetControlStyle({csAcceptsControls, csCaptureMouse, csClickEvents, csDoubleClicks});
  SetBounds(0, 0, 185, 41);
}

void TScrollBox::SetBorderStyle(TBorderStyle value) {
  if (Store(borderStyle_, value)) RecreateWnd();
}

void TScrollBox::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  if (borderStyle_ == bsSingle) params.ExStyle |= WS_EX_CLIENTEDGE;
}

void TScrollBox::CreateWnd() {
  Inherited::CreateWnd();
  UpdateBars();
}

// What it holds is stored where it is now.
void TScrollBox::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  const auto take = [this](const std::vector<int>& way) {
    if (way.size() == 2) scrolled_ = {way[0], way[1]};
  };
  DefineList<int>(filer, "Scrolled", {scrolled_.X, scrolled_.Y}, take, scrolled_ != TPoint());
}

// Up to the last that is free or a row, and what lies along the other edges; the rest is filled.
TSize TScrollBox::ContentSize() {
  TSize size;
  TSize edges;
  for (int i = 0; i < ControlCount(); ++i) {
    const TControl* control = Controls(i);
    if (!control->Visible()) continue;
    const TAlign side = control->Align();
    const TRect place = control->BoundsRect();
    if (side == alNone || side == alLeft) size.cx = std::max(size.cx, place.Right + scrolled_.X);
    if (side == alNone || side == alTop) size.cy = std::max(size.cy, place.Bottom + scrolled_.Y);
    if (side == alRight) edges.cx += place.Width();
    if (side == alBottom) edges.cy += place.Height();
  }
  return {size.cx + edges.cx, size.cy + edges.cy};
}

// All that there is, also what is out of view.
void TScrollBox::AdjustClientRect(TRect& rect) {
  Inherited::AdjustClientRect(rect);
  const TSize size = ContentSize();
  rect = Bounds(-scrolled_.X, -scrolled_.Y, std::max(rect.Width(), size.cx),
                std::max(rect.Height(), size.cy));
}

void TScrollBox::AlignControls(TControl* control, TRect& rect) {
  Inherited::AlignControls(control, rect);
  UpdateBars();
}

void TScrollBox::UpdateBars() {
  if (!HandleAllocated() || updating_ || IsIn(csLoading)) return;
  const ScopedValue updating(updating_, true);
  const TSize size = ContentSize();
  // A bar takes room from the other, so both are looked at again.
  for (int look = 0; look < 2; ++look) {
    SetScrollInfo(WindowHandle(), SB_HORZ, {size.cx - 1, ClientWidth(), scrolled_.X});
    SetScrollInfo(WindowHandle(), SB_VERT, {size.cy - 1, ClientHeight(), scrolled_.Y});
  }
  ScrollTo(scrolled_);
}

void TScrollBox::ScrollTo(TPoint place) {
  if (isMoving_) return;  // until all have moved, no place holds
  const TSize size = ContentSize();
  place.X = std::clamp(place.X, 0, std::max(size.cx - ClientWidth(), 0));
  place.Y = std::clamp(place.Y, 0, std::max(size.cy - ClientHeight(), 0));
  const int dx = scrolled_.X - place.X;
  const int dy = scrolled_.Y - place.Y;
  if (dx == 0 && dy == 0) return;
  const MessageScope memory;  // OnResize of a child may free the box
  scrolled_ = place;
  DisableAlign();
  Finally(
      [&] {
        const ScopedValue moving(isMoving_, true);
        for (TControl* control : Living(this))
          if (control->Parent() == this)
            control->SetBounds(control->Left() + dx, control->Top() + dy, control->Width(),
                               control->Height());
      },
      [this] { EnableAlign(); });
  SetScrollPos(WindowHandle(), SB_HORZ, place.X);
  SetScrollPos(WindowHandle(), SB_VERT, place.Y);
  ScrollInView(std::exchange(showNext_, {}).Get());
}

void TScrollBox::ScrollInView(TControl* control) {
  if (!control || control == this || !HandleAllocated() || !ContainsControl(control)) return;
  // An editor can get the focus because it moves.
  if (isMoving_) return void(showNext_ = control);
  const TPoint corner =
      ScreenToClient(control->Parent()->ClientToScreen({control->Left(), control->Top()}));
  // No further than needed.
  const auto follow = [](int start, int size, int room) {
    const int spare = room - size;
    return start - std::clamp(start, std::min(spare, 0), std::max(spare, 0));
  };
  ScrollTo({scrolled_.X + follow(corner.X, control->Width(), ClientWidth()),
            scrolled_.Y + follow(corner.Y, control->Height(), ClientHeight())});
}

static bool IsPressed(const TControl* control) {
  if (GetKeyState(VK_LBUTTON) >= 0 && GetKeyState(VK_RBUTTON) >= 0) return false;
  return PtInRect(control->BoundsRect(), control->Parent()->ScreenToClient(GetMessagePos()));
}

void TScrollBox::ShowControl(TControl* control) {
  pressed_ = IsPressed(control) ? control : nullptr;
  if (!pressed_) ScrollInView(control);
  Inherited::ShowControl(control);
}

void TScrollBox::Scroll(TMessage& message) {
  const bool upright = message.Msg == WM_VSCROLL;
  const int page = upright ? ClientHeight() : ClientWidth();
  TPoint place = scrolled_;
  int& at = upright ? place.Y : place.X;
  at = ScrolledPlace(message, at, {kStep, page});
  ScrollTo(place);
}

void TScrollBox::DefaultHandler(TMessage& message) {
  if (message.Msg == WM_MOUSEWHEEL) {
    const TPoint before = scrolled_;
    ScrollTo({scrolled_.X, scrolled_.Y - kStep * wheel_.Take(message)});
    message.Result = scrolled_ != before;
    if (message.Result) return;
  }
  Inherited::DefaultHandler(message);
}

void TScrollBox::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_HSCROLL:
    case WM_VSCROLL:
      // Those of child controls have their window in the message.
      return message.LParam ? Inherited::Dispatch(message) : Scroll(message);
    case CM_CHILDKEY:
      if (!IsModifier(static_cast<int>(message.WParam)))
        ScrollInView(std::exchange(pressed_, {}).Get());
      return Inherited::Dispatch(message);
    case WM_NCCALCSIZE:
      Inherited::Dispatch(message);
      return CalcFieldFrame(WindowHandle(), *reinterpret_cast<TNcCalcSize*>(message.LParam));
    case WM_NCPAINT:
      Inherited::Dispatch(message);
      return PaintFieldFrame(WindowHandle(), {}, ETS_NORMAL, ColorToRGB(Color()));
    default:
      Inherited::Dispatch(message);
  }
}

std::span<const Published> TScrollBox::PublishedItems() {
  static constexpr auto items = WithWindowItems<TScrollBox>({
      PROPERTY(BorderStyle).Default(bsSingle),
      PROPERTY(Color).Names(kColorNames).Stored<&TScrollBox::IsColorStored>(),
      MEMBER(Font).Stored<&TScrollBox::IsFontStored>(),
      PROPERTY(ParentColor).Default(true),
      PROPERTY(TabStop).Default(false),
      MEMBER(OnResize),
  });
  return items;
}
