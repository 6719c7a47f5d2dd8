#include "RibbonDemo.h"

#include <string>
#include <vector>

#include "TCustomForm.h"
#include "TcxBitmap32.h"
#include "TdxBar.h"
#include "TdxBarApplicationMenu.h"
#include "TdxBarButton.h"
#include "TdxBarCaptionButtons.h"
#include "TdxBarColorCombo.h"
#include "TdxBarCombo.h"
#include "TdxBarDateCombo.h"
#include "TdxBarFontNameCombo.h"
#include "TdxBarItemLinks.h"
#include "TdxBarLargeButton.h"
#include "TdxBarManager.h"
#include "TdxBarSpinEdit.h"
#include "TdxBarSubItem.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonApplicationButton.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonStatusBar.h"
#include "TdxRibbonTab.h"
#include "TdxStatusBarToolbarPanelStyle.h"

namespace {

struct DemoButton {
  const char* caption;
  COLORREF color;
};
struct DemoGroup {
  const char* caption;
  std::vector<DemoButton> buttons;
};
struct DemoTab {
  const char* caption;
  std::vector<DemoGroup> groups;
};

constexpr COLORREF kBlue = RGB(0x2B, 0x6C, 0xB0);
constexpr COLORREF kGreen = RGB(0x2F, 0x85, 0x5A);
constexpr COLORREF kOrange = RGB(0xC0, 0x56, 0x21);
constexpr COLORREF kGrey = RGB(0x6B, 0x77, 0x85);

const std::vector<DemoTab>& Tabs() {
  static const std::vector<DemoTab> tabs{
      {"Home",
       {{"Clipboard", {{"Paste", kOrange}, {"Cut", kGrey}, {"Copy", kBlue}, {"Clear", kGrey}}},
        {"Satellites",
         {{"New satellite", kGreen}, {"Duplicate", kBlue}, {"Delete", kOrange}, {"Rename", kGrey}}},
        {"Transponders",
         {{"Add", kGreen}, {"Sort by frequency", kBlue}, {"Remove doubles", kGrey}}},
        {"Find", {{"Find", kBlue}, {"Replace", kBlue}, {"Select all", kGrey}}}}},
      {"Meter",
       {{"Database", {{"Read", kGreen}, {"Write", kOrange}}},
        {"Firmware", {{"Upload...", kBlue}}},
        {"Logo", {{"Draw", kBlue}, {"Send", kOrange}}}}},
      {"Spectrum", {{"Curve", {{"Peak", kGreen}, {"Average", kBlue}}}}},
      {"Format", {{"Line", {{"Colour", kOrange}, {"Width", kGrey}}}}},
  };
  return tabs;
}

// A tile with a lighter edge.
void Paint(TBitmap* glyph, COLORREF color, int size = 16) {
  const auto tile = MakeOwned<TcxBitmap32>(size, size);
  const std::uint32_t rgb = 0xFF000000U | static_cast<std::uint32_t>(GetRValue(color)) << 16 |
                            static_cast<std::uint32_t>(GetGValue(color)) << 8 | GetBValue(color);
  int at = 0;
  tile->ForPixels([&](std::uint32_t& pixel) {
    const int x = at % size, y = at / size;
    ++at;
    const int edge = std::min({x, y, size - 1 - x, size - 1 - y});
    const bool isCorner = std::min(x, size - 1 - x) + std::min(y, size - 1 - y) < 4;
    pixel = edge < 1 || isCorner ? 0 : edge < 2 ? (rgb >> 1 & 0x7F7F7F) + 0xFF7F7F7F : rgb;
  });
  glyph->Assign(tile.get());
}

TdxBarButton* MakeButton(TdxBarManager* manager, const DemoButton& from, bool isLarge) {
  auto* button =
      isLarge ? New<TdxBarLargeButton>(manager->Owner()) : New<TdxBarButton>(manager->Owner());
  button->SetCategory(manager->DefaultCategory());
  if (auto* large = Cast<TdxBarLargeButton>(button)) {
    large->SetAutoGrayScale(false);
    Paint(large->LargeGlyph(), from.color, 32);
  }
  return button;
}

TdxBar* AddBar(TdxBarManager* manager, const DemoGroup& group, bool beginsLarge) {
  TdxBar* bar = manager->Bars()->Add();
  bar->SetCaption(group.caption);
  Paint(bar->Glyph(), group.buttons.front().color);
  for (const DemoButton& each : group.buttons) {
    TdxBarButton* button =
        MakeButton(manager, each, beginsLarge && &each == &group.buttons.front());
    button->SetCaption(each.caption);
    button->SetKeyTip(std::string(each.caption, 1));
    button->SetPaintStyle(psCaptionGlyph);
    Paint(button->Glyph(), each.color);
    bar->ItemLinks()->AddItem(button);
  }
  return bar;
}

// Fields and a menu, which open something from the groups.
void AddFields(TdxBarManager* manager, TdxRibbonTab* tab) {
  TdxBar* bar = manager->Bars()->Add();
  bar->SetCaption("Range");
  Paint(bar->Glyph(), kBlue);
  const auto add = [&]<class Item>(Item* item, const char* caption) {
    item->SetCaption(caption);
    item->SetKeyTip(std::string(caption, 1));
    item->SetCategory(manager->DefaultCategory());
    if constexpr (std::is_base_of_v<TdxBarWindowItem, Item>) item->SetShowCaption(true);
    bar->ItemLinks()->AddItem(item);
    return item;
  };
  auto* from = add(New<TdxBarSpinEdit>(manager->Owner()), "From");
  from->SetPrefix(" MHz");
  from->SetValue(10700);
  auto* band = add(New<TdxBarCombo>(manager->Owner()), "Band");
  for (const char* text : {"Horizontal", "Vertical"}) band->Items()->Add(text);
  band->SetItemIndex(0);
  auto* color = add(New<TdxBarColorCombo>(manager->Owner()), "Colour");
  color->SetShowCustomColorButton(true);
  color->SetColor(clBlue);
  add(New<TdxBarDateCombo>(manager->Owner()), "Since");
  add(New<TdxBarFontNameCombo>(manager->Owner()), "Font");
  auto* markers = add(New<TdxBarSubItem>(manager->Owner()), "Markers");
  for (const DemoButton& each : {DemoButton{"Set", kGreen}, DemoButton{"Clear all", kOrange}}) {
    TdxBarButton* button = MakeButton(manager, each, false);
    button->SetCaption(each.caption);
    Paint(button->Glyph(), each.color);
    markers->ItemLinks()->AddItem(button);
  }
  tab->Groups()->AddGroup()->SetToolBar(bar);
  bar->SetVisible(true);
}

void AddApplicationMenu(TdxBarManager* manager, TdxCustomRibbon* ribbon) {
  auto* menu = New<TdxBarApplicationMenu>(manager->Owner());
  const auto add = [&](const DemoButton& from) {
    TdxBarButton* button = MakeButton(manager, from, true);
    button->SetCaption(from.caption);
    Paint(button->Glyph(), from.color);
    return button;
  };
  for (const DemoButton& each : {DemoButton{"&New", kGreen}, DemoButton{"&Open...", kOrange},
                                 DemoButton{"&Save", kBlue}, DemoButton{"&Print", kGrey}})
    menu->ItemLinks()->AddItem(add(each));
  for (const char* file : {"Astra.db", "Hotbird.db", "Before the storm.db"})
    menu->ExtraPaneItems()->Add()->SetText(file);
  for (const DemoButton& each : {DemoButton{"Options", kGrey}, DemoButton{"E&xit", kOrange}})
    menu->Buttons()->Add()->SetItem(add(each));
  ribbon->ApplicationButton()->SetMenu(menu);
  const auto glyph = MakeOwned<TBitmap>();
  Paint(glyph.get(), kBlue, 24);
  ribbon->ApplicationButton()->SetGlyph(glyph.get());
  ribbon->ApplicationButton()->SetStretchGlyph(false);
}

}  // namespace

