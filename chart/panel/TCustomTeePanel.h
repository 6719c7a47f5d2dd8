#pragma once

#include "InReach.h"
#include "Store.h"
#include "TChartPen.h"
#include "TPanel.h"
#include "TTeeCanvas3D.h"
#include "TTeeShadow.h"
#include "TView3DOptions.h"
#include "TZoomPanning.h"
#include "TeeEvents.h"

NAMED_ENUM(TTeeUnits, muPercent, muPixels)

struct TMargins4 {
  int Left;
  int Top;
  int Right;
  int Bottom;
  bool operator==(const TMargins4&) const = default;
};

// The control that a chart is drawn on. It owns the drawing surface and says where the plot area
// lies; a descendant draws in DrawChartPass.
class TCustomTeePanel : public TCustomPanel {
  PUBLISHED_CLASS(TCustomTeePanel, TCustomPanel)
 public:
  void Create(TComponent* owner) override;
  void Assign(TPersistent* source) override;

  // --- Settings ---
  TChartHiddenPen* Border() const { return border_; }
  void SetBorder(TChartHiddenPen* value) { border_->Assign(value); }
  int BorderRound() const { return borderRound_; }  // radius of the corners
  void SetBorderRound(int value);
  TTeeShadow* Shadow() const { return shadow_; }
  void SetShadow(TTeeShadow* value) { shadow_->Assign(value); }
  TTeeEmboss* Emboss() const { return emboss_; }
  void SetEmboss(TTeeEmboss* value) { emboss_->Assign(value); }
  int MarginLeft() const { return margins_.Left; }
  void SetMarginLeft(int value) { StoreValue(margins_.Left, InReach(value)); }
  int MarginTop() const { return margins_.Top; }
  void SetMarginTop(int value) { StoreValue(margins_.Top, InReach(value)); }
  int MarginRight() const { return margins_.Right; }
  void SetMarginRight(int value) { StoreValue(margins_.Right, InReach(value)); }
  int MarginBottom() const { return margins_.Bottom; }
  void SetMarginBottom(int value) { StoreValue(margins_.Bottom, InReach(value)); }
  TTeeUnits MarginUnits() const { return marginUnits_; }
  void SetMarginUnits(TTeeUnits value) { StoreValue(marginUnits_, value); }
  bool Monochrome() const { return surface_->Monochrome(); }
  void SetMonochrome(bool value);
  TTeePanning* Panning() const { return panning_; }
  void SetPanning(TTeePanning* value) { panning_->Assign(value); }
  bool View3D() const { return view3D_; }
  void SetView3D(bool value);
  TView3DOptions* View3DOptions() const { return view3DOptions_; }
  void SetView3DOptions(TView3DOptions* value) { view3DOptions_->Assign(value); }

  // Kept for stored forms; nothing here prints.
  bool PrintProportional = true;
  TMargins4 PrintMargins{15, 15, 15, 15};
  Event<void(TCustomTeePanel* Sender, TCanvas* Canvas, TRect& R)> OnBeforePrint;

  // Between the bevels.
  int BorderWidth() const { return borderWidth_; }
  void SetBorderWidth(int value);

  // --- The surface ---
  TTeeCanvas3D* DrawSurface() const { return surface_; }
  // Takes it over and frees the former one, at the end of a pass that is going on.
  void SetDrawSurface(TTeeCanvas3D* value);
  // The class of the surface, by name; applied when a form has been read.
  const std::string& DefaultCanvas() const { return defaultCanvas_; }

  // --- The pass that is drawn, or was drawn last ---
  const TRect& PanelBounds() const { return panelBounds_; }
  int FrameWidth() const;
  // Titles, legend and axes take their room from it one after the other.
  const TRect& PlotRect() const { return plotRect_; }
  void SetPlotRect(const TRect& value);
  int PlotWidth() const { return plotRect_.Width(); }
  int PlotHeight() const { return plotRect_.Height(); }
  // Pixels that the whole depth takes to the side and up.
  int DepthWidth() const { return depthWidth_; }
  void SetDepthWidth(int value) { depthWidth_ = value; }
  int DepthHeight() const { return depthHeight_; }
  void SetDepthHeight(int value) { depthHeight_ = value; }
  // In 3D each series has a depth of its own.
  bool SeparateSeriesDepth = true;

