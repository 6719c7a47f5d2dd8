#include "TTilesControl.h"

#include "TcxCustomLookAndFeelPainter.h"
#include "TcxDragAndDropObject.h"

namespace {

class TTileDrag : public TcxDragAndDropObject {
  CLASS(TTileDrag, TcxDragAndDropObject)
 protected:
  void BeginDragAndDrop() override {
    tile_ = Tiles()->TileAt(Tiles()->MouseDownPoint().X);
    Inherited::BeginDragAndDrop();
  }
  void DragAndDrop(TPoint point, bool& accepted) override {
    accepted = PtInRect(Tiles()->ClientRect(), point);
    Tiles()->SetDropGap(accepted ? Tiles()->GapAt(point.X) : -1);
    Inherited::DragAndDrop(point, accepted);
  }
  void EndDragAndDrop(bool accepted) override {
    Inherited::EndDragAndDrop(accepted);
    const int gap = Tiles()->DropGap();
    Tiles()->SetDropGap(-1);
    if (accepted && gap >= 0) Tiles()->MoveTile(tile_, gap);
  }

 private:
  TTilesControl* Tiles() const { return static_cast<TTilesControl*>(OwnerControl()); }
  int tile_ = -1;
};

}  // namespace

void TTilesControl::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetTabStop(false);  // only the mouse works it
  SetDragAndDropObjectClass(TTileDrag::Class());
}

int TTilesControl::TileAt(int x) {
  const int tile = x / TileWidth();
  return x >= 0 && tile < std::ssize(Tiles) ? tile : -1;
}

int TTilesControl::GapAt(int x) {
  return std::clamp((x + TileWidth() / 2) / TileWidth(), 0, static_cast<int>(Tiles.size()));
}

void TTilesControl::SetDropGap(int value) {
  if (dropGap_ == value) return;
  dropGap_ = value;
  Invalidate();
}

void TTilesControl::MoveTile(int from, int gap) {
  const char tile = Tiles[static_cast<std::size_t>(from)];
  Tiles.erase(static_cast<std::size_t>(from), 1);
  Tiles.insert(static_cast<std::size_t>(gap > from ? gap - 1 : gap), 1, tile);
  Invalidate();
}

void TTilesControl::LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) {
  Inherited::LookAndFeelChanged(sender, changed);
  Invalidate();
}

void TTilesControl::Paint() {
  Inherited::Paint();
  for (int i = 0; i < std::ssize(Tiles); ++i) {
    const TRect tile = Bounds(i * TileWidth(), 0, TileWidth() - 4, ClientHeight());
    GetPainter()->PaintButton(Canvas(), tile, {.text = {&Tiles[static_cast<std::size_t>(i)], 1}});
  }
  if (dropGap_ >= 0) {
    const int x = std::max(dropGap_ * TileWidth() - 3, 0);
    Canvas()->FillRectWithColor({x, 0, x + 2, ClientHeight()}, clHighlight);
  }
}
