#include "TGalleryForm.h"

#include "ContainerPage.h"
#include "EditorPages.h"
#include "Looks.h"
#include "MessageBox.h"
#include "Published.h"
#include "TApplication.h"
#include "TBarsPage.h"
#include "TChartGallery.h"
#include "TCheckBox.h"
#include "TComboBox.h"
#include "TCommandsPage.h"
#include "TEditorsPage.h"
#include "TListBox.h"
#include "TMemo.h"
#include "TMenuItem.h"
#include "TOpenPictureDialog.h"
#include "TPageControl.h"
#include "TPanel.h"
#include "TProgressBar.h"
#include "TRadioButton.h"
#include "TRibbonGallery.h"
#include "TScrollingPage.h"
#include "TSideBySide.h"
#include "TStrings.h"
#include "TTabsPage.h"
#include "Text.h"

namespace {

constexpr std::string_view kForm = R"(
Gallery: TGalleryForm {
  Left = 60  Top = 60  ClientWidth = 640  ClientHeight = 420
  Caption = "Gallery"
  Font.Name = "Calibri"  Font.Height = -13
  Menu = MainMenu

  Looks: TcxLookAndFeelController { NativeStyle = True }
  MainMenu: TMainMenu {
    File: TMenuItem {
      Caption = "&File"
      Open: TMenuItem { Caption = "&Open picture..."  ShortCut = 16463  OnClick = OpenClick }
      Ask: TMenuItem { Caption = "&Ask..."  OnClick = AskClick }
      Ribbon: TMenuItem { Caption = "&Ribbon..."  OnClick = RibbonClick }
      Charts: TMenuItem { Caption = "C&harts..."  OnClick = ChartsClick }
      Compare: TMenuItem { Caption = "&Side by side..."  OnClick = CompareClick }
      Line1: TMenuItem { Caption = "-" }
      Leave: TMenuItem { Caption = "&Close"  ShortCut = 32883  OnClick = CloseClick }
    }
    View: TMenuItem {
      Caption = "&View"
      Ticked: TMenuItem { Caption = "Checked"  Checked = True }
      Round: TMenuItem { Caption = "One of several"  Checked = True  RadioItem = True }
      Off: TMenuItem { Caption = "Disabled"  Enabled = False  ShortCut = 113 }
      Bold: TMenuItem { Caption = "Default"  Default = True }
      More: TMenuItem {
        Caption = "&More"
        Deep1: TMenuItem { Caption = "Step"  OnClick = StepClick }
        Deep2: TMenuItem { Caption = "Two" }
      }
      Line2: TMenuItem { Caption = "-" }
      Look: TMenuItem {
        Caption = "&Look"
        Look0: TMenuItem { Caption = "&Native"  RadioItem = True  Checked = True  OnClick = LookClick }
        Look1: TMenuItem { Caption = "&Flat"  RadioItem = True  OnClick = LookClick }
        Look2: TMenuItem { Caption = "&Standard"  RadioItem = True  OnClick = LookClick }
        Look3: TMenuItem { Caption = "&Ultra-flat"  RadioItem = True  OnClick = LookClick }
        Look4: TMenuItem { Caption = "&Office11"  RadioItem = True  OnClick = LookClick }
      }
      LargeText: TMenuItem { Caption = "Large &text"  OnClick = LargeTextClick }
    }
  }

  Status: TPanel {
    Left = 0  Top = 393  Width = 640  Height = 27  Align = alBottom  BevelOuter = bvNone
    Alignment = taLeftJustify  Caption = "  Ready"
  }
  Pages: TPageControl {
    Left = 0  Top = 0  Width = 640  Height = 393  Align = alClient  ActivePage = ButtonPage

    ButtonPage: TTabSheet {
      Caption = "Buttons"
      Add: TButton { Left = 12  Top = 12  Width = 100  Height = 27  Caption = "&Add"  OnClick = AddClick }
      Step: TButton { Left = 120  Top = 12  Width = 100  Height = 27  Caption = "&Step"  Default = True  OnClick = StepClick }
      Grey: TButton { Left = 228  Top = 12  Width = 100  Height = 27  Caption = "Disabled"  Enabled = False }
      Wrapped: TButton { Left = 336  Top = 12  Width = 100  Height = 45  Caption = "A caption of two lines"  WordWrap = True }
      Checks: TGroupBox {
        Left = 12  Top = 70  Width = 200  Height = 150  Caption = "Check boxes"
        Off1: TCheckBox { Left = 12  Top = 24  Width = 170  Height = 19  Caption = "Unchecked" }
        Advanced: TCheckBox { Left = 12  Top = 46  Width = 170  Height = 19  Caption = "Chec&ked"  State = cbChecked  OnClick = ChoiceChange }
        Half: TCheckBox { Left = 12  Top = 68  Width = 170  Height = 19  Caption = "Grayed"  AllowGrayed = True  State = cbGrayed }
        Off2: TCheckBox { Left = 12  Top = 90  Width = 170  Height = 19  Caption = "Disabled"  Enabled = False }
        Off3: TCheckBox { Left = 12  Top = 112  Width = 170  Height = 19  Caption = "Disabled, checked"  State = cbChecked  Enabled = False }
      }
      Radios: TGroupBox {
        Left = 224  Top = 70  Width = 200  Height = 150  Caption = "Radio buttons"
        Slow: TRadioButton { Left = 12  Top = 24  Width = 170  Height = 19  Caption = "Slow"  Checked = True }
        Fast: TRadioButton { Left = 12  Top = 46  Width = 170  Height = 19  Caption = "&Fast"  OnClick = ChoiceChange }
        Other: TRadioButton { Left = 12  Top = 68  Width = 170  Height = 19  Caption = "Disabled"  Enabled = False }
        Behind: TRadioButton { Left = 12  Top = 90  Width = 170  Height = 19  Caption = "Caption first"  Alignment = taLeftJustify }
      }
      Empty: TGroupBox { Left = 436  Top = 70  Width = 170  Height = 60  Caption = "Disabled"  Enabled = False }
    }

    TextPage: TTabSheet {
      Caption = "Texts"
      NameLabel: TLabel { Left = 12  Top = 16  Caption = "&Name"  FocusControl = Name }
      Name: TEdit { Left = 90  Top = 12  Width = 200  Text = "Türksat 42.0E" }
      GreyLabel: TLabel { Left = 12  Top = 46  Caption = "Disabled"  Enabled = False }
      GreyEdit: TEdit { Left = 90  Top = 42  Width = 200  Text = "Not now"  Enabled = False }
      FixedEdit: TEdit { Left = 90  Top = 72  Width = 200  Text = "Read only"  ReadOnly = True }
      SecretEdit: TEdit { Left = 90  Top = 102  Width = 200  Text = "secret"  PasswordChar = "\x95" }
      RightEdit: TEdit { Left = 90  Top = 132  Width = 200  Text = "10958"  Alignment = taRightJustify }
      PolarityLabel: TLabel { Left = 12  Top = 168  Caption = "&Polarity"  FocusControl = Polarity }
      Polarity: TComboBox { Left = 90  Top = 164  Width = 120  Items.Strings = ( "Vertical" "Horizontal" "Left" "Right" )  ItemIndex = 0  OnChange = ChoiceChange }
      GreyCombo: TComboBox { Left = 218  Top = 164  Width = 72  Items.Strings = ( "Off" )  ItemIndex = 0  Enabled = False }
      Notes: TMemo {
        Left = 310  Top = 12  Width = 296  Height = 140  ScrollBars = ssVertical
        Lines.Strings = (
          "A memo wraps its lines at the blanks, keeps empty ones,"
          ""
          "and shows a scroll bar once there is more than fits."
          "3" "4" "5" "6" "7" "8" "9" "10"
        )
      }
      Code: TMemo {
        Left = 310  Top = 164  Width = 296  Height = 100  ScrollBars = ssBoth  WordWrap = False
        Lines.Strings = ( "This one does not wrap, so that its long lines go on behind the edge and scroll" "2" "3" "4" "5" "6" "7" )
      }
    }

    ListPage: TTabSheet {
      Caption = "Lists"
      Satellites: TListBox {
        Left = 12  Top = 12  Width = 180  Height = 160
        Items.Strings = ( "Türksat 42.0E" "Hotbird 13.0E" "Astra 19.2E" "Eutelsat 7E" "Eutelsat 16E" "Astra 28.2E" "Hispasat 30W" "Nilesat 7W" "Badr 26E" "Thor 0.8W" "Amos 4W" "Intelsat 1W" )
      }
      Chosen: TListBox { Left = 204  Top = 12  Width = 180  Height = 160  MultiSelect = True  Items.Strings = ( "One" "Two" "Three" "Four" "Five" ) }
      GreyList: TListBox { Left = 396  Top = 12  Width = 180  Height = 160  Enabled = False  Items.Strings = ( "Disabled" "Too" ) }
      WideList: TListBox { Left = 12  Top = 184  Width = 372  Height = 100  Columns = 3  Items.Strings = ( "1" "2" "3" "4" "5" "6" "7" "8" "9" "10" "11" "12" "13" "14" "15" "16" "17" "18" "19" "20" "21" "22" "23" "24" "25" ) }
      Remove: TButton { Left = 396  Top = 184  Width = 100  Height = 27  Caption = "&Remove"  OnClick = RemoveClick }
    }

    PanelPage: TTabSheet {
      Caption = "Panels"
      Raised: TPanel { Left = 12  Top = 12  Width = 120  Height = 40  Caption = "Raised" }
      Lowered: TPanel { Left = 140  Top = 12  Width = 120  Height = 40  Caption = "Lowered"  BevelOuter = bvLowered }
      Framed: TPanel { Left = 268  Top = 12  Width = 120  Height = 40  Caption = "Framed"  BevelOuter = bvNone  BorderStyle = bsSingle }
      Silver: TPanel { Left = 396  Top = 12  Width = 120  Height = 40  Caption = "Silver"  BevelOuter = bvNone  Color = clSilver }
      Progress: TProgressBar { Left = 12  Top = 64  Width = 248  Height = 17  Position = 40 }
      Upright: TProgressBar { Left = 590  Top = 12  Width = 17  Height = 120  Position = 60  Orientation = pbVertical }
      Line: TBevel { Left = 12  Top = 92  Width = 504  Height = 4  Shape = bsTopLine }
      Room: TScrollBox {
        Left = 12  Top = 104  Width = 248  Height = 110
        Inner1: TButton { Left = 10  Top = 10  Width = 100  Height = 27  Caption = "In a scroll box" }
        Inner2: TButton { Left = 180  Top = 150  Width = 130  Height = 27  Caption = "Further down" }
      }
      Parted: TPanel {
        Left = 272  Top = 104  Width = 244  Height = 110  BevelOuter = bvLowered
        Left1: TPanel { Left = 0  Top = 0  Width = 90  Height = 100  Align = alLeft  BevelOuter = bvNone  Caption = "Left" }
        Between: TSplitter { Left = 91  Top = 0  Width = 7  Height = 100 }
        Rest: TPanel { Left = 100  Top = 0  Width = 100  Height = 100  Align = alClient  BevelOuter = bvNone  Caption = "The rest" }
      }
    }
  }
})";

}  // namespace

