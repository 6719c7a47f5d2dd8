#include "BarSkinParts.h"
#include "DrawText.h"
#include "InOneUpdate.h"
#include "Living.h"
#include "SavedDC.h"
#include "Store.h"
#include "TFont.h"
#include "TcxEventHandlerCollection.h"
#include "TdxBar.h"
#include "TdxBarScreenTip.h"
#include "TdxBarSkinManager.h"
#include "TdxCustomRibbon.h"
#include "TdxCustomRibbonSkin.h"
#include "TdxFader.h"
#include "TdxRibbonApplicationButton.h"
#include "TdxRibbonBarPainter.h"
#include "TdxRibbonCustomBarControl.h"
#include "TdxRibbonFonts.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonTab.h"
#include "TdxRibbonViewInfo.h"
#include "TdxStream.h"

// The skin of the ribbon, and how its bars draw with it.

namespace {

// Above and below the caption of a group.
constexpr int kCaptionMargins = 3;

}  // namespace

// --- Skin ---

void TdxCustomRibbon::TakeFirstSkin() {
  const TdxBarSkinManager* skins = BarSkinManager();
  for (int i = 0; skins && i < skins->SkinCount() && !skin_.Get(); ++i)
    if (Is<TdxCustomRibbonSkin>(skins->Skin(i))) skin_.Set(skins->Skin(i));
  if (!skin_.Get()) throw EdxException("There is no ribbon skin");
}

TdxCustomRibbonSkin* TdxCustomRibbon::RibbonSkin() const {
  return static_cast<TdxCustomRibbonSkin*>(skin_.Get());
}
std::string TdxCustomRibbon::RibbonSkinName() const {
  return skin_.Get() ? skin_.Get()->Name() : std::string();
}

void TdxCustomRibbon::SetRibbonSkinName(const std::string& value) {
  auto* skin = Cast<TdxCustomRibbonSkin>(BarSkinManager()->FindSkin(value));
  if (!skin || skin == skin_.Get()) return;
  skin_.Set(skin);
  RefreshLook();
}

void TdxCustomRibbon::RefreshLook() {
  if (!isReady_ || IsDestroying()) return;
  const Alive alive(this);
  fonts_->Derive();
  InOneUpdate(this, [&] {
    if (HasUsableBarManager()) RefreshBars();
  });
  if (!alive) return;
  if (activeTab_) activeTab_->DockControl()->RepaintAll();
  quickAccessToolbar_->DockControl()->RepaintAll();
  RefreshFormFrame();
  if (!alive) return;
  skinChangeHandlers_->InvokeAll(this, nullptr);
}

void TdxCustomRibbon::RefreshBars() {
  InOneUpdate(manager_, [this] {
    for (const TdxBar* each : Living(manager_->Bars()))
      if (auto* bar = Cast<TdxRibbonCustomBarControl>(each->Control());
          bar && bar->GetRibbon() == this) {
        bar->UpdateFont();
        bar->PainterChanged();
      }
  });
}

void TdxCustomRibbon::FontChanged() {
  Inherited::FontChanged();
  RefreshLook();
}
void TdxCustomRibbon::LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) {
  Inherited::LookAndFeelChanged(sender, changed);
  RefreshLook();
}

void TdxCustomRibbon::SetFading(bool value) {
  if (!Store(fading_, value)) return;
  if (!value && GlobalFader()) GlobalFader()->Clear();
  Invalidate();
}
bool TdxCustomRibbon::IsFadingActive() const {
  return fading_ && !IsLocked() && !IsDesigning() && GlobalFader() && GlobalFader()->CanFadeNow();
}

// --- Sizes of groups ---

int TdxCustomRibbon::GetGroupRowHeight() const {
  return groupsPainter_->GetGroupRowHeight(fonts_->GetGroupFont());
}
int TdxCustomRibbon::GetGroupCaptionHeight() const {
  return groupsPainter_->GetGroupCaptionHeight(fonts_->GetGroupHeaderFont());
}
int TdxCustomRibbon::GetGroupHeight() {
  const TRect offsets = GetContentOffsets(bspBar);
  return GetGroupContentHeight() + offsets.Top + offsets.Bottom;
}

// --- IdxSkin ---

void TdxCustomRibbon::DrawBackground(HDC dc, const TRect& rect, int part, int state) {
  TdxCustomRibbonSkin& skin = *RibbonSkin();
  if (part == bspBar) {
    TRect body = rect;
    body.Bottom -= GetGroupCaptionHeight() + kCaptionMargins;
    skin.DrawGroupBody(dc, body, state);
    skin.DrawGroupCaptionBand(dc, {rect.Left, body.Bottom, rect.Right, rect.Bottom}, state);
  } else if (part == rspToolbarGroupButton) {
    skin.DrawQuickAccessToolbarGroupButton(
        dc, rect, state,
        {.hasApplicationButton = viewInfo_->IsApplicationButtonVisible(),
         .inCaption = viewInfo_->IsQuickAccessToolbarInCaption(),
         .belowRibbon = viewInfo_->IsQuickAccessToolbarBelow()});
  } else {
    skin.DrawBarPart(dc, rect, part, state);
  }
}

void TdxCustomRibbon::DrawCaption(HDC dc, const std::string& text, const TRect& rect, int part,
                                  int) {
  if (part != bspBar) return;
  TFont* font = fonts_->GetGroupHeaderFont();
  const SavedDC saved(dc);
  SelectObject(dc, font->Handle());
  SetBkMode(dc, TRANSPARENT);
  SetTextColor(dc, ColorToRGB(font->Color()));
  TRect line = rect;
  ++line.Top;
  DrawText(dc, text, line, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
}

TRect TdxCustomRibbon::GetCaptionRect(const TRect& rect, int part) {
  if (part != bspBar) return {};
  const TRect offsets = RibbonSkin()->GetPartContentOffsets(part);
  return {rect.Left + offsets.Left, rect.Bottom - GetGroupCaptionHeight() - kCaptionMargins,
          rect.Right - offsets.Right, rect.Bottom};
}

TRect TdxCustomRibbon::GetContentOffsets(int part) {
  switch (part) {
    case bspBar: {
      TRect offsets = RibbonSkin()->GetPartContentOffsets(part);
      offsets.Bottom += GetGroupCaptionHeight() + kCaptionMargins;
      return offsets;
    }
    case bspSmallButton:
    case rspToolbarGroupButton:
      return {3, 3, 3, 3};
    case rspCollapsedGroup:
      return {2, 2, 2, 2};
    case rspCollapsedGroupImage:
      return {7, 4, 7, 11};
    case rspGalleryFilterBand:
    case rspGroupsArea:
    case rspContextGroupsArea:
      return RibbonSkin()->GetPartContentOffsets(part);
    default:
      return {};
  }
}

std::string TdxCustomRibbon::GetSkinName() {
  return RibbonSkin()->GetLookAndFeelSkinName();
}
TColor TdxCustomRibbon::GetPartColor(int part, int state) {
  return RibbonSkin()->GetPartColor(part, state);
}
int TdxCustomRibbon::GetPartSize(int part) {
  return RibbonSkin()->GetPartSize(part);
}
