#include "TControlCanvas.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "Clipping.h"
#include "TFont.h"
#include "TWinControl.h"
#include "WindowPainting.h"

namespace {

// Canvases that have taken a context of a window, by that window.
std::unordered_multimap<std::uint32_t, TControlCanvas*>& Borrowers() {
  static std::unordered_multimap<std::uint32_t, TControlCanvas*> borrowers;
  return borrowers;
}

}  // namespace

void TControlCanvas::ReleaseAllOf(HWND window) {
  const auto [first, last] = Borrowers().equal_range(window.Value());
  std::vector<TControlCanvas*> canvases;
  for (auto at = first; at != last; ++at) canvases.push_back(at->second);
  for (TControlCanvas* canvas : canvases) canvas->FreeHandle();
}

void TControlCanvas::Destroy() {
  FreeHandle();
}

void TControlCanvas::CreateHandle() {
  if (!control_) return;
  auto* window = Cast<TWinControl>(control_);
  TWinControl* holder = window ? window : control_->Parent();
  if (!holder || !holder->HandleAllocated()) {
    SetHandle(MeasuringDC());
    return;
  }
  window_ = holder->WindowHandle();
  own_ = GetDC(window_);
  Borrowers().emplace(window_.Value(), this);
  if (!window) {
    SetViewportOrgEx(own_, {control_->Left(), control_->Top()});
    IntersectClipRect(own_, control_->ClientRect());
  }
  SetHandle(own_);
}

void TControlCanvas::FreeHandle() {
  if (!HandleAllocated()) return;
  SetHandle({});
  if (!own_) return;
  ReleaseDC(window_, std::exchange(own_, {}));
  const auto [first, last] = Borrowers().equal_range(window_.Value());
  Borrowers().erase(
      std::find_if(first, last, [this](const auto& entry) { return entry.second == this; }));
}

// Texts are measured before the next painting, too.
void TControlCanvas::FollowFont() {
  if (Store(followed_, control_->Font()->Handle())) Font()->Assign(control_->Font());
}

TControlCanvas* CanvasIn(TControlCanvas*& field, TControl* control) {
  if (!field) {
    field = New<TControlCanvas>();
    field->SetControl(control);
  }
  field->FollowFont();
  return field;
}
