#include "TImage.h"

#include "Published.h"
#include "TCanvas.h"
#include "TPicture.h"
#include "TPopupMenu.h"

std::span<const Published> TImage::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TImage::Align, &TImage::SetAlign>("Align").Default(alNone),
      Property<&TImage::Anchors, &TImage::SetAnchors>("Anchors").Default(TAnchors{akLeft, akTop}),
      Property<&TImage::AutoSize, &TImage::SetAutoSize>("AutoSize").Default(false),
      Property<&TImage::Center, &TImage::SetCenter>("Center").Default(false),
      Property<&TImage::Constraints>("Constraints"),
      Property<&TImage::Enabled, &TImage::SetEnabled>("Enabled").Default(true),
      Property<&TImage::ParentShowHint, &TImage::SetParentShowHint>("ParentShowHint").Default(true),
      Property<&TImage::Picture>("Picture"),
      Property<&TImage::PopupMenu, &TImage::SetPopupMenu>("PopupMenu"),
      Property<&TImage::ShowHint, &TImage::SetShowHint>("ShowHint")
          .Stored<&TImage::IsShowHintStored>(),
      Property<&TImage::Stretch, &TImage::SetStretch>("Stretch").Default(false),
      Property<&TImage::Visible, &TImage::SetVisible>("Visible").Default(true),
      Property<&TImage::OnClick>("OnClick"),
      Property<&TImage::OnContextPopup>("OnContextPopup"),
      Property<&TImage::OnDblClick>("OnDblClick"),
      Property<&TImage::OnMouseDown>("OnMouseDown"),
      Property<&TImage::OnMouseMove>("OnMouseMove"),
      Property<&TImage::OnMouseUp>("OnMouseUp"),
  };
  return items;
}

void TImage::Create(TComponent* owner) {
  picture_ = New<TPicture>();
  picture_->OnChange = TNotifyEvent::Of<&TImage::PictureChanged>(this);
  Inherited::Create(owner);
  AddStyle(csReplicatable);
  SetBounds(0, 0, 105, 105);
}

void TImage::Destroy() {
  Inherited::Destroy();
  Free(picture_);
}

void TImage::SetPicture(TPicture* value) {
  picture_->Assign(value);
}

void TImage::SetStretch(bool value) {
  if (stretch_ == value) return;
  stretch_ = value;
  Invalidate();
}

void TImage::SetCenter(bool value) {
  if (center_ == value) return;
  center_ = value;
  Invalidate();
}

void TImage::PictureChanged(TObject*) {
  if (AutoSize()) AdjustSize();
  Invalidate();
}

bool TImage::CanAutoSize(int& width, int& height) {
  if (picture_->Width() <= 0 || picture_->Height() <= 0) return false;
  width = picture_->Width();
  height = picture_->Height();
  return true;
}

TRect TImage::PictureRect() {
  if (stretch_) return ClientRect();
  const int width = picture_->Width();
  const int height = picture_->Height();
  if (!center_) return Bounds(0, 0, width, height);
  return Bounds((Width() - width) / 2, (Height() - height) / 2, width, height);
}

void TImage::Paint() {
  Canvas()->StretchDraw(PictureRect(), picture_->Graphic());
}
