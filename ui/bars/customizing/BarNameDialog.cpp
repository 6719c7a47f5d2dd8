#include "BarNameDialog.h"

#include "BarStrings.h"
#include "Format.h"
#include "MessageBox.h"
#include "TApplication.h"
#include "TButton.h"
#include "TCustomEdit.h"
#include "TFont.h"
#include "TLabel.h"
#include "TdxBar.h"
#include "TdxBarManager.h"

namespace {

class TdxBarNameEd : public TForm {
  CLASS(TdxBarNameEd, TForm)
 public:
  TdxBarManager* manager = nullptr;  // of toolbars
  TdxBar* own = nullptr;
  TEdit* name = nullptr;
  TButton* ok = nullptr;

  void CreateDialog(const std::string& caption, const std::string& prompt, TFont* font) {
    CreateNew(Application());
    SetCaption(caption);
    SetBorderStyle(bsDialog);
    SetPosition(poScreenCenter);
    Font()->Assign(font);
    constexpr int kWidth = 290, kMargin = 12;
    constexpr TSize kButton{82, 27};
    SetClientWidth(kWidth);
    SetClientHeight(112);
    auto* label = New<TLabel>(this);
    label->SetCaption(prompt);
    label->SetBounds(kMargin, kMargin, kWidth - 2 * kMargin, 15);
    label->SetParent(this);
    name = New<TEdit>(this);
    name->SetBounds(kMargin, kMargin + 21, kWidth - 2 * kMargin, 25);
    name->SetParent(this);
    name->OnChange = TNotifyEvent::Of<&TdxBarNameEd::NameChanged>(this);
    label->SetFocusControl(name);
    int left = kWidth - kMargin - 2 * kButton.cx - 8;
    for (const bool isOk : {true, false}) {
      auto* button = New<TButton>(this);
      button->SetCaption(ResourceStringText(isOk ? dxSBAR_OK : dxSBAR_CANCEL));
      button->SetBounds(left, ClientHeight() - kMargin - kButton.cy, kButton.cx, kButton.cy);
      button->SetModalResult(isOk ? mrOk : mrCancel);
      isOk ? button->SetDefault(true) : button->SetCancel(true);
      button->SetParent(this);
      if (isOk) ok = button;
      left += kButton.cx + 8;
    }
  }

  bool CloseQuery() override {
    const TdxBar* other =
        manager && ModalResult() == mrOk ? manager->BarByCaption(name->Text()) : nullptr;
    if (!other || other == own) return Inherited::CloseQuery();
    Application()->MessageBox(Format(ResourceStringText(dxSBAR_TOOLBAREXISTS), name->Text()),
                              Application()->Title(), MB_OK | MB_ICONSTOP);
    return false;
  }

 private:
  void NameChanged(TObject*) { ok->SetEnabled(!name->Text().empty()); }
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
      &TdxBarNameEd::CreateDialog, ResourceStringText(caption),
      ResourceStringText(isToolbar ? dxSBAR_TOOLBARNAME : dxSBAR_CATEGORYNAME), manager->Font()));
  dialog->manager = isToolbar ? manager : nullptr;
  dialog->own = own;
  dialog->name->SetText(name);
  if (dialog->ShowModal() != mrOk) return false;
  name = dialog->name->Text();
  return true;
}
