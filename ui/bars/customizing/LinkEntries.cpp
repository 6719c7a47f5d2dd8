#include "LinkEntries.h"

#include "BarDialog.h"
#include "BarItemRegistry.h"
#include "BarStrings.h"
#include "GroupMarks.h"
#include "LinkDesigning.h"
#include "TCustomdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarEdit.h"
#include "TdxBarInternalEntry.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"

namespace {

// Gives the link a caption of its own.
class TdxBarCaptionEntry : public TdxBarEdit {
  CLASS(TdxBarCaptionEntry, TdxBarEdit)
 public:
  void SetLink(TdxBarItemLink* link) {
    SetText(link->Caption());
    link_ = link;
  }
  void Change() override {
    if (!link_) return;
    if (!Text().empty()) {
      link_->BarManager()->IsDesigning() ? link_->Item()->SetCaption(Text())
                                         : link_->SetUserCaption(Text());
      return GetBarDesignController()->RepeatForSelection(daCaption);
    }
    Refuse(ResourceStringText(dxSBAR_COMMANDNAMECANNOTBEBLANK));
  }
  TdxBarItemControlClass GetItemControlClass(bool) override {
    return BarItemControlClassOf(TdxBarEdit::Class());
  }

 private:
  ObjectLink<TdxBarItemLink> link_;
};

void AddCaptionEntry(TdxBarItemLinks* links, TdxBarItemLink* link) {
  constexpr int kWidth = 150;
  const auto& caption = links->BarManager()->IsDesigning() ? dxSBAR_CP_CAPTION : dxSBAR_CP_NAME;
  auto* entry = AddInternalItem<TdxBarCaptionEntry>(links, ResourceStringText(caption), true);
  entry->SetLink(link);
  entry->SetWidth(kWidth);
}

void AddPaintStyles(TdxBarItemLinks* links, TdxBarItemLink* link) {
  const std::pair<TdxBarPaintStyle, std::string> styles[] = {
      {psStandard, ResourceStringText(dxSBAR_CP_DEFAULTSTYLE)},
      {psCaption, ResourceStringText(dxSBAR_CP_TEXTONLYALWAYS)},
      {psCaptionInMenu, ResourceStringText(dxSBAR_CP_TEXTONLYINMENUS)},
      {psCaptionGlyph, ResourceStringText(dxSBAR_CP_IMAGEANDTEXT)}};
  for (const auto& [style, caption] : styles)
    AddLinkEntry(
        links, caption, link, daPaintStyle,
        [style](TdxBarItemLink* changed) { changed->SetUserPaintStyle(style); },
        style == psStandard)
        ->SetChecked(link->PaintStyle() == style);
}

// What can be done with all that are selected.
TdxBarDesignActions CommonActions(TdxBarItemLink* link) {
  TdxBarDesignActions actions = link->GetAllowedActions();
  for (TObject* object : GetBarDesignController()->Selection())
    actions = actions * Supports<IdxBarSelectableItem>(object)->GetAllowedActions();
  return actions - link->BarControl()->ForbiddenDesignActions();
}

}  // namespace

void FillWithLinkActions(TdxBarItemLinks* links, TdxBarItemLink* link) {
  const TdxBarDesignActions actions = CommonActions(link);
  const bool isDesigning = link->BarManager()->IsDesigning();
  if (isDesigning && GetBarDesignController()->Selection().size() == 1) AddNewItems(links, link);
  if (actions.Has(daReset))
    AddLinkEntry(
        links, ResourceStringText(dxSBAR_CP_RESET), link, daReset,
        [](TdxBarItemLink* changed) { changed->SetUserDefine({}); }, isDesigning);
  if (isDesigning) AddDeleteEntries(links, actions);
  if (actions.Has(daDeleteLink))
    TdxBarInternalEntry::AddTo(
        links, ResourceStringText(isDesigning ? dxSBAR_CP_DELETELINK : dxSBAR_CP_DELETE),
        [deleted = ObjectLink(link)] {
          if (deleted) deleted->DeleteObject(true);
        });
  if (actions.Has(daCaption)) AddCaptionEntry(links, link);
  if (actions.Has(daPaintStyle)) AddPaintStyles(links, link);
  if (isDesigning) AddPlaceEntries(links, link, actions);
  if (actions.Has(daBeginGroup)) {
    auto* group = AddLinkEntry(
        links, ResourceStringText(dxSBAR_CP_BEGINAGROUP), link, daBeginGroup,
        [](TdxBarItemLink* changed) { MarkGroup(changed, !changed->BeginGroup()); }, true);
    group->SetChecked(link->BeginGroup());
    group->SetEnabled(link->VisibleIndex() > 0);
  }
  if (isDesigning) AddStateEntries(links, link, actions);
}
