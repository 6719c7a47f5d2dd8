#include "TdxCustomBarSkin.h"

#include "Format.h"
#include "Identifier.h"

void TdxCustomBarSkin::Clear() {
  for (int i = Count(); i-- > 0;) Free(Part(i));
  Inherited::Clear();
}

int TdxCustomBarSkin::AddPart(TdxSkinnedRect* part) {
  if (!part) return -1;
  for (int i = 0; i < Count(); ++i) {
    const TdxSkinnedRect* other = Part(i);
    if (part->ID() != -1 && part->ID() == other->ID())
      throw EdxException(Format("ERROR: Duplicate part's ID = %d", part->ID()));
    if (!part->Name().empty() && SameIdentifier(part->Name(), other->Name()))
      throw EdxException(Format("ERROR: Duplicate part's name = \"%s\"", part->Name()));
  }
  return Add(part);
}

int TdxCustomBarSkin::AddPartFromBitmap(const std::shared_ptr<SkinSheet>& sheet,
                                        const TRect& source, int id, const std::string& name,
                                        const TRect& margins, int interpolation) {
  auto part = MakeOwned<TdxSkinnedRect>();
  part->LoadFromBitmap(sheet, source, margins);
  part->SetID(id);
  part->SetName(name);
  part->SetInterpolationMode(interpolation);
  const int index = AddPart(part.get());
  part.release();
  return index;
}

void SkinUse::Set(TdxCustomBarSkin* skin) {
  if (skin_ == skin) return;
  if (skin_) --skin_->users_;
  skin_ = skin;
  if (skin) ++skin->users_;
}
