#include <algorithm>
#include <ranges>

#include "Guards.h"
#include "InOneUpdate.h"
#include "Living.h"
#include "TdxBarContainerItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"

// Container items of a bar or menu that is being shown.

void TdxBarItemLinks::ExpandContainers() {
  CollapseContainers(true);
  if (!manager_ || isExpanding_) return;
  const ScopedValue expanding(isExpanding_, true);
  InOneUpdate(this, [&] {
    // What one puts here may itself be a container.
    for (int i = 0; !manager_->IsCustomizingOrDesigning() && i < Count(); ++i) {
      const ObjectLink<TdxBarItemLink> link(Item(i));
      if (!link) continue;  // it is on its way out
      if (std::ranges::find(busyLinks_, link.Get(), &ObjectLink<TdxBarItemLink>::Get) !=
          busyLinks_.end())
        break;
      auto* container = Cast<TCustomdxBarContainerItem>(link->Item());
      if (!container || !link->CanBeVisible()) continue;
      TdxBarContainerLinkData& data = expanded_.emplace_back();
      data.item = container;
      data.link = link;
      container->Populate(this, data, i + 1);
      if (link && data.item && container->CanPopulate()) link->SetExpanded(true);
      if (link) i = link->Index();  // a header may have come before it
    }
    for (TdxBarItemLink* link : Living(std::exchange(busyLinks_, {}))) ObjectLife::End(link);
  });
  RebuildLists();  // also when others hold the lock
}

void TdxBarItemLinks::CollapseContainers(bool keepsBusyLinks) {
  if ((expanded_.empty() && busyLinks_.empty()) || isExpanding_) return;
  const ScopedValue expanding(isExpanding_, true);
  InOneUpdate(this, [&] {
    const auto isBusy = [&](const TdxBarItemLink* link) {
      // They alone have kept their controls; a container among them has put a busy one here.
      return link->Control() || std::ranges::any_of(busyLinks_, [link](const auto& busy) {
        return busy && busy->OriginalLink() == link;
      });
    };
    const auto end = [&](const std::vector<ObjectLink<TdxBarItemLink>>& links) {
      for (TdxBarItemLink* link : Living(links)) {
        // Until they are taken again, they stand last.
        if (!keepsBusyLinks || !isBusy(link)) {
          ObjectLife::End(link);
          continue;
        }
        link->SetIndex(Count() - 1);
        busyLinks_.emplace_back(link);
      }
    };
    end(std::exchange(busyLinks_, {}));
    std::deque<TdxBarContainerLinkData> expanded = std::exchange(expanded_, {});
    // The innermost first.
    for (TdxBarContainerLinkData& data : std::views::reverse(expanded)) {
      end(data.generated);
      if (data.link) data.link->SetExpanded(false);
      if (data.item) static_cast<TCustomdxBarContainerItem*>(data.item.Get())->EndPopulation(data);
    }
  });
}

TdxBarItemLink* TdxBarItemLinks::TakeBusyLink(const TdxBarContainerLinkData& data,
                                              const TdxBarItem* item) {
  const auto found = std::ranges::find_if(busyLinks_, [&](const auto& link) {
    return link && link->Item() == item && link->OriginalLink() == data.link.Get();
  });
  if (found == busyLinks_.end()) return nullptr;
  TdxBarItemLink* link = found->Get();
  busyLinks_.erase(found);
  return link;
}
