#include "GridUnits.h"

#include "ClassRegistry.h"
#include "EditorsExtendedUnits.h"
#include "GridStrings.h"
#include "cxGrid.h"

const UnitList& GridUnits() {
  static const std::initializer_list<ClassRef<TPersistent>> classes = {
      TcxGrid::Class(), TcxGridLevel::Class(), TcxGridTableView::Class(), TcxGridColumn::Class(),
      TcxGridTableViewStyleSheet::Class()};
  static constexpr Unit units[] = {
      STRINGS_UNIT("cxGridConsts", "Grid strings", GRID_STRINGS),
      {"cxGrid", [] { RegisterClasses(classes); }, [] { UnRegisterClasses(classes); }}};
  static const UnitList list(units, {&EditorsExtendedUnits()});
  return list;
}
