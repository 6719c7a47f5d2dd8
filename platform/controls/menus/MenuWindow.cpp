#include "MenuWindow.h"

#include <algorithm>

#include "Clipping.h"
#include "Desktop.h"
#include "DrawText.h"
#include "EventLoop.h"
#include "Guards.h"
#include "Input.h"
#include "MessageLoop.h"
#include "MousePress.h"
#include "NativeWindow.h"
#include "ObjectLink.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TFont.h"
#include "TImageList.h"
#include "TScreen.h"
#include "Text.h"
#include "Theme.h"

namespace {

constexpr int kPadding = 4;      // around the entries
constexpr int kIconColumn = 30;  // check marks and pictures
constexpr int kTextGap = 28;     // between caption and shortcut
constexpr int kArrowColumn = 20;
constexpr int kSeparatorHeight = 7;
constexpr int kSubMenuDelay = 250;
constexpr int kScrollBand = 18;  // with an arrow, above and below what does not fit
constexpr int kScrollDelay = 60;

// One open menu: draws its entries and knows which is selected.
class TMenuWindow : public TCustomControl {
  CLASS(TMenuWindow, TCustomControl)
 public:
  struct Row {
    ObjectLink<TMenuItem> item;  // timers go on while a menu is open
    TRect rect;
  };
  TMenuItem* root = nullptr;
  std::vector<Row> rows;
  int selected = -1;

  void CreateMenu(TMenuItem* item) {
    root = item;
    Create(nullptr);
    Font()->Assign(Screen()->MenuFont());
    Layout();
  }

  void ShowAt(const MenuPlace& place) {
    const TRect work = MonitorFromRect(place.beside).WorkArea;
    if (Height() > work.Height()) {
      scrolls_ = true;
      SetHeight(work.Height());
      ScrollBy(-kScrollBand);
    }
    int x = place.toTheRight              ? place.beside.Right - 2
            : place.alignment == paRight  ? place.beside.Right - Width()
            : place.alignment == paCenter ? place.beside.Left - Width() / 2
                                          : place.beside.Left;
    int y = place.toTheRight ? place.beside.Top - kPadding : place.beside.Bottom;
    if (x + Width() > work.Right)
      x = place.toTheRight ? place.beside.Left - Width() + 2 : work.Right - Width();
    if (y + Height() > work.Bottom)
      y = place.toTheRight ? work.Bottom - Height() : place.beside.Top - Height();
    SetBounds(std::max(x, work.Left), std::max(y, work.Top), Width(), Height());
    SetWindowPos(Handle(), HWND_TOPMOST, 0, 0, 0, 0,
                 SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE | SWP_SHOWWINDOW);
  }

  int RowAt(TPoint client) const {
    for (std::size_t i = 0; i < rows.size(); ++i)
      if (IsShown(rows[i]) && PtInRect(rows[i].rect, client)) return static_cast<int>(i);
    return -1;
  }

  // A menu that is higher than the screen scrolls by the wheel, by keys, and while the mouse rests
  // on its upper (-1) or lower (+1) arrow.
  int ArrowAt(TPoint client) const {
    if (!scrolls_) return 0;
    return client.Y < ViewTop() ? -1 : client.Y >= ViewBottom() ? +1 : 0;
  }
  void ScrollByRows(int count) { ScrollBy(count * rows.front().rect.Height()); }
  bool Selectable(int row) const {
    if (row < 0 || row >= static_cast<int>(rows.size())) return false;
    const TMenuItem* item = rows[static_cast<std::size_t>(row)].item.Get();
    return item && !item->IsLine();
  }
  TMenuItem* Selected() const {
    return Selectable(selected) ? rows[static_cast<std::size_t>(selected)].item.Get() : nullptr;
  }
  void Select(int row) {
    if (!Selectable(row)) row = -1;
    if (row == selected) return;
    selected = row;
    Invalidate();
  }
  void Select(const TMenuItem* item) {
    for (std::size_t i = 0; i < rows.size(); ++i)
      if (rows[i].item == item) Select(static_cast<int>(i));
  }
  void Step(int direction) {
    const int count = static_cast<int>(rows.size());
    int row = selected;
    for (int i = 0; i < count; ++i) {
      row = row < 0 ? (direction > 0 ? 0 : count - 1) : (row + direction + count) % count;
      if (!Selectable(row)) continue;
      const TRect& rect = rows[static_cast<std::size_t>(row)].rect;
      ScrollBy(std::min(rect.Top - ViewTop(), 0) + std::max(rect.Bottom - ViewBottom(), 0));
      return Select(row);
    }
  }
  TRect RowOnScreen(int row) {
    TRect rect = rows[static_cast<std::size_t>(row)].rect;
    MapWindowPoints(Handle(), {}, rect);
    return rect;
  }

