#include "GraphicClassChoice.h"

#include "GraphicClasses.h"
#include "Store.h"
#include "TBitmap.h"
#include "TReader.h"
#include "TWriter.h"

GraphicClassChoice::GraphicClassChoice() : class_(TBitmap::Class()) {}

bool GraphicClassChoice::SetName(const std::string& value) {
  const ClassRef<TGraphic> named = FindGraphicClass(value);
  return (named || value.empty()) && Store(class_, named);
}

bool GraphicClassChoice::IsDefault() const {
  return class_ == TBitmap::Class();
}

void GraphicClassChoice::Define(TFiler* filer, std::string_view entry) {
  filer->DefineProperty(
      entry,
      [this](TReader& reader) {
        if (reader.ReadBoolean()) class_ = nullptr;
      },
      [](TWriter& writer) { writer.WriteBoolean(true); }, !class_);
}

ClassRef<TGraphic> GraphicClassChoice::For(const TcxImageGraphicClassEvent& event, TObject* item,
                                           int recordIndex, bool pasting) const {
  if (class_) return class_;
  ClassRef<TGraphic> chosen = pasting ? ClassRef<TGraphic>(TBitmap::Class()) : nullptr;
  event(item, recordIndex, pasting, chosen);
  return chosen;
}
