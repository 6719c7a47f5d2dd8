#include "TdxBarCustomizationForm.h"

#include "BarStrings.h"
#include "CustomizingAllCommandsPage.h"
#include "CustomizingCommandsPage.h"
#include "CustomizingGroupsPage.h"
#include "CustomizingOptionsPage.h"
#include "CustomizingToolbarsPage.h"
#include "DrawImageOrGlyph.h"
#include "TBitmap.h"
#include "TButton.h"
#include "TdxBar.h"
#include "TdxBarDesignController.h"
#include "TdxBarManager.h"
#include "cxGeometry.h"

namespace {

// Has a picture, if the program gives it one.
class HelpButton : public TButton {
  CLASS(HelpButton, TButton)
 public:
  ObjectLink<TBitmap> glyph;

 protected:
  void PaintButton(HDC dc, const TRect& rect, TOwnerDrawState state) override {
    Inherited::PaintButton(dc, rect, state);
    const TcxImageSource image{glyph.Get()};
    if (image.IsEmpty()) return;
    DrawImageOrGlyph(dc, RectCenteredBoxOfSize(rect, image.Size()), rect, image, imsNormal);
  }
};

}  // namespace

template <class Page>
Page* TdxBarCustomizationForm::AddPage() {
  return New<Page>(&CustomizingPage::CreatePage, pages_, BarManager());
}

void TdxBarCustomizationForm::CreateForManager(TdxBarManager* manager) {
  Inherited::CreateForManager(manager);
  constexpr int kMargin = 10;
  constexpr TSize kButton{90, 27};
  // Designers have two pages more.
  const TSize size{manager->IsDesigning() ? 480 : 410, 380};
  HandleNeeded();  // which knows its frame
  SetClientWidth(size.cx);
  SetClientHeight(size.cy);
  // Only higher.
  Constraints()->SetMinWidth(Width());
  Constraints()->SetMaxWidth(Width());
  Constraints()->SetMinHeight(Height());
  ApplyManagerStyle();

  pages_ = New<TPageControl>(this);
  pages_->SetParent(this);
  pages_->SetBounds(kMargin, kMargin, size.cx - 2 * kMargin, size.cy - 3 * kMargin - kButton.cy);
  pages_->SetAnchors({akLeft, akTop, akRight, akBottom});
  auto* toolbars = AddPage<CustomizingToolbarsPage>();
  commands_ = AddPage<CustomizingCommandsPage>();
  AddPage<CustomizingOptionsPage>();
  if (manager->IsDesigning()) {
    AddPage<CustomizingAllCommandsPage>();
    AddPage<CustomizingGroupsPage>();
  }
  pages_->SetActivePage(toolbars);

  const int top = size.cy - kMargin - kButton.cy;
  auto* close = New<TButton>(this);
  close->SetParent(this);
  close->SetCaption(ResourceStringText(dxSBAR_CLOSE));
  close->SetBounds(size.cx - kMargin - kButton.cx, top, kButton.cx, kButton.cy);
  close->SetAnchors({akRight, akBottom});
  close->SetDefault(true);
  close->SetCancel(true);
  close->OnClick = TNotifyEvent::Of<&TdxBarCustomizationForm::CloseClick>(this);
  auto* help = New<HelpButton>(this);
  help_ = help;
  help->glyph = manager->HelpButtonGlyph();
  help->SetParent(this);
  help->SetBounds(kMargin, top, kButton.cy, kButton.cy);
  help->SetAnchors({akLeft, akBottom});
  help->OnClick = TNotifyEvent::Of<&TdxBarCustomizationForm::HelpClick>(this);
  UpdateHelpButton();
}

void TdxBarCustomizationForm::UpdateHelpButton() {
  help_->SetCaption(HasNonEmptyGlyph(BarManager()->HelpButtonGlyph()) ? "" : "?");
  help_->SetVisible(BarManager()->ShowHelpButton());
  help_->Invalidate();
}

void TdxBarCustomizationForm::RefreshLists() {
  UpdateHelpButton();
  for (int i = 0; i < pages_->PageCount(); ++i)
    static_cast<CustomizingPage*>(pages_->Pages(i))->Refresh();
}

void TdxBarCustomizationForm::SelectionChanged() {
  for (int i = 0; i < pages_->PageCount(); ++i)
    static_cast<CustomizingPage*>(pages_->Pages(i))->SelectionChanged();
}

void TdxBarCustomizationForm::ShowCommandsPage() {
  pages_->SetActivePage(commands_);
}

int TdxBarCustomizationForm::MarkCategoryFor(const TdxBarItem* item, TPoint mouse) {
  return commands_->MarkCategoryFor(item, mouse);
}

void TdxBarCustomizationForm::HelpClick(TObject*) {
  BarManager()->ShowCustomizingHelp();
}
