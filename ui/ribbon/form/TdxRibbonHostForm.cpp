#include "TdxRibbonHostForm.h"

#include <algorithm>

#include "Guards.h"
#include "Input.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "SharedCanvases.h"
#include "Store.h"
#include "TPopupMenu.h"
#include "TScreen.h"
#include "WindowPainting.h"
#include "cxGeometry.h"

namespace {

constexpr std::uint32_t kSameOrder = SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE;

// In the order of the system menu.
struct SystemCommand {
  const char* caption;
  std::uint32_t command;
};
constexpr SystemCommand kSystemCommands[] = {{"&Restore", SC_RESTORE},
                                             {"Mi&nimize", SC_MINIMIZE},
                                             {"Ma&ximize", SC_MAXIMIZE},
                                             {"-", 0},
                                             {"&Close", SC_CLOSE}};

}  // namespace

void TdxRibbonHostForm::FreeParts() {
  Free(systemMenu_);
}

// --- Who paints the frame ---

bool TdxRibbonHostForm::IsCaptionHelperActive() const {
  return helper_ && helper_->Ribbon()->Visible() && BorderStyle() != bsNone && !Parent() &&
         !ParentWindow();
}

void TdxRibbonHostForm::SetCaptionHelper(TdxRibbonFormCaptionHelper* value) {
  if (!Store(helper_, value)) return;
  if (value) value->SetForm(this);
  RecalcFormFrame();
}

void TdxRibbonHostForm::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  if (IsCaptionHelperActive()) params.ExStyle |= WS_EX_OWNFRAME;
}

void TdxRibbonHostForm::CreateWnd() {
  // The ribbon may leave while the window is made.
  const bool wasActive = IsCaptionHelperActive();
  Inherited::CreateWnd();
  if (wasActive || IsCaptionHelperActive()) RecalcFormFrame();
}

// In a window that is too low for all, what stands at the bottom reaches up over the caption.
void TdxRibbonHostForm::AlignControls(TControl* control, TRect& rect) {
  Inherited::AlignControls(control, rect);
  if (!IsCaptionHelperActive() || rect.Top <= rect.Bottom) return;
  if (const HWND ribbon = helper_->Ribbon()->WindowHandle()) StackWindow(ribbon, HWND_TOP);
}

