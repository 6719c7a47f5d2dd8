#include "LastWork.h"

int LastWork::count_ = 0;
