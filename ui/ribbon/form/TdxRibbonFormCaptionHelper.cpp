#include "TdxRibbonFormCaptionHelper.h"

#include <algorithm>

#include "Input.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "Store.h"
#include "SystemMetrics.h"
#include "TcxWindowProcController.h"
#include "TdxRibbonHostForm.h"

namespace {

bool Contains(HRGN region, TPoint point) {
  return region && TcxRegion(region).Contains(point);
}

}  // namespace

void TdxRibbonFormCaptionHelper::Create(TcxControl* ribbon) {
  Inherited::Create();
  ribbon_ = ribbon;
  painter_ = Supports<IdxRibbonFormNonClientPainter>(ribbon);
  hook_ = GetWindowProcController()->AddWindowProcForControl(
      ribbon, TWndMethod::Of<&TdxRibbonFormCaptionHelper::CaptionWndProc>(this));
}

void TdxRibbonFormCaptionHelper::Destroy() {
  StopMouseTracking(this);
  // It has lost its link to this already.
  if (hostForm_) hostForm_->RecalcFormFrame();
  if (GetWindowProcController()) GetWindowProcController()->RemoveWindowProc(hook_);
}

// --- Places ---

bool TdxRibbonFormCaptionHelper::IsActive() const {
  return hostForm_ && hostForm_->CaptionHelper() == this && hostForm_->IsCaptionHelperActive();
}

void TdxRibbonFormCaptionHelper::SetForm(TdxRibbonHostForm* value) {
  hostForm_ = value;
}

bool TdxRibbonFormCaptionHelper::IsUsable() const {
  return ribbon_->HandleAllocated() && !ribbon_->IsIn(csLoading) && form_.handle && IsActive();
}

void TdxRibbonFormCaptionHelper::SetFormData(const TdxRibbonFormCaptionData& value) {
  if (Store(form_, value)) RefreshCaption();
}

void TdxRibbonFormCaptionHelper::SetBorderIcons(TBorderIcons value) {
  borderIcons_ = value;
  SetMouseState(cbkNone, cbkNone);
  RefreshCaption();
}

void TdxRibbonFormCaptionHelper::RefreshCaption() {
  if (!IsUsable()) return;
  const TRect client = FormClientRect();
  const TRect frame = painter_->GetFormBorders();
  // Of a maximized form its edges lie outside of the screen.
  captionBounds_ = {client.Left - frame.Left, client.Top - frame.Top, client.Right + frame.Right,
                    client.Top - frame.Top + GetCaptionHeight()};
  CalculateSystemButtons();
  CalculateIcon();
  CalculateTextBounds();
}

TRect TdxRibbonFormCaptionHelper::GetFormBorders() {
  return form_.state == wsMaximized ? TRect() : painter_->GetFormBorders();
}

TRect TdxRibbonFormCaptionHelper::FormClientRect() const {
  return form_.handle ? GetClientRect(form_.handle) : ribbon_->ClientRect();
}

bool TdxRibbonFormCaptionHelper::IsShown(TdxCaptionButtonKind kind) const {
  return kind != cbkNone && borderIcons_.Has(static_cast<TBorderIcon>(kind - 1));
}

const TRect& TdxRibbonFormCaptionHelper::ButtonBounds(TdxCaptionButtonKind kind) const {
  return buttons_[kind];
}

void TdxRibbonFormCaptionHelper::CalculateSystemButtons() {
  const bool isSmall = form_.borderStyle == bsToolWindow || form_.borderStyle == bsSizeToolWin;
  const int width = GetSystemMetrics(isSmall ? SM_CXSMSIZE : SM_CXSIZE);
  const int height = GetSystemMetrics(isSmall ? SM_CYSMSIZE : SM_CYSIZE);
  const int rest = GetCaptionHeight() - height;
  const int right = FormClientRect().Right;
  TRect slot{right - width, rest - rest / 2, right, GetCaptionHeight() - rest / 2};
  buttonsArea_ = slot;
  buttons_ = {};
  for (const TdxCaptionButtonKind kind : kPlacementOrder) {
    if (!IsShown(kind)) continue;
    buttons_[kind] = slot;
    buttonsArea_.Left = slot.Left;
    OffsetRect(slot, -width, 0);
  }
}

TRect TdxRibbonFormCaptionHelper::GetSystemMenuBounds() {
  return {0, 0, GetSystemMetrics(SM_CYSIZE) + 2, GetCaptionHeight() - 2};
}

