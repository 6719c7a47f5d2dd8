#include <algorithm>

#include "Guards.h"
#include "Living.h"
#include "TWinControl.h"

// Placing child controls: by their side, then by their anchors.

namespace {

// A layout that goes on changing itself is left as it is after so many passes.
constexpr int kMaxPasses = 4;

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
    places = SidePlaces();
    former = room();
    TRect rect = ClientRect();
    AlignControls(control, rect);
    // What handlers have shown, hidden or put to another side needs its place too, and all do when
    // there is more or less room for them.
  } while (!IsDying() && ++passes < kMaxPasses && (places != SidePlaces() || former != room()));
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
  for (TControl* control : Living(this)) {
    if (control->parent_ != this) continue;
    NotePlacing(control);
    if (control->IsPlacedByParent() && control->align_ == alNone) control->FollowParentSize();
  }
}

// In the order of coming, with or without a window.
std::vector<TControl*> TWinControl::ControlsAt(TAlign side) const {
  std::vector<TControl*> controls;
  const auto add = [&](TControl* control) {
    if (control->align_ == side && control->visible_) controls.push_back(control);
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

void TWinControl::AlignSide(TAlign side, TRect& rect, TControl* moved) {
  std::vector<TControl*> controls = ControlsAt(side);
  // Those that have no place yet come in their order, whatever their sizes.
  const auto farEdge = [](int place, int size) { return place == 0 ? 0 : place + size; };
  const auto distance = [&](const TControl* control) {
    switch (side) {
      case alTop:
        return control->top_;
      case alBottom:
        return -farEdge(control->top_, control->height_);
      case alLeft:
        return control->left_;
      case alRight:
        return -farEdge(control->left_, control->width_);
      default:
        return 0;
    }
  };
  std::stable_sort(controls.begin(), controls.end(), [&](TControl* a, TControl* b) {
    const int da = distance(a);
    const int db = distance(b);
    return da != db ? da < db : a == moved && b != moved;
  });
  for (TControl* control : LivingObjects(std::move(controls))) {
    const int width = std::max(rect.Width(), 0);
    const int height = std::max(rect.Height(), 0);
    switch (side) {
      case alTop:
        control->SetBounds(rect.Left, rect.Top, width, control->height_);
        rect.Top += control->height_;
        break;
      case alBottom:
        control->SetBounds(rect.Left, rect.Bottom - control->height_, width, control->height_);
        rect.Bottom -= control->height_;
        break;
      case alLeft:
        control->SetBounds(rect.Left, rect.Top, control->width_, height);
        rect.Left += control->width_;
        break;
      case alRight:
        control->SetBounds(rect.Right - control->width_, rect.Top, control->width_, height);
        rect.Right -= control->width_;
        break;
      default:
        control->SetBounds(rect.Left, rect.Top, width, height);
    }
  }
}
