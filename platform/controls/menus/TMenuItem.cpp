#include "TMenuItem.h"

#include <algorithm>

#include "At.h"
#include "ControlMessages.h"
#include "EventLoop.h"
#include "FinishTyping.h"
#include "Identifier.h"
#include "IndexIn.h"
#include "Input.h"
#include "Living.h"
#include "MessageLoop.h"
#include "ObjectLink.h"
#include "Published.h"
#include "Store.h"
#include "TAction.h"
#include "TBitmap.h"
#include "TCustomForm.h"
#include "TImageList.h"
#include "TScreen.h"
#include "Text.h"
#include "WindowApi.h"

namespace {

// Lets an entry follow its action. What the entry has changed for itself no longer follows.
class TMenuActionLink : public TActionLink {
  CLASS(TMenuActionLink, TActionLink)
 public:
  bool IsCaptionLinked() override { return Has(&TMenuItem::Caption, &TCustomAction::Caption); }
  bool IsCheckedLinked() override { return Has(&TMenuItem::Checked, &TCustomAction::Checked); }
  bool IsEnabledLinked() override { return Has(&TMenuItem::Enabled, &TCustomAction::Enabled); }
  bool IsHintLinked() override { return Has(&TMenuItem::Hint, &TCustomAction::Hint); }
  bool IsImageIndexLinked() override {
    return Has(&TMenuItem::ImageIndex, &TCustomAction::ImageIndex);
  }
  bool IsShortCutLinked() override { return Has(&TMenuItem::ShortCut, &TCustomAction::ShortCut); }
  bool IsVisibleLinked() override { return Has(&TMenuItem::Visible, &TCustomAction::Visible); }
  bool IsOnExecuteLinked() override {
    return Inherited::IsOnExecuteLinked() && RunsAction(item_->OnClick);
  }
  void SetCaption(const std::string& value) override { item_->SetCaption(value); }
  void SetChecked(bool value) override { item_->SetChecked(value); }
  void SetEnabled(bool value) override { item_->SetEnabled(value); }
  void SetHint(const std::string& value) override { item_->SetHint(value); }
  void SetImageIndex(int value) override { item_->SetImageIndex(value); }
  void SetShortCut(TShortCut value) override { item_->SetShortCut(value); }
  void SetVisible(bool value) override { item_->SetVisible(value); }
  void SetOnExecute(TNotifyEvent value) override {
    if (IsOnExecuteLinked()) item_->OnClick = value;
  }

 protected:
  void AssignClient(TObject* client) override { item_ = As<TMenuItem>(client); }

 private:
  bool Has(auto own, auto its) const {
    const auto* action = Cast<TCustomAction>(Action());
    return action && (item_->*own)() == (action->*its)();
  }

  TMenuItem* item_ = nullptr;
};

}  // namespace

std::span<const Published> TMenuItem::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Action),
      MEMBER(Bitmap).Stored<&TMenuItem::HasBitmap>(),
      PROPERTY(Break).Default(mbNone),
      PROPERTY(Caption),
      PROPERTY(Checked).Default(false),
      PROPERTY(Default).Default(false),
      PROPERTY(Enabled).Default(true),
      PROPERTY(GroupIndex).Default(0),
      PROPERTY(Hint),
      PROPERTY(ImageIndex).Default(-1),
      PROPERTY(RadioItem).Default(false),
      PROPERTY(ShortCut).Default(0),
      PROPERTY(Visible).Default(true),
      MEMBER(OnClick),
  };
  return items;
}

void TMenuItem::Destroy() {
  if (parent_) parent_->Remove(this);
  Clear();
  Free(actionLink_);
  Free(bitmap_);
}

void TMenuItem::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation == opRemove && actionLink_ && component == actionLink_->Action())
    SetAction(nullptr);
}

void TMenuItem::SetCaption(const std::string& value) {
  if (Store(caption_, value)) Changed();
}
void TMenuItem::SetVisible(bool value) {
  if (Store(visible_, value)) Changed();
}
void TMenuItem::SetEnabled(bool value) {
  if (Store(enabled_, value)) Changed();
}
void TMenuItem::SetRadioItem(bool value) {
  if (Store(radioItem_, value)) Changed();
}
void TMenuItem::SetDefault(bool value) {
  if (Store(default_, value)) Changed();
}
void TMenuItem::SetBreak(TMenuBreak value) {
  if (Store(break_, value)) Changed();
}
void TMenuItem::SetImageIndex(int value) {
  if (Store(imageIndex_, value)) Changed();
}
void TMenuItem::SetShortCut(TShortCut value) {
  if (Store(shortCut_, value)) Changed();
}

