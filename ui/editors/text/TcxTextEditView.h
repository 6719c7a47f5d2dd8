#pragma once

#include "TcxCustomEditViewData.h"
#include "TextDrawing.h"

class TcxCustomTextEditProperties;
class TcxCustomTextEditViewInfo;

// A text as it stands in an editor or a cell.
class TcxCustomTextEditViewData : public TcxCustomEditViewData {
  CLASS(TcxCustomTextEditViewData, TcxCustomEditViewData)
 public:
  TcxCustomTextEditProperties* Properties() const;

  // A part of the text that the host wants to stand out.
  TcxTextHighlight Selection;

  void EditValueToDrawValue(TcxCanvas* canvas, const Variant& value,
                            TcxCustomEditViewInfo* viewInfo) override;
  // A text that is shown already.
  virtual void SetDrawText(const std::string& text, TcxCustomTextEditViewInfo* viewInfo);

 protected:
  void CalculateContent(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo) override;
  std::string EditValueToDisplayText(const Variant& value) override;
  virtual int GetMaxLineCount() { return 0; }
  virtual bool HasComboAppearance() { return false; }
  virtual unsigned GetDrawTextFlags();
  virtual TRect GetTextOffsets();
  TSize MeasureContentSize(TcxCanvas* canvas, const Variant& value,
                           const TcxEditSizeProperties& sizeProperties) override;
  void CalculateButtonNativeInfo(TcxCustomEditViewInfo* viewInfo,
                                 TcxEditButtonViewInfo& button) override;
  bool WrapsText();
};

class TcxCustomTextEditViewInfo : public TcxCustomEditViewInfo {
  CLASS(TcxCustomTextEditViewInfo, TcxCustomEditViewInfo)
 public:
  std::string Text;
  TRect TextRect;
  unsigned DrawTextFlags = 0;
  TcxTextHighlight Selection;
  int MaxLineCount = 0;
  TcxEditEditingStyle EditingStyle = esFreeText;
  bool ComboAppearance = false;
  bool HasPopupWindow = false;
  bool ValueShownByInnerEdit = false;
  bool HasSelectionBar = false;                             // under all of the text
  Event<void(TcxCanvas* canvas, TRect& rect)> OnOwnerDraw;  // in the text's place

  void ShiftBy(int dx, int dy) override;
  bool GetHintAt(TPoint point, TRect& rect, std::string& text) override;
  bool IsTextCut();

 protected:
  void PaintBackground(TcxCanvas* canvas) override;
  void DrawEditBackground(TcxCanvas* canvas, const TRect& rect, TColor color) override;
  virtual void DrawText(TcxCanvas* canvas);
};
