#include "TdxBarItemDialog.h"

#include <algorithm>

#include "BarStrings.h"
#include "Numbers.h"
#include "TButton.h"
#include "TFont.h"
#include "TScreen.h"
#include "TdxBarItem.h"
#include "TdxBarManager.h"
#include "TextMeasuring.h"

void TdxBarItemDialog::CreateForItem(const TdxBarItem* item, const std::string& caption) {
  const TdxBarManager* manager = item->BarManager();
  TFont* font = manager ? manager->Font() : Screen()->MenuFont();
  const TSize digit = TextSizeWithFont(font, "0");
  button_ = {12 * digit.cx, MulDiv(digit.cy, 5, 3)};
  margin_ = button_.cy / 4;
  CreateDialog(caption, {button_.cx + 3 * margin_, 2 * button_.cy + 3 * margin_}, font);
}

TRect TdxBarItemDialog::MakeRoom(TSize content) {
  content.cy = std::max(content.cy, 2 * button_.cy + margin_);
  SetClientWidth(content.cx + button_.cx + 3 * margin_);
  SetClientHeight(content.cy + 2 * margin_);
  return Bounds(margin_, margin_, content.cx, content.cy);
}

TButton* TdxBarItemDialog::AddButton(const std::string& caption, int top) {
  auto* button = Add<TButton>(
      caption, Bounds(ClientWidth() - margin_ - button_.cx, top, button_.cx, button_.cy));
  button->SetAnchors({akTop, akRight});
  return button;
}

void TdxBarItemDialog::AddButtons() {
  TButton* ok = AddButton(ResourceStringText(dxSBAR_DIALOGOK), margin_);
  ok->SetModalResult(mrOk);
  ok->SetDefault(true);
  TButton* cancel = AddButton(ResourceStringText(dxSBAR_DIALOGCANCEL), 2 * margin_ + button_.cy);
  cancel->SetModalResult(mrCancel);
  cancel->SetCancel(true);
}

TButton* TdxBarItemDialog::AddFootButton(const std::string& caption, int place) {
  return AddButton(caption, ClientHeight() + place * (margin_ + button_.cy));
}
