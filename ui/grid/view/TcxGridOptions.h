#pragma once

#include "CopyPublished.h"
#include "Store.h"
#include "TColor.h"
#include "TcxInterfacedPersistent.h"

class TcxGridTableView;

// Settings of a view, by topic. Each change lays the view out anew.
class TcxGridOptions : public TcxInterfacedPersistent {
  CLASS(TcxGridOptions, TcxInterfacedPersistent)
 protected:
  template <class T>
  void Put(T& field, T value) {
    if (Store(field, value)) Changed();
  }
  void Changed();
};

class TcxGridOptionsBehavior : public TcxGridOptions {
  SETTINGS_CLASS(TcxGridOptionsBehavior, TcxGridOptions)
 public:
  bool GoToNextCellOnEnter() const { return goToNextCellOnEnter_; }
  void SetGoToNextCellOnEnter(bool value) { goToNextCellOnEnter_ = value; }
  // The first press on a cell opens its editor.
  bool ImmediateEditor() const { return immediateEditor_; }
  void SetImmediateEditor(bool value) { immediateEditor_ = value; }

  // Of the navigator's buttons.
  bool NavigatorHints() const { return navigatorHints_; }
  void SetNavigatorHints(bool value) { navigatorHints_ = value; }

 private:
  bool navigatorHints_ = true;
  bool goToNextCellOnEnter_ = false;
  bool immediateEditor_ = true;
};

class TcxGridOptionsData : public TcxGridOptions {
  SETTINGS_CLASS(TcxGridOptionsData, TcxGridOptions)
 public:
  bool Editing() const { return editing_; }
  void SetEditing(bool value) { Put(editing_, value); }
  bool Inserting() const { return inserting_; }
  void SetInserting(bool value) { Put(inserting_, value); }
  bool Deleting() const { return deleting_; }
  void SetDeleting(bool value) { Put(deleting_, value); }
  bool DeletingConfirmation() const { return deletingConfirmation_; }
  void SetDeletingConfirmation(bool value) { deletingConfirmation_ = value; }

 private:
  bool editing_ = true;
  bool inserting_ = true;
  bool deleting_ = true;
  bool deletingConfirmation_ = true;
};

class TcxGridOptionsView : public TcxGridOptions {
  SETTINGS_CLASS(TcxGridOptionsView, TcxGridOptions)
 public:
  bool ColumnAutoWidth() const { return columnAutoWidth_; }  // they share the grid's width
  void SetColumnAutoWidth(bool value) { Put(columnAutoWidth_, value); }
  TColor GridLineColor() const { return gridLineColor_; }
  void SetGridLineColor(TColor value) { Put(gridLineColor_, value); }
  bool Indicator() const { return indicator_; }
  void SetIndicator(bool value) { Put(indicator_, value); }
  // Buttons below the rows that move in the records (TcxGridTableView::NavigatorButtons).
  bool Navigator() const { return navigator_; }
  void SetNavigator(bool value);

 private:
  TColor gridLineColor_ = clDefault;
  bool columnAutoWidth_ = false;
  bool indicator_ = false;
  bool navigator_ = false;
};
