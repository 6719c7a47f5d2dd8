#pragma once

// Styles, sets and sheets of styles, and the repository that holds them.
#include "TcxStyle.h"
#include "TcxStyleRepository.h"
#include "TcxStyleSheet.h"
#include "TcxStyles.h"
