#pragma once

// The looks that a program of the library can have, and the sizes of text that are looked at.
enum Look { lkNative, lkFlat, lkStandard, lkUltraFlat, lkOffice11 };
inline constexpr const char* kLooks[] = {"Native", "Flat", "Standard", "Ultra-flat", "Office11"};
inline constexpr int kTextHeight = 13;
inline constexpr int kLargeTextHeight = 19;

// For all windows.
void ChooseLook(Look look);
