#pragma once

#include "EnumNames.h"
#include "Set.h"
#include "TCustomChartElement.h"

// The changes of a source series that a series follows.
enum TFollowedChange : std::uint8_t { fcDeletions, fcModifications, fcAdditions, fcClears };

// The pixels that a series needs beside its points, at the low and at the high end of an axis.
struct SeriesMargins {
  int first = 0;  // left or top
  int second = 0;
};

// What a chart knows of every series.
class TCustomChartSeries : public TCustomChartElement {
  PUBLISHED_CLASS(TCustomChartSeries, TCustomChartElement)
 public:
  void Assign(TPersistent* source) override;
  void DefineProperties(TFiler* filer) override;

  const std::string& Identifier() const { return identifier_; }
  void SetIdentifier(const std::string& value) { identifier_ = value; }
  const std::string& LegendTitle() const { return legendTitle_; }
  void SetLegendTitle(const std::string& value) { Change(legendTitle_, value); }
  bool ShowInLegend() const { return showInLegend_; }
  void SetShowInLegend(bool value) { Change(showInLegend_, value); }
  Set<TFollowedChange> Style() const { return style_; }
  void SetStyle(Set<TFollowedChange> value) { style_ = value; }
  const std::string& Title() const { return title_; }
  void SetTitle(const std::string& value);
  void SetActive(bool value) override;

  // In the chart; -1 without one.
  int SeriesIndex() const;
  bool IsSameKind(const TCustomChartSeries* other) const;

  virtual SeriesMargins HorizontalMargins() { return {}; }
  virtual SeriesMargins VerticalMargins() { return {}; }
  virtual void BeforeChartDraw() {}

 private:
  std::string identifier_;
  std::string legendTitle_;
  std::string title_;
  Set<TFollowedChange> style_;
  bool showInLegend_ = true;
};