void TMenuItem::SetChecked(bool value) {
  if (!Store(checked_, value)) return;
  // Of the radio entries of one group, one is checked.
  if (value && radioItem_ && parent_)
    for (TMenuItem* item : Living(parent_->items_)) {
      if (item == this || !item->checked_ || !item->radioItem_ || item->groupIndex_ != groupIndex_)
        continue;
      const ObjectLink other(item);
      if (auto* action = Cast<TCustomAction>(item->Action())) action->SetChecked(false);
      if (other) other->SetChecked(false);
    }
  Changed();
}

TBitmap* TMenuItem::Bitmap() {
  if (!bitmap_) bitmap_ = New<TBitmap>();
  return bitmap_;
}
void TMenuItem::SetBitmap(TBitmap* value) {
  if (value || bitmap_) Bitmap()->Assign(value);
  Changed();
}
bool TMenuItem::HasBitmap() const {
  return bitmap_ && !bitmap_->IsEmpty();
}

TBasicAction* TMenuItem::Action() const {
  return actionLink_ ? actionLink_->Action() : nullptr;
}

void TMenuItem::SetAction(TBasicAction* value) {
  if (value == Action()) return;
  Free(actionLink_);
  if (!value) return;
  actionLink_ = New<TMenuActionLink>(this);
  actionLink_->SetAction(value);
  value->FreeNotification(this);
  TakeFrom(value);
}

void TMenuItem::TakeFrom(TBasicAction* source) {
  auto* action = Cast<TCustomAction>(source);
  if (!action) return;
  // What a form's text gives the entry stays its own.
  const auto takes = [isRead = action->IsIn(csLoading)](bool isFree) { return !isRead || isFree; };
  if (takes(!OnClick)) OnClick = actionLink_->TakeOnExecute();
  if (takes(caption_.empty() || caption_ == Name())) SetCaption(action->Caption());
  if (takes(!checked_)) SetChecked(action->Checked());
  if (takes(enabled_)) SetEnabled(action->Enabled());
  if (takes(hint_.empty())) SetHint(action->Hint());
  if (takes(imageIndex_ < 0)) SetImageIndex(action->ImageIndex());
  if (takes(!shortCut_)) SetShortCut(action->ShortCut());
  if (takes(visible_)) SetVisible(action->Visible());
}

TMenuItem* TMenuItem::Items(int index) const {
  return At(items_, index);
}

void TMenuItem::Insert(int index, TMenuItem* item) {
  if (item->parent_) throw EInvalidOperation("Menu inserted twice");
  if (index != Count()) Items(index);
  items_.insert(items_.begin() + index, item);
  item->parent_ = this;
  Changed();
}

void TMenuItem::Delete(int index) {
  Items(index)->parent_ = nullptr;
  items_.erase(items_.begin() + index);
  Changed();
}

void TMenuItem::Remove(TMenuItem* item) {
  const int index = IndexOf(item);
  if (index >= 0) Delete(index);
}

void TMenuItem::Clear() {
  while (Count() > 0) {
    TMenuItem* last = Items(Count() - 1);
    Delete(Count() - 1);
    ObjectLife::End(last);
  }
}

int TMenuItem::IndexOf(const TMenuItem* item) const {
  return IndexIn(items_, item);
}

TMenu* TMenuItem::GetParentMenu() const {
  const TMenuItem* item = this;
  while (item->parent_) item = item->parent_;
  return item->menu_;
}

void TMenuItem::UpdateEntries() {
  for (TMenuItem* item : Living(items_))
    if (item->actionLink_) item->actionLink_->Update();
}

void TMenuItem::Prepare() {
  const Alive alive(this);
  // An action is for choosing it; a handler of its own may fill it.
  if (!actionLink_ || !actionLink_->RunsAction(OnClick)) Click();
  if (alive) UpdateEntries();
}

