#include <set>

#include "ClassRegistry.h"
#include "ControlMessages.h"
#include "ControlUnits.h"
#include "ControlsTest.h"
#include "Desktop.h"
#include "FormText.h"
#include "Input.h"
#include "MessageBox.h"
#include "ObjectLink.h"
#include "Published.h"
#include "RunMenu.h"
#include "SystemInfo.h"
#include "TAction.h"
#include "TBitmap.h"
#include "TButton.h"
#include "TCanvas.h"
#include "TComboBox.h"
#include "TCustomEdit.h"
#include "TLabel.h"
#include "TListBox.h"
#include "TMainMenu.h"
#include "TMemo.h"
#include "TPageControl.h"
#include "TPanel.h"
#include "TPopupMenu.h"
#include "TScreen.h"
#include "TSplitter.h"
#include "TStrings.h"
#include "TTimer.h"

namespace {

class Handler : public TObject {
  CLASS(Handler, TObject)
 public:
  std::string log;
  std::function<void(TObject*)> action;
  void Log(TObject* sender) {
    if (!log.empty()) log += ' ';
    log += static_cast<TComponent*>(sender)->Name();
    if (action) action(sender);
  }
  void Refuse(TObject*) { throw EConvertError("refused"); }
};

class FormTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    form = MakeForm(400, 300);
    handler = MakeOwned<Handler>();
  }
  TButton* MakeButton(const std::string& name, int left, TWinControl* parent = nullptr) {
    auto* button = New<TButton>(form);
    button->SetName(name);
    button->SetBounds(left, 20, 80, 25);
    button->SetParent(parent ? parent : form);
    button->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
    return button;
  }
  void AddCommandOnEnter() {
    auto* action = New<TAction>(form);
    action->SetShortCut(VK_RETURN);
    action->SetName("Open");
    action->OnExecute = TNotifyEvent::Of<&Handler::Log>(handler.get());
    action->SetActionList(New<TActionList>(form));
  }
  TForm* form = nullptr;
  Owned<Handler> handler;
};

TEST_F(FormTest, ButtonsClickByMouseSpaceEnterAndLetter) {
  TButton* a = MakeButton("A", 10);
  TButton* b = MakeButton("B", 100);
  b->SetCaption("&Go");
  b->SetDefault(true);
  Click(a);
  EXPECT_TRUE(a->Focused());
  display().TypeKey(VK_SPACE);
  display().TypeKey(VK_TAB);
  Application()->ProcessMessages();
  EXPECT_TRUE(b->Focused());
  display().TypeKey(VK_RETURN);
  display().HoldKeys({.alt = true});
  display().TypeKey('G');
  display().HoldKeys({});
  // A press that leaves the button clicks nothing.
  display().MoveMouse(Middle(a));
  display().PressButton();
  display().MoveMouse(Middle(b));
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(handler->log, "A A B B");
}

TEST_F(FormTest, AButtonThatIsHeldByAKeyLetsGoWhenTheFocusLeaves) {
  TButton* a = MakeButton("A", 10);
  MakeButton("B", 100);
  a->SetFocus();
  display().PressKey(VK_SPACE);
  Press("<tab>");
  EXPECT_FALSE(a->IsPressed());
  display().ReleaseKey(VK_SPACE);
  Application()->ProcessMessages();
  EXPECT_EQ(handler->log, "");
}

TEST_F(FormTest, AMenuWithoutEntriesToSeeDoesNotOpen) {
  auto* menu = New<TPopupMenu>(form);
  auto* item = New<TMenuItem>(menu);
  item->SetVisible(false);
  menu->Items()->Add(item);
  menu->Popup(200, 200);
  EXPECT_FALSE(IsMenuOpen());
}

TEST_F(FormTest, AMenuHasColumnsAndPicturesWithoutTheirGround) {
  auto* menu = New<TPopupMenu>(form);
  for (int i = 0; i < 4; ++i) menu->Items()->Add(New<TMenuItem>(menu));
  const TSize single = MenuSize(menu->Items());
  menu->Items()->Items(2)->SetBreak(mbBreak);
  const TSize twofold = MenuSize(menu->Items());
  EXPECT_LT(twofold.cy, single.cy);
  EXPECT_GT(twofold.cx, single.cx);

  const auto glyph = MakeOwned<TBitmap>();
  glyph->SetSize(16, 16);
  glyph->Canvas()->Brush()->SetColor(clFuchsia);
  glyph->Canvas()->FillRect({0, 0, 16, 16});
  glyph->Canvas()->Brush()->SetColor(clRed);
  glyph->Canvas()->FillRect({4, 4, 12, 12});
  menu->Items()->Items(0)->SetBitmap(glyph.get());
  glyph->Canvas()->Brush()->SetColor(clLime);
  glyph->Canvas()->FillRect({0, 0, 16, 16});
  menu->Items()->Items(1)->SetBitmap(glyph.get());
  display().WhenIdle([&] {
    const auto shows = [pixels = display().Screen().pixels](std::uint32_t color) {
      return std::ranges::any_of(pixels, [&](auto pixel) { return (pixel & 0xFFFFFF) == color; });
    };
    EXPECT_TRUE(shows(0xFF0000));
    EXPECT_FALSE(shows(0xFF00FF));
    EXPECT_TRUE(shows(0x00FF00)) << "a colour to choose";
    display().TypeKey(VK_ESCAPE);
  });
  menu->Popup(200, 200);
  glyph->SetSize(40, 40);
  menu->Items()->Items(0)->SetBitmap(glyph.get());
  EXPECT_GE(MenuSize(menu->Items()).cy, 2 * 40) << "each entry has room for it";
}

TEST_F(FormTest, OfSeveralWithOneLetterEachIsReached) {
  TButton* copy = MakeButton("Copy", 10);
  TButton* clear = MakeButton("Clear", 100);
  auto* label = New<TLabel>(form);
  auto* edit = New<TEdit>(form);
  label->SetCaption("&City");
  label->SetFocusControl(edit);
  label->SetParent(form);
  edit->SetParent(form);
  copy->SetCaption("&Copy");
  clear->SetCaption("&Clear");
  edit->SetFocus();
  std::vector<TWinControl*> reached;
  for (int i = 0; i < 4; ++i) {
    Press("<%c>");
    reached.push_back(form->ActiveControl());
  }
  EXPECT_EQ(reached[0], reached[3]);
  EXPECT_EQ((std::set<TWinControl*>{reached[0], reached[1], reached[2]}),
            (std::set<TWinControl*>{copy, clear, edit}));
  EXPECT_EQ(handler->log, "");
  clear->SetEnabled(false);
  label->Hide();
  Press("<%c>");
  EXPECT_EQ(handler->log, "Copy");
}

// "İptal" and "Işık": the letter that is pressed comes before one that it is taken for.
TEST_F(FormTest, InTurkishEachILeadsToItsOwn) {
  const ScopedSystem turkish("tr_TR");
  TButton* light = MakeButton("Light", 10);
  TButton* cancel = MakeButton("Cancel", 100);
  light->SetCaption("&I\xFE\xFDk");
  cancel->SetCaption("&\xDDptal");
  light->SetFocus();
  Press("<%i>");
  EXPECT_EQ(handler->log, "Cancel");
  cancel->SetCaption("Cancel");
  Press("<%i>");
  EXPECT_EQ(handler->log, "Cancel Light");
}

class TLetterPanel : public TPanel {
  CLASS(TLetterPanel, TPanel)
 public:
  int answers = 0;

 protected:
  void Dispatch(TMessage& message) override {
    if (message.Msg != CM_DIALOGCHAR || message.WParam != 'x') return Inherited::Dispatch(message);
    ++answers;
    message.Result = 1;
  }
};

TEST_F(FormTest, AControlThatComparesItsLetterItselfAnswersOnce) {
  auto* outer = New<TPanel>(form);
  outer->SetParent(form);
  auto* panel = New<TLetterPanel>(form);
  panel->SetParent(outer);
  MakeButton("A", 10)->SetFocus();
  Press("<%x>");
  EXPECT_EQ(panel->answers, 1);
}

TEST_F(FormTest, AControlMayFreeItselfInItsClick) {
  TButton* button = MakeButton("A", 10);
  const ObjectLink link(button);
  handler->action = [](TObject* sender) { Free(sender); };
  Click(button);
  EXPECT_FALSE(link);
}

TEST_F(FormTest, AFormMayFreeItselfInAClickOfItsButton) {
  TButton* button = MakeButton("A", 10);
  const ObjectLink link(form);
  handler->action = [this](TObject*) { Free(form); };
  Click(button);
  EXPECT_FALSE(link);
}

TEST_F(FormTest, ARefusedExitKeepsTheFocus) {
  TButton* a = MakeButton("A", 10);
  TButton* b = MakeButton("B", 100);
  a->SetFocus();
  a->OnExit = TNotifyEvent::Of<&Handler::Refuse>(handler.get());
  b->OnEnter = TNotifyEvent::Of<&Handler::Log>(handler.get());
  expectErrors = true;
  b->SetFocus();
  EXPECT_EQ(errors, std::vector<std::string>{"refused"});
  EXPECT_TRUE(a->Focused());
  EXPECT_EQ(form->ActiveControl(), a);
  EXPECT_EQ(handler->log, "");
}

