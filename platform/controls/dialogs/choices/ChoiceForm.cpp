#include "ChoiceForm.h"

#include "TButton.h"
#include "TFont.h"
#include "TScreen.h"

Owned<TForm> MakeChoiceForm(const std::string& caption, TSize client) {
  Owned<TForm> form(New<TForm>(&TForm::CreateNew, nullptr));
  form->SetCaption(caption);
  form->SetBorderStyle(bsDialog);
  form->SetPosition(poOwnerFormCenter);
  form->Font()->Assign(Screen()->MenuFont());
  form->SetClientWidth(client.cx);
  form->SetClientHeight(client.cy);
  return form;
}

bool RunChoiceForm(TForm* form) {
  const TSize client{form->ClientWidth(), form->ClientHeight()};
  int left = client.cx - kDialogMargin - 2 * kDialogButton.cx - 8;
  for (const TModalResult result : {mrOk, mrCancel}) {
    auto* button = AddControl<TButton>(form,
                                       Bounds(left, client.cy - kDialogMargin - kDialogButton.cy,
                                              kDialogButton.cx, kDialogButton.cy),
                                       {akRight, akBottom});
    button->SetCaption(result == mrOk ? "OK" : "Cancel");
    button->SetModalResult(result);
    result == mrOk ? button->SetDefault(true) : button->SetCancel(true);
    left += kDialogButton.cx + 8;
  }
  return form->ShowModal() == mrOk;
}
