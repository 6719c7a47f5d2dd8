#pragma once

#include "ResourceStrings.h"

// What a filter builder says. The library has all that one needs for its editors (see
// TcxFilterEditHelper.h), not the builder itself.
// clang-format off
#define FILTER_BUILDER_STRINGS(S)                                                            \
  S(cxSFilterBoolOperatorAnd, "AND")                                                         \
  S(cxSFilterBoolOperatorOr, "OR")                                                           \
  S(cxSFilterBoolOperatorNotAnd, "NOT AND")                                                  \
  S(cxSFilterBoolOperatorNotOr, "NOT OR")                                                    \
  S(cxSFilterRootButtonCaption, "Filter")                                                    \
  S(cxSFilterAddCondition, "Add &Condition")                                                 \
  S(cxSFilterAddGroup, "Add &Group")                                                         \
  S(cxSFilterRemoveRow, "&Remove Row")                                                       \
  S(cxSFilterClearAll, "Clear &All")                                                         \
  S(cxSFilterFooterAddCondition, "press the button to add a new condition")                  \
  S(cxSFilterGroupCaption, "applies to the following conditions")                            \
  S(cxSFilterRootGroupCaption, "<root>")                                                     \
  S(cxSFilterControlNullString, "<empty>")                                                   \
  S(cxSFilterErrorBuilding, "Can't build filter from source")                                \
  S(cxSFilterDialogCaption, "Custom Filter")                                                 \
  S(cxSFilterDialogInvalidValue, "Invalid value")                                            \
  S(cxSFilterDialogUse, "Use")                                                               \
  S(cxSFilterDialogSingleCharacter, "to represent any single character")                     \
  S(cxSFilterDialogCharactersSeries, "to represent any series of characters")                \
  S(cxSFilterDialogOperationAnd, "AND")                                                      \
  S(cxSFilterDialogOperationOr, "OR")                                                        \
  S(cxSFilterDialogRows, "Show rows where:")                                                 \
  S(cxSFilterControlDialogCaption, "Filter builder")                                         \
  S(cxSFilterControlDialogNewFile, "untitled.flt")                                           \
  S(cxSFilterControlDialogOpenDialogCaption, "Open an existing filter")                      \
  S(cxSFilterControlDialogSaveDialogCaption, "Save the active filter to file")               \
  S(cxSFilterControlDialogActionSaveCaption, "&Save As...")                                  \
  S(cxSFilterControlDialogActionSaveHint, "Save As|Saves the active filter with a new name") \
  S(cxSFilterControlDialogActionOpenCaption, "&Open...")                                     \
  S(cxSFilterControlDialogActionOpenHint, "Open|Opens an existing filter")                   \
  S(cxSFilterControlDialogActionApplyCaption, "&Apply")                                      \
  S(cxSFilterControlDialogActionOkCaption, "OK")                                             \
  S(cxSFilterControlDialogActionCancelCaption, "Cancel")                                     \
  S(cxSFilterControlDialogFileExt, "flt")                                                    \
  S(cxSFilterControlDialogFileFilter, "Filters (*.flt)|*.flt")
// clang-format on

FILTER_BUILDER_STRINGS(RESOURCE_STRING)
