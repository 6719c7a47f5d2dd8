#include "InputBox.h"

#include "TApplication.h"
#include "TButton.h"
#include "TCustomEdit.h"
#include "TFont.h"
#include "TLabel.h"
#include "TScreen.h"

namespace {

constexpr int kInset = 14;
constexpr int kWidth = 340;
constexpr TSize kButton{82, 27};

}  // namespace

bool InputQuery(const std::string& caption, const std::string& prompt, std::string& value) {
  const Owned<TForm> form(New<TForm>(&TForm::CreateNew, Application()));
  form->SetCaption(caption);
  form->SetBorderStyle(bsDialog);
  form->SetPosition(poOwnerFormCenter);
  form->Font()->Assign(Screen()->MenuFont());
  form->SetClientWidth(kWidth);
  form->SetClientHeight(4 * kInset + 15 + 25 + kButton.cy);

  auto* label = New<TLabel>(form.get());
  label->SetCaption(prompt);
  label->SetBounds(kInset, kInset, kWidth - 2 * kInset, 15);
  label->SetParent(form.get());
  auto* edit = New<TEdit>(form.get());
  edit->SetBounds(kInset, kInset + 21, kWidth - 2 * kInset, 25);
  edit->SetText(value);
  edit->SetParent(form.get());
  const int top = form->ClientHeight() - kInset - kButton.cy;
  int left = kWidth - kInset - 2 * kButton.cx - 8;
  for (const TModalResult result : {mrOk, mrCancel}) {
    auto* button = New<TButton>(form.get());
    button->SetCaption(result == mrOk ? "OK" : "Cancel");
    button->SetBounds(left, top, kButton.cx, kButton.cy);
    button->SetModalResult(result);
    result == mrOk ? button->SetDefault(true) : button->SetCancel(true);
    button->SetParent(form.get());
    left += kButton.cx + 8;
  }
  if (form->ShowModal() != mrOk) return false;
  value = edit->Text();
  return true;
}
