#include "TcxImageComboBoxList.h"

#include <algorithm>

#include "DrawImageOrGlyph.h"
#include "ListMessages.h"
#include "MessageLoop.h"
#include "PainterDrawing.h"
#include "SystemMetrics.h"
#include "TImageList.h"
#include "TStrings.h"
#include "TcxImageComboBox.h"
#include "Text.h"
#include "TextMeasuring.h"
#include "cxVariants.h"

// --- List ---

void TcxImageComboBoxListBox::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetBorderStyle(bsNone);
}

TcxCustomImageComboBoxProperties* TcxImageComboBoxListBox::Settings() const {
  return static_cast<TcxCustomImageComboBox*>(ComboBox())->ActiveProperties();
}

int TcxImageComboBoxListBox::GetImageRoom() const {
  return Settings()->ListImages() ? Settings()->ListImages()->Width() + 4 : 0;
}

bool TcxImageComboBoxListBox::HasOwnItemHeights() {
  return Settings()->MultiLineText() || Inherited::HasOwnItemHeights();
}

int TcxImageComboBoxListBox::GetItemWidth(int index) {
  return Settings()->MultiLineText() ? 0 : Inherited::GetItemWidth(index) + GetImageRoom();
}

int TcxImageComboBoxListBox::GetPlainItemHeight(int index) {
  if (!ComboBox()) return Inherited::GetPlainItemHeight(index);
  const TCustomImageList* images = Settings()->ListImages();
  const int least = images ? images->Height() + (IsNative() ? 6 : 2) : 0;
  const int line = Inherited::GetPlainItemHeight(index);
  const int oneLine = std::max(line, TextHeightWithFont(Font(), "Wg") + 2);
  if (index < 0 || !Settings()->MultiLineText() || wrapWidth_ <= 0) return std::max(oneLine, least);
  const int spacing = oneLine - TextHeightWithFont(Font(), "Wg");
  return std::max(MeasureWrapped(GetItemText(index)) + spacing, least);
}

int TcxImageComboBoxListBox::MeasureWrapped(const std::string& text) {
  TcxCanvas* canvas = Canvas();
  const ScopedState state(canvas);
  canvas->SetCanvasFont(Font());
  TRect rect{0, 0, std::max(wrapWidth_ - GetImageRoom() - 2 * GetTextIndent(), 1), 1 << 24};
  canvas->CalculateTextRect(text.empty() ? "Wg" : text, rect,
                            ctWordBreak | ctExpandTabs | ctTop | ctLeft);
  return rect.Height();
}

void TcxImageComboBoxListBox::WrapTo(int width) {
  wrapWidth_ = width;
  for (int i = 0; i < Items()->Count(); ++i)
    SendMessage(Handle(), LB_SETITEMHEIGHT, static_cast<WPARAM>(i), GetItemHeight(i));
}

void TcxImageComboBoxListBox::DrawItemContent(int index, const TRect& rect) {
  const bool isMirrored = UseRightToLeftAlignment();
  const bool isImageRight = (Settings()->ImageAlign() == iaRight) != isMirrored;
  TRect text = rect;
  InflateRect(text, -GetTextIndent(), 0);
  if (TCustomImageList* images = Settings()->ListImages()) {
    const int left = isImageRight ? text.Right - images->Width() : text.Left;
    const int top = rect.Top + (rect.Height() - images->Height()) / 2;
    const TRect place{left, top, left + images->Width(), top + images->Height()};
    const TcxImageSource image{.images = images,
                               .index = Settings()->GetItemDisplayInfo(index, true).imageIndex};
    if (!image.IsEmpty())
      DrawImageOrGlyph(Canvas()->CanvasHandle(), place, rect, image,
                       Enabled() ? imsNormal : imsDisabled);
    (isImageRight ? text.Right : text.Left) += isImageRight ? -GetImageRoom() : GetImageRoom();
  }
  const unsigned align = isMirrored ? ctRight : ctLeft;
  if (!Settings()->MultiLineText())
    return Canvas()->DrawTextInRect(GetItemText(index), text, align | ctVCenter | ctSingleLine);
  const int spare = rect.Height() - MeasureWrapped(GetItemText(index));
  text.Top += std::max(spare / 2, 0);
  Canvas()->DrawTextInRect(GetItemText(index), text, align | ctTop | ctWordBreak | ctExpandTabs);
}

