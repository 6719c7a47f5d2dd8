#include "TdxBarApplicationMenuExtraPane.h"

#include "CopyPublished.h"
#include "InOneUpdate.h"
#include "Published.h"
#include "TdxBarCustomApplicationMenu.h"
#include "TdxBarManager.h"

namespace {
constexpr const char* kUsualHeader = "Recent Documents";
}  // namespace

std::span<const Published> TdxBarApplicationMenuExtraPane::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(WidthRatio).Stored<&TdxBarApplicationMenuExtraPane::IsWidthRatioStored>(),
      PROPERTY(Size).Default(0),
      PROPERTY(Items),
      PROPERTY(Header).Stored<&TdxBarApplicationMenuExtraPane::IsHeaderStored>(),
      MEMBER(OnGetItemDisplayText),
      MEMBER(OnItemClick),
  };
  return items;
}

void TdxBarApplicationMenuExtraPane::Create(TdxBarCustomApplicationMenu* menu) {
  menu_ = menu;
  items_ = New<TdxBarExtraPaneItems>(static_cast<TPersistent*>(menu));
  TdxBarManager* manager = menu->BarManager();
  listItem_ = New<TdxBarExtraPaneListItem>(static_cast<TComponent*>(manager));
  manager->UnregisterItem(listItem_.Get());
  listItem_->SetCaption(kUsualHeader);
  listItem_->OnClick = TNotifyEvent::Of<&TdxBarApplicationMenuExtraPane::ListItemClick>(this);
  listItem_->OnGetItemDisplayText =
      TdxBarExtraPaneGetDisplayTextEvent::Of<&TdxBarApplicationMenuExtraPane::GetDisplayText>(this);
}

void TdxBarApplicationMenuExtraPane::Destroy() {
  if (listItem_) ObjectLife::End(listItem_.Get());
  Free(items_);
}

TPersistent* TdxBarApplicationMenuExtraPane::GetOwner() {
  return menu_;
}

void TdxBarApplicationMenuExtraPane::Assign(TPersistent* source) {
  auto* pane = CopyPublished(this, source);
  if (!pane) return Inherited::Assign(source);
  OnItemClick = pane->OnItemClick;
}

std::string TdxBarApplicationMenuExtraPane::Header() const {
  return listItem_ ? listItem_->Caption() : std::string();
}
void TdxBarApplicationMenuExtraPane::SetHeader(const std::string& value) {
  if (listItem_) listItem_->SetCaption(value);
}
bool TdxBarApplicationMenuExtraPane::IsHeaderStored() {
  return Header() != kUsualHeader;
}

TdxBarItem* TdxBarApplicationMenuExtraPane::PrepareListItem() {
  if (!listItem_) return nullptr;
  TStrings* list = listItem_->Items();
  InOneUpdate(list, [&] {
    list->Clear();
    for (int i = 0; i < items_->Count(); ++i)
      list->AddObject(items_->Item(i)->Text(), items_->Item(i));
  });
  listItem_->ContentChanged();  // what it shows of them may be new
  return listItem_.Get();
}

void TdxBarApplicationMenuExtraPane::ListItemClick(TObject*) {
  OnItemClick(menu_, listItem_->ItemIndex());
}
void TdxBarApplicationMenuExtraPane::GetDisplayText(TObject*, int index, std::string& text) {
  OnGetItemDisplayText(menu_, index, text);
}
