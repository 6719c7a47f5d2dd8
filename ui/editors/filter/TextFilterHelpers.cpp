#include "TextFilterHelpers.h"

#include "TcxMaskEdit.h"
#include "TcxSpinEdit.h"

// --- Texts ---

USES_CLASS(TcxFilterTextEditHelper, GetValueEditClass, TcxTextEdit)

void TcxFilterTextEditHelper::SetupProperties(TcxCustomEditProperties* properties,
                                              TcxCustomEditProperties* source, bool keepButtons) {
  Inherited::SetupProperties(properties, source, keepButtons);
  auto* text = static_cast<TcxCustomTextEditProperties*>(properties);
  text->Updating([text] {
    text->SetAutoSelect(true);
    text->SetHideSelection(true);
    text->SetButtonsViewStyle(bvsNormal);
    text->SetHideCursor(false);
  });
}

void TcxFilterTextEditHelper::ApplyFilterValue(TcxCustomEdit* edit, TcxCustomEditProperties*,
                                               const Variant& value) {
  edit->SetEditValue(value);
}

// --- Masks ---

USES_CLASS(TcxFilterMaskEditHelper, GetValueEditClass, TcxMaskEdit)

TcxFilterOperatorKinds TcxFilterMaskEditHelper::GetOperatorSet(TcxCustomEditProperties* properties,
                                                               TcxValueTypeClass valueType,
                                                               bool extended) {
  const TcxFilterOperatorKinds kinds = Inherited::GetOperatorSet(properties, valueType, extended);
  // A pattern would not fit into a mask.
  const auto* masked = Cast<TcxCustomMaskEditProperties>(properties);
  return masked && masked->HasEditMask() ? kinds - kLikeOperators : kinds;
}

void TcxFilterMaskEditHelper::SetupProperties(TcxCustomEditProperties* properties,
                                              TcxCustomEditProperties* source, bool keepButtons) {
  Inherited::SetupProperties(properties, source, keepButtons);
  auto* masked = static_cast<TcxCustomMaskEditProperties*>(properties);
  masked->Updating([masked] {
    if (masked->MaskKind() == emkRegExpr) masked->SetMaskKind(emkRegExprEx);
    masked->SetAutoSelect(!masked->HasEditMask());
  });
}

// --- Numbers ---

USES_CLASS(TcxFilterSpinEditHelper, GetValueEditClass, TcxSpinEdit)

TcxFilterOperatorKinds TcxFilterSpinEditHelper::GetOperatorSet(TcxCustomEditProperties*,
                                                               TcxValueTypeClass, bool extended) {
  return extended ? kComparingOperators + kRangeOperators : kComparingOperators;
}

void TcxFilterSpinEditHelper::SetupProperties(TcxCustomEditProperties* properties,
                                              TcxCustomEditProperties* source, bool keepButtons) {
  Inherited::SetupProperties(properties, source, keepButtons);
  static_cast<TcxCustomSpinEditProperties*>(properties)->CanEdit = true;
}
