#pragma once

#include "ResourceStrings.h"

// What the editors of this folder say.
// clang-format off
#define EXTENDED_EDITOR_STRINGS(S)                                                                \
  S(cxSEditDateConvertError, "Could not convert to date")                                         \
  S(cxSEditTimeConvertError, "Could not convert to time")                                         \
  S(cxSEditCheckBoxChecked, "True")                                                               \
  S(cxSEditCheckBoxGrayed, "")                                                                    \
  S(cxSEditCheckBoxUnchecked, "False")                                                            \
  S(cxSRadioGroupDefaultCaption, "")                                                              \
  S(cxSTextTrue, "True")                                                                          \
  S(cxSTextFalse, "False")                                                                        \
  S(cxSBlobButtonOK, "&OK")                                                                       \
  S(cxSBlobButtonCancel, "&Cancel")                                                               \
  S(cxSBlobButtonClose, "&Close")                                                                 \
  S(cxSBlobMemo, "(MEMO)")                                                                        \
  S(cxSBlobMemoEmpty, "(memo)")                                                                   \
  S(cxSBlobPicture, "(PICTURE)")                                                                  \
  S(cxSBlobPictureEmpty, "(picture)")                                                             \
  S(cxSMenuItemCaptionCut, "Cu&t")                                                                \
  S(cxSMenuItemCaptionCopy, "&Copy")                                                              \
  S(cxSMenuItemCaptionPaste, "&Paste")                                                            \
  S(cxSMenuItemCaptionDelete, "&Delete")                                                          \
  S(cxSMenuItemCaptionLoad, "&Load...")                                                           \
  S(cxSMenuItemCaptionSave, "Save &As...")                                                        \
  S(cxSDatePopupClear, "Clear")                                                                   \
  S(cxSDatePopupNow, "Now")                                                                       \
  S(cxSDatePopupOK, "OK")                                                                         \
  S(cxSDatePopupToday, "Today")                                                                   \
  S(cxSDateError, "Invalid Date")                                                                 \
  S(scxSCalcError, "Error")                                                                       \
  S(scxSHyperLinkRefused, "This link can't be opened.")                                           \
  S(scxSHyperLinkPrefix, "http://")                                                               \
  S(scxSHyperLinkDoubleSlash, "//")                                                               \
  S(scxSEditRepositoryBlobItem, "BlobEdit|Represents the BLOB editor")                            \
  S(scxSEditRepositoryCalcItem,                                                                   \
    "CalcEdit|Represents an edit control with a dropdown calculator window")                      \
  S(scxSEditRepositoryCheckBoxItem,                                                               \
    "CheckBox|Represents a check box control that allows selecting an option")                    \
  S(scxSEditRepositoryCurrencyItem,                                                               \
    "CurrencyEdit|Represents an editor enabling editing currency data")                           \
  S(scxSEditRepositoryDateItem, "DateEdit|Represents an edit control with a dropdown calendar")   \
  S(scxSEditRepositoryHyperLinkItem,                                                              \
    "HyperLink|Represents a text editor with hyperlink functionality")                            \
  S(scxSEditRepositoryImageComboBoxItem,                                                          \
    "ImageComboBox|Represents an editor displaying the list of images and text strings "          \
    "within the dropdown window")                                                                 \
  S(scxSEditRepositoryImageItem, "Image|Represents an image editor")                              \
  S(scxSEditRepositoryMemoItem, "Memo|Represents an edit control that allows editing memo data")  \
  S(scxSEditRepositoryMRUItem,                                                                    \
    "MRUEdit|Represents a text editor displaying the list of most recently used items "           \
    "(MRU) within a dropdown window")                                                             \
  S(scxSEditRepositoryRadioGroupItem, "RadioGroup|Represents a group of radio buttons")           \
  S(scxSEditRepositoryTimeItem, "TimeEdit|Represents an editor displaying time values")

