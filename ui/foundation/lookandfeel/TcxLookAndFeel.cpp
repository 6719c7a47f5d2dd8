#include "TcxLookAndFeel.h"

#include <algorithm>

#include "Published.h"
#include "Surely.h"
#include "TcxFlatLookAndFeelPainter.h"
#include "TcxOffice11LookAndFeelPainter.h"
#include "TcxSystemPaletteChangedNotifier.h"
#include "TcxWinXPLookAndFeelPainter.h"

namespace {
TcxLookAndFeel* root = nullptr;

TcxPainterClass PainterOfKind(TcxLookAndFeelKind kind) {
  switch (kind) {
    case lfFlat:
      return TcxFlatLookAndFeelPainter::Class();
    case lfStandard:
      return TcxStandardLookAndFeelPainter::Class();
    case lfOffice11:
      return TcxOffice11LookAndFeelPainter::Class();
    default:
      return TcxUltraFlatLookAndFeelPainter::Class();
  }
}
}  // namespace

TcxLookAndFeel* RootLookAndFeelInstance() {
  return root;
}

void StartLookAndFeels() {
  root = New<TcxLookAndFeel>();
}

void StopLookAndFeels() {
  Free(root);
}

std::span<const Published> TcxLookAndFeel::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AssignedValues),
      PROPERTY(Kind).NoDefault().Stored<&TcxLookAndFeel::IsStored<lfvKind>>(),
      PROPERTY(NativeStyle).NoDefault().Stored<&TcxLookAndFeel::IsStored<lfvNativeStyle>>(),
      PROPERTY(SkinName).NoDefault().Stored<&TcxLookAndFeel::IsStored<lfvSkinName>>(),
  };
  return items;
}

void TcxLookAndFeel::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  colorNotifier_ = New<TcxSystemPaletteChangedNotifier>();
  colorNotifier_->OnColorsChanged = Event<void()>::Of<&TcxLookAndFeel::SystemColorsChanged>(this);
  if (root) root->AddChangeListener(this);
  UpdateCurrentState();
}

void TcxLookAndFeel::Destroy() {
  if (ExtendedStylePainters()) ExtendedStylePainters()->RemoveListener(this);
  Free(colorNotifier_);
  Surely([this] {
    listeners_.Dismiss([this](auto* listener) { listener->MasterDestroying(this); });
  });
  if (TcxLookAndFeel* master = EffectiveMaster()) master->RemoveChangeListener(this);
}

void TcxLookAndFeel::Assign(TPersistent* source) {
  auto* other = Cast<TcxLookAndFeel>(source);
  if (!other) return Inherited::Assign(source);
  ChangeTogether([&] {
    own_ = other->own_;
    assignedValues_ = other->assignedValues_;
    PutMaster(other->EffectiveMaster());
  });
}

// --- Settings ---

void TcxLookAndFeel::SetKind(TcxLookAndFeelKind value) {
  assignedValues_.Include(lfvKind);
  own_.kind = value;
  if (ResolveKind() != state_.kind) Changed({lfvKind});
}

void TcxLookAndFeel::SetNativeStyle(bool value) {
  assignedValues_.Include(lfvNativeStyle);
  own_.nativeStyle = value;
  if (ResolveNativeStyle() != state_.nativeStyle) Changed({lfvNativeStyle});
}

void TcxLookAndFeel::SetSkinName(const std::string& value) {
  assignedValues_.Include(lfvSkinName);
  own_.skinName = value;
  if (ResolveSkinName() != state_.skinName) Changed({lfvSkinName});
}

void TcxLookAndFeel::SetAssignedValues(TcxLookAndFeelValues value) {
  if (assignedValues_ == value) return;
  ChangeTogether([&] { assignedValues_ = value; });
}

void TcxLookAndFeel::SetFromBarManagerStyle(TdxBarManagerStyle style) {
  if (style == bmsUseLookAndFeel) return;
  SetNativeStyle(style == bmsXP);
  // A descendant may keep the native style off.
  constexpr TcxLookAndFeelKind kinds[] = {lfFlat, lfStandard, lfUltraFlat, lfStandard, lfOffice11};
  if (!ResolveNativeStyle()) SetKind(kinds[style]);
}

