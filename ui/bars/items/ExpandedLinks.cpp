#include "Guards.h"
#include "InOneUpdate.h"
#include "Living.h"
#include "TdxBarContainerItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"

// Container items of a bar or menu that is being shown.

void TdxBarItemLinks::ExpandContainers() {
  CollapseContainers();
  if (!manager_ || manager_->IsCustomizingOrDesigning() || isExpanding_) return;
  const ScopedValue expanding(isExpanding_, true);
  InOneUpdate(this, [&] {
    // What one puts here may itself be a container.
    for (int i = 0; i < Count(); ++i) {
      const ObjectLink<TdxBarItemLink> link(Item(i));
      if (!link) continue;  // it is on its way out
      auto* container = Cast<TCustomdxBarContainerItem>(link->Item());
      if (!container || !link->CanBeVisible()) continue;
      TdxBarContainerLinkData& data = expanded_.emplace_back();
      data.item = container;
      data.link = link;
      container->Populate(this, data, i + 1);
      if (link && data.item && container->CanPopulate()) link->SetExpanded(true);
      if (link) i = link->Index();  // a header may have come before it
    }
  });
  RebuildLists();  // also when others hold the lock
}

void TdxBarItemLinks::CollapseContainers() {
  if (expanded_.empty() || isExpanding_) return;
  const ScopedValue expanding(isExpanding_, true);
  InOneUpdate(this, [this] {
    for (TdxBarContainerLinkData& data : std::exchange(expanded_, {})) {
      for (TdxBarItemLink* link : Living(data.generated)) ObjectLife::End(link);
      if (data.link) data.link->SetExpanded(false);
      if (data.item) static_cast<TCustomdxBarContainerItem*>(data.item.Get())->EndPopulation(data);
    }
  });
}
