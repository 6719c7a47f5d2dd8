#include "Input.h"
#include "TBitmap.h"
#include "TImageList.h"
#include "TabsFixture.h"
#include "TcxPageControl.h"

namespace {

// Lets one function stand behind every event of a tab control.
class THandlers : public TObject {
  CLASS(THandlers, TObject)
 public:
  std::function<void()> Act = [] {};
  int Calls = 0;

  void Notify(TObject*) { Run(); }
  void Allow(TObject*, bool&) { Run(); }
  void AllowPage(TObject*, TcxTabSheet*, bool&) { Run(); }
  void DrawTab(TcxCustomTabControl*, TcxTab*, bool&) { Run(); }
  void DrawTabEx(TcxCustomTabControl*, TcxTab*, TFont*) { Run(); }
  void GetImage(TObject*, int, int&) { Run(); }
  void Mouse(TObject*, TMouseButton, TShiftState, int, int) { Run(); }
  void Move(TObject*, TShiftState, int, int) { Run(); }

 private:
  void Run() {
    ++Calls;
    Act();
  }
};

enum Deed {
  FreeTab,
  FreeOpenTab,
  FreeControl,
  FreeForm,
  Fail,
  ChangeTabs,
  OpenAnother,
  ChangeStyle
};

// Handlers that free, fail and change things. Each deed is done in every event of a tab control and
// of a page control.
class TabEventsTest : public TabsFixture, public testing::WithParamInterface<int> {
 protected:
  void SetUp() override {
    TabsFixture::SetUp();
    handlers = New<THandlers>();
  }
  void TearDown() override {
    TabsFixture::TearDown();
    Free(handlers);
  }

  TcxCustomTabControl* MakeControl(bool withPages) {
    TcxCustomTabControl* made = withPages
                                    ? static_cast<TcxCustomTabControl*>(New<TcxPageControl>(form))
                                    : New<TcxTabControl>(form);
    made->SetBounds(10, 10, 200, 120);
    made->SetParent(form);
    made->LookAndFeel()->SetNativeStyle(true);
    made->SetOptions(made->Options() + TcxPCOptions{pcoCloseButton, pcoGoDialog});
    made->SetImages(images);
    for (int i = 1; i <= 8; ++i) Add(made, "&" + std::to_string(i) + " tab");
    Application()->ProcessMessages();
    return made;
  }
  void Add(TcxCustomTabControl* to, const std::string& caption) {
    auto* pages = Cast<TcxPageControl>(to);
    if (!pages) {
      to->Tabs()->Add(caption);
      return;
    }
    auto* page = New<TcxTabSheet>(form);
    page->SetCaption(caption);
    page->SetPageControl(pages);
  }
  void Remove(int index) {
    if (index < 0 || index >= control->Tabs()->Count()) return;
    auto* pages = Cast<TcxPageControl>(control);
    pages ? ObjectLife::End(pages->Pages(index)) : control->Tabs()->Delete(index);
  }

  void Do(Deed deed, const ObjectLink<TForm>& formAlive,
          const ObjectLink<TcxCustomTabControl>& alive) {
    if (deed == FreeForm) {
      if (formAlive) Free(form);
      return;
    }
    if (deed == Fail) throw Exception("Failed");
    // Each change may come back here.
    if (!alive || control->IsDying() || handlers->Calls > 6) return;
    switch (deed) {
      case FreeTab:
        return Remove(0);
      case FreeOpenTab:
        return Remove(control->TabIndex());
      case FreeControl:
        return Free(control);
      case ChangeTabs:
        Add(control, "New");
        if (alive) control->Tabs()->Tabs(0)->SetCaption("Another and longer one");
        return;
      case OpenAnother:
        return control->SetTabIndex((control->TabIndex() + 2) % control->Tabs()->Count());
      default:
        control->SetStyle(control->Style() == 2 ? 9 : 2);
        if (alive) control->SetMultiLine(!control->MultiLine());
        if (alive) control->SetTabPosition(control->TabPosition() == tpTop ? tpRight : tpTop);
    }
  }

  // Everything that a user does with tabs.
  void Use() {
    const ObjectLink alive(control);
    const auto step = [&](auto act) {
      if (!alive) return;
      try {
        act();
      } catch (const Exception&) {
      }
      if (form) Application()->ProcessMessages();
    };
    const auto button = [&](TcxPCNavigatorButton which) {
      const TRect r = control->Painter()->GetNavigatorButtonBounds(which);
      return control->ClientToScreen({r.Left + 4, r.Top + 4});
    };
    step([&] { ClickTab(control, 1); });
    step([&] { control->SetFocus(); });
    for (const char* keys : {"<right>", "<^tab>", "<%3>", "<home>"}) step([&] { Press(keys); });
    step([&] {
      display().MoveMouse(button(nbBottomRight));
      display().PressButton();
      Application()->ProcessMessages();
      for (int i = 0; i < 3; ++i) {
        display().Advance(300);
        Application()->ProcessMessages();
      }
    });
    display().ReleaseButton();
    step([&] {
      if (!control->NavigatorButtons().Has(nbGoDialog)) return;
      display().WhenIdle([&] {
        display().TypeKey(VK_DOWN);
        display().TypeKey(VK_RETURN);
      });
      display().Click(button(nbGoDialog));
    });
    step([&] { display().Click(button(nbClose)); });
    step([&] { control->SetWidth(control->Width() + 20); });
    step([&] { control->Tabs()->Tabs(0)->SetCaption("Other"); });
    step([&] { control->Repaint(); });
    step([&] { control->Tabs()->Tabs(0)->SetVisible(false); });
  }

