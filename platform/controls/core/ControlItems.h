#pragma once

#include <algorithm>
#include <array>

#include "Published.h"
#include "TPopupMenu.h"
#include "TScreen.h"
#include "TWinControl.h"

// What all controls publish alike stands here once. A class adds its own, and may list a common one
// again to give it another default:
//
//   std::span<const Published> TPanel::PublishedItems() {
//     static constexpr auto items = WithWindowItems<TPanel>({
//         PROPERTY(Alignment).Default(taCenter),
//         MEMBER(OnResize),
//     });
//     return items;
//   }

// The items of both: properties in the order of their names, then those that count by others, then
// events.
template <std::size_t N, std::size_t M>
constexpr std::array<Published, N + M> MergeItems(std::array<Published, N> common,
                                                  const std::array<Published, M>& own) {
  const auto group = [](const Published& item) {
    return item.kind == PropertyKind::Event ? 2 : item.isLast ? 1 : 0;
  };
  const auto comesBefore = [&](const Published& a, const Published& b) {
    return group(a) == group(b) ? a.name < b.name : group(a) < group(b);
  };
  std::array<Published, N + M> all;
  for (Published& item : common) {
    const auto again = std::ranges::find(own, item.name, &Published::name);
    if (again != own.end()) item = *again;
  }
  std::ranges::copy(common, all.begin());
  std::ranges::copy(own, all.begin() + N);
  std::ranges::sort(all, comesBefore);
  return all;
}

// Of one that has no window.
template <class ThisClass, std::size_t N>
constexpr auto WithControlItems(const std::array<Published, N>& own) {
  constexpr std::array common = {
      PROPERTY(Align).Default(alNone),
      PROPERTY(Anchors).NoDefault().template Stored<&TControl::HasOwnAnchors>(),
      MEMBER(Constraints),
      PROPERTY(DragCursor).Names(kCursorNames).Default(crDrag),
      PROPERTY(DragKind).Default(dkDrag),
      PROPERTY(DragMode).Default(dmManual),
      PROPERTY(Enabled).Default(true),
      PROPERTY(ParentShowHint).Default(true),
      PROPERTY(PopupMenu),
      PROPERTY(ShowHint).template Stored<[](TObject& control) {
        return !static_cast<TControl&>(control).ParentShowHint();
      }>(),
      PROPERTY(Visible).Default(true),
      MEMBER(OnClick),
      MEMBER(OnContextPopup),
      MEMBER(OnDblClick),
      MEMBER(OnDragDrop),
      MEMBER(OnDragOver),
      MEMBER(OnEndDock),
      MEMBER(OnEndDrag),
      MEMBER(OnMouseDown),
      MEMBER(OnMouseEnter),
      MEMBER(OnMouseLeave),
      MEMBER(OnMouseMove),
      MEMBER(OnMouseUp),
      MEMBER(OnMouseWheel),
      MEMBER(OnStartDock),
      MEMBER(OnStartDrag),
  };
  return MergeItems(common, own);
}

template <class ThisClass, std::size_t N>
constexpr auto WithControlItems(const Published (&own)[N]) {
  return WithControlItems<ThisClass>(std::to_array(own));
}

template <class ThisClass, std::size_t N>
constexpr auto WithWindowItems(const std::array<Published, N>& own) {
  constexpr std::array common = {
      PROPERTY(ParentFont).Default(true),
      MEMBER(OnEnter),
      MEMBER(OnExit),
      MEMBER(OnKeyDown),
      MEMBER(OnKeyPress),
      MEMBER(OnKeyUp),
  };
  return WithControlItems<ThisClass>(MergeItems(common, own));
}
template <class ThisClass, std::size_t N>
constexpr auto WithWindowItems(const Published (&own)[N]) {
  return WithWindowItems<ThisClass>(std::to_array(own));
}
template <class ThisClass>
constexpr auto WithWindowItems(std::array<Published, 0> none = {}) {
  return WithWindowItems<ThisClass, 0>(none);
}
