#include "TdxStatusBarContainerPanelStyle.h"

#include "Identifier.h"
#include "Living.h"
#include "Published.h"
#include "TdxCustomStatusBar.h"
#include "TdxStatusBarPainter.h"
#include "cxGeometry.h"

// --- The control ---

void TdxStatusBarContainerControl::Create(TComponent* owner) {
  Inherited::Create(owner);
  AddStyle(csAcceptsControls);
  AddStyle(csNoDesignVisible);
}

void TdxStatusBarContainerControl::Destroy() {
  if (TdxStatusBarContainerPanelStyle* style = std::exchange(style_, nullptr)) {
    style->container_ = nullptr;
    style->Panel()->SetPanelStyleClass(nullptr);
  }
}

void TdxStatusBarContainerControl::AlignControls(TControl* control, TRect& rect) {
  Inherited::AlignControls(control, rect);
  if (style_) style_->AlignSubControls();
}

void TdxStatusBarContainerControl::Paint() {
  Inherited::Paint();
  if (style_)
    style_->Painter()->DrawContainerControl(style_);
  else
    Canvas()->FillRectWithColor(ClientRect(), clBtnFace);
}

// --- The panel ---

std::span<const Published> TdxStatusBarContainerPanelStyle::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AlignControl).Default(true),
      PROPERTY(Container),
  };
  return items;
}

void TdxStatusBarContainerPanelStyle::Create(TdxStatusBarPanel* panel) {
  Inherited::Create(panel);
  TdxCustomStatusBar* bar = StatusBar();
  if (!bar || bar->IsBeingRead()) return;
  auto* control = New<TdxStatusBarContainerControl>(bar->Owner());
  Link(control);
  if (bar->IsDesigning()) NameContainer();
  control->SetParent(bar);
}

void TdxStatusBarContainerPanelStyle::Destroy() {
  if (Panel()) SetContainer(nullptr);
}

void TdxStatusBarContainerPanelStyle::NameContainer() {
  for (int number = Panel()->ID();; ++number) try {
      return container_->SetName(StatusBar()->Name() + "Container" + std::to_string(number));
    } catch (const EComponentError&) {
      // Somebody has this name.
    }
}

void TdxStatusBarContainerPanelStyle::RestoreDefaults() {
  alignControl_ = true;
  Inherited::RestoreDefaults();
}

void TdxStatusBarContainerPanelStyle::AssignFrom(TdxStatusBarPanelStyle* source) {
  Inherited::AssignFrom(source);
  auto* other = Cast<TdxStatusBarContainerPanelStyle>(source);
  if (!other) return;
  SetAlignControl(other->alignControl_);
  // Without a name it is nobody's but the other panel's.
  if (other->container_ && !other->container_->Name().empty())
    SetContainer(FindContainer(other->container_->Name()));
}

TdxStatusBarContainerControl* TdxStatusBarContainerPanelStyle::FindContainer(
    const std::string& name) const {
  for (int i = 0; i < StatusBar()->ControlCount(); ++i) {
    auto* control = Cast<TdxStatusBarContainerControl>(StatusBar()->Controls(i));
    if (control && SameIdentifier(control->Name(), name)) return control;
  }
  return nullptr;
}

// A control belongs to one panel.
void TdxStatusBarContainerPanelStyle::Link(TdxStatusBarContainerControl* value) {
  if (container_) container_->style_ = nullptr;
  container_ = value;
  if (!value) return;
  if (value->style_) value->style_->container_ = nullptr;
  value->style_ = this;
}

void TdxStatusBarContainerPanelStyle::SetContainer(TdxStatusBarContainerControl* value) {
  if (value == container_) return;
  const MessageScope memory;
  TdxStatusBarContainerControl* old = container_;
  Link(value);
  TdxCustomStatusBar* bar = StatusBar();
  if (!value && !bar->IsBeingRead() && !bar->IsDestroying()) Free(old);
  UpdateSubControls();
  if (value) StyleChanged();
}

void TdxStatusBarContainerPanelStyle::UpdateSubControls() {
  if (container_) container_->SetVisible(Panel()->Visible());
}

void TdxStatusBarContainerPanelStyle::BoundsChanged(const TRect& bounds) {
  if (!container_) return;
  const ClassRef<TdxStatusBarPainter> painter = Painter();
  const TRect borders = painter->GetPanelBorderSizes(painter->GetPanelBevel(Panel()));
  TRect place = RectInsideMargins(bounds, borders);
  if (painter->IsSizeGripClipped(StatusBar())) ExcludeSizeGrip(place);
  container_->SetBoundsRect(place);
  if (container_) container_->Realign();
}

void TdxStatusBarContainerPanelStyle::AlignSubControls() {
  if (!alignControl_ || StatusBar()->IsDesigning()) return;
  TdxStatusBarContainerControl* container = container_;
  // Without a frame around it, it stands off the lines between the panels.
  const ClassRef<TdxStatusBarPainter> painter = Painter();
  const int air = painter->GetPanelBorderSizes(painter->GetPanelBevel(Panel())).Left == 0 ? 2 : 0;
  for (TControl* child : Living(container)) {
    child->SetAlign(alNone);
    child->SetBounds(air, air, container->Width() - 2 * air, container->Height() - 2 * air);
  }
}
