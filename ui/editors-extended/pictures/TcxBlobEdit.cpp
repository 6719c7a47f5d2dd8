#include "TcxBlobEdit.h"

#include <algorithm>

#include "BlobPopupContents.h"
#include "EditTexts.h"
#include "ExtendedEditorStrings.h"
#include "LibraryMessages.h"
#include "Published.h"
#include "SystemMetrics.h"
#include "TcxBlobEditView.h"
#include "TcxButton.h"
#include "TcxCustomEditPopupWindow.h"
#include "TcxEditPopupControlLookAndFeel.h"
#include "TextMeasuring.h"
#include "VariantTexts.h"
#include "cxVariants.h"

std::span<const Published> TcxBlobEdit::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Properties),
      PROPERTY(Text).Stored<&ThisClass::IsMemo>(),  // else it only tells the kind
  };
  return items;
}

void TcxCustomBlobEdit::Initialize() {
  Inherited::Initialize();
  SetControlStyle(ControlStyle() - TControlStyle{csSetCaption});
  SetTabStop(true);
}

TcxPopupMemo* TcxCustomBlobEdit::PopupMemo() const {
  return Cast<TcxPopupMemo>(content_.Get());
}
TcxPopupImage* TcxCustomBlobEdit::PopupImage() const {
  return Cast<TcxPopupImage>(content_.Get());
}
TcxButton* TcxCustomBlobEdit::OkButton() const {
  return okButton_.Get();
}
TcxButton* TcxCustomBlobEdit::CancelButton() const {
  return cancelButton_.Get();
}
TControl* TcxCustomBlobEdit::GetPopupControl() {
  return content_.Get();
}

// --- Value ---

Variant TcxCustomBlobEdit::ContentValue() const {
  return PopupMemo() ? Variant(PopupMemo()->GetDisplayText()) : content_->GetEditValue();
}

Variant TcxCustomBlobEdit::GetCurrentEditValue() {
  return HasPopupWindow() && content_ && isContentModified_ ? ContentValue() : GetEditValue();
}

std::string TcxCustomBlobEdit::GetDisplayText() {
  if (IsDestroying()) return {};
  if (!IsMemo()) return ActiveProperties()->GetDisplayText(editValue_, false, true);
  return HasPopupWindow() && PopupMemo() ? PopupMemo()->GetDisplayText()
                                         : VariantToAnsiString(editValue_);
}

// The field inside only has the keyboard: it never shows anything.
void TcxCustomBlobEdit::ShowDisplayValue(const Variant& value) {
  if (HasPopupWindow() && PopupMemo()) PopupMemo()->ShowDisplayValue(value);
}

// Another record's value takes the place of what is open.
void TcxCustomBlobEdit::InternalSetEditValue(const Variant& value) {
  const bool isAnother = !VarEqualsSafe(editValue_, value);
  Inherited::InternalSetEditValue(value);
  if (IsDying() || userInput_ || !content_ || !isAnother) return;
  content_->SetEditValue(value);
  isContentModified_ = false;
}

void TcxCustomBlobEdit::RefreshDisplayValue() {
  UpdateDrawValue();
}

void TcxCustomBlobEdit::UpdateDrawValue() {
  if (IsDestroying()) return;
  const Owned<TcxCustomEditViewData> viewData(CreateViewData());
  viewData->EditValueToDrawValue(Canvas(), editValue_, ViewInfo());
  Invalidate();
}

// Only a text is its value.
void TcxCustomBlobEdit::ApplyDisplayValue(const Variant& value) {
  if (IsMemo()) Inherited::ApplyDisplayValue(value);
}

void TcxCustomBlobEdit::SetInternalDisplayValue(const Variant& value) {
  const std::string text = VariantToAnsiString(value);
  if (!IsMemo() || text == VariantToAnsiString(editValue_)) return;
  editValue_ = Variant(text);
  ShowDisplayValue(editValue_);
  UpdateDrawValue();
  NotifyEditValueChanged();
}

bool TcxCustomBlobEdit::TrySetDisplayText(const std::string& text) {
  if (!IsMemo()) return false;
  SetEditValueUnlocked(Variant(text));
  return true;
}

void TcxCustomBlobEdit::InsertTextAsUserInput(const std::string& text, bool post) {
  if (!IsMemo()) return;
  if (HasPopupWindow() && PopupMemo()) return PopupMemo()->InsertTextAsUserInput(text, false);
  const Alive alive(this);
  const ScopedValue byUser(userInput_, true);
  LockingChangeEvents([&] {
    InternalSetEditValue(Variant(text));
    if (alive && post && !IsInplace() && CanPostEditValue()) PostEditValue(false);
  });
}

