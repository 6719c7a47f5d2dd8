#include "ExtendedEditorsTest.h"
#include "TMemo.h"
#include "TPageControl.h"
#include "TPanel.h"
#include "TStrings.h"
#include "TcxPageControl.h"
#include "TcxSpinEdit.h"

// Programs store settings, drafts and logs when the windows that show them go.

namespace {

class TSettingsPanel : public TPanel {
  CLASS(TSettingsPanel, TPanel)
 public:
  static inline std::string stored;
  TMemo* log = nullptr;
  TcxTextEdit* name = nullptr;
  TcxSpinEdit* count = nullptr;

  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    log = Make<TMemo>();
    name = Make<TcxTextEdit>();
    count = Make<TcxSpinEdit>();
  }
  std::string Texts() const {
    return log->Text() + name->Text() + " " + std::to_string(name->SelStart()) + " " +
           count->Value().ToText();
  }

 protected:
  void Destroy() override { stored = Texts(); }

 private:
  template <class T>
  T* Make() {
    T* const field = New<T>(this);
    field->SetParent(this);
    return field;
  }
};

template <class Pages, class Page>
TWinControl* MakePage(TForm* form) {
  auto* pages = New<Pages>(form);
  pages->SetParent(form);
  auto* page = New<Page>(form);
  page->SetPageControl(pages);
  return page;
}
TWinControl* MakeWindow(TForm* owner) {
  auto* window = New<TForm>(owner);
  window->Show();
  return window;
}

using LastReadTest = ExtendedEditorsTest;

TEST_F(LastReadTest, WhatGoesWithTheWindowAroundItSaysWhatItShowed) {
  constexpr auto page = MakePage<TPageControl, TTabSheet>;
  constexpr auto libraryPage = MakePage<TcxPageControl, TcxTabSheet>;
  const struct {
    const char* what;
    TWinControl* (*make)(TForm*);
    bool isAlone;
  } cases[] = {{"a tool window with its owner", MakeWindow, false},
               {"a page with its form", page, false},
               {"a page", page, true},
               {"a library page with its form", libraryPage, false},
               {"a library page", libraryPage, true}};
  for (const auto& each : cases) {
    TForm* form = MakeForm(300, 200);
    TWinControl* place = each.make(form);
    auto* panel = New<TSettingsPanel>(place);
    panel->SetParent(place);
    panel->log->Lines()->Add("Started");
    panel->name->SetFocus();
    Press("Anna");
    panel->count->SetFocus();
    Press("42");
    each.isAlone ? Free(place) : Free(form);
    EXPECT_EQ(TSettingsPanel::stored, "Started\r\nAnna 4 42") << each.what;
  }
}

TEST_F(LastReadTest, ALogIsEndedAndReadWithoutItsSoftBreaks) {
  TForm* main = MakeForm(300, 200);
  auto* window = New<TForm>(main);
  auto* log = New<TMemo>(window);
  log->SetParent(window);
  window->Show();
  log->Lines()->Add("Started");
  window->OnDestroy = {log, [](TObject* self, TObject*) {
                         auto* log = As<TMemo>(self);
                         log->Lines()->Add("Ended");
                         log->SetWordWrap(false);
                         TSettingsPanel::stored = log->Text();
                       }};
  Free(main);
  EXPECT_EQ(TSettingsPanel::stored, "Started\r\nEnded\r\n");
}

}  // namespace