// For translators; most belong to editors that are not here.
#define EXTRA_EDITOR_STRINGS(S)                                                           \
  S(scxSEditRepositoryColorComboBoxItem,                                                          \
    "ColorComboBox |Represents a editor with color functionality")                                \
  S(scxSEditRepositoryFontNameComboBoxItem,                                                       \
    "FontNameComboBox |Represents a editor with font functionality")                              \
  S(scxSEditRepositoryLabelItem, "Label|Represents a Label")                                      \
  S(scxSEditRepositoryProgressBarItem, "ProgressBar|Represents a ProgressBar")                    \
  S(scxSEditRepositoryTrackBarItem, "TrackBar|Represents a TrackBar")                             \
  S(scxSEditRepositorySpinButtonItem, "SpinButton|Represents a SpinButton")                       \
  S(scxSEditRepositoryCheckComboBox, "CheckComboBox|Represents a CheckComboBox")                  \
  S(scxSEditRepositoryShellComboBoxItem,                                                          \
    "ShellComboBox|Represents a combo box with a dropdown shell tree view")                       \
  S(scxSEditRepositoryCheckGroupItem, "CheckGroup|Represents a group of check boxes")             \
  S(scxUDAssociated, " is already associated with ")                                              \
  S(scxHotZoneStyleMediaPlayer9, "MediaPlayer9")                                                  \
  S(scxHotZoneStyleMediaPlayer8, "MediaPlayer8")                                                  \
  S(scxHotZoneStyleXPTaskBar, "XPTaskBar")                                                        \
  S(scxHotZoneStyleSimple, "Simple")                                                              \
  S(scxLoadingFonts, "Loading ...")                                                               \
  S(cxSEditCheckGroupCaptionStateDelimiter, ": ")                                                 \
  S(cxSEditCheckGroupFilterColumnSeparator, "; ")                                                 \
  S(cxSEditCheckGroupChecked, "Checked")                                                          \
  S(cxSEditCheckGroupGrayed, "Grayed")                                                            \
  S(cxSEditCheckGroupUnchecked, "Unchecked")                                                      \
  S(cxSCheckComboBoxStatesItemsPropertyDlgCaption, "cxCheckComboBox - CheckStates editor")        \
  S(cxSCheckControlIncorrectItemCount,                                                            \
    "The number\u00A0of items cannot be greater than 64, if the EditValueFormat is cvfInteger")   \
  S(cxSCheckGroupStatesItemsPropertyDlgCaption, "cxCheckGroup - CheckStates editor")              \
  S(cxSCheckComboBoxEmptySelectionText, "None selected")                                          \
  S(cxSColorComboBoxDefaultDescription, "Color not selected")                                     \
  S(cxSEditRichEditLibraryError, "Cannot load a RichEdit library")                                \
  S(cxSEditRichEditLineInsertionError, "RichEdit line insertion error")                           \
  S(cxSEditRichEditLoadFail, "Failed to Load Stream")                                             \
  S(cxSEditRichEditSaveFail, "Failed to Save Stream")                                             \
  S(cxSEditRichEditSelectionSaveFail, "Failed to selection Save Stream")                          \
  S(cxSEditRichEditOleInterfaceFail, "RichEdit: failed to get IRichEditOle interface")            \
  S(cxSEditRichEditCallBackFail, "RichEdit: failed to set callback")                              \
  S(cxSEditRichEditLinkFail, "RichEdit: cannot link to an invalid source")                        \
  S(scxSEditRepositoryRichEditItem, "RichEdit|RichEdit control")                                  \
  S(cxSEditRichEditUndoCaption, "&Undo")                                                          \
  S(cxSEditRichEditRedoCaption, "&Redo")                                                          \
  S(cxSEditRichEditCutCaption, "Cu&t")                                                            \
  S(cxSEditRichEditCopyCaption, "&Copy")                                                          \
  S(cxSEditRichEditPasteCaption, "&Paste")                                                        \
  S(cxSEditRichEditDeleteCaption, "&Delete")                                                      \
  S(cxSEditRichEditSelectAllCaption, "Select &All")
// clang-format on

EXTENDED_EDITOR_STRINGS(RESOURCE_STRING)
EXTRA_EDITOR_STRINGS(RESOURCE_STRING)
