#include "ControlsTest.h"
#include "FoundationTest.h"
#include "ReferencePicture.h"
#include "TGalleryForm.h"
#include "TRowsControl.h"
#include "TScrollingPage.h"
#include "TTilesControl.h"

namespace {

// The gallery's pages of the component library.
class LibraryTest : public FoundationTest<ControlsTest> {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    RootLookAndFeelInstance()->SetNativeStyle(true);
    TGalleryForm::Register();
    Application()->CreateForm(TGalleryForm::Class(), form);
    form->Show();
  }
  void TearDown() override {
    Application()->DestroyComponents();
    FoundationTest::TearDown();
  }
  template <class T>
  T* ShowPage() {
    T* page = New<T>(form);
    page->SetPageControl(form->Pages);
    form->Pages->SetActivePage(page);
    Application()->ProcessMessages();
    return page;
  }

  TGalleryForm* form = nullptr;
};

TEST_F(LibraryTest, ListsScrollAndTilesAreDragged) {
  auto* page = ShowPage<TScrollingPage>();
  const TPoint tile = page->Tiles->ClientToScreen({20, 20});
  display().MoveMouse(tile);
  display().PressButton();
  for (int distance : {10, 150}) {
    display().MoveMouse({tile.X + distance, tile.Y});
    Application()->ProcessMessages();
  }
  EXPECT_TRUE(MatchesPicture(Picture(form), "gallery/scrolling.png"));
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(page->Tiles->Tiles, "BCADEFGH");
}

}  // namespace
