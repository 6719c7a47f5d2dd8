#include <map>

#include "BarLookups.h"
#include "Input.h"
#include "MessageBox.h"
#include "SeamsTest.h"
#include "Seeds.h"
#include "TAction.h"
#include "TButton.h"
#include "TLabel.h"
#include "TMemo.h"
#include "TMenuItem.h"
#include "TcxComboBox.h"
#include "TcxMemo.h"
#include "TcxSpinEdit.h"
#include "TdxBarCombo.h"
#include "TdxBarControlContainerItem.h"
#include "TdxBarDateCombo.h"
#include "TdxBarEdit.h"
#include "TdxBarNavigationController.h"
#include "TdxBarSpinEdit.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonTab.h"
#include "TdxRibbonTabsViewInfo.h"
#include "TdxRibbonViewInfo.h"
#include "WhereLettersGo.h"
#include "WindowRoutines.h"
#include "cxGrid.h"

namespace {

enum Kind { OnForm, Docked, Floating, Ribbon, OwnFrame, InDialog, kKinds };
constexpr const char* kKindNames[] = {"on a form", "on a toolbar",        "on a floating toolbar",
                                      "on a ribbon", "on a framed ribbon", "in a dialog"};

// Something that takes text.
struct Field {
  std::string name;
  const char* first;
  const char* letters;
  bool isOnBar;
  std::function<TPoint()> place;
  std::function<bool()> hasKeyboard;
  std::function<std::string()> text;
};

// Somebody types, something comes between, and he types on. All letters go where they belong, and
// none runs a command. SEEDS=80 tries everything.
class TypingOnTest : public SeamsTest, public testing::WithParamInterface<unsigned> {
 protected:
  struct Way {
    const char* name;
    Between between;
    void (TypingOnTest::*come)();
    std::vector<Kind> only = {};
  };
  static const std::vector<Way>& Ways();

  void SetUp() override {
    SeamsTest::SetUp();
    expectErrors = true;
  }

  // --- The window ---
  template <class T>
  T* Put(TWinControl* parent, int top, int height = 23) {
    T* control = New<T>(window);
    control->SetBounds(10, top, 150, height);
    control->SetParent(parent);
    return control;
  }
  void AddField(const std::string& name, TWinControl* control, const char* letters = "abc") {
    fields.push_back({name, letters[0] == 'a' ? "xyz" : "34", letters, false, [this, control] { return Middle(control); },
                      [control] {
                        return control->HandleAllocated() &&
                               IsSameOrChildWindow(control->WindowHandle(), GetFocus());
                      },
                      [control] {
                        const HWND window = control->WindowHandle();
                        const HWND focus = GetFocus();
                        return GetWindowText(IsSameOrChildWindow(window, focus) ? focus : window);
                      }});
  }
  template <class T>
  T* AddField(TdxBarItemLinks* links, const char* first = "xyz", const char* letters = "abc") {
    T* item = Add<T>(links, T::Class().Name().substr(6).data());
    fields.push_back({std::string(T::Class().Name()), first, letters, true,
                      [this, item] { return Middle(item); },
                      [item] { return item->GetFocusedLink() != nullptr; },
                      [item] { return item->CurText(); }});
    return item;
  }

  void FillForm(TWinControl* parent, int top) {
    document = Put<TMemo>(parent, top, 60);
    AddField("TMemo", document);
    edit = Put<TEdit>(parent, top + 65);
    AddField("TEdit", edit);
    AddField("TcxComboBox", Put<TcxComboBox>(parent, top + 90));
    if (kind == Docked || kind == Floating) return;
    AddField("TcxMemo", Put<TcxMemo>(parent, top + 115, 40));
    AddField("TcxSpinEdit", Put<TcxSpinEdit>(parent, top + 160), "12");
    auto* grid = Put<TcxGrid>(parent, top + 185, 70);
    auto* view = New<TcxGridTableView>(window);
    grid->AddChildComponent(view);
    auto* level = New<TcxGridLevel>(window);
    grid->AddChildComponent(level);
    level->SetGridView(view);
    view->CreateColumn();
    view->DataController()->SetRecordCount(3);
    AddField("TcxGrid", grid);
    fields.back().place = [grid] { return grid->ClientToScreen({40, 30}); };
  }

