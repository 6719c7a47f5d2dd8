#pragma once

#include "TdxRibbonFormCaptionHelper.h"

class TPopupMenu;

// Opens the form's menu: Restore, Minimize, Maximize, Close.
constexpr std::uint32_t DXM_SHOWSYSTEMMENU = 0x80D0;

// A form whose ribbon can paint its caption and frame. While it does, the desktop draws none, but
// moves, sizes and places the form like any other. Otherwise it is a plain form.
class TdxRibbonHostForm : public TForm {
  CLASS(TdxRibbonHostForm, TForm)
 public:
  // Of the ribbon that paints the caption; nil for none.
  void SetCaptionHelper(TdxRibbonFormCaptionHelper* value);
  TdxRibbonFormCaptionHelper* CaptionHelper() const { return helper_.Get(); }
  bool IsCaptionHelperActive() const;
  // After a change of who paints the frame, or of its widths.
  void RecalcFormFrame();
  // Paints caption and frame anew.
  void RepaintNonClient();

 protected:
  void FreeParts() override;
  void CreateParams(TCreateParams& params) override;
  void CreateWnd() override;
  void AlignControls(TControl* control, TRect& rect) override;
  void Dispatch(TMessage& message) override;

 private:
  TBorderIcons ShownBorderIcons() const;
  TRect FrameWidths() const;
  void UpdateFormData();
  void UpdateWindowRegion();
  void PaintNonClientArea();
  int HitTest(TPoint screen);
  int HitTestEdges(TPoint screen) const;
  bool HandleCaptionMouse(TMessage& message);
  void LimitSize(TMinMaxInfo& info);
  void ShowSystemMenu(TPoint screen);
  void OpenIcon();
  void SystemMenuClick(TObject* sender);

  ObjectLink<TdxRibbonFormCaptionHelper> helper_;
  TPopupMenu* systemMenu_ = nullptr;
  bool looksActive_ = false;
  bool isShaped_ = false;
};
