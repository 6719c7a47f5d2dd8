#include <gmock/gmock.h>

#include "ClassRegistry.h"
#include "DesktopTest.h"
#include "FormText.h"
#include "ImageListField.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TStoredForm.h"
#include "TcxImageList.h"

namespace {

using testing::ElementsAre;

struct TChangeCounter : TObject {
  int changes = 0;
  void Changed(TObject*) { ++changes; }
};

class TcxImageListTest : public testing::Test {
 protected:
  void SetUp() override {
    list->OnChange = TNotifyEvent::Of<&TChangeCounter::Changed>(counter.get());
  }

  // Tiles of 16 by 16 pixels, one for each letter.
  static Owned<TBitmap> Strip(std::string_view letters, TPixelFormat format = pf24bit) {
    auto bitmap = MakeOwned<TBitmap>();
    bitmap->SetPixelFormat(format);
    bitmap->SetSize(16 * int(letters.size()), 16);
    for (int y = 0; y < 16; ++y)
      for (int x = 0; x < bitmap->Width(); ++x)
        bitmap->ScanLine(y)[x] = std::uint32_t(letters[std::size_t(x / 16)]);
    return bitmap;
  }
  std::string Letters() const {
    std::string letters;
    const auto image = MakeOwned<TBitmap>();
    for (int i = 0; i < list->Count(); ++i) {
      list->GetImages(i, image.get(), nullptr);
      letters += char(image->ScanLine(0)[0]);
    }
    return letters;
  }

  Owned<TChangeCounter> counter = MakeOwned<TChangeCounter>();
  Owned<TcxImageList> list = MakeOwned<TcxImageList>(nullptr);
};

TEST_F(TcxImageListTest, ImagesMoveAndMakeRoom) {
  list->Add(Strip("abcd").get(), nullptr);
  list->MoveImage(0, 3);
  EXPECT_EQ(Letters(), "bcda");
  list->MoveImage(2, 0);
  EXPECT_EQ(Letters(), "dbca");
  list->MoveImage(0, 4);
  EXPECT_EQ(Letters(), "dbca");

  counter->changes = 0;
  list->InsertImages(1, Strip("xy").get(), nullptr);
  EXPECT_EQ(Letters(), "dxybca");
  EXPECT_EQ(counter->changes, 1);
  list->InsertImages(6, Strip("z").get(), nullptr);
  list->InsertImages(8, Strip("!").get(), nullptr);
  EXPECT_EQ(Letters(), "dxybcaz");
  list->ReplaceImages(0, Strip("12").get(), nullptr);
  EXPECT_EQ(Letters(), "12xybcaz");
  list->ReplaceImages(8, Strip("?").get(), nullptr);
  list->ReplaceImages(1, MakeOwned<TBitmap>().get(), nullptr);
  EXPECT_EQ(Letters(), "12xybcaz") << "no such image, no picture";

  const auto other = MakeOwned<TcxImageList>(nullptr);
  other->AppendImages(list.get(), 2, 100);
  EXPECT_EQ(other->Count(), 6);
  EXPECT_FALSE(ImageListsHaveSameContent(list.get(), other.get()));
  other->Assign(list.get());
  EXPECT_TRUE(ImageListsHaveSameContent(list.get(), other.get()));
}

TEST_F(TcxImageListTest, DrawsInTheMiddleOrStretched) {
  list->Add(Strip("a").get(), nullptr);
  const auto target = MakeOwned<TBitmap>();
  target->SetPixelFormat(pf24bit);
  target->SetSize(40, 40);
  const auto at = [&](int place) { return target->ScanLine(place)[place] & 0xFFFFFF; };
  list->DrawImage(0, target->Canvas(), {0, 0, 40, 40});
  EXPECT_EQ(at(11), 0u);
  EXPECT_EQ(at(12), std::uint32_t('a'));
  EXPECT_EQ(at(28), 0u);
  list->DrawImage(0, target->Canvas(), {0, 0, 40, 40}, true);
  EXPECT_EQ(at(0), std::uint32_t('a'));
  list->DrawImage(7, target->Canvas(), {0, 0, 40, 40});
}

// One list as the small and the large images.
class TTwoLists : public TComponent {
  CLASS(TTwoLists, TComponent)
 public:
  TCustomImageList* small = nullptr;
  TCustomImageList* large = nullptr;
  void Notification(TComponent* component, TOperation operation) override {
    Inherited::Notification(component, operation);
    if (operation != opRemove) return;
    if (component == small) AssignImageListField(nullptr, small, nullptr, this);
    if (component == large) AssignImageListField(nullptr, large, nullptr, this);
  }
};

TEST_F(TcxImageListTest, MayBeTwoSettingsOfOneComponent) {
  const auto user = MakeOwned<TTwoLists>(nullptr);
  AssignImageListField(list.get(), user->small, nullptr, user.get());
  AssignImageListField(list.get(), user->large, nullptr, user.get());
  AssignImageListField(nullptr, user->small, nullptr, user.get());
  list = nullptr;
  EXPECT_EQ(user->large, nullptr);
}

class StoredImageListTest : public DesktopTest {
 protected:
  void SetUp() override {
    DesktopTest::SetUp();
    RegisterClasses({TStoredForm::Class(), TcxImageList::Class()});
    form->SetName("Form");
    list->SetName("Images");
    list->SetWidth(4);
    list->SetHeight(2);
  }

