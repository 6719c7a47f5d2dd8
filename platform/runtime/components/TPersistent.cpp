#include "TPersistent.h"

void TPersistent::Assign(TPersistent* source) {
  if (source) return source->AssignTo(this);
  throw EConvertError("Cannot assign a nil to a " + std::string(ClassName()));
}

void TPersistent::AssignTo(TPersistent* target) {
  throw EConvertError("Cannot assign a " + std::string(ClassName()) + " to a " +
                      std::string(target->ClassName()));
}

std::string TPersistent::GetNamePath() {
  const std::string name(ClassName());
  TPersistent* owner = GetOwner();
  const std::string path = owner ? owner->GetNamePath() : std::string();
  return path.empty() ? name : path + "." + name;
}
