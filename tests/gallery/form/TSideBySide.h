#pragma once

#include "Looks.h"
#include "TCustomForm.h"

class TPanel;

// One control of each kind, plain beside the library's, in every state: what differs, shows. Two
// buttons change the look and the size of the text.
class TSideBySide : public TForm {
  CLASS(TSideBySide, TForm)
 public:
  void CreateNew(TComponent* owner) override;
  void SetLook(Look look);
  void SetTextHeight(int pixels);

  TPanel* Sheet = nullptr;
  // The column in which a focused control is to be seen; only one at a time is.
  std::vector<TWinControl*> ForFocus() const;

 private:
  void LookClick(TObject* sender);
  void TextClick(TObject* sender);
  void Fill();
  Look look_ = lkNative;
  int textHeight_ = kTextHeight;
  TPanel* buttons_ = nullptr;
};
