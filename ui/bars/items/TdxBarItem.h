#pragma once

#include <vector>

#include "Event.h"
#include "TAction.h"
#include "TdxBarComponent.h"
#include "TdxBarItemControl.h"

class TBitmap;
class TCustomImageList;
class TcxCanvas;
class TcxStyle;
class TdxBar;
class TdxBarItemActionLink;
class TdxBarItemLink;
class TdxBarItemLinks;
class TdxBarItemStylesData;
enum class BarStyleChange : std::uint8_t;
class TdxBarScreenTip;
struct BarIniPlace;

// What an item's style says; the rest is the bar's.
struct BarStyleValues {
  TBitmap* bitmap = nullptr;
  TColor color = clDefault;
  TFont* font = nullptr;
  TColor textColor = clDefault;
};

// A command that can stand on bars and in menus, each time by a link. An item never draws itself:
// it tells the controls of its links what changed.
class TdxBarItem : public TdxBarComponent {
  PUBLISHED_CLASS(TdxBarItem, TdxBarComponent)
 public:
  void Create(TComponent* owner) override;
  void BeforeDestruction() override;
  void Assign(TPersistent* source) override;
  void Loaded() override;
  void SetName(const std::string& value) override;
  void ReadState(TReader* reader) override;
  void Notification(TComponent* component, TOperation operation) override;
  TComponent* GetParentComponent() override;
  void SetParentComponent(TComponent* value) override;

  // --- What it says ---
  std::string Caption() { return GetCaption(); }
  virtual std::string GetCaption() { return caption_; }
  // A hint that is the caption follows it.
  virtual void SetCaption(const std::string& value);
  std::string Hint() { return GetHint(); }
  virtual std::string GetHint() { return hint_; }
  void SetHint(const std::string& value);
  // As the program has made it; some commands change theirs while it runs.
  const std::string& FirstCaption() const { return firstCaption_; }
  // The caption without its marks.
  std::string GetPlainCaption();
  bool IsHintFromCaption();
  const std::string& Description() const { return description_; }
  void SetDescription(const std::string& value);
  const std::string& KeyTip() const { return keyTip_; }
  void SetKeyTip(const std::string& value) { keyTip_ = value; }
  int HelpContext() const { return helpContext_; }
  void SetHelpContext(int value) { helpContext_ = value; }
  TShortCut ShortCut() const { return shortCut_; }
  void SetShortCut(TShortCut value);
  // Of any item at all: most keys are not, and cost no search.
  static bool IsShortCutOfSome(TShortCut value);
  TdxBarScreenTip* ScreenTip() { return GetScreenTip(); }
  virtual TdxBarScreenTip* GetScreenTip();
  virtual void SetScreenTip(TdxBarScreenTip* value);

  // --- How it looks ---
  TBitmap* Glyph() { return GetGlyph(); }
  virtual TBitmap* GetGlyph() { return glyph_; }
  virtual void SetGlyph(TBitmap* value);
  // Shows where it has no picture of its own.
  virtual TBitmap* GetDefaultGlyph() { return nullptr; }
  TBitmap* LargeGlyph() const { return largeGlyph_; }
  void SetLargeGlyph(TBitmap* value);
  int ImageIndex() { return GetImageIndex(); }
  virtual int GetImageIndex() { return imageIndex_; }
  virtual void SetImageIndex(int value);
  int LargeImageIndex() const { return largeImageIndex_; }
  virtual void SetLargeImageIndex(int value);
  // The one that follows an action.
  virtual int GetDisplayImageIndex() { return ImageIndex(); }
  virtual void SetDisplayImageIndex(int value) { SetImageIndex(value); }
  virtual TCustomImageList* GetImages();
  virtual bool HasImage() { return ImageIndex() >= 0 || LargeImageIndex() >= 0; }
  virtual bool HasHotImage() { return false; }
  TdxBarItemAlign Align() const { return align_; }
  void SetAlign(TdxBarItemAlign value);
  TdxBarPaintStyle PaintStyle() const { return paintStyle_; }
  void SetPaintStyle(TdxBarPaintStyle value);
  // People may choose between picture and text.
  virtual bool HasPaintStyle() { return false; }
  TdxBarGlyphLayout GlyphLayout() const { return glyphLayout_; }
  void SetGlyphLayout(TdxBarGlyphLayout value);
  bool ShowCaption() const { return showCaption_; }
  void SetShowCaption(bool value);
  int Width() { return GetWidth(); }
  virtual int GetWidth() { return width_; }
  virtual void SetWidth(int value);
  TcxStyle* Style() const { return StyleAt(0); }
  void SetStyle(TcxStyle* value) { SetStyleAt(0, value); }
  TcxStyle* StyleAt(int slot) const;
  void SetStyleAt(int slot, TcxStyle* value);
  virtual int GetStylesCount() { return 1; }
  BarStyleValues GetStyleValues(int slot = 0) const;
  // Paints its ground in the style's colour.
  virtual bool HasOwnBackground() { return false; }

