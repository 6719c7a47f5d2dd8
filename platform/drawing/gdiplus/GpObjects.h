#pragma once

#include <cairo.h>

#include <memory>
#include <optional>
#include <vector>

#include "DrawTarget.h"
#include "Figure.h"
#include "GdiPlus.h"
#include "PixelRegion.h"

// Inside of GDI+: what stands behind its pointers.

struct GpMatrix {
  cairo_matrix_t value;
};

struct GpRegion {
  PixelRegion pixels;
};

struct GpPath {
  Figure figure;
  int fillMode = gpFillAlternate;
  bool hasLetters = false;  // outlines then lie evenly around them
};

struct GpImage final : DrawTarget {
  PixelBuffer Pixels() override { return buffer; }
  bool KeepsAlpha() const override { return true; }

  PixelBuffer buffer;                // premultiplied
  std::vector<std::uint32_t> owned;  // empty when the pixels are the caller's
};

struct GpImageAttributes {
  double alpha = 1;
};

template <class T>
GpStatus Delete(T* object) {
  if (!object) return gpInvalidParameter;
  delete object;
  return gpOk;
}

// Pixels as Cairo reads them: those of the buffer itself, which must live on, or a copy.
cairo_surface_t* SurfaceOf(const PixelBuffer& buffer);
cairo_surface_t* CopyOf(const PixelBuffer& buffer);

struct GpGraphics {
  HDC dc;
  bool ownsDC = false;

  // The context's state when this was made.
  std::optional<PixelRegion> contextClip;
  TPoint windowOrigin;
  TPoint viewportOrigin;

  cairo_matrix_t world;
  std::optional<PixelRegion> clip;              // in the context's logical pixels
  std::vector<std::shared_ptr<Figure>> shapes;  // clip with smooth edges, likewise

  bool smooth = false;
  int interpolation = gpInterpolationDefault;
  bool sourceCopy = false;
};
