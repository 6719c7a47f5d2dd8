#pragma once

#include <functional>
#include <string>
#include <string_view>

class TComponent;

// The first free name for a part of `parent`, such as "Repository1ScreenTip1".
std::string GenerateUniqueComponentName(TComponent* owner, TComponent* parent, TComponent* item,
                                        std::string_view prefix, std::string_view baseName);
std::string ComposeComponentName(TComponent* parent, std::string_view className,
                                 std::string_view prefix, std::string_view baseName, int number);
// Looks through everything that the component owns, at any depth.
bool IsComponentNameUnique(TComponent* component, std::string_view name);
std::string StripNonIdentifierChars(std::string_view text);

// Parts whose names begin with their parent's old name follow it to the new one.
void RenameSubComponents(TComponent* component, TComponent* owner, const std::string& newName,
                         const std::function<TComponent*(int index)>& item, int count,
                         const std::string& oldName);

// A name and what it belongs to.
struct TcxNamedItem {
  const TcxNamedItem* parent = nullptr;
  std::string name;
};
// "Outer.Inner.Item"; empty for nil.
std::string GetComponentPath(const TcxNamedItem* item);
