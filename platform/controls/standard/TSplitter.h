#pragma once

#include "MessageLoop.h"
#include "ObjectLink.h"
#include "TCustomControl.h"

// Lies beside an aligned control, on the same side; dragging it changes that control's size. Esc
// gives it its size back.
class TSplitter : public TGraphicControl {
  PUBLISHED_CLASS(TSplitter, TGraphicControl)
 public:
  void Create(TComponent* owner) override;
  // The least that either neighbour keeps.
  int MinSize() const { return minSize_; }
  void SetMinSize(int value) { minSize_ = value; }
  TNotifyEvent OnMoved;

 protected:
  void Destroy() override;
  void RequestAlign() override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;

 private:
  bool IsUpright() const { return Align() == alLeft || Align() == alRight; }
  TControl* FindNeighbour();
  int Room();
  int SizeOfNeighbour() const;
  void SetSizeOfNeighbour(int value);
  void LetGo();
  void KeyComes(HookCall& call);

  ObjectLink<TControl> resized_;
  HHOOK keys_;    // the focused control would get them
  int grip_ = 0;  // where it was taken
  int sizeBefore_ = 0;
  int minSize_ = 30;
  bool isUpright_ = true;
};