// --- Items ---

TcxCustomImageComboBoxProperties* TcxImageComboBoxLookupData::Settings() const {
  return static_cast<TcxCustomImageComboBoxProperties*>(EditProperties());
}

int TcxImageComboBoxLookupData::GetItemCount() {
  return Settings()->Items()->Count();
}

std::string TcxImageComboBoxLookupData::GetItemText(int index) {
  return index >= 0 && index < GetItemCount() ? Settings()->Items()->Items(index)->Description()
                                              : std::string();
}

TSize TcxImageComboBoxLookupData::GetPreferredListSize(int maxWidth, int maxHeight) {
  auto* list = static_cast<TcxImageComboBoxListBox*>(List());
  if (!list || !Settings()->MultiLineText())
    return Inherited::GetPreferredListSize(maxWidth, maxHeight);
  auto* comboBox = static_cast<TcxCustomDropDownEdit*>(Edit());
  const TRect border = comboBox->PopupWindow()->ViewInfo()->GetBorderExtent();
  const int width = comboBox->GetPopupOwnerBounds().Width() - border.Left - border.Right;
  list->WrapTo(width);
  const TSize size = Inherited::GetPreferredListSize(0, maxHeight);
  const bool scrolls = GetItemCount() > Settings()->DropDownRows() || size.cy > maxHeight;
  if (!scrolls) return {0, size.cy};
  list->WrapTo(width - GetSystemMetrics(SM_CXVSCROLL));
  return {0, Inherited::GetPreferredListSize(0, maxHeight).cy};
}

bool TcxImageComboBoxLookupData::LocateText(std::string& text, std::string& tail, bool next,
                                            bool exact) {
  if (!Settings()->ShowDescriptions() || !Inherited::LocateText(text, tail, next, exact))
    return false;
  foundText_ = GetItemText(CurrentIndex());
  foundValue_ = Settings()->Items()->Items(CurrentIndex())->Value();
  return true;
}

// Several items may have one value, and several one description: the current one stays if it fits.

int TcxImageComboBoxLookupData::IndexOfEditValue() {
  const Variant value = Edit()->GetEditValue();
  const bool fits = CurrentIndex() >= 0 && CurrentIndex() < GetItemCount() &&
                    VarEqualsSafe(Settings()->Items()->Items(CurrentIndex())->Value(), value);
  return fits ? CurrentIndex() : Settings()->IndexOfValue(value);
}

Variant TcxImageComboBoxLookupData::FindCurrentKey() {
  const bool isKnown = CurrentIndex() < 0 || Settings()->Items()->UpdateCount() == 0;
  return Variant(isKnown ? CurrentIndex() : IndexOfEditValue());
}

void TcxImageComboBoxLookupData::SyncWithEditValue() {
  const int index = IndexOfEditValue();
  if (index >= 0 && index == CurrentIndex()) return;
  // Where it stays, so does what somebody has lit in an open list.
  if (index != CurrentIndex() || !IsListOpen()) SetCurrentItem(index);
}

void TcxImageComboBoxLookupData::SyncWithEditText() {
  if (Edit()->IsCheckingEditing()) return;
  const std::string text = Edit()->GetDisplayText();
  const std::string current = GetItemText(CurrentIndex());
  if (CurrentIndex() >= 0 && current == text) return;
  const bool isAlike = CurrentIndex() >= 0 && AnsiSimilarText(current, text);
  if (isAlike && current == GetItemText(Settings()->IndexOfDescription(text))) return;
  if (static_cast<TcxCustomImageComboBox*>(Edit())->ShowsValue()) return SyncWithEditValue();
  const int index = Settings()->IndexOfDescription(text);
  const bool isRenamed = index < 0 && text == foundText_;
  SetCurrentItem(isRenamed ? Settings()->IndexOfValue(foundValue_) : index);
}
