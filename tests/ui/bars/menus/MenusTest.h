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
  TdxBarButton* AddCommand(TdxBarItemLinks* links, const char* caption) {
    auto* button = Add(links, caption);
    button->OnClick =
        Do([this](TObject* sender) { clicked += static_cast<TdxBarItem*>(sender)->Caption(); });
    return button;
  }
  bool IsOpen(TdxBarSubItem* item) { return item->ItemLinks()->BarControl() != nullptr; }

  TdxBar* bar = nullptr;
  TdxBarSubItem* file = nullptr;
  TdxBarSubItem* recent = nullptr;
  TdxBarButton* create = nullptr;
  TdxBarButton* first = nullptr;
  std::string clicked;
};
