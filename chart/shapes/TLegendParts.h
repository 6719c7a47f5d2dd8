#pragma once

#include <vector>

#include "CopyPublished.h"
#include "InReach.h"
#include "TStrings.h"
#include "TTeeCustomShape.h"

class TCustomAxisPanel;
class TChartSeries;
class TCustomChartLegend;

enum class TLegendSymbolPosition : std::uint8_t { spLeft, spRight };
std::span<const std::string_view> EnumNames(TLegendSymbolPosition);
NAMED_ENUM(TLegendSymbolSize, lcsPercent, lcsPixels)

using TSymbolDrawEvent =
    Event<void(TObject* Sender, TChartSeries* Series, int ValueIndex, const TRect& R)>;

// The coloured box beside a row.
class TLegendSymbol : public TPersistent {
  SETTINGS_CLASS(TLegendSymbol, TPersistent)
 public:
  void Create(TCustomChartLegend* legend);

  // Those of one column touch.
  bool Continuous() const { return continuous_; }
  void SetContinuous(bool value) { Change(continuous_, value); }
  // That of the series.
  bool DefaultPen() const { return defaultPen_; }
  void SetDefaultPen(bool value) { Change(defaultPen_, value); }
  TTeeEmboss* Emboss() const { return emboss_; }
  void SetEmboss(TTeeEmboss* value) { emboss_->Assign(value); }
  TTeeGradient* Gradient() const { return gradient_; }
  void SetGradient(TTeeGradient* value) { gradient_->Assign(value); }
  TChartPen* Pen() const { return pen_; }
  void SetPen(TChartPen* value) { pen_->Assign(value); }
  TLegendSymbolPosition Position() const { return position_; }
  void SetPosition(TLegendSymbolPosition value) { Change(position_, value); }
  TTeeShadow* Shadow() const { return shadow_; }
  void SetShadow(TTeeShadow* value) { shadow_->Assign(value); }
  bool Squared() const { return squared_; }
  void SetSquared(bool value) { Change(squared_, value); }
  bool Visible() const { return visible_; }
  void SetVisible(bool value) { Change(visible_, value); }
  int Width() const { return width_; }
  void SetWidth(int value) { Change(width_, InReach(value)); }
  TLegendSymbolSize WidthUnits() const { return widthUnits_; }
  void SetWidthUnits(TLegendSymbolSize value) { Change(widthUnits_, value); }
  TSymbolDrawEvent OnDraw;

  // In pixels, beside texts of this width.
  int CalcWidth(int textWidth) const;
  void Draw(TColor color, const TRect& rect);

 protected:
  void Destroy() override;

 private:
  template <class T>
  void Change(T& field, T value) {
    if (Store(field, value)) Changed(this);
  }
  void Changed(TObject* sender);

  TCustomChartLegend* legend_ = nullptr;
  TTeeEmboss* emboss_ = nullptr;
  TTeeGradient* gradient_ = nullptr;
  TChartPen* pen_ = nullptr;
  TTeeShadow* shadow_ = nullptr;
  int width_ = 20;
  TLegendSymbolSize widthUnits_ = lcsPercent;
  TLegendSymbolPosition position_ = TLegendSymbolPosition::spLeft;
  bool continuous_ = false;
  bool defaultPen_ = true;
  bool squared_ = false;
  bool visible_ = true;
};

// One row. Setting a text or place keeps them, instead of those that the legend finds.
class TLegendItem : public TPersistent {
  PUBLISHED_CLASS(TLegendItem, TPersistent)
 public:
  void Create(TCustomChartLegend* legend) { legend_ = legend; }

  int Align() const { return align_; }  // TA_…
  void SetAlign(int value) { ChangeText(align_, value); }
  TTeeFont* Font();
  void SetFont(TTeeFont* value);
  bool HasFont() const { return static_cast<bool>(font_); }
  int Left() const { return left_; }
  void SetLeft(int value) { ChangePlace(left_, InReach(value)); }
  int Top() const { return top_; }
  void SetTop(int value) { ChangePlace(top_, InReach(value)); }
  const std::string& Text() const { return text_; }
  void SetText(const std::string& value) { ChangeText(text_, value); }
  const std::string& Text2() const { return text2_; }
  void SetText2(const std::string& value) { ChangeText(text2_, value); }
  TRect SymbolRect;

 protected:
  void Destroy() override;

 private:
  friend class LegendPass;
  template <class T>
  void ChangeText(T& field, const T& value) {
    if (Store(field, value)) Customized(false);
  }
  template <class T>
  void ChangePlace(T& field, const T& value) {
    if (Store(field, value)) Customized(true);
  }
  void Customized(bool isPlace);
  void FontChanged(TObject*);

  TCustomChartLegend* legend_ = nullptr;
  OnDemand<TTeeFont> font_;
  std::string text_;
  std::string text2_;
  int align_ = 0;
  int left_ = 0;
  int top_ = 0;
};

// The rows by their number; reading one makes it.
class TLegendItems {
 public:
  explicit TLegendItems(TCustomChartLegend* legend) : legend_(legend) {}
  int Count() const { return static_cast<int>(items_.size()); }
  TLegendItem* operator[](int row);
  TLegendItem* Existing(int row) const;
  void Clear();
  // The same, for the pass that fills them again.
  void Forget() { items_.clear(); }

  bool HasCustomTexts = false;
  bool HasCustomPlaces = false;

 private:
  TCustomChartLegend* legend_;
  std::vector<Owned<TLegendItem>> items_;
};

class TLegendTitle : public TTeeShape {
  PUBLISHED_CLASS(TLegendTitle, TTeeShape)
 public:
  void Create(TCustomTeePanel* panel) override;
  void Assign(TPersistent* source) override;

  TStringList* Text() const { return text_; }
  void SetText(TStringList* value) { text_->Assign(value); }
  TAlignment TextAlignment() const { return textAlignment_; }
  void SetTextAlignment(TAlignment value) { StoreValue(textAlignment_, value); }

  bool IsDrawn() const { return Visible() && text_->Count() > 0; }
  // With frame and shadow.
  TSize CalcSize();
  void Draw(const TRect& rect);

 protected:
  void FreeParts() override;
  void InitShadow(TTeeShadow* shadow) override;

 private:
  TStringList* text_ = nullptr;
  TAlignment textAlignment_ = taLeftJustify;
};
