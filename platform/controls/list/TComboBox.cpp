#include "TComboBox.h"

#include <algorithm>

#include "ControlItems.h"
#include "DrawText.h"
#include "DropDownList.h"
#include "FindAgain.h"
#include "Guards.h"
#include "InOneUpdate.h"
#include "Input.h"
#include "LineHeight.h"
#include "LooksEnabled.h"
#include "MessageLoop.h"
#include "MousePress.h"
#include "ObjectLink.h"
#include "ParentGround.h"
#include "Published.h"
#include "Store.h"
#include "TCanvas.h"
#include "TFollowedStrings.h"
#include "TFont.h"
#include "TPopupMenu.h"
#include "Theme.h"
#include "ThemeMeasures.h"

namespace {
constexpr int kArrowWidth = 19;
}  // namespace

// What is chosen, and what is lit in the open list, stay so where other items come, go and move.
class TComboBox::Strings : public TFollowedStrings {
  CLASS(Strings, TFollowedStrings)
 public:
  TComboBox* combo = nullptr;

  void Assign(TPersistent* source) override {
    FillAnew([&] { Inherited::Assign(source); });
  }
  void SetText(const std::string& value) override {
    FillAnew([&] { Inherited::SetText(value); });
  }

 private:
  struct Entry {
    int index = -1;
    std::string text;
    const TObject* object = nullptr;
  };
  Entry EntryAt(int index) const {
    return index < 0 ? Entry() : Entry{index, Get(index), GetObject(index)};
  }
  int Find(const Entry& entry) const {
    return entry.index < 0 ? -1 : FindAgain(*this, entry.text, entry.object, entry.index);
  }

  void FillAnew(const std::function<void()>& fill) {
    const Entry chosen = EntryAt(combo->itemIndex_);
    const Entry lit = EntryAt(combo->list_ ? combo->list_->ItemIndex() : -1);
    const bool isTyped = lit.index >= 0 && lit.index == combo->typedIndex_;
    InOneUpdate(this, [&] {
      fill();
      combo->Show(Find(chosen));
      const int place = Find(lit);
      combo->typedIndex_ = isTyped ? place : -1;
      if (place >= 0) combo->list_->ItemsChanged(place);
    });
  }
  // Who hears of the change finds all of it done.
  void Change(const std::function<void()>& run, const NewPlace& follow) override {
    InOneUpdate(this, [&] {
      const std::pair<int&, int> places[] = {{combo->itemIndex_, combo->itemIndex_},
                                             {combo->typedIndex_, combo->typedIndex_}};
      const int lit = combo->list_ ? combo->list_->ItemIndex() : -1;
      run();
      for (auto [place, before] : places) place = before < 0 ? before : follow(before);
      if (combo->list_) combo->list_->ItemsChanged(lit < 0 ? lit : follow(lit));
    });
  }
};

void TComboBox::Create(TComponent* owner) {
  auto* items = New<Strings>();
  items->combo = this;
  items_ = items;
  items_->OnChange = TNotifyEvent::Of<&TComboBox::ItemsChanged>(this);
  Inherited::Create(owner);
  SetControlStyle({csCaptureMouse, csOpaque, csFixedHeight});
  SetBounds(0, 0, 145, 23);
  SetTabStop(true);
  SetAutoSize(true);
}

bool TComboBox::CanAutoSize(int&, int& height) {
  height = LineHeight(Font()->Handle()) + ThemeMeasures::kFieldAir;
  return true;
}

void TComboBox::Destroy() {
  Free(list_);
}

void TComboBox::FreeParts() {
  Free(items_);
}

void TComboBox::Loaded() {
  Inherited::Loaded();
  HasStoredHeight() ? SetHeight(Height()) : AdjustSize();
}

// A larger font than the usual one makes it higher.
bool TComboBox::CanResize(int& width, int& height) {
  height = std::max(height, LineHeight(Font()->Handle()) + ThemeMeasures::kLeastFieldAir);
  return Inherited::CanResize(width, height);
}

TStrings* TComboBox::Items() const {
  return items_;
}
void TComboBox::SetItems(TStrings* value) {
  items_->Assign(value);
}