void TGalleryForm::Register() {
  RegisterForm(Class(), kForm);
}

void TGalleryForm::Create(TComponent* owner) {
  Inherited::Create(owner);
  AddContainerPage(Pages);
  Scrolling = New<TScrollingPage>(this);
  Scrolling->SetPageControl(Pages);
  Commands = New<TCommandsPage>(this);
  Commands->SetPageControl(Pages);
  Editors = New<TEditorsPage>(this);
  Editors->SetPageControl(Pages);
  MorePages = AddEditorPages(Pages);
  Tabs = New<TTabsPage>(this);
  Tabs->SetPageControl(MorePages);
  Bars = New<TBarsPage>(this);
  Bars->SetPageControl(MorePages);
}

std::span<const Published> TGalleryForm::PublishedItems() {
  static constexpr Published items[] = {
      FIELD(Pages),         FIELD(Name),         FIELD(Notes),           FIELD(Polarity),
      FIELD(Satellites),    FIELD(Chosen),       FIELD(Advanced),        FIELD(Fast),
      FIELD(Progress),      FIELD(Status),       METHOD(AddClick),       METHOD(RemoveClick),
      METHOD(StepClick),    METHOD(AskClick),    METHOD(OpenClick),      METHOD(CloseClick),
      METHOD(ChoiceChange), METHOD(RibbonClick), METHOD(ChartsClick),    METHOD(CompareClick),
      FIELD(LargeText),     METHOD(LookClick),   METHOD(LargeTextClick),
  };
  return items;
}