  Owned<TStoredForm> form = MakeOwned<TStoredForm>(nullptr);
  TcxImageList* list = New<TcxImageList>(form.get());
};

TEST_F(StoredImageListTest, ImagesComeBackAsTheyWere) {
  EXPECT_EQ(DescribeForm(form.get()), R"(Form: TStoredForm {
  Images: TcxImageList {
    Height = 2
    Width = 4
    FormatVersion = 1
    DesignInfo = 0
  }
}
)");

  const auto plain = MakeOwned<TBitmap>();
  plain->SetPixelFormat(pf24bit);
  plain->SetSize(4, 2);
  std::fill_n(plain->ScanLine(1), 4, 0x123456);
  const auto alpha = MakeOwned<TBitmap>();
  alpha->SetPixelFormat(pf32bit);
  alpha->SetSize(4, 2);
  alpha->ScanLine(0)[3] = 0x80402010;
  list->Add(plain.get(), nullptr);
  list->AddMasked(plain.get(), 0x563412);
  list->Add(alpha.get(), nullptr);

  for (const bool compress : {false, true}) {
    list->SetCompressData(compress);
    const std::string stored = DescribeForm(form.get());
    const Owned<TComponent> again(ReadForm(stored, nullptr));
    EXPECT_EQ(DescribeForm(again.get()), stored);
    auto* copy = Cast<TcxImageList>(again->FindComponent("Images"));
    EXPECT_TRUE(ImageListsHaveSameContent(copy, list));
    const auto image = MakeOwned<TBitmap>();
    copy->GetImages(2, image.get(), nullptr);
    EXPECT_EQ(image->ScanLine(0)[3], 0x80402010);
  }
}

// As TImageList stores them: all in one piece.
TEST_F(StoredImageListTest, OlderFormsAreRead) {
  RegisterClass(TImageList::Class());
  auto* old = New<TImageList>(form.get());
  old->SetName("Old");
  const auto bitmap = MakeOwned<TBitmap>();
  bitmap->SetSize(32, 16);
  old->Add(bitmap.get(), nullptr);
  std::string stored = DescribeForm(form.get());
  stored.replace(stored.find("TImageList"), 10, "TcxImageList");
  const Owned<TComponent> again(ReadForm(stored, nullptr));
  auto* read = Cast<TcxImageList>(again->FindComponent("Old"));
  ASSERT_NE(read, nullptr);
  EXPECT_TRUE(ImageListsHaveSameContent(read, old));
  EXPECT_NE(DescribeForm(again.get()).find("ImageInfo"), std::string::npos);
}

}  // namespace
