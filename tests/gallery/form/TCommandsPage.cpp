#include "TCommandsPage.h"

#include "TBitmap.h"
#include "TLabel.h"
#include "TPopupMenu.h"
#include "TRecordsControl.h"
#include "TcxButton.h"

void TCommandsPage::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetCaption("Commands");
  Save = AddButton("Sa&ve", 12, nbSaveBookmark);
  Save->SetKind(cxbkDropDownButton);
  Save->SetDropDownMenu(MakeMenu({"As &text", "As &picture"}));
  Share = AddButton("S&hare", 108, -1);
  Share->SetKind(cxbkDropDown);
  Share->SetDropDownMenu(MakeMenu({"By &mail", "&Copy"}));
  Pen = AddButton("P&en", 220, nbEdit);
  Eraser = AddButton("E&raser", 316, nbCancel);
  for (TcxButton* tool : {Pen, Eraser}) {
    tool->SetGroupIndex(11);
    tool->SetAllowAllUp(true);
  }
  AddButton("Disabled", 428, nbFilter)->SetEnabled(false);

  int left = 12;
  for (const int image : {nbInsert, nbDelete, nbRefresh, nbFilter}) {
    TcxButton* tool = AddButton("Tool", left, image);
    tool->SetBounds(left, 52, 28, 26);
    tool->SetPaintStyle(bpsGlyph);
    tool->SetCanBeFocused(false);
    tool->SpeedButtonOptions()->SetFlat(true);
    left += 30;
  }
  Done = New<TLabel>(owner);
  Done->SetBounds(220, 57, 200, 17);
  Done->SetParent(this);

  Records = New<TRecordsControl>(owner);
  Records->SetBounds(12, 92, 512, 210);
  Records->SetParent(this);
}

TcxButton* TCommandsPage::AddButton(const char* caption, int left, int image) {
  auto* button = New<TcxButton>(Owner());
  button->SetBounds(left, 12, 88, 27);
  button->SetCaption(caption);
  button->SetParent(this);
  button->OnClick = TNotifyEvent::Of<&TCommandsPage::ButtonClick>(this);
  const auto picture = MakeOwned<TBitmap>();
  if (DefaultNavigatorImages()->GetImages(image, picture.get(), nullptr))
    button->SetGlyph(picture.get());
  return button;
}

TPopupMenu* TCommandsPage::MakeMenu(std::initializer_list<const char*> captions) {
  auto* menu = New<TPopupMenu>(Owner());
  for (const char* caption : captions) {
    auto* item = New<TMenuItem>(menu);
    item->SetCaption(caption);
    item->OnClick = TNotifyEvent::Of<&TCommandsPage::ItemClick>(this);
    menu->Items()->Add(item);
  }
  return menu;
}

void TCommandsPage::ButtonClick(TObject* sender) {
  Done->SetCaption(static_cast<TcxButton*>(sender)->Caption());
}

void TCommandsPage::ItemClick(TObject* sender) {
  Done->SetCaption(static_cast<TMenuItem*>(sender)->Caption());
}
