#include "EditRegistry.h"
#include "EditorsTest.h"
#include "ReferencePicture.h"
#include "TLabel.h"
#include "TStrings.h"
#include "TcxBitmap.h"
#include "TcxComboBox.h"
#include "TcxInplaceEditList.h"

namespace {

class DropDownSheetTest : public EditorsTest {
 protected:
  TcxComboBox* Add(int x, int y, TcxEditDropDownListStyle style, const char* text) {
    auto* combo = New<TcxComboBox>(form);
    combo->SetBounds(x, y, 130, 21);
    combo->SetParent(form);
    for (const char* item : {"Astra 19.2E", "Eutelsat 7E", "Hotbird 13.0E", "Turksat 42.0E"})
      combo->Properties()->Items()->Add(item);
    combo->Properties()->SetDropDownListStyle(style);
    combo->SetText(text);
    return combo;
  }
  // Closed ones in their states, and one open.
  PixelImage Show(bool isNative, TcxLookAndFeelKind kind) {
    RootLookAndFeelInstance()->SetKind(kind);
    RootLookAndFeelInstance()->SetNativeStyle(isNative);
    display().MoveMouse({5, 5});
    form = MakeForm(300, 230);
    Add(10, 10, lsFixedList, "Astra 19.2E");
    Add(10, 40, lsFixedList, "Hotbird 13.0E")->SetEnabled(false);
    Add(155, 10, lsEditList, "Any text");
    Add(155, 40, lsEditList, "Not now")->SetEnabled(false);
    TcxComboBox* hot = Add(155, 70, lsFixedList, "Turksat 42.0E");
    TcxComboBox* sizeable = Add(155, 100, lsFixedList, "Eutelsat 7E");
    TcxComboBox* open = Add(10, 70, lsFixedList, "Eutelsat 7E");
    sizeable->Properties()->SetDropDownSizeable(true);
    open->SetFocus();
    open->SetDroppedDown(true);
    Application()->ProcessMessages();
    display().MoveMouse(Middle(hot));
    PixelImage picture = Picture(form);
    sizeable->SetFocus();
    sizeable->SetDroppedDown(true);
    const PixelImage second = Picture(form);
    Free(form);
    // Side by side.
    PixelImage both(600, 230, 24);
    for (int y = 0; y < 230; ++y) {
      std::copy_n(picture.Row(y), 300, both.Row(y));
      std::copy_n(second.Row(y), 300, both.Row(y) + 300);
    }
    return both;
  }
  TForm* form = nullptr;
};

TEST_F(DropDownSheetTest, OpenAndClosedInEveryLook) {
  const struct {
    const char* file;
    bool isNative;
    TcxLookAndFeelKind kind;
  } looks[] = {{"native", true, lfUltraFlat},
               {"standard", false, lfStandard},
               {"flat", false, lfFlat},
               {"ultraflat", false, lfUltraFlat},
               {"office", false, lfOffice11}};
  for (const auto& look : looks)
    EXPECT_TRUE(MatchesPicture(Show(look.isNative, look.kind),
                               std::string("ui/editors/dropdown/") + look.file + ".png"));
}

// A part of what the form shows.
PixelImage Cut(const PixelImage& picture, const TRect& rect) {
  PixelImage part(rect.Width(), rect.Height(), 24);
  for (int y = 0; y < part.height; ++y)
    std::copy_n(picture.Row(rect.Top + y) + rect.Left, part.width, part.Row(y));
  return part;
}

int Differences(const PixelImage& a, const PixelImage& b) {
  int count = 0;
  for (std::size_t i = 0; i < a.pixels.size(); ++i)
    count += ((a.pixels[i] ^ b.pixels[i]) & 0xFFFFFF) != 0;
  return count;
}

TEST_F(DropDownSheetTest, ATextStandsInTheSamePlaceHoweverItIsShown) {
  for (const bool isNative : {true, false}) {
    SCOPED_TRACE(isNative);
    RootLookAndFeelInstance()->SetNativeStyle(isNative);
    display().MoveMouse({5, 5});
    form = MakeForm(300, 230);
    form->SetColor(clWindow);
    // A list that is only chosen from paints its text, the other one has a field.
    const TcxComboBox* chosen = Add(10, 10, lsFixedList, "Astra 19.2E");
    const TcxComboBox* typed = Add(10, 40, lsEditList, "Astra 19.2E");
    PixelImage picture = Picture(form);
    EXPECT_EQ(Differences(Cut(picture, chosen->BoundsRect()), Cut(picture, typed->BoundsRect())),
              0);

    // A cell, painted and then edited.
    const auto edits = MakeOwned<TcxInplaceEditList>(form);
    for (const char* name : {"TcxComboBoxProperties", "TcxTextEditProperties",
                             "TcxButtonEditProperties", "TcxSpinEditProperties"}) {
      SCOPED_TRACE(name);
      const auto kind = EditPropertiesClassRegistry()->FindByClassName(name);
      const Owned<TcxCustomEditProperties> column(kind.As<TcxCustomEditProperties>().New());
      TcxCustomEdit* edit = edits->GetEditFor(column.get());
      edit->SetBounds(10, 70, 120, 19);
      edit->SetParent(form);
      edit->SetEditValue(Variant("42"));
      edit->SetVisible(true);
      picture = Cut(Picture(form), edit->BoundsRect());
      const auto cell = MakeOwned<TcxBitmap>(120, 19);
      const Owned<TcxCustomEditViewData> viewData(column->CreateViewData(edit->Style(), true));
      const Owned<TcxCustomEditViewInfo> info(column->GetViewInfoClass().New());
      viewData->Calculate(cell->CxCanvas(), cell->FullRect(), {-1, -1}, cmbNone, {}, info.get(),
                          false);
      viewData->EditValueToDrawValue(cell->CxCanvas(), Variant("42"), info.get());
      info->PaintOn(cell->CxCanvas());
      EXPECT_EQ(Differences(cell->Image(), picture), 0);
      edit->SetVisible(false);
    }
    Free(form);
  }
}

TEST_F(DropDownSheetTest, LongAndWideLists) {
  RootLookAndFeelInstance()->SetNativeStyle(true);
  form = MakeForm(490, 220);
  // As wide as the editor, as its items need, and with a bar for what does not fit.
  PixelImage picture = Picture(form);
  for (const int x : {10, 150, 350}) {
    TcxComboBox* combo = Add(x, 10, lsFixedList, "");
    combo->Properties()->SetDropDownAutoWidth(x < 300);
    TStrings* items = combo->Properties()->Items();
    for (int i = 1; i <= 15; ++i)
      items->Add("Transponder " + std::to_string(i) + (x > 10 ? " of a longer name" : ""));
    combo->SetItemIndex(6);
    combo->SetFocus();
    Press("<f4>");
    const PixelImage open = Picture(form);
    for (int y = 0; y < picture.height; ++y)
      std::copy(open.Row(y) + x, open.Row(y) + picture.width, picture.Row(y) + x);
  }
  EXPECT_TRUE(MatchesPicture(picture, "ui/editors/dropdown/long.png"));
}

}  // namespace
