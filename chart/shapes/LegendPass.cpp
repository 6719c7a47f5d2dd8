#include "LegendPass.h"

#include <cstdlib>

#include "ChartGeometry.h"
#include "ChartStrings.h"
#include "DrawText.h"
#include "FrameControls.h"
#include "HtmlText.h"
#include "Numbers.h"
#include "TCustomChart.h"
#include "Theme.h"
#include "ThemeParts.h"

namespace {

constexpr int kPadding = 6;  // between the frame and what is in it

// The pixels that shadow and emboss of a shape need, on both sides together.
TSize ShadowRoom(const TTeeShadow* shadow, const TTeeShadow* emboss) {
  TSize room;
  for (const TTeeShadow* each : {shadow, emboss})
    if (each && each->Size())
      room = {room.cx + std::abs(each->HorizSize()), room.cy + std::abs(each->VertSize())};
  return room;
}

}  // namespace

LegendPass::LegendPass(TCustomChartLegend& legend)
    : legend_(legend),
      chart_(*legend.Chart()),
      surface_(*chart_.DrawSurface()),
      layout_(legend.layout_),
      style_(legend.ResolveLegendStyle()),
      hasCheckBoxes_(legend.HasCheckBoxes()),
      box_(legend.ShapeBounds),
      frame_(legend.FrameWidth()) {}

void LegendPass::Draw() {
  const TRect& panel = chart_.PanelBounds();
  if (legend_.CustomPosition() && legend_.PositionUnits() == muPercent) {
    const int left = PercentOf(panel.Width(), legend_.LeftPercent());
    const int top = PercentOf(panel.Height(), legend_.TopPercent());
    box_ = Bounds(left, top, box_.Width(), box_.Height());
  }
  // Custom positions count from the panel's corner.
  if (legend_.CustomPosition()) OffsetRect(box_, panel.Left, panel.Top);
  chart_.SetLegendSymbolBackground(legend_.Color());
  hasTitle_ = legend_.title_ && legend_.Title()->IsDrawn();
  if (hasTitle_) titleSize_ = legend_.Title()->CalcSize();
  layout_.itemHeight = legend_.ItemHeight();  // selects the legend's font
  spaceWidth_ = surface_.TextWidth(" ");
  FindRows();
  if (legend_.IsVertical())
    PlaceUpright();
  else
    PlaceLevel();
  if (shown_ > 0) {
    chart_.OnGetLegendRect(&chart_, box_);
    chart_.StopIfDying();
    DrawBox();
    legend_.ShapeBounds = box_;
    for (int i = 0; i < shown_; ++i) DrawRow(i);
    if (legend_.ResizeChart() && !legend_.CustomPosition()) ShrinkPlotRect();
  }
  if (legend_.CustomPosition()) OffsetRect(legend_.ShapeBounds, -panel.Left, -panel.Top);
}

// --- Rows and their texts ---

void LegendPass::FindRows() {
  const TChartPage* pages = chart_.Pages();
  const bool isPaging = legend_.CurrentPage() && pages->IsPaging();
  layout_.first = legend_.FirstValue();
  if (isPaging) {
    const TChartSeries* series = style_ == lsValues ? legend_.LegendSeries() : nullptr;
    layout_.first = series ? pages->PointsOf(series).first : 0;
  }
  layout_.total = legend_.TotalItems(layout_.first);
  if (isPaging && style_ == lsValues)
    layout_.total = std::min(layout_.total, pages->MaxPointsPerPage());
  layout_.last = layout_.first - 1;
  layout_.columns = 1;
}

int LegendPass::RowOf(int index) const {
  return layout_.first + (legend_.Inverted() ? shown_ - 1 - index : index);
}