  // Plain letters would run these, if anybody took them for access keys.
  void AddButtons(TWinControl* parent, int top) {
    for (const char* caption : {"&Apply", "&Back", "&Close", "&1", "&2"}) {
      auto* button = Put<TButton>(parent, top);
      button->SetLeft(180);
      top += 28;
      button->SetCaption(caption);
      button->OnClick = Do([this](TObject* sender) {
        ran += static_cast<TButton*>(sender)->Caption();
      });
    }
  }
  TdxBarButton* AddRunning(TdxBarItemLinks* links, const char* caption) {
    TdxBarButton* button = Add(links, caption);
    button->OnClick = Do([this](TObject* sender) {
      ran += static_cast<TdxBarButton*>(sender)->Caption();
    });
    return button;
  }
  void AddCommands(TdxBarItemLinks* links) {
    for (const char* caption : {"&Bold", "&Attach", "&Cut", "&1", "&2"}) AddRunning(links, caption);
    count = Add(links, "Count");
    ask = Add(links, "Ask");
    count->SetShortCut(ShortCut(VK_F6, {}));
    ask->SetShortCut(ShortCut(VK_F5, {}));
    count->OnClick = Do([this](TObject*) { ++counted; });
    ask->OnClick = Do([](TObject*) { ShowMessage("Done"); });
  }
  void AddBarFields(TdxBarItemLinks* links) {
    AddField<TdxBarEdit>(links);
    AddField<TdxBarCombo>(links)->Items()->Add("Astra");
    AddField<TdxBarSpinEdit>(links, "34", "12");
    AddField<TdxBarDateCombo>(links, "4/5/20", "12");
    auto* hosted = Put<TEdit>(window, 0);
    Add<TdxBarControlContainerItem>(links, "Hosted")->SetControl(hosted);
    AddField("hosted TEdit", hosted);
  }
  void AddFileMenu(TdxBarItemLinks* links) {
    file = Add<TdxBarSubItem>(links, "&File");
    auto* entry = Add(file, "&New");
    entry->OnClick = Do([this](TObject*) { ++counted; });
  }

  void AddBars() {
    TdxBar* menu = AddBar("Menu");
    menu->SetIsMainMenu(true);
    AddFileMenu(menu->ItemLinks());
    AddCommands(AddBar("Commands")->ItemLinks());
    bar = AddBar("Fields");
    AddBarFields(bar->ItemLinks());
    if (kind != Floating) return;
    bar->SetFloatLeft(700);
    bar->SetFloatTop(500);
    bar->SetDockingStyle(dsNone);
  }
  TdxBar* AddGroup(TdxRibbonTab* tab, const char* caption) {
    TdxBar* group = manager->Bars()->Add();
    group->SetCaption(caption);
    tab->Groups()->AddGroup()->SetToolBar(group);
    return group;
  }
  void AddRibbon() {
    ribbon = New<TdxCustomRibbon>(window);
    ribbon->SetBarManager(manager);
    ribbon->SetParent(window);
    for (const char* caption : {"&Home", "&Insert"}) {
      TdxRibbonTab* tab = ribbon->Tabs()->Add();
      tab->SetCaption(caption);
      TdxBar* group = AddGroup(tab, "Commands");
      if (ribbon->TabCount() == 2) {
        Add(group, "Other");
        continue;
      }
      AddFileMenu(group->ItemLinks());
      AddCommands(group->ItemLinks());
      bar = AddGroup(tab, "Fields");
      AddBarFields(bar->ItemLinks());
    }
    for (int i = 0; i < manager->Bars()->ItemCount(); ++i)
      manager->Bars()->Item(i)->SetVisible(true);
    ribbon->SetSupportNonClientDrawing(kind == OwnFrame);
  }

