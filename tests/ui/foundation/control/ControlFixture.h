#pragma once

#include "ControlsTest.h"
#include "FoundationTest.h"
#include "Input.h"

// A test with one control of the library on a form.
class ControlFixture : public FoundationTest<ControlsTest> {
 protected:
  void TearDown() override {
    // The library's controls go before their units.
    Application()->DestroyComponents();
    FoundationTest::TearDown();
  }

  // A control that fills a shown form, less a margin.
  template <class T>
  T* Show(int width = 400, int height = 300) {
    form = MakeForm(width, height);
    T* control = New<T>(form);
    control->SetBounds(10, 10, width - 20, height - 20);
    control->SetParent(form);
    Application()->ProcessMessages();
    return control;
  }

  TForm* form = nullptr;
};
