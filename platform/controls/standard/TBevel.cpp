#include "TBevel.h"

#include "Published.h"
#include "Store.h"
#include "TCanvas.h"

std::span<const Published> TBevel::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Align).Default(alNone),
      PROPERTY(Anchors).NoDefault().Stored<&TControl::HasOwnAnchors>(),
      MEMBER(Constraints),
      PROPERTY(Shape).Default(bsBox),
      PROPERTY(Visible).Default(true),
  };
  return items;
}

void TBevel::Create(TComponent* owner) {
  Inherited::Create(owner);
  AddStyle(csReplicatable);
  SetBounds(0, 0, 50, 50);
}

void TBevel::SetShape(TBevelShape value) {
  if (Store(shape_, value)) Invalidate();
}

void TBevel::Paint() {
  TRect line = ClientRect();
  switch (shape_) {
    case bsTopLine:
      line.Bottom = 1;
      break;
    case bsBottomLine:
      line.Top = line.Bottom - 1;
      break;
    case bsLeftLine:
      line.Right = 1;
      break;
    case bsRightLine:
      line.Left = line.Right - 1;
      break;
    case bsSpacer:
      return;
    default:
      break;
  }
  Canvas()->Brush()->SetColor(clActiveBorder);
  Canvas()->FrameRect(line);
}