void LegendPass::ReadTexts() {
  texts_.clear();
  for (int i = 0; i < shown_; ++i) {
    const int row = RowOf(i);
    const TLegendItem* item =
        legend_.Items().HasCustomTexts ? legend_.Items().Existing(row) : nullptr;
    if (item) {
      texts_.push_back({item->Text(), item->Text2()});
      continue;
    }
    const std::string text = legend_.GetLegendText(row);
    const std::size_t end = std::min(text.find(LegendColumnSeparator), text.size());
    const std::size_t second = std::min(end + 1, text.size());
    const std::size_t close = text.find(LegendColumnSeparator, second);
    texts_.push_back(
        {Shortened(text.substr(0, end)), Shortened(text.substr(second, close - second))});
  }
  MeasureTexts();
}

// The series want to be seen, too.
std::string LegendPass::Shortened(const std::string& text) const {
  const int room = chart_.PlotRect().Width() / 2;
  if (legend_.CustomPosition() || legend_.TextFormat() == ttfHtml ||
      legend_.LineExtent(text).cx <= room)
    return text;
  std::string shown;
  TRect rect{0, 0, room, layout_.itemHeight};
  DrawText(surface_.Handle(), text, rect,
           DT_SINGLELINE | DT_NOPREFIX | DT_END_ELLIPSIS | DT_MODIFYSTRING | DT_CALCRECT, &shown);
  return shown;
}

void LegendPass::MeasureTexts() {
  columnWidths_ = {};
  for (const Row& row : texts_)
    for (std::size_t column = 0; column < row.size(); ++column)
      if (!row[column].empty())
        columnWidths_[column] = std::max(
            columnWidths_[column], legend_.LineExtent(row[column]).cx + legend_.TextSymbolGap());
  textWidth_ = 0;
  for (const int width : columnWidths_)
    if (width > 0) textWidth_ += width + spaceWidth_ - 1;
}

// --- Place and size ---

int LegendPass::ItemsTop() const {
  int top = box_.Top + legend_.Pen()->VisibleWidth() / 2;
  // A handler that was asked for texts may have dropped it.
  const TLegendTitle* title = legend_.title_.Existing();
  if (!hasTitle_ || !title) return top;
  top += titleSize_.cy + 2;
  if (!title->Transparent()) top += ShadowRoom(title->VisibleShadow(), title->VisibleEmboss()).cy;
  return top;
}

void LegendPass::SetHeight() {
  const int item = layout_.itemHeight;
  int height = item * rows_ + 2 + 2 * Round(item * 0.1) + frame_;
  if (hasTitle_) height += ItemsTop() - box_.Top + 2;
  const TLegendSymbol* symbol = legend_.Symbol();
  height += std::max(ShadowRoom(symbol->Shadow(), symbol->Emboss()).cy - item / 6, 0);
  if (legend_.Alignment() == laBottom && !legend_.CustomPosition())
    box_.Top = box_.Bottom - height;
  else
    box_.Bottom = box_.Top + height;
}

void LegendPass::SetWidth(int width) {
  legend_.OnCalcSize(&legend_, width);
  chart_.StopIfDying();
  if (hasTitle_) width = std::max(width, titleSize_.cx + 4);
  box_.Right = box_.Left + width;
}

// One column at the side of the plot area.
void LegendPass::PlaceUpright() {
  const TRect& plot = chart_.PlotRect();
  if (!legend_.CustomPosition())
    box_.Top = plot.Top + PercentOf(plot.Height(), legend_.TopPos()) + frame_ / 2;
  rows_ = std::max((plot.Bottom - frame_ - ItemsTop()) / std::max(layout_.itemHeight, 1), 0);
  rows_ = std::min(rows_, layout_.total);
  if (legend_.MaxNumRows() > 0) rows_ = std::min(rows_, legend_.MaxNumRows());
  shown_ = rows_;
  layout_.last = layout_.first + shown_ - 1;
  if (shown_ == 0) return;
  ReadTexts();
  SetHeight();

  const TLegendSymbol* symbol = legend_.Symbol();
  int width = textWidth_ + legend_.TextSymbolGap() + 8;
  symbolWidth_ = style_ == lsSeriesGroups ? 0 : symbol->CalcWidth(width);
  width += symbolWidth_ + frame_ + CheckBoxRoom();
  if (symbolWidth_ > 0) width += 2 + ShadowRoom(symbol->Shadow(), symbol->Emboss()).cx;
  if (!legend_.CustomPosition()) box_.Left = plot.Left + frame_ + 1;
  SetWidth(width);
  if (legend_.Alignment() == laRight && !legend_.CustomPosition()) {
    const TTeeShadow* shadow = legend_.VisibleShadow();
    const int right = plot.Right - (shadow ? std::max(shadow->HorizSize(), 0) : 0) - frame_ / 2 - 1;
    OffsetRect(box_, right - box_.Right, 0);
  }
}

