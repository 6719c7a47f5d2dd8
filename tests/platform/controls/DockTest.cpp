#include "ControlsTest.h"
#include "Input.h"
#include "ObjectLink.h"
#include "TCustomEdit.h"
#include "TDragDockObject.h"
#include "TFont.h"
#include "TPanel.h"
#include "TScreen.h"

namespace {

// A site that notes what it hears.
class TLoudSite : public TPanel {
  CLASS(TLoudSite, TPanel)
 public:
  std::string log;
  bool keeps = false;
  std::string Take() { return std::exchange(log, {}); }

 protected:
  void DoAddDockClient(TControl* client, const TRect& screen) override {
    log += "+";
    Inherited::DoAddDockClient(client, screen);
  }
  void DoRemoveDockClient(TControl*) override { log += "-"; }
  bool DoUnDock(TWinControl*, TControl*) override { return !keeps; }
  void DockClientChanged(TControl* client, std::uint32_t message) override {
    log += message == CM_TEXTCHANGED ? client->Caption() : client->Visible() ? "shown" : "hidden";
  }
};

class DockTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    form = MakeForm(400, 300);
    for (TLoudSite*& site : sites) {
      site = New<TLoudSite>(form);
      site->SetBounds(200 * (site == sites[1]), 0, 190, 200);
      site->SetParent(form);
      site->SetDockSite(true);
    }
    client = New<TPanel>(form);
    client->SetBounds(10, 210, 100, 50);
    client->SetParent(form);
    client->SetDragKind(dkDock);
    client->SetDragMode(dmAutomatic);
  }
  void DragTo(TPoint to) { Drag(Middle(client), to); }
  TForm* form = nullptr;
  TLoudSite* sites[2] = {};
  TPanel* client = nullptr;
};

TEST_F(DockTest, AControlIsDraggedFromSiteToSiteAndOut) {
  DragTo(Middle(sites[0]));
  EXPECT_EQ(client->Parent(), sites[0]);
  EXPECT_EQ(Middle(client), Middle(sites[0]));
  client->SetCaption("new");
  client->Hide();
  client->Show();
  EXPECT_EQ(sites[0]->Take(), "+newhiddenshown");

  sites[0]->keeps = true;
  DragTo(Middle(sites[1]));
  EXPECT_EQ(client->HostDockSite(), sites[0]);
  sites[0]->keeps = false;
  DragTo(Middle(sites[1]));
  EXPECT_EQ(client->HostDockSite(), sites[1]);
  EXPECT_EQ(sites[0]->Take() + sites[1]->Take(), "-+");

  const int forms = Screen()->FormCount();
  DragTo({600, 400});
  EXPECT_EQ(sites[1]->Take(), "-");
  EXPECT_EQ(client->HostDockSite(), nullptr);
  EXPECT_EQ(Screen()->FormCount(), forms + 1);
  EXPECT_EQ(Middle(client), (TPoint{600, 400}));
  EXPECT_TRUE(IsWindowVisible(client->Handle()));
  // Its window goes with the last control that it held.
  DragTo(Middle(sites[0]));
  EXPECT_EQ(client->Parent(), sites[0]);
  EXPECT_EQ(Screen()->FormCount(), forms);
  Free(client);
  EXPECT_EQ(sites[0]->Take(), "+-");
  EXPECT_EQ(sites[0]->DockClientCount(), 0);
}

TEST_F(DockTest, AFloatingControlLooksAsBefore) {
  form->Font()->SetSize(15);
  form->SetShowHint(true);
  form->SetColor(clWindow);
  DragTo({600, 400});
  EXPECT_EQ(client->Font()->Size(), 15);
  EXPECT_TRUE(client->ShowHint());
  EXPECT_EQ(client->Color(), clWindow);
}

TEST_F(DockTest, AFloatingControlIsClosedAndShownAgain) {
  DragTo({600, 400});
  auto* host = static_cast<TCustomForm*>(client->Parent());
  host->Close();
  EXPECT_FALSE(client->Visible());
  EXPECT_FALSE(IsWindowVisible(host->Handle()));
  client->Show();
  EXPECT_TRUE(IsWindowVisible(client->Handle()));
  client->Hide();
  EXPECT_FALSE(IsWindowVisible(host->Handle()));
}

TEST_F(DockTest, AFormDocksAndFloatsAgain) {
  auto* guest = New<TForm>(Application());
  guest->OnShow = {sites[0],
                   [](TObject* site, TObject*) { static_cast<TLoudSite*>(site)->log += "shows "; }};
  guest->Show();
  EXPECT_TRUE(guest->ManualDock(sites[0]));
  EXPECT_EQ(guest->Parent(), sites[0]);
  EXPECT_EQ(GetTopLevelWindow(guest->Handle()), form->Handle());
  EXPECT_TRUE(IsWindowVisible(guest->Handle()));
  EXPECT_TRUE(guest->ManualFloat({50, 60, 250, 260}));
  EXPECT_EQ((TPoint{guest->Left(), guest->Top()}), (TPoint{50, 60}));
  EXPECT_TRUE(IsWindowVisible(guest->Handle()));
  EXPECT_EQ(sites[0]->Take(), "shows +-shows ");
}

// The keyboard stays with the field, wherever its form lies, and is not the site's elsewhere.
TEST_F(DockTest, WhoTypesInAFormGoesOnWhenItIsDockedAndUndocked) {
  const auto addField = [](TForm* to, int top) {
    auto* field = New<TEdit>(to);
    field->SetTop(top);
    field->SetParent(to);
    return field;
  };
  TEdit* const own = addField(form, 220);
  own->SetFocus();
  auto* guest = New<TForm>(Application());
  TEdit* const first = addField(guest, 0);
  TEdit* const second = addField(guest, 30);
  guest->Show();
  second->SetFocus();
  Press("a");
  guest->ManualDock(sites[0]);
  Press("b");
  guest->ManualFloat({50, 360, 250, 460});
  Press("c");
  SetActiveWindow(form->Handle());
  Press("d");
  EXPECT_EQ(first->Text() + "|" + second->Text(), "|abc");
  Press("<tab>e");
  EXPECT_EQ(own->Text(), "e");
}

// A field that refuses its value when it is left.
class TStrictEdit : public TEdit {
  CLASS(TStrictEdit, TEdit)
 public:
  bool isStrict = true;

 protected:
  void DoExit() override {
    if (isStrict) throw Exception("no value");
  }
};

TEST_F(DockTest, FieldsThatRefuseTheirValueMayBeUndocked) {
  const auto addField = [&](int top) {
    auto* field = New<TStrictEdit>(client);
    field->SetTop(top);
    field->SetParent(client);
    return field;
  };
  TStrictEdit* const first = addField(0);
  TStrictEdit* const second = addField(25);
  second->isStrict = false;
  second->SetFocus();
  Press("a");
  // Nobody comes by the first one.
  client->ManualFloat({50, 360, 250, 460});
  Press("b");
  SetActiveWindow(form->Handle());
  client->SetEnabled(false);
  client->SetEnabled(true);
  Press("-");
  EXPECT_EQ(first->Text() + "|" + second->Text(), "|ab");
  second->SetFocus();
  client->ManualDock(sites[0]);
  // Its former window has nothing of one that stays with its value.
  second->isStrict = expectErrors = true;
  client->ManualFloat({50, 360, 250, 460});
  Press("<end>c");
  SetActiveWindow(form->Handle());
  Press("d");
  EXPECT_EQ(first->Text() + "|" + second->Text(), "|abc");
  second->isStrict = false;
}

}  // namespace