 protected:
  void CreateParams(TCreateParams& params) override {
    Inherited::CreateParams(params);
    params.Style = WS_POPUP | WS_CLIPSIBLINGS;
    params.ExStyle = WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE;
    params.WindowClass.Style = CS_DROPSHADOW;
    params.WndParent = GetActiveWindow();
  }
  void Dispatch(TMessage& message) override {
    if (message.Msg == WM_MOUSEACTIVATE)
      message.Result = MA_NOACTIVATE;
    else if (message.Msg == WM_ERASEBKGND)
      message.Result = 1;
    else
      Inherited::Dispatch(message);
  }

  void Paint() override {
    const HTHEME theme = OpenThemeData("Menu");
    const HDC dc = Canvas()->Handle();
    DrawThemeBackground(theme, dc, MP_POPUP, 1, ClientRect());
    for (std::size_t i = 0; i < rows.size(); ++i)
      if (IsShown(rows[i])) PaintRow(theme, rows[i], static_cast<int>(i) == selected);
    if (!scrolls_) return;
    const HTHEME arrows = OpenThemeData("Spin");
    const auto paintArrow = [&](int part, int top, bool hasMore) {
      DrawThemeBackground(arrows, Canvas()->Handle(), part, hasMore ? 1 : 4,
                          Bounds((Width() - kScrollBand) / 2, top, kScrollBand, kScrollBand));
    };
    paintArrow(SPNP_UP, kPadding, rows.front().rect.Top < ViewTop());
    paintArrow(SPNP_DOWN, ViewBottom(), rows.back().rect.Bottom > ViewBottom());
  }

 private:
  int ViewTop() const { return kPadding + (scrolls_ ? kScrollBand : 0); }
  int ViewBottom() const { return Height() - ViewTop(); }
  bool IsShown(const Row& row) const {
    return row.rect.Top >= ViewTop() && row.rect.Bottom <= ViewBottom();
  }
  void ScrollBy(int distance) {
    if (!scrolls_) return;
    distance = std::min(distance, rows.back().rect.Bottom - ViewBottom());
    distance = std::max(distance, rows.front().rect.Top - ViewTop());
    if (distance == 0) return;
    for (Row& row : rows) OffsetRect(row.rect, 0, -distance);
    Invalidate();
  }

  static std::string ShortcutText(const TMenuItem* item) {
    return ShortCutToText(item->ShortCut());
  }

  TFont* FontOf(const TMenuItem* item) {
    const TFontStyles style = item->Default() ? TFontStyles{fsBold} : TFontStyles{};
    if (Canvas()->Font()->Style() != style) Canvas()->Font()->SetStyle(style);
    return Canvas()->Font();
  }

  void Layout() {
    Canvas()->Font()->Assign(Font());
    const int height = std::max(Canvas()->TextHeight("Wg") + 8, 24);
    int textWidth = 0;
    int keyWidth = 0;
    for (int i = 0; i < root->Count(); ++i) {
      TMenuItem* item = root->Items(i);
      if (!item->Visible()) continue;
      rows.push_back({item, {0, 0, 0, item->IsLine() ? kSeparatorHeight : height}});
      FontOf(item);
      TRect text;
      DrawText(Canvas()->Handle(), item->Caption(), text, DT_SINGLELINE | DT_CALCRECT);
      textWidth = std::max(textWidth, text.Width());
      keyWidth = std::max(keyWidth, Canvas()->TextWidth(ShortcutText(item)));
    }
    const int width = kIconColumn + textWidth + (keyWidth ? kTextGap + keyWidth : 0) + kArrowColumn;
    int y = kPadding;
    for (Row& row : rows) {
      row.rect = Bounds(kPadding, y, width, row.rect.Height());
      y = row.rect.Bottom;
    }
    SetBounds(0, 0, width + 2 * kPadding, y + kPadding);
  }

