#include <gmock/gmock.h>

#include "ClassRegistry.h"
#include "DesktopTest.h"
#include "FormText.h"
#include "FoundationUnits.h"
#include "Published.h"
#include "TBitmap.h"
#include "TFont.h"
#include "TStoredForm.h"
#include "TcxControl.h"
#include "cxStyles.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

enum Parts : std::uint8_t { Content, Header, Footer };

// A view's styles: content is white on its own font, everything else is left to the styles.
class TViewStyles : public TcxStyles {
  PUBLISHED_CLASS(TViewStyles, TcxStyles)
 public:
  std::vector<int> changes;
  TFont* viewFont = nullptr;

  using TcxStyles::SetWantsBitmaps;
  void GetDefaultViewParameters(int index, TObject* data, TcxViewParameters& params) override {
    Inherited::GetDefaultViewParameters(index, data, params);
    params.Color = clWhite;
    params.TextColor = clBlack;
    params.Font = viewFont;
  }
  std::vector<int> TakeChanges() { return std::exchange(changes, {}); }

 protected:
  void Changed(int index) override { changes.push_back(index); }
};
std::span<const Published> TViewStyles::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TViewStyles::Part<Content>, &TViewStyles::SetPart<Content>>("Content"),
      Property<&TViewStyles::Part<Header>, &TViewStyles::SetPart<Header>>("Header"),
      PROPERTY(StyleSheet),
  };
  return items;
}

class TViewSheet : public TcxCustomStyleSheet {
  CLASS(TViewSheet, TcxCustomStyleSheet)
 public:
  ClassRef<TcxCustomStyles> GetStyleSetClass() override { return TViewStyles::Class(); }
};

class TView : public TComponent {
  PUBLISHED_CLASS(TView, TComponent)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    styles_ = New<TViewStyles>(&TViewStyles::CreateOwned, this);
  }
  TViewStyles* Styles() const { return styles_; }

 protected:
  void Destroy() override { Free(styles_); }

 private:
  TViewStyles* styles_ = nullptr;
};
std::span<const Published> TView::PublishedItems() {
  static constexpr Published items[] = {MEMBER(Styles)};
  return items;
}

class StyleTest : public testing::Test {
 protected:
  TcxStyle* NewStyle(TColor color = clDefault) {
    auto* style = New<TcxStyle>(form.get());
    style->SetColor(color);
    return style;
  }
  TViewSheet* NewSheet() { return New<TViewSheet>(form.get()); }

  Owned<TComponent> form = MakeOwned<TComponent>();
  TView* view = New<TView>(form.get());
  TViewStyles* styles = view->Styles();
};

TEST_F(StyleTest, ValuesAreAssignedBySettingThem) {
  TcxStyle* style = NewStyle(clRed);
  EXPECT_EQ(style->AssignedValues(), TcxStyleValues{svColor});
  style->SetColor(clDefault);
  EXPECT_TRUE(style->AssignedValues().IsEmpty());
  style->Font()->SetSize(20);
  style->Bitmap()->SetSize(2, 2);
  EXPECT_EQ(style->AssignedValues(), (TcxStyleValues{svFont, svBitmap}));
  style->Bitmap()->Assign(nullptr);
  EXPECT_EQ(style->AssignedValues(), TcxStyleValues{svFont});

  TcxStyle* copy = NewStyle(clBlue);
  copy->Assign(style);
  EXPECT_EQ(copy->AssignedValues(), TcxStyleValues{svFont});
  EXPECT_EQ(copy->Font()->Size(), 20);
}

TEST_F(StyleTest, EachValueComesFromTheNextWhoHasIt) {
  styles->viewFont = NewStyle()->Font();
  TcxStyle* given = NewStyle(clRed);
  TcxStyle* own = NewStyle(clLime);
  own->SetTextColor(clNavy);
  TViewSheet* sheet = NewSheet();
  TcxStyle* sheets = NewStyle(clAqua);
  sheet->StyleSet()->SetStyle(Header, sheets);
  styles->SetStyleSheet(sheet);
  styles->SetStyle(Content, own);

  const TcxViewParameters all = styles->GetViewParameters(Content, nullptr, given);
  EXPECT_EQ(all.Color, clRed);
  EXPECT_EQ(all.TextColor, clNavy);
  EXPECT_EQ(all.Font, styles->viewFont);
  EXPECT_EQ(styles->GetViewParameters(Content, nullptr).Color, clLime);
  EXPECT_EQ(styles->GetViewParameters(Header, nullptr).Color, clAqua);
  EXPECT_EQ(styles->GetViewParameters(Footer, nullptr).Color, clWhite);

  own->Bitmap()->SetSize(4, 4);
  EXPECT_EQ(styles->GetViewParameters(Content, nullptr).Bitmap, nullptr);
  styles->SetWantsBitmaps(true);
  EXPECT_EQ(styles->GetViewParameters(Content, nullptr).Bitmap, own->Bitmap());
  EXPECT_EQ(styles->GetBitmapAt(Header), nullptr);
}

