#include "TcxDropDownEditView.h"

#include "SystemVersion.h"
#include "TcxCustomDropDownEdit.h"

bool TcxCustomDropDownEditViewData::IsDropDownButton(int index) {
  return static_cast<TcxCustomDropDownEditProperties*>(Properties())->GetDropDownButtonIndex() ==
         index;
}

bool TcxCustomDropDownEditViewData::IsButtonShownPressed(TcxCustomEditViewInfo* viewInfo,
                                                         int index) {
  if (!IsDropDownButton(index) || !(HasPopupWindow || HotAndOpen)) return false;
  return static_cast<TcxCustomDropDownEditProperties*>(Properties())->KeepDropDownButtonPressed() ||
         (viewInfo->NativeStyle && IsWinVistaOrLater());
}

// The press that closes the window.
bool TcxCustomDropDownEditViewData::CanPressButton(TcxCustomEditViewInfo*, int index) {
  return !HotAndOpen || !IsDropDownButton(index);
}

int TcxCustomDropDownEditViewData::GetEditNativeState(TcxCustomEditViewInfo* viewInfo) {
  if (!IsWinVistaOrLater() || Properties()->GetEditingStyle() != esFixedList)
    return Inherited::GetEditNativeState(viewInfo);
  const TcxContainerState state = viewInfo->ContainerState;
  return state.Has(cxcsDisabled) ? 4 : HasPopupWindow ? 3 : state.Has(cxcsHot) ? 2 : 1;
}

void TcxCustomDropDownEditViewData::CalculateContent(TcxCanvas* canvas,
                                                     TcxCustomEditViewInfo* viewInfo) {
  Inherited::CalculateContent(canvas, viewInfo);
  auto* info = static_cast<TcxCustomTextEditViewInfo*>(viewInfo);
  const auto* edit = static_cast<TcxCustomDropDownEdit*>(Edit);
  info->HasSelectionBar = Properties()->GetEditingStyle() == esFixedList && Focused &&
                          !info->Transparent && !HasPopupWindow &&
                          !(info->NativeStyle && IsWinVistaOrLater()) &&
                          !(edit && edit->FindSelection());
}