  void PaintRow(HTHEME theme, const Row& row, bool isSelected) {
    const HDC dc = Canvas()->Handle();
    TMenuItem* item = row.item.Get();
    if (!item) return;
    if (item->IsLine()) {
      DrawThemeBackground(theme, dc, MP_SEPARATOR, 1, row.rect);
      return;
    }
    const int state = !item->Enabled() ? 4 : isSelected ? 2 : 1;
    if (isSelected) DrawThemeBackground(theme, dc, MP_POPUPITEM, 2, row.rect);
    TRect icon = row.rect;
    icon.Right = icon.Left + kIconColumn - 4;
    PaintPicture(theme, item, icon, state);
    COLORREF color = 0;
    GetThemeColor(theme, MP_POPUPITEM, state, TMT_TEXTCOLOR, color);
    FontOf(item)->SetColor(static_cast<TColor>(color));
    Canvas()->Brush()->SetStyle(bsClear);
    const HDC text = Canvas()->Handle();
    TRect caption = row.rect;
    caption.Left += kIconColumn;
    caption.Right -= kArrowColumn;
    DrawText(text, item->Caption(), caption, DT_SINGLELINE | DT_VCENTER);
    DrawText(text, ShortcutText(item), caption,
             DT_SINGLELINE | DT_VCENTER | DT_RIGHT | DT_NOPREFIX);
    if (item->Count() > 0) {
      TRect arrow = row.rect;
      arrow.Left = arrow.Right - kArrowColumn;
      DrawThemeBackground(theme, dc, MP_SUBMENU, state, arrow);
    }
  }

  void PaintPicture(HTHEME theme, TMenuItem* item, const TRect& rect, int state) {
    TCustomImageList* images = item->GetParentMenu() ? item->GetParentMenu()->Images() : nullptr;
    if (item->Checked()) {
      DrawThemeBackground(theme, Canvas()->Handle(), item->RadioItem() ? MP_BULLET : MP_CHECK,
                          state, rect);
    } else if (item->HasBitmap()) {
      TBitmap* bitmap = item->Bitmap();
      Canvas()->Draw(rect.Left + (rect.Width() - bitmap->Width()) / 2,
                     rect.Top + (rect.Height() - bitmap->Height()) / 2, bitmap);
    } else if (images && item->ImageIndex() >= 0 && item->ImageIndex() < images->Count()) {
      images->Draw(Canvas(), rect.Left + (rect.Width() - images->Width()) / 2,
                   rect.Top + (rect.Height() - images->Height()) / 2, item->ImageIndex(),
                   item->Enabled());
    }
  }

  bool scrolls_ = false;
};

bool menuOpen = false;

// Tells whether its window has come up.
class AnotherProgram {
 public:
  bool operator()() const { return wasActive_ && !GetForegroundWindow(); }

 private:
  bool wasActive_ = static_cast<bool>(GetForegroundWindow());
};

// The chain of open menus and the loop that serves them.
class MenuRun : public TObject {
  CLASS(MenuRun, TObject)
 public:
  TMenuItem* Run(TMenuItem* root, const MenuPlace& place,
                 const std::function<bool(int, TPoint)>& move) {
    move_ = move;
    Open(root, place);
    if (place.selectFirst) windows_[0]->Step(+1);
    // The first menu holds the mouse, so that a press anywhere else is heard.
    SetCapture(windows_[0]->Handle());
    const ObjectLink menu(root);
    const AnotherProgram isLeft;
    while (!done_ && menu) {
      TMsg message;
      // A press outside must stay in the queue, so every message is looked at before it is taken.
      if (!PeekMessage(message, {}, 0, 0, PM_NOREMOVE)) {
        if (isLeft()) break;
        WaitMessage();
        continue;
      }
      if (message.Message == WM_QUIT || PressOutside(message)) break;
      PeekMessage(message, message.Window, message.Message, message.Message, PM_REMOVE);
      if (!Handle(message)) DispatchMessage(message);
      if (GetCapture() != windows_[0]->Handle()) break;
    }
    if (GetCapture() == windows_[0]->Handle()) ReleaseCapture();
    return chosen_.Get();
  }

 protected:
  void Destroy() override {
    StopTimer();
    CloseAbove(0);
    Inherited::Destroy();
  }

 private:
  void Open(TMenuItem* item, const MenuPlace& place) {
    auto* window = New<TMenuWindow>(&TMenuWindow::CreateMenu, item);
    windows_.push_back(window);
    window->ShowAt(place);
  }