TEST_F(StyleTest, ChangesReachWhoUsesTheStyle) {
  TcxStyle* style = NewStyle(clRed);
  styles->SetStyle(Header, style);
  styles->SetStyle(Content, style);
  styles->TakeChanges();
  styles->SetStyle(Content, style);
  EXPECT_THAT(styles->TakeChanges(), IsEmpty());
  style->SetColor(clBlue);
  EXPECT_THAT(styles->TakeChanges(), ElementsAre(Content, Header));

  // One part less, and still observed for the other.
  styles->SetStyle(Content, nullptr);
  styles->TakeChanges();
  style->SetTextColor(clBlue);
  EXPECT_THAT(styles->TakeChanges(), ElementsAre(Header));
  Free(style);
  EXPECT_THAT(styles->TakeChanges(), ElementsAre(Header));
  EXPECT_EQ(styles->GetStyle(Header), nullptr);
}

TEST_F(StyleTest, SheetsPassChangesOnAndMayEnd) {
  TViewSheet *near = NewSheet(), *far = NewSheet();
  TcxStyle* style = NewStyle(clRed);
  far->StyleSet()->SetStyle(Footer, style);
  near->StyleSet()->SetStyleSheet(far);
  styles->SetStyleSheet(near);
  EXPECT_THAT(styles->TakeChanges(), ElementsAre(Footer));
  style->SetColor(clBlue);
  EXPECT_THAT(styles->TakeChanges(), ElementsAre(Footer));
  styles->SetStyle(Footer, style);
  EXPECT_THAT(styles->Items(), IsEmpty()) << "the sheet supplies it already";
  Free(far);
  EXPECT_THAT(styles->TakeChanges(), ElementsAre(Footer));
  EXPECT_EQ(styles->GetStyle(Footer), nullptr);
}

TEST_F(StyleTest, UnfitSheetsAreRefused) {
  TViewSheet *a = NewSheet(), *b = NewSheet();
  a->StyleSet()->SetStyleSheet(b);
  b->StyleSet()->SetStyleSheet(a);
  EXPECT_EQ(b->StyleSet()->StyleSheet(), nullptr);
  b->StyleSet()->SetStyleSheet(b);
  EXPECT_EQ(b->StyleSet()->StyleSheet(), nullptr);
  styles->SetStyleSheet(New<TcxCustomStyleSheet>(form.get()));
  EXPECT_EQ(styles->StyleSheet(), nullptr);
}

TEST_F(StyleTest, DefaultFontChangesConcernPartsThatUseIt) {
  const UnitRun units(FoundationUnits());
  const auto control = MakeOwned<TcxControl>(nullptr), other = MakeOwned<TcxControl>(nullptr);
  for (TcxControl* each : {control.get(), other.get()}) each->AddFontListener(styles);
  styles->viewFont = control->Font();
  TcxStyle* style = NewStyle();
  style->Font()->SetSize(30);
  styles->SetStyle(Header, style);
  TcxViewParameters params;
  styles->GetDefaultViewParameters(Footer, nullptr, params);
  styles->TakeChanges();
  other->Font()->SetSize(30);
  EXPECT_THAT(styles->TakeChanges(), IsEmpty());
  control->Font()->SetSize(30);
  EXPECT_THAT(styles->TakeChanges(), ElementsAre(Content, Footer));
}

TEST_F(StyleTest, ACaptionLikeTheNameIsNotKept) {
  TViewSheet* sheet = NewSheet();
  sheet->SetName("Winter");
  sheet->SetCaption("WINTER");
  sheet->SetName("Summer");
  EXPECT_EQ(sheet->Caption(), "Summer");
}

class TBaseForm : public TComponent {
  CLASS(TBaseForm, TComponent)
};
class TInheritedForm : public TBaseForm {
  CLASS(TInheritedForm, TBaseForm)
};