TEST_F(FormTest, AlignedControlsShareTheClientArea) {
  struct {
    TAlign align;
    TRect expected;
  } cases[] = {
      {alTop, {0, 0, 400, 25}},   {alTop, {0, 25, 400, 50}},      {alBottom, {0, 275, 400, 300}},
      {alLeft, {0, 50, 80, 275}}, {alClient, {80, 50, 400, 275}},
  };
  int i = 0;
  std::vector<TButton*> buttons;
  for (const auto& c : cases) {
    TButton* button = MakeButton("B" + std::to_string(i), 10);
    button->SetTop(i++ * 10);
    button->SetAlign(c.align);
    buttons.push_back(button);
  }
  for (std::size_t k = 0; k < std::size(cases); ++k)
    EXPECT_EQ(buttons[k]->BoundsRect(), cases[k].expected) << k;
}

TEST_F(FormTest, ChildrenShowAgainInAnotherParent) {
  TForm* form = MakeForm(300, 200);
  TPanel* panels[3];
  for (TPanel*& panel : panels) {
    panel = New<TPanel>(form);
    panel->SetParent(form);
  }
  panels[2]->SetParent(panels[1]);
  panels[1]->SetParent(panels[0]);
  EXPECT_TRUE(IsWindowVisible(panels[2]->Handle()));
  form->RecreateWnd();
  EXPECT_TRUE(IsWindowVisible(panels[2]->Handle()));
}

TEST_F(FormTest, AnchoredControlsComeBackWhereTheyWere) {
  TButton* button = MakeButton("A", 10);
  button->SetAnchors({akRight, akBottom});
  const TRect before = button->BoundsRect();
  form->SetClientWidth(431);
  EXPECT_EQ(button->Left(), before.Left + 31);
  form->SetClientWidth(400);
  EXPECT_EQ(button->BoundsRect(), before);
}

TEST_F(FormTest, ModalBoxesDisableTheRestAndAnswer) {
  TButton* behind = MakeButton("Behind", 10);
  display().WhenIdle([&] { display().Click(Middle(behind)); });
  display().WhenIdle([&] { display().TypeKey(VK_ESCAPE); });
  EXPECT_EQ(MessageDlg("Sure?", mtConfirmation, mbYesNoCancel, 0), mrCancel);
  EXPECT_EQ(handler->log, "");
  Click(behind);
  EXPECT_EQ(handler->log, "Behind");
}

TEST_F(FormTest, AControlWithoutAWindowHasItsMenu) {
  auto* menu = New<TPopupMenu>(form);
  auto* item = New<TMenuItem>(menu);
  item->SetCaption("Entry");
  item->SetName("Entry");
  item->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
  menu->Items()->Add(item);
  auto* label = New<TLabel>(form);
  label->SetBounds(50, 50, 80, 20);
  label->SetPopupMenu(menu);
  label->SetParent(form);
  display().WhenIdle([&] { display().TypeKey(VK_ESCAPE); });
  display().WhenIdle([&] { display().TypeText(u"e"); });
  Click(label, 2);
  Click(label, 2);
  EXPECT_EQ(handler->log, "Entry");
}

TEST_F(FormTest, TheFrameKeepsToTheConstraints) {
  form->Constraints()->SetMinWidth(300);
  MoveWindow(form->Handle(), 0, 0, 100, 250);
  EXPECT_EQ(form->Width(), 300);
  EXPECT_EQ(form->Height(), 250);
}

TEST_F(FormTest, MenusWorkByMouseAndKeyboard) {
  auto* menu = New<TMainMenu>(form);
  for (const char* name : {"File", "Help"}) {
    auto* top = New<TMenuItem>(menu);
    top->SetCaption("&" + std::string(name));
    menu->Items()->Add(top);
    for (const char* entry : {"One", "Two"}) {
      auto* item = New<TMenuItem>(menu);
      item->SetName(std::string(name) + entry);
      item->SetCaption(entry);
      item->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
      top->Add(item);
    }
  }
  form->SetMenu(menu);
  Application()->ProcessMessages();
  const TPoint client = form->ClientOrigin();
  display().WhenIdle([&] { display().MoveMouse({client.X + 20, client.Y + 45}); });
  display().WhenIdle([&] { display().Click({client.X + 20, client.Y + 45}); });
  display().Click({client.X + 15, client.Y - 10});
  Application()->ProcessMessages();
  EXPECT_EQ(handler->log, "FileTwo");
  display().HoldKeys({.alt = true});
  display().TypeKey('F');
  display().HoldKeys({});
  // A menu that the keyboard has opened begins at its first entry.
  display().WhenIdle([&] { display().TypeKey(VK_RIGHT); });
  display().WhenIdle([&] {
    display().TypeKey(VK_DOWN);
    display().TypeKey(VK_RETURN);
  });
  Application()->ProcessMessages();
  EXPECT_EQ(handler->log, "FileTwo HelpTwo");
  // So does one that opens where the mouse rests.
  display().MoveMouse({client.X + 20, client.Y + 45});
  display().WhenIdle([&] {
    display().MoveMouse({client.X + 20, client.Y + 45});
    display().TypeKey(VK_RETURN);
  });
  Press("<%f>");
  EXPECT_EQ(handler->log, "FileTwo HelpTwo FileOne");
  handler->log = "FileTwo HelpTwo";
  // Alt alone goes along the bar, and Esc leads back there.
  display().WhenIdle([&] { display().TypeKey(VK_RIGHT); });
  display().WhenIdle([&] { display().TypeKey(VK_DOWN); });
  display().WhenIdle([&] { display().TypeKey(VK_ESCAPE); });
  display().WhenIdle([&] { display().TypeKey(VK_LEFT); });
  display().WhenIdle([&] { display().TypeKey(VK_RETURN); });
  display().WhenIdle([&] { display().TypeKey(VK_RETURN); });
  Press("<alt>");
  EXPECT_EQ(handler->log, "FileTwo HelpTwo FileOne");
  display().WhenIdle([&] { display().TypeKey(VK_ESCAPE); });
  Press("<alt>");
  EXPECT_FALSE(IsMenuOpen());
  // From a menu that a letter has opened it leads back to the field, and shortcuts lead there
  // from the bar.
  auto* edit = New<TEdit>(form);
  edit->SetParent(form);
  edit->SetFocus();
  display().WhenIdle([&] { display().TypeKey(VK_ESCAPE); });
  Press("<%f>");
  Press("ab");
  display().WhenIdle([&] {
    display().HoldKeys({.control = true});
    display().PressKey(VK_CONTROL);
    display().TypeKey('A');
    display().ReleaseKey(VK_CONTROL);
    display().HoldKeys({});
  });
  Press("<alt>");
  Press("c");
  EXPECT_EQ(edit->Text(), "c");
  // A second press on the bar closes the menu for good.
  display().WhenIdle([&] { display().Click({client.X + 15, client.Y - 10}); });
  display().Click({client.X + 15, client.Y - 10});
  Application()->ProcessMessages();
  EXPECT_FALSE(IsMenuOpen());
}

TEST_F(FormTest, AMenuSaysWhatItsKeysCanDoNow) {
  auto* menu = New<TMainMenu>(form);
  auto* edit = New<TMenuItem>(menu);
  menu->Items()->Add(edit);
  auto* cut = New<TMenuItem>(menu);
  cut->SetName("Cut");
  cut->SetShortCut(ShortCut(VK_F5, {}));
  cut->SetEnabled(false);
  cut->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
  edit->Add(cut);
  edit->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
  handler->action = [&](TObject*) { cut->SetEnabled(true); };
  edit->SetName("Edit");
  form->SetMenu(menu);
  Application()->ProcessMessages();
  Press("<f5>");
  EXPECT_EQ(handler->log, "Edit Cut");
}

// As a list of open windows is.
TEST_F(FormTest, AMenuThatIsFilledAnewAsItOpensKeepsItsKeys) {
  auto* menu = New<TMainMenu>(form);
  auto* windows = New<TMenuItem>(menu);
  menu->Items()->Add(windows);
  handler->action = [&](TObject* sender) {
    if (sender != windows) return;
    windows->Clear();
    auto* first = New<TMenuItem>(menu);
    first->SetName("First");
    first->SetShortCut(ShortCut(VK_F5, {}));
    first->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
    windows->Add(first);
  };
  handler->action(windows);
  windows->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
  form->SetMenu(menu);
  Application()->ProcessMessages();
  Press("<f5>");
  EXPECT_EQ(handler->log, "First");
}

TEST_F(FormTest, AHandlerMayPostAClick) {
  TButton* first = MakeButton("First", 10);
  TButton* second = MakeButton("Second", 100);
  handler->action = [&](TObject* sender) {
    if (sender != first) return;
    PostMessage(second->Handle(), WM_LBUTTONDOWN, MK_LBUTTON);
    PostMessage(second->Handle(), WM_LBUTTONUP);
  };
  ClickAt(first, 9, 9);
  Application()->ProcessMessages();
  EXPECT_EQ(handler->log, "First Second");
}

