#pragma once

#include "TOpenDialog.h"

// With a preview of the picture. Without a filter they ask for all kinds of pictures.
class TOpenPictureDialog : public TOpenDialog {
  CLASS(TOpenPictureDialog, TOpenDialog)
 protected:
  void Describe(FileRequest& request) override;
};

class TSavePictureDialog : public TSaveDialog {
  CLASS(TSavePictureDialog, TSaveDialog)
 protected:
  void Describe(FileRequest& request) override;
};
