#include "ProgramFolder.h"

namespace {
TFileName& Folder() {
  static TFileName folder = ExtractFilePath(ProgramFileName());
  return folder;
}
}  // namespace

TFileName ProgramFolder() {
  return Folder();
}
void SetProgramFolder(const TFileName& value) {
  Folder() = value;
}
