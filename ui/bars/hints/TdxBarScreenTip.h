#pragma once

#include "TcxComponentCollection.h"

// A rich hint.
class TdxBarScreenTip : public TcxComponentCollectionItem {
  CLASS(TdxBarScreenTip, TcxComponentCollectionItem)
};