void TMenuItem::Click() {
  if (!enabled_) return;
  if (actionLink_ && actionLink_->RunsAction(OnClick))
    actionLink_->Execute(this);
  else
    OnClick(this);
}

void TMenuItem::Choose() {
  const auto choosing = CausedBy(Cause::Press);
  EventLoop::Instance().Post(EventLoop::Callback::Of<&TMenuItem::ClickByUser>(this));
}

void TMenuItem::ClickByUser() {
  if (!enabled_) return;
  const Alive alive(this);
  FinishTypingFor(shortCut_);
  if (alive) Click();
}

void TMenuItem::Changed() {
  TMenu* menu = GetParentMenu();
  if (menu && !menu->IsIn(csDestroying)) menu->MenuChanged();
}

TComponent* TMenuItem::GetParentComponent() {
  if (parent_ && parent_->menu_) return parent_->menu_;
  return parent_;
}

void TMenuItem::SetParentComponent(TComponent* value) {
  if (parent_) parent_->Remove(this);
  if (auto* menu = Cast<TMenu>(value))
    menu->Items()->Add(this);
  else if (auto* item = Cast<TMenuItem>(value))
    item->Add(this);
}

void TMenuItem::GetChildren(ChildWriter& write, TComponent*) {
  for (TMenuItem* item : items_) write.Child(item);
}

// --- Menus ---

std::span<const Published> TMenu::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Images),
      PROPERTY(OwnerDraw).Default(false),
  };
  return items;
}

void TMenu::Create(TComponent* owner) {
  items_ = New<TMenuItem>(nullptr);
  items_->menu_ = this;
  Inherited::Create(owner);
}

void TMenu::Destroy() {
  Free(items_);
}

TCustomImageList* TMenu::Images() const {
  return images_.Get();
}
void TMenu::SetImages(TCustomImageList* value) {
  if (images_ == value) return;
  images_ = value;
  MenuChanged();
}

void TMenu::GetChildren(ChildWriter& write, TComponent* root) {
  items_->GetChildren(write, root);
}

std::vector<TMenuItem*> TMenu::FindShortCut(TShortCut shortCut) const {
  if (shortCut == 0) return {};
  std::vector<TMenuItem*> items{items_};
  for (std::size_t i = 0; i < items.size(); ++i) {
    const TMenuItem* const parent = items[i];
    for (int child = 0; child < parent->Count(); ++child) items.push_back(parent->Items(child));
  }
  std::erase_if(items, [=](const TMenuItem* item) { return item->ShortCut() != shortCut; });
  return items;
}

static bool CanBeChosen(const TMenuItem* item) {
  for (; item; item = item->Parent())
    if (!item->Enabled() || !item->Visible()) return false;
  return true;
}

bool TMenu::IsShortCut(TMessage& message) {
  const TShortCut shortCut =
      ::ShortCut(static_cast<std::uint16_t>(message.WParam), KeyboardShiftState());
  if (FindShortCut(shortCut).empty()) return false;
  const Alive alive(this);
  // Which may enable it. Where it is grey, Esc takes that back instead.
  if (shortCut != VK_ESCAPE) FinishTypingFor(shortCut);
  if (alive) Prepare();
  if (!alive) return true;
  std::vector<TMenuItem*> menus;
  for (const TMenuItem* item : FindShortCut(shortCut))
    if (!Contains(menus, item->Parent())) menus.push_back(item->Parent());
  for (TMenuItem* menu : Living(menus)) menu->Prepare();
  if (!alive) return true;
  const auto found = FindShortCut(shortCut);  // the menu may have been filled anew
  const auto item = std::ranges::find_if(found, CanBeChosen);
  if (item == found.end()) return false;
  (*item)->ClickByUser();
  return true;
}

// --- Shortcuts ---