// A press on the bar may go on to an entry. A hand that trembles hasn't gone there.
TEST_F(FormTest, AMenuThatAPressOpensChoosesWhereItIsDraggedTo) {
  auto* menu = New<TMainMenu>(form);
  auto* file = New<TMenuItem>(menu);
  file->SetCaption("File");
  menu->Items()->Add(file);
  auto* item = New<TMenuItem>(menu);
  item->SetName("One");
  item->SetCaption("One");
  item->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
  file->Add(item);
  form->SetMenu(menu);
  Application()->ProcessMessages();
  const TPoint press{form->ClientOrigin().X + 15, form->ClientOrigin().Y - 2};
  const auto drag = [&](int way) {
    display().MoveMouse(press);
    display().WhenIdle([&, way] { display().MoveMouse({press.X, press.Y + way}); });
    display().WhenIdle([&] { display().ReleaseButton(); });
    display().PressButton();
  };
  drag(8);
  display().WhenIdle([&] { display().TypeKey(VK_ESCAPE); });
  Application()->ProcessMessages();
  EXPECT_EQ(handler->log, "");
  drag(14);
  Application()->ProcessMessages();
  EXPECT_EQ(handler->log, "One");
}

// A command that stands on the bar itself lies on the way from one menu to the next. Those tell
// that they open.
TEST_F(FormTest, ACommandOnTheMenuBarWaitsForEnterOrAClick) {
  auto* menu = New<TMainMenu>(form);
  const auto add = [&](TMenuItem* to, const char* caption) {
    auto* item = New<TMenuItem>(menu);
    item->SetName(std::string(caption));
    item->SetCaption(caption);
    to->Add(item);
    item->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
    return item;
  };
  add(add(menu->Items(), "File"), "One");
  add(menu->Items(), "Run");
  add(add(menu->Items(), "View"), "Two");
  form->SetMenu(menu);
  Application()->ProcessMessages();
  const TPoint client = form->ClientOrigin();
  const TPoint file{client.X + 15, client.Y - 10};
  const TPoint run{client.X + 55, client.Y - 10};
  const TPoint view{client.X + 95, client.Y - 10};
  const auto type = [&](int key) { display().WhenIdle([&, key] { display().TypeKey(key); }); };
  const auto move = [&](TPoint to) { display().WhenIdle([&, to] { display().MoveMouse(to); }); };
  const struct {
    const char* how;
    std::function<void()> steps;
    const char* log;
  } cases[] = {
      {"keys pass it",
       [&] {
         for (const int key : {VK_RIGHT, VK_RIGHT, VK_RETURN}) type(key);
       },
       "File View Two"},
      {"Enter runs it",
       [&] {
         for (const int key : {VK_RIGHT, VK_DOWN, VK_RETURN}) type(key);
       },
       "File Run"},
      {"the mouse passes it",
       [&] {
         move(run);
         move(view);
         for (const int key : {VK_DOWN, VK_RETURN}) type(key);
       },
       "File View Two"},
      {"a click means the menu that the mouse has just opened",
       [&] {
         move(view);
         display().WhenIdle([&] { display().Click(view); });
         for (const int key : {VK_DOWN, VK_RETURN}) type(key);
       },
       "File View Two"},
      {"a second click closes it",
       [&] {
         move(view);
         for (int i = 0; i < 2; ++i) display().WhenIdle([&] { display().Click(view); });
       },
       "File View"},
      {"a click runs it",
       [&] {
         move(run);
         display().WhenIdle([&] { display().Click(run); });
       },
       "File Run"},
      {"Esc leaves it",
       [&] {
         for (const int key : {VK_RIGHT, VK_ESCAPE}) type(key);
       },
       "File"},
  };
  for (const auto& c : cases) {
    handler->log.clear();
    c.steps();
    display().Click(file);
    Application()->ProcessMessages();
    EXPECT_EQ(handler->log, c.log) << c.how;
    EXPECT_FALSE(IsMenuOpen());
  }
  // Only the menu that is open is lit on the bar.
  const TPoint ground{client.X + 6, client.Y - 5};
  const std::uint32_t plain = display().PixelAt(ground);
  auto* child = New<TPanel>(form);
  child->SetParent(form);
  child->SetBounds(200, 100, 50, 50);
  for (const TPoint inside :
       {TPoint{client.X + 210, client.Y + 110}, {client.X + 10, client.Y + 90}}) {
    display().MoveMouse(file);
    Application()->ProcessMessages();
    EXPECT_NE(display().PixelAt(ground), plain);
    display().MoveMouse(inside);
    Application()->ProcessMessages();
    EXPECT_EQ(display().PixelAt(ground), plain);
  }
  display().MoveMouse(file);
  Application()->ProcessMessages();
  EXPECT_NE(display().PixelAt(ground), plain);
  move(view);
  display().WhenIdle([&] {
    EXPECT_EQ(display().PixelAt(ground), plain);
    display().TypeKey(VK_ESCAPE);
  });
  display().Click(file);
  Application()->ProcessMessages();
}

TEST_F(FormTest, MenusThatANarrowWindowHasNoRoomForComeInAnotherRow) {
  auto* menu = New<TMainMenu>(form);
  for (const char* caption : {"File", "Edit", "View", "Windows", "Help"}) {
    auto* item = New<TMenuItem>(menu);
    item->SetName(caption);
    item->SetCaption(caption);
    item->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
    menu->Items()->Add(item);
  }
  form->SetMenu(menu);
  form->SetWidth(800);
  Application()->ProcessMessages();
  const int row = menu->BarHeight();
  const int height = form->ClientHeight();
  form->SetWidth(160);
  Application()->ProcessMessages();
  EXPECT_EQ(form->ClientHeight(), height - row);
  const TPoint client = form->ClientToScreen({});
  display().Click({client.X + 12, client.Y - row / 2});
  Application()->ProcessMessages();
  EXPECT_EQ(handler->log, "Windows");
  menu->Items()->Items(3)->SetVisible(false);
  menu->Items()->Items(4)->SetVisible(false);
  EXPECT_EQ(form->ClientHeight(), height);
}

TEST_F(FormTest, ALetterInAMenuMeansTheUnderlinedEntry) {
  auto* menu = New<TMainMenu>(form);
  auto* file = New<TMenuItem>(menu);
  file->SetCaption("&File");
  menu->Items()->Add(file);
  const auto add = [&](const char* name, const char* caption) {
    auto* item = New<TMenuItem>(menu);
    item->SetName(name);
    item->SetCaption(caption);
    item->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
    file->Add(item);
    return item;
  };
  add("CloseAll", "Close all");
  add("Close", "&Close");
  add("Delete", "Delete");
  add("Duplicate", "Duplicate");
  add("Print", "&Print")->SetEnabled(false);
  add("Paste", "Past&e");
  add("Export", "Export");
  form->SetMenu(menu);
  const struct {
    const char* keys;
    const char* runs;
  } cases[] = {
      // Not those that only begin so.
      {"C", "Close"},
      {"E", "Paste"},
      // Several have it: it leads from one to the next.
      {"D\r", "Delete"},
      {"DD\r", "Duplicate"},
      {"DDD\r", "Delete"},
      // Nobody has it who can be meant.
      {"P\r", "CloseAll"},
      {"X\r", "CloseAll"},
  };
  for (const auto& c : cases) {
    handler->log.clear();
    display().WhenIdle([&] {
      for (const char* key = c.keys; *key; ++key) display().TypeKey(*key);
    });
    Press("<%f>");
    EXPECT_EQ(handler->log, c.runs) << c.keys;
  }
}

TEST_F(FormTest, EntriesFollowTheirActionsWhenTheMenuOpens) {
  auto* action = New<TAction>(form);
  action->SetCaption("Save");
  action->SetShortCut(ShortCut('S', {ssCtrl}));
  action->OnExecute = TNotifyEvent::Of<&Handler::Log>(handler.get());
  action->SetName("Save");
  struct Gate : TObject {
    bool open = false;
    void Update(TObject* sender) { static_cast<TAction*>(sender)->SetEnabled(open); }
  };
  const auto gate = MakeOwned<Gate>();
  action->OnUpdate = TNotifyEvent::Of<&Gate::Update>(gate.get());
  auto* menu = New<TPopupMenu>(form);
  auto* item = New<TMenuItem>(menu);
  item->SetAction(action);
  item->SetHint("Save|Writes the file");
  menu->Items()->Add(item);
  form->SetPopupMenu(menu);
  std::string hint;
  for (const bool open : {false, true}) {
    gate->open = open;
    Press("<^s>");
    EXPECT_EQ(handler->log, open ? "Save" : "");
    display().WhenIdle([&] { display().TypeKey(VK_DOWN); });
    display().WhenIdle([&] {
      hint = Application()->Hint();
      display().TypeKey(VK_RETURN);
    });
    if (!open) display().WhenIdle([&] { display().TypeKey(VK_ESCAPE); });
    menu->Popup(200, 200);
    Application()->ProcessMessages();
    EXPECT_EQ(handler->log, open ? "Save Save" : "");
    EXPECT_EQ(hint, open ? "Writes the file" : "");
    EXPECT_EQ(Application()->Hint(), "");
  }
}

