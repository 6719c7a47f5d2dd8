#pragma once

#include "BitmapField.h"
#include "CopyPublished.h"
#include "GraphicClassChoice.h"
#include "TPicture.h"
#include "TcxCustomEditProperties.h"

// What a picture's own transparency is replaced by.
NAMED_ENUM(TcxImageTransparency, gtDefault, gtOpaque, gtTransparent)
NAMED_ENUM(TcxPopupMenuItem, pmiCut, pmiCopy, pmiPaste, pmiDelete, pmiLoad, pmiSave, pmiCustom)
using TcxPopupMenuItems = Set<TcxPopupMenuItem>;
constexpr TcxPopupMenuItems kPictureMenuItems{pmiCut,    pmiCopy, pmiPaste,
                                              pmiDelete, pmiLoad, pmiSave};

using TcxImageAssignPictureEvent = Event<void(TObject* sender, TPicture* picture)>;

void ApplyTransparency(TGraphic* graphic, TcxImageTransparency transparency);

// The context menu of a picture, with room for one entry of the program's.
class TcxPopupMenuLayout : public TPersistent {
  SETTINGS_CLASS(TcxPopupMenuLayout, TPersistent)
 public:
  TcxPopupMenuItems MenuItems = kPictureMenuItems;
  std::string CustomMenuItemCaption;
  TBitmap* CustomMenuItemGlyph() { return glyph_.Get(); }
  void SetCustomMenuItemGlyph(TBitmap* value) { glyph_.Set(value); }
  bool HasGlyph() const { return !glyph_.IsEmpty(); }

 private:
  BitmapField glyph_;
};

// Settings of an editor whose value is a picture.
class TcxCustomImageProperties : public TcxCustomEditProperties {
  PUBLISHED_CLASS(TcxCustomImageProperties, TcxCustomEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  void DefineProperties(TFiler* filer) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxCustomEditViewData> GetViewDataClass() override;
  ClassRef<TcxCustomEditViewInfo> GetViewInfoClass() override;

  const std::string& Caption() const { return caption_; }  // where there is no picture
  void SetCaption(const std::string& value) { Put(caption_, value); }
  bool Center() const { return center_; }
  void SetCenter(bool value) { Put(center_, value); }
  std::string GraphicClassName() const { return graphicClass_.Name(); }
  void SetGraphicClassName(const std::string& value);
  TcxImageTransparency GraphicTransparency() const { return transparency_; }
  void SetGraphicTransparency(TcxImageTransparency value) { Put(transparency_, value); }
  TcxPopupMenuLayout* PopupMenuLayout() const { return menuLayout_; }
  void SetPopupMenuLayout(TcxPopupMenuLayout* value) { menuLayout_->Assign(value); }
  bool Proportional() const { return proportional_; }  // a larger picture is made to fit
  void SetProportional(bool value) { Put(proportional_, value); }
  bool ShowFocusRect() const { return showFocusRect_; }
  void SetShowFocusRect(bool value) { Put(showFocusRect_, value); }
  bool Stretch() const { return stretch_; }  // a smaller one, too
  void SetStretch(bool value) { Put(stretch_, value); }
  std::string CustomFilter;  // of the file dialogs; empty: all files of the picture's kind
  int DefaultHeight = 15;    // of a cell without a picture

  TcxImageAssignPictureEvent OnAssignPicture;  // the picture that was entered is being accepted
  TNotifyEvent OnCustomClick;
  TcxImageGraphicClassEvent OnGetGraphicClass;

  // The kind of a value; nil: whatever it is.
  ClassRef<TGraphic> GraphicClass() const { return graphicClass_.Get(); }
  ClassRef<TGraphic> GetGraphicClassFor(TObject* item, int recordIndex, bool pasting) const {
    return graphicClass_.For(OnGetGraphicClass, item, recordIndex, pasting);
  }

  TcxEditCapabilities GetCapabilities() override;
  // Ctrl+C, Ctrl+V and Ctrl+X.
  bool IsActivationKey(char key) override { return key == 3 || key == 22 || key == 24; }
  bool CanValidate() override { return true; }
  bool CanRestorePreviousValue() override { return true; }
  std::string GetDisplayText(const Variant& editValue, bool fullText, bool forDisplay) override {
    return editValue.IsNull() ? std::string() : caption_;
  }
  void ValidateDisplayValue(Variant& displayValue, std::string& errorText, bool& error,
                            TcxCustomEdit* edit) override;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;
  void FreeParts() override;

 private:
  bool IsGraphicClassStored() { return !graphicClass_.IsDefault(); }

  std::string caption_;
  GraphicClassChoice graphicClass_;
  TcxPopupMenuLayout* menuLayout_ = nullptr;
  TcxImageTransparency transparency_ = gtDefault;
  bool center_ = true;
  bool proportional_ = true;
  bool showFocusRect_ = true;
  bool stretch_ = false;
};

class TcxImageProperties : public TcxCustomImageProperties {
  CLASS(TcxImageProperties, TcxCustomImageProperties)
};
