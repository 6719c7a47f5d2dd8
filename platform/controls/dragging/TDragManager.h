#pragma once

#include <optional>

#include "ObjectLink.h"
#include "TControl.h"

class TDragImageList;

// What is being dragged. Finished comes exactly once, at the end; the object may free itself there.
class TDragObject : public TObject {
  CLASS(TDragObject, TObject)
 public:
  virtual void Finished(TObject* target, int x, int y, bool accepted) {}
  virtual TCursor GetDragCursor(bool accepted, int x, int y) {
    return accepted ? crDrag : crNoDrop;
  }
  // The first one follows the mouse.
  virtual TDragImageList* GetDragImages() { return nullptr; }
  // What DragOver and DragDrop get as their source.
  virtual TObject* Source() { return this; }

  // The way of a drag; all points are on the screen. Who is meant below the mouse:
  virtual TControl* FindTarget(TPoint screen);
  // Tells the target and answers whether it accepts.
  virtual bool Over(TControl* target, TPoint screen, TDragState state);
  virtual void Follow(TPoint screen) {}
  virtual void Drop(TControl* target, TPoint screen);
  // Released where nobody accepts it.
  virtual void DropOutside(TPoint screen) {}
};

// The drag of a control.
class TDragControlObject : public TDragObject {
  CLASS(TDragControlObject, TDragObject)
 public:
  void Create() override {}
  virtual void Create(TControl* control) { control_ = control; }
  TControl* Control() const { return control_.Get(); }
  void Finished(TObject* target, int x, int y, bool accepted) override;
  TCursor GetDragCursor(bool accepted, int x, int y) override;
  TDragImageList* GetDragImages() override;
  TObject* Source() override { return control_.Get(); }

 private:
  ObjectLink<TControl> control_;
};

// To a control with scroll bars of its own: a drag rests at its upper or lower edge, and what lies
// beyond comes into view. WParam is SB_LINEUP, SB_LINEDOWN or, only to ask, SB_ENDSCROLL. The
// answer is where the lower edge is; 0: it doesn't scroll.
inline constexpr std::uint32_t CM_SCROLLLINE = 0xB041;

// The one drag between controls that can go on at a time. It holds the mouse in a hidden window.
class TDragManager {
 public:
  static TControl* Control();
  static bool Drags(const TControl* control);
  static TDragObject* Object();
  // Where the mouse took hold.
  static TPoint Start();
  // From where the button went down, unless that is just now.
  static void Begin(TControl* control, bool immediate, int threshold,
                    std::optional<TPoint> start = {});
  static void End(bool drop);
};
