#include "EveryEditorTest.h"

#include <set>

#include "ObjectLink.h"
#include "Published.h"
#include "ReferencePicture.h"
#include "TEditDiary.h"
#include "TStrings.h"
#include "TcxTextEdit.h"

// What holds for every editor that is registered, whoever wrote it.

namespace {

TEST_F(EveryEditorTest, AValueGoesRound) {
  ForEach([&](ClassRef<TcxCustomEditProperties> properties, const Sample& sample) {
    TcxCustomEdit* edit = Make(properties, sample);
    edit->SetEditValue(sample.value);
    EXPECT_EQ(edit->EditValue(), sample.value) << "alone";
    const std::string stored = DescribeForm(edit->Owner());
    edit->Owner()->SetName("Former");
    EXPECT_EQ(Edit(ReadForm(stored, MakeForm(400, 300)))->EditValue(), sample.value) << stored;

    TcxEditRepositoryItem* item =
        DefaultEditRepository()->CreateItemOwned(ItemFor(properties), edit->Owner());
    item->SetProperties(edit->OwnProperties());
    edit->SetRepositoryItem(item);
    EXPECT_EQ(edit->ActiveProperties(), item->Properties());
    EXPECT_EQ(edit->EditValue(), sample.value) << "shared";
    Free(item);
    EXPECT_EQ(edit->EditValue(), sample.value) << "no longer shared";
    edit->SetEditValue(Variant::Null());
    EXPECT_TRUE(edit->EditValue().IsNull());
  });
}

// The list of cities would be the former country's, the sum that of the former price.
TEST_F(EveryEditorTest, WhoHearsOfATextSeesItsValue) {
  ForEach([&](ClassRef<TcxCustomEditProperties> properties, const Sample& sample) {
    auto* edit = Cast<TcxCustomTextEdit>(Make(properties, sample));
    if (!edit || properties.Name() == "TcxBlobEditProperties") return;  // shows a sign for any
    if (auto* items = edit->ActiveProperties()->LookupItems()) items->SetText("none\ntext");
    edit->SetEditValue(sample.value);
    const std::string text = edit->Text();
    const auto diary = MakeOwned<TEditDiary>();
    diary->Follow(edit);
    const auto state = [&] { return std::pair(edit->EditValue(), edit->ItemIndex()); };
    auto seen = state();
    diary->then = [&](const std::string& event) {
      if (event != "change") return;
      seen = state();
      edit->SetEditValue(edit->EditValue());
    };
    for (const auto& set : std::initializer_list<std::function<void()>>{
             [&] { edit->SetText(text); }, [&] { edit->SetEditValue(sample.value); }}) {
      edit->Clear();
      diary->events.clear();
      set();
      EXPECT_EQ(diary->events, "change value ");
      EXPECT_EQ(seen, state());
    }
  });
}

// A program's own settings descend from the class that publishes nothing.
TEST_F(EveryEditorTest, SettingsAreCopiedToThoseOfAnOwnKind) {
  ForEach([&](ClassRef<TcxCustomEditProperties> listed, const Sample&) {
    const auto own = ClassRef<TcxCustomEditProperties>(listed.Parent().Info());
    for (const Published* item : PublishedProperties(listed)) {
      if (item->declaredBy() != own || item->kind != PropertyKind::Enumeration || !item->isStored)
        continue;
      const Owned<TcxCustomEditProperties> from(
          own.New(&TcxCustomEditProperties::CreateOwned, nullptr));
      const Owned<TcxCustomEditProperties> to(
          own.New(&TcxCustomEditProperties::CreateOwned, nullptr));
      const PropertyValue before = item->get(*from);
      for (std::int64_t i = 0; i < std::ssize(item->enumNames()) && item->get(*from) == before; ++i)
        item->set(*from, i);
      to->Assign(from.get());
      EXPECT_TRUE(item->get(*to) == item->get(*from)) << item->name;
    }
  });
}

TEST_F(EveryEditorTest, CellsKeepWhatIsOnlyLookedAt) {
  ForEach([&](ClassRef<TcxCustomEditProperties> properties, const Sample& sample) {
    if (properties.Name() == "TcxBlobEditProperties") return;  // opens a window
    TForm* form = MakeForm(400, 300);
    TcxGridTableView* view = MakeTable(form, properties);
    TcxGrid* grid = view->Grid();
    TcxGridDataController* data = view->DataController();
    data->SetRecordCount(2);
    data->SetValue(0, 0, sample.value);
    grid->SetFocus();
    data->SetFocusedRowIndex(0);
    for (const Variant& value : {sample.value, Variant::Null()}) {
      data->SetValue(0, 0, value);
      for (const char* keys : {"<f2><esc>", "<f2><tab>"}) {
        view->Controller().FocusCell(0, 0);
        data->SetFocusedRowIndex(0);
        Press(keys);
        EXPECT_EQ(data->GetValue(0, 0), value) << keys;
      }
    }
  });
}

// On a page that is not open yet, or squeezed by a splitter.
TEST_F(EveryEditorTest, RoomMayComeLate) {
  ForEach([&](ClassRef<TcxCustomEditProperties> properties, const Sample& sample) {
    TcxCustomEdit* edit = Make(properties, sample);
    edit->SetEditValue(sample.value);
    const TRect bounds = edit->BoundsRect();
    const PixelImage before = Picture(edit->Parent());
    for (const TSize none : {TSize{0, 0}, TSize{120, 0}, TSize{3, 3}}) {
      edit->SetBounds(20, 20, none.cx, none.cy);
      Application()->ProcessMessages();
      edit->SetBoundsRect(bounds);
      const PixelImage after = Picture(edit->Parent());
      for (int y = 0; y < after.height; ++y)
        ASSERT_TRUE(std::equal(after.Row(y), after.Row(y) + after.width, before.Row(y)))
            << none.cx << " x " << none.cy << ", row " << y;
    }
  });
}

// By columns: as it is, with the focus, under the mouse, read-only and disabled; native and flat.
TEST_F(EveryEditorTest, AllInAllStates) {
  enum State { Plain, Focused, Hot, ReadOnly, Disabled, StateCount };
  constexpr int kWidth = 104, kRow = 34;
  TForm* form = MakeForm(10 + 2 * StateCount * kWidth, 42 + kRow * int(Samples().size()));
  form->Font()->SetName("Calibri");
  form->Font()->SetHeight(-13);
  struct Live {
    TcxCustomEdit* edit;
    State state;
  };
  std::vector<Live> live;
  int top = 8;
  ForEach([&](ClassRef<TcxCustomEditProperties> properties, const Sample& sample) {
    const int height = properties.Name() == "TcxRadioGroupProperties" ? 66 : kRow;
    int left = 8;
    for (const bool isNative : {true, false})
      for (int state = Plain; state < StateCount; ++state) {
        TcxCustomEdit* edit = Read(form, properties, sample);
        edit->SetName("");
        edit->SetBounds(left, top, kWidth - 8, height - 8);
        edit->Style()->LookAndFeel()->SetNativeStyle(isNative);
        edit->Style()->LookAndFeel()->SetKind(lfOffice11);
        edit->SetEditValue(sample.value);
        edit->OwnProperties()->SetReadOnly(state == ReadOnly);
        edit->SetEnabled(state != Disabled);
        if (state == Focused || state == Hot) live.push_back({edit, State(state)});
        left += kWidth;
      }
    top += height;
  });
  PixelImage sheet = Picture(form);
  for (const auto& [edit, state] : live) {
    if (state == Focused && edit->CanFocus()) edit->SetFocus();
    display().MoveMouse(state == Hot ? Middle(edit) : TPoint());
    Application()->ProcessMessages();
    const PixelImage now = Picture(form);
    const TRect area = edit->BoundsRect();
    for (int y = area.Top; y < area.Bottom; ++y)
      std::copy_n(now.Row(y) + area.Left, area.Width(), sheet.Row(y) + area.Left);
  }
  EXPECT_TRUE(MatchesPicture(sheet, "ui/editors-extended/all/editors.png"));
}

// Its owner and its form, too.
TEST_F(EveryEditorTest, AnEventMayFreeTheEditor) {
  expectErrors = true;
  const auto diary = MakeOwned<TEditDiary>();
  ForEach([&](ClassRef<TcxCustomEditProperties> properties, const Sample& sample) {
    if (sample.keys.empty()) return;
    std::set<std::string> seen;
    for (const std::string event : {"editing", "change", "validate", "value", "post"})
      for (const bool wholeForm : {false, true}) {
        SCOPED_TRACE(event + (wholeForm ? " frees the form" : ""));
        TcxCustomEdit* edit = Make(properties, sample);
        auto* form = static_cast<TForm*>(edit->Owner());
        auto* next = New<TcxTextEdit>(form);
        next->SetParent(form);
        edit->SetFocus();
        edit->SetEditValue(sample.value);
        diary->Follow(edit);
        const ObjectLink alive(edit);
        const ObjectLink formAlive(form);
        const ObjectLink nextAlive(next);
        diary->then = [&](const std::string& heard) {
          if (heard != event || !alive) return;
          seen.insert(event);
          wholeForm ? Free(form) : Free(edit);
        };
        Press(sample.keys);
        if (nextAlive && next->CanFocus()) next->SetFocus();
        Application()->ProcessMessages();
        diary->then = nullptr;
        EXPECT_EQ(static_cast<bool>(alive), !seen.contains(event));
        if (formAlive) Free(form);
      }
    EXPECT_TRUE(seen.contains("change")) << "the keys do nothing";
  });
}

}  // namespace
