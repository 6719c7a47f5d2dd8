#include "TdxBarImageCombo.h"

#include <algorithm>

#include "BarStrings.h"
#include "ComboGlyphs.h"
#include "DrawText.h"
#include "Guards.h"
#include "ImageListField.h"
#include "Published.h"
#include "Store.h"
#include "StoredList.h"
#include "TChangeLink.h"
#include "TCustomdxBarControl.h"
#include "TFont.h"
#include "TImageList.h"
#include "TListBox.h"
#include "TdxBarItemDialog.h"
#include "TdxBarItemLink.h"
#include "TdxBarManager.h"

std::span<const Published> TdxBarImageCombo::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Images),
      PROPERTY(Items),
      PROPERTY(ShowEditor).Default(false),
      PROPERTY(Sorted).Default(false),
      PROPERTY(ItemIndex).Default(-1),
      PROPERTY(ShowText).Default(true),
  };
  return items;
}

void TdxBarImageCombo::Create(TComponent* owner) {
  changeLink_ = New<TChangeLink>();
  changeLink_->OnChange = TNotifyEvent::Of<&TdxBarImageCombo::ImageListChanged>(this);
  Inherited::Create(owner);
  SetShowEditor(false);
}

void TdxBarImageCombo::Destroy() {
  SetImages(nullptr);
}

void TdxBarImageCombo::FreeParts() {
  Free(changeLink_);
}

TBitmap* TdxBarImageCombo::GetDefaultGlyph() {
  return ComboGlyph("DXBARIMAGECOMBO");
}

// --- Pictures ---

void TdxBarImageCombo::SetImages(TCustomImageList* value) {
  AssignImageListField(value, images_, changeLink_, this);
}

void TdxBarImageCombo::ImageListChanged(TObject*) {
  if (!IsLoading() && !IsDying()) ImagesChanged();
}

void TdxBarImageCombo::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation == opRemove && component == images_) SetImages(nullptr);
}

void TdxBarImageCombo::SetShowText(bool value) {
  if (Store(showText_, value)) RepaintLinks();
}

// Kept with the entry, so that it moves with it; 0 stands for none.
int TdxBarImageCombo::ImageIndexes(int entry) const {
  return static_cast<int>(ObjectAsNumber(Items()->GetObject(entry))) - 1;
}
void TdxBarImageCombo::SetImageIndexes(int entry, int value) {
  Items()->PutObject(entry, NumberAsObject(value + 1));
  if (Items()->Get(entry) == Text()) RepaintLinks();
}

void TdxBarImageCombo::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  std::vector<int> indexes;
  for (int i = 0; i < Items()->Count(); ++i) indexes.push_back(ImageIndexes(i));
  DefineList(filer, "ImageIndexes", indexes, [this](const std::vector<int>& values) {
    for (int i = 0; i < std::min(Items()->Count(), static_cast<int>(values.size())); ++i)
      SetImageIndexes(i, values[static_cast<std::size_t>(i)]);
  });
}

// --- Entries ---

int TdxBarImageCombo::MeasureItemHeight(int index) {
  const int height = Inherited::MeasureItemHeight(index);
  return OnMeasureItem || !images_ ? height : std::max(height, images_->Height() + 2);
}

int TdxBarImageCombo::MeasureItemWidth(int index) {
  if (!images_) return Inherited::MeasureItemWidth(index);
  return (showText_ ? Inherited::MeasureItemWidth(index) : 0) + images_->Width() + 2;
}

