#include <algorithm>

#include "BarDrawing.h"
#include "BarLookups.h"
#include "Brushes.h"
#include "Store.h"
#include "TCustomdxBarControl.h"
#include "TcxSizeFrame.h"
#include "TdxBarEditControl.h"
#include "TdxBarItemLink.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"

void TdxBarCustomEditControl::FreeParts() {
  Free(sizingFrame_);
  if (editBrush_) DeleteObject(editBrush_);
}

TdxBarEdit* TdxBarCustomEditControl::Edit() const {
  return static_cast<TdxBarEdit*>(Item());
}

void TdxBarCustomEditControl::TakeEditFont(TFont* font) {
  font->Assign(Parent()->GetEditFont());
  if (TFont* own = Edit()->GetStyleValues(1).font) font->Assign(own);
}

void TdxBarCustomEditControl::CalcFontDependentData() {
  Inherited::CalcFontDependentData();
  const ScopedState state(Canvas());
  TakeEditFont(Canvas()->CanvasFont());
  editTextSize_ = GetPainter()->CalcEditTextSize(Canvas()->MeasureTextSize("0").cy);
}

// --- State ---

void TdxBarCustomEditControl::CalcDrawParams(bool full) {
  Inherited::CalcDrawParams(full);
  if (full) EditParams().Focused = Focused();
}

bool TdxBarCustomEditControl::IsSelected() {
  return Inherited::IsSelected() && !Parent()->IsCustomizing();
}

// A press on the caption of a field on a bar does nothing.
bool TdxBarCustomEditControl::AcceptsMouse() {
  const bool isOnText = HotPart() == epGlyph || HotPart() == epCaption;
  return Inherited::AcceptsMouse() &&
         (Parent()->IsCustomizing() || Parent()->GetKind() == bkSubMenu || !isOnText);
}

void TdxBarCustomEditControl::UpdateHotPart(TPoint point) {
  Inherited::UpdateHotPart(point);
  const bool isOnText = HotPart() == epField && !GetWindowRect().IsEmpty();
  Parent()->SetCursor(isOnText ? crIBeam : crDefault);
}

// --- Size ---

TdxBarItemViewLevels TdxBarCustomEditControl::GetPossibleViewLevels() {
  return Inherited::GetPossibleViewLevels() + TdxBarItemViewLevels{ivlControlOnly};
}

bool TdxBarCustomEditControl::NeedsMinWidth() {
  return Parent()->GetKind() == bkSubMenu || Edit()->ShowCaption();
}

TdxBarViewStructure TdxBarCustomEditControl::GetFullViewStructure() {
  TdxBarViewStructure structure;
  structure.Put(vpText, NeedsMinWidth());
  structure.Put(vpIcon, GetPainter()->ShowsEditItemGlyph() && HasImageAt(GetViewSize()));
  return structure;
}

TRect TdxBarCustomEditControl::GetPartOffsets(int part) {
  return GetPainter()->GetEditLikePartOffsets(DrawParams(), static_cast<TdxBarEditPart>(part));
}

int TdxBarCustomEditControl::GetIconAreaWidth() {
  if (DrawParams().IsInMenu() && GetPainter()->AlignsFieldsInMenus())
    return GetPainter()->GetSubMenuItemCaptionIndent(Parent());
  if (!DrawParams().HasIcon()) return 0;
  const TRect offsets = GetPartOffsets(epGlyph);
  return GetImageSize(GetViewSize()).cx + offsets.Left + offsets.Right;
}

// Fields below each other in a menu begin at one edge.
int TdxBarCustomEditControl::GetCaptionAreaWidth() {
  if (!DrawParams().IsInMenu()) return GetOwnCaptionAreaWidth();
  int width = 0;
  TdxBarItemLinks* links = ItemLink()->Owner();
  for (int i = 0; i < links->VisibleItemCount(); ++i)
    if (auto* field = Cast<TdxBarCustomEditControl>(links->VisibleItem(i)->Control()))
      width = std::max(width, field->GetOwnCaptionAreaWidth());
  return width;
}

int TdxBarCustomEditControl::GetOwnCaptionAreaWidth() {
  if (!DrawParams().HasText()) return 0;
  const int caption = GetCaptionWidth();
  const TRect offsets = GetPartOffsets(epCaption);
  return caption + offsets.Left + (caption > 0 ? offsets.Right : 0);
}

int TdxBarCustomEditControl::GetControlAreaWidth() {
  return ItemLink()->Width();
}

