#pragma once

#include <string>

class TdxBar;
class TdxBarManager;

enum class BarNameUse { AddToolbar, RenameToolbar, AddCategory, InsertCategory, RenameCategory };

// Asks for the name of a toolbar or of a category; false when the user gives none, or the
// manager has gone meanwhile. A toolbar gets none that another bar than `own` has.
bool AskBarName(BarNameUse use, std::string& name, TdxBarManager* manager, TdxBar* own = nullptr);
