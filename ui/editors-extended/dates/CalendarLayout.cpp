#include "CalendarLayout.h"

#include <algorithm>
#include <span>

#include "Numbers.h"

namespace {

constexpr int kWeeks = 6;

class Builder {
 public:
  explicit Builder(const CalendarContent& content) : in_(content) {
    out_.cell = {3 * in_.digit.cx, in_.digit.cy + 2};
    headerHeight_ = in_.digit.cy + 5 - in_.isInset;
    buttonHeight_ = MulDiv(in_.textHeight, 20, 13) + 1;
    buttonWidth_ = in_.buttonTextWidth + out_.cell.cx;
    if (in_.hasTime) {
      const int space = MulDiv(in_.fontSize, 5, 4);
      bottomHeight_ = space + 1 + space % 2 + buttonHeight_;
      margin_ = MulDiv(in_.fontSize, 3, 4);
    } else if (in_.buttons.today || in_.buttons.clear) {
      bottomHeight_ =
          MulDiv(in_.fontSize, 3, 4) + MulDiv(in_.textHeight, 20, 13) + in_.fontSize / 2;
    }
    space_ = (bottomHeight_ - buttonHeight_ - 1) / 2;
  }

  CalendarLayout Build() {
    Measure();
    PlaceHeader();
    PlaceBody();
    if (in_.hasTime)
      PlaceTime();
    else
      PlaceDateButtons();
    return out_;
  }

 private:
  int BodyHeight() const { return out_.cell.cy + 1 + kWeeks * out_.cell.cy + 1; }

  void Measure() {
    const int inset = in_.isInset ? 2 : 0;
    out_.size.cy = BodyHeight() + headerHeight_ + bottomHeight_ + inset;
    const int sides = 2 * 2 * in_.digit.cx;
    gridWidth_ = (in_.hasWeekNumbers ? in_.weekNumberWidth : 0) + sides + 7 * out_.cell.cx;
    out_.size.cx = gridWidth_;
    int buttons = in_.buttons.today + in_.buttons.clear;
    if (in_.hasTime) {
      buttons += in_.buttons.now + 1;
      out_.size.cy += margin_ + headerHeight_ + in_.fontSize / 2;
      clockSide_ =
          out_.size.cy - (headerHeight_ + margin_ + bottomHeight_ + in_.timeField.cy + 3 * space_);
      out_.size.cx +=
          2 * margin_ + out_.cell.cx + 2 * space_ + std::max(clockSide_, in_.timeField.cx);
    } else {
      ++out_.size.cy;
    }
    const int wanted = out_.cell.cx + (buttonWidth_ + out_.cell.cx) * buttons;
    if (wanted <= out_.size.cx) return;
    offset_ = (wanted - out_.size.cx) / 2;
    if (in_.hasTime) offset_ /= 2;
    out_.size.cx = wanted;
  }

  // Of a date alone it is as wide as the calendar.
  void PlaceHeader() {
    const int edge = in_.hasTime || !in_.isFlat ? 1 : 0;
    const int inset = in_.isInset ? 2 : 0;
    const int arrow = out_.cell.cx - 2;
    TRect row{0, inset, in_.hasTime ? gridWidth_ : out_.size.cx, inset + headerHeight_};
    if (in_.hasTime) {
      out_.timeLine = {0, 0, out_.size.cx, headerHeight_};
      OffsetRect(row, margin_ + offset_, headerHeight_ + margin_);
    }
    out_.header = row;
    const auto arrowAt = [&](int left) {
      return TRect{left, row.Top + edge, left + arrow, row.Bottom - 1};
    };
    const int first = row.Left + inset + edge;
    const int last = row.Right - inset - edge - arrow;
    auto& arrows = out_.arrows;
    arrows[CalendarLayout::PriorMonth] = arrowAt(first);
    if (!in_.hasYearArrows) {
      arrows[CalendarLayout::NextMonth] = arrowAt(last);
      out_.monthText = {first + arrow, row.Top, last, row.Bottom};
      return;
    }
    const int texts = std::max(in_.monthWidth + in_.yearWidth, 1);
    const int free = last - first - 3 * arrow - texts;
    const int next = first + arrow + in_.monthWidth + free * in_.monthWidth / texts;
    arrows[CalendarLayout::NextMonth] = arrowAt(next);
    arrows[CalendarLayout::PriorYear] = arrowAt(next + arrow);
    arrows[CalendarLayout::NextYear] = arrowAt(last);
    out_.monthText = {first + arrow, row.Top, next, row.Bottom};
    out_.yearText = {next + 2 * arrow, row.Top, last, row.Bottom};
  }