void TdxRibbonFormCaptionHelper::CalculateIcon() {
  systemMenuArea_ = iconBounds_ = {};
  const bool hasIcon = form_.borderStyle == bsSingle || form_.borderStyle == bsSizeable;
  if (!hasIcon || !(GetWindowStyle(form_.handle) & WS_SYSMENU)) return;
  systemMenuArea_ = GetSystemMenuBounds();
  const int size = GetSystemMetrics(SM_CYSMICON);
  iconBounds_ = Bounds(2, (systemMenuArea_.Height() - size) / 2, size, size);
}

void TdxRibbonFormCaptionHelper::CalculateTextBounds() {
  const TRect client = FormClientRect();
  const bool hasButtons = std::ranges::any_of(
      kPlacementOrder, [this](TdxCaptionButtonKind kind) { return IsShown(kind); });
  textBounds_ = {iconBounds_.Right, client.Top + 1, hasButtons ? buttonsArea_.Left : client.Right,
                 GetCaptionHeight()};
}

TcxRegion TdxRibbonFormCaptionHelper::CreateWindowRegion() const {
  constexpr int corner = 9;
  const TRect& form = form_.bounds;
  // A region lies inside of its outline.
  const TRect outline{-1, -1, form.Width() + 1, form.Height() + 1};
  if (!form_.IsThinFramed()) return TcxRegion::RoundRect(outline, corner, corner);
  // Only the upper corners.
  TcxRegion region = TcxRegion::RoundRect({-1, -1, outline.Right, 2 * corner}, corner, corner);
  region.CombineWith(TcxRegion({0, corner, form.Width(), form.Height()}), roAdd);
  return region;
}

// --- Drawing ---

void TdxRibbonFormCaptionHelper::DrawCaption(TcxCanvas* canvas) {
  if (!IsUsable()) return;
  {
    const ScopedDC saved(canvas);
    canvas->IntersectClipWithRect(captionBounds_);
    painter_->DrawRibbonFormCaption(canvas, captionBounds_, form_, painter_->GetFormCaptionText());
    DrawSystemButtons(canvas);
  }
  canvas->ExcludeRectFromClip(captionBounds_);
}

void TdxRibbonFormCaptionHelper::DrawFormFrame(TcxCanvas* canvas) {
  painter_->DrawRibbonFormBorders(canvas, form_, GetFormBorders());
}

CaptionButtonState TdxRibbonFormCaptionHelper::StateOf(TdxCaptionButtonKind kind) const {
  const bool isHot = hot_ == kind;
  if (!form_.active) return isHot ? CaptionButtonState::InactiveHot : CaptionButtonState::Inactive;
  if (!isHot || (pressed_ != cbkNone && pressed_ != kind)) return CaptionButtonState::Normal;
  return pressed_ == kind ? CaptionButtonState::Pressed : CaptionButtonState::Hot;
}

CaptionGlyph TdxRibbonFormCaptionHelper::GlyphOf(TdxCaptionButtonKind kind) const {
  switch (kind) {
    case cbkMinimize:
      return form_.state == wsMinimized ? CaptionGlyph::Restore : CaptionGlyph::Minimize;
    case cbkMaximize:
      return form_.state == wsMaximized ? CaptionGlyph::Restore : CaptionGlyph::Maximize;
    case cbkHelp:
      return CaptionGlyph::Help;
    default:
      return CaptionGlyph::Close;
  }
}

void TdxRibbonFormCaptionHelper::DrawSystemButtons(TcxCanvas* canvas) {
  for (const TdxCaptionButtonKind kind : kPlacementOrder)
    if (IsShown(kind))
      painter_->DrawRibbonFormCaptionButton(canvas, buttons_[kind], StateOf(kind), GlyphOf(kind));
}

// --- Mouse ---

TPoint TdxRibbonFormCaptionHelper::ToRibbon(TPoint screen) const {
  TPoint point = ribbon_->ScreenToClient(screen);
  // A corner of the screen is the easiest place to hit.
  if (form_.state == wsMaximized && point.Y >= 0) point.Y = std::max(point.Y, buttonsArea_.Top);
  return point;
}

bool TdxRibbonFormCaptionHelper::IsInCaption(TPoint screen) {
  if (!IsUsable()) return false;
  const TPoint point = ribbon_->ScreenToClient(screen);
  return PtInRect(captionBounds_, point) &&
         !Contains(painter_->CreateApplicationButtonRegion(), point) &&
         !Contains(painter_->CreateContextsRegion(), point);
}

