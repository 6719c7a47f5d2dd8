#pragma once

#include "TcxCustomPopupWindow.h"
#include "TcxEditPopupWindowViewInfo.h"

class TcxCustomDropDownEdit;
class TcxSizeFrame;

struct TcxEditPopupSettings {
  bool AutoSize = true;
  bool Sizeable = false;
  int MinWidth = 0;
  int MinHeight = 0;
  int Width = 0;
  int Height = 0;
};

// The drop-down window of an editor. The editor says how large it wants to be and what is in it;
// the user may resize it by a grip, which lies at the corner that can move.
class TcxCustomEditPopupWindow : public TcxCustomPopupWindow {
  CLASS(TcxCustomEditPopupWindow, TcxCustomPopupWindow)
 public:
  void CreateForOwner(TControl* owner) override;
  TcxCustomDropDownEdit* Edit() const;
  TcxCustomEditPopupWindowViewInfo* ViewInfo() const {
    return static_cast<TcxCustomEditPopupWindowViewInfo*>(Inherited::ViewInfo());
  }
  TcxEditPopupSettings Settings;

  // Size, place and content, whether it is open or not.
  void Arrange();
  void ArrangeContent();
  // What the content may take at most.
  TSize GetMaxClientSize();

  void PopupFocused(TWinControl* focusControl) override;
  void CalculateSize() override;
  TPoint CalculatePosition() override;
  // A cell's: he is just choosing an entry as the rows move.
  bool StaysWhenOwnerMoves() const override;

 protected:
  void Destroy() override;
  ClassRef<TcxContainerViewInfo> GetViewInfoClass() override {
    return TcxCustomEditPopupWindowViewInfo::Class();
  }
  virtual TSize GetWantedSize(TSize content);
  virtual TSize CalculateMinSize();
  bool CanAdjustSizeToDesktop() const override;
  void CorrectBoundsToDesktop(TPoint& place) override;
  bool CanResize(int& width, int& height) override;
  void AdjustClientRect(TRect& rect) override { rect = ClientRect(); }
  void DoClosing() override;
  void CloseUpOnModalResult() override;
  void Dispatch(TMessage& message) override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseLeave(TControl* control) override;

 private:
  void UpdateGripCorner(TPoint place);
  void FollowMouse(TShiftState shift, TPoint point);
  TRect ResizedBounds(TPoint point);
  void BeginResize(TPoint point);
  void EndResize(bool apply);

  TcxSizeFrame* sizeFrame_ = nullptr;
  TPoint resizeStart_;
  TRect resizedBounds_;
  bool isResizing_ = false;
  bool isArranging_ = false;  // sizes are as they should be
};
