
#include "ClassRegistry.h"
#include "ControlsTest.h"
#include "Guards.h"
#include "Input.h"
#include "MessageBox.h"
#include "ObjectLink.h"
#include "Published.h"
#include "Seeds.h"
#include "TButton.h"
#include "TCheckBox.h"
#include "TComboBox.h"
#include "TCustomTreeView.h"
#include "TGroupBox.h"
#include "TImage.h"
#include "TLabel.h"
#include "TListBox.h"
#include "TMemo.h"
#include "TPageControl.h"
#include "TPanel.h"
#include "TPopupMenu.h"
#include "TProgressBar.h"
#include "TRadioButton.h"
#include "TScreen.h"
#include "TScrollBox.h"
#include "TSplitter.h"
#include "TStrings.h"

// Every standard control on one form, worked by mouse and keys, while each of their events may
// change, move or free any of them, or raise. Whatever happens, the program goes on.

namespace {

class MeddlingTest : public ControlsTest, public testing::WithParamInterface<unsigned> {
 protected:
  class TMeddler : public TObject {
    CLASS(TMeddler, TObject)
   public:
    template <class... Args>
    void Hear(Args...) {
      test->Meddle();
    }
    template <class... Args>
    static MethodValue Hand(TMeddler* self, Event<void(Args...)>) {
      return Event<void(Args...)>::template Of<&TMeddler::Hear<Args...>>(self).ToMethodValue();
    }
    MeddlingTest* test = nullptr;
  };

  void SetUp() override {
    ControlsTest::SetUp();
    expectErrors = true;
    meddler_->test = this;
    TMeddler* self = meddler_.get();
    hands_ = {TMeddler::Hand(self, TNotifyEvent()),      TMeddler::Hand(self, TMouseEvent()),
              TMeddler::Hand(self, TMouseMoveEvent()),   TMeddler::Hand(self, TKeyEvent()),
              TMeddler::Hand(self, TKeyPressEvent()),    TMeddler::Hand(self, TContextPopupEvent()),
              TMeddler::Hand(self, TDragDropEvent()),    TMeddler::Hand(self, TDragOverEvent()),
              TMeddler::Hand(self, TTabChangingEvent()), TMeddler::Hand(self, TDrawItemEvent()),
              TMeddler::Hand(self, TMeasureItemEvent()), TMeddler::Hand(self, TTVChangedEvent()),
              TMeddler::Hand(self, TTVChangingEvent()),  TMeddler::Hand(self, TTVCompareEvent()),
              TMeddler::Hand(self, TCloseQueryEvent()),  TMeddler::Hand(self, TCloseEvent())};
    LeaveLoops();
  }
  void TearDown() override {
    isOver_ = true;
    ControlsTest::TearDown();
  }

  // Menus and boxes wait for their user.
  void LeaveLoops() {
    display().WhenIdle([this] {
      display().ReleaseButton();
      display().TypeKey(VK_ESCAPE);
      display().Advance(100);
      display().Click({1270, 10});
      for (int i = 0; i < Screen()->FormCount(); ++i)
        if (Screen()->Forms(i)->IsModal()) Screen()->Forms(i)->Close();
      LeaveLoops();
    });
  }

  void Meddle() {
    if (isOver_ || depth_ > 3 || random(5) != 0) return;
    const ScopedCount deeper(depth_);
    Deed();
  }

  TControl* Any() {
    return CountAll() == 0 ? nullptr
                           : all_[static_cast<std::size_t>(random(std::ssize(all_)))].Get();
  }
  void MakeGround() {
    form_ = MakeForm(400, 300);
    for (const Published* item : PublishedProperties(form_->ClassType()))
      if (item->kind == PropertyKind::Event) Listen(*form_, *item);
  }
  std::size_t CountAll() {
    std::erase_if(all_, [](const auto& link) { return !link; });
    return all_.size();
  }
  TWinControl* AnyParent() {
    auto* parent = Cast<TWinControl>(Any());
    return parent && parent->ControlStyle().Has(csAcceptsControls) ? parent : form_.Get();
  }

  void Add() {
    static const ClassRef<TControl> classes[] = {
        TButton::Class(),     TCheckBox::Class(), TRadioButton::Class(), TEdit::Class(),
        TMemo::Class(),       TListBox::Class(),  TComboBox::Class(),    TTreeView::Class(),
        TPanel::Class(),      TGroupBox::Class(), TScrollBox::Class(),   TPageControl::Class(),
        TTabSheet::Class(),   TLabel::Class(),    TImage::Class(),       TSplitter::Class(),
        TProgressBar::Class()};
    if (!form_ || all_.size() > 40) return;
    const ObjectLink control(classes[random(std::size(classes))].New(form_.Get()));
    all_.emplace_back(control.Get());
    control->SetBounds(random(350), random(250), 20 + random(150), 15 + random(100));
    if (!control || !form_) return;
    for (const Published* item : PublishedProperties(control->ClassType()))
      if (item->kind == PropertyKind::Event) Listen(*control, *item);
    control->SetParent(Is<TTabSheet>(control.Get()) ? AnyPages() : AnyParent());
    if (control) Fill(control.Get());
  }
  TWinControl* AnyPages() {
    for (int i = 0; i < 20; ++i)
      if (auto* pages = Cast<TPageControl>(Any())) return pages;
    return nullptr;
  }
  void Listen(TControl& control, const Published& item) {
    for (const MethodValue& hand : hands_)
      if (hand.signature == item.signature) return item.set(control, hand);
  }
  static void Fill(TControl* control) {
    if (auto* list = Cast<TListBox>(control))
      list->Items()->SetText("a\nb\nc\nd\ne\nf\ng\nh");
    else if (auto* combo = Cast<TComboBox>(control))
      combo->Items()->SetText("one\ntwo\nthree");
    else if (auto* tree = Cast<TTreeView>(control))
      tree->Items()->AddChild(tree->Items()->Add(nullptr, "a"), "b");
  }

