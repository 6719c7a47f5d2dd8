#include "DataUnits.h"

#include "DataStrings.h"
#include "FilterStrings.h"
#include "FoundationUnits.h"
#include "LibraryStrings.h"
#include "TcxFormatController.h"
#include "ValueTypes.h"

const UnitList& DataUnits() {
  static constexpr Unit units[] = {
      STRINGS_UNIT("cxFilterConsts", "Filter strings", FILTER_STRINGS),
      STRINGS_UNIT("cxDataConsts", "Data controller strings", DATA_STRINGS),
      {"cxDataStorage", &RegisterValueTypes, &UnregisterValueTypes},
      STRINGS_UNIT("cxLibraryStrs", "Library strings", LIBRARY_STRINGS),
      {"cxFormats", &StartFormatController, &StopFormatController},
  };
  static const UnitList list(units, {&FoundationUnits()});
  return list;
}
