#include "TRibbonGallery.h"

#include "TBarItemsPage.h"
#include "TFont.h"
#include "TFormPage.h"
#include "TStatusBarPage.h"
#include "TTreePage.h"

void TRibbonGallery::CreateNew(TComponent* owner) {
  Inherited::CreateNew(owner);
  SetCaption("Ribbon");
  Font()->SetName("Calibri");
  Font()->SetHeight(-13);
  SetLeft(90);
  SetTop(90);
  SetClientSize(632, 492);
  Demo = AddRibbonDemo(this);
  Status = New<TLookedStatusBar>(this);
  Status->SetHeight(26);
  Status->SetParent(this);
  Status->SetParentFont(true);
  Status->SetPainterKind(spkXP);
  Status->AddPanels();
  Pages = New<TPageControl>(this);
  Pages->SetAlign(alClient);
  Pages->SetParent(this);
  New<TStatusBarPage>(this)->SetPageControl(Pages);
  New<TTreePage>(this)->SetPageControl(Pages);
  New<TFormPage>(this)->SetPageControl(Pages);
  New<TBarItemsPage>(this)->SetPageControl(Pages);
}
