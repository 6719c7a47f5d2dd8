#pragma once

#include "ButtonLayout.h"
#include "MouseTracking.h"
#include "PopupMenuField.h"
#include "Store.h"
#include "TButton.h"
#include "TPopupMenu.h"
#include "TcxButtonColors.h"
#include "TcxLookAndFeel.h"
#include "TcxSpeedButtonOptions.h"

class TBitmap;
class TcxButtonGlyph;
class TcxCustomButton;

// The second kind opens its menu instead of a click, the third has an arrow beside it for that.
NAMED_ENUM(TcxButtonKind, cxbkStandard, cxbkDropDown, cxbkDropDownButton)
// Both, or only the caption, or only the picture.
NAMED_ENUM(TcxButtonPaintStyle, bpsDefault, bpsCaption, bpsGlyph)

// May put another menu in the place of the button's own, or show something itself.
using TcxButtonDropDownMenuPopupEvent =
    Event<void(TObject* Sender, TPopupMenu*& APopupMenu, bool& AHandled)>;
// May change the face's colour and the caption's font for this painting.
using TcxButtonGetDrawParamsEvent =
    Event<void(TcxCustomButton* Sender, TcxButtonState AState, TColor& AColor, TFont* AFont)>;

// The library's push button. It draws itself with the painter of its look-and-feel, has a picture
// beside its caption, can open a menu, and can stay down in a group. Painting, mouse and menu are
// in files of their own.
class TcxCustomButton : public TButton,
                        public virtual IcxLookAndFeelOwner,
                        public virtual IcxSkinnableControl,
                        public virtual IcxMouseTrackingCaller {
  CLASS(TcxCustomButton, TButton)
 public:
  void Create(TComponent* owner) override;
  void Click() override;
  void PerformClick() { Click(); }
  void DblClick() override;
  void Notification(TComponent* component, TOperation operation) override;
  bool CanFocus() override;

  // --- Look ---
  TcxLookAndFeel* LookAndFeel() const { return lookAndFeel_; }
  void SetLookAndFeel(TcxLookAndFeel* value) { lookAndFeel_->Assign(value); }
  TcxLookAndFeel* GetLookAndFeel() override { return lookAndFeel_; }
  virtual TcxPainterClass GetPainter();
  TcxButtonColors* Colors() const { return colors_; }
  void SetColors(TcxButtonColors* value) { colors_->Assign(value); }
  // A change of the look makes the window anew.
  bool UseSystemPaint() const { return useSystemPaint_; }
  void SetUseSystemPaint(bool value) { useSystemPaint_ = value; }
  virtual TSize GetPreferredSize();

  // --- Picture and caption ---
  TBitmap* Glyph() const;
  void SetGlyph(TBitmap* value);
  bool HasGlyph() const;
  // Setting a picture counts them anew.
  int NumGlyphs() const;
  void SetNumGlyphs(int value);
  TcxButtonPaintStyle PaintStyle() const { return paintStyle_; }
  void SetPaintStyle(TcxButtonPaintStyle value) { Put(paintStyle_, value); }
  // For margin and spacing, see ButtonContent.
  TButtonLayout Layout() const { return layout_; }
  void SetLayout(TButtonLayout value) { Put(layout_, value); }
  int Margin() const { return margin_; }
  void SetMargin(int value) { Put(margin_, value < -1 ? margin_ : value); }
  int Spacing() const { return spacing_; }
  void SetSpacing(int value) { Put(spacing_, value); }

  // --- Group ---
  TcxSpeedButtonOptions* SpeedButtonOptions() const { return speedButtonOptions_; }
  void SetSpeedButtonOptions(TcxSpeedButtonOptions* value) { speedButtonOptions_->Assign(value); }
  bool AllowAllUp() const { return speedButtonOptions_->AllowAllUp(); }
  void SetAllowAllUp(bool value) { speedButtonOptions_->SetAllowAllUp(value); }
  bool CanBeFocused() const { return speedButtonOptions_->CanBeFocused(); }
  void SetCanBeFocused(bool value) { speedButtonOptions_->SetCanBeFocused(value); }
  bool Down() const { return speedButtonOptions_->Down(); }
  void SetDown(bool value) { speedButtonOptions_->SetDown(value); }
  int GroupIndex() const { return speedButtonOptions_->GroupIndex(); }
  void SetGroupIndex(int value) { speedButtonOptions_->SetGroupIndex(value); }
  // As its action sees it.
  bool Checked() override { return Down(); }
  void SetChecked(bool value) override { SetDown(value); }

  // --- Menus ---
  TcxButtonKind Kind() const { return kind_; }
  void SetKind(TcxButtonKind value);
  TPopupMenu* DropDownMenu() const { return dropDownMenu_.Get(); }
  void SetDropDownMenu(TPopupMenu* value) { dropDownMenu_ = value; }
  TPopupAlignment PopupAlignment() const { return popupAlignment_; }
  void SetPopupAlignment(TPopupAlignment value) { popupAlignment_ = value; }
  // The context menu: a TPopupMenu or an IcxPopupMenuComponent.
  TComponent* PopupMenu() const { return popupMenu_.Get(this); }
  void SetPopupMenu(TComponent* value) { popupMenu_.Set(this, value); }

  void InitiateAction() override;
  ClassRef<TControlActionLink> GetActionLinkClass() override;
  void TrackedMouseLeave() override { SetHot(false); }

  TcxButtonDropDownMenuPopupEvent OnDropDownMenuPopup;
  TcxButtonGetDrawParamsEvent OnGetDrawParams;

 protected:
  friend class TcxButtonActionLink;
  void Destroy() override;
  void FreeParts() override;
  void DestroyWindowHandle() override;
  void Dispatch(TMessage& message) override;
  void ActionChange(TObject* sender, bool checkDefaults) override;
  void PaintButton(HDC dc, const TRect& rect, TOwnerDrawState state) override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void DoContextPopup(TPoint mousePos, bool& handled) override;
  // True when there is nothing more to show.
  virtual bool DoDropDownMenuPopup(TPopupMenu*& menu);
  // At a screen point; False when nothing was shown.
  virtual bool DoShowPopupMenu(TComponent* menu, int x, int y);

 private:
  enum class Part : std::uint8_t { None, Main, Arrow };

  template <class T>
  void Put(T& field, T value) {
    if (Store(field, value)) Invalidate();
  }
  void LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed);
  void GlyphChanged() { Invalidate(); }
  void TakeActionImage();
  void TakeActionImage(int index);

  TcxButtonState StateToPaint(TOwnerDrawState state);
  void Paint(TcxCanvas* canvas, const TRect& rect, TOwnerDrawState state);
  void PaintFace(TcxCanvas* canvas, TRect rect, TcxButtonState state, TColor color);
  void PaintToolFace(TcxCanvas* canvas, TRect rect, ButtonArgs face);
  void PaintContent(TcxCanvas* canvas, const TRect& rect, TcxButtonState state);

  void SetHot(bool value);
  void HoldMouse();
  void PressAt(TPoint point);
  void EndPress();
  void CaptureLost();

  TRect DropDownPart();
  bool WantsDropDownKey(int key) const;
  void RequestDropDownMenu();
  void ShowDropDownMenu();
  void PopUpBelow(TPopupMenu* menu);
  void DropDownMenuClosed();
  bool IsPressOnDropDownPartWaiting();

  TcxLookAndFeel* lookAndFeel_ = nullptr;
  TcxButtonGlyph* glyph_ = nullptr;
  TcxButtonColors* colors_ = nullptr;
  TcxSpeedButtonOptions* speedButtonOptions_ = nullptr;
  ObjectLink<TPopupMenu> dropDownMenu_;
  PopupMenuField popupMenu_;
  int margin_ = -1;
  int spacing_ = 4;
  TButtonLayout layout_ = blGlyphLeft;
  TcxButtonPaintStyle paintStyle_ = bpsDefault;
  TcxButtonKind kind_ = cxbkStandard;
  TPopupAlignment popupAlignment_ = paLeft;
  Part pressedPart_ = Part::None;
  bool hot_ = false;
  bool holdsMouse_ = false;  // until the press ends
  bool menuShowing_ = false;
  bool menuJustClosed_ = false;  // by a press on the part that opens it
  bool acceleratorClick_ = false;
  bool useSystemPaint_ = false;
};

class TcxButton : public TcxCustomButton {
  PUBLISHED_CLASS(TcxButton, TcxCustomButton)
};
