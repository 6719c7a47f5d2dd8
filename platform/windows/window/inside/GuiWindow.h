#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "ChildMap.h"
#include "DisplayDevice.h"
#include "PixelRegion.h"
#include "ScrollBars.h"
#include "Surface.h"
#include "WindowApi.h"

// Inside of the window layer: what stands behind an HWND. Functions that send messages open a
// MessageScope, so a window that dies meanwhile is still there to be asked IsDying().

struct GuiWindow : TObject {
  CLASS(GuiWindow, TObject)
 public:
  void Create() override;

  // --- The tree. Only the desktop itself has no parent. ---
  HWND handle;
  GuiWindow* parent;
  GuiWindow* owner;
  HWND former;                        // was active before it; may be gone
  std::vector<GuiWindow*> children;   // the topmost last, since most come and go there
  void Attach(GuiWindow& newParent);  // above its siblings
  void Detach();
  void MoveTo(const TRect& newRect);            // sets `rect`
  void Reorder(std::vector<GuiWindow*> order);  // the children
  // Those that meet an area of the client area, the topmost first.
  std::vector<GuiWindow*> ChildrenIn(const TRect& area) const;
  // The same of its parent's, but only those above this window.
  std::vector<GuiWindow*> SiblingsAbove(const TRect& area) const;

  // --- What it is ---
  std::uint32_t style;
  std::uint32_t exStyle;
  std::uint32_t classStyle;
  std::string className;
  std::string text;
  WindowProcedure procedure;
  Owned<TObject> object;
  TObject* data;

  // --- Where it is ---
  TRect rect;    // in the parent's client area; a top-level window's on the screen
  TRect normal;  // the same, while it is not maximized
  TRect client;  // from the window's own top-left corner
  std::unique_ptr<PixelRegion> shape;  // likewise; nil for a whole rectangle
  std::unique_ptr<Surface> surface;    // of a top-level window that was shown

  // --- What is to be painted ---
  // From the top-left corner, the frame included; nil when all is painted.
  std::optional<PixelRegion> update;
  bool erase;                             // the background too
  bool updateBelow;                       // a window inside it has something to paint
  int paintedChildren;                    // so many of the lowest have nothing to paint
  bool showsGround;                       // it has drawn its parent's below its own
  bool redrawOff;                         // WM_SETREDRAW: nothing of it reaches the screen
  bool isEnding;                          // WM_DESTROY has been sent
  bool paintBegun;                        // the WM_PAINT being handled has called BeginPaint
  std::optional<std::uint32_t> keyPixel;  // of a layered window: such pixels don't exist
  std::uint8_t alpha = 255;               // of a layered window
  bool blended;                           // UpdateLayeredWindow has given it its pixels

  struct ScrollBar {
    TScrollInfo info;
    int hotPart = 0;  // of BarLayout
    int pressedPart = 0;
  };
  ScrollBar& Bar(ScrollBarId id);
  const ScrollBar& Bar(ScrollBarId id) const;

  bool IsDesktop() const { return parent == nullptr; }
  bool IsTopLevel() const { return parent && parent->IsDesktop(); }
  bool Has(std::uint32_t styles) const { return (style & styles) == styles; }
  // Its pixels may reach the screen: it and its parents are visible and may redraw.
  bool IsShown() const;
  bool IsInside(const GuiWindow* ancestor) const;  // the same window counts
  GuiWindow* TopLevel();
  void ForgetUpdate() {
    update.reset();
    erase = false;
  }

  TPoint ScreenOrigin() const;        // of the top-left corner
  TPoint ClientScreenOrigin() const;  // of the client area
  TRect ScreenRect() const;
  TRect ClientScreenRect() const;

 protected:
  void Destroy() override;

 private:
  // Of a window with many children; those of the desktop are few.
  mutable std::unique_ptr<ChildMap> map_;
  std::unique_ptr<std::array<ScrollBar, 2>> bars_;  // of a window that scrolls
  int place_;                                       // greater than that of each sibling below
};

// Nil for a handle that is empty or gone.
GuiWindow* WindowOf(HWND window);
GuiWindow& DesktopWindow();

// Sets and clears style bits.
inline void PutStyle(GuiWindow& window, std::uint32_t bits, bool on) {
  window.style = on ? window.style | bits : window.style & ~bits;
}
