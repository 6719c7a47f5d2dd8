#include "TCustomAxisPanel.h"

#include <algorithm>

#include "ChartColors.h"
#include "ChartStrings.h"
#include "Format.h"
#include "HtmlText.h"
#include "Living.h"
#include "Published.h"
#include "TReader.h"
#include "TSeriesMarks.h"
#include "TTeeFunction.h"
#include "TTeeSeriesSource.h"

std::span<const Published> TCustomAxisPanel::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AxisBehind).Default(true),
      PROPERTY(AxisVisible).Default(true),
      PROPERTY(BottomAxis),
      PROPERTY(Chart3DPercent).Default(15),
      PROPERTY(ClipPoints).Default(true),
      PROPERTY(CustomAxes),
      PROPERTY(DepthAxis),
      PROPERTY(DepthTopAxis),
      PROPERTY(LeftAxis),
      PROPERTY(Pages),
      PROPERTY(RightAxis),
      PROPERTY(SeriesGroups),
      PROPERTY(TopAxis),
      PROPERTY(View3DWalls).Default(true),
      MEMBER(OnAddSeries),
      MEMBER(OnAfterDraw),
      MEMBER(OnBeforeDrawAxes),
      MEMBER(OnBeforeDrawChart),
      MEMBER(OnBeforeDrawSeries),
      MEMBER(OnGetAxisLabel),
      MEMBER(OnGetNextAxisLabel),
      MEMBER(OnPageChange),
      MEMBER(OnRemoveSeries),
      MEMBER(OnValidDataSource),
  };
  return items;
}

void TCustomAxisPanel::Create(TComponent* owner) {
  Inherited::Create(owner);
  const ScopedValue quiet(RepaintEnabled, false);
  groups_ = New<TSeriesGroups>(this, TSeriesGroup::Class());
  customAxes_ = New<TChartCustomAxes>(this, TChartAxis::Class());
  NewAxis(true, false);
  NewAxis(true, true)->InitZPosition(100);
  NewAxis(false, false);
  NewAxis(false, true)->InitZPosition(100);
  NewDepthAxis(true);
  NewDepthAxis(false);
  pages_ = New<TChartPage>(this);
}

TChartAxis* TCustomAxisPanel::NewAxis(bool horizontal, bool otherSide) {
  auto* axis = New<TChartAxis>(&TChartAxis::CreateForPanel, this);
  axis->SetHorizontal(horizontal);
  axis->SetOtherSide(otherSide);
  return axis;
}

TChartDepthAxis* TCustomAxisPanel::NewDepthAxis(bool otherSide) {
  auto* axis = New<TChartDepthAxis>(&TChartDepthAxis::CreateForPanel, this);
  axis->SetOtherSide(otherSide);
  axis->SetVisible(false);
  return axis;
}

void TCustomAxisPanel::Destroy() {
  FreeAllSeries();
  Free(pages_);
  Free(customAxes_);
  while (!axes_.empty()) {
    TChartAxis* axis = axes_.back();
    Free(axis);  // which leaves the list
  }
  Free(groups_);
}

void TCustomAxisPanel::Assign(TPersistent* source) {
  if (auto* other = Cast<TCustomAxisPanel>(source)) {
    SetChart3DPercent(other->chart3DPercent_);
    SetAxisBehind(other->axisBehind_);
    SetAxisVisible(other->axisVisible_);
    SetClipPoints(other->clipPoints_);
    SetView3DWalls(other->view3DWalls_);
    SetColorPalette(other->palette_);
    SetCustomAxes(other->customAxes_);
    for (std::size_t i = 0; i < 6; ++i) axes_[i]->Assign(other->axes_[i]);
    SetPages(other->pages_);
  }
  Inherited::Assign(source);
}

void TCustomAxisPanel::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  // As older forms have them.
  const auto readOnly = [&](std::string_view name, const TFiler::ReadFunction& read) {
    filer->DefineProperty(name, read, nullptr, false);
  };
  readOnly("MaxPointsPerPage", [this](TReader& reader) {
    pages_->SetMaxPointsPerPage(static_cast<int>(reader.ReadInteger()));
  });
  readOnly("Page",
           [this](TReader& reader) { pages_->SetCurrent(static_cast<int>(reader.ReadInteger())); });
  readOnly("ScaleLastPage",
           [this](TReader& reader) { pages_->SetScaleLastPage(reader.ReadBoolean()); });
}

void TCustomAxisPanel::Loaded() {
  Inherited::Loaded();
  for (TChartAxis* axis : axes_) axis->Loaded();
  for (int i = 0; i < groups_->Count(); ++i) groups_->Item(i)->ResolveSeries(this);
}

void TCustomAxisPanel::GetChildren(ChildWriter& write, TComponent* root) {
  Inherited::GetChildren(write, root);
  for (TChartSeries* series : series_)
    if (!series->IsInternal()) write.Child(series);
}

// --- Series ---

int TCustomAxisPanel::IndexOfSeries(const TCustomChartSeries* series) const {
  const auto place = std::find(series_.begin(), series_.end(), series);
  return place == series_.end() ? -1 : static_cast<int>(place - series_.begin());
}

