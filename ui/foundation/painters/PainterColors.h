#pragma once

#include "Office11Colors.h"
#include "PainterTypes.h"
#include "SystemVersion.h"

// The colours that a look gives to those who set none of their own. Looks override what they draw
// in another colour.
class PainterColors : public TObject {
 public:
  // Contents and editors.
  virtual TColor DefaultContentColor() { return clWindow; }
  virtual TColor DefaultContentEvenColor() { return DefaultContentColor(); }
  virtual TColor DefaultContentOddColor() { return DefaultContentColor(); }
  virtual TColor DefaultContentTextColor() { return clWindowText; }
  virtual TColor DefaultEditorBackgroundColor(bool disabled) {
    return DefaultEditorBackgroundColorByState(disabled ? esDisabled : esNormal);
  }
  virtual TColor DefaultEditorBackgroundColorByState(TcxEditState state) { return clDefault; }
  virtual TColor DefaultEditorTextColorByState(TcxEditState state) { return clDefault; }
  virtual TColor DefaultHyperlinkTextColor() { return clBlue; }
  virtual TColor DefaultSelectionColor() { return clHighlight; }
  virtual TColor DefaultSelectionTextColor() { return clHighlightText; }
  virtual TColor DefaultInactiveColor() { return clBtnFace; }
  virtual TColor DefaultInactiveTextColor() { return clBtnText; }

  // The parts of a grid.
  virtual TColor DefaultHeaderColor() { return clBtnFace; }
  virtual TColor DefaultHeaderTextColor() { return clBtnText; }
  virtual TColor DefaultGroupColor() { return clBtnFace; }
  virtual TColor DefaultGroupTextColor() { return clBtnText; }
  virtual TColor DefaultGroupByBoxColor() { return clBtnShadow; }
  virtual TColor DefaultTabColor() { return clBtnFace; }

  // Calendars.
  virtual TColor DefaultCalendarColor() {
    const TColor color = DefaultEditorBackgroundColor(false);
    return color == clDefault ? DefaultContentColor() : color;
  }
  virtual TColor DefaultCalendarHeaderColor() { return clBtnFace; }
  virtual TColor DefaultCalendarHeaderTextColor(bool highlighted) {
    return highlighted ? DefaultHighlightedHeaderTextColor() : DefaultHeaderTextColor();
  }
  virtual TColor DefaultHighlightedHeaderTextColor() {
    return IsWinVistaOrLater() ? 0xCC6600 : clHighlightText;
  }
  virtual TColor DefaultCalendarDayTextColor() { return clWindowText; }
  virtual TColor DefaultCalendarInactiveDayTextColor() { return clGrayText; }
  virtual TColor DefaultCalendarSelectedDayColor() { return clHighlight; }
  virtual TColor DefaultCalendarSelectedDayTextColor() { return clHighlightText; }
  virtual TColor DefaultCalendarTodayFrameColor() { return clMaroon; }
  virtual TColor DefaultCalendarTodayTextColor() { return clNavy; }
  virtual TColor DefaultCalendarDarkLineColor() { return clBtnShadow; }
  virtual TColor DefaultCalendarLightLineColor() { return clWindow; }

  // Panels and bars.
  virtual TColor DefaultPanelBorderColor() { return 0x9D9DA1; }
  virtual TColor DefaultSizeGripAreaColor() { return clBtnFace; }

  // --- For a program's own controls; none of the library's asks for these ---
  // Editors that know no other state, previews, panels and lists.
  virtual TColor DefaultEditorTextColor(bool disabled) {
    return DefaultEditorTextColorByState(disabled ? esDisabled : esNormal);
  }
  virtual TColor DefaultPreviewTextColor() { return clBlue; }
  virtual TColor DefaultGradientPanelColor() { return clBtnFace; }
  virtual TColor DefaultItemsListColor() { return clBtnFace; }

  // The parts of a grid with details, sums, tabs, and boxes to group and filter by.
  virtual TColor DefaultGridBackgroundColor() { return clBtnFace; }
  virtual TColor DefaultDetailFrameColor() { return clBtnText; }
  virtual TColor DefaultFooterColor() { return clBtnFace; }
  virtual TColor DefaultFooterTextColor() { return clBtnText; }
  virtual TColor DefaultFooterSeparatorColor() { return clBtnShadow; }
  virtual TColor DefaultGroupByBoxTextColor() { return clBtnText; }
  virtual TColor DefaultFilterBoxColor() { return clBtnShadow; }
  virtual TColor DefaultFilterBoxTextColor() { return clBtnText; }
  virtual TColor DefaultTabTextColor() { return clBtnText; }
  virtual TColor DefaultOffice11GroupRowColor(bool plain) {
    return plain ? clWindow : Office11Colors()[ocGroupRow];
  }
  virtual TColor DefaultOffice11GroupRowTextColor() { return Office11Colors()[ocGroupRowText]; }

  // For looks that other programs add; no control here asks for these.
  virtual TColor NumberedColor(int number);
};
