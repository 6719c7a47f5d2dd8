#include "TcxCustomDataSource.h"

#include <algorithm>

#include "Surely.h"
#include "TcxCustomDataController.h"

// --- One that only shows its records refuses the rest

void TcxCustomDataSource::SetValue(TcxDataRecordHandle, int, const Variant&) {
  RaiseDataControllerError(cxSDataProviderModeError);
}

TcxDataRecordHandle TcxCustomDataSource::AppendRecord() {
  RaiseDataControllerError(cxSDataProviderModeError);
}

void TcxCustomDataSource::DeleteRecord(TcxDataRecordHandle) {
  RaiseDataControllerError(cxSDataProviderModeError);
}

void TcxCustomDataSource::SetRecordCount(int) {
  RaiseDataControllerError(cxSDataProviderModeError);
}

// --- Reports

void TcxCustomDataSource::DataChanged() {
  users_.Tell([](auto* user) { user->Load(); });
}

void TcxCustomDataSource::RecordChanged(TcxDataRecordHandle record) {
  users_.Tell([&](auto* user) { user->RecordChanged(record); });
}

void TcxCustomDataSource::CurrentRecordChanged() {
  users_.Tell([](auto* user) { user->FocusCurrentRecord(); });
}

void TcxCustomDataSource::Destroy() {
  Surely([this] { users_.Dismiss([](auto* user) { user->SetSource(nullptr); }); });
}
