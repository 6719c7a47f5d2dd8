#pragma once

#include "TPicture.h"
#include "TcxCustomEdit.h"

NAMED_ENUM(TcxImageTransparency, gtDefault, gtOpaque, gtTransparent)
NAMED_ENUM(TcxPopupMenuItem, pmiCut, pmiCopy, pmiPaste, pmiDelete, pmiLoad, pmiSave, pmiCustom)
using TcxPopupMenuItems = Set<TcxPopupMenuItem>;

using TcxImageAssignPictureEvent = Event<void(TObject* sender, TPicture* picture)>;
// For a value in a cell; nil keeps the default class.
using TcxImageGraphicClassEvent = Event<void(TObject* item, int recordIndex,
                                             bool pastingFromClipboard, ClassRef<TGraphic>& value)>;

class TcxPopupMenuLayout : public TPersistent {
  PUBLISHED_CLASS(TcxPopupMenuLayout, TPersistent)
 public:
  void Assign(TPersistent* source) override;
  TcxPopupMenuItems MenuItems{pmiCut, pmiCopy, pmiPaste, pmiDelete, pmiLoad, pmiSave};
  std::string CustomMenuItemCaption;
  TBitmap* CustomMenuItemGlyph();
  void SetCustomMenuItemGlyph(TBitmap* value);

 protected:
  void Destroy() override;

 private:
  TBitmap* glyph_ = nullptr;
};

// Settings of a picture whose value is the bytes of its file.
class TcxCustomImageProperties : public TcxCustomEditProperties {
  CLASS(TcxCustomImageProperties, TcxCustomEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  void Assign(TPersistent* source) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;

  const std::string& Caption() const { return caption_; }  // where there is no picture
  void SetCaption(const std::string& value);
  bool Center() const { return center_; }
  void SetCenter(bool value);
  ClassRef<TGraphic> GraphicClass() const { return graphicClass_; }
  void SetGraphicClass(ClassRef<TGraphic> value);
  TcxImageTransparency GraphicTransparency() const { return transparency_; }
  void SetGraphicTransparency(TcxImageTransparency value);
  TcxPopupMenuLayout* PopupMenuLayout() const { return menuLayout_; }
  void SetPopupMenuLayout(TcxPopupMenuLayout* value) { menuLayout_->Assign(value); }
  bool Proportional() const { return proportional_; }
  void SetProportional(bool value);
  bool ShowFocusRect() const { return showFocusRect_; }
  void SetShowFocusRect(bool value);
  bool Stretch() const { return stretch_; }
  void SetStretch(bool value);
  std::string CustomFilter;  // of the file dialogs; empty: all kinds of pictures

  TcxImageAssignPictureEvent OnAssignPicture;
  TNotifyEvent OnCustomClick;
  TcxImageGraphicClassEvent OnGetGraphicClass;

 protected:
  void Destroy() override;

 private:
  std::string caption_;
  ClassRef<TGraphic> graphicClass_;
  TcxPopupMenuLayout* menuLayout_ = nullptr;
  TcxImageTransparency transparency_ = gtDefault;
  bool center_ = true;
  bool proportional_ = true;
  bool showFocusRect_ = true;
  bool stretch_ = false;
};

class TcxImageProperties : public TcxCustomImageProperties {
  PUBLISHED_CLASS(TcxImageProperties, TcxCustomImageProperties)
};

class TcxCustomImage : public TcxCustomEdit {
  CLASS(TcxCustomImage, TcxCustomEdit)
 public:
  ClassRef<TcxCustomEditProperties> GetPropertiesClass() override {
    return TcxCustomImageProperties::Class();
  }
  TcxCustomImageProperties* ActiveProperties() const {
    return static_cast<TcxCustomImageProperties*>(Inherited::ActiveProperties());
  }
  TPicture* Picture() const { return picture_; }
  void SetPicture(TPicture* value) { picture_->Assign(value); }
  virtual ClassRef<TGraphic> GetGraphicClass(bool pastingFromClipboard);

 protected:
  void Destroy() override;
  void Initialize() override;

 private:
  TPicture* picture_ = nullptr;
};

class TcxImage : public TcxCustomImage {
  PUBLISHED_CLASS(TcxImage, TcxCustomImage)
 public:
  ClassRef<TcxCustomEditProperties> GetPropertiesClass() override {
    return TcxImageProperties::Class();
  }
  TcxImageProperties* Properties() const {
    return static_cast<TcxImageProperties*>(OwnProperties());
  }
  void SetProperties(TcxImageProperties* value) { OwnProperties()->Assign(value); }
};

// A value's picture. Bytes that can't be read as one leave it empty.
void LoadPictureFromValue(TPicture* picture, const Variant& value, ClassRef<TGraphic> graphicClass);
