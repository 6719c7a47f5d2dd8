#pragma once

#include "CustomizingList.h"

// Commands, looking as in a menu. They are dragged from here to bars and menus.
class CommandsList : public CustomizingList {
  CLASS(CommandsList, CustomizingList)
 public:
  static constexpr int kRowHeight = 24;
  void Create(TComponent* owner) override;

 protected:
  void Dispatch(TMessage& message) override;
  void DrawRow(TcxCanvas* canvas, TObject* object, const TRect& rect, bool selected) override;

 private:
  void DragFrom(TPoint point);
};
