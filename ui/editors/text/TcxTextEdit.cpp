#include "TcxTextEdit.h"

#include "EditorItems.h"
#include "InputRoutines.h"
#include "MessageLoop.h"
#include "TcxCustomInnerTextEdit.h"
#include "TcxTextEditView.h"
#include "TextMeasuring.h"
#include "VariantTexts.h"

// Life of a text editor, and how its field follows its settings.

std::span<const Published> TcxCustomTextEdit::PublishedItems() {
  static constexpr auto items = WithEditorItems({
      PROPERTY(AutoSize).Default(true),
      PROPERTY(BeepOnEnter).Default(true),
      PROPERTY(BiDiMode).Stored<&ThisClass::IsBiDiModeStored>(),
      PROPERTY(ImeMode).NotStored(),
      PROPERTY(ImeName).NotStored(),
      PROPERTY(ParentBiDiMode).Default(true),
      PROPERTY(ParentColor).Default(false),
      PROPERTY(Text),
      MEMBER(OnDblClick),
      MEMBER(OnEditing),
  });
  return items;
}

std::span<const Published> TcxTextEdit::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Properties)};
  return items;
}

TcxCustomTextEditViewInfo* TcxCustomTextEdit::ViewInfo() const {
  return static_cast<TcxCustomTextEditViewInfo*>(Inherited::ViewInfo());
}

USES_CLASS(TcxCustomTextEdit, GetInnerEditClass, TcxCustomInnerTextEdit)

void TcxCustomTextEdit::Initialize() {
  Inherited::Initialize();
  SetBounds(Left(), Top(), 121, 21);
  if (const auto lookupClass = ActiveProperties()->GetLookupDataClass()) {
    lookupData_ = lookupClass.New(&TcxCustomTextEditLookupData::CreateOwned, this);
    lookupData_->SetOnSelectItem(
        Event<void()>::Of<&TcxCustomTextEdit::AcceptCurrentLookupItem>(this));
  }
  if (auto* formats = GetFormatController()) formats->AddListener(this);
}

void TcxCustomTextEdit::InitializeInnerEdit() {
  Inherited::InitializeInnerEdit();
  innerTextEdit_ = dynamic_cast<IcxInnerTextEdit*>(InnerEdit());
}

void TcxCustomTextEdit::Destroy() {
  if (!InnerEditLost()) savedText_ = GetDisplayText();
  innerTextEdit_ = nullptr;
  if (auto* formats = GetFormatController()) formats->RemoveListener(this);
}

void TcxCustomTextEdit::FreeParts() {
  Free(lookupData_);
}

void TcxCustomTextEdit::Loaded() {
  const Alive alive(this);
  Inherited::Loaded();
  if (alive) RefreshAtCursor();
}

void TcxCustomTextEdit::FormatChanging() {
  if (ModifiedAfterEnter()) typedValue_ = DisplayValueToEditValue(Variant(GetDisplayText()), true);
}

// Numbers and dates are written differently now, also one that is just being typed.
void TcxCustomTextEdit::FormatChanged() {
  const Alive alive(this);
  const Variant typed = std::exchange(typedValue_, Variant::Null());
  ApplyProperties();
  if (!alive) return;
  if (!ModifiedAfterEnter()) return RefreshDisplayValue();
  const Variant shown = ActiveProperties()->EditValueToDisplayValue(typed, ShowsEditingForm());
  if (typed.IsNull() || VariantToAnsiString(shown) == GetDisplayText()) return;
  const int behindCaret = static_cast<int>(GetDisplayText().size()) - SelStart();
  ShowDisplayValue(shown);
  if (alive) SetSelStart(std::max(static_cast<int>(GetDisplayText().size()) - behindCaret, 0));
}

void TcxCustomTextEdit::ActivePropertiesChanged(TObject* sender) {
  TcxCustomTextEditProperties* properties = ActiveProperties();
  const bool hadItem = ItemIndex() >= 0;
  if (lookupData_) {
    lookupData_->ItemsChanged();
    if (!takingLookupItem_) lookupData_->SyncWithEditText();
  }
  if (!InnerEditLost()) {
    auto* field = static_cast<TCustomEdit*>(InnerControl());
    innerTextEdit_->SetAlignment(properties->Alignment()->Horz(),
                                 properties->UseLeftAlignmentOnEditing());
    innerTextEdit_->SetEchoMode(properties->EchoMode(), properties->PasswordChar());
    field->SetAutoSelect(properties->AutoSelect());
    field->SetCharCase(properties->CharCase());
    field->SetHideSelection(properties->HideSelection());
    field->SetImeMode(properties->ImeMode());
    field->SetImeName(properties->ImeName());
    field->SetMaxLength(properties->MaxLength());
    field->SetOEMConvert(properties->OEMConvert());
  }
  CheckEditValueBounds();
  if (!posting_) SynchronizeLookupText(hadItem);
  if (IsDying()) return;
  UpdateDrawValue();
  Inherited::ActivePropertiesChanged(sender);
}

// --- Look ---

