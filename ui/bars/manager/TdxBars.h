#pragma once

#include <array>

#include "TdxBar.h"

class BarDragging;

// With the first number that makes it a new name.
template <class IsTaken>
std::string NumberedName(const std::string& prefix, IsTaken isTaken) {
  for (int number = 1;; ++number)
    if (std::string name = prefix + std::to_string(number); !isTaken(name)) return name;
}

// The toolbars of a manager, and the docks at the four edges of its form. How the user drags a bar
// from one to another is in BarDragging.
class TdxBars : public TcxComponentCollection {
  CLASS(TdxBars, TcxComponentCollection)
 public:
  using TcxComponentCollection::Create;
  virtual void Create(TdxBarManager* manager);

  TdxBarManager* BarManager() const { return manager_; }
  TdxBar* Item(int index) const { return static_cast<TdxBar*>(ItemAt(index)); }
  std::vector<TdxBar*> All() const;
  TdxBar* Add() { return static_cast<TdxBar*>(AddItem()); }

  // A floating bar has none while it is the last one that is seen.
  void UpdateCloseButtons();
  // Those that have none yet, as they are to stand.
  void PutIntoRows();
  void ShowWaiting();

  TdxDockControl* EdgeDock(TdxBarDockingStyle style) const;
  bool IsEdgeDock(const TdxDockControl* dock) const;
  void ForgetDock(const TdxDockControl* dock);
  // How near to a dock a bar has to come.
  static constexpr int kDockingZoneSize = 23;
  BarDragging& Dragging() const { return *dragging_; }

 protected:
  void FreeParts() override;
  void AssignItemName(TcxComponentCollectionItem* item) override;
  void FireChange(TcxComponentCollectionItem* item,
                  TcxComponentCollectionNotification action) override;

 private:
  // Row by row.
  std::vector<TdxBar*> InRows() const;

  TdxBarManager* manager_ = nullptr;
  BarDragging* dragging_ = nullptr;
  std::array<TdxDockControl*, 5> edges_{};  // by docking style
};