void TCustomAxisPanel::InsertSeries(TChartSeries* series) {
  if (IndexOfSeries(series) >= 0) return;
  if (series->ParentChart() != this) return series->SetParentChart(this);
  const Alive alive(this);
  const ObjectLink link(series);
  series->JoinedChart();
  // A handler may have taken it elsewhere, or away and back.
  if (!alive || !link || series->ParentChart() != this || IndexOfSeries(series) >= 0) return;
  series_.push_back(series);
  Invalidate();
  BroadcastSeriesEvent(SeriesEvent::Added, series);
  if (alive && link) OnAddSeries(series);
}

void TCustomAxisPanel::DropSeries(TChartSeries* series) {
  if (IndexOfSeries(series) < 0) return;
  Finally([&] { BroadcastSeriesEvent(SeriesEvent::Removing, series); },
          [&] {
            if (std::erase(series_, series) == 0) return;  // by a handler
            Invalidate();
            for (auto* group : Living(groups_)) group->Remove(series);
            series->LeavingChart();
          });
  if (IsDying()) return;
  const MessageScope memory;
  OnRemoveSeries(series);
  BroadcastSeriesEvent(SeriesEvent::Removed, series);
}

void TCustomAxisPanel::FreeAllSeries(ClassRef<TChartSeries> seriesClass) {
  for (TChartSeries* series : Living(std::views::reverse(series_)))
    if (!seriesClass || series->ClassType().InheritsFrom(seriesClass)) ObjectLife::End(series);
}

void TCustomAxisPanel::ExchangeSeries(int a, int b) {
  std::swap(series_[static_cast<std::size_t>(a)], series_[static_cast<std::size_t>(b)]);
  Invalidate();
}

int TCustomAxisPanel::ActiveSeriesCount() const {
  return static_cast<int>(std::count_if(series_.begin(), series_.end(),
                                        [](const auto* series) { return series->Active(); }));
}

TChartSeries* TCustomAxisPanel::FirstActiveSeries() const {
  const auto place = std::find_if(series_.begin(), series_.end(),
                                  [](const auto* series) { return series->Active(); });
  return place == series_.end() ? nullptr : *place;
}

TChartSeries* TCustomAxisPanel::SeriesOfLegend(int index, bool onlyActive) const {
  for (TChartSeries* series : series_)
    if (series->ShowInLegend() && (series->Active() || !onlyActive) && index-- == 0) return series;
  return nullptr;
}

std::string TCustomAxisPanel::SeriesTitleOfLegend(int index, bool onlyActive) const {
  const TChartSeries* series = SeriesOfLegend(index, onlyActive);
  if (!series) return "";
  return series->LegendTitle().empty() ? series->TitleOrName() : series->LegendTitle();
}

int TCustomAxisPanel::LargestPointCount() const {
  int most = 0;
  for (const TChartSeries* series : series_)
    if (series->Active()) most = std::max(most, series->PointCount());
  return most;
}

void TCustomAxisPanel::BroadcastSeriesEvent(SeriesEvent event, TCustomChartSeries* series) {
  TTeeSeriesEvent message;
  message.Event = event;
  message.Series = series;
  BroadcastEvent(message);
}

bool TCustomAxisPanel::IsValidDataSource(TChartSeries* series, TComponent* source) {
  auto* component = Cast<TTeeSeriesSource>(source);
  bool isValid = component ? component->IsAvailableFor(this) : series->AcceptsSource(source);
  OnValidDataSource(this, series, source, isValid);
  return isValid;
}

bool TCustomAxisPanel::TracksSeries(int x, int y) {
  bool found = false;
  for (TChartSeries* series : Living(std::views::reverse(series_)))
    if (series->Active() && series->TrackMouse(x, y)) found = true;
  return found;
}

void TCustomAxisPanel::SeriesLoseMouse() {
  for (TChartSeries* series : Living(series_)) series->FollowMouse(false);
}

// --- Colours ---

TColor TCustomAxisPanel::ChartPaletteColor(int index) const {
  return palette_.empty() ? PaletteColor(index)
                          : palette_[static_cast<std::size_t>(index) % palette_.size()];
}

TColor TCustomAxisPanel::FreeSeriesColor(bool checkBackground, const TChartSeries* ignored) const {
  const int count =
      static_cast<int>(palette_.empty() ? LibraryDefaultColors().size() : palette_.size());
  for (int i = 0; i < count; ++i)
    if (IsFreeSeriesColor(ChartPaletteColor(i), checkBackground, ignored))
      return ChartPaletteColor(i);
  return ChartPaletteColor(count - 1);
}

void TCustomAxisPanel::SetColorPalette(std::vector<TColor> colors) {
  palette_ = std::move(colors);
  ReassignAutomaticColors();
  Invalidate();
}

void TCustomAxisPanel::ReassignAutomaticColors() {
  for (TChartSeries* series : series_)
    if (series->HasAutomaticColor()) series->SetAutomaticColor(FreeSeriesColor(true, series));
}

// --- Look and texts ---

void TCustomAxisPanel::SetChart3DPercent(int value) {
  if (value < 1 || value > 100) throw Exception(Format(kChart3DPercentRange, 1, 100));
  StoreValue(chart3DPercent_, value);
}

TSize TCustomAxisPanel::TextExtent(const std::string& text, bool html) {
  TTeeCanvas3D* surface = DrawSurface();
  if (html) return HtmlTextExtent(surface, text);
  const std::vector<std::string_view> lines = LinesOf(text);
  TSize size{0, static_cast<int>(lines.size()) * surface->FontHeight()};
  for (const std::string_view line : lines) size.cx = std::max(size.cx, surface->TextWidth(line));
  return size;
}
