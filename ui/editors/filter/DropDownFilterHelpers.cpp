#include "DropDownFilterHelpers.h"

#include "TcxComboBox.h"

USES_CLASS(TcxFilterComboBoxHelper, GetValueEditClass, TcxComboBox)

void TcxFilterComboBoxHelper::SetupProperties(TcxCustomEditProperties* properties,
                                              TcxCustomEditProperties* source, bool keepButtons) {
  Inherited::SetupProperties(properties, source, keepButtons);
  auto* combo = static_cast<TcxCustomComboBoxProperties*>(properties);
  combo->Updating([combo] {
    combo->SetButtonGlyph(nullptr);
    combo->SetDropDownRows(8);
    combo->SetDropDownListStyle(lsEditList);
    combo->ImmediateDropDown = false;
    combo->SetPopupAlignment(taLeftJustify);
    combo->Revertable = false;
  });
}
