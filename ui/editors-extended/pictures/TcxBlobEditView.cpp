#include "TcxBlobEditView.h"

#include "TImageList.h"
#include "cxGeometry.h"
#include "cxVariants.h"

namespace {

// For each kind without a value and with one.
constexpr const char* kIcons[] = {"CXBMBLOB_BLOB_NULL", "CXBMBLOB_BLOB",      "CXBMBLOB_MEMO_NULL",
                                  "CXBMBLOB_MEMO",      "CXBMBLOB_PICT_NULL", "CXBMBLOB_PICT",
                                  "CXBMBLOB_OLE_NULL",  "CXBMBLOB_OLE"};

TImageList* icons = nullptr;

int IconOf(TcxBlobEditKind kind, const Variant& value) {
  constexpr int first[] = {-1, 2, 4, 6, 0};
  return first[kind] < 0 ? -1 : first[kind] + !VarIsNullOrEmptyString(value);
}

}  // namespace

void StartBlobIcons() {
  icons = New<TImageList>(nullptr);
  const auto bitmap = MakeOwned<TBitmap>();
  for (const char* name : kIcons) {
    bitmap->LoadFromResourceName(name);
    icons->Add(bitmap.get(), nullptr);
  }
}

void StopBlobIcons() {
  Free(icons);
}

void TcxBlobEditViewData::CalculateContent(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo) {
  Inherited::CalculateContent(canvas, viewInfo);
  auto& info = *static_cast<TcxBlobEditViewInfo*>(viewInfo);
  info.IconRect = RectCenteredBox(info.ClientRect, icons->Width(), icons->Height());
}

void TcxBlobEditViewData::EditValueToDrawValue(TcxCanvas* canvas, const Variant& value,
                                               TcxCustomEditViewInfo* viewInfo) {
  Inherited::EditValueToDrawValue(canvas, value, viewInfo);
  const bool hasIcon = Properties()->BlobPaintStyle() == TcxBlobPaintStyle::bpsIcon;
  static_cast<TcxBlobEditViewInfo*>(viewInfo)->ImageIndex =
      hasIcon ? IconOf(Properties()->ResolvedKind(), value) : -1;
}

TSize TcxBlobEditViewData::MeasureContentSize(TcxCanvas* canvas, const Variant& value,
                                              const TcxEditSizeProperties& sizeProperties) {
  TSize size = Inherited::MeasureContentSize(canvas, value, sizeProperties);
  if (Properties()->BlobPaintStyle() == TcxBlobPaintStyle::bpsIcon) size.cx += icons->Width();
  return size;
}

void TcxBlobEditViewInfo::ShiftBy(int dx, int dy) {
  Inherited::ShiftBy(dx, dy);
  OffsetRect(IconRect, dx, dy);
}

void TcxBlobEditViewInfo::DrawText(TcxCanvas* canvas) {
  if (ImageIndex < 0) return Inherited::DrawText(canvas);
  const ScopedClip clip(canvas);
  canvas->IntersectClipWithRect(ClientRect);
  icons->Draw(canvas->Canvas(), IconRect.Left, IconRect.Top, ImageIndex, Enabled);
}