  void Open(Kind which) {
    kind = which;
    fields.clear();
    ribbon = nullptr;
    bar = nullptr;
    file = nullptr;
    window = kind == OwnFrame ? New<TdxRibbonHostForm>(&TdxRibbonHostForm::CreateNew, Application())
                              : New<TForm>(Application());
    form = window;
    window->SetBounds(40, 40, 900, 560);
    if (kind == OnForm || kind == InDialog) {
      auto* actions = New<TActionList>(window);
      const std::pair<int, std::function<void(TObject*)>> commands[] = {
          {VK_F5, [](TObject*) { ShowMessage("Done"); }}, {VK_F6, [this](TObject*) { ++counted; }}};
      for (const auto& [key, deed] : commands) {
        auto* action = New<TAction>(window);
        action->SetActionList(actions);
        action->SetShortCut(ShortCut(static_cast<std::uint16_t>(key), {}));
        action->OnExecute = Do(deed);
      }
    } else {
      manager = New<TdxBarManager>(window);
      manager->SetStyle(bmsXP);
      kind == Ribbon || kind == OwnFrame ? AddRibbon() : AddBars();
    }
    const int top = kind == OnForm || kind == InDialog ? 10 : kind == Docked ? 110 : 180;
    FillForm(window, top);
    AddButtons(window, top);
    label = New<TLabel>(window);
    label->SetBounds(400, top, 50, 20);
    label->SetCaption("Label");
    label->SetParent(window);
    other = New<TForm>(Application());
    other->SetBounds(1000, 40, 200, 100);
    Put<TEdit>(other, 10);
    other->Show();
    window->SetActiveControl(document);
    if (kind != InDialog) window->Show();
    Application()->ProcessMessages();
  }
  void Close() {
    while (Screen()->FormCount() > 0) Free(Screen()->Forms(0));
    Application()->ProcessMessages();
  }