TdxCaptionButtonKind TdxRibbonFormCaptionHelper::GetButtonAt(TPoint point) const {
  for (const TdxCaptionButtonKind kind : kPlacementOrder)
    if (IsShown(kind) && PtInRect(buttons_[kind], point)) return kind;
  return cbkNone;
}

int TdxRibbonFormCaptionHelper::CaptionHitTest(TPoint screen) {
  const TPoint point = ToRibbon(screen);
  if (GetButtonAt(point) != cbkNone) return HTNOWHERE;
  return PtInRect(systemMenuArea_, point) ? HTSYSMENU : HTCAPTION;
}

void TdxRibbonFormCaptionHelper::SetMouseState(TdxCaptionButtonKind hot,
                                               TdxCaptionButtonKind pressed) {
  if (hot_ == hot && pressed_ == pressed) return;
  hot_ = hot;
  pressed_ = pressed;
  if (IsUsable()) ribbon_->InvalidateControlRect(buttonsArea_);
}

void TdxRibbonFormCaptionHelper::CaptionMouseMove(TPoint screen) {
  if (!IsUsable()) return;
  const TdxCaptionButtonKind button = GetButtonAt(ToRibbon(screen));
  if (button != cbkNone) StartMouseTracking(ribbon_, buttonsArea_, this);
  SetMouseState(button, pressed_);
}

bool TdxRibbonFormCaptionHelper::CaptionMouseDown(TPoint screen) {
  if (!IsUsable()) return false;
  const TdxCaptionButtonKind button = GetButtonAt(ToRibbon(screen));
  if (button == cbkNone) return PtInRect(buttonsArea_, ToRibbon(screen));
  SetCapture(form_.handle);
  SetMouseState(button, button);
  return true;
}

std::uint32_t TdxRibbonFormCaptionHelper::CommandOf(TdxCaptionButtonKind kind) const {
  switch (kind) {
    case cbkMinimize:
      return form_.state == wsMinimized ? SC_RESTORE : SC_MINIMIZE;
    case cbkMaximize:
      return form_.state == wsMaximized ? SC_RESTORE : SC_MAXIMIZE;
    case cbkHelp:
      return SC_CONTEXTHELP;
    default:
      return SC_CLOSE;
  }
}

bool TdxRibbonFormCaptionHelper::CaptionMouseUp(TPoint screen, TMouseButton button) {
  if (!IsUsable()) return false;
  const TPoint point = ToRibbon(screen);
  if (button == mbRight) {
    if (PtInRect(buttonsArea_, point) || !(GetWindowStyle(form_.handle) & WS_SYSMENU)) return false;
    SendMessage(form_.handle, DXM_SHOWSYSTEMMENU);
    return true;
  }
  if (button != mbLeft || pressed_ == cbkNone) return false;
  const TdxCaptionButtonKind pressed = pressed_;
  const TdxCaptionButtonKind released = GetButtonAt(point);
  if (released == pressed) PostMessage(form_.handle, WM_SYSCOMMAND, CommandOf(pressed));
  // The window goes, or its buttons move away from the mouse.
  SetMouseState(released == pressed ? cbkNone : released, cbkNone);
  if (GetCapture() == form_.handle) ReleaseCapture();
  return true;
}

void TdxRibbonFormCaptionHelper::CancelPress() {
  SetMouseState(hot_, cbkNone);
}

// --- The ribbon's messages ---

void TdxRibbonFormCaptionHelper::CaptionWndProc(TMessage& message) {
  TcxWindowProcLinkedObject* const hook = hook_;
  switch (message.Msg) {
    case WM_SIZE:
      RefreshCaption();
      break;
    case WM_SHOWWINDOW:
      SetMouseState(cbkNone, cbkNone);
      if (message.WParam) RefreshCaption();
      break;
    case WM_NCHITTEST:
      // The form answers for its caption.
      if (GetCapture() || !IsInCaption(ParamToPoint(message.LParam))) break;
      message.Result = HTTRANSPARENT;
      return;
    case CM_VISIBLECHANGED:
      CallPreviousWindowProc(hook, message);
      if (IsDying()) return;
      if (hostForm_) hostForm_->RecalcFormFrame();
      return;
  }
  CallPreviousWindowProc(hook, message);
}
