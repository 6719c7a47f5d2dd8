#include "TcxCustomDataSource.h"

#include <algorithm>

#include "TcxCustomDataController.h"

// --- What a source has to answer itself

TcxCustomDataSource::Records TcxCustomDataSource::GetRecords() {
  throw EAbstractError("Abstract operation: GetRecords");
}

Variant TcxCustomDataSource::GetValue(TcxDataRecordHandle, int) {
  throw EAbstractError("Abstract operation: GetValue");
}

std::string TcxCustomDataSource::GetDisplayText(TcxDataRecordHandle record, int item) {
  return GetValue(record, item).ToText();
}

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

template <class Report>
void TcxCustomDataSource::Tell(Report report) {
  const MessageScope scope;  // a handler may free controllers, or this source
  for (TcxSourceRecords* user : std::vector(users_))
    if (std::find(users_.begin(), users_.end(), user) != users_.end()) report(*user);
}

void TcxCustomDataSource::DataChanged() {
  Tell([](TcxSourceRecords& user) { user.Load(); });
}

void TcxCustomDataSource::RecordChanged(TcxDataRecordHandle record) {
  Tell([&](TcxSourceRecords& user) { user.RecordChanged(record); });
}

void TcxCustomDataSource::CurrentRecordChanged() {
  Tell([](TcxSourceRecords& user) { user.FocusCurrentRecord(); });
}

void TcxCustomDataSource::Destroy() {
  Tell([](TcxSourceRecords& user) { user.SetSource(nullptr); });
  Inherited::Destroy();
}
