#include <gtest/gtest.h>

#include <cerrno>
#include <cstdlib>
#include <string>

#include "EventLoop.h"
#include "ExpectedExceptions.h"
#include "SystemInfo.h"
#include "TestFolder.h"

namespace {

ExpectedExceptions* expecting = nullptr;

std::string Describe() {
  try {
    throw;
  } catch (const std::exception& error) {
    return error.what();
  } catch (...) {
    return "unknown exception";
  }
}

void ShowException(TObject*) {
  if (expecting)
    expecting->messages.push_back(Describe());
  else
    ADD_FAILURE() << "reached the application's handler: " << Describe();
}

}  // namespace

ExpectedExceptions::ExpectedExceptions() {
  expecting = this;
}

ExpectedExceptions::~ExpectedExceptions() {
  expecting = nullptr;
}

// Fontconfig keeps what it has read.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libfontconfig";
}

// Freed memory is kept for a while, to see who uses it; the usual 256 MB don't fit into the
// processor's cache, and tests took a third longer.
extern "C" const char* __asan_default_options() {
  return "quarantine_size_mb=32";
}

extern "C" const char* __ubsan_default_options() {
  return "print_stacktrace=1";
}

extern "C" const char* __lsan_default_options() {
  return "print_suppressions=0";
}

int main(int argc, char** argv) {
  // The same on every desktop, and away from the settings of the user and of tests beside it, also
  // of the same program.
  setenv("LC_ALL", "C.UTF-8", true);
  setenv("FONTCONFIG_FILE", FONTS_FILE, true);
  const TestFolder home;
  setenv("HOME", home.Path().c_str(), true);
  setenv("XDG_CONFIG_HOME", home.Path().c_str(), true);
  testing::InitGoogleTest(&argc, argv);
  EventLoop::Instance().OnException = {nullptr, &ShowException};
  // A window is there at once, all of it, unless a test is about how it comes.
  SystemInfo still = System();
  still.hasWindowAnimation = false;
  const ScopedSystem scope(still);
  return RUN_ALL_TESTS();
}