void TcxCustomBlobEdit::HandleEditKeyPress(char& key) {
  Inherited::HandleEditKeyPress(key);
  if (key != '\r' && key != VK_ESCAPE) key = '\0';
}

// --- Opening ---

void TcxCustomBlobEdit::DoInitPopup() {
  Inherited::DoInitPopup();
  if (!IsDying() && !HasPopupWindow()) BuildPopupContent();
}

void TcxCustomBlobEdit::BuildPopupContent() {
  const TcxBlobEditKind kind = ActiveProperties()->ResolvedKind();
  DestroyPopupContent();
  if (kind != bekMemo && kind != bekPict) return;
  if (kind == bekMemo)
    BuildMemo();
  else
    BuildImage();
  if (!content_) return;
  isContentModified_ = false;
  content_->OnEditing = TcxEditEditingEvent::Of<&TcxCustomBlobEdit::CanEditPopupContent>(this);
  content_->OwnProperties()->OnChange = TNotifyEvent::Of<&TcxCustomBlobEdit::ContentEdited>(this);
  BuildPopupButtons();
}

void TcxCustomBlobEdit::DestroyPopupContent() {
  Free(okButton_.Get());
  Free(cancelButton_.Get());
  Free(content_.Get());
}

void TcxCustomBlobEdit::TakeLook() {
  TcxEditStyle* style = content_->Style();
  style->LookAndFeel()->SetMasterLookAndFeel(PopupLookAndFeel());
  style->SetBorderStyle(ebsNone);
  style->SetTransparentBorder(false);
  style->SetFont(GetPaintFont());
  style->SetColor(ViewInfo()->BackgroundColor);
}

void TcxCustomBlobEdit::BuildMemo() {
  const TcxCustomBlobEditProperties* settings = ActiveProperties();
  auto* memo = New<TcxPopupMemo>(this);
  content_ = memo;
  memo->SetVisible(false);
  TakeLook();
  TcxMemoProperties* properties = memo->Properties();
  properties->Updating([&] {
    properties->SetCharCase(settings->MemoCharCase);
    properties->SetImeMode(settings->ImeMode());
    properties->SetImeName(settings->ImeName());
    properties->SetMaxLength(settings->MemoMaxLength);
    properties->SetOEMConvert(settings->MemoOEMConvert);
    properties->SetReadOnly(!CanEditData());
    properties->SetScrollBars(settings->MemoScrollBars);
    properties->SetWantReturns(settings->MemoWantReturns);
    properties->SetWantTabs(settings->MemoWantTabs);
    properties->SetWordWrap(settings->MemoWordWrap);
  });
  memo->SetEditValue(GetEditValue());
}

void TcxCustomBlobEdit::BuildImage() {
  const TcxCustomBlobEditProperties* settings = ActiveProperties();
  auto* image = New<TcxPopupImage>(this);
  content_ = image;
  image->SetVisible(false);
  image->Cell = {IsInplace() ? Cell.Item : this, Cell.RecordIndex};
  TakeLook();
  TcxImageProperties* properties = image->Properties();
  properties->Updating([&] {
    properties->CustomFilter = settings->PictureFilter;
    properties->SetGraphicClassName(settings->PictureGraphicClassName());
    properties->SetGraphicTransparency(settings->PictureTransparency);
    properties->OnGetGraphicClass = settings->OnGetGraphicClass;
    properties->SetReadOnly(!CanEditData());
    properties->SetShowFocusRect(false);
    properties->SetStretch(true);
    TcxPopupMenuItems& items = properties->PopupMenuLayout()->MenuItems;
    if (!settings->ShowExPopupItems) items = items - TcxPopupMenuItems{pmiLoad, pmiSave};
    if (!settings->ShowPicturePopup) items = {};
  });
  image->SetEditValue(GetEditValue());
}

void TcxCustomBlobEdit::BuildPopupButtons() {
  const bool canEdit = CanEditData();
  TFont* font = ActiveProperties()->ButtonsTakeFont ? GetPaintFont() : PopupWindow()->Font();
  buttonSize_ = {0, TextHeightWithFont(font, "Wg") * 20 / 13};
  const auto add = [&](const ResString& caption, TModalResult result) {
    auto* button = New<TcxButton>(PopupWindow());
    button->SetCaption(ResourceStringText(caption));
    button->SetFont(font);
    button->SetModalResult(result);
    button->LookAndFeel()->SetMasterLookAndFeel(PopupLookAndFeel());
    button->SetParent(PopupWindow());
    buttonSize_.cx = std::max(buttonSize_.cx, TextWidthWithFont(font, button->Caption() + "00"));
    return button;
  };
  if (canEdit) {
    okButton_ = add(cxSBlobButtonOK, mrOk);
    okButton_->SetEnabled(false);
  }
  cancelButton_ = add(canEdit ? cxSBlobButtonCancel : cxSBlobButtonClose, mrCancel);
  cancelButton_->SetCancel(true);
}

