#pragma once

#include "Event.h"
#include "Store.h"
#include "TPersistent.h"

// A part of a chart's look that tells its owner of changes.
class TChartAttribute : public TPersistent {
  CLASS(TChartAttribute, TPersistent)
 public:
  void Create() override { Create(TNotifyEvent()); }
  virtual void Create(TNotifyEvent onChange) { OnChange = onChange; }

  TNotifyEvent OnChange;

 protected:
  template <class T>
  void Change(T& field, const T& value) {
    if (Store(field, value)) OnChange(this);
  }
};
