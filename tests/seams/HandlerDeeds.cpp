#include "HandlerDeeds.h"

#include "Desktop.h"
#include "Input.h"
#include "MessageBox.h"
#include "OffscreenDisplay.h"
#include "PublishedParts.h"
#include "TApplication.h"
#include "TChartSeries.h"
#include "TSeamsForm.h"
#include "TStrings.h"
#include "TcxLookAndFeel.h"
#include "TcxPageControl.h"
#include "TdxBar.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonTab.h"

namespace {

// What a program knows of: a part of the form or an item of a list, not what they made themselves.
TPersistent* Part(TSeamsForm* form, TObject* sender) {
  auto* part = Cast<TPersistent>(sender);
  while (part && !Is<TCollectionItem>(part)) {
    const auto* component = Cast<TComponent>(part);
    if (component && (component == form || component->Owner() == form)) break;
    part = part->GetOwner();
  }
  return part;
}

TComponent* Component(TSeamsForm* form, TObject* sender) {
  TPersistent* part = Part(form, sender);
  while (part && !Is<TComponent>(part)) part = part->GetOwner();
  return static_cast<TComponent*>(part);
}

TObject* BarOf(TSeamsForm* form, TObject* sender) {
  auto* item = Cast<TdxBarItem>(Component(form, sender));
  return item && item->LinkCount() > 0 ? item->GetLink(0)->Owner()->OwnerObject() : nullptr;
}

void Hide(TControl* control) {
  if (control) control->SetVisible(false);
}

void HideIt(TSeamsForm* form, TObject* sender) {
  TComponent* part = Component(form, sender);
  if (auto* item = Cast<TdxBarItem>(part)) return item->SetVisible(ivNever);
  if (auto* bar = Cast<TdxBar>(part)) return bar->SetVisible(false);
  Hide(Cast<TControl>(part));
}

void EmptyIt(TSeamsForm* form, TObject* sender) {
  TComponent* part = Component(form, sender);
  if (!part) return;
  if (auto* series = Cast<TChartSeries>(part)) series->Clear();
  ForPublished(part, [](TObject* object, const Published& item) {
    if (item.kind != PropertyKind::Object) return;
    TObject* inside = std::get<TObject*>(item.get(*object));
    if (auto* texts = Cast<TStrings>(inside)) texts->Clear();
    if (auto* list = Cast<TCollection>(inside)) list->Clear();
  });
}

// The user is faster than the handler.
void HandleMessages(TSeamsForm*, TObject*) {
  auto& display = *static_cast<OffscreenDisplay*>(GetDisplay());
  for (const int key : {VK_TAB, VK_RETURN, VK_ESCAPE}) display.TypeKey(key);
  display.Click({300, 200});
  Application()->ProcessMessages();
}

void ChangeLook(TSeamsForm* form, TObject*) {
  const Alive alive(form);
  RootLookAndFeelInstance()->SetNativeStyle(!RootLookAndFeelInstance()->NativeStyle());
  if (alive && form->Manager()) form->Manager()->SetStyle(bmsFlat);
  if (alive) form->Font()->SetHeight(-17);
}

constexpr HandlerDeed kDeeds[] = {
    {"frees the sender",
     [](TSeamsForm* form, TObject* sender) -> TObject* { return Part(form, sender); }},
    {"frees the sender's owner",
     [](TSeamsForm* form, TObject* sender) -> TObject* { return Component(form, sender); }},
    {"frees the sender's parent",
     [](TSeamsForm* form, TObject* sender) -> TObject* {
       TComponent* part = Component(form, sender);
       return part ? part->GetParentComponent() : nullptr;
     }},
    {"frees the sender's bar", &BarOf},
    {"frees the form", [](TSeamsForm* form, TObject*) -> TObject* { return form; }},
    {"frees the manager of the bars",
     [](TSeamsForm* form, TObject*) -> TObject* { return form->Manager(); }},
    {"frees the page in front",
     [](TSeamsForm* form, TObject*) -> TObject* {
       auto* pages = form->Find<TcxPageControl>();
       return pages ? pages->ActivePage() : nullptr;
     }},
    {"frees the ribbon's tab",
     [](TSeamsForm* form, TObject*) -> TObject* {
       auto* ribbon = form->Find<TdxCustomRibbon>();
       return ribbon ? ribbon->ActiveTab() : nullptr;
     }},
    {"frees all parts", nullptr, [](TSeamsForm* form, TObject*) { form->DestroyComponents(); }},
    {"hides the sender", nullptr, &HideIt},
    {"hides the form", nullptr, [](TSeamsForm* form, TObject*) { form->SetVisible(false); }},
    {"empties the sender", nullptr, &EmptyIt},
    {"raises", nullptr, [](TSeamsForm*, TObject*) { throw Exception("No"); }},
    {"opens a box", nullptr, [](TSeamsForm*, TObject*) { ShowMessage("Really?"); }},
    {"handles messages", nullptr, &HandleMessages},
    {"changes the look", nullptr, &ChangeLook},
    {"makes the window anew", nullptr, [](TSeamsForm* form, TObject*) { form->RecreateWnd(); }},
};

}  // namespace

std::span<const HandlerDeed> HandlerDeeds() {
  return kDeeds;
}
