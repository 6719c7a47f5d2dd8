#pragma once

// The data controller with all its parts, for its users.
#include "TcxCustomDataController.h"
#include "TcxCustomDataRelation.h"
#include "TcxCustomDataSource.h"
#include "TcxDataFilterCriteria.h"
#include "TcxDataFilterValueList.h"
#include "TcxDataSummary.h"
#include "ValueTypes.h"
