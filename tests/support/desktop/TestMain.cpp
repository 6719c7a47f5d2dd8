#include "DesktopTest.h"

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

void ProcessMessages() {
  TMsg message;
  while (PeekMessage(message, {}, 0, 0, PM_REMOVE)) {
    TranslateMessage(message);
    DispatchMessage(message);
  }
}

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  EventLoop::Instance().OnException = {nullptr, &ShowException};
  return RUN_ALL_TESTS();
}
