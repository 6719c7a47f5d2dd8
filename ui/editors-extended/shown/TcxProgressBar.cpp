#include "TcxProgressBar.h"

#include "MessageLoop.h"
#include "Published.h"

std::span<const Published> TcxProgressBar::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Position).NoDefault().Stored<&ThisClass::IsPositionStored>(),
      PROPERTY(Properties),
      PROPERTY(TabStop).Default(true),
  };
  return items;
}

void TcxCustomProgressBar::Initialize() {
  Inherited::Initialize();
  SetControlStyle(ControlStyle() - TControlStyle{csClickEvents, csDoubleClicks, csSetCaption});
  SetTabStop(true);
  animation_ = New<TcxProgressAnimation>(this);
}

void TcxCustomProgressBar::Destroy() {
  Free(animation_);
}

void TcxCustomProgressBar::Loaded() {
  Inherited::Loaded();
  RefreshDisplayValue();
}

TcxContainerStyleValues TcxCustomProgressBar::GetUnpublishedStyleValues() const {
  return Inherited::GetUnpublishedStyleValues() + TcxContainerStyleValues{csvHotTrack};
}

// --- Value ---

void TcxCustomProgressBar::SetPosition(double value) {
  if (value == Position()) return;
  const Alive alive(this);
  SetEditValue(IsIn(csLoading) ? value : ActiveProperties()->ClampPosition(value));
  if (alive) Update();  // also while a handler works
}

std::string TcxCustomProgressBar::GetDisplayText() {
  return ActiveProperties()->GetTextOfPosition(Position());
}

void TcxCustomProgressBar::RefreshDisplayValue() {
  if (IsDestroying()) return;
  ViewInfo()->Position = ActiveProperties()->PositionOf(GetEditValue());
  const Alive alive(this);
  RefreshAtCursor();
  if (alive && Transparent()) Invalidate();
}

void TcxCustomProgressBar::ClampEditValue() {
  if (isClamping_) return;
  const ScopedValue clamping(isClamping_, true);
  TcxCustomProgressBarProperties* properties = ActiveProperties();
  const double inside = properties->PositionOf(GetEditValue());
  if (inside != properties->NumberOf(GetEditValue())) InternalSetEditValue(inside);
}

void TcxCustomProgressBar::ClampEditValueIfStandalone() {
  // No value yet is none that could be wrong.
  if (!IsInplace() && !IsDataBound() && !IsDestroying() && !IsIn(csLoading) &&
      !GetEditValue().IsNull())
    ClampEditValue();
}

void TcxCustomProgressBar::ActivePropertiesChanged(TObject* sender) {
  ClampEditValueIfStandalone();
  if (IsDying()) return;
  ViewInfo()->Position = ActiveProperties()->PositionOf(GetEditValue());
  Inherited::ActivePropertiesChanged(sender);
  if (IsDying()) return;
  if (animation_) animation_->Update();
  Invalidate();
}

void TcxCustomProgressBar::Paint() {
  Inherited::Paint();
  if (animation_) animation_->Update();
}

// --- Filter ---

void TcxFilterProgressBarHelper::SetupProperties(TcxCustomEditProperties* properties,
                                                 TcxCustomEditProperties* source,
                                                 bool keepButtons) {
  Inherited::SetupProperties(properties, source, keepButtons);
  properties->Updating([&] {
    properties->SetMinValue(source->MinValue());
    properties->SetMaxValue(source->MaxValue());
  });
}
