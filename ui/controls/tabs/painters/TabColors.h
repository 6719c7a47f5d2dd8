#pragma once

#include "TColor.h"

// Colours that several styles of tabs share. They follow the system's at every call.

// A little lighter than buttons.
TColor LightFaceColor();
// As light as this percentage more allows; hue and saturation stay.
TColor LightenTabColor(TColor color, int percent);

// Of notebook tabs, by the theme's colour scheme.
struct NotebookColors {
  TColor mainOutline;
  TColor outline;
  TColor light;
  TColor hotOutline;
  TColor page;
  TColor shade;
};
const NotebookColors& CurrentNotebookColors();
