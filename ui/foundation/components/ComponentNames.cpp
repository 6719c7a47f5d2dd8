#include "ComponentNames.h"

#include <limits>

#include "Identifier.h"
#include "TComponent.h"

namespace {

bool BeginsWith(std::string_view text, std::string_view start) {
  return SameIdentifier(text.substr(0, start.size()), start);
}

}  // namespace

std::string GenerateUniqueComponentName(TComponent* owner, TComponent* parent, TComponent* item,
                                        std::string_view prefix, std::string_view baseName) {
  for (int number = baseName.empty() ? 1 : 0;; ++number) {
    std::string name = ComposeComponentName(parent, item->ClassName(), prefix, baseName, number);
    if (number == std::numeric_limits<int>::max() || IsComponentNameUnique(owner, name))
      return name;
  }
}

std::string ComposeComponentName(TComponent* parent, std::string_view className,
                                 std::string_view prefix, std::string_view baseName, int number) {
  std::string base = StripNonIdentifierChars(baseName);
  if ((base.empty() || IsAsciiDigit(base.front())) && !className.empty()) {
    if (BeginsWith(className, prefix))
      className.remove_prefix(prefix.size());
    else if (className.front() == 'T')
      className.remove_prefix(1);
    base.insert(0, className);
  }
  std::string name = parent ? parent->Name() : std::string();
  name += base;
  if (number > 0) name += std::to_string(number);
  return name;
}

bool IsComponentNameUnique(TComponent* component, std::string_view name) {
  for (int i = 0; i < component->ComponentCount(); ++i) {
    TComponent* part = component->Components(i);
    if (SameIdentifier(part->Name(), name) || !IsComponentNameUnique(part, name)) return false;
  }
  return true;
}

std::string StripNonIdentifierChars(std::string_view text) {
  std::string result;
  for (const char c : text)
    if (IsAsciiDigit(c) || c == '_' || (AsciiLower(c) >= 'a' && AsciiLower(c) <= 'z')) result += c;
  return result;
}

void RenameSubComponents(TComponent* component, TComponent* owner, const std::string& newName,
                         const std::function<TComponent*(int index)>& item, int count,
                         const std::string& oldName) {
  if (component->IsIn(csAncestor)) return;
  for (int i = 0; i < count; ++i) {
    TComponent* part = item(i);
    const std::string& name = part->Name();
    if (part->Owner() != owner || name.size() <= oldName.size() || !BeginsWith(name, oldName))
      continue;
    try {
      part->SetName(newName + name.substr(oldName.size()));
    } catch (const EComponentError&) {
      // The name is taken: this part keeps its own.
    }
  }
}

std::string GetComponentPath(const TcxNamedItem* item) {
  if (!item) return {};
  return item->parent ? GetComponentPath(item->parent) + "." + item->name : item->name;
}
