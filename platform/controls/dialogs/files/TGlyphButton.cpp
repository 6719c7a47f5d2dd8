#include "TGlyphButton.h"

#include "TCanvas.h"
#include "TImageList.h"
#include "Theme.h"

void TGlyphButton::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_MOUSEENTER:
    case CM_MOUSELEAVE:
      hot_ = message.Msg == CM_MOUSEENTER;
      [[fallthrough]];
    case WM_LBUTTONDOWN:
    case WM_LBUTTONUP:
      Invalidate();
      return Inherited::Dispatch(message);
    default:
      Inherited::Dispatch(message);
  }
}

void TGlyphButton::Paint() {
  const TRect rect = ClientRect();
  const int state = !Enabled()                          ? TS_DISABLED
                    : ControlState().Has(csLButtonDown) ? TS_PRESSED
                    : hot_                              ? TS_HOT
                                                        : TS_NORMAL;
  DrawThemeBackground(OpenThemeData("ToolBar"), Canvas()->Handle(), TP_BUTTON, state, rect);
  glyphs_->Draw(Canvas(), (rect.Width() - kDialogGlyphSize) / 2,
                (rect.Height() - kDialogGlyphSize) / 2, static_cast<int>(glyph_), Enabled());
}