  // --- Where it belongs ---
  int Category() const { return category_; }
  void SetCategory(int value);
  // The category itself has moved, and its items with it.
  void FollowCategory(int value) { category_ = value; }
  TdxBarItemMergeKind MergeKind() const { return mergeKind_; }
  void SetMergeKind(TdxBarItemMergeKind value) { mergeKind_ = value; }
  int MergeOrder() const { return mergeOrder_; }
  void SetMergeOrder(int value) { mergeOrder_ = value < 0 ? 0 : value; }
  // A bar of this kind takes it; else why not.
  virtual bool CanBePlacedOn(TdxBarKind kind, std::string& errorText);
  virtual bool IsSameKind(TdxBarItem* other) { return false; }
  virtual void BarManagerChanged() {}
  virtual void BarChanged(TOperation operation, TdxBar* bar) {}

  // --- State ---
  bool GetEnabled() override;
  void SetEnabled(bool value) override;
  void SetVisible(TdxBarItemVisible value) override;
  // Links to items that are not are left out.
  bool IsShowable();
  virtual bool HasVisibleData() { return true; }
  virtual bool IsLinkEnabled(TdxBarItemLink* link) { return Enabled(); }
  bool Selectable = true;
  bool UnclickAfterDoing() const { return unclickAfterDoing_; }
  void SetUnclickAfterDoing(bool value) { unclickAfterDoing_ = value; }

  // --- Click ---
  virtual bool CanClick() { return true; }
  // Tells the manager, then does it. What a handler throws goes to the application.
  virtual void Click();
  // Before a press or a key does it: a command finds what is being typed. False where that is
  // refused, and people see why.
  bool IsTypingHeard();
  virtual void ExecuteClick();
  virtual bool HandleShortCut(TShortCut shortCut);
  // During a click, the link that was clicked.
  TdxBarItemLink* ClickedLink() const;
  void SetClickedLink(TdxBarItemLink* value);
  TBasicAction* Action() const;
  void SetAction(TBasicAction* value);

  // --- Links ---
  int LinkCount() const { return static_cast<int>(links_.size()); }
  TdxBarItemLink* GetLink(int index) const;
  const std::vector<TdxBarItemLink*>& Links() const { return links_; }
  TdxBarItemLink* GetActiveLink() const;
  TdxBarItemControl* ActiveControl() const;
  void RemoveAllLinks();
  // Those that it opens as a menu, or nil.
  virtual TdxBarItemLinks* GetItemLinks() { return nullptr; }
  virtual TdxBarItemControlClass GetItemControlClass(bool vertical);
  // The control of a link that shows it goes.
  virtual void HideHostedWindow(TdxBarItemControl* place) {}

  // Measures and paints nothing itself: the bar windows do.
  virtual void UpdateLinkControls();
  virtual void RepaintLinks();
  virtual void UpdateLinks(TdxBarKinds kinds = kAllBarKinds);
  virtual void CaptionChanged();
  virtual void EnabledChanged();
  virtual void GlyphChanged();
  virtual void HintChanged();
  virtual void LargeGlyphChanged();
  virtual void PaintStyleChanged() {}
  virtual void ShortCutChanged();
  virtual void VisibleChanged();
  virtual void WidthChanged();

