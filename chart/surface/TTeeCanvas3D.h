#pragma once

#include "TCanvas3D.h"

// A whole drawing surface, and the plain one: every panel owns one. A pass is drawn into a buffer
// and copied when it is finished; the buffer serves again until it is invalidated.
class TTeeCanvas3D : public TCanvas3D {
  CLASS(TTeeCanvas3D, TCanvas3D)
 public:
  virtual std::string Description() const { return "GDI"; }

  // Where it draws between passes.
  void SetReferenceCanvas(TCanvas* value);
  bool Buffered() const { return buffered_; }
  void SetBuffered(bool value);
  void SetMonochrome(bool value) override;
  // Monochrome, the buffering and the view of another surface.
  void AssignSettings(TTeeCanvas3D* other);
  // A new one that draws in the same way.
  virtual TTeeCanvas3D* Twin();

  // A class operation: whether the system has what such surfaces draw with.
  virtual bool IsAvailable() { return true; }

  // Begins a pass that is meant for this rectangle of the canvas; answers the rectangle to draw in.
  virtual TRect InitWindow(TCanvas* canvas, TView3DOptions* options, bool view3D,
                           const TRect& rect);
  // Ends it: the buffer, if any, goes to the canvas.
  virtual void ShowImage();
  // Draws the last pass again; False when there is none that is still right for the rectangle.
  bool ReDrawBitmap(TCanvas* canvas, const TRect& rect);
  void InvalidateBuffer() { bufferValid_ = false; }
  // The last pass, if it is still right.
  TBitmap* ValidBuffer() const { return bufferValid_ ? buffer_ : nullptr; }

 protected:
  void Destroy() override;

 private:
  bool DrawsIntoBuffer() const;
  void FreeBuffer();

  TCanvas* reference_ = nullptr;
  TCanvas* destination_ = nullptr;  // of the pass
  TRect destinationRect_;
  TBitmap* buffer_ = nullptr;
  bool buffered_ = true;
  bool bufferValid_ = false;
};

// The surfaces that a panel's DefaultCanvas can name, besides TTeeCanvas3D.
void RegisterCanvasClass(ClassRef<TTeeCanvas3D> canvasClass);
void UnregisterCanvasClass(ClassRef<TTeeCanvas3D> canvasClass);
// TTeeCanvas3D for a name that nobody has, or when the class is not available. Letter case counts.
ClassRef<TTeeCanvas3D> FindCanvasClass(std::string_view name);
