#include "CustomizingTest.h"
#include "ReferencePicture.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarSubMenuEditor.h"

namespace {

class SubMenuEditorTest : public CustomizingTest {
 protected:
  // Everything side by side.
  void Edit(TdxBarItemLinks* links) {
    ShowSubMenuEditor(links);
    window = ActiveCustomizationForm();
    editor = SubMenuEditorInstance();
    ASSERT_TRUE(editor);
    window->SetBounds(540, 60, window->Width(), window->Height());
    editor->SetBounds(120, 200, editor->Width(), editor->Height());
    Application()->ProcessMessages();
  }
  // The upper half of an entry.
  TPoint Above(TdxBarItem* item) {
    const TRect rect = ScreenRect(ControlOf(item, 0));
    return {rect.Left + 20, rect.Top + 3};
  }
  TdxBarSubMenuEditor* editor = nullptr;
};

TEST_F(SubMenuEditorTest, CommandsAreDraggedIntoAMenuThatStaysOpen) {
  Edit(menu->ItemLinks());
  DragTo(Row("Help"), Above(print));
  EXPECT_EQ(Links(menu), "Help Print");
  ClickAt(Middle(save));
  EXPECT_TRUE(MatchesPicture(Picture(editor), "ui/bars/customizing/submenu-editor.png"));
  EXPECT_EQ(editor->ClientWidth(), menu->ItemLinks()->BarControl()->Width());
  DragTo(Middle(help), Before(save));
  EXPECT_EQ(Links(menu), "Print");
  EXPECT_EQ(Links(tools), "More Open Help Save");
  ClickAt(Middle(print));
  Press("<del>");
  EXPECT_EQ(Links(menu), "");
  DragTo(Row("Save"), editor->ClientToScreen({20, 10}));
  EXPECT_EQ(Links(menu), "Save");
}

TEST_F(SubMenuEditorTest, GoesWithItsMenuAndWithTheCustomizing) {
  auto* popup = New<TdxBarPopupMenu>(form);
  popup->ItemLinks()->AddItem(open);
  Edit(popup->ItemLinks());
  DragTo(Row("Help"), Behind(open, 1));
  EXPECT_EQ(Links(popup), "Open Help");
  // Another menu takes its place.
  Edit(menu->ItemLinks());
  EXPECT_FALSE(popup->ItemLinks()->BarControl());
  Free(menu);
  Application()->ProcessMessages();
  EXPECT_FALSE(SubMenuEditorInstance());
  Edit(popup->ItemLinks());
  window->Close();
  Application()->ProcessMessages();
  EXPECT_FALSE(SubMenuEditorInstance());
  EXPECT_FALSE(manager->IsCustomizing());
}

TEST_F(SubMenuEditorTest, TheFormMayGoMeanwhile) {
  Edit(menu->ItemLinks());
  Free(form);
  Application()->ProcessMessages();
  EXPECT_FALSE(SubMenuEditorInstance());
}

}  // namespace
