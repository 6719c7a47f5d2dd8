#pragma once

#include "BarsTest.h"

// File (New, Recent (One, Two), Close) on a bar.
class MenusTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    bar = AddBar("Menu");
    file = Add<TdxBarSubItem>(bar, "&File");
    create = AddCommand(file->ItemLinks(), "&New");
    recent = Add<TdxBarSubItem>(file->ItemLinks(), "&Recent");
    first = AddCommand(recent->ItemLinks(), "&One");
    AddCommand(recent->ItemLinks(), "&Two");
    AddCommand(file->ItemLinks(), "&Close");
  }

  TdxBar* bar = nullptr;
  TdxBarSubItem* file = nullptr;
  TdxBarSubItem* recent = nullptr;
  TdxBarButton* create = nullptr;
  TdxBarButton* first = nullptr;
};
