#pragma once

class TCanvas;

constexpr int kOffice11ColumnWidth = 190;
constexpr int kOffice11ColumnHeight = 300;

// The present scheme's colours, gradients and small parts in a column of that size.
void DrawOffice11Column(TCanvas* canvas, int left, const char* title);
