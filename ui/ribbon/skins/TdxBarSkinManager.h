#pragma once

#include "TPersistent.h"
#include "TdxCustomBarSkin.h"

// All skins by name.
class TdxBarSkinManager : public TPersistent {
  CLASS(TdxBarSkinManager, TPersistent)
 public:
  // Takes the skin over and answers its index; -1, and the skin stays the caller's, without GDI+
  // and for a skin whose name is empty or taken.
  int AddSkin(TdxCustomBarSkin* skin);
  bool CanRemoveSkin(const TdxCustomBarSkin* skin) const { return skin && !skin->IsLocked(); }
  // False, and nothing happens, while somebody paints with the skin.
  bool RemoveSkin(TdxCustomBarSkin* skin);

  int SkinCount() const { return skins_.Count(); }
  TdxCustomBarSkin* Skin(int index) const { return skins_[index]; }
  // Nil when there is none; names compare without case.
  TdxCustomBarSkin* FindSkin(std::string_view name) const;

 protected:
  void Destroy() override;
  virtual void Changed() {}

 private:
  ListOf<TdxCustomBarSkin> skins_;
};

// The only one; nil once its unit has stopped.
TdxBarSkinManager* BarSkinManager();
void StartBarSkins();
void StopBarSkins();
