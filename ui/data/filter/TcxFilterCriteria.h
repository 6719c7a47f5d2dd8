#pragma once

#include "Event.h"
#include "LikePattern.h"
#include "Store.h"
#include "TPersistent.h"
#include "TcxFilterCriteriaItem.h"

// A filter: a tree of conditions, how they compare, and one report for each batch of changes.
class TcxFilterCriteria : public TPersistent {
  PUBLISHED_CLASS(TcxFilterCriteria, TPersistent)
 public:
  TNotifyEvent OnChanged;
  int MaxValueListCount = 0;  // how many entries a value list takes; 0: all

  // How between, in-list and not-like conditions are written in filter texts.
  bool ExpandBetween = false;
  bool ExpandLike = false;
  bool ExpandIn = false;
  // Whether a data source that gets the filter text knows LIKE.
  bool LikeSupported = true;

  void Create() override;
  void Assign(TPersistent* source) override;

  TcxFilterCriteriaItemList* Root() const { return root_; }
  TcxFilterCriteriaOptions Options() const { return options_; }
  void SetOptions(TcxFilterCriteriaOptions value) {
    if (Store(options_, value)) MarkChanged();
  }
  char PercentWildcard() const { return wildcards_.anyRun; }
  void SetPercentWildcard(char value) {
    if (Store(wildcards_.anyRun, value)) MarkChanged();
  }
  char UnderscoreWildcard() const { return wildcards_.anyCharacter; }
  void SetUnderscoreWildcard(char value) {
    if (Store(wildcards_.anyCharacter, value)) MarkChanged();
  }
  LikeWildcards Wildcards() const { return wildcards_; }
  const std::string& DateFormatText() const { return dateFormatText_; }
  void SetDateFormatText(const std::string& value) {
    if (Store(dateFormatText_, value)) MarkChanged();
  }

  // Changes in between are reported once, at the outermost end.
  void BeginUpdate() { ++updateCount_; }
  void EndUpdate();
  void MarkChanged();

  virtual TcxFilterCriteriaItem* AddItem(TcxFilterCriteriaItemList* parent, TObject* itemLink,
                                         TcxFilterConditionKind kind,
                                         const std::string& displayValue, const Variant& value);
  virtual TcxFilterCriteriaItem* FindItemForItemLink(TObject* itemLink);
  void RemoveItemsByItemLink(TObject* itemLink);
  void RemoveAllItems();
  virtual bool HasNoItems() { return root_->IsVoid(); }
  virtual void RestoreDefaults();

  // Copies conditions and settings. Items are found again by name or, up to version 2, by number.
  virtual void AssignCriteria(TcxFilterCriteria* source, bool upToVersion2);
  virtual void AssignItems(TcxFilterCriteria* source, bool upToVersion2);
  bool IsSameAs(TcxFilterCriteria* other, bool upToVersion2);

  bool EvaluateRecord(int record);
  // For each record: does it match?
  std::vector<std::uint8_t> EvaluateRecords(std::span<const int> records);
  virtual Variant PrepareValue(const Variant& value);
  virtual bool IsNullForFilter(const Variant& value);

  // For people, with captions and the words of their language, and as an expression.
  virtual std::string GetFilterCaption() { return BuildFilterText(true); }
  virtual std::string GetFilterText() { return BuildFilterText(false); }
  virtual std::string GetValueText(const Variant& value) { return value.ToText(); }
  virtual std::string GetDateValueText(const Variant& value);
  virtual void AdjustValueText(TcxFilterCriteriaItem& condition, const Variant& value,
                               std::string& text) {}

  // The tree in binary form. A stream that is wrong in any way raises EReadError and changes
  // nothing; conditions on items that there are no more are left out.
  virtual void ReadBinaryData(TStream* stream);
  void WriteBinaryData(TStream* stream) { WriteBinaryDataVersion(stream, 0); }
  virtual void WriteBinaryDataVersion(TStream* stream, int maxVersion);
  int StreamVersion() const { return streamVersion_; }
  int VersionRead() const { return versionRead_; }
  int VersionWritten() const { return versionWritten_; }
  TObject* FindItemLinkForStream(const std::string& name, int id);

  // The tree with its settings. Again a wrong stream changes nothing.
  virtual void LoadFromStream(TStream* stream);
  virtual void SaveToStream(TStream* stream);

  // Items as streams know them. An unknown number or name gives nil.
  virtual int GetIDByItemLink(TObject* itemLink) { AbstractOperation(); }
  virtual std::string GetNameByItemLink(TObject* itemLink) { AbstractOperation(); }
  virtual TObject* GetItemLinkByID(int id) { AbstractOperation(); }
  virtual TObject* GetItemLinkByName(const std::string& name) { AbstractOperation(); }

  virtual ClassRef<TcxFilterCriteriaItem> GetItemClass() { return TcxFilterCriteriaItem::Class(); }
  virtual ClassRef<TcxFilterCriteriaItemList> GetItemListClass() {
    return TcxFilterCriteriaItemList::Class();
  }

 protected:
  void Destroy() override;
  virtual void DoChanged() { OnChanged(this); }
  virtual void CopyEventsFrom(TcxFilterCriteria* source) { OnChanged = source->OnChanged; }
  virtual std::string BuildFilterText(bool asCaption);
  virtual std::string GetItemExpression(TcxFilterCriteriaItem& condition, bool asCaption);
  virtual void ReadWithSettings(TStream* stream);
  // For descendants that keep their tree in forms.
  bool HasCriteriaData() const;
  void SetStreamVersion(int value) { streamVersion_ = value; }

 private:
  void CheckChanges();
  std::string TextOfList(TcxFilterCriteriaItemList& list, bool asCaption);
  std::string BinaryData(int version);

  std::string dateFormatText_;
  TcxFilterCriteriaItemList* root_ = nullptr;
  LikeWildcards wildcards_;
  TcxFilterCriteriaOptions options_;
  int updateCount_ = 0;
  int streamVersion_ = 2;
  int versionRead_ = 0;
  int versionWritten_ = 0;
  bool changePending_ = false;
  bool saving_ = false;
};
