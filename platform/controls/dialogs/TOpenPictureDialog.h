#pragma once

#include "TOpenDialog.h"

// With a preview of the picture.
class TOpenPictureDialog : public TOpenDialog {
  CLASS(TOpenPictureDialog, TOpenDialog)
};

class TSavePictureDialog : public TSaveDialog {
  CLASS(TSavePictureDialog, TSaveDialog)
};
