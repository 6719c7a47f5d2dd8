#include "TcxStyle.h"

#include <algorithm>

#include "Published.h"
#include "Store.h"
#include "Surely.h"
#include "TBitmap.h"
#include "TFont.h"

void TcxCustomStyle::BeforeDestruction() {
  Inherited::BeforeDestruction();
  Surely([this] {
    observers_.Dismiss([this](auto* observer) { observer->StyleRemoved(this); });
  });
}

void TcxCustomStyle::AddObserver(IcxStyleChangeObserver* observer) {
  observers_.Add(observer);
}

void TcxCustomStyle::RemoveObserver(IcxStyleChangeObserver* observer) {
  observers_.Remove(observer);
}

void TcxCustomStyle::Changed() {
  observers_.TellLastFirst([this](auto* observer) { observer->StyleChanged(this); });
}

std::span<const Published> TcxStyle::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AssignedValues).Default(TcxStyleValues()),
      PROPERTY(Color).Names(kColorNames).NoDefault().Stored<&TcxStyle::IsStored<svColor>>(),
      PROPERTY(Bitmap).Stored<&TcxStyle::IsStored<svBitmap>>(),
      PROPERTY(Font).Stored<&TcxStyle::IsStored<svFont>>(),
      PROPERTY(TextColor).Names(kColorNames).NoDefault().Stored<&TcxStyle::IsStored<svTextColor>>(),
  };
  return items;
}

void TcxStyle::Create(TComponent* owner) {
  Inherited::Create(owner);
  bitmap_ = New<TBitmap>();
  bitmap_->OnChange = TNotifyEvent::Of<&TcxStyle::BitmapChanged>(this);
  font_ = New<TFont>();
  font_->OnChange = TNotifyEvent::Of<&TcxStyle::FontChanged>(this);
}

void TcxStyle::Destroy() {
  Free(bitmap_);
  Free(font_);
}

void TcxStyle::Assign(TPersistent* source) {
  auto* style = Cast<TcxStyle>(source);
  if (!style) return Inherited::Assign(source);
  SetBitmap(style->Bitmap());
  SetColor(style->Color());
  SetFont(style->Font());
  SetTextColor(style->TextColor());
  SetAssignedValues(style->AssignedValues());
}

void TcxStyle::ReadState(TReader* reader) {
  Inherited::ReadState(reader);
  if (StyleRepository() && assignedValues_.Has(svFont))
    font_->SetHeight(StyleRepository()->ScaleFontHeight(font_->Height()));
}

void TcxStyle::ResetValues() {
  bitmap_->Assign(nullptr);
  color_ = textColor_ = clDefault;
  assignedValues_ = {};
  Changed();
}

void TcxStyle::SetAssignedValues(TcxStyleValues value) {
  if (Store(assignedValues_, value)) Changed();
}

void TcxStyle::SetBitmap(TBitmap* value) {
  bitmap_->Assign(value);
}

void TcxStyle::SetFont(TFont* value) {
  font_->Assign(value);
}

void TcxStyle::SetColorValue(TColor& field, TColor value, TcxStyleValue flag) {
  if (!Store(field, value)) return;
  assignedValues_.Put(flag, value != clDefault);
  Changed();
}

void TcxStyle::BitmapChanged(TObject*) {
  assignedValues_.Put(svBitmap, !bitmap_->IsEmpty());
  Changed();
}

void TcxStyle::FontChanged(TObject*) {
  assignedValues_.Include(svFont);
  Changed();
}
