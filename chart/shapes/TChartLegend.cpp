#include "TChartLegend.h"

#include <algorithm>

#include "ChartStrings.h"
#include "LegendPass.h"
#include "Published.h"
#include "Store.h"
#include "TCustomChart.h"

std::span<const Published> TChartLegend::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Alignment).Default(laRight),
      PROPERTY(Bevel).Default(bvNone),
      PROPERTY(BevelWidth).Default(2),
      PROPERTY(Brush),
      PROPERTY(CheckBoxes).Default(false),
      PROPERTY(CheckBoxesStyle).Default(cbsCheck),
      PROPERTY(Color).Names(kColorNames).Stored<&TChartLegend::IsColorStored>(),
      PROPERTY(ColorWidth).NotStored(),
      PROPERTY(CurrentPage).Default(true),
      PROPERTY(CustomPosition).Default(false),
      PROPERTY(DividingLines),
      PROPERTY(Emboss).Stored<&TChartLegend::HasEmboss>(),
      PROPERTY(FirstValue).Default(0),
      PROPERTY(Font),
      PROPERTY(FontSeriesColor).Default(false),
      PROPERTY(Frame),
      PROPERTY(Gradient).Stored<&TChartLegend::IsGradientStored>(),
      PROPERTY(HorizMargin).Default(0),
      PROPERTY(Inverted).Default(false),
      PROPERTY(Left).Stored<&TChartLegend::CustomPosition>(),
      PROPERTY(LeftPercent).Default(0),
      PROPERTY(LegendStyle).Default(lsAuto),
      PROPERTY(MaxNumRows).Default(0),
      PROPERTY(Picture).Stored<&TChartLegend::IsPictureStored>(),
      PROPERTY(PositionUnits).Default(muPixels),
      PROPERTY(ResizeChart).Default(true),
      PROPERTY(RoundSize).Default(16),
      PROPERTY(Shadow).Stored<&TChartLegend::HasShadow>(),
      PROPERTY(ShapeStyle).Stored<&TChartLegend::IsShapeStyleStored>(),
      PROPERTY(Symbol),
      PROPERTY(TextStyle).Default(ltsLeftValue),
      PROPERTY(TextSymbolGap).Default(2),
      PROPERTY(Title).Stored<&TChartLegend::HasTitle>(),
      PROPERTY(Top).Stored<&TChartLegend::CustomPosition>(),
      PROPERTY(TopPercent).Default(0),
      PROPERTY(TopPos).Default(10),
      PROPERTY(Transparency).Default(0),
      PROPERTY(Transparent).Stored<&TChartLegend::IsTransparentStored>(),
      PROPERTY(VertMargin).Default(0),
      PROPERTY(VertSpacing).Default(0),
      PROPERTY(Visible).Stored<&TChartLegend::IsVisibleStored>(),
  };
  return items;
}

void TCustomChartLegend::Create(TCustomTeePanel* panel) {
  symbol_ = New<TLegendSymbol>(this);
  dividingLines_ = New<TChartHiddenPen>(OnShapeChange());
  Inherited::Create(panel);
}

void TCustomChartLegend::FreeParts() {
  items_.Clear();
  Free(symbol_);
  Free(dividingLines_);
  title_.Free();
}

void TCustomChartLegend::Assign(TPersistent* source) {
  if (const auto* legend = Cast<TCustomChartLegend>(source)) {
    values_ = legend->values_;
    SetSymbol(legend->symbol_);
    SetDividingLines(legend->dividingLines_);
    SetTitle(legend->title_.Existing());
    ShapeChanged(this);
  }
  Inherited::Assign(source);
}

TCustomChart* TCustomChartLegend::Chart() const {
  return static_cast<TCustomChart*>(ParentPanel());
}

// --- Settings ---

void TCustomChartLegend::SetFirstValue(int value) {
  if (value < 0) throw LegendException(kLegendFirstValueRange);
  StoreValue(values_.firstValue, value);
}

TChartSeries* TCustomChartLegend::Series() const {
  return series_ && series_->ParentChart() == ParentPanel() ? series_.Get() : nullptr;
}

void TCustomChartLegend::SetSeries(TChartSeries* value) {
  if (Store(series_, value)) ShapeChanged(this);
}

void TCustomChartLegend::SetTitle(TLegendTitle* value) {
  if (value)
    Title()->Assign(value);
  else if (title_.Free())
    ShapeChanged(this);
}

void TCustomChartLegend::SetCheckBoxesStyle(TCheckBoxesStyle value) {
  if (!StoreValue(values_.checkBoxesStyle, value) || value != cbsRadio || !Chart()) return;
  std::vector<ObjectLink<TChartSeries>> others;  // one stays
  for (int i = 1; TChartSeries* series = Chart()->SeriesOfLegend(i, true); ++i)
    others.emplace_back(series);
  for (const auto& series : others)
    if (series) series->SetActive(false);
}

// --- What it shows ---

