#pragma once

#include <string>
#include <vector>

#include "ObjectLink.h"
#include "TcxContainerViewInfo.h"
#include "TcxEditButtons.h"
#include "TcxEditStyle.h"

class TWinControl;
class TcxCustomEdit;
class TcxCustomEditProperties;
class TcxCustomEditViewInfo;

// A button as it stands in an editor now.
struct TcxEditButtonViewInfo {
  TRect Bounds;
  TRect VisibleBounds;  // what fits into the editor
  TcxButtonState State = cxbsNormal;
  TcxEditButtonStyle Style = btsDefault;  // never btsDefault once laid out
  TcxEditButtonKind Kind = bkDown;
  int Index = 0;  // in the collection
  std::string VisibleCaption;
  std::string Hint;
  TBitmap* Glyph = nullptr;
  TAlignment ContentAlignment = taCenter;
  TColor TextColor = clBtnText;
  TColor BackgroundColor = clBtnFace;
  int Width = 0;
  int NativePart = 0;  // 0: not drawn by the theme
  int NativeState = 0;
  bool IsComboButton = false;  // the only one, of kind bkDown
  bool IsDefault = false;
  bool IsLeftAligned = false;
  bool IsLeftmost = false;  // at the editor's outer edge
  bool IsRightmost = false;
  bool IsStretchable = true;
  bool IsTransparent = false;
  bool HasGradient = false;

  bool operator==(const TcxEditButtonViewInfo&) const = default;
};

using TcxEditDrawBackgroundEvent =
    Event<void(TcxCustomEditViewInfo* sender, TcxCanvas* canvas, bool& handled)>;
using TcxEditDrawButtonEvent =
    Event<void(TcxCustomEditViewInfo* sender, TcxCanvas* canvas, int buttonIndex, bool& handled)>;
using TcxEditDrawButtonBackgroundEvent = Event<void(
    TcxCustomEditViewInfo* sender, TcxCanvas* canvas, const TRect& rect, int index, bool& handled)>;
using TcxEditDrawButtonBorderEvent =
    Event<void(TcxCustomEditViewInfo* sender, TcxCanvas* canvas, int buttonIndex,
               TRect& backgroundRect, TRect& contentRect, bool& handled)>;
using TcxEditGetButtonStateEvent =
    Event<void(TcxCustomEditViewInfo* sender, int buttonIndex, TcxButtonState& state)>;

// All that painting an editor needs, for a control and for a cell alike. A view data fills it in.
class TcxCustomEditViewInfo : public TcxContainerViewInfo {
  CLASS(TcxCustomEditViewInfo, TcxContainerViewInfo)
 public:
  TcxCustomEdit* Edit = nullptr;  // none in a cell
  TcxCustomEditProperties* EditProperties = nullptr;
  std::vector<TcxEditButtonViewInfo> ButtonsInfo;
  int PressedButton = -1;
  int SelectedButton = -1;  // under the mouse
  TFont* Font = nullptr;    // the style's
  TColor TextColor = clWindowText;
  TcxEditPopupBorderStyle PopupBorderStyle = epbsDefault;
  TcxEditPaintOptions PaintOptions;
  bool IsInplace = false;
  bool IsDesigning = false;
  bool IsSelected = false;  // a cell of a selected row
  bool Enabled = true;
  bool Focused = false;
  bool Transparent = false;
  bool ButtonsOnly = false;

  Event<void(TcxCustomEditViewInfo* sender, TcxCanvas* canvas)> OnPaint;
  TcxEditDrawBackgroundEvent OnDrawBackground;
  TcxEditDrawButtonEvent OnDrawButton;
  TcxEditDrawButtonBackgroundEvent OnDrawButtonBackground;
  TcxEditDrawButtonBorderEvent OnDrawButtonBorder;
  TcxEditGetButtonStateEvent OnGetButtonState;

  void AssignFrom(const TcxContainerViewInfo* source) override;
  void ShiftBy(int dx, int dy) override;
  TcxRegion UpdateRegionFor(const TcxContainerViewInfo* other) override;
  void PaintOn(TcxCanvas* canvas) override;

  // A button's index, -1 for the rest of the editor, -2 outside.
  virtual int GetPartAt(TPoint point) const;
  virtual TRect GetPartRect(int part) const;
  virtual bool NeedsRepaintOnStateChange() const { return true; }
  bool NeedsMouseTracking() const { return SelectedButton >= 0; }
  bool NeedsMouseTrackingAt(TPoint point) const { return GetPartAt(point) >= 0; }
  // Of a button, or of a text that does not fit.
  virtual bool GetHintAt(TPoint point, TRect& rect, std::string& text);
  // Of a cell: repaints what looks other than before.
  virtual void RepaintChangedParts(TWinControl* control, TPoint offset,
                                   const TcxCustomEditViewInfo* previous);

  virtual void DrawButton(TcxCanvas* canvas, int index);
  // Before a text of a button is measured or drawn.
  virtual void AdjustTextFont(TFont* font) {}

 protected:
  void PaintBackground(TcxCanvas* canvas) override;
  virtual void DrawEditBackground(TcxCanvas* canvas, const TRect& rect, TColor color);
  // Its border; contentRect becomes what is left inside.
  virtual void DrawButtonBorder(TcxCanvas* canvas, int index, TRect& backgroundRect,
                                TRect& contentRect, TColor& contentColor);
  virtual void DrawButtonBackground(TcxCanvas* canvas, int index, const TRect& rect);
  virtual void DrawButtonContent(TcxCanvas* canvas, int index, const TRect& rect,
                                 TColor contentColor);
};
