#pragma once

#include "Store.h"
#include "TFont.h"
#include "TdxStatusBarPanel.h"

class TcxRegisteredClasses;
class TdxStatusBarPainter;

// What a panel of a status bar shows.
class TdxStatusBarPanelStyle : public TPersistent {
  CLASS(TdxStatusBarPanelStyle, TPersistent)
 public:
  void Create() override { Create(nullptr); }
  virtual void Create(TdxStatusBarPanel* panel);
  void Assign(TPersistent* source) override;
  TPersistent* GetOwner() override { return panel_; }

  TdxStatusBarPanel* Panel() const { return panel_; }
  TdxCustomStatusBar* StatusBar() const { return panel_ ? panel_->StatusBar() : nullptr; }
  ClassRef<TdxStatusBarPainter> Painter() const;

  TAlignment Alignment() const { return alignment_; }
  void SetAlignment(TAlignment value) { Put(alignment_, value); }
  TColor Color() { return colorAssigned_ ? color_ : GetDefaultColor(); }
  void SetColor(TColor value);
  TFont* Font() const { return font_; }
  void SetFont(TFont* value) { font_->Assign(value); }
  bool ParentFont() const { return parentFont_; }
  void SetParentFont(bool value);

  // A panel that cannot be sized is as wide as its content.
  virtual bool IsSizable() { return true; }
  virtual int GetContentMinWidth() { return 20; }
  virtual bool DrawsOwnBorders() { return false; }
  virtual bool NeedsRibbonStatusBar() { return false; }
  virtual TColor GetDefaultColor();
  virtual void AdjustTextColor(TColor& color, bool active);
  virtual void DrawContent(TcxCanvas* canvas, TRect rect, ClassRef<TdxStatusBarPainter> painter);
  // Leaves the size grip free.
  virtual void ExcludeSizeGrip(TRect& rect);

  virtual void BoundsChanged(const TRect& bounds) {}
  virtual void UpdateSubControls() {}
  virtual void ParentFontChanged();
  virtual void Loaded() {}

 protected:
  void Destroy() override;
  virtual void StyleChanged();
  virtual void AssignFrom(TdxStatusBarPanelStyle* source);
  virtual void RestoreDefaults();
  template <class T>
  void Put(T& field, const T& value) {
    if (Store(field, value)) StyleChanged();
  }

  bool HasOwnColor() const { return colorAssigned_; }
  bool HasOwnFont() const { return !parentFont_; }

 private:
  void OwnFontChanged(TObject* sender);

  TdxStatusBarPanel* panel_ = nullptr;
  TFont* font_ = nullptr;
  TColor color_ = clBtnFace;
  bool colorAssigned_ = false;
  bool parentFont_ = true;
  bool takingFont_ = false;
  TAlignment alignment_ = taLeftJustify;
};

// The styles that a panel can have, each with a description. A stored panel names its style.
TcxRegisteredClasses* RegisteredStatusBarPanelStyles();
ClassRef<TdxStatusBarPanelStyle> FindStatusBarPanelStyle(std::string_view className);
