#include "TcxInnerCheckListBox.h"

#include <algorithm>

#include "DrawText.h"
#include "ListMessages.h"
#include "LooksEnabled.h"
#include "Store.h"
#include "TCustomForm.h"
#include "TImageList.h"
#include "TcxCheckListBox.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TextMeasuring.h"
#include "Tones.h"
#include "WindowPainting.h"
#include "WindowRoutines.h"
#include "cxGeometry.h"

namespace {

constexpr int kCheckBorder = 1;
constexpr int kImageBorder = 1;
constexpr int kAreaGap = 1;  // between checks and pictures and the text
constexpr int kTextIndent = 2;

}  // namespace

void TcxInnerCheckListBox::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetStyle(lbOwnerDrawFixed);
}

TcxCustomCheckListBox* TcxInnerCheckListBox::CheckListBox() const {
  return static_cast<TcxCustomCheckListBox*>(ListBox());
}

// --- Where things are ---

CheckGlyph TcxInnerCheckListBox::EmptyCheck() const {
  const TcxCustomCheckListBox* list = CheckListBox();
  return {.strip = list->Strip(),
          .skin = list->Style()->LookAndFeel()->SkinPainter(),
          .native = list->HasNativeChecks(),
          .borderStyle = list->CheckBorderStyle()};
}

int TcxInnerCheckListBox::CheckInset() const {
  return ::CheckInset(EmptyCheck());
}

TSize TcxInnerCheckListBox::CheckSize() const {
  const TSize size = MeasureCheckGlyph(EmptyCheck());
  return {size.cx - 2 * CheckInset(), size.cy - 2 * CheckInset()};
}

int TcxInnerCheckListBox::GetCheckAreaWidth() const {
  const TcxCustomCheckListBox* list = CheckListBox();
  int width = 0;
  if (list->ShowChecks()) width += CheckSize().cx + 2 * kCheckBorder;
  if (list->Images()) width += list->Images()->Width() + 2 * kImageBorder;
  return width > 0 ? width + kAreaGap : 0;
}

TRect TcxInnerCheckListBox::PlaceInItem(const TRect& itemRect, int left, TSize size) const {
  const int x = UseRightToLeftAlignment() ? itemRect.Right - left - size.cx : itemRect.Left + left;
  return MakeRectFromBounds(x, itemRect.Top + (itemRect.Height() - size.cy) / 2, size.cx, size.cy);
}

TRect TcxInnerCheckListBox::GetCheckRect(const TRect& itemRect) const {
  const TcxCustomCheckListBox* list = CheckListBox();
  if (!list->ShowChecks()) return {};
  int left = kCheckBorder;
  if (list->Images() && list->ImageLayout() == ilBeforeChecks)
    left += list->Images()->Width() + 2 * kImageBorder;
  return PlaceInItem(itemRect, left, CheckSize());
}

int TcxInnerCheckListBox::CheckAtPos(TPoint point) {
  const int index = ItemAtPos(point, true);
  return index >= 0 && PtInRect(GetCheckRect(ItemRect(index)), point) ? index : -1;
}

void TcxInnerCheckListBox::InvalidateCheck(int index) {
  if (index < 0 || index >= Count() || !HandleAllocated()) return;
  TRect rect = GetCheckRect(ItemRect(index));
  InflateRect(rect, CheckInset(), CheckInset());
  InvalidateRect(WindowHandle(), &rect, false);
}

void TcxInnerCheckListBox::UpdateItemHeight() {
  const TcxCustomCheckListBox* list = CheckListBox();
  int height = TextHeightWithFont(Font(), "Zg");
  if (list->ShowChecks()) height = std::max(height, CheckSize().cy + 2 * kCheckBorder);
  if (list->Images()) height = std::max(height, list->Images()->Height() + 2 * kImageBorder);
  SetItemHeight(height);
  if (HandleAllocated()) Invalidate();
}

void TcxInnerCheckListBox::LookAndFeelChanged() {
  Inherited::LookAndFeelChanged();
  UpdateItemHeight();
}

// --- Drawing ---