void TComboBox::ItemsChanged(TObject*) {
  Invalidate();
}

// Its text is that of the chosen item.
bool TComboBox::TextMessage(TMessage& message) {
  switch (message.Msg) {
    case WM_GETTEXTLENGTH:
    case WM_GETTEXT:
      AnswerText(message, itemIndex_ < 0 ? std::string() : items_->Get(itemIndex_));
      return true;
    case WM_SETTEXT: {
      const auto* wanted = reinterpret_cast<const char*>(message.LParam);
      SetItemIndex(wanted ? items_->IndexOf(wanted) : -1);
      message.Result = 1;
      return true;
    }
    default:
      return false;
  }
}

void TComboBox::SetItemIndex(int value) {
  if (value < 0 || value >= items_->Count()) value = -1;
  typed_.Chosen(value);
  if (value == itemIndex_) return;
  Show(value);
  // The list belongs to what stood there. Filled anew, it is the same one.
  if (DroppedDown() && Text() != openedFor_) SetDroppedDown(false);
}

void TComboBox::Show(int index) {
  itemIndex_ = index;
  if (list_) list_->SetItemIndex(index);
  Invalidate();
}

void TComboBox::Choose(int index) {
  if (index == itemIndex_) return;
  Show(index);
  const Alive alive(this);
  Click();
  if (alive) OnChange(this);
}

void TComboBox::ChooseNear(int index) {
  if (items_->Count() > 0) Choose(std::clamp(index, 0, items_->Count() - 1));
}

// --- The list ---

void TComboBox::SetDroppedDown(bool value) {
  if (value == DroppedDown()) return;
  if (!value) return CloseWith(-1);
  const Alive alive(this);
  const int chosen = itemIndex_;
  const std::string text = Text();
  const TObject* const object = chosen < 0 ? nullptr : items_->GetObject(chosen);
  OnDropDown(this);
  if (!alive || list_) return;  // it has handled messages, and opened it
  // Who only looks into a list that is filled anew for him has chosen nothing else.
  if (chosen >= 0 && itemIndex_ < 0) Show(FindAgain(*items_, text, object, chosen));
  typedIndex_ = -1;
  openedFor_ = Text();
  list_ = New<TDropDownList>(nullptr);
  list_->OnChoose = TNotifyEvent::Of<&TComboBox::ListChosen>(this);
  list_->OnCancel = TNotifyEvent::Of<&TComboBox::ListCancelled>(this);
  list_->Open(this, items_, itemIndex_, dropDownCount_);
  Invalidate();
}

// Who hears of its end finds the new choice.
void TComboBox::CloseWith(int index) {
  const Alive alive(this);
  Free(list_);
  Invalidate();
  Finally(
      [&] {
        if (index >= 0) Choose(index);
      },
      [&] {
        if (alive) OnCloseUp(this);
      });
}

void TComboBox::ListChosen(TObject*) {
  CloseWith(list_->ItemIndex());
}

void TComboBox::TakeLit() {
  if (DroppedDown()) ListChosen(this);
}

// What was typed is taken along, as by Tab; what was only looked at is not.
void TComboBox::ListCancelled(TObject*) {
  CloseWith(typedIndex_);
}

void TComboBox::FinishTyping() {
  if (DroppedDown()) ListCancelled(this);
  if (!IsDying()) Inherited::FinishTyping();
}

// --- Input ---

void TComboBox::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  typed_.End();
  if (button == mbLeft) {
    SetMouseCapture(false);
    if (FocusByPress()) SetDroppedDown(!DroppedDown());
  }
  if (!IsDying()) Inherited::MouseDown(button, shift, x, y);
}

bool TComboBox::DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) {
  if (Inherited::DoMouseWheel(shift, wheelDelta, mousePos)) return true;
  // The wheel turns what is under the mouse: one that is not in use stays as it is.
  if (!Focused() || HasTurnBegunElsewhere()) return false;
  if (DroppedDown())
    list_->KeyDown(wheelDelta > 0 ? VK_UP : VK_DOWN);
  else
    ChooseNear(itemIndex_ + (wheelDelta > 0 ? -1 : 1));
  return true;
}

