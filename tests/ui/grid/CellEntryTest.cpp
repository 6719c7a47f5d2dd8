// What a program sets in an open cell is entered there, as if somebody had typed it.

#include "GridFixture.h"
#include "TButton.h"
#include "TPanel.h"
#include "Text.h"
#include "TcxButtonEdit.h"
#include "TcxPopupEdit.h"

namespace {

class TCellEar : public TObject {
  CLASS(TCellEar, TObject)
 public:
  void Hear(TObject* sender) { tell(static_cast<TcxCustomEdit*>(sender)); }
  void HearButton(TObject* sender, int) { Hear(sender); }
  void Click(TObject*) { click(); }
  std::function<void(TcxCustomEdit*)> tell;
  std::function<void()> click;
};

class CellEntryTest : public GridTest {
 protected:
  void SetUp() override {
    GridTest::SetUp();
    view = form->Satellites;
    data = view->DataController();
    data->SetOptions({});
  }
  template <class Properties>
  Properties* Use(const char* name) {
    view->Columns(1)->SetPropertiesClassName(name);
    return As<Properties>(view->Columns(1)->Properties());
  }
  TcxCustomEdit* Edit() { return view->Controller().Editing().Edit(); }
  void ClickButton() {
    ClickAt(Edit()->ClientToScreen({Edit()->Width() - 8, Edit()->Height() / 2}));
  }
  // Each time with another way to end the entry.
  void Expect(const std::function<void()>& enter, const std::string& value) {
    const std::function<void()> ends[] = {
        [&] { Press("<down>"); },
        [&] { ClickAt(CellPoint(view, 5, 1)); },
        [&] { view->FinishEditing(); },
        [&] { data->SetFocusedRecordIndex(6); },
        [&] { data->Append(); },
    };
    for (int i = 0; i < 2 * std::ssize(ends); ++i) {
      SCOPED_TRACE(i);
      const auto& end = ends[i / 2];
      data->SetOptions(i % 2 ? TcxDataControllerOptions{dcoImmediatePost}
                             : TcxDataControllerOptions());
      data->SetValue(2, 1, "before");
      view->Grid()->SetFocus();
      view->Controller().FocusCell(2, 1);
      enter();
      end();
      EXPECT_EQ(Value(2, 1), value);
      data->Cancel();
    }
    // Esc takes it back.
    data->SetOptions({});
    data->SetValue(2, 1, "before");
    view->Controller().FocusCell(2, 1);
    enter();
    Press("<esc><esc>");
    EXPECT_EQ(Value(2, 1), "before");
  }

  Owned<TCellEar> ear = MakeOwned<TCellEar>();
  TcxGridTableView* view = nullptr;
  TcxGridDataController* data = nullptr;
};

TEST_F(CellEntryTest, ByItsHandlers) {
  auto* properties = Use<TcxTextEditProperties>("TcxTextEditProperties");
  const auto hear = TNotifyEvent::Of<&TCellEar::Hear>(ear.get());
  const std::function<void(TcxCustomEdit*)> ways[] = {
      [](TcxCustomEdit* edit) { edit->SetText(AnsiUpperCase(edit->Text())); },
      [](TcxCustomEdit* edit) { edit->SetEditValue(AnsiUpperCase(edit->Text())); },
      [this](TcxCustomEdit* edit) { data->SetValue(2, 1, AnsiUpperCase(edit->Text())); },
  };
  for (TNotifyEvent* event : {&properties->OnChange, &properties->OnEditValueChanged})
    for (const auto& way : ways) {
      ear->tell = way;
      *event = hear;
      Expect([this] { Press("a"); }, "A");
      *event = {};
    }
}

TEST_F(CellEntryTest, ByItsButton) {
  auto* properties = Use<TcxButtonEditProperties>("TcxButtonEditProperties");
  properties->OnButtonClick = TcxEditButtonClickEvent::Of<&TCellEar::HearButton>(ear.get());
  ear->tell = [](TcxCustomEdit* edit) { edit->SetText("chosen"); };
  Expect(
      [this] {
        Press("<f2>");
        ClickButton();
      },
      "chosen");
}

TEST_F(CellEntryTest, ByItsButtonBesideATotal) {
  auto* properties = Use<TcxButtonEditProperties>("TcxButtonEditProperties");
  properties->OnButtonClick = TcxEditButtonClickEvent::Of<&TCellEar::HearButton>(ear.get());
  ear->tell = [](TcxCustomEdit* edit) { edit->SetEditValue("chosen"); };
  const auto counter = MakeOwned<TCellEar>();
  int total = 0;
  counter->tell = [&](TcxCustomEdit*) { data->SetValue(2, 0, ++total); };
  properties->OnChange = TNotifyEvent::Of<&TCellEar::Hear>(counter.get());
  Expect(
      [this] {
        Press("<f2>");
        ClickButton();
      },
      "chosen");
  properties->OnChange = {};
}

TEST_F(CellEntryTest, ByAButtonInItsWindow) {
  auto* properties = Use<TcxPopupEditProperties>("TcxPopupEditProperties");
  auto* panel = New<TPanel>(form);
  panel->SetBounds(0, 0, 150, 100);
  panel->SetVisible(false);
  panel->SetParent(form);
  auto* button = New<TButton>(form);
  button->SetParent(panel);
  button->OnClick = TNotifyEvent::Of<&TCellEar::Click>(ear.get());
  properties->SetPopupControl(panel);
  ear->click = [this] {
    auto* edit = As<TcxPopupEdit>(Edit());
    edit->SetText("chosen");
    edit->SetDroppedDown(false);
  };
  Expect(
      [&] {
        display().WhenIdle([&] { button->Click(); });  // the window runs a loop of its own
        Press("<f2>");
      },
      "chosen");
}

}  // namespace
