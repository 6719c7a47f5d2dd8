#include "TdxStatusBarStateIndicatorPanelStyle.h"

#include "Blending.h"
#include "CopyPublished.h"
#include "Published.h"
#include "Store.h"
#include "TBitmap.h"
#include "TdxStatusBarPainter.h"

// --- A lamp ---

std::span<const Published> TdxStatusBarStateIndicatorItem::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(IndicatorType).Default(sitOff),
      PROPERTY(Visible).Default(true),
  };
  return items;
}

void TdxStatusBarStateIndicatorItem::Create(TCollection* collection) {
  bitmap_ = New<TBitmap>();
  LoadBitmap();
  Inherited::Create(collection);
}

void TdxStatusBarStateIndicatorItem::FreeParts() {
  Free(bitmap_);
}

void TdxStatusBarStateIndicatorItem::LoadBitmap() {
  constexpr std::string_view names[] = {
      "DXSTATUSBAR_GRAY", "DXSTATUSBAR_YELLOW", "DXSTATUSBAR_BLUE",  "DXSTATUSBAR_GREEN",
      "DXSTATUSBAR_RED",  "DXSTATUSBAR_TEAL",   "DXSTATUSBAR_PURPLE"};
  if (type_ < std::size(names)) bitmap_->LoadFromResourceName(names[type_]);
}

void TdxStatusBarStateIndicatorItem::SetIndicatorType(TdxStatusBarStateIndicatorType value) {
  if (!Store(type_, value)) return;
  LoadBitmap();
  Changed(false);
}

void TdxStatusBarStateIndicatorItem::SetVisible(bool value) {
  if (Store(visible_, value)) Changed(false);
}

// --- The panel ---

std::span<const Published> TdxStatusBarStateIndicatorPanelStyle::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Color).Names(kColorNames).NoDefault().Stored<&ThisClass::HasOwnColor>(),
      PROPERTY(Indicators),
      PROPERTY(Spacing).Default(4),
  };
  return items;
}

void TdxStatusBarStateIndicatorPanelStyle::Create(TdxStatusBarPanel* panel) {
  indicators_ = New<TdxStatusBarStateIndicators>(this, TdxStatusBarStateIndicatorItem::Class());
  indicators_->OnChange =
      TNotifyEvent::Of<&TdxStatusBarStateIndicatorPanelStyle::IndicatorsChanged>(this);
  Inherited::Create(panel);
}

void TdxStatusBarStateIndicatorPanelStyle::Destroy() {
  if (indicators_) indicators_->OnChange = nullptr;
  Free(indicators_);
}

void TdxStatusBarStateIndicatorPanelStyle::RestoreDefaults() {
  spacing_ = 4;
  Inherited::RestoreDefaults();
}

void TdxStatusBarStateIndicatorPanelStyle::AssignFrom(TdxStatusBarPanelStyle* source) {
  Inherited::AssignFrom(source);
  CopyPublished(this, source);
}

template <class F>
void TdxStatusBarStateIndicatorPanelStyle::ForEachShown(F call) const {
  for (int i = 0; i < indicators_->Count(); ++i) {
    TdxStatusBarStateIndicatorItem* item = indicators_->Indicator(i);
    if (item->Visible() && !item->Bitmap()->IsEmpty()) call(item->Bitmap());
  }
}

int TdxStatusBarStateIndicatorPanelStyle::GetContentMinWidth() {
  if (indicators_->Count() == 0) return 20;
  int width = spacing_;
  ForEachShown([&](TBitmap* lamp) { width += lamp->Width() + spacing_; });
  const TRect extents =
      Painter()->GetPanelContentExtents(Panel(), Painter()->GetPanelBevel(Panel()) != dxpbNone);
  return width + extents.Left + extents.Right;
}

void TdxStatusBarStateIndicatorPanelStyle::DrawContent(TcxCanvas* canvas, TRect rect,
                                                       ClassRef<TdxStatusBarPainter> painter) {
  Inherited::DrawContent(canvas, rect, painter);
  int x = rect.Left + spacing_;
  ForEachShown([&](TBitmap* lamp) {
    const int top = (rect.Top + rect.Bottom) / 2 - lamp->Height() / 2;
    AlphaBlendBitmapToDC(canvas->CanvasHandle(), lamp,
                         Bounds(x, top, lamp->Width(), lamp->Height()),
                         Bounds(0, 0, lamp->Width(), lamp->Height()));
    x += lamp->Width() + spacing_;
  });
}
