#pragma once

#include <vector>

#include "TcxPCCustomPainter.h"

// The styles that tabs can have, in the order of their registration.
class TcxPCPaintersFactory : public TObject {
  CLASS(TcxPCPaintersFactory, TObject)
 public:
  int Count() const { return static_cast<int>(classes_.size()); }
  TcxPCPainterClass PainterClass(int index) const { return classes_.at(index); }
  TcxPCPainterClass GetPainterClassByStyleID(TcxPCStyleID id) const;  // or nil
  // -1 when no style goes with it.
  TcxPCStyleID GetStyleIDByLookAndFeel(const TcxLookAndFeel* lookAndFeel) const;
  TcxPCStyleID GetDefaultStyleID(const TcxLookAndFeel* lookAndFeel) const;
  TcxPCCustomPainter* GetPainterInstance(TcxPCPainterClass painter,
                                         TcxCustomTabControl* control) const;

 private:
  friend void RegisterPainterClass(TcxPCPainterClass painter);
  friend void UnregisterPainterClass(TcxPCPainterClass painter);
  std::vector<TcxPCPainterClass> classes_;
};

// Made with the first class, freed with the last.
TcxPCPaintersFactory* PCPaintersFactory();
void RegisterPainterClass(TcxPCPainterClass painter);  // another's number is an error
void UnregisterPainterClass(TcxPCPainterClass painter);
