#pragma once

#include "ControlTypes.h"
#include "ObjectLink.h"
#include "Store.h"
#include "TCollection.h"
#include "TcxCanvas.h"

class TdxCustomStatusBar;
class TdxStatusBarPanel;
class TdxStatusBarPanelStyle;

NAMED_ENUM(TdxStatusBarPanelBevel, dxpbNone, dxpbLowered, dxpbRaised)
// With done, nothing more is drawn into the panel.
using TdxStatusBarDrawPanelEvent =
    Event<void(TdxStatusBarPanel* panel, TcxCanvas* canvas, const TRect& rect, bool& done)>;

// One part of a status bar. Its style says what it shows and how wide that is.
class TdxStatusBarPanel : public TCollectionItem {
  PUBLISHED_CLASS(TdxStatusBarPanel, TCollectionItem)
 public:
  void Create(TCollection* collection) override;
  void Assign(TPersistent* source) override;
  std::string GetDisplayName() override;
  using Inherited::Changed;

  TdxCustomStatusBar* StatusBar() const;
  bool IsLast() const;  // of all, hidden ones too

  // --- Style ---
  std::string PanelStyleClassName() const;
  void SetPanelStyleClassName(const std::string& value);
  void SetPanelStyleClass(ClassRef<TdxStatusBarPanelStyle> value);
  TdxStatusBarPanelStyle* PanelStyle() const { return style_; }
  void SetPanelStyle(TdxStatusBarPanelStyle* value);
  virtual void PanelStyleChanged() { Changed(false); }

  // --- Width ---
  int Width();
  void SetWidth(int value);
  int MinWidth() { return minWidthAssigned_ && IsSizable() ? minWidth_ : GetDefaultMinWidth(); }
  void SetMinWidth(int value);
  // A panel that is not fixed shares the room that is left. One whose style knows its width is
  // fixed whatever it was told.
  bool Fixed() const { return fixed_ || !IsSizable(); }
  bool IsToldFixed() const { return fixed_; }
  void SetFixed(bool value) { Put(fixed_, value); }
  virtual int GetDefaultMinWidth();
  virtual int GetDefaultWidth();
  // With the borders and the size grip.
  virtual int GetLayoutMinWidth() { return AdjustLayoutWidth(MinWidth()); }
  virtual int GetLayoutWidth() { return AdjustLayoutWidth(Width()); }

  // --- Look ---
  TdxStatusBarPanelBevel Bevel() const { return bevel_; }
  void SetBevel(TdxStatusBarPanelBevel value) { Put(bevel_, value); }
  TBiDiMode BiDiMode() const { return biDiMode_; }
  void SetBiDiMode(TBiDiMode value);
  bool ParentBiDiMode() const { return parentBiDiMode_; }
  void SetParentBiDiMode(bool value);
  void FollowBiDiMode();  // of the bar, unless the panel has its own
  const std::string& Text() const { return text_; }
  void SetText(const std::string& value) { Put(text_, value); }
  bool Visible() const { return visible_; }
  void SetVisible(bool value);

  virtual void DoClick() { OnClick(this); }
  virtual void DoDblClick() { OnDblClick(this); }
  TNotifyEvent PanelStyleEvents;  // for a form designer
  TNotifyEvent OnClick;
  TNotifyEvent OnDblClick;
  TdxStatusBarDrawPanelEvent OnDrawPanel;

 protected:
  void Destroy() override;
  virtual void CreatePanelStyle();
  virtual void DestroyPanelStyle();
  virtual int AdjustLayoutWidth(int width);
  virtual void RestoreDefaults();

 private:
  template <class T>
  void Put(T& field, const T& value) {
    if (Store(field, value)) Changed(false);
  }
  void Take(TdxStatusBarPanel* other);
  bool IsSizable() const;
  bool HasOwnBiDiMode() const { return !parentBiDiMode_; }
  bool HasOwnWidth() const { return widthAssigned_; }
  bool HasOwnMinWidth() const { return minWidthAssigned_; }

  ClassRef<TdxStatusBarPanelStyle> styleClass_;
  TdxStatusBarPanelStyle* style_ = nullptr;
  std::string text_;
  int minWidth_ = 20;
  int width_ = 50;
  bool minWidthAssigned_ = false;
  bool widthAssigned_ = false;
  bool fixed_ = true;
  bool visible_ = true;
  bool parentBiDiMode_ = true;
  TBiDiMode biDiMode_ = bdLeftToRight;
  TdxStatusBarPanelBevel bevel_ = dxpbLowered;
};

class TdxStatusBarPanels : public TCollection {
  CLASS(TdxStatusBarPanels, TCollection)
 public:
  using Inherited::Create;
  virtual void Create(TdxCustomStatusBar* statusBar);
  TPersistent* GetOwner() override;
  TdxCustomStatusBar* StatusBar() const { return statusBar_; }
  TdxStatusBarPanel* Panel(int index) const { return static_cast<TdxStatusBarPanel*>(Item(index)); }
  TdxStatusBarPanel* Add() { return static_cast<TdxStatusBarPanel*>(Inherited::Add()); }
  std::vector<TdxStatusBarPanelStyle*> Styles() const;

 protected:
  void Update(TCollectionItem* item) override;

 private:
  TdxCustomStatusBar* statusBar_ = nullptr;
};
