#include "TMainMenu.h"

#include <algorithm>

#include "ControlMessages.h"
#include "DrawText.h"
#include "Fonts.h"
#include "Input.h"
#include "LineHeight.h"
#include "MenuLetters.h"
#include "MessageLoop.h"
#include "ObjectLink.h"
#include "RunMenu.h"
#include "SavedDC.h"
#include "TCustomForm.h"
#include "TFont.h"
#include "TScreen.h"
#include "Theme.h"
#include "WindowPainting.h"

// The strip above the form's client area.
class TMainMenu::Bar : public TObject {
  CLASS(Bar, TObject)
 public:
  TMainMenu* menu = nullptr;
  TCustomForm* form = nullptr;

  struct Entry {
    TMenuItem* item;
    TRect rect;  // in window coordinates
  };

  static int RowHeight() { return LineHeight(Screen()->MenuFont()->Handle()) + 10; }

  bool Handle(TMessage& message) {
    switch (message.Msg) {
      case WM_NCCALCSIZE: {
        form->DefaultHandler(message);
        TRect& client = reinterpret_cast<TNcCalcSize*>(message.LParam)->Rect;
        rows_ = CountRows(client.Width());
        client.Top += Height();
        return true;
      }
      case WM_NCPAINT:
        form->DefaultHandler(message);
        Paint();
        return true;
      case WM_NCHITTEST:
        if (!Contains(ParamToPoint(message.LParam))) return false;
        message.Result = kHitMenu;
        return true;
      case WM_NCMOUSEMOVE:
        SetHot(message.WParam == kHitMenu ? EntryAt(ParamToPoint(message.LParam)) : -1);
        return false;
      case WM_MOUSEMOVE:
        SetHot(-1);
        return false;
      case CM_MOUSELEAVE:
        if (form->IsOwnCrossing(message)) SetHot(-1);
        return false;
      case WM_NCLBUTTONDOWN:
      case WM_NCLBUTTONDBLCLK:
        if (message.WParam != kHitMenu) return false;
        Open({EntryAt(ParamToPoint(message.LParam)), false});
        return true;
      case CM_DIALOGCHAR:
        return OpenByLetter(message);
      case WM_SYSCOMMAND:
        if ((message.WParam & 0xFFF0) != SC_KEYMENU) return false;
        CloseDropDowns();
        if (IsDying()) return true;
        Open(Walk(0, false), true);
        return true;
      default:
        return false;
    }
  }

  void MenuChanged() {
    if (!form->HandleAllocated()) return;
    if (CountRows(Strip().Width()) != rows_) RefreshFrame(form->WindowHandle());
    Redraw();
  }

  void Redraw() {
    if (form->HandleAllocated())
      RedrawWindow(form->WindowHandle(), nullptr, {}, RDW_FRAME | RDW_INVALIDATE | RDW_NOCHILDREN);
  }

 private:
  static constexpr int kHitMenu = 5;

  int Height() const { return rows_ * RowHeight(); }

  // The strip in window coordinates.
  TRect Strip() const {
    TRect client = GetClientRect(form->WindowHandle());
    MapWindowPoints(form->WindowHandle(), {}, client);
    const TRect window = GetWindowRect(form->WindowHandle());
    OffsetRect(client, -window.Left, -window.Top);
    return {client.Left, client.Top - Height(), client.Right, client.Top};
  }

  std::vector<Entry> Entries() const { return EntriesIn(Strip()); }

  int CountRows(int width) const {
    const auto entries = EntriesIn({0, 0, width, 0});
    return entries.empty() ? 1 : entries.back().rect.Top / RowHeight() + 1;
  }

  // In as many rows as they need.
  std::vector<Entry> EntriesIn(const TRect& strip) const {
    std::vector<Entry> entries;
    const HDC dc = MeasuringDC();
    const SavedDC saved(dc);
    SelectObject(dc, Screen()->MenuFont()->Handle());
    const int height = RowHeight();
    int x = strip.Left + 2;
    int y = strip.Top;
    for (int i = 0; i < menu->Items()->Count(); ++i) {
      TMenuItem* item = menu->Items()->Items(i);
      if (!item->Visible()) continue;
      TRect text;
      DrawText(dc, item->Caption(), text, DT_SINGLELINE | DT_CALCRECT);
      const int width = text.Width() + 16;
      if (!entries.empty() && x + width > strip.Right) {
        x = strip.Left + 2;
        y += height;
      }
      entries.push_back({item, {x, y + 1, x + width, y + height - 1}});
      x += width;
    }
    return entries;
  }

