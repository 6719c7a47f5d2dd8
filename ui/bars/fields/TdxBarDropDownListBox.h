#pragma once

#include "RestingMouse.h"
#include "TListBox.h"
#include "TcxCanvas.h"

class TdxBarCustomCombo;

// The list that drops down below a combo on a bar. The keyboard stays with the field; what lies
// under the mouse is selected, and a release takes it.
class TdxBarDropDownListBox : public TCustomListBox {
  CLASS(TdxBarDropDownListBox, TCustomListBox)
 public:
  using TCustomListBox::Create;
  void Create(TdxBarCustomCombo* combo);
  TcxCanvas* ListCanvas() const { return listCanvas_; }
  void Opens() { mouse_.ListOpens(); }

 protected:
  void FreeParts() override;
  void CreateParams(TCreateParams& params) override;
  void Dispatch(TMessage& message) override;
  void DrawItem(int index, const TRect& rect, TOwnerDrawState state) override;
  void MeasureItem(int index, int& height) override;

 private:
  void PaintBorder();
  void SelectByKey(TMessage& message);
  void SelectAt(TPoint point);
  void ChooseAt(TPoint point);

  TdxBarCustomCombo* combo_ = nullptr;
  TcxCanvas* listCanvas_ = nullptr;
  RestingMouse mouse_;
  std::string pointedAt_;
};
