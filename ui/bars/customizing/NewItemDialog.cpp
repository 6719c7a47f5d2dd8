#include "NewItemDialog.h"

#include "BarDialog.h"
#include "BarItemRegistry.h"
#include "BarStrings.h"
#include "TComboBox.h"
#include "TCustomEdit.h"
#include "TLabel.h"
#include "TStrings.h"
#include "TdxBarItem.h"
#include "TdxBarManager.h"
#include "TdxBarManagerCategories.h"

namespace {

class TdxBarItemAddEditor : public BarDialog {
  CLASS(TdxBarItemAddEditor, BarDialog)
 public:
  void CreateForManager(TdxBarManager* manager, int category) {
    manager_ = manager;
    CreateDialog("Add New Item", {300, 192}, manager->Font());
    type_ = AddField<TComboBox>("&Type:", 0);
    for (const ClassRef<TdxBarItem> itemClass : OfferedBarItemClasses())
      type_->Items()->Add(std::string(itemClass.Name()));
    type_->OnChange = TNotifyEvent::Of<&TdxBarItemAddEditor::TypeChanged>(this);
    category_ = AddField<TComboBox>("Cate&gory:", 1);
    category_->Items()->Assign(manager->Categories());
    name_ = AddField<TEdit>("&Name:", 2);
    caption_ = AddField<TEdit>("&Caption:", 3);
    AddButtons();
    type_->SetItemIndex(0);
    category_->SetItemIndex(category >= 0 && category < category_->Items()->Count() ? category : 0);
    caption_->SetText(ResourceStringText(dxSBAR_NEWITEMCAPTION));
    TypeChanged(nullptr);
    SetActiveControl(name_);
  }
  TdxBarItem* Item() const { return item_.Get(); }

  // With a name that cannot be, or none, the dialog stays open and suggests another one.
  bool CloseQuery() override {
    if (ModalResult() != mrOk) return Inherited::CloseQuery();
    if (name_->Text().empty()) {
      TypeChanged(nullptr);
      return false;
    }
    const ObjectLink item(ItemClass().New(static_cast<TComponent*>(manager_->Owner())));
    try {
      item->SetName(name_->Text());
      item->SetCategory(category_->ItemIndex());
      item->SetCaption(caption_->Text());
    } catch (const EComponentError&) {
      if (item) ObjectLife::End(item.Get());
      TypeChanged(nullptr);
      return false;
    }
    item_ = item;
    return Inherited::CloseQuery();
  }

 private:
  template <class Control>
  Control* AddField(const std::string& prompt, int row) {
    constexpr int kMargin = 12, kRow = 33, kPrompt = 75, kHeight = 25;
    const int top = kMargin + row * kRow;
    auto* label = Add<TLabel>(prompt, {kMargin, top + 5, kPrompt, top + kHeight});
    auto* field =
        Add<Control>({}, {kMargin + kPrompt, top, ClientWidth() - kMargin, top + kHeight});
    label->SetFocusControl(field);
    return field;
  }
  ClassRef<TdxBarItem> ItemClass() const {
    return OfferedBarItemClasses().at(static_cast<std::size_t>(type_->ItemIndex()));
  }
  void TypeChanged(TObject*) { name_->SetText(manager_->GetUniqueItemName(ItemClass())); }

  TdxBarManager* manager_ = nullptr;
  ObjectLink<TdxBarItem> item_;
  TComboBox* type_ = nullptr;
  TComboBox* category_ = nullptr;
  TEdit* name_ = nullptr;
  TEdit* caption_ = nullptr;
};

}  // namespace

TdxBarItem* AskNewItem(TdxBarManager* manager, int category) {
  const Owned<TdxBarItemAddEditor> dialog(
      New<TdxBarItemAddEditor>(&TdxBarItemAddEditor::CreateForManager, manager, category));
  return dialog->ShowModal() == mrOk ? dialog->Item() : nullptr;
}
