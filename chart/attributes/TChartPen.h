#pragma once

#include "Store.h"
#include "TPen.h"

NAMED_ENUM(TPenEndStyle, esRound, esSquare, esFlat)
NAMED_ENUM(TPenJoinStyle, jsRound, jsBevel, jsMitter)

// A pen of a chart's element. Init… sets a value together with the default that it is stored
// against, and reports nothing.
class TChartPen : public TPen {
  PUBLISHED_CLASS(TChartPen, TPen)
 public:
  void Create() override { Create(TNotifyEvent()); }
  virtual void Create(TNotifyEvent onChange) { OnChange = onChange; }
  void Assign(TPersistent* source) override;

  bool Visible() const { return look_.visible; }
  void SetVisible(bool value) { Change(look_.visible, value); }
  void Show() { SetVisible(true); }
  void Hide() { SetVisible(false); }
  // Dots one pixel apart, whatever the style.
  bool SmallDots() const { return look_.smallDots; }
  void SetSmallDots(bool value) { Change(look_.smallDots, value); }
  TPenEndStyle EndStyle() const { return look_.endStyle; }
  void SetEndStyle(TPenEndStyle value) { Change(look_.endStyle, value); }
  TPenJoinStyle JoinStyle() const { return look_.joinStyle; }
  void SetJoinStyle(TPenJoinStyle value) { Change(look_.joinStyle, value); }

  void InitColor(TColor value);
  void InitStyle(TPenStyle value);
  void InitVisible(bool value) { look_.visible = defaultVisible_ = value; }
  void InitEndStyle(TPenEndStyle value) { look_.endStyle = defaultEndStyle_ = value; }

  // Something is drawn with it.
  bool IsDrawn() const { return Visible() && Style() != psClear; }
  // 0 for a hidden pen.
  int VisibleWidth() const { return Visible() ? Width() : 0; }

 protected:
  template <class T>
  void Change(T& field, const T& value) {
    if (Store(field, value)) Changed();
  }

 private:
  bool IsColorStored() const { return Color() != defaultColor_; }
  bool IsStyleStored() const { return Style() != defaultStyle_; }
  bool IsVisibleStored() const { return Visible() != defaultVisible_; }
  bool IsEndStyleStored() const { return EndStyle() != defaultEndStyle_; }

  // What a pen of a chart has beyond others.
  struct Look {
    bool visible = true;
    bool smallDots = false;
    TPenEndStyle endStyle = esRound;
    TPenJoinStyle joinStyle = jsRound;
    bool operator==(const Look&) const = default;
  };
  Look look_;
  TColor defaultColor_ = clBlack;
  TPenStyle defaultStyle_ = psSolid;
  bool defaultVisible_ = true;
  TPenEndStyle defaultEndStyle_ = esRound;
};

class TChartHiddenPen : public TChartPen {
  CLASS(TChartHiddenPen, TChartPen)
 public:
  void Create(TNotifyEvent onChange) override;
};

class TDarkGrayPen : public TChartPen {
  CLASS(TDarkGrayPen, TChartPen)
 public:
  void Create(TNotifyEvent onChange) override;
};

class TDottedGrayPen : public TDarkGrayPen {
  CLASS(TDottedGrayPen, TDarkGrayPen)
 public:
  void Create(TNotifyEvent onChange) override;
};

class TWhitePen : public TChartPen {
  CLASS(TWhitePen, TChartPen)
 public:
  void Create(TNotifyEvent onChange) override;
};
