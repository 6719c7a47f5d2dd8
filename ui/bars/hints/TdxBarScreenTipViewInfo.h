#pragma once

#include <vector>

#include "TdxBarHintViewInfo.h"
#include "TdxBarScreenTip.h"

// Lays one part of a screen tip out: its picture stands in a column of its own beside the text.
class TdxBarScreenTipBandViewInfo {
 public:
  // The header ends in the hint's text, if it shows it, and in the shortcut.
  TdxBarScreenTipBandViewInfo(TdxBarCustomScreenTipBand* band, TdxBarPainter* painter,
                              const std::string& hint, const std::string& shortCut);

  int Measure(TcxCanvas* canvas, int tipWidth);  // answers the height
  int GetLeastTipWidth() const;
  void Place(int top, int tipWidth);
  void Paint(TcxCanvas* canvas);

 private:
  bool IsDescription() const { return band_->BandType() == stbDescription; }
  int Indent() const;
  int GlyphColumn() const;  // 0 without a picture
  int Margin() const;

  TdxBarCustomScreenTipBand* band_;
  TdxBarPainter* painter_;
  std::string text_;
  TSize textSize_;
  TSize glyphSize_;
  TRect bounds_;
  TRect textRect_;
  TRect glyphRect_;
};

// A screen tip in its hint window.
class TdxBarScreenTipViewInfo : public TdxBarCustomHintViewInfo {
  CLASS(TdxBarScreenTipViewInfo, TdxBarCustomHintViewInfo)
 public:
  using TdxBarCustomHintViewInfo::Create;
  virtual void Create(TdxBarPainter* painter, TdxBarManager* manager, TdxBarScreenTip* tip,
                      const std::string& hint, const std::string& shortCut);
  bool IsScreenTip() override { return true; }
  void Calculate(TcxCanvas* canvas) override;
  void Paint(TcxCanvas* canvas) override;

 private:
  ObjectLink<TdxBarPainter> painter_;  // goes when the look changes
  ObjectLink<TdxBarScreenTip> tip_;
  std::string hint_;
  std::string shortCut_;
  std::vector<TdxBarScreenTipBandViewInfo> bands_;
};
