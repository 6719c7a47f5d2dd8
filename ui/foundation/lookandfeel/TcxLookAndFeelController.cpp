#include "TcxLookAndFeelController.h"

#include "Published.h"

namespace {
int controllers = 0;
}

std::span<const Published> TcxLookAndFeelController::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Kind).Default(lfUltraFlat),
      PROPERTY(NativeStyle).Default(false),
      PROPERTY(SkinName),
  };
  return items;
}

void TcxLookAndFeelController::Create(TComponent* owner) {
  Inherited::Create(owner);
  ++controllers;
}

void TcxLookAndFeelController::Destroy() {
  TcxLookAndFeel* const root = RootLookAndFeelInstance();
  if (--controllers == 0 && root) root->ResetAssignedValues();
}

TcxLookAndFeelKind TcxLookAndFeelController::Kind() const {
  const TcxLookAndFeel* root = RootLookAndFeelInstance();
  return root ? root->Kind() : lfUltraFlat;
}

void TcxLookAndFeelController::SetKind(TcxLookAndFeelKind value) {
  if (TcxLookAndFeel* root = RootLookAndFeelInstance()) root->SetKind(value);
}

bool TcxLookAndFeelController::NativeStyle() const {
  const TcxLookAndFeel* root = RootLookAndFeelInstance();
  return root && root->NativeStyle();
}

void TcxLookAndFeelController::SetNativeStyle(bool value) {
  if (TcxLookAndFeel* root = RootLookAndFeelInstance()) root->SetNativeStyle(value);
}

std::string TcxLookAndFeelController::SkinName() const {
  const TcxLookAndFeel* root = RootLookAndFeelInstance();
  return root ? root->SkinName() : std::string();
}

void TcxLookAndFeelController::SetSkinName(const std::string& value) {
  if (TcxLookAndFeel* root = RootLookAndFeelInstance()) root->SetSkinName(value);
}

void TcxLookAndFeelController::ResetRootToDefaults() {
  SetKind(lfUltraFlat);
  SetNativeStyle(false);
  SetSkinName({});
}
