#include "TdxBarSkinManager.h"

#include "Identifier.h"

namespace {

TdxBarSkinManager* manager;

}  // namespace

TdxBarSkinManager* BarSkinManager() {
  return manager;
}

void StartBarSkins() {
  manager = New<TdxBarSkinManager>();
}

void StopBarSkins() {
  Free(manager);
}

int TdxBarSkinManager::AddSkin(TdxCustomBarSkin* skin) {
  if (!GdiPlusAvailable() || !skin || skin->Name().empty() || FindSkin(skin->Name())) return -1;
  const int index = skins_.Add(skin);
  Changed();
  return index;
}

bool TdxBarSkinManager::RemoveSkin(TdxCustomBarSkin* skin) {
  if (!CanRemoveSkin(skin)) return false;
  if (skins_.Remove(skin) < 0) return true;
  Free(skin);
  Changed();
  return true;
}

TdxCustomBarSkin* TdxBarSkinManager::FindSkin(std::string_view name) const {
  for (int i = 0; i < SkinCount(); ++i)
    if (SameIdentifier(Skin(i)->Name(), name)) return Skin(i);
  return nullptr;
}

void TdxBarSkinManager::Destroy() {
  while (SkinCount() > 0) {
    TdxCustomBarSkin* skin = skins_.Last();
    skins_.Delete(SkinCount() - 1);
    Free(skin);
  }
}
