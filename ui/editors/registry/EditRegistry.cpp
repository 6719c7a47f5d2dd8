#include "EditRegistry.h"

namespace {

TcxRegisteredClasses* registry = nullptr;
TcxEditRepository* defaultRepository = nullptr;

}  // namespace

TcxRegisteredClasses* EditPropertiesClassRegistry() {
  return registry;
}

TcxEditRepository* DefaultEditRepository() {
  if (!defaultRepository && registry) defaultRepository = New<TcxEditRepository>(nullptr);
  return defaultRepository;
}

void StartEditRegistry() {
  registry = New<TcxRegisteredClasses>(&TcxRegisteredClasses::CreateRegistry, true);
  registry->SetSorted(true);
}

void StopEditRegistry() {
  Free(registry);
  Free(defaultRepository);
}
