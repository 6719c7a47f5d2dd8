#include "TdxBarCustomizationForm.h"

#include "BarStrings.h"
#include "TButton.h"
#include "CustomizingCommandsPage.h"
#include "CustomizingToolbarsPage.h"
#include "TdxBar.h"
#include "TdxBarDesignController.h"

void TdxBarCustomizationForm::CreateForManager(TdxBarManager* manager) {
  Inherited::CreateForManager(manager);
  constexpr int kMargin = 10;
  constexpr TSize kSize{410, 380}, kButton{90, 27};
  SetClientWidth(kSize.cx);
  SetClientHeight(kSize.cy);
  // Only higher.
  Constraints()->SetMinWidth(Width());
  Constraints()->SetMaxWidth(Width());
  Constraints()->SetMinHeight(Height());
  ApplyManagerStyle();

  pages_ = New<TPageControl>(this);
  pages_->SetParent(this);
  pages_->SetBounds(kMargin, kMargin, kSize.cx - 2 * kMargin,
                    kSize.cy - 3 * kMargin - kButton.cy);
  pages_->SetAnchors({akLeft, akTop, akRight, akBottom});
  toolbars_ = New<CustomizingToolbarsPage>(&CustomizingToolbarsPage::CreatePage, pages_, manager);
  commands_ = New<CustomizingCommandsPage>(&CustomizingCommandsPage::CreatePage, pages_, manager);
  pages_->SetActivePage(toolbars_);

  auto* close = New<TButton>(this);
  close->SetParent(this);
  close->SetCaption(ResourceStringText(dxSBAR_CLOSE));
  close->SetBounds(kSize.cx - kMargin - kButton.cx, kSize.cy - kMargin - kButton.cy, kButton.cx,
                   kButton.cy);
  close->SetAnchors({akRight, akBottom});
  close->SetDefault(true);
  close->SetCancel(true);
  close->OnClick = TNotifyEvent::Of<&TdxBarCustomizationForm::CloseClick>(this);
  RefreshLists();
}

void TdxBarCustomizationForm::RefreshLists() {
  toolbars_->RefreshLists();
  commands_->RefreshLists();
}

void TdxBarCustomizationForm::SelectionChanged() {
  auto* bar = Cast<TdxBar>(GetBarDesignController()->LastSelectedObject());
  if (bar && bar->BarManager() == BarManager()) toolbars_->SelectBar(bar);
}

void TdxBarCustomizationForm::ShowCommandsPage() {
  pages_->SetActivePage(commands_);
}
