#include "TSeriesMarks.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "ChartGeometry.h"
#include "ChartStrings.h"
#include "CopyPublished.h"
#include "HtmlText.h"
#include "Numbers.h"
#include "Published.h"
#include "TCustomAxisPanel.h"
#include "TReader.h"
#include "TStream.h"
#include "TWriter.h"

namespace {

class TMarksBrush : public TChartBrush {
  CLASS(TMarksBrush, TChartBrush)
 public:
  void InitGradient(TTeeGradient* gradient) override {
    gradient->InitLook(gdRightLeft, clSilver, clWhite);
  }
};

}  // namespace

ClassRef<TChartBrush> TSeriesMarks::GetBrushClass() {
  return TMarksBrush::Class();
}

std::span<const Published> TSeriesMarks::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Angle).Default(0),
      PROPERTY(Arrow).NotStored(),
      PROPERTY(ArrowLength).NotStored(),
      PROPERTY(BackColor).Names(kColorNames).NotStored(),
      PROPERTY(Bevel).Default(bvNone),
      PROPERTY(BevelWidth).Default(2),
      PROPERTY(Brush),
      PROPERTY(Callout).Stored<&TSeriesMarks::IsCalloutStored>(),
      PROPERTY(Clip).Default(false),
      PROPERTY(Color).Names(kColorNames).Default(clInfoBk),
      PROPERTY(DrawEvery).Default(1),
      PROPERTY(Emboss).Stored<&TSeriesMarks::HasEmboss>(),
      PROPERTY(Font),
      PROPERTY(FontSeriesColor).Default(false),
      PROPERTY(Frame),
      PROPERTY(Gradient).NotStored(),
      PROPERTY(Margins),
      PROPERTY(MultiLine).Default(false),
      PROPERTY(Picture).Stored<&TSeriesMarks::IsPictureStored>(),
      PROPERTY(RoundSize).Default(4),
      PROPERTY(Shadow).Stored<&TSeriesMarks::HasShadow>(),
      PROPERTY(ShapeStyle).Default(fosRoundRectangle),
      PROPERTY(Style).Default(smsLabel),
      PROPERTY(Symbol).Stored<&TSeriesMarks::IsSymbolStored>(),
      PROPERTY(TextAlign).Default(taCenter),
      PROPERTY(Transparency).Default(0),
      PROPERTY(Transparent).Default(false),
      PROPERTY(Visible).Stored<&TSeriesMarks::IsVisibleStored>(),
  };
  return items;
}

void TSeriesMarks::CreateForSeries(TChartSeries* series) {
  Inherited::Create(series ? series->ParentChart() : nullptr);
  series_ = series;
  margins_ = New<TMargins>(20, OnShapeChange());
  SetRoundSize(4);
  InitColor(clInfoBk);
  InitVisible(false);
}

void TSeriesMarks::Destroy() {
  items_.clear();
  symbol_.Free();
  callout_.Free();
  Free(margins_);
}

void TSeriesMarks::Assign(TPersistent* source) {
  if (auto* other = CopyPublished(this, source))
    for (const auto& [index, item] : other->items_) Item(index)->Assign(item.get());
  Inherited::Assign(source);
}

void TSeriesMarks::AttachToPanel(TCustomTeePanel* panel) {
  Inherited::AttachToPanel(panel);
  if (callout_) callout_.Existing()->AttachToPanel(panel);
  if (symbol_) symbol_.Existing()->AttachToPanel(panel);
  for (const auto& [index, item] : items_) item->AttachToPanel(panel);
}

TMarksCallout* TSeriesMarks::Callout() {
  return callout_.Get(series_);
}

void TSeriesMarks::SetCallout(TMarksCallout* value) {
  callout_.Assign(value, series_);
  ShapeChanged(this);
}

TSeriesMarksSymbol* TSeriesMarks::Symbol() {
  return symbol_.Get(ParentPanel());
}

void TSeriesMarks::SetSymbol(TSeriesMarksSymbol* value) {
  symbol_.Assign(value, ParentPanel());
  ShapeChanged(this);
}

// --- Marks of their own ---

TMarksItem* TSeriesMarks::Item(int index) {
  Owned<TMarksItem>& item = items_[index];
  if (!item) item = MakeOwned<TMarksItem>(ParentPanel());
  return item.get();
}

TMarksItem* TSeriesMarks::ExistingItem(int index) const {
  const auto found = items_.find(index);
  return found == items_.end() ? nullptr : found->second.get();
}

TTeeCustomShape* TSeriesMarks::ItemFor(int index) {
  TMarksItem* item = ExistingItem(index);
  return item ? static_cast<TTeeCustomShape*>(item) : this;
}

