#pragma once

#include "CopyPublished.h"
#include "Store.h"
#include "TcxComponentCollection.h"
#include "TdxBarScreenTipBand.h"

// A rich hint: a header, a description and a footer, each with a picture. Many items may share it.
class TdxBarScreenTip : public TcxComponentCollectionItem {
  SETTINGS_CLASS(TdxBarScreenTip, TcxComponentCollectionItem)
 public:
  void Create(TComponent* owner) override;
  // A header that is the name follows it.
  void SetName(const std::string& value) override;
  TcxComponentCollection* CollectionOfParent(TComponent* parent) override;
  std::string DisplayText() override;
  TdxBarScreenTipRepository* Repository() const;

  TdxBarScreenTipBand* Header() const { return header_; }
  void SetHeader(TdxBarScreenTipBand* value) { header_->Assign(value); }
  TdxBarScreenTipBand* Description() const { return description_; }
  void SetDescription(TdxBarScreenTipBand* value) { description_->Assign(value); }
  TdxBarScreenTipBand* Footer() const { return footer_; }
  void SetFooter(TdxBarScreenTipBand* value) { footer_->Assign(value); }
  bool UseHintAsHeader() const { return useHintAsHeader_; }
  void SetUseHintAsHeader(bool value) { Put(useHintAsHeader_, value); }
  bool UseStandardFooter() const { return useStandardFooter_; }
  void SetUseStandardFooter(bool value) { Put(useStandardFooter_, value); }
  // 0: the usual one.
  int Width() const { return width_; }
  void SetWidth(int value) { Put(width_, value); }

  // With the footer that counts.
  TdxBarCustomScreenTipBand* GetBand(TdxBarScreenTipBandType type) const;
  virtual int GetTipWidth();

 protected:
  void FreeParts() override;

 private:
  void BandChanged(TObject* sender) { NotifyChanged(false); }
  template <class T>
  void Put(T& field, T value) {
    if (Store(field, value)) NotifyChanged(false);
  }

  TdxBarScreenTipBand* header_ = nullptr;
  TdxBarScreenTipBand* description_ = nullptr;
  TdxBarScreenTipBand* footer_ = nullptr;
  int width_ = 0;
  bool useHintAsHeader_ = false;
  bool useStandardFooter_ = false;
};
