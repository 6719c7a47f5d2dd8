#pragma once

#include "TcxCustomEdit.h"
#include "TcxImageProperties.h"

class TPopupMenu;

using TcxImageEditGraphicClassEvent =
    Event<void(TObject* sender, bool pastingFromClipboard, ClassRef<TGraphic>& value)>;

// Shows and edits a picture, whose value is the bytes of its file. The context menu cuts, copies,
// pastes, loads and saves it; that is in PictureCommands.cpp.
class TcxCustomImage : public TcxCustomEdit {
  CLASS(TcxCustomImage, TcxCustomEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomImageProperties)
  TPicture* Picture() const { return picture_; }
  void SetPicture(TPicture* value) { picture_->Assign(value); }
  // The bytes that were set, until the picture changes.
  Variant GetEditValue() override;
  void ResetValue() override;
  // What a value or a pasted picture becomes; nil: whatever it is.
  virtual ClassRef<TGraphic> GetGraphicClass(bool pastingFromClipboard);
  TcxImageEditGraphicClassEvent OnGetGraphicClass;

  // --- Commands ---
  bool CanRun(TcxPopupMenuItem command);
  void Run(TcxPopupMenuItem command);  // as the user does it
  void CopyToClipboard() override;
  void CutToClipboard() override;
  void PasteFromClipboard() override;
  virtual bool CanPasteFromClipboard();
  // While its file dialog is open the editor keeps the focus.
  bool Focused() override { return isAsking_ || Inherited::Focused(); }

  // --- For the view data and the properties ---
  TPoint ScrollPosition() const { return scrolled_; }
  // Inside the border and the scroll bars.
  TRect GetClientBounds() override;
  void TellAssignPicture();

 protected:
  void Destroy() override;
  void FreeParts() override;
  void Initialize() override;
  void InternalSetEditValue(const Variant& value) override;
  void ActivePropertiesChanged(TObject* sender) override;
  virtual void DoCustomClick();
  virtual void FileLoaded(const TFileName& name) {}

  void HandleEditKeyDown(std::uint16_t& key, TShiftState shift) override;
  void HandleEditKeyPress(char& key) override;
  void DoContextPopup(TPoint mousePos, bool& handled) override;

  bool CanAutoSizeEdit() override;
  bool CanAutoWidth() override { return true; }
  bool NeedsScrollBars() override { return !IsInplace(); }
  void InitScrollBarsParameters() override;
  bool IsPixelScrollBar(TScrollBarKind kind) override { return true; }
  void Scroll(TScrollBarKind kind, TScrollCode scrollCode, int& scrollPos) override;
  void BoundsChanged() override;
  bool RefreshContainer(TPoint point, TcxMouseButton button, TShiftState shift,
                        bool isMouseEvent) override;

 private:
  void PictureChanged(TObject* sender);
  void TellPictureChanged();
  bool CanScroll();
  void LoadFromFile();
  void SaveToFile();
  void TellClosed(TcxEditCloseUpReason reason);
  void ShowMenu(TPoint screen);
  void MenuItemClick(TObject* sender);

  TPicture* picture_ = nullptr;
  TPopupMenu* menu_ = nullptr;  // made when first shown
  TPoint scrolled_;
  bool isValueOld_ = false;  // the picture has changed since
  bool isTakingValue_ = false;
  bool isAsking_ = false;
};

class TcxImage : public TcxCustomImage {
  PUBLISHED_CLASS(TcxImage, TcxCustomImage)
 public:
  OWN_PROPERTIES(TcxImageProperties)
};

// The pictures of the context menu.
void StartPictureMenu();
void StopPictureMenu();
