#include "TcxEditPopupControlLookAndFeel.h"

#include "TcxCustomDropDownEdit.h"
#include "TcxTextEditView.h"

TcxCustomDropDownEdit* TcxEditPopupControlLookAndFeel::Edit() {
  return static_cast<TcxCustomDropDownEdit*>(GetOwner());
}

TcxLookAndFeelKind TcxEditPopupControlLookAndFeel::ResolveKind() {
  if (Edit()->IsInplace()) return Edit()->Style()->LookAndFeel()->Kind();
  const auto& buttons = Edit()->ViewInfo()->ButtonsInfo;
  return buttons.empty() ? lfStandard : KindOfButtonStyle(buttons.front().Style);
}

bool TcxEditPopupControlLookAndFeel::ResolveNativeStyle() {
  return Edit()->ViewInfo()->NativeStyle;
}

std::string TcxEditPopupControlLookAndFeel::ResolveSkinName() {
  return Edit()->Style()->LookAndFeel()->SkinName();
}

void TcxEditPopupControlLookAndFeel::Synchronize() {
  TcxLookAndFeelValues changed;
  changed.Put(lfvKind, ResolveKind() != Kind());
  changed.Put(lfvNativeStyle, ResolveNativeStyle() != NativeStyle());
  changed.Put(lfvSkinName, ResolveSkinName() != SkinName());
  Changed(changed);
}