  // --- What people do ---
  // Whatever loop it opens is left by this key.
  void Answering(int key, const std::function<void()>& action) {
    const auto isOpen = std::make_shared<bool>(true);
    AnswerLater(key, isOpen);
    action();
    Application()->ProcessMessages();
    *isOpen = false;
  }
  void AnswerLater(int key, const std::shared_ptr<bool>& isOpen) {
    display().WhenIdle([this, key, isOpen] {
      if (!*isOpen) return;
      AnswerLater(key, isOpen);
      display().TypeKey(key);
    });
  }
  void Message() { Answering(VK_RETURN, [&] { Press("<f5>"); }); }
  void Command() { Press("<f6>"); }
  void ClickCommand() { Click(count); }
  void ClickAsking() { Answering(VK_RETURN, [&] { Click(ask); }); }
  // Until the keyboard is the form's again.
  void Escape() {
    const TdxBarNavigationController* keys = GetBarNavigationController();
    const auto isOnBars = [keys] {
      return keys && (GetActiveBarControl() || keys->SelectedObject() || keys->AreKeyTipsShown());
    };
    for (int i = 0; i < 5 && isOnBars(); ++i) Press("<esc>");
  }
  void MenuByMouse() {
    Click(file);
    Escape();
  }
  void MenuTwice() {
    Click(file);
    Click(file);
  }
  void MenuByKeys() {
    Press("<%f>");
    Escape();
  }
  void MenuAndLabel() {
    Click(file);
    Click(label);
  }
  void MenuAndDesktop() {
    Click(file);
    ClickAt({1200, 900});
  }
  void MenuCommand() {
    Click(file);
    Click(static_cast<TdxBarButton*>(file->ItemLinks()->Item(0)->Item()));
  }
  void MenuCommandByKeys() { Press("<%f>n"); }
  void F10Twice() { Press("<f10><f10>"); }
  void AltTwice() { Press("<alt><alt>"); }
  void AltAndEscape() {
    Press("<alt>");
    Escape();
  }
  void KeyTips() {
    display().PressKey(VK_MENU);
    Application()->ProcessMessages();
    display().Advance(1000);
    Application()->ProcessMessages();
    display().ReleaseKey(VK_MENU);
    Application()->ProcessMessages();
    Escape();
  }
  void RightClick() {
    Answering(VK_ESCAPE, [&] { display().Click(field->place(), 2); });
    Escape();
  }
  void MenuKey() {
    Answering(VK_ESCAPE, [&] { Press("<+f10>"); });
    Escape();
  }
  void ClickLabel() { Click(label); }
  void ClickGround() { ClickAt(window, window->ClientWidth() - 5, window->ClientHeight() - 5); }
  void ClickTitle() { display().ClickFrame(display().FocusWindow()); }
  void OtherProgram() {
    const DeviceWindow mine = display().FocusWindow();
    display().LeaveProgram();
    Application()->ProcessMessages();
    display().ClickFrame(mine);
    Application()->ProcessMessages();
  }
  void OtherWindow() {
    const DeviceWindow mine = display().FocusWindow();
    Click(other);
    display().ClickFrame(mine);
    Application()->ProcessMessages();
  }
  void Minimized() {
    const DeviceWindow mine = display().FocusWindow();
    window->SetWindowState(wsMinimized);
    Application()->ProcessMessages();
    display().LeaveProgram();
    Application()->ProcessMessages();
    window->SetWindowState(wsNormal);
    display().ClickFrame(mine);
    Application()->ProcessMessages();
  }
  void FormerDisabled() { former->SetEnabled(false); }
  void FormerHidden() { former->SetVisible(false); }
  void FormerFreed() {
    std::erase_if(fields, [&](const Field& each) { return each.name == "TMemo"; });
    Free(document);
  }
  void FormDisabled() {
    window->SetEnabled(false);
    Application()->ProcessMessages();
    window->SetEnabled(true);
  }
  void FormMadeAnew() { window->SetBorderStyle(bsSingle); }
  void BarDragged() {
    const TRect rect = GetWindowRect(bar->Control()->WindowHandle());
    display().MoveMouse({rect.Left + 5, rect.Top + 5});
    // The drag has a loop of its own: all that the hand does waits for it.
    display().PressButton();
    display().MoveMouse({rect.Left + 105, rect.Top + 205});
    display().ReleaseButton();
  }
  void BarHidden() {
    bar->SetVisible(false);
    Application()->ProcessMessages();
    bar->SetVisible(true);
  }
  void BarRightClicked() {
    const TRect rect = GetWindowRect(bar->Control()->WindowHandle());
    Answering(VK_ESCAPE, [&] { display().Click({rect.Right - 4, rect.Bottom - 4}, 2); });
    Escape();
  }
  void AnotherLook() { manager->SetStyle(bmsOffice11); }
  void TabAndBack() {
    for (const int i : {1, 0}) {
      const TRect tab = ribbon->ViewInfo().Tabs().Find(ribbon->Tabs()->Item(i))->Bounds();
      ClickAt(ribbon, (tab.Left + tab.Right) / 2, (tab.Top + tab.Bottom) / 2);
    }
  }
  void GroupsHidden() { Press("<^f1><^f1>"); }
  void ListOpened() { Press("<%down><esc>"); }
  void Customized() {
    manager->Customizing(true);
    manager->Customizing(false);
  }
  void Enter() { Press("<enter>"); }
  void Tabulator() { Press("<tab>"); }
  void ClickOther() { Click(edit); }
  void ProgramFocuses() { edit->SetFocus(); }

  // --- Trying ---
  std::map<std::string, std::string> Texts() {
    std::map<std::string, std::string> texts;
    for (const Field& each : fields) texts[each.name] = each.text();
    return texts;
  }
  std::string Holder() {
    for (const Field& each : fields)
      if (each.hasKeyboard()) return each.name;
    return "nobody";
  }
  std::string Expected(const Way& way) {
    const auto place = std::ranges::find(fields, field->name, &Field::name);
    // The form's own field on a toolbar is like one of the toolbar only there.
    const bool isHosted = way.between == Between::Beside && place->name == "hosted TEdit";
    switch (WhereLettersGo(way.between, place->isOnBar || isHosted)) {
      case LettersGo::IntoTheField:
        return place->name;
      case LettersGo::IntoTheNext:
        return (place + 1)->name;
      case LettersGo::IntoTheChosen:
        return "TEdit";
      case LettersGo::WhereTheyWentBefore:
        return "TMemo";
      case LettersGo::Nowhere:
        break;
    }
    return "nobody";
  }

