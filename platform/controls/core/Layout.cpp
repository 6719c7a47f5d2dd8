#include <algorithm>

#include "Guards.h"
#include "Living.h"
#include "SideOrder.h"
#include "Surely.h"
#include "TCustomForm.h"

// Placing child controls: by their side, then by their anchors.

namespace {

// A layout that goes on changing itself is left as it is after so many passes.
constexpr int kMaxPasses = 4;

constexpr int kNotPlaced = -1;

bool IsHiddenIn(const TWinControl* form, const TWinControl* control) {
  while (control != form && control->Visible()) control = control->Parent();
  return control != form;
}

struct SideChild {
  TControl* control;
  int rank;  // how many lay between it and the edge, or kNotPlaced
};

int DistanceFromEdge(TAlign side, const SideChild& child) {
  const TRect bounds = child.control->BoundsRect();
  const int edge = SideEdge(side, bounds);
  if (side != alBottom && side != alRight) return edge;
  // Those that have no place yet come last and in their order, whatever their sizes.
  const bool isNew =
      child.rank == kNotPlaced && (side == alBottom ? bounds.Top : bounds.Left) == 0;
  return isNew ? std::numeric_limits<int>::max() : -edge;
}

// Who was placed keeps his rank, also while he is hidden; the others go where they were put.
std::vector<TControl*> FromTheEdge(TAlign side, std::vector<SideChild> children,
                                   const TControl* moved) {
  std::vector<SideChild> placed;
  std::ranges::copy_if(children, std::back_inserter(placed),
                       [](const SideChild& child) { return child.rank != kNotPlaced; });
  std::ranges::sort(placed, {}, &SideChild::rank);
  // In a form that was just read the hidden ones have a place, too, and pages always do.
  const bool takesHidden = side == alClient || (placed.empty() && !moved);
  std::erase_if(children, [&](const SideChild& child) {
    return child.rank != kNotPlaced || !(child.control->Visible() || takesHidden);
  });
  std::ranges::stable_sort(children, {}, [&](const SideChild& child) {
    return std::pair(DistanceFromEdge(side, child), child.control != moved);
  });
  for (const SideChild& child : children) {
    const int distance = DistanceFromEdge(side, child);
    const auto next = std::ranges::find_if(placed, [&](const SideChild& other) {
      const int its = DistanceFromEdge(side, other);
      return other.control->Visible() &&
             (its > distance || (its == distance && child.control == moved));
    });
    placed.insert(next, child);
  }
  std::vector<TControl*> controls;
  for (const SideChild& child : placed) controls.push_back(child.control);
  return controls;
}

bool HasWindow(TControl* control) {
  const auto* window = Cast<TWinControl>(control);
  return window && window->HandleAllocated();
}

// At the edge of what is left, which it takes away.
void PlaceAtSide(TControl& control, TAlign side, TRect& rect) {
  const int width = std::max(rect.Width(), 0);
  const int height = std::max(rect.Height(), 0);
  switch (side) {
    case alTop:
      control.SetBounds(rect.Left, rect.Top, width, control.Height());
      rect.Top += control.Height();
      break;
    case alBottom:
      control.SetBounds(rect.Left, rect.Bottom - control.Height(), width, control.Height());
      rect.Bottom -= control.Height();
      break;
    case alLeft:
      control.SetBounds(rect.Left, rect.Top, control.Width(), height);
      rect.Left += control.Width();
      break;
    case alRight:
      control.SetBounds(rect.Right - control.Width(), rect.Top, control.Width(), height);
      rect.Right -= control.Width();
      break;
    default:
      control.SetBounds(rect.Left, rect.Top, width, height);
  }
}

}  // namespace

void TWinControl::EnableAlign() {
  if (--alignLevel_ == 0 && alignNeeded_) Realign();
}