void TComboBox::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  if (key == 0) return;
  typed_.KeyDown(key);
  const bool arrow = key == VK_DOWN || key == VK_UP;
  if (key == VK_F4 || (arrow && shift.Has(ssAlt))) {
    if (!DroppedDown()) return SetDroppedDown(true);
    return arrow ? ListChosen(this) : ListCancelled(this);
  }
  if (DroppedDown()) {
    if (key == VK_RETURN) return ListChosen(this);
    if (key == VK_ESCAPE) {
      key = 0;
      return SetDroppedDown(false);
    }
    const int index = list_->ItemIndex();
    list_->KeyDown(key);
    if (DroppedDown() && list_->ItemIndex() != index) typedIndex_ = -1;
    return;
  }
  switch (key) {
    case VK_UP:
    case VK_LEFT:
      return ChooseNear(itemIndex_ - 1);
    case VK_DOWN:
    case VK_RIGHT:
      return ChooseNear(itemIndex_ + 1);
    case VK_HOME:
      return ChooseNear(0);
    case VK_END:
      return ChooseNear(items_->Count() - 1);
    case VK_PRIOR:
      return ChooseNear(itemIndex_ - dropDownCount_);
    case VK_NEXT:
      return ChooseNear(itemIndex_ + dropDownCount_);
    default:
      return;
  }
}

void TComboBox::KeyPress(char& key) {
  Inherited::KeyPress(key);
  if (key == ' ' && typed_.IsOver()) return DroppedDown() ? ListChosen(this) : SetDroppedDown(true);
  if (!typed_.Takes(key)) return;
  const int index = typed_.Take(key, DroppedDown() ? list_->ItemIndex() : itemIndex_,
                                items_->Count(), [this](int i) { return items_->Get(i); });
  if (!typed_.HasFound() && key != '\b') Beep();
  if (DroppedDown()) {
    typedIndex_ = typed_.HasFound() ? index : -1;
    return list_->SetItemIndex(index);
  }
  const auto leading = typed_.Leading();
  Choose(index);
}

void TComboBox::Dispatch(TMessage& message) {
  if (TextMessage(message)) return;
  switch (message.Msg) {
    case CN_KEYDOWN:
      // Tab takes what is highlighted along.
      if (message.WParam == VK_TAB) TakeLit();
      return Inherited::Dispatch(message);
    case WM_GETDLGCODE:
      message.Result = DLGC_WANTARROWS | DLGC_WANTCHARS;
      // While it is open, no command takes its keys, as in a text.
      if (DroppedDown()) message.Result |= DLGC_WANTALLKEYS | DLGC_HASSETSEL;
      return;
    case CM_CHILDKEY:
      // A form that scrolls to where somebody types would close the list.
      return DroppedDown() ? void() : Inherited::Dispatch(message);
    case CM_EXIT:
      typed_.End();
      return Inherited::Dispatch(message);
    case WM_KILLFOCUS:
      if (DroppedDown()) ListCancelled(this);
      [[fallthrough]];
    case WM_SETFOCUS:
      Invalidate();
      return Inherited::Dispatch(message);
    case CM_FONTCHANGED:
      Inherited::Dispatch(message);
      return IsDying() ? void() : AdjustSize();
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
  const bool enabled = LooksEnabled(this);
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
  TRect text{rect.Left + ThemeMeasures::kFieldText, rect.Top, arrow.Left, rect.Bottom};
  DrawText(dc, items_->Get(itemIndex_), text,
           DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_END_ELLIPSIS);
}

std::span<const Published> TComboBox::PublishedItems() {
  static constexpr auto items = WithWindowItems<TComboBox>({
      PROPERTY(DropDownCount).Default(8),
      MEMBER(Font).Stored<&TComboBox::IsFontStored>(),
      MEMBER(Items),
      PROPERTY(ItemIndex).Default(-1).Last(),
      PROPERTY(TabStop).Default(true),
      MEMBER(OnChange),
      MEMBER(OnCloseUp),
      MEMBER(OnDropDown),
  });
  return items;
}
