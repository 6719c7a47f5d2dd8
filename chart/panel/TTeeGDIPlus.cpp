#include "TTeeGDIPlus.h"

#include "Published.h"
#include "TGDIPlusCanvas.h"

std::span<const Published> TTeeGDIPlus::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Active).Default(false),
      PROPERTY(Antialias).Default(true),
      MEMBER(AntiAliasText).Default(gpfBest),
      PROPERTY(TeePanel),
  };
  return items;
}

void TTeeGDIPlus::Destroy() {
  SetTeePanel(nullptr);
}

void TTeeGDIPlus::SetActive(bool value) {
  if (Store(active_, value)) Apply();
}

void TTeeGDIPlus::SetAntialias(bool value) {
  if (!Store(antialias_, value) || !panel_) return;
  if (auto* surface = Cast<TGDIPlusCanvas>(panel_->DrawSurface())) surface->SetAntialias(value);
}

void TTeeGDIPlus::SetTeePanel(TCustomTeePanel* value) {
  if (panel_ == value) return;
  if (panel_) {
    panel_->RemoveFreeNotification(this);
    if (active_ && !panel_->IsDying()) panel_->SetDrawSurface(New<TTeeCanvas3D>());
  }
  panel_ = value;
  if (!value) {
    active_ = false;
    return;
  }
  value->FreeNotification(this);
  Apply();
}

void TTeeGDIPlus::Apply() {
  if (!panel_) return;
  const ClassRef<TTeeCanvas3D> wanted =
      active_ ? FindCanvasClass(TGDIPlusCanvas::kClassName) : TTeeCanvas3D::Class();
  const bool isNew = panel_->DrawSurface()->ClassType() != wanted;
  TTeeCanvas3D* surface = isNew ? wanted.New() : panel_->DrawSurface();
  if (auto* smooth = Cast<TGDIPlusCanvas>(surface)) smooth->SetAntialias(antialias_);
  if (isNew) panel_->SetDrawSurface(surface);
}

void TTeeGDIPlus::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation == opRemove && component == panel_) SetTeePanel(nullptr);
}
