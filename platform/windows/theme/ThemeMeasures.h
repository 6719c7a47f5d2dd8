#pragma once

// Where things stand in the theme's controls. Plain ones and the library's share it: side by side
// in a form their texts stand on one line and begin at one edge.
struct ThemeMeasures {
  // A border of two pixels and its round corners; then comes the text.
  static constexpr int kFieldFrame = 3;
  static constexpr int kFieldText = 6;
  // What a field is higher than its line of text.
  static constexpr int kFieldAir = 8;
  // Code may make it lower, but no lower than this.
  static constexpr int kLeastFieldAir = 4;

  // A mark lies in the middle of its part, so far from its edges.
  static constexpr int kMarkInset = 1;
  // Between a mark's part and its caption, which has room for the focus around it.
  static constexpr int kMarkGap = 5;
  static constexpr int kCaptionFocus = 4;

  // A group's caption, from the corner; the frame ends a little before it.
  static constexpr int kGroupCaption = 8;
  static constexpr int kGroupCaptionGap = 3;
};
