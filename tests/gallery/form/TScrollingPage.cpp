#include "TScrollingPage.h"

#include "TGroupBox.h"
#include "TRadioButton.h"
#include "TRowsControl.h"
#include "TTilesControl.h"

namespace {

constexpr const char* kScrollBarLooks[] = {"Flat", "Standard", "Ultra-flat", "Office", "Native"};
constexpr int kNative = 4;

template <class T>
T* MakeAt(TWinControl* parent, const TRect& bounds) {
  T* control = New<T>(parent->Owner());
  control->SetBoundsRect(bounds);
  control->SetParent(parent);
  return control;
}

}  // namespace

void TScrollingPage::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetCaption("Scrolling");
  Rows = MakeAt<TRowsControl>(this, {12, 12, 430, 250});
  Tiles = MakeAt<TTilesControl>(this, {12, 262, 430, 302});
  auto* looks = MakeAt<TGroupBox>(this, {446, 8, 606, 150});
  looks->SetCaption("Look");
  for (int i = 0; i <= kNative; ++i) {
    auto* look = MakeAt<TRadioButton>(looks, {12, 24 + 22 * i, 150, 43 + 22 * i});
    look->SetCaption(kScrollBarLooks[i]);
    look->SetTag(i);
    look->OnClick = TNotifyEvent::Of<&TScrollingPage::LookClick>(this);
    if (i == kNative) look->SetChecked(true);
  }
}

void TScrollingPage::LookClick(TObject* sender) {
  const auto look = static_cast<TRadioButton*>(sender)->Tag();
  TcxLookAndFeel* root = RootLookAndFeelInstance();
  root->SetNativeStyle(look == kNative);
  if (look != kNative) root->SetKind(static_cast<TcxLookAndFeelKind>(look));
}
