#pragma once

// How a button or another element of a bar looks in a skin.
enum SkinState : int {
  ssNormal,
  ssDisabled,
  ssHot,
  ssHighlighted,  // without the mouse: the other half of the button is hot, or its list is open
  ssPressed,
  ssDroppedDown,
  ssChecked,
  ssCheckedHot,
  ssDisabledHighlighted,
};
