#pragma once

#include "TcxImageProperties.h"
#include "TcxPopupEdit.h"

// What the value is. bekAuto: what its data says.
NAMED_ENUM(TcxBlobEditKind, bekAuto, bekMemo, bekPict, bekOle, bekBlob)
// Buttons have a bpsDefault, too.
enum class TcxBlobPaintStyle : std::uint8_t { bpsDefault, bpsIcon, bpsText };
inline std::span<const std::string_view> EnumNames(TcxBlobPaintStyle) {
  static constexpr std::string_view names[] = {"bpsDefault", "bpsIcon", "bpsText"};
  return names;
}

// Settings of an editor of large values, which shows them as an icon or a short text.
class TcxCustomBlobEditProperties : public TcxCustomPopupEditProperties {
  PUBLISHED_CLASS(TcxCustomBlobEditProperties, TcxCustomPopupEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  void DefineProperties(TFiler* filer) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxCustomEditViewData> GetViewDataClass() override;
  ClassRef<TcxCustomEditViewInfo> GetViewInfoClass() override;
  ClassRef<TcxCustomEditPopupWindow> GetPopupWindowClass() override;
  ClassRef<TcxCustomTextEditLookupData> GetLookupDataClass() override { return {}; }

  TcxBlobEditKind BlobEditKind() const { return kind_; }
  void SetBlobEditKind(TcxBlobEditKind value);
  // Columns may share these settings: each finds out for its own data.
  TcxBlobEditKind ResolvedKind() const;
  TcxBlobPaintStyle BlobPaintStyle() const { return paintStyle_; }
  void SetBlobPaintStyle(TcxBlobPaintStyle value) { Put(paintStyle_, value); }
  bool AlwaysSaveData = true;  // only Esc and Cancel drop what was changed
  bool ButtonsTakeFont = true;

  bool MemoAutoReplace = false;  // the character that opens the text replaces it
  TEditCharCase MemoCharCase = ecNormal;
  int MemoMaxLength = 0;
  bool MemoOEMConvert = false;
  TScrollStyle MemoScrollBars = ssNone;
  bool MemoWantReturns = true;
  bool MemoWantTabs = true;
  bool MemoWordWrap = true;

  bool PictureAutoSize = true;  // the window is as large as the picture
  std::string PictureFilter;    // of the file dialogs
  std::string PictureGraphicClassName() const { return graphicClass_.Name(); }
  void SetPictureGraphicClassName(const std::string& value) { graphicClass_.SetName(value); }
  TcxImageTransparency PictureTransparency = gtDefault;
  bool ShowExPopupItems = true;  // the picture's menu loads and saves
  bool ShowPicturePopup = true;
  TcxImageAssignPictureEvent OnAssignPicture;
  TcxImageGraphicClassEvent OnGetGraphicClass;

  TcxEditCapabilities GetCapabilities() override;
  TcxEditEditingStyle GetEditingStyle() override { return esNoTyping; }
  bool CanValidate() override { return ResolvedKind() == bekMemo; }
  bool CanRestorePreviousValue() override { return true; }
  bool UsesContentChangeEvents() override { return false; }
  bool DropDownOnTextClick() override { return true; }
  bool IsEditValueValid(Variant& editValue, bool editFocused) override { return true; }
  bool UsesDataDisplayText(bool editFocused) override;
  bool CompareDisplayValues(const Variant& a, const Variant& b) override;
  // For grids and filters.
  std::string GetDisplayText(const Variant& editValue, bool fullText, bool forDisplay) override;
  // What stands in the closed editor.
  std::string GetBlobText(const Variant& value, bool fullText = false) const;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;

 private:
  bool IsGraphicClassStored() { return !graphicClass_.IsDefault(); }

  GraphicClassChoice graphicClass_;
  TcxBlobEditKind kind_ = bekAuto;
  TcxBlobPaintStyle paintStyle_ = TcxBlobPaintStyle::bpsIcon;
};

class TcxBlobEditProperties : public TcxCustomBlobEditProperties {
  CLASS(TcxBlobEditProperties, TcxCustomBlobEditProperties)
};
