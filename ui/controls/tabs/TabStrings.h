#pragma once

#include "ResourceStrings.h"

#define TAB_STRINGS(S)                                                                            \
  S(scxPCImageListIndexError, "Index (%d) must be between 0 and %d")                              \
  S(scxPCNoBaseImages, "BaseImages is not assigned")                                              \
  S(scxPCNoRegisteredStyles, "There are no styles registered")                                    \
  S(scxPCPageIndexError, "%d is an invalid PageIndex value.  PageIndex must be between 0 and %d") \
  S(scxPCPainterClassError, "PCPainterClass is nil")                                              \
  S(scxPCStandardStyleError, "%s is an unsupported standard style")                               \
  S(scxPCStyleNameError, "%s is an unregistered style name")                                      \
  S(scxPCTabCountEqualsZero, "Tabs.Count = 0")                                                    \
  S(scxPCTabIndexError, "Tab's index (%d) out of bounds")                                         \
  S(scxPCTabVisibleIndexOutsOfBounds, "TabVisibleIndex (%d) must be between 0 and %d")            \
  S(scxPCVisibleTabListEmpty, "There are no visible tabs")                                        \
  S(scxPCAllowRotateError, "%s style does not support rotation of tabs")
TAB_STRINGS(RESOURCE_STRING)
