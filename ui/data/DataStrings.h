#pragma once

#include "ResourceStrings.h"

// The texts of the data controller's errors.
inline constexpr ResString cxSDataReadError{"cxSDataReadError", "Stream read error"};
inline constexpr ResString cxSDataWriteError{"cxSDataWriteError", "Stream write error"};
inline constexpr ResString cxSDataItemExistError{"cxSDataItemExistError", "Item already exists"};
inline constexpr ResString cxSDataRecordIndexError{"cxSDataRecordIndexError",
                                                   "RecordIndex out of range"};
inline constexpr ResString cxSDataItemIndexError{"cxSDataItemIndexError", "ItemIndex out of range"};
inline constexpr ResString cxSDataProviderModeError{
    "cxSDataProviderModeError", "This operation is not supported in provider mode"};
inline constexpr ResString cxSDataInvalidStreamFormat{"cxSDataInvalidStreamFormat",
                                                      "Invalid stream format"};
inline constexpr ResString cxSDataRowIndexError{"cxSDataRowIndexError", "RowIndex out of range"};
inline constexpr ResString cxSDataCustomDataSourceInvalidCompare{
    "cxSDataCustomDataSourceInvalidCompare", "GetInfoForCompare not implemented"};
inline constexpr ResString cxSDBDetailFilterControllerNotFound{
    "cxSDBDetailFilterControllerNotFound", "DetailFilterController not found"};
inline constexpr ResString cxSDBNotInGridMode{"cxSDBNotInGridMode",
                                              "DataController not in GridMode"};
inline constexpr ResString cxSDBKeyFieldNotFound{"cxSDBKeyFieldNotFound", "Key Field not found"};
