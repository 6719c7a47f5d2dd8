#include "EditorUnits.h"

#include "ClassRegistry.h"
#include "EditRegistry.h"
#include "EditorStrings.h"
#include "TcxButtonEdit.h"
#include "TcxListBox.h"
#include "TcxMaskEdit.h"
#include "TcxSpinEdit.h"
#include "TcxTextEdit.h"

namespace {

struct EditorKind {
  ClassRef<TPersistent> properties;
  const ResString* caption;
  ClassRef<TPersistent> control;
};

std::span<const EditorKind> EditorKinds() {
  static const EditorKind kinds[] = {
      {TcxTextEditProperties::Class(), &scxSEditRepositoryTextItem, TcxTextEdit::Class()},
      {TcxMaskEditProperties::Class(), &scxSEditRepositoryMaskItem, TcxMaskEdit::Class()},
      {TcxButtonEditProperties::Class(), &scxSEditRepositoryButtonItem, TcxButtonEdit::Class()},
      {TcxSpinEditProperties::Class(), &scxSEditRepositorySpinItem, TcxSpinEdit::Class()},
  };
  return kinds;
}

void StartEditors() {
  StartEditRegistry();
  for (const EditorKind& kind : EditorKinds()) {
    EditPropertiesClassRegistry()->RegisterWithDescription(kind.properties,
                                                           ResourceStringText(*kind.caption));
    RegisterClass(kind.control);
  }
  RegisterClasses(
      {TcxEditStyleController::Class(), TcxEditRepository::Class(), TcxListBox::Class()});
}

void StopEditors() {
  UnRegisterClasses(
      {TcxEditStyleController::Class(), TcxEditRepository::Class(), TcxListBox::Class()});
  for (const EditorKind& kind : EditorKinds()) UnRegisterClass(kind.control);
  StopEditRegistry();
}

}  // namespace

std::span<const Unit> EditorUnits() {
  static constexpr Unit units[] = {
      STRINGS_UNIT("cxEditConsts", "Editor strings", EDITOR_STRINGS),
      {"cxEdit", &StartDefaultEditStyles, &StopDefaultEditStyles},
      {"cxTextEdit", &StartEditors, &StopEditors},
  };
  return units;
}
