#include "CustomizingTest.h"

#include "Input.h"
#include "ReferencePicture.h"
#include "TBitmap.h"
#include "TCheckBox.h"
#include "TdxBarCombo.h"
#include "TdxBarManagerCategories.h"

namespace {

TEST_F(CustomizingTest, CommandsAreDraggedFromTheListAndBetweenBars) {
  TdxBar* other = AddBar("Other");
  Application()->ProcessMessages();
  OpenWindow();
  ClickTab(1);
  const TPoint place = Before(save);
  MoveTo(Row("Help"));
  display().PressButton();
  display().ReleaseButton();
  display().PressButton();  // at once again
  display().WhenIdle([=, this] { display().MoveMouse(place); });
  display().WhenIdle([this] { display().ReleaseButton(); });
  Application()->ProcessMessages();
  EXPECT_EQ(Links(tools), "More Open Help Save");
  DragTo(Middle(save), Before(open));
  EXPECT_EQ(Links(tools), "More Save Open Help");
  const TPoint empty = other->Control()->ClientToScreen({4, 4});
  DragTo(Middle(open), empty);
  EXPECT_EQ(Links(tools), "More Save Help");
  EXPECT_EQ(Links(other), "Open");
  // Into a menu, which opens on the way.
  DragOver(Middle(open), {Middle(menu), {Middle(menu).X, Middle(menu).Y + 30}});
  EXPECT_EQ(Links(menu), "Print Open");
  // A bar that takes nothing does not swallow it.
  other->SetAllowCustomizing(false);
  DragTo(Middle(save), other->Control()->ClientToScreen({4, 4}));
  EXPECT_EQ(Links(tools), "More Save Help");
  // Out of all.
  DragTo(Middle(save), form->ClientToScreen({200, 250}));
  EXPECT_EQ(Links(tools), "More Help");
  EXPECT_TRUE(save);
}

TEST_F(CustomizingTest, AnOpenMenuIsCustomizedLikeABar) {
  OpenWindow();
  ClickAt(Middle(menu));
  DragTo(Middle(print), Before(open));
  EXPECT_EQ(Links(menu), "");
  EXPECT_EQ(Links(tools), "More Print Open Save");
  // A menu can't go into itself.
  DragOver(Middle(menu), {Middle(save), {Middle(menu).X, Middle(menu).Y + 25}});
  EXPECT_EQ(Links(tools), "More Print Open Save");
}

TEST_F(CustomizingTest, AnOpenMenuStaysWhileItsBarChangesAndClosesByAPress) {
  OpenWindow();
  ClickAt(Middle(menu));
  save->SetCaption("Keep");
  Application()->ProcessMessages();
  EXPECT_TRUE(menu->ItemLinks()->BarControl());
  display().Advance(1000);
  ClickAt(Middle(menu));
  EXPECT_FALSE(menu->ItemLinks()->BarControl());
}

TEST_F(CustomizingTest, CtrlCopiesEscCancelsAndASmallPullMakesGroups) {
  OpenWindow();
  display().HoldKeys({.control = true});
  DragTo(Middle(open), Behind(save));
  display().HoldKeys({});
  EXPECT_EQ(Links(tools), "More Open Save Open");
  display().Advance(1000);
  MoveTo(Middle(save));
  display().PressButton();
  display().WhenIdle([&] { display().MoveMouse(Before(open)); });
  display().WhenIdle([&] { display().TypeKey(VK_ESCAPE); });
  Application()->ProcessMessages();
  display().ReleaseButton();
  EXPECT_EQ(Links(tools), "More Open Save Open");
  const TPoint middle = Middle(save);
  DragTo(middle, {middle.X + 9, middle.Y});
  EXPECT_EQ(Links(tools), "More Open | Save Open");
  const TPoint moved = Middle(save);
  DragTo(moved, {moved.X - 9, moved.Y});
  EXPECT_EQ(Links(tools), "More Open Save Open");
}

// The hands do in the dialog what they are told before it opens.
TEST_F(CustomizingTest, ToolbarsAreMadeRenamedHiddenAndDeleted) {
  OpenWindow();
  display().WhenIdle([&] { Press("Mine<enter>"); });
  ClickButton("&New...");
  TdxBar* mine = manager->BarByCaption("Mine");
  ASSERT_TRUE(mine);
  display().WhenIdle([&] { Press("Yours<enter>"); });
  ClickButton("R&ename...");
  EXPECT_EQ(mine->Caption(), "Yours");
  const TPoint row = Row("Yours");
  ClickAt({row.X - 55, row.Y});
  EXPECT_FALSE(mine->Visible());
  Press("<space>");
  EXPECT_TRUE(mine->Visible());
  display().WhenIdle([&] { Press("<enter>"); });
  Press("<del>");
  EXPECT_FALSE(manager->BarByCaption("Yours"));
  Press("<esc>");
  EXPECT_FALSE(ActiveCustomizationForm());
  EXPECT_FALSE(manager->IsCustomizing());
}

TEST_F(CustomizingTest, AToolbarOfTheProgramStays) {
  OpenWindow();
  ClickAt(Row(tools->Caption()));
  EXPECT_FALSE(Find<TButton>(window, "R&ename...")->Enabled());
  display().WhenIdle([&] { Press("<enter>"); });
  Press("<del>");
  EXPECT_EQ(manager->BarByCaption("Tools"), tools);
}

TEST_F(CustomizingTest, ACommandHasAMenuOfItsOwn) {
  OpenWindow();
  ClickAt(Middle(open), 2);
  EXPECT_TRUE(MatchesPicture(Picture(GetActiveBarControl()), "ui/bars/customizing/link.png"));
  const auto choose = [&](TdxBarItem* item, const char* caption) {
    ClickAt(Middle(item), 2);
    TdxBarItemLinks* entries = GetActiveBarControl()->ItemLinks();
    for (int i = 0; i < entries->Count(); ++i)
      if (entries->Item(i)->Caption() == caption) return ClickAt(Middle(entries->Item(i)->Item()));
    FAIL() << caption;
  };
  choose(open, "&Name:");
  Press("<^a>Fetch<enter>");
  EXPECT_EQ(Links(tools), "More Fetch Save");
  choose(save, "Begin a &Group");
  EXPECT_EQ(Links(tools), "More Fetch | Save");
  choose(save, "&Text Only (Always)");
  EXPECT_EQ(save->GetLink(0)->UserPaintStyle(), psCaption);
  choose(open, "&Reset");
  choose(save, "&Delete");
  EXPECT_EQ(Links(tools), "More Open");
}

TEST_F(CustomizingTest, ByItsMarkAToolbarShowsAndHidesCommands) {
  const auto picture = MakeOwned<TBitmap>();
  picture->SetSize(16, 16);
  picture->Canvas()->Brush()->SetColor(clGreen);
  picture->Canvas()->FillRect({2, 2, 14, 14});
  save->SetGlyph(picture.get());
  save->SetPaintStyle(psCaptionGlyph);
  print->SetGlyph(picture.get());
  tools->ItemLinks()->AddItem(print)->SetVisible(false);
  Application()->ProcessMessages();
  const auto openMenu = [&] {
    const TRect mark = tools->Control()->GetMarkRectOnScreen();
    ClickAt({(mark.Left + mark.Right) / 2, (mark.Top + mark.Bottom) / 2});
    TCustomdxBarControl* popup = tools->Control()->ChildBar();
    ClickAt(Middle(popup->ItemLinks()->Item(0)->Item()));
  };
  openMenu();
  TdxBarItemLinks* entries = GetActiveBarControl()->ItemLinks();
  EXPECT_TRUE(MatchesPicture(Shot(300, 260), "ui/bars/customizing/quick.png"));
  ASSERT_EQ(entries->Item(1)->Caption(), "Open");
  ClickAt(Middle(entries->Item(1)->Item()));
  EXPECT_FALSE(open->GetLink(0)->Visible());
  ASSERT_TRUE(GetActiveBarControl());
  EXPECT_EQ(GetActiveBarControl()->ItemLinks(), entries);
  ClickAt(Middle(entries->Item(1)->Item()));
  EXPECT_TRUE(open->GetLink(0)->Visible());
  ClickAt(form->ClientToScreen({300, 250}));
  EXPECT_FALSE(GetActiveBarControl());
}

TEST_F(CustomizingTest, TheHelpButtonComesWithItsPicture) {
  OpenWindow();
  EXPECT_FALSE(Find<TButton>(window, "?"));
  manager->SetShowHelpButton(true);
  Application()->ProcessMessages();
  TButton* help = Find<TButton>(window, "?");
  ASSERT_TRUE(help);
  TBitmap* glyph = manager->HelpButtonGlyph();
  glyph->SetSize(8, 8);
  glyph->Canvas()->Brush()->SetColor(clRed);
  glyph->Canvas()->FillRect({1, 1, 7, 7});
  Application()->ProcessMessages();
  EXPECT_EQ(help->Caption(), "");
  EXPECT_EQ(Picture(help).Row(help->Height() / 2)[help->Width() / 2] & 0xFFFFFF, 0xFF0000u);
  int calls = 0;
  manager->OnHelpButtonClick = Do([&](TObject*) {
    ++calls;
    Free(manager);
  });
  Click(help);
  EXPECT_EQ(calls, 1);
  EXPECT_FALSE(ActiveCustomizationForm());
}

TEST_F(CustomizingTest, OptionsCountAtOnce) {
  OpenWindow();
  ClickTab(2);
  const auto toggle = [&](const char* caption) { Click(Find<TCheckBox>(window, caption)); };
  toggle("Show Tool&Tips on toolbars");
  EXPECT_FALSE(manager->ShowHint());
  EXPECT_FALSE(Find<TCheckBox>(window, "Show s&hortcut keys in ToolTips")->Enabled());
  toggle("&Large icons");
  EXPECT_TRUE(manager->ImageOptions()->LargeIcons());
  toggle("Me&nus show recently used commands first");
  EXPECT_FALSE(manager->MenusShowRecentItemsFirst());
  EXPECT_TRUE(manager->ShowFullMenusAfterDelay());
  EXPECT_TRUE(MatchesPicture(Picture(window), "ui/bars/customizing/options.png"));
  manager->SetStyle(bmsStandard);
  Application()->ProcessMessages();
  EXPECT_FALSE(Find<TCheckBox>(window, "Me&nus show recently used commands first"));
}

TEST_F(CustomizingTest, AFieldIsSizedByItsBorderOnceItIsSelected) {
  auto* field = Add<TdxBarCombo>(tools, "Find");
  field->SetCategory(0);
  Application()->ProcessMessages();
  OpenWindow();
  ClickAt(Middle(field));
  EXPECT_FALSE(field->GetFocusedLink());
  const TPoint border = Behind(field);
  MoveTo(border);
  EXPECT_EQ(GetCursor(), LoadCursor(IDC_SIZEWE));
  DragTo(border, {border.X + 50, border.Y});
  EXPECT_EQ(field->GetLink(0)->UserWidth(), 147);
  EXPECT_EQ(field->Width(), 100);
}

// What a program does when a link comes or goes.
TEST_F(CustomizingTest, HandlersMayFreeWhatIsDragged) {
  struct Remover : TObject {
    void Run(TdxBarManager*, TdxBarItemLink*) { std::exchange(action, {})(); }
    std::function<void()> action;
  };
  const Owned<Remover> remover(New<Remover>());
  TdxBar* other = AddBar("Other");
  Application()->ProcessMessages();
  OpenWindow();
  const auto event = TdxBarItemLinkEvent::Of<&Remover::Run>(remover.get());
  manager->OnItemLinkAdd = event;
  remover->action = [&] {
    manager->OnItemLinkAdd = {};
    Free(other);
  };
  DragTo(Middle(open), other->Control()->ClientToScreen({4, 4}));
  EXPECT_FALSE(other);
  EXPECT_EQ(Links(tools), "More Open Save");
  manager->OnItemLinkAdd = event;
  remover->action = [&] { Free(form); };
  DragTo(Middle(save), Before(open));
  EXPECT_FALSE(form);
  EXPECT_FALSE(ActiveCustomizationForm());
  EXPECT_FALSE(GetCapture());
}

// The program may end all of it whenever it is told of something.
TEST_F(CustomizingTest, EachOfItsEventsMayFreeTheForm) {
  struct Remover : TObject {
    void Popup(TdxBarManager*, TdxBarItemLinks*) { Free(*form); }
    void Link(TdxBarManager*, TdxBarItemLink*) { Free(*form); }
    void Bar(TdxBarManager*, TdxBar*) { Free(*form); }
    void Window(TObject*) { Free(*form); }
    TForm** form;
  };
  const Owned<Remover> remover(New<Remover>());
  remover->form = &form;
  const auto popup = TdxBarShowPopupEvent::Of<&Remover::Popup>(remover.get());
  const auto link = TdxBarItemLinkEvent::Of<&Remover::Link>(remover.get());
  const auto bar = TdxBarEvent::Of<&Remover::Bar>(remover.get());
  const auto shown = TNotifyEvent::Of<&Remover::Window>(remover.get());
  const auto choose = [&](int entry) {
    ClickAt(Middle(open), 2);
    ClickAt(Middle(GetActiveBarControl()->ItemLinks()->Item(entry)->Item()));
  };
  const std::function<void()> deeds[] = {
      [&] {
        manager->OnShowToolbarsPopup = popup;
        ClickAt(Middle(open), 2);
      },
      [&] {
        manager->OnShowCustomizingForm = shown;
        manager->Customizing(true);
      },
      [&] {
        OpenWindow();
        manager->OnHideCustomizingForm = shown;
        ClickButton("Close");
      },
      [&] {
        OpenWindow();
        manager->OnShowCustomizingPopup = popup;
        ClickAt(Middle(open), 2);
      },
      [&] {
        OpenWindow();
        manager->OnItemLinkDelete = link;
        choose(1);
      },
      [&] {
        OpenWindow();
        choose(2);
        manager->OnItemLinkChange = link;
        Press("x<enter>");
      },
      [&] {
        OpenWindow();
        manager->OnItemLinkChange = link;
        choose(7);
      },
      [&] {
        OpenWindow();
        manager->OnItemLinkDelete = link;
        DragTo(Middle(open), form->ClientToScreen({200, 200}));
      },
      [&] {
        AddBar("Other");  // the last one that is seen stays
        OpenWindow();
        manager->OnBarVisibleChange = bar;
        ClickAt({Row("Tools").X - 55, Row("Tools").Y});
      },
      [&] {
        AddBar("Other");
        tools->SetUsersOwn(true);  // or nobody could delete it
        OpenWindow();
        manager->OnBarDelete = bar;
        ClickAt(Row("Tools"));
        display().WhenIdle([&] { Press("<enter>"); });
        Press("<del>");
      },
      [&] {
        OpenWindow();
        manager->OnBarAdd = bar;
        display().WhenIdle([&] { Press("Mine<enter>"); });
        ClickButton("&New...");
      },
  };
  for (const auto& deed : deeds) {
    deed();
    EXPECT_FALSE(form) << &deed - deeds;
    Application()->ProcessMessages();
    EXPECT_FALSE(ActiveCustomizationForm());
    Free(form);
    TearDown();
    SetUp();
  }
}

TEST_F(CustomizingTest, TheWindowComesAndGoesWithItsForm) {
  display().DoubleClick(form->ClientToScreen({350, 10}));  // beside the bar
  Application()->ProcessMessages();
  window = ActiveCustomizationForm();
  ASSERT_TRUE(window);
  form->Hide();
  EXPECT_FALSE(IsWindowVisible(window->WindowHandle()));
  form->Show();
  EXPECT_TRUE(IsWindowVisible(window->WindowHandle()));
  Free(manager);
  Application()->ProcessMessages();
  EXPECT_FALSE(ActiveCustomizationForm());
  manager = New<TdxBarManager>(form);
  manager->Customizing(true);
  EXPECT_TRUE(ActiveCustomizationForm());
  Free(form);
  Application()->ProcessMessages();
  EXPECT_FALSE(ActiveCustomizationForm());
}

TEST_F(CustomizingTest, CommandsLookAsTheBarsDo) {
  auto* find = Add<TdxBarEdit>(tools, "Find");
  find->SetCategory(0);
  find->SetText("Astra");
  Add<TdxBarCombo>(tools, "Satellite")->SetCategory(0);
  OpenWindow();
  ClickTab(1);
  PixelImage sheet(4 * 230, 180, 24);
  int left = 0;
  for (const TdxBarManagerStyle style : {bmsStandard, bmsFlat, bmsXP, bmsOffice11}) {
    manager->SetStyle(style);
    Application()->ProcessMessages();
    const PixelImage list = Picture(Find<CustomizingList>(window));
    for (int y = 0; y < std::min(list.height, 180); ++y)
      std::copy_n(list.Row(y), std::min(list.width, 225), sheet.Row(y) + left);
    left += 230;
  }
  EXPECT_TRUE(MatchesPicture(sheet, "ui/bars/customizing/looks.png"));
}

TEST_F(CustomizingTest, AMarkShowsWhereACommandWillStand) {
  OpenWindow();
  ClickTab(1);
  MoveTo(Row("Help"));
  display().PressButton();
  display().MoveMouse(Behind(open));
  PixelImage shown;
  display().WhenIdle([&] {
    shown = Shot(860, 410);
    display().ReleaseButton();
  });
  Application()->ProcessMessages();
  EXPECT_TRUE(MatchesPicture(shown, "ui/bars/customizing/drag.png"));
}

// A command may show a reading, which changes all the time.
TEST_F(CustomizingTest, WhoHasScrolledStaysThereWhileCaptionsChange) {
  for (int i = 0; i < 40; ++i) {
    auto* command = New<TdxBarButton>(form);
    command->SetCaption("Command " + std::to_string(i));
    command->SetCategory(0);
  }
  OpenWindow();
  ClickTab(1);
  ClickAt(Row("Help"));
  auto* commands = Find<CustomizingList>(window);
  commands->SetTopIndex(20);
  save->SetCaption("Saved");
  Application()->ProcessMessages();
  EXPECT_GE(commands->Items()->IndexOf("Saved"), 0);
  EXPECT_EQ(commands->TopIndex(), 20);
  EXPECT_EQ(commands->Items()->Get(commands->ItemIndex()), "Help");
}

TEST_F(CustomizingTest, ANewCategoryIsListed) {
  OpenWindow();
  ClickTab(1);
  manager->Categories()->Add("Tools of mine");
  Application()->ProcessMessages();
  EXPECT_GE(Find<CustomizingListBox>(window)->Items()->IndexOf("Tools of mine"), 0);
}

}  // namespace
