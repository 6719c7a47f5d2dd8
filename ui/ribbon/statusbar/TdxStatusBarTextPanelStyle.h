#pragma once

#include "TdxStatusBarPanelStyle.h"

NAMED_ENUM(TdxStatusBarEllipsisType, dxetNone, dxetTruncate, dxetSmartPath)
using TdxStatusBarTextEvent = Event<void(TObject* sender, const TRect& rect, std::string& text)>;

// The panel's text, after a picture of the bar's images.
class TdxStatusBarTextPanelStyle : public TdxStatusBarPanelStyle {
  PUBLISHED_CLASS(TdxStatusBarTextPanelStyle, TdxStatusBarPanelStyle)
 public:
  // The panel shows the program's hints; at most one of a bar does.
  bool AutoHint() const { return autoHint_; }
  void SetAutoHint(bool value);
  TImageIndex ImageIndex() const { return imageIndex_; }
  void SetImageIndex(TImageIndex value) { Put(imageIndex_, value); }
  TdxStatusBarEllipsisType EllipsisType() const { return ellipsisType_; }
  void SetEllipsisType(TdxStatusBarEllipsisType value) { Put(ellipsisType_, value); }
  TdxStatusBarTextEvent OnGetText;

  void DrawContent(TcxCanvas* canvas, TRect rect, ClassRef<TdxStatusBarPainter> painter) override;

 protected:
  void AssignFrom(TdxStatusBarPanelStyle* source) override;
  void RestoreDefaults() override;

 private:
  void DrawImage(TcxCanvas* canvas, TRect& rect);

  TImageIndex imageIndex_ = -1;
  bool autoHint_ = false;
  TdxStatusBarEllipsisType ellipsisType_ = dxetNone;
};
