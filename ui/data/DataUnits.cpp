#include "DataUnits.h"

#include "DataStrings.h"
#include "FilterStrings.h"
#include "LibraryStrings.h"
#include "TcxFormatController.h"
#include "ValueTypes.h"

namespace {

template <const ResString&... Strings>
void AddStrings(TdxProductResourceStrings& product) {
  (product.AddResString(Strings), ...);
}

void RegisterStrings(const char* name, TdxProductResourceStrings::InitRoutine init) {
  ResourceStringsRepositoryInstance()->RegisterProduct(name, init);
}

void UnregisterStrings(const char* name) {
  if (auto* repository = ResourceStringsRepositoryInstance()) repository->UnregisterProduct(name);
}

constexpr const char* kFilterStrings = "Filter strings";
constexpr const char* kDataStrings = "Data controller strings";
constexpr const char* kLibraryStrings = "Library strings";

void StartFilterStrings() {
  RegisterStrings(
      kFilterStrings,
      &AddStrings<
          cxSFilterOperatorEqual, cxSFilterOperatorNotEqual, cxSFilterOperatorLess,
          cxSFilterOperatorLessEqual, cxSFilterOperatorGreater, cxSFilterOperatorGreaterEqual,
          cxSFilterOperatorLike, cxSFilterOperatorNotLike, cxSFilterOperatorBetween,
          cxSFilterOperatorNotBetween, cxSFilterOperatorInList, cxSFilterOperatorNotInList,
          cxSFilterOperatorYesterday, cxSFilterOperatorToday, cxSFilterOperatorTomorrow,
          cxSFilterOperatorLast7Days, cxSFilterOperatorLastWeek, cxSFilterOperatorLast14Days,
          cxSFilterOperatorLastTwoWeeks, cxSFilterOperatorLast30Days, cxSFilterOperatorLastMonth,
          cxSFilterOperatorLastYear, cxSFilterOperatorPast, cxSFilterOperatorThisWeek,
          cxSFilterOperatorThisMonth, cxSFilterOperatorThisYear, cxSFilterOperatorNext7Days,
          cxSFilterOperatorNextWeek, cxSFilterOperatorNext14Days, cxSFilterOperatorNextTwoWeeks,
          cxSFilterOperatorNext30Days, cxSFilterOperatorNextMonth, cxSFilterOperatorNextYear,
          cxSFilterOperatorFuture, cxSFilterAndCaption, cxSFilterOrCaption, cxSFilterNotCaption,
          cxSFilterBlankCaption, cxSFilterOperatorIsNull, cxSFilterOperatorIsNotNull,
          cxSFilterOperatorBeginsWith, cxSFilterOperatorDoesNotBeginWith, cxSFilterOperatorEndsWith,
          cxSFilterOperatorDoesNotEndWith, cxSFilterOperatorContains,
          cxSFilterOperatorDoesNotContain, cxSFilterBoxAllCaption, cxSFilterBoxCustomCaption,
          cxSFilterBoxBlanksCaption, cxSFilterBoxNonBlanksCaption>);
}

void StartDataStrings() {
  RegisterStrings(
      kDataStrings,
      &AddStrings<cxSDataReadError, cxSDataWriteError, cxSDataItemExistError,
                  cxSDataRecordIndexError, cxSDataItemIndexError, cxSDataProviderModeError,
                  cxSDataInvalidStreamFormat, cxSDataRowIndexError,
                  cxSDataCustomDataSourceInvalidCompare, cxSDBDetailFilterControllerNotFound,
                  cxSDBNotInGridMode, cxSDBKeyFieldNotFound>);
}

void StartLibraryStrings() {
  RegisterStrings(
      kLibraryStrings,
      &AddStrings<scxCantCreateRegistryKey, scxCantOpenRegistryKey, scxErrorStoreObject,
                  scxConverterCantCreateStyleRepository, cxSDateToday, cxSDateYesterday,
                  cxSDateTomorrow, cxSDateSunday, cxSDateMonday, cxSDateTuesday, cxSDateWednesday,
                  cxSDateThursday, cxSDateFriday, cxSDateSaturday, cxSDateFirst, cxSDateSecond,
                  cxSDateThird, cxSDateFourth, cxSDateFifth, cxSDateSixth, cxSDateSeventh,
                  cxSDateBOM, cxSDateEOM, cxSDateNow>);
}

}  // namespace

std::span<const Unit> DataUnits() {
  static constexpr Unit units[] = {
      {"cxFilterConsts", &StartFilterStrings, [] { UnregisterStrings(kFilterStrings); }},
      {"cxDataConsts", &StartDataStrings, [] { UnregisterStrings(kDataStrings); }},
      {"cxDataStorage", &RegisterValueTypes, &UnregisterValueTypes},
      {"cxLibraryStrs", &StartLibraryStrings, [] { UnregisterStrings(kLibraryStrings); }},
      {"cxFormats", &StartFormatController, &StopFormatController},
  };
  return units;
}
