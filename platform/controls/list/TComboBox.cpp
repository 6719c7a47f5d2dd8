#include "TComboBox.h"

#include <algorithm>

#include "ControlItems.h"
#include "DrawText.h"
#include "DropDownList.h"
#include "Input.h"
#include "ObjectLink.h"
#include "ParentGround.h"
#include "Published.h"
#include "Store.h"
#include "TCanvas.h"
#include "TFont.h"
#include "TPopupMenu.h"
#include "TStrings.h"
#include "Text.h"
#include "Theme.h"

namespace {
constexpr int kArrowWidth = 19;
constexpr int kTextIndent = 7;
}  // namespace

void TComboBox::Create(TComponent* owner) {
  items_ = New<TStringList>();
  items_->SetDuplicates(dupAccept);
  items_->OnChange = TNotifyEvent::Of<&TComboBox::ItemsChanged>(this);
  Inherited::Create(owner);
  SetControlStyle({csCaptureMouse, csOpaque, csFixedHeight});
  SetBounds(0, 0, 145, 23);
  SetTabStop(true);
}

void TComboBox::Destroy() {
  Free(list_);
}

void TComboBox::FreeParts() {
  Free(items_);
}

TStrings* TComboBox::Items() const {
  return items_;
}
void TComboBox::SetItems(TStrings* value) {
  items_->Assign(value);
}

void TComboBox::ItemsChanged(TObject*) {
  itemIndex_ = std::min(itemIndex_, items_->Count() - 1);
  Invalidate();
}

void TComboBox::SetItemIndex(int value) {
  value = std::clamp(value, -1, items_->Count() - 1);
  if (Store(itemIndex_, value)) Invalidate();
}

void TComboBox::Choose(int index) {
  index = std::clamp(index, 0, items_->Count() - 1);
  if (items_->Count() == 0 || index == itemIndex_) return;
  SetItemIndex(index);
  const Alive alive(this);
  Click();
  if (alive) OnChange(this);
}

// --- The list ---

void TComboBox::SetDroppedDown(bool value) {
  if (value == DroppedDown()) return;
  if (!value) {
    Free(list_);
    Invalidate();
    return OnCloseUp(this);
  }
  const Alive alive(this);
  OnDropDown(this);
  if (!alive) return;
  list_ = New<TDropDownList>(nullptr);
  list_->OnChoose = TNotifyEvent::Of<&TComboBox::ListChosen>(this);
  list_->OnCancel = TNotifyEvent::Of<&TComboBox::ListCancelled>(this);
  list_->Open(this, items_, itemIndex_, dropDownCount_);
  Invalidate();
}

void TComboBox::ListChosen(TObject*) {
  const int index = list_->ItemIndex();
  SetDroppedDown(false);
  if (!IsDying() && index >= 0) Choose(index);
}

// --- Input ---

void TComboBox::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  if (button == mbLeft) {
    SetFocus();
    SetMouseCapture(false);
    if (!IsDying()) SetDroppedDown(!DroppedDown());
  }
  if (!IsDying()) Inherited::MouseDown(button, shift, x, y);
}

bool TComboBox::DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) {
  if (Inherited::DoMouseWheel(shift, wheelDelta, mousePos)) return true;
  // The wheel turns what is under the mouse: one that is not in use stays as it is.
  if (!Focused()) return false;
  if (DroppedDown())
    list_->KeyDown(wheelDelta > 0 ? VK_UP : VK_DOWN);
  else
    Choose(itemIndex_ + (wheelDelta > 0 ? -1 : 1));
  return true;
}

void TComboBox::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  if (IsDying() || key == 0) return;
  const bool arrow = key == VK_DOWN || key == VK_UP;
  if (key == VK_F4 || (arrow && shift.Has(ssAlt))) {
    if (DroppedDown() && arrow) return ListChosen(this);
    return SetDroppedDown(!DroppedDown());
  }
  if (DroppedDown()) {
    if (key == VK_RETURN) return ListChosen(this);
    if (key == VK_ESCAPE) return SetDroppedDown(false);
    return list_->KeyDown(key);
  }
  switch (key) {
    case VK_UP:
    case VK_LEFT:
      return Choose(itemIndex_ - 1);
    case VK_DOWN:
    case VK_RIGHT:
      return Choose(itemIndex_ + 1);
    case VK_HOME:
      return Choose(0);
    case VK_END:
      return Choose(items_->Count() - 1);
    default:
      return;
  }
}

// The next item that begins with the letter.
void TComboBox::KeyPress(char& key) {
  Inherited::KeyPress(key);
  if (IsDying() || static_cast<unsigned char>(key) <= ' ') return;
  const int count = items_->Count();
  const int current = DroppedDown() ? list_->ItemIndex() : itemIndex_;
  for (int step = 1; step <= count; ++step) {
    const int index = (current + step) % count;
    const std::string text = items_->Get(index);
    if (text.empty() || AnsiUpperCase(text[0]) != AnsiUpperCase(key)) continue;
    return DroppedDown() ? list_->SetItemIndex(index) : Choose(index);
  }
}

void TComboBox::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_GETDLGCODE:
      message.Result = DLGC_WANTARROWS | DLGC_WANTCHARS | (DroppedDown() ? DLGC_WANTALLKEYS : 0);
      return;
    case WM_KILLFOCUS:
      SetDroppedDown(false);
      [[fallthrough]];
    case WM_SETFOCUS:
      Invalidate();
      return Inherited::Dispatch(message);
    case CM_MOUSEENTER:
    case CM_MOUSELEAVE:
      hot_ = message.Msg == CM_MOUSEENTER;
      Invalidate();
      return Inherited::Dispatch(message);
    default:
      Inherited::Dispatch(message);
  }
}

void TComboBox::Paint() {
  const HDC dc = Canvas()->Handle();
  const TRect rect = ClientRect();
  const bool enabled = Enabled();
  const int state = !enabled ? 4 : DroppedDown() ? 3 : Focused() ? 5 : hot_ ? 2 : 1;
  const HTHEME theme = OpenThemeData("ComboBox");
  PaintParentGround(this, dc, rect);
  DrawThemeBackground(theme, dc, CP_FIXEDLIST, state, rect);
  TRect arrow = rect;
  arrow.Left = arrow.Right - kArrowWidth;
  DrawThemeBackground(theme, dc, CP_DROPDOWNBUTTONRIGHT, enabled ? TS_NORMAL : TS_DISABLED, arrow);
  if (itemIndex_ < 0) return;
  SetBkMode(dc, TRANSPARENT);
  SetTextColor(dc, ColorToRGB(enabled ? Font()->Color() : clGrayText));
  TRect text{rect.Left + kTextIndent, rect.Top, arrow.Left, rect.Bottom};
  DrawText(dc, items_->Get(itemIndex_), text,
           DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_END_ELLIPSIS);
}

std::span<const Published> TComboBox::PublishedItems() {
  static constexpr auto items = WithWindowItems<TComboBox>({
      PROPERTY(DropDownCount).Default(8),
      MEMBER(Font).Stored<&TComboBox::IsFontStored>(),
      MEMBER(Items),
      PROPERTY(ItemIndex).Default(-1),
      PROPERTY(TabStop).Default(true),
      MEMBER(OnChange),
      MEMBER(OnCloseUp),
      MEMBER(OnDropDown),
  });
  return items;
}