TcxLookAndFeelKind TcxLookAndFeel::ResolveKind() {
  if (assignedValues_.Has(lfvKind)) return own_.kind;
  const TcxLookAndFeel* master = EffectiveMaster();
  return master ? master->Kind() : lfUltraFlat;
}

bool TcxLookAndFeel::ResolveNativeStyle() {
  if (assignedValues_.Has(lfvNativeStyle)) return own_.nativeStyle;
  const TcxLookAndFeel* master = EffectiveMaster();
  return master && master->NativeStyle();
}

std::string TcxLookAndFeel::ResolveSkinName() {
  if (assignedValues_.Has(lfvSkinName)) return own_.skinName;
  const TcxLookAndFeel* master = EffectiveMaster();
  return master ? master->SkinName() : std::string();
}

// --- Painter ---

void TcxLookAndFeel::UpdateCurrentState() {
  state_ = {ResolveKind(), ResolveNativeStyle(), ResolveSkinName()};
  skinPainter_ = nullptr;
  if (TcxExtendedStylePainters* painters = ExtendedStylePainters()) {
    if (!state_.nativeStyle) skinPainter_ = painters->FindPainter(state_.skinName);
    skinPainter_ ? painters->AddListener(this) : painters->RemoveListener(this);
  }
  painter_ = GetPainterForThemedObjects({});
}

TcxPainterClass TcxLookAndFeel::GetPainterForThemedObjects(TdxThemeClasses themeClasses) const {
  if (state_.nativeStyle && ThemesAvailableFor(themeClasses))
    return TcxWinXPLookAndFeelPainter::Class();
  return skinPainter_ ? skinPainter_ : PainterOfKind(state_.kind);
}

void TcxLookAndFeel::SkinPaintersChanged() {
  Changed({lfvKind, lfvNativeStyle, lfvSkinName});
}

// --- Changes ---

template <class F>
void TcxLookAndFeel::ChangeTogether(F change) {
  const Settings former = state_;
  change();
  TcxLookAndFeelValues changed;
  changed.Put(lfvKind, ResolveKind() != former.kind);
  changed.Put(lfvNativeStyle, ResolveNativeStyle() != former.nativeStyle);
  changed.Put(lfvSkinName, ResolveSkinName() != former.skinName);
  Changed(changed);
}

void TcxLookAndFeel::Changed(TcxLookAndFeelValues changed) {
  if (changed.IsEmpty() || IsDying()) return;
  UpdateCurrentState();
  const Alive alive(this);
  // A control whose handler raises must not leave the others in the old look.
  listeners_.Tell(
      [&](auto* listener) { Surely([&] { listener->MasterChanged(this, changed); }); });
  if (alive) OnChanged(this, changed);
}

// --- Master ---

bool TcxLookAndFeel::IsRoot() const {
  return this == root;
}

TcxLookAndFeel* TcxLookAndFeel::EffectiveMaster() const {
  if (IsRoot()) return nullptr;
  return master_ ? master_ : root;
}

void TcxLookAndFeel::SetMasterLookAndFeel(TcxLookAndFeel* value) {
  ChangeTogether([&] { PutMaster(value); });
}

void TcxLookAndFeel::PutMaster(TcxLookAndFeel* value) {
  if (IsRoot() || value == EffectiveMaster()) return;
  for (const TcxLookAndFeel* at = value; at; at = at->EffectiveMaster())
    if (at == this) return;
  if (TcxLookAndFeel* former = EffectiveMaster()) former->RemoveChangeListener(this);
  master_ = value;
  if (TcxLookAndFeel* master = EffectiveMaster()) master->AddChangeListener(this);
}

void TcxLookAndFeel::AddChangeListener(IcxLookAndFeelListener* listener) {
  if (!IsDying()) listeners_.Add(listener);
}

void TcxLookAndFeel::RemoveChangeListener(IcxLookAndFeelListener* listener) {
  listeners_.Remove(listener);
}

void TcxLookAndFeel::MasterChanged(TcxLookAndFeel*, TcxLookAndFeelValues changed) {
  Changed(changed - assignedValues_);
}

void TcxLookAndFeel::MasterDestroying(TcxLookAndFeel*) {
  SetMasterLookAndFeel(nullptr);
}
