#pragma once

#include <vector>

#include "ControlTypes.h"
#include "TComponent.h"
#include "WindowTypes.h"

class TActionLink;
class TBasicAction;
class TBitmap;
class TCustomImageList;
class TMenu;

NAMED_ENUM(TMenuBreak, mbNone, mbBreak, mbBarBreak)

// One entry of a menu, or a sub-menu with its entries. A caption of "-" is a separator.
class TMenuItem : public TComponent {
  PUBLISHED_CLASS(TMenuItem, TComponent)
 public:
  const std::string& Caption() const { return caption_; }
  void SetCaption(const std::string& value);
  bool IsLine() const { return caption_ == "-"; }
  bool Visible() const { return visible_; }
  void SetVisible(bool value);
  bool Enabled() const { return enabled_; }
  void SetEnabled(bool value);
  bool Checked() const { return checked_; }
  void SetChecked(bool value);
  bool RadioItem() const { return radioItem_; }
  void SetRadioItem(bool value);
  int GroupIndex() const { return groupIndex_; }
  void SetGroupIndex(int value) { groupIndex_ = value; }
  bool Default() const { return default_; }  // bold
  void SetDefault(bool value);
  TMenuBreak Break() const { return break_; }
  void SetBreak(TMenuBreak value);
  int ImageIndex() const { return imageIndex_; }
  void SetImageIndex(int value);
  TBitmap* Bitmap();
  void SetBitmap(TBitmap* value);
  bool HasBitmap() const;
  TShortCut ShortCut() const { return shortCut_; }
  void SetShortCut(TShortCut value);
  const std::string& Hint() const { return hint_; }
  void SetHint(const std::string& value) { hint_ = value; }
  TBasicAction* Action() const;
  void SetAction(TBasicAction* value);

  int Count() const { return static_cast<int>(items_.size()); }
  TMenuItem* Items(int index) const;
  void Add(TMenuItem* item) { Insert(Count(), item); }
  void Insert(int index, TMenuItem* item);
  // Takes an item out without freeing it.
  void Delete(int index);
  void Remove(TMenuItem* item);
  void Clear();  // frees them
  int IndexOf(const TMenuItem* item) const;
  TMenuItem* Parent() const { return parent_; }
  TMenu* GetParentMenu() const;

  // Before its entries are shown or one runs by its key: the program says what can be done now.
  void Prepare();
  // The entries follow their actions' OnUpdate.
  void UpdateEntries();
  virtual void Click();
  // What is being typed counts first, and a refused entry raises.
  void ClickByUser();
  void Choose();  // by the user: clicked once the menu has closed
  TNotifyEvent OnClick;

  TComponent* GetParentComponent() override;
  void SetParentComponent(TComponent* value) override;
  void GetChildren(ChildWriter& write, TComponent* root) override;
  void Notification(TComponent* component, TOperation operation) override;

 protected:
  void Destroy() override;

 private:
  friend class TMenu;
  void Changed();
  void TakeFrom(TBasicAction* source);

  std::vector<TMenuItem*> items_;
  TMenuItem* parent_ = nullptr;
  TMenu* menu_ = nullptr;  // of the root
  TBitmap* bitmap_ = nullptr;
  TActionLink* actionLink_ = nullptr;
  std::string caption_;
  std::string hint_;
  int imageIndex_ = -1;
  int groupIndex_ = 0;
  TShortCut shortCut_ = 0;
  TMenuBreak break_ = mbNone;
  bool visible_ = true;
  bool enabled_ = true;
  bool checked_ = false;
  bool radioItem_ = false;
  bool default_ = false;
};

// What a main menu and a popup menu have in common: a root item and the shortcuts below it.
class TMenu : public TComponent {
  PUBLISHED_CLASS(TMenu, TComponent)
 public:
  void Create(TComponent* owner) override;
  TMenuItem* Items() const { return items_; }
  TCustomImageList* Images() const;
  void SetImages(TCustomImageList* value);
  bool OwnerDraw() const { return ownerDraw_; }
  void SetOwnerDraw(bool value) { ownerDraw_ = value; }
  // Runs the item that has the key message's shortcut, if there is one.
  bool IsShortCut(TMessage& message);
  std::vector<TMenuItem*> FindShortCut(TShortCut shortCut) const;
  // Not 0 once the menu exists.
  virtual std::uintptr_t Handle() { return reinterpret_cast<std::uintptr_t>(this); }
  void GetChildren(ChildWriter& write, TComponent* root) override;
  TNotifyEvent OnChange;

 protected:
  void Destroy() override;
  virtual void MenuChanged() { OnChange(this); }
  // Before it opens, or one of its entries runs by its key.
  virtual void Prepare() {}

 private:
  friend class TMenuItem;
  TMenuItem* items_ = nullptr;
  ObjectLink<TCustomImageList> images_;
  bool ownerDraw_ = false;
};

// "Ctrl+S", and back; 0 and the empty text for none.
std::string ShortCutToText(TShortCut shortCut);
TShortCut TextToShortCut(const std::string& text);
// 0 for keys that can be no shortcut.
TShortCut ShortCut(std::uint16_t key, TShiftState shift);
// Called before a command acts: what is being typed counts, and a refused entry raises. Those with
// the shortcuts of "Cut", "Copy", "Paste" and "Select all" find the text as it is.
void FinishTypingFor(TShortCut command);
// Around who has the keyboard; for a command, by its key.
void CloseDropDowns(int key = 0);
