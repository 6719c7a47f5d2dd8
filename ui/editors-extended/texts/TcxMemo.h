#pragma once

#include "TMemo.h"
#include "TcxInnerTextField.h"
#include "TcxTextEdit.h"
#include "TcxTextEditView.h"
#include "TextFilterHelpers.h"

// Settings of a text of several lines.
class TcxCustomMemoProperties : public TcxCustomTextEditProperties {
  CLASS(TcxCustomMemoProperties, TcxCustomTextEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxCustomEditViewData> GetViewDataClass() override;
  TcxEditCapabilities GetCapabilities() override;
  bool IsMultiLineText() override { return true; }
  bool WantsTabs() override { return wantTabs_ && !ReadOnly(); }
  bool UsesDataDisplayText(bool editFocused) override {
    return !DefaultValuesProvider() || !DefaultValuesProvider()->IsBlob();
  }
  // A cell shows the first line.
  std::string GetDisplayText(const Variant& editValue, bool fullText, bool forDisplay) override;

  // Lines begin at the top: forms know only how they stand in the width.
  TAlignment HorzAlignment() { return Alignment()->Horz(); }
  void SetHorzAlignment(TAlignment value) { Alignment()->SetHorz(value); }
  TScrollStyle ScrollBars() const { return scrollBars_; }
  void SetScrollBars(TScrollStyle value) { Put(scrollBars_, value); }
  int VisibleLineCount() const { return visibleLineCount_; }  // 0: by the height
  void SetVisibleLineCount(int value) { Put(visibleLineCount_, std::max(value, 0)); }
  bool WantReturns() const { return wantReturns_; }
  void SetWantReturns(bool value) { Put(wantReturns_, value); }
  bool WantTabs() const { return wantTabs_; }
  void SetWantTabs(bool value) { Put(wantTabs_, value); }
  bool WordWrap() const { return wordWrap_; }
  void SetWordWrap(bool value) { Put(wordWrap_, value); }

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;

 private:
  TScrollStyle scrollBars_ = ssNone;
  int visibleLineCount_ = 0;
  bool wantReturns_ = true;
  bool wantTabs_ = false;
  bool wordWrap_ = true;
};

class TcxMemoProperties : public TcxCustomMemoProperties {
  PUBLISHED_CLASS(TcxMemoProperties, TcxCustomMemoProperties)
};

class TcxMemoViewData : public TcxCustomTextEditViewData {
  CLASS(TcxMemoViewData, TcxCustomTextEditViewData)
 public:
  TcxCustomMemoProperties* Properties() const {
    return static_cast<TcxCustomMemoProperties*>(TcxCustomEditViewData::Properties());
  }

 protected:
  unsigned GetDrawTextFlags() override;
  TRect GetTextOffsets() override;
  TRect GetContentMargins() override { return GetTextOffsets(); }
  int GetMaxLineCount() override { return Properties()->VisibleLineCount(); }
  TSize MeasureContentSize(TcxCanvas* canvas, const Variant& value,
                           const TcxEditSizeProperties& sizeProperties) override;
};

class TcxCustomInnerMemo : public TcxInnerTextField<TMemo> {
  CLASS(TcxCustomInnerMemo, TcxInnerTextField<TMemo>)
 public:
  void SetEditValue(const Variant& value) override;

 protected:
  void KeyPress(char& key) override;
  void Dispatch(TMessage& message) override;

 private:
  void ReplaceSelection(TMessage& message);

  bool isTakingValue_ = false;  // the editor knows the text
};

// A text of several lines. Up and Down stay in it, also on its first and last line.
class TcxCustomMemo : public TcxCustomTextEdit {
  CLASS(TcxCustomMemo, TcxCustomTextEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomMemoProperties)
  TStrings* Lines() const { return InnerMemo()->Lines(); }
  void SetLines(TStrings* value) { InnerMemo()->SetLines(value); }
  TcxCustomInnerMemo* InnerMemo() const { return static_cast<TcxCustomInnerMemo*>(InnerControl()); }

  void ReadState(TReader* reader) override;
  bool IsValueShownByInnerEdit() override { return true; }
  bool KeepsFromField(bool isEnter) override;
  bool WantsTab() override { return Inherited::WantsTab() || ActiveProperties()->WantTabs(); }
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  Variant GetEditValue() override;
  // The program has changed the lines.
  void TakeLines() { RefreshEditValue(); }
  void LinesReplaced();

 protected:
  void Initialize() override;
  ClassRef<TWinControl> GetInnerEditClass() override { return TcxCustomInnerMemo::Class(); }
  void ActivePropertiesChanged(TObject* sender) override;
  void AdjustInnerEditPosition() override;
  void CalculateAutoSize(int& width, int& height) override;
  bool CanAutoSizeEdit() override {
    return !IsInplace() && ActiveProperties()->VisibleLineCount() > 0;
  }
  bool IsEditModifyingChar(char key) override;
  bool CanForwardActivationKey(char key) override { return key != '\r'; }
  void InternalSetEditValue(const Variant& value) override;

 private:
  // A line break, not a key for the form or the grid.
  bool KeepsEnter(TShiftState shift) const;

  bool linesAreNewer_ = false;  // than the value
};

class TcxMemo : public TcxCustomMemo {
  PUBLISHED_CLASS(TcxMemo, TcxCustomMemo)
 public:
  OWN_PROPERTIES(TcxMemoProperties)
};

class TcxFilterMemoHelper : public TcxFilterTextEditHelper {
  CLASS(TcxFilterMemoHelper, TcxFilterTextEditHelper)
 public:
  TcxFilterOperatorKinds GetOperatorSet(TcxCustomEditProperties* properties,
                                        TcxValueTypeClass valueType, bool extended) override {
    return {fokLike, fokNotLike, fokIsNull, fokIsNotNull};
  }
};
