#include "ContainerPage.h"

#include "TBoxedEdit.h"
#include "TBoxedList.h"
#include "TDropDownField.h"
#include "TLabel.h"
#include "TPageControl.h"
#include "TStrings.h"
#include "Text.h"

namespace {

template <class T>
T* Put(TTabSheet* page, const TRect& bounds) {
  T* control = New<T>(page->Owner());
  control->SetBoundsRect(bounds);
  control->SetParent(page);
  return control;
}

TBoxedEdit* PutEdit(TTabSheet* page, int top, const std::string& caption, const std::string& text) {
  Put<TLabel>(page, Bounds(12, top + 4, 90, 17))->SetCaption(caption);
  auto* box = Put<TBoxedEdit>(page, Bounds(110, top, 180, 24));
  box->edit->SetText(text);
  return box;
}

}  // namespace

void AddContainerPage(TPageControl* pages) {
  auto* page = New<TTabSheet>(pages->Owner());
  page->SetCaption("Containers");
  page->SetPageControl(pages);

  PutEdit(page, 12, "Native look", Tr("Türksat 42.0E"))->SetName("Boxed");
  PutEdit(page, 44, "Disabled", "Not now")->SetEnabled(false);
  constexpr const char* looks[] = {"Flat", "Standard", "Ultra-flat", "Office11"};
  for (const TcxLookAndFeelKind kind : {lfFlat, lfStandard, lfUltraFlat, lfOffice11}) {
    TcxContainerStyle* style = PutEdit(page, 76 + 32 * kind, looks[kind], "10958")->Style();
    style->LookAndFeel()->SetNativeStyle(false);
    style->LookAndFeel()->SetKind(kind);
  }
  TBoxedEdit* own = PutEdit(page, 204, "Its own style", "With a shadow");
  own->SetHeight(27);
  own->Style()->LookAndFeel()->SetNativeStyle(false);
  own->Style()->SetShadow(true);
  own->StyleFocused()->SetColor(clInfoBk);

  auto* list = Put<TBoxedList>(page, Bounds(310, 12, 140, 160));
  list->SetName("BoxedList");
  auto* grey = Put<TBoxedList>(page, Bounds(460, 12, 146, 160));
  for (const char* name : {"Türksat 42.0E", "Hotbird 13.0E", "Astra 19.2E", "Eutelsat 7E",
                           "Eutelsat 16E", "Astra 28.2E", "Hispasat 30W", "Nilesat 7W", "Badr 26E",
                           "Thor 0.8W", "Amos 4W", "Intelsat 1W"}) {
    list->list->Items()->Add(Tr(name));
    grey->list->Items()->Add(Tr(name));
  }
  grey->SetEnabled(false);

  Put<TLabel>(page, Bounds(310, 192, 90, 17))->SetCaption("A list that drops down");
  auto* field = Put<TDropDownField>(page, Bounds(310, 212, 180, 24));
  field->SetName("Picker");
  field->SetText("Hotbird");
}
