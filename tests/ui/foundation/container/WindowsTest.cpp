#include "ControlFixture.h"
#include "PendingMessages.h"
#include "Regions.h"
#include "ShownPopups.h"
#include "TBoxedEdit.h"
#include "WindowRegions.h"

namespace {

class ContainerWindowsTest : public ControlFixture {
 protected:
  void SetUp() override {
    ControlFixture::SetUp();
    form = MakeForm(300, 200);
    box = New<TBoxedEdit>(form);
    box->SetParent(form);
    Application()->ProcessMessages();
  }
  TBoxedEdit* box = nullptr;
};

TEST_F(ContainerWindowsTest, AreFoundFromInsideAndThroughPopups) {
  EXPECT_EQ(GetContainerOfControl(box->edit), box);
  EXPECT_EQ(GetContainerOfControl(form), nullptr);
  EXPECT_TRUE(IsWindowOfControl(box, box->edit->Handle(), true));
  EXPECT_FALSE(IsWindowOfControl(box, box->edit->Handle()));

  TForm* list = MakeForm(80, 80);
  TForm* menu = MakeForm(50, 50);
  AddShownPopup(list, box->edit);
  AddShownPopup(menu, list);
  EXPECT_TRUE(IsWindowInControlTree(form, menu->Handle()));
  EXPECT_TRUE(IsWindowInControlTree(list, menu->Handle()));
  EXPECT_FALSE(IsWindowInControlTree(list, box->Handle()));
  RemoveShownPopup(list);
  EXPECT_FALSE(IsWindowInControlTree(form, menu->Handle()));
  RemoveShownPopup(menu);
}

TEST_F(ContainerWindowsTest, TheirShapeIsSetOnceAndIncludesTheShadow) {
  const auto shape = [] { return CreateShadowWindowRegion({0, 0, 40, 20}, {}, {}, true, false); };
  EXPECT_FALSE(CreateShadowWindowRegion({0, 0, 40, 20}, {}, {}, false, false));
  EXPECT_TRUE(shape()->Contains({41, 21}));
  EXPECT_FALSE(shape()->Contains({41, 1}));
  const HWND window = box->edit->Handle();
  EXPECT_TRUE(IsWindowRegionDifferent(window, shape()));
  ApplyWindowRegion(window, shape());
  EXPECT_FALSE(IsWindowRegionDifferent(window, shape()));
  ApplyWindowRegion(window, {});
  EXPECT_FALSE(IsWindowRegionDifferent(window, {}));
}

TEST_F(ContainerWindowsTest, PendingMessagesAreTakenButNeverTheEnd) {
  const HWND window = form->Handle();
  for (const std::uint32_t message : {0x8100, 0x8101, 0x8102}) PostMessage(window, message);
  EXPECT_TRUE(HasPendingMessage(window, 0x8101));
  EXPECT_TRUE(RemovePendingMessages(window, 0x8101, 0x8102, false));
  EXPECT_FALSE(HasPendingMessage(window, 0x8101));
  EXPECT_TRUE(RemovePendingMessages(window, 0x8102, 0, false)) << "0: that one alone";
  EXPECT_TRUE(HasPendingMessage(window, 0x8100));
  PostQuitMessage(7);
  EXPECT_TRUE(RemovePendingMessages(window, 0x8100, 0x8102, true));
  EXPECT_FALSE(RemovePendingMessages(window, 0x8100, 0x8102, true));
  TMsg message;
  ASSERT_TRUE(PeekMessage(message, {}, 0, 0, PM_REMOVE));
  EXPECT_EQ(message.Message, WM_QUIT);
  EXPECT_EQ(message.WParam, 7u);
}

}  // namespace
