#pragma once

#include <string>

#include "ObjectLink.h"
#include "TObject.h"

class TdxBarManager;

// When the hint of an item shows and goes.
class BarHints : public TObject {
  CLASS(BarHints, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarManager* manager) { manager_ = manager; }
  void Show(bool show, const std::string& text, TObject* object);

 private:
  TdxBarManager* manager_ = nullptr;
  ObjectLink<TObject> object_;
};
