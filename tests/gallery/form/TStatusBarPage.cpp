#include "TStatusBarPage.h"

#include "TLabel.h"
#include "TProgressBar.h"
#include "dxStatusBar.h"

void TLookedStatusBar::AddPanels() {
  const auto add = [this](ClassRef<TdxStatusBarPanelStyle> style) {
    TdxStatusBarPanel* panel = Panels()->Add();
    panel->SetPanelStyleClass(style);
    return panel;
  };
  TdxStatusBarPanel* hint = Panels()->Add();
  hint->SetText("Ready");
  hint->SetFixed(false);
  auto* hintStyle = static_cast<TdxStatusBarTextPanelStyle*>(hint->PanelStyle());
  hintStyle->SetAutoHint(true);
  hintStyle->SetEllipsisType(dxetTruncate);

  auto* lamps = static_cast<TdxStatusBarStateIndicatorPanelStyle*>(
      add(TdxStatusBarStateIndicatorPanelStyle::Class())->PanelStyle());
  for (const auto type : {sitGreen, sitYellow, sitOff})
    lamps->Indicators()->Add()->SetIndicatorType(type);

  TdxStatusBarPanel* progress = add(TdxStatusBarContainerPanelStyle::Class());
  progress->SetWidth(90);
  auto* bar = New<TProgressBar>(Owner());
  bar->SetPosition(60);
  bar->SetParent(
      static_cast<TdxStatusBarContainerPanelStyle*>(progress->PanelStyle())->Container());

  add(TdxStatusBarKeyboardStatePanelStyle::Class());
  TdxStatusBarPanel* place = Panels()->Add();
  place->SetBevel(dxpbRaised);
  place->SetText("42.0E");
  place->SetWidth(60);
  place->PanelStyle()->SetAlignment(taCenter);
  Recalculate();
}

void TStatusBarPage::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetCaption("Status bar");
  constexpr const char* looks[] = {"Standard", "Flat", "Native", "Office"};
  for (int i = 0; i < 4; ++i) {
    auto* label = New<TLabel>(this);
    label->SetBounds(12, 12 + 56 * i, 200, 17);
    label->SetCaption(looks[i]);
    label->SetParent(this);
    auto* bar = New<TLookedStatusBar>(this);
    bar->SetAlign(alNone);
    bar->SetBounds(12, 32 + 56 * i, 580, 24);
    bar->SetParent(this);
    bar->SetParentFont(true);
    bar->SetPainterKind(static_cast<TdxStatusBarPainterKind>(i));
    bar->AddPanels();
    Bars.push_back(bar);
  }
}
