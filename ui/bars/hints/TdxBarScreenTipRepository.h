#pragma once

#include <array>

#include "TdxBarScreenTip.h"

class TdxBarScreenTipCollection : public TcxComponentCollection {
  CLASS(TdxBarScreenTipCollection, TcxComponentCollection)
 public:
  TdxBarScreenTip* Item(int index) const { return static_cast<TdxBarScreenTip*>(ItemAt(index)); }
  TdxBarScreenTip* Add() { return static_cast<TdxBarScreenTip*>(AddItem()); }

 protected:
  void AssignItemName(TcxComponentCollectionItem* item) override;
};

// Holds the screen tips of a form, their fonts and the footer that they may share. A font that
// nobody has set follows that of the desktop's hints.
class TdxBarScreenTipRepository : public TComponent {
  PUBLISHED_CLASS(TdxBarScreenTipRepository, TComponent)
 public:
  void Create(TComponent* owner) override;
  void Assign(TPersistent* source) override;
  void GetChildren(ChildWriter& write, TComponent* root) override;

  TdxBarScreenTipCollection* Items() const { return items_; }
  void SetItems(TdxBarScreenTipCollection* value);
  TdxScreenTipRepositoryFonts AssignedFonts() const { return assignedFonts_; }
  void SetAssignedFonts(TdxScreenTipRepositoryFonts value) { assignedFonts_ = value; }
  TFont* HeaderFont() const { return fonts_[stbHeader]; }
  void SetHeaderFont(TFont* value);
  TFont* DescriptionFont() const { return fonts_[stbDescription]; }
  void SetDescriptionFont(TFont* value);
  TFont* FooterFont() const { return fonts_[stbFooter]; }
  void SetFooterFont(TFont* value);
  TdxBarScreenTipFooterBand* StandardFooter() const { return standardFooter_; }
  void SetStandardFooter(TdxBarScreenTipFooterBand* value) { standardFooter_->Assign(value); }
  bool ShowDescription = true;

  virtual TFont* GetFont(TdxBarScreenTipBandType type);
  bool IsDefaultFontColor(TdxBarScreenTipBandType type);

 protected:
  void Destroy() override;
  void FreeParts() override;

 private:
  void FontChanged(TObject* sender);
  template <TdxBarScreenTipBandType type>
  bool IsFontStored() {
    return assignedFonts_.Has(type);
  }

  TdxBarScreenTipCollection* items_ = nullptr;
  TdxBarScreenTipFooterBand* standardFooter_ = nullptr;
  std::array<TFont*, 3> fonts_{};
  TFont* usualFont_ = nullptr;
  TdxScreenTipRepositoryFonts assignedFonts_;
};