TEST_F(StyleTest, AnInheritedFormUsesItsOwnStyles) {
  const auto base = MakeOwned<TBaseForm>(), inherited = Owned<TBaseForm>(New<TInheritedForm>());
  const auto addStyle = [](TComponent* owner) {
    auto* style = New<TcxStyle>(owner);
    style->SetName("Wide");
    return style;
  };
  TcxStyle *baseStyle = addStyle(base.get()), *ownStyle = addStyle(inherited.get());
  auto* inheritedView = New<TView>(inherited.get());
  inheritedView->Styles()->SetStyle(Content, baseStyle);
  EXPECT_EQ(inheritedView->Styles()->GetStyle(Content), ownStyle);
}

class TRepositoryEnder : public TViewStyles {
  CLASS(TRepositoryEnder, TViewStyles)
 public:
  TcxStyleRepository* repository = nullptr;

 protected:
  void Changed(int) override { Free(repository); }
};

TEST_F(StyleTest, TheRepositoryMayEndInTheEndOfAStyle) {
  auto* repository = New<TcxStyleRepository>(form.get());
  repository->NewStyle(TcxStyle::Class());
  auto* style = Cast<TcxStyle>(repository->NewStyle(TcxStyle::Class()));
  const Owned<TRepositoryEnder> ender(New<TRepositoryEnder>(&TViewStyles::CreateOwned, view));
  ender->SetStyle(Header, style);
  ender->repository = repository;
  Free(style);
  EXPECT_EQ(ender->repository, nullptr);
  EXPECT_EQ(form->ComponentCount(), 1);
}

class StoredStyleTest : public DesktopTest {
 protected:
  void SetUp() override {
    DesktopTest::SetUp();
    RegisterClasses({TStoredForm::Class(), TView::Class(), TViewSheet::Class()});
  }
};

constexpr const char* kForm = R"(Form: TStoredForm {
  Repository: TcxStyleRepository {
    PixelsPerInch = 96
    Plain: TcxStyle {
    }
    Warm: TcxStyle {
      AssignedValues = [svColor, svFont, svTextColor]
      Color = clBlack
      Font.Charset = TURKISH_CHARSET
      Font.Color = clWindowText
      Font.Height = -19
      Font.Name = "Tahoma"
      Font.Style = [fsBold]
      TextColor = 4227327
    }
    Sheet: TViewSheet {
      Caption = "Winter"
      BuiltIn = False
    }
  }
  View: TView {
    Styles.Content = Warm
    Styles.StyleSheet = Sheet
  }
}
)";

TEST_F(StoredStyleTest, FormsComeBackAsTheyWere) {
  const UnitRun units(FoundationUnits());
  const Owned<TComponent> form(ReadForm(kForm, nullptr));
  EXPECT_EQ(DescribeForm(form.get()), kForm);
  auto* view = Cast<TView>(form->FindComponent("View"));
  EXPECT_EQ(view->Styles()->GetViewParameters(Content, nullptr).Color, clBlack);

  // What only the sheet supplies is not stored with the view.
  auto* sheet = Cast<TcxCustomStyleSheet>(form->FindComponent("Sheet"));
  sheet->StyleSet()->SetStyle(Header, Cast<TcxStyle>(form->FindComponent("Plain")));
  EXPECT_EQ(DescribeForm(form.get()), kForm);

  const Owned<TComponent> again(ReadForm(DescribeForm(form.get()), nullptr));
  EXPECT_EQ(DescribeForm(again.get()), kForm);
}

TEST_F(StoredStyleTest, FontsAreScaledToTheScreen) {
  const UnitRun units(FoundationUnits());
  for (const bool scalable : {true, false}) {
    const Owned<TComponent> form(
        ReadForm(std::string("Form: TStoredForm {\n"
                             "  Repository: TcxStyleRepository {\n") +
                     (scalable ? "Scalable = True\n" : "") +
                     "    PixelsPerInch = 72\n"
                     "    Style: TcxStyle { AssignedValues = [svFont] Font.Height = -11 }\n"
                     "    Plain: TcxStyle { Color = clRed }\n"
                     "  }\n}\n",
                 nullptr));
    EXPECT_EQ(Cast<TcxStyle>(form->FindComponent("Style"))->Font()->Height(), scalable ? -15 : -11);
    EXPECT_EQ(Cast<TcxStyle>(form->FindComponent("Plain"))->AssignedValues(),
              TcxStyleValues{svColor});
  }
}

}  // namespace
