#include "TcxAutoWidthObject.h"

#include "Numbers.h"

int TcxAutoWidthObject::TotalWidth() const {
  int total = 0;
  for (const TcxAutoWidthItem& item : items_) total += item.Width;
  return total;
}

void TcxAutoWidthObject::DistributeWidths() {
  int available = AvailableWidth;
  int total = TotalWidth();
  for (TcxAutoWidthItem& item : items_) {
    item.ComputedWidth = item.Fixed ? item.Width : -1;
    if (!item.Fixed) continue;
    available -= item.Width;
    total -= item.Width;
  }

  // An item that would fall below its minimum gets that; the others share the rest anew. When all
  // fit, a last pass gives each its share, as the difference of rounded running sums.
  bool last = false;
  bool pinned = false;
  do {
    const int passAvailable = available;
    const int passTotal = total;
    int before = 0;
    pinned = false;
    for (TcxAutoWidthItem& item : items_) {
      if (item.ComputedWidth != -1) continue;
      const int width = MulDiv(before + item.Width, passAvailable, passTotal) -
                        MulDiv(before, passAvailable, passTotal);
      before += item.Width;
      if (last) {
        item.ComputedWidth = width;
      } else if (item.MinWidth >= width) {
        item.ComputedWidth = item.MinWidth;
        available -= item.MinWidth;
        total -= item.Width;
        pinned = true;
      }
    }
    if (!pinned) last = !last;
  } while (total != 0 && (pinned || last));
}