int TdxBarCustomEditControl::GetWidth() {
  const TRect margins = GetPainter()->GetFieldMargins(DrawParams());
  return GetSmallWidth() + margins.Left + margins.Right;
}

int TdxBarCustomEditControl::GetMinWidth() {
  return GetWidth() - GetControlAreaWidth() + GetMinEditWidth();
}

int TdxBarCustomEditControl::GetHeight() {
  const TRect margins = GetPainter()->GetFieldMargins(DrawParams());
  const int height =
      GetPainter()->AdjustEditLikeHeight(editTextSize_) + margins.Top + margins.Bottom;
  return NeedsMinWidth() ? std::max(height, Parent()->GetItemHeight(this)) : height;
}

TRect TdxBarCustomEditControl::GetEditRectInBar() {
  if (Bounds().IsEmpty()) return {};
  TRect rect = GetPainter()->GetFieldRect(DrawParams());
  if (Edit()->Align() == TdxBarItemAlign::iaClient && !Parent()->HasOption(boStretches))
    rect.Left = rect.Right - GetControlAreaWidth();
  return rect;
}

// --- Painting ---

void TdxBarCustomEditControl::CalcParts() {
  // Parts are measured by texts, on the canvas that the bar has now.
  CalcDrawParams(false);
  Inherited::CalcParts();
  GetPainter()->CalcEditControlLayout(EditParams());
}

void TdxBarCustomEditControl::DrawInterior(const TRect& rect, TdxBarPaintType) {
  GetPainter()->DrawButtonLikeItem(EditParams(), rect);
  DrawEditFrame();
  DrawEdit();
}

void TdxBarCustomEditControl::DrawEditFrame() {
  TRect frame = HasMenuFrame() && GetPaintType() != ptMenu ? Bounds() : GetEditRectInBar();
  CalcDrawingParts(frame);
  const TRect inner = GetPainter()->DrawEditItemFrame(EditParams(), frame);
  ExcludeFrameFromClip(EditParams().Dc(), frame, inner);
}

void TdxBarCustomEditControl::DrawEdit() {
  if (IsTypedIn()) UpdateWindowRect();
  if (!IsEditReadOnlyLook()) return;
  const ScopedState state(Canvas());
  TakeEditFont(Canvas()->CanvasFont());
  GetPainter()->DrawEditContent(EditParams(), Part(epField));
  if (IsDying()) Abort();
}

HBRUSH TdxBarCustomEditControl::GetEditBrush() {
  const TColor color = GetPainter()->GetEditControlBackgroundColor(EditParams());
  if (color == editBrushColor_) return editBrush_;
  if (editBrush_) DeleteObject(editBrush_);
  editBrushColor_ = color;
  return editBrush_ = CreateSolidBrush(ColorToRGB(color));
}

// --- Sizing by its border while customizing ---

bool TdxBarCustomEditControl::IsSizingPoint(TPoint point) {
  constexpr int kBorder = 7;
  const TRect rect = Bounds();
  return BarManager()->IsCustomizing() && PtInRect(rect, point) &&
         (point.X < rect.Left + kBorder || point.X >= rect.Right - kBorder);
}

void TdxBarCustomEditControl::BeginSizing(TPoint point) {
  isRightBorderSizing_ = point.X >= (Bounds().Left + Bounds().Right) / 2;
  sizingWidth_ = Bounds().Width();
  constexpr int kRing = 2;
  sizingFrame_ = New<TcxSizeFrame>(&TcxSizeFrame::CreateWithFrameWidth, kRing);
  ShowSizingFrame();
  sizingFrame_->Show();
}

void TdxBarCustomEditControl::ShowSizingFrame() {
  TRect rect = ItemControlScreenRect(this);
  (isRightBorderSizing_ ? rect.Right : rect.Left) =
      isRightBorderSizing_ ? rect.Left + sizingWidth_ : rect.Right - sizingWidth_;
  sizingFrame_->SetFrameRect(rect);
}

void TdxBarCustomEditControl::Sizing(TPoint point) {
  const int width = isRightBorderSizing_ ? point.X - Bounds().Left : Bounds().Right - point.X;
  if (Store(sizingWidth_, std::max(width, GetMinWidth()))) ShowSizingFrame();
}

void TdxBarCustomEditControl::EndSizing(bool apply) {
  Free(sizingFrame_);
  const int width = sizingWidth_ - (Bounds().Width() - GetControlAreaWidth());
  if (apply && width != GetControlAreaWidth())
    ItemLink()->SetUserWidth(width);
  else
    Repaint();
}
