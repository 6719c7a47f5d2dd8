// How a filter is stored.

#include <tuple>

#include "Guards.h"
#include "InOneUpdate.h"
#include "Published.h"
#include "TComponent.h"
#include "TReader.h"
#include "TWriter.h"
#include "TcxFilterCriteria.h"
#include "VariantStream.h"

namespace {

// What stands in front of the tree. Older streams begin with the number of conditions instead.
constexpr std::int32_t kVersion2 = -1;
constexpr std::int32_t kVersion3 = -2;

// Lets a component stream hold a criteria with its settings.
class TFilterWrapper : public TComponent {
  PUBLISHED_CLASS(TFilterWrapper, TComponent)
 public:
  TcxFilterCriteria* filter = nullptr;
  TcxFilterCriteria* Filter() const { return filter; }
};

std::span<const Published> TFilterWrapper::PublishedItems() {
  static constexpr Published items[] = {MEMBER(Filter)};
  return items;
}

Owned<TFilterWrapper> Wrap(TcxFilterCriteria* criteria) {
  auto wrapper = MakeOwned<TFilterWrapper>();
  wrapper->filter = criteria;
  return wrapper;
}

}  // namespace

void TcxFilterCriteria::WriteBinaryDataVersion(TStream* stream, int maxVersion) {
  versionWritten_ = maxVersion == 0 ? streamVersion_ : std::min(streamVersion_, maxVersion);
  stream->WriteValue(versionWritten_ == 3 ? kVersion3 : kVersion2);
  root_->WriteToStream(stream);
}

void TcxFilterCriteria::ReadBinaryData(TStream* stream) {
  const bool wasPending = changePending_;
  const Owned<TcxFilterCriteriaItemList> tree(
      New<TcxFilterCriteriaItemList>(&TcxFilterCriteriaItemList::CreateRoot, this));
  InOneUpdate(this, [&] {
    try {
      const auto id = stream->ReadValue<std::int32_t>();
      versionRead_ = id == kVersion3 ? 3 : id == kVersion2 ? 2 : 1;
      if (versionRead_ > 1)
        tree->ReadFromStream(stream, 0);
      else if (id > stream->BytesLeft())
        RaiseDataReadError();
      else
        tree->ReadChildren(stream, id, 0);
    } catch (...) {
      tree->DeleteChildren();
      changePending_ = wasPending;
      throw;
    }
    root_->DeleteChildren();
    root_->TakeChildren(*tree);
  });
}

TObject* TcxFilterCriteria::FindItemLinkForStream(const std::string& name, int id) {
  if (!name.empty())
    if (TObject* itemLink = GetItemLinkByName(name)) return itemLink;
  TObject* itemLink = GetItemLinkByID(id);
  // A number is good only for items that have no name.
  return name.empty() || !itemLink || GetNameByItemLink(itemLink).empty() ? itemLink : nullptr;
}

std::string TcxFilterCriteria::BinaryData(int version) {
  const auto stream = MakeOwned<TMemoryStream>();
  WriteBinaryDataVersion(stream.get(), version);
  return stream->Bytes();
}

bool TcxFilterCriteria::IsSameAs(TcxFilterCriteria* other, bool upToVersion2) {
  const int version = std::min({streamVersion_, other->streamVersion_, upToVersion2 ? 2 : 3});
  return BinaryData(version) == other->BinaryData(version);
}

void TcxFilterCriteria::AssignItems(TcxFilterCriteria* source, bool upToVersion2) {
  if (IsSameAs(source, upToVersion2)) return;
  const int version = upToVersion2 ? std::min(streamVersion_, 2) : streamVersion_;
  const auto stream = MakeOwned<TStringStream>(std::string_view(source->BinaryData(version)));
  InOneUpdate(this, [&] { ReadBinaryData(stream.get()); });
}

bool TcxFilterCriteria::HasCriteriaData() const {
  return saving_ || !root_->IsVoid() || root_->BoolOperator() != jkAnd;
}

void TcxFilterCriteria::SaveToStream(TStream* stream) {
  const ScopedValue saving(saving_, true);
  const auto writer = MakeOwned<TWriter>(stream);
  writer->WriteRootComponent(Wrap(this).get());
}

void TcxFilterCriteria::LoadFromStream(TStream* stream) {
  InOneUpdate(this, [&] { ReadWithSettings(stream); });
}

void TcxFilterCriteria::ReadWithSettings(TStream* stream) {
  const bool wasPending = changePending_;
  const auto settings = std::tuple(options_, wildcards_, MaxValueListCount);
  const Owned<TcxFilterCriteriaItemList> tree(
      New<TcxFilterCriteriaItemList>(&TcxFilterCriteriaItemList::CreateRoot, this));
  tree->TakeChildren(*root_);
  // What has its default is not stored.
  options_ = {};
  wildcards_ = {};
  MaxValueListCount = 0;
  try {
    const auto reader = MakeOwned<TReader>(stream);
    reader->ReadRootComponent(Wrap(this).get());
  } catch (...) {
    root_->DeleteChildren();
    root_->TakeChildren(*tree);
    std::tie(options_, wildcards_, MaxValueListCount) = settings;
    changePending_ = wasPending;
    throw;
  }
  tree->DeleteChildren();
}
