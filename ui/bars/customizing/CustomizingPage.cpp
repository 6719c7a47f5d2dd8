#include "CustomizingPage.h"

#include "BarStrings.h"
#include "DesignList.h"
#include "TBevel.h"
#include "TLabel.h"

void CustomizingPage::CreatePage(TPageControl* pages, TdxBarManager* manager) {
  manager_ = manager;
  Create(pages);
  AddControls();
  SetPageControl(pages);
  Refresh();
}

void CustomizingPage::Resize() {
  PlaceControls();
  Inherited::Resize();
}

CustomizingPage::Heading CustomizingPage::AddHeading(const std::string& caption) {
  const Heading heading{Add<TLabel>(caption), Add<TBevel>()};
  heading.line->SetShape(bsTopLine);
  return heading;
}

void CustomizingPage::PlaceHeading(const Heading& heading, int top) {
  heading.label->SetLeft(kMargin);
  heading.label->SetTop(top);
  const int left = kMargin + heading.label->Width();
  heading.line->SetBounds(left, top + heading.label->Height() / 2, ClientWidth() - kMargin - left,
                          2);
}

DesignMenuButton* CustomizingPage::AddMenuButton(DesignMenu* menu) {
  auto* button = Add<DesignMenuButton>(ResourceStringText(dxSBAR_MODIFY));
  button->Menu = menu;
  return button;
}

void CustomizingPage::PlaceList(const TRect& rect, TLabel* label, TWinControl* list,
                                DesignMenuButton* button) {
  constexpr int kButtonHeight = 23;
  label->SetLeft(rect.Left);
  label->SetTop(rect.Top);
  const int line = button ? kButtonHeight + 4 : kLineHeight;
  if (button) {
    const int left = rect.Left + label->Width() + 5;
    button->SetBounds(left, rect.Top - 4, rect.Right - left, kButtonHeight);
  }
  list->SetBounds(rect.Left, rect.Top + line, rect.Width(), rect.Height() - line);
}
