#include "TcxStyleController.h"

#include <algorithm>

#include "Numbers.h"
#include "ObjectLink.h"
#include "Published.h"
#include "Store.h"
#include "TReader.h"
#include "TScreen.h"
#include "TWriter.h"
#include "TellListeners.h"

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
  while (!listeners_.empty()) {
    TcxContainerStyle* const last = listeners_.back();
    last->ControllerFreed(this);
    std::erase(listeners_, last);
  }
  Free(styles_);
  Inherited::Destroy();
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
  if (alive) TellListeners(listeners_, [this](auto* style) { style->ControllerChanged(this); });
}

void TcxStyleController::AddListener(TcxContainerStyle* style) {
  if (std::ranges::find(listeners_, style) != listeners_.end()) return;
  listeners_.push_back(style);
  style->LookAndFeel()->SetMasterLookAndFeel(NormalStyle()->LookAndFeel());
}

void TcxStyleController::RemoveListener(TcxContainerStyle* style) {
  if (std::erase(listeners_, style) > 0) style->LookAndFeel()->SetMasterLookAndFeel(nullptr);
}