std::vector<TTabSheet*> TGalleryForm::AllPages() const {
  std::vector<TTabSheet*> pages;
  for (int i = 0; i < Pages->PageCount() - 1; ++i) pages.push_back(Pages->Pages(i));
  for (int i = 0; i < MorePages->PageCount(); ++i) pages.push_back(MorePages->Pages(i));
  return pages;
}

void TGalleryForm::ShowPage(TTabSheet* page) {
  page->PageControl()->SetActivePage(page);
  if (page->PageControl() == MorePages) Pages->SetActivePage(Pages->Pages(Pages->PageCount() - 1));
}

TTabSheet* TGalleryForm::ShownPage() const {
  TTabSheet* page = Pages->ActivePage();
  return page->PageIndex() == Pages->PageCount() - 1 ? MorePages->ActivePage() : page;
}

std::string TGalleryForm::PictureOf(TTabSheet* page) {
  return "gallery/" + AnsiLowerCase(page->Caption()) + ".png";
}

void TGalleryForm::AddClick(TObject*) {
  Satellites->Items()->Add(Name->Text());
}

void TGalleryForm::RemoveClick(TObject*) {
  for (int i = Chosen->Count() - 1; i >= 0; --i)
    if (Chosen->Selected(i)) Chosen->Items()->Delete(i);
}