// "Start" and "Stop" have one key.
TEST_F(FormTest, AKeyRunsTheCommandThatCanBeChosen) {
  const auto press = [&](auto* start, auto* stop, auto show) {
    for (auto* command : {start, stop}) {
      command->SetName(command == start ? "Start" : "Stop");
      command->SetShortCut(VK_F5);
    }
    handler->log.clear();
    for (const bool running : {false, true}) {
      (start->*show)(!running);
      (stop->*show)(running);
      Press("<f5>");
    }
    EXPECT_EQ(handler->log, "Start Stop");
    (stop->*show)(false);
    Press("<f5>");
    EXPECT_EQ(handler->log, "Start Stop");
    Free(start);
    Free(stop);
  };
  const auto log = TNotifyEvent::Of<&Handler::Log>(handler.get());
  auto* menu = New<TMainMenu>(form);
  auto* top = New<TMenuItem>(menu);
  menu->Items()->Add(top);
  form->SetMenu(menu);
  auto* list = New<TActionList>(form);
  for (const bool hides : {false, true}) {
    TMenuItem* entries[] = {New<TMenuItem>(form), New<TMenuItem>(form)};
    for (TMenuItem* entry : entries) {
      entry->OnClick = log;
      top->Add(entry);
    }
    press(entries[0], entries[1], hides ? &TMenuItem::SetVisible : &TMenuItem::SetEnabled);
    TAction* actions[] = {New<TAction>(form), New<TAction>(form)};
    for (TAction* action : actions) {
      action->OnExecute = log;
      action->SetActionList(list);
    }
    press(actions[0], actions[1], hides ? &TAction::SetVisible : &TAction::SetEnabled);
  }
}

// A docked one, or a module on a page.
TEST_F(FormTest, AFormThatStandsOnAnotherKeepsItsKeys) {
  auto* inner = New<TForm>(form);
  inner->SetName("Inner");
  inner->SetParent(form);
  auto* action = New<TAction>(inner);
  action->SetName("Refresh");
  action->SetShortCut(VK_F5);
  action->OnExecute = TNotifyEvent::Of<&Handler::Log>(handler.get());
  action->SetActionList(New<TActionList>(inner));
  inner->SetKeyPreview(true);
  inner->OnKeyDown = {handler.get(),
                      [](TObject* self, TObject* sender, std::uint16_t& key, TShiftState) {
                        if (key == VK_F7) static_cast<Handler*>(self)->Log(sender);
                      }};
  auto* edit = New<TEdit>(inner);
  edit->SetParent(inner);
  inner->Show();
  edit->SetFocus();
  Press("<f5><f7>");
  EXPECT_EQ(handler->log, "Refresh Inner");
}

TEST_F(FormTest, AMenuSaysWhatCanBeDoneBeforeAKeyRunsAnEntry) {
  auto* menu = New<TPopupMenu>(form);
  auto* item = New<TMenuItem>(menu);
  item->SetName("Delete");
  item->SetShortCut(VK_DELETE);
  item->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
  menu->Items()->Add(item);
  struct Gate : TObject {
    TMenuItem* item = nullptr;
    void Popup(TObject*) { item->SetEnabled(!item->Enabled()); }
  };
  const auto gate = MakeOwned<Gate>();
  gate->item = item;
  menu->OnPopup = TNotifyEvent::Of<&Gate::Popup>(gate.get());
  form->SetPopupMenu(menu);
  Press("<del>");
  EXPECT_EQ(handler->log, "");
  Press("<del>");
  EXPECT_EQ(handler->log, "Delete");
  EXPECT_EQ(menu->PopupComponent(), form) << "for whom";
  menu->SetPopupComponent(item);
  Press("<f3>");
  EXPECT_EQ(menu->PopupComponent(), item) << "the menu lacks this key";

  // Grey there, it means nothing in the form's menu.
  auto* main = New<TMainMenu>(form);
  auto* other = New<TMenuItem>(main);
  other->SetName("Other");
  other->SetShortCut(VK_DELETE);
  other->OnClick = item->OnClick;
  main->Items()->Add(other);
  form->SetMenu(main);
  handler->log.clear();
  Press("<del>");
  EXPECT_EQ(handler->log, "");
  item->SetVisible(false);
  Press("<del>");
  EXPECT_EQ(handler->log, "Other");
}

TEST_F(FormTest, EnterBeginsALineAlsoWhereACommandHasTheKey) {
  AddCommandOnEnter();
  auto* memo = New<TMemo>(form);
  memo->SetParent(form);
  memo->SetFocus();
  Press("a<enter>b");
  EXPECT_EQ(memo->Lines()->Count(), 2);
  EXPECT_EQ(handler->log, "");
  memo->SetReadOnly(true);
  Press("<enter>");
  EXPECT_EQ(handler->log, "Open");
}

TEST_F(FormTest, EnterChoosesFromAnOpenListAlsoWhereACommandHasTheKey) {
  AddCommandOnEnter();
  auto* combo = New<TComboBox>(form);
  combo->SetParent(form);
  for (const char* entry : {"A", "B"}) combo->Items()->Add(entry);
  combo->SetItemIndex(0);
  combo->SetFocus();
  combo->SetDroppedDown(true);
  Press("<down><enter>");
  EXPECT_EQ(combo->Text(), "B");
  EXPECT_EQ(handler->log, "");
  Press("<enter>");
  EXPECT_EQ(handler->log, "Open");
}

TEST_F(FormTest, AnEntryThatGetsAnotherActionIsThatOne) {
  auto* menu = New<TPopupMenu>(form);
  auto* item = New<TMenuItem>(menu);
  for (const char* name : {"Start", "Stop"}) {
    auto* action = New<TAction>(form);
    action->SetName(name);
    action->SetCaption(name);
    action->OnExecute = TNotifyEvent::Of<&Handler::Log>(handler.get());
    item->SetAction(action);
    EXPECT_EQ(item->Caption(), name);
    item->Click();
  }
  EXPECT_EQ(handler->log, "Start Stop");
}

TEST_F(FormTest, AnEntryKeepsWhatItHasBesideItsAction) {
  const Owned<TComponent> read(ReadForm(
      "M: TPopupMenu { Save: TMenuItem { Action = A Hint = \"Own\" ShortCut = 112 ImageIndex = 3 } "
      "A: TAction { Caption = \"Save\" Hint = \"Its\" } }",
      nullptr));
  const auto* item = As<TMenuItem>(read->FindComponent("Save"));
  EXPECT_EQ(item->Caption(), "Save");
  EXPECT_EQ(item->Hint(), "Own");
  EXPECT_EQ(item->ShortCut(), VK_F1);
  EXPECT_EQ(item->ImageIndex(), 3);
  auto* action = As<TAction>(read->FindComponent("A"));
  action->SetCaption("Speichern");
  action->SetHint("Another");
  action->SetShortCut(VK_F2);
  EXPECT_EQ(item->Caption(), "Speichern");
  EXPECT_EQ(item->Hint(), "Own");
  EXPECT_EQ(item->ShortCut(), VK_F1);
}

TEST_F(FormTest, ARadioEntryThatLosesItsMarkTellsItsAction) {
  auto* menu = New<TMainMenu>(form);
  TAction* actions[] = {New<TAction>(form), New<TAction>(form)};
  for (TAction* action : actions) {
    auto* item = New<TMenuItem>(menu);
    item->SetRadioItem(true);
    item->SetGroupIndex(1);
    item->SetAction(action);
    menu->Items()->Add(item);
  }
  for (const int i : {0, 1, 0}) {
    actions[i]->SetChecked(true);
    EXPECT_TRUE(menu->Items()->Items(i)->Checked()) << i;
    EXPECT_FALSE(actions[1 - i]->Checked()) << i;
  }
}

TEST_F(FormTest, ShortCutsAreReadInAnyOrder) {
  const struct {
    const char* text;
    TShortCut shortCut;
  } cases[] = {
      {"Ctrl+Shift+S", ShortCut('S', {ssCtrl, ssShift})},
      {"shift + ctrl + s", ShortCut('S', {ssCtrl, ssShift})},
      {" Alt+F4 ", ShortCut(VK_F4, {ssAlt})},
      {"Ctrl+Num +", ShortCut(VK_ADD, {ssCtrl})},
      {"Num 5", ShortCut(VK_NUMPAD0 + 5, {})},
      {"Ctrl++", ShortCut(VK_OEM_PLUS, {ssCtrl})},
      {"Ctrl+=", ShortCut(VK_OEM_PLUS, {ssCtrl})},
      {"Ctrl+", 0},
      {"Hyper+S", 0},
      {"", 0},
  };
  for (const auto& [text, shortCut] : cases) EXPECT_EQ(TextToShortCut(text), shortCut) << text;
  for (int key = 1; key < 256; ++key)
    if (const TShortCut all = ShortCut(static_cast<std::uint16_t>(key), {ssShift, ssCtrl, ssAlt}))
      EXPECT_EQ(TextToShortCut(ShortCutToText(all)), all) << ShortCutToText(all);
}

// Their letters are not the menu's: the one that shortcuts know the key by counts.
TEST_F(FormTest, MenusWorkWithTheKeysOfAnotherAlphabet) {
  auto* menu = New<TMainMenu>(form);
  auto* file = New<TMenuItem>(menu);
  file->SetCaption("&File");
  menu->Items()->Add(file);
  for (const char* entry : {"&Open", "&Save"}) {
    auto* item = New<TMenuItem>(menu);
    item->SetName(std::string(entry + 1));
    item->SetCaption(entry);
    item->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
    file->Add(item);
  }
  form->SetMenu(menu);
  display().SetLetters(u"фисвуапршолдьтщзйкыегмцчня");
  display().WhenIdle([&] { display().TypeKey('S'); });
  Press("<%f>");
  EXPECT_EQ(handler->log, "Save");
  display().WhenIdle([&] { display().TypeKey('F'); });
  display().WhenIdle([&] { display().TypeKey('O'); });
  Press("<alt>");
  EXPECT_EQ(handler->log, "Save Open");
}