int LegendPass::ColumnPitch() const {
  return symbolWidth_ + textWidth_ + legend_.TextSymbolGap() + 8 + CheckBoxRoom();
}

// Columns side by side, above or below the plot area.
void LegendPass::PlaceLevel() {
  constexpr int kMostRows = 10;
  constexpr double kMostHeight = 0.6;  // of the plot area
  constexpr int kNarrowestColumn = 8;
  const TRect& plot = chart_.PlotRect();
  const TRect& panel = chart_.PanelBounds();
  const TSize shadow = ShadowRoom(legend_.VisibleShadow(), legend_.VisibleEmboss());
  if (!legend_.CustomPosition()) {
    // Titles have taken their room at the same edge already.
    const auto takesRoom = [](const TChartTitle* title) {
      return title->Visible() && !title->CustomPosition() && title->Text()->Count() > 0;
    };
    if (legend_.Alignment() == laBottom)
      box_.Bottom = takesRoom(chart_.Foot()) || takesRoom(chart_.SubFoot())
                        ? plot.Bottom
                        : panel.Bottom - frame_ - 1 - shadow.cy;
    else
      box_.Top = takesRoom(chart_.Title()) || takesRoom(chart_.SubTitle()) ? plot.Top
                                                                           : panel.Top + frame_ + 1;
  }
  // All rows that may find room have a say in how wide the columns are.
  const int fitting = Trunc(kMostHeight * plot.Height() / std::max(layout_.itemHeight, 1));
  const int mostRows =
      legend_.MaxNumRows() > 0 ? legend_.MaxNumRows() : std::clamp(fitting, 1, kMostRows);
  shown_ = std::min(layout_.total, mostRows * std::max(1, plot.Width() / kNarrowestColumn));
  ReadTexts();
  symbolWidth_ = style_ == lsSeriesGroups ? 0 : legend_.Symbol()->CalcWidth(textWidth_);
  layout_.columns =
      std::clamp((plot.Width() - 8) / std::max(ColumnPitch(), kNarrowestColumn), 0, layout_.total);
  if (layout_.columns == 0) {
    shown_ = 0;
    layout_.columns = 1;
    return;
  }
  rows_ = (layout_.total + layout_.columns - 1) / layout_.columns;
  rows_ = std::min(rows_, mostRows);
  if (const int most = layout_.columns * rows_; most < shown_) {
    shown_ = most;
    ReadTexts();
  }
  layout_.last = layout_.first + shown_ - 1;
  SetHeight();
  SetWidth(layout_.columns * ColumnPitch() + kPadding);
  if (!legend_.CustomPosition()) {
    const int width = std::min(box_.Width(), plot.Width());
    const int left = Round(legend_.TopPos() * (panel.Width() - width) / 100.0) +
                     (plot.Left + plot.Right - width) / 2;
    box_.Left = std::clamp(left, plot.Left, std::max(plot.Right - width, plot.Left));
    box_.Right = box_.Left + width;
  }
}

// --- Drawing ---

