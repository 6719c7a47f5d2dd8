#include "TcxStyleController.h"

#include <algorithm>

#include "Numbers.h"
#include "ObjectLink.h"
#include "Published.h"
#include "Store.h"
#include "Surely.h"
#include "TReader.h"
#include "TScreen.h"
#include "TWriter.h"

std::span<const Published> TcxStyleController::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(FakeStyleController).NotStored(),
  };
  return items;
}

void TcxStyleController::Create(TComponent* owner) {
  Inherited::Create(owner);
  styles_ =
      New<TcxContainerStyles>(&TcxContainerStyles::CreateStates, this, GetControllerStyleClass());
  styles_->SetChangeHandler(TNotifyEvent::Of<&TcxStyleController::StylesChanged>(this));
}

void TcxStyleController::Destroy() {
  Surely([this] {
    listeners_.Dismiss([this](auto* style) { style->ControllerFreed(this); });
  });
  Free(styles_);
}

void TcxStyleController::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineProperty(
      "PixelsPerInch",
      [this](TReader& reader) { SetPixelsPerInch(static_cast<int>(reader.ReadInteger())); },
      [](TWriter& writer) { writer.WriteInteger(TScreen::PixelsPerInch()); }, !filer->Ancestor());
}

void TcxStyleController::SetPixelsPerInch(int value) {
  if (!Store(pixelsPerInch_, value)) return;
  TcxContainerStyle* normal = NormalStyle();
  if (value > 0 && normal->AssignedValues().Has(csvFont))
    normal->Font()->SetHeight(MulDiv(normal->Font()->Height(), TScreen::PixelsPerInch(), value));
  StylesChanged();
}

void TcxStyleController::Loaded() {
  Inherited::Loaded();
  StylesChanged();
}

void TcxStyleController::StylesChanged(TObject*) {
  const Alive alive(this);
  OnStyleChanged(this);
  if (alive) listeners_.Tell([this](auto* style) { style->ControllerChanged(this); });
}

void TcxStyleController::AddListener(TcxContainerStyle* style) {
  listeners_.Add(style);
  style->LookAndFeel()->SetMasterLookAndFeel(NormalStyle()->LookAndFeel());
}

void TcxStyleController::RemoveListener(TcxContainerStyle* style) {
  if (listeners_.Remove(style)) style->LookAndFeel()->SetMasterLookAndFeel(nullptr);
}
