#include "BarNameDialog.h"

#include "BarDialog.h"
#include "BarStrings.h"
#include "Format.h"
#include "TButton.h"
#include "TCustomEdit.h"
#include "TFont.h"
#include "TLabel.h"
#include "TdxBar.h"
#include "TdxBarManager.h"

namespace {

class TdxBarNameEd : public BarDialog {
  CLASS(TdxBarNameEd, BarDialog)
 public:
  ObjectLink<TdxBarManager> manager;  // of toolbars
  TdxBar* own = nullptr;
  TEdit* name = nullptr;

  void CreateNameDialog(const std::string& caption, const std::string& prompt, TFont* font) {
    constexpr int kWidth = 290, kMargin = 12;
    CreateDialog(caption, {kWidth, 112}, font);
    auto* label = Add<TLabel>(prompt, {kMargin, kMargin, kWidth - kMargin, kMargin + 15});
    name = Add<TEdit>({}, {kMargin, kMargin + 21, kWidth - kMargin, kMargin + 46});
    name->OnChange = TNotifyEvent::Of<&TdxBarNameEd::NameChanged>(this);
    label->SetFocusControl(name);
    AddButtons();
  }

  bool CloseQuery() override {
    const TdxBar* other =
        manager && ModalResult() == mrOk ? manager->BarByCaption(name->Text()) : nullptr;
    if (!other || other == own) return Inherited::CloseQuery();
    Refuse(Format(ResourceStringText(dxSBAR_TOOLBAREXISTS), name->Text()));
    return false;
  }

  void NameChanged(TObject*) { OkButton()->SetEnabled(!name->Text().empty()); }
};

}  // namespace

bool AskBarName(BarNameUse use, std::string& name, TdxBarManager* manager, TdxBar* own) {
  const bool isToolbar = use <= BarNameUse::RenameToolbar;
  const auto& caption = use == BarNameUse::AddToolbar       ? dxSBAR_TOOLBARADD
                        : use == BarNameUse::RenameToolbar  ? dxSBAR_TOOLBARRENAME
                        : use == BarNameUse::AddCategory    ? dxSBAR_CATEGORYADD
                        : use == BarNameUse::InsertCategory ? dxSBAR_CATEGORYINSERT
                                                            : dxSBAR_CATEGORYRENAME;
  const Owned<TdxBarNameEd> dialog(New<TdxBarNameEd>(
      &TdxBarNameEd::CreateNameDialog, ResourceStringText(caption),
      ResourceStringText(isToolbar ? dxSBAR_TOOLBARNAME : dxSBAR_CATEGORYNAME), manager->Font()));
  const ObjectLink alive(manager);
  dialog->manager = isToolbar ? manager : nullptr;
  dialog->own = own;
  dialog->name->SetText(name);
  dialog->NameChanged(nullptr);
  if (dialog->ShowModal() != mrOk || !alive) return false;
  name = dialog->name->Text();
  return true;
}
