#pragma once

// Keys of a form that mean its ribbon: Ctrl+F1 minimizes it, Esc closes the groups that a minimized
// one shows, arrows go into them. True when the key is taken.
bool TakeRibbonKey(int key);
