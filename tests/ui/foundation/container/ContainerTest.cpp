#include "ControlFixture.h"
#include "Keys.h"
#include "TBoxedEdit.h"
#include "TFont.h"

namespace {

class ContainerTest : public ControlFixture {
 protected:
  void SetUp() override {
    ControlFixture::SetUp();
    form = MakeForm(400, 300);
  }
  template <class T = TBoxedEdit>
  T* Add(int top) {
    T* container = New<T>(form);
    container->SetBounds(20, top, 130, 23);
    container->SetParent(form);
    Application()->ProcessMessages();
    return container;
  }
  static TcxContainerState State(const TcxContainer* container) {
    return container->ViewInfo()->ContainerState;
  }
};

TEST_F(ContainerTest, FollowsMouseFocusAndEnabling) {
  TBoxedEdit* first = Add(20);
  TBoxedEdit* second = Add(60);
  second->SetFocus();
  EXPECT_TRUE(second->edit->Focused());
  EXPECT_EQ(State(second), TcxContainerState{cxcsActive});
  EXPECT_EQ(State(first), TcxContainerState{cxcsNormal});

  display().MoveMouse(Middle(first));
  Application()->ProcessMessages();
  EXPECT_EQ(State(first), (TcxContainerState{cxcsNormal, cxcsHot}));
  display().MoveMouse(Middle(second));
  Application()->ProcessMessages();
  EXPECT_EQ(State(first), TcxContainerState{cxcsNormal});
  EXPECT_EQ(State(second), (TcxContainerState{cxcsActive, cxcsHot}));

  second->SetEnabled(false);
  EXPECT_EQ(State(second), TcxContainerState{cxcsDisabled});
  EXPECT_EQ(second->GetActiveStyle(), second->StyleDisabled());
}

TEST_F(ContainerTest, TabWalksFromContainerToContainer) {
  TBoxedEdit* boxes[] = {Add(20), Add(60), Add(100)};
  boxes[0]->SetFocus();
  for (const int next : {1, 2, 0}) {
    display().TypeKey(VK_TAB);
    Application()->ProcessMessages();
    EXPECT_TRUE(boxes[next]->edit->Focused()) << next;
  }
  display().PressKey(VK_SHIFT);
  display().TypeKey(VK_TAB);
  display().ReleaseKey(VK_SHIFT);
  Application()->ProcessMessages();
  EXPECT_TRUE(boxes[2]->Focused());
}

}  // namespace
