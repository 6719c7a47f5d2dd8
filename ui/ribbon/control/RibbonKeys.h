#pragma once

// Keys of a form that mean its ribbon: Ctrl+F1 minimizes it, Esc closes the groups that a minimized
// one shows. Counted by the ribbons.
void FollowRibbonKeys();
void ForgetRibbonKeys();
