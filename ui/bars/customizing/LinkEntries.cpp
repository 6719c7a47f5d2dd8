#include "LinkEntries.h"

#include "BarItemRegistry.h"
#include "BarStrings.h"
#include "GroupMarks.h"
#include "MessageBox.h"
#include "TApplication.h"
#include "TCustomdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarEdit.h"
#include "TdxBarInternalEntry.h"
#include "TdxBarItemLinks.h"
#include "TdxBarLargeButton.h"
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
    if (!Text().empty())
      return link_->BarManager()->IsDesigning() ? link_->Item()->SetCaption(Text())
                                                : link_->SetUserCaption(Text());
    Application()->MessageBox(ResourceStringText(dxSBAR_COMMANDNAMECANNOTBEBLANK),
                              Application()->Title(), MB_OK | MB_ICONSTOP);
  }
  TdxBarItemControlClass GetItemControlClass(bool) override {
    return BarItemControlClassOf(TdxBarEdit::Class());
  }

 private:
  ObjectLink<TdxBarItemLink> link_;
};

void AddCaptionEntry(TdxBarItemLinks* links, TdxBarItemLink* link) {
  auto* entry = New<TdxBarCaptionEntry>(static_cast<TComponent*>(links->BarManager()));
  GetBarDesignController()->AddInternalItem(entry);
  entry->SetCaption(
      ResourceStringText(links->BarManager()->IsDesigning() ? dxSBAR_CP_CAPTION : dxSBAR_CP_NAME));
  entry->SetLink(link);
  constexpr int kWidth = 150;
  entry->SetWidth(kWidth);
  links->AddItem(entry)->SetBeginGroup(true);
}

void AddPaintStyles(TdxBarItemLinks* links, TdxBarItemLink* link) {
  const std::pair<TdxBarPaintStyle, std::string> styles[] = {
      {psStandard, ResourceStringText(dxSBAR_CP_DEFAULTSTYLE)},
      {psCaption, ResourceStringText(dxSBAR_CP_TEXTONLYALWAYS)},
      {psCaptionInMenu, ResourceStringText(dxSBAR_CP_TEXTONLYINMENUS)},
      {psCaptionGlyph, ResourceStringText(dxSBAR_CP_IMAGEANDTEXT)}};
  for (const auto& [style, caption] : styles)
    TdxBarInternalEntry::AddTo(
        links, caption,
        [style, changed = ObjectLink(link)] {
          if (changed) changed->SetUserPaintStyle(style);
        },
        style == psStandard)
        ->SetChecked(link->PaintStyle() == style);
}

// Designers add new commands behind the selected one.
void AddNewItemEntry(TdxBarItemLinks* links, const std::string& caption,
                     ClassRef<TdxBarItem> itemClass, TdxBarItemLink* link) {
  TdxBarInternalEntry::AddTo(links, caption, [itemClass, before = ObjectLink(link)] {
    if (!before) return;
    TdxBarManager* manager = before->BarManager();
    TdxBarItem* item = itemClass.New(manager->Owner());
    item->SetName(manager->GetUniqueItemName(itemClass));
    item->SetCategory(manager->DefaultCategory());
    item->SetCaption(item->GetNewItemCaption());
    const ObjectLink added(before->Owner()->AddItem(item));
    if (!added || !before) return;
    added->SetIndex(before->Index() + 1);
    GetBarDesignController()->SelectObject(added.Get());
  });
}

void AddNewItems(TdxBarItemLinks* links, TdxBarItemLink* link) {
  AddNewItemEntry(links, ResourceStringText(dxSBAR_CP_ADDSUBITEM), TdxBarSubItem::Class(), link);
  AddNewItemEntry(links, ResourceStringText(dxSBAR_CP_ADDBUTTON), TdxBarButton::Class(), link);
  AddNewItemEntry(links, ResourceStringText(dxSBAR_CP_ADDLARGEBUTTON), TdxBarLargeButton::Class(),
                  link);
  if (link->Owner()->IsMenuLinks())
    AddNewItemEntry(links, ResourceStringText(dxSBAR_CP_ADDSEPARATOR), TdxBarSeparator::Class(),
                    link);
  TdxBarSubItem* others =
      TdxBarInternalSubItem::AddTo(links, ResourceStringText(dxSBAR_CP_ADDDXITEM));
  for (const ClassRef<TdxBarItem> itemClass : OfferedBarItemClasses())
    AddNewItemEntry(others->ItemLinks(), std::string(itemClass.Name()), itemClass, link);
}

}  // namespace

void FillWithLinkActions(TdxBarItemLinks* links, TdxBarItemLink* link) {
  const TdxBarDesignActions actions = link->GetAllowedActions();
  const ObjectLink changed(link);
  const bool isDesigning = link->BarManager()->IsDesigning();
  if (isDesigning) AddNewItems(links, link);
  if (actions.Has(daReset))
    TdxBarInternalEntry::AddTo(
        links, ResourceStringText(dxSBAR_CP_RESET),
        [changed] {
          if (changed) changed->SetUserDefine({});
        },
        isDesigning);
  if (actions.Has(daDeleteLink))
    TdxBarInternalEntry::AddTo(
        links, ResourceStringText(isDesigning ? dxSBAR_CP_DELETELINK : dxSBAR_CP_DELETE),
        [changed] {
          if (changed) changed->DeleteObject(true);
        });
  if (actions.Has(daCaption)) AddCaptionEntry(links, link);
  // In a menu every command looks alike.
  if (actions.Has(daPaintStyle) && !link->Owner()->IsMenuLinks()) AddPaintStyles(links, link);
  if (!actions.Has(daBeginGroup)) return;
  auto* group = TdxBarInternalEntry::AddTo(
      links, ResourceStringText(dxSBAR_CP_BEGINAGROUP),
      [changed] {
        if (changed) MarkGroup(changed.Get(), !changed->BeginGroup());
      },
      true);
  group->SetChecked(link->BeginGroup());
  group->SetEnabled(link->VisibleIndex() > 0);
}
