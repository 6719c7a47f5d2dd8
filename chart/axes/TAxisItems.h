#pragma once

#include <memory>
#include <string>
#include <vector>

#include "TTeeCustomShape.h"

// A label that the program has set.
struct TAxisItem {
  std::string Text;  // empty: the value's own
  double Value = 0;
  Owned<TTeeShape> Format;  // nil: as all of the axis
};

// The labels of an axis that the program sets, and the look of all. Without any the axis labels
// itself.
class TAxisItems : public TPersistent {
  CLASS(TAxisItems, TPersistent)
 public:
  void Create() override { Create(static_cast<TCustomTeePanel*>(nullptr)); }
  virtual void Create(TCustomTeePanel* panel);
  void Assign(TPersistent* source) override;

  TTeeShape* Format() const { return format_.get(); }
  TTeeShape* FormatOf(const TAxisItem& item) const {
    return item.Format ? item.Format.get() : format_.get();
  }
  bool IsAutomatic() const { return isAutomatic_; }
  // Shared with who draws them: a handler may clear them meanwhile.
  const std::vector<std::shared_ptr<TAxisItem>>& Items() const { return items_; }
  TAxisItem* Add(double value, const std::string& text = "");
  // The axis labels itself again.
  void Clear();

 protected:
  void Destroy() override;

 private:
  void Changed();

  Owned<TTeeShape> format_;
  std::vector<std::shared_ptr<TAxisItem>> items_;
  bool isAutomatic_ = true;
};