// Though who types "ő" gets an "o".
TEST_F(FormTest, AltWithALetterOfItsOwnIsNotAltWithTheNearestOne) {
  auto* button = New<TButton>(form);
  button->SetName("Open");
  button->SetCaption("&Open");
  button->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
  button->SetParent(form);
  display().SetLetters(u"ő");
  Press("<%a>");
  EXPECT_EQ(handler->log, "");
  Press("<%o>");
  EXPECT_EQ(handler->log, "Open");
}

TEST_F(FormTest, AMenuMayGoWhileItIsOpen) {
  auto* menu = New<TPopupMenu>(form);
  for (const char* caption : {"One", "Two"}) {
    auto* item = New<TMenuItem>(menu);
    item->SetCaption(caption);
    menu->Items()->Add(item);
  }
  display().WhenIdle([&] { display().MoveMouse({215, 216}); });
  display().WhenIdle([&] { Free(menu->Items()->Items(0)); });
  display().WhenIdle([&] { display().MoveMouse({215, 236}); });
  display().WhenIdle([&] {
    Free(menu);
    PostMessage(form->Handle(), WM_NULL);
  });
  menu->Popup(200, 200);
  EXPECT_EQ(menu, nullptr);
  EXPECT_FALSE(IsMenuOpen());
}

TEST_F(FormTest, TheOnlyMenuMayLeaveTheBarWhileItIsOpen) {
  auto* menu = New<TMainMenu>(form);
  auto* file = New<TMenuItem>(menu);
  file->SetCaption("&File");
  file->Add(New<TMenuItem>(menu));
  menu->Items()->Add(file);
  form->SetMenu(menu);
  for (const bool isHidden : {true, false}) {
    display().WhenIdle([&] { isHidden ? file->SetVisible(false) : form->SetMenu(nullptr); });
    for (const int key : {VK_RIGHT, VK_ESCAPE})
      display().WhenIdle([&, key] { display().TypeKey(key); });
    Press("<%f>");
    EXPECT_FALSE(IsMenuOpen());
    file->SetVisible(true);
  }
}

TEST_F(FormTest, AnOpenMenuClosesWhenAnotherProgramComesUp) {
  auto* menu = New<TPopupMenu>(form);
  auto* item = New<TMenuItem>(menu);
  item->SetCaption("One");
  menu->Items()->Add(item);
  display().WhenIdle([&] { display().LeaveProgram(); });
  menu->Popup(200, 200);
  EXPECT_FALSE(IsMenuOpen());
}

TEST_F(FormTest, AnOpenMenuClosesWithItsForm) {
  TForm* other = MakeForm(100, 100);
  auto* password = New<TEdit>(other);
  password->SetParent(other);
  password->SetText("");
  form->Show();
  form->SetFocus();
  auto* menu = New<TPopupMenu>(form);
  auto* item = New<TMenuItem>(menu);
  item->SetCaption("&One");
  item->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
  menu->Items()->Add(item);
  display().WhenIdle([&] {
    form->Hide();
    other->SetFocus();
    Press("o");
  });
  menu->Popup(200, 200);
  Application()->ProcessMessages();
  EXPECT_EQ(handler->log, "");
  EXPECT_EQ(password->Text(), "o");
}

TEST_F(FormTest, AFormSentToTheBackGetsNoKeyboard) {
  TForm* back = MakeForm(100, 100);
  TForm* front = MakeForm(100, 100);
  back->SendToBack();
  EXPECT_TRUE(front->Active());
  back->BringToFront();
  EXPECT_TRUE(back->Active());
}

TEST_F(FormTest, AMenuHigherThanTheScreenScrolls) {
  auto* menu = New<TPopupMenu>(form);
  for (int i = 1; i <= 100; ++i) {
    auto* item = New<TMenuItem>(menu);
    item->SetName("E" + std::to_string(i));
    item->SetCaption("Entry " + std::to_string(i));
    item->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
    menu->Items()->Add(item);
  }
  const int bottom = PrimaryMonitor().WorkArea.Bottom;
  // The lower arrow, held until the end; then the last entry.
  display().WhenIdle([&] { display().MoveMouse({220, bottom - 8}); });
  for (int i = 0; i < 100; ++i) display().WhenIdle([&] { display().Advance(100); });
  display().WhenIdle([&] { display().MoveMouse({220, bottom - 28}); });
  display().WhenIdle([&] { display().Click({220, bottom - 28}); });
  menu->Popup(200, 200);
  Application()->ProcessMessages();
  EXPECT_EQ(handler->log, "E100");
  handler->log.clear();
  // The wheel goes three entries on, and keys bring theirs into view.
  display().WhenIdle([&] { display().MoveMouse({220, 30}); });
  display().WhenIdle([&] { display().Wheel(-120); });
  display().WhenIdle([&] { display().Click({220, 30}); });
  menu->Popup(200, 200);
  Application()->ProcessMessages();
  EXPECT_EQ(handler->log, "E4");
  handler->log.clear();
  display().WhenIdle([&] { display().TypeKey(VK_END); });
  display().WhenIdle([&] { display().Click({220, bottom - 28}); });
  menu->Popup(200, 200);
  Application()->ProcessMessages();
  EXPECT_EQ(handler->log, "E100");
}

// No menu and no button shows them.
TEST_F(FormTest, AnActionHasItsShortCutByItself) {
  auto* list = New<TActionList>(form);
  TAction* actions[2];
  for (TAction*& action : actions) {
    action = New<TAction>(form);
    action->SetActionList(list);
    action->SetShortCut(ShortCut(VK_F5, {}));
    action->OnExecute = TNotifyEvent::Of<&Handler::Log>(handler.get());
  }
  actions[0]->SetName("First");
  actions[1]->SetName("Second");
  MakeButton("A", 10)->SetFocus();
  Press("<f5><^f5>");
  actions[0]->SetEnabled(false);
  Press("<f5>");
  actions[1]->OnUpdate = TNotifyEvent::Of<&Handler::Log>(handler.get());
  handler->action = [&](TObject*) { Free(list); };
  Press("<f5>");
  EXPECT_EQ(handler->log, "First Second Second");
}

// A clock ends it: no message comes.
TEST_F(FormTest, AModalFormEndsWithoutAMessage) {
  auto* dialog = New<TForm>(Application());
  auto* timer = New<TTimer>(dialog);
  timer->SetInterval(50);
  timer->OnTimer = TNotifyEvent::Of<&Handler::Log>(handler.get());
  handler->action = [&](TObject*) {
    timer->SetEnabled(false);
    dialog->SetModalResult(mrOk);
  };
  EXPECT_EQ(dialog->ShowModal(), mrOk);
}

TEST_F(FormTest, AnActionMayEndItsFormWhenItUpdates) {
  const ObjectLink link(form);
  auto* action = New<TAction>(Application());
  MakeButton("A", 10)->SetAction(action);
  MakeButton("B", 100);
  action->OnUpdate = TNotifyEvent::Of<&Handler::Log>(handler.get());
  handler->action = [this](TObject*) {
    Free(form);
    Application()->Terminate();
  };
  while (!Application()->Terminated()) Application()->HandleMessage();
  EXPECT_FALSE(link);
}

TEST_F(FormTest, TheWayToASubMenuMayCrossOtherEntries) {
  auto* menu = New<TPopupMenu>(form);
  for (const char* name : {"More", "Between"}) {
    auto* item = New<TMenuItem>(menu);
    item->SetCaption(name);
    item->SetName(name);
    item->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
    menu->Items()->Add(item);
  }
  auto* inner = New<TMenuItem>(menu);
  inner->SetCaption("Inner entry");
  inner->SetName("Inner");
  inner->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
  menu->Items()->Items(0)->Add(inner);
  display().WhenIdle([&] { display().MoveMouse({215, 216}); });
  display().WhenIdle([&] { display().Advance(300); });
  display().WhenIdle([&] { display().MoveMouse({230, 240}); });
  // Beside the first entry, where the sub-menu lies.
  display().WhenIdle([&] { display().Click({330, 216}); });
  menu->Popup(200, 200);
  Application()->ProcessMessages();
  EXPECT_EQ(handler->log, "More Inner");
}

TEST_F(FormTest, ALetterIsTheButtonsWhereTheFieldOfALabelIsSwitchedOff) {
  TButton* field = MakeButton("A", 10);
  auto* label = New<TLabel>(form);
  label->SetParent(form);
  label->SetCaption("&Name");
  label->SetFocusControl(field);
  field->SetEnabled(false);
  TButton* next = MakeButton("B", 40);
  next->SetCaption("&Next");
  static int clicks;
  clicks = 0;
  next->OnClick = {form, [](TObject*, TObject*) { ++clicks; }};
  form->Show();
  Press("<%n>");
  EXPECT_EQ(clicks, 1);
}

TEST_F(FormTest, WhatAControlPointsAtMayGo) {
  TButton* button = MakeButton("A", 10);
  auto* label = New<TLabel>(form);
  label->SetParent(form);
  auto* menu = New<TPopupMenu>(form);
  auto* action = New<TAction>(form);
  button->SetPopupMenu(menu);
  button->SetAction(action);
  label->SetFocusControl(button);
  // Also after the control has got another owner.
  const auto owner = MakeOwned<TComponent>();
  owner->InsertComponent(button);
  Free(menu);
  Free(action);
  EXPECT_EQ(button->PopupMenu(), nullptr);
  EXPECT_EQ(button->Action(), nullptr);
  Free(button);
  EXPECT_EQ(label->FocusControl(), nullptr);
}

