#include "DesignList.h"

#include "BarStrings.h"
#include "DrawText.h"
#include "Keys.h"
#include "RowMoves.h"
#include "TcxCanvas.h"
#include "TdxBarGroup.h"
#include "TdxBarItem.h"

void DesignList::Create(TComponent* owner) {
  Inherited::Create(owner);
  constexpr int kRowHeight = 19;
  SetItemHeight(kRowHeight);
  SetMultiSelect(true);
}

void DesignList::DrawRow(TcxCanvas* canvas, TObject* object, const TRect& rect, bool) {
  canvas->Canvas()->FillRect(rect);
  if (Is<TdxBarGroup>(object)) canvas->CanvasFont()->SetStyle({fsBold});
  canvas->CanvasBrush()->SetStyle(bsClear);
  TRect text{rect.Left + 3, rect.Top, rect.Right, rect.Bottom};
  DrawText(canvas->CanvasHandle(), static_cast<TdxBarComponent*>(object)->Name(), text,
           DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_END_ELLIPSIS);
}

DesignMenu* AddListMenu(CustomizingList* list, const ListEdits& edits) {
  const auto hasSelection = [list] { return !list->SelectedRows().empty(); };
  auto* menu = New<DesignMenu>(list);
  menu->AddEntry({.caption = ResourceStringText(dxSBAR_ADDEX),
                  .action = edits.add,
                  .canRun = edits.canAdd,
                  .shortCut = ShortCut(VK_INSERT, {})});
  menu->AddEntry({.caption = ResourceStringText(dxSBAR_DELETE),
                  .action = edits.remove,
                  .canRun = hasSelection,
                  .shortCut = ShortCut(VK_DELETE, {})});
  menu->AddLine();
  for (const bool up : {true, false})
    menu->AddEntry(
        {.caption = ResourceStringText(up ? dxSBAR_MOVEUP : dxSBAR_MOVEDOWN),
         .action = [edits, up] { edits.move(up); },
         .canRun = [list, up] { return CanMoveRows(list->Count(), list->SelectedRows(), up); },
         .shortCut = ShortCut(up ? VK_UP : VK_DOWN, {ssCtrl})});
  list->SetPopupMenu(menu);
  return menu;
}

void DesignMenuButton::Click() {
  const TPoint below = ClientToScreen({0, Height()});
  Menu->Popup(below.X, below.Y);
}
