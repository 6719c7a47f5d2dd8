#include "TdxRibbonKeyTipWindows.h"

#include "DrawText.h"
#include "Regions.h"
#include "SkinColors.h"
#include "TCanvas.h"
#include "TFont.h"
#include "TdxCustomRibbon.h"
#include "TdxCustomRibbonSkin.h"
#include "WindowPainting.h"

namespace {

class TdxRibbonKeyTipWindow : public TdxBarKeyTipWindow {
  CLASS(TdxRibbonKeyTipWindow, TdxBarKeyTipWindow)
 public:
  ObjectLink<TdxCustomRibbon> ribbon;

 protected:
  void CreateWnd() override {
    constexpr int kRoundness = 2;
    Inherited::CreateWnd();
    SetWindowRgn(WindowHandle(),
                 CreateRoundRectRgn(0, 0, Width() + 1, Height() + 1, kRoundness, kRoundness), true);
  }

  void Paint() override {
    if (!ribbon) return;
    const TdxCustomRibbonSkin* skin = ribbon->RibbonSkin();
    TRect rect = ClientRect();
    ribbon->RibbonSkin()->DrawScreenTip(Canvas()->Handle(), rect);
    Canvas()->Brush()->SetStyle(bsClear);
    Canvas()->Font()->SetColor(skin->GetPartColor(scTipText));
    DrawText(Canvas()->Handle(), Caption(), rect,
             DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
  }
};

}  // namespace

TdxBarKeyTipWindow* TdxRibbonKeyTipWindows::CreateWindow(const TdxBarKeyTipInfo& info) {
  auto* window = New<TdxRibbonKeyTipWindow>(info);
  window->ribbon = ribbon_;
  return window;
}
