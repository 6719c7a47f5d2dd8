#include "Keys.h"
#include "MessageBox.h"
#include "QuickAccessTest.h"
#include "TdxBarApplicationMenu.h"
#include "TdxBarCombo.h"

namespace {

// A program that is asked what something says or how it looks, and ends it.
struct TAsked : TObject {
  void Text(TObject*, int, std::string& text) {
    text = "Astra";
    End();
  }
  void Measure(TdxBarCustomCombo*, int, int&) { End(); }
  void Draw(TdxBarCustomCombo*, int, const TRect&, TOwnerDrawState) { End(); }
  void PaintBar(TObject*, TCanvas*, const TRect&) { End(); }
  void End() {
    isAsked = true;
    if (const auto once = std::exchange(end, nullptr)) once();
  }
  std::function<void()> end;
  bool isAsked = false;
};

class AskedWhileShownTest : public QuickAccessTest {
 protected:
  void SetUp() override {
    QuickAccessTest::SetUp();
    expectErrors = true;
    sub = Add<TdxBarSubItem>(quick, "More");
    Add(sub, "First");
    combo = Add<TdxBarCombo>(quick, "Satellite");
    for (const char* text : {"Astra", "Hotbird"}) combo->Items()->Add(text);
    popup = New<TdxBarPopupMenu>(form);
    Add(popup, "First");
    menu = New<TdxBarApplicationMenu>(form);
    Add(menu->ItemLinks(), "&Open");
    for (const char* file : {"Plan.db", "Old plan.db"})
      menu->ExtraPaneItems()->Add()->SetText(file);
    Application()->ProcessMessages();
    LeaveLoops();
  }
  void LeaveLoops() {
    display().WhenIdle([this] {
      LeaveLoops();
      display().TypeKey(VK_ESCAPE);
    });
  }

  TdxBarSubItem* sub = nullptr;
  TdxBarCombo* combo = nullptr;
  TdxBarPopupMenu* popup = nullptr;
  TdxBarApplicationMenu* menu = nullptr;
};

TEST_F(AskedWhileShownTest, MayEndAnything) {
  const auto asked = MakeOwned<TAsked>();
  const auto paint = TdxBarPaintSubMenuBarEvent::Of<&TAsked::PaintBar>(asked.get());
  const std::pair<const char*, std::function<void()>> questions[] = {
      {"a recent document's text",
       [&] {
         menu->ExtraPane()->OnGetItemDisplayText =
             TdxBarExtraPaneGetDisplayTextEvent::Of<&TAsked::Text>(asked.get());
         menu->Popup(300, 300);
       }},
      {"the height of an entry",
       [&] {
         combo->OnMeasureItem = TdxBarMeasureItemEvent::Of<&TAsked::Measure>(asked.get());
         Click(combo);
         Press("<f4>");
       }},
      {"the look of an entry",
       [&] {
         combo->OnDrawItem = TdxBarDrawItemEvent::Of<&TAsked::Draw>(asked.get());
         Click(combo);
         Press("<f4>");
       }},
      {"the bar of a menu on a toolbar",
       [&] {
         sub->SetBarSize(20);
         sub->OnPaintBar = paint;
         Click(sub);
       }},
      {"the bar of a popup menu",
       [&] {
         popup->SetBarSize(20);
         popup->OnPaintBar = paint;
         popup->Popup(300, 300);
       }},
  };
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"the combo", [&] { Free(combo); }},
      {"its texts", [&] { combo->Items()->Clear(); }},
      {"the item with a menu", [&] { Free(sub); }},
      {"the entries",
       [&] {
         for (TdxBarItemLinks* links : {sub->ItemLinks(), popup->ItemLinks(), menu->ItemLinks()})
           links->Clear();
       }},
      {"nothing, but hides the form", [&] { form->Hide(); }},
      {"the popup menu", [&] { Free(popup); }},
      {"the application menu", [&] { Free(menu); }},
      {"the documents", [&] { menu->ExtraPaneItems()->Clear(); }},
      {"the toolbar", [&] { Free(quick); }},
      {"the manager", [&] { Free(manager); }},
      {"the form", [&] { Free(form); }},
      {"nothing, but opens a box", [&] { ShowMessage("Really?"); }},
      {"nothing, but fails", [&] { throw Exception("No"); }},
  };
  int turn = 0;  // each question meets some ends, and each end some questions
  for (const auto& [question, ask] : questions)
    for (const auto& [victim, finish] : ends) {
      if (++turn % 5) continue;
      SCOPED_TRACE(std::string("Asked for ") + question + ", it ends " + victim);
      asked->isAsked = false;
      asked->end = finish;
      try {
        ask();
      } catch (const Exception&) {
      }
      Application()->ProcessMessages();
      EXPECT_TRUE(asked->isAsked);
      asked->end = nullptr;
      TearDown();
      SetUp();
    }
}

TEST_F(AskedWhileShownTest, AMenuThatEndsOpensNoMore) {
  for (const bool isFreed : {false, true}) {
    int closed = 0;
    popup->OnCloseUp = Do([&, menu = popup](TObject*) {
      ++closed;
      menu->Popup(300, 300);
    });
    TdxBarItem* first = popup->ItemLinks()->Item(0)->Item();
    static_cast<TdxBarButton*>(first)->OnClick = Do([&](TObject*) {
      if (isFreed) Free(popup);
    });
    display().WhenIdle([&, first] { display().Click(Middle(first)); });
    popup->Popup(200, 200);
    Application()->ProcessMessages();
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(GetActiveBarControl());
  }
}

}  // namespace