CheckGlyphLook TcxInnerCheckListBox::LookOf(int index) const {
  if (!LooksEnabled(this) || !CheckListBox()->Items()->Items(index)->Enabled()) return cglDisabled;
  if (index == pressedCheck_ && isOverPressed_) return cglPressed;
  return index == hotCheck_ ? cglHot : cglNormal;
}

void TcxInnerCheckListBox::DrawCheck(int index, const TRect& itemRect) {
  const TcxCustomCheckListBox* list = CheckListBox();
  CheckGlyph glyph = EmptyCheck();
  glyph.state = list->Items()->Items(index)->State();
  glyph.look = LookOf(index);
  glyph.backgroundColor = Color();
  glyph.designing = list->IsDesigning();
  const bool isLive = glyph.look == cglHot || glyph.look == cglPressed;
  if (glyph.borderStyle == cbsFlat && isLive) glyph.borderStyle = cbs3D;
  TRect rect = GetCheckRect(itemRect);
  InflateRect(rect, CheckInset(), CheckInset());
  PaintCheckGlyph(Canvas(), rect, glyph);
}

void TcxInnerCheckListBox::DrawImage(int index, const TRect& itemRect) {
  const TcxCustomCheckListBox* list = CheckListBox();
  const TcxCheckListBoxItem* item = list->Items()->Items(index);
  TCustomImageList* images = list->Images();
  if (item->ImageIndex() < 0 || item->ImageIndex() >= images->Count()) return;
  int left = kImageBorder;
  if (list->ShowChecks() && list->ImageLayout() == ilAfterChecks)
    left += CheckSize().cx + 2 * kCheckBorder;
  const TRect rect = PlaceInItem(itemRect, left, {images->Width(), images->Height()});
  images->Draw(Canvas()->Canvas(), rect.Left, rect.Top, item->ImageIndex(),
               LookOf(index) != cglDisabled);
}

void TcxInnerCheckListBox::DrawItem(int index, const TRect& rect, TOwnerDrawState state) {
  TcxCustomCheckListBox* const list = CheckListBox();
  TcxCanvas* const canvas = Canvas();
  if (index < 0 || index >= list->Items()->Count()) return canvas->FillRectWithColor(rect, Color());
  const bool isRightToLeft = UseRightToLeftAlignment();
  const int area = std::min(GetCheckAreaWidth(), rect.Width());
  TRect content = rect;
  TRect side = rect;
  if (isRightToLeft)
    side.Left = content.Right -= area;
  else
    side.Right = content.Left += area;
  // As in plain lists a selection without the focus is quieter.
  const bool isQuiet = list->HasNativeChecks() && state.Has(odSelected) && !Focused();
  if (isQuiet) {
    canvas->CanvasBrush()->SetColor(static_cast<TColor>(ToneColor(Tones::kPressedFill)));
    canvas->CanvasFont()->SetColor(Font()->Color());
  }
  const bool isDisabled = LookOf(index) == cglDisabled;
  if (isDisabled && (isQuiet || !state.Has(odSelected))) {
    const TcxContainerStyle* style = list->StyleDisabled();
    const TColor usual =
        list->Style()->LookAndFeel()->GetPainter()->DefaultEditorTextColorByState(esDisabled);
    canvas->CanvasFont()->SetColor(style->IsValueAssigned(csvTextColor) ? style->TextColor()
                                   : usual == clDefault                 ? TColor{clGrayText}
                                                                        : usual);
  }
  canvas->FillRectWithColor(content, canvas->CanvasBrush()->Color());
  TRect text = content;
  (isRightToLeft ? text.Right : text.Left) += isRightToLeft ? -kTextIndent : kTextIndent;
  DrawTextColored(canvas->CanvasHandle(), list->Items()->Items(index)->Text(), text,
                  DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX |
                      (TabWidth() > 0 ? unsigned{DT_EXPANDTABS} : 0u) |
                      (ScrollWidth() == 0 ? unsigned{DT_END_ELLIPSIS} : 0u) |
                      (isRightToLeft ? unsigned{DT_RIGHT} : 0u));
  // In the theme's look the list has a ring, and the selection says the rest.
  const bool isShown = list->HasNativeChecks() && state.Has(odSelected);
  if (state.Has(odFocused) && !isShown) canvas->DrawFocusFrame(content);

  canvas->FillRectWithColor(side, Color());
  if (list->ShowChecks()) DrawCheck(index, rect);
  if (list->Images()) DrawImage(index, rect);
  list->OnDrawItem(list, index, content, state);
}

