#pragma once

#include <vector>

#include "BarTypes.h"
#include "TCustomControl.h"

class TBitmap;
class TdxBar;
class TdxBarAccessibilityHelper;
class TdxBarControl;
class TdxBarManager;
class TdxBarPainter;
class TdxDockControl;

// One bar in a row, and where the user put it last.
struct TdxDockCol {
  TdxBarControl* barControl = nullptr;
  TPoint position;
};

// A row of a dock: the bars that belong to it, seen or not, and those that are docked there now.
// While none is seen it takes no room.
class TdxDockRow : public TObject {
  CLASS(TdxDockRow, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxDockControl* dock) { dock_ = dock; }
  TdxDockControl* DockControl() const { return dock_; }

  const std::vector<TdxBar*>& Bars() const { return bars_; }
  void AddBar(TdxBar* bar);
  void RemoveBar(TdxBar* bar);
  std::vector<TdxDockCol>& Columns() { return columns_; }
  int ColumnCount() const { return static_cast<int>(columns_.size()); }
  void AddColumn(int index, TdxBarControl* control, TPoint position);
  // Before the first one that lies behind the position. Of two at one place, as all are that code
  // has put side by side, the one that came to the row first; the user's hand pushes others aside.
  void PlaceColumn(TdxBarControl* control, TPoint position, bool isByHand = false);
  void DeleteColumn(const TdxBarControl* control);
  bool HasDockedBarControl() const { return !columns_.empty(); }
  void UpdateOneOnRow();
  bool IsTakenWhole() const;

 private:
  TdxDockControl* dock_ = nullptr;
  std::vector<TdxBar*> bars_;
  std::vector<TdxDockCol> columns_;
};

// The strip at an edge of a form, or anywhere on it, that holds toolbars in rows. It gives each bar
// its place and length, and itself the size of its rows.
class TdxDockControl : public TCustomControl {
  CLASS(TdxDockControl, TCustomControl)
 public:
  void Create(TComponent* owner) override;
  void BeforeDestruction() override;
  void Notification(TComponent* component, TOperation operation) override;
  // The dock at the top speaks for all bars that are seen.
  void InitiateAction() override;

  TdxBarManager* BarManager() const { return manager_; }
  void SetBarManager(TdxBarManager* value);
  TdxBarDockingStyle DockingStyle() const;
  // One of the manager's four.
  void SetEdge(TdxBarDockingStyle value);
  virtual bool IsStandardDock() { return edge_ != dsNone; }
  virtual bool IsPlacedDock() { return false; }
  bool IsVertical() const { return IsVerticalDocking(DockingStyle()); }
  // Rows grow from the right or the bottom.
  bool IsFarSide() const { return DockingStyle() == dsRight || DockingStyle() == dsBottom; }

  // --- Docking ---
  virtual bool CanDockBar(TdxBarControl* control);
  bool AllowDocking() const { return allowDocking_; }
  void SetAllowDocking(bool value) { allowDocking_ = value; }
  // Into the row that the bar has or names.
  void DockBarControl(TdxBarControl* control, TPoint screen, bool apply);
  // Its bar keeps the row.
  void RemoveBarControl(TdxBarControl* control, bool relayout);
  // One that is docked here, with its corner to the point; True when that is in another row.
  bool MoveBarControl(TdxBarControl* control, TPoint screen);
  // The user drags one of its bars: all stay where they have come to lie.
  void StoreColumnPositions();
  virtual ClassRef<TdxBarControl> BarControlClass();

  // --- Rows, the first one nearest to the edge ---
  int RowCount() const { return static_cast<int>(rows_.size()); }
  TdxDockRow* RowAt(int index) const { return rows_.at(static_cast<std::size_t>(index)); }
  TdxDockRow* InsertRow(int index);
  int IndexOfRow(const TdxDockRow* row) const;
  // From this one on, the first in which a bar is seen; RowCount() when there is none.
  int FindSeenRow(int from) const;
  void DeleteEmptyRows();
  TRect GetRowBounds(int index);
  int GetRowAtPoint(TPoint screen, bool& isNewRow);

