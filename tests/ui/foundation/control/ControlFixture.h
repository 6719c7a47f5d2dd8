#pragma once

#include "ControlsTest.h"
#include "FoundationUnits.h"
#include "TScreen.h"

// A test with controls of the library.
class ControlFixture : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    units_ =
        std::make_unique<UnitRun>(std::initializer_list<std::span<const Unit>>{FoundationUnits()});
  }
  void TearDown() override {
    while (Screen()->FormCount() > 0) Free(static_cast<TComponent*>(Screen()->Forms(0)));
    units_.reset();
    ControlsTest::TearDown();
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

 private:
  std::unique_ptr<UnitRun> units_;
};
