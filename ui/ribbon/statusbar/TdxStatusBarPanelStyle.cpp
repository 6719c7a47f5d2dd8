#include "TdxStatusBarPanelStyle.h"

#include "Guards.h"
#include "InOneUpdate.h"
#include "TcxRegisteredClasses.h"
#include "TdxCustomStatusBar.h"
#include "TdxStatusBarPainter.h"

void TdxStatusBarPanelStyle::Create(TdxStatusBarPanel* panel) {
  panel_ = panel;
  font_ = New<TFont>();
  font_->OnChange = TNotifyEvent::Of<&TdxStatusBarPanelStyle::OwnFontChanged>(this);
  ParentFontChanged();
}

void TdxStatusBarPanelStyle::Destroy() {
  panel_ = nullptr;
  Free(font_);
}

void TdxStatusBarPanelStyle::Assign(TPersistent* source) {
  auto* other = Cast<TdxStatusBarPanelStyle>(source);
  if (!other || !panel_) return Inherited::Assign(source);
  if (other == this) return;
  TCollection* panels = panel_->Collection();
  InOneUpdate(panels, [&] { AssignFrom(other); });
}

void TdxStatusBarPanelStyle::AssignFrom(TdxStatusBarPanelStyle* source) {
  RestoreDefaults();
  SetAlignment(source->alignment_);
  if (source->colorAssigned_) SetColor(source->color_);
  if (source->parentFont_)
    ParentFontChanged();
  else
    SetFont(source->font_);
}

void TdxStatusBarPanelStyle::RestoreDefaults() {
  alignment_ = taLeftJustify;
  colorAssigned_ = false;
  parentFont_ = true;
  StyleChanged();
}

void TdxStatusBarPanelStyle::StyleChanged() {
  if (panel_) panel_->PanelStyleChanged();
}

ClassRef<TdxStatusBarPainter> TdxStatusBarPanelStyle::Painter() const {
  return StatusBar()->Painter();
}

// --- Look ---

void TdxStatusBarPanelStyle::SetColor(TColor value) {
  if (colorAssigned_ && color_ == value) return;
  colorAssigned_ = true;
  color_ = value;
  StyleChanged();
}

TColor TdxStatusBarPanelStyle::GetDefaultColor() {
  return StatusBar() ? StatusBar()->Color() : clBtnFace;
}

void TdxStatusBarPanelStyle::OwnFontChanged(TObject*) {
  if (!takingFont_) parentFont_ = false;
  StyleChanged();
}

void TdxStatusBarPanelStyle::SetParentFont(bool value) {
  if (Store(parentFont_, value)) ParentFontChanged();
}

void TdxStatusBarPanelStyle::ParentFontChanged() {
  if (!parentFont_ || !StatusBar()) return;
  const ScopedValue taking(takingFont_, true);
  font_->Assign(StatusBar()->Font());
}

void TdxStatusBarPanelStyle::AdjustTextColor(TColor& color, bool active) {
  if (color == clDefault) StatusBar()->AdjustTextColor(color, active);
}

void TdxStatusBarPanelStyle::DrawContent(TcxCanvas* canvas, TRect rect,
                                         ClassRef<TdxStatusBarPainter> painter) {
  painter->DrawPanelBackground(StatusBar(), panel_, rect, canvas);
}

void TdxStatusBarPanelStyle::ExcludeSizeGrip(TRect& rect) {
  if (panel_->IsLast() && StatusBar()->IsSizeGripVisible())
    rect.Right -= Painter()->GetSizeGripSize().cx;
}