  void Change(TControl& control) {
    const auto& items = PublishedProperties(control.ClassType());
    const Published& item = *items[static_cast<std::size_t>(random(std::ssize(items)))];
    if (!item.set) return;
    switch (item.kind) {
      case PropertyKind::Enumeration:
        return item.set(control, std::int64_t{random(std::ssize(item.enumNames()))});
      case PropertyKind::Set:
        return item.set(control, std::int64_t{random(1 << item.enumNames().size())});
      case PropertyKind::Integer:
        return item.set(control,
                        std::int64_t{random(8) ? random(120) - (item.low < 0 ? 10 : 0) : 0});
      case PropertyKind::String:
        return item.set(control, std::string(static_cast<std::size_t>(random(30)), 'w') + "\r\n&x");
      case PropertyKind::Component:
        return item.set(control, static_cast<TObject*>(Any()));
      default:
        return;
    }
  }

  void OpenLoop() {
    if (random(2)) return ShowMessage("Read");
    const auto menu = MakeOwned<TPopupMenu>(nullptr);
    for (const char* caption : {"&Copy", "-", "&Paste"}) {
      auto* item = New<TMenuItem>(menu.get());
      item->SetCaption(caption);
      item->OnClick = TNotifyEvent::Of<&TMeddler::Hear<TObject*>>(meddler_.get());
      menu->Items()->Add(item);
    }
    menu->Popup(150, 150);
    Application()->ProcessMessages();
  }

  void Deed() {
    TControl* control = Any();
    auto* window = Cast<TWinControl>(control);
    switch (random(17)) {
      case 0:
        if (control && !control->IsDying() && random(4) == 0) Free(control);
        return;
      case 1:
        throw EInvalidOperation("meddled");
      case 2:
        return control && !Is<TTabSheet>(control) ? control->SetParent(AnyParent()) : void();
      case 3:
        return window ? window->RecreateWnd() : void();
      case 4:
        return window && window->CanFocus() ? window->SetFocus() : void();
      case 5:
        return control ? control->SetVisible(!control->Visible()) : void();
      case 6:
        return control ? control->SetEnabled(!control->Enabled()) : void();
      case 7:
        return random(4) == 0 ? Application()->ProcessMessages() : void();
      case 8:
        return Add();
      case 9:
        return random(3) == 0 ? OpenLoop() : void();
      case 10:
        return form_ && random(3) == 0 ? Change(*form_) : void();
      default:
        if (control) Change(*control);
    }
  }

  void Input() {
    const TPoint point = form_ ? form_->ClientToScreen({random(400), random(300)}) : TPoint();
    switch (random(9)) {
      case 0:
      case 1:
        return display().Click(point, random(6) ? 1 : 3);
      case 2:
        return display().MoveMouse(point);
      case 3:
        return display().PressButton();
      case 4:
        return display().ReleaseButton();
      case 5:
        return display().Wheel(random(2) ? 120 : -120);
      case 6:
        return display().Advance(random(1500));
      case 7:
        return display().TypeText(u"a Z");
      default: {
        constexpr int keys[] = {VK_TAB,  VK_DOWN, VK_UP, VK_LEFT,   VK_RIGHT, VK_SPACE, VK_RETURN,
                                VK_HOME, VK_END,  VK_F4, VK_DELETE, VK_BACK,  VK_NEXT};
        display().HoldKeys({.shift = random(4) == 0, .control = random(6) == 0});
        display().TypeKey(keys[random(std::size(keys))]);
        return display().HoldKeys({});
      }
    }
  }

  ObjectLink<TForm> form_;

  Dice random{GetParam()};

 private:
  Owned<TMeddler> meddler_ = MakeOwned<TMeddler>();
  std::vector<MethodValue> hands_;
  std::vector<ObjectLink<TControl>> all_;
  int depth_ = 0;
  bool isOver_ = false;
};

TEST_P(MeddlingTest, TheProgramGoesOn) {
  for (int step = 0; step < 600; ++step) {
    if (!form_) MakeGround();
    try {
      if (!form_->Showing()) form_->Show();
      while (form_ && CountAll() < 15) Add();
      random(3) == 0 ? Deed() : Input();
    } catch (const Exception&) {
    }
    Application()->ProcessMessages();
  }
}

INSTANTIATE_TEST_SUITE_P(Steps, MeddlingTest, Seeds(4));

}  // namespace
