#include "EditorsTest.h"
#include "TcxButtonEdit.h"
#include "TcxEditButtons.h"
#include "TcxInplaceEditList.h"
#include "TcxMaskEdit.h"
#include "TcxSpinEdit.h"
#include "TextFilterHelpers.h"
#include "ValueTypes.h"

namespace {

using FilterHelperTest = EditorsTest;

TEST_F(FilterHelperTest, OperatorsHaveAPlaceInTheList) {
  EXPECT_EQ(GetFilterOperatorCaption(fokIsNotNull), "is not blank");
  EXPECT_EQ(GetFilterOperatorCaption(fokFuture), "is future");
  for (int index = 0; index < 34; ++index)
    EXPECT_EQ(FilterOperatorKindToControlOperator(FilterControlOperatorToKind(index, false)),
              index);
  EXPECT_EQ(FilterControlOperatorToKind(7, false), fokNotLike);
  EXPECT_EQ(FilterControlOperatorToKind(8, false), fokBetween);
  EXPECT_EQ(FilterControlOperatorToKind(1, true), fokIsNotNull);
}

TEST_F(FilterHelperTest, EachKindOfEditorHasItsHelper) {
  const auto helperOf = [](ClassRef<TcxCustomEditProperties> properties) {
    return FilterEditsController()->GetHelperClass(properties);
  };
  EXPECT_EQ(helperOf(TcxTextEditProperties::Class()), TcxFilterTextEditHelper::Class());
  EXPECT_EQ(helperOf(TcxButtonEditProperties::Class()), TcxFilterMaskEditHelper::Class());
  EXPECT_EQ(helperOf(TcxSpinEditProperties::Class()), TcxFilterSpinEditHelper::Class());
}

TEST_F(FilterHelperTest, OffersWhatFitsTheValues) {
  const auto properties = Owned<TcxMaskEditProperties>(
      New<TcxMaskEditProperties>(&TcxMaskEditProperties::CreateOwned, nullptr));
  const auto helper = TcxFilterMaskEditHelper::Class();
  const auto operators = [&](TcxValueTypeClass type, bool extended) {
    return helper->GetOperatorSet(properties.get(), type, extended);
  };
  EXPECT_EQ(operators(TcxIntegerValueType::Class(), false), kComparingOperators);
  EXPECT_TRUE(operators(TcxStringValueType::Class(), false).Has(fokLike));
  EXPECT_TRUE(operators(TcxStringValueType::Class(), true).Has(fokNotInList));
  properties->SetEditMask("00");
  EXPECT_FALSE(operators(TcxStringValueType::Class(), false).Has(fokLike));
}

TEST_F(FilterHelperTest, ValuesTakeTheTypeOfTheColumn) {
  const auto check = [](Variant value, TcxFilterOperatorKind kind, TcxValueTypeClass type) {
    CheckFilterValue(value, kind, TcxFilterTextEditHelper::Class(), type);
    return value;
  };
  EXPECT_TRUE(check("", fokEqual, TcxIntegerValueType::Class()).IsNull());
  EXPECT_EQ(check("", fokEqual, TcxStringValueType::Class()), Variant(""));
  EXPECT_EQ(check("12", fokEqual, TcxIntegerValueType::Class()).Code(), varInteger);
  EXPECT_THROW(check("x", fokEqual, TcxIntegerValueType::Class()), EcxFilterControlError);
  EXPECT_EQ(check("x%", fokLike, TcxIntegerValueType::Class()), Variant("x%"));
}

TEST_F(FilterHelperTest, AValueIsEnteredAsInTheColumn) {
  TForm* form = MakeForm(200, 100);
  auto* column = New<TcxButtonEdit>(form);
  column->Properties()->SetMaskKind(emkRegExpr);
  column->Properties()->SetEditMask(R"(\d+)");
  column->Properties()->SetReadOnly(true);
  const auto list = MakeOwned<TcxInplaceEditList>(form);
  for (TcxInplaceEditList* editList : {list.get(), static_cast<TcxInplaceEditList*>(nullptr)}) {
    const Owned<TcxCustomEdit> edit(
        CreateFilterValueEdit(TcxFilterMaskEditHelper::Class(), column->Properties(), editList));
    const auto* properties = static_cast<TcxMaskEdit*>(edit.get())->Properties();
    EXPECT_EQ(properties->MaskKind(), emkRegExprEx);
    EXPECT_EQ(properties->EditMask(), R"(\d+)");
    EXPECT_FALSE(properties->ReadOnly());
    EXPECT_EQ(properties->Buttons()->Count(), 0);
  }
}

}  // namespace
