#pragma once

#include <string>

#include "ControlTypes.h"
#include "TCustomForm.h"

class TcxCanvas;

// What a ribbon that paints the caption of its form, and who paints it, know of the form.
struct TdxRibbonFormCaptionData {
  bool active = false;
  TRect bounds;  // of the window, moved to (0, 0)
  TBorderStyle borderStyle = bsNone;
  HWND handle;
  TWindowState state = wsNormal;
  TFormStyle formStyle = fsNormal;

  bool operator==(const TdxRibbonFormCaptionData&) const = default;
  // Its frame cannot be dragged to another size.
  bool IsThinFramed() const {
    return borderStyle == bsSingle || borderStyle == bsDialog || borderStyle == bsToolWindow ||
           formStyle == fsMDIChild || state == wsMinimized;
  }
};

enum class CaptionGlyph : std::uint8_t { Minimize, Maximize, Restore, Close, Help };
enum class CaptionButtonState : std::uint8_t { Normal, Hot, Pressed, Inactive, InactiveHot };

// What the caption of a form, and the form, need of the ribbon.
class IdxRibbonFormNonClientPainter {
 public:
  virtual void DrawRibbonFormCaption(TcxCanvas* canvas, const TRect& bounds,
                                     const TdxRibbonFormCaptionData& form,
                                     const std::string& caption) = 0;
  virtual void DrawRibbonFormBorders(TcxCanvas* canvas, const TdxRibbonFormCaptionData& form,
                                     const TRect& widths) = 0;
  virtual void DrawRibbonFormCaptionButton(TcxCanvas* canvas, const TRect& bounds,
                                           CaptionButtonState state, CaptionGlyph glyph) = 0;
  // In the ribbon's pixels; the caller deletes them. Nil when there is nothing.
  virtual HRGN CreateApplicationButtonRegion() = 0;
  virtual HRGN CreateContextsRegion() = 0;
  virtual int GetFormCaptionHeight() = 0;
  virtual std::string GetFormCaptionText() = 0;
  // The frame's widths. A status bar reaches down to the edge.
  virtual TRect GetFormBorders() = 0;
  virtual bool HasStatusBar() = 0;
  virtual void UpdateFormCaption() = 0;
  virtual void UpdateHiddenState() = 0;
  virtual void RepaintNonClientArea() = 0;
  // For forms that paint a status bar or lay out a ribbon themselves; ours does neither.
  virtual TColor GetStatusBarColor() = 0;
  virtual int GetLoadedHeight() = 0;

 protected:
  ~IdxRibbonFormNonClientPainter() = default;
};

// A bar at the bottom of the form, beside which the frame looks different.
class IdxRibbonFormBorderPart {
 public:
  virtual bool IsFormStatusBar(const TCustomForm* form) const = 0;
  virtual int GetFormBorderHeight() const = 0;
  virtual bool IsFirstPanelRaised() const = 0;  // the frame on the left
  virtual bool IsSizeGripShown() const = 0;     // the frame on the right

 protected:
  ~IdxRibbonFormBorderPart() = default;
};
