#pragma once

#include <optional>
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

  TcxStyle* GetStyle(int slot) const { return slots_.at(static_cast<std::size_t>(slot)).style; }
  void SetStyle(int slot, TcxStyle* value);
  void StyleChanged(TcxCustomStyle* style) override;
  void StyleRemoved(TcxCustomStyle* style) override;
  void BeginChangeUpdate() { ++lockCount_; }
  void EndChangeUpdate();
  ChangeEvent OnChange;

 protected:
  void Destroy() override;

 private:
  // What was last told of a style. Its picture is read when it is drawn.
  struct Look {
    std::optional<std::uint32_t> color;
    std::optional<std::uint32_t> textColor;
    std::string font;
    bool operator==(const Look&) const = default;
  };
  struct Slot {
    TcxStyle* style = nullptr;
    Look look;
  };
  static Look LookOf(const TcxStyle* style);
  bool IsUsed(const TcxStyle* style) const;
  void UpdateSlot(Slot& slot);
  void Report(BarStyleChange change);

  std::vector<Slot> slots_;
  std::optional<BarStyleChange> pending_;
  int lockCount_ = 0;
};
