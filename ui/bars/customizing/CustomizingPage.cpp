#include "CustomizingPage.h"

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