TEST_F(FormTest, SizingMayFreeAControlWhoseWindowIsBeingMade) {
  form->Hide();
  form->DestroyComponents();
  TWinControl* controls[] = {New<TPanel>(form), New<TListBox>(form), New<TEdit>(form)};
  std::vector<ObjectLink<TWinControl>> links(std::begin(controls), std::end(controls));
  handler->action = [](TObject* sender) { Free(sender); };
  for (TWinControl* control : controls) {
    control->OnResize = TNotifyEvent::Of<&Handler::Log>(handler.get());
    control->SetParent(form);
  }
  form->Show();
  for (const auto& link : links) EXPECT_FALSE(link);
  const ObjectLink window(form);
  form->OnResize = TNotifyEvent::Of<&Handler::Log>(handler.get());
  form->SetBorderStyle(bsDialog);
  EXPECT_FALSE(window);
}

TEST_F(FormTest, SizingMayFreeAListThatIsBeingFilled) {
  for (int size = 1; size <= 4; ++size) {
    form->Hide();
    auto* list = New<TListBox>(form);
    for (int i = 0; i < 20; ++i) list->Items()->Add("a longer text than fits " + std::to_string(i));
    list->SetScrollWidth(500);
    list->SetParent(form);
    int sizes = 0;
    handler->action = [&](TObject* sender) {
      if (++sizes == size) Free(sender);
    };
    list->OnResize = TNotifyEvent::Of<&Handler::Log>(handler.get());
    form->Show();
  }
}

TEST_F(FormTest, AControlMayGoWhenItIsChanged) {
  handler->action = [](TObject* sender) { Free(sender); };
  void (*const changes[])(TEdit*) = {
      [](TEdit* edit) { edit->SetText("new"); },
      [](TEdit* edit) { edit->Hide(); },
      [](TEdit* edit) { edit->SetEnabled(false); },
  };
  for (const auto change : changes) {
    auto* edit = New<TEdit>(form);
    edit->SetParent(form);
    edit->SetFocus();
    edit->OnChange = edit->OnExit = TNotifyEvent::Of<&Handler::Log>(handler.get());
    const ObjectLink link(edit);
    change(edit);
    EXPECT_FALSE(link);
  }
}

TEST_F(FormTest, ASplitterMayGoWhileItIsDragged) {
  auto* panel = New<TPanel>(form);
  panel->SetAlign(alLeft);
  panel->SetParent(form);
  auto* splitter = New<TSplitter>(form);
  splitter->SetLeft(panel->Width());
  splitter->SetParent(form);
  const ObjectLink link(splitter);
  splitter->OnMouseMove = {handler.get(),
                           [](TObject*, TObject* sender, TShiftState shift, int, int) {
                             if (shift.Has(ssLeft)) Free(sender);
                           }};
  const TPoint grip = Middle(splitter);
  Drag(grip, {grip.X + 30, grip.Y});
  EXPECT_FALSE(link);
}

class TVanishing : public TPanel {
  CLASS(TVanishing, TPanel)
 protected:
  void Dispatch(TMessage& message) override {
    Inherited::Dispatch(message);
    if (message.Msg == WM_ERASEBKGND) Free(this);
  }
};

TEST_F(FormTest, AControlMayGoWhenItsGroundIsPainted) {
  auto* panel = New<TVanishing>(form);
  const ObjectLink link(panel);
  panel->SetParent(form);
  Application()->ProcessMessages();
  EXPECT_FALSE(link);
}

TEST_F(FormTest, AQuickMoveFromAPageLightsTheTabAndTheMenu) {
  auto* menu = New<TMainMenu>(form);
  auto* item = New<TMenuItem>(menu);
  item->SetCaption("File");
  menu->Items()->Add(item);
  form->SetMenu(menu);
  auto* pages = New<TPageControl>(form);
  pages->SetBounds(0, 0, 300, 200);
  pages->SetParent(form);
  for (const char* caption : {"One", "Two"}) {
    auto* page = New<TTabSheet>(form);
    page->SetCaption(caption);
    page->SetPageControl(pages);
  }
  const auto look = [&](TPoint screen) {
    display().MoveMouse(screen);
    Application()->ProcessMessages();
    return display().Screen().pixels;
  };
  const TPoint origin = form->ClientOrigin();
  const TPoint page{origin.X + 100, origin.Y + 100};
  for (const TPoint title : {TPoint{origin.X + 60, origin.Y + 8}, {origin.X + 12, origin.Y - 8}}) {
    const auto plain = look(page);
    const auto lit = look(title);
    EXPECT_NE(plain, lit) << title.Y;
    look({title.X + 1, title.Y});
    EXPECT_EQ(look(title), lit);
  }
}

TEST_F(FormTest, AButtonShowsTheFocusInEveryState) {
  TButton* a = MakeButton("A", 10);
  TButton* b = MakeButton("B", 100);
  const auto look = [&] {
    const PixelImage picture = Picture(form);
    return picture.Row(20)[50];
  };
  for (const bool pressed : {false, true}) {
    display().MoveMouse(Middle(a));
    a->Perform(BM_SETSTATE, pressed);
    b->SetFocus();
    const std::uint32_t plain = look();
    a->SetFocus();
    a->Perform(BM_SETSTATE, pressed);
    EXPECT_NE(look(), plain) << pressed;
  }
}

// Two buttons that say when the focus leaves (their name in small letters) and comes.
class FocusTest : public FormTest {
 protected:
  void SetUp() override {
    FormTest::SetUp();
    a = MakeButton("A", 10);
    b = MakeButton("B", 100);
    for (TButton* button : {a, b}) {
      button->OnEnter = TNotifyEvent::Of<&Handler::Log>(handler.get());
      button->OnExit = TNotifyEvent::Of<&Handler::Log>(handler.get());
    }
    b->SetFocus();
    handler->log.clear();
  }
  TButton* a = nullptr;
  TButton* b = nullptr;
};

// As a program ends an entry before it stores: the next Space pressed a button that was grey once.
TEST_F(FocusTest, NobodyHasItWhereTheProgramChoosesNobody) {
  b->SetEnabled(false);
  b->SetEnabled(true);
  a->SetFocus();
  form->SetActiveControl(nullptr);
  EXPECT_TRUE(form->Focused());
}

TEST_F(FocusTest, AnotherWindowInBetweenLeavesNothing) {
  auto* other = New<TForm>(Application());
  other->Show();
  Application()->ProcessMessages();
  EXPECT_FALSE(b->Focused());
  Free(other);
  Application()->ProcessMessages();
  EXPECT_TRUE(b->Focused());
  form->SetFocus();
  EXPECT_TRUE(b->Focused());
  EXPECT_EQ(handler->log, "");
}

TEST_F(FocusTest, AWindowThatIsShownAndLeftAtOnceDoesNotKeepIt) {
  auto* other = New<TForm>(Application());
  for (int i = 0; i < 2; ++i) {
    other->Show();
    b->SetFocus();
    Application()->ProcessMessages();
    EXPECT_TRUE(b->Focused());
    EXPECT_TRUE(form->Active());
    other->Hide();
  }
}

// A drop-down list: its window is a child of the desktop.
class TDropDown : public TForm {
  CLASS(TDropDown, TForm)
 protected:
  void CreateParams(TCreateParams& params) override {
    Inherited::CreateParams(params);
    params.WndParent = Application()->Handle();
    params.Style = WS_CHILD;
  }
  void CreateWnd() override {
    Inherited::CreateWnd();
    ::SetParent(WindowHandle(), {});
  }
};

TEST_F(FocusTest, ADropDownWindowLeavesTheKeyboardAlone) {
  auto* list = New<TDropDown>(form);
  for (int i = 0; i < 2; ++i) {
    list->Show();
    list->SetFocus();
    EXPECT_TRUE(b->Focused());
    list->Hide();
    EXPECT_TRUE(b->Focused());
  }
  EXPECT_EQ(handler->log, "");
}

TEST_F(FocusTest, ANewWindowOfTheFormChangesNothing) {
  form->OnShow = form->OnHide = TNotifyEvent::Of<&Handler::Log>(handler.get());
  const TPoint place = form->ClientOrigin();
  b->RecreateWnd();
  EXPECT_TRUE(b->Focused());
  form->SetBorderIcons({biSystemMenu});
  Application()->ProcessMessages();
  EXPECT_TRUE(IsWindowVisible(form->WindowHandle()));
  EXPECT_TRUE(b->Focused());
  EXPECT_TRUE(IsWindowVisible(b->WindowHandle()));
  EXPECT_EQ(form->ClientOrigin(), place);
  EXPECT_EQ(handler->log, "");
}

TEST_F(FocusTest, AHiddenOrDisabledControlGivesItUp) {
  b->Hide();
  EXPECT_EQ(handler->log, "B");
  EXPECT_EQ(form->ActiveControl(), nullptr);
  EXPECT_TRUE(form->Focused());
  a->SetFocus();
  a->SetEnabled(false);
  EXPECT_EQ(handler->log, "B A A");
  EXPECT_TRUE(form->Focused());
  EXPECT_THROW(a->SetFocus(), EInvalidOperation);
}

// "Apply" does so to itself, and says that all is done.
TEST_F(FocusTest, LettersAfterAMessageGoToNobodyElse) {
  auto* first = New<TEdit>(form);
  first->SetText("kept");
  first->SetParent(form);
  first->SetTabOrder(0);
  handler->action = [](TObject* sender) {
    static_cast<TControl*>(sender)->SetEnabled(false);
    ShowMessage("Done.");
  };
  b->OnExit = {};
  display().WhenIdle([&] { display().TypeKey(VK_RETURN); });
  Press("<space>");
  Press("abc");
  EXPECT_EQ(first->Text(), "kept");
  Press("<tab>abc");
  EXPECT_EQ(first->Text(), "abc");
}

