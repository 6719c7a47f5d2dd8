#include "Numbers.h"
#include "Store.h"
#include "TReader.h"
#include "TWriter.h"
#include "TcxCustomEdit.h"
#include "TcxEditButtons.h"

// An editor is as high as its text needs, and some are as wide: then a right or centred one keeps
// its right end or its middle (the anchor).

namespace {
constexpr int kNoAnchor = std::numeric_limits<int>::max();
// From the near edge to the middle, both ways.
int NearHalf(int size) {
  return (size + 1) / 2;
}
}  // namespace

bool TcxCustomEdit::CanAutoWidth() {
  return ActiveProperties()->ButtonsViewStyle() == bvsButtonsAutoWidth;
}

bool TcxCustomEdit::CanChangeWidth() {
  return CanAutoSizeEdit() && CanAutoWidth() &&
         (Align() == alNone || Align() == alLeft || Align() == alRight);
}

TcxEditSizeProperties TcxCustomEdit::GetSizeMeasureParams() {
  return {.Height = -1, .MaxLineCount = 1, .Width = CanChangeWidth() ? -1 : Width()};
}

void TcxCustomEdit::CalculateAutoSize(int& width, int& height) {
  if (!CanAutoSizeEdit()) return;
  const Owned<TcxCustomEditViewData> viewData(CreateViewData());
  const TSize size = viewData->GetEditSize(Canvas(), GetEditValue(), GetSizeMeasureParams());
  if (CanChangeWidth()) width = size.cx;
  if (Align() != alLeft && Align() != alRight && Align() != alClient && Align() != alCustom)
    height = size.cy;
}

void TcxCustomEdit::SetAutoSize(bool value) {
  if (inplace_ || !Store(autoSize_, value)) return;
  AutoSizeChanged();
  if (!value) return;
  FitSize();
  RefreshAtCursor();
}

// Its font and its room may have changed.
void TcxCustomEdit::FitSize() {
  if (!HandleAllocated() || IsDestroying() || IsIn(csLoading)) return;
  int width = Width();
  int height = Height();
  CalculateAutoSize(width, height);
  int left = Left();
  int top = Top();
  if (UseAnchors() && CanChangeWidth() && !IsWidthFixedOnAutoSize()) {
    if (!std::exchange(loaded_, false)) CalculateAnchors();
    if (UseAnchorX() && anchorX_ != kNoAnchor)
      left = anchorX_ - (HorzAlignment() == taCenter ? NearHalf(width) : width);
    if (UseAnchorY() && anchorY_ != kNoAnchor)
      top = anchorY_ - (VertAlignment() == taVCenter ? NearHalf(height) : height);
  }
  if (TRect{left, top, left + width, top + height} != BoundsRect())
    SetBounds(left, top, width, height);
}

TAlignment TcxCustomEdit::HorzAlignment() const {
  return ActiveProperties()->Alignment()->Horz();
}

TcxEditVertAlignment TcxCustomEdit::VertAlignment() const {
  return ActiveProperties()->Alignment()->Vert();
}

void TcxCustomEdit::CalculateAnchors() {
  if (IsIn(csLoading) || IsIn(csReading)) return;
  if (UseAnchorX()) anchorX_ = Left() + (HorzAlignment() == taCenter ? NearHalf(Width()) : Width());
  if (UseAnchorY())
    anchorY_ = Top() + (VertAlignment() == taVCenter ? NearHalf(Height()) : Height());
}

bool TcxCustomEdit::CanResize(int& width, int& height) {
  if (!Inherited::CanResize(width, height)) return false;
  if (!IsIn(csLoading) && HandleAllocated()) CalculateAutoSize(width, height);
  return true;
}

void TcxCustomEdit::ChangeScale(int m, int d) {
  if (anchorX_ != kNoAnchor) anchorX_ = MulDiv(anchorX_, m, d);
  if (anchorY_ != kNoAnchor) anchorY_ = MulDiv(anchorY_, m, d);
  Inherited::ChangeScale(m, d);
}

void TcxCustomEdit::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  const auto define = [&](const char* name, int& anchor, bool used) {
    filer->DefineProperty(
        name, [&anchor](TReader& reader) { anchor = static_cast<int>(reader.ReadInteger()); },
        [this, &anchor](TWriter& writer) {
          CalculateAnchors();
          writer.WriteInteger(anchor);
        },
        used);
  };
  define("AnchorX", anchorX_, UseAnchorX());
  define("AnchorY", anchorY_, UseAnchorY());
}
