#include "Looks.h"

#include "TcxLookAndFeel.h"

void ChooseLook(Look look) {
  TcxLookAndFeel* root = RootLookAndFeelInstance();
  root->SetNativeStyle(look == lkNative);
  if (look != lkNative) root->SetKind(static_cast<TcxLookAndFeelKind>(look - 1));
}
