#include "AnchorScrolling.h"

void ScrollFromAnchor(TcxControl*) {}
