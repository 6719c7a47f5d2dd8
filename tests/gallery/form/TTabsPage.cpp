#include "TTabsPage.h"

#include "TCustomEdit.h"
#include "TLabel.h"
#include "TcxButton.h"
#include "TcxPageControl.h"

void TTabsPage::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetCaption("Tabs");
  Book = New<TcxPageControl>(this);
  Book->SetBounds(12, 12, 400, 180);
  Book->SetParent(this);
  Book->SetOptions(Book->Options() + TcxPCOptions{pcoCloseButton, pcoGoDialog});
  Book->SetDockSite(true);
  for (const char* caption : {"Mercury", "Venus", "Earth", "Mars", "Jupiter", "Saturn", "Uranus"})
    AddPage(caption);

  Side = AddButton("S&ide", 0, TNotifyEvent::Of<&TTabsPage::SideClick>(this));
  Style = AddButton("St&yle", 1, TNotifyEvent::Of<&TTabsPage::StyleClick>(this));
  Rows = AddButton("&Rows", 2, TNotifyEvent::Of<&TTabsPage::RowsClick>(this));
  Turn = AddButton("T&urn", 3, TNotifyEvent::Of<&TTabsPage::TurnClick>(this));
  Add = AddButton("A&dd", 4, TNotifyEvent::Of<&TTabsPage::AddClick>(this));
  Move = AddButton("&Move", 5, TNotifyEvent::Of<&TTabsPage::MoveClick>(this));
  Hide = AddButton("&Hide", 6, TNotifyEvent::Of<&TTabsPage::HideClick>(this));
  for (const int side : {tpTop, tpBottom, tpLeft, tpRight}) AddStrip(side);
}

TcxButton* TTabsPage::AddButton(const char* caption, int place, TNotifyEvent click) {
  auto* button = New<TcxButton>(this);
  button->SetBounds(428, 12 + 26 * place, 96, 24);
  button->SetCaption(caption);
  button->SetParent(this);
  button->OnClick = click;
  return button;
}

void TTabsPage::AddPage(const char* caption) {
  auto* page = New<TcxTabSheet>(this);
  page->SetCaption(caption);
  page->SetPageControl(Book);
  auto* label = New<TLabel>(page);
  label->SetBounds(12, 16, 100, 17);
  label->SetCaption(std::string("About ") + caption);
  label->SetParent(page);
  auto* edit = New<TEdit>(page);
  edit->SetBounds(120, 12, 120, 23);
  edit->SetText(caption);
  edit->SetParent(page);
}

void TTabsPage::AddStrip(int side) {
  auto* strip = New<TcxTabControl>(this);
  strip->SetBounds(12 + 129 * side, 204, 120, 100);
  strip->SetParent(this);
  strip->SetTabPosition(static_cast<TcxTabPosition>(side));
  strip->SetStyle(5 + side);
  strip->SetShowFrame(true);
  for (const char* caption : {"One", "Two"}) strip->Tabs()->Add(caption);
}

void TTabsPage::SideClick(TObject*) {
  Book->SetTabPosition(static_cast<TcxTabPosition>((Book->TabPosition() + 1) % 4));
}

// The next one that there is; 4 is none.
void TTabsPage::StyleClick(TObject*) {
  const TcxPCStyleID next = (Book->Style() + 1) % 11;
  Book->SetStyle(next == 4 ? 5 : next);
}

void TTabsPage::RowsClick(TObject*) {
  Book->SetMultiLine(!Book->MultiLine());
}

void TTabsPage::TurnClick(TObject*) {
  if (Book->Style() != 10) Book->SetRotate(!Book->Rotate());
}

void TTabsPage::AddClick(TObject*) {
  AddPage("Neptune");
}

void TTabsPage::MoveClick(TObject*) {
  if (TcxTabSheet* page = Book->ActivePage())
    page->SetPageIndex((page->PageIndex() + 1) % Book->PageCount());
}

void TTabsPage::HideClick(TObject*) {
  if (TcxTabSheet* page = Book->ActivePage()) page->SetTabVisible(false);
}
