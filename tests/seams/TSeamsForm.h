#pragma once

#include <functional>

#include "TdxRibbonHostForm.h"

class TdxBar;
class TdxBarItemLinks;
class TdxBarManager;
class TdxCustomRibbon;
class TWinControl;

// A window with something of every area: bars and a menu or a ribbon with every kind of item, and
// pages with a grid, a chart and every kind of editor. Every event of every part calls `Hear`.
class TSeamsForm : public TdxRibbonHostForm {
  PUBLISHED_CLASS(TSeamsForm, TdxRibbonHostForm)
 public:
  enum Kind { WithMenu, WithRibbon, WithOwnCaption, Plain };
  enum Content { Everything, Little, Grid, Chart, Editors };
  void Fill(Kind kind, Content content = Everything);
  // One part more of every class that forms can name, on a page of their own.
  void AddAllClasses();
  // All parts take pictures, styles, actions and menus from there.
  void TakeSettings(TSeamsForm* from);
  // Components that a reader has made hear, too.
  void Follow();
  void Follow(TObject* part);
  // As a designer stores it: controls stand on the form, not on bars.
  std::string Describe();
  TdxBarManager* Manager();
  // The first part of a class, or nil.
  template <class T>
  T* Find() {
    for (int i = 0; i < ComponentCount(); ++i)
      if (auto* found = Cast<T>(Components(i))) return found;
    return nullptr;
  }

  void Hear(TObject* sender) {
    if (onEvent) onEvent(sender);
  }
  static inline std::function<void(TObject*)> onEvent;
  // What handlers answer to a question whose usual answer is this.
  static inline std::function<bool(bool usual)> onQuestion;
  static inline bool hearsAll = false;

 private:
  template <class T>
  T* Make();
  template <class T>
  T* Put(TWinControl* parent, int left, int top, int width, int height);
  TdxBar* AddBar(const char* caption);
  void AddCommands(TdxBarItemLinks* links);
  void AddFields(TdxBarItemLinks* links);
  void AddSettings();
  void AddItemsOfAllKinds(TdxBarItemLinks* links);
  void AddApplicationMenu(TdxCustomRibbon* ribbon);
  void AddStatusBar(TdxCustomRibbon* ribbon);
  void AddRibbon(bool paintsCaption);
  void AddBars();
  void AddContent(Content content);
  using Filling = void (TSeamsForm::*)(TWinControl* page);
  void AddPages(std::initializer_list<Filling> pages);
  void AddGrid(TWinControl* page);
  void AddChart(TWinControl* page);
  void AddMarksAndTitles();
  void AddEditors(TWinControl* page);
  void AddEditorsOfAllKinds(TWinControl* page);
};