void TcxCustomBlobEdit::ContentEdited(TObject*) {
  isContentModified_ = true;
  if (!okButton_ || okButton_->Enabled()) return;
  okButton_->SetEnabled(true);
  if (okButton_) okButton_->SetDefault(true);
}

// --- Layout ---

void TcxCustomBlobEdit::SetupPopupWindow() {
  Inherited::SetupPopupWindow();
  TcxCustomEditPopupWindow* window = PopupWindow();
  const int gap = buttonSize_.cy / 3;
  window->Settings.AutoSize = PopupImage() && ActiveProperties()->PictureAutoSize;
  window->Settings.MinWidth =
      std::max(window->Settings.MinWidth, GetSystemMetrics(SM_CXVSCROLL) +
                                              (buttonSize_.cx + gap) * (okButton_ ? 2 : 1) +
                                              buttonSize_.cy / 2);
  TcxCustomEditPopupWindowViewInfo* info = window->ViewInfo();
  info->HasSysPanel = true;
  info->HasCloseButton = false;
  info->MinSysPanelHeight = buttonSize_.cy + gap;
}

TSize TcxCustomBlobEdit::AdjustPopupWidth() {
  if (!PopupImage()) return Inherited::AdjustPopupWidth();
  const TPicture* picture = PopupImage()->Picture();
  return {picture->Width() + 4, picture->Height() + 4};
}

void TcxCustomBlobEdit::SetPopupContentBounds(const TRect& bounds) {
  Inherited::SetPopupContentBounds(bounds);
  PlaceButtons();
}

void TcxCustomBlobEdit::PlaceButtons() {
  const TcxCustomEditPopupWindowViewInfo* info = PopupWindow()->ViewInfo();
  const TRect& panel = info->SysPanelRect;
  const bool hasGrip = !info->GripRect.IsEmpty() && !info->GrowsLeft();
  int right = hasGrip ? info->GripRect.Left - buttonSize_.cy / 6 : panel.Right - buttonSize_.cy / 3;
  const int top = (panel.Top + panel.Bottom - buttonSize_.cy) / 2;
  for (TcxButton* button : {cancelButton_.Get(), okButton_.Get()}) {
    if (!button) continue;
    button->SetBounds(right - buttonSize_.cx, top, buttonSize_.cx, buttonSize_.cy);
    right -= buttonSize_.cx + buttonSize_.cy / 3;
  }
}

// --- Closing ---

void TcxCustomBlobEdit::PopupClosed(TObject* sender) {
  if (IsDestroying()) return;
  Finally([this] { SaveContent(); },
          [&] {
            if (!IsDying()) Inherited::PopupClosed(sender);
          });
}

// The window stays open.
void TcxCustomBlobEdit::FinishTyping() {
  if (HasPopupWindow() && ActiveProperties()->AlwaysSaveData) SaveContent();
  if (!IsDying()) Inherited::FinishTyping();
}

void TcxCustomBlobEdit::SaveContent() {
  const TcxEditCloseUpReason reason = CloseUpReason();
  const bool isWanted =
      reason == curEnter || (reason != curCancel && ActiveProperties()->AlwaysSaveData);
  if (!content_ || !std::exchange(isContentModified_, false) || !isWanted) return;
  const Variant value = ContentValue();
  const ScopedValue byUser(userInput_, true);
  LockingChangeEvents([&] {
    InternalSetEditValue(value);
    if (IsDying() || !ModifiedAfterEnter()) return;  // refused
    if (PopupImage()) {
      TPicture* picture = PopupImage()->Picture();
      FireOfAll(&TcxCustomBlobEditProperties::OnAssignPicture, this, picture);
    }
    PostChoice();
  });
}

// --- Window ---

void TcxBlobEditPopupWindow::Dispatch(TMessage& message) {
  auto* edit = static_cast<TcxCustomBlobEdit*>(Edit());
  TcxPopupMemo* memo =
      message.Msg == CXM_PASSCHAR && edit && IsOpen() ? edit->PopupMemo() : nullptr;
  // The first letter replaces the text or goes on with it.
  if (memo && !memo->EditModified()) {
    memo->SelectAllText();
    if (!edit->ActiveProperties()->MemoAutoReplace) memo->SetSelStart(memo->SelLength());
  }
  Inherited::Dispatch(message);
}
