#pragma once

// The grid, for its users.
#include "TcxGrid.h"
#include "TcxGridColumn.h"
#include "TcxGridLevel.h"
#include "TcxGridTableView.h"
