#include "DataUnits.h"

#include "DataStrings.h"
#include "FilterStrings.h"
#include "LibraryStrings.h"
#include "TcxFormatController.h"
#include "ValueTypes.h"

std::span<const Unit> DataUnits() {
  static constexpr Unit units[] = {
      STRINGS_UNIT("cxFilterConsts", "Filter strings", FILTER_STRINGS),
      STRINGS_UNIT("cxDataConsts", "Data controller strings", DATA_STRINGS),
      {"cxDataStorage", &RegisterValueTypes, &UnregisterValueTypes},
      STRINGS_UNIT("cxLibraryStrs", "Library strings", LIBRARY_STRINGS),
      {"cxFormats", &StartFormatController, &StopFormatController},
  };
  return units;
}
