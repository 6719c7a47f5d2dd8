#pragma once

#include "PainterTypes.h"

class TcxScrollBar;

// Where the parts of a scroll bar lie: an arrow at each end, the thumb, and the track on both sides
// of it, which scrolls by pages. Without room for a thumb, or nothing to scroll, there are the
// arrows alone.
class TcxScrollBarViewInfo : public TObject {
  CLASS(TcxScrollBarViewInfo, TObject)
 public:
  using TObject::Create;
  virtual void Create(TcxScrollBar* bar) { bar_ = bar; }

  virtual void Recalculate();
  void LayOutThumb();
  // As far as there is room between the arrows.
  void MoveThumbTo(int start);

  const TRect& PartBounds(TcxScrollBarPart part) const { return parts_[part]; }
  TcxScrollBarPart PartAt(TPoint point) const;
  bool HasThumb() const { return !parts_[spThumb].IsEmpty(); }
  int ThumbStart() const { return Start(spThumb); }
  // The position that the thumb's place stands for; `position` when it has no room to move.
  int PositionOfThumb(int position) const;

 protected:
  TcxScrollBar* OwnerBar() const { return bar_; }

 private:
  bool IsVertical() const;
  int Start(TcxScrollBarPart part) const;
  int End(TcxScrollBarPart part) const;
  int Track() const { return Start(spArrowAfter) - End(spArrowBefore); }
  TRect AcrossBar(int start, int end) const;
  void PlaceThumb(int start, int length);

  TcxScrollBar* bar_ = nullptr;
  TRect parts_[spPageAfter + 1];
};