// --- Mouse and keys ---

void TcxInnerCheckListBox::SetHotCheck(int index) {
  const int before = hotCheck_;
  if (!Store(hotCheck_, index)) return;
  InvalidateCheck(before);
  InvalidateCheck(index);
}

void TcxInnerCheckListBox::SetPressedCheck(int index) {
  const int before = pressedCheck_;
  isOverPressed_ = index >= 0;
  if (!Store(pressedCheck_, index)) return;
  InvalidateCheck(before);
  InvalidateCheck(index);
}

void TcxInnerCheckListBox::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_MOUSEWHEEL:
    case WM_VSCROLL:
    case WM_HSCROLL:
      Inherited::Dispatch(message);
      if (HandleAllocated()) {
        const int index = CheckAtPos(ScreenToClient(GetMouseCursorPosition()));
        if (pressedCheck_ < 0)
          SetHotCheck(index);
        else if (index != pressedCheck_)
          SetPressedCheck(-1);
      }
      return;
    default:
      Inherited::Dispatch(message);
  }
}

PressedEntry::Entries TcxInnerCheckListBox::Shown() const {
  PressedEntry::Entries shown;
  for (int i = 0; i < Items()->Count(); ++i) shown.all.push_back({.text = Items()->Get(i)});
  return shown;
}

void TcxInnerCheckListBox::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  checkUnderPress_ = CheckAtPos({x, y});
  const int index = checkUnderPress_;
  const bool isWhole = index < 0 || ItemRect(index).Bottom <= ClientHeight();
  Inherited::MouseDown(button, shift, x, y);
  if (IsDying() || button != mbLeft || index < 0 || index >= CheckListBox()->Items()->Count())
    return;
  // The press has asked for the keyboard, and another field may have refused to be left.
  const TCustomForm* const form = GetParentForm(this);
  if (form && form->ActiveControl() != this) return;
  if (!CheckListBox()->Items()->Items(index)->Enabled()) return;
  // A scrolled list has another item under the mouse.
  if (!isWhole) return CheckListBox()->ToggleItem(index);
  SetPressedCheck(index);
  pressedItem_ = CheckListBox()->Items()->Items(index);
  pressedEntry_ = {index, Shown()};
  pressedRect_ = GetCheckRect(ItemRect(index));
}

void TcxInnerCheckListBox::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (IsDying()) return;
  const int index = CheckAtPos({x, y});
  if (pressedCheck_ >= 0) {
    if (Store(isOverPressed_, index == pressedCheck_)) InvalidateCheck(pressedCheck_);
  } else {
    SetHotCheck(IsShiftStateEmpty(shift) ? index : -1);
  }
}

void TcxInnerCheckListBox::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseUp(button, shift, x, y);
  if (IsDying() || button != mbLeft) return;
  const int released = pressedCheck_;
  SetPressedCheck(-1);
  SetHotCheck(CheckAtPos({x, y}));
  if (released < 0 || !PtInRect(pressedRect_, {x, y})) return;
  // OnClick, which comes first, may have sorted the list or filled it anew.
  CheckListBox()->ToggleItem(pressedItem_ ? pressedItem_->Index() : pressedEntry_.FindIn(Shown()));
}

void TcxInnerCheckListBox::MouseLeave(TControl* control) {
  Inherited::MouseLeave(control);
  if (!IsDying()) SetHotCheck(-1);
}

void TcxInnerCheckListBox::DblClick() {
  Inherited::DblClick();
  // On a check each of the two clicks has toggled it.
  if (!IsDying() && checkUnderPress_ < 0 && CheckListBox()->AllowDblClickToggle)
    CheckListBox()->ToggleItem(ItemIndex());
}

void TcxInnerCheckListBox::NativeKeyPress(char& key) {
  if (key == ' ' && !IsBlankOfName()) CheckListBox()->ToggleItem(ItemIndex());
  if (!IsDying()) Inherited::NativeKeyPress(key);
}
