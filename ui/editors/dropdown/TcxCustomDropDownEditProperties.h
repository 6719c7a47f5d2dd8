#pragma once

#include "TCustomForm.h"
#include "TcxCustomMaskEditProperties.h"
#include "TcxEditButtons.h"
#include "TcxPopupWindow.h"

class TcxCustomEditPopupWindow;

// Settings of an editor with a drop-down window: when that opens, how large it is and where it
// stands.
class TcxCustomDropDownEditProperties : public TcxCustomMaskEditProperties {
  CLASS(TcxCustomDropDownEditProperties, TcxCustomMaskEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxCustomEditViewData> GetViewDataClass() override;
  bool HasPopupLookupList() override { return true; }

  // --- The button that opens it ---
  virtual int GetDropDownButtonIndex() { return 0; }
  int GlyphButtonIndex() const { return glyphButtonIndex_; }
  void SetGlyphButtonIndex(int value);
  TBitmap* ButtonGlyph();
  void SetButtonGlyph(TBitmap* value);
  bool HasButtonGlyph();
  // It looks pressed while the window is open.
  bool KeepDropDownButtonPressed() const { return keepDropDownButtonPressed_; }
  void SetKeepDropDownButtonPressed(bool value) { Put(keepDropDownButtonPressed_, value); }

  // --- When it opens and what a choice does ---
  bool ImmediateDropDown = true;  // typing opens it
  bool ImmediatePopup = false;    // in a cell: at once
  bool PostPopupValueOnTab = false;
  virtual bool DropDownOnTextClick() { return false; }
  virtual bool PostsAfterCloseUp() { return false; }
  virtual bool PopupTakesFocus() { return false; }
  virtual ClassRef<TcxCustomEditPopupWindow> GetPopupWindowClass();
  virtual bool CanFitPopupToDesktop() { return true; }

  // --- Size and place ---
  bool PopupAutoSize = true;  // as large as its content
  bool PopupClientEdge() const { return popupClientEdge_; }
  void SetPopupClientEdge(bool value) { Put(popupClientEdge_, value); }
  int PopupHeight() const { return popupHeight_; }
  void SetPopupHeight(int value);
  int PopupMinHeight() const { return popupMinHeight_; }
  void SetPopupMinHeight(int value);
  int PopupMinWidth() const { return popupMinWidth_; }
  void SetPopupMinWidth(int value);
  int PopupWidth() const { return popupWidth_; }  // 0: the editor's
  void SetPopupWidth(int value);
  bool PopupSizeable() const { return popupSizeable_; }
  void SetPopupSizeable(bool value) { Put(popupSizeable_, value); }
  // With a bar for the size grip and the close button.
  bool PopupSysPanelStyle() const { return popupSysPanelStyle_; }
  void SetPopupSysPanelStyle(bool value) { Put(popupSysPanelStyle_, value); }
  TAlignment PopupAlignment() const { return popupAlignment_; }
  void SetPopupAlignment(TAlignment value) { Put(popupAlignment_, value); }
  TcxPopupDirection PopupDirection = popdVertical;
  TcxPopupVertAlignment PopupVertAlignment = pvaBottom;

  TCloseQueryEvent OnCloseQuery;  // of the close button
  TNotifyEvent OnCloseUp;
  TNotifyEvent OnFinalizePopup;
  TNotifyEvent OnInitPopup;
  TNotifyEvent OnPopup;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;
  void DoChanged() override;
  // Of the button that can have a glyph, while it has none.
  virtual TcxEditButtonKind GetPlainButtonKind() { return bkDown; }

 private:
  bool IsGlyphButton() const;
  void UpdateGlyphButtonKind();

  int glyphButtonIndex_ = 0;
  int popupHeight_ = 0;
  int popupMinHeight_ = 0;
  int popupMinWidth_ = 0;
  int popupWidth_ = 0;
  TAlignment popupAlignment_ = taLeftJustify;
  bool keepDropDownButtonPressed_ = false;
  bool popupClientEdge_ = false;
  bool popupSizeable_ = false;
  bool popupSysPanelStyle_ = false;
};
