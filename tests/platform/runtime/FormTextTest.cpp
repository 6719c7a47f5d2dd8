#include <gtest/gtest.h>

#include "ClassRegistry.h"
#include "FormText.h"
#include "ObjectLink.h"
#include "Published.h"
#include "TCollection.h"
#include "TReader.h"
#include "TStream.h"
#include "TTimer.h"
#include "TWriter.h"
#include "Text.h"

namespace {

NAMED_ENUM(TSide, sdLeft, sdTop, sdRight)

class TShape : public TPersistent {
  PUBLISHED_CLASS(TShape, TPersistent)
 public:
  int Size() const { return size_; }
  void SetSize(int value) { size_ = value; }
  long double Ratio() const { return ratio_; }
  void SetRatio(long double value) { ratio_ = value; }

 private:
  int size_ = 8;
  long double ratio_ = 0;
};

std::span<const Published> TShape::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Size).Default(8),
      PROPERTY(Ratio),
  };
  return items;
}

class TColumn : public TCollectionItem {
  PUBLISHED_CLASS(TColumn, TCollectionItem)
 public:
  const Variant& Value() const { return value_; }
  void SetValue(const Variant& value) { value_ = value; }

 private:
  Variant value_;
};

std::span<const Published> TColumn::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Value),
  };
  return items;
}

class TWidget : public TComponent {
  PUBLISHED_CLASS(TWidget, TComponent)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    shape_ = New<TShape>();
    columns_ = New<TOwnedCollection>(this, TColumn::Class());
    side_ = DefaultSide();
  }
  virtual TSide DefaultSide() { return sdLeft; }

  TSide Side() const { return side_; }
  void SetSide(TSide value) { side_ = value; }
  Set<TSide> Sides() const { return sides_; }
  void SetSides(Set<TSide> value) { sides_ = value; }
  const std::string& Caption() const { return caption_; }
  void SetCaption(const std::string& value) { caption_ = value; }
  TWidget* Buddy() const { return buddy_; }
  void SetBuddy(TWidget* value) { buddy_ = value; }
  TShape* Shape() const { return shape_; }
  TOwnedCollection* Columns() const { return columns_; }
  TNotifyEvent OnClick;

  TComponent* GetParentComponent() override { return parent_; }
  void SetParentComponent(TComponent* value) override {
    parent_ = value;
    if (auto* widget = Cast<TWidget>(value)) widget->children_.push_back(this);
  }
  void GetChildren(ChildWriter& write, TComponent*) override {
    for (TWidget* child : children_) write.Child(child);
  }
  void DefineProperties(TFiler* filer) override {
    Inherited::DefineProperties(filer);
    filer->DefineBinaryProperty(
        "Bytes", [this](TStream& stream) { bytes = stream.ReadBytes(stream.Size()); },
        [this](TStream& stream) { stream.WriteBuffer(bytes.data(), std::ssize(bytes)); },
        !bytes.empty());
    // An old entry that is read no further than it is understood.
    filer->DefineProperty(
        "Pair",
        [this](TReader& reader) {
          reader.ReadListBegin();
          pair = {reader.ReadString(), reader.ReadString()};
          reader.ReadListEnd();
        },
        nullptr, false);
  }
  std::pair<std::string, std::string> pair;
  void Loaded() override {
    Inherited::Loaded();
    loadedOrder += Name() + " ";
  }
  std::string bytes;
  static std::string loadedOrder;
  static int alive;

 protected:
  void AfterConstruction() override { ++alive; }
  void Destroy() override {
    --alive;
    Free(shape_);
    Free(columns_);
  }

 private:
  TComponent* parent_ = nullptr;
  std::vector<TWidget*> children_;
  TShape* shape_ = nullptr;
  TOwnedCollection* columns_ = nullptr;
  TWidget* buddy_ = nullptr;
  std::string caption_;
  TSide side_ = sdLeft;
  Set<TSide> sides_;
};
std::string TWidget::loadedOrder;
int TWidget::alive = 0;

