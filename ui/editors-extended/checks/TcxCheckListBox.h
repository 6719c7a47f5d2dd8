#pragma once

#include "BitmapField.h"
#include "CheckStates.h"
#include "TcxCheckListBoxItems.h"
#include "TcxInnerCheckListBox.h"

class TChangeLink;
class TCustomImageList;

NAMED_ENUM(TcxCheckListBoxImageLayout, ilBeforeChecks, ilAfterChecks)

using TcxClickCheckEvent =
    Event<void(TObject* sender, int index, TcxCheckBoxState previous, TcxCheckBoxState state)>;
using TcxCheckStatesToEditValueEvent =
    Event<void(TObject* sender, const TcxCheckStates& states, Variant& editValue)>;
using TcxEditValueToCheckStatesEvent =
    Event<void(TObject* sender, const Variant& editValue, TcxCheckStates& states)>;

// A list whose items can be checked. All states together are one value, in a format of
// CheckStates.h or in one that the events know. A value that is set before the list is filled is
// for the items that come; later each keeps its state, wherever it goes, and the value follows.
class TcxCustomCheckListBox : public TcxCustomListBox {
  CLASS(TcxCustomCheckListBox, TcxCustomListBox)
 public:
  void Create(TComponent* owner) override;
  void Loaded() override;
  void Notification(TComponent* component, TOperation operation) override;
  TcxInnerCheckListBox* InnerCheckListBox() const {
    return static_cast<TcxInnerCheckListBox*>(InnerListBox());
  }

  // --- Items ---
  TcxCheckListBoxItems* Items() const { return items_; }
  void SetItems(TcxCheckListBoxItems* value);
  void Clear() { items_->Clear(); }
  void ToggleItem(int index);  // as the user does it
  // Of the items as they are now, also in an update.
  int Count() const { return items_->Count(); }
  int ItemIndex() const;
  void SetItemIndex(int value) {
    if (ShowUpdate()) Inherited::SetItemIndex(value);
  }
  bool Selected(int index) const;
  void SetSelected(int index, bool value) {
    if (ShowUpdate()) Inherited::SetSelected(index, value);
  }
  void SetTopIndex(int value) {
    if (ShowUpdate()) Inherited::SetTopIndex(value);
  }

  // --- Value ---
  const Variant& EditValue() const { return editValue_; }
  virtual void SetEditValue(const Variant& value);
  TcxCheckStatesValueFormat EditValueFormat() const { return format_; }
  void SetEditValueFormat(TcxCheckStatesValueFormat value);
  virtual bool IsValidEditValue(const Variant& value, bool allowEmpty);
  // An integer has two states for each item.
  bool HasGrayedStates() const { return format_ != cvfInteger || HasOwnFormat(); }

  // --- Settings ---
  bool AllowDblClickToggle = true;  // also on the text
  bool AllowGrayed = false;
  TBitmap* Glyph() { return glyph_.Get(); }
  void SetGlyph(TBitmap* value) { glyph_.Set(value); }
  int GlyphCount() const { return glyphCount_; }
  void SetGlyphCount(int value);
  CheckGlyphStrip Strip() const { return {glyph_.IfMade(), glyphCount_}; }
  TCustomImageList* Images() const { return images_; }
  void SetImages(TCustomImageList* value);
  TcxCheckListBoxImageLayout ImageLayout() const { return imageLayout_; }
  void SetImageLayout(TcxCheckListBoxImageLayout value);
  bool ShowChecks() const { return showChecks_; }
  void SetShowChecks(bool value);
  bool Sorted() const { return sorted_; }
  void SetSorted(bool value);
  TcxCollectionCompareEvent OnCompare() const { return items_->OnCompare; }
  void SetOnCompare(TcxCollectionCompareEvent value) { items_->OnCompare = value; }

  TcxClickCheckEvent OnClickCheck;
  TcxCheckStatesToEditValueEvent OnCheckStatesToEditValue;
  TcxEditValueToCheckStatesEvent OnEditValueToCheckStates;
  TNotifyEvent OnEditValueChanged;
  TDrawItemEvent OnDrawItem;  // over what is there
  // With a handler each row has a height of its own.
  TMeasureItemEvent OnMeasureItem() const { return onMeasureItem_; }
  void SetOnMeasureItem(TMeasureItemEvent value);
  void MeasureItem(int index, int& height) override { onMeasureItem_(this, index, height); }

  // --- Sizes, for who shows the list in a window that fits ---
  virtual int GetItemWidth(int index);
  int GetMaxItemWidth();
  virtual int GetHeightForItems(int count);

  // --- How the checks are drawn ---
  bool HasNativeChecks() const;
  TcxContainerBorderStyle CheckBorderStyle() const;

  // --- For the items and the inner list ---
  void ItemsChanged();
  // Those that the value still has to tell: a list may be filled one by one.
  void SettleStates() {
    if (statesPending_) EditValueToStates();
  }
  void ItemStateChanged(int index);
  bool CanChangeSelection() override { return showChecks_ || Inherited::CanChangeSelection(); }

 protected:
  void Destroy() override;
  void FreeParts() override;
  ClassRef<TcxInnerListBox> GetInnerListBoxClass() override {
    return TcxInnerCheckListBox::Class();
  }
  virtual void DoEditValueChanged() { OnEditValueChanged(this); }
  void DataChange() override;
  void UpdateData() override;
  void FontChanged() override;

 private:
  bool HasOwnFormat() const { return OnEditValueToCheckStates && OnCheckStatesToEditValue; }
  Variant ValueOfStates();
  void StatesToEditValue();
  void UncheckGrayed();
  void EditValueToStates();
  void TakeEditValue(const Variant& value);
  // The inner list has each item as the object of its text.
  bool IsShownAt(int place, const TcxCheckListBoxItem* item) const;
  bool HaveItemsMoved() const;
  void ShowItems();
  bool ShowUpdate();  // false: the list has gone
  void CheckItemCount();
  void LookChanged(TObject* sender);

  TMeasureItemEvent onMeasureItem_;
  TcxCheckListBoxItems* items_ = nullptr;
  Variant editValue_{std::int64_t{0}};
  BitmapField glyph_{TNotifyEvent::Of<&ThisClass::LookChanged>(this)};
  TCustomImageList* images_ = nullptr;
  TChangeLink* imagesLink_ = nullptr;
  int glyphCount_ = 6;
  int takingStates_ = 0;  // from the value: it stays
  TcxCheckStatesValueFormat format_ = cvfInteger;
  TcxCheckListBoxImageLayout imageLayout_ = ilBeforeChecks;
  bool showChecks_ = true;
  bool sorted_ = false;
  bool statesAreSource_ = false;
  bool statesPending_ = false;
};

class TcxCheckListBox : public TcxCustomCheckListBox {
  PUBLISHED_CLASS(TcxCheckListBox, TcxCustomCheckListBox)
};