void LegendPass::DrawBox() {
  layout_.itemsTop = ItemsTop();
  legend_.DrawRotated(box_);
  if (hasTitle_ && legend_.title_)
    legend_.Title()->Draw(
        {box_.Left + 2, box_.Top + 2, box_.Right - 2, box_.Top + 2 + titleSize_.cy});
  surface_.AssignFont(legend_.Font());
  surface_.SetBackMode(TRANSPARENT);

  const int start = box_.Left + frame_ / 2 + kPadding;
  checkBoxLeft_ = start - 2;
  const int content = start + CheckBoxRoom();
  const int gap = legend_.TextSymbolGap();
  if (symbolWidth_ > 0 && legend_.Symbol()->Position() == TLegendSymbolPosition::spLeft) {
    const TTeeShadow* shadow = legend_.Symbol()->Shadow();
    const int moved = shadow->Size() ? shadow->HorizSize() : 0;
    symbolLeft_ = content + std::max(-moved, 0);
    textLeft_ = content + symbolWidth_ + gap + 4 + std::abs(moved);
  } else {
    textLeft_ = symbolWidth_ > 0 ? content : content + 2;
    symbolLeft_ = textLeft_ + textWidth_ + gap;
  }
  if (!legend_.Items().HasCustomTexts && !legend_.Items().HasCustomPlaces) legend_.items_.Forget();
}

void LegendPass::DrawRow(int index) {
  const int row = RowOf(index);
  const int column = index % layout_.columns;
  const int offset = column * ColumnPitch();
  int x = textLeft_ + offset;
  int symbolX = symbolLeft_ + offset;
  int y = layout_.itemsTop + Round(layout_.itemHeight * 0.1) + 1 +
          index / layout_.columns * layout_.itemHeight + legend_.VertSpacing() / 2;
  chart_.OnGetLegendPos(&chart_, row, x, y, symbolX);
  chart_.StopIfDying();

  surface_.AssignFont(legend_.Font());
  if (legend_.FontSeriesColor() && style_ != lsSeriesGroups) {
    TChartSeries* series = style_ == lsValues ? legend_.LegendSeries() : legend_.SeriesOfRow(row);
    if (series)
      surface_.Font()->SetColor(style_ == lsValues ? series->LegendRowColor(row)
                                                   : series->SeriesColor());
  }
  DrawTexts(index, x - 2, y);
  if (hasCheckBoxes_)
    DrawCheckBox(row, checkBoxLeft_ + offset,
                 y + (layout_.itemHeight - legend_.VertSpacing() - 11) / 2 - 1);
  if (symbolWidth_ > 0) DrawSymbol(index, symbolX, y);
  if (index > 0 && legend_.DividingLines()->IsDrawn()) DrawDividingLine(index, offset, y);
}

bool LegendPass::IsRightAligned(int column) const {
  if (style_ == lsSeries) return false;
  switch (legend_.TextStyle()) {
    case ltsLeftValue:
    case ltsLeftPercent:
    case ltsXValue:
    case ltsValue:
    case ltsPercent:
      return column == 0;
    case ltsRightValue:
    case ltsRightPercent:
      return column == 1;
    case ltsXAndValue:
    case ltsXAndPercent:
      return true;
    default:
      return false;
  }
}

void LegendPass::DrawTexts(int index, int x, int y) {
  const int row = RowOf(index);
  TLegendItems& items = legend_.Items();
  TLegendItem* item = items[row];
  const bool hasOwnPlace = items.HasCustomPlaces;
  if (hasOwnPlace) {
    x = item->Left();
    y = item->Top();
  } else {
    item->left_ = x;
    item->top_ = y;
  }
  const Row& texts = texts_[static_cast<std::size_t>(index)];
  if (!items.HasCustomTexts) {
    item->text_ = texts[0];
    item->text2_ = texts[1];
  }
  if (item->HasFont()) surface_.AssignFont(item->Font());
  for (int column = 0; column < 2; ++column) {
    const auto at = static_cast<std::size_t>(column);
    const bool isRight = hasOwnPlace ? item->Align() == TA_RIGHT : IsRightAligned(column);
    if (!hasOwnPlace && column == 0) item->align_ = isRight ? TA_RIGHT : TA_LEFT;
    surface_.SetTextAlign(isRight ? TA_RIGHT : TA_LEFT);
    if (!texts[at].empty())
      DrawHtmlText(&surface_, isRight ? x + columnWidths_[at] : x, y + (hasCheckBoxes_ ? 1 : 0),
                   legend_.TextFormat() == ttfHtml, texts[at]);
    if (columnWidths_[at] > 0) x += columnWidths_[at] + spaceWidth_;
  }
  surface_.SetTextAlign(TA_LEFT);
}