std::span<const Published> TWidget::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Caption),
      PROPERTY(Side).Default(sdLeft),
      PROPERTY(Sides).Default(Set<TSide>{}),
      MEMBER(Shape),
      MEMBER(Columns),
      PROPERTY(Buddy),
      MEMBER(OnClick),
  };
  return items;
}

// Publishes an inherited property again with the default that it starts with.
class TRightWidget : public TWidget {
  PUBLISHED_CLASS(TRightWidget, TWidget)
 public:
  TSide DefaultSide() override { return sdRight; }
};
std::span<const Published> TRightWidget::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Side).Default(sdRight),
  };
  return items;
}

class TTestForm : public TWidget {
  PUBLISHED_CLASS(TTestForm, TWidget)
 public:
  TWidget* First = nullptr;
  int clicks = 0;
  void FirstClick(TObject*) { ++clicks; }
  void OtherArguments(TObject*, int) {}
};
std::span<const Published> TTestForm::PublishedItems() {
  static constexpr Published items[] = {
      FIELD(First),
      METHOD(FirstClick),
      METHOD(OtherArguments),
  };
  return items;
}

class FormTextTest : public testing::Test {
 protected:
  void SetUp() override {
    RegisterClasses({TWidget::Class(), TRightWidget::Class(), TTestForm::Class(), TTimer::Class()});
    TWidget::loadedOrder.clear();
  }
  void TearDown() override { EXPECT_EQ(TWidget::alive, 0); }
};

constexpr std::string_view kForm = R"(Main: TTestForm {
  Caption = "Ana Menüye \"Dön\"\r\n"
  Sides = [sdLeft, sdRight]
  First: TWidget {
    Side = sdTop
    Shape.Size = -13
    Shape.Ratio = 0.1
    Buddy = Inner
    OnClick = FirstClick
    Bytes = x"00FF7B"
    Inner: TRightWidget {
      Side = sdLeft
      Buddy = First
    }
    Plain: TRightWidget {
    }
  }
  Last: TWidget {
    Columns = <
      {
        Value = null
      }
      {
      }
      {
        Value = currency(1.25)
      }
      {
        Value = "text"
      }
      {
        Value = w"Ω"
      }
    >
  }
}
)";

TEST_F(FormTextTest, ReadsWritesAndReadsAgainWithoutADifference) {
  Owned<TTestForm> form(As<TTestForm>(ReadForm(kForm, nullptr)));
  EXPECT_EQ(DescribeForm(form.get()), kForm);
  EXPECT_EQ(TWidget::loadedOrder, "Main First Inner Plain Last ");
  ASSERT_TRUE(form->First);
  EXPECT_EQ(form->Caption(), Tr("Ana Menüye \"Dön\"\r\n"));
  EXPECT_EQ(form->First->Buddy()->Buddy(), form->First);
  EXPECT_EQ(As<TWidget>(form->FindComponent("Plain"))->Side(), sdRight);
  EXPECT_EQ(form->First->Shape()->Ratio(), 0.1L);
  EXPECT_FALSE(form->First->IsIn(csLoading));
  form->First->OnClick(form->First);
  EXPECT_EQ(form->clicks, 1);
  TWidget* first = form->First;
  Free(first);
  EXPECT_EQ(form->First, nullptr);
}

TEST_F(FormTextTest, WhatHasNoNameIsStoredToo) {
  Owned<TTestForm> unnamed(
      As<TTestForm>(ReadForm(R"(: TTestForm { Caption = "there" })", nullptr)));
  unnamed.reset(As<TTestForm>(ReadForm(DescribeForm(unnamed.get()), nullptr)));
  EXPECT_EQ(unnamed->Caption(), "there");
  Owned<TTestForm> form(As<TTestForm>(ReadForm("Main: TTestForm { : TWidget { } }", nullptr)));
  auto* nameless = As<TWidget>(form->Components(0));
  nameless->SetCaption("here");
  form->SetBuddy(nameless);  // cannot be stored: nothing could find it again
  form.reset(As<TTestForm>(ReadForm(DescribeForm(form.get()), nullptr)));
  EXPECT_EQ(As<TWidget>(form->Components(0))->Caption(), "here");
  EXPECT_FALSE(form->Buddy());
}

