#pragma once

#include <vector>

#include "TdxBarKeyTipData.h"

using BarKeyTipList = std::vector<Owned<TdxBarKeyTipData>>;

// Those of a level; no one is another or its beginning.
BarKeyTipList CollectKeyTips(TdxBarAccessibilityHelper* container);
void MakeKeyTipsUnique(BarKeyTipList& tips);

// The key tips of one level, and the letters of them that were typed.
class BarKeyTips : public TObject {
  CLASS(BarKeyTips, TObject)
 public:
  TdxBarAccessibilityHelper* Container() const;
  const std::string& Typed() const { return typed_; }
  // Nil hides them.
  void Show(TdxBarAccessibilityHelper* container, const std::string& typed);
  // What they belong to may lie elsewhere now.
  void Refresh();

  struct Match {
    bool isBeginning = false;              // of at least one
    TdxBarAccessibilityHelper* element{};  // whose letters are complete
  };
  static Match Find(const BarKeyTipList& tips, const std::string& typed);
  Match Find(const std::string& typed) const { return Find(tips_, typed); }

 protected:
  void Destroy() override;

 private:
  IdxBarKeyTipWindowsManager* Windows() const;
  void UpdateWindows();
  void HideAll();

  ObjectLink<TdxBarAccessibilityHelper> container_;
  ObjectLink<TObject> windows_;
  BarKeyTipList tips_;
  std::string typed_;
};
