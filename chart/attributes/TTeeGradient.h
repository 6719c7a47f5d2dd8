#pragma once

#include <vector>

#include "EnumNames.h"
#include "InReach.h"
#include "OnDemand.h"
#include "Rect.h"
#include "TChartAttribute.h"
#include "TCollection.h"
#include "TColor.h"

class TTeeCanvas3D;

using TTeeTransparency = std::uint8_t;  // 0 to 100 percent

// The end colour lies at the top in gdTopBottom, at the left in gdLeftRight, outside in gdRadial.
NAMED_ENUM(TGradientDirection, gdTopBottom, gdBottomTop, gdLeftRight, gdRightLeft, gdFromCenter,
           gdFromTopLeft, gdFromBottomLeft, gdRadial, gdDiagonalUp, gdDiagonalDown)

class TTeeGradientColor : public TCollectionItem {
  PUBLISHED_CLASS(TTeeGradientColor, TCollectionItem)
 public:
  void Assign(TPersistent* source) override;

  TColor Color() const { return color_; }
  void SetColor(TColor value) {
    if (Store(color_, value)) Changed(false);
  }
  double Offset() const { return offset_; }  // 0 to 1
  void SetOffset(double value);
  TTeeTransparency Transparency() const { return transparency_; }
  void SetTransparency(TTeeTransparency value);

 private:
  TColor color_ = clBlack;
  double offset_ = 0;
  TTeeTransparency transparency_ = 0;
};

class TTeeGradientColors : public TOwnedCollection {
  CLASS(TTeeGradientColors, TOwnedCollection)
 public:
  void Create(TPersistent* owner, TNotifyEvent onChange);
  TTeeGradientColor* Item(int index) const {
    return static_cast<TTeeGradientColor*>(Inherited::Item(index));
  }
  TTeeGradientColor* Add(TColor color, int transparency, double offset);

 protected:
  void Update(TCollectionItem* item) override { onChange_(this); }

 private:
  TNotifyEvent onChange_;
};

// One colour on a gradient's way from its start (0) to its end (1).
struct ColorStop {
  double offset;
  TColor color;
  int transparency;
  bool operator==(const ColorStop&) const = default;
};

class TCustomTeeGradient : public TChartAttribute {
  CLASS(TCustomTeeGradient, TChartAttribute)
 public:
  void Assign(TPersistent* source) override;

  bool Visible() const { return values_.visible; }
  void SetVisible(bool value) { Change(values_.visible, value); }
  void Show() { SetVisible(true); }
  void Hide() { SetVisible(false); }
  TGradientDirection Direction() const { return values_.direction; }
  void SetDirection(TGradientDirection value) { Change(values_.direction, value); }
  // Degrees, clockwise; another than 0 takes the place of the direction.
  int Angle() const { return values_.angle; }
  void SetAngle(int value) { Change(values_.angle, value); }
  TColor StartColor() const { return values_.startColor; }
  void SetStartColor(TColor value) { Change(values_.startColor, value); }
  TColor MidColor() const { return values_.midColor; }  // clNone: halfway between the two
  void SetMidColor(TColor value) { Change(values_.midColor, value); }
  TColor EndColor() const { return values_.endColor; }
  void SetEndColor(TColor value) { Change(values_.endColor, value); }
  int Balance() const { return values_.balance; }  // where the middle lies, in percent
  void SetBalance(int value);
  // Where the centre of gdFromCenter and gdRadial lies, from the middle.
  int RadialX() const { return values_.radialX; }
  void SetRadialX(int value) { Change(values_.radialX, InReach(value)); }
  int RadialY() const { return values_.radialY; }
  void SetRadialY(int value) { Change(values_.radialY, InReach(value)); }
  // More than three colours, or transparent ones. They then hold instead of the three.
  TTeeGradientColors* Colors();
  void SetColors(TTeeGradientColors* value);
  bool HasColors() const { return colors_ && colors_.Existing()->Count() > 0; }
  // Spreads over this rectangle instead of each figure that is filled, unless it is empty.
  const TRect& Target() const { return values_.target; }
  void SetTarget(const TRect& value) { values_.target = value; }

  // All colours by their offset, the first at 0 and the last at 1.
  std::vector<ColorStop> Stops() const;
  // The same as they lie: from the left or top edge, or from the outline, to the other side.
  std::vector<ColorStop> StopsAsSeen() const;
  void DrawGradient(TTeeCanvas3D* canvas, const TRect& rect, int roundSize = 0);
  // The values, and what they are stored against.
  void InitLook(TGradientDirection direction, TColor startColor, TColor endColor);

 protected:
  void Destroy() override;
  bool IsDirectionStored() const { return Direction() != initial_.direction; }
  bool IsStartColorStored() const { return StartColor() != initial_.startColor; }
  bool IsEndColorStored() const { return EndColor() != initial_.endColor; }

 private:
  void Changed(TObject*) { OnChange(this); }
  TNotifyEvent OnColorsChange() { return TNotifyEvent::Of<&TCustomTeeGradient::Changed>(this); }

  struct Values {
    bool visible = false;
    TGradientDirection direction = gdTopBottom;
    int angle = 0;
    TColor startColor = clWhite;
    TColor midColor = clNone;
    TColor endColor = clSilver;
    int balance = 50;
    int radialX = 0;
    int radialY = 0;
    TRect target;
    bool operator==(const Values&) const = default;
  };
  Values values_;
  struct {
    TGradientDirection direction = gdTopBottom;
    TColor startColor = clWhite;
    TColor endColor = clSilver;
  } initial_;
  OnDemand<TTeeGradientColors> colors_;
};

class TTeeGradient : public TCustomTeeGradient {
  PUBLISHED_CLASS(TTeeGradient, TCustomTeeGradient)
};
