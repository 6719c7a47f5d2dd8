#include "TSystemMenuSubItem.h"

#include "Input.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "TApplication.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TCustomdxBarControl.h"
#include "TIcon.h"
#include "TMenuItem.h"
#include "TdxBarButton.h"
#include "TdxBarDesignController.h"
#include "TdxBarItemLinks.h"
#include "WindowApi.h"

void TSystemMenuSubItem::Create(TComponent* manager, HWND child) {
  Create(manager);
  child_ = child;
  SetShowCaption(false);
  constexpr int kSize = 16;
  const auto* form = Cast<TCustomForm>(FindControl(child));
  TIcon* icon = form && !form->Icon()->IsEmpty() ? form->Icon() : Application()->Icon();
  const auto picture = MakeOwned<TBitmap>();
  picture->SetSize(kSize, kSize);
  picture->Canvas()->StretchDraw({0, 0, kSize, kSize}, icon);
  SetGlyph(picture.get());
}

TdxBarItemControlClass TSystemMenuSubItem::GetItemControlClass(bool) {
  return TSystemMenuSubItemControl::Class();
}

void TSystemMenuSubItem::DoPopup() {
  GetBarDesignController()->ClearInternalItems();
  const bool isNormal = !IsZoomed(child_) && !IsIconic(child_);
  const std::uint32_t style = GetWindowStyle(child_);
  const struct {
    const char* caption;
    int command;
    bool isEnabled;
  } entries[] = {
      {"&Restore", SC_RESTORE, !isNormal},
      {"Mi&nimize", SC_MINIMIZE, !IsIconic(child_) && (style & WS_MINIMIZEBOX)},
      {"Ma&ximize", SC_MAXIMIZE, !IsZoomed(child_) && (style & WS_MAXIMIZEBOX)},
      {"&Close", SC_CLOSE, true},
  };
  const auto click = TNotifyEvent::Of<&TSystemMenuSubItem::EntryClick>(this);
  for (const auto& entry : entries) {
    TdxBarItem* item = GetBarDesignController()
                           ->AddItemLink(ItemLinks(), TdxBarButton::Class(), entry.caption, click,
                                         entry.command == SC_CLOSE, entry.command)
                           ->Item();
    item->SetEnabled(entry.isEnabled);
    if (entry.command == SC_CLOSE) item->SetShortCut(::ShortCut(VK_F4, {ssCtrl}));
  }
  Inherited::DoPopup();
}

void TSystemMenuSubItem::EntryClick(TObject* sender) {
  PostMessage(child_, WM_SYSCOMMAND, static_cast<WPARAM>(static_cast<TComponent*>(sender)->Tag()));
}

void TSystemMenuSubItemControl::DblClick() {
  const HWND child = static_cast<TSystemMenuSubItem*>(Item())->Child();
  Parent()->CloseAll();
  PostMessage(child, WM_SYSCOMMAND, SC_CLOSE);
}
