#include "InputBox.h"

#include "ChoiceForm.h"
#include "TCustomEdit.h"
#include "TLabel.h"

bool InputQuery(const std::string& caption, const std::string& prompt, std::string& value) {
  constexpr int width = 340 - 2 * kDialogMargin;
  const Owned<TForm> form = MakeChoiceForm(caption, {340, 123});
  auto* label = AddControl<TLabel>(form.get(), Bounds(kDialogMargin, kDialogMargin, width, 15));
  label->SetWordWrap(true);
  label->SetShowAccelChar(false);
  label->SetCaption(prompt);
  const int top = std::max(label->Top() + label->Height() + 4, 35);
  form->SetClientHeight(form->ClientHeight() + top - 35);
  auto* edit = AddControl<TEdit>(form.get(), Bounds(kDialogMargin, top, width, 25));
  edit->SetText(value);
  if (!RunChoiceForm(form.get())) return false;
  value = edit->Text();
  return true;
}
