#include "TdxCustomStatusBar.h"

#include "FinishTyping.h"
#include "ImageListField.h"
#include "Living.h"
#include "Office11Colors.h"
#include "Store.h"
#include "TChangeLink.h"
#include "TCustomForm.h"
#include "TFont.h"
#include "THintAction.h"
#include "TImageList.h"
#include "TdxStatusBarPainter.h"
#include "TdxStatusBarTextPanelStyle.h"
#include "TdxStatusBarViewInfo.h"
#include "cxGeometry.h"

ClassRef<TdxStatusBarPainter> StatusBarSkinPainterClass;

void TdxCustomStatusBar::Create(TComponent* owner) {
  painter_ = TdxStatusBarStandardPainter::Class();
  Inherited::Create(owner);
  viewInfo_ = CreateViewInfo();
  RemoveStyle(csSetCaption);
  for (const auto flag : {csCaptureMouse, csClickEvents, csOpaque, csDoubleClicks}) AddStyle(flag);
  SetDoubleBuffered(true);
  SetColor(clBtnFace);
  SetHeight(20);
  SetAlign(alBottom);
  SetParentFont(false);
  panels_ = CreatePanels();
  imageChangeLink_ = New<TChangeLink>();
  imageChangeLink_->OnChange = TNotifyEvent::Of<&TdxCustomStatusBar::ImagesChanged>(this);
  themeNotificator_ = New<TdxThemeChangedNotificator>();
  themeNotificator_->OnThemeChanged = Event<void()>::Of<&TdxCustomStatusBar::ThemeChanged>(this);
  AcquireOffice11Scheme();
  holdsScheme_ = true;
  PainterChanged();
}

void TdxCustomStatusBar::Destroy() {
  if (holdsScheme_) ReleaseOffice11Scheme();
  Free(themeNotificator_);
  SetImages(nullptr);
  Free(imageChangeLink_);
  Free(panels_);
  Free(viewInfo_);
}

TdxStatusBarPanels* TdxCustomStatusBar::CreatePanels() {
  return New<TdxStatusBarPanels>(this);
}

TdxStatusBarViewInfo* TdxCustomStatusBar::CreateViewInfo() {
  return New<TdxStatusBarViewInfo>(this);
}

void TdxCustomStatusBar::Loaded() {
  Inherited::Loaded();
  for (TdxStatusBarPanelStyle* style : Living(panels_->Styles())) style->Loaded();
  if (!IsDestroying()) Calculate();
}

void TdxCustomStatusBar::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation == opRemove && component == images_) SetImages(nullptr);
}

// --- Settings ---

void TdxCustomStatusBar::SetBorderWidth(int value) {
  if (Store(borderWidth_, std::max(value, 0))) Recalculate();
}

void TdxCustomStatusBar::SetImages(TCustomImageList* value) {
  AssignImageListField(value, images_, imageChangeLink_, this);
  Recalculate();
}

void TdxCustomStatusBar::SetSizeGrip(bool value) {
  if (Store(sizeGrip_, value)) Recalculate();
}

void TdxCustomStatusBar::SetPainterKind(TdxStatusBarPainterKind value) {
  if (Store(painterKind_, value)) PainterChanged();
}

ClassRef<TdxStatusBarPanelStyle> TdxCustomStatusBar::GetDefaultPanelStyleClass() {
  return TdxStatusBarTextPanelStyle::Class();
}

bool TdxCustomStatusBar::CanAcceptPanelStyle(ClassRef<TdxStatusBarPanelStyle> styleClass) {
  return !styleClass || !styleClass->NeedsRibbonStatusBar();
}

// --- Painter ---

void TdxCustomStatusBar::PainterChanged() {
  InitPainterClass();
  Recalculate();
}

void TdxCustomStatusBar::InitPainterClass() {
  themed_ = ThemeAvailable(tcStatus);
  painter_ = GetPainterClass();
}

TdxStatusBarPainterKind TdxCustomStatusBar::GetPainterKind() {
  if (painterKind_ != spkUseLookAndFeel) return painterKind_;
  if (LookAndFeel()->NativeStyle() && themed_) return spkXP;
  switch (LookAndFeel()->Kind()) {
    case lfUltraFlat:
      return spkFlat;
    case lfOffice11:
      return spkOffice11;
    default:
      return spkStandard;
  }
}

ClassRef<TdxStatusBarPainter> TdxCustomStatusBar::GetPainterClass() {
  if (painterKind_ == spkUseLookAndFeel && StatusBarSkinPainterClass &&
      LookAndFeel()->SkinPainter())
    return StatusBarSkinPainterClass;
  switch (GetPainterKind()) {
    case spkFlat:
      return TdxStatusBarFlatPainter::Class();
    case spkOffice11:
      return TdxStatusBarOffice11Painter::Class();
    case spkXP:
      if (themed_) return TdxStatusBarXPPainter::Class();
      break;
    default:
      break;
  }
  return TdxStatusBarStandardPainter::Class();
}

void TdxCustomStatusBar::LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) {
  Inherited::LookAndFeelChanged(sender, changed);
  PainterChanged();
}

void TdxCustomStatusBar::FontChanged() {
  Inherited::FontChanged();
  if (!panels_) return;
  for (TdxStatusBarPanelStyle* style : Living(panels_->Styles())) style->ParentFontChanged();
}

// --- Layout ---

void TdxCustomStatusBar::Recalculate() {
  const Alive alive(this);
  if (!IsDestroying() && panels_) Calculate();
  if (alive) Invalidate();
}

void TdxCustomStatusBar::Calculate() {
  viewInfo_->Calculate(RectInsideMargins(GetClientBounds(), painter_->GetBorderSizes(this)));
}

void TdxCustomStatusBar::Resize() {
  Inherited::Resize();
  Recalculate();
}

