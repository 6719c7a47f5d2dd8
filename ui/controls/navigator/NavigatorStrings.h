#pragma once

#include "ResourceStrings.h"

// The hints of the navigator's buttons, in their order.
#define NAVIGATOR_HINTS(S)                         \
  S(cxNavigatorHint_First, "First record")         \
  S(cxNavigatorHint_PriorPage, "Prior page")       \
  S(cxNavigatorHint_Prior, "Prior record")         \
  S(cxNavigatorHint_Next, "Next record")           \
  S(cxNavigatorHint_NextPage, "Next page")         \
  S(cxNavigatorHint_Last, "Last record")           \
  S(cxNavigatorHint_Insert, "Insert record")       \
  S(cxNavigatorHint_Append, "Append record")       \
  S(cxNavigatorHint_Delete, "Delete record")       \
  S(cxNavigatorHint_Edit, "Edit record")           \
  S(cxNavigatorHint_Post, "Post edit")             \
  S(cxNavigatorHint_Cancel, "Cancel edit")         \
  S(cxNavigatorHint_Refresh, "Refresh data")       \
  S(cxNavigatorHint_SaveBookmark, "Save Bookmark") \
  S(cxNavigatorHint_GotoBookmark, "Goto Bookmark") \
  S(cxNavigatorHint_Filter, "Filter data")
#define NAVIGATOR_STRINGS(S) \
  NAVIGATOR_HINTS(S)         \
  S(cxNavigator_DeleteRecordQuestion, "Delete record?")
NAVIGATOR_STRINGS(RESOURCE_STRING)
