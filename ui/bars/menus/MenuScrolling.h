#pragma once

#include "Rect.h"
#include "TObject.h"

class TcxTimer;
class TdxBarItemLink;
class TdxBarSubMenuControl;

// Shows a part of a menu that is higher than the screen, by whole entries. An arrow stands at each
// end behind which there is more; the menu scrolls while the mouse rests on it.
class MenuScrolling : public TObject {
  CLASS(MenuScrolling, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarSubMenuControl* menu);

  int FirstShown() const { return firstShown_; }  // among the visible links
  bool HasMoreAbove() const { return firstShown_ > 0; }
  bool HasMoreBelow() const { return hasMoreBelow_; }
  bool IsRunning() const;

  // Lays the entries out between the arrows.
  void PlaceItems();
  void ScrollBy(int count);
  void ScrollByWheel(int count);
  void MakeVisible(const TdxBarItemLink* link);
  // A menu that has become higher, or shorter, has no room left at its end.
  void FillRoom();
  // -1 and +1 for the upper and the lower one.
  int ArrowAt(TPoint client) const;
  // The mouse is on an arrow, and no entry is hot.
  bool FollowMouse(TPoint client);

 protected:
  void Destroy() override;

 private:
  void ShowFrom(int first);
  bool Step(int direction);
  bool IsShown(const TdxBarItemLink* link) const;
  void Tick(TObject* sender);

  TdxBarSubMenuControl* menu_ = nullptr;
  TcxTimer* timer_ = nullptr;
  int firstShown_ = 0;
  bool hasMoreBelow_ = false;
};
