#include "TCustomChart.h"

#include <algorithm>

#include "ChartColors.h"
#include "ChartPalettes.h"
#include "ChartSettings.h"
#include "CopyPublished.h"
#include "Published.h"
#include "StoredList.h"

namespace {

constexpr int kOwnColors = -2;
constexpr int kUsualPalette = 13;

}  // namespace

std::span<const Published> TCustomChart::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(BackWall),
      PROPERTY(BottomWall),
      PROPERTY(Foot),
      PROPERTY(Frame).NotStored(),
      PROPERTY(LeftWall),
      PROPERTY(Legend),
      PROPERTY(RightWall),
      PROPERTY(SubFoot),
      PROPERTY(SubTitle),
      PROPERTY(Title),
      MEMBER(OnAllowScroll),
      MEMBER(OnClickAxis),
      MEMBER(OnClickBackground),
      MEMBER(OnClickLegend),
      MEMBER(OnClickSeries),
      MEMBER(OnClickTitle),
      MEMBER(OnGetLegendPos),
      MEMBER(OnGetLegendRect),
      MEMBER(OnGetLegendText),
  };
  return items;
}

void TCustomChart::Create(TComponent* owner) {
  Inherited::Create(owner);
  const ScopedValue quiet(RepaintEnabled, false);
  title_ = New<TChartTitle>(this);
  if (IsIn(csDesigning)) title_->Text()->Add(std::string(ClassName()));
  subTitle_ = New<TChartTitle>(this);
  foot_ = New<TChartFootTitle>(this);
  subFoot_ = New<TChartFootTitle>(this);
  backWall_ = New<TChartBackWall>(this);
  leftWall_ = New<TChartLeftWall>(this);
  rightWall_ = New<TChartRightWall>(this);
  bottomWall_ = New<TChartBottomWall>(this);
  legend_ = New<TChartLegend>(this);
  SetColorPaletteIndex(ReadChartSettingInteger("DefaultPalette", kUsualPalette));
}

void TCustomChart::Destroy() {
  FreeAllSeries();
  Free(legend_);
  Free(bottomWall_);
  Free(rightWall_);
  Free(leftWall_);
  Free(backWall_);
  Free(subFoot_);
  Free(foot_);
  Free(subTitle_);
  Free(title_);
}

void TCustomChart::Assign(TPersistent* source) {
  if (auto* other = CopyPublished(this, source)) SetColorPaletteIndex(other->paletteIndex_);
  Inherited::Assign(source);
}

// --- Colours ---

TColor TCustomChart::GetPanelBackColor() {
  return backWall_->Transparent() ? Color() : backWall_->Color();
}

void TCustomChart::SetColorPaletteIndex(int value) {
  if (paletteIndex_ == value) return;
  if (value != kOwnColors) {
    paletteIndex_ = value;
    return SetColorPalette(PaletteColors(value));
  }
  // The program's own colours begin with those that were shown.
  std::vector<TColor> colors = PaletteColors(paletteIndex_);
  if (colors.empty()) colors.assign(LibraryDefaultColors().begin(), LibraryDefaultColors().end());
  paletteIndex_ = value;
  SetColorPalette(std::move(colors));
}

bool TCustomChart::IsFreeSeriesColor(TColor color, bool checkBackground,
                                     const TChartSeries* ignored) const {
  if (checkBackground && (color == Color() || (backWall_ && color == backWall_->Color())))
    return false;
  return std::none_of(SeriesList().begin(), SeriesList().end(), [&](const TChartSeries* series) {
    return series != ignored && series->SeriesColor() == color;
  });
}

void TCustomChart::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineProperty(  // as older forms have it
      "BackColor", [this](TReader& reader) { backWall_->SetColor(ReadColor(reader)); }, nullptr,
      false);
  const auto* ancestor = Cast<TCustomChart>(filer->Ancestor());
  filer->DefineProperty(
      "ColorPaletteIndex",
      [this](TReader& reader) { SetColorPaletteIndex(static_cast<int>(reader.ReadInteger())); },
      [this](TWriter& writer) { writer.WriteInteger(paletteIndex_); },
      !ancestor || paletteIndex_ != ancestor->paletteIndex_);
  const auto takeColors = [this](std::vector<TColor> colors) {
    if (colors.empty()) paletteIndex_ = -1;
    SetColorPalette(std::move(colors));
  };
  DefineList(filer, "ColorPalette", ColorPalette(), takeColors, paletteIndex_ == kOwnColors);
}