TdxStatusBarPanel* TdxCustomStatusBar::GetPanelAt(int x, int y) {
  for (const TdxStatusBarPanelViewInfo& each : viewInfo_->Panels())
    if (PtInRect(each.bounds, {x, y})) return each.panel.Get();
  return nullptr;
}

TPoint TdxCustomStatusBar::ClientToParentPoint(TPoint point, TWinControl* parent) {
  if (!parent) parent = Parent();
  if (!parent) throw EInvalidOperation("Control '" + Name() + "' has no parent window");
  for (TControl* at = this; at != parent; at = at->Parent()) {
    if (!at) throw EInvalidOperation("Parent given is not a parent of '" + Name() + "'");
    if (at->Parent()) point = {point.X + at->Left(), point.Y + at->Top()};
  }
  return point;
}

bool TdxCustomStatusBar::IsSizeGripVisible() {
  TCustomForm* form = sizeGrip_ ? GetParentForm(this) : nullptr;
  if (!form || form->WindowState() != wsNormal) return false;
  if (form->BorderStyle() != bsSizeable && form->BorderStyle() != bsSizeToolWin) return false;
  const TPoint corner = ClientToParentPoint({Width(), Height()}, form);
  return corner.X == form->ClientWidth() && corner.Y >= form->ClientHeight();
}

bool TdxCustomStatusBar::IsInSizeGrip(TPoint point) {
  const TSize size = painter_->GetSizeGripSize();
  const TRect client = GetClientBounds();
  return PtInRect(
      {client.Right - size.cx - 2, client.Bottom - size.cy - 2, client.Right, client.Bottom},
      point);
}

// --- Painting ---

void TdxCustomStatusBar::Paint() {
  Inherited::Paint();
  TRect rect = GetClientBounds();
  painter_->DrawBorder(this, Canvas(), rect);
  Canvas()->IntersectClipWithRect(rect);
  const bool gripFirst = painter_->SizeGripPaintedFirst();
  if (gripFirst) DrawSizeGrip(rect);
  DrawPanels(rect);
  if (!gripFirst) DrawSizeGrip(rect);
}

void TdxCustomStatusBar::DrawSizeGrip(const TRect& rect) {
  if (!IsSizeGripVisible()) return;
  const bool overlapped = !viewInfo_->Panels().empty() && viewInfo_->SizeGripOverlapped();
  painter_->DrawSizeGrip(this, Canvas(), overlapped, rect);
}

void TdxCustomStatusBar::DrawPanels(const TRect& rect) {
  // Handlers that draw may lay out anew.
  const std::vector<TdxStatusBarPanelViewInfo> panels = viewInfo_->Panels();
  if (panels.empty()) return painter_->DrawEmptyPanel(this, Canvas(), rect);
  for (const TdxStatusBarPanelViewInfo& each : panels) {
    if (each.panel) painter_->DrawPanel(this, each.panel.Get(), each.bounds, Canvas());
    if (IsDying()) return;
    if (!each.separator.IsEmpty()) painter_->DrawPanelSeparator(this, Canvas(), each.separator);
  }
}

// --- Messages ---

void TdxCustomStatusBar::Dispatch(TMessage& message) {
  Inherited::Dispatch(message);
  if (IsDestroying()) return;
  switch (message.Msg) {
    case CM_ACTSONPRESS: {
      const TPoint point = ParamToPoint(message.LParam);
      const TdxStatusBarPanel* const panel = GetPanelAt(point.X, point.Y);
      if (panel && (panel->OnClick || panel->OnDblClick)) message.Result = 1;
      return;
    }
    case WM_NCHITTEST:
      if (!IsDesigning() && IsSizeGripVisible() &&
          IsInSizeGrip(ScreenToClient(ParamToPoint(message.LParam))))
        message.Result = HTBOTTOMRIGHT;
      return;
    case CM_BIDIMODECHANGED:
      if (!HandleAllocated()) return;
      for (int i = 0; i < panels_->Count(); ++i) panels_->Panel(i)->FollowBiDiMode();
      return Recalculate();
    case CM_SYSCOLORCHANGE:
      ReloadOffice11Scheme();
      return Recalculate();
    case CM_COLORCHANGED:
    case CM_PARENTFONTCHANGED:
    case CM_WININICHANGE:
      return Recalculate();
    case CM_ENABLEDCHANGED:
      return Invalidate();
    default:
      return;
  }
}

void TdxCustomStatusBar::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseDown(button, shift, x, y);
  if (IsDying() || button != mbLeft || !shift.Has(ssDouble)) return;
  if (TdxStatusBarPanel* panel = GetPanelAt(x, y)) panel->DoDblClick();
}

void TdxCustomStatusBar::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseUp(button, shift, x, y);
  if (IsDying() || button != mbLeft) return;
  if (TdxStatusBarPanel* panel = GetPanelAt(x, y)) panel->DoClick();
}

// --- Hints ---

bool TdxCustomStatusBar::DoHint() {
  if (!OnHint) return false;
  OnHint(this);
  return true;
}

bool TdxCustomStatusBar::ExecuteAction(TBasicAction* action) {
  auto* hint = Cast<THintAction>(action);
  TdxStatusBarPanel* target = nullptr;
  if (hint && !IsDesigning())
    for (TdxStatusBarPanelStyle* style : panels_->Styles())
      if (auto* text = Cast<TdxStatusBarTextPanelStyle>(style); text && text->AutoHint())
        target = text->Panel();
  if (!target) return Inherited::ExecuteAction(action);
  const Alive alive(this);
  const ObjectLink link(target);
  if (DoHint()) return alive && Inherited::ExecuteAction(action);
  if (link) link->SetText(hint->Hint());
  return true;
}
