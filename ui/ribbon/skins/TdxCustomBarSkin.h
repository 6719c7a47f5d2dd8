#pragma once

#include <memory>
#include <string>

#include "TList.h"
#include "TdxSkinnedRect.h"

// A named list of parts, which it owns.
class TdxCustomBarSkin : public TList {
  CLASS(TdxCustomBarSkin, TList)
 public:
  using TList::Create;
  virtual void Create(const std::string& name) { name_ = name; }
  void Clear() override;

  const std::string& Name() const { return name_; }
  TdxSkinnedRect* Part(int index) const { return static_cast<TdxSkinnedRect*>(Item(index)); }

  // Takes it over and answers its index; -1 without a part. An ID (but -1) or a name (but the empty
  // one) that is there already raises, and the part stays the caller's.
  int AddPart(TdxSkinnedRect* part);
  int AddPartFromBitmap(const std::shared_ptr<SkinSheet>& sheet, const TRect& source, int id,
                        const std::string& name = {}, const TRect& margins = {},
                        int interpolation = gpInterpolationDefault);

  // While somebody paints with it, it cannot be removed.
  virtual bool IsLocked() const { return users_ > 0; }

 private:
  friend class SkinUse;
  std::string name_;
  int users_ = 0;
};

// Held by who paints with a skin; nil when the skin went with the program.
class SkinUse {
 public:
  SkinUse() = default;
  ~SkinUse() { Set(nullptr); }
  SkinUse(const SkinUse&) = delete;
  SkinUse& operator=(const SkinUse&) = delete;

  void Set(TdxCustomBarSkin* skin);
  TdxCustomBarSkin* Get() const { return skin_.Get(); }

 private:
  ObjectLink<TdxCustomBarSkin> skin_;
};
