#pragma once

class TComponent;
class TImageList;

// Small pictures of the dialogs, drawn by assets/draw.py in this order.
enum class DialogGlyph : int {
  Folder,
  File,
  Picture,
  Home,
  Documents,
  Pictures,
  Downloads,
  Recent,
  Drive,
  Computer,
  Back,
  Up,
  NewFolder
};
inline constexpr int kDialogGlyphSize = 16;

TImageList* MakeDialogGlyphs(TComponent* owner);
