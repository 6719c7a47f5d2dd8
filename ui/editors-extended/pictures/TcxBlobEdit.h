#pragma once

#include "TcxBlobEditProperties.h"

class TcxButton;
class TcxPopupImage;
class TcxPopupMemo;

// Shows a large value in one line. A text or a picture is edited in a window, and becomes the value
// when that closes by OK; Cancel and Esc leave the value as it was, byte by byte.
class TcxCustomBlobEdit : public TcxCustomPopupEdit {
  CLASS(TcxCustomBlobEdit, TcxCustomPopupEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomBlobEditProperties)
  TcxPopupMemo* PopupMemo() const;  // nil unless the window edits a text
  TcxPopupImage* PopupImage() const;
  TcxButton* OkButton() const;  // none for who may only read
  TcxButton* CancelButton() const;

  Variant GetCurrentEditValue() override;
  std::string GetDisplayText() override;
  void ShowDisplayValue(const Variant& value) override;
  void RefreshDisplayValue() override;
  void UpdateDrawValue() override;
  void InsertTextAsUserInput(const std::string& text, bool post) override;
  void FinishTyping() override;
  TSize AdjustPopupWidth() override;
  void SetPopupContentBounds(const TRect& bounds) override;

 protected:
  void Initialize() override;
  TControl* GetPopupControl() override;
  void DoInitPopup() override;
  void SetupPopupWindow() override;
  void PopupClosed(TObject* sender) override;
  virtual void BuildPopupContent();
  virtual void DestroyPopupContent();
  // May the content be changed?
  virtual void CanEditPopupContent(TObject* sender, bool& canEdit) { canEdit = CanEditData(); }

  bool CanModify() override { return !GetEffectiveReadOnly(); }
  void InternalSetEditValue(const Variant& value) override;
  void ApplyDisplayValue(const Variant& value) override;
  void SetInternalDisplayValue(const Variant& value) override;
  void RefreshEditValue() override {}
  bool TrySetDisplayText(const std::string& text) override;
  void HandleEditKeyPress(char& key) override;
  bool IsMemo() { return ActiveProperties()->ResolvedKind() == bekMemo; }

 private:
  void BuildMemo();
  void BuildImage();
  void TakeLook();
  void BuildPopupButtons();
  void PlaceButtons();
  void ContentEdited(TObject* sender);
  Variant ContentValue() const;
  void SaveContent();

  ObjectLink<TcxCustomEdit> content_;
  ObjectLink<TcxButton> okButton_;
  ObjectLink<TcxButton> cancelButton_;
  TSize buttonSize_;
  bool isContentModified_ = false;
};

class TcxBlobEdit : public TcxCustomBlobEdit {
  PUBLISHED_CLASS(TcxBlobEdit, TcxCustomBlobEdit)
 public:
  OWN_PROPERTIES(TcxBlobEditProperties)
};

class TcxBlobEditPopupWindow : public TcxPopupEditPopupWindow {
  CLASS(TcxBlobEditPopupWindow, TcxPopupEditPopupWindow)
 protected:
  void Dispatch(TMessage& message) override;
};
