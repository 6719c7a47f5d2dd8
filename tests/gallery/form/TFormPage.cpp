#include "TFormPage.h"

#include "RibbonDemo.h"
#include "TApplication.h"
#include "TButton.h"
#include "TFont.h"
#include "TLabel.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonHostForm.h"

void TFormPage::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetCaption("Form");
  auto* label = New<TLabel>(this);
  label->SetBounds(12, 12, 500, 17);
  label->SetCaption("A window with a caption of its own, in this scheme:");
  label->SetParent(this);
  constexpr const char* schemes[] = {"Blue", "Black", "Silver"};
  for (int i = 0; i < 3; ++i) {
    auto* button = New<TButton>(this);
    button->SetBounds(12 + 88 * i, 40, 80, 25);
    button->SetCaption(schemes[i]);
    button->SetParent(this);
    button->OnClick = TNotifyEvent::Of<&TFormPage::Open>(this);
  }
  for (const bool isModal : {false, true}) {
    auto* button = New<TButton>(this);
    button->SetBounds(isModal ? 100 : 12, 80, 80, 25);
    button->SetCaption(isModal ? "Modal" : "Owned");
    button->SetTag(isModal);
    button->SetParent(this);
    button->OnClick = TNotifyEvent::Of<&TFormPage::OpenDialog>(this);
  }
}

void TFormPage::Open(TObject* sender) {
  OpenWindow(static_cast<TButton*>(sender)->Caption());
}

TForm* TFormPage::OpenWindow(const std::string& scheme) {
  TForm* form = MakeWindow(scheme, Application());
  form->Show();
  return form;
}

void TFormPage::OpenDialog(TObject* sender) {
  TForm* form = MakeWindow("Blue", GetParentForm(this));
  form->SetPosition(poOwnerFormCenter);
  if (static_cast<TButton*>(sender)->Tag() == 0) return form->Show();
  form->SetBorderStyle(bsDialog);
  form->ShowModal();
  Free(form);
}

TForm* TFormPage::MakeWindow(const std::string& scheme, TComponent* owner) {
  auto* form = New<TdxRibbonHostForm>(&TdxRibbonHostForm::CreateNew, owner);
  form->SetCaption(scheme + " - Ribbon");
  form->Font()->SetName("Calibri");
  form->Font()->SetHeight(-13);
  form->SetIcon(Application()->Icon());
  form->SetLeft(160);
  form->SetTop(140);
  form->SetClientWidth(612);
  form->SetClientHeight(392);
  form->Constraints()->SetMinWidth(320);
  form->Constraints()->SetMinHeight(200);
  const RibbonDemo demo = AddRibbonDemo(form);
  TdxCustomRibbon* ribbon = demo.ribbon;
  ribbon->SetRibbonSkinName(scheme);
  ribbon->SetSupportNonClientDrawing(true);
  AddStatusBarDemo(form, demo);
  return form;
}
