#include "TcxImage.h"

#include <algorithm>

#include "EditorItems.h"
#include "PictureValues.h"
#include "TPopupMenu.h"
#include "TcxControlScrollBar.h"
#include "TcxImageView.h"

std::span<const Published> TcxImage::PublishedItems() {
  static constexpr auto items = WithEditorItems({
      PROPERTY(AutoSize).Default(false),
      PROPERTY(ParentColor).Default(false),
      PROPERTY(Picture),
      PROPERTY(Properties),
      PROPERTY(TabStop).Default(true),
      PROPERTY(Transparent).Default(false),
      MEMBER(OnDblClick),
      MEMBER(OnEditing),
      MEMBER(OnGetGraphicClass),
  });
  return items;
}

void TcxCustomImage::Initialize() {
  picture_ = New<TPicture>();
  picture_->OnChange = TNotifyEvent::Of<&TcxCustomImage::PictureChanged>(this);
  Inherited::Initialize();
  SetAutoSize(false);
  SetTabStop(true);
  SetBounds(Left(), Top(), 140, 100);
}

void TcxCustomImage::Destroy() {
  Free(menu_);
  if (picture_) picture_->OnChange = {};
}

void TcxCustomImage::FreeParts() {
  Free(picture_);
}

// --- Value ---

ClassRef<TGraphic> TcxCustomImage::GetGraphicClass(bool pastingFromClipboard) {
  const Alive alive(this);
  TObject* item = Cell.Item || IsInplace() ? Cell.Item : this;
  ClassRef<TGraphic> chosen =
      ActiveProperties()->GetGraphicClassFor(item, Cell.RecordIndex, pastingFromClipboard);
  if (alive && !ActiveProperties()->GraphicClass() && !IsInplace())
    OnGetGraphicClass(this, pastingFromClipboard, chosen);
  return chosen;
}

Variant TcxCustomImage::GetEditValue() {
  if (std::exchange(isValueOld_, false)) editValue_ = GraphicToValue(picture_->Graphic());
  return editValue_;
}

void TcxCustomImage::InternalSetEditValue(const Variant& value) {
  if (userInput_ && !DoEditing()) return;
  const ClassRef<TGraphic> graphicClass = GetGraphicClass(false);
  if (IsDying()) return;
  const bool changes = isValueOld_ || !VarEqualsSameType(editValue_, value);
  editValue_ = value;
  isValueOld_ = false;
  {
    const ScopedValue taking(isTakingValue_, true);
    picture_->SetGraphic(GraphicFromValue(value, graphicClass).get());
  }
  if (IsDying()) return;
  if (userInput_) return TellPictureChanged();
  ValueReplaced();
  if (changes && !IsDying()) NotifyEditValueChanged();
}

void TcxCustomImage::ResetValue() {
  if (!ModifiedAfterEnter()) return;
  LockingChangeEvents([&] {
    Inherited::ResetValue();
    NotifyChange();
  });
}

// --- Changes of the picture ---

void TcxCustomImage::PictureChanged(TObject*) {
  if (IsDestroying()) return;
  const Alive alive(this);
  {
    const ScopedValue silent(picture_->OnChange, TNotifyEvent());
    ApplyTransparency(picture_->Graphic(), ActiveProperties()->GraphicTransparency());
  }
  isValueOld_ = !isTakingValue_;
  scrolled_ = {};
  RefreshAtCursor();
  Invalidate();
  if (alive) UpdateScrollBars();
  if (alive && !isTakingValue_ && !IsIn(csLoading)) TellPictureChanged();
}

void TcxCustomImage::TellPictureChanged() {
  if (userInput_ || IsInplace() || Focused()) ValueReplaced();
  LockingChangeEvents([&] {
    NotifyChange();
    PostChoice();
  });
}

void TcxCustomImage::TellAssignPicture() {
  const auto kept = KeepState();
  FireOfAll(&TcxCustomImageProperties::OnAssignPicture, this, picture_);
}

void TcxCustomImage::DoCustomClick() {
  FireOfAll(&TcxCustomImageProperties::OnCustomClick, this);
}

void TcxCustomImage::TellClosed(TcxEditCloseUpReason reason) {
  FireOfAll(&TcxCustomImageProperties::OnClosePopup, this, reason);
}

void TcxCustomImage::ActivePropertiesChanged(TObject* sender) {
  {
    const ScopedValue silent(picture_->OnChange, TNotifyEvent());
    ApplyTransparency(picture_->Graphic(), ActiveProperties()->GraphicTransparency());
  }
  scrolled_ = {};
  Inherited::ActivePropertiesChanged(sender);
  if (IsDying()) return;
  Invalidate();
  UpdateScrollBars();
}

// --- Size and scrolling ---

bool TcxCustomImage::CanAutoSizeEdit() {
  return Inherited::CanAutoSizeEdit() && picture_->Width() > 0 && picture_->Height() > 0;
}

void TcxCustomImage::BoundsChanged() {
  const MessageScope memory;
  Inherited::BoundsChanged();
  RefreshAtCursor();
}

TRect TcxCustomImage::GetClientBounds() {
  TRect rect = ViewInfo()->BorderRect;
  if (IsHScrollBarVisible()) rect.Bottom -= HScrollBar()->Height();
  if (IsVScrollBarVisible()) rect.Right -= VScrollBar()->Width();
  return rect;
}

bool TcxCustomImage::RefreshContainer(TPoint point, TcxMouseButton button, TShiftState shift,
                                      bool isMouseEvent) {
  const TRect former = ViewInfo()->BorderRect;
  const bool done = Inherited::RefreshContainer(point, button, shift, isMouseEvent);
  if (done && ViewInfo()->BorderRect != former) UpdateScrollBars();
  return done;
}

// A picture that is fitted or centred has nothing to scroll.
bool TcxCustomImage::CanScroll() {
  const TcxCustomImageProperties* properties = ActiveProperties();
  return !properties->Center() && !properties->Stretch() && !properties->Proportional() &&
         !AutoSize();
}

void TcxCustomImage::InitScrollBarsParameters() {
  const TRect room = GetClientBounds();
  const bool scrolls = CanScroll();
  const auto show = [&](TScrollBarKind kind, int length, int page, int position) {
    SetScrollBarInfo(kind, {.Max = length - 1,
                            .Step = 8,
                            .Page = std::max(page, 0),
                            .Pos = position,
                            .CanShow = scrolls && length > 0});
  };
  show(sbHorizontal, picture_->Width(), room.Width(), scrolled_.X);
  show(sbVertical, picture_->Height(), room.Height(), scrolled_.Y);
}

void TcxCustomImage::Scroll(TScrollBarKind kind, TScrollCode scrollCode, int& scrollPos) {
  constexpr int kLine = 8;
  const bool isVertical = kind == sbVertical;
  const TRect& room = ViewInfo()->ClientRect;
  const int page = isVertical ? room.Height() : room.Width();
  const int length = isVertical ? picture_->Height() : picture_->Width();
  int& now = isVertical ? scrolled_.Y : scrolled_.X;
  int wanted = scrollPos;
  if (scrollCode == scLineUp) wanted = now - kLine;
  if (scrollCode == scLineDown) wanted = now + kLine;
  if (scrollCode == scPageUp) wanted = now - page;
  if (scrollCode == scPageDown) wanted = now + page;
  now = scrollPos = std::clamp(wanted, 0, std::max(length - page, 0));
  RefreshAtCursor();
  UpdateScrollBars();
}
