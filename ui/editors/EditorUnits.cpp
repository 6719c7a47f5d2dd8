#include "EditorUnits.h"

#include "ClassRegistry.h"
#include "DataUnits.h"
#include "DropDownFilterHelpers.h"
#include "EditRegistry.h"
#include "EditorKinds.h"
#include "EditorStrings.h"
#include "FilterBuilderStrings.h"
#include "TcxButtonEdit.h"
#include "TcxComboBox.h"
#include "TcxListBox.h"
#include "TcxMaskEdit.h"
#include "TcxPopupEdit.h"
#include "TcxSpinEdit.h"
#include "TcxTextEdit.h"

namespace {

std::span<const EditorKind> EditorKinds() {
  static const EditorKind kinds[] = {
      {TcxTextEditProperties::Class(), &scxSEditRepositoryTextItem, TcxTextEdit::Class(),
       TcxFilterTextEditHelper::Class()},
      {TcxMaskEditProperties::Class(), &scxSEditRepositoryMaskItem, TcxMaskEdit::Class(),
       TcxFilterMaskEditHelper::Class()},
      {TcxButtonEditProperties::Class(), &scxSEditRepositoryButtonItem, TcxButtonEdit::Class(), {}},
      {TcxSpinEditProperties::Class(), &scxSEditRepositorySpinItem, TcxSpinEdit::Class(),
       TcxFilterSpinEditHelper::Class()},
      {TcxComboBoxProperties::Class(), &scxSEditRepositoryComboBoxItem, TcxComboBox::Class(),
       TcxFilterComboBoxHelper::Class()},
      {TcxPopupEditProperties::Class(), &scxSEditRepositoryPopupItem, TcxPopupEdit::Class(), {}},
  };
  return kinds;
}

void StartEditors() {
  StartEditRegistry();
  StartFilterEdits();
  RegisterEditorKinds(EditorKinds());
  RegisterClasses(
      {TcxEditStyleController::Class(), TcxEditRepository::Class(), TcxListBox::Class()});
}

void StopEditors() {
  UnRegisterClasses(
      {TcxEditStyleController::Class(), TcxEditRepository::Class(), TcxListBox::Class()});
  UnregisterEditorKinds(EditorKinds());
  StopFilterEdits();
  StopEditRegistry();
}

}  // namespace

const UnitList& EditorUnits() {
  static constexpr Unit units[] = {
      STRINGS_UNIT("cxEditConsts", "Editor strings", EDITOR_STRINGS),
      STRINGS_UNIT("cxFilterControlStrs", "Filter builder strings", FILTER_BUILDER_STRINGS),
      {"cxEdit", &StartDefaultEditStyles, &StopDefaultEditStyles},
      {"cxTextEdit", &StartEditors, &StopEditors},
  };
  static const UnitList list(units, {&DataUnits()});
  return list;
}
