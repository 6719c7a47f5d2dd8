#include "ControlFixture.h"
#include "PictureFiles.h"
#include "ReferencePicture.h"
#include "TBoxedEdit.h"
#include "TBoxedList.h"
#include "TFont.h"
#include "TLabel.h"
#include "TStrings.h"

namespace {

constexpr int kRow = 34, kColumn = 150, kLists = 130;

// A row for each look: normal, hot, focused, disabled. Below them lists with their scroll bars; the
// first one has the focus, the last one is disabled.
class ContainerSheet : public ControlFixture {
 protected:
  void Use(TcxContainer* container, int look) {
    TcxLookAndFeel* settings = container->Style()->LookAndFeel();
    settings->SetNativeStyle(look == 0);
    if (look > 0) settings->SetKind(static_cast<TcxLookAndFeelKind>(look - 1));
  }
  template <class T>
  T* Add(int left, int top, int look) {
    T* container = New<T>(form);
    Use(container, look);
    container->SetBounds(left, top, container->Width(), container->Height());
    container->SetParent(form);
    return container;
  }
};

TEST_F(ContainerSheet, EveryLookInEveryState) {
  constexpr const char* looks[] = {"native", "flat", "standard", "ultra-flat", "Office11"};
  constexpr int count = std::size(looks);
  form = MakeForm(60 + 4 * kColumn, count * kRow + kLists + 20);
  std::vector<TBoxedEdit*> edits;
  for (int look = 0; look < count; ++look) {
    auto* label = New<TLabel>(form);
    label->SetCaption(looks[look]);
    label->SetBounds(8, 14 + look * kRow, 60, 15);
    label->SetParent(form);
    for (const char* state : {"Normal", "Hot", "Focused", "Disabled"}) {
      auto* edit = Add<TBoxedEdit>(70 + static_cast<int>(edits.size()) % 4 * (kColumn - 5),
                                   10 + look * kRow, look);
      edit->edit->SetText(state);
      edits.push_back(edit);
    }
    edits.back()->SetEnabled(false);
  }
  std::vector<TBoxedList*> lists;
  for (int look = 0; look < 4; ++look) {
    auto* box = Add<TBoxedList>(8 + look * 162, count * kRow + 15, look);
    box->list->SetScrollWidth(look % 2 ? 400 : 0);
    for (int i = 1; i <= 12; ++i) box->list->Items()->Add("Transponder " + std::to_string(i));
    box->list->SetItemIndex(2);
    lists.push_back(box);
  }
  lists.front()->SetFocus();
  lists.back()->SetEnabled(false);
  PixelImage sheet = Picture(form);
  for (int look = 0; look < count; ++look) {
    edits[look * 4 + 2]->SetFocus();
    display().MoveMouse(Middle(edits[look * 4 + 1]));
    const PixelImage now = Picture(form);
    for (int y = 5 + look * kRow; y < 5 + (look + 1) * kRow; ++y)
      std::copy_n(now.Row(y), now.width, sheet.Row(y));
  }
  EXPECT_TRUE(MatchesPicture(sheet, "ui/foundation/container/containers.png"));
}

}  // namespace
