#include "ToolbarEntries.h"

#include "BarItemRegistry.h"
#include "BarStrings.h"
#include "TdxBar.h"
#include "TdxBarButton.h"
#include "TdxBarDesignController.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarMergeData.h"

namespace {

class TdxBarInternalButton : public TdxBarButton {
  CLASS(TdxBarInternalButton, TdxBarButton)
 public:
  TdxBarItemControlClass GetItemControlClass(bool) override {
    return BarItemControlClassOf(TdxBarButton::Class());
  }
};

class TdxBarToolbarEntry : public TdxBarInternalButton {
  CLASS(TdxBarToolbarEntry, TdxBarInternalButton)
 public:
  void ExecuteClick() override {
    if (bar_) bar_->SetVisible(!bar_->Visible());
  }
  void SetBar(TdxBar* bar) {
    bar_ = bar;
    SetCaption(bar->Caption());
    SetButtonStyle(bsChecked);
    SetDown(bar->Visible());
  }

 private:
  ObjectLink<TdxBar> bar_;
};

class TdxBarCustomizeEntry : public TdxBarInternalButton {
  CLASS(TdxBarCustomizeEntry, TdxBarInternalButton)
 public:
  void ExecuteClick() override { BarManager()->Customizing(true); }
};

template <class Entry>
Entry* AddEntry(TdxBarItemLinks* links, bool beginsGroup = false) {
  auto* entry = New<Entry>(static_cast<TComponent*>(links->BarManager()));
  GetBarDesignController()->AddInternalItem(entry);
  links->AddItem(entry)->SetBeginGroup(beginsGroup);
  return entry;
}

}  // namespace

void FillWithToolbars(TdxBarItemLinks* links) {
  links->Clear();
  TdxBarManager* manager = links->BarManager();
  if (!GetBarDesignController() || manager->IsCustomizingOrDesigning()) return;
  GetBarDesignController()->ClearInternalItems();
  for (int i = 0; i < manager->Bars()->ItemCount(); ++i) {
    TdxBar* bar = manager->Bars()->Item(i);
    if (bar->CanClose() && !bar->Hidden() && !bar->MergeData().MergedWith)
      AddEntry<TdxBarToolbarEntry>(links)->SetBar(bar);
  }
  if (manager->CanCustomize)
    AddEntry<TdxBarCustomizeEntry>(links, true)->SetCaption(ResourceStringText(dxSBAR_CUSTOMIZE));
}