  TPoint InWindow(TPoint screen) const {
    const TRect window = GetWindowRect(form->WindowHandle());
    return {screen.X - window.Left, screen.Y - window.Top};
  }
  bool Contains(TPoint screen) const { return PtInRect(Strip(), InWindow(screen)); }

  int EntryAt(TPoint screen) const {
    const auto entries = Entries();
    const TPoint point = InWindow(screen);
    for (std::size_t i = 0; i < entries.size(); ++i)
      if (PtInRect(entries[i].rect, point)) return static_cast<int>(i);
    return -1;
  }

  void SetHot(int index) {
    if (hot_ == index) return;
    hot_ = index;
    Redraw();
  }

  void Paint() {
    const HDC dc = GetWindowDC(form->WindowHandle());
    const HTHEME theme = OpenThemeData("Menu");
    DrawThemeBackground(theme, dc, MP_BAR, 1, Strip());
    {
      const SavedDC saved(dc);
      SelectObject(dc, Screen()->MenuFont()->Handle());
      SetBkMode(dc, TRANSPARENT);
      int index = 0;
      for (const Entry& entry : Entries()) {
        const int state = index == open_ ? 3 : index == hot_ || index == walked_ ? 2 : 1;
        if (state != 1) DrawThemeBackground(theme, dc, MP_BARITEM, state, entry.rect);
        COLORREF color = 0;
        GetThemeColor(theme, MP_BARITEM, entry.item->Enabled() ? 1 : 4, TMT_TEXTCOLOR, color);
        SetTextColor(dc, color);
        TRect text = entry.rect;
        DrawText(dc, entry.item->Caption(), text, DT_SINGLELINE | DT_VCENTER | DT_CENTER);
        ++index;
      }
    }
    ReleaseDC(form->WindowHandle(), dc);
  }

  static int EntryWith(char letter, const std::vector<Entry>& entries) {
    return FindTyped([&](auto same) {
      const auto found = std::ranges::find_if(entries, [&](const Entry& entry) {
        return HasLetter(entry.item->Caption(), letter, same);
      });
      return found == entries.end() ? -1 : static_cast<int>(found - entries.begin());
    });
  }

  bool OpenByLetter(TMessage& message) {
    if (GetKeyState(VK_MENU) >= 0) return false;
    const int found = EntryWith(static_cast<char>(message.WParam), Entries());
    if (found < 0) return false;
    message.Result = 1;
    Open({found});
    return true;
  }

  // Where the user goes along the strip.
  struct Step {
    int index = -1;  // nowhere: the strip is left
    bool byKeyboard = true;
    // Else it only lies on the way: a command waits for Enter or a click.
    bool isMeant = true;
  };

  static bool HasMenu(const Entry& entry) {
    return entry.item->Enabled() && entry.item->Count() > 0;
  }

  // From entry to entry without a menu. Where one was open before, the next one opens by itself.
  Step Walk(int index, bool opensNext) {
    Step choice;
    const auto choose = [&](int entry, bool byKeyboard) {
      choice = {entry, byKeyboard};
      return false;
    };
    const auto goTo = [&](int entry, bool byKeyboard) {
      walked_ = entry;
      Redraw();
      const bool opens = opensNext && HasMenu(Entries()[static_cast<std::size_t>(entry)]);
      return !opens || choose(entry, byKeyboard);
    };
    const auto takeKey = [&](int key, char letter) {
      const auto entries = IsDying() ? std::vector<Entry>() : Entries();
      const int count = static_cast<int>(entries.size());
      if (walked_ >= count) return false;
      switch (key) {
        case VK_LEFT:
          return goTo((walked_ + count - 1) % count, true);
        case VK_RIGHT:
          return goTo((walked_ + 1) % count, true);
        case VK_HOME:
          return goTo(0, true);
        case VK_END:
          return goTo(count - 1, true);
        case VK_DOWN:
        case VK_UP:
          return !HasMenu(entries[static_cast<std::size_t>(walked_)]) || choose(walked_, true);
        case VK_RETURN:
          return choose(walked_, true);
        case VK_ESCAPE:
        case VK_MENU:
        case VK_F10:
          return false;
        default:
          break;
      }
      const int found = EntryWith(letter, entries);
      return found < 0 || choose(found, true);
    };
    const auto followMouse = [&](TPoint screen, bool isRelease) {
      if (IsDying()) return false;
      const int under = opensNext ? EntryAt(screen) : -1;
      if (under < 0) return true;
      if (isRelease) return choose(under, false);
      return under == walked_ || goTo(under, false);
    };
    walked_ = index;
    Redraw();
    ReadMenuKeys(takeKey, followMouse);
    if (IsDying()) return {};
    walked_ = -1;
    Redraw();
    return choice;
  }