  // --- Customizing ---
  virtual std::string GetNewItemCaption();
  virtual void DrawCustomizingItem(TcxCanvas* canvas, const TRect& rect, bool selected);
  virtual void DrawCustomizingImage(TcxCanvas* canvas, const TRect& rect, bool selected);
  bool CanDeleteObject(bool force) override;
  void DeleteObject(bool force) override;
  void DoDesignAction(TdxBarDesignAction action) override;
  void AddDesignOwners(std::vector<TObject*>& list) override;
  TObject* GetDesignParent() override { return nullptr; }
  TdxBarDesignActions GetAllowedActions() override;
  void RepaintSelection() override { RepaintLinks(); }
  bool HasSeveralParts() override { return links_.size() > 1; }

  // --- Stored layouts: items with links of their own have something to keep ---
  virtual void WriteLayout(const BarIniPlace& place) {}
  virtual void ReadLayout(const BarIniPlace& place) {}
  virtual void ReadUsage(const BarIniPlace& place) {}
  virtual void ResetLayout(const BarIniPlace& place) {}

  // --- What an item says of itself; no bar here asks ---
  virtual bool HasHostedWindow() { return false; }
  virtual std::string GetExtraText() { return {}; }

  TObject* UserData = nullptr;
  TNotifyEvent OnClick;
  TNotifyEvent OnLoaded;
  TNotifyEvent OnDestroy;

 protected:
  friend class TdxBarItemLink;
  void Destroy() override;
  void AssignTo(TPersistent* target) override;
  virtual void ActionChange(TObject* sender, bool checkDefaults);
  virtual ClassRef<TdxBarItemActionLink> GetActionLinkClass();
  void AddLink(TdxBarItemLink* link) { links_.push_back(link); }
  void RemoveLink(TdxBarItemLink* link) { std::erase(links_, link); }
  bool IsLoading() const { return IsIn(csLoading); }
  // Stored unless the action says it.
  template <bool (TActionLink::*IsLinked)()>
  bool IsOwn() {
    return !IsFromAction(IsLinked);
  }

 private:
  bool IsFromAction(bool (TActionLink::*isLinked)());
  void PutShortCut(TShortCut value);
  void StylesChanged(BarStyleChange change);
  void GlyphOfOwnChanged(TObject* sender) { GlyphChanged(); }
  void LargeGlyphOfOwnChanged(TObject* sender) { LargeGlyphChanged(); }
  void ActionChanged(TObject* sender) { ActionChange(sender, false); }
  // The controls of the links that have one and do not set `own` themselves.
  template <class F>
  void TellControls(F tell, TdxBarUserDefines own = {});

  std::vector<TdxBarItemLink*> links_;
  TdxBarItemActionLink* actionLink_ = nullptr;
  TdxBarItemStylesData* styles_ = nullptr;
  TBitmap* glyph_ = nullptr;
  TBitmap* largeGlyph_ = nullptr;
  ObjectLink<TdxBarItemLink> clickedLink_;
  ObjectLink<TObject> screenTip_;
  std::string caption_;
  std::string firstCaption_;
  std::string hint_;
  std::string description_;
  std::string keyTip_;
  int category_ = -1;
  int helpContext_ = 0;
  int imageIndex_ = -1;
  int largeImageIndex_ = -1;
  int mergeOrder_ = 0;
  int width_ = 0;
  TShortCut shortCut_ = 0;
  TdxBarItemAlign align_ = TdxBarItemAlign::iaLeft;
  TdxBarItemMergeKind mergeKind_ = mkAdd;
  TdxBarPaintStyle paintStyle_ = psStandard;
  TdxBarGlyphLayout glyphLayout_ = glTop;
  bool showCaption_ = false;
  bool unclickAfterDoing_ = true;
  bool applyingActionDefaults_ = false;
};

// An item that is only a text.
class TdxBarLabel : public TdxBarItem {
  CLASS(TdxBarLabel, TdxBarItem)
 public:
  void Create(TComponent* owner) override;
};

// Parts the entries of a menu, with a caption if it has one.
class TdxBarSeparator : public TdxBarLabel {
  PUBLISHED_CLASS(TdxBarSeparator, TdxBarLabel)
 public:
  bool CanBePlacedOn(TdxBarKind kind, std::string& errorText) override;
  std::string GetNewItemCaption() override;
  TdxBarDesignActions GetAllowedActions() override {
    return Inherited::GetAllowedActions() - TdxBarDesignActions{daMostRecentlyUsed};
  }
};
