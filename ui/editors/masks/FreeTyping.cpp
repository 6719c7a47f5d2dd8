#include "EditMessages.h"
#include "Keys.h"
#include "MessageLoop.h"
#include "TcxCustomMaskEdit.h"
#include "TcxMaskEditCustomMode.h"
#include "VariantTexts.h"

// Typing where the mask is one form of several (ReadsOtherForms). A mask of fixed width also serves
// changes in place; in all else the field is a plain one.

std::string TcxCustomMaskEdit::EmptyText() {
  return VariantToAnsiString(ActiveProperties()->GetEmptyDisplayValue());
}

bool TcxCustomMaskEdit::IsEditedFreely() {
  return ReadsOtherForms() && ShowsEditingForm() &&
         (ActiveProperties()->MaskKind() != emkStandard || !mode_->IsInForm(GetDisplayText()));
}

// Half a date or time is another one: "1" stands as 10:00, and becomes 12:30.
bool TcxCustomMaskEdit::IsHalfTyped() {
  if (!IsTellingChange() || !ShowsEditingForm()) return false;
  const std::string text = GetDisplayText();
  const Variant typed = DisplayValueToEditValue(text, true);
  return VariantToAnsiString(ActiveProperties()->EditValueToDisplayValue(typed, true)) != text;
}

// True when the key is used up.
bool TcxCustomMaskEdit::TypeFreely(char& key) {
  const TcxMaskText shown = ShownMaskText();
  const bool isBackspace = key == '\b';
  if (isBackspace ? !typedText_.GoesOn(shown) || !typedText_.ReplacesAll(shown.text)
                  : static_cast<unsigned char>(key) < ' ')
    return false;
  const Variant former = DisplayValueToEditValue(shown.text, true);
  if (AllowKeyPress(key))
    ShowingByLetter([&] {
      PutTyped(isBackspace ? typedText_.Backspace(*mode_) : TypedFreely(shown, std::string(1, key)),
               former);
    });
  key = 0;
  return true;
}

TcxMaskText TcxCustomMaskEdit::TypedFreely(const TcxMaskText& shown, const std::string& text) {
  const bool isFree = IsEditedFreely();
  const bool isAtStart = !isFree && shown.end <= 1;
  const std::string empty = EmptyText();
  // An empty time is midnight: there a digit is changed in place.
  const bool isEmpty = shown.text == empty && DisplayValueToEditValue(empty, true).IsNull();
  if (shown.end - shown.start == std::ssize(shown.text) || (isAtStart && isEmpty) ||
      typedText_.IsErased(shown)) {
    typedText_.Begin({empty, 0, 0}, true);
  } else if (isAtStart) {
    typedText_.Begin(shown, false);
  } else if (!typedText_.GoesOn(shown)) {
    if (const auto masked = isFree ? std::nullopt : mode_->TypeText(shown, text, true))
      return *masked;
    // The separator stands there already.
    constexpr std::string_view kSeparators = "./-:";
    if (shown.start > 0 && text.size() == 1 && text[0] == shown.text[shown.start - 1] &&
        kSeparators.find(text[0]) != kSeparators.npos)
      return shown;
    const auto caret = shown.start + static_cast<int>(text.size());
    return {shown.text.substr(0, shown.start) + text + shown.text.substr(shown.end), caret, caret};
  }
  return typedText_.Type(text, *mode_);
}

// The same text may mean another value now: "12:00", where midnight stands as "12:00:00 AM".
void TcxCustomMaskEdit::PutTyped(const TcxMaskText& typed, const Variant& former) {
  const bool isSameText = typed.text == GetDisplayText();
  ChangeMaskText(typed);
  if (!isSameText || IsDying()) return;
  const Variant value = DisplayValueToEditValue(typed.text, true);
  if (!VarEqualsSameType(value, GetEditValue())) SetModifiedAfterValidation(true);
  if (!VarEqualsSameType(value, former)) NotifyChange();
}

void TcxCustomMaskEdit::ShowAsTaken(const std::string& text) {
  const TcxMaskText shown = ShownMaskText();
  if (!HasField() || IsEditedFreely() || text == shown.text) return;
  const TcxMaskText taken = typedText_.GoesOn(shown) ? typedText_.ShowAs(text)
                                                     : TcxMaskText{text, shown.start, shown.end};
  {
    const ScopedValue moving(movingCaret_, true);
    InnerTextEdit()->SelectAll();
    SendMessage(InnerControl()->Handle(), EM_REPLACESEL, static_cast<WPARAM>(EditUndo::Joined),
                reinterpret_cast<LPARAM>(text.c_str()));
  }
  SelectQuietly(taken.start, taken.end - taken.start);
}

// The same value under another mask; what is none yet stays as it is.
void TcxCustomMaskEdit::RefreshTypedText() {
  if (!ReadsOtherForms() || !ModifiedAfterEnter() || InnerEditLost())
    return mode_->RefreshDisplayText();
  const Variant value = DisplayValueToEditValue(GetDisplayText(), true);
  if (!value.IsNull())
    ShowDisplayValue(ActiveProperties()->EditValueToDisplayValue(value, ShowsEditingForm()));
}