void TSeriesMarks::ClearItems() {
  items_.clear();
  ShapeChanged(this);
}

TSeriesMarkPosition* TSeriesMarks::Position(int index) {
  const auto found = positions_.find(index);
  return found == positions_.end() ? nullptr : &found->second;
}

void TSeriesMarks::SetPosition(int index, const TSeriesMarkPosition& position) {
  positions_[index] = position;
  ShapeChanged(this);
}

bool TSeriesMarks::HasCustomPositions() const {
  return std::any_of(positions_.begin(), positions_.end(),
                     [](const auto& entry) { return entry.second.CustomPosition; });
}

// `place` answers where the mark of a point stands now, or -1.
template <class F>
void TSeriesMarks::Renumber(F place) {
  ForgetPlaces();
  const auto move = [&](auto& entries) {
    std::remove_reference_t<decltype(entries)> moved;
    for (auto& [index, entry] : entries)
      if (const int now = place(index); now >= 0) moved[now] = std::move(entry);
    entries = std::move(moved);
  };
  if (!positions_.empty()) move(positions_);
  if (!items_.empty()) move(items_);
}

void TSeriesMarks::PointInserted(int index) {
  Renumber([&](int old) { return old < index ? old : old + 1; });
}

void TSeriesMarks::PointsDeleted(int start, int quantity) {
  Renumber([&](int old) {
    return old < start ? old : old < start + quantity ? -1 : old - quantity;
  });
}

void TSeriesMarks::PointsSwapped(int a, int b) {
  Renumber([&](int old) { return old == a ? b : old == b ? a : old; });
}

void TSeriesMarks::ResetMarks() {
  positions_.clear();
  if (!itemsWereRead_) items_.clear();
}

// --- Drawing ---

void TSeriesMarks::ForgetPlaces() {
  std::erase_if(positions_, [](const auto& entry) { return !entry.second.CustomPosition; });
}

TSize TSeriesMarks::TextSize(TTeeCustomShape* shape, const std::string& text) const {
  return series_->ParentChart()->TextExtent(text, shape->TextFormat() == ttfHtml);
}

TSize TSeriesMarks::SizeOf(TTeeCustomShape* shape, const std::string& text) {
  const TSize inner = TextSize(shape, text);
  const int fontHeight = Surface()->FontHeight();
  const TRect margins = margins_->InPixels(inner, fontHeight);
  const int frame = shape->Pen()->Visible() ? shape->Pen()->Width() : 1;
  const int symbol = HasSymbol() ? fontHeight - 4 : 0;
  return {inner.cx + margins.Left + margins.Right + symbol + frame,
          inner.cy + margins.Top + margins.Bottom + frame};
}

TSize TSeriesMarks::UsualSize() {
  if (series_->PointCount() == 0) return {};
  const std::string text = series_->MarkText(0);
  if (!series_->ParentChart()) return {};
  Surface()->AssignFont(Font());
  return SizeOf(this, text);
}

TSeriesMarkPosition TSeriesMarks::PlaceBox(TPoint point, TSize size) {
  TSeriesMarkPosition position;
  position.ArrowStart = position.ArrowEnd = point;
  position.Width = size.cx;
  position.Height = size.cy;
  position.TopLeft = {point.X - size.cx / 2, point.Y - size.cy + 1};
  return position;
}

void TSeriesMarks::DrawMark(int index, TColor color, const std::string& text,
                            TSeriesMarkPosition position, int z) {
  TTeeCanvas3D* canvas = Surface();
  TTeeCustomShape* shape = ItemFor(index);
  const TSeriesMarkPosition* former = Position(index);
  if (former && former->CustomPosition) {
    const TPoint start = position.ArrowStart;
    const bool keepsStart = position.ArrowFixed;
    position = *former;
    if (keepsStart) position.ArrowStart = start;
  } else {
    positions_[index] = position;
  }
  if (callout_) {
    TMarksCallout* callout = callout_.Existing();
    const TPoint* elbow = position.Elbow ? &*position.Elbow : nullptr;
    callout->DrawArrow(color, position.ArrowEnd, elbow, position.ArrowStart, z);
  }
  TRect box = position.Box();
  if (position.CustomPosition) {
    OffsetRect(box, ParentPanel()->PanelBounds().Left, ParentPanel()->PanelBounds().Top);
  } else {
    const TPoint seen = canvas->ProjectPoint(position.ArrowEnd, z);
    OffsetRect(box, seen.X - position.ArrowEnd.X, seen.Y - position.ArrowEnd.Y);
    // Beside the axes, whose labels it would cover.
    const TRect plot = canvas->ProjectRect(ParentPanel()->PlotRect(), z);
    const int inside = std::max(plot.Left, std::min(box.Left, plot.Right - box.Width()));
    OffsetRect(box, inside - box.Left, 0);
    positions_[index].TopLeft = {box.Left, box.Top};
  }
  shape->DrawRotated(box, angle_ % 360);

  canvas->AssignFont(shape->Font());
  TRect textBox = box;
  if (HasSymbol()) {
    const int height = canvas->FontHeight();
    TSeriesMarksSymbol* symbol = symbol_.Existing();
    symbol->ShapeBounds = {box.Left + 4, box.Top + 3, box.Left + height - 1, box.Top + height - 2};
    symbol->SetColor(color);
    symbol->DrawRotated(symbol->ShapeBounds, angle_ % 360);
    textBox.Left += height - 4;
  }
  canvas->SetBackMode(TRANSPARENT);
  if (fontSeriesColor_) canvas->Font()->SetColor(color);
  DrawText(shape, textBox, text);
}