  void CloseAbove(std::size_t count) {
    while (windows_.size() > count) {
      TMenuWindow* window = windows_.back();
      windows_.pop_back();
      Free(window);
    }
  }

  void OpenSubMenu(TMenuWindow* window, bool selectFirst) {
    TMenuItem* item = window->Selected();
    if (!item || item->Count() == 0 || !item->Enabled()) return;
    const auto level = Level(window);
    if (windows_.size() > level + 1 && windows_[level + 1]->root == item) return;
    CloseAbove(level + 1);
    Open(item, {.beside = window->RowOnScreen(window->selected), .toTheRight = true});
    if (selectFirst) windows_.back()->Step(+1);
  }

  std::size_t Level(TMenuWindow* window) const {
    return static_cast<std::size_t>(std::find(windows_.begin(), windows_.end(), window) -
                                    windows_.begin());
  }

  TMenuWindow* WindowAt(TPoint screen) const {
    for (auto i = windows_.rbegin(); i != windows_.rend(); ++i)
      if (PtInRect(GetWindowRect((*i)->WindowHandle()), screen)) return *i;
    return nullptr;
  }

  bool PressOutside(const TMsg& message) const {
    return IsMousePress(message.Message) && !WindowAt(message.Point);
  }

  void End() { done_ = true; }

  void StartTimer(int delay = kSubMenuDelay) {
    StopTimer();
    timer_ = EventLoop::Instance().StartTimer(delay,
                                              EventLoop::Callback::Of<&MenuRun::FollowMouse>(this));
  }
  void StopTimer() { EventLoop::Instance().StopTimer(std::exchange(timer_, 0)); }

  // The mouse has rested: the sub-menu of the entry below it opens, others close. An arrow scrolls.
  void FollowMouse() {
    StopTimer();
    TPoint point;
    GetCursorPos(point);
    TMenuWindow* window = WindowAt(point);
    if (!window) return;
    TMenuItem* item = window->Selected();
    const auto level = Level(window);
    if (windows_.size() > level + 1 && windows_[level + 1]->root == item) return;
    CloseAbove(level + 1);
    ScreenToClient(window->WindowHandle(), point);
    if (const int arrow = window->ArrowAt(point)) {
      window->ScrollByRows(arrow);
      return StartTimer(kScrollDelay);
    }
    OpenSubMenu(window, false);
  }

  void Choose(TMenuWindow* window, bool byKeyboard) {
    TMenuItem* item = window->Selected();
    if (!item || !item->Enabled()) return;
    if (item->Count() > 0) return OpenSubMenu(window, byKeyboard);
    chosen_ = item;
    done_ = true;
  }

  // True when the message is the menu's.
  bool Handle(const TMsg& message) {
    if (message.Message >= WM_MOUSEFIRST && message.Message <= WM_MOUSELAST) {
      HandleMouse(message);
      return true;
    }
    if (message.Message == WM_KEYDOWN || message.Message == WM_SYSKEYDOWN) {
      if (!HandleKey(static_cast<int>(message.WParam))) TranslateMessage(message);
      return true;
    }
    if (message.Message == WM_CHAR || message.Message == WM_SYSCHAR) {
      HandleLetter(static_cast<char>(message.WParam));
      return true;
    }
    return message.Message == WM_KEYUP || message.Message == WM_SYSKEYUP;
  }

  void HandleMouse(const TMsg& message) {
    TMenuWindow* window = WindowAt(message.Point);
    if (!window) {
      if (move_ && message.Message == WM_MOUSEMOVE && move_(0, message.Point)) done_ = true;
      return;
    }
    TPoint client = message.Point;
    ScreenToClient(window->WindowHandle(), client);
    if (message.Message == WM_MOUSEWHEEL) {
      CloseAbove(Level(window) + 1);
      window->ScrollByRows(-wheel_.Take({message.Message, message.WParam, message.LParam, 0}));
      window->Select(window->RowAt(client));
    } else if (message.Message == WM_MOUSEMOVE) {
      const int row = window->RowAt(client);
      if (window->ArrowAt(client) && timer_ == 0) StartTimer();
      if (row == window->selected) return;
      moved_ = true;
      window->Select(row);
      for (std::size_t i = Level(window); i > 0; --i) windows_[i - 1]->Select(windows_[i]->root);
      // The way to a sub-menu may cross other entries.
      StartTimer();
    } else if (message.Message == WM_LBUTTONUP || message.Message == WM_RBUTTONUP) {
      // The release of the press that opened the menu chooses nothing.
      if (moved_ || pressed_) Choose(window, false);
    } else if (IsMousePress(message.Message)) {
      pressed_ = true;
      window->Select(window->RowAt(client));
    }
  }

