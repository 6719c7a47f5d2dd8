#include "TcxStyleSheet.h"

#include <algorithm>

#include "IndexIn.h"
#include "ObjectLink.h"
#include "Published.h"
#include "Surely.h"
#include "TReader.h"
#include "TWriter.h"
#include "Text.h"

std::span<const Published> TcxCustomStyleSheet::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Caption).Stored<&TcxCustomStyleSheet::IsCaptionStored>(),
  };
  return items;
}

void TcxCustomStyleSheet::Create(TComponent* owner) {
  Inherited::Create(owner);
  builtIn_ = InDesignMode();
  styleSet_ = GetStyleSetClass().New(&TcxCustomStyles::CreateOwned, this);
}

void TcxCustomStyleSheet::Destroy() {
  Surely([this] { users_.Dismiss([](auto* user) { user->SetStyleSheet(nullptr); }); });
  Free(styleSet_);
}

void TcxCustomStyleSheet::Assign(TPersistent* source) {
  auto* sheet = Cast<TcxCustomStyleSheet>(source);
  if (!sheet) return Inherited::Assign(source);
  SetCaption(sheet->Caption());
  AssignStyleSet(sheet->StyleSet());
}

void TcxCustomStyleSheet::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineProperty(
      "BuiltIn", [this](TReader& reader) { builtIn_ = reader.ReadBoolean(); },
      [this](TWriter& writer) { writer.WriteBoolean(builtIn_); }, true);
}

void TcxCustomStyleSheet::SetCaption(const std::string& value) {
  caption_ = AnsiSameText(value, Name()) ? std::string() : value;
}

void TcxCustomStyleSheet::NotifyStyleChanged(int index) {
  const Alive alive(this);
  users_.Tell([index](auto* user) { user->NotifyChanged(index); });
  if (alive) RefreshFakeLinks();
}

void TcxCustomStyleSheet::CollectFakeLinks(std::vector<TComponent*>& links) {
  if (!Owner()) return;
  for (const auto& item : styleSet_->Items()) {
    TComponent* const form = item.style->Owner();
    if (form != Owner() && !Contains(links, form)) links.push_back(form);
  }
}
