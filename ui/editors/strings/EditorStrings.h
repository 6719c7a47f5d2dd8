#pragma once

#include "ResourceStrings.h"

// What the core editors say.
// clang-format off
#define EDITOR_STRINGS(S)                                                                         \
  S(cxSEditButtonCancel, "Cancel")                                                                \
  S(cxSEditButtonOK, "OK")                                                                        \
  S(cxSEditInvalidRepositoryItem, "The repository item is not acceptable")                        \
  S(cxSEditNumericValueConvertError, "Could not convert to numeric value")                        \
  S(cxSEditPopupCircularReferencingError, "Circular referencing is not allowed")                  \
  S(cxSEditPostError, "An error occured during posting edit value")                               \
  S(cxSEditValidateErrorText, "Invalid input value. Use escape key to abandon changes")           \
  S(cxSEditValueOutOfBounds, "Value out of bounds")                                               \
  S(scxSEditRepositoryButtonItem, "ButtonEdit|Represents an edit control with embedded buttons")  \
  S(scxSEditRepositoryComboBoxItem, "ComboBox|Represents the combo box editor")                   \
  S(scxSEditRepositoryLookupComboBoxItem, "LookupComboBox|Represents a lookup combo box control") \
  S(scxSEditRepositoryMaskItem, "MaskEdit|Represents a generic masked edit control.")             \
  S(scxSEditRepositoryPopupItem, "PopupEdit|Represents an edit control with a dropdown list")     \
  S(scxSEditRepositorySpinItem, "SpinEdit|Represents a spin editor")                              \
  S(scxSEditRepositoryTextItem, "TextEdit|Represents a single line text editor")                  \
  S(scxRegExprLine, "Line")                                                                       \
  S(scxRegExprChar, "Char")                                                                       \
  S(scxRegExprNotAssignedSourceStream, "The source stream is not assigned")                       \
  S(scxRegExprEmptySourceStream, "The source stream is empty")                                    \
  S(scxRegExprCantUsePlusQuantifier, "The '+' quantifier cannot be applied here")                 \
  S(scxRegExprCantUseStarQuantifier, "The '*' quantifier cannot be applied here")                 \
  S(scxRegExprCantCreateEmptyAlt, "The alternative should not be empty")                          \
  S(scxRegExprCantCreateEmptyBlock, "The block should not be empty")                              \
  S(scxRegExprIllegalSymbol, "Illegal '%s'")                                                      \
  S(scxRegExprIllegalQuantifier, "Illegal quantifier '%s'")                                       \
  S(scxRegExprNotSupportQuantifier, "The parameter quantifiers are not supported")                \
  S(scxRegExprIllegalIntegerValue, "Illegal integer value")                                       \
  S(scxRegExprTooBigReferenceNumber, "Too big reference number")                                  \
  S(scxRegExprCantCreateEmptyEnum, "Can't create empty enumeration")                              \
  S(scxRegExprSubrangeOrder,                                                                      \
    "The starting character of the subrange must be less than the finishing one")                 \
  S(scxRegExprHexNumberExpected0, "Hexadecimal number expected")                                  \
  S(scxRegExprHexNumberExpected, "Hexadecimal number expected but '%s' found")                    \
  S(scxRegExprMissing, "Missing '%s'")                                                            \
  S(scxRegExprUnnecessary, "Unnecessary '%s'")                                                    \
  S(scxRegExprIncorrectSpace, "The space character is not allowed after '\\'")                    \
  S(scxRegExprNotCompiled, "Regular expression is not compiled")                                  \
  S(scxRegExprIncorrectParameterQuantifier, "Incorrect parameter quantifier")                     \
  S(scxRegExprCantUseParameterQuantifier, "The parameter quantifier cannot be applied here")      \
  S(scxMaskEditRegExprError, "Regular expression errors:")                                        \
  S(scxMaskEditInvalidEditValue, "The edit value is invalid")                                     \
  S(scxMaskEditNoMask, "None")                                                                    \
  S(scxMaskEditIllegalFileFormat, "Illegal file format")                                          \
  S(scxMaskEditEmptyMaskCollectionFile, "The mask collection file is empty")                      \
  S(scxMaskEditMaskCollectionFiles, "Mask collection files")                                      \
  S(cxSSpinEditInvalidNumericValue, "Invalid numeric value")
// clang-format on

EDITOR_STRINGS(RESOURCE_STRING)
