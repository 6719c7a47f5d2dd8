#pragma once

#include "TcxLookAndFeel.h"

class TcxCustomDropDownEdit;

// What lies in an editor's drop-down window looks like the editor.
class TcxEditPopupControlLookAndFeel : public TcxLookAndFeel {
  CLASS(TcxEditPopupControlLookAndFeel, TcxLookAndFeel)
 public:
  // The editor may look other than before.
  void Synchronize();

 protected:
  TcxLookAndFeelKind ResolveKind() override;
  bool ResolveNativeStyle() override;
  std::string ResolveSkinName() override;

 private:
  TcxCustomDropDownEdit* Edit();
};
