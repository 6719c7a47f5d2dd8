#pragma once

#include "TPersistent.h"

class TdxBarManager;

// A group of the bar manager's settings.
class TdxBarPersistent : public TPersistent {
  CLASS(TdxBarPersistent, TPersistent)
 public:
  void Create() override {}
  virtual void Create(TdxBarManager* manager) { manager_ = manager; }
  TdxBarManager* BarManager() const { return manager_; }
  TPersistent* GetOwner() override;

 private:
  TdxBarManager* manager_ = nullptr;
};