void TWinControl::AlignControl(TControl* control) {
  if (IsIn(csDestroying)) return;
  if (alignLevel_ > 0 || IsIn(csLoading)) {
    alignNeeded_ = true;
    return;
  }
  // Handlers of OnResize may free any of the children, or this control.
  const ScopedCount placing(alignLevel_);
  // What moves by itself meanwhile finds its place.
  const ScopeExit placed([this] { alignNeeded_ = false; });
  const auto room = [this] {
    TRect rect = ClientRect();
    AdjustClientRect(rect);
    return rect;
  };
  std::vector<SidePlace> places;
  TRect former;
  int passes = 0;
  do {
    hasNewChild_ = false;
    places = SidePlaces();
    former = room();
    TRect rect = ClientRect();
    AlignControls(control, rect);
    // What handlers have shown, hidden, put to another side or taken away and brought back needs
    // its place too, and all do when there is more or less room for them.
  } while (!IsDying() && ++passes < kMaxPasses &&
           (hasNewChild_ || places != SidePlaces() || former != room()));
  if (!handle_ || !placesChildren_) return;
  for (int i = 0; i < ControlCount(); ++i) Controls(i)->AnchorToClient();
}

std::vector<TWinControl::SidePlace> TWinControl::SidePlaces() const {
  std::vector<SidePlace> places;
  if (!placesChildren_) return places;
  for (int i = 0; i < ControlCount(); ++i)
    if (const TControl* control = Controls(i); control->align_ != alNone && control->visible_)
      places.emplace_back(control, control->align_);
  return places;
}

void TWinControl::AlignControls(TControl* control, TRect& rect) {
  AdjustClientRect(rect);
  if (!placesChildren_) return;
  FollowAnchors();
  for (TAlign side : {alTop, alBottom, alLeft, alRight, alClient}) AlignSide(side, rect, control);
}

void TWinControl::FollowAnchors() {
  placesChildren_ = false;
  const TWinControl* top = this;
  while (top->Parent()) top = top->Parent();
  // What was read without a parent and a size has no real one yet, nor has what lies in it.
  const bool hasSize = top->align_ == alNone || top->HandleAllocated() ||
                       (top->hasStoredWidth_ && top->hasStoredHeight_);
  for (TControl* control : Living(this)) {
    if (control->parent_ != this) continue;
    NotePlacing(control);
    if (!hasSize && WaitsForRoom(control->anchorRoom_)) continue;
    if (control->IsPlacedByParent() && control->align_ == alNone) control->FollowParentSize();
  }
}

// In the order of coming, with or without a window.
std::vector<TControl*> TWinControl::ControlsAt(TAlign side) const {
  std::vector<TControl*> controls;
  const auto add = [&](TControl* control) {
    if (control->align_ == side) controls.push_back(control);
  };
  const std::vector<TWinControl*>& windows = Windows();
  auto window = windows.begin();
  for (TControl* graphic : Graphics()) {
    if (graphic->align_ != side) continue;
    while (window != windows.end() && (*window)->ComponentIndex() < graphic->ComponentIndex())
      add(*window++);
    add(graphic);
  }
  std::for_each(window, windows.end(), add);
  return controls;
}

// Programs draw on pages that nobody has seen yet. Those have no real size before they come into a
// form, nor while a form that shows takes them in: what is anchored there counts from the first.
// On a page that stays closed there is nothing to wait for.
// Once it has a window, a page is placed only while it shows: sizing a form costs one page and not
// all.
void TWinControl::AlignSide(TAlign side, TRect& rect, TControl* moved) {
  const TWinControl* form = side == alClient ? GetParentForm(this) : nullptr;
  const bool placesUnseen = form && (showing_ || !form->showing_ || IsHiddenIn(form, this));
  std::vector<SideChild> children;
  for (TControl* control : ControlsAt(side)) {
    const bool isPlaced = control->anchorRoom_.cx == kAtSide;
    children.push_back({control, isPlaced ? control->anchorRoom_.cy : kNotPlaced});
  }
  int rank = 0;
  for (TControl* control : LivingObjects(FromTheEdge(side, std::move(children), moved))) {
    if (control->visible_)
      PlaceAtSide(*control, side, rect);
    else if (placesUnseen && !HasWindow(control))
      Surely([&] { PlaceAtSide(*control, side, rect); });  // its handlers hold up no other
    if (control->parent_ != this || control->align_ != side) continue;
    control->anchorBounds_ = control->BoundsRect();
    control->anchorRoom_ = {kAtSide, rank++};
    control->anchorsToWhole_ = false;
  }
}