  void TypeOn(const Field& which, const Way& way) {
    const Field typed = which;
    // Where the form takes these keys, other tests say.
    const bool isKey = way.between == Between::Done || way.between == Between::Stepped;
    if (isKey && !typed.isOnBar) return;
    field = &typed;
    former = document;
    counted = 0;
    ran.clear();
    errors.clear();
    if (!typed.isOnBar && typed.name == "TMemo") former = edit;
    former->SetFocus();
    ClickAt(typed.place());
    Press(typed.first);
    if (Holder() != typed.name) return Fail(typed, way, "it never had the keyboard");
    (this->*way.come)();
    Application()->ProcessMessages();
    const std::string expected = Expected(way);
    const auto before = Texts();
    const auto place = std::ranges::find(fields, expected, &Field::name);
    Press(place == fields.end() ? typed.letters : place->letters);
    const auto after = Texts();
    std::string changed;
    for (const auto& [name, text] : after)
      if (text != before.at(name)) changed += (changed.empty() ? "" : ", ") + name;
    if (!ran.empty())
      Fail(typed, way, "letters have run " + ran);
    else if (changed != expected && !(expected == "nobody" && changed.empty()))
      Fail(typed, way, "letters went into " + (changed.empty() ? Holder() + ", unseen" : changed) +
                           ", not " + expected);
    else if (expected == typed.name &&
             !HasBoth(after.at(typed.name), typed))
      Fail(typed, way, "it has \"" + after.at(typed.name) + "\"");
  }
  // A date may be written out meanwhile.
  static bool HasBoth(const std::string& text, const Field& typed) {
    const std::size_t first = text.find(typed.first);
    return first != text.npos &&
           text.find(typed.letters, first + std::strlen(typed.first)) != text.npos;
  }
  void Fail(const Field& typed, const Way& way, const std::string& what) {
    ADD_FAILURE() << typed.name << " " << kKindNames[kind] << ", " << way.name << ": " << what;
  }
  void Try(const Way& way) {
    if (fieldCounts[kind] == 0) {
      Open(kind);
      fieldCounts[kind] = fields.size();
      Close();
    }
    for (std::size_t i = 0; i < fieldCounts[kind]; ++i) {
      const std::string name =
          std::string(kKindNames[kind]) + ", " + std::to_string(i) + ", " + way.name;
      const char* const only = std::getenv("ONLY");
      if (only ? name.find(only) == name.npos : number++ % kShares != GetParam() % kShares) continue;
      if (std::getenv("LOG")) std::cerr << name << "\n";
      Open(kind);
      if (kind == InDialog) {
        display().WhenIdle([&] {
          TypeOn(fields.at(i), way);
          window->SetModalResult(mrCancel);
        });
        window->ShowModal();
      } else {
        TypeOn(fields.at(i), way);
      }
      Close();
    }
  }