  // Shows the menu of an entry until the user has chosen or goes on.
  Step ShowMenu(const Entry& entry, Step at, bool isFromStrip, TMenuItem*& chosen) {
    open_ = at.index;
    Redraw();
    TRect rect = entry.rect;
    const TRect origin = GetWindowRect(form->WindowHandle());
    OffsetRect(rect, origin.Left, origin.Top);
    Step next;
    bool isEscaped = false;
    const auto leave = [&](int direction, TPoint screen) {
      if (direction == kMenuLeft) return isEscaped = true;
      const int count = IsDying() ? 0 : static_cast<int>(Entries().size());
      if (count == 0) return false;
      const int to = direction == 0 ? EntryAt(screen) : (at.index + direction + count) % count;
      if (to < 0 || (direction == 0 && to == at.index)) return false;
      next = {.index = to, .byKeyboard = direction != 0, .isMeant = false};
      return true;
    };
    const bool isPassed = !at.byKeyboard && !at.isMeant;
    chosen = RunMenu(entry.item,
                     {.beside = rect, .selectFirst = at.byKeyboard, .isPassed = isPassed}, leave);
    if (IsDying()) return {};
    open_ = -1;
    if (isEscaped) return isFromStrip ? Walk(at.index, false) : Step();
    if (!chosen && next.index < 0) TakePressOn(at.index);
    return next;
  }

  // Esc leads back to where the user came from: to the strip, or to what had the keyboard.
  void Open(Step step, bool isFromStrip = false) {
    TMenuItem* chosen = nullptr;
    hot_ = -1;  // from here on the menus have the mouse
    while (step.index >= 0 && !chosen) {
      const auto entries = Entries();
      if (step.index >= std::ssize(entries)) break;
      const Entry& entry = entries[static_cast<std::size_t>(step.index)];
      if (HasMenu(entry)) {
        step = ShowMenu(entry, step, isFromStrip, chosen);
      } else if (!step.isMeant) {
        step = Walk(step.index, true);
      } else {
        if (entry.item->Enabled()) chosen = entry.item;
        break;
      }
      if (IsDying()) return;
    }
    Redraw();
    if (chosen) chosen->Choose();
  }

  // A press on the entry whose menu it closes does not open it again.
  void TakePressOn(int index) {
    TMsg message;
    if (PeekMessage(message, form->WindowHandle(), WM_NCLBUTTONDOWN, WM_NCLBUTTONDBLCLK,
                    PM_NOREMOVE) &&
        EntryAt(message.Point) == index)
      PeekMessage(message, form->WindowHandle(), message.Message, message.Message, PM_REMOVE);
  }

  int rows_ = 1;
  int hot_ = -1;
  int open_ = -1;
  int walked_ = -1;
};

void TMainMenu::Destroy() {
  Free(bar_);
}

void TMainMenu::SetForm(TCustomForm* form) {
  TCustomForm* changed = form ? form : bar_ ? bar_->form : nullptr;
  Free(bar_);
  if (form) {
    bar_ = New<Bar>();
    bar_->menu = this;
    bar_->form = form;
  }
  // The client area gives room, or takes it back.
  if (changed && changed->HandleAllocated() && !changed->IsIn(csDestroying))
    RefreshFrame(changed->WindowHandle());
}

int TMainMenu::BarHeight() const {
  return bar_ ? Bar::RowHeight() : 0;
}

bool TMainMenu::HandleFormMessage(TMessage& message) {
  return bar_ && bar_->Handle(message);
}

void TMainMenu::MenuChanged() {
  Inherited::MenuChanged();
  if (bar_) bar_->MenuChanged();
}