bool TcxCustomTextEdit::IsValueShownByInnerEdit() {
  const TcxEditEditingStyle style = ActiveProperties()->GetEditingStyle();
  return (style == esFreeText || style == esListText) && !InnerEditLost();
}

void TcxCustomTextEdit::UpdateDrawValue() {
  if (IsDestroying() || IsValueShownByInnerEdit()) return;
  const Owned<TcxCustomEditViewData> viewData(CreateViewData());
  static_cast<TcxCustomTextEditViewData*>(viewData.get())
      ->SetDrawText(GetDisplayText(), ViewInfo());
  TcxTextHighlight& selection = ViewInfo()->Selection;
  selection = {};
  if (ActiveProperties()->GetEditingStyle() == esFixedList && findSelection_ &&
      ActiveProperties()->FixedListSelection() && !InnerEditLost())
    selection = {innerTextEdit_->GetSelStart(), innerTextEdit_->GetSelLength(), clHighlight,
                 clHighlightText};
  Invalidate();
}

void TcxCustomTextEdit::AdjustInnerControl() {
  if (InnerEditLost()) return;
  // A new font must not move the field: it is placed by its height.
  innerTextEdit_->LockBounds(true);
  InnerControl()->SetColor(ViewInfo()->BackgroundColor);
  TFont* font = GetPaintFont();
  font->SetColor(ViewInfo()->TextColor);
  InnerControl()->SetFont(font);
  innerTextEdit_->LockBounds(false);
}

void TcxCustomTextEdit::AdjustInnerEditPosition() {
  if (placing_ || InnerEditLost()) return;
  const ScopedValue placing(placing_, true);
  const Owned<TcxCustomEditViewData> viewData(CreateViewData());
  const TRect offsets = viewData->GetEditContentOffsets();
  const TRect& room = ViewInfo()->ClientRect;
  // The field takes this font when it is placed.
  const int height = TextHeightWithFont(GetPaintFont(), "Wg");
  const int top = room.Top + offsets.Top;
  const int spare = room.Height() - height - offsets.Top - offsets.Bottom;
  constexpr int parts[] = {0, 2, 1};  // halves of what is spare: top, bottom, middle
  const int y = top + std::max(spare, 0) * parts[ActiveProperties()->Alignment()->Vert()] / 2;
  // What only shows an item is painted; its field stays outside of it, with the keyboard.
  const int x = room.Left + offsets.Left;
  const int width = room.Width() + 1 - offsets.Left - offsets.Right;
  const bool isShown = IsValueShownByInnerEdit();
  const TRect bounds{x, isShown ? y : Height() + 1, x + std::max(width, 0),
                     (isShown ? y : Height() + 1) + height};
  if (InnerControl()->BoundsRect() != bounds) InnerControl()->SetBoundsRect(bounds);
}

void TcxCustomTextEdit::EditFocusChanged() {
  Inherited::EditFocusChanged();
  if (!InnerEditLost()) InnerControl()->Invalidate();
}

bool TcxCustomTextEdit::PassKeyToList(const TMessage& message) {
  const auto key = static_cast<std::uint16_t>(message.WParam);
  if (!HasPopupWindow() || !ActiveProperties()->IsPopupKey(key, GetCurrentShiftState()))
    return false;
  auto* list = lookupData_ ? Cast<TWinControl>(lookupData_->GetActiveControl()) : nullptr;
  if (list) SendMessage(list->Handle(), message.Msg, message.WParam, message.LParam);
  return true;
}

void TcxCustomTextEdit::DoExit() {
  Inherited::DoExit();
  typeAhead_.End();
  SetFindSelection(false);
}

void TcxCustomTextEdit::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  const Alive alive(this);
  EndWord();
  if (alive) Inherited::MouseDown(button, shift, x, y);
}

void TcxCustomTextEdit::Activate(TcxCustomEditData*& editData) {
  const Alive alive(this);
  Inherited::Activate(editData);
  if (!alive || !HandleAllocated() || InnerEditLost()) return;
  // A character that begins the editing of a line replaces it. A longer text goes on with it.
  const bool goesOn = IsActivatingByKey() && innerTextEdit_->IsMultiLine();
  const bool isReplaced = IsActivatingByKey() && !goesOn;
  innerTextEdit_->SetSelStart(goesOn ? static_cast<int>(GetDisplayText().size()) : 0);
  if (ActiveProperties()->AutoSelect() || isReplaced) SelectAllText();
}

// --- Messages ---

void TcxCustomTextEdit::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_CLEAR:
      return ClearByUserCommand();
    case WM_GETTEXTLENGTH:
    case WM_GETTEXT:
      return AnswerText(message, HandleGetText());
    case WM_SETTEXT:
      return TextMessage(message);
    default:
      Inherited::Dispatch(message);
  }
}

bool TcxCustomTextEdit::KeepsFromField(bool isEnter) {
  const bool wasPopups = std::exchange(popupClosedByKey_, false);
  return IsInplace() || wasPopups || (isEnter && !beepOnEnter_);
}