void TdxRibbonHostForm::RecalcFormFrame() {
  if (!HandleAllocated() || Parent() || IsIn(csDestroying)) return;
  const MessageScope scope;
  const HWND window = WindowHandle();
  const std::uint32_t others = GetWindowExStyle(window) & ~WS_EX_OWNFRAME;
  SetWindowExStyle(window, IsCaptionHelperActive() ? others | WS_EX_OWNFRAME : others);
  SetWindowPos(window, {}, 0, 0, Width(), Height(), kSameOrder | SWP_FRAMECHANGED);
  UpdateFormData();
  if (IsCaptionHelperActive()) {
    helper_->SetBorderIcons(ShownBorderIcons());
    helper_->Painter()->UpdateFormCaption();
  }
  if (IsDying()) return;
  UpdateWindowRegion();
  RedrawWindow(window, nullptr, {}, RDW_FRAME | RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
}

void TdxRibbonHostForm::UpdateFormData() {
  if (!IsCaptionHelperActive() || !HandleAllocated()) return;
  TdxRibbonFormCaptionData data = helper_->FormData();
  data.active = looksActive_;
  data.borderStyle = BorderStyle();
  data.handle = WindowHandle();
  data.formStyle = FormStyle();
  // A minimized form comes back as it was.
  if (!IsIconic(WindowHandle())) {
    const TRect place = GetWindowRect(WindowHandle());
    data.bounds = {0, 0, place.Width(), place.Height()};
    data.state = IsZoomed(WindowHandle()) ? wsMaximized : wsNormal;
  }
  helper_->SetFormData(data);
}

void TdxRibbonHostForm::UpdateWindowRegion() {
  const bool isRound = IsCaptionHelperActive() && !IsZoomed(WindowHandle());
  if (!isRound && !isShaped_) return;
  isShaped_ = isRound;
  SetWindowRgn(WindowHandle(), isRound ? helper_->CreateWindowRegion().Release() : HRGN(), true);
}

// A form has those that its border style leaves.
TBorderIcons TdxRibbonHostForm::ShownBorderIcons() const {
  const TBorderIcons icons = BorderIcons();
  if (!icons.Has(biSystemMenu)) return {};
  switch (BorderStyle()) {
    case bsToolWindow:
    case bsSizeToolWin:
      return {biSystemMenu};
    case bsDialog:
      return icons.Has(biHelp) ? TBorderIcons{biSystemMenu, biHelp} : TBorderIcons{biSystemMenu};
    default:
      return icons;
  }
}

TRect TdxRibbonHostForm::FrameWidths() const {
  return IsZoomed(WindowHandle()) ? TRect() : helper_->Painter()->GetFormBorders();
}

// --- Painting ---

void TdxRibbonHostForm::PaintNonClientArea() {
  if (IsZoomed(WindowHandle())) return;
  const HDC dc = GetWindowDC(WindowHandle());
  const ScopeExit released([&] { ReleaseDC(WindowHandle(), dc); });
  DrawOn(dc, [&](TcxCanvas* canvas) { helper_->DrawFormFrame(canvas); });
}

void TdxRibbonHostForm::RepaintNonClient() {
  UpdateFormData();
  if (!IsCaptionHelperActive() || !HandleAllocated()) return;
  RedrawWindow(WindowHandle(), nullptr, {}, RDW_FRAME | RDW_INVALIDATE | RDW_NOCHILDREN);
  helper_->Painter()->RepaintNonClientArea();
}

// --- Mouse ---

// HTCLIENT where there is none.
int TdxRibbonHostForm::HitTestEdges(TPoint screen) const {
  constexpr int kTopEdge = 4;  // the caption reaches up to it
  constexpr int kCorner = 16;
  constexpr int kParts[3][3] = {{HTTOPLEFT, HTTOP, HTTOPRIGHT},
                                {HTLEFT, HTCLIENT, HTRIGHT},
                                {HTBOTTOMLEFT, HTBOTTOM, HTBOTTOMRIGHT}};
  const HWND window = WindowHandle();
  if (IsZoomed(window) || !(GetWindowStyle(window) & WS_THICKFRAME)) return HTCLIENT;
  const TRect place = GetWindowRect(window);
  const TRect frame = FrameWidths();
  const TRect inside{place.Left + frame.Left, place.Top + kTopEdge, place.Right - frame.Right,
                     place.Bottom - frame.Bottom};
  if (PtInRect(inside, screen)) return HTCLIENT;
  const auto side = [](int at, int low, int high) {
    return at < low + kCorner ? 0 : at >= high - kCorner ? 2 : 1;
  };
  return kParts[side(screen.Y, place.Top, place.Bottom)][side(screen.X, place.Left, place.Right)];
}

int TdxRibbonHostForm::HitTest(TPoint screen) {
  const int edge = HitTestEdges(screen);
  if (edge != HTCLIENT) return edge;
  return helper_->IsInCaption(screen) ? helper_->CaptionHitTest(screen) : HTCLIENT;
}

// True when nobody else gets the message.
bool TdxRibbonHostForm::HandleCaptionMouse(TMessage& message) {
  const TPoint point = ParamToPoint(message.LParam);
  switch (message.Msg) {
    case WM_NCMOUSEMOVE:
      helper_->CaptionMouseMove(point);
      return false;
    case WM_MOUSEMOVE:
      if (GetCapture() == WindowHandle()) helper_->CaptionMouseMove(ClientToScreen(point));
      return false;
    case WM_NCLBUTTONDOWN:
    case WM_NCLBUTTONDBLCLK:
      if (message.WParam == HTNOWHERE) return helper_->CaptionMouseDown(point);
      if (message.WParam != HTSYSMENU) return false;
      if (message.Msg == WM_NCLBUTTONDBLCLK)
        PostMessage(WindowHandle(), WM_SYSCOMMAND, SC_CLOSE);
      else
        OpenIcon();
      return true;
    case WM_LBUTTONUP:
      return helper_->CaptionMouseUp(ClientToScreen(point), mbLeft);
    case WM_NCRBUTTONUP:
      return helper_->CaptionMouseUp(point, mbRight);
    case WM_CAPTURECHANGED:
      helper_->CancelPress();
      return false;
    default:
      return false;
  }
}

// --- The system menu ---

void TdxRibbonHostForm::ShowSystemMenu(TPoint screen) {
  if (!systemMenu_) {
    systemMenu_ = New<TPopupMenu>(nullptr);
    for (const auto& [caption, command] : kSystemCommands) {
      auto* item = New<TMenuItem>(systemMenu_);
      item->SetCaption(caption);
      item->SetTag(command);
      item->OnClick = TNotifyEvent::Of<&TdxRibbonHostForm::SystemMenuClick>(this);
      systemMenu_->Items()->Add(item);
    }
  }
  const bool isNormal = !IsZoomed(WindowHandle()) && !IsIconic(WindowHandle());
  const TBorderIcons icons = ShownBorderIcons();
  systemMenu_->Items()->Items(0)->SetEnabled(!isNormal);
  systemMenu_->Items()->Items(1)->SetEnabled(icons.Has(biMinimize));
  systemMenu_->Items()->Items(2)->SetEnabled(isNormal && icons.Has(biMaximize));
  systemMenu_->Popup(screen.X, screen.Y);
}

void TdxRibbonHostForm::OpenIcon() {
  ShowSystemMenu(ClientToScreen({0, helper_->GetCaptionHeight()}));
  // A press that closes the menu does not open it again. The second of a double click goes on.
  TMsg message;
  constexpr std::uint32_t kPress = WM_NCLBUTTONDOWN;
  if (!IsDying() && PeekMessage(message, WindowHandle(), kPress, kPress, PM_NOREMOVE) &&
      message.WParam == HTSYSMENU)
    PeekMessage(message, WindowHandle(), kPress, kPress, PM_REMOVE);
}

void TdxRibbonHostForm::SystemMenuClick(TObject* sender) {
  PostMessage(WindowHandle(), WM_SYSCOMMAND,
              static_cast<WPARAM>(static_cast<TMenuItem*>(sender)->Tag()));
}

// --- Messages ---

// Its caption stays whole.
void TdxRibbonHostForm::LimitSize(TMinMaxInfo& info) {
  constexpr int kLeastText = 40;
  const TRect frame = helper_->Painter()->GetFormBorders();
  const int others = helper_->CaptionBounds().Width() - helper_->TextBounds().Width();
  info.MinTrackSize.X = std::max(info.MinTrackSize.X, others + kLeastText);
  info.MinTrackSize.Y =
      std::max(info.MinTrackSize.Y, frame.Top + helper_->GetCaptionHeight() + frame.Bottom);
}

void TdxRibbonHostForm::Dispatch(TMessage& message) {
  if (message.Msg == WM_NCACTIVATE) looksActive_ = message.WParam != 0;
  if (!IsCaptionHelperActive()) return Inherited::Dispatch(message);
  switch (message.Msg) {
    case WM_NCCALCSIZE: {
      TRect& rect = reinterpret_cast<TNcCalcSize*>(message.LParam)->Rect;
      rect = RectInsideMargins(rect, FrameWidths());
      return;
    }
    case WM_NCPAINT:
      return PaintNonClientArea();
    case WM_NCHITTEST:
      message.Result = HitTest(ParamToPoint(message.LParam));
      return;
    case DXM_SHOWSYSTEMMENU:
      return ShowSystemMenu(Mouse.CursorPos());
    case WM_GETMINMAXINFO:
      Inherited::Dispatch(message);
      return LimitSize(*reinterpret_cast<TMinMaxInfo*>(message.LParam));
    case WM_NCACTIVATE:
      Inherited::Dispatch(message);
      return RepaintNonClient();
    case CM_TEXTCHANGED:
      Inherited::Dispatch(message);
      if (IsCaptionHelperActive()) helper_->Painter()->UpdateFormCaption();
      return;
    case WM_SIZE:
      UpdateFormData();
      UpdateWindowRegion();
      if (IsCaptionHelperActive()) helper_->Painter()->UpdateHiddenState();
      if (!IsDying()) Inherited::Dispatch(message);
      return;
    default:
      if (!HandleCaptionMouse(message) && !IsDying()) Inherited::Dispatch(message);
  }
}
