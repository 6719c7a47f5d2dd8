#pragma once

#include "BarTypes.h"
#include "IdxBarLinksOwner.h"
#include "IdxBarSelectableItem.h"
#include "ObjectLink.h"
#include "Store.h"
#include "TColor.h"
#include "TcxComponentCollection.h"

class TBitmap;
class TCustomdxBarControl;
class TFont;
class TdxBarCaptionButton;
class TdxBarCaptionButtons;
class TdxBarControl;
class TdxBarItemLinks;
class TdxBarManager;
class TdxBarMergeData;
class TdxBarPainter;
class TdxBars;
class TdxDockControl;
class TdxDockRow;
struct BarIniPlace;

// A toolbar's settings and links. While it is visible, its links have a window.
class TdxBar : public TcxComponentCollectionItem,
               public virtual IdxBarLinksOwner,
               public virtual IdxBarSelectableItem {
  PUBLISHED_CLASS(TdxBar, TcxComponentCollectionItem)
 public:
  void Create(TComponent* owner) override;
  void Assign(TPersistent* source) override;
  void SetParentComponent(TComponent* value) override;
  TcxComponentCollection* CollectionOfParent(TComponent* parent) override;
  void SetName(const std::string& value) override;
  void Updated() override;

  TdxBarManager* BarManager() const;
  TdxBars* Bars() const;
  TdxBarItemLinks* ItemLinks() const { return itemLinks_; }
  void SetItemLinks(TdxBarItemLinks* value);
  // Its window, or nil.
  TdxBarControl* Control() const;
  virtual ClassRef<TdxBarControl> BarControlClass();
  TdxBarPainter* Painter() const;
  TdxBar* NextBar() const;

  // --- Place ---
  TdxBarDockingStyle DockingStyle() const;
  void SetDockingStyle(TdxBarDockingStyle value);
  // A dock that the form has placed; nil for the edges.
  TdxDockControl* DockControl() const;
  void SetDockControl(TdxDockControl* value);
  TdxDockControl* EffectiveDockControl() const;
  void ApplyDocking(TdxBarDockingStyle style, TdxDockControl* dock);
  bool IsDocked() const { return DockingStyle() != dsNone; }
  TdxBarDockingStyles NotDocking() const { return notDocking_; }
  void SetNotDocking(TdxBarDockingStyles value) { PutSize(notDocking_, value); }
  int Row() const;
  void SetRow(int value);
  // It keeps the one that it has been seen in while it is hidden.
  TdxDockRow* DockRow() const { return dockRow_; }
  void SetDockRow(TdxDockRow* value);
  bool OneOnRow() const { return oneOnRow_; }
  void SetOneOnRow(bool value) { oneOnRow_ = value; }
  bool WholeRow() const { return wholeRow_; }
  void SetWholeRow(bool value);
  bool UseRestSpace() const { return useRestSpace_; }
  void SetUseRestSpace(bool value) { PutSize(useRestSpace_, value); }
  // Its window comes into a dock for the first time.
  bool IsNewToDocks() const;
  // Where a double click docks it again.
  TdxBarDockingStyle DockedDockingStyle() const;
  void SetDockedDockingStyle(TdxBarDockingStyle value) { dockedDockingStyle_ = value; }
  TdxDockControl* DockedDockControl() const;
  void SetDockedDockControl(TdxDockControl* value);
  // All of that. A drag that ends elsewhere leaves it as it was.
  struct Home {
    ObjectLink<TdxDockControl> dock;
    TdxBarDockingStyle dockingStyle;
    TPoint place;
    int row;
    bool isOneOnRow;
    bool wasDocked;
  };
  Home GetHome() const;
  void SetHome(const Home& value);
  // Where it lies, or comes to lie if there is room.
  int DockedLeft() const;
  void SetDockedLeft(int value) { PutPlace(docked_.X, value < 0 ? 0 : value); }
  int DockedTop() const;
  void SetDockedTop(int value) { PutPlace(docked_.Y, value < 0 ? 0 : value); }
  int FloatLeft() const { return float_.X; }
  void SetFloatLeft(int value) { PutPlace(float_.X, value); }
  int FloatTop() const { return float_.Y; }
  void SetFloatTop(int value) { PutPlace(float_.Y, value); }
  int FloatClientWidth() const { return floatClient_.cx; }
  void SetFloatClientWidth(int value) { PutPlace(floatClient_.cx, value); }
  int FloatClientHeight() const { return floatClient_.cy; }
  void SetFloatClientHeight(int value) { PutPlace(floatClient_.cy, value); }

  // --- Look ---
  const std::string& Caption() const { return caption_; }
  // One that another bar has is refused.
  void SetCaption(const std::string& value);
  bool Visible() const { return visible_; }
  void SetVisible(bool value);
  // Not in the lists of toolbars.
  bool Hidden() const { return hidden_; }
  void SetHidden(bool value);
  TColor Color() const { return color_; }
  void SetColor(TColor value) { PutLook(color_, value); }
  TFont* Font() const { return font_; }
  void SetFont(TFont* value);
  TFont* EditFont() const { return editFont_; }
  void TakeManagerFont();
  bool UseOwnFont() const { return useOwnFont_; }
  void SetUseOwnFont(bool value);
  TBitmap* BackgroundBitmap() const { return backgroundBitmap_; }
  void SetBackgroundBitmap(TBitmap* value);
  TBitmap* Glyph() const { return glyph_; }
  void SetGlyph(TBitmap* value);
  TdxBarBorderStyle BorderStyle() const { return borderStyle_; }
  void SetBorderStyle(TdxBarBorderStyle value) { PutSize(borderStyle_, value); }
  int AlphaBlendValue() const { return alphaBlendValue_; }
  void SetAlphaBlendValue(int value);
  bool MultiLine() const { return multiLine_; }
  void SetMultiLine(bool value);
  bool RotateWhenVertical() const { return rotateWhenVertical_; }
  void SetRotateWhenVertical(bool value) { PutSize(rotateWhenVertical_, value); }
  bool ShowMark() const { return showMark_; }
  void SetShowMark(bool value) { PutSize(showMark_, value); }
  bool SizeGrip() const { return sizeGrip_; }
  void SetSizeGrip(bool value) { PutLook(sizeGrip_, value); }
  TdxBarCaptionButtons* CaptionButtons() const { return captionButtons_; }
  void SetCaptionButtons(TdxBarCaptionButtons* value);
  virtual void UpdateCaptionButton(TdxBarCaptionButton* button);  // nil: all of them
  const std::string& KeyTip() const { return keyTip_; }
  void SetKeyTip(const std::string& value) { keyTip_ = value; }

  // --- What the user may do ---
  bool IsMainMenu() const { return isMainMenu_; }
  void SetIsMainMenu(bool value);
  bool AllowClose() const { return allowClose_; }
  void SetAllowClose(bool value) { PutLook(allowClose_, value); }
  bool AllowCustomizing() const { return allowCustomizing_; }
  void SetAllowCustomizing(bool value) { allowCustomizing_ = value; }
  bool AllowQuickCustomizing() const { return allowQuickCustomizing_; }
  void SetAllowQuickCustomizing(bool value) { PutSize(allowQuickCustomizing_, value); }
  bool AllowReset() const { return allowReset_; }
  void SetAllowReset(bool value) { allowReset_ = value; }
  bool UseRecentItems() const;
  void SetUseRecentItems(bool value);
  // People may show and hide it.
  bool IsClosable() const;
  // Nobody could bring back the last one that is seen, nor reach its commands.
  bool IsLastSeen() const;
  bool CanClose() const { return IsClosable() && !IsLastSeen(); }
  bool CanDock() const;
  bool CanReset() const;
  // Designers may delete each of them.
  bool CanDelete() const;
  void Delete();
  // As the form has it, without what the user changed.
  void Reset();
  void ResetWithConfirmation();
  // In layouts: the name that it was designed with. All of the user's own have one.
  static constexpr char kUsersOwn[] = "*";
  std::string StoredName() const;
  void WriteLayout(const BarIniPlace& place);
  // Without settings: only what is on it.
  void ReadLayout(const BarIniPlace& place, bool withSettings);
  // Was there when the form was loaded.
  bool IsPredefined() const { return isPredefined_; }
  void SetPredefined(bool value) { isPredefined_ = value; }
  // Made by people, not by the program: it is made again from what is stored.
  bool IsUsersOwn() const { return isUsersOwn_; }
  void SetUsersOwn(bool value) { isUsersOwn_ = value; }
  // The name that it had where it comes from: one that comes while its own is locked.
  const std::string& OldName() const { return oldName_; }
  void SetOldName(const std::string& value) { oldName_ = value; }
  bool& NameLock() { return isNameLocked_; }

  // --- Merging ---
  void Merge(TdxBar* bar);
  void Unmerge(TdxBar* bar = nullptr);
  // Hides one whose links somebody has merged.
  void TakeMerged(TdxBar* bar);
  TdxBarMergeData& MergeData() const { return *mergeData_; }
  bool IsCreatedByMerging() const;

  void ForgetDock(const TdxDockControl* dock);
  // It goes. The bar is hidden, and next shows at the same edge of the form.
  void LoseDock(const TdxDockControl* dock);

  // Its manager has hidden it while it had nothing to show.
  bool IsHiddenAsEmpty() const { return isHiddenAsEmpty_; }
  void SetHiddenAsEmpty(bool value) { isHiddenAsEmpty_ = value; }
  // Shows once the others have been read, too.
  bool WaitsToShow() const { return waitsToShow_; }
  void SetWaitsToShow(bool value) { waitsToShow_ = value; }
  // Leaves the screen until then.
  void Withdraw();
  // For the manager's lock: it is recalculated at its end.
  bool IsChanged() const { return isChanged_; }
  void SetChanged(bool value) { isChanged_ = value; }
  // What waited for the form to be read.
  void ApplyLoaded();

  // --- IdxBarLinksOwner ---
  TObject* GetLinksOwnerObject() override { return this; }
  TCustomdxBarControl* CreateBarControl() override;
  bool CanContainItem(TdxBarItem* item, std::string& errorText) override;
  void ItemLinksChanged(TdxBarItemLink* link) override;

  // --- IdxBarSelectableItem ---
  bool CanDeleteObject(bool force) override { return CanDelete(); }
  void DeleteObject(bool force) override { Delete(); }
  void DoDesignAction(TdxBarDesignAction action) override {}
  TdxBarManager* GetBarManager() override { return BarManager(); }
  TObject* GetObject() override { return this; }
  void AddDesignOwners(std::vector<TObject*>& list) override;
  IdxBarSelectableItem* GetNextSelectable() override { return NextBar(); }
  TObject* GetDesignParent() override;
  TdxBarDesignActions GetAllowedActions() override { return {daDelete}; }
  void RepaintSelection() override;
  bool HasSeveralParts() override { return false; }
  bool SelectDesignParent() override { return false; }

  TNotifyEvent OnDestroy;

 protected:
  void Destroy() override;
  void FreeParts() override;

 private:
  bool IsManagerLoading() const;
  void FontChanged(TObject* sender);
  void PictureChanged(TObject* sender) { RefreshControl(); }
  // Its window measures and paints anew, or only paints.
  void RecalcControl();
  void RefreshControl();
  template <class T>
  void PutSize(T& field, T value) {
    if (Store(field, value)) RecalcControl();
  }
  template <class T>
  void PutLook(T& field, T value) {
    if (Store(field, value)) RefreshControl();
  }
  bool HasOwnRow() const;
  void LeaveRow();
  // The window goes along.
  template <class F>
  void ChangePlace(F change);
  template <class F>
  void ChangeDocking(F change);
  // Shows the window where the settings say.
  void PlaceControl();
  void PutPlace(int& field, int value);
  void PlaceAgain();
  void ReadSettings(const BarIniPlace& stored);
  void Changed() { NotifyChanged(false); }
  bool IsOfSameManager(const TdxDockControl* dock) const;

  TdxBarItemLinks* itemLinks_ = nullptr;
  TdxDockRow* dockRow_ = nullptr;
  ObjectLink<TdxDockControl> dockControl_;
  ObjectLink<TdxDockControl> dockedDockControl_;
  TFont* font_ = nullptr;
  TFont* editFont_ = nullptr;
  TBitmap* backgroundBitmap_ = nullptr;
  TBitmap* glyph_ = nullptr;
  TdxBarCaptionButtons* captionButtons_ = nullptr;
  TdxBarMergeData* mergeData_ = nullptr;
  TPoint docked_;
  TPoint float_;
  TSize floatClient_;
  std::string caption_;
  std::string keyTip_;
  std::string oldName_;
  std::string lostDock_;  // the path of one that has gone: after a restart it is there again
  int row_ = 0;
  int alphaBlendValue_ = 255;
  TColor color_ = clDefault;
  TdxBarDockingStyles notDocking_;
  TdxBarDockingStyle dockingStyle_ = dsNone;
  TdxBarDockingStyle dockedDockingStyle_ = dsTop;
  TdxBarBorderStyle borderStyle_ = bbsSingle;
  bool visible_ = false;
  bool hidden_ = false;
  bool isMainMenu_ = false;
  bool oneOnRow_ = false;
  bool wholeRow_ = false;
  bool useRestSpace_ = false;
  bool multiLine_ = false;
  bool rotateWhenVertical_ = true;
  bool showMark_ = true;
  bool sizeGrip_ = true;
  bool useOwnFont_ = false;
  bool takingFont_ = false;
  bool allowClose_ = true;
  bool allowCustomizing_ = true;
  bool allowQuickCustomizing_ = true;
  bool allowReset_ = true;
  bool isPredefined_ = false;
  bool isUsersOwn_ = false;
  bool isChanged_ = false;
  bool isHiddenAsEmpty_ = false;
  bool waitsToShow_ = false;
  bool wasDocked_ = false;
  bool isNameLocked_ = false;
  bool isPlaceStale_ = false;  // until the end of its update
};