  THandlers* handlers = nullptr;
  TcxCustomTabControl* control = nullptr;
  TImageList* images = nullptr;
};

TEST_P(TabEventsTest, MayDoAnything) {
  expectErrors = true;
  const auto deed = static_cast<Deed>(GetParam());
  using Attach = void (*)(TcxCustomTabControl*, THandlers*);
  constexpr std::pair<const char*, Attach> events[] = {
      {"OnChange", [](auto* c, auto* h) { c->OnChange = TNotifyEvent::Of<&THandlers::Notify>(h); }},
      {"OnChanging",
       [](auto* c, auto* h) {
         if (auto* pages = Cast<TcxPageControl>(c))
           pages->OnPageChanging = TcxPageChangingEvent::Of<&THandlers::AllowPage>(h);
         else
           c->OnChanging = TcxTabChangingEvent::Of<&THandlers::Allow>(h);
       }},
      {"OnCanClose",
       [](auto* c, auto* h) { c->OnCanClose = TcxPCCanCloseEvent::Of<&THandlers::Allow>(h); }},
      {"OnDrawTab",
       [](auto* c, auto* h) {
         c->SetOwnerDraw(true);
         c->OnDrawTab = TcxDrawTabEvent::Of<&THandlers::DrawTab>(h);
       }},
      {"OnDrawTabEx",
       [](auto* c, auto* h) { c->OnDrawTabEx = TcxDrawTabExEvent::Of<&THandlers::DrawTabEx>(h); }},
      {"OnGetImageIndex",
       [](auto* c, auto* h) {
         c->OnGetImageIndex = TcxGetTabImageEvent::Of<&THandlers::GetImage>(h);
       }},
      {"OnMouseDown",
       [](auto* c, auto* h) { c->OnMouseDown = TMouseEvent::Of<&THandlers::Mouse>(h); }},
      {"OnMouseMove",
       [](auto* c, auto* h) { c->OnMouseMove = TMouseMoveEvent::Of<&THandlers::Move>(h); }},
      {"OnMouseUp", [](auto* c, auto* h) { c->OnMouseUp = TMouseEvent::Of<&THandlers::Mouse>(h); }},
      {"OnResize", [](auto* c, auto* h) { c->OnResize = TNotifyEvent::Of<&THandlers::Notify>(h); }},
      {"OnEnter", [](auto* c, auto* h) { c->OnEnter = TNotifyEvent::Of<&THandlers::Notify>(h); }},
      {"OnShow",
       [](auto* c, auto* h) {
         if (auto* pages = Cast<TcxPageControl>(c))
           for (int i = 0; i < pages->PageCount(); ++i)
             pages->Pages(i)->OnShow = pages->Pages(i)->OnHide =
                 TNotifyEvent::Of<&THandlers::Notify>(h);
         else
           c->OnChange = TNotifyEvent::Of<&THandlers::Notify>(h);
       }},
  };
  for (const bool withPages : {false, true})
    for (const int style : {0, 2})
      for (const auto& [name, attach] : events) {
        SCOPED_TRACE(std::string(name) + (withPages ? " with pages" : "") + " in style " +
                     std::to_string(style));
        if (!form) form = MakeForm(400, 300);
        images = New<TImageList>(form);
        const auto square = MakeOwned<TBitmap>();
        square->SetSize(16, 16);
        images->Add(square.get(), nullptr);
        control = MakeControl(withPages);
        control->SetStyle(style);
        attach(control, handlers);
        const ObjectLink alive(control);
        const ObjectLink formAlive(form);
        handlers->Act = [&] { Do(deed, formAlive, alive); };
        Use();
        EXPECT_GT(std::exchange(handlers->Calls, 0), 0);
        handlers->Act = [] {};
        display().MoveMouse({5, 5});
        Application()->ProcessMessages();
        if (!formAlive) continue;
        if (alive) {
          // It works as on the first day.
          control->SetMultiLine(false);
          control->SetTabPosition(tpTop);
          control->SetStyle(pcsTabs);
          control->SetWidth(390);
          control->SetOwnerDraw(false);
          while (control->Tabs()->Count() < 3) Add(control, "Last");
          for (int i = 0; i < control->Tabs()->Count(); ++i)
            control->Tabs()->Tabs(i)->SetVisible(true);
          control->SetTabIndex(1);
          control->SetTabIndex(0);  // scrolls there
          Application()->ProcessMessages();
          ClickTab(control, 1);
          EXPECT_EQ(control->TabIndex(), 1);
          EXPECT_FALSE(control->MouseCapture());
          Free(control);
        }
        Free(images);
      }
}

std::string NameOf(const testing::TestParamInfo<int>& info) {
  constexpr const char* names[] = {"FreeATab",    "FreeTheOpenTab", "FreeTheControl",
                                   "FreeTheForm", "Fail",           "ChangeTabs",
                                   "OpenAnother", "ChangeTheStyle"};
  return names[info.param];
}
INSTANTIATE_TEST_SUITE_P(Handlers, TabEventsTest, testing::Range(0, 8), NameOf);

}  // namespace
