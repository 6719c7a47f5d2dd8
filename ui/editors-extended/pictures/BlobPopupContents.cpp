#include "BlobPopupContents.h"

#include "Input.h"
#include "TcxCustomEditPopupWindow.h"

namespace {

TModalResult ResultOfKey(const TcxCustomBlobEditProperties* properties, std::uint16_t key,
                         TShiftState shift, bool enterAccepts) {
  if (IsDropDownKey(key, shift)) return properties->AlwaysSaveData ? mrOk : mrCancel;
  if (key == VK_ESCAPE) return mrCancel;
  return key == VK_RETURN && (enterAccepts || shift.Has(ssCtrl)) ? mrOk : mrNone;
}

// The window closes when the key has been handled.
bool ClosesByKey(TcxCustomBlobEdit* blobEdit, std::uint16_t& key, TShiftState shift,
                 bool enterAccepts) {
  if (!blobEdit->HasPopupWindow()) return false;
  const TModalResult result = ResultOfKey(blobEdit->ActiveProperties(), key, shift, enterAccepts);
  if (result == mrNone) return false;
  key = 0;
  UseKeyUp();
  blobEdit->PopupWindow()->SetModalResult(result);
  return true;
}

}  // namespace

void TcxPopupMemo::KeyDown(std::uint16_t& key, TShiftState shift) {
  const bool enterAccepts = !BlobEdit()->ActiveProperties()->MemoWantReturns;
  if (!ClosesByKey(BlobEdit(), key, shift, enterAccepts)) Inherited::KeyDown(key, shift);
}

void TcxPopupImage::KeyDown(std::uint16_t& key, TShiftState shift) {
  if (!ClosesByKey(BlobEdit(), key, shift, true)) Inherited::KeyDown(key, shift);
}
