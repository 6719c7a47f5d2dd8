#pragma once

#include "Event.h"

// Hears of every change of the theme or the system's colours, after the Office11 scheme has
// followed it. The primary ones belong to the painters and hear it first. While there is any, the
// scheme is there.
class TcxSystemPaletteChangedNotifier : public TObject {
  CLASS(TcxSystemPaletteChangedNotifier, TObject)
 public:
  Event<void()> OnColorsChanged;

  void Create() override { CreateNotifier(false); }
  virtual void CreateNotifier(bool primary);
  virtual void FireChanged() { OnColorsChanged(); }

 protected:
  void Destroy() override;

 private:
  bool isPrimary_ = false;
};
