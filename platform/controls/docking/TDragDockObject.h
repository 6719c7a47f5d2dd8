#pragma once

#include "TDragManager.h"

class DockFrame;
class TWinControl;

// The drag of a control that docks (DragKind dkDock): a frame shows where it would come to lie, on
// a site or as a window of its own.
class TDragDockObject : public TDragControlObject {
  CLASS(TDragDockObject, TDragControlObject)
 public:
  void Create(TControl* control) override;
  // On the screen. A site that takes the control proposes another one in its DockOver.
  const TRect& DockRect() const { return dockRect_; }
  void SetDockRect(const TRect& value) { dockRect_ = value; }

  TControl* FindTarget(TPoint screen) override;
  bool Over(TControl* target, TPoint screen, TDragState state) override;
  void Follow(TPoint screen) override;
  void Drop(TControl* target, TPoint screen) override;
  void DropOutside(TPoint screen) override;
  void Finished(TObject* target, int x, int y, bool accepted) override;
  TCursor GetDragCursor(bool accepted, int x, int y) override { return crDefault; }
  TDragImageList* GetDragImages() override { return nullptr; }

 protected:
  void Destroy() override;

 private:
  TRect floating_;  // where it would lie as a window, with the mouse at `grip_`
  TPoint grip_;
  TRect dockRect_;
  DockFrame* frame_ = nullptr;
};
