#pragma once

#include "ResourceStrings.h"

// The texts of the data controller's errors.
#define DATA_STRINGS(S)                                                           \
  S(cxSDataReadError, "Stream read error")                                        \
  S(cxSDataWriteError, "Stream write error")                                      \
  S(cxSDataItemExistError, "Item already exists")                                 \
  S(cxSDataRecordIndexError, "RecordIndex out of range")                          \
  S(cxSDataItemIndexError, "ItemIndex out of range")                              \
  S(cxSDataProviderModeError, "This operation is not supported in provider mode") \
  S(cxSDataInvalidStreamFormat, "Invalid stream format")                          \
  S(cxSDataRowIndexError, "RowIndex out of range")                                \
  S(cxSDataCustomDataSourceInvalidCompare, "GetInfoForCompare not implemented")   \
  S(cxSDBDetailFilterControllerNotFound, "DetailFilterController not found")      \
  S(cxSDBNotInGridMode, "DataController not in GridMode")                         \
  S(cxSDBKeyFieldNotFound, "Key Field not found")
DATA_STRINGS(RESOURCE_STRING)
