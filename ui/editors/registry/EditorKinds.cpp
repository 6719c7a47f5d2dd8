#include "EditorKinds.h"

#include "ClassRegistry.h"
#include "EditRegistry.h"

void RegisterEditorKinds(std::span<const EditorKind> kinds) {
  for (const EditorKind& kind : kinds) {
    EditPropertiesClassRegistry()->RegisterWithDescription(kind.properties,
                                                           ResourceStringText(*kind.caption));
    RegisterClass(kind.control);
    if (kind.repositoryItem) RegisterClass(kind.repositoryItem);
    if (kind.filterHelper) FilterEditsController()->Register(kind.properties, kind.filterHelper);
  }
}

void UnregisterEditorKinds(std::span<const EditorKind> kinds) {
  for (const EditorKind& kind : kinds) {
    if (kind.filterHelper) FilterEditsController()->Unregister(kind.properties, kind.filterHelper);
    if (kind.repositoryItem) UnRegisterClass(kind.repositoryItem);
    UnRegisterClass(kind.control);
    EditPropertiesClassRegistry()->RemoveClass(kind.properties);
  }
}