RibbonDemo AddRibbonDemo(TForm* form) {
  auto* manager = New<TdxBarManager>(form);
  auto* ribbon = New<TdxCustomRibbon>(form);
  ribbon->SetBarManager(manager);
  for (const DemoTab& each : Tabs()) {
    TdxRibbonTab* tab = ribbon->Tabs()->Add();
    tab->SetCaption(each.caption);
    // "F" is the application button's.
    tab->SetKeyTip(each.caption[0] == 'F' ? "JF" : std::string(each.caption, 1));
    for (const DemoGroup& group : each.groups) {
      TdxBar* bar = AddBar(manager, group, group.buttons.size() > 2);
      if (&group == &each.groups.front()) bar->CaptionButtons()->Add()->SetHint("More");
      tab->Groups()->AddGroup()->SetToolBar(bar);
      bar->SetVisible(true);
    }
  }
  AddFields(manager, ribbon->Tabs()->Item(2));
  TdxRibbonContext* context = ribbon->Contexts()->AddContext();
  context->SetCaption("Chart");
  context->SetColor(RGB(0xF6, 0xAD, 0x55));
  ribbon->Tabs()->Item(ribbon->TabCount() - 1)->SetContext(context);
  context->SetVisible(true);
  TdxBar* quick =
      AddBar(manager, {"Quick", {{"Save", kBlue}, {"Undo", kGreen}, {"Redo", kGreen}}}, false);
  for (int i = 0; i < quick->ItemLinks()->Count(); ++i)
    static_cast<TdxBarButton*>(quick->ItemLinks()->Item(i)->Item())->SetPaintStyle(psStandard);
  ribbon->QuickAccessToolbar()->SetToolbar(quick);
  quick->SetVisible(true);
  AddApplicationMenu(manager, ribbon);
  ribbon->SetParent(form);
  return {manager, ribbon};
}

void AddStatusBarDemo(TForm* form, const RibbonDemo& demo) {
  auto* status = New<TdxRibbonStatusBar>(form);
  status->SetParent(form);
  status->SetRibbon(demo.ribbon);
  status->SetParentFont(true);
  TdxStatusBarPanel* text = status->Panels()->Add();
  text->SetText("Ready");
  text->SetFixed(false);
  const auto addTools = [&](const DemoGroup& group) {
    TdxStatusBarPanel* panel = status->Panels()->Add();
    panel->SetPanelStyleClass(TdxStatusBarToolbarPanelStyle::Class());
    panel->SetBevel(dxpbRaised);
    TdxBar* bar = AddBar(demo.manager, group, false);
    bar->SetVisible(true);
    static_cast<TdxStatusBarToolbarPanelStyle*>(panel->PanelStyle())->SetToolbar(bar);
  };
  addTools({"Views", {{"List", kBlue}, {"Chart", kGreen}}});
  addTools({"Zoom", {{"Fit", kGrey}}});
}
