#include "ReferencePicture.h"
#include "RibbonTest.h"
#include "TCustomEdit.h"
#include "TdxBarColorCombo.h"
#include "TdxBarControlContainerItem.h"
#include "TdxBarDateCombo.h"
#include "TdxBarFontNameCombo.h"
#include "TdxBarImageCombo.h"
#include "TdxBarInPlaceSubItem.h"
#include "TdxBarSpinEdit.h"
#include "TdxBarStatic.h"
#include "TdxBarToolbarsListItem.h"
#include "TdxBarTreeViewCombo.h"

namespace {

class ItemsInRibbonTest : public RibbonTest {
 protected:
  template <class Item>
  Item* AddField(TdxBar* group, const char* caption) {
    Item* item = Add<Item>(group, caption);
    item->SetShowCaption(true);
    return item;
  }
};

TEST_F(ItemsInRibbonTest, ArePhotographed) {
  TdxRibbonTab* tab = AddTab("Home");
  TdxBar* texts = AddGroup(tab, "Texts", {});
  Add<TdxBarStatic>(texts, "Astra 19.2E");
  Add<TdxBarProgressItem>(texts, "Reading")->SetPosition(60);
  auto* edit = New<TEdit>(form);
  edit->SetText("Any control");
  edit->SetBounds(0, 0, 100, 22);
  Add<TdxBarControlContainerItem>(texts, "Name")->SetControl(edit);
  TdxBar* fields = AddGroup(tab, "Fields", {});
  AddField<TdxBarSpinEdit>(fields, "Frequency")->SetValue(10744);
  auto* color = AddField<TdxBarColorCombo>(fields, "Colour");
  color->SetShowCustomColorButton(true);
  color->SetColor(clBlue);
  AddField<TdxBarFontNameCombo>(fields, "Font")->SetText("Carlito");
  TdxBar* choices = AddGroup(tab, "Choices", {});
  AddField<TdxBarDateCombo>(choices, "Date")->SetDate(EncodeDate(2026, 3, 5));
  AddField<TdxBarTreeViewCombo>(choices, "Satellite")->SetText("Hotbird 13E");
  AddField<TdxBarImageCombo>(choices, "Band")->SetText("Horizontal");
  TdxBar* lists = AddGroup(tab, "Lists", {});
  Add<TdxBarToolbarsListItem>(lists, "Toolbars");
  Add(Add<TdxBarInPlaceSubItem>(lists, "More"), "First");
  form->SetClientWidth(860);
  Application()->ProcessMessages();
  EXPECT_TRUE(MatchesPicture(Picture(ribbon), "ui/ribbon/combos/ribbon.png"));
}

}  // namespace
