#include "DropDownList.h"

#include <algorithm>

#include "Desktop.h"
#include "DrawText.h"
#include "Guards.h"
#include "HookOrder.h"
#include "Input.h"
#include "LineHeight.h"
#include "MousePress.h"
#include "TBrush.h"
#include "TCanvas.h"
#include "TFont.h"
#include "TListBox.h"
#include "TStrings.h"
#include "Theme.h"
#include "ThemeMeasures.h"

namespace {

constexpr int kPadding = 4;  // above and below
constexpr int kSide = 2;
constexpr int kRowHeight = 22;  // at least
constexpr int kRowAir = 4;
constexpr int kItemIndent = ThemeMeasures::kFieldText - kSide;  // below the field's text

}  // namespace

void TDropDownList::Create(TComponent* owner) {
  Inherited::Create(owner);
  list_ = New<TListBox>(this);
  list_->SetBorderStyle(bsNone);
  list_->SetStyle(lbVirtualOwnerDraw);
  list_->SetParentFont(true);
  list_->SetParent(this);
  list_->OnDrawItem = TDrawItemEvent::Of<&TDropDownList::DrawRow>(this);
  list_->OnMouseMove = TMouseMoveEvent::Of<&TDropDownList::FollowMouse>(this);
  list_->OnClick = TNotifyEvent::Of<&TDropDownList::Choose>(this);
  list_->OnMouseUp = TMouseEvent::Of<&TDropDownList::ButtonUp>(this);
}

void TDropDownList::Destroy() {
  for (const HHOOK hook : {mouseHook_, moveHook_})
    if (hook) UnhookWindowsHookEx(hook);
}

void TDropDownList::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.Style = WS_POPUP | WS_CLIPSIBLINGS | WS_CLIPCHILDREN;
  params.ExStyle = WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE;
  params.WindowClass.Style = CS_DROPSHADOW | CS_DBLCLKS;
  params.WndParent = opener_ ? GetTopLevelWindow(opener_->Handle()) : HWND();
}

void TDropDownList::Open(TWinControl* owner, TStrings* items, int index, int rows) {
  opener_ = owner;
  items_ = items;
  Font()->Assign(owner->Font());
  const int row = std::max(kRowHeight, LineHeight(Font()->Handle()) + kRowAir);
  list_->SetItemHeight(row);
  const TRect field = GetWindowRect(owner->Handle());
  const TRect work = MonitorFromRect(field).WorkArea;
  const int count = std::max(items->Count(), 1);
  const int below = work.Bottom - field.Bottom;
  const int above = field.Top - work.Top;
  const bool goesUp = std::min(count, rows) * row + 2 * kPadding > below && above > below;
  const int room = ((goesUp ? above : below) - 2 * kPadding) / row;
  const int height = std::clamp(std::min(count, rows), 1, std::max(room, 1)) * row;
  const int whole = height + 2 * kPadding;
  SetBounds(field.Left, goesUp ? field.Top - whole : field.Bottom, field.Width(), whole);
  HandleNeeded();
  list_->SetBounds(kSide, kPadding, field.Width() - 2 * kSide, height);
  list_->HandleNeeded();
  list_->SetCount(items->Count());
  ShowWindow(list_->Handle(), SW_SHOWNA);
  // It looks focused while the keyboard stays with the owner.
  TMessage focus{WM_SETFOCUS, 0, 0, 0};
  list_->DefaultHandler(focus);
  list_->SetItemIndex(index);
  mouse_.ListOpens();
  StackWindow(Handle(), HWND_TOPMOST, SWP_SHOWWINDOW);
  mouseHook_ = SetWindowsHookEx(WH_MOUSE, HookRank::OpenList,
                                HookProcedure::Of<&TDropDownList::SeeMouse>(this));
  moveHook_ = SetWindowsHookEx(WH_CALLWNDPROC, HookRank::OpenList,
                               HookProcedure::Of<&TDropDownList::SeeMove>(this));
}

void TDropDownList::KeyDown(std::uint16_t key) {
  const ScopedValue moving(moving_, true);
  TMessage message{WM_KEYDOWN, key, 0, 0};
  list_->DefaultHandler(message);
}

void TDropDownList::ItemsChanged(int index) {
  list_->SetCount(items_->Count());
  list_->SetItemIndex(index);
}

int TDropDownList::ItemIndex() {
  return list_->ItemIndex();
}
void TDropDownList::SetItemIndex(int value) {
  list_->SetItemIndex(value);
}

// A press outside closes the list; one on the owner does nothing more.
void TDropDownList::SeeMouse(HookCall& call) {
  if (!IsMousePress(call.Message) || GetTopLevelWindow(call.Window) == WindowHandle()) return;
  if (call.Window == opener_->WindowHandle()) call.Result = 1;
  OnCancel(this);
}

// The owner moves away from the list, with its window or with the page that it stands on.
void TDropDownList::SeeMove(HookCall& call) {
  const HWND owner = opener_->WindowHandle();
  if (call.Message == WM_MOVE && (call.Window == owner || IsChild(call.Window, owner)))
    OnCancel(this);
}

void TDropDownList::FollowMouse(TObject*, TShiftState, int x, int y) {
  if (!mouse_.HasMoved()) return;
  const int index = list_->ItemAtPos({x, y}, true);
  if (index >= 0) list_->SetItemIndex(index);
}

// A press on the owner that has gone on to an item.
void TDropDownList::ButtonUp(TObject*, TMouseButton button, TShiftState, int x, int y) {
  if (button != mbLeft || mouse_.IsSlip(list_->ClientToScreen({x, y}))) return;
  if (list_->ItemAtPos({x, y}, true) >= 0) Choose(this);
}

void TDropDownList::DrawRow(TWinControl*, int index, TRect rect, TOwnerDrawState state) {
  TCanvas* canvas = list_->Canvas();
  const HTHEME theme = OpenThemeData("Menu");
  canvas->Brush()->SetColor(clWindow);
  canvas->FillRect(rect);
  if (index >= items_->Count()) return;
  canvas->Font()->SetColor(clWindowText);
  const HDC dc = canvas->Handle();
  if (state.Has(odSelected)) DrawThemeBackground(theme, dc, MP_POPUPITEM, 2, rect);
  SetBkMode(dc, TRANSPARENT);
  rect.Left += kItemIndent;
  DrawText(dc, items_->Get(index), rect,
           DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_END_ELLIPSIS);
}

void TDropDownList::Paint() {
  DrawThemeBackground(OpenThemeData("Menu"), Canvas()->Handle(), MP_POPUP, 1, ClientRect());
}

void TDropDownList::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_MOUSEACTIVATE:
      message.Result = MA_NOACTIVATE;
      return;
    case WM_ERASEBKGND:
      message.Result = 1;
      return;
    default:
      Inherited::Dispatch(message);
  }
}
