#pragma once

#include <span>

#include "ResourceStrings.h"
#include "TcxFilterEditHelper.h"

// A kind of editor, and what is registered for it. Each folder of editors has a table of its own.
struct EditorKind {
  ClassRef<TcxCustomEditProperties> properties;
  const ResString* caption;  // "ShortName|what it is"
  ClassRef<TPersistent> control;
  TcxFilterEditHelperClass filterHelper;  // nil: that of the nearest ancestor
  // Its shared settings in a repository, named as the editor without "Edit".
  ClassRef<TPersistent> repositoryItem = {};
};

void RegisterEditorKinds(std::span<const EditorKind> kinds);
void UnregisterEditorKinds(std::span<const EditorKind> kinds);