void TGalleryForm::StepClick(TObject*) {
  Progress->SetPosition(Progress->Position() + 10);
}

void TGalleryForm::AskClick(TObject*) {
  const bool yes = MessageDlg("Is it beautiful?", mtConfirmation, mbYesNo, 0) == mrYes;
  Status->SetCaption(yes ? "  Yes" : "  No");
}

void TGalleryForm::OpenClick(TObject*) {
  const auto dialog = MakeOwned<TOpenPictureDialog>(nullptr);
  dialog->SetFilter("Pictures|*.bmp;*.png;*.jpg;*.gif|All files|*.*");
  if (dialog->Execute()) Status->SetCaption("  " + dialog->FileName().Text());
}

template <class Window>
void TGalleryForm::Open() {
  auto* window = New<Window>(&Window::CreateNew, Application());
  if (LargeText->Checked()) window->ChangeScale(kLargeTextHeight, kTextHeight);
  window->Show();
}

void TGalleryForm::RibbonClick(TObject*) {
  Open<TRibbonGallery>();
}

void TGalleryForm::ChartsClick(TObject*) {
  Open<TChartGallery>();
}

void TGalleryForm::CompareClick(TObject*) {
  New<TSideBySide>(&TSideBySide::CreateNew, Application())->Show();
}

void TGalleryForm::LookClick(TObject* sender) {
  auto* item = static_cast<TMenuItem*>(sender);
  item->SetChecked(true);
  ChooseLook(static_cast<Look>(item->Parent()->IndexOf(item)));
}

void TGalleryForm::LargeTextClick(TObject*) {
  const bool large = !LargeText->Checked();
  LargeText->SetChecked(large);
  if (large) ChangeScale(kLargeTextHeight, kTextHeight);
  if (!large) ChangeScale(kTextHeight, kLargeTextHeight);
}

void TGalleryForm::CloseClick(TObject*) {
  Close();
}

void TGalleryForm::ChoiceChange(TObject*) {
  Status->SetCaption("  " + Polarity->Items()->Get(Polarity->ItemIndex()) +
                     (Fast->Checked() ? ", fast" : "") + (Advanced->Checked() ? ", advanced" : ""));
}