TLegendStyle TCustomChartLegend::ResolveLegendStyle() const {
  if (LegendStyle() != lsAuto) return LegendStyle();
  return CheckBoxes() || Chart()->ActiveSeriesCount() > 1 ? lsSeries : lsValues;
}

bool TCustomChartLegend::ShouldDraw() const {
  return Visible() && (HasCheckBoxes() || Chart()->ActiveSeriesCount() > 0);
}

TChartSeries* TCustomChartLegend::LegendSeries() const {
  if (Series()) return Series();
  TChartSeries* shown = Chart()->SeriesOfLegend(0, true);
  return shown ? shown : Chart()->FirstActiveSeries();
}

TChartSeries* TCustomChartLegend::SeriesOfRow(int row) const {
  return Chart()->SeriesOfLegend(row, !HasCheckBoxes());
}

TSeriesGroup* TCustomChartLegend::GroupOfRow(int row) const {
  const TSeriesGroups* groups = Chart()->SeriesGroups();
  return row < groups->Count() ? groups->Item(row) : nullptr;
}

std::string TCustomChartLegend::PointText(TChartSeries* series, int row) {
  if (!series || row < 0) return "";
  std::string text = series->LegendText(row, TextStyle());
  std::ranges::replace(text, LegendLineSeparator, ' ');
  std::ranges::replace(text, '\n', ' ');
  return text;
}

std::string TCustomChartLegend::GetLegendText(int row) {
  const TLegendStyle style = ResolveLegendStyle();
  std::string text;
  if (style == lsSeries) {
    text = Chart()->SeriesTitleOfLegend(row, !HasCheckBoxes());
  } else if (style == lsSeriesGroups) {
    if (const TSeriesGroup* group = GroupOfRow(row)) text = group->Name();
  } else if (style == lsValues) {
    text = PointText(LegendSeries(), row);
  } else if (TChartSeries* series = SeriesOfRow(row)) {
    text = PointText(series, series->LegendRowCount() - 1);
  }
  TCustomChart* chart = Chart();
  chart->OnGetLegendText(chart, style, row, text);
  chart->StopIfDying();
  return text;
}

int TCustomChartLegend::TotalItems(int first) const {
  if (items_.HasCustomTexts) return items_.Count();
  const TLegendStyle style = ResolveLegendStyle();
  if (style == lsSeriesGroups) return Chart()->SeriesGroups()->Count();
  int count = 0;
  if (style == lsValues) {
    const TChartSeries* series = LegendSeries();
    if (series && series->ShowInLegend()) count = series->LegendRowCount();
  } else {
    while (SeriesOfRow(count)) ++count;
  }
  return std::max(count - first, 0);
}

int TCustomChartLegend::FrameWidth() const {
  return Bevel() != bvNone ? BevelWidth() : Pen()->VisibleWidth();
}

int TCustomChartLegend::ItemHeight() const {
  constexpr int kLeastWithCheckBox = 17;
  TTeeCanvas3D* surface = ParentPanel()->DrawSurface();
  surface->AssignFont(Font());
  int height = surface->FontHeight();
  if (HasCheckBoxes()) height = std::max(height, kLeastWithCheckBox);
  height += VertSpacing();
  return IsVertical() ? height + dividingLines_->VisibleWidth() : height;
}

// --- For the chart ---

void TCustomChartLegend::Draw() {
  LegendPass(*this).Draw();
}

int TCustomChartLegend::Clicked(int x, int y) const {
  const Layout& layout = layout_;
  if (!PtInRect(ShapeBounds, {x, y}) || layout.last < layout.first || layout.itemHeight <= 0)
    return -1;
  const int slot = (y - layout.itemsTop - 1) / layout.itemHeight;
  const int shown = layout.last - layout.first + 1;
  if (y <= layout.itemsTop || slot < 0) return -1;
  int index = slot;
  if (layout.columns > 1 || !IsVertical()) {
    const int width = std::max(ShapeBounds.Width() / layout.columns, 1);
    index = std::min((x - ShapeBounds.Left) / width, layout.columns - 1) + slot * layout.columns;
  }
  if (index >= shown) return -1;
  return layout.first + (Inverted() ? shown - 1 - index : index);
}

bool TCustomChartLegend::CheckBoxClick(int row) {
  if (!HasCheckBoxes() || row == -1) return false;
  const bool isRadio = CheckBoxesStyle() == cbsRadio;
  if (ResolveLegendStyle() == lsSeriesGroups) {
    TSeriesGroup* group = GroupOfRow(row);
    if (!group) return false;
    if (isRadio)
      Chart()->SeriesGroups()->ShowOnly(group);
    else
      group->SetActive(group->Active() == gaYes ? gaNo : gaYes);
    return true;
  }
  TChartSeries* series = SeriesOfRow(row);
  if (!series) return false;
  if (isRadio) {
    for (int i = 0; TChartSeries* each = SeriesOfRow(i); ++i) each->SetActive(each == series);
  } else {
    series->SetActive(!series->Active());
  }
  return true;
}
