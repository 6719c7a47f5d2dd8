#pragma once

#include <vector>

#include "Event.h"
#include "TcxStyle.h"

// The stronger one last: a font changes sizes, too.
enum class BarStyleChange : std::uint8_t { Colors, Fonts };

// The styles of an item, one a slot. Several changes at once are told once.
class TdxBarItemStylesData : public TObject, public virtual IcxStyleChangeObserver {
  CLASS(TdxBarItemStylesData, TObject)
 public:
  using ChangeEvent = Event<void(BarStyleChange Change)>;
  void Create() override {}
  virtual void Create(int count) { slots_.resize(static_cast<std::size_t>(count)); }

  TcxStyle* GetStyle(int slot) const { return slots_.at(static_cast<std::size_t>(slot)); }
  void SetStyle(int slot, TcxStyle* value);
  void StyleChanged(TcxCustomStyle* style) override;
  void StyleRemoved(TcxCustomStyle* style) override;
  ChangeEvent OnChange;

 protected:
  void Destroy() override;

 private:
  std::vector<TcxStyle*> slots_;
};
