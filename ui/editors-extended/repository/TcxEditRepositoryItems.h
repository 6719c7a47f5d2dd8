#pragma once

#include "Published.h"
#include "TcxBlobEdit.h"
#include "TcxButtonEdit.h"
#include "TcxCalcEdit.h"
#include "TcxCheckBox.h"
#include "TcxComboBox.h"
#include "TcxCurrencyEdit.h"
#include "TcxDateEdit.h"
#include "TcxEditRepositoryItem.h"
#include "TcxHyperLinkEdit.h"
#include "TcxImage.h"
#include "TcxImageComboBox.h"
#include "TcxLabel.h"
#include "TcxMRUEdit.h"
#include "TcxMaskEdit.h"
#include "TcxMemo.h"
#include "TcxPopupEdit.h"
#include "TcxProgressBar.h"
#include "TcxRadioGroup.h"
#include "TcxSpinEdit.h"
#include "TcxTextEdit.h"
#include "TcxTimeEdit.h"

// One class of repository items for each kind of editor, which differ in their properties alone.
#define REPOSITORY_ITEM(Name, PropertiesClass)                                                   \
  class Name : public TcxEditRepositoryItem {                                                    \
    PUBLISHED_CLASS(Name, TcxEditRepositoryItem)                                                 \
   public:                                                                                       \
    ClassRef<TcxCustomEditProperties> GetPropertiesClass() override {                            \
      return PropertiesClass::Class();                                                           \
    }                                                                                            \
    PropertiesClass* Properties() const { return As<PropertiesClass>(Inherited::Properties()); } \
    void SetProperties(PropertiesClass* value) { Inherited::SetProperties(value); }              \
  };                                                                                             \
  inline std::span<const Published> Name::PublishedItems() {                                     \
    static constexpr Published items[] = {PROPERTY(Properties)};                                 \
    return items;                                                                                \
  }

REPOSITORY_ITEM(TcxEditRepositoryTextItem, TcxTextEditProperties)
REPOSITORY_ITEM(TcxEditRepositoryButtonItem, TcxButtonEditProperties)
REPOSITORY_ITEM(TcxEditRepositoryComboBoxItem, TcxComboBoxProperties)
REPOSITORY_ITEM(TcxEditRepositoryMaskItem, TcxMaskEditProperties)
REPOSITORY_ITEM(TcxEditRepositoryPopupItem, TcxPopupEditProperties)
REPOSITORY_ITEM(TcxEditRepositorySpinItem, TcxSpinEditProperties)
// calculator
REPOSITORY_ITEM(TcxEditRepositoryCalcItem, TcxCalcEditProperties)
// checks
REPOSITORY_ITEM(TcxEditRepositoryCheckBoxItem, TcxCheckBoxProperties)
// dates
REPOSITORY_ITEM(TcxEditRepositoryDateItem, TcxDateEditProperties)
REPOSITORY_ITEM(TcxEditRepositoryTimeItem, TcxTimeEditProperties)
// groups
REPOSITORY_ITEM(TcxEditRepositoryRadioGroupItem, TcxRadioGroupProperties)
// numbers
REPOSITORY_ITEM(TcxEditRepositoryCurrencyItem, TcxCurrencyEditProperties)
// pictures
REPOSITORY_ITEM(TcxEditRepositoryBlobItem, TcxBlobEditProperties)
REPOSITORY_ITEM(TcxEditRepositoryImageItem, TcxImageProperties)
// lists
REPOSITORY_ITEM(TcxEditRepositoryImageComboBoxItem, TcxImageComboBoxProperties)
REPOSITORY_ITEM(TcxEditRepositoryMRUItem, TcxMRUEditProperties)
// shown
REPOSITORY_ITEM(TcxEditRepositoryLabelItem, TcxLabelProperties)
REPOSITORY_ITEM(TcxEditRepositoryProgressBarItem, TcxProgressBarProperties)
// texts
REPOSITORY_ITEM(TcxEditRepositoryMemoItem, TcxMemoProperties)
REPOSITORY_ITEM(TcxEditRepositoryHyperLinkItem, TcxHyperLinkEditProperties)