void TdxBarImageCombo::DrawItem(TcxCanvas* canvas, int index, const TRect& rect,
                                TOwnerDrawState state) {
  if (OnDrawItem || !images_) return Inherited::DrawItem(canvas, index, rect, state);
  canvas->FillRectWithColor(rect, clDefault);
  const int left = showText_ ? rect.Left + 1 : (rect.Left + rect.Right - images_->Width()) / 2;
  const int image = index < 0 ? -1 : ImageIndexes(index);
  const bool hasImage = image >= 0 && image < images_->Count();
  if (hasImage)
    images_->Draw(canvas->Canvas(), left, (rect.Top + rect.Bottom - images_->Height()) / 2, image);
  if (showText_) {
    TRect text = rect;
    // In the list all texts stand below each other.
    text.Left = left + (hasImage || !IsDrawingInField() ? images_->Width() + 2 : 0);
    DrawText(canvas->CanvasHandle(), index < 0 ? Text() : Items()->Get(index), text,
             DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
  }
  if (state.Has(odFocused)) canvas->Canvas()->DrawFocusRect(rect);
}

int TdxBarImageComboControl::GetHeight() {
  const TCustomImageList* images = static_cast<TdxBarImageCombo*>(Item())->Images();
  const int height = Inherited::GetHeight();
  return images && !Parent()->IsRealVertical() ? std::max(height, images->Height() + 6) : height;
}

// --- The dialog ---

namespace {

// Shows a combo's entries as its own list does.
class TEntriesListBox : public TCustomListBox {
  CLASS(TEntriesListBox, TCustomListBox)
 public:
  // Answers the size in which it shows them well.
  TSize ShowEntries(TdxBarCustomCombo* combo) {
    combo_ = combo;
    canvas_ = MakeOwned<TcxCanvas>(Canvas());
    SetStyle(lbOwnerDrawVariable);
    SetItems(combo->Items());
    SetItemIndex(combo->ItemIndex());
    constexpr int kBorders = 4;
    constexpr int kMinWidth = 120;  // for the title
    const int rows = std::min(combo->Items()->Count(), combo->DropDownCount);
    TSize size;
    Measure([&] {
      size.cx = std::max(combo->GetDropDownListWidth(), kMinWidth);
      if (rows > 0) size.cy = rows * combo->MeasureItemHeight(0) + kBorders;
    });
    return size;
  }

 protected:
  void DrawItem(int index, const TRect& rect, TOwnerDrawState state) override {
    // The combo's own ones may have gone meanwhile.
    if (combo_ && index < combo_->Items()->Count())
      combo_->DrawItem(canvas_.get(), index, rect, state);
  }
  void MeasureItem(int index, int& height) override {
    if (combo_) Measure([&] { height = combo_->MeasureItemHeight(index); });
  }
  void DblClick() override {
    Inherited::DblClick();
    if (TCustomForm* form = GetParentForm(this); form && ItemIndex() >= 0)
      form->SetModalResult(mrOk);
  }

 private:
  // The combo measures with the font of this list.
  template <class F>
  void Measure(F measure) {
    canvas_->CanvasFont()->Assign(Font());
    combo_->SetListCanvas(canvas_.get());
    const ScopeExit reset([this] {
      if (combo_) combo_->SetListCanvas(nullptr);
    });
    measure();
  }

  ObjectLink<TdxBarCustomCombo> combo_;
  Owned<TcxCanvas> canvas_;
};

}  // namespace

void TdxBarImageCombo::ShowDialog() {
  const Owned<TdxBarItemDialog> dialog(New<TdxBarItemDialog>(
      &TdxBarItemDialog::CreateForItem, this, ResourceStringText(dxSBAR_IMAGEDIALOGCAPTION)));
  auto* list = New<TEntriesListBox>(dialog.get());
  list->SetParent(dialog.get());
  list->SetBoundsRect(dialog->MakeRoom(list->ShowEntries(this)));
  dialog->AddButtons();
  if (dialog->ShowModal() != mrOk || IsDying() || list->ItemIndex() < 0) return;
  const int chosen = list->ItemIndex();
  const std::string text = list->Items()->Get(chosen);
  const bool hasMoved = chosen >= Items()->Count() || Items()->Get(chosen) != text;
  if (const int index = hasMoved ? Items()->IndexOf(text) : chosen; index >= 0) SetItemIndex(index);
}