void LegendPass::DrawSymbol(int index, int x, int y) {
  const int row = RowOf(index);
  TLegendSymbol* symbol = legend_.Symbol();
  const bool isFirst = index < layout_.columns;
  const bool isLast = index + layout_.columns >= shown_;
  TRect rect{x, y + 2, x + symbolWidth_, y + layout_.itemHeight - legend_.VertSpacing() - 2};
  if (symbol->Continuous()) {
    if (!isFirst) rect.Top = y;
    if (!isLast) rect.Bottom = y + layout_.itemHeight;
  }
  TLegendItem* item = legend_.Items()[row];
  if (legend_.Items().HasCustomPlaces && !item->SymbolRect.IsEmpty())
    rect = item->SymbolRect;
  else
    item->SymbolRect = rect;

  chart_.SetLegendSymbolPen(symbol->DefaultPen() ? nullptr : symbol->Pen());
  const bool isPoint = style_ == lsValues;
  TChartSeries* series = isPoint ? legend_.LegendSeries() : legend_.SeriesOfRow(row);
  const int point = isPoint && series ? series->LegendRowToPoint(row) : -1;
  const auto flat = surface_.Flat();
  if (symbol->OnDraw) {
    symbol->OnDraw(&legend_, series, point, rect);
    chart_.StopIfDying();
  } else if (series) {
    series->PaintLegendSymbol(point, rect);
  } else {
    symbol->Draw(clWhite, rect);
  }
}

void LegendPass::DrawCheckBox(int row, int x, int y) {
  const bool isRadio = legend_.CheckBoxesStyle() == cbsRadio;
  bool isChecked = false;
  if (style_ == lsSeriesGroups) {
    const TSeriesGroup* group = legend_.GroupOfRow(row);
    if (!group) return;  // deleted, while the program's text for it stays
    isChecked = group->Active() == gaYes;
  } else {
    const TChartSeries* series = legend_.SeriesOfRow(row);
    isChecked = series && series->Active();
  }
  const TRect rect = Bounds(x, y, kCheckBoxSize, kCheckBoxSize);
  const int part = isRadio ? BP_RADIOBUTTON : BP_CHECKBOX;
  if (DrawThemeBackground(OpenThemeData("Button"), surface_.Handle(), part, isChecked ? 5 : 1,
                          rect))
    return;
  DrawFrameControl(
      surface_.Handle(), rect, DFC_BUTTON,
      (isRadio ? DFCS_BUTTONRADIO : DFCS_BUTTONCHECK) | (isChecked ? unsigned{DFCS_CHECKED} : 0u));
}

void LegendPass::DrawDividingLine(int index, int columnOffset, int y) {
  const int edge = (legend_.Pen()->VisibleWidth() + 1) / 2;
  surface_.AssignPen(legend_.DividingLines());
  if (legend_.IsVertical())
    surface_.HorizLine(box_.Left + edge, box_.Right - edge - 1, y - legend_.VertSpacing() / 2);
  else if (index < layout_.columns)
    surface_.VertLine(box_.Left + columnOffset + 2, box_.Top + edge, box_.Bottom - edge - 1);
}

void LegendPass::ShrinkPlotRect() {
  TRect plot = chart_.PlotRect();
  const int horizontal = legend_.HorizMargin() ? legend_.HorizMargin() : Round(plot.Width() * 0.03);
  const int vertical = legend_.VertMargin() ? legend_.VertMargin() : Round(plot.Height() * 0.04);
  switch (legend_.Alignment()) {
    case laLeft:
      plot.Left = box_.Right + horizontal + 2;
      break;
    case laRight:
      plot.Right = box_.Left - horizontal;
      break;
    case laTop:
      plot.Top = box_.Bottom + vertical + 2 + ShadowRoom(chart_.Shadow(), chart_.Emboss()).cy;
      break;
    case laBottom:
      plot.Bottom = box_.Top - vertical;
      break;
  }
  chart_.SetPlotRect(plot);
}
