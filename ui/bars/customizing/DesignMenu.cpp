#include "DesignMenu.h"

namespace {

class DesignMenuItem : public TMenuItem {
  CLASS(DesignMenuItem, TMenuItem)
 public:
  DesignMenu::Entry entry;

  bool CanRun() const { return !entry.canRun || entry.canRun(); }
  void Update() {
    SetEnabled(CanRun());
    if (entry.isChecked) SetChecked(entry.isChecked());
  }
  // A shortcut comes while the menu is closed.
  void Click() override {
    if (!entry.action || !CanRun()) return;
    const auto action = entry.action;
    action();
  }
};

void UpdateItems(TMenuItem* parent) {
  for (int i = 0; i < parent->Count(); ++i) {
    if (auto* item = Cast<DesignMenuItem>(parent->Items(i))) item->Update();
    UpdateItems(parent->Items(i));
  }
}

}  // namespace

TMenuItem* DesignMenu::AddEntry(const Entry& entry, TMenuItem* parent) {
  auto* item = New<DesignMenuItem>(this);
  item->entry = entry;
  item->SetCaption(entry.caption);
  item->SetShortCut(entry.shortCut);
  (parent ? parent : Items())->Add(item);
  return item;
}

void DesignMenu::AddLine() {
  auto* line = New<TMenuItem>(this);
  line->SetCaption("-");
  Items()->Add(line);
}

void DesignMenu::Popup(int x, int y) {
  UpdateItems(Items());
  Inherited::Popup(x, y);
}
