#pragma once

#include <vector>

class TdxBarComponent;
class TdxBarGroup;

// Asks a designer what else belongs to the group.
std::vector<TdxBarComponent*> AskGroupMembers(TdxBarGroup* group);
