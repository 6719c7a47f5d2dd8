#include "ExtendedEditorStrings.h"
#include "GraphicClasses.h"
#include "Input.h"
#include "PictureValues.h"
#include "TIcon.h"
#include "TImageList.h"
#include "TOpenPictureDialog.h"
#include "TPopupMenu.h"
#include "TcxImage.h"
#include "WindowRoutines.h"

// What the user does with a picture: by keys, by the context menu and in its dialogs.

namespace {

struct MenuEntry {
  TcxPopupMenuItem command;
  const ResString* caption;
  const char* picture;
};
constexpr MenuEntry kEntries[] = {
    {pmiCut, &cxSMenuItemCaptionCut, "CXMENUIMAGE_CUT"},
    {pmiCopy, &cxSMenuItemCaptionCopy, "CXMENUIMAGE_COPY"},
    {pmiPaste, &cxSMenuItemCaptionPaste, "CXMENUIMAGE_PASTE"},
    {pmiDelete, &cxSMenuItemCaptionDelete, "CXMENUIMAGE_DELETE"},
    {pmiLoad, &cxSMenuItemCaptionLoad, "CXMENUIMAGE_LOAD"},
    {pmiSave, &cxSMenuItemCaptionSave, "CXMENUIMAGE_SAVE"},
};

TImageList* menuImages = nullptr;

}  // namespace

void StartPictureMenu() {
  menuImages = New<TImageList>(nullptr);
  const auto bitmap = MakeOwned<TBitmap>();
  for (const MenuEntry& entry : kEntries) {
    bitmap->LoadFromResourceName(entry.picture);
    menuImages->Add(bitmap.get(), nullptr);
  }
}

void StopPictureMenu() {
  Free(menuImages);
}

// --- Commands ---

bool TcxCustomImage::CanRun(TcxPopupMenuItem command) {
  const bool hasPicture = picture_->Graphic() && !picture_->Graphic()->IsEmpty();
  const bool isIcon = Is<TIcon>(picture_->Graphic());
  switch (command) {
    case pmiCut:
      return hasPicture && !isIcon && CanEditData();
    case pmiCopy:
      return hasPicture && !isIcon;
    case pmiPaste:
      return CanEditData() && CanPasteFromClipboard();
    case pmiDelete:
      return hasPicture && CanEditData();
    case pmiLoad:
      return CanEditData();
    case pmiSave:
      return hasPicture;
    case pmiCustom:
      return true;
  }
  return false;
}

void TcxCustomImage::Run(TcxPopupMenuItem command) {
  const Alive alive(this);
  if (!CanRun(command) || !alive) return;
  const ScopedValue byUser(userInput_, true);
  switch (command) {
    case pmiCut:
      return CutToClipboard();
    case pmiCopy:
      return CopyToClipboard();
    case pmiPaste:
      return PasteFromClipboard();
    case pmiDelete:
      if (DoEditing()) picture_->SetGraphic(nullptr);
      return;
    case pmiLoad:
      return LoadFromFile();
    case pmiSave:
      return SaveToFile();
    case pmiCustom:
      return DoCustomClick();
  }
}

bool TcxCustomImage::CanPasteFromClipboard() {
  return CanPasteGraphic(GetGraphicClass(true));
}

void TcxCustomImage::CopyToClipboard() {
  if (CanRun(pmiCopy)) CopyGraphic(picture_->Graphic());
}

void TcxCustomImage::CutToClipboard() {
  if (!CanRun(pmiCut)) return;
  CopyToClipboard();
  if (DoEditing()) picture_->SetGraphic(nullptr);
}

void TcxCustomImage::PasteFromClipboard() {
  const Alive alive(this);
  if (!CanPasteFromClipboard() || !alive || !DoEditing()) return;
  const ClassRef<TGraphic> graphicClass = GetGraphicClass(true);
  if (!alive) return;
  if (const Owned<TGraphic> graphic = PasteGraphic(graphicClass))
    picture_->SetGraphic(graphic.get());
}

// --- Files ---

void TcxCustomImage::LoadFromFile() {
  const ClassRef<TGraphic> graphicClass = GetGraphicClass(false);
  if (IsDying()) return;
  const auto dialog = MakeOwned<TOpenPictureDialog>(nullptr);
  const std::string& filter = ActiveProperties()->CustomFilter;
  dialog->SetFilter(filter.empty() ? GraphicFilter(graphicClass ? graphicClass : TGraphic::Class())
                                   : filter);
  bool isChosen = false;
  {
    const ScopedValue asking(isAsking_, true);
    isChosen = dialog->Execute();
  }
  if (IsDying()) return;
  const bool isTaken = isChosen && DoEditing();
  if (isTaken) {
    const auto loaded = MakeOwned<TPicture>();
    loaded->LoadFromFile(dialog->FileName());
    Owned<TGraphic> converted;
    // Its bytes must be of the kind that the value is read as.
    if (graphicClass && !loaded->Graphic()->ClassType().InheritsFrom(graphicClass)) {
      converted.reset(graphicClass.New());
      converted->Assign(loaded->Graphic());
    }
    picture_->SetGraphic(converted ? converted.get() : loaded->Graphic());
  }
  if (!IsDying()) TellClosed(isTaken ? curEnter : curCancel);
  if (!IsDying() && isTaken) FileLoaded(dialog->FileName());
}

