#pragma once

#include <cstdlib>
#include <random>

#include "TEditDiary.h"
#include "TcxTextEdit.h"

// An editor in random hands, and another one to go to. SEED=n tries other hands.
template <class Base>
class RandomEditsTest : public Base {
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
  int Any(int count) { return std::uniform_int_distribution(0, count - 1)(random); }
  template <std::size_t N>
  std::string AnyOf(const char* const (&values)[N]) {
    return values[Any(N)];
  }

  std::mt19937 random{std::getenv("SEED") ? static_cast<unsigned>(atoi(std::getenv("SEED"))) : 7u};
  TForm* form = nullptr;
  TcxTextEdit* other = nullptr;
  const Owned<TEditDiary> diary = MakeOwned<TEditDiary>();
};
