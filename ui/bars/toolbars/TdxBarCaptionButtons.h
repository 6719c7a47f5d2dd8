#pragma once

#include <string>

#include "BarTypes.h"
#include "IdxBarScreenTipProvider.h"
#include "ObjectLink.h"
#include "TcxOwnedInterfacedCollection.h"

class TBitmap;
class TdxBar;
class TdxBarAccessibilityHelper;
class TdxBarCaptionButtons;
class TdxBarScreenTip;

// A small button in a bar's caption.
class TdxBarCaptionButton : public TcxInterfacedCollectionItem,
                            public virtual IdxBarScreenTipProvider {
  PUBLISHED_CLASS(TdxBarCaptionButton, TcxInterfacedCollectionItem)
 public:
  void Create(TCollection* collection) override;
  void Assign(TPersistent* source) override;
  TdxBar* Bar() const;

  bool Enabled() const { return state_ != bbDisabled; }
  void SetEnabled(bool value);
  TBitmap* Glyph() const { return glyph_; }
  void SetGlyph(TBitmap* value);
  const std::string& Hint() const { return hint_; }
  void SetHint(const std::string& value) { hint_ = value; }
  TdxBarScreenTip* ScreenTip() const;
  void SetScreenTip(TdxBarScreenTip* value);
  const TNotifyEvent& OnClick() const { return onClick_; }
  void SetOnClick(TNotifyEvent value);
  std::string KeyTip;

  // In the bar's window; empty while it is not seen.
  TRect Rect;
  BarButtonState State() const { return state_; }
  void SetState(BarButtonState value);
  void Click() { onClick_(this); }
  void ClickByUser();  // what is being typed counts first
  TdxBarAccessibilityHelper* AccessibilityHelper();

  // --- IdxBarScreenTipProvider ---
  bool PrepareHint(std::string& text, std::string& shortCut) override;
  TdxBarCustomHintViewInfo* CreateHintViewInfo(const std::string& text,
                                               const std::string& shortCut) override;
  bool IsEnabled() override { return Enabled(); }
  TPoint GetHintPosition(TPoint cursor, int hintHeight) override;

 protected:
  void Destroy() override;
  void FreeParts() override;

 private:
  void GlyphChanged(TObject* sender) { Changed(true); }

  TBitmap* glyph_ = nullptr;
  TdxBarAccessibilityHelper* helper_ = nullptr;
  ObjectLink<TObject> screenTip_;
  std::string hint_;
  TNotifyEvent onClick_;
  BarButtonState state_ = bbNormal;
};

class TdxBarCaptionButtons : public TcxOwnedInterfacedCollection {
  CLASS(TdxBarCaptionButtons, TcxOwnedInterfacedCollection)
 public:
  using TcxOwnedInterfacedCollection::Create;
  virtual void Create(TdxBar* bar);
  TdxBar* Bar() const { return bar_; }
  TdxBarCaptionButton* Item(int index) const {
    return static_cast<TdxBarCaptionButton*>(TCollection::Item(index));
  }
  TdxBarCaptionButton* Add() { return static_cast<TdxBarCaptionButton*>(TCollection::Add()); }

  // Where the mouse is, or nowhere.
  void UpdateStates(TPoint point, bool pressed);
  // An enabled one; -1 for none.
  int HitTest(TPoint point) const;
  TRect CaptionButtonsBounds() const;
  TdxBarAccessibilityHelper* AccessibilityHelper();

 protected:
  void Destroy() override;
  void Update(TCollectionItem* item) override;

 private:
  TdxBar* bar_ = nullptr;
  TdxBarAccessibilityHelper* helper_ = nullptr;
};
