#include "TcxDataFilterValueList.h"

#include "FilterStrings.h"
#include "TcxCustomDataController.h"
#include "TcxDataFilterCriteria.h"

TcxDataFilterValueList::TcxDataFilterValueList(TcxDataFilterCriteria& criteria)
    : TcxFilterValueList(criteria), criteria_(criteria) {}

void TcxDataFilterValueList::Load(int item, bool initSortByText, bool filteredOnly) {
  TcxCustomDataController& controller = *criteria_.DataController();
  const auto addSpecial = [&](TcxFilterValueItemKind kind, const ResString& text) {
    Add(kind, Variant::Null(), ResourceStringText(text));
  };
  Clear();
  if (initSortByText) SortByText = controller.IsItemCompareAsString(item);
  addSpecial(vkAll, cxSFilterBoxAllCaption);
  addSpecial(vkCustom, cxSFilterBoxCustomCaption);

  const TcxCustomDataField* field = controller.ItemField(item);
  filteredOnly = filteredOnly && controller.GetDataRowCount() > 0;
  int count = filteredOnly ? controller.GetDataRowCount() : controller.GetRecordCount();
  // Of a window's few records the values would mislead.
  bool hasBlanks = controller.IsProviderNavigationMode();
  if (hasBlanks) count = 0;
  std::vector<TcxFilterValueItem> values;
  for (int i = 0; i < count; ++i) {
    const TcxRecordIndex record = filteredOnly ? controller.GetDataRecordIndex(i) : i;
    Variant value = controller.GetFilterValue(record, field);
    if (criteria_.IsNullForFilter(value))
      hasBlanks = true;
    else
      values.push_back({vkValue, std::move(value), controller.GetFilterDisplayText(record, item)});
  }

  // A filter for what is not blank has taken the blank ones away; it stays on offer.
  TcxFilterCriteriaItem* condition = criteria_.FindItemForItemLink(controller.GetItem(item));
  const bool asksForNonBlanks =
      filteredOnly && condition && condition->EffectiveKind() == ckIsNotNull;
  AddValues(std::move(values));
  // After them, as these take no room from the values.
  if (hasBlanks) addSpecial(vkBlanks, cxSFilterBoxBlanksCaption);
  if (hasBlanks || asksForNonBlanks) addSpecial(vkNonBlanks, cxSFilterBoxNonBlanksCaption);
  criteria_.OnGetValueList(&criteria_, item, this);
}
