#pragma once

#include <vector>

#include "TObject.h"

class TComponent;
class TcxFreeNotificator;
class TdxBar;

// What a bar knows of the bars that are merged into it, and of the one that it is merged into.
class TdxBarMergeData : public TObject {
  CLASS(TdxBarMergeData, TObject)
 public:
  void Create() override;

  TdxBar* MergedWith = nullptr;
  std::vector<TdxBar*> Merged;
  bool VisibleBefore = false;
  bool CreatedByMerging = false;
  bool KeepWhenEmpty = false;

  // While the links of one bar go into another.
  static TdxBar* BarBeingMerged();

  // The merged bars, to be merged again later; one that dies drops out.
  void Save();
  void ClearSaved();
  const std::vector<TdxBar*>& Saved() const { return saved_; }

 protected:
  void Destroy() override;

 private:
  void ComponentRemoved(TComponent* component);
  TcxFreeNotificator* notificator_ = nullptr;
  std::vector<TdxBar*> saved_;
};
