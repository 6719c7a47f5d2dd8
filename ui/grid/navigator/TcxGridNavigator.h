#pragma once

#include "TcxNavigatorViewInfo.h"

class TcxCanvas;
class TcxGridTableView;

// The row of buttons below a view's rows that moves in its records. It takes no focus: what is
// being edited goes on, and Post and Cancel find it so.
class TcxGridNavigator : public IcxNavigatorOwner {
 public:
  explicit TcxGridNavigator(TcxGridTableView& view) : view_(view) {}
  void Start();
  void Stop();

  TcxNavigatorControlButtons* Buttons() const { return buttons_; }
  TcxNavigatorControlNotifier* Notifier() const { return notifier_; }

  // The room that it takes from the rows; 0 while it isn't shown.
  int Height();
  bool Contains(TPoint point);
  void Paint(TcxCanvas* canvas);
  void MouseDown(TPoint point) { info_->MouseDown(point.X, point.Y); }
  void MouseMove(TPoint point);
  void MouseUp(TPoint point);

  // Other actions may be possible now.
  void StateChanged();
  // It may need another size.
  void MakeDirty();

  void NotifyNavigatorChanged(TcxNavigatorChangeKind kind) override;
  TRect GetNavigatorBounds() override;
  TcxCustomNavigatorButtons* GetNavigatorButtonSet() override { return buttons_; }
  TCanvas* GetNavigatorCanvas() override;
  TWinControl* GetNavigatorControl() override;
  bool IsNavigatorFocused() override { return false; }
  TcxLookAndFeel* GetNavigatorLookAndFeel() override;
  TComponent* GetNavigatorOwnerComponent() override;
  bool NavigatorShowsHints() override;
  bool IsNavigatorTabStop() override { return false; }
  void NavigatorButtonsStateChanged() override { StateChanged(); }
  void RefreshNavigator() override;

 private:
  bool IsShown() const;
  TSize Size();
  TRect Site() const;  // with the ground beside the buttons
  void Invalidate();

  TcxGridTableView& view_;
  TcxNavigatorControlButtons* buttons_ = nullptr;
  TcxNavigatorControlNotifier* notifier_ = nullptr;
  TcxNavigatorViewInfo* info_ = nullptr;
  TSize size_;
  bool isMeasured_ = false;
};
