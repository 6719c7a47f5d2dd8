#pragma once

#include "TcxControl.h"

// Tiles in a row. One that is dragged shows where it would go; any key leaves it where it was.
class TTilesControl : public TcxControl {
  CLASS(TTilesControl, TcxControl)
 public:
  void Create(TComponent* owner) override;

  std::string Tiles = "ABCDEFGH";
  // The gap before a tile that the dragged one would take; -1: none.
  int DropGap() const { return dropGap_; }
  void SetDropGap(int value);
  int TileAt(int x);
  int GapAt(int x);
  void MoveTile(int from, int gap);

 protected:
  bool StartDragAndDrop(TPoint point) override { return TileAt(point.X) >= 0; }
  bool NeedsScrollBars() override { return false; }
  bool NeedsRedrawOnResize() override { return true; }
  bool HandlesEraseBackground() override { return true; }  // the page shows through
  void LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) override;
  void Paint() override;

 private:
  int TileWidth() { return std::max(ClientWidth() / static_cast<int>(Tiles.size()), 1); }

  int dropGap_ = -1;
};
