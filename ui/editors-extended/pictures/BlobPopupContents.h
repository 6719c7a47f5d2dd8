#pragma once

#include "TcxBlobEdit.h"
#include "TcxImage.h"
#include "TcxMemo.h"

// What a blob editor's window edits with. Their keys close it, too.

class TcxPopupMemo : public TcxMemo {
  CLASS(TcxPopupMemo, TcxMemo)
 public:
  TcxCustomBlobEdit* BlobEdit() const { return static_cast<TcxCustomBlobEdit*>(Owner()); }
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
};

class TcxPopupImage : public TcxImage {
  CLASS(TcxPopupImage, TcxImage)
 public:
  TcxCustomBlobEdit* BlobEdit() const { return static_cast<TcxCustomBlobEdit*>(Owner()); }
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
};
