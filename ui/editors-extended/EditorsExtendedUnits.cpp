#include "EditorsExtendedUnits.h"

#include "CheckGlyph.h"
#include "ChoiceFilterHelpers.h"
#include "ClassRegistry.h"
#include "DefaultEditors.h"
#include "EditorKinds.h"
#include "EditorUnits.h"
#include "ExtendedEditorStrings.h"
#include "Resources.h"
#include "TcxBlobEditView.h"
#include "TcxCheckListBox.h"
#include "TcxEditRepositoryItems.h"
#include "UiControlUnits.h"

std::span<const Resource> EditorsExtendedAssets();

namespace {

std::span<const EditorKind> EditorKinds() {
  static const EditorKind kinds[] = {
      // calculator
      {TcxCalcEditProperties::Class(), &scxSEditRepositoryCalcItem, TcxCalcEdit::Class(),
       TcxFilterCalcEditHelper::Class(), TcxEditRepositoryCalcItem::Class()},
      // checks
      {TcxCheckBoxProperties::Class(), &scxSEditRepositoryCheckBoxItem, TcxCheckBox::Class(),
       TcxFilterCheckBoxHelper::Class(), TcxEditRepositoryCheckBoxItem::Class()},
      // dates
      {TcxDateEditProperties::Class(), &scxSEditRepositoryDateItem, TcxDateEdit::Class(),
       TcxFilterDateEditHelper::Class(), TcxEditRepositoryDateItem::Class()},
      {TcxTimeEditProperties::Class(), &scxSEditRepositoryTimeItem, TcxTimeEdit::Class(),
       TcxFilterTimeEditHelper::Class(), TcxEditRepositoryTimeItem::Class()},
      // groups
      {TcxRadioGroupProperties::Class(), &scxSEditRepositoryRadioGroupItem, TcxRadioGroup::Class(),
       TcxFilterRadioGroupHelper::Class(), TcxEditRepositoryRadioGroupItem::Class()},
      // numbers
      {TcxCurrencyEditProperties::Class(), &scxSEditRepositoryCurrencyItem,
       TcxCurrencyEdit::Class(), TcxFilterCurrencyEditHelper::Class(),
       TcxEditRepositoryCurrencyItem::Class()},
      // pictures
      {TcxBlobEditProperties::Class(), &scxSEditRepositoryBlobItem, TcxBlobEdit::Class(), nullptr,
       TcxEditRepositoryBlobItem::Class()},
      {TcxImageProperties::Class(), &scxSEditRepositoryImageItem, TcxImage::Class(), nullptr,
       TcxEditRepositoryImageItem::Class()},
      // lists
      {TcxImageComboBoxProperties::Class(), &scxSEditRepositoryImageComboBoxItem,
       TcxImageComboBox::Class(), TcxFilterImageComboBoxHelper::Class(),
       TcxEditRepositoryImageComboBoxItem::Class()},
      {TcxMRUEditProperties::Class(), &scxSEditRepositoryMRUItem, TcxMRUEdit::Class(),
       TcxFilterTextEditHelper::Class(), TcxEditRepositoryMRUItem::Class()},
      // shown
      {TcxLabelProperties::Class(), &scxSEditRepositoryLabelItem, TcxLabel::Class(),
       TcxFilterTextEditHelper::Class(), TcxEditRepositoryLabelItem::Class()},
      {TcxProgressBarProperties::Class(), &scxSEditRepositoryProgressBarItem,
       TcxProgressBar::Class(), TcxFilterProgressBarHelper::Class(),
       TcxEditRepositoryProgressBarItem::Class()},
      // texts
      {TcxHyperLinkEditProperties::Class(), &scxSEditRepositoryHyperLinkItem,
       TcxHyperLinkEdit::Class(), TcxFilterHyperLinkEditHelper::Class(),
       TcxEditRepositoryHyperLinkItem::Class()},
      {TcxMemoProperties::Class(), &scxSEditRepositoryMemoItem, TcxMemo::Class(),
       TcxFilterMemoHelper::Class(), TcxEditRepositoryMemoItem::Class()},
  };
  return kinds;
}

// What else a form can hold.
std::span<const ClassRef<TPersistent>> OtherClasses() {
  static const ClassRef<TPersistent> classes[] = {
      TcxEditRepositoryTextItem::Class(),
      TcxEditRepositoryButtonItem::Class(),
      TcxEditRepositoryComboBoxItem::Class(),
      TcxEditRepositoryMaskItem::Class(),
      TcxEditRepositoryPopupItem::Class(),
      TcxEditRepositorySpinItem::Class(),
      TcxCheckListBox::Class(),
      TcxRadioButton::Class(),
  };
  return classes;
}

void StartEditors() {
  RegisterEditorKinds(EditorKinds());
  for (ClassRef<TPersistent> other : OtherClasses()) RegisterClass(other);
  StartDefaultEditors();
}

void StopEditors() {
  StopDefaultEditors();
  for (ClassRef<TPersistent> other : OtherClasses()) UnRegisterClass(other);
  UnregisterEditorKinds(EditorKinds());
}

}  // namespace

const UnitList& EditorsExtendedUnits() {
  static constexpr Unit units[] = {
      STRINGS_UNIT("cxEditConsts", "Extended editor strings", EXTENDED_EDITOR_STRINGS),
      STRINGS_UNIT("cxExtEditConsts", "Extra editor strings", EXTRA_EDITOR_STRINGS),
      {"cxCheckBox", &StartCheckGlyphs, &StopCheckGlyphs},
      {"cxImage",
       [] {
         RegisterResources(EditorsExtendedAssets());
         StartPictureMenu();
       },
       &StopPictureMenu},
      {"cxBlobEdit", &StartBlobIcons, &StopBlobIcons},
      {"cxExtendedEditors", &StartEditors, &StopEditors},
  };
  static const UnitList list(units, {&EditorUnits(), &UiControlUnits()});
  return list;
}