void TcxCustomImage::SaveToFile() {
  const ClassRef<TGraphic> graphicClass = picture_->Graphic()->ClassType().As<TGraphic>();
  const auto dialog = MakeOwned<TSavePictureDialog>(nullptr);
  const std::string& filter = ActiveProperties()->CustomFilter;
  dialog->SetFilter(filter.empty() ? GraphicFilter(graphicClass) : filter);
  dialog->SetDefaultExt(GraphicExtension(graphicClass));
  bool isChosen = false;
  {
    const ScopedValue asking(isAsking_, true);
    isChosen = dialog->Execute();
  }
  if (!IsDying() && isChosen) picture_->SaveToFile(dialog->FileName());
}

// --- Keys ---

void TcxCustomImage::HandleEditKeyDown(std::uint16_t& key, TShiftState shift) {
  const bool isShift = shift == TShiftState{ssShift};
  const bool isCtrl = shift == TShiftState{ssCtrl};
  std::optional<TcxPopupMenuItem> command;
  if (key == VK_INSERT && isShift) command = pmiPaste;
  if (key == VK_INSERT && isCtrl) command = pmiCopy;
  if (key == VK_DELETE && isShift) command = pmiCut;
  if (!command) return Inherited::HandleEditKeyDown(key, shift);
  key = 0;
  Run(*command);
}

void TcxCustomImage::HandleEditKeyPress(char& key) {
  constexpr char kCtrlC = 3, kCtrlV = 22, kCtrlX = 24;
  const char pressed = key;
  if (pressed != kCtrlC && pressed != kCtrlV && pressed != kCtrlX)
    return Inherited::HandleEditKeyPress(key);
  key = 0;
  Run(pressed == kCtrlC ? pmiCopy : pressed == kCtrlV ? pmiPaste : pmiCut);
}

// --- Menu ---

void TcxCustomImage::DoContextPopup(TPoint mousePos, bool& handled) {
  const auto hasMenu = [&] { return !ActiveProperties()->PopupMenuLayout()->MenuItems.IsEmpty(); };
  // In a cell it comes before the table's: nothing else there loads a picture.
  if (!IsInplace() || !hasMenu()) Inherited::DoContextPopup(mousePos, handled);
  if (handled || IsDying() || PopupMenu() || !hasMenu()) return;
  handled = true;
  const bool isByKey = mousePos == TPoint{-1, -1};
  ShowMenu(ClientToScreen(isByKey ? TPoint{10, 10} : mousePos));
}

void TcxCustomImage::ShowMenu(TPoint screen) {
  TcxPopupMenuItems enabled{pmiCustom};
  for (const MenuEntry& entry : kEntries) {
    if (CanRun(entry.command)) enabled.Include(entry.command);
    // Whoever was asked may have closed or hidden it.
    if (IsDying() || !IsControlWindowVisible(this)) return;
  }
  TcxPopupMenuLayout* layout = ActiveProperties()->PopupMenuLayout();
  if (!menu_) {
    menu_ = New<TPopupMenu>(nullptr);
    menu_->SetImages(menuImages);
  }
  TMenuItem* items = menu_->Items();
  items->Clear();
  const auto add = [&](const std::string& caption) {
    auto* item = New<TMenuItem>(menu_);
    item->SetCaption(caption);
    items->Add(item);
    return item;
  };
  const auto addCommand = [&](TcxPopupMenuItem command, const std::string& caption) {
    TMenuItem* item = add(caption);
    item->SetTag(command);
    item->SetEnabled(enabled.Has(command));
    item->OnClick = TNotifyEvent::Of<&TcxCustomImage::MenuItemClick>(this);
    return item;
  };
  for (const MenuEntry& entry : kEntries) {
    if (!layout->MenuItems.Has(entry.command)) continue;
    const bool isFirstOfFiles =
        entry.command == pmiLoad || (entry.command == pmiSave && !layout->MenuItems.Has(pmiLoad));
    if (isFirstOfFiles && items->Count() > 0) add("-");
    addCommand(entry.command, ResourceStringText(*entry.caption))
        ->SetImageIndex(static_cast<int>(&entry - kEntries));
  }
  if (layout->MenuItems.Has(pmiCustom)) {
    if (items->Count() > 0) add("-");
    TMenuItem* item = addCommand(pmiCustom, layout->CustomMenuItemCaption);
    if (layout->HasGlyph()) item->SetBitmap(layout->CustomMenuItemGlyph());
  }
  menu_->SetPopupComponent(this);
  menu_->Popup(screen.X, screen.Y);
}

void TcxCustomImage::MenuItemClick(TObject* sender) {
  Run(static_cast<TcxPopupMenuItem>(static_cast<TMenuItem*>(sender)->Tag()));
}
