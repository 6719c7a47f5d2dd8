#pragma once

#include <string>
#include <vector>

#include "BarDrawParams.h"
#include "DrawImageOrGlyph.h"
#include "IdxBarScreenTipProvider.h"
#include "IdxBarSelectableItem.h"
#include "IdxFadingObject.h"
#include "TcxInterfacedPersistent.h"
#include "TdxBarItemControlViewInfo.h"
#include "WindowTypes.h"

class TCustomdxBarControl;
class TControl;
class TFont;
class TdxBarAccessibilityHelper;
class TdxBarItem;
class TdxBarItemLink;
class TdxBarPainter;
class TdxCachedImageOptions;
class TdxFader;

// Shows a link inside a bar window, which gives it a place and its input; it has no window itself.
// It measures the item, says what a painter has to know of it, and does the click. Its link makes
// it when it is seen and frees it when it is not.
class TdxBarItemControl : public TcxIUnknownObject,
                          public virtual IdxBarScreenTipProvider,
                          public virtual IdxFadingObject {
  CLASS(TdxBarItemControl, TcxIUnknownObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarItemLink* link);

  TdxBarItemLink* ItemLink() const { return link_; }
  TdxBarItem* Item() const;
  TCustomdxBarControl* Parent() const { return parent_; }
  TdxBarManager* BarManager() const;
  TdxBarItemControlDrawParams& DrawParams() const { return *drawParams_; }
  TdxBarItemControlViewInfo* ViewInfo() const { return viewInfo_; }
  TRect Bounds() const { return viewInfo_->GetBounds(); }
  // That of the bar window, or the one that it is being painted on.
  TcxCanvas* Canvas() const;
  virtual TdxBarPainter* GetPainter();

  // --- What the item tells it ---
  virtual void CaptionChanged();
  virtual void EnabledChanged();
  virtual void GlyphChanged();
  virtual void LargeGlyphChanged();
  virtual void HintChanged() {}
  virtual void ButtonLayoutChanged() {}
  virtual void SizeChanged() { RecalcBarControl(); }
  virtual void WidthChanged();
  virtual void ValueChanged();
  virtual void UpdateState();
  void ResetViewLevelSizes() { viewInfo_->ResetFlags(); }

  // --- What the bar window tells it ---
  // Its window shows or hides while this is the selected one.
  virtual void BarControlShown(bool shown) {}
  // After each layout: whether there was room.
  virtual void SetShownInView(bool shown) {}
  // The window of an editor is not to be seen any more.
  virtual void ReleaseHostedWindow() {}
  virtual void RecalcBarControl();
  virtual void Repaint();

  // --- State ---
  bool IsEnabled() override;
  bool IsActive() const { return isActive_; }
  bool IsPressed() const { return isPressed_; }
  void SetPressed(bool value);
  int HotPart() const { return hotPart_; }
  virtual bool IsSelected() { return IsSelectedAndShown(); }
  bool IsSelectedByMouse() const { return isSelectedByMouse_; }
  void SetSelectedByMouse(bool value) { isSelectedByMouse_ = value; }
  // Of a menu that shows all its links after some time.
  bool IsNonRecent() const { return isNonRecent_; }
  void SetNonRecent(bool value) { isNonRecent_ = value; }
  bool BeginsRecentGroup() const { return beginsRecentGroup_; }
  void SetBeginsRecentGroup(bool value) { beginsRecentGroup_ = value; }

  // --- What it is ---
  virtual bool CanSelect();
  virtual bool CanSelectByMouse() { return CanSelect(); }
  virtual bool AcceptsMouse() { return CanSelect() || FiresItemClick(); }
  virtual bool AcceptsManager(TdxBarManager* manager) { return AcceptsAnyManager(); }
  virtual bool AcceptsAnyManager() { return true; }
  virtual bool IsInCustomizedManager();
  virtual bool FiresItemClick() { return true; }
  virtual bool ClosesMenusOnClick() { return true; }
  virtual bool SupportsButtonGroup() { return false; }
  virtual bool IsDropDown() { return false; }
  virtual bool IsDroppedDown() { return false; }
  virtual bool HasSubMenu() { return false; }
  virtual bool HasMenuFrame() { return false; }
  virtual bool IsInMenu() { return false; }
  virtual bool IsOnMainMenu() { return false; }
  // Texts run downwards.
  virtual bool IsVertical();
  virtual bool IsWindowControl() { return false; }
  virtual bool IsChildWindow(HWND window);
  virtual bool IsSkippedWhenCustomizing() { return false; }
  // Released elsewhere, it is no click.
  virtual bool CapturesMouse() { return !IsDropDown() && !IsWindowControl(); }
  virtual bool IsBarControlFlat();
  virtual TControl* GetHostedControl() { return nullptr; }
  // The menu or list that it has open.
  virtual TCustomdxBarControl* GetDropDownControl() { return nullptr; }

  // --- Click ---
  // As the user does it; a key for those that care which.
  virtual void Click(bool byMouse, int key = 0);
  // The bar window has made it the active one. It opens what it has to open.
  virtual void ControlActivate(bool byKey, bool byMouse = false);
  // Else after a while, if the mouse does not come back.
  virtual void ControlInactivate(bool immediately);
  virtual void ControlClick(bool byMouse) {}
  // Closes the menus, notes the use and lets the item do its work.
  virtual void PerformClick(bool byMouse = false);
  // The mouse was released on it. True when nothing more is to happen.
  virtual bool ControlUnclick(bool byMouse) { return false; }
  // Opens it, like Down on a bar.
  virtual bool IsOpenKey(int key) { return false; }

  // --- Input, in the bar window's coordinates ---
  virtual void MouseEnter(TShiftState shift, TPoint point) { UpdateHotPart(point); }
  virtual void MouseMove(TShiftState shift, TPoint point) { UpdateHotPart(point); }
  virtual void MouseLeave() { UpdateHotPart({-1, -1}); }
  virtual void MouseDown(TMouseButton button, TShiftState shift, TPoint point) {}
  virtual void MouseUp(TMouseButton button, TShiftState shift, TPoint point) {}
  virtual bool AcceptsDblClick();
  virtual void DblClick() {}
  virtual void KeyDown(std::uint16_t& key, TShiftState shift) {}
  virtual void KeyPress(char& key) {}
  virtual void KeyUp(std::uint16_t& key, TShiftState shift) {}
  virtual void UpdateHotPart(TPoint point);
  int HitTestPart(TPoint point);

  // --- How large it appears ---
  virtual TdxBarItemViewLevels GetPossibleViewLevels();
  TdxBarItemViewLevels GetAllowedViewLevels();
  virtual TdxBarViewStructure GetViewStructure();
  virtual TdxBarViewStructure GetFullViewStructure() { return {}; }
  virtual TdxBarViewSize GetDefaultViewSize();
  TdxBarViewSize GetViewSize();
  virtual TdxBarPaintType GetPaintType();

  // --- Content ---
  virtual std::string GetCaption();
  virtual std::string GetHintText();
  virtual TShortCut GetShortCut();
  virtual TdxBarMenuItemSize GetLinksSizeOption();
  // Its picture at a size; empty when it has none.
  virtual TcxImageSource GetImageInfo(TdxBarViewSize size);
  bool HasImageAt(TdxBarViewSize size) { return !GetImageInfo(size).IsEmpty(); }
  virtual TSize GetImageSize(TdxBarViewSize size);
  bool UsesLargeImages(TdxBarViewSize size);
  virtual TBitmap* GetGlyph();
  virtual TBitmap* GetLargeGlyph();
  virtual int GetImageIndex();
  virtual int GetLargeImageIndex();
  virtual TCustomImageList* GetSmallImages();
  virtual TCustomImageList* GetLargeImages();
  virtual TCustomImageList* GetHotImages();
  virtual bool DrawsImageEnabled();
  virtual bool UsesGrayScaleImage() { return false; }

  // --- Size ---
  // For the layout of a bar.
  int CalcLayoutWidth();
  int CalcLayoutHeight();
  virtual int GetWidth();
  virtual int GetHeight();
  virtual int GetMinWidth() { return 1; }
  virtual int GetMinHeight() { return 1; }
  virtual int GetBarWidth();
  virtual int GetBarHeight();
  virtual int GetMenuItemWidth();
  virtual int GetMenuItemHeight();
  virtual int GetSmallWidth();
  virtual int GetSmallHeight();
  virtual int GetLargeWidth();
  virtual int GetLargeHeight();
  virtual int GetIconAreaWidth();
  virtual int GetCaptionAreaWidth();
  virtual int GetControlAreaWidth() { return 0; }
  virtual int GetCaptionWidth();
  virtual int GetTextOffset();
  virtual int GetMenuTextIndent();
  // With the item's own font.
  int TextHeight();
  int TextWidth(const std::string& text);
  int EffectiveTextSize() const;
  TdxBarItemAlign EffectiveAlign();

  // --- Painting ---
  // Recalculates, except what only states say (full: those, too).
  virtual void CalcDrawParams(bool full = true);
  virtual int GetPartCount() { return 1; }
  virtual void CalcParts();
  const TRect& Part(int index) const { return parts_.at(static_cast<std::size_t>(index)); }
  void SetPart(int index, const TRect& value) {
    parts_.at(static_cast<std::size_t>(index)) = value;
  }
  // Room at a part's sides.
  virtual TRect GetPartOffsets(int part);
  void Paint(TcxCanvas* canvas, const TRect& rect, TdxBarPaintType type);
  virtual void CalcFontDependentData();
  // Of the item's style; nil when the bar's ground shows.
  HBRUSH BackgroundBrush() const { return backgroundBrush_; }
  TdxCachedImageOptions& CachedImage() const { return *cachedImage_; }

  // --- Asked by no bar here: for those that paint on glass ---
  virtual bool CanDrawBuffered() { return true; }
  virtual TRect GetEditRect() { return {}; }

  // --- Sizing by its border while customizing ---
  virtual bool IsSizingPoint(TPoint point) { return false; }
  virtual void BeginSizing(TPoint point) {}
  virtual void Sizing(TPoint point) {}
  virtual void EndSizing(bool apply) {}

  // --- Hints ---
  bool PrepareHint(std::string& text, std::string& shortCut) override;
  TdxBarCustomHintViewInfo* CreateHintViewInfo(const std::string& text,
                                               const std::string& shortCut) override;
  TPoint GetHintPosition(TPoint cursor, int hintHeight) override;
  virtual bool CanShowHint();

  // --- Fading ---
  bool CanFade() override { return false; }
  void FadingInvalidate() override { Repaint(); }
  void SetFadingElementData(IdxFadingElementData* data) override { fading_ = data; }
  void ClearFadingElementData() override { fading_ = nullptr; }
  void GetFadingImages(FadingImages& images) override {}
  IdxFadingElementData* FadingElementData() const { return fading_; }
  virtual TdxFader* GetFader();

  // --- Keyboard navigation ---
  TdxBarAccessibilityHelper* AccessibilityHelper();
  virtual ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass();

 protected:
  friend class ScopedItemFont;
  void Destroy() override;
  void FreeParts() override;
  virtual ClassRef<TdxBarItemControlDrawParams> DrawParamsClass() {
    return TdxBarItemControlDrawParams::Class();
  }
  virtual ClassRef<TdxBarItemControlViewInfo> ViewInfoClass() {
    return TdxBarItemControlViewInfo::Class();
  }
  virtual void DrawInterior(const TRect& rect, TdxBarPaintType type) {}
  // The bar's font, or another one, as this item has it. ChangesFont: also without a style.
  virtual void AdjustFont(TFont* font);
  virtual bool ChangesFont() { return false; }
  virtual void UpdateBackgroundBrush();
  void PutActive(bool value) { isActive_ = value; }

 private:
  bool IsSelectedAndShown();
  bool HasOwnFont() const;

  TdxBarItemLink* link_ = nullptr;
  TCustomdxBarControl* parent_ = nullptr;
  TcxCanvas* activeCanvas_ = nullptr;  // while it is painted elsewhere
  TdxBarItemControlDrawParams* drawParams_ = nullptr;
  TdxBarItemControlViewInfo* viewInfo_ = nullptr;
  TdxCachedImageOptions* cachedImage_ = nullptr;
  TdxBarAccessibilityHelper* helper_ = nullptr;
  IdxFadingElementData* fading_ = nullptr;
  std::vector<TRect> parts_;
  HBRUSH backgroundBrush_;
  int textSize_ = 0;
  int hotPart_ = kNoHotPart;
  bool isActive_ = false;
  bool isPressed_ = false;
  bool isSelectedByMouse_ = false;
  bool isNonRecent_ = false;
  bool beginsRecentGroup_ = false;
};

using TdxBarItemControlClass = ClassRef<TdxBarItemControl>;

// The canvas has the item's font until the scope ends.
class [[nodiscard]] ScopedItemFont {
 public:
  explicit ScopedItemFont(TdxBarItemControl* control, TFont* font = nullptr);
  ~ScopedItemFont();
  ScopedItemFont(const ScopedItemFont&) = delete;
  ScopedItemFont& operator=(const ScopedItemFont&) = delete;

 private:
  ObjectLink<TcxCanvas> canvas_;
  Owned<TFont> former_;
};
