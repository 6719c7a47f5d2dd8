#include "ReferencePicture.h"
#include "RibbonTest.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TdxBarCustomApplicationMenu.h"
#include "TdxBarSkinnedPainter.h"

namespace {

TEST_F(RibbonTest, AnApplicationMenuHasTheSkinOfARibbon) {
  auto* menu = New<TdxBarCustomApplicationMenu>(form);
  const auto glyph = MakeOwned<TBitmap>();
  glyph->SetSize(32, 32);
  glyph->Canvas()->Brush()->SetColor(clFuchsia);
  glyph->Canvas()->FillRect({0, 0, 32, 32});
  glyph->Canvas()->Brush()->SetColor(0xB0582F);
  glyph->Canvas()->FillRect({2, 2, 30, 30});
  for (const char* caption : {"&Open", "&Save", "&Print"})
    Add(menu->ItemLinks(), caption)->SetLargeGlyph(glyph.get());
  Add<TdxBarSubItem>(menu->ItemLinks(), "S&end")->SetLargeGlyph(glyph.get());
  for (const char* file : {"/home/me/Plan.db", "/home/me/Old plan.db"})
    menu->ExtraPane()->Items()->Add()->SetText(file);
  for (const char* caption : {"Options", "E&xit"}) {
    auto* button = New<TdxBarButton>(form);
    button->SetCaption(caption);
    menu->Buttons()->Add()->SetItem(button);
  }
  menu->OnPopup = Do([&](TObject*) {
    menu->GetBarControl()->SetPainter(New<TdxBarSkinnedPainter>(static_cast<TObject*>(ribbon)));
  });
  menu->PopupEx({.point = {760, 150}, .waits = false});
  Press("<down>");
  EXPECT_TRUE(MatchesPicture(Picture(menu->GetBarControl()), "ui/ribbon/groups/application.png"));
  menu->ItemLinks()->FreeBarControl();
}

}  // namespace
