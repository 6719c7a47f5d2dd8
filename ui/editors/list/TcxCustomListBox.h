#pragma once

#include "TcxCustomEditContainer.h"
#include "TcxCustomInnerListBox.h"
#include "TcxEditDataBinding.h"

class TcxCustomListBox;

// The native list inside.
class TcxInnerListBox : public TcxCustomInnerListBox {
  CLASS(TcxInnerListBox, TcxCustomInnerListBox)
 public:
  void Create(TComponent* owner) override;
  TcxCustomListBox* ListBox() const { return listBox_; }

  void Click() override;
  bool CanFocus() override;
  void SetBounds(int left, int top, int width, int height) override;
  bool ExecuteAction(TBasicAction* action) override;
  bool UpdateAction(TBasicAction* action) override;
  using TcxCustomInnerListBox::SyncScrollBars;

 protected:
  void CreateWnd() override;
  void Dispatch(TMessage& message) override;
  void DrawItem(int index, const TRect& rect, TOwnerDrawState state) override;
  void MeasureItem(int index, int& height) override;

 private:
  void ScrollToStart();

  TcxCustomListBox* listBox_ = nullptr;
};

// The base of lists with the library's border and scroll bars. The selected text can be bound to a
// value; what the binding refuses to change is not selected either.
class TcxCustomListBox : public TcxCustomEditContainer {
  CLASS(TcxCustomListBox, TcxCustomEditContainer)
 public:
  void Create(TComponent* owner) override;

  TcxInnerListBox* InnerListBox() const { return innerListBox_; }
  TcxCustomDataBinding* DataBinding() const { return dataBinding_; }

  // --- Items ---
  int Count() const { return innerListBox_->Count(); }
  int ItemIndex() const { return innerListBox_->ItemIndex(); }
  void SetItemIndex(int value) { innerListBox_->SetItemIndex(value); }
  bool Selected(int index) const { return innerListBox_->Selected(index); }
  void SetSelected(int index, bool value) { innerListBox_->SetSelected(index, value); }
  int SelCount() const { return innerListBox_->SelCount(); }
  void SelectAll() { innerListBox_->SelectAll(); }
  void ClearSelection() { innerListBox_->ClearSelection(); }
  int TopIndex() const { return innerListBox_->TopIndex(); }
  void SetTopIndex(int value) { innerListBox_->SetTopIndex(value); }
  // In the coordinates of this control.
  int ItemAtPos(TPoint point, bool existing) const;
  TRect ItemRect(int index) const;

  // --- Settings ---
  bool AutoComplete() const { return innerListBox_->AutoComplete(); }
  void SetAutoComplete(bool value) { innerListBox_->SetAutoComplete(value); }
  int AutoCompleteDelay() const { return innerListBox_->AutoCompleteDelay(); }
  void SetAutoCompleteDelay(int value) { innerListBox_->SetAutoCompleteDelay(value); }
  int Columns() const { return innerListBox_->Columns(); }
  void SetColumns(int value);
  bool ExtendedSelect() const { return innerListBox_->ExtendedSelect(); }
  void SetExtendedSelect(bool value) { innerListBox_->SetExtendedSelect(value); }
  // Only whole rows are shown: the height goes down to the next one that fits.
  bool IntegralHeight() const { return integralHeight_; }
  void SetIntegralHeight(bool value);
  bool MultiSelect() const { return innerListBox_->MultiSelect(); }
  void SetMultiSelect(bool value) { innerListBox_->SetMultiSelect(value); }
  bool ReadOnly() const { return dataBinding_->GetReadOnly(); }
  void SetReadOnly(bool value) { dataBinding_->ChangeReadOnly(value); }
  TImeMode ImeMode = imDontCare;  // both are only stored: nobody writes in a list
  std::string ImeName;
  int ScrollWidth() const { return innerListBox_->ScrollWidth(); }
  void SetScrollWidth(int value) { innerListBox_->SetScrollWidth(value); }
  int TabWidth() const { return innerListBox_->TabWidth(); }
  void SetTabWidth(int value) { innerListBox_->SetTabWidth(value); }

  // --- For the native list ---
  virtual bool CanChangeSelection() { return dataBinding_->BeginModify(); }
  // True when it has drawn the item.
  virtual bool DrawItemByEvent(TcxCanvas* canvas, int index, TOwnerDrawState state,
                               const TRect& rect) {
    return false;
  }
  virtual void MeasureItem(int index, int& height) {}

  bool IsReadOnly() const override { return dataBinding_->IsControlReadOnly(); }
  bool IsInternalControl(TControl* control) const override;
  bool HandleInnerControlMessage(TMessage& message) override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void KeyPress(char& key) override;
  using TcxCustomEditContainer::MouseDown;

 protected:
  void Destroy() override;
  virtual ClassRef<TcxCustomDataBinding> GetDataBindingClass() { return TcxDataBinding::Class(); }
  virtual ClassRef<TcxInnerListBox> GetInnerListBoxClass() { return TcxInnerListBox::Class(); }

  // The bound value has changed; the list writes it.
  void DataChange() override;
  void UpdateData() override;

  void CreateHandle() override;
  TRect GetBorderExtent() override;
  void PlaceInnerControl() override;
  bool CanResize(int& width, int& height) override;
  void FontChanged() override;
  void DoExit() override;
  void WndProc(TMessage& message) override;

 private:
  int GetIntegralHeight(int width, int height);
  bool FitsIntegralHeight() const;

  TcxInnerListBox* innerListBox_ = nullptr;
  TcxCustomDataBinding* dataBinding_ = nullptr;
  bool integralHeight_ = false;
  bool exiting_ = false;
};