  // --- Changes ---
  void Invalidate() override;
  // While off, nothing invalidates; see ScopedValue.
  bool RepaintEnabled = false;
  // A setter of the panel or of one of its objects; True when the value is another.
  template <class T, class V>
  bool StoreValue(T& field, const V& value) {
    if (!Store(field, value)) return false;
    Invalidate();
    return true;
  }
  // For the OnChange of what the panel owns.
  virtual void NotifyChange(TObject* sender) { Invalidate(); }

  TTeeEventListeners& Listeners() { return listeners_; }
  void BroadcastEvent(TTeeEvent& event);
  // Follows each handler that is called while the chart is drawn: one may have freed it, and the
  // pass then ends.
  void StopIfDying() const {
    if (IsDying()) Abort();
  }
  // Set by whoever used up the present mouse event.
  bool MouseHandled = false;
  // When nothing special is under the mouse.
  TCursor SavedCursor() const { return lentCursor_ ? savedCursor_ : Cursor(); }
  // While something special is.
  void LendCursor(TCursor value);
  void ReturnCursor();

  // --- Pictures of the panel ---
  // Onto another canvas, at another size.
  void DrawToCanvas(TCanvas* canvas, const TRect& rect);
  Owned<TBitmap> CreateBitmap(TColor backColor, const TRect& rect, int dotsPerInch = 0,
                              TPixelFormat format = pf24bit);
  Owned<TBitmap> CreateBitmap() { return CreateBitmap(Color(), GetRectangle(), 0); }

  void ReadState(TReader* reader) override;
  void Loaded() override;
  void DefineProperties(TFiler* filer) override;
  bool ParentBackground() const override;

  // A hatch in the colour of its background would not be seen; it is then drawn black or white.
  void SetBrushCanvas(TColor color, TChartBrush* brush, TColor backColor);

 protected:
  void FreeParts() override;
  void AssignTo(TPersistent* target) override;

  // What lies behind a chart's series.
  virtual TColor GetPanelBackColor() { return Color(); }
  // The whole chart, into the surface.
  virtual void DrawChartPass(const TRect& bounds) {}
  virtual void Draw(TCanvas* canvas, const TRect& rect);
  virtual TRect GetRectangle();

  void Paint() override;
  void Resize() override;
  void CreateWnd() override;
  void Dispatch(TMessage& message) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseLeave(TControl* control) override;
  void DblClick() override;

 private:
  template <class Body>
  void Pass(Body body);
  void DrawElsewhere(TCanvas* canvas, const TRect& rect);
  void ChooseSurface();
  void UpdateRegion();
  TRect InitialPlotRect() const;

  TTeeCanvas3D* surface_ = nullptr;
  TTeeCanvas3D* nextSurface_ = nullptr;
  TChartHiddenPen* border_ = nullptr;
  TTeeShadow* shadow_ = nullptr;
  TTeeEmboss* emboss_ = nullptr;
  TTeePanning* panning_ = nullptr;
  TView3DOptions* view3DOptions_ = nullptr;
  TTeeEventListeners listeners_;
  std::string defaultCanvas_;
  TMargins4 margins_{3, 4, 3, 4};
  TRect panelBounds_;
  TRect plotRect_;
  TSize referenceSize_;  // at which FontZoom is 100
  int borderRound_ = 0;
  int borderWidth_ = 0;
  int depthWidth_ = 0;
  int depthHeight_ = 0;
  TCursor savedCursor_ = crDefault;  // while there is a lent one
  std::optional<TCursor> lentCursor_;
  TTeeUnits marginUnits_ = muPercent;
  bool view3D_ = true;
  bool isDrawing_ = false;
  bool isPaintDue_ = false;
};

// The same for an object that may have no panel yet.
template <class T, class V>
bool StoreOn(TCustomTeePanel* panel, T& field, const V& value) {
  return panel ? panel->StoreValue(field, value) : Store(field, value);
}
