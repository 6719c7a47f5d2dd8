#include "Cause.h"

namespace {
Cause present = Cause::Program;
}

Cause PresentCause() {
  return present;
}

ScopedValue<Cause> CausedBy(Cause cause) {
  return {present, cause};
}
