#include "TcxComponent.h"

#include "Published.h"

std::span<const Published> TcxComponent::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TcxComponent::FakeComponentLink<1>, &TcxComponent::SetFakeComponentLink<1>>(
          "FakeComponentLink1"),
      Property<&TcxComponent::FakeComponentLink<2>, &TcxComponent::SetFakeComponentLink<2>>(
          "FakeComponentLink2"),
      Property<&TcxComponent::FakeComponentLink<3>, &TcxComponent::SetFakeComponentLink<3>>(
          "FakeComponentLink3"),
  };
  return items;
}

void TcxComponent::Loaded() {
  Inherited::Loaded();
  RefreshFakeLinks();
}

void TcxComponent::RefreshFakeLinks() {
  if (!InDesignMode() || IsIn(csDestroying) || !Owner()) return;
  std::vector<TComponent*> links;
  CollectFakeLinks(links);
  links.resize(fakeLinks_.size());
  std::ranges::copy(links, fakeLinks_.begin());
}
