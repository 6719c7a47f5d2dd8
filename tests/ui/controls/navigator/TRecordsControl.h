#pragma once

#include "TFont.h"
#include "TcxControl.h"
#include "TcxNavigatorViewInfo.h"
#include "TextMeasuring.h"
#include "cxGeometry.h"

// A list of records with a navigator below it: all that a control needs to have one.
class TRecordsControl : public TcxControl,
                        public virtual IcxNavigator,
                        public virtual IcxNavigatorOwner2,
                        public virtual IcxNavigatorInfoPanel {
  CLASS(TRecordsControl, TcxControl)
 public:
  std::vector<std::string> records{"Astra 19.2E", "Badr 26E",     "Eutelsat 7E", "Hispasat 30W",
                                   "Hotbird 13E", "Nilesat 7.0W", "Thor 0.8W",   "Turksat 42E"};
  int current = 0;
  int bookmark = -1;
  bool isEditing = false;
  bool isActive = true;
  bool showsPanel = true;
  int panelClicks = 0;
  std::vector<int> actions;
  TcxNavigatorControlButtons* buttons = nullptr;
  TcxNavigatorViewInfo* navigator = nullptr;
  TcxNavigatorControlNotifier* notifier = nullptr;

  void Create(TComponent* owner) override {
    buttons = New<TcxNavigatorControlButtons>(static_cast<IcxNavigatorOwner*>(this));
    buttons->OnGetNavigatorTarget =
        Event<void(IcxNavigator*&)>::Of<&TRecordsControl::GetTarget>(this);
    Inherited::Create(owner);
    SetControlStyle(ControlStyle() + TControlStyle{csOpaque});
    SetBorderStyle(cxcbsDefault);
    navigator = New<TcxNavigatorViewInfo>(static_cast<IcxNavigatorOwner*>(this), true);
    notifier = New<TcxNavigatorControlNotifier>();
    notifier->AddNavigator(navigator);
  }

  TPoint ButtonPoint(TcxNavigatorButtonIndex index) {
    // The buttons are equally wide, so their places tell.
    for (int x = GetNavigatorBounds().Left; x < Width(); ++x)
      if (navigator->ButtonAt({x, GetNavigatorBounds().Top + 8}) == buttons->Button(index))
        return ClientToScreen({x + 8, GetNavigatorBounds().Top + 8});
    return {-1, -1};
  }
  void MoveTo(int record) {
    current = std::clamp(record, 0, std::max(static_cast<int>(records.size()) - 1, 0));
    isEditing = false;
    navigator->MakeDirty();
    Invalidate();
    notifier->RefreshNavigators();
  }

  // --- The data ---
  bool CanAppendRecord() override { return true; }
  bool CanDeleteRecord() override { return !records.empty(); }
  bool CanEditRecord() override { return !records.empty(); }
  bool CanInsertRecord() override { return true; }
  bool IsDataActive() override { return isActive; }
  bool IsAtFirstRecord() override { return current == 0; }
  bool IsAtLastRecord() override { return current + 1 >= static_cast<int>(records.size()); }
  bool HasSavedBookmark() override { return bookmark >= 0; }
  bool IsRecordEditing() override { return isEditing; }
  void ClearSavedBookmark() override { bookmark = -1; }
  TcxNavigatorControlNotifier* GetNavigatorNotifier() override { return notifier; }
  void RunNavigatorAction(TcxNavigatorButtonIndex button) override {
    actions.push_back(button);
    const auto place = records.begin() + current;
    const int last = static_cast<int>(records.size()) - 1;
    switch (button) {
      case nbFirst:
        return MoveTo(0);
      case nbPriorPage:
        return MoveTo(current - 4);
      case nbPrior:
        return MoveTo(current - 1);
      case nbNext:
        return MoveTo(current + 1);
      case nbNextPage:
        return MoveTo(current + 4);
      case nbLast:
        return MoveTo(last);
      case nbInsert:
        records.insert(place, "New");
        return MoveTo(current);
      case nbAppend:
        records.push_back("New");
        return MoveTo(last + 1);
      case nbDelete:
        records.erase(place);
        return MoveTo(current);
      case nbEdit:
        isEditing = true;
        return Invalidate();
      case nbPost:
        records[static_cast<std::size_t>(current)] += " *";
        return MoveTo(current);
      case nbSaveBookmark:
        bookmark = current;
        return;
      case nbGotoBookmark:
        return MoveTo(bookmark);
      default:
        return MoveTo(current);
    }
  }

  // --- The control that shows it ---
  void NotifyNavigatorChanged(TcxNavigatorChangeKind) override {}
  TRect GetNavigatorBounds() override {
    TRect bounds = GetClientBounds();
    bounds.Top = std::max(bounds.Top, bounds.Bottom - 24);
    return bounds;
  }
  TcxCustomNavigatorButtons* GetNavigatorButtonSet() override { return buttons; }
  TCanvas* GetNavigatorCanvas() override { return Canvas()->Canvas(); }
  TWinControl* GetNavigatorControl() override { return this; }
  bool IsNavigatorFocused() override { return false; }
  TcxLookAndFeel* GetNavigatorLookAndFeel() override { return LookAndFeel(); }
  TComponent* GetNavigatorOwnerComponent() override { return this; }
  bool NavigatorShowsHints() override { return true; }
  bool IsNavigatorTabStop() override { return false; }
  void NavigatorButtonsStateChanged() override { navigator->UpdateButtonsEnabled(); }
  void RefreshNavigator() override {
    if (navigator) navigator->MakeDirty();
    Invalidate();
  }

  IcxNavigatorInfoPanel* GetNavigatorInfoPanel() override { return this; }
  bool IsInfoPanelVisible() override { return showsPanel; }
  std::string InfoPanelText() override {
    return std::to_string(current + 1) + " of " + std::to_string(records.size());
  }
  TcxViewParameters InfoPanelParams() override {
    return {.Color = clWindow, .Font = Font(), .TextColor = clWindowText};
  }
  void InfoPanelClick() override { ++panelClicks; }

 protected:
  void Destroy() override { Free(navigator); }

  void FreeParts() override {
    Free(notifier);
    Free(buttons);
  }
  void LookAndFeelChanged(TcxLookAndFeel*, TcxLookAndFeelValues) override { RefreshNavigator(); }
  bool NeedsRedrawOnResize() override { return true; }
  void BoundsChanged() override {
    Inherited::BoundsChanged();
    if (navigator) navigator->MakeDirty();
  }
  bool NeedsScrollBars() override { return false; }

  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override {
    const Alive alive(this);
    Inherited::MouseDown(button, shift, x, y);
    if (alive && button == mbLeft) navigator->MouseDown(x, y);
  }
  void MouseMove(TShiftState shift, int x, int y) override {
    Inherited::MouseMove(shift, x, y);
    navigator->MouseMove(x, y);
  }
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override {
    const Alive alive(this);
    Inherited::MouseUp(button, shift, x, y);
    if (alive && button == mbLeft) navigator->MouseUp(x, y);
  }
  void MouseLeave(TControl* control) override {
    navigator->MouseMove(-1, -1);
    Inherited::MouseLeave(control);
  }

  void Paint() override {
    Inherited::Paint();
    navigator->Paint();
    TRect row = GetClientBounds();
    Canvas()->FillRectWithColor(row, clWindow);
    Canvas()->SetCanvasFont(Font());
    for (std::size_t i = 0; i < records.size(); ++i) {
      row.Bottom = row.Top + TextHeightWithFont(Font(), "g") + 5;
      const bool selected = static_cast<int>(i) == current;
      Canvas()->FillRectWithColor(row, selected ? clHighlight : clWindow);
      Canvas()->CanvasFont()->SetColor(selected ? clHighlightText : clWindowText);
      Canvas()->CanvasFont()->SetStyle(selected && isEditing ? TFontStyles{fsItalic}
                                                             : TFontStyles{});
      Canvas()->CanvasBrush()->SetStyle(bsClear);
      Canvas()->Canvas()->TextOut(row.Left + 6, row.Top + 2, records[i]);
      row.Top = row.Bottom;
    }
  }

 private:
  void GetTarget(IcxNavigator*& target) { target = this; }
};