TEST_F(FormTextTest, AComponentMayBeCalledLikeAValue) {
  Owned<TTestForm> form(As<TTestForm>(ReadForm("Main: TTestForm { nil: TWidget { } }", nullptr)));
  form->SetBuddy(As<TWidget>(form->Components(0)));
  form.reset(As<TTestForm>(ReadForm(DescribeForm(form.get()), nullptr)));
  EXPECT_EQ(form->Buddy(), form->Components(0));
}

TEST_F(FormTextTest, AListMayHoldMoreThanIsRead) {
  const Owned<TWidget> widget(
      As<TWidget>(ReadForm(R"(W: TWidget { Pair = ("a" "b" "c" 4)  Caption = "d" })", nullptr)));
  EXPECT_EQ(widget->pair.second + widget->Caption(), "bd");
}

TEST_F(FormTextTest, BadDescriptionsSayWhereAndLeaveNothing) {
  const struct {
    const char* text;
    const char* message;
  } cases[] = {
      {"A: TTestForm { B: TWidget { Width = 1 } }",
       "Error reading A.B.Width: Property Width does not exist"},
      {"A: TTestForm { B: TGadget { } }", "Error reading A.B: Class TGadget not found"},
      {"A: TTestForm { B: TWidget { Shape.Size = 99999999999 } }",
       "Error reading A.B.Shape.Size: Value out of range"},
      {"A: TTestForm { B: TWidget { Side = 3 } }", "Error reading A.B.Side: Value out of range"},
      {"A: TTestForm { B: TWidget { Sides = 8 } }", "Error reading A.B.Sides: Value out of range"},
      {"A: TTestForm { B: TWidget { Side = sdBottom } }",
       "Error reading A.B.Side: Invalid property value: sdBottom"},
      {"A: TTestForm { B: TWidget { Buddy = Nobody } }",
       "Error reading A.B.Buddy: Component Nobody not found"},
      {"A: TTestForm { B: TWidget { Buddy = C } C: TTimer { } }",
       "Error reading A.B.Buddy: Component C is a TTimer"},
      {"A: TTestForm { OnClick = OtherArguments }",
       "Error reading A.OnClick: Method OtherArguments has other arguments"},
      {"A: TTestForm {\n Caption = \"x\n}", "Form description, line 2: text is not closed"},
      {"A: TTestForm {", "Form description, line 1: name expected"},
  };
  for (const auto& c : cases) {
    try {
      Owned<TComponent> form(ReadForm(c.text, nullptr));
      ADD_FAILURE() << c.text;
    } catch (const EReadError& error) {
      EXPECT_EQ(error.Message(), c.message);
    }
    EXPECT_EQ(TWidget::alive, 0) << c.text;
  }
}

TEST_F(FormTextTest, ASecondFormHasANameOfItsOwn) {
  const auto owner = MakeOwned<TComponent>(nullptr);
  auto* first = New<TComponent>(owner.get());
  auto* second = New<TComponent>(owner.get());
  ReadForm("Form: TComponent { }", first);
  ReadForm("Form: TComponent { }", second);
  EXPECT_EQ(owner->FindComponent("Form"), first);
  EXPECT_EQ(owner->FindComponent("Form_1"), second);
}

TEST_F(FormTextTest, EveryTruncatedOrBrokenStreamIsAnError) {
  const std::string stored = ParseFormText(kForm);
  const auto read = [](std::string bytes) {
    const auto stream = MakeOwned<TStringStream>(std::string_view(bytes));
    const auto reader = MakeOwned<TReader>(stream.get());
    Owned<TComponent> form(reader->ReadRootComponent(nullptr));
  };
  for (std::size_t size = 0; size < stored.size(); ++size)
    EXPECT_THROW(read(stored.substr(0, size)), Exception) << size;
  for (std::size_t i = 0; i < stored.size(); ++i) {
    std::string broken = stored;
    broken[i] = static_cast<char>(broken[i] ^ 0x95);
    try {
      read(broken);  // some changes still make a valid form
    } catch (const Exception&) {
    }
    ASSERT_EQ(TWidget::alive, 0) << i;
  }
}

}  // namespace
