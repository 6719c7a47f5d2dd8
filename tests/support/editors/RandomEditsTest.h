#pragma once

#include "Seeds.h"
#include "TEditDiary.h"
#include "TcxTextEdit.h"

// An editor in random hands, and another one to go to.
template <class Base>
class RandomEditsTest : public Base, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    Base::SetUp();
    form = this->MakeForm(400, 300);
    other = New<TcxTextEdit>(form);
    other->SetBounds(20, 250, 120, 21);
    other->SetParent(form);
  }
  template <class T>
  T* Add() {
    T* result = New<T>(form);
    result->SetBounds(20, 20, 120, 21);
    result->SetParent(form);
    diary->Follow(result);
    return result;
  }
  template <std::size_t N>
  std::string AnyOf(const char* const (&values)[N]) {
    return values[random(N)];
  }

  Dice random{GetParam()};
  TForm* form = nullptr;
  TcxTextEdit* other = nullptr;
  const Owned<TEditDiary> diary = MakeOwned<TEditDiary>();
};