namespace {

constexpr TShortCut kShift = 0x2000;
constexpr TShortCut kCtrl = 0x4000;
constexpr TShortCut kAlt = 0x8000;

struct ModifierName {
  TShortCut modifier;
  std::string_view name;
};
constexpr ModifierName kModifierNames[] = {{kShift, "Shift"}, {kCtrl, "Ctrl"}, {kAlt, "Alt"}};

struct KeyName {
  int key;
  const char* name;
};
// Those of "+" and its like are the same in all layouts.
constexpr KeyName kKeyNames[] = {
    {VK_BACK, "BkSp"},   {VK_TAB, "Tab"},     {VK_ESCAPE, "Esc"},   {VK_RETURN, "Enter"},
    {VK_SPACE, "Space"}, {VK_PRIOR, "PgUp"},  {VK_NEXT, "PgDn"},    {VK_END, "End"},
    {VK_HOME, "Home"},   {VK_LEFT, "Left"},   {VK_UP, "Up"},        {VK_RIGHT, "Right"},
    {VK_DOWN, "Down"},   {VK_INSERT, "Ins"},  {VK_DELETE, "Del"},   {VK_OEM_PLUS, "+"},
    {VK_OEM_COMMA, ","}, {VK_OEM_MINUS, "-"}, {VK_OEM_PERIOD, "."},
};

std::string KeyToText(int key) {
  for (const KeyName& known : kKeyNames)
    if (known.key == key) return known.name;
  if ((key >= 'A' && key <= 'Z') || (key >= '0' && key <= '9'))
    return std::string(1, static_cast<char>(key));
  if (key >= VK_F1 && key <= VK_F24) return "F" + std::to_string(key - VK_F1 + 1);
  if (key >= VK_NUMPAD0 && key <= VK_NUMPAD9) return "Num " + std::to_string(key - VK_NUMPAD0);
  if (key >= VK_MULTIPLY && key <= VK_DIVIDE)
    return std::string("Num ") + "*+,-./"[key - VK_MULTIPLY];
  if (key < VK_OEM_1 || !IsCharacterKey(key)) return {};
  return std::string(1, static_cast<char>(MapVirtualKey(key, MAPVK_VK_TO_CHAR)));
}

}  // namespace

TShortCut ShortCut(std::uint16_t key, TShiftState shift) {
  if (key > 255 || KeyToText(key).empty()) return 0;
  return static_cast<TShortCut>(key | (shift.Has(ssShift) ? kShift : 0) |
                                (shift.Has(ssCtrl) ? kCtrl : 0) | (shift.Has(ssAlt) ? kAlt : 0));
}

void CloseDropDowns(int key) {
  // One may have been opened from another.
  for (HWND at = GetFocus(); at;)
    at = SendMessage(at, CM_CLOSEDROPDOWN, static_cast<WPARAM>(key)) != 0 ? GetFocus()
                                                                          : GetParent(at);
}

void FinishTypingFor(TShortCut command) {
  constexpr TShortCut kOfTexts[] = {kCtrl | 'A',       kCtrl | 'C',       kCtrl | 'V',
                                    kCtrl | 'X',       kCtrl | VK_INSERT, kShift | VK_INSERT,
                                    kShift | VK_DELETE};
  if (Contains(kOfTexts, command)) return;
  const int key = command & 0xFF;
  if (key && GetKeyState(key) < 0) CloseDropDowns(key);
  if (TCustomForm* form = Screen()->ActiveForm()) FinishTypingIn(form);
}

std::string ShortCutToText(TShortCut shortCut) {
  const std::string key = KeyToText(shortCut & 0xFF);
  if (key.empty()) return {};
  std::string text;
  for (const auto& [modifier, name] : kModifierNames)
    if (shortCut & modifier) (text += name) += '+';
  return text + key;
}

// People write the modifiers in any order.
TShortCut TextToShortCut(const std::string& text) {
  std::string_view rest = Trim(text);
  int modifiers = 0;
  for (std::size_t plus; (plus = rest.find('+')) != rest.npos;) {
    const auto* known = std::ranges::find_if(kModifierNames, [&](const ModifierName& each) {
      return SameIdentifier(each.name, Trim(rest.substr(0, plus)));
    });
    if (known == std::end(kModifierNames)) break;  // the plus is a key's
    modifiers |= known->modifier;
    rest = Trim(rest.substr(plus + 1));
  }
  if (rest.empty()) return 0;
  if (rest == "=") rest = "+";  // one key
  for (int key = 1; key < 256; ++key)
    if (SameIdentifier(KeyToText(key), rest)) return static_cast<TShortCut>(key | modifiers);
  return 0;
}
