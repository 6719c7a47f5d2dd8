#include "TcxButtonEdit.h"

#include "Published.h"
#include "TcxEditButtons.h"

std::span<const Published> TcxButtonEditProperties::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Buttons).NoDefault(),  // it begins with one
      MEMBER(ClickKey).Default(0x400D),
      PROPERTY(HideCursor).NotStored(),  // ViewStyle has it
      PROPERTY(ViewStyle).Default(vsNormal), MEMBER(OnButtonClick),
  };
  return items;
}

std::span<const Published> TcxButtonEdit::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Properties)};
  return items;
}

void TcxCustomButtonEditProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  TcxEditButton* button = Buttons()->Add();
  button->SetKind(bkEllipsis);
  button->SetDefault(true);
}

USES_CLASS(TcxCustomButtonEditProperties, GetContainerClass, TcxButtonEdit)

TcxTextEditViewStyle TcxCustomButtonEditProperties::ViewStyle() const {
  if (ButtonsViewStyle() == bvsButtonsOnly) return vsButtonsOnly;
  if (ButtonsViewStyle() == bvsButtonsAutoWidth) return vsButtonsAutoWidth;
  return HideCursor() ? vsHideCursor : vsNormal;
}

void TcxCustomButtonEditProperties::SetViewStyle(TcxTextEditViewStyle value) {
  if (value == ViewStyle()) return;
  Updating([&] {
    SetButtonsViewStyle(value == vsButtonsOnly        ? bvsButtonsOnly
                        : value == vsButtonsAutoWidth ? bvsButtonsAutoWidth
                                                      : bvsNormal);
    SetHideCursor(value != vsNormal);
  });
}

TcxContainerStyleValues TcxCustomButtonEdit::GetUnpublishedStyleValues() const {
  return Inherited::GetUnpublishedStyleValues() -
         TcxContainerStyleValues{csvButtonStyle, csvButtonTransparency, csvGradientButtons};
}

// The buttons of a form stand for the ellipsis, not beside it.
void TcxButtonEdit::ReadState(TReader* reader) {
  if (!std::exchange(wasRead_, true)) {
    OwnProperties()->Buttons()->Clear();
    ActiveProperties()->Buttons()->Clear();
  }
  Inherited::ReadState(reader);
}
