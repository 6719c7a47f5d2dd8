#include "BarUnits.h"
#include "Clipping.h"
#include "Compare.h"
#include "Desk.h"
#include "Desktop.h"
#include "DrawText.h"
#include "OffscreenDisplay.h"
#include "TApplication.h"
#include "TCustomForm.h"
#include "TdxBarButton.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarSubMenuControl.h"
#include "Theme.h"
#include "WindowPainting.h"

// A menu of 30 entries beside a plain window with the same ground and texts.

namespace {

constexpr int kCount = 30;

class PlainMenu : public TCustomControl {
  CLASS(PlainMenu, TCustomControl)
 public:
  std::vector<std::string> captions;
  std::vector<TRect> rects;
  int hot = -1;

  void Close() { DestroyHandle(); }
  void MoveTo(int entry) {
    for (const int each : {hot, entry})
      if (each >= 0) InvalidateRect(WindowHandle(), &rects[static_cast<std::size_t>(each)], false);
    hot = entry;
  }

 protected:
  void CreateParams(TCreateParams& params) override {
    Inherited::CreateParams(params);
    params.Style = WS_POPUP;
    params.ExStyle = WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE;
  }
  void Paint() override {
    const HTHEME theme = OpenThemeData("Menu");
    const HDC dc = Canvas()->Handle();
    DrawThemeBackground(theme, dc, MP_POPUP, 1, ClientRect());
    Canvas()->Brush()->SetStyle(bsClear);
    for (std::size_t i = 0; i < rects.size(); ++i) {
      if (!RectVisible(Canvas()->Handle(), rects[i])) continue;
      if (static_cast<int>(i) == hot)
        DrawThemeBackground(theme, Canvas()->Handle(), MP_POPUPITEM, TS_HOT, rects[i]);
      TRect text = rects[i];
      text.Left += 30;
      DrawText(Canvas()->Handle(), captions[i], text, DT_SINGLELINE | DT_VCENTER);
    }
  }
};

class Menu {
 public:
  Menu() {
    form_ = New<TForm>(Application());
    form_->SetBounds(0, 0, 300, 200);
    form_->Show();
    auto* manager = New<TdxBarManager>(form_);
    manager->SetStyle(bmsXP);
    menu_ = New<TdxBarPopupMenu>(form_);
    for (int i = 0; i < kCount; ++i) {
      auto* button = New<TdxBarButton>(form_);
      button->SetCaption("Command number " + std::to_string(i));
      menu_->ItemLinks()->AddItem(button);
    }
    Application()->ProcessMessages();
  }
  ~Menu() { Application()->DestroyComponents(); }

  void Open() {
    menu_->PopupEx({.point = {400, 10}, .waits = false});
    Application()->ProcessMessages();
  }
  void Close() { menu_->ItemLinks()->FreeBarControl(); }
  TRect RectOf(int entry) const { return menu_->ItemLinks()->VisibleItem(entry)->ItemRect(); }
  TCustomdxBarControl* Window() const { return menu_->GetBarControl(); }

  // In the place and with the texts of the open menu.
  PlainMenu* MakePlain() const {
    auto* plain = New<PlainMenu>(nullptr);
    plain->SetBounds(800, 10, Window()->Width(), Window()->Height());
    plain->Font()->Assign(Window()->Font());
    plain->Canvas()->Font()->Assign(Window()->Font());
    for (int i = 0; i < kCount; ++i) {
      plain->captions.push_back(menu_->ItemLinks()->VisibleItem(i)->Caption());
      plain->rects.push_back(RectOf(i));
    }
    return plain;
  }
  static void Show(PlainMenu* plain) {
    SetWindowPos(plain->Handle(), HWND_TOPMOST, 0, 0, 0, 0,
                 SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE | SWP_SHOWWINDOW);
    Application()->ProcessMessages();
  }

 private:
  const Desk desk_;
  const UnitRun units_{BarUnits()};
  TForm* form_ = nullptr;
  TdxBarPopupMenu* menu_ = nullptr;
};

void OpeningAMenu(benchmark::State& state) {
  Menu menu;
  menu.Open();
  PlainMenu* plain = menu.MakePlain();
  menu.Close();
  Compare(
      state, [&] { menu.Open(); }, [&] { Menu::Show(plain); },
      [&] {
        menu.Close();
        plain->Close();
        Application()->ProcessMessages();
      });
  Free(plain);
}
BENCHMARK(OpeningAMenu)->UseManualTime();

void FromEntryToEntry(benchmark::State& state) {
  Menu menu;
  menu.Open();
  PlainMenu* plain = menu.MakePlain();
  Menu::Show(plain);
  auto& display = static_cast<OffscreenDisplay&>(*GetDisplay());
  int entry = 0;
  Compare(
      state,
      [&] {
        entry = (entry + 1) % kCount;
        const TRect rect = menu.RectOf(entry);
        display.MoveMouse({410, 10 + (rect.Top + rect.Bottom) / 2});
        Application()->ProcessMessages();
      },
      [&] {
        plain->MoveTo(entry);
        Application()->ProcessMessages();
      });
  Free(plain);
}
BENCHMARK(FromEntryToEntry)->UseManualTime();

}  // namespace
