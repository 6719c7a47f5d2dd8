#pragma once

#include <unordered_set>

class TcxCustomEditProperties;

// All properties of editors that live: who provides values for some of them finds them here.
std::unordered_set<TcxCustomEditProperties*>& LiveEditProperties();
