#include "RibbonFormFrame.h"

#include <algorithm>
#include <cstdlib>

#include "SystemMetrics.h"
#include "TcxCanvas.h"
#include "TdxCustomRibbonSkin.h"

void DrawRibbonFormFrame(TdxCustomRibbonSkin* skin, TcxCanvas* canvas,
                         const TdxRibbonFormCaptionData& form, const TRect& widths,
                         int captionHeight, const IdxRibbonFormBorderPart* statusBar) {
  const HDC dc = canvas->CanvasHandle();
  if (statusBar) {
    const TRect& f = form.bounds;
    const int top = f.Bottom - widths.Bottom - statusBar->GetFormBorderHeight();
    const TRect left{f.Left, top, f.Left + widths.Left, f.Bottom};
    const TRect right{f.Right - widths.Right, top, f.Right, f.Bottom};
    skin->DrawFormStatusBarBorder(dc, left, form, statusBar->IsFirstPanelRaised(), true);
    skin->DrawFormStatusBarBorder(dc, right, form, statusBar->IsSizeGripShown(), false);
    canvas->ExcludeRectFromClip(left);
    canvas->ExcludeRectFromClip(right);
  }
  skin->DrawFormBorders(dc, widths, form, captionHeight);
}

int RibbonFormCaptionHeight(const TFont* active, const TFont* inactive, int toolbarItemHeight) {
  constexpr int kAroundButtons = 6;
  constexpr int kAroundItems = 9;
  int height =
      std::max(GetSystemMetrics(SM_CYCAPTION) - 1, GetSystemMetrics(SM_CYSIZE)) + kAroundButtons;
  for (const TFont* font : {active, inactive})
    height = std::max(height, 2 * std::abs(font->Height()));
  return toolbarItemHeight > 0 ? std::max(height, toolbarItemHeight + kAroundItems) : height;
}
