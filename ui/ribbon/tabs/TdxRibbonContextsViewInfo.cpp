#include "TdxRibbonContextsViewInfo.h"

#include <algorithm>

#include "TFont.h"
#include "TcxCanvas.h"
#include "TdxCustomRibbon.h"
#include "TdxCustomRibbonSkin.h"
#include "TdxRibbonFonts.h"
#include "TdxRibbonTab.h"
#include "TdxRibbonTabsViewInfo.h"
#include "TdxRibbonViewInfo.h"

namespace {
constexpr int kMargin = 8;
}

int TdxRibbonContextsViewInfo::GetCaptionWidth(const std::string& text) const {
  TcxCanvas* canvas = ribbon_->GetActiveCanvas();
  const ScopedState state(canvas);
  canvas->SetCanvasFont(ribbon_->Fonts()->TabHeader());
  return canvas->WidthOfText(text) + 2 * kMargin;
}

void TdxRibbonContextsViewInfo::Calculate(const TRect& available) {
  constexpr int kNarrowest = 9;
  Clear();
  const TdxRibbonTabsViewInfo& tabs = ribbon_->ViewInfo().Tabs();
  TRect place = available;
  for (int i = 0; i < tabs.Count(); ++i) {
    const TdxRibbonTabViewInfo* tab = tabs.Item(i);
    if (tab->beginsContext) place.Left = std::max(tab->Bounds().Left, available.Left);
    if (!tab->endsContext) continue;
    place.Right = std::min(tab->Bounds().Right, available.Right);
    if (place.Width() < kNarrowest) continue;
    TdxRibbonContext* context = tab->Tab()->Context();
    contexts_.push_back({context, place, place.Width() < GetCaptionWidth(context->Caption())});
  }
}

TRect TdxRibbonContextsViewInfo::Bounds() const {
  TRect bounds;
  for (const Caption& caption : contexts_) UnionRect(bounds, bounds, caption.bounds);
  return bounds;
}

void TdxRibbonContextsViewInfo::Paint(TcxCanvas* canvas) {
  for (const auto& [context, bounds, isCut] : contexts_) {
    if (!context) continue;
    ribbon_->RibbonSkin()->DrawContextBackground(canvas->CanvasHandle(), bounds, context->Color());
    const ScopedState state(canvas);
    canvas->SetCanvasFont(ribbon_->Fonts()->GetContextFont());
    canvas->CanvasBrush()->SetStyle(bsClear);
    canvas->DrawTextInRect(
        context->Caption(),
        {bounds.Left + kMargin, bounds.Top, bounds.Right - kMargin / 2, bounds.Bottom},
        ctSingleLine | ctVCenter | ctLeft | ctEndEllipsis);
  }
}

bool TdxRibbonContextsViewInfo::HitTest(TPoint point, RibbonHit& hit) const {
  const auto found = std::ranges::find_if(contexts_, [point](const Caption& caption) {
    return caption.context && PtInRect(caption.bounds, point);
  });
  if (found == contexts_.end()) return false;
  hit = {.part = RibbonPart::Context, .context = found->context.Get()};
  return true;
}

bool TdxRibbonContextsViewInfo::IsContextCaptionCut(const TdxRibbonContext* context) const {
  return std::ranges::any_of(contexts_, [context](const Caption& caption) {
    return caption.context == context && caption.isCut;
  });
}
