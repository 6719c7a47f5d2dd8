#include "GridUnits.h"

#include "ClassRegistry.h"
#include "cxGrid.h"

std::span<const Unit> GridUnits() {
  static const std::initializer_list<ClassRef<TPersistent>> classes = {
      TcxGrid::Class(), TcxGridLevel::Class(), TcxGridTableView::Class(), TcxGridColumn::Class(),
      TcxGridTableViewStyleSheet::Class()};
  static constexpr Unit units[] = {
      {"cxGrid", [] { RegisterClasses(classes); }, [] { UnRegisterClasses(classes); }}};
  return units;
}
