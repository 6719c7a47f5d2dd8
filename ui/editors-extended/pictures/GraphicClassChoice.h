#pragma once

#include "Event.h"
#include "TGraphic.h"

class TFiler;

// For a value in a cell; nil keeps the kind that it has.
using TcxImageGraphicClassEvent = Event<void(TObject* item, int recordIndex,
                                             bool pastingFromClipboard, ClassRef<TGraphic>& value)>;

// Which kind of picture the values of an editor are. Forms store it by its name.
class GraphicClassChoice {
 public:
  GraphicClassChoice();

  ClassRef<TGraphic> Get() const { return class_; }
  std::string Name() const { return std::string(class_.Name()); }
  // An unknown name is ignored, an empty one means any kind. True when it is another than before.
  bool SetName(const std::string& value);
  bool IsDefault() const;

  // Stores that there is none, which the name alone can't tell.
  void Define(TFiler* filer, std::string_view entry);
  // When there is none, the event may choose.
  ClassRef<TGraphic> For(const TcxImageGraphicClassEvent& event, TObject* item, int recordIndex,
                         bool pasting) const;

 private:
  ClassRef<TGraphic> class_;
};