  // --- Layout ---
  // Unless the manager is locked.
  void UpdateDock();
  virtual void UpdateRowSizes();
  virtual void SetRowSize(int row, int length);
  virtual int CalcDockSize();

  // --- Look ---
  virtual TdxBarPainter* GetPainter();
  TBitmap* BackgroundBitmap() const { return backgroundBitmap_; }
  void SetBackgroundBitmap(TBitmap* value);
  virtual void BackgroundChanged();
  virtual bool HasBackgroundBitmap();
  virtual bool HasBackground();
  virtual void FillBackground(HDC dc, const TRect& rect, const TRect& origin, HBRUSH brush,
                              TColor color);
  virtual void UpdateDockColor();
  virtual bool GetSunkenBorder();
  void UpdateFrames();
  virtual void RepaintBars();
  virtual void ResetBackgroundCache() {}
  virtual void ShowToolbarsPopup();

  TdxBarAccessibilityHelper* AccessibilityHelper();
  virtual ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass();

 protected:
  void Destroy() override;
  void FreeParts() override;
  void CreateParams(TCreateParams& params) override;
  void Dispatch(TMessage& message) override;
  void AlignControls(TControl* control, TRect& rect) override;
  void AdjustSize() override;

 private:
  struct RowPlace {
    int offset, length;  // along the row
  };
  std::vector<RowPlace> PlaceInRow(const std::vector<TdxDockCol>& columns, int length);
  // Bars that use what the others leave, and those that stand close to each other.
  void UseRest(const std::vector<TdxDockCol>& columns, int length, std::vector<RowPlace>& places);
  int GetRowThickness(int index);
  int MeasureRow(int index);
  int Length() { return IsVertical() ? ClientHeight() : ClientWidth(); }
  int Thickness() const { return IsVertical() ? Width() : Height(); }
  TdxDockRow* RowOf(TdxBar* bar);
  TdxDockRow* TakeRow(TdxBar* bar);
  void CloseMenusOfBars();
  TBitmap* GetBackgroundPicture() const;
  void BitmapChanged(TObject* sender) { BackgroundChanged(); }
  int BorderSize() { return GetSunkenBorder() ? 1 : 0; }
  void PaintBorder();

  TdxBarManager* manager_ = nullptr;
  std::vector<TdxDockRow*> rows_;
  // Measured once while they are laid out; 0 before that.
  std::vector<int> thicknesses_;
  TBitmap* backgroundBitmap_ = nullptr;
  TdxBarAccessibilityHelper* helper_ = nullptr;
  TdxBarDockingStyle edge_ = dsNone;
  bool allowDocking_ = true;
  bool isUpdating_ = false;
};

NAMED_ENUM(TdxBarDockAlign, dalNone, dalTop, dalBottom, dalLeft, dalRight)

// A dock that a form places.
class TdxBarDockControl : public TdxDockControl {
  PUBLISHED_CLASS(TdxBarDockControl, TdxDockControl)
 public:
  void Create(TComponent* owner) override;
  bool IsPlacedDock() override { return true; }
  TdxBarDockAlign DockAlign() const;
  void SetDockAlign(TdxBarDockAlign value);
  bool CanDockBar(TdxBarControl* control) override;
  // Else those of the manager.
  bool UseOwnColor() const { return useOwnColor_; }
  void SetUseOwnColor(bool value);
  void SetOwnColor(TColor value);
  void SetOwnParentColor(bool value);
  void UpdateDockColor() override;
  bool UseOwnSunkenBorder() const { return useOwnSunkenBorder_; }
  void SetUseOwnSunkenBorder(bool value);
  bool SunkenBorder() const;
  void SetSunkenBorder(bool value);
  bool GetSunkenBorder() override { return SunkenBorder(); }
  int CalcDockSize() override;
  bool AllowZeroSizeInDesignTime() const { return allowZeroSizeInDesignTime_; }
  void SetAllowZeroSizeInDesignTime(bool value);

 protected:
  void Paint() override;

 private:
  bool IsColorStored() { return useOwnColor_ && !ParentColor(); }

  bool useOwnColor_ = false;
  bool useOwnSunkenBorder_ = false;
  bool sunkenBorder_ = false;
  bool allowZeroSizeInDesignTime_ = false;
};