  void PlaceBody() {
    const int left = in_.hasTime ? out_.header.Left : offset_;
    const int top = out_.header.Bottom + 1;
    out_.body = Bounds(left, top, gridWidth_, BodyHeight());
    const int daysTop = top + out_.cell.cy + 1;
    const int daysLeft = left + (in_.hasWeekNumbers ? in_.weekNumberWidth : 0) + 2 * in_.digit.cx;
    out_.days = Bounds(daysLeft, daysTop, 7 * out_.cell.cx, kWeeks * out_.cell.cy);
    out_.dayNames = {out_.days.Left, top, out_.days.Right, daysTop};
    if (in_.hasWeekNumbers)
      out_.weekNumbers = Bounds(left, daysTop, in_.weekNumberWidth, kWeeks * out_.cell.cy);
  }

  TRect Button(int left, int top) const {
    return Bounds(left, top, buttonWidth_ + 1, buttonHeight_);
  }

  void PlaceDateButtons() {
    if (bottomHeight_ == 0) return;
    const int width = out_.size.cx;
    const int top = out_.size.cy + in_.fontSize / 2 - bottomHeight_;
    out_.bottomLine = out_.size.cy - bottomHeight_;
    const bool isPair = in_.buttons.today && in_.buttons.clear;
    const int space = isPair ? (width - 2 * buttonWidth_) / 3 : (width - buttonWidth_) / 2;
    if (in_.buttons.today) out_.today = Button(space, top);
    if (in_.buttons.clear) out_.clear = Button(width - buttonWidth_ - space, top);
  }

  void PlaceTime() {
    const int width = out_.size.cx;
    const int height = out_.size.cy;
    const int bottom = height - bottomHeight_;
    out_.bottomLine = bottom;

    const int gap = MulDiv(in_.fontSize, 5, 4);
    const int step = gap + buttonWidth_ + 1;
    const int top = bottom + 1 + space_;
    out_.ok = Button(width - step, top);
    const int others = in_.buttons.today + in_.buttons.now + in_.buttons.clear;
    int left = others == 1 ? width - 2 * step : gap;
    const auto place = [&](bool isShown, TRect& rect) {
      if (!isShown) return;
      rect = Button(left, top);
      left += step;
    };
    place(in_.buttons.today, out_.today);
    place(in_.buttons.now, out_.now);
    place(in_.buttons.clear, out_.clear);

    const int middle = width - (margin_ + clockSide_ + 2 * space_) / 2 - offset_;
    out_.timeField = Bounds(middle - in_.timeField.cx / 2, bottom - in_.timeField.cy - space_,
                            in_.timeField.cx, in_.timeField.cy);
    out_.clock = Bounds(width - margin_ - space_ - clockSide_ - offset_,
                        margin_ + headerHeight_ + space_, clockSide_, clockSide_);
    out_.timeAreaLeft = out_.header.Right + (out_.cell.cx / 2);
  }

  const CalendarContent& in_;
  CalendarLayout out_;
  int headerHeight_;
  int buttonHeight_;
  int buttonWidth_;
  int bottomHeight_ = 0;
  int margin_ = 0;
  int space_;
  int gridWidth_ = 0;
  int clockSide_ = 0;
  int offset_ = 0;  // of what is narrower than the buttons
};

}  // namespace

CalendarLayout CalendarLayout::Of(const CalendarContent& content) {
  return Builder(content).Build();
}
