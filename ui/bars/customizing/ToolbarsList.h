#pragma once

#include "CustomizingList.h"

// Toolbars, each with a box that says whether it shows.
class ToolbarsList : public CustomizingList {
  CLASS(ToolbarsList, CustomizingList)
 public:
  void Create(TComponent* owner) override;

 protected:
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void KeyPress(char& key) override;
  void DrawRow(TcxCanvas* canvas, TObject* object, const TRect& rect, bool selected) override;

 private:
  void Toggle(int row);
};