TEST_F(FocusTest, ARefusalCannotHoldAHiddenControl) {
  b->OnExit = TNotifyEvent::Of<&Handler::Refuse>(handler.get());
  expectErrors = true;
  b->Hide();
  EXPECT_EQ(errors, std::vector<std::string>{"refused"});
  EXPECT_TRUE(form->Focused());
  a->SetFocus();
  EXPECT_TRUE(a->Focused());
  EXPECT_EQ(errors.size(), 1u);
}

TEST_F(FormTest, SizingMayFreeWhoStandsBeside) {
  TPanel* panels[3];
  for (TPanel*& panel : panels) {
    panel = New<TPanel>(form);
    panel->SetAlign(alLeft);
    panel->SetParent(form);
  }
  panels[0]->OnResize = TNotifyEvent::Of<&Handler::Log>(handler.get());
  handler->action = [&](TObject*) { Free(panels[1]); };
  form->SetClientHeight(250);
  EXPECT_EQ(panels[2]->Height(), 250);
  panels[2]->OnResize = TNotifyEvent::Of<&Handler::Log>(handler.get());
  handler->action = [&](TObject*) { Free(form); };
  form->SetClientHeight(200);
  EXPECT_EQ(form, nullptr);
}

TEST_F(FormTest, AFailureOnTheMousesWayIsShownAndTheLoopGoesOn) {
  expectErrors = true;
  TButton* a = MakeButton("A", 10);
  a->OnMouseEnter = TNotifyEvent::Of<&Handler::Refuse>(handler.get());
  Click(a);
  EXPECT_EQ(errors, std::vector<std::string>{"refused"});
  EXPECT_EQ(handler->log, "A");
}

TEST_F(FormTest, APaintThatFailsIsShownOnce) {
  expectErrors = true;
  form->OnPaint = TNotifyEvent::Of<&Handler::Refuse>(handler.get());
  form->Invalidate();
  Application()->ProcessMessages();
  EXPECT_EQ(errors.size(), 1u);
}

TEST_F(FormTest, AModalFormClosesByKeyboardAndOnlyWhenItMay) {
  form->Hide();
  form->SetBorderStyle(bsNone);
  form->OnCloseQuery = {handler.get(), [](TObject* self, TObject* sender, bool& canClose) {
                          auto* log = static_cast<Handler*>(self);
                          log->Log(sender);
                          canClose = log->log.size() > 1;
                        }};
  form->SetName("F");
  const auto altF4 = [&] {
    display().HoldKeys({.alt = true});
    display().TypeKey(VK_F4);
    display().HoldKeys({});
  };
  display().WhenIdle(altF4);
  display().WhenIdle(altF4);
  EXPECT_EQ(form->ShowModal(), mrCancel);
  EXPECT_EQ(handler->log, "F F");
}

TEST_F(FocusTest, AMovedControlTakesItsChildrenAlong) {
  auto* first = New<TPanel>(form);
  auto* second = New<TPanel>(form);
  for (TPanel* panel : {first, second}) panel->SetParent(form);
  auto* moved = New<TPanel>(form);
  moved->SetParent(first);
  a->SetParent(moved);
  EXPECT_TRUE(a->Showing());
  moved->SetParent(second);
  EXPECT_TRUE(IsWindowVisible(a->WindowHandle()));
  second->Hide();
  EXPECT_FALSE(a->Showing());
}

TEST_F(FocusTest, TheActiveControlCanBeChosenBeforeTheFormShows) {
  form->Hide();
  form->SetActiveControl(a);
  EXPECT_EQ(form->ActiveControl(), a);
  EXPECT_THROW(b->SetFocus(), EInvalidOperation);
  form->Show();
  Application()->ProcessMessages();
  EXPECT_TRUE(a->Focused());
}

// A form that is stored as visible, with a control to begin with.
class TStoredForm : public TForm {
  PUBLISHED_CLASS(TStoredForm, TForm)
 public:
  std::string log;
  TRect lastSize;
  void Resized(TObject* sender) { lastSize = static_cast<TControl*>(sender)->BoundsRect(); }
  void FormCreate(TObject*) { log += "create "; }
  void FormShow(TObject*) {
    log += "show " + std::string(ActiveControl() ? ActiveControl()->Name() : "");
  }
};
std::span<const Published> TStoredForm::PublishedItems() {
  static constexpr Published items[] = {
      METHOD(FormCreate),
      METHOD(FormShow),
      METHOD(Resized),
  };
  return items;
}

TEST_F(FormTest, AStoredFormIsCreatedThenShown) {
  RegisterClass(TButton::Class());
  // The text need not last.
  RegisterForm(TStoredForm::Class(), std::string(R"(Stored: TStoredForm {
  Visible = True
  ActiveControl = Second
  OnCreate = FormCreate
  OnShow = FormShow
  First: TButton { Left = 0  Top = 0  Width = 50  Height = 20 }
  Second: TButton { Left = 60  Top = 0  Width = 50  Height = 20 }
}
)"));
  auto* stored = New<TStoredForm>(Application());
  Application()->ProcessMessages();
  EXPECT_EQ(stored->log, "create show Second");
  EXPECT_TRUE(stored->ActiveControl()->Focused());
  auto* second = New<TStoredForm>(Application());
  EXPECT_EQ(second->Name(), "Stored_1");
  EXPECT_EQ(second->log, "create show Second");
}

class TFieldForm : public TForm {
  PUBLISHED_CLASS(TFieldForm, TForm)
 public:
  TButton* First = nullptr;
  TLabel* Second = nullptr;
};
std::span<const Published> TFieldForm::PublishedItems() {
  static constexpr Published items[] = {FIELD(First), FIELD(Second)};
  return items;
}

TEST_F(FormTest, TheKeyboardGoesToWhoWasChosenMeanwhile) {
  auto* form = New<TForm>(Application());
  auto* first = New<TEdit>(form);
  auto* second = New<TEdit>(form);
  for (TEdit* edit : {first, second}) edit->SetParent(form);
  form->Show();
  first->SetFocus();
  auto* other = New<TForm>(Application());
  other->Show();
  Application()->ProcessMessages();
  ASSERT_FALSE(form->Active());
  form->SetActiveControl(second);
  form->SetFocus();
  EXPECT_TRUE(second->Focused());
}

TEST_F(FormTest, AMisspelledNameInADescriptionIsReported) {
  RegisterClasses({TButton::Class(), TLabel::Class()});
  RegisterForm(TFieldForm::Class(), "Main: TFieldForm { First: TButton { }  Secnod: TLabel { } }");
  try {
    ADD_FAILURE() << New<TFieldForm>(Application())->Name();
  } catch (const EReadError& error) {
    EXPECT_EQ(error.Message(), "Error reading Main: Component Second not found");
  }

  expectErrors = true;
  RegisterForm(TStoredForm::Class(), "# Comes later\nOther: TStoredForm { A: TButton { } }");
  RegisterForm(TFieldForm::Class(), R"(Main: TFieldForm {
    First: TButton { }
    Second: TLabel { FocusControl = Other.A }
    Third: TLabel { FocusControl = Ohter.A }
  })");
  auto* form = New<TFieldForm>(Application());
  Application()->ProcessMessages();
  EXPECT_EQ(errors, std::vector<std::string>{
                        "Error reading Main.Third.FocusControl: Component Ohter.A not found"});
  auto* other = New<TStoredForm>(Application());
  EXPECT_EQ(form->Second->FocusControl(), other->FindComponent("A"));
}

class TMadeForm : public TForm {
  PUBLISHED_CLASS(TMadeForm, TForm)
 public:
  TLabel* Made = nullptr;
  void FormCreate(TObject*) { Made = New<TLabel>(this); }
};
std::span<const Published> TMadeForm::PublishedItems() {
  static constexpr Published items[] = {FIELD(Made), METHOD(FormCreate)};
  return items;
}

TEST_F(FormTest, CodeMayMakeWhatADescriptionLeavesOut) {
  RegisterForm(TMadeForm::Class(), "Main: TMadeForm { OnCreate = FormCreate  Visible = True }");
  const auto* form = New<TMadeForm>(Application());
  EXPECT_TRUE(form->Made);
  EXPECT_TRUE(form->Showing());
}

// Those of a description were chosen with plain edges, whatever frame the desktop has.
TEST_F(FormTest, ASizeThatCodeSetsIsTheWindows) {
  RegisterForm(TStoredForm::Class(), "Stored: TStoredForm { Width = 320  Height = 240 }");
  auto* first = New<TStoredForm>(Application());
  first->Show();
  EXPECT_EQ(first->ClientRect(), (TRect{0, 0, 312, 232}));
  const std::string description = DescribeForm(first);
  EXPECT_NE(description.find("Width = 320"), description.npos) << description;
  EXPECT_NE(description.find("Height = 240"), description.npos) << description;
  // A program that keeps its place sets it before the window is there.
  first->SetBounds(50, 60, 400, 300);
  const TRect place = first->BoundsRect();
  const TRect client = first->ClientRect();
  Free(first);
  for (const ClassRef<TForm> each : {ClassRef<TForm>(TStoredForm::Class()), TForm::Class()}) {
    TForm* next = each.New(Application());
    next->SetBoundsRect(place);
    next->Show();
    Application()->ProcessMessages();
    EXPECT_EQ(next->BoundsRect(), place) << each.Name();
    EXPECT_EQ(next->ClientRect(), client) << each.Name();
  }
}