  // False for a key that may be a letter. The others must leave no character behind.
  bool HandleKey(int key) {
    TMenuWindow* window = windows_.back();
    const bool inSubMenu = windows_.size() > 1;
    switch (key) {
      case VK_DOWN:
        window->Step(+1);
        return true;
      case VK_UP:
        window->Step(-1);
        return true;
      case VK_HOME:
      case VK_END:
        window->Select(-1);
        window->Step(key == VK_HOME ? +1 : -1);
        return true;
      case VK_RETURN:
        Choose(window, true);
        return true;
      case VK_ESCAPE:
        if (inSubMenu) {
          CloseAbove(windows_.size() - 1);
        } else {
          if (move_) move_(kMenuLeft, {});
          End();
        }
        return true;
      case VK_MENU:
      case VK_F10:
        End();
        return true;
      case VK_RIGHT:
        if (window->Selected() && window->Selected()->Count() > 0)
          OpenSubMenu(window, true);
        else if (move_ && move_(+1, {}))
          End();
        return true;
      case VK_LEFT:
        if (inSubMenu)
          CloseAbove(windows_.size() - 1);
        else if (move_ && move_(-1, {}))
          End();
        return true;
      default:
        return false;
    }
  }

  // The letter after "&", or without any the first one of the caption.
  void HandleLetter(char letter) {
    TMenuWindow* window = windows_.back();
    for (std::size_t i = 0; i < window->rows.size(); ++i) {
      if (!window->rows[i].item) continue;
      const std::string& caption = window->rows[i].item->Caption();
      const bool match = GetAccelerator(caption) ? IsAccel(letter, caption)
                                                 : !caption.empty() && AnsiUpperCase(caption[0]) ==
                                                                           AnsiUpperCase(letter);
      if (!match) continue;
      window->Select(static_cast<int>(i));
      return Choose(window, true);
    }
  }

  std::function<bool(int, TPoint)> move_;
  EventLoop::TimerId timer_ = 0;
  WheelLines wheel_;
  std::vector<TMenuWindow*> windows_;
  ObjectLink<TMenuItem> chosen_;
  bool done_ = false;
  bool moved_ = false;
  bool pressed_ = false;
};

}  // namespace

void ReadMenuKeys(const std::function<bool(int key, char letter)>& take) {
  if (menuOpen) return;
  const ScopedValue open(menuOpen, true);
  const AnotherProgram isLeft;
  bool goesOn = true;
  while (goesOn && !isLeft()) {
    TMsg message;
    if (!PeekMessage(message, {}, 0, 0, PM_NOREMOVE)) {
      WaitMessage();
      continue;
    }
    if (message.Message == WM_QUIT || IsMousePress(message.Message)) return;
    PeekMessage(message, message.Window, message.Message, message.Message, PM_REMOVE);
    const auto key = static_cast<int>(message.WParam);
    switch (message.Message) {
      case WM_KEYDOWN:
      case WM_SYSKEYDOWN:
        // What may be a letter comes again as one, and so do Enter and Esc.
        if (!TranslateMessage(message)) goesOn = take(key, 0);
        break;
      case WM_CHAR:
      case WM_SYSCHAR:
        goesOn = key < ' ' ? take(key, 0) : take(0, static_cast<char>(key));
        break;
      case WM_KEYUP:
      case WM_SYSKEYUP:
        break;
      default:
        DispatchMessage(message);
    }
  }
}

TSize MenuSize(TMenuItem* root) {
  const Owned<TMenuWindow> menu(New<TMenuWindow>(&TMenuWindow::CreateMenu, root));
  return {menu->Width(), menu->Height()};
}

bool IsMenuOpen() {
  return menuOpen;
}

TMenuItem* RunMenu(TMenuItem* root, const MenuPlace& place,
                   const std::function<bool(int, TPoint)>& move) {
  if (menuOpen) return nullptr;
  const ScopedValue open(menuOpen, true);
  return MakeOwned<MenuRun>()->Run(root, place, move);
}