void TSeriesMarks::DrawText(TTeeCustomShape* shape, const TRect& box, const std::string& text) {
  TTeeCanvas3D* canvas = Surface();
  const int fontHeight = canvas->FontHeight();
  const TRect margins = margins_->InPixels(TextSize(shape, text), fontHeight);
  const int frame = shape->Pen()->Visible() ? (shape->Pen()->Width() - 1) / 2 : 0;
  const int top = box.Top + margins.Top + frame;
  const int centerX = (box.Left + margins.Left + box.Right - margins.Right) / 2;
  int x = centerX;
  int align = TA_CENTER;
  if (textAlign_ == taLeftJustify) {
    x = box.Left + margins.Left;
    align = TA_LEFT;
  } else if (textAlign_ == taRightJustify) {
    x = box.Right - margins.Right;
    align = TA_RIGHT;
  }
  const bool isTurned = angle_ % 360 != 0;
  const double radians = angle_ * std::numbers::pi / 180;
  const double centerY = (box.Top + box.Bottom) / 2.0;
  // A row as far from the middle as it would be without the angle.
  const auto placeOfRow = [&](int y) {
    const double distance = y - centerY;
    return isTurned ? TPoint{Round(centerX + std::sin(radians) * distance),
                             Round(centerY + std::cos(radians) * distance)}
                    : TPoint{x, y};
  };
  canvas->SetTextAlign(isTurned ? TA_CENTER : align);
  if (shape->TextFormat() == ttfHtml) {
    const TPoint place = placeOfRow(top);
    HtmlTextOut(canvas, place.X, place.Y, text, angle_);
    canvas->SetTextAlign(TA_LEFT);
    return;
  }
  int y = top;
  for (const std::string_view line : LinesOf(text)) {
    const TPoint place = placeOfRow(y);
    canvas->RotateLabel(place.X, place.Y, angle_, line);
    y += fontHeight;
  }
  canvas->SetTextAlign(TA_LEFT);
}

int TSeriesMarks::MarkAt(TPoint point) {
  const int every = std::max(1, drawEvery_);
  for (auto entry = positions_.rbegin(); entry != positions_.rend(); ++entry) {
    if (entry->first % every != 0 || entry->first >= series_->PointCount()) continue;
    TRect box = entry->second.Box();
    if (entry->second.CustomPosition)
      OffsetRect(box, ParentPanel()->PanelBounds().Left, ParentPanel()->PanelBounds().Top);
    if (angle_ % 360 == 0 ? PtInRect(box, point)
                          : PointInPolygon(point, RectToRotatedPolygon(box, angle_ % 360)))
      return entry->first;
  }
  return -1;
}

// --- Stored items ---

void TSeriesMarks::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineBinaryProperty(
      "Items", [this](TStream& stream) { ReadItems(stream); },
      [this](TStream& stream) { WriteItems(stream); }, !items_.empty());
}

void TSeriesMarks::ReadItems(TStream& stream) {
  const auto count = stream.ReadValue<std::int32_t>();
  if (count <= 0) return;
  itemsWereRead_ = true;
  const auto reader = MakeOwned<TReader>(&stream);
  for (int i = 0; i < count; ++i) {
    reader->ReadListBegin();
    reader->ReadProperties(Item(i));
  }
}

void TSeriesMarks::WriteItems(TStream& stream) {
  const int count = items_.rbegin()->first + 1;
  stream.WriteValue(static_cast<std::int32_t>(count));
  const auto writer = MakeOwned<TWriter>(&stream);
  for (int i = 0; i < count; ++i) {
    writer->WriteListBegin();
    if (TMarksItem* item = ExistingItem(i)) writer->WriteProperties(item);
    writer->WriteListEnd();
  }
}