TEST_F(FormTest, AnchorsHoldFromTheDescriptionOn) {
  for (TClass each : std::initializer_list<TClass>{TPanel::Class(), TButton::Class()})
    RegisterClass(each.As<TPersistent>());
  // The panels were larger when the form was drawn.
  RegisterForm(TStoredForm::Class(), R"(Stored: TStoredForm {
  Width = 320  Height = 240
  Outer: TPanel {
    Left = 0  Top = 0  Width = 500  Height = 400  Align = alClient
    OnResize = Resized
    Inner: TPanel {
      Left = 0  Top = 300  Width = 500  Height = 100  Align = alBottom
      Corner: TButton {
        Left = 410  Top = 60  Width = 80  Height = 30  Anchors = [akRight, akBottom]
      }
      Wide: TButton {
        Left = 10  Top = 10  Width = 480  Height = 30  Anchors = [akLeft, akTop, akRight]
      }
    }
  }
}
)");
  auto* stored = New<TStoredForm>(Application());
  const auto check = [&] {
    auto* inner = static_cast<TPanel*>(stored->FindComponent("Inner"));
    const TRect corner = static_cast<TButton*>(stored->FindComponent("Corner"))->BoundsRect();
    const TRect wide = static_cast<TButton*>(stored->FindComponent("Wide"))->BoundsRect();
    EXPECT_EQ(inner->Width(), stored->ClientWidth() - 2);  // inside the bevel
    EXPECT_EQ(corner, Bounds(inner->Width() - 90, 60, 80, 30));
    EXPECT_EQ(wide, Bounds(10, 10, inner->Width() - 20, 30));
  };
  check();
  stored->Show();
  check();
  // The first layout is told as well.
  EXPECT_EQ(stored->lastSize, stored->ClientRect());
  stored->SetWidth(777);
  check();
}

TEST_F(FormTest, AnchorsAreStoredWithEveryAlign) {
  RegisterClass(TPanel::Class());
  for (const TAlign align : {alNone, alTop, alClient})
    for (const TAnchors anchors : {TAnchors{akLeft, akTop}, {akLeft, akTop, akRight}, {}}) {
      const auto panel = MakeOwned<TPanel>(nullptr);
      panel->SetAlign(align);
      panel->SetAnchors(anchors);
      const Owned<TPanel> read(As<TPanel>(ReadForm(DescribeForm(panel.get()), nullptr)));
      EXPECT_EQ(read->Anchors(), anchors) << DescribeForm(panel.get());
    }
}

TEST_F(FormTest, ShortcutsReachTheMenuBeforeTheControl) {
  auto* edit = New<TEdit>(form);
  edit->SetParent(form);
  edit->SetFocus();
  auto* menu = New<TMainMenu>(form);
  auto* top = New<TMenuItem>(menu);
  menu->Items()->Add(top);
  auto* item = New<TMenuItem>(menu);
  item->SetName("Save");
  item->SetShortCut(TextToShortCut("Ctrl+S"));
  item->OnClick = TNotifyEvent::Of<&Handler::Log>(handler.get());
  top->Add(item);
  form->SetMenu(menu);
  const auto press = [&](int key) {
    display().HoldKeys({.control = true});
    display().TypeKey(key);
    display().HoldKeys({});
    Application()->ProcessMessages();
  };
  press('S');
  press('T');
  EXPECT_EQ(handler->log, "Save");
  top->SetEnabled(false);
  press('S');
  EXPECT_EQ(handler->log, "Save");
  EXPECT_EQ(edit->Text(), "");
}

// A draft that is stored when one leaves the window would become empty.
TEST_F(FormTest, AFormThatIsFreedTellsSoWhileItsFieldsAreThere) {
  auto* pad = New<TEdit>(form);
  pad->SetText("kept");
  pad->SetParent(form);
  handler->action = [&](TObject*) { EXPECT_EQ(pad->Text(), "kept"); };
  form->SetName("Form");
  form->OnDeactivate = form->OnDestroy = TNotifyEvent::Of<&Handler::Log>(handler.get());
  form->OnClose = {form, [](TObject*, TObject*, TCloseAction& action) { action = caFree; }};
  form->Close();
  EXPECT_FALSE(form->Visible());  // so tells a "Close all" whether the window has refused
  Application()->ProcessMessages();
  EXPECT_EQ(handler->log, "Form Form");
}

// Their handlers write in its fields.
TEST_F(FormTest, ToolWindowsLeaveTheScreenWhileTheirOwnersFieldsAreThere) {
  for (const bool isToolActive : {false, true}) {
    auto* main = New<TForm>(nullptr);
    auto* status = New<TEdit>(main);
    status->SetParent(main);
    main->Show();
    TForm* tools[2];
    for (TForm*& tool : tools) {
      tool = New<TForm>(main);
      tool->SetName(&tool == tools ? "First" : "Second");
      tool->Show();
    }
    (isToolActive ? tools[0] : main)->SetFocus();
    Application()->ProcessMessages();
    const ObjectLink link(status);
    handler->action = [&](TObject*) { EXPECT_TRUE(link); };
    for (TForm* tool : tools) {
      tool->OnActivate = tool->OnDeactivate = TNotifyEvent::Of<&Handler::Log>(handler.get());
      tool->OnDestroy = {tool, [](TObject* self, TObject*) {
                           EXPECT_FALSE(IsWindowVisible(As<TForm>(self)->WindowHandle()));
                         }};
    }
    Free(main);
    EXPECT_EQ(std::exchange(handler->log, {}), isToolActive ? "First" : "");
  }
}

// A program may keep one in a variable of its own.
TEST_F(DesktopTest, AFormMayOutliveTheLibrary) {
  TForm* form = nullptr;
  {
    const UnitRun units(ControlUnits());
    form = New<TForm>(nullptr);
    form->Show();
  }
  Free(form);
  EXPECT_FALSE(GetTopWindow({}));
}

// A main window that hides takes its tools along; as the program ends, they have gone before it.
TEST_F(FormTest, FreeingAFormIsNoHiding) {
  form->OnHide = TNotifyEvent::Of<&Handler::Log>(handler.get());
  Free(form);
  EXPECT_EQ(handler->log, "");
}

TEST_F(FormTest, AFormMayFreeItselfWhenItCloses) {
  const ObjectLink link(form);
  handler->action = [this](TObject*) { Free(form); };
  form->OnClose = {handler.get(), [](TObject* self, TObject* sender, TCloseAction&) {
                     static_cast<Handler*>(self)->Log(sender);
                   }};
  form->Close();
  EXPECT_FALSE(link);
}

// It stores in OnClose what was typed, once.
TEST_F(FormTest, AWindowThatClosesAsItIsLeftIsToldOnce) {
  auto* quick = New<TForm>(Application());
  quick->SetName("Quick");
  quick->OnDeactivate = {quick,
                         [](TObject* self, TObject*) { static_cast<TForm*>(self)->Close(); }};
  quick->OnClose = {handler.get(), [](TObject* self, TObject* sender, TCloseAction&) {
                      static_cast<Handler*>(self)->Log(sender);
                    }};
  form->Show();
  for (const bool byCode : {true, false}) {
    handler->log.clear();
    quick->Show();
    byCode ? quick->Close() : form->SetFocus();
    Application()->ProcessMessages();
    EXPECT_FALSE(quick->Visible());
    EXPECT_EQ(handler->log, "Quick") << byCode;
  }
}

// 'Please wait', where the main window reads its list again as it is active again.
TEST_F(FormTest, AWindowThatIsShownAgainAsItClosesCanBeClosed) {
  auto* wait = New<TForm>(Application());
  handler->action = [=](TObject*) {
    wait->Show();
    Application()->ProcessMessages();
    wait->Close();
  };
  form->Show();
  wait->Show();
  Application()->ProcessMessages();
  form->OnActivate = TNotifyEvent::Of<&Handler::Log>(handler.get());
  wait->Close();
  Application()->ProcessMessages();
  EXPECT_FALSE(wait->Visible());
}

// A list and its details: the program crashed.
TEST_F(FormTest, TwoWindowsMayCloseEachOther) {
  auto* details = New<TForm>(Application());
  details->SetName("Details");
  form->SetName("List");
  handler->action = [&](TObject* closed) { (closed == form ? details : form)->Close(); };
  for (TForm* each : {form, details}) {
    each->OnClose = {handler.get(), [](TObject* self, TObject* sender, TCloseAction&) {
                       static_cast<Handler*>(self)->Log(sender);
                     }};
    each->Show();
  }
  details->Close();
  EXPECT_FALSE(form->Visible() || details->Visible());
  EXPECT_EQ(handler->log, "Details List");
}

TEST_F(FormTest, ItsOwnCursorIsSeenAtOnce) {
  form->Show();
  display().MoveMouse(form->ClientToScreen({5, 5}));
  Application()->ProcessMessages();
  const HCURSOR arrow = GetCursor();
  form->SetCursor(crHourGlass);
  EXPECT_NE(GetCursor(), arrow);
  form->SetCursor(crDefault);
  EXPECT_EQ(GetCursor(), arrow);
}

}  // namespace
