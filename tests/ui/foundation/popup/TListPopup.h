#pragma once

#include <algorithm>

#include "DrawText.h"
#include "Keys.h"
#include "TStrings.h"
#include "TcxContainer.h"
#include "TcxCustomInnerListBox.h"
#include "TcxCustomPopupWindow.h"
#include "WindowRoutines.h"

// A list in a drop-down window, as a combo box would make it.
class TListPopup : public TcxCustomPopupWindow {
  CLASS(TListPopup, TcxCustomPopupWindow)
 public:
  TcxCustomInnerListBox* list = nullptr;

  void CreateForOwner(TControl* owner) override {
    Inherited::CreateForOwner(owner);
    AnchorControl = owner;
    AdjustToControls = false;
    list = New<TcxCustomInnerListBox>(this);
    list->SetBorderStyle(bsNone);
    list->SetTabStop(true);
    list->SetStyle(lbOwnerDrawFixed);
    list->SetItemHeight(20);
    list->OnDrawItem = TDrawItemEvent::Of<&TListPopup::DrawRow>(this);
    list->SetAlign(alClient);
    for (const char* name : {"Amos", "Astra", "Badr", "Eutelsat", "Express", "Hispasat", "Hotbird",
                             "Intelsat", "Nilesat", "Thor", "Turksat", "Yahsat"})
      list->Items()->Add(name);
    list->SetParent(this);
  }

  void Choose() {
    SetModalResult(mrOk);
    if (!ModalLoop) CloseUp();  // else the loop does
  }

 protected:
  void CalculateSize() override {
    SetBounds(Left(), Top(), std::max(AnchorBounds.Width(), 160), 8 + 6 * 20);
    TcxContainerViewInfo& info = *ViewInfo();
    info.Bounds = {0, 0, Width(), Height()};
    info.BorderRect = {1, 1, Width() - 1, Height() - 1};
    info.ClientRect = {4, 4, Width() - 4, Height() - 4};
    info.BorderStyle = cbsSingle;
    info.BorderWidth = 1;
    info.Edges = cxBordersAll;
    info.BorderColor = clActiveBorder;
    info.BackgroundColor = clWindow;
    Realign();
  }
  void KeyDown(std::uint16_t& key, TShiftState shift) override {
    Inherited::KeyDown(key, shift);
    if (key == VK_ESCAPE) CloseUp();
    if (key == VK_RETURN) Choose();
  }
  void DrawRow(TWinControl*, int index, TRect rect, TOwnerDrawState state) {
    list->Canvas()->FillRectWithColor(rect, state.Has(odSelected) ? clHighlight : clWindow);
    rect.Left += 6;
    SetTextColor(list->Canvas()->CanvasHandle(),
                 ColorToRGB(state.Has(odSelected) ? clHighlightText : clWindowText));
    SetBkMode(list->Canvas()->CanvasHandle(), TRANSPARENT);
    DrawText(list->Canvas()->CanvasHandle(), list->Items()->Get(index), rect,
             DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
  }
  bool ProcessMouseHookMessage(HWND window, std::uint32_t, TPoint, TShiftState) override {
    return IsSameOrChildWindow(static_cast<TWinControl*>(OwnerControl())->Handle(), window);
  }
};
