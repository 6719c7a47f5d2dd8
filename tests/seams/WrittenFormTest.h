#pragma once

#include "SeamsTest.h"

// A window made from a form's text.
class WrittenFormTest : public SeamsTest {
 protected:
  void TearDown() override {
    onCommand = nullptr;
    SeamsTest::TearDown();
  }
  void MakeWindow(std::string_view text) {
    window = New<TForm>(Application());
    ReadForm(text, window);
  }
  template <class T>
  T* Part(const char* name) {
    return As<T>(window->FindComponent(name));
  }
  // For what the program is told of: each test says what it does then.
  TNotifyEvent Command() {
    return {window, [](TObject*, TObject*) { onCommand(); }};
  }

  static inline std::function<void()> onCommand;
  TForm* window = nullptr;
};
