#include "FormRoutines.h"

#include "Living.h"
#include "Numbers.h"
#include "TCanvas.h"

namespace {

int LineHeight(TCustomForm* form) {
  form->Canvas()->Font()->Assign(form->Font());
  return form->Canvas()->TextHeight("Qq");
}

void ScaleChildren(TWinControl* parent, int to, int from) {
  parent->DisableAlign();
  for (TControl* child : Living(parent)) {
    child->SetBounds(MulDiv(child->Left(), to, from), MulDiv(child->Top(), to, from),
                     MulDiv(child->Width(), to, from), MulDiv(child->Height(), to, from));
    if (auto* inner = Cast<TWinControl>(child)) ScaleChildren(inner, to, from);
  }
  parent->EnableAlign();
}

}  // namespace

void ScaleFormToFont(TCustomForm* form, TFont* font) {
  const int from = LineHeight(form);
  form->SetFont(font);
  const int to = LineHeight(form);
  if (to == from) return;
  const int width = MulDiv(form->ClientWidth(), to, from);
  const int height = MulDiv(form->ClientHeight(), to, from);
  ScaleChildren(form, to, from);
  form->SetClientWidth(width);
  form->SetClientHeight(height);
}

TModalResult ShowMessageDialog(const std::string& message, const std::string& caption,
                               TMsgDlgType type, TMsgDlgButtons buttons, int helpContext) {
  const Owned<TForm> dialog(CreateMessageDialog(message, type, buttons));
  if (!caption.empty()) dialog->SetCaption(caption);
  dialog->SetHelpContext(helpContext);
  return dialog->ShowModal();
}
