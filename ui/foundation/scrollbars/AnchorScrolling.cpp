#include "AnchorScrolling.h"

#include <cstdlib>

#include "Guards.h"
#include "Input.h"
#include "LibraryCursors.h"
#include "MessageLoop.h"
#include "ObjectLink.h"
#include "Regions.h"
#include "TBitmap.h"
#include "TScreen.h"
#include "TcxControl.h"

namespace {

constexpr int kTick = 20;  // milliseconds
constexpr int kTopSpeed = 12;
constexpr std::uintptr_t kTimer = 1;

// The round picture that marks the anchor.
class TAnchorMark : public TCustomControl {
  CLASS(TAnchorMark, TCustomControl)
 public:
  using TCustomControl::Create;
  virtual void Create(const char* picture, TPoint center, HWND owner) {
    CreateParented(owner);
    picture_ = New<TBitmap>();
    picture_->LoadFromResourceName(picture);
    const int size = Size();
    SetBounds(center.X - size / 2, center.Y - size / 2, size, size);
    SetWindowRgn(Handle(), CreateEllipticRgn(0, 0, size + 1, size + 1), false);
    SetWindowPos(Handle(), {}, 0, 0, 0, 0,
                 SWP_NOSIZE | SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_SHOWWINDOW);
  }
  int Size() const { return picture_->Width(); }

 protected:
  void FreeParts() override {
    Free(picture_);
  }
  void CreateParams(TCreateParams& params) override {
    Inherited::CreateParams(params);
    params.Style = WS_POPUP;
    params.ExStyle = WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE;
  }
  void Paint() override {
    Canvas()->Draw(0, 0, picture_);
    Canvas()->Pen()->SetColor(clWindowText);
    Canvas()->Brush()->SetStyle(bsClear);
    Canvas()->Ellipse(0, 0, Size(), Size());
  }

 private:
  TBitmap* picture_ = nullptr;
};

class AnchorScrolling {
 public:
  AnchorScrolling(TcxControl* control, TPoint anchor)
      : control_(control),
        window_(control->Handle()),
        horizontal_(control->IsHScrollBarVisible()),
        vertical_(control->IsVScrollBarVisible()),
        anchor_(anchor),
        mouse_(anchor_),
        mark_(MakeOwned<TAnchorMark>(Picture(), anchor_, GetTopLevelWindow(window_))),
        formerCursor_(Screen()->Cursor()) {}

  void Run() {
    ShowCursor();
    SetCapture(window_);
    SetTimer(mark_->Handle(), kTimer, kTick);
    Finally(
        [&] {
          while (GetCapture() == window_ && HandleNext()) {
          }
        },
        [&] {
          if (GetCapture() == window_) ReleaseCapture();
          KillTimer(mark_->Handle(), kTimer);
          Screen()->SetCursor(formerCursor_);
        });
  }

 private:
  const char* Picture() const {
    if (!horizontal_) return "CX_VERSCROLLBITMAP";
    return vertical_ ? "CX_FULLSCROLLBITMAP" : "CX_HORSCROLLBITMAP";
  }

  // False when scrolling ends.
  bool HandleNext() {
    TMsg message;
    const int found = GetMessage(message);
    if (found < 0) return false;
    if (found == 0) {
      PostQuitMessage(static_cast<int>(message.WParam));
      return false;
    }
    bool goesOn = true;
    switch (message.Message) {
      case WM_TIMER:
        if (message.Window != mark_->WindowHandle()) break;
        Tick();
        return static_cast<bool>(control_);
      case WM_MOUSEMOVE:
        FollowMouse(message.Point);
        break;
      case WM_MBUTTONUP:
        // A click leaves the anchor; a press that has moved ends with its release.
        goesOn = !hasLeftMark_;
        break;
      case WM_KEYDOWN:
      case WM_KEYUP:
        goesOn = message.WParam != VK_ESCAPE;
        break;
      case WM_LBUTTONDOWN:
      case WM_RBUTTONDOWN:
      case WM_MBUTTONDOWN:
      case WM_LBUTTONDBLCLK:
      case WM_RBUTTONDBLCLK:
      case WM_MBUTTONDBLCLK:
      case WM_LBUTTONUP:
      case WM_RBUTTONUP:
      case WM_MOUSEWHEEL:
        return false;
      default:
        break;
    }
    TranslateMessage(message);
    DispatchMessage(message);
    return goesOn && control_;
  }

  void Tick() {
    if (direction_ == dirNone || ++ticks_ % (kTopSpeed + 1 - speed_) != 0) return;
    control_->ScrollByWheelStep(direction_);
    if (control_) control_->Update();
  }

  void FollowMouse(TPoint mouse) {
    if (mouse == mouse_) return;
    mouse_ = mouse;
    const int dx = horizontal_ ? mouse.X - anchor_.X : 0;
    const int dy = vertical_ ? mouse.Y - anchor_.Y : 0;
    const int reach = mark_->Size() / 2;
    const bool upright = std::abs(dy) >= std::abs(dx);
    const int distance = std::abs(upright ? dy : dx) - reach;
    if (distance <= 0) {
      direction_ = dirNone;
    } else {
      hasLeftMark_ = true;
      direction_ = upright ? (dy < 0 ? dirUp : dirDown) : (dx < 0 ? dirLeft : dirRight);
      speed_ = std::min(distance / 5 + 1, kTopSpeed);
    }
    ShowCursor();
  }

  void ShowCursor() const {
    switch (direction_) {
      case dirLeft:
        return Screen()->SetCursor(crcxLeftScroll);
      case dirRight:
        return Screen()->SetCursor(crcxRightScroll);
      case dirUp:
        return Screen()->SetCursor(crcxUpScroll);
      case dirDown:
        return Screen()->SetCursor(crcxDownScroll);
      case dirNone:
        if (!horizontal_) return Screen()->SetCursor(crcxVerScroll);
        return Screen()->SetCursor(vertical_ ? crcxFullScroll : crcxHorScroll);
    }
  }

  ObjectLink<TcxControl> control_;  // any handler may free it
  HWND window_;
  bool horizontal_;
  bool vertical_;
  TPoint anchor_;
  TPoint mouse_;
  Owned<TAnchorMark> mark_;
  TCursor formerCursor_;
  TcxDirection direction_ = dirNone;
  int speed_ = 1;
  int ticks_ = 0;
  bool hasLeftMark_ = false;
};

}  // namespace

void ScrollFromAnchor(TcxControl* control, TPoint anchor) {
  if (control->IsHScrollBarVisible() || control->IsVScrollBarVisible())
    AnchorScrolling(control, anchor).Run();
}
