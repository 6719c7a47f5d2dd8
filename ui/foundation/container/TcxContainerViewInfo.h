#pragma once

#include "PainterTypes.h"
#include "TcxLookAndFeel.h"
#include "ThemeManager.h"

class TcxContainerStyle;

// Disabled stands alone; else a container is normal or active, and may be hot besides.
enum TcxContainerStateFlag : std::uint8_t { cxcsNormal, cxcsActive, cxcsDisabled, cxcsHot };
using TcxContainerState = Set<TcxContainerStateFlag>;

enum TcxHotTrackState : std::uint8_t { htsOff, htsCold, htsHot };

// What a container or a drop-down window looks like at the moment. Its owner fills it in; painting
// needs nothing else. Rectangles are in the owner's coordinates.
class TcxContainerViewInfo : public TObject {
  CLASS(TcxContainerViewInfo, TObject)
 public:
  TRect Bounds;
  TRect BorderRect;  // inside the border
  TRect ClientRect;  // for the inner control
  TcxContainerState ContainerState{cxcsNormal};
  TcxHotTrackState HotTrackState = htsOff;
  TcxContainerBorderStyle BorderStyle = cbsNone;
  int BorderWidth = 0;
  TcxBorders Edges;
  TColor BorderColor = clBlack;
  TColor BackgroundColor = clBlack;
  bool Shadow = false;
  // Drawn by the theme.
  bool NativeStyle = false;
  TdxThemeClass ThemedObjectType = tcButton;
  int NativePart = 0;
  int NativeState = 0;
  TcxPainterClass SkinPainter;

  bool HasNativeBorder() const { return NativeStyle && BorderStyle != cbsNone; }

  virtual void AssignBackgroundColor(TColor value) { BackgroundColor = value; }
  // True when the style's look-and-feel has a skin.
  virtual bool TakeSkinPainter(const TcxContainerStyle* style);
  // Takes what stays the same from one state of a container to the next.
  virtual void AssignFrom(const TcxContainerViewInfo* source) { ClientRect = source->ClientRect; }
  virtual void ShiftBy(int dx, int dy);
  // What is to be repainted when this one takes the other's place.
  virtual TcxRegion UpdateRegionFor(const TcxContainerViewInfo* other) { return TcxRegion(); }

  virtual void PaintOn(TcxCanvas* canvas) { PaintBackground(canvas); }

 protected:
  virtual void PaintBackground(TcxCanvas* canvas);
  virtual void DrawBorder(TcxCanvas* canvas, TRect rect);
  virtual TcxContainerBorderStyle BorderStyleToDraw() const { return BorderStyle; }

 private:
  void PaintNativeBackground(TcxCanvas* canvas);
};
