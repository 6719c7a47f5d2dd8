#pragma once

#include <string>
#include <vector>

#include "Listeners.h"
#include "TObject.h"

class TcxCustomLookAndFeelPainter;
using TcxPainterClass = ClassRef<TcxCustomLookAndFeelPainter>;

// Whoever draws with a painter found by name hears when the painters change.
class IcxSkinPainterListener {
 public:
  virtual void SkinPaintersChanged() = 0;

 protected:
  ~IcxSkinPainterListener() = default;
};

// Painters that a program brings itself, by the names of their skins.
class TcxExtendedStylePainters : public TObject {
  CLASS(TcxExtendedStylePainters, TObject)
 public:
  void AddPainter(const std::string& name, TcxPainterClass painter);
  void RemovePainter(const std::string& name);
  // Nil when there is none; names are compared without case.
  TcxPainterClass FindPainter(std::string_view name) const;

  void AddListener(IcxSkinPainterListener* listener);
  void RemoveListener(IcxSkinPainterListener* listener);

 private:
  struct Item {
    std::string name;
    TcxPainterClass painter;
  };
  void TellListeners();

  std::vector<Item> items_;
  Listeners<IcxSkinPainterListener*> listeners_;
};

// Nil once the unit has stopped.
TcxExtendedStylePainters* ExtendedStylePainters();
void StartExtendedStylePainters();
void StopExtendedStylePainters();