  static constexpr unsigned kShares = 80;
  unsigned number = 0;
  std::size_t fieldCounts[kKinds] = {};
  Kind kind = OnForm;
  TForm* window = nullptr;
  TForm* other = nullptr;
  std::vector<Field> fields;
  const Field* field = nullptr;
  TMemo* document = nullptr;
  TEdit* edit = nullptr;
  TWinControl* former = nullptr;
  TLabel* label = nullptr;
  TdxBar* bar = nullptr;
  TdxBarSubItem* file = nullptr;
  TdxBarButton* count = nullptr;
  TdxBarButton* ask = nullptr;
  TdxCustomRibbon* ribbon = nullptr;
  std::string ran;
  int counted = 0;
};

const std::vector<TypingOnTest::Way>& TypingOnTest::Ways() {
  using T = TypingOnTest;
  const std::vector<Kind> bars{Docked, Floating, Ribbon, OwnFrame};
  const std::vector<Kind> toolbars{Docked, Floating};
  const std::vector<Kind> ribbons{Ribbon, OwnFrame};
  const std::vector<Kind> windows{OnForm, Docked, Floating, Ribbon, OwnFrame};
  static const std::vector<Way> ways{
      {"a command by its key", Between::Passed, &T::Command},
      {"a command by its key that shows a message", Between::Passed, &T::Message},
      {"a click on a command", Between::Passed, &T::ClickCommand, bars},
      {"a click on a command that shows a message", Between::Passed, &T::ClickAsking, bars},
      {"a menu opened by the mouse and left by Esc", Between::Passed, &T::MenuByMouse, bars},
      {"a menu opened and closed by the mouse", Between::Passed, &T::MenuTwice, bars},
      {"a menu opened and left by keys", Between::Passed, &T::MenuByKeys, toolbars},
      {"a menu closed by a click on a label", Between::Beside, &T::MenuAndLabel, bars},
      {"a menu closed by a click on the desktop", Between::Passed, &T::MenuAndDesktop, bars},
      {"a command in a menu, by the mouse", Between::Passed, &T::MenuCommand, bars},
      {"a command in a menu, by keys", Between::Passed, &T::MenuCommandByKeys, toolbars},
      {"F10 twice", Between::Passed, &T::F10Twice, bars},
      {"Alt twice", Between::Passed, &T::AltTwice, bars},
      {"Alt and Esc", Between::Passed, &T::AltAndEscape, bars},
      {"key tips, left by Esc", Between::Passed, &T::KeyTips, ribbons},
      {"a right click in the field, and Esc", Between::Passed, &T::RightClick},
      {"the menu key, and Esc", Between::Passed, &T::MenuKey},
      {"a click on a label", Between::Beside, &T::ClickLabel},
      {"a click on the form's ground", Between::Beside, &T::ClickGround},
      {"a click on the title", Between::Passed, &T::ClickTitle},
      {"another program and back", Between::Passed, &T::OtherProgram},
      {"another window and back", Between::Passed, &T::OtherWindow, windows},
      {"the window minimized and back", Between::Passed, &T::Minimized, windows},
      {"what had the keyboard before is disabled", Between::Passed, &T::FormerDisabled},
      {"what had the keyboard before is hidden", Between::Passed, &T::FormerHidden},
      {"what had the keyboard before is freed", Between::Passed, &T::FormerFreed, bars},
      {"the form disabled and enabled", Between::Passed, &T::FormDisabled, windows},
      {"the form's window made anew", Between::Passed, &T::FormMadeAnew, windows},
      {"the toolbar dragged", Between::Passed, &T::BarDragged, toolbars},
      {"the toolbar hidden and shown", Between::Passed, &T::BarHidden, bars},
      {"a right click on the toolbar, and Esc", Between::Passed, &T::BarRightClicked, bars},
      {"another look of the bars", Between::Passed, &T::AnotherLook, toolbars},
      {"another tab and back", Between::Beside, &T::TabAndBack, ribbons},
      {"the groups hidden and shown", Between::Passed, &T::GroupsHidden, ribbons},
      {"the bars customized", Between::Passed, &T::Customized, bars},
      {"Tab", Between::Stepped, &T::Tabulator, bars},
      {"Enter", Between::Done, &T::Enter, bars},
      {"a click into another field", Between::Chosen, &T::ClickOther},
      {"the program chooses another field", Between::Chosen, &T::ProgramFocuses},
  };
  return ways;
}

TEST_P(TypingOnTest, LettersGoWhereTheyBelong) {
  for (int each = 0; each < kKinds; ++each)
    for (const Way& way : Ways()) {
      kind = static_cast<Kind>(each);
      if (way.only.empty() || std::ranges::count(way.only, kind) > 0) Try(way);
    }
}

INSTANTIATE_TEST_SUITE_P(Some, TypingOnTest, Seeds(1));

}  // namespace
